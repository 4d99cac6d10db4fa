#include "game/Gameplayerinfo/GamePlayerFleet.h"

#include <algorithm>
#include <cmath>

#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/HelperX.h"
#include "game/core/RecordCutter.h"
#include "game/tables/Levels.h"

namespace {

constexpr std::size_t kIdWidth = 10;
constexpr std::size_t kDescriptionWidth = 30;
constexpr std::size_t kLevelWidth = 2;
constexpr int kMostShips = 999;  // in a slot: their count has three digits

// Names of other players go into these texts: what would end a field there, in the fleet list or in a request
// becomes a blank.
std::string fieldText(std::string_view text, std::size_t width, char separator) {
    std::string field(cutUtf8(text, width));
    for (char& character : field)
        if (character == separator || character == '|' || character == '$') character = ' ';
    return field;
}

int setCut(std::string& held, std::string_view text, std::size_t width) {
    held = cutUtf8(text, width);
    return text.size() > width;
}

}  // namespace

void GamePlayerFleet::cleanSharedFleetInfo() {
    _slots = {};
    m_iSailingTime = 0;
    clearFleetResource();
}

void GamePlayerFleet::clearFleetResource() {
    m_iMetalQuantity = m_iOilQuantity = m_iSiliconQuantity = m_iUraniumQuantity = m_iMoneyQuantity = 0;
}

