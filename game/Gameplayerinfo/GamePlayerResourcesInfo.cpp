/*
 * Holds the arithmetic on the six amounts; a record that does not fit, or a payment above what is
 * owned, leaves them as they were.
 */
#include "game/Gameplayerinfo/GamePlayerResourcesInfo.h"

#include <algorithm>
#include <functional>

#include "game/core/RecordCutter.h"

int GamePlayerResourcesInfo::getResourcesInfoFromNetString(std::string_view record) {
    RecordCutter cut(record);
    std::array<int, 6> received;
    for (int& amount : received) amount = cut.number("|");
    if (!cut.fits()) {
        reportRecordLength(__func__, __LINE__);
        return -1;
    }
    amounts = received;
    return 0;
}

int GamePlayerResourcesInfo::add(Resource resource, int number) {
    return amounts[resource] = boundedSum(amounts[resource], number);
}

int GamePlayerResourcesInfo::subtract(Resource resource, int number) {
    if (amounts[resource] < number) return -1;
    // Widened before the sign turns, because the lowest int has no positive counterpart.
    amounts[resource] = boundedSum(amounts[resource], -static_cast<long long>(number));
    return 0;
}

// Costs pair with amounts by position, so Costs must keep the order of Resource; Diamonds, the
// sixth, is not compared. A cost equal to the amount can be paid.
bool GamePlayerResourcesInfo::isShort(const Costs& costs) const {
    return !std::equal(costs.begin(), costs.end(), amounts.begin(), std::less_equal<>());
}
