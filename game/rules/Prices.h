#pragma once

#include <algorithm>

#include "game/tables/Catalogue.h"

// What things cost that the catalogue has no column for: in crystals, unless a line says otherwise. Whoever
// shows a price, checks it or takes it asks here.
namespace price {

// A crystal for each minute begun ends a job or a voyage at once.
constexpr int finishNow(int secondsLeft) { return std::max(secondsLeft, 0) / 60 + 1; }

// Energy, after so many purchases of the day. It comes in fives, as far as that many are missing.
constexpr int energy(int purchases) { return 5 * (purchases + 1); }
constexpr int energyPoints(int missing) { return std::min(missing, 5); }

// In place of the order that raises leadership or defence, and for new skills.
constexpr int kRaise = 28;
constexpr int kSkillReset = 28;
constexpr int defencePoints(int points) { return points; }

constexpr int kMoveIsland = 98;          // in place of the chart
constexpr int kFoundAlliance = 500'000;  // money

// Daily tasks: others instead of them, a further round of them, the running one done at once.
constexpr int kOtherTasks = 8;
constexpr int kFurtherTasks = 28;
constexpr int finishTask(int goal) { return 5 * goal; }

// The draws of the lottery: the free one of the day, and two that cost.
constexpr int kDraws[] = {0, 10, 50};
constexpr int draw(int kind) { return kind >= 1 && kind <= 3 ? kDraws[kind - 1] : 0; }

// An item of the shop, and at a discount: the offer's digit is the price in tenths, 0 the whole price.
inline int itemOf(int id) { return PropLib.number(PropLib.row(id), PropLib.crystals); }
inline int offerOf(int id, int tenths) { return (tenths ? tenths : 10) * itemOf(id) / 10; }

// Popularity, once a day: by choice 1 to 4, the first for money.
struct Popularity {
    int money, crystals;
    int gain;
};
constexpr Popularity kPopularity[] = {{1000, 0, 20}, {0, 10, 80}, {0, 40, 400}, {0, 90, 1000}};

}  // namespace price
