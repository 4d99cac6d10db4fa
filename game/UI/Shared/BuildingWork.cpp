#include "game/UI/Shared/BuildingWork.h"

#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/UI/Shared/Rows.h"
#include "game/UI/Shared/SceneTags.h"
#include "game/UI/Shared/SelectLayer.h"
#include "game/net/GameSysLoginInfo.h"

void raiseBuilding(Node* inside, std::initializer_list<ResultText> refusals) {
    constexpr int kNoBuilder = 6;
    Node* screen = screenAround(inside);
    const int result = GameSysLoginInfo::sharedGameSysLoginInfo()->BuildingUpDate();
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
