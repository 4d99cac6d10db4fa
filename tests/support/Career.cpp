/*
 * Plays a whole career without a screen, by sending requests straight to the local server's tables
 * and moving its clock. In play, act gives the orders of one visit and pass lets five minutes go
 * by until the next; ask carries the orders and tells whether they were accepted. Spending on
 * buildings and research goes through canSpare, which holds back the money for repairing the
 * strongest fleet, the same fleet that fight sends out. The figures in row let one career be
 * compared with another.
 */
#include "tests/support/Career.h"

#include <algorithm>

#include "game/GameplayerOne/GameBattleship.h"
#include "game/GameplayerOne/GamePlayerShipOne.h"
#include "game/rules/Work.h"
#include "game/tables/Catalogue.h"
#include "game/tables/Levels.h"
#include "localserver/Battle.h"
#include "localserver/Progress.h"
#include "localserver/Request.h"

using Buildings = GamePlayerBuildingInfo;

// _begin copies the realm's clock, so the class must declare _realm before it, as members are set
// up in that order.
Career::Career(const std::string& folder) : _realm(folder, 1), _begin(_realm.now) {
    _island = &_realm.islands.add();
    _island->device = "career";
    _player = _realm.enter(*_island);
    ask("21", {"Captain.Career", "1"});
}

// Visits are five minutes apart and rounded up: 12 minutes make three visits and take 15. The time
// away passes in one piece, without orders.
void Career::play(int minutes, int minutesAway) {
    for (int minute = 0; minute < minutes; minute += 5) {
        act();
        pass(300);
    }
    pass(60LL * minutesAway);
}

// The best ship has the highest attack among those owned; on a tie the lower index stays. Without
// ships it is the first.
std::string Career::row() const {
    const GamePlayerCommanderInfo& commander = _player->playerCommanderInfo;
    int best = 1;
    for (int index = 1; index <= kShipIndexes; ++index)
        if (_player->playerShipInfo.getShipQuantity(index) > 0 &&
            shipBaseATKValue[index - 1] > shipBaseATKValue[best - 1])
            best = index;
    return formatText("day %2d: level %2d, %3d check points, best ship %d, power %6d, gold %d\n",
                      (_realm.now - _begin) / 86'400, commander.level, checkPointsWon(),
                      ShipLib.number(ShipLib.row(best), ShipLib.id), commander.maximumBattle,
                      _player->playerResourcesInfo.amounts[GamePlayerResourcesInfo::Money]);
}

// The clock has to move first, as letTimePass is given the realm and not the seconds.
void Career::pass(long long seconds) {
    _realm.now += seconds;
    letTimePass(*_player, _realm);
}

// The island's id goes in front of the fields, and the first row with this id answers. True needs
// code 00 and a body of two characters or more, so an unknown id or an empty body gives false,
// even with code 00.
bool Career::ask(std::string_view id, std::vector<std::string> fields) {
    fields.insert(fields.begin(), _island->id);
    Request request{std::move(fields), *_island, *_player, _realm};
    for (auto rows : {userRequests(), productionRequests(), commanderRequests(), taskRequests(),
                      giftRequests(), fleetRequests(), campaignRequests()})
        for (const RequestRow& row : rows)
            if (row.id == id) {
                const Answer answer = row.answer(request);
                _player->Calculated_on_basic_data();
                return answer.code == "00" && answer.body.size() > 1;  // one digit says why not
            }
    return false;
}

void Career::act() {
    for (const char* gift : {"BA", "B4"}) ask(gift);
    ask("B3", {"1"});
    ask("C1", {"1"});
    collectTasks();
    // Repeats until the server refuses, which is what ends the loop.
    while (ask("B5")) {
    }
    raise();
    // Repairs come before the spending, so that ships are paid for from the full purse.
    repair();
    build();
    research();
    orderShips();
    fight();
}

void Career::collectTasks() {
    // A step is claimed as long as the line is complete and the server accepts it; a refusal
    // leaves the loop, which could otherwise repeat the same claim for good.
    GamePlayerTaskInfo& tasks = _player->playerTaskInfo;
    for (int line : tasks.kLines)
        while (tasks.line(line)->complete && tasks.deservesAttention(line) &&
               ask("A1", {std::to_string(line), "0", std::to_string(tasks.nextLimit())})) {
        }
    if (tasks.dailySlot == 0) ask("A3", {"1", "1"});
    if (tasks.selectCompleteFlag2()) ask("A1", {"17", "0", "0"});
}

void Career::raise() {
    while (ask("B7")) {
    }
    if (_player->playerResourcesInfo.getdiamondNumber() > 150) ask("B8");
    const auto& skills = _player->playerCommanderInfo.skills;
    // The lowest skill from index 4 on, the first of them on a tie. The request counts from 1, so
    // index 4 is sent as "05".
    const int lowest = static_cast<int>(std::min_element(skills.begin() + 4, skills.end()) - skills.begin());
    ask("B1", {formatText("%02d", lowest + 1)});
}

// What carries the fleet first, then whatever lags behind most.
void Career::build() {
    const Buildings& buildings = _player->playerBuildingInfo;
    // The negative levels sort before real ones, which start at 0. These three come up again with
    // their real level further down.
    std::vector<std::pair<int, int>> wishes = {
        {-3, Buildings::kShipyard}, {-2, Buildings::kCommandCentre}, {-1, Buildings::kResearchCentre}};
    for (int number = 2; number <= Buildings::kBuildings; ++number)
        if (const int level = buildings.levelOf(number); level >= 0) wishes.emplace_back(level, number);
    std::sort(wishes.begin(), wishes.end());
    for (const auto& [level, number] : wishes) {
        // An existing building's type decides the cost; otherwise it is the kind from the number,
        // such as 7 % 3 + 1 = 2.
        const int kind = number % 3 + 1, type = buildings.getBuilding_Int_Type_By_BuildingNO(number);
        if (!canSpare(buildingWork(*_player, type > 0 ? type : kind, buildings.levelOf(number)).costs))
            continue;
        // A refusal ends the round only if the slots are full, since another building might still
        // be accepted.
        if (!ask("30", {std::to_string(number), std::to_string(kind)}) && isFull()) return;
    }
}

