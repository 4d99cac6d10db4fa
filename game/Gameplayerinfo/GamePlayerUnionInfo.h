#pragma once

#include <array>
#include <string>
#include <string_view>

// The player's place in an alliance: which one, today's donations and elite fights, or the alliances that the
// player has applied to.
class GamePlayerUnionInfo {
public:
    static constexpr int kGiftsADay = 6;  // of each resource
    static constexpr int kEliteFightsADay = 5;
    static constexpr int kEliteStages = 20;
    static constexpr int kApplications = 3;  // at a time

    GamePlayerUnionInfo() { cleanSharedPlayerUnionInfo(); }

    int getPlayerUnionInfoFromString(std::string_view record);
    void cleanSharedPlayerUnionInfo();
    void resetUnionData();  // a new day begins

    std::string get_UnionID() const { return m_strUnionID; }  // "FFFF": in no alliance
    std::string get_UnionNickName() const { return m_strUnionNickName; }
    bool isInUnion() const { return m_strUnionID != "FFFF"; }

    // Donations made today. Setters and adders answer 1, or 0 when the day's limit is reached.
    // By kind: 1 money, 2 metal, 3 oil, 4 silicon, 5 uranium; an unknown one is money.
    int get_DonateTimes(int kind) const { return this->*timesOf(kind); }
    int add_DonateTimes(int kind) { return addTime(this->*timesOf(kind), kGiftsADay); }
    int get_metalDonateTimes() const { return m_iMetalDonateTimes; }
    int get_oilDonateTimes() const { return m_iOilDonateTimes; }
    int get_siliconDonateTimes() const { return m_iSiliconDonateTimes; }
    int get_uraniumDonateTimes() const { return m_iUraniumDonateTimes; }
    int get_moneyDonateTimes() const { return m_iMoneyDonateTimes; }
    int set_metalDonateTimes(int times) { return setTimes(m_iMetalDonateTimes, times, kGiftsADay); }
    int set_oilDonateTimes(int times) { return setTimes(m_iOilDonateTimes, times, kGiftsADay); }
    int set_siliconDonateTimes(int times) { return setTimes(m_iSiliconDonateTimes, times, kGiftsADay); }
    int set_uraniumDonateTimes(int times) { return setTimes(m_iUraniumDonateTimes, times, kGiftsADay); }
    int set_moneyDonateTimes(int times) { return setTimes(m_iMoneyDonateTimes, times, kGiftsADay); }
    int add_metalDonateTimes() { return addTime(m_iMetalDonateTimes, kGiftsADay); }
    int add_oilDonateTimes() { return addTime(m_iOilDonateTimes, kGiftsADay); }
    int add_siliconDonateTimes() { return addTime(m_iSiliconDonateTimes, kGiftsADay); }
    int add_uraniumDonateTimes() { return addTime(m_iUraniumDonateTimes, kGiftsADay); }
    int add_moneyDonateTimes() { return addTime(m_iMoneyDonateTimes, kGiftsADay); }

    // Elite stages fought today.
    int get_m_iChallengingTimes() const { return m_iChallengingTimes; }
    int set_m_iChallengingTimes(int times) { return setTimes(m_iChallengingTimes, times, kEliteFightsADay); }
    int add_m_iChallengingTimes() { return addTime(m_iChallengingTimes, kEliteFightsADay); }

    // Whether the box of an elite stage, 1 to 20, has been opened.
    int get_EliteGiftFlag(int stage) const;
    int set_EliteGiftFlag(int stage, int flag);
    int change_EliteGiftFlag(int stage);

    // Applications, while the player is in no alliance: three places of four characters, "0000" free.
    int Apply_Join_The_Union(std::string_view id);
    int Cancel_Apply_Join_The_Union(std::string_view id);
    int getApply_UnionIDs(std::string& list) const;
    int setApply_UnionIDs(std::string_view list);
    bool hasAppliedTo(std::string_view id) const;

    int Join_The_Union(std::string_view id, std::string_view nick);
    int Approved_To_Apply_Join_The_Union(std::string_view id, std::string_view nick);
    int Exit_The_Union();
    // Joining and leaving set the day's counts back, but its limits go on: this is called after them.
    void keepCounts(const GamePlayerUnionInfo& before);
    int Deal_transtype_E6(std::string_view id);

    int m_iChallengingTimes = 0;
    int m_iDonatePoints = 0;  // given to the alliance in all
    int m_iUnionLevel = 0;    // of the alliance

    bool operator==(const GamePlayerUnionInfo&) const = default;

private:
    static int GamePlayerUnionInfo::*timesOf(int kind);
    static int setTimes(int& held, int times, int limit);
    static int addTime(int& held, int limit);
    void clearCounts();
    int replaceApplication(std::string_view held, std::string_view next);

    std::string m_strUnionID;
    std::string m_strDate;  // YYYYMMDD, the day of the counts
    int m_iMetalDonateTimes = 0;
    int m_iOilDonateTimes = 0;
    int m_iSiliconDonateTimes = 0;
    int m_iUraniumDonateTimes = 0;
    int m_iMoneyDonateTimes = 0;
    static constexpr int GamePlayerUnionInfo::*kCounts[] = {
        &GamePlayerUnionInfo::m_iMetalDonateTimes,   &GamePlayerUnionInfo::m_iOilDonateTimes,
        &GamePlayerUnionInfo::m_iSiliconDonateTimes, &GamePlayerUnionInfo::m_iUraniumDonateTimes,
        &GamePlayerUnionInfo::m_iMoneyDonateTimes,   &GamePlayerUnionInfo::m_iChallengingTimes};
    std::array<int, kEliteStages> m_arrEliteGiftFlags{};
    std::string m_strApplications;
    std::string m_strUnionNickName;  // two digits of length, then the name
};
