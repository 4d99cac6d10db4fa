/*
 * Moves the player between three states: in no alliance, waiting on applications, and member. The
 * id decides which state holds, and applications can be changed only while it is the one for no
 * alliance. Joining and leaving both clear the day's counts and the applications, so whoever wants
 * the counts to go on takes a copy before and hands it to keepCounts afterwards.
 */
#include "game/Gameplayerinfo/GamePlayerUnionInfo.h"

#include "game/Gameplayerinfo/GameTime.h"
#include "game/Gameplayerinfo/SectionWidths.h"
#include "game/core/RecordCutter.h"

namespace {

constexpr std::size_t kIdWidth = 4;
constexpr std::string_view kNoUnion = "FFFF";
constexpr std::string_view kFreePlace = "0000";
// Used for two fields: as applications it reads as free places, as a nickname its length digits
// are 00.
constexpr std::string_view kNoText = "00000000000000000000";

bool isStage(int stage) { return stage >= 1 && stage <= GamePlayerUnionInfo::kEliteStages; }

}  // namespace

int GamePlayerUnionInfo::getPlayerUnionInfoFromString(std::string_view record) {
    if (record.size() != width::kMembership.now) return -1;
    RecordCutter cut(record);
    m_strUnionID = cut.text(kIdWidth);
    m_strDate = cut.text(8);
    m_iMetalDonateTimes = cut.digits(1);
    m_iOilDonateTimes = cut.digits(1);
    m_iSiliconDonateTimes = cut.digits(1);
    m_iUraniumDonateTimes = cut.digits(1);
    m_iMoneyDonateTimes = cut.digits(1);
    m_iChallengingTimes = cut.digits(1);
    m_strApplications = kNoText;
    m_arrEliteGiftFlags = {};
    // The same 20 characters hold either one flag for each elite stage or the applications, so the
    // id must be read before them. Both forms have equal width, and the nickname begins at the
    // same place.
    if (isInUnion())
        for (int& flag : m_arrEliteGiftFlags) flag = cut.digits(1);
    else
        m_strApplications = cut.text(20);
    m_strUnionNickName = cut.text(20);
    return 0;
}

void GamePlayerUnionInfo::cleanSharedPlayerUnionInfo() {
    resetUnionData();
    m_strUnionID = kNoUnion;
    m_strApplications = kNoText;
    m_strUnionNickName = kNoText;
}

// Id, nickname and applications outlast the change of day.
void GamePlayerUnionInfo::resetUnionData() {
    m_strDate = GameTime().GetDateTime();
    clearCounts();
}

void GamePlayerUnionInfo::clearCounts() {
    for (auto count : kCounts) this->*count = 0;
    m_arrEliteGiftFlags = {};
}

// The box flags are not carried over, so after joining or leaving they stay cleared.
void GamePlayerUnionInfo::keepCounts(const GamePlayerUnionInfo& before) {
    for (auto count : kCounts) this->*count = before.*count;
}

// A number above the limit is refused rather than cut down: 7 with a limit of 6 leaves the old
// count.
int GamePlayerUnionInfo::setTimes(int& held, int times, int limit) {
    if (times > limit) return 0;
    held = times;
    return 1;
}

int GamePlayerUnionInfo::addTime(int& held, int limit) {
    if (held < limit) {
        ++held;
        return 1;
    }
    // A record's digit can exceed the limit: a count read as 9 comes down to 6 at the next
    // donation, which is refused.
    held = limit;
    return 0;
}

int GamePlayerUnionInfo::get_EliteGiftFlag(int stage) const {
    return isStage(stage) ? m_arrEliteGiftFlags[stage - 1] : -1;
}

int GamePlayerUnionInfo::set_EliteGiftFlag(int stage, int flag) {
    // The record has one digit for each flag, hence 0 to 9.
    if (!isStage(stage) || flag < 0 || flag > 9) return 0;
    m_arrEliteGiftFlags[stage - 1] = flag;
    return 1;
}

