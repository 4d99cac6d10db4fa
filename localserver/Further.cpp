// Purchases, and what this server does not play yet: alliances, rankings and the arena, whose answers
// are empty but valid.

#include <algorithm>

#include "game/tables/Products.h"
#include "localserver/Request.h"

namespace {

template <const char* body>
Answer plain(Request&) {
    return {body};
}

template <const char* code>
Answer refuse(Request&) {
    return {"", code};
}

// The products of the channel end with their number. No channel tells this server of payments, so the
// crystals come with the order.
Answer order(Request& request) {
    const std::string_view id = request.text(5);
    const int number = id.size() < 2 ? 0 : readNumber(id.substr(id.size() - 2));
    if (number < 1 || number > static_cast<int>(std::size(kProducts))) return {"", "P2"};
    const Product& product = kProducts[number - 1];
    GamePlayerInfo& player = request.player;
    const int bought = std::min(readNumber(player.m_strVipValue) + product.crystals, 999'999);
    player.playerResourcesInfo.addDiamond(product.crystals);
    player.m_strVipValue = std::to_string(bought);
    player.setPlayerVipLevel(std::max(vipLevelOf(bought), player.getPlayerVipLevel()));
    if (player.m_strFirstRecharge == "0") player.m_strFirstRecharge = "1";
    request.realm.pushes.push_back({request.island.id, "9B",
                                    formatText("%s|%d|%d|%s", request.island.id, product.crystals,
                                               product.crystals, player.m_strVipLevel)});
    return {formatText("%s%d|%s|%d|%d", request.island.id, request.realm.now, id, product.crystals,
                       product.price)};
}

Answer membership(Request& request) { return {request.write().membership()}; }

constexpr char kNoRows[] = "0|";
constexpr char kNoArena[] = "EEEE";  // the player has not set up his arena fleet
constexpr char kNothingFound[] = "E0";

constexpr RequestRow kRequests[] = {
    {"P0", order},
    {"E1", plain<kNoRows>},
    {"E2", refuse<kNothingFound>},
    {"E3", refuse<kNothingFound>},
    {"E4", membership},
    {"E5", refuse<kNothingFound>},
    {"E6", membership},
    {"E8", refuse<kNothingFound>},
    {"EB", refuse<kNothingFound>},
    {"EC", refuse<kNothingFound>},
    {"ED", refuse<kNothingFound>},
    {"EF", refuse<kNothingFound>},
    {"G1", plain<kNoArena>},
    {"G2", plain<kNoArena>},
    {"G3", refuse<kNothingFound>},
    {"G4", refuse<kNothingFound>},
    {"G5", refuse<kNothingFound>},
};

}  // namespace

std::span<const RequestRow> furtherRequests() { return kRequests; }
