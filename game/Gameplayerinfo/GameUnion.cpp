/*
 * Keeps one alliance as fixed-width text and changes it by cutting a list into records, editing
 * the vector and writing the text back. Member edits find their record with placeOf, put it in
 * place with addInOrder and store it with setMembers, which keeps the leader at index 0 and the
 * stored count equal to the list. Levels and skills are digits that are read and rewritten at
 * fixed offsets. Negative answers are refusals, usually given before anything is stored;
 * initUnionWithData stores its texts first and checks them afterwards.
 */
#include "game/Gameplayerinfo/GameUnion.h"

#include <algorithm>
#include <utility>

#include "game/Gameplayerinfo/ServerTime.h"
#include "game/core/RecordCutter.h"
#include "game/tables/Catalogue.h"
#include "game/tables/Levels.h"

namespace {

constexpr std::size_t kNameWidth = 30;
constexpr std::size_t kSkillWidth = 6;
// The application list begins with a one-digit count, so nine is the most it can tell.
constexpr std::size_t kMostApplications = 9;
constexpr int kSkills = 10;

using Members = std::vector<AllianceMemberRecord>;

bool isName(std::string_view name) { return name.size() == kNameWidth; }
bool isLevel(int level) { return level >= 1 && level <= 99; }
bool isPower(int power) { return power >= 0 && power <= 9'999'999; }

// 0 is the leader, -1 nobody.
int placeOf(std::string_view name, const Members& members) {
    auto found =
        std::find_if(members.begin(), members.end(), [&](const auto& member) { return member.name == name; });
    return found == members.end() ? -1 : static_cast<int>(found - members.begin());
}

// Behind the leader and those of the same duty who are as strong or stronger.
void addInOrder(Members& members, const AllianceMemberRecord& added) {
    // A deputy stops at the first weaker deputy or at the first plain member; a plain member
    // passes over all deputies. After the leader, take deputies of 900 and 500 and members of 800
    // and 300: a new deputy of 500 goes to index 3, a new member of 600 to index 4.
    auto standsBehind = [&](const AllianceMemberRecord& member) {
        bool isWeaker = member.power < added.power;
        if (added.duty == AllianceMemberRecord::kDeputy) return member.duty != added.duty || isWeaker;
        return member.duty == added.duty && isWeaker;
    };
    // The search starts behind the leader, so that no strength can displace him. An empty list has
    // no second position to start from.
    auto first = members.begin() + (members.empty() ? 0 : 1);
    members.insert(std::find_if(first, members.end(), standsBehind), added);
}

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
    // Ten skills of six digits make 60 zeros, which is no experience and level 0 for each.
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

    // The count in front must agree with the length of the text. If it does not, the applications
    // are dropped and -3 is answered before the member list is looked at; a wrong member list
    // gives -2 but stays stored.
    std::size_t announced = get_Quantity_Apply_Join_The_Union();
    if (applications.size() != 1 + announced * AllianceApplicationRecord::kWidth) {
        setUnionApplylist("0");
        return -3;
    }
    // A negative count would become a huge number as size_t, so it is taken as 0.
    std::size_t members = std::max(0, getIntMemberQuantity());
    return memberList.size() == members * AllianceMemberRecord::kWidth ? 0 : -2;
}

int GameUnion::CreateNewUnion(std::string_view id, std::string_view name, std::string_view leader, int level,
                              int power) {
    // All checks come before the clearing, so a refused call leaves the present alliance
    // untouched.
    if (id.size() != 4 || !isName(leader) || !isLevel(level) || !isPower(power)) return -1;
    cleanSharedUnionInfo();
    setUnionID(id);
    setUnionName(name);
    setChareMan(leader);
    setUnionBattle(fixedNumber(power, 8));
    // The leader is the first record, and setMembers writes the count of 1 along with it.
    setMembers({{AllianceMemberRecord::kLeader, std::string(leader), level, power, serverNow(), 0}});
    return 0;
}

// --- Levels

int GameUnion::level() const { return std::clamp(readNumber(m_strUnionLevel), 1, kHighestLevel); }

