#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "game/Gameplayerinfo/AllianceRecords.h"

// Experience from this level of the alliance, 1 to 60, to the next.
constexpr int AllianceLevelTable(int level) { return 80 * level; }
// Experience from this level of a skill, 0 to 59, to the next. Skills are numbered 1 to 10.
constexpr int AllianceSkillExpTable(int skill, int level) {
    constexpr int kSteps[] = {40, 20, 20, 20, 100, 80, 60, 100, 40, 40};
    return kSteps[skill - 1] * (level + 1);
}
// The alliance's level that a skill needs to rise from this level.
constexpr int AllianceSkillLevelNeedTable(int level) { return level + 1; }

// One alliance: its texts, levels, members and applications, in the fixed-width form of the server.
//
// The member list begins with the leader; deputies follow, then members, the strongest first in each group.
class GameUnion {
public:
    GameUnion() { cleanSharedUnionInfo(); }
    bool init() { return true; }
    void cleanSharedUnionInfo();
    int getUnionFromString(std::string_view) { return 0; }  // no message carries a whole alliance

    std::string getUnionID() const { return m_strUnionID; }
    std::string getUnionName() const { return m_strUnionName; }
    std::string getChareMan() const { return m_strChareMan; }
    std::string getMemberQuantity() const { return m_strMemberQuantity; }
    std::string getUnionExp() const { return m_strUnionExp; }
    std::string getUnionLevel() const { return m_strUnionLevel; }
    std::string getUnionSkillLevel() const { return m_strUnionSkillLevel; }
    std::string getUnionPlaces() const { return m_strUnionPlaces; }
    std::string getUnionBattle() const { return m_strUnionBattle; }
    std::string getUnionNotice() const { return m_strUnionNotice; }
    std::string getUnionIntNotice() const { return m_strUnionIntNotice; }
    std::string getUnionMemberList() const { return m_strUnionMemberList; }
    std::string getUnionApplylist() const { return m_strUnionApplylist; }

    // Setters check nothing and answer 0.
    int setUnionID(std::string_view text) { return set(m_strUnionID, text); }
    int setUnionName(std::string_view text) { return set(m_strUnionName, text); }
    int setChareMan(std::string_view text) { return set(m_strChareMan, text); }
    int setMemberQuantity(std::string_view text) { return set(m_strMemberQuantity, text); }
    int setUnionExp(std::string_view text) { return set(m_strUnionExp, text); }
    int setUnionLevel(std::string_view text) { return set(m_strUnionLevel, text); }
    int setUnionSkillLevel(std::string_view text) { return set(m_strUnionSkillLevel, text); }
    int setUnionPlaces(std::string_view text) { return set(m_strUnionPlaces, text); }
    int setUnionBattle(std::string_view text) { return set(m_strUnionBattle, text); }
    int setUnionNotice(std::string_view text) { return set(m_strUnionNotice, text); }
    int setUnionIntNotice(std::string_view text) { return set(m_strUnionIntNotice, text); }
    int setUnionMemberList(std::string_view text) { return set(m_strUnionMemberList, text); }
    int setUnionApplylist(std::string_view text) { return set(m_strUnionApplylist, text); }
    int initUnionWithData(std::string_view id, std::string_view name, std::string_view leader,
                          std::string_view memberCount, std::string_view exp, std::string_view level,
                          std::string_view skillLevels, std::string_view places, std::string_view battle,
                          std::string_view notice, std::string_view membersNotice,
                          std::string_view memberList, std::string_view applications);
    int CreateNewUnion(std::string_view id, std::string_view name, std::string_view leader, int level,
                       int power);

    // Levels. Skills are numbered 1 to 10.
    int upgreadUnionLevel(int exp);
    int addUnionExp(int points);
    int getUnionSkillLevel_by_SkillIndex(int skill) const;
    int getUnionSkillExp_by_SkillIndex(int skill) const;
    int addUnionSkillExpBySkillIndex(int skill, int points);  // skill 0 is the alliance itself
    int setUnionSkillLevelBySkillIndex(int skill, int level);

    // Applications. Names are name slots of 30 characters, here and below.
    int get_Quantity_Apply_Join_The_Union() const;
    int Apply_Join_The_Union(std::string_view name, int level, int power);
    int Cancel_Apply_Join_The_Union(std::string_view name);

    // Members.
    int getIntMemberQuantity() const;
    int getUnionMemberList(int page, std::string& entries) const;  // pages of 20, from 1
    int FindMemberInfoFromMemberList(std::string_view name) const;
    int AddNewMemberInfoToMemberList(std::string_view duty, std::string_view name, int level, int power,
                                     int donation);
    int AddMemberInfoToMemberList_Tmp(std::string_view duty, std::string_view name, std::string_view level,
                                      std::string_view power, std::string_view time,
                                      std::string_view donation);
    int RemoveMemberFromMemberList(std::string_view name);
    int ADD_Donations_MemberInfoToMemberList(std::string_view name, int points);
    int Change_ChairMan(std::string_view leader, std::string_view newLeader);
    int Setting_UnionPos_MemberInfoToMemberList(std::string_view name, std::string_view duty);
    int Update_Fighting_MemberInfoToMemberList(std::string_view name, int level, int power);
    int reCaluBattleUnion();

    static std::string int2str(int number) { return std::to_string(number); }

    bool operator==(const GameUnion&) const = default;

private:
    static int set(std::string& held, std::string_view text);
    int level() const;
    std::string_view skillText(int skill) const;
    void setSkill(int skill, int exp, int level);
    void setMembers(const std::vector<AllianceMemberRecord>& members);
    void setApplications(const std::vector<AllianceApplicationRecord>& applications);
    int notListed() const;

    std::string m_strUnionID;
    std::string m_strUnionName;
    std::string m_strChareMan;
    std::string m_strMemberQuantity;
    std::string m_strUnionExp;
    std::string m_strUnionLevel;
    std::string m_strUnionSkillLevel;  // for each skill 4 digits of experience and 2 of level
    std::string m_strUnionPlaces;
    std::string m_strUnionBattle;
    std::string m_strUnionNotice;
    std::string m_strUnionIntNotice;  // for members only
    std::string m_strUnionMemberList;
    std::string m_strUnionApplylist;  // their number, then the applications
};