int GamePlayerUnionInfo::change_EliteGiftFlag(int stage) {
    // A bad stage gives -1 here, while set_EliteGiftFlag answers 0 for it.
    return isStage(stage) ? set_EliteGiftFlag(stage, 1) : -1;
}

// Applying puts the id in the first free place, and cancelling does the reverse. Both answer -1
// for an id of the wrong length, -2 when no place matches and -3 for a member.
int GamePlayerUnionInfo::Apply_Join_The_Union(std::string_view id) {
    return id.size() == kIdWidth ? replaceApplication(kFreePlace, id) : -1;
}

int GamePlayerUnionInfo::Cancel_Apply_Join_The_Union(std::string_view id) {
    return id.size() == kIdWidth ? replaceApplication(id, kFreePlace) : -1;
}

int GamePlayerUnionInfo::replaceApplication(std::string_view held, std::string_view next) {
    if (isInUnion()) return -3;
    for (int place = 0; place < kApplications; ++place) {
        std::size_t at = place * kIdWidth;
        // Place 2 covers characters 8 to 11. setApply_UnionIDs can store a shorter list, and
        // compare throws when its start lies beyond the end, so the size is tested first.
        if (at + kIdWidth > m_strApplications.size() || m_strApplications.compare(at, kIdWidth, held) != 0)
            continue;
        m_strApplications.replace(at, kIdWidth, next);
        return 0;
    }
    return -2;
}

int GamePlayerUnionInfo::getApply_UnionIDs(std::string& list) const {
    if (isInUnion()) return -1;
    list = m_strApplications;
    return 0;
}

// Returns a pointer to the member, so that reading and adding share one table. The table follows
// the kinds and not the record: kind 4 is entry 3, silicon, and an unknown kind falls on entry 0,
// money.
int GamePlayerUnionInfo::*GamePlayerUnionInfo::timesOf(int kind) {
    constexpr int GamePlayerUnionInfo::*kTimes[] = {
        &GamePlayerUnionInfo::m_iMoneyDonateTimes, &GamePlayerUnionInfo::m_iMetalDonateTimes,
        &GamePlayerUnionInfo::m_iOilDonateTimes, &GamePlayerUnionInfo::m_iSiliconDonateTimes,
        &GamePlayerUnionInfo::m_iUraniumDonateTimes};
    return kTimes[kind >= 1 && kind <= 5 ? kind - 1 : 0];
}

bool GamePlayerUnionInfo::hasAppliedTo(std::string_view id) const {
    for (int place = 0; !isInUnion() && place < kApplications; ++place)
        if (std::string_view(m_strApplications).substr(kIdWidth * place, kIdWidth) == id) return true;
    return false;
}

int GamePlayerUnionInfo::setApply_UnionIDs(std::string_view list) {
    if (isInUnion()) return -1;
    m_strApplications = list.substr(0, 20);
    return 0;
}

int GamePlayerUnionInfo::Join_The_Union(std::string_view id, std::string_view nick) {
    m_strUnionID = id;
    m_strDate = GameTime().GetDateTime();
    clearCounts();
    m_strApplications = kNoText;
    m_strUnionNickName = nick;
    return 0;
}

int GamePlayerUnionInfo::Approved_To_Apply_Join_The_Union(std::string_view id, std::string_view nick) {
    if (id.size() != kIdWidth || nick.size() != 20) return -1;
    // Approval by the player's own alliance passes and joins again, which clears the counts once
    // more.
    if (isInUnion() && id != m_strUnionID) return -3;
    return Join_The_Union(id, nick);
}

// The points given and the alliance's level are not touched here.
int GamePlayerUnionInfo::Exit_The_Union() {
    m_strUnionID = kNoUnion;
    m_strDate = "00000000";
    clearCounts();
    m_strApplications = kNoText;
    m_strUnionNickName = kNoText;
    return 0;
}

int GamePlayerUnionInfo::Deal_transtype_E6(std::string_view id) {
    // For a member this means leaving, and the id is not looked at; for others it withdraws the
    // application to that alliance.
    return isInUnion() ? Exit_The_Union() : Cancel_Apply_Join_The_Union(id);
}