// Takes the whole experience held, not an addition, and can climb several levels at once. Level 2
// with 450 pays 160 and then 240, which gives level 4 with 50 left, as the next step costs 320. At
// the highest level the experience is pinned to that level's table value.
int GameUnion::upgreadUnionLevel(int exp) {
    int reached = level();
    if (reached == kHighestLevel) return setUnionExp(fixedNumber(AllianceLevelTable(reached), 4));
    if (exp < AllianceLevelTable(reached)) return -1;
    // The level being left sets the price; the increment takes effect after the table has been
    // read.
    while (reached < kHighestLevel && exp >= AllianceLevelTable(reached))
        exp -= AllianceLevelTable(reached++);
    setUnionExp(fixedNumber(exp, 4));
    setUnionLevel(fixedNumber(reached, 2));
    return 0;
}

// Answers 1 when the sum reaches the current level's threshold, which at the highest level happens
// without a rise.
int GameUnion::addUnionExp(int points) {
    int exp = boundedSum(readNumber(m_strUnionExp), points);
    if (exp >= AllianceLevelTable(level())) {
        upgreadUnionLevel(exp);
        return 1;
    }
    setUnionExp(fixedNumber(exp, 4));
    return 0;
}

// The view points into m_strUnionSkillLevel and is good only until that text changes. Skill 3
// starts at offset 12. The start is capped at the text's size because substr throws beyond it, so
// a text that is too short gives a short or empty view.
std::string_view GameUnion::skillText(int skill) const {
    std::size_t at = (skill - 1) * kSkillWidth;
    return std::string_view(m_strUnionSkillLevel)
        .substr(std::min(at, m_strUnionSkillLevel.size()), kSkillWidth);
}

void GameUnion::setSkill(int skill, int exp, int level) {
    // Brings the text to exactly 60 characters first, so that the replacement finds its six
    // characters for every skill from 1 to 10.
    m_strUnionSkillLevel.resize(kSkills * kSkillWidth, '0');
    m_strUnionSkillLevel.replace((skill - 1) * kSkillWidth, kSkillWidth,
                                 fixedNumber(exp, 4) + fixedNumber(level, 2));
}

int GameUnion::getUnionSkillExp_by_SkillIndex(int skill) const {
    return skill < 1 || skill > kSkills ? -1 : readNumber(skillText(skill).substr(0, 4));
}

int GameUnion::getUnionSkillLevel_by_SkillIndex(int skill) const {
    if (skill < 1 || skill > kSkills) return -1;
    std::string_view text = skillText(skill);
    // Without all six characters there is no complete level, and the skill counts as level 0.
    return text.size() < kSkillWidth ? 0 : std::clamp(readNumber(text.substr(4)), 0, kHighestLevel);
}

