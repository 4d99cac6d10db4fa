// Buildings, research, ships and items that are made: ids "30" to "62".

#include <algorithm>
#include <limits>
#include <span>

#include "engine/base/Clock.h"
#include "engine/base/Text.h"
#include "game/GameplayerOne/GamePlayerBuildingOne.h"
#include "game/GameplayerOne/GamePlayerServiceOne.h"
#include "game/GameplayerOne/GamePlayerShipOne.h"
#include "game/GameplayerOne/GamePlayerTechnologyOne.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/net/GameSysLoginInfo.h"
#include "game/protocol/Reply.h"
#include "game/protocol/RequestChecks.h"
#include "game/rules/Work.h"
#include "game/tables/Levels.h"

// --- Requests

namespace {

using Buildings = GamePlayerBuildingInfo;

// What the player chose last.
const GamePlayerBuildingOne& building() { return *GamePlayerBuildingOne::sharedGamePlayerBuildingOne(); }
const GamePlayerTechnologyOne& technology() {
    return *GamePlayerTechnologyOne::sharedGamePlayerTechnologyOne();
}
const GamePlayerShipOne& ship() { return *GamePlayerShipOne::sharedGamePlayerShipOne(); }
const GamePlayerServiceOne& item() { return *GamePlayerServiceOne::sharedGamePlayerServiceOne(); }

const GamePlayerWorkingInfo& work() { return player().playerWorkingInfo; }
int levelOf(int number) { return player().playerBuildingInfo.levelOf(number); }

std::string digits(int number, int width = 2) { return GamePlayerInfo::int2str(number, width); }

// The price follows from the job as it is now: the screen may have shown it a while ago.
int finishJob(std::span<const ProductionQueueSlot> jobs, int number) {
    // The job is looked up by the number of its building or technology, not by its place in the
    // list.
    for (const ProductionQueueSlot& job : jobs)
        if (job.number == number) return finishNowRefusal(player().secondsLeft(job.seconds));
    // Nothing with this number is at work. The callers answer 2 for that as well when their own
    // check finds it.
    return 2;
}

// From when on the server takes one order more: the last moment of a job is waited for, and one more, since
// the server's clock may be behind.
constexpr int kMoment = 1;
// The largest value there is, so std::min takes the time of every job that is about to end before
// it. The checks compare with it and refuse with 6.
constexpr long long kNotYet = std::numeric_limits<long long>::max();
// A state other than 2 has room now, and the answer is 0. With 2, the running job that ends first
// decides, if it has no more than kMoment left. At time 1000, a job with 1 second left gives 1000
// + 1 + 1 = 1002; if all have 2 seconds or more, the answer is kNotYet. Slots that are not busy
// are passed over, since their seconds say nothing about a place.
long long placeFrom(int working, std::span<const ProductionQueueSlot> running) {
    if (working != 2) return 0;
    long long from = kNotYet;
    for (const ProductionQueueSlot& job : running)
        if (const int left = player().secondsLeft(job.seconds); job.isBusy() && left <= kMoment)
            from = std::min(from, clock::now() + left + kMoment);
    return from;
}

// The first place of a queue is the one that runs.
long long placeFrom(int working, const GamePlayerWorkingInfo::Queue& queue) {
    return placeFrom(working, std::span(queue).first(1));
}

// Finishes the running order of a yard or of the workshop.
constexpr int kNearlyDone = 8;
// The test for a nearly finished order comes before the price, so such an order is refused with 8
// whatever it would cost. An idle first place gives 2.
int finishFirst(const GamePlayerWorkingInfo::Queue& queue) {
    if (isNearlyDone(player(), queue)) return kNearlyDone;
    return queue[0].isBusy() ? finishNowRefusal(player().secondsLeft(queue[0].seconds)) : 2;
}

// The two shipyards build, the refit yard and the strengthening workshop change ships that are there.
struct ShipLine {
    // What the server is sent for the line in "50", "51" and "52".
    const char* name;
    int yard;  // 0: the ship itself tells whether the building is high enough
    // Answers 2 when the line takes no further order; placeFrom() treats other results as room.
    int (GamePlayerWorkingInfo::*isFull)() const;
};
constexpr ShipLine kLines[] = {{"1", Buildings::kShipyard, &GamePlayerWorkingInfo::checkShip1Working},
                               {"2", Buildings::kSecondShipyard, &GamePlayerWorkingInfo::checkShip2Working},
                               {"3", 0, &GamePlayerWorkingInfo::checkShip3Working},
                               {"4", 0, &GamePlayerWorkingInfo::checkShip4Working}};

long long shipPlaceFrom(int line) {
    return placeFrom((work().*kLines[line].isFull)(), work().shipLines[line]);
}
long long itemPlaceFrom() { return placeFrom(work().checkPropWorking(), work().items); }
long long researchPlaceFrom() { return placeFrom(work().checkTechnologyWorking(), work().research); }
// The state is asked for the chosen building. 1 means that this building itself is at work, which
// buildingRefusal() turns away before it looks here; 2 means that it has to wait for a builder.
long long builderFrom() {
    return placeFrom(work().checkBuildingWorking(building().number), work().buildings);
}

// The first hindrance decides: 6 for a full line, 3 for more ships than are possible, 4 for a
// building that is not high enough, and 0 when the order may go out. Lines with a yard compare the
// count with what can be built, the other two with what can be refitted.
int produceRefusal(int index, int count) {
    const ShipLine& line = kLines[index];
    if (shipPlaceFrom(index) == kNotYet) return 6;
    if (count > (line.yard ? ship().buildable : ship().refittable)) return 3;
    const bool isReady = line.yard ? levelOf(line.yard) >= ship().unlockLevel : ship().isRefitYardReady;
    return isReady ? 0 : 4;
}

// Answers 2 when this building is already at work, 6 when no builder is free or about to be, 3 for
// the resources and 4 for the levels. A building at work must be caught first, or it would be
// taken for one that merely waits for a builder.
int buildingRefusal() {
    if (work().checkBuildingWorking(building().number) == 1) return 2;
    if (builderFrom() == kNotYet) return 6;
    // Anything but 0 from this call refuses the order.
    if (player().playerResourcesInfo.useResourcesWithBuilding(building().costs)) return 3;
    return isMet(levelsForBuilding(player(), building().number, building().level)) ? 0 : 4;
}

// The same order of checks as for a building, with one more answer at the end, as there are two
// kinds of levels to tell apart.
int technologyRefusal() {
    if (technology().isResearching) return 2;
    if (researchPlaceFrom() == kNotYet) return 6;
    if (player().playerResourcesInfo.useResourcesWithTechnology(technology().costs)) return 3;
    const Needs levels =
        levelsForResearch(technology().levelNeeded, technology().level, levelOf(Buildings::kResearchCentre),
                          player().playerCommanderInfo.popularityLevel);
    // The first need in the list decides between the two answers. If it is not met, the answer is
    // 4, even when others are missing too; if it is met and a later one is not, the answer is 5.
    return isMet(levels) ? 0 : levels.front().isMet() ? 5 : 4;
}

// The next building place; a place without a price cannot be opened.
int placeRefusal() {
    // The slots are kept as text: "2" makes 3 the next place. It is refused with 10 when the
    // maximum is 2 or when the third place has no price; otherwise the crystals decide.
    const int next = readNumber(work().m_strBuildingSlots) + 1;
    const int price = BuildingSlotPriceTable[next];
    return next > work().m_iMaxBuildingSlots || price == 0 ? 10 : crystalRefusal(price);
}

}  // namespace

