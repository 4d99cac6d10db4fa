#pragma once

#include <array>
#include <string>
#include <string_view>

#include "engine/base/Shared.h"

// What a fleet does; fleets at home have none.
enum Mission { ToPlayer = 1, ToWildLand, Collects, HomeFromPlayer, HomeFromWildLand, Recalled };

// One fleet: a fleet at sea, the defence of the home island, or the fleet that the player is setting up,
// which is the shared one.
class GamePlayerFleet {
public:
    static constexpr int kSlots = 6;

    static GamePlayerFleet* sharedGamePlayerFleet() { return shared<GamePlayerFleet>(); }
    int init() { return 1; }

    // Clears slots, sailing time and cargo; the rest stays.
    void cleanSharedFleetInfo();
    void clearFleetResource();

    // A fleet as text. In a request, whose own fields stand between "|", it uses "!".
    int getFleetInfoFromNetString(std::string_view text) { return readFleet(text, "|"); }
    int getFleetInfoFromQenString(std::string_view text) { return readFleet(text, "!"); }
    std::string getFleetInfo() const { return fleetText('|'); }
    std::string getQenStringFleetInfo() const { return fleetText('!'); }
    // A defence formation as text; flag 1 writes the second counts too.
    int getDefendShipFromNetString(std::string_view text);
    std::string getDefendInfo(int flag) const;
    // The same for the arena: 30 digits, five for each slot.
    int getArenaFormationFromString(std::string_view digits);
    std::string getArenaFormation() const;

    // Slots are 1 to 6. An index outside 1 to 28 empties the slot. -1 for another slot, 1 for a count of 1000
    // or more.
    int setDiverErurQuantity(int slot, int index, int count);  // both counts
    int setShipTypeAndQuantity_WithoutDefendShipQuantity(int slot, int index, int count);
    int setFleetAliveShipQuantity(int slot, int count);
    int setFleetDeadShipQuantity(int slot, int count);
    int getDiverErurIndex(int slot) const;
    int getDiverErurQuantity(int slot) const;
    int getDefendShipQuantity(int slot) const;
    int isShipAliveQuantity() const;  // ships in all slots
    // The player's ships of this index that the other slots leave for this one.
    int getShipQuantityByShiptype(int index, int slot) const;
    static int getShipIndexByShipType(std::string_view id);  // 0 for an id that no ship of a player has

    int set_FleetID(std::string_view id);
    int set_FleetID(long long id);
    std::string get_FleetID() const { return m_strFleetID.substr(0, 10); }
    // 1 when the text was cut.
    int set_strDesc(std::string_view text);
    int set_strLevel(std::string_view text);
    std::string get_strDesc() const { return m_strDesc; }
    std::string get_strLevel() const { return m_strLevel; }
    int set_AutoReturnFlag(int flag);
    std::string get_AutoReturnFlag() const { return m_strAutoReturn.substr(0, 1); }

    int set_m_iPKType(int type) { return set(m_iPKType, type); }
    int set_iStartPOS_X(int cell) { return set(iStartPOS_X, cell); }
    int set_iStartPOS_Y(int cell) { return set(iStartPOS_Y, cell); }
    int set_iEndPOS_X(int cell) { return set(iEndPOS_X, cell); }
    int set_iEndPOS_Y(int cell) { return set(iEndPOS_Y, cell); }
    int set_m_iSailingTime(int seconds) { return set(m_iSailingTime, seconds); }
    int set_iSailingTime(int seconds) { return set(m_iSailingTime, seconds); }
    int set_lStartTime(long long time) { return set(lStartTime, time); }
    int set_m_iMetalQuantity(int amount) { return set(m_iMetalQuantity, amount); }
    int set_m_iOilQuantity(int amount) { return set(m_iOilQuantity, amount); }
    int set_m_iSiliconQuantity(int amount) { return set(m_iSiliconQuantity, amount); }
    int set_m_iUraniumQuantity(int amount) { return set(m_iUraniumQuantity, amount); }
    int set_m_iMoneyQuantity(int amount) { return set(m_iMoneyQuantity, amount); }
    int get_m_iPKType() const { return m_iPKType; }
    int get_iStartPOS_X() const { return iStartPOS_X; }
    int get_iStartPOS_Y() const { return iStartPOS_Y; }
    int get_iEndPOS_X() const { return iEndPOS_X; }
    int get_iEndPOS_Y() const { return iEndPOS_Y; }
    int get_m_iSailingTime() const { return m_iSailingTime; }
    int get_m_iMetalQuantity() const { return m_iMetalQuantity; }
    int get_m_iOilQuantity() const { return m_iOilQuantity; }
    int get_m_iSiliconQuantity() const { return m_iSiliconQuantity; }
    int get_m_iUraniumQuantity() const { return m_iUraniumQuantity; }
    int get_m_iMoneyQuantity() const { return m_iMoneyQuantity; }

    // Sets the sailing time. `speed` is the level of the sailing technology, `flag` the speed buff. -1 for a
    // cell outside the world.
    int Calculation_sailing_time(int x1, int y1, int x2, int y2, int speed, int flag);
    int Calculation_sailing_time(int speed, int flag) {
        return Calculation_sailing_time(iStartPOS_X, iStartPOS_Y, iEndPOS_X, iEndPOS_Y, speed, flag);
    }

    std::string m_strFleetID = "0";
    int m_iPKType = 0;    // its Mission
    int iStartPOS_X = 0;  // cells
    int iStartPOS_Y = 0;
    int iEndPOS_X = 0;
    int iEndPOS_Y = 0;
    long long lStartTime = 0;  // by the server's clock, see ServerTime.h
    int m_iSailingTime = 0;    // seconds
    int m_iMetalQuantity = 0;  // cargo
    int m_iOilQuantity = 0;
    int m_iSiliconQuantity = 0;
    int m_iUraniumQuantity = 0;
    int m_iMoneyQuantity = 0;
    std::string m_strDesc;              // the target's name
    std::string m_strLevel;             // the target's level
    std::string m_strAutoReturn = "0";  // "1": stays at a wild island and collects

    bool operator==(const GamePlayerFleet&) const = default;

private:
    struct Slot {
        int index = 0;   // of the ship, 1 to 28; 0 empty
        int count = 0;   // of ships that are there
        int second = 0;  // a defence: of ships that should be there; a fleet after a battle: of lost ships
        bool operator==(const Slot&) const = default;
    };

    template <class T>
    static int set(T& field, T value) {
        field = value;
        return 0;
    }
    int readFleet(std::string_view text, std::string_view separator);
    std::string fleetText(char separator) const;
    Slot* slotAt(int slot);
    const Slot* slotAt(int slot) const;

    std::array<Slot, kSlots> _slots;
};