// Raises a skill by one level at most in a call. Skill 1 at level 2 with 100 experience needs 120:
// 30 more points make it level 3 with 10 left, provided the alliance has level 3. Below that the
// answer is -4 and the points are not stored. A remainder that would pay for a further level waits
// for the next call.
int GameUnion::addUnionSkillExpBySkillIndex(int skill, int points) {
    if (skill < 0 || skill > kSkills) return -1;
    if (skill == 0) return addUnionExp(points);
    if (level() < learnLevel(skill)) return -2;
    int reached = getUnionSkillLevel_by_SkillIndex(skill);
    if (reached == kHighestLevel) {
        // A skill at the highest level collects nothing, so its experience is set to 0 before the
        // refusal.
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
    // A level that is set directly starts without experience; what the skill had collected is
    // lost.
    setSkill(skill, 0, newLevel);
    return 1;
}

// --- Applications

int GameUnion::get_Quantity_Apply_Join_The_Union() const {
    return std::max(0, readNumber(m_strUnionApplylist.substr(0, 1)));
}

void GameUnion::setApplications(const std::vector<AllianceApplicationRecord>& applications) {
    m_strUnionApplylist = fixedNumber(static_cast<int>(applications.size()), 1);
    for (const AllianceApplicationRecord& application : applications)
        m_strUnionApplylist += application.text();
}

int GameUnion::Apply_Join_The_Union(std::string_view name, int level, int power) {
    if (!isName(name)) return -1;
    auto applications = AllianceApplicationRecord::list(m_strUnionApplylist);
    if (applications.size() >= kMostApplications) return -2;
    applications.push_back({std::string(name), level, power});
    setApplications(applications);
    return 0;
}

int GameUnion::Cancel_Apply_Join_The_Union(std::string_view name) {
    if (!isName(name)) return -1;
    auto applications = AllianceApplicationRecord::list(m_strUnionApplylist);
    if (applications.empty()) return -2;
    // Takes the first application under this name; any later one stays. An empty list answers -2
    // and an unknown name -3.
    auto found = std::find_if(applications.begin(), applications.end(),
                              [&](const auto& application) { return application.name == name; });
    if (found == applications.end()) return -3;
    applications.erase(found);
    setApplications(applications);
    return 0;
}

// --- Members

void GameUnion::setMembers(const Members& members) {
    m_strUnionMemberList.clear();
    for (const AllianceMemberRecord& member : members) m_strUnionMemberList += member.text();
    // List and count are written together, since notListed and the pages' readers rely on the two
    // agreeing.
    m_strMemberQuantity = zeroPadded(static_cast<int>(members.size()), 2);
}

int GameUnion::getIntMemberQuantity() const { return readNumber(m_strMemberQuantity); }

int GameUnion::getUnionMemberList(int page, std::string& entries) const {
    constexpr std::size_t kPage = 20 * AllianceMemberRecord::kWidth;
    entries.clear();
    // A page below 1 is sent to the end of the text and so comes back empty, like one past the
    // last. With 45 members, page 3 starts at record 40 and substr cuts it to the 5 that remain.
    std::size_t first = page < 1 ? m_strUnionMemberList.size() : (page - 1) * kPage;
    if (first < m_strUnionMemberList.size()) entries = m_strUnionMemberList.substr(first, kPage);
    return static_cast<int>(entries.size() / AllianceMemberRecord::kWidth);
}

int GameUnion::FindMemberInfoFromMemberList(std::string_view name) const {
    // The leader and an unknown name both give 0, so a result above 0 is the only proof that the
    // name is listed.
    return std::max(0, placeOf(name, AllianceMemberRecord::list(m_strUnionMemberList)));
}

int GameUnion::AddNewMemberInfoToMemberList(std::string_view duty, std::string_view name, int level,
                                            int power, int donation) {
    if ((duty != "2" && duty != "3") || !isName(name) || !isLevel(level) || !isPower(power) || donation < 0 ||
        donation > 99999)
        return -1;
    Members members = AllianceMemberRecord::list(m_strUnionMemberList);
    int earlier = placeOf(name, members);
    if (earlier == 0) return -1;  // the leader stays what he is
    // A name that is already listed is taken out first, so that it appears once and stands where
    // its new duty and power put it.
    if (earlier > 0) members.erase(members.begin() + earlier);
    addInOrder(members, {duty[0], std::string(name), level, power, serverNow(), donation});
    setMembers(members);
    return 0;
}

int GameUnion::AddMemberInfoToMemberList_Tmp(std::string_view duty, std::string_view name,
                                             std::string_view level, std::string_view power,
                                             std::string_view time, std::string_view donation) {
    std::string text = formatText("%s%s%s%s%s%s", duty, name, level, power, time, donation);
    // The widths must be right before the record is cut, because front needs a record to exist.
    if ((duty != "1" && duty != "2" && duty != "3") || !isName(name) || level.size() != 2 ||
        power.size() != 7 || time.size() != 10 || donation.size() != 5)
        return -1;
    const AllianceMemberRecord added = AllianceMemberRecord::list(text).front();
    Members members = AllianceMemberRecord::list(m_strUnionMemberList);
    int earlier = placeOf(name, members);
    // Kept before any erasing, as the later checks depend on the duty held until now; '0' marks a
    // name that is not listed.
    char earlierDuty = earlier < 0 ? '0' : members[earlier].duty;

    if (added.duty == AllianceMemberRecord::kLeader && members.empty()) {
        members.push_back(added);
    } else if (added.duty == AllianceMemberRecord::kLeader) {
        // In a list that has a leader, only a deputy can take his place.
        if (earlier == 0 || earlierDuty != AllianceMemberRecord::kDeputy) return -2;
        members.erase(members.begin() + earlier);
        // The deputy's index is at least 1, so erasing him leaves the leader at index 0 to be
        // swapped out. The former leader is sorted in as a plain member, whereas Change_ChairMan
        // makes him a deputy.
        AllianceMemberRecord former = std::exchange(members[0], added);
        former.duty = AllianceMemberRecord::kMember;
        addInOrder(members, former);
    } else {
        // Only a listed plain member can become deputy; an unknown name or a present deputy gets
        // -3.
        if (added.duty == AllianceMemberRecord::kDeputy && earlierDuty != AllianceMemberRecord::kMember)
            return -3;
        if (earlier == 0) return added.duty == AllianceMemberRecord::kDeputy ? -4 : -1;
        if (earlier > 0) members.erase(members.begin() + earlier);
        addInOrder(members, added);
    }
    setMembers(members);
    // The leader's name is also held outside the list and has to follow it.
    if (added.duty == AllianceMemberRecord::kLeader) setChareMan(name);
    return 0;
}

int GameUnion::RemoveMemberFromMemberList(std::string_view name) {
    Members members = AllianceMemberRecord::list(m_strUnionMemberList);
    int place = placeOf(name, members);
    // The leader cannot be removed; he has to hand over first. An unknown name answers 0 and a
    // removed one 1.
    if (place == 0) return -1;
    if (place < 0) return 0;
    members.erase(members.begin() + place);
    setMembers(members);
    return 1;
}

int GameUnion::ADD_Donations_MemberInfoToMemberList(std::string_view name, int points) {
    if (points < 0 || points > 6 || !isName(name)) return -1;
    Members members = AllianceMemberRecord::list(m_strUnionMemberList);
    int place = placeOf(name, members);
    if (place < 0) return -2;
    // The order depends on duty and power alone, so the record can stay where it is.
    members[place].donation += points;
    setMembers(members);
    return 0;
}

int GameUnion::Change_ChairMan(std::string_view leader, std::string_view newLeader) {
    if (!isName(leader) || !isName(newLeader)) return -1;
    Members members = AllianceMemberRecord::list(m_strUnionMemberList);
    int successor = placeOf(newLeader, members);
    // The first name must be the present leader, and the second must be listed behind him.
    if (placeOf(leader, members) != 0 || successor < 1) return notListed();
    // The successor is copied to the front before his old record is erased. Then the former
    // leader, now a deputy, is sorted in by power: with leader A of 800, deputy B of 900 and
    // member C as successor, the list becomes C, B, A.
    AllianceMemberRecord former = std::exchange(members[0], members[successor]);
    members[0].duty = AllianceMemberRecord::kLeader;
    members.erase(members.begin() + successor);
    former.duty = AllianceMemberRecord::kDeputy;
    former.time = serverNow();
    addInOrder(members, former);
    setMembers(members);
    return setChareMan(newLeader);
}

int GameUnion::Setting_UnionPos_MemberInfoToMemberList(std::string_view name, std::string_view duty) {
    int wanted = readNumber(duty);
    if ((wanted != 2 && wanted != 3) || !isName(name)) return -1;
    Members members = AllianceMemberRecord::list(m_strUnionMemberList);
    int place = placeOf(name, members);
    if (place < 1) return notListed();
    AllianceMemberRecord member = members[place];
    // Asking for the duty already held succeeds without renewing the time or moving the record.
    if (member.duty == '0' + wanted) return 0;
    members.erase(members.begin() + place);
    member.duty = static_cast<char>('0' + wanted);
    member.time = serverNow();
    addInOrder(members, member);
    setMembers(members);
    return 0;
}

int GameUnion::Update_Fighting_MemberInfoToMemberList(std::string_view name, int level, int power) {
    if (!isLevel(level) || !isName(name) || !isPower(power)) return -1;
    Members members = AllianceMemberRecord::list(m_strUnionMemberList);
    int place = placeOf(name, members);
    if (place < 0) return -2;
    members[place].level = level;
    members[place].power = power;
    // The leader is updated in place and keeps his time. Others are taken out and sorted in again,
    // because the new power may change their rank.
    if (place > 0) {
        AllianceMemberRecord member = members[place];
        members.erase(members.begin() + place);
        member.time = serverNow();
        addInOrder(members, member);
    }
    setMembers(members);
    return reCaluBattleUnion();
}

// Adds up the power of the whole list. Adding or removing a member does not call it, so the stored
// sum changes with Update_Fighting_MemberInfoToMemberList or a direct call.
int GameUnion::reCaluBattleUnion() {
    long long total = 0;
    for (const auto& member : AllianceMemberRecord::list(m_strUnionMemberList)) total += member.power;
    return setUnionBattle(zeroPadded(total, 8).substr(0, 8));
}

// Tells an alliance whose count is 0, answered with -3, from one that merely lacks the name.
int GameUnion::notListed() const { return getIntMemberQuantity() == 0 ? -3 : -2; }
