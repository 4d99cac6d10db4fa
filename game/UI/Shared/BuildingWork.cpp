/*
 * Orders the next level of the shared building and turns the result into an answer for the player.
 * Every result but a missing builder goes to showResult with the caller's texts. A missing builder
 * leads to an offer for a further one, or to a notice when there are as many as there can be.
 */
#include "game/UI/Shared/BuildingWork.h"

#include "game/GameplayerOne/GamePlayerBuildingOne.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/UI/Shared/Rows.h"
#include "game/UI/Shared/SceneTags.h"
#include "game/UI/Shared/SelectLayer.h"
#include "game/net/GameSysLoginInfo.h"
#include "game/rules/Work.h"

namespace {

constexpr int kShort = 3, kCentreTooLow = 4, kNoBuilder = 6;

// A further builder helps nobody who lacks something else, too.
int whyRefused(int result) {
    // Costs are checked before levels, so a player who lacks both hears of the costs. Only when
    // both are met does kNoBuilder remain.
    if (result != kNoBuilder) return result;
    const auto& building = *GamePlayerBuildingOne::sharedGamePlayerBuildingOne();
    if (!isMet(needsOf(player(), building.costs))) return kShort;
    return isMet(levelsForBuilding(player(), building.number, building.level)) ? kNoBuilder : kCentreTooLow;
}

}  // namespace

void raiseBuilding(Node* inside, std::initializer_list<ResultText> refusals) {
    Node* screen = screenAround(inside);
    const int result = whyRefused(GameSysLoginInfo::sharedGameSysLoginInfo()->BuildingUpDate());
    if (result != kNoBuilder) {
        showResult(screen, result, refusals, kNoticePlain, 999);
        return;
    }
    const auto& work = GamePlayerInfo::sharedGamePlayerInfo()->playerWorkingInfo;
    if (readNumber(work.m_strBuildingSlots) >= work.kMostBuilders) {
        showNotice(screen, gameText("deque is full", ""));
    } else if (auto* offer =
                   askQuestion(screen, SelectLayer::kBuyPlace, "", {.z = 98, .tag = kTagSharedScreen})) {
        offer->SetVipInfo();
    }
}
