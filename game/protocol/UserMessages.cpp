// The account, the role and the player's own record.

#include "engine/service/Store.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/core/HelperX.h"
#include "game/core/Notifications.h"
#include "game/net/GameAndroidMsg.h"
#include "game/net/GameSysChatLogic.h"
#include "game/net/GameSysLoginInfo.h"
#include "game/net/GameSysMsgInfo.h"
#include "game/net/transport/GameLongSocket.h"
#include "game/net/transport/GameSysNotifyPool.h"
#include "game/protocol/Reply.h"
#include "game/rules/Rewards.h"

// --- Requests

namespace {

bool isSignedIn() { return GamePlayerInfo::sharedGamePlayerInfo()->isSignedIn(); }

}  // namespace

// Without a signed-in player nothing is sent and the answer is 0, so 0 alone doesn't tell that a
// reply will come.
int GameSysLoginInfo::UsergetPlayerinfo22(int mode) {
    if (int refused = requestRefusal()) return refused;
    if (!isSignedIn()) return 0;
    return sendRequest("22", {playerId(), m_strServerID}, keeping(mode));
}

int GameSysLoginInfo::UserGetMailAndFightFlag() { return isSignedIn() ? sendRequest("24", {playerId()}) : 0; }

int GameSysLoginInfo::UserSetGuideStep(int step) {
    return isSignedIn() ? sendRequest("25", {playerId(), std::to_string(step)}, keeping(step)) : 0;
}

// Unlike its neighbours that answer 0 without a signed-in player, this one leaves that question to
// sendRequest.
int GameSysLoginInfo::UserGetAlarm26(int mode) { return sendRequest("26", {playerId()}, keeping(mode)); }

int GameSysLoginInfo::UserCheckLine27() { return sendRequest("27", {playerId(), m_strServerID}); }

int GameSysLoginInfo::UserCheckComplete34() {
    return isSignedIn() ? sendRequest("34", {playerId(), m_strServerID}) : 0;
}

int GameSysLoginInfo::UserUpdateComplete36() {
    return isSignedIn() ? sendRequest("36", {playerId(), m_strServerID}) : 0;
}

// --- Replies

