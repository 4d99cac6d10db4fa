// What follows from the player record by itself: jobs for everything that ends at a time, and the notices
// that the phone shows when the game is closed by then.

#include <algorithm>
#include <initializer_list>

#include "engine/base/Clock.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/net/FinishedWork.h"
#include "game/net/GameAndroidMsg.h"
#include "game/net/GameSysLoginInfo.h"
#include "game/net/GameSysMsgInfo.h"
#include "game/rules/Voyages.h"
#include "game/tables/Catalogue.h"

namespace {

GameSysMsgInfo& jobs() { return *GameSysMsgInfo::sharedGameSysMsgInfo(); }

// The first digit of the ids of each kind of work, and how many numbers it has.
struct Work {
    char kind;
    int last;
};
constexpr char kShipLines[] = {'1', '2', '3', '5'}, kResearch = '4', kItems = '6', kBuildings = '7';

std::string workId(char kind, int number) { return formatText("%s%02d", std::string(1, kind), number); }

std::string idList(std::initializer_list<Work> kinds) {
    std::vector<std::string> ids;
    for (const Work& work : kinds)
        for (int number = 1; number <= work.last; ++number) ids.push_back(workId(work.kind, number));
    return joinText(ids, "|");
}

void addWork(char kind, const ProductionQueueSlot& slot, const std::string& data, char textKind) {
    if (!slot.isBusy()) return;
    const std::string id = workId(kind, slot.number);
    const std::string text = finishedWorkText(textKind, slot.number);
    const int left = std::max(player().secondsLeft(slot.seconds), 0);
    if (player().m_C_PlayerConfigInfo.get_m_iComplete_Building_Notification() == 1)
        GameAndroidMsg::createLocalNotifyWithInfo(text, text, readNumber(id), left);
    jobs().addSysMsg(id, data, text, left);
}

void notifyEnergy(long long seconds) {
    if (player().m_C_PlayerConfigInfo.get_m_iEnergy_Full_Notification() != 1) return;
    const std::string text = gameText("energy_notice");
    GameAndroidMsg::createLocalNotifyWithInfo(text, text, 1100, seconds);
}

}  // namespace

void GameSysLoginInfo::UsermakeMassage() {
    const GamePlayerWorkingInfo& work = player().playerWorkingInfo;
    for (const ProductionQueueSlot& slot : work.buildings)
        addWork(kBuildings, slot, std::to_string(player().playerBuildingInfo.levelOf(slot.number) + 1),
                kBuildings);
    addWork(kResearch, work.research[0], "technology", kResearch);
    addWork(kItems, work.items[0], "prop", kItems);
    for (std::size_t line = 0; line < work.shipLines.size(); ++line)
        addWork(kShipLines[line], work.shipLines[line][0], formatText("ship%d", line + 1), kShipLines[0]);
}

void GameSysLoginInfo::UsercleanAllMassage() {
    GameAndroidMsg::removeLocalNotifyWithIdx(idList({{'1', kShipIndexes},
                                                     {'2', kShipIndexes},
                                                     {'3', kShipIndexes},
                                                     {'4', TechnologyLib.rows()},
                                                     {'5', kShipIndexes},
                                                     {'6', ServiceLib.rows()},
                                                     {'7', GamePlayerBuildingInfo::kBuildings}}));
    jobs().deleteAllSysBuildingMsg();
}

// Fleets that should have arrived long ago are settled one after the other while the player enters the game.
void GameSysLoginInfo::UsermakeShipMassage() {
    constexpr int kMargin = 4, kOverdue = 30;  // seconds
    int number = 0, overdue = 0;
    for (const GamePlayerFleet& fleet : player().m_C_PlayerShipInfoPK.fleets()) {
        ++number;
        const int mission = fleet.m_iPKType;
        const long long remaining = arrivalOf(fleet) - player().m_lUpdateTime;
        if (mission == Collects) continue;
        if (remaining >= 0 && mission >= ToPlayer && mission <= Recalled) {
            jobs().addSysMsg(workId('8', number), "fleet",
                             mission >= HomeFromPlayer ? gameText("promptFleetBackHome") : "null",
                             std::max(secondsLeft(fleet) + kMargin, 0));
        } else if (remaining < -kOverdue && m_iFollowStep == kFollowEntering) {
            jobs().addSysMsg(workId('9', number), std::to_string(mission), fleet.get_FleetID(),
                             5 * ++overdue);
        }
    }
}

void GameSysLoginInfo::UsercleanShipAllMassage() {
    GameAndroidMsg::removeLocalNotifyWithIdx(idList({{'8', GamePlayerShipInfoPK::kFleets}}));
    jobs().deleteAllSysShipMsg();
}

void GameSysLoginInfo::UsermakePowerMassage() {
    constexpr int kFull = 3600;
    const GamePlayerCommanderInfo& commander = player().playerCommanderInfo;
    const int missing = GamePlayerCommanderInfo::kEnergyMaximum - commander.energy;
    if (missing > 0) {
        const int seconds = commander.getCommanderEnergyTime();
        jobs().addSysMsg(jobId::returnEnergy, "power", "", seconds);
        notifyEnergy(seconds + (missing - 1) * commander.kPointSeconds);
    } else {
        notifyEnergy(kFull);
    }
    if (commander.defencePoints < commander.defenceLevel)
        jobs().addSysMsg(jobId::returnDefencePoint, "power", "", commander.getDefenceTime());
}

void GameSysLoginInfo::UsercleanPowerMassage() {
    GameAndroidMsg::removeLocalNotifyWithIdx("1100");
    jobs().deleteSysMsg(jobId::returnEnergy);
    jobs().deleteSysMsg(jobId::returnDefencePoint);
}

void GameSysLoginInfo::UsermakeOnlineMassage() {
    constexpr int kDay = 86400;
    const std::string text = gameText("needOnline");
    for (int days = 1; days <= 3; ++days)
        GameAndroidMsg::createLocalNotifyWithInfo(text, text, 9900 + days, days * kDay);
}

void GameSysLoginInfo::UsercleanOnlineMassage() {
    for (const char* id : {"9901", "9902", "9903"}) GameAndroidMsg::removeLocalNotifyWithIdx(id);
}
