// Buildings, research, ships and the workshop: what costs resources and takes time.

#include <algorithm>

#include "game/GameplayerOne/GamePlayerBuildingOne.h"
#include "game/GameplayerOne/GamePlayerServiceOne.h"
#include "game/GameplayerOne/GamePlayerShipOne.h"
#include "game/GameplayerOne/GamePlayerTechnologyOne.h"
#include "game/core/RecordCutter.h"
#include "game/rules/Prices.h"
#include "game/rules/Work.h"
#include "game/tables/Levels.h"
#include "localserver/Progress.h"
#include "localserver/Request.h"
#include "localserver/Tasks.h"

namespace {

constexpr int kResearchCentre = GamePlayerBuildingInfo::kResearchCentre;

using Queue = GamePlayerWorkingInfo::Queue;

Answer wholeRecord(Request& request, const char* code = "00") { return {request.write().record(), code}; }

// A negative count gives back.
void pay(GamePlayerInfo& player, const Costs& costs, int count = 1) {
    auto& amounts = player.playerResourcesInfo.amounts;
    for (std::size_t i = 0; i < costs.size(); ++i)
        amounts[i] = boundedSum(amounts[i], -1LL * costs[i] * count);
}

// Ends the running job at once, for a crystal a minute.
Answer finishNow(Request& request, ProductionQueueSlot* job) {
    if (!job || !job->isBusy()) return wholeRecord(request, refusal::kNoSuchJob);
    if (request.player.playerResourcesInfo.subtractingDiamond(price::finishNow(job->seconds)) < 0)
        return {request.write().resources(), refusal::kCrystals};
    job->seconds = 0;
    finishJobs(request.player, request.realm);
    return wholeRecord(request);
}

ProductionQueueSlot* firstFree(Queue& queue, int length) {
    auto free = std::find_if(queue.begin(), queue.begin() + length,
                             [](const ProductionQueueSlot& job) { return !job.isBusy(); });
    return free == queue.begin() + length ? nullptr : &*free;
}

ProductionQueueSlot* jobAt(Queue& queue, int place) {
    bool isThere = place >= 1 && place <= static_cast<int>(queue.size()) && queue[place - 1].isBusy();
    return isThere ? &queue[place - 1] : nullptr;
}

// --- Buildings.

GamePlayerBuildingOne buildingOf(const GamePlayerInfo& player, int number, int type) {
    GamePlayerBuildingOne building;
    if (player.playerBuildingInfo.getBuilding_Int_Type_By_BuildingNO(number) > 0)
        building.getOneBuildingInfobyNumber(number, player);
    else
        building.getOneBuildingInfobyType(number, type, player);
    return building;
}

ProductionQueueSlot* jobOf(GamePlayerInfo& player, int building) {
    for (ProductionQueueSlot& job : player.playerWorkingInfo.buildings)
        if (job.isBusy() && job.number == building) return &job;
    return nullptr;
}

Answer beginBuilding(Request& request) {
    GamePlayerInfo& player = request.player;
    GamePlayerBuildingInfo& buildings = player.playerBuildingInfo;
    const int number = request.number(1);
    const GamePlayerBuildingOne building = buildingOf(player, number, request.number(2));
    if (building.type == 0 || buildings.levelOf(number) < 0 || building.level >= building.maximumLevel)
        return wholeRecord(request, refusal::kNotReady);
    if (!isMet(levelsForBuilding(player, number, building.level)))
        return wholeRecord(request, refusal::kNotReady);
    if (player.playerWorkingInfo.checkBuildingWorking(number) != 0)
        return wholeRecord(request, refusal::kNoFreePlace);
    if (player.playerResourcesInfo.useResourcesWithBuilding(building.costs) != 0)
        return wholeRecord(request, refusal::kResources);

    auto& jobs = player.playerWorkingInfo.buildings;
    auto place = std::find_if(jobs.begin(), jobs.end(), [](const auto& job) { return !job.isBusy(); });
    *place = {number, 0, request.realm.duration(building.upgradeSeconds)};
    buildings.setBuildingType(number, building.type);
    pay(player, building.costs);
    return wholeRecord(request);
}

Answer finishBuilding(Request& request) {
    return finishNow(request, jobOf(request.player, request.number(1)));
}

Answer cancelBuilding(Request& request) {
    GamePlayerInfo& player = request.player;
    const int number = request.number(1);
    ProductionQueueSlot* job = jobOf(player, number);
    if (!job) return wholeRecord(request, refusal::kNoSuchJob);
    pay(player, buildingOf(player, number, 0).costs, -1);
    *job = {};
    if (player.playerBuildingInfo.levelOf(number) == 0) player.playerBuildingInfo.resetBuildingLevel(number);
    return wholeRecord(request);
}

Answer destroyBuilding(Request& request) {
    int refused = request.player.Building_Demolition(request.number(1));
    return wholeRecord(request, refused ? refusal::kNotReady : "00");
}

// A further place for building jobs.
Answer buyBuildingPlace(Request& request) {
    GamePlayerInfo& player = request.player;
    GamePlayerWorkingInfo& jobs = player.playerWorkingInfo;
    const int next = readNumber(jobs.m_strBuildingSlots) + 1;
    if (next > jobs.m_iMaxBuildingSlots) return {"2"};
    if (player.playerResourcesInfo.subtractingDiamond(BuildingSlotPriceTable[next]) < 0) return {"1"};
    jobs.m_strBuildingSlots = std::to_string(next);
    return {formatText("0%d%d", next, player.playerResourcesInfo.getdiamondNumber())};
}

// --- Research.

GamePlayerTechnologyOne technologyOf(const GamePlayerInfo& player, int number) {
    GamePlayerTechnologyOne technology;
    technology.getOneTechnologyInfobyNumber(number, player.playerBuildingInfo.levelOf(kResearchCentre),
                                            player.playerCommanderInfo.popularityLevel, player);
    return technology;
}

Answer beginResearch(Request& request) {
    GamePlayerInfo& player = request.player;
    Queue& queue = player.playerWorkingInfo.research;
    const int centre = player.playerBuildingInfo.levelOf(kResearchCentre);
    const GamePlayerTechnologyOne technology = technologyOf(player, request.number(1));
    if (!technology.isAvailable || technology.isResearching || technology.level >= technology.maximumLevel ||
        !isMet(levelsForResearch(technology.levelNeeded, technology.level, centre,
                                 player.playerCommanderInfo.popularityLevel)))
        return wholeRecord(request, refusal::kNotReady);
    ProductionQueueSlot* place = firstFree(queue, player.playerWorkingInfo.m_iTechQueueLen);
    if (!place) return wholeRecord(request, refusal::kNoFreePlace);
    if (player.playerResourcesInfo.useResourcesWithTechnology(technology.costs) != 0)
        return wholeRecord(request, refusal::kResources);
    pay(player, technology.costs);
    *place = {technology.number, 0, 0};
    if (place == &queue[0]) place->seconds = researchSeconds(player, request.realm, technology.number);
    return wholeRecord(request);
}

Answer finishResearch(Request& request) {
    ProductionQueueSlot& job = request.player.playerWorkingInfo.research[0];
    return finishNow(request, job.number == request.number(1) ? &job : nullptr);
}

Answer cancelResearch(Request& request) {
    GamePlayerInfo& player = request.player;
    Queue& queue = player.playerWorkingInfo.research;
    auto job = std::find_if(queue.begin(), queue.end(), [&](const auto& each) {
        return each.isBusy() && each.number == request.number(1);
    });
    if (job == queue.end()) return wholeRecord(request, refusal::kNoSuchJob);
    pay(player, technologyOf(player, job->number).costs, -1);
    if (removeJob(queue, static_cast<int>(job - queue.begin()) + 1))
        queue[0].seconds = researchSeconds(player, request.realm, queue[0].number);
    return wholeRecord(request);
}

// --- Ships: built on lines 1 and 2, refitted and strengthened on 3 and 4.

Queue* lineOf(Request& request) {
    int line = request.number(1);
    return line < 1 || line > 4 ? nullptr : &request.player.playerWorkingInfo.shipLines[line - 1];
}

// What a refit takes beside resources.
void useMaterial(GamePlayerInfo& player, const GamePlayerShipOne& ship, int count) {
    player.playerShipInfo.addShipQuantity(shipIndexById(ship.refitShip.id), -ship.refitShip.count * count);
    addItem(player, ship.refitItem.id, -ship.refitItem.count * count);
}

// The shipyards build the first five tiers, the refit yard changes up to the fifth, the workshop makes the
// sixth and the seventh.
bool isMadeOn(int line, const GamePlayerShipOne& ship) {
    const bool isStrengthened = ship.refitItem.id != 0;
    return line <= 2 ? !isStrengthened : ship.refitShip.id != 0 && isStrengthened == (line == 4);
}

Answer beginShips(Request& request) {
    GamePlayerInfo& player = request.player;
    const int line = request.number(1), index = request.number(2), count = request.number(3);
    Queue* queue = lineOf(request);
    GamePlayerShipOne ship;
    if (!queue || count < 1) return wholeRecord(request, refusal::kNoSuchJob);
    const int yard = player.playerBuildingInfo.levelOf(kLineBuildings[line]);
    if (ship.getOneShipInfobyIndex(index, yard, player) != 0)
        return wholeRecord(request, refusal::kNoSuchJob);
    const bool isBuilt = line <= 2;
    if (!isMadeOn(line, ship)) return wholeRecord(request, refusal::kNoSuchJob);
    if (!(isBuilt ? ship.isUnlocked : ship.isRefitYardReady)) return wholeRecord(request, refusal::kNotReady);
    ProductionQueueSlot* place = firstFree(*queue, player.playerWorkingInfo.m_iShipQueueLen);
    if (!place) return wholeRecord(request, refusal::kNoFreePlace);
    if (count > (isBuilt ? ship.buildable : ship.refittable))
        return wholeRecord(request, refusal::kResources);
    pay(player, isBuilt ? ship.buildCosts : ship.refitCosts, count);
    if (!isBuilt) useMaterial(player, ship, count);
    *place = {index, count, 0};
    if (place == queue->data()) place->seconds = shipSeconds(player, request.realm, line, *place);
    return wholeRecord(request);
}

Answer finishShips(Request& request) {
    Queue* queue = lineOf(request);
    return finishNow(request, queue ? queue->data() : nullptr);
}

Answer cancelShips(Request& request) {
    GamePlayerInfo& player = request.player;
    const int line = request.number(1), place = request.number(2);
    Queue* queue = lineOf(request);
    const ProductionQueueSlot* job = queue ? jobAt(*queue, place) : nullptr;
    if (!job) return wholeRecord(request, refusal::kNoSuchJob);
    GamePlayerShipOne ship;
    ship.getOneShipInfobyIndex(job->number, 0, player);
    pay(player, line <= 2 ? ship.buildCosts : ship.refitCosts, -job->count);
    if (line > 2) useMaterial(player, ship, -job->count);
    if (removeJob(*queue, place))
        queue->front().seconds = shipSeconds(player, request.realm, line, queue->front());
    return wholeRecord(request);
}

// --- The workshop's items.

Answer beginItems(Request& request) {
    GamePlayerInfo& player = request.player;
    Queue& queue = player.playerWorkingInfo.items;
    const int count = request.number(2);
    GamePlayerServiceOne item;
    if (item.getOnepropInfobyNumber(request.number(1), player) != 0 || !item.isProducible || count < 1)
        return wholeRecord(request, refusal::kNoSuchJob);
    ProductionQueueSlot* place = firstFree(queue, player.playerWorkingInfo.m_iPropQueueLen);
    if (!place) return wholeRecord(request, refusal::kNoFreePlace);
    if (count > item.producible) return wholeRecord(request, refusal::kResources);
    pay(player, item.costs, count);
    addItem(player, item.medalId, -count);
    *place = {item.number, count, 0};
    if (place == &queue[0]) place->seconds = itemSeconds(request.realm, *place);
    return wholeRecord(request);
}

Answer finishItems(Request& request) {
    return finishNow(request, &request.player.playerWorkingInfo.items[0]);
}

Answer cancelItems(Request& request) {
    GamePlayerInfo& player = request.player;
    Queue& queue = player.playerWorkingInfo.items;
    const int place = request.number(1);
    const ProductionQueueSlot* job = jobAt(queue, place);
    if (!job) return wholeRecord(request, refusal::kNoSuchJob);
    GamePlayerServiceOne item;
    item.getOnepropInfobyNumber(job->number, player);
    pay(player, item.costs, -job->count);
    addItem(player, item.medalId, job->count);
    if (removeJob(queue, place)) queue[0].seconds = itemSeconds(request.realm, queue[0]);
    return wholeRecord(request);
}

constexpr RequestRow kRequests[] = {
    {"30", beginBuilding},    {"31", finishBuilding}, {"32", cancelBuilding}, {"33", destroyBuilding},
    {"35", buyBuildingPlace}, {"40", beginResearch},  {"41", finishResearch}, {"42", cancelResearch},
    {"50", beginShips},       {"51", finishShips},    {"52", cancelShips},    {"60", beginItems},
    {"61", finishItems},      {"62", cancelItems},
};

}  // namespace

std::span<const RequestRow> productionRequests() { return kRequests; }
