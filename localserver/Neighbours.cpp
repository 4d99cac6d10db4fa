#include "localserver/Neighbours.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Log.h"
#include "game/GameplayerOne/GameBattleship.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/RecordCutter.h"
#include "game/tables/Catalogue.h"
#include "game/tables/Levels.h"
#include "localserver/Progress.h"
#include "localserver/Request.h"
#include "localserver/Tongue.h"
#include "localserver/WorldMap.h"

namespace {

// The weakest first.
constexpr std::string_view kNames[] = {
    "Barnacle Ben",   "Tilda Tern",    "小鱼干",         "Old Pete",         "Rowan Reed",
    "Muddy Maud",     "Lucky Finn",    "阿海船长",       "Sandy Bell",       "Corky Quill",
    "Nils Havn",      "Pia Palme",     "Юнга Миша",      "Mara Moss",        "Sam Saltwater",
    "潮汐少年",       "Bruno Bay",     "Greta Gale",     "Owen Oar",         "Little Kraken",
    "Inês do Mar",    "Hugo Harpoon",  "灯塔守望者",     "Saga Storm",       "Calico Cate",
    "Yuki Nami",      "Red Rudder",    "Anders Anker",   "北风号",           "Vera Vane",
    "Tom Tempest",    "Lena Lagoon",   "Морской Волк",   "Diego Delfín",     "Iron Isla",
    "Kai Koral",      "白鲸先生",      "Freya Fjord",    "Mad Marlow",       "Noor al-Bahr",
    "Stella Squall",  "Viktor Vortex", "深蓝舰长",       "Baron Breaker",    "Zora Zephyr",
    "Gunnar Grimsey", "Amira Abyss",   "Silver Sato",    "Адмирал Орлов",    "Dame Dreadnall",
    "龙王三太子",     "Otto Ozean",    "Queen Corsair",  "Magnus Maelstrom", "Lady Leviathan",
    "Jade Typhoon",   "铁甲元帅",      "Duke Dragonfly", "Empress Estuary",  "The Last Admiral"};
static_assert(std::size(kNames) == kNeighbours);

struct FirstAlliance {
    std::string_view id;
    std::string_view name;
    int level;
};
// Every fifth neighbour is in none. Names are such as players can give and search for.
constexpr FirstAlliance kAlliances[] = {
    {"A001", "Lanterns", 7}, {"A002", "Greygulls", 10}, {"A003", "四海同盟", 13}, {"A004", "Irontide", 16}};

// From the newcomers, by level: wherever one looks around there, one cell in eight or so is a neighbour's.
int distanceOf(int level) { return 1 + static_cast<int>(std::sqrt(1.6 * level)); }

void joinAlliance(GamePlayerInfo& player, int level) {
    const int place = level % 5;
    if (place == 0) return;
    const FirstAlliance& alliance = kAlliances[place - 1];
    player.m_C_PlayerUnionInfo.Join_The_Union(alliance.id, nameSlot(alliance.name, 20));
}

// He begins as every player does; then he is given what he has.
void settle(Realm& realm, int level) {
    Island& island = realm.islands.add();
    GamePlayerInfo& player = *realm.enter(island);
    const std::string profession(1, "12"[level % 2]);
    Request request{{island.id, std::string(kNames[level - 1]), profession}, island, player, realm};
    for (const RequestRow& row : userRequests())
        if (row.id == "21") row.answer(request);
    if (island.name.empty()) return log::error("%s could not settle", kNames[level - 1]);
    settleDown(player, realm.islands, distanceOf(level));
    grow(player, level);
    joinAlliance(player, level);
    island.arenaRank = std::to_string(kNeighbours + 1 - level);
    realm.leave(island);
}

// Its members are there. The strongest leads, the next two are his deputies.
void found(Realm& realm, const FirstAlliance& first) {
    Alliance& alliance = realm.alliances.add(std::string(first.id));
    alliance.name = first.name;
    alliance.declaration =
        said({"欢迎各位船长加入！", "歡迎各位船長加入！", "Captains of all strengths are welcome!"});
    GameUnion levels;
    levels.setUnionLevel(formatText("%02d", first.level));
    for (int skill = 1; skill <= UnionSkillLib.rows(); ++skill)
        levels.setUnionSkillLevelBySkillIndex(skill, first.level / 2);
    setLevels(alliance, levels);
    realm.alliances.save(alliance);
    const Members members = membersOf(realm, alliance.id);
    for (std::size_t at = 0; at < members.size(); ++at)
        changeRecord(realm, *members[at].island, [&](PlayerRecord& player) {
            join(*members[at].island, player, alliance,
                 at == 0  ? alliance::Leader
                 : at < 3 ? alliance::Deputy
                          : alliance::Member);
        });
}

// The highest tier of a class that this level's yards build; 0 none.
int bestShip(int shipClass, int level) {
    for (int tier = 5; tier >= 1; --tier)
        if (const int index = 5 * (shipClass - 1) + tier; ShipUnlockLevelTable[index] <= level) return index;
    return 0;
}

// A formation of six stacks, and as many ships again to send out. Beginners lead only part of what they
// could.
void buildFleet(GamePlayerInfo& player, int level) {
    const int ships = std::max(player.playerCommanderInfo.getleadershipNumber() * level / (level + 3), 1);
    GamePlayerFleet& defence = player.playerShipInfo.m_C_DefendFleet;
    for (int slot = 1; slot <= defence.kSlots; ++slot) {
        const int index = bestShip((slot - 1) % 4 + 1, level);
        if (index == 0) continue;
        defence.setDiverErurQuantity(slot, index, ships);
        player.playerShipInfo.addShipQuantity(index, 2 * ships);
    }
}

void build(GamePlayerInfo& player, int level) {
    GamePlayerBuildingInfo& buildings = player.playerBuildingInfo;
    buildings.setLevel(buildings.kCommandCentre, level);
    openPlaces(player, level);
    for (int number = 1; number <= buildings.kBuildings; ++number) {
        if (buildings.levelOf(number) < 0) continue;
        if (buildings.getBuilding_Int_Type_By_BuildingNO(number) == 0)
            buildings.setBuildingType(number, number % 3 + 1);
        const int type = buildings.getBuilding_Int_Type_By_BuildingNO(number);
        if (type > 0)
            buildings.setLevel(number,
                               std::min(level, BuildingLib.number(type - 1, BuildingLib.maximumLevel)));
    }
}

}  // namespace

