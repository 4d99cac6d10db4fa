/*
 * Keeps the ship counts by index and turns them into a record and back. A record carries the
 * counts first and the defence fleet after them, and both must be readable before either replaces
 * what is held. Catalogue ids become indexes first, and the setter refuses those that give 0.
 */
#include "game/Gameplayerinfo/GamePlayerShipInfo.h"

#include "game/Gameplayerinfo/DataVersion.h"
#include "game/core/RecordCutter.h"
#include "game/tables/Catalogue.h"

int shipIndexById(int id) {
    // The ids of each class begin ten further on.
    int shipClass = (id - 10001) / 10;
    int tier = (id - 10001) % 10 + 1;
    if (id < 10001 || shipClass > 3 || tier > 7) return 0;
    // Id 10012 is class 1, tier 2, so index 1 * 5 + 2 = 7; id 10016 is tier 6 of that class, so 20
    // + 1 * 2 + 6 - 5 = 23.
    return tier <= 5 ? shipClass * 5 + tier : kOldShipIndexes + shipClass * 2 + tier - 5;
}

void GamePlayerShipInfo::cleanSharedShipInfo() {
    _counts.fill(0);
    m_C_DefendFleet.cleanSharedFleetInfo();
}

int GamePlayerShipInfo::getShipInfoFromNetString(std::string_view record) {
    return getShipInfoFromNetStringNew(record, layoutVariant());
}

int GamePlayerShipInfo::getShipInfoFromNetStringNew(std::string_view record, int variant) {
    RecordCutter cut(record);
    // Work goes on in a copy, so a failure changes nothing. In the old layout, indexes 21 to 28
    // keep their counts.
    GamePlayerShipInfo next = *this;
    int indexes = variant == kOldLayout ? kOldShipIndexes : kShipIndexes;
    for (int i = 0; i < indexes; ++i) next._counts[i] = cut.number("|");
    if (!cut.fits()) {
        reportRecordLength(__func__, __LINE__);
        return -1;
    }
    if (next.m_C_DefendFleet.getDefendShipFromNetString(cut.rest()) != 0) return -1;
    *this = std::move(next);
    return 0;
}

std::string GamePlayerShipInfo::getShipInfo() const {
    std::string text;
    for (int count : _counts) text += std::to_string(count) + '|';
    return text + m_C_DefendFleet.getDefendInfo(1);
}

int GamePlayerShipInfo::setShipQuantity(int index, int count) {
    if (!isShipIndex(index)) return -1;
    _counts[index - 1] = count;
    return 0;
}

int GamePlayerShipInfo::addShipQuantity(int index, int count) {
    return setShipQuantity(index, boundedSum(getShipQuantity(index), count));
}

std::string GamePlayerShipInfo::getShipIcon(int id) {
    return id > 1 ? std::string() : std::string(ShipLib.text(ShipLib.row(id), ShipLib.icon));
}
