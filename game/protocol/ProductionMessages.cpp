// Buildings, research, ships and items that are made: ids "30" to "62".

#include "engine/base/Text.h"
#include "game/GameplayerOne/GamePlayerBuildingOne.h"
#include "game/GameplayerOne/GamePlayerServiceOne.h"
#include "game/GameplayerOne/GamePlayerShipOne.h"
#include "game/GameplayerOne/GamePlayerTechnologyOne.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/net/GameSysLoginInfo.h"
#include "game/protocol/Reply.h"
#include "game/protocol/RequestChecks.h"

// --- Requests

namespace {

constexpr int kCommandCentre = 1, kResearchCentre = 3;

// What the players' choice is, as the screens have filled it in.
const GamePlayerBuildingOne& building() { return *GamePlayerBuildingOne::sharedGamePlayerBuildingOne(); }
const GamePlayerTechnologyOne& technology() { return *GamePlayerTechnologyOne::sharedGamePlayerTechnologyOne(); }
const GamePlayerShipOne& ship() { return *GamePlayerShipOne::sharedGamePlayerShipOne(); }
const GamePlayerServiceOne& item() { return *GamePlayerServiceOne::sharedGamePlayerServiceOne(); }

const GamePlayerInfo& player() { return *GamePlayerInfo::sharedGamePlayerInfo(); }
const GamePlayerWorkingInfo& work() { return player().playerWorkingInfo; }
int levelOf(int number) { return player().playerBuildingInfo.levelOf(number); }

std::string digits(int number, int width = 2) { return GamePlayerInfo::int2str(number, width); }

bool isWorking(const GamePlayerWorkingInfo::Queue& queue, int place) {
    return place >= 1 && place <= static_cast<int>(queue.size()) && queue[place - 1].isBusy();
}

// The first place of a queue is the one that runs.
int finishFirst(const GamePlayerWorkingInfo::Queue& queue) {
    return queue[0].isBusy() ? finishNowRefusal(player().secondsLeft(queue[0].seconds)) : 2;
}

// The two shipyards build, the refit yard and the strengthening workshop change ships that are there.
struct ShipLine {
    const char* name;
    int yard;  // 0: the ship itself tells whether the building is high enough
    int (GamePlayerWorkingInfo::*isFull)() const;
};
constexpr ShipLine kLines[] = {{"1", 11, &GamePlayerWorkingInfo::checkShip1Working},
                               {"2", 12, &GamePlayerWorkingInfo::checkShip2Working},
                               {"3", 0, &GamePlayerWorkingInfo::checkShip3Working},
                               {"4", 0, &GamePlayerWorkingInfo::checkShip4Working}};

int produceRefusal(const ShipLine& line, int count) {
    if ((work().*line.isFull)() == 2) return 6;
    if (count < 1 || count > (line.yard ? ship().buildable : ship().refittable)) return 3;
    const bool isReady = line.yard ? levelOf(line.yard) >= ship().unlockLevel : ship().isRefitYardReady;
    return isReady ? 0 : 4;
}

int buildingRefusal() {
    const int working = work().checkBuildingWorking(building().number);
    if (working == 1) return 2;
    if (working == 2) return 6;
    if (player().playerResourcesInfo.useResourcesWithBuilding(building().costs)) return 3;
    const int centre = levelOf(kCommandCentre);
    const bool isAllowed = building().number == kCommandCentre ||
                           (centre >= building().unlockLevel && building().level < centre);
    return isAllowed ? 0 : 4;
}

int technologyRefusal() {
    if (technology().isResearching) return 2;
    if (work().checkTechnologyWorking() == 2) return 6;
    if (player().playerResourcesInfo.useResourcesWithTechnology(technology().costs)) return 3;
    const int centre = levelOf(kResearchCentre);
    if (centre < technology().levelNeeded || technology().level >= centre) return 4;
    return technology().level >= player().playerCommanderInfo.popularityLevel ? 5 : 0;
}

// The price of the next building place, for a player who has two to six.
constexpr int kPlacePrices[] = {50, 100, 150, 300, 600};

int placeRefusal() {
    const int owned = readNumber(work().m_strBuildingSlots);
    if (owned < 2 || owned > 6 || owned >= work().m_iMaxBuildingSlots) return 10;
    return crystalRefusal(kPlacePrices[owned - 2]);
}

}  // namespace

int GameSysLoginInfo::BuildingUpDate() {
    if (int refused = buildingRefusal()) return refused;
    return sendRequest("30", {playerId(), digits(building().number), digits(building().type), m_strServerID});
}

