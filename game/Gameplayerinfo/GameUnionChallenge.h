#pragma once

#include <string>
#include <string_view>

#include "game/Gameplayerinfo/GameTime.h"

// The alliance's elite stages, 1 to 20: which are beaten today and how many enemy ships are left in each.
class GameUnionChallenge {
public:
    GameUnionChallenge() { cleanSharedUnionInfo(); }
    bool init() { return true; }
    void cleanSharedUnionInfo();
    int dailyWork();

    int getChallengeFromString(std::string_view text);
    std::string getUnionChallenge();
    std::string getEliteInfo() const;

    // The counts belong to the six enemy slots, 0 to 999 each; the state is one digit.
    int setFleetByPostion(int stage, int state, int count1, int count2, int count3, int count4, int count5,
                          int count6);
    int getShipQuantity_By_Pos_And_Index(int stage, int slot) const;
    int setEliteFlags(int stage, int state);
    int getEliteFlags(int stage) const;

    static std::string int2str(int number) { return std::to_string(number); }

private:
    GameTime m_C_Time;
    std::string m_strDate;
    std::string m_strStages;
    std::string m_strCombined;
};
