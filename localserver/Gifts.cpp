// Lottery, options, gift codes and announcements.

#include <sodium.h>

#include "localserver/Request.h"
#include "localserver/Tasks.h"

namespace {

constexpr int kMedal = GamePlayerPropInfo::kMedal;

// Kind 1 is the free draw of the day, 2 costs ten crystals, 3 fifty.
Answer draw(Request& request) {
    GamePlayerInfo& player = request.player;
    GamePlayerGiftInfo& gifts = player.playerGiftInfo;
    const int kind = request.number(1);
    if (kind < 1 || kind > 3) return {"1"};
    if ((kind == 1 && gifts.freeDraws > 0) || (kind == 2 && gifts.paidDraws > 4)) return {"2"};
    constexpr int kPrices[] = {0, 10, 50};
    if (player.playerResourcesInfo.subtractingDiamond(kPrices[kind - 1]) != 0) return {"3"};
    if (kind == 1) ++gifts.freeDraws;
    if (kind == 2) ++gifts.paidDraws;
    // A prize by its number on the wheel; its amount grows with the price.
    const int prize = 1 + static_cast<int>(randombytes_uniform(8));
    addItem(player, kMedal, kind * kind);
    return {formatText("0%02d%02d", kind, prize) + request.write().gifts() + request.write().items() +
            request.write().ships() + "||" + std::to_string(player.playerResourcesInfo.getdiamondNumber())};
}

Answer saveOptions(Request& request) {
    std::string options(request.text(1).substr(0, 5));
    if (request.player.m_C_PlayerConfigInfo.getConfigInfoFromNetString(options) != 0)
        return {"", refusal::kUnreadable};
    return {'0' + options};
}

// A welcome for whoever tries. Crystals are item 9999.
Answer redeemCode(Request& request) {
    if (request.text(1) != "FARWATER") return {"", "42"};
    request.player.playerResourcesInfo.addDiamond(100);
    addItem(request.player, kMedal, 5);
    return {"9999010020210005"};
}

Answer firstRecharge(Request& request) {
    GamePlayerInfo& player = request.player;
    if (player.m_strFirstRecharge != "1") return {"", player.m_strFirstRecharge == "9" ? "D1" : "D2"};
    player.m_strFirstRecharge = "9";
    addItem(player, 13, 1);
    addItem(player, 2022, 2);
    for (int ship : {24, 26}) player.playerShipInfo.addShipQuantity(ship, 2);
    return {};
}

// Version, rewards that wait, kind, a field that nobody reads, and the entries: id, title and time, in that
// order. Kinds are 1 activities, 2 announcements, 3 rewards.
Answer notices(Request& request) {
    const int kind = request.number(1);
    return {formatText("1|0|%d||%s", kind, kind == 2 ? "1#Farwater#1" : "")};
}

Answer notice(Request& request) {
    return request.number(1) == 2 ? Answer{"2|1|Farwater|Fair winds, commander!"} : Answer{"", "CM"};
}

constexpr RequestRow kRequests[] = {
    {"C1", draw},          {"C2", saveOptions}, {"C3", redeemCode},
    {"C4", firstRecharge}, {"C5", notices},     {"C6", notice},
};

}  // namespace

std::span<const RequestRow> giftRequests() { return kRequests; }
