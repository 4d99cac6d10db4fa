#include "game/Gameplayerinfo/Rewards.h"

#include <algorithm>
#include <iterator>

#include "game/Gameplayerinfo/GamePlayerInfo.h"

namespace {

// What each day of the seven brings: crystals, and one of each item.
struct DayReward {
    int crystals;
    int items[2];
};
constexpr DayReward kDayRewards[] = {{5, {505, 0}},    {5, {501, 2021}}, {6, {502, 1005}}, {7, {503, 509}},
                                     {8, {504, 2001}}, {9, {508, 2002}}, {10, {2022, 0}}};

}  // namespace

void giveLoginReward(GamePlayerInfo& player, int day) {
    constexpr int kLastDay = std::size(kDayRewards), kLastDaysShip = 19, kPopularity = 50, kHighestRank = 15;
    player.playerCommanderInfo.AddPopularityExp(kPopularity *
                                                std::clamp(player.playerCommanderInfo.rank, 1, kHighestRank));
    if (day < 1 || day > kLastDay) return;
    const DayReward& reward = kDayRewards[day - 1];
    player.playerResourcesInfo.addDiamond(reward.crystals);
    for (int item : reward.items)
        if (item) player.playerPropInfo.addPropQuantity_By_PropID(item, 1);
    if (day == kLastDay) player.playerShipInfo.addShipQuantity(kLastDaysShip, 2);
}

void giveFirstRechargeReward(GamePlayerInfo& player) {
    player.m_strFirstRecharge = "9";
    player.playerPropInfo.addPropQuantity_By_PropID(13, 1);
    player.playerPropInfo.addPropQuantity_By_PropID(2022, 2);
    for (int ship : {24, 26}) player.playerShipInfo.addShipQuantity(ship, 2);
}