void winCheckPoints(GamePlayerInfo& player, int count) {
    constexpr int kPlayed = 240;
    std::string states(256, 'A');
    for (int number = 0; number < count; ++number) states[number] = "3323133"[number % 7];
    if (count < kPlayed) states[count] = '0';
    player.playerCheckPoints.getCheckPointsFromStringNew(states, 0);
}

void grow(GamePlayerInfo& player, int level) {
    build(player, level);
    winCheckPoints(player, 4 * level);
    for (int number = 1; number <= TechnologyLib.rows(); ++number)
        if (const int opens = TechnologyUnlockLevelTable[number]; opens > 0 && opens <= level)
            player.playerTechnologyInfo.set_technology(number, (level + 1) / 2);

    GamePlayerCommanderInfo& commander = player.playerCommanderInfo;
    commander.level = commander.popularityLevel = level;
    while (RankLevelTable[commander.rank] > 0 && RankLevelTable[commander.rank] <= level) ++commander.rank;
    commander.leadershipLevel = commander.defenceLevel = commander.defencePoints = level / 3;
    commander.skills.fill(level / 3);
    commander.honours += 15 * level;

    player.Calculated_on_basic_data();
    auto& amounts = player.playerResourcesInfo.amounts;
    const std::array<int, 5> capacities = capacitiesOf(player);
    for (std::size_t resource = 0; resource < capacities.size(); ++resource)
        amounts[resource] = std::max(amounts[resource], capacities[resource] / 2);
    buildFleet(player, level);
    GameBattleship strongest;
    strongest.Calculationg_MAX_Battle_Fleet(player);
    commander.maximumBattle = strongest.power();
}

std::string_view nameOf(int level) { return kNames[level - 1]; }

bool isNeighbour(const Island& island) { return island.device.empty() && !island.name.empty(); }

void settleNeighbours(Realm& realm) {
    const bool areThere = std::any_of(realm.islands.begin(), realm.islands.end(),
                                      [](const auto& each) { return isNeighbour(each.second); });
    for (int level = 1; !areThere && level <= kNeighbours; ++level) settle(realm, level);
    for (const FirstAlliance& first : kAlliances)
        if (!realm.alliances.byId(first.id)) found(realm, first);
    for (const auto& [id, island] : realm.islands) expectAnswers(realm, island);
}
