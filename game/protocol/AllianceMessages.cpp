// The alliance: ids "E1" to "EK".
#include <algorithm>

#include "game/GameplayerOne/GameFightOne.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/Gameplayerinfo/SectionWidths.h"
#include "game/core/RecordCutter.h"
#include "game/net/GameSysChatLogic.h"
#include "game/net/GameSysLoginInfo.h"
#include "game/protocol/RecordSections.h"
#include "game/rules/Alliance.h"
#include "game/rules/Prices.h"
#include "game/tables/Catalogue.h"
#include "game/tables/ItemIds.h"

// --- Requests

namespace {

// UnionE5() also returns 4, for a name that is too long, so a code has a meaning only together
// with its request.
constexpr int kNotInAlliance = 4;

// A reference to the player's live record: what a reply changes there counts for the next test.
GamePlayerUnionInfo& membership() { return GamePlayerInfo::sharedGamePlayerInfo()->m_C_PlayerUnionInfo; }

std::string allianceId() { return membership().get_UnionID(); }

const std::string& nickname() { return GamePlayerInfo::sharedGamePlayerInfo()->m_strNickName; }

// What most requests ask for before anything else: the gate is free and the player belongs to an alliance.
int memberRefusal(const GameSysLoginInfo& facade) {
    if (int refused = facade.requestRefusal()) return refused;
    return membership().isInUnion() ? 0 : kNotInAlliance;
}

}  // namespace

// E1, E2 and E3 do without memberRefusal(), so a player outside any alliance can ask too. The page
// is kept because ranking() hands it to the screen with the rows.
int GameSysLoginInfo::UnionE1(int page) {
    return sendRequest("E1", {playerId(), std::to_string(page)}, keeping(page));
}

int GameSysLoginInfo::UnionE2(const std::string& name) { return sendRequest("E2", {playerId(), name}); }

int GameSysLoginInfo::UnionE3(const std::string& name, const std::string& id) {
    return sendRequest("E3", {playerId(), name, id});
}

int GameSysLoginInfo::UnionE4(const std::string& id, const std::string& name, int mode) {
    if (int refused = requestRefusal()) return refused;
    if (membership().isInUnion()) return 3;
    if (mode != 1 && mode != 2) return -1;
    // Mode 1 goes out only when hasAppliedTo() holds for "0000" and not for this id, mode 2 only
    // when it holds for this id. The order decides the code: mode 1 for an id already applied to
    // gets 5 and never reaches the test for 7.
    if (mode == 1 && membership().hasAppliedTo(id)) return 5;
    if (mode == 1 && !membership().hasAppliedTo("0000")) return 7;
    if (mode == 2 && !membership().hasAppliedTo(id)) return 6;
    return sendRequest("E4", {playerId(), id, std::to_string(mode)}, keeping(mode, name));
}

int GameSysLoginInfo::UnionE5(const std::string& name) {
    if (int refused = requestRefusal()) return refused;
    // Only a test. The price is subtracted in foundedOrLeft(), when the reply to E5 has been read.
    if (GamePlayerInfo::sharedGamePlayerInfo()->playerResourcesInfo.getmoneyNumber() < price::kFoundAlliance)
        return 2;
    if (membership().isInUnion()) return 3;
    // size() counts bytes: a character that takes three bytes in UTF-8 uses up three of the limit.
    if (name.size() > alliance::kLongestName) return 4;
    return sendRequest("E5", {playerId(), name}, keeping(name));
}

int GameSysLoginInfo::UnionE6() {
    if (int refused = memberRefusal(*this)) return refused;
    return sendRequest("E6", {playerId(), allianceId()});
}

int GameSysLoginInfo::UnionE7(int page) {
    if (int refused = memberRefusal(*this)) return refused;
    return sendRequest("E7", {playerId(), allianceId(), std::to_string(page)}, keeping(page));
}

int GameSysLoginInfo::UnionE8() {
    if (int refused = memberRefusal(*this)) return refused;
    return sendRequest("E8", {playerId(), allianceId()});
}

int GameSysLoginInfo::UnionE9(int page) {
    if (int refused = memberRefusal(*this)) return refused;
    return sendRequest("E9", {playerId(), allianceId(), std::to_string(page)}, keeping(page));
}

