#pragma once

#include <array>
#include <string>
#include <string_view>

// The player's commander.
class GamePlayerCommanderInfo {
public:
    static constexpr int kEnergyMaximum = 20;
    static constexpr int kPointSeconds = 1800;  // in which a point of energy or defence returns
    static constexpr int kHighestLevel = 70;
    static constexpr int kSkills = 12;

    // The defence stays as it is.
    void cleanSharedCommanderInfo();
    void resetCommanderData();  // a new day begins

    int getCommanderInfoFromNetString(std::string_view record);
    int getCommanderInfoFromNetStringNew(std::string_view record, int variant);

    std::string getCommanderLevel() const;  // two digits
    std::string getCommanderRank() const;   // two digits
    int getCommanderEnergy() const { return energy; }
    int missingEnergy() const { return energy < kEnergyMaximum ? kEnergyMaximum - energy : 0; }
    // Seconds to the next point, now.
    int getCommanderEnergyTime() const;
    int getDefenceTime() const;
    int getcommanderEnergyBuyCount() const { return energyPurchases; }
    int getleadershipLevel() const { return leadershipLevel; }
    int getHonoursDegree() const { return honours; }
    int getMAXBattle() const { return maximumBattle; }

    int setCommanderEnergy(int number);
    int setCommanderEnergyTime(int seconds);
    int setDefenceTime(int seconds);
    int setHonoursDegree(int number);
    int setleadershipLevel(int level);
    // Skills are 1 to 12; -1 for another one.
    int get_commanderSkillLevel(int skill) const;
    int set_commanderSkillLevel(int skill, int level);

    void upGradeCommandRank();
    int AddPopularityExp(int number);
    int UpgradePopularityLevel();
    int UpgradeCommandLevel();

    // What the levels give and ask for.
    int getleadershipNumber() const { return leadershipBase() + leadershipBonus(); }  // ships in a slot
    int leadershipBase() const;
    int leadershipBonus() const;
    int experienceNeeded() const;  // for the next level
    int popularityNeeded() const;  // for the next popularity level
    int nextRankLevel() const;     // commander level that the next military rank asks for

    int level = 1;
    int experience = 0;
    int energy = kEnergyMaximum;
    int energyTimer = 0;  // seconds to the next point, when they were told
    int popularityLevel = 1;
    int popularity = 0;  // experience within its level
    int maximumBattle = 0;
    int honours = 1000;
    int energyPurchases = 0;  // today
    int leadershipLevel = 0;
    int rank = 1;
    std::array<int, kSkills> skills{};
    bool popularityBought = false;  // today
    int defenceLevel = 0;
    int defencePoints = 0;             // up to the defence level; each one adds a percent to all production
    int defenceTimer = kPointSeconds;  // seconds to the next point, when they were told

    bool operator==(const GamePlayerCommanderInfo&) const = default;

private:
    // The device's clock when the two timers were told.
    long long _energyTold = 0;
    long long _defenceTold = 0;
};
