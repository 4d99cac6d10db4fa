// What the server sends by itself, applied to the player. Lines that the game adds to the chat come this way
// too.

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/service/Store.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/GameQenHelper.h"
#include "game/core/HelperX.h"
#include "game/core/Notifications.h"
#include "game/core/RecordCutter.h"
#include "game/net/GameSysChatLogic.h"
#include "game/net/GameSysLoginInfo.h"
#include "game/net/GameSysMsgInfo.h"
#include "game/net/transport/GameSysNotifyPool.h"

namespace {

using Fields = std::vector<std::string>;

std::string field(const Fields& fields, std::size_t index) {
    return index < fields.size() ? fields[index] : "";
}

// How many lines are kept, of all channels and of its own.
struct Channel {
    std::string_view id;
    GamePlayerInfo::Rows GamePlayerInfo::*lines;
    std::size_t allLines, ownLines;
};
const Channel kChannels[] = {{"92", &GamePlayerInfo::m_arrPrivateChat, 60, 20},
                             {"93", &GamePlayerInfo::m_arrWorldChat, 52, 31},
                             {"96", &GamePlayerInfo::m_arrUnionChat, 52, 21}};

void addLine(GamePlayerInfo::Rows& lines, const Fields& line, std::size_t limit) {
    lines.insert(lines.begin(), line);
    if (lines.size() > limit) lines.pop_back();
}

// Players speak in the channels 1 to 3; what the player himself has whispered is in 6.
bool isFromBlacklisted(const Fields& line) {
    const int channel = readNumber(field(line, 3));
    return channel >= 1 && channel <= 3 && player().checkBlackList(field(line, 5));
}

// A line that is there already is neither kept nor shown again.
void chatLine(const Channel& channel, const std::string& body) {
    GamePlayerInfo& player = *GamePlayerInfo::sharedGamePlayerInfo();
    GamePlayerInfo::Rows& lines = player.*channel.lines;
    const Fields line = splitText(body, "|");
    if (isFromBlacklisted(line) || std::find(lines.begin(), lines.end(), line) != lines.end()) return;
    addLine(player.m_arrAllChat, line, channel.allLines);
    addLine(lines, line, channel.ownLines);
    queueNotification(notification::mainReply,
                      Dict{{"_Net_TransType", std::string(channel.id)}, {"_Net_Ret_BodyContent", body}});
}

void crystalsBought(const std::string& body) {
    GamePlayerInfo& player = *GamePlayerInfo::sharedGamePlayerInfo();
    const Fields fields = splitText(body, "|");
    if (field(fields, 0) != player.m_strPlayerID) return;
    const int crystals = readNumber(field(fields, 1));
    if (crystals <= 0) return queueNotification(notification::mainError, requestError("9B", "P2"));
    player.playerResourcesInfo.addDiamond(crystals);
    player.m_strVipValue =
        std::to_string(boundedSum(readNumber(player.m_strVipValue), readNumber(field(fields, 2))));
    player.m_strVipLevel = field(fields, 3);
    if (player.m_strFirstRecharge == "0") player.m_strFirstRecharge = "1";
    player.Calculated_on_basic_data();  // queues grow with the VIP level
    queueNotification(notification::mainReply, Dict{{"_Net_TransType", "9B"}, {"_RetStr", body}});
}

bool isForPlayer(const Fields& fields) {
    const std::string& own = GamePlayerInfo::sharedGamePlayerInfo()->m_strPlayerID;
    if (field(fields, 0) == own) return true;
    HelperX::gameCCLog("a message for somebody else");
    return false;
}

// Whoever has been taken into an alliance, or sent away, is tied to the connection anew. What the player record
// has of it follows that; the technologies that help his ships come with the alliance's home.
void systemMessage(const std::string& body) {
    const Fields fields = splitText(body, "|");
    if (!isForPlayer(fields)) return;
    const bool isMembership =
        field(fields, 3) == "1" && field(fields, 2) == "1" && field(fields, 5).size() == 4;
    if (isMembership) {
        GamePlayerInfo& player = *GamePlayerInfo::sharedGamePlayerInfo();
        GamePlayerUnionInfo& membership = player.m_C_PlayerUnionInfo;
        if (field(fields, 5) != membership.get_UnionID()) {
            const GamePlayerUnionInfo before = membership;
            membership.Join_The_Union(field(fields, 5), before.get_UnionNickName());
            membership.keepCounts(before);
            player.Calculated_on_basic_data();
            for (const std::string_view news : {jobId::fetchAlliance, jobId::fetchPlayer})
                GameSysMsgInfo::sharedGameSysMsgInfo()->ask(news);
        }
        GameSysChatLogic::sharedGameSysChatLogic()->chatSysClose();
    }
    queueNotification(notification::mainReply, Dict{{"_Net_TransType", "9C"},
                                                    {"_RetStr", field(fields, 4)},
                                                    {"_Membership", isMembership ? "1" : ""}});
}

void chatStopped(GameSysLoginInfo& facade, const std::string& body) {
    const Fields fields = splitText(body, "|");
    if (!isForPlayer(fields)) return;
    GameSysChatLogic::sharedGameSysChatLogic()->lineRefused();
    facade.m_strStopTime = std::to_string(clock::now() + readNumber(field(fields, 1)));
    store::setText("stopTime", facade.m_strStopTime);
    store::flush();
    queueNotification(notification::mainReply, Dict{{"_Net_TransType", "9D"}, {"_RetStr", field(fields, 1)}});
}

// Without words it says that the player is not what he was: somebody has plundered him, or a new day begins.
void attackAlarm(GameSysLoginInfo& facade, const std::string& body) {
    constexpr std::size_t kShortestAlarm = 11;
    if (body.empty()) return facade.catchUp();
    HelperX::gameCCLog("消息为 [%s]", body);
    if (body.size() >= kShortestAlarm) queueNotification(notification::mainPromptNow, "alarm" + body);
    facade.fetchFleetsAndAlarms();
}

}  // namespace

int GameSysLoginInfo::newMsgFromSoketLong(std::string_view id, const std::string& body) {
    constexpr std::size_t kResultCode = 2;
    if (playerId().empty()) return 0;  // he has left meanwhile
    if (id == "92" && body.size() == kResultCode) {
        if (body == "C8" || body == "C9") addMsgByNo(0, "192" + body);
        GameSysChatLogic::sharedGameSysChatLogic()->lineRefused();
        return 0;
    }
    for (const Channel& channel : kChannels)
        if (channel.id == id) chatLine(channel, body);
    if (id == "94") {
        GamePlayerInfo::sharedGamePlayerInfo()->m_bMailNotice = true;
        GameSysMsgInfo::sharedGameSysMsgInfo()->ask(jobId::fetchNews);  // what it is
    }
    if (id == "97") GameSysChatLogic::sharedGameSysChatLogic()->setAutoConnect(false);
    if (id == "94" || id == "97")
        queueNotification(notification::mainReply, Dict{{"_Net_TransType", std::string(id)}});
    if (id == "95") attackAlarm(*this, body);
    if (id == "9B") crystalsBought(body);
    if (id == "9C") systemMessage(body);
    if (id == "9D") chatStopped(*this, body);
    return 0;
}
