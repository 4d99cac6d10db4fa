#pragma once

#include <array>
#include <span>
#include <string>
#include <string_view>

#include "game/Gameplayerinfo/GamePlayerFleet.h"
#include "game/Gameplayerinfo/GamePlayerShipInfo.h"

// The player's fleets at sea and the damaged ships that wait for repair.
class GamePlayerShipInfoPK {
public:
    static constexpr int kFleets = 7;

    int init() { return 1; }
    void cleanSharedShipInfoPK() { *this = {}; }

    // Callers pass GamePlayerInfo::getMaxActionFleets(). The player's notice marks for fleets and repair
    // follow.
    int getShipInfoPKFromNetString(std::string_view record, int maxFleets);
    int getShipInfoPKFromNetStringNew(std::string_view record, int maxFleets);
    std::string getShipInfoPK() const;  // the record in the old layout
    std::string get80();                // the same after ten characters of the present time

    // Damaged ships by index. -1 for an index that no ship has.
    int getPKShipQuantity(int index) const { return isShipIndex(index) ? _damaged[index - 1] : -1; }
    int setPKShipQuantity(int index, int count);
    int addPKShipQuantity(int index, int count);
    // Ships by index in all fleets of the last list.
    int getShipQuantity_From_ALLTERM(int index) const { return isShipIndex(index) ? _atSea[index - 1] : -1; }
    int cleanShipQuantity_From_ALLTERM();

    // The fleets at sea. Their position counts from 1.
    std::span<GamePlayerFleet> fleets() { return std::span(_fleets).first(m_iFleetCount); }
    std::span<const GamePlayerFleet> fleets() const { return std::span(_fleets).first(m_iFleetCount); }
    int addOneFleet(const GamePlayerFleet& fleet);
    int deleteOneFleet(int position);
    int FindFleetIndexByFleetID(std::string_view id) const;  // its position, -1 when there is none

    void DEBUG_PRT_PlayerShipInfoPK() const {}
    static std::string int2str(int number) { return std::to_string(number); }

    long long m_lPKTime = 0;  // when get80 last ran
    int m_iPKVariant = 1;     // 2: the last list counted damaged ships of all indexes, else of 1 to 20
    int m_iFleetCount = 0;    // fleets at sea
    int m_iMaxFleets = 2;     // that may be at sea
    bool isKnown = false;     // the server has told since the player came into the game

    bool operator==(const GamePlayerShipInfoPK&) const = default;

private:
    int readList(std::string_view record, int maxFleets, bool isNew);
    void countShipsAtSea();

    std::array<int, kShipIndexes> _damaged{};
    std::array<int, kShipIndexes> _atSea{};
    std::array<GamePlayerFleet, kFleets> _fleets;
};