int GameSysLoginInfo::BuildingCompleteWorking() {
    if (work().checkBuildingWorking(building().number) != 1) return 2;
    if (int refused = finishNowRefusal(building().secondsLeft)) return refused;
    return sendRequest("31", {playerId(), digits(building().number), m_strServerID});
}

int GameSysLoginInfo::BuildingCancelWorking() {
    if (work().checkBuildingWorking(building().number) != 1) return 2;
    return sendRequest("32", {playerId(), digits(building().number), m_strServerID});
}

int GameSysLoginInfo::BuildingDestroy() {
    if (!building().isDemolishable) return 8;
    if (building().isBusy) return 9;
    return sendRequest("33", {playerId(), digits(building().number), m_strServerID});
}

int GameSysLoginInfo::BuildingAreaBuy() {
    if (int refused = placeRefusal()) return refused;
    return sendRequest("35", {playerId()});
}

int GameSysLoginInfo::TechnologyUpDate() {
    if (int refused = technologyRefusal()) return refused;
    return sendRequest("40", {playerId(), digits(technology().number), m_strServerID});
}

int GameSysLoginInfo::TechnologyCompleteWorking() {
    if (!technology().isResearching) return 2;
    if (int refused = finishNowRefusal(technology().secondsLeft)) return refused;
    return sendRequest("41", {playerId(), digits(technology().number), m_strServerID});
}

int GameSysLoginInfo::TechnologyCancelWorking() {
    if (!technology().isResearching) return 2;
    return sendRequest("42", {playerId(), digits(technology().number), m_strServerID});
}

int GameSysLoginInfo::produceShips(int line, int count) {
    if (int refused = produceRefusal(kLines[line], count)) return refused;
    return sendRequest("50",
                       {playerId(), kLines[line].name, digits(ship().index), digits(count, 3), m_strServerID});
}

int GameSysLoginInfo::finishShips(int line) {
    if (int refused = finishFirst(work().shipLines[line])) return refused;
    return sendRequest("51", {playerId(), kLines[line].name, m_strServerID});
}

int GameSysLoginInfo::cancelShips(int line, int place) {
    if (!isWorking(work().shipLines[line], place)) return 2;
    return sendRequest("52", {playerId(), kLines[line].name, digits(place), m_strServerID});
}

int GameSysLoginInfo::ShipProduce(int count) { return produceShips(0, count); }
int GameSysLoginInfo::ShipCompleteWorking() { return finishShips(0); }
int GameSysLoginInfo::ShipCancelWorking(int place) { return cancelShips(0, place); }
int GameSysLoginInfo::Ship2Produce(int count) { return produceShips(1, count); }
int GameSysLoginInfo::Ship2CompleteWorking() { return finishShips(1); }
int GameSysLoginInfo::Ship2CancelWorking(int place) { return cancelShips(1, place); }
int GameSysLoginInfo::RefitShipBeginWork(int count) { return produceShips(2, count); }
int GameSysLoginInfo::RefitShipCompleteWorking() { return finishShips(2); }
int GameSysLoginInfo::RefitShipCancelWorking(int place) { return cancelShips(2, place); }
int GameSysLoginInfo::UpdateShipBeginWork(int count) { return produceShips(3, count); }
int GameSysLoginInfo::UpdateShipCompleteWorking() { return finishShips(3); }
int GameSysLoginInfo::UpdateShipCancelWorking(int place) { return cancelShips(3, place); }

int GameSysLoginInfo::PropProduce(int count) {
    if (work().checkPropWorking() == 2) return 6;
    if (count < 1 || count > item().producible) return 3;
    return sendRequest("60", {playerId(), digits(item().number), digits(count), m_strServerID});
}

int GameSysLoginInfo::PropCompleteWorking() {
    if (int refused = finishFirst(work().items)) return refused;
    return sendRequest("61", {playerId(), m_strServerID});
}

int GameSysLoginInfo::PropCancelWorking(int place) {
    if (!isWorking(work().items, place)) return 2;
    return sendRequest("62", {playerId(), digits(place), m_strServerID});
}

// --- Replies

namespace {

// All of them bring the player as he is now.
void wholeRecord(Reply& reply) {
    if (!reply.facade.applyPlayerRecord(reply.body)) reply.unreadable();
}

const ReplyRow kRows[] = {
    {"30", wholeRecord}, {"31", wholeRecord}, {"32", wholeRecord}, {"33", wholeRecord}, {"34", wholeRecord},
    {"36", wholeRecord}, {"40", wholeRecord}, {"41", wholeRecord}, {"42", wholeRecord}, {"50", wholeRecord},
    {"51", wholeRecord}, {"52", wholeRecord}, {"60", wholeRecord}, {"61", wholeRecord}, {"62", wholeRecord},
};

}  // namespace

std::span<const ReplyRow> productionReplies() { return kRows; }