// Goes out through sendRequestAt() with the moment from builderFrom(): 0 when a builder is free,
// else shortly after the running job ends. The refusal has to come first, since it is what keeps
// kNotYet from being passed on as a time.
int GameSysLoginInfo::BuildingUpDate() {
    if (int refused = buildingRefusal()) return refused;
    return sendRequestAt(
        builderFrom(), "30",
        {playerId(), digits(building().number), std::to_string(building().type), m_strServerID});
}

// The building must be the one at work, state 1. Only then does finishJob() look for its job and
// weigh the price of the seconds that are left now.
int GameSysLoginInfo::BuildingCompleteWorking() {
    if (work().checkBuildingWorking(building().number) != 1) return 2;
    if (int refused = finishJob(work().buildings, building().number)) return refused;
    return sendRequest("31", {playerId(), digits(building().number), m_strServerID});
}

// Unlike an order of ships or items, a building's job can be cancelled in its last seconds too:
// there is no check for being nearly done.
int GameSysLoginInfo::BuildingCancelWorking() {
    if (work().checkBuildingWorking(building().number) != 1) return 2;
    return sendRequest("32", {playerId(), digits(building().number), m_strServerID});
}

// A building that cannot be torn down gives 8, before 9 for one that is busy. Both come from the
// building chosen last, so the choice must be up to date when this is called.
int GameSysLoginInfo::BuildingDestroy() {
    if (!building().isDemolishable) return 8;
    if (building().isBusy) return 9;
    return sendRequest("33", {playerId(), digits(building().number), m_strServerID});
}

int GameSysLoginInfo::BuildingAreaBuy() {
    if (int refused = placeRefusal()) return refused;
    return sendRequest("35", {playerId()});
}

// Works as for buildings: all refusals first, then the moment from which the research queue has
// room.
int GameSysLoginInfo::TechnologyUpDate() {
    if (int refused = technologyRefusal()) return refused;
    return sendRequestAt(researchPlaceFrom(), "40", {playerId(), digits(technology().number), m_strServerID});
}

// Whether it is being researched comes from the chosen technology, the seconds left from the job
// with its number in the player's queue. If the queue has no such job, finishJob() answers 2 as
// well.
int GameSysLoginInfo::TechnologyCompleteWorking() {
    if (!technology().isResearching) return 2;
    if (int refused = finishJob(work().research, technology().number)) return refused;
    return sendRequest("41", {playerId(), digits(technology().number), m_strServerID});
}

