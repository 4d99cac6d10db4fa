/*
 * Holds the player's switches for notifications and automatic actions as plain integers, read from
 * the player record or set one by one. Setting an option changes only this object; nothing is sent
 * or saved from here.
 */
#pragma once

#include <string_view>

// The player's options, 0 off and 1 on.
class GamePlayerConfigInfo {
public:
    // Switches all options off, as the members start at 0.
    void cleanSharedConfigInfo() { *this = {}; }
    int getConfigInfoFromNetString(std::string_view record);

    int get_m_iAttack_Notification() const { return m_iAttack_Notification; }
    int get_m_iComplete_Building_Notification() const { return m_iComplete_Building_Notification; }
    int get_m_iEnergy_Full_Notification() const { return m_iEnergy_Full_Notification; }
    int get_m_iAutoStayHere_For_Open_Mining() const { return m_iAutoStayHere_For_Open_Mining; }
    int get_m_iAutoSupplyShips() const { return m_iAutoSupplyShips; }
    int set_m_iAttack_Notification(int on) { return set(m_iAttack_Notification, on); }
    int set_m_iComplete_Building_Notification(int on) { return set(m_iComplete_Building_Notification, on); }
    int set_m_iEnergy_Full_Notification(int on) { return set(m_iEnergy_Full_Notification, on); }
    int set_m_iAutoStayHere_For_Open_Mining(int on) { return set(m_iAutoStayHere_For_Open_Mining, on); }
    int set_m_iAutoSupplyShips(int on) { return set(m_iAutoSupplyShips, on); }

    bool operator==(const GamePlayerConfigInfo&) const = default;

private:
    // Shared by the setters: it stores the number as given and returns 0, so callers must pass 0
    // or 1 themselves.
    static int set(int& option, int on) {
        option = on;
        return 0;
    }

    int m_iAttack_Notification = 0;
    int m_iComplete_Building_Notification = 0;
    int m_iEnergy_Full_Notification = 0;
    int m_iAutoStayHere_For_Open_Mining = 0;
    int m_iAutoSupplyShips = 0;
};