int GameSysLoginInfo::UnionEA(const std::string& memberName, int action, int value) {
    if (int refused = memberRefusal(*this)) return refused;
    // The numbers and the name are kept in two steps, as no keeping() takes two numbers and a text
    // together.
    return sendRequest(
        "EA",
        {playerId(), allianceId(), memberName, std::to_string(action), std::to_string(value), nickname()},
        keeping(action, value).keeping(memberName));
}

int GameSysLoginInfo::UnionEB(const std::string& option, const std::string& resourceKind, int mode) {
    if (int refused = memberRefusal(*this)) return refused;
    // Keeps the donate count from before this donation. donated() needs it for its message, at a
    // time when the membership record has already been read anew.
    return sendRequest("EB", {playerId(), allianceId(), option, resourceKind, std::to_string(mode)},
                       keeping(membership().get_DonateTimes(readNumber(resourceKind))));
}

int GameSysLoginInfo::UnionEC() {
    if (int refused = memberRefusal(*this)) return refused;
    return sendRequest("EC", {playerId(), allianceId()});
}

int GameSysLoginInfo::UnionED(int stage) {
    if (int refused = memberRefusal(*this)) return refused;
    // The reply does not have to name the stage: boxOpened() takes it from here to find the row in
    // BossLib.
    return sendRequest("ED", {playerId(), allianceId(), std::to_string(stage)}, keeping(stage));
}

// The fleet must not be null. It is turned into text at once, so the request keeps no pointer to
// it.
int GameSysLoginInfo::UnionEF(int stage, int first, int second, const GamePlayerFleet* fleet) {
    if (int refused = memberRefusal(*this)) return refused;
    // Both choices are packed into one kept number: 1 and 0 give 1, 0 and 1 give 2, 1 and 1 give
    // 3. stageFought() takes them apart again, which works only as long as each is 0 or 1.
    return sendRequest("EF",
                       {playerId(), allianceId(), std::to_string(stage), fleet->getQenStringFleetInfo(),
                        std::to_string(first), std::to_string(second)},
                       keeping(stage, first + 2 * second));
}

int GameSysLoginInfo::UnionEG() {
    if (int refused = memberRefusal(*this)) return refused;
    return sendRequest("EG", {playerId(), allianceId()});
}

int GameSysLoginInfo::UnionEH(const std::string& applicantName, int decision) {
    if (int refused = memberRefusal(*this)) return refused;
    return sendRequest("EH", {playerId(), allianceId(), applicantName, std::to_string(decision), nickname()});
}

int GameSysLoginInfo::UnionEI(const std::string& text, int kind) {
    if (int refused = memberRefusal(*this)) return refused;
    return sendRequest("EI", {playerId(), allianceId(), text, std::to_string(kind)}, keeping(kind, text));
}

int GameSysLoginInfo::UnionEJ(const std::string& title, const std::string& text) {
    if (int refused = memberRefusal(*this)) return refused;
    // The same five fields are sent and, joined into one text, kept with the request.
    const std::vector<std::string> fields = {playerId(), allianceId(), nickname(), title, text};
    return sendRequest("EJ", fields, keeping(joinText(fields, "|")));
}

int GameSysLoginInfo::UnionEK() {
    if (int refused = memberRefusal(*this)) return refused;
    return sendRequest("EK", {playerId(), allianceId()});
}

// --- Replies

