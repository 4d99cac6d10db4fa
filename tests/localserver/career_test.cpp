#include <gtest/gtest.h>

#include <algorithm>

#include "game/GameplayerOne/GameBattleship.h"
#include "game/GameplayerOne/GamePlayerBuildingOne.h"
#include "game/GameplayerOne/GamePlayerShipOne.h"
#include "game/GameplayerOne/GamePlayerTechnologyOne.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/tables/ItemIds.h"
#include "game/tables/Levels.h"
#include "localserver/Battle.h"
#include "localserver/Progress.h"
#include "localserver/Request.h"
#include "tests/support/Stage.h"

namespace {

using Buildings = GamePlayerBuildingInfo;

// A player who does what a sensible one would, for weeks, on the server's own rules and without its sockets.
class Career {
public:
    explicit Career(const std::string& folder) : _realm(folder, 1) {
        _island = &_realm.islands.add();
        _island->device = "career";
        _player = _realm.enter(*_island);
        ask("21", {"Captain Career", "1"});
    }
    // So many minutes at the game, then away until so many hours later.
    void play(int minutes, int hoursAway) {
        for (int minute = 0; minute < minutes; minute += 5) {
            act();
            pass(300);
        }
        pass(3600LL * hoursAway);
    }
    int checkPointsWon() const { return nextCheckPoint() - 1; }

private:
    void pass(long long seconds) {
        _realm.now += seconds;
        letTimePass(*_player, _realm);
    }
    bool ask(std::string_view id, std::vector<std::string> fields = {}) {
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

    void act() {
        for (const char* gift : {"BA", "B4"}) ask(gift);
        ask("B3", {"1"});
        ask("C1", {"1"});
        collectTasks();
        while (ask("B5")) {
        }
        raise();
        build();
        research();
        orderShips();
        fight();
    }

    void collectTasks() {
        GamePlayerTaskInfo& tasks = _player->playerTaskInfo;
        for (int line : tasks.kLines)
            while (tasks.line(line) && tasks.line(line)->complete &&
                   ask("A1", {std::to_string(line), "0", "3050"})) {
            }
        if (tasks.dailySlot == 0) ask("A3", {"1", "1"});
        if (tasks.dailySlot != 0 && tasks.dailyCount >= tasks.dailyMaximum) ask("A1", {"17", "0", "3050"});
    }

    void raise() {
        while (ask("B7")) {
        }
        if (_player->playerResourcesInfo.getdiamondNumber() > 150) ask("B8");
        const auto& skills = _player->playerCommanderInfo.skills;
        const int lowest =
            static_cast<int>(std::min_element(skills.begin() + 4, skills.end()) - skills.begin());
        ask("B1", {formatText("%02d", lowest + 1)});
    }

    // What carries the fleet first, then whatever lags behind most.
    void build() {
        const Buildings& buildings = _player->playerBuildingInfo;
        std::vector<std::pair<int, int>> wishes = {
            {-3, Buildings::kShipyard}, {-2, Buildings::kCommandCentre}, {-1, Buildings::kResearchCentre}};
        for (int number = 2; number <= Buildings::kBuildings; ++number)
            if (const int level = buildings.levelOf(number); level >= 0) wishes.emplace_back(level, number);
        std::sort(wishes.begin(), wishes.end());
        for (const auto& [level, number] : wishes)
            if (!ask("30", {std::to_string(number), std::to_string(number % 3 + 1)}) && isFull()) return;
    }
    bool isFull() const {
        const GamePlayerWorkingInfo& jobs = _player->playerWorkingInfo;
        int busy = 0;
        for (const ProductionQueueSlot& job : jobs.buildings) busy += job.isBusy();
        return busy >= std::max(readNumber(jobs.m_strBuildingSlots), 1);
    }

    void research() {
        if (_player->playerWorkingInfo.research[0].isBusy()) return;
        for (int number = 1; number <= 26; ++number)
            if (ask("40", {std::to_string(number)})) return;
    }

    void orderShips() {
        const int yard = _player->playerBuildingInfo.levelOf(Buildings::kShipyard);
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

    int nextCheckPoint() const {
        int number = 1;
        while (number <= 240 && _player->playerCheckPoints.getCheckPointStatus(number) != '0') ++number;
        return number;
    }
    // He tries what he wins more often than not; with energy to spare he fights the former one again.
    void fight() {
        while (_player->playerCommanderInfo.energy > 0) {
            GameBattleship strongest;
            strongest.Calculationg_MAX_Battle_Fleet();
            GamePlayerFleet fleet;
            for (int slot = 1; slot <= fleet.kSlots; ++slot)
                if (strongest.get_iShipQuantity(slot) > 0)
                    fleet.setDiverErurQuantity(slot, strongest.get_iShipID(slot),
                                               strongest.get_iShipQuantity(slot));
            if (fleet.isShipAliveQuantity() == 0) return;
            int target = nextCheckPoint();
            if (target > 240 || !beats(fleet, target)) {
                if (_player->playerCommanderInfo.energy < 10 || --target < 1 || !beats(fleet, target)) return;
            }
            if (!ask("D2", {fleet.getQenStringFleetInfo(), std::to_string(target)})) return;
            ask("85", {"0", "1"});
        }
    }
    bool beats(const GamePlayerFleet& fleet, int checkPoint) const {
        int won = 0;
        for (int tries = 0; tries < 5; ++tries)
            won += ::fight(fighterOf(*_player, fleet), enemyAt(checkPoint)).winner == 1;
        return won >= 3;
    }

    Realm _realm;
    Island* _island = nullptr;
    GamePlayerInfo* _player = nullptr;
};

}  // namespace

// Four hours a day. The catalogue's balance wants some 60 check points after a week and 120 after a month: a
// week that brings much more or less spoils the campaign, and nothing else would tell.
TEST(Career, BringsTheFirstFiveIslandsWithinAMonth) {
    Stage stage;
    Career career(stage.folder() + "/players");
    auto playDays = [&](int days) {
        for (int session = 0; session < 3 * days; ++session) career.play(80, session % 3 < 2 ? 4 : 12);
    };
    playDays(7);
    EXPECT_GE(career.checkPointsWon(), 40);
    EXPECT_LE(career.checkPointsWon(), 75);
    playDays(23);
    EXPECT_GE(career.checkPointsWon(), 80);
}
