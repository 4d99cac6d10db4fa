/*
 * Reads the damaged ships and the fleets at sea from one record, and lets fleets be added, removed
 * and found. A reading fills a copy, counts the ships of its fleets and only then replaces the
 * object and sets the notice marks of the shared player. The tally of ships at sea is made at that
 * time alone, so adding or deleting a fleet afterwards does not change it.
 */
#include "game/Gameplayerinfo/GamePlayerShipInfoPK.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/RecordCutter.h"

int GamePlayerShipInfoPK::getShipInfoPKFromNetString(std::string_view record, int maxFleets) {
    return readList(record, maxFleets, hasNewLayouts());
}

int GamePlayerShipInfoPK::getShipInfoPKFromNetStringNew(std::string_view record, int maxFleets) {
    return readList(record, maxFleets, true);
}

int GamePlayerShipInfoPK::readList(std::string_view record, int maxFleets, bool isNew) {
    RecordCutter cut(record);
    GamePlayerShipInfoPK next = *this;
    next.m_iMaxFleets = std::clamp(maxFleets, 0, kFleets);
    // An N in front announces 28 damaged counts instead of 20. Without it even a player of the new
    // layout is read as variant 1, and the counts of indexes 21 to 28 stay as they were.
    next.m_iPKVariant = isNew && record.starts_with('N') ? 2 : 1;
    if (next.m_iPKVariant == 2) cut.skip(1);
    int counted = next.m_iPKVariant == 2 ? kShipIndexes : kOldShipIndexes;
    for (int i = 0; i < counted; ++i) next._damaged[i] = cut.number("|");
    // Must be set before the loop, because fleets() spans just this many entries; the clamp keeps
    // that span inside the array.
    next.m_iFleetCount = std::clamp(cut.number("|"), 0, kFleets);
    bool isReadable = true;
    for (GamePlayerFleet& fleet : next.fleets()) {
        fleet = {};
        // After one unreadable fleet the others are no longer cut, which does no harm since the
        // whole record is then refused.
        isReadable = isReadable && fleet.getFleetInfoFromNetString(cut.until("$")) == 0;
    }
    if (!isReadable || !cut.fits()) {
        reportRecordLength("getShipInfoPKFromNetStringNew", __LINE__);
        return -1;
    }
    next.countShipsAtSea();
    next.isKnown = true;
    *this = std::move(next);

    GamePlayerInfo& player = *GamePlayerInfo::sharedGamePlayerInfo();
    player.m_bRepairNeeded =
        std::any_of(_damaged.begin(), _damaged.end(), [](int ships) { return ships > 0; });
    // The notice also stays on while a fleet is out, so the repair mark has to be worked out
    // first.
    player.m_bFleetNotice = player.m_bRepairNeeded || player.m_bFleetOut;
    return 0;
}

void GamePlayerShipInfoPK::countShipsAtSea() {
    _atSea = {};
    for (const GamePlayerFleet& fleet : fleets()) {
        for (int slot = 1; slot <= GamePlayerFleet::kSlots; ++slot) {
            int index = fleet.getDiverErurIndex(slot);
            if (isShipIndex(index)) _atSea[index - 1] += fleet.getDiverErurQuantity(slot);
        }
    }
}

std::string GamePlayerShipInfoPK::getShipInfoPK() const {
    std::string text;
    for (int i = 0; i < kOldShipIndexes; ++i) text += std::to_string(_damaged[i]) + '|';
    text += std::to_string(m_iFleetCount) + '|';
    for (const GamePlayerFleet& fleet : fleets()) text += fleet.getFleetInfo() + '$';
    return text;
}

std::string GamePlayerShipInfoPK::get80() {
    m_lPKTime = clock::now();
    return formatText("%10ld", m_lPKTime) + getShipInfoPK();
}

int GamePlayerShipInfoPK::setPKShipQuantity(int index, int count) {
    if (!isShipIndex(index)) return -1;
    _damaged[index - 1] = std::max(count, 0);
    return 0;
}

int GamePlayerShipInfoPK::addPKShipQuantity(int index, int count) {
    if (!isShipIndex(index)) return -1;
    _damaged[index - 1] = boundedSum(_damaged[index - 1], count);
    return 0;
}

int GamePlayerShipInfoPK::cleanShipQuantity_From_ALLTERM() {
    _atSea = {};
    return 0;
}

int GamePlayerShipInfoPK::addOneFleet(const GamePlayerFleet& fleet) {
    if (m_iFleetCount >= m_iMaxFleets) return -1;
    // The count is both the number of fleets and the index of the first free entry.
    _fleets[m_iFleetCount++] = fleet;
    return 0;
}

int GamePlayerShipInfoPK::deleteOneFleet(int position) {
    if (position < 1 || position > m_iFleetCount) return -1;
    // Positions count from 1, so begin() + position is the fleet behind the deleted one. With 4
    // fleets and position 2, entries 2 and 3 move to 1 and 2, then entry 3 is emptied and the
    // count is 3.
    std::move(_fleets.begin() + position, _fleets.begin() + m_iFleetCount, _fleets.begin() + position - 1);
    _fleets[--m_iFleetCount] = {};
    return 0;
}

int GamePlayerShipInfoPK::FindFleetIndexByFleetID(std::string_view id) const {
    for (int position = 1; position <= m_iFleetCount; ++position)
        if (_fleets[position - 1].get_FleetID() == id) return position;
    return -1;
}