namespace {

constexpr int kLastGuideStep = 99;

// These replies go to their scene as they are: nothing that the player owns follows from them.
void postReply(Reply& reply, const char* scene) {
    // The scene gets the reply's screens here, and the ending is set to match. A handler that
    // calls this should have finished its changes to the player, as the scene is told of them by
    // it.
    queueNotification(scene, reply.screens);
    reply.ending = Reply::Ending::Silent;
}

void refuse(Reply& reply, const char* scene, const char* code) {
    queueNotification(scene, reply.error(code));
    reply.ending = Reply::Ending::Silent;
}

// Empty for a part that the body lacks.
const std::string& part(const std::vector<std::string>& parts, std::size_t index) {
    // Static, because a reference is returned. The reference to a real part is good only as long
    // as the caller's vector.
    static const std::string none;
    return index < parts.size() ? parts[index] : none;
}

void serverList(Reply& reply) {
    reply.facade.ServergetServerListBynetString(reply.body);
    reply.ending = Reply::Ending::Silent;
}

// The shop shows products ("2"), a notice ("1") or a notice and products behind it ("3").
void payList(Reply& reply) {
    GameSysLoginInfo& facade = reply.facade;
    const std::vector<std::string> fields = splitText(reply.body, "|");
    // Fields are the mode, the notice, the products and the address. An empty or absent address
    // leaves the earlier one in place, and the test also covers the access to fields[3].
    if (!part(fields, 3).empty()) facade.m_strDownloadURL = fields[3];
    if (fields.size() > 2) {
        // Mode "3" passes both tests, "1" only this one and "2" only the one for products. Mode
        // "2" ends the notice but leaves its old text.
        facade.m_bPayNoticeMode = fields[0] == "1" || fields[0] == "3";
        if (facade.m_bPayNoticeMode) facade.m_strPayNotice = fields[1];
        if (fields[0] == "2" || fields[0] == "3") facade.readProducts(fields[2]);
    }
    HelperX::gameCCLog("[%s]", reply.body);
    // Queued for the main scene here and for the home scene by postReply.
    queueNotification(notification::mainReply, reply.screens);
    postReply(reply, notification::homeReply);
}

// Writes what the facade holds, so callers set the name, password and type first. The password
// passes through store::protect, and the flush comes after the last value.
void storeLogin(const GameSysLoginInfo& facade) {
    store::setText("lastServerName", facade.m_szLastServerName);
    store::setText("playerLoginName", facade.m_szLoginName);
    store::setText("playerLoginPassword", store::protect(facade.m_szLoginPassword));
    store::setText("playerType", facade.m_szPlayerType);
    store::flush();
}

// An account has signed in; the role comes next.
void accountLogin(Reply& reply) {
    GameSysLoginInfo& facade = reply.facade;
    // "11" is the login with a password and "10" the guest's; they differ in the player type and
    // in the account that is remembered.
    const bool withPassword = reply.id == "11";
    facade.m_szLastServerName = facade.m_szServerName;
    facade.m_szServerType = "1";
    facade.m_szPlayerType = withPassword ? "1" : "0";
    // Name and password are taken from the request only when it was marked with 1; otherwise those
    // that the facade holds stay and are remembered again.
    if (withPassword && reply.asked.m_iTransArg2 == 1) {
        facade.m_szLoginName = reply.asked.m_strTransArg;
        facade.m_szLoginPassword = reply.asked.m_strTransArg2;
    }
    if (withPassword)
        facade.rememberAccount({facade.m_szServerName, facade.m_szLoginName, facade.m_szLoginPassword,
                                facade.m_strServerID, "1"});
    else
        facade.rememberAccount({facade.m_szServerName, gameText("gust"), "", facade.m_strServerID, "0"});
    store::setText("serverType", facade.m_szServerType);
    storeLogin(facade);
    facade.m_strTransArg2.clear();  // a password is kept no longer than it is needed

    // The body is the player's ID itself. One of 5 or 11 characters ends in "A2", though the
    // account has been stored by then.
    if (reply.body.size() < 6 || reply.body.size() > 10) return refuse(reply, notification::homeError, "A2");
    // The new ID is set after the cleaning of the former player's data and before the role's login
    // goes out.
    reply.player.cleanSharedPlayerInfo();
    facade.forgetPrompts();
    reply.player.m_strPlayerID = reply.body;
    reply.ending = Reply::Ending::Silent;
    // Only a busy connection is turned into an error here; other answers of the call are passed
    // over.
    if (facade.UserloginWithPlayerNo() == kRequestBusy)
        refuse(reply, notification::homeError, NetFailure::unreadable);
}

// Reads parts 2 and 3 without a test, so the caller must have made sure of four parts. It also
// needs the new player record applied, since membership is asked of it.
void followAlliance(Reply& reply, const std::vector<std::string>& parts) {
    constexpr std::size_t kSkillLevels = 60;
    GamePlayerInfo& player = reply.player;
    const bool isMember = player.m_C_PlayerUnionInfo.isInUnion();
    player.m_C_PlayerUnionInfo.m_iUnionLevel = isMember ? readNumber(parts[2]) : 0;
    // A member whose skill text has fewer than two characters is treated like a player without an
    // alliance: the level just read goes back to 0. Longer text is cut at 60 characters.
    if (isMember && parts[3].size() > 1)
        player.m_C_Union.setUnionSkillLevel(parts[3].substr(0, kSkillLevels));
    else
        player.m_C_PlayerUnionInfo.m_iUnionLevel = 0;
}

// The long connection is made when the game scene stands.
void pointAtChat(const GameSysLoginInfo& facade) {
    GameLongSocket* socket = GameLongSocket::sharedGameLongSocket();
    socket->setIP(facade.m_szServerIPLong);
    socket->setport(readNumber(facade.m_szServerPortLong));
    socket->settimeout(5, 50);
    socket->clearLastActivity();
}

void setPushTags(const GamePlayerInfo& player) {
    const std::string tags = formatText("%s,%s,GameVelmora|%s", player.m_strPlayerID,
                                        player.m_C_PlayerUnionInfo.get_UnionID(), player.m_strPlayerID);
    for (const char* line : {"SetAlias Start1", "SetAlias Start2"}) HelperX::gameCCLog(line);
    GameAndroidMsg::setPushTagsAndAlias(tags);
}

void roleLogin(Reply& reply) {
    const std::vector<std::string> parts = splitText(reply.body, "&");
    // The count is tested first, so a reply that is too short doesn't touch the player's record.
    if (parts.size() < 4 || !reply.facade.applyPlayerRecord(parts[0]))
        return refuse(reply, notification::homeError, NetFailure::unreadable);
    GamePlayerInfo& player = reply.player;
    // An empty part keeps the present step; a step of 120 becomes 99.
    if (!parts[1].empty()) reply.facade.m_iGuideStep = std::min(readNumber(parts[1]), kLastGuideStep);
    followAlliance(reply, parts);
    reply.facade.readScoutReports();
    // Only a plain "0" means unbound. A missing or empty part counts as bound.
    player.m_bInviterBound = part(parts, 4) != "0";
    if (parts.size() > 5) player.m_iAnnounceState = readNumber(parts[5]);
    player.m_bShortcutFlag = readNumber(part(parts, 6)) != 0;
    // Two characters or fewer count as no arena record and clear the earlier one.
    player.m_strArenaInfo = part(parts, 7).size() > 2 ? parts[7] : "";

    // Needs the record applied above, as the tags are built from the player's and the alliance's
    // ID.
    setPushTags(player);
    reply.facade.UsercleanOnlineMassage();
    reply.facade.UsermakeOnlineMassage();
    pointAtChat(reply.facade);
    postReply(reply, notification::homeReply);
}

// The body isn't read: the reward is added here by the fixed amount, as in accountBound.
void inviterBound(Reply& reply) {
    reply.player.m_bInviterBound = true;
    reply.player.playerResourcesInfo.addDiamond(kBindingReward);
    postReply(reply, notification::mainReply);
}

// Mails, battle reports and attacks that have come meanwhile.
void whatHasCome(Reply& reply) {
    // "2|0|1" sets the mail flag, clears the report flag, and sets the notice. Alarms are fetched
    // only if the known count isn't 1. With fewer than three counts, all three flags are cleared
    // and no alarms are asked for.
    const std::vector<std::string> counts = splitText(reply.body, "|");
    reply.player.m_bUnreadMail = counts.size() > 2 && readNumber(counts[0]) > 0;
    reply.player.m_bUnreadReport = counts.size() > 2 && readNumber(counts[1]) > 0;
    reply.player.m_bMailNotice = reply.player.m_bUnreadMail || reply.player.m_bUnreadReport;
    if (counts.size() > 2 && readNumber(counts[2]) != reply.player.m_C_AlarmInfo.count)
        GameSysMsgInfo::sharedGameSysMsgInfo()->ask(jobId::fetchAlarms);
    postReply(reply, notification::mainReply);
}

void playerRecord(Reply& reply) {
    // A copy, taken before the record is applied, because the comparison below needs the former
    // alliance.
    const std::string alliance = reply.player.m_C_PlayerUnionInfo.get_UnionID();
    if (!reply.facade.applyPlayerRecord(reply.body)) return reply.unreadable();
    // The chat connection is bound to the alliance, and its technologies come with its home.
    if (alliance != reply.player.m_C_PlayerUnionInfo.get_UnionID()) {
        reply.player.m_C_Union.cleanSharedUnionInfo();
        GameSysMsgInfo::sharedGameSysMsgInfo()->addSysMsg(jobId::fetchAlliance, "", "", 1);
        GameSysChatLogic::sharedGameSysChatLogic()->chatSysClose();
    }
    reply.facade.UsercleanOnlineMassage();
    reply.facade.UsermakeOnlineMassage();
    postReply(reply, notification::mainReply);
}

void accountBound(Reply& reply) {
    GameSysLoginInfo& facade = reply.facade;
    facade.m_szPlayerType = "1";
    // Name and password come from the request that was answered, not from the body. The facade's
    // spare copy of the password is then cleared.
    facade.m_szLoginName = reply.asked.m_strTransArg;
    facade.m_szLoginPassword = reply.asked.m_strTransArg2;
    facade.m_strTransArg2.clear();
    storeLogin(facade);
    reply.player.playerResourcesInfo.addDiamond(kBindingReward);
    postReply(reply, notification::mainReply);
}

void passwordChanged(Reply& reply) {
    // The new password travels in m_strTransArg here, not in m_strTransArg2 as with login and
    // binding, so that is the field to clear.
    reply.facade.m_szLoginPassword = reply.asked.m_strTransArg;
    reply.facade.m_strTransArg.clear();
    storeLogin(reply.facade);
    postReply(reply, notification::mainReply);
}

void buildingPlace(Reply& reply) {
    static constexpr DigitCode kCodes[] = {{'1', "12"}, {'2', "32"}};
    if (!acceptResultDigit(reply, kCodes)) return;
    // After the result digit comes one digit for the slots, then the crystals: "3250" there means
    // slots "3" and crystals from "250". Three characters are the least that holds all of them.
    if (reply.body.size() < 3 || reply.body[1] < '0' || reply.body[1] > '9') return reply.unreadable();
    if (!readCrystals(reply, std::string_view(reply.body).substr(2))) return;
    // Stores the digit as a character, not as a number, and only after the crystals could be read.
    reply.player.playerWorkingInfo.m_strBuildingSlots = reply.body[1];
    postReply(reply, notification::mainReply);
}

// Handlers shared by two ids tell them apart by reply.id where it matters. "25" and "27" have no
// handler, so nothing in their bodies is read here.
const ReplyRow kRows[] = {
    {"01", serverList, Nothing},        {"02", payList, Nothing},      {"10", accountLogin, Nothing},
    {"11", accountLogin, Nothing},      {"20", roleLogin, Nothing},    {"21", roleLogin, Nothing},
    {"14", inviterBound, MoreCrystals}, {"24", whatHasCome, Nothing},  {"25", nullptr, Nothing},
    {"22", playerRecord, Nothing},      {"12", accountBound, Nothing}, {"13", passwordChanged, Nothing},
    {"35", buildingPlace, Crystals},    {"27", nullptr, Nothing},
};

}  // namespace

std::span<const ReplyRow> userReplies() { return kRows; }
