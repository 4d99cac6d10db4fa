#include "game/Gameplayerinfo/GameUnion.h"

#include <algorithm>
#include <utility>

#include "engine/base/Clock.h"
#include "game/core/RecordCutter.h"
#include "game/tables/Catalogue.h"

namespace {

constexpr std::size_t kNameWidth = 30;
constexpr std::size_t kMemberWidth = 55;
constexpr std::size_t kApplicationWidth = 39;
constexpr std::size_t kSkillWidth = 6;
constexpr std::size_t kMembersOnPage = 20;
constexpr std::size_t kMostApplications = 9;
constexpr int kSkills = 10;
constexpr int kHighestLevel = 60;

constexpr std::string_view kLeader = "1", kDeputy = "2", kMember = "3";

using Members = std::vector<std::string>;

std::string_view dutyOf(std::string_view member) { return member.substr(0, 1); }
std::string_view nameOf(std::string_view member) { return member.substr(1, kNameWidth); }
int levelOf(std::string_view member) { return readNumber(member.substr(31, 2)); }
int powerOf(std::string_view member) { return readNumber(member.substr(33, 7)); }
int donationOf(std::string_view member) { return readNumber(member.substr(50, 5)); }

// A number held within its field, so that the widths of a record stay.
std::string field(int number, int width) {
    int highest = 9;
    for (int digits = 1; digits < width; ++digits) highest = highest * 10 + 9;
    return zeroPadded(std::clamp(number, 0, highest), width);
}

// A member's entry, written now.
std::string entry(std::string_view duty, std::string_view name, int level, int power, int donation) {
    return formatText("%s%s%s%s%10ld%s", duty, name, field(level, 2), field(power, 7), clock::now(),
                      field(donation, 5));
}

// Behind the leader and those of the same duty who are as strong or stronger.
void addInOrder(Members& members, const std::string& added) {
    auto standsBehind = [&](const std::string& member) {
        bool weaker = powerOf(member) < powerOf(added);
        if (dutyOf(added) == kDeputy) return dutyOf(member) != kDeputy || weaker;
        return dutyOf(member) == kMember && weaker;
    };
    auto place =
        members.empty() ? members.end() : std::find_if(members.begin() + 1, members.end(), standsBehind);
    members.insert(place, added);
}

bool isName(std::string_view name) { return name.size() == kNameWidth; }
bool isLevel(int level) { return level >= 1 && level <= 99; }
bool isPower(int power) { return power >= 0 && power <= 9'999'999; }

// The alliance's level that a skill needs before it learns at all.
int learnLevel(int skill) { return UnionSkillLib.number(skill - 1, UnionSkillLib.allianceLevel); }

}  // namespace

void GameUnion::cleanSharedUnionInfo() {
    m_strUnionID = "0000";
    m_strUnionName = std::string(20, '0');
    m_strChareMan = std::string(kNameWidth, '0');
    m_strMemberQuantity = "01";
    m_strUnionExp = "0000";
    m_strUnionLevel = "01";
    m_strUnionSkillLevel = std::string(kSkills * kSkillWidth, '0');
    m_strUnionPlaces = "0000";
    m_strUnionBattle = "00000000";
    m_strUnionNotice.clear();
    m_strUnionIntNotice.clear();
    m_strUnionMemberList.clear();
    m_strUnionApplylist = "0";
}

int GameUnion::set(std::string& held, std::string_view text) {
    held = text;
    return 0;
}

std::string GameUnion::int2str(int number) { return formatText("%d", number); }

