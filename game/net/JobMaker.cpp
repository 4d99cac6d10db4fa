// What follows from the player record by itself: jobs for everything that ends at a time, and the notices that the
// phone shows when the game is closed by then.

#include <algorithm>

#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/net/GameAndroidMsg.h"
#include "game/net/GameSysLoginInfo.h"
#include "game/net/GameSysMsgInfo.h"
#include "game/tables/Catalogue.h"

namespace {

const GamePlayerInfo& player() { return *GamePlayerInfo::sharedGamePlayerInfo(); }
GameSysMsgInfo& jobs() { return *GameSysMsgInfo::sharedGameSysMsgInfo(); }

// Each kind of work: the first digit of its ids, and the highest number it can have.
struct Work {
    char kind;
    int last;
};
constexpr Work kWork[] = {{'1', 28}, {'2', 28}, {'3', 28}, {'4', 26}, {'5', 28}, {'6', 13}, {'7', 50}};
constexpr char kShipLines[] = {'1', '2', '3', '5'}, kResearch = '4', kItems = '6', kBuildings = '7';

std::string workId(char kind, int number) { return formatText("%s%02d", std::string(1, kind), number); }

std::string idList(char kind, int last) {
    std::string ids;
    for (int number = 1; number <= last; ++number) ids += (ids.empty() ? "" : "|") + workId(kind, number);
    return ids;
}

void addWork(char kind, const ProductionQueueSlot& slot, const std::string& data, const std::string& prompt) {
    if (!slot.isBusy()) return;
    const std::string id = workId(kind, slot.number);
    const int left = std::max(player().secondsLeft(slot.seconds), 0);
    if (player().m_C_PlayerConfigInfo.get_m_iComplete_Building_Notification() == 1)
        GameAndroidMsg::createLocalNotifyWithInfo(prompt, prompt, readNumber(id), left);
    jobs().addSysMsg(id, data, prompt, left);
}

std::string nameOf(const Table& table, int row, int nameKey) { return gameText(table.text(row, nameKey)); }

void notifyEnergy(long long seconds) {
    if (player().m_C_PlayerConfigInfo.get_m_iEnergy_Full_Notification() != 1) return;
    const std::string text = gameText("energy_notice");
    GameAndroidMsg::createLocalNotifyWithInfo(text, text, 1100, seconds);
}

}  // namespace

void GameSysLoginInfo::UsermakeMassage() {
    const GamePlayerWorkingInfo& work = player().playerWorkingInfo;
    const GamePlayerBuildingInfo& buildings = player().playerBuildingInfo;
    for (const ProductionQueueSlot& slot : work.buildings) {
        const int type = buildings.getBuilding_Int_Type_By_BuildingNO(slot.number);
        const int level = buildings.levelOf(slot.number) + 1;
        addWork(kBuildings, slot, formatText("%d", level),
                gameText("promptBuildFinish", nameOf(BuildingLib, type - 1, BuildingLib.nameKey), level));
    }
    const ProductionQueueSlot& research = work.research[0];
    addWork(kResearch, research, "technology",
            gameText("promptResearchFinish", nameOf(TechnologyLib, research.number - 1, TechnologyLib.nameKey)));
    const ProductionQueueSlot& item = work.items[0];
    addWork(kItems, item, "prop",
            gameText("promptProduceFinish", nameOf(ServiceLib, item.number - 1, ServiceLib.nameKey)));
    for (std::size_t line = 0; line < work.shipLines.size(); ++line) {
        const ProductionQueueSlot& ship = work.shipLines[line][0];
        addWork(kShipLines[line], ship, formatText("ship%d", line + 1),
                gameText("promptProduceFinish", nameOf(ShipLib, ShipLib.row(ship.number), ShipLib.nameKey)));
    }
}

void GameSysLoginInfo::UsercleanAllMassage() {
    std::string ids;
    for (const Work& work : kWork) ids += (ids.empty() ? "" : "|") + idList(work.kind, work.last);
    GameAndroidMsg::removeLocalNotifyWithIdx(ids);
    jobs().deleteAllSysBuildingMsg();
}

// Kinds 1 and 2 arrive somewhere, 4 to 6 sail home. A fleet that should have been there long ago is settled while
// the player enters the game.
void GameSysLoginInfo::UsermakeShipMassage() {
    constexpr int kCollects = 3, kFirstHomeward = 4;
    int number = 0;
    for (const GamePlayerFleet& fleet : player().m_C_PlayerShipInfoPK.fleets()) {
        ++number;
        const long long remaining = fleet.lStartTime + fleet.m_iSailingTime - player().m_lUpdateTime;
        if (fleet.m_iPKType == kCollects) continue;
        if (remaining >= 0) {
            const long long delay = std::max(player().secondsLeft(static_cast<int>(remaining)) + 4, 0);
            jobs().addSysMsg(formatText("8%02d", number), "fleet",
                             fleet.m_iPKType >= kFirstHomeward ? gameText("promptFleetBackHome") : "null", delay);
        } else if (remaining < -30 && m_iFollowStep == 1) {
            jobs().addSysMsg(formatText("9%02d", number), formatText("%d", fleet.m_iPKType), fleet.get_FleetID(), 5);
        }
    }
}

void GameSysLoginInfo::UsercleanShipAllMassage() {
    GameAndroidMsg::removeLocalNotifyWithIdx(idList('8', GamePlayerShipInfoPK::kFleets));
    jobs().deleteAllSysShipMsg();
}

void GameSysLoginInfo::UsermakePowerMassage() {
    constexpr int kPointSeconds = 1800, kFull = 3600;
    const GamePlayerCommanderInfo& commander = player().playerCommanderInfo;
    const int missing = GamePlayerCommanderInfo::kEnergyMaximum - commander.energy;
    if (missing > 0) {
        jobs().addSysMsg("1101", "power", "", commander.energyTimer);
        notifyEnergy(commander.energyTimer + (missing - 1) * kPointSeconds);
    } else {
        notifyEnergy(kFull);
    }
    if (commander.defencePoints < commander.defenceLevel)
        jobs().addSysMsg("1102", "power", "", commander.defenceTimer);
}

void GameSysLoginInfo::UsercleanPowerMassage() {
    GameAndroidMsg::removeLocalNotifyWithIdx("1100");
    jobs().deleteSysMsg("1101");
    jobs().deleteSysMsg("1102");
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