// Counts at least one slot, even if the text gives zero.
bool Career::isFull() const {
    const GamePlayerWorkingInfo& jobs = _player->playerWorkingInfo;
    int busy = 0;
    for (const ProductionQueueSlot& job : jobs.buildings) busy += job.isBusy();
    return busy >= std::max(readNumber(jobs.m_strBuildingSlots), 1);
}

void Career::research() {
    if (_player->playerWorkingInfo.research[0].isBusy()) return;
    const int centre = _player->playerBuildingInfo.levelOf(Buildings::kResearchCentre);
    for (int number = 1; number <= 26; ++number) {
        const int level = _player->playerTechnologyInfo.getTechnologyLevelByTechNO(number);
        // The cost is checked first, so nothing is ordered that would eat into the reserve; the
        // first topic accepted ends the search.
        if (canSpare(researchWork(number, level, centre).costs) && ask("40", {std::to_string(number)}))
            return;
    }
}

void Career::orderShips() {
    const int yard = _player->playerBuildingInfo.levelOf(Buildings::kShipyard);
    // With a leadership of 20 this is 140. If 130 are owned and 50 can be built, the order is for
    // 10, and no order exceeds 30.
    const int wanted = 7 * _player->playerCommanderInfo.getleadershipNumber();
    for (int line : {1, 2}) {
        if (_player->playerWorkingInfo.shipLines[line - 1][0].isBusy()) continue;
        int best = 0, count = 0;
        for (int index = 1; index <= 20; ++index) {
            GamePlayerShipOne ship;
            if (ship.getOneShipInfobyIndex(index, yard) != 0 || !ship.isUnlocked) continue;
            if (best && shipBaseATKValue[index - 1] <= shipBaseATKValue[best - 1]) continue;
            if (ship.owned >= wanted || ship.buildable < 1) continue;
            best = index;
            count = std::min({ship.buildable, wanted - ship.owned, 30});
        }
        if (best) ask("50", {std::to_string(line), std::to_string(best), std::to_string(count)});
    }
}

// All of them, or at least the better ones.
void Career::repair() {
    // Index 0 asks for all ships at once. If that is refused, the kinds are tried from the highest
    // index down, and a refusal does not stop the rest.
    if (ask("85", {"0", "1"})) return;
    for (int index = kShipIndexes; index >= 1; --index)
        if (_player->m_C_PlayerShipInfoPK.getPKShipQuantity(index) > 0)
            ask("85", {std::to_string(index), "1"});
}

GamePlayerFleet Career::strongestFleet() const {
    GameBattleship strongest;
    strongest.Calculationg_MAX_Battle_Fleet(*_player);
    GamePlayerFleet fleet;
    for (int slot = 1; slot <= fleet.kSlots; ++slot)
        if (strongest.get_iShipQuantity(slot) > 0)
            fleet.setDiverErurQuantity(slot, strongest.get_iShipID(slot), strongest.get_iShipQuantity(slot));
    return fleet;
}

// What is left must cover rebuilding the whole strongest fleet: if that costs 50, then out of 120
// a price of 70 passes and 71 does not. Other resources are left to the server, and what costs no
// money passes.
bool Career::canSpare(const Costs& costs) const {
    constexpr int kMoney = GamePlayerResourcesInfo::Money;
    const GamePlayerFleet fleet = strongestFleet();
    double repair = 0;
    for (int slot = 1; slot <= fleet.kSlots; ++slot)
        repair += fleet.getDiverErurQuantity(slot) *
                  ShipLib.decimal(ShipLib.row(fleet.getDiverErurIndex(slot)), ShipLib.repairMoney);
    return costs[kMoney] == 0 || _player->playerResourcesInfo.amounts[kMoney] - costs[kMoney] >= repair;
}

// Gives 241 when no check point is left, which fight has to test before using it.
int Career::nextCheckPoint() const {
    int number = 1;
    while (number <= 240 && _player->playerCheckPoints.getCheckPointStatus(number) != '0') ++number;
    return number;
}

// He tries what he wins more often than not; with energy to spare he fights the former one again.
void Career::fight() {
    while (_player->playerCommanderInfo.energy > 0) {
        const GamePlayerFleet fleet = strongestFleet();
        if (fleet.isShipAliveQuantity() == 0) return;
        int target = nextCheckPoint();
        if (target > 240 || !beats(fleet, target)) {
            // The step back turns 241 into 240, and at check point 1 it ends the fight. It needs
            // 10 energy, so that the rest is kept for new ones.
            if (_player->playerCommanderInfo.energy < 10 || --target < 1 || !beats(fleet, target)) return;
        }
        if (!ask("D2", {fleet.getQenStringFleetInfo(), std::to_string(target)})) return;
        repair();
    }
}

bool Career::beats(const GamePlayerFleet& fleet, int checkPoint) const {
    int won = 0;
    // Five trial battles, of which three must be won. The :: is needed because the member fight
    // hides the free function.
    for (int tries = 0; tries < 5; ++tries)
        won += ::fight(fighterOf(*_player, fleet), enemyAt(checkPoint)).winner == 1;
    return won >= 3;
}