int GamePlayerFleet::readFleet(std::string_view text, std::string_view separator) {
    RecordCutter cut(text);
    GamePlayerFleet next = *this;
    next.m_strFleetID = cut.until(separator);
    for (Slot& slot : next._slots) {
        std::string field = cut.until(separator);
        bool isFilled = field.size() == 5;
        slot.index = isFilled ? readNumber(field.substr(0, 2)) : 0;
        slot.count = isFilled ? readNumber(field.substr(2)) : 0;
    }
    for (int* number :
         {&next.m_iPKType, &next.iStartPOS_X, &next.iStartPOS_Y, &next.iEndPOS_X, &next.iEndPOS_Y})
        *number = cut.number(separator);
    next.lStartTime = std::clamp(readLong(cut.until(separator)), 0LL, 99'999'999'999LL);
    for (int* number : {&next.m_iSailingTime, &next.m_iMetalQuantity, &next.m_iOilQuantity,
                        &next.m_iSiliconQuantity, &next.m_iUraniumQuantity, &next.m_iMoneyQuantity})
        *number = cut.number(separator);
    for (std::string* field : {&next.m_strDesc, &next.m_strLevel, &next.m_strAutoReturn})
        *field = cut.until(separator);
    if (!cut.fits()) {
        reportRecordLength("getFleetInfoFromNetString", __LINE__);
        return -1;
    }
    *this = std::move(next);
    return 0;
}

std::string GamePlayerFleet::fleetText(char separator) const {
    std::string text;
    auto add = [&](const std::string& field) { text += field + separator; };
    add(fieldText(m_strFleetID, kIdWidth, separator));
    for (const Slot& slot : _slots) add(formatText("%02d%03d", slot.index, slot.count));
    for (long long number : std::initializer_list<long long>{
             m_iPKType, iStartPOS_X, iStartPOS_Y, iEndPOS_X, iEndPOS_Y, lStartTime, m_iSailingTime,
             m_iMetalQuantity, m_iOilQuantity, m_iSiliconQuantity, m_iUraniumQuantity, m_iMoneyQuantity})
        add(std::to_string(number));
    add(fieldText(m_strDesc, kDescriptionWidth, separator));
    add(fieldText(m_strLevel, kLevelWidth, separator));
    add(fieldText(m_strAutoReturn, 1, separator));
    return text;
}

int GamePlayerFleet::getDefendShipFromNetString(std::string_view text) {
    RecordCutter cut(text);
    std::array<Slot, kSlots> received;
    for (Slot& slot : received) {
        std::string field = cut.until("|");
        if (field.size() != 8) continue;
        RecordCutter ships(field);
        slot.index = ships.digits(2);
        slot.count = ships.digits(3);
        slot.second = ships.digits(3);
    }
    if (!cut.fits()) {
        reportRecordLength(__func__, __LINE__);
        return -1;
    }
    _slots = received;
    return 0;
}

std::string GamePlayerFleet::getDefendInfo(int flag) const {
    std::string text;
    for (const Slot& slot : _slots) {
        text += formatText("%02d%03d", slot.index, slot.count);
        if (flag == 1) text += formatText("%03d", slot.second);
        text += '|';
    }
    return text;
}

int GamePlayerFleet::getArenaFormationFromString(std::string_view digits) {
    RecordCutter cut(digits);
    GamePlayerFleet received;
    for (int slot = 1; slot <= kSlots; ++slot) {
        const int index = cut.digits(2);
        received.setDiverErurQuantity(slot, index, cut.digits(3));
    }
    if (!cut.fits()) return -1;
    _slots = received._slots;
    return 0;
}

std::string GamePlayerFleet::getArenaFormation() const {
    std::string digits;
    for (const Slot& slot : _slots) digits += formatText("%02d%03d", slot.index, slot.count);
    return digits;
}

GamePlayerFleet::Slot* GamePlayerFleet::slotAt(int slot) {
    return slot < 1 || slot > kSlots ? nullptr : &_slots[slot - 1];
}

const GamePlayerFleet::Slot* GamePlayerFleet::slotAt(int slot) const {
    return const_cast<GamePlayerFleet*>(this)->slotAt(slot);
}

int GamePlayerFleet::setDiverErurQuantity(int slot, int index, int count) {
    int result = setShipTypeAndQuantity_WithoutDefendShipQuantity(slot, index, count);
    if (result == 0) setFleetDeadShipQuantity(slot, getDiverErurQuantity(slot));
    return result;
}

int GamePlayerFleet::setShipTypeAndQuantity_WithoutDefendShipQuantity(int slot, int index, int count) {
    if (count > kMostShips) return 1;
    Slot* place = slotAt(slot);
    if (!place) return -1;
    place->index = isShipIndex(index) ? index : 0;
    place->count = isShipIndex(index) ? count : 0;
    return 0;
}

int GamePlayerFleet::setFleetAliveShipQuantity(int slot, int count) {
    Slot* place = slotAt(slot);
    return place ? set(place->count, count) : -1;
}

int GamePlayerFleet::setFleetDeadShipQuantity(int slot, int count) {
    Slot* place = slotAt(slot);
    return place ? set(place->second, count) : -1;
}

int GamePlayerFleet::getDiverErurIndex(int slot) const {
    const Slot* place = slotAt(slot);
    return place ? place->index : -1;
}

int GamePlayerFleet::getDiverErurQuantity(int slot) const {
    const Slot* place = slotAt(slot);
    return place ? place->count : -1;
}

int GamePlayerFleet::getDefendShipQuantity(int slot) const {
    const Slot* place = slotAt(slot);
    return place ? place->second : -1;
}

int GamePlayerFleet::isShipAliveQuantity() const {
    int ships = 0;
    for (const Slot& slot : _slots) ships = boundedSum(ships, slot.count);
    return ships;
}

int GamePlayerFleet::getShipQuantityByShiptype(int index, int slot) const {
    int ships = GamePlayerInfo::sharedGamePlayerInfo()->playerShipInfo.getShipQuantity(index);
    for (const Slot& other : _slots)
        if (other.index == index && &other != slotAt(slot)) ships = boundedSum(ships, -other.second);
    return ships;
}

int GamePlayerFleet::getShipIndexByShipType(std::string_view id) {
    return id.size() == 5 ? shipIndexById(readNumber(id)) : 0;
}

int GamePlayerFleet::set_FleetID(std::string_view id) {
    m_strFleetID = id.substr(0, kIdWidth);
    return 0;
}

int GamePlayerFleet::set_FleetID(long long id) { return set_FleetID(formatText("%10ld", id)); }

int GamePlayerFleet::set_strDesc(std::string_view text) { return setCut(m_strDesc, text, kDescriptionWidth); }

int GamePlayerFleet::set_strLevel(std::string_view text) { return setCut(m_strLevel, text, kLevelWidth); }

int GamePlayerFleet::set_AutoReturnFlag(int flag) {
    m_strAutoReturn = flag == 1 ? "1" : "0";
    HelperX::gameCCLog("GamePlayerFleet->get_AutoReturnFlag[%s]", m_strAutoReturn);
    return 0;
}

int GamePlayerFleet::Calculation_sailing_time(int x1, int y1, int x2, int y2, int speed, int flag) {
    if (!isWorldCell(x1, y1) || !isWorldCell(x2, y2)) {
        m_iSailingTime = 121;
        return -1;
    }
    double distance = std::sqrt((x1 - x2) * (x1 - x2) + (y1 - y2) * (y1 - y2));
    const double faster =
        speed * (kTechnologyEffect / 100.0) + 1.0 + (flag != 0 ? kSailingBoost / 100.0 : 0.0);
    m_iSailingTime = static_cast<int>((distance * 20.0 + 120.0) / faster);
    return 0;
}
