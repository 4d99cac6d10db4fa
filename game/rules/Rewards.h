#pragma once

#include <span>
#include <string_view>
#include <vector>

class GamePlayerGiftInfo;
class GamePlayerInfo;
struct PlayerRecord;

// What deeds, days and draws bring. Screens show a reward with thingOf; the model takes it with give.
enum class RewardKind {
    None,
    Reputation,
    Crystals,
    Item,
    Ship,
    Experience,
    Metal,
    Oil,
    Silicon,
    Uranium,
    Money
};

struct Reward {
    bool operator==(const Reward&) const = default;

    RewardKind kind = RewardKind::None;
    int id = 0;  // of the item; the index of the ship
    int amount = 0;
};
using Rewards = std::vector<Reward>;

// Its place in GamePlayerResourcesInfo::amounts; -1 for what is no resource.
int resourceOf(RewardKind kind);

void give(GamePlayerInfo& player, const Reward& reward);
void give(GamePlayerInfo& player, const Rewards& rewards);

// The seven days of the login reward; another day brings reputation alone, which grows with the commander's
// rank.
Rewards loginReward(const PlayerRecord& player, int day);
int loginReputation(int rank);
Rewards firstRechargeReward();
constexpr int kBindingReward = 20;  // crystals, for an account's first name; and for an inviter and his guest

// The lottery, by the kind of draw: 1 the free one, 2 and 3 the paid ones. Replies name a prize by its place.
struct Prize {
    int id;    // of an item or a ship
    int upTo;  // so many of 10,000 draws stop here or before
};
std::span<const Prize> prizesOf(int draw);
Reward prizeAt(int draw, int place);  // none for a place that the draw does not have

// The draws of a kind that the player has had today.
struct DrawsToday {
    bool areUsed() const { return most > 0 && done >= most; }

    int done = 0;
    int most = 0;  // 0: as many as he likes
};
DrawsToday drawsToday(const GamePlayerGiftInfo& gifts, int draw);

constexpr int kCrystalsAsItem = 9999;  // in lists of items

// In replies: four digits of item id and four of number, and for notices a kind, four of id and five of
// number.
Rewards rewardsOfCode(std::string_view list);
Rewards rewardsOfNotice(std::string_view list);

// From the catalogue: the text key of a resource, an item or a ship, as tasks and chests name what they hold.
Reward rewardNamed(std::string_view key, int amount);
Rewards taskReward(int row);  // of TaskLib

// A won check point. The stars that are new bring an item each: medals, later on two other spoils in turn.
int checkPointItem(int checkPoint);
int checkPointExperience(const GamePlayerInfo& player, int checkPoint);
constexpr int kCheckPointReputation = 5;
