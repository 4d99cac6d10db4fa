#include "game/net/GameSysChatLogic.h"

#include <utility>

#include "engine/base/Clock.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/core/GameQenHelper.h"
#include "game/core/HelperX.h"
#include "game/core/NetMsgHead.h"
#include "game/core/Notifications.h"
#include "game/core/RecordCutter.h"
#include "game/net/GameSysLoginInfo.h"
#include "game/net/GameSysMsgInfo.h"
#include "game/net/transport/GameLongSocket.h"
#include "game/net/transport/LongSocketThread.h"

namespace {

constexpr std::size_t kLineFields = 13;
constexpr const char *kTextLine = "1", *kReportLine = "2";

std::size_t fieldCount(const std::string& body) { return splitText(body, "|").size(); }

void passOn(std::string_view id, const std::string& body) {
    GameSysLoginInfo::sharedGameSysLoginInfo()->newMsgFromSoketLong(id, body);
}

}  // namespace

bool GameSysChatLogic::init() {
    auto* centre = NotificationCentre::sharedNotificationCentre();
    centre->addObserver(this, &GameSysChatLogic::netConnectSuccess, notification::longConnected);
    centre->addObserver(this, &GameSysChatLogic::netReadSuccess, notification::longMessage);
    centre->addObserver(this, &GameSysChatLogic::netReadFail, notification::longFailure);
    m_bNetBingState = false;
    setAutoConnect(true);
    return true;
}

void GameSysChatLogic::setAutoConnect(bool on) {
    m_bAutoConnect = on;
    GameLongSocket::sharedGameLongSocket()->setAutoConnect(on);
}

void GameSysChatLogic::chatSysStart() {
    const GamePlayerInfo& player = *GamePlayerInfo::sharedGamePlayerInfo();
    if (std::exchange(_speaker, player.m_strPlayerID) != player.m_strPlayerID) {
        drafts.clear();
        _unheard.clear();
    }
    m_bIsKicked = _isClosedHere = false;
    LongSocketThread* threads = LongSocketThread::sharedLongSocketThread();
    threads->LongthreadSend();
    threads->LongthreadRecv();
    m_iMsgID = 90;
    const std::string body =
        formatText("%s|%s|%s", player.m_strPlayerID, player.m_C_PlayerUnionInfo.get_UnionID(), "101");
    GameLongSocket::sharedGameLongSocket()->setsenddata(
        GameQenHelper::getSendNetMsgLong("101", m_iMsgID, body));
    threads->LongthreadStart();
}

void GameSysChatLogic::chatSysRestart() {
    chatSysClose();
    chatSysStart();
}

void GameSysChatLogic::chatSysClose() {
    HelperX::gameCCLog("Long fail 90---------------------------------1");
    m_bNetBingState = false;
    GameLongSocket* socket = GameLongSocket::sharedGameLongSocket();
    if (socket->socket() <= 0) return;
    HelperX::gameCCLog("GameLongSocket[%d]Close", socket->socket());
    socket->close();
    _isClosedHere = true;
}

// --- Lines of the player.

int GameSysChatLogic::chat_92_SendPrivateMsg(const Dict& line) {
    return say(92, 3, {line.get("_ChatContent"), line.get("_ChatPlayerID")});
}

int GameSysChatLogic::chat_93_SendWorldMsg(const Dict& line) {
    return say(93, readNumber(line.get("_ChatChannel")), {line.get("_ChatContent"), ""});
}

int GameSysChatLogic::chat_96_SendUnionMsg(const Dict& line) {
    return say(96, readNumber(line.get("_ChatChannel")),
               {line.get("_ChatContent"), player().m_C_PlayerUnionInfo.get_UnionID()});
}

int GameSysChatLogic::say(int id, int channel, const Draft& line) {
    const int result = sendLine(id, line.recipient, std::to_string(channel), kTextLine, line.text);
    if (result == 0) _unheard = {{channel, line}};
    return result;
}