int GameSysLoginInfo::TechnologyCancelWorking() {
    if (!technology().isResearching) return 2;
    return sendRequest("42", {playerId(), digits(technology().number), m_strServerID});
}

namespace {

// Behind all four public calls that start work on ships. The ship is the one chosen last; its
// index goes out with the default width of 2, the count with a width of 3.
int produceShips(GameSysLoginInfo& facade, int line, int count) {
    if (int refused = produceRefusal(line, count)) return refused;
    return facade.sendRequestAt(
        shipPlaceFrom(line), "50",
        {facade.playerId(), kLines[line].name, digits(ship().index), digits(count, 3), facade.m_strServerID});
}

int finishShips(GameSysLoginInfo& facade, int line) {
    if (int refused = finishFirst(work().shipLines[line])) return refused;
    return facade.sendRequest("51", {facade.playerId(), kLines[line].name, facade.m_strServerID});
}

// The place must hold an order, else the answer is 2. The second check looks at the line and not
// at the place, so while the line is nearly done an order that waits further back cannot be
// cancelled either.
int cancelShips(GameSysLoginInfo& facade, int line, int place) {
    if (!GamePlayerWorkingInfo::isBusy(work().shipLines[line], place)) return 2;
    if (isNearlyDone(player(), work().shipLines[line])) return kNearlyDone;
    return facade.sendRequest("52",
                              {facade.playerId(), kLines[line].name, digits(place), facade.m_strServerID});
}

}  // namespace

// The numbers here and below are rows of kLines: 0 and 1 are the shipyards, 2 the refit yard, 3
// the strengthening workshop.
int GameSysLoginInfo::ShipProduce(int count) { return produceShips(*this, 0, count); }
int GameSysLoginInfo::ShipCompleteWorking() { return finishShips(*this, 0); }
int GameSysLoginInfo::ShipCancelWorking(int place) { return cancelShips(*this, 0, place); }
int GameSysLoginInfo::Ship2Produce(int count) { return produceShips(*this, 1, count); }
int GameSysLoginInfo::Ship2CompleteWorking() { return finishShips(*this, 1); }
int GameSysLoginInfo::Ship2CancelWorking(int place) { return cancelShips(*this, 1, place); }
int GameSysLoginInfo::RefitShipBeginWork(int count) { return produceShips(*this, 2, count); }
int GameSysLoginInfo::RefitShipCompleteWorking() { return finishShips(*this, 2); }
int GameSysLoginInfo::RefitShipCancelWorking(int place) { return cancelShips(*this, 2, place); }
int GameSysLoginInfo::UpdateShipBeginWork(int count) { return produceShips(*this, 3, count); }
int GameSysLoginInfo::UpdateShipCompleteWorking() { return finishShips(*this, 3); }
int GameSysLoginInfo::UpdateShipCancelWorking(int place) { return cancelShips(*this, 3, place); }

// Room in the workshop is checked before the number of items, so a full workshop answers 6 even
// when the count is too high as well.
int GameSysLoginInfo::PropProduce(int count) {
    if (itemPlaceFrom() == kNotYet) return 6;
    if (count > item().producible) return 3;
    return sendRequestAt(itemPlaceFrom(), "60",
                         {playerId(), digits(item().number), digits(count), m_strServerID});
}

// The request names no item, because finishFirst() has looked at the first place of the queue and
// no other.
int GameSysLoginInfo::PropCompleteWorking() {
    if (int refused = finishFirst(work().items)) return refused;
    return sendRequest("61", {playerId(), m_strServerID});
}

// As with ships, the workshop's running order blocks the cancelling of every place while it is
// nearly done.
int GameSysLoginInfo::PropCancelWorking(int place) {
    if (!work().checkPropWorking(place)) return 2;
    if (isNearlyDone(player(), work().items)) return kNearlyDone;
    return sendRequest("62", {playerId(), digits(place), m_strServerID});
}

// --- Replies

namespace {

// All of them bring the player as he is now.
void wholeRecord(Reply& reply) {
    if (!reply.facade.applyPlayerRecord(reply.body)) reply.unreadable();
}

// The last column is what the next player record is searched for when a reply gets lost: Crystals
// for the three kinds of finishing at once, Job for starting, cancelling and tearing down.
const ReplyRow kRows[] = {
    {"30", wholeRecord, Job}, {"31", wholeRecord, Crystals}, {"32", wholeRecord, Job},
    {"33", wholeRecord, Job}, {"34", wholeRecord, Nothing},  {"36", wholeRecord, Nothing},
    {"40", wholeRecord, Job}, {"41", wholeRecord, Crystals}, {"42", wholeRecord, Job},
    {"50", wholeRecord, Job}, {"51", wholeRecord, Crystals}, {"52", wholeRecord, Job},
    {"60", wholeRecord, Job}, {"61", wholeRecord, Crystals}, {"62", wholeRecord, Job},
};

}  // namespace

std::span<const ReplyRow> productionReplies() { return kRows; }
