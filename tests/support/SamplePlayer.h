/*
 * Builds a player record and fleets with fixed values, and offers helpers that alter or question
 * such data. Many values are computed from their own index, so that an entry read from the wrong
 * place tends to show. grownPlayer() and grownFleets() return the same data on each call, while
 * changedAtRandom() depends on the state of the generator it is given and moves that on.
 * askEverything() takes a whole GamePlayerInfo, and calls its getters with indexes inside and
 * outside their lists.
 */
#pragma once

#include <initializer_list>
#include <random>
#include <string>
#include <string_view>
#include <utility>

#include "game/Gameplayerinfo/GamePlayerInfo.h"

// A player far into the game: hardly a field of his record is what a new player has.
inline PlayerRecord grownPlayer() {
    PlayerRecord player;
    player.m_iWorldPosX = 123;
    player.m_iWorldPosY = 45;
    player.m_lUpdateTime = 1'700'000'000;
    player.m_strProfession = "2";
    player.m_strVipLevel = "9";
    player.m_strVipValue = "012345";
    player.m_strFirstRecharge = "1";
    player.m_strNickName = "海狼Wolf";

    // The types go round in threes: plot 16 gets 16 % 3 + 1 = 2, plot 17 gets 3, plot 18 gets 1.
    for (int plot = 16; plot <= 45; ++plot) player.playerBuildingInfo.setBuildingType(plot, plot % 3 + 1);
    player.playerResourcesInfo.amounts = {1'000'001, 2'000'002, 303, 0, 5'000'000, 66};
    for (int index = 1; index <= 28; ++index) player.playerShipInfo.setShipQuantity(index, 10 * index);
    // Slot 1 gets 4 and 101, slot 6 gets 24 and 106, so no two slots are alike.
    for (int slot = 1; slot <= 6; ++slot)
        player.playerShipInfo.m_C_DefendFleet.setDiverErurQuantity(slot, 4 * slot, 100 + slot);

    GamePlayerWorkingInfo& jobs = player.playerWorkingInfo;
    jobs.m_strBuildingSlots = "5";
    for (int i = 0; i < 7; ++i) jobs.buildings[i] = {i + 1, 0, 1000 + i};
    for (int i = 0; i < 6; ++i) {
        // Only the first entry has a last value other than 0, here as in the items and in each
        // ship line; the other five stand at 0.
        jobs.research[i] = {i + 20, 0, i ? 0 : 9'999'999};
        jobs.items[i] = {i + 1, i + 10, i ? 0 : 600};
        for (int line = 0; line < 4; ++line)
            jobs.shipLines[line][i] = {5 * line + i + 1, 100 + i, i ? 0 : 77};
    }

    for (int number = 1; number <= 26; ++number)
        player.playerTechnologyInfo.set_technology(number, number + 1);
    // 100 + 50 + 1 + 105 = 256 characters, with a single 0 at index 150 between the ones and the
    // letters.
    std::string stars = std::string(100, '3') + std::string(50, '1') + "0" + std::string(105, 'A');
    player.playerCheckPoints.getCheckPointsFromStringNew(stars, 0);
    for (int buff = 0; buff < GamePlayerBufferInfo::Buffs; ++buff)
        player.playerBufferInfo.seconds[buff] = 86'400 + buff;
    for (int position = 1; position <= 85; ++position)
        player.playerPropInfo.setPropQuantity_By_PropID(GamePlayerPropInfo::propIdAt(position), position);
    // Set after the loop, so that this quantity of six digits stands even if the loop has filled
    // the same id.
    player.playerPropInfo.setPropQuantity_By_PropID(2021, 123'456);

    GamePlayerCommanderInfo& commander = player.playerCommanderInfo;
    commander.level = 61;
    commander.experience = 7'654'321;
    commander.energy = 13;
    commander.energyTimer = 1799;
    commander.popularityLevel = 33;
    commander.popularity = 3210;
    commander.maximumBattle = 7'123'456;
    commander.honours = 98'765;
    commander.energyPurchases = 9;
    commander.leadershipLevel = 44;
    commander.rank = 12;
    // Skill 1 gets 31 and skill 12 gets 42.
    for (int skill = 1; skill <= 12; ++skill) commander.set_commanderSkillLevel(skill, 30 + skill);
    commander.popularityBought = true;
    commander.defenceLevel = 50;
    commander.defencePoints = 49;
    commander.defenceTimer = 17;

    for (int line : GamePlayerTaskInfo::kLines) player.playerTaskInfo.line(line)->step = 10 + line;
    // As the player's own check finds them.
    for (int line : {2, 3, 4, 15}) player.playerTaskInfo.line(line)->complete = true;
    player.playerTaskInfo.dailyTasks = {1, 9, 17, 25, 34};
    player.playerTaskInfo.dailySlot = 3;
    player.playerTaskInfo.limit = 3050;
    player.playerGiftInfo.loginReward = 1;
    player.playerGiftInfo.paidDraws = 4;
    player.m_C_PlayerConfigInfo.set_m_iEnergy_Full_Notification(1);
    player.m_C_PlayerConfigInfo.set_m_iAutoSupplyShips(1);
    player.m_C_PlayerUnionInfo.Join_The_Union("A007", "06Sharks000000000000");
    player.m_C_PlayerUnionInfo.set_oilDonateTimes(3);
    player.m_C_PlayerUnionInfo.change_EliteGiftFlag(20);
    player.m_c_PlayerConters.addContersByPos(21);
    player.m_strMsgBuffer = "111130164";
    return player;
}

// Levels by building number, all others at 0, and the types of plots from 16 on.
inline void build(GamePlayerBuildingInfo& buildings, std::initializer_list<std::pair<int, int>> levels,
                  std::string_view plots = "") {
    // Levels from an earlier call are cleared first, so the list alone decides which buildings
    // have one.
    for (int number = 1; number <= buildings.kBuildings; ++number) buildings.resetBuildingLevel(number);
    for (auto [number, level] : levels) buildings.setLevel(number, level);
    // Each character is one digit: "213" gives the first plot type 2, the next type 1 and the
    // third type 3. Plots beyond the end of the string are not touched by this loop.
    for (int number = buildings.kFirstPlot; char type : plots)
        buildings.setBuildingType(number++, type - '0');
}

// Two of his fleets at sea, and damaged ships of every index.
inline GamePlayerShipInfoPK grownFleets() {
    GamePlayerShipInfoPK fleets;
    for (int index = 1; index <= 28; ++index) fleets.setPKShipQuantity(index, index);
    for (int id = 1; id <= 2; ++id) {
        GamePlayerFleet fleet;
        fleet.set_FleetID(std::string_view(id == 1 ? "0000000001" : "0000000002"));
        // The fleets differ in each slot: the first has types 5, 9 and so on up to 25, the second
        // 6, 10 and so on up to 26. Both stay within the 28 indexes above. Quantities run from 50
        // to 300.
        for (int slot = 1; slot <= 6; ++slot)
            fleet.setShipTypeAndQuantity_WithoutDefendShipQuantity(slot, 4 * slot + id, 50 * slot);
        fleet.set_m_iPKType(id);
        fleet.Calculation_sailing_time(10, 20, 30, 40, 5, 0);
        fleet.set_strDesc("海狼");
        fleets.addOneFleet(fleet);
    }
    return fleets;
}

// The same text with a few of its characters replaced, left out or doubled.
inline std::string changedAtRandom(std::string text, std::mt19937& random) {
    // The last one, \xe6, is the first byte of a three-byte UTF-8 character such as 海. Put in
    // alone, it leaves text that is not valid UTF-8.
    static constexpr std::string_view kCharacters = "0123456789-|*$!A ZN\xe6";
    // One to eight changes. A text that has been erased to nothing ends the loop, since the modulo
    // by its size below must not be by 0.
    for (unsigned changes = random() % 8 + 1; changes > 0 && !text.empty(); --changes) {
        std::size_t at = random() % text.size();
        // Of sixteen kinds one erases, one doubles, one writes nines and the other thirteen
        // replace a single character. The nines take the place of up to nine characters: two
        // before the end they replace only two, and the text grows by seven.
        unsigned kind = random() % 16;
        if (kind == 0)
            text.erase(at, 1);
        else if (kind == 1)
            text.insert(at, 1, text[at]);
        else if (kind == 2)
            text.replace(at, 9, "999999999");
        else
            text[at] = kCharacters[random() % kCharacters.size()];
    }
    return text;
}

// Asks the model for everything that it answers, beyond the ends of its lists too.
inline std::size_t askEverything(GamePlayerInfo& player) {
    const GamePlayerWorkingInfo& jobs = player.playerWorkingInfo;
    const GamePlayerCommanderInfo& commander = player.playerCommanderInfo;
    const GamePlayerFleet& defence = player.playerShipInfo.m_C_DefendFleet;
    // Starting from a std::size_t makes the whole chain unsigned, so a negative answer wraps round
    // instead of overflowing an int. The total has no meaning of its own; it uses the result of
    // each call.
    std::size_t sum = std::size_t{0} + player.getMaxActionFleets() + player.checkBlackList("A") +
                      jobs.checkTechnologyWorking() + jobs.checkPropWorking() + jobs.checkShip1Working() +
                      jobs.checkShip2Working() + jobs.checkShip3Working() + jobs.checkShip4Working() +
                      player.playerBufferInfo.get_peaceIsValid() + commander.getleadershipNumber() +
                      commander.experienceNeeded() + commander.popularityNeeded() +
                      commander.nextRankLevel() + commander.getCommanderLevel().size() +
                      commander.getCommanderRank().size() + player.playerTaskInfo.refreshRounds +
                      defence.getFleetInfo().size();
    // Pairs on both sides of an end: 28 and 29 for the ship indexes, 45 and 46 for the plots that
    // grownPlayer() fills. Each number goes to all the getters below, so a short list is also
    // asked for 300, and each one for -1.
    for (int number : {-1, 0,  1,  2,  5,  6,  7,  8,  12, 13,  15,  16,  20,  21, 26,
                       27, 28, 29, 30, 31, 45, 46, 50, 51, 109, 110, 240, 241, 300}) {
        sum +=
            player.playerBuildingInfo.getBuildingLevel(number).size() +
            player.playerBuildingInfo.getBuilding_Int_Type_By_BuildingNO(number) +
            player.playerBuildingInfo.getBuildingType(number).size() +
            player.playerShipInfo.getShipQuantity(number) +
            player.m_C_PlayerShipInfoPK.getPKShipQuantity(number) +
            player.m_C_PlayerShipInfoPK.getShipQuantity_From_ALLTERM(number) +
            jobs.checkBuildingWorking(number) + jobs.checkPropWorking(number) +
            jobs.checkShip4Working(number) + player.playerTechnologyInfo.getTechnologyLevelByTechNO(number) +
            player.playerCheckPoints.getCheckPointStatus(number) + commander.get_commanderSkillLevel(number) +
            player.m_c_PlayerConters.counter(number) + player.m_C_PlayerUnionInfo.get_EliteGiftFlag(number) +
            defence.getDiverErurIndex(number) + defence.getShipQuantityByShiptype(number, 1) +
            player.playerPropInfo.getPropQuantity_By_PropID(GamePlayerPropInfo::propIdAt(number));
    }
    return sum;
}