namespace {

// Comes from the shared widths, so that the cut in donated() follows when the record grows.
constexpr std::size_t kMembership = width::kMembership.now;
constexpr std::size_t kRankingRow = 34;  // at least
constexpr std::size_t kSearchRow = 38;
constexpr std::size_t kStages = 380;
constexpr std::size_t kSkills = 60;

// False means that the reply has already been marked unreadable; the caller only has to stop
// before it applies anything else.
bool readMembership(Reply& reply, std::string_view record) {
    if (reply.player.m_C_PlayerUnionInfo.getPlayerUnionInfoFromString(record) == 0) return true;
    reply.unreadable();
    return false;
}

// Two digits of level and four of experience.
void readAllianceLevel(GamePlayerInfo& player, std::string_view text) {
    // "120350" gives level 12 and experience 0350. The level is held in two places, which have to
    // change together. The text needs its six characters: substr() throws when it starts behind
    // the end, so callers check the length first.
    player.m_C_Union.setUnionLevel(text.substr(0, 2));
    player.m_C_Union.setUnionExp(text.substr(2, 4));
    player.m_C_PlayerUnionInfo.m_iUnionLevel = readNumber(text.substr(0, 2));
}

// The same, and the ten technologies.
void readTechnologies(GamePlayerInfo& player, std::string_view text) {
    // Needs 66 characters, 6 for level and experience and 60 for the technologies.
    readAllianceLevel(player, text);
    player.m_C_Union.setUnionSkillLevel(text.substr(6, kSkills));
}

// The screen reads the whole body.
template <std::size_t shortest = 0>
void forScreen(Reply& reply) {
    // With the default of 0 even an empty body passes. E2 and EC set a least length, and a shorter
    // body never gets to the screen.
    if (reply.body.size() < shortest) return reply.unreadable();
    reply.screens.set("retData", reply.body);
}

void ranking(Reply& reply) {
    std::vector<std::string> rows = splitText(reply.body, "|");
    // From "57|a|b|" the 57 goes to retDataType2, then a and b remain as rows, provided that each
    // has at least 34 characters.
    if (!reply.body.empty()) reply.screens.set("retDataType2", rows[0]);  // how many alliances there are
    // Relies on splitText() giving one piece even for an empty body, as an empty list has nothing
    // to erase.
    rows.erase(rows.begin());
    if (!rows.empty()) rows.pop_back();  // what stands behind the last "|" is no row
    // A row that is too short is left out by itself; the others are still shown.
    std::erase_if(rows, [](const std::string& row) { return row.size() < kRankingRow; });
    reply.screens.set("retData", joinText(rows, "|"));
    reply.screens.set("retDataType", std::to_string(reply.asked.m_iTransArg1));
}

void details(Reply& reply) {
    // The fields are only counted here. The screen gets the body uncut.
    if (splitText(reply.body, "|").size() < 7) return reply.unreadable();
    forScreen<>(reply);
}

void applied(Reply& reply) { readMembership(reply, reply.body); }

// The chat connection is bound to the alliance: it is opened anew after a change.
void foundedOrLeft(Reply& reply) {
    // Comes before everything else, because an unreadable record must neither cost money nor close
    // the chat, and because isInUnion() below has to answer for the new state.
    if (!readMembership(reply, reply.body)) return;
    if (reply.id == "E5") reply.player.playerResourcesInfo.subtractingMoney(price::kFoundAlliance);
    // True becomes level 1 for who has just founded an alliance, false becomes 0 for who has left.
    reply.player.m_C_PlayerUnionInfo.m_iUnionLevel = reply.player.m_C_PlayerUnionInfo.isInUnion();
    reply.player.Calculated_on_basic_data();  // who has left does without its technologies
    GameSysChatLogic::sharedGameSysChatLogic()->chatSysClose();
}

void home(Reply& reply) {
    std::vector<std::string> fields = splitText(reply.body, "|");
    // The highest field read below is fields[10], hence eleven at least.
    if (fields.size() < 11) return reply.unreadable();
    reply.player.m_C_PlayerUnionInfo.m_iDonatePoints = readNumber(fields[10]);
    // Level and experience have fields of their own here, with the experience in front, so
    // readAllianceLevel() does not fit.
    reply.player.m_C_PlayerUnionInfo.m_iUnionLevel = readNumber(fields[5]);
    reply.player.m_C_Union.setUnionLevel(fields[5]);
    reply.player.m_C_Union.setUnionExp(fields[4]);
    reply.player.m_C_Union.setUnionSkillLevel(fields[7].substr(0, kSkills));
    forScreen<>(reply);
}

void memberChanged(Reply& reply) {
    std::vector<std::string> fields = splitText(reply.body, "|");
    reply.screens.set("retData", fields[0]);
    // A reply with one field leaves retData2 untouched.
    if (fields.size() >= 2) reply.screens.set("retData2", fields[1]);
}

// Others have raised them meanwhile.
void technologies(Reply& reply) {
    forScreen<>(reply);
    // The screen gets a body of any length, but the player's data change only when all 66
    // characters are there.
    if (reply.body.size() >= 6 + kSkills) readTechnologies(reply.player, reply.body);
}

void donated(Reply& reply) {
    if (reply.body.size() < 135) return reply.unreadable();
    // Each cut starts where the one before ended, so the order of the calls is the layout of the
    // body: the membership, 66 characters of level and technologies, 5 digits of points, and the
    // resources as the rest.
    RecordCutter cut(reply.body);
    if (!readMembership(reply, cut.view(kMembership))) return;
    std::string_view skills = cut.view(6 + kSkills);
    reply.screens.set("retData", skills);
    readTechnologies(reply.player, skills);
    reply.player.m_C_PlayerUnionInfo.m_iDonatePoints = cut.digits(5);
    if (readSections(reply, cut.view(cut.left()), {RecordSection::Resources}))
        reply.facade.addMsgByNo(reply.asked.m_iTransArg1, "EB00");
}

void boxOpened(Reply& reply) {
    std::vector<std::string> fields = splitText(reply.body, "|");
    if (fields.size() < 2) return reply.unreadable();
    if (!readMembership(reply, fields[0])) return;
    reply.screens.set("retData", fields[1]);
    // Stages count from 1 and rows from 0: stage 3 reads row 2. For a stage outside the table no
    // medals are added.
    if (const int stage = reply.asked.m_iTransArg1; stage >= 1 && stage <= BossLib.rows())
        reply.player.playerPropInfo.addPropQuantity_By_PropID(itemId::kMedal,
                                                              BossLib.number(stage - 1, BossLib.boxItems));
}

void stageFought(Reply& reply) {
    std::vector<std::string> fields = splitText(reply.body, "|");
    if (fields.size() < 5) return reply.unreadable();
    GamePlayerInfo& player = reply.player;
    // The sixth field may be missing or short; the level then stays as it is.
    if (fields.size() >= 6 && fields[5].size() >= 6) readAllianceLevel(player, fields[5]);
    reply.screens.set("retData", fields[3]);
    player.m_C_PlayerUnionInfo.m_iChallengingTimes = readNumber(fields[0]);
    readSections(reply, fields[2], {RecordSection::Commander});
    int fight = GameFightOne::sharedGameFightOne()->getUnionFight(fields[4], readNumber(fields[1]),
                                                                  reply.asked.m_iTransArg1);
    // There is no return here: the items below are used up even when the fight could not be read.
    if (fight != 0) reply.unreadable();
    // The items that the fleet took along: 1 the first, 2 the second, 3 both.
    int used = reply.asked.m_iTransArg2;
    if (used == 1 || used == 3) player.playerPropInfo.addPropQuantity_By_PropID(2001, -1);
    if (used == 2 || used == 3) player.playerPropInfo.addPropQuantity_By_PropID(2002, -1);
}

// Ties each id to the function that reads its reply. E5 and E6 share one that tells them apart by
// reply.id; EA and EH share one that treats both alike. EJ has none, so its body is not read here.
constexpr ReplyRow kRows[] = {
    {"E1", ranking, Nothing},
    {"E2", forScreen<kSearchRow>, Nothing},
    {"E3", details, Nothing},
    {"E4", applied, Alliance},
    {"E5", foundedOrLeft, Alliance},
    {"E6", foundedOrLeft, Alliance},
    {"E7", forScreen<>, Nothing},
    {"E8", home, Nothing},
    {"E9", forScreen<>, Nothing},
    {"EA", memberChanged, Unseen},
    {"EB", donated, Alliance, kShowsMore},
    {"EC", forScreen<kStages>, Nothing},
    {"ED", boxOpened, Alliance, kShowsMore},
    {"EF", stageFought, Alliance, kShowsMore},
    {"EG", forScreen<>, Nothing},
    {"EH", memberChanged, Unseen},
    {"EI", forScreen<>, Unseen},
    {"EJ", nullptr, Unseen},
    {"EK", technologies, Nothing},
};

}  // namespace

// The table lasts as long as the program, so the span may be kept.
std::span<const ReplyRow> allianceReplies() { return kRows; }
