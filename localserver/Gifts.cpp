// Lottery, options, gift codes and announcements.

#include <sodium.h>

#include <algorithm>

#include "game/Gameplayerinfo/Rewards.h"
#include "localserver/Request.h"
#include "localserver/Tasks.h"

namespace {

// The wheel: an item or a ship, and how many of 10,000 draws stop there or before. The client knows the
// prizes by their place.
struct Prize {
    int id;
    int upTo;
};
constexpr Prize kWheel[] = {{501, 800},    {502, 1600},   {503, 2400},   {504, 3200},   {505, 4000},
                            {1005, 4800},  {2021, 5500},  {10002, 6000}, {10012, 6500}, {10022, 7000},
                            {10032, 7500}, {506, 7800},   {507, 8100},   {10003, 8400}, {10013, 8700},
                            {10023, 9000}, {10033, 9300}, {508, 9500},   {509, 9700},   {2001, 9800},
                            {2002, 9900},  {2022, 9950},  {13, 9970},    {1006, 9990},  {16, 10000}};
constexpr Prize kPaidWheel[] = {{501, 600},    {502, 1200},   {503, 1800},   {504, 2400},   {505, 3000},
                                {1005, 3600},  {2021, 4200},  {506, 4600},   {507, 5000},   {508, 5400},
                                {509, 5800},   {10003, 6200}, {10013, 6600}, {10023, 7000}, {10033, 7400},
                                {10002, 7700}, {10012, 8000}, {10022, 8300}, {10032, 8600}, {2001, 8800},
                                {2002, 9000},  {10004, 9170}, {10014, 9340}, {10024, 9510}, {10034, 9680},
                                {1006, 9800},  {2022, 9920},  {13, 9960},    {16, 9990},    {15, 10000}};
constexpr int kFirstShip = 10001;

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
    const std::span<const Prize> wheel = kind == 1 ? std::span<const Prize>(kWheel) : kPaidWheel;
    const int stop = static_cast<int>(randombytes_uniform(10'000));
    const auto prize =
        std::find_if(wheel.begin(), wheel.end(), [&](const Prize& each) { return stop < each.upTo; });
    if (prize->id < kFirstShip)
        addItem(player, prize->id, 1);
    else
        player.playerShipInfo.addShipQuantity_By_SID(prize->id, 1);
    return {formatText("0%d%03d", kind, prize - wheel.begin()) + request.write().gifts() +
            request.write().items() + request.write().ships() + "|" +
            std::to_string(player.playerResourcesInfo.getdiamondNumber())};
}

Answer saveOptions(Request& request) {
    std::string options(request.text(1).substr(0, 5));
    if (request.player.m_C_PlayerConfigInfo.getConfigInfoFromNetString(options) != 0)
        return {"", refusal::kUnreadable};
    return {'0' + options};
}

// A welcome for whoever tries. Crystals are item 9999.
Answer redeemCode(Request& request) {
    if (request.text(1) != "FARWATER") return {"", refusal::kCode};
    request.player.playerResourcesInfo.addDiamond(100);
    addItem(request.player, GamePlayerPropInfo::kMedal, 5);
    return {"9999010020210005"};
}

Answer firstRecharge(Request& request) {
    GamePlayerInfo& player = request.player;
    if (player.m_strFirstRecharge != "1") return {"", player.m_strFirstRecharge == "9" ? "D1" : "D2"};
    giveFirstRechargeReward(player);
    return {};
}

// Version, rewards that wait, kind, a field that nobody reads, and the entries. Kinds are 1 activities,
// 2 announcements, 3 rewards; an announcement has its kind, its version, its time and a title.
Answer notices(Request& request) {
    const int kind = request.number(1);
    return {formatText("1|0|%d||%s", kind, kind == 2 ? "2#1#2026#Farwater" : "")};
}

Answer notice(Request& request) {
    return request.number(1) == 2 ? Answer{"2|Farwater|Fair winds, commander!|"} : Answer{"", "CM"};
}

// Its notices have none.
Answer noticeReward(Request&) { return {"", "CL"}; }

constexpr RequestRow kRequests[] = {
    {"C1", draw},    {"C2", saveOptions}, {"C3", redeemCode},   {"C4", firstRecharge},
    {"C5", notices}, {"C6", notice},      {"C7", noticeReward},
};

}  // namespace

std::span<const RequestRow> giftRequests() { return kRequests; }
