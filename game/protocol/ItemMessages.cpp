// Items that are used and bought: ids "63" to "65", "H1" and "H2".

#include "game/GameplayerOne/GamePlayerPropOne.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/HelperX.h"
#include "game/net/GameSysLoginInfo.h"
#include "game/protocol/RecordSections.h"
#include "game/protocol/RequestChecks.h"
#include "game/rules/Contents.h"
#include "game/rules/Prices.h"
#include "game/tables/ItemIds.h"

// --- Requests

namespace {

// Turns a position into the item found there, with its id, price and quantity owned. The requests
// "63" to "65" take positions but send ids.
GamePlayerPropOne itemAt(int position) {
    GamePlayerPropOne item;
    item.getOnepropInfobyIndex(position);
    return item;
}

}  // namespace

int GameSysLoginInfo::PropUse(int position) {
    const GamePlayerPropOne item = itemAt(position);
    if (item.owned < 1) return 3;
    // The id is kept for tellDrawn(), and the position goes along as third argument because
    // itemUsed() needs it to mark an emptied place.
    RequestArguments arguments = keeping(item.id, item.id);
    arguments.m_iTransArg3 = position;
    return sendRequest("63", {playerId(), std::to_string(item.id), m_strServerID}, arguments);
}

int GameSysLoginInfo::PropBuy(int position) {
    const GamePlayerPropOne item = itemAt(position);
    if (crystalRefusal(item.price)) return 3;
    // Refused once the limit is reached: with a limit of 99, a player who owns 98 may buy one more
    // and then no further.
    if (item.owned >= GamePlayerPropInfo::mostOf(item.id)) return 4;
    return sendRequest("64", {playerId(), std::to_string(item.id), m_strServerID}, keeping(item.id));
}

// Does not test how many may be owned, because the piece bought is used at once.
int GameSysLoginInfo::PropBuyAndUse(int position) {
    const GamePlayerPropOne item = itemAt(position);
    if (crystalRefusal(item.price)) return 3;
    return sendRequest("65", {playerId(), std::to_string(item.id), m_strServerID}, keeping(item.id, item.id));
}

int GameSysLoginInfo::PropShopListH1() { return sendRequest("H1", {playerId()}); }

int GameSysLoginInfo::PropBuyFromShopH2(int id, int discount) {
    if (int refused = requestRefusal()) return refused;
    // The discount serves only to work out the price here; the server is sent the id alone.
    if (crystalRefusal(price::offerOf(id, discount))) return 3;
    HelperX::gameCCLog("[%d]", id);
    return sendRequest("H2", {playerId(), std::to_string(id)}, keeping(id));
}

// --- Replies

namespace {

using enum RecordSection;

// Who has opened a chest hears what was drawn.
void tellDrawn(Reply& reply, const PlayerRecord& before) {
    // Finds what was drawn by comparing the player's data from before and after the reply, for
    // items whose contents yield one of several things.
    const Contents contents = contentsOf(reply.asked.m_iTransArg1);
    if (contents.isOneOfThem)
        reply.screens.set("retData", std::to_string(drawnPlace(contents, before, reply.player)));
}

// The bag takes the item away whose last piece is gone.
void itemUsed(Reply& reply) {
    // A copy, not a reference, taken before applySections() changes the player. Taken later, both
    // sides of the comparison would be equal.
    const PlayerRecord before = reply.player;
    if (!applySections(reply, {{'1', "23"}, {'2', "23"}}, {Items, Buffs, Resources})) return;
    tellDrawn(reply, before);
    GamePlayerPropInfo& items = reply.player.playerPropInfo;
    const int position = reply.asked.m_iTransArg3;
    // Looks at the quantity after the reply has been applied. With one piece used out of one, the
    // position is stored; with pieces left, 0 is stored.
    items.emptiedPosition =
        items.getPropQuantity_By_PropID(GamePlayerPropInfo::propIdAt(position)) == 0 ? position : 0;
    reply.facade.addMsgByNo(0, "16300");
}

void itemBought(Reply& reply) {
    applySections(reply, {{'1', "12"}, {'2', "12"}}, {Items, Resources}, "16400");
}

void itemBoughtAndUsed(Reply& reply) {
    const PlayerRecord before = reply.player;
    // A refused purchase changes no contents, so nothing is told as drawn.
    if (applySections(reply, {{'1', "12"}, {'2', "12"}}, {Items, Buffs, Resources}, "16500"))
        tellDrawn(reply, before);
}

void limitedShop(Reply& reply) {
    if (!readLimitedShop(reply.player, reply.body)) reply.unreadable();
}

void boughtInLimitedShop(Reply& reply) {
    itemBought(reply);
    // itemBought() returns nothing, so success is read again from the first digit. Without this
    // test a refused purchase would also end the offer.
    if (!reply.body.starts_with('0')) return;
    const int item = reply.asked.m_iTransArg1;
    HelperX::gameCCLog("[%d]", item);
    if (itemId::isOneTimePack(item))
        reply.player.m_c_PlayerConters.addContersByPos(GamePlayerConters::kOneTimeOffer);
    endOneTimeOffer(reply.player, item);
}

const ReplyRow kRows[] = {
    {"63", itemUsed, Item, kShowsMore},
    {"64", itemBought, Crystals},
    {"65", itemBoughtAndUsed, Crystals, kShowsMore},
    {"H1", limitedShop, Nothing},
    {"H2", boughtInLimitedShop, Crystals},
};

}  // namespace

void endOneTimeOffer(GamePlayerInfo& player, int item) {
    // Other items may stay on offer after a purchase, so for them the four lists are left alone.
    if (!itemId::isOneTimePack(item)) return;
    for (auto* offers : {&player.m_arrShop1, &player.m_arrShop2, &player.m_arrShop3, &player.m_arrShop4})
        std::erase_if(*offers,
                      [&](const std::string& offer) { return readNumber(offer.substr(0, 4)) == item; });
}

std::span<const ReplyRow> itemReplies() { return kRows; }