int GameUnion::initUnionWithData(std::string_view id, std::string_view name, std::string_view leader,
                                 std::string_view memberCount, std::string_view exp, std::string_view level,
                                 std::string_view skillLevels, std::string_view places,
                                 std::string_view battle, std::string_view notice,
                                 std::string_view membersNotice, std::string_view memberList,
                                 std::string_view applications) {
    setUnionID(id);
    setUnionName(name);
    setChareMan(leader);
    setMemberQuantity(memberCount);
    setUnionExp(exp);
    setUnionLevel(level);
    setUnionSkillLevel(skillLevels);
    setUnionPlaces(places);
    setUnionBattle(battle);
    setUnionNotice(notice);
    setUnionIntNotice(membersNotice);
    setUnionMemberList(memberList);
    setUnionApplylist(applications);

    std::size_t announced = get_Quantity_Apply_Join_The_Union();
    if (applications.size() != 1 + announced * kApplicationWidth) {
        setUnionApplylist("0");
        return -3;
    }
    std::size_t members = std::max(0, getIntMemberQuantity());
    return memberList.size() == members * kMemberWidth ? 0 : -2;
}

int GameUnion::CreateNewUnion(std::string_view id, std::string_view name, std::string_view leader, int level,
                              int power) {
    if (id.size() != 4 || !isName(leader) || !isLevel(level) || !isPower(power)) return -1;
    cleanSharedUnionInfo();
    setUnionID(id);
    setUnionName(name);
    setChareMan(leader);
    setUnionBattle(field(power, 8));
    setUnionMemberList(entry(kLeader, leader, level, power, 0));
    return 0;
}

// --- Levels

int GameUnion::level() const { return std::clamp(readNumber(m_strUnionLevel), 1, kHighestLevel); }

int GameUnion::upgreadUnionLevel(int exp) {
    int reached = level();
    if (reached == kHighestLevel) return setUnionExp(field(AllianceLevelTable(reached), 4));
    if (exp < AllianceLevelTable(reached)) return -1;
    while (reached < kHighestLevel && exp >= AllianceLevelTable(reached))
        exp -= AllianceLevelTable(reached++);
    setUnionExp(field(exp, 4));
    setUnionLevel(field(reached, 2));
    return 0;
}

int GameUnion::addUnionExp(int points) {
    int exp = boundedSum(readNumber(m_strUnionExp), points);
    if (exp >= AllianceLevelTable(level())) {
        upgreadUnionLevel(exp);
        return 1;
    }
    setUnionExp(field(exp, 4));
    return 0;
}

std::string_view GameUnion::skillText(int skill) const {
    std::size_t at = (skill - 1) * kSkillWidth;
    return std::string_view(m_strUnionSkillLevel)
        .substr(std::min(at, m_strUnionSkillLevel.size()), kSkillWidth);
}

void GameUnion::setSkill(int skill, int exp, int level) {
    m_strUnionSkillLevel.resize(kSkills * kSkillWidth, '0');
    m_strUnionSkillLevel.replace((skill - 1) * kSkillWidth, kSkillWidth, field(exp, 4) + field(level, 2));
}

int GameUnion::getUnionSkillExp_by_SkillIndex(int skill) const {
    return skill < 1 || skill > kSkills ? -1 : readNumber(skillText(skill).substr(0, 4));
}

int GameUnion::getUnionSkillLevel_by_SkillIndex(int skill) const {
    if (skill < 1 || skill > kSkills) return -1;
    std::string_view text = skillText(skill);
    return text.size() < kSkillWidth ? 0 : std::clamp(readNumber(text.substr(4)), 0, kHighestLevel);
}

int GameUnion::addUnionSkillExpBySkillIndex(int skill, int points) {
    if (skill < 0 || skill > kSkills) return -1;
    if (skill == 0) return addUnionExp(points);
    if (level() < learnLevel(skill)) return -2;
    int reached = getUnionSkillLevel_by_SkillIndex(skill);
    if (reached == kHighestLevel) {
        setSkill(skill, 0, reached);
        return -3;
    }
    int exp = boundedSum(getUnionSkillExp_by_SkillIndex(skill), points);
    int needed = AllianceSkillExpTable(skill, reached);
    if (exp < needed) {
        setSkill(skill, exp, reached);
        return 0;
    }
    if (level() < AllianceSkillLevelNeedTable(reached)) return -4;
    setSkill(skill, exp - needed, reached + 1);
    return 1;
}