void GameSysChatLogic::lineRefused() {
    if (_unheard.empty()) return;
    const std::string channel = std::to_string(_unheard.begin()->first);
    drafts.merge(std::exchange(_unheard, {}));
    NotificationCentre::sharedNotificationCentre()->postNotification(notification::chatDraft, channel);
}

int GameSysChatLogic::chat_93_SendWorldMsg_Battle(const Dict& report) {
    return sendLine(93, "", report.get("_ChatChannel"), kReportLine, report.get("_ChatContent"));
}

int GameSysChatLogic::chat_96_SendUnionMsg_Battle(const Dict& report) {
    return sendLine(96, "", report.get("_ChatChannel"), kReportLine, report.get("_ChatContent"));
}

int GameSysChatLogic::sendLine(int id, const std::string& addressee, std::string_view channel,
                               std::string_view kind, const std::string& text) {
    if (!m_bNetBingState) {
        HelperX::gameCCLog("Bing is not Success now");
        NotificationCentre::sharedNotificationCentre()->postNotification(notification::mainPromptNow,
                                                                         gameText("netretcode_Long"));
        return -1;
    }
    const GamePlayerInfo& player = *GamePlayerInfo::sharedGamePlayerInfo();
    const GamePlayerCommanderInfo& commander = player.playerCommanderInfo;
    std::string level = commander.getCommanderLevel();
    if (id != 92 && player.getPlayerVipLevel() > 0) level += formatText(" V%d", player.getPlayerVipLevel());
    m_iMsgID = id;
    const std::string message = messageBody(
        {id == 92 ? addressee : player.m_strPlayerID, player.m_C_PlayerUnionInfo.get_UnionID(), "101",
         std::string(channel), std::string(kind), player.m_strNickName, player.m_strProfession, level,
         commander.getCommanderRank(), player.m_C_PlayerUnionInfo.get_UnionNickName(),
         zeroPadded(commander.maximumBattle, 7), std::to_string(clock::now()), text});
    if (message.size() > NetMsgHead::longestBody) return kRequestTooLong;
    GameLongSocket::sharedGameLongSocket()->setsenddata(
        GameQenHelper::getSendNetMsgLong("101", m_iMsgID, message));
    LongSocketThread::sharedLongSocketThread()->unlocksend();
    return 0;
}

// --- What the connection brings.

void GameSysChatLogic::netConnectSuccess(const Payload&) {
    HelperX::gameCCLog("Socket Long Connect Success");
}

void GameSysChatLogic::netReadFail(const Payload& code) {
    m_bNetBingState = false;
    HelperX::gameCCLog("Long fail 90---------------------------------2");
    if (!_unheard.empty()) {
        NotificationCentre::sharedNotificationCentre()->postNotification(notification::mainPromptNow,
                                                                         gameText("chat_line_lost"));
        lineRefused();
    }
    if (!m_bAutoConnect) return HelperX::gameCCLog("_GameLongSocket_Close");
    HelperX::gameCCLog("_GameLongSocket_Ret_Fail: [%s]", code.text());
    // Whoever joins or leaves an alliance is tied anew at once: he would miss what its members say.
    const int pause = std::exchange(_isClosedHere, false) ? 0 : 5;
    GameSysMsgInfo::sharedGameSysMsgInfo()->addSysMsg(jobId::connectChatAnew, "", "", pause);
}

const GameSysChatLogic::Reader GameSysChatLogic::kReaders[] = {
    {"92", &GameSysChatLogic::chat_92_ReadPrivateMsg},
    {"93", &GameSysChatLogic::chat_93_ReadWorldOrUnionMsg},
    {"94", &GameSysChatLogic::chat_94_ReadNewMailAlart},
    {"95", &GameSysChatLogic::chat_95_ReadNewTaskAlert},
    {"96", &GameSysChatLogic::chat_96_ReadNavyTaskAlert},
    {"97", &GameSysChatLogic::chat_97_ReadKickOffLine},
    {"98", &GameSysChatLogic::chat_98_ReadServerHeartbeatSignal},
    {"9B", &GameSysChatLogic::chat_9B_Read_PayOrderBank},
    {"9C", &GameSysChatLogic::chat_9C_Read_SYSMsg},
    {"9D", &GameSysChatLogic::readStopTime},
};

