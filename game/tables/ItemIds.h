#pragma once

// Items that the rules know by their id; the catalogue has all of them.
namespace itemId {

constexpr int kSilverChest = 13;
constexpr int kDefenceOrder = 17;       // raises the defence level
constexpr int kFirstBoost = 501;        // the items that work for a time, in the order of ServiceLib
constexpr int kArmourBoost = 506;
constexpr int kDriftingChart = 1005;    // moves the island somewhere
constexpr int kNavigatorsChart = 1006;  // moves it to a chosen cell
constexpr int kCapturedOre = 2007;      // what the later check points bring
constexpr int kCapturedBullion = 2008;
constexpr int kCapturedRods = 2009;
// The packs of the limited-time shop; one of the first four, and that once, is for every player.
constexpr bool isPack(int id) { return id >= 2010 && id <= 2020; }
constexpr bool isOneTimePack(int id) { return id >= 2010 && id <= 2013; }
constexpr int kMedal = 2021;         // what skills, boosts and the best ships ask for
constexpr int kCommandOrder = 2022;  // raises the leadership level

}  // namespace itemId