int GameUnion::setUnionSkillLevelBySkillIndex(int skill, int newLevel) {
    if (skill < 1 || skill > kSkills || newLevel < 0) return -1;
    if (level() < learnLevel(skill)) return -2;
    if (newLevel >= kHighestLevel) return -3;
    if (level() < AllianceSkillLevelNeedTable(newLevel)) return -4;
    setSkill(skill, 0, newLevel);
    return 1;
}

// --- Applications

int GameUnion::get_Quantity_Apply_Join_The_Union() const {
    return std::max(0, readNumber(m_strUnionApplylist.substr(0, 1)));
}

int GameUnion::Apply_Join_The_Union(std::string_view name, int level, int power) {
    if (!isName(name)) return -1;
    std::size_t applications = get_Quantity_Apply_Join_The_Union();
    if (applications >= kMostApplications) return -2;
    m_strUnionApplylist.resize(1 + applications * kApplicationWidth, '0');
    m_strUnionApplylist += std::string(name) + field(level, 2) + field(power, 7);
    m_strUnionApplylist[0] = static_cast<char>('1' + applications);
    return 0;
}

int GameUnion::Cancel_Apply_Join_The_Union(std::string_view name) {
    if (!isName(name)) return -1;
    std::size_t applications = get_Quantity_Apply_Join_The_Union();
    if (applications == 0) return -2;
    for (std::size_t at = 1; at + kApplicationWidth <= m_strUnionApplylist.size(); at += kApplicationWidth) {
        if (m_strUnionApplylist.compare(at, kNameWidth, name) != 0) continue;
        m_strUnionApplylist.erase(at, kApplicationWidth);
        --m_strUnionApplylist[0];
        return 0;
    }
    return -3;
}

// --- Members

std::vector<std::string> GameUnion::members() const {
    Members members;
    for (std::size_t at = 0; at + kMemberWidth <= m_strUnionMemberList.size(); at += kMemberWidth)
        members.push_back(m_strUnionMemberList.substr(at, kMemberWidth));
    return members;
}

void GameUnion::setMembers(const std::vector<std::string>& members) {
    m_strUnionMemberList = joinText(members, "");
    m_strMemberQuantity = zeroPadded(static_cast<int>(members.size()), 2);
}

int GameUnion::getIntMemberQuantity() const { return readNumber(m_strMemberQuantity); }

int GameUnion::getUnionMemberList(int page, std::string& entries) const {
    entries.clear();
    std::size_t first = page < 1 ? m_strUnionMemberList.size() : (page - 1) * kMembersOnPage * kMemberWidth;
    if (first < m_strUnionMemberList.size())
        entries = m_strUnionMemberList.substr(first, kMembersOnPage * kMemberWidth);
    return static_cast<int>(entries.size() / kMemberWidth);
}

int GameUnion::FindMemberInfoFromMemberList(std::string_view name) const {
    Members all = members();
    auto found =
        std::find_if(all.begin(), all.end(), [&](const auto& member) { return nameOf(member) == name; });
    return found == all.end() ? 0 : static_cast<int>(found - all.begin());
}

bool GameUnion::isLeader(std::string_view name) const {
    return m_strUnionMemberList.size() >= kMemberWidth && nameOf(m_strUnionMemberList) == name;
}

int GameUnion::notListed() const { return getIntMemberQuantity() == 0 ? -3 : -2; }

int GameUnion::AddNewMemberInfoToMemberList(std::string_view duty, std::string_view name, int level,
                                            int power, int donation) {
    if ((duty != kDeputy && duty != kMember) || !isName(name) || !isLevel(level) || !isPower(power) ||
        donation < 0 || donation > 99999 || isLeader(name))
        return -1;
    Members all = members();
    if (int earlier = FindMemberInfoFromMemberList(name)) all.erase(all.begin() + earlier);
    addInOrder(all, entry(duty, name, level, power, donation));
    setMembers(all);
    return 0;
}

