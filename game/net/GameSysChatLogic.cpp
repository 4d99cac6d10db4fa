#include "game/net/GameSysChatLogic.h"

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

// What the server sends, how many fields it has at least, and whether no more.
struct PushForm {
    std::string_view id;
    std::size_t fields;
    bool exactly;
    bool hasBody;
};
constexpr PushForm kPushes[] = {
    {"92", kLineFields, true, true}, {"93", kLineFields, true, true}, {"94", 0, false, false},
    {"95", 0, false, true},          {"96", kLineFields, true, true}, {"97", 0, false, false},
    {"9B", 4, false, true},          {"9C", 6, false, true},          {"9D", 0, false, true},
};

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
    LongSocketThread* threads = LongSocketThread::sharedLongSocketThread();
    threads->LongthreadSend();
    threads->LongthreadRecv();
    m_iMsgID = 90;
    const std::string body = formatText("%s|%s|%s", player.m_strPlayerID, player.m_C_PlayerUnionInfo.get_UnionID(), "101");
    GameLongSocket::sharedGameLongSocket()->setsenddata(GameQenHelper::getSendNetMsgLong("101", m_iMsgID, body));
    threads->LongthreadStart();
}

void GameSysChatLogic::chatSysRestart() {
    chatSysClose();
    chatSysStart();
}

void GameSysChatLogic::chatSysClose() {
    HelperX::gameCCLog(true, "Long fail 90---------------------------------1");
    m_bNetBingState = false;
    GameLongSocket* socket = GameLongSocket::sharedGameLongSocket();
    if (socket->socket() <= 0) return;
    HelperX::gameCCLog(true, "GameLongSocket[%d]Close", socket->socket());
    socket->close();
}

// --- Lines of the player.

void GameSysChatLogic::chat_92_SendPrivateMsg(const Dict& line) {
    sendLine(92, line.get("_ChatPlayerID"), "3", kTextLine, line.get("_ChatContent"));
}

void GameSysChatLogic::chat_93_SendWorldMsg(const Dict& line) {
    sendLine(93, "", line.get("_ChatChannel"), kTextLine, line.get("_ChatContent"));
}

void GameSysChatLogic::chat_96_SendUnionMsg(const Dict& line) {
    sendLine(96, "", line.get("_ChatChannel"), kTextLine, line.get("_ChatContent"));
}

int GameSysChatLogic::chat_93_SendWorldMsg_Battle(const Dict& report) {
    return sendLine(93, "", report.get("_ChatChannel"), kReportLine, report.get("_ChatContent"));
}

int GameSysChatLogic::chat_96_SendUnionMsg_Battle(const Dict& report) {
    return sendLine(96, "", report.get("_ChatChannel"), kReportLine, report.get("_ChatContent"));
}

int GameSysChatLogic::sendLine(int id, const std::string& addressee, std::string_view channel, std::string_view kind,
                               const std::string& text) {
    if (!m_bNetBingState) {
        HelperX::gameCCLog(true, "Bing is not Success now");
        NotificationCentre::sharedNotificationCentre()->postNotification(notification::mainPromptNow,
                                                                         gameText("netretcode_Long"));
        return -1;
    }
    const GamePlayerInfo& player = *GamePlayerInfo::sharedGamePlayerInfo();
    const GamePlayerCommanderInfo& commander = player.playerCommanderInfo;
    std::string level = commander.getCommanderLevel();
    if (id != 92 && player.getPlayerVipLevel() > 0) level += formatText(" V%d", player.getPlayerVipLevel());
    m_iMsgID = id;
    const std::string message = joinText(
        {id == 92 ? addressee : player.m_strPlayerID, player.m_C_PlayerUnionInfo.get_UnionID(), "101",
         std::string(channel), std::string(kind), player.m_strNickName, player.m_strProfession, level,
         commander.getCommanderRank(), player.m_C_PlayerUnionInfo.get_UnionNickName(),
         zeroPadded(commander.maximumBattle, 7), formatText("%ld", clock::now()), text},
        "|");
    GameLongSocket::sharedGameLongSocket()->setsenddata(GameQenHelper::getSendNetMsgLong("101", m_iMsgID, message));
    LongSocketThread::sharedLongSocketThread()->unlocksend();
    return 0;
}

// --- What the connection brings.

void GameSysChatLogic::netConnectSuccess(const Payload&) { HelperX::gameCCLog(true, "Socket Long Connect Success"); }

void GameSysChatLogic::netReadFail(const Payload& code) {
    m_bNetBingState = false;
    HelperX::gameCCLog(true, "Long fail 90---------------------------------2");
    if (!m_bAutoConnect) return HelperX::gameCCLog(true, "_GameLongSocket_Close");
    HelperX::gameCCLog(true, "_GameLongSocket_Ret_Fail: [%s]", code.text());
    GameSysMsgInfo::sharedGameSysMsgInfo()->addSysMsg("90", "", "", 5);
}

void GameSysChatLogic::netReadSuccess(const Payload& payload) {
    const std::string& text = payload.text();
    HelperX::gameCCLog(true, "LongrecvString[%s]", text);
    const NetMsgHead head(text);
    if (text.size() < NetMsgHead::size || head.bodyLength < 0 ||
        text.size() - NetMsgHead::size < static_cast<std::size_t>(head.bodyLength))
        return;
    read({head.id, head.result, text.substr(NetMsgHead::size, head.bodyLength)});
}

void GameSysChatLogic::chat_90_ReadBinding() {
    HelperX::gameCCLog(true, "Long Bing 90 OK");
    m_bNetBingState = true;
}

void GameSysChatLogic::read(const Message& message) {
    GameSysLoginInfo* facade = GameSysLoginInfo::sharedGameSysLoginInfo();
    const bool accepted = message.result == "00";
    if (accepted && !m_bNetBingState && (message.id == "90" || message.id == "91")) return chat_90_ReadBinding();
    if (accepted && message.id == "98") return;  // the server is alive
    if (!accepted && message.id == "92") {       // the private line did not arrive
        facade->newMsgFromSoketLong("92", message.result);
        return;
    }
    for (const PushForm& form : kPushes) {
        if (!accepted || form.id != message.id) continue;
        const std::size_t fields = splitText(message.body, "|").size();
        if (form.exactly ? fields != form.fields : fields < form.fields) return;
        facade->newMsgFromSoketLong(message.id, form.hasBody ? message.body : "");
        return;
    }
    HelperX::gameCCLog(true, "socket Long unknown[%s][%s]", message.id, message.body);
}
