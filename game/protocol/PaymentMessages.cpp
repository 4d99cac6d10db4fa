// Payments: id "P0".
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/GameChannelPayment_ChannelSDK.h"
#include "game/core/HelperX.h"
#include "game/core/Notifications.h"
#include "game/net/GameSysLoginInfo.h"
#include "game/net/transport/GameSysNotifyPool.h"
#include "game/protocol/Reply.h"

// An account id of ten characters or fewer orders nothing: the channel's login is started again,
// and the caller still gets kRequestSent, although no "P0" has gone out. The refusal is asked for
// first, so a request that could not be sent anyway does not bring up the login.
int GameSysLoginInfo::PayGetOrderTrace(const std::string& productId, int count) {
    if (int refused = requestRefusal()) return refused;
    std::string account = HelperX::getGameID();
    if (account.size() <= 10) {
        GameChannelPayment_ChannelSDK::sharedGameChannelPayment_ChannelSDK()->channelSDK_ReLogin();
        return kRequestSent;
    }
    return sendRequest(
        "P0", {playerId(), m_strChannelID, account, "", m_strServerID, productId, std::to_string(count)});
}

namespace {

// The server has opened an order: its id, the product's id, name and price. The channel SDK takes the money.
void ordered(Reply& reply) {
    std::vector<std::string> fields = splitText(reply.body, "|");
    if (fields.size() < 4) return reply.unreadable();
    // Set after the check of the fields, because unreadable() writes to the same ending. Silent
    // makes finish() post nothing further, so the reply has to be queued here, and it is queued
    // before the SDK is called.
    reply.ending = Reply::Ending::Silent;
    queueNotification(notification::mainReply, reply.screens);

    constexpr std::size_t kOrderWidth = 30;
    std::string order = fields[0];
    // A shorter id is filled up at its end: one of 20 characters gets ten zeros behind it. A
    // longer one stays whole.
    if (order.size() < kOrderWidth) order.resize(kOrderWidth, '0');
    const GamePlayerInfo& player = reply.player;
    GameChannelPayment_ChannelSDK::sharedGameChannelPayment_ChannelSDK()->channelSDK_PayProduct(
        {{"Product_Id", fields[1]},
         {"Product_Name", fields[2]},
         {"Product_Count", "1"},
         {"Product_Price", std::to_string(readNumber(fields[3]))},
         {"Role_Id", player.m_strPlayerID},
         {"Role_Name", player.m_strNickName},
         {"Role_Grade", player.playerCommanderInfo.getCommanderLevel()},
         {"Role_Balance", std::to_string(player.playerResourcesInfo.getdiamondNumber())},
         {"Server_Id", reply.facade.m_strServerID},
         {"EXT", order}});
}

constexpr ReplyRow kRows[] = {{"P0", ordered, Nothing}};

}  // namespace

std::span<const ReplyRow> paymentReplies() { return kRows; }