int GameUnion::AddMemberInfoToMemberList_Tmp(std::string_view duty, std::string_view name,
                                             std::string_view level, std::string_view power,
                                             std::string_view time, std::string_view donation) {
    if ((duty != kLeader && duty != kDeputy && duty != kMember) || !isName(name) || level.size() != 2 ||
        power.size() != 7 || time.size() != 10 || donation.size() != 5)
        return -1;
    std::string added = formatText("%s%s%s%s%s%s", duty, name, level, power, time, donation);
    Members all = members();
    int earlier = FindMemberInfoFromMemberList(name);
    std::string_view earlierDuty = all.empty() ? std::string_view() : dutyOf(all[earlier]);

    if (duty == kLeader) {
        if (all.empty()) {
            all.push_back(added);
        } else {
            if (earlier == 0 || earlierDuty != kDeputy) return -2;
            all.erase(all.begin() + earlier);
            std::string former = std::exchange(all[0], added);
            addInOrder(all, former.replace(0, 1, kMember));
        }
        setChareMan(name);
    } else {
        if (duty == kDeputy && earlierDuty != kMember) return -3;
        if (duty == kDeputy && earlier == 0) return -4;
        if (isLeader(name)) return -1;
        if (earlier != 0) all.erase(all.begin() + earlier);
        addInOrder(all, added);
    }
    setMembers(all);
    return 0;
}

int GameUnion::RemoveMemberFromMemberList(std::string_view name) {
    if (isLeader(name)) return -1;
    int found = FindMemberInfoFromMemberList(name);
    if (found == 0) return 0;
    Members all = members();
    all.erase(all.begin() + found);
    setMembers(all);
    return 1;
}

int GameUnion::ADD_Donations_MemberInfoToMemberList(std::string_view name, int points) {
    if (points < 0 || points > 6 || !isName(name)) return -1;
    int found = FindMemberInfoFromMemberList(name);
    if (found == 0 && !isLeader(name)) return -2;
    Members all = members();
    all[found].replace(50, 5, field(donationOf(all[found]) + points, 5));
    setMembers(all);
    return 0;
}

int GameUnion::Change_ChairMan(std::string_view leader, std::string_view newLeader) {
    if (!isName(leader) || !isName(newLeader)) return -1;
    int successor = FindMemberInfoFromMemberList(newLeader);
    if (!isLeader(leader) || successor == 0) return notListed();
    Members all = members();
    std::string former = all[0];
    all[0] = all[successor].replace(0, 1, kLeader);
    all.erase(all.begin() + successor);
    addInOrder(all, entry(kDeputy, leader, levelOf(former), powerOf(former), donationOf(former)));
    setMembers(all);
    return setChareMan(newLeader);
}

int GameUnion::Setting_UnionPos_MemberInfoToMemberList(std::string_view name, std::string_view duty) {
    int wanted = readNumber(duty);
    if ((wanted != 2 && wanted != 3) || !isName(name)) return -1;
    int found = FindMemberInfoFromMemberList(name);
    if (found == 0) return notListed();
    Members all = members();
    std::string member = all[found];
    std::string_view newDuty = wanted == 2 ? kDeputy : kMember;
    if (dutyOf(member) == newDuty) return 0;
    all.erase(all.begin() + found);
    addInOrder(all, entry(newDuty, name, levelOf(member), powerOf(member), donationOf(member)));
    setMembers(all);
    return 0;
}

int GameUnion::Update_Fighting_MemberInfoToMemberList(std::string_view name, int level, int power) {
    if (!isLevel(level) || !isName(name) || !isPower(power)) return -1;
    int found = FindMemberInfoFromMemberList(name);
    if (found == 0 && !isLeader(name)) return -2;
    Members all = members();
    if (found == 0) {
        all[0].replace(31, 9, field(level, 2) + field(power, 7));
    } else {
        std::string member = all[found];
        all.erase(all.begin() + found);
        addInOrder(all, entry(dutyOf(member), name, level, power, donationOf(member)));
    }
    setMembers(all);
    return reCaluBattleUnion();
}

int GameUnion::reCaluBattleUnion() {
    long long total = 0;
    for (const std::string& member : members()) total += powerOf(member);
    return setUnionBattle(zeroPadded(total, 8).substr(0, 8));
}