void GameSysChatLogic::netReadSuccess(const Payload& payload) {
    const std::string& message = payload.text();
    HelperX::gameCCLog("Chat Logic Long start");
    // The log tells of heads alone: a line may be private.
    HelperX::gameCCLog("LongrecvString[%s]", message.substr(0, NetMsgHead::size));
    const NetMsgHead fields(message);
    if (message.size() < NetMsgHead::size || fields.bodyLength < 0 ||
        message.size() - NetMsgHead::size < static_cast<std::size_t>(fields.bodyLength))
        return;
    const std::string head = message.substr(0, NetMsgHead::size);
    const std::string body = message.substr(NetMsgHead::size, fields.bodyLength);
    const bool accepted = fields.result == "00";
    if (!m_bNetBingState && accepted && (fields.id == "90" || fields.id == "91")) {
        HelperX::gameCCLog("90 Send Receive OK");
        return chat_90_ReadBinding(head, body);
    }
    for (const Reader& reader : kReaders)
        if (reader.id == fields.id && (accepted || fields.id == "92"))
            return (this->*reader.read)(head, body);
    HelperX::gameCCLog("socket Long unknown[%s]", head);
}

void GameSysChatLogic::chat_90_ReadBinding(const std::string&, const std::string&) {
    HelperX::gameCCLog("Long Bing 90 OK");
    m_bNetBingState = true;
    // What the server has pushed until now is lost, so it is fetched. At once: the job that refreshes the player
    // waits until he has given no order for a while.
    if (facade().m_iFollowStep == kFollowNothing) facade().m_iFollowStep = kFollowAlarm;
    GameSysMsgInfo::sharedGameSysMsgInfo()->ask(jobId::fetchPlayer);
}

// A line that did not arrive comes back as its result alone.
void GameSysChatLogic::chat_92_ReadPrivateMsg(const std::string& head, const std::string& body) {
    const std::string result = NetMsgHead(head).result;
    if (result != "00")
        passOn("92", result);
    else
        lineArrived("92", body);
}

void GameSysChatLogic::lineArrived(std::string_view id, const std::string& body) {
    constexpr std::size_t kSpeaker = 5;
    const std::vector<std::string> fields = splitText(body, "|");
    if (fields.size() != kLineFields) return;
    if (fields[kSpeaker] == player().m_strNickName) _unheard.clear();
    passOn(id, body);
}

void GameSysChatLogic::chat_93_ReadWorldOrUnionMsg(const std::string&, const std::string& body) {
    lineArrived("93", body);
}

void GameSysChatLogic::chat_94_ReadNewMailAlart(const std::string&, const std::string&) { passOn("94", ""); }

void GameSysChatLogic::chat_95_ReadNewTaskAlert(const std::string&, const std::string& body) {
    passOn("95", body);
}

void GameSysChatLogic::chat_96_ReadNavyTaskAlert(const std::string&, const std::string& body) {
    lineArrived("96", body);
}

void GameSysChatLogic::chat_97_ReadKickOffLine(const std::string&, const std::string&) {
    HelperX::gameCCLog("踢下线交易");
    m_bIsKicked = true;
    passOn("97", "");
}

void GameSysChatLogic::chat_98_ReadServerHeartbeatSignal(const std::string&, const std::string&) {}

void GameSysChatLogic::chat_9B_Read_PayOrderBank(const std::string&, const std::string& body) {
    if (fieldCount(body) >= 4) passOn("9B", body);
}

void GameSysChatLogic::chat_9C_Read_SYSMsg(const std::string&, const std::string& body) {
    if (fieldCount(body) >= 6) passOn("9C", body);
}

void GameSysChatLogic::readStopTime(const std::string&, const std::string& body) { passOn("9D", body); }
