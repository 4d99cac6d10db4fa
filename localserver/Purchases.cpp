// Purchases.

#include <algorithm>

#include "game/tables/Products.h"
#include "localserver/Request.h"

namespace {

// The products of the channel end with their number. No channel tells this server of payments, so the
// crystals come with the order.
Answer order(Request& request) {
    const std::string_view id = request.text(5);
    // The number is in the last two characters: an id ending in "07" is product 7, row 6 of the
    // table. A shorter id gives 0, which the check below refuses as it does numbers past the end.
    const int number = id.size() < 2 ? 0 : readNumber(id.substr(id.size() - 2));
    if (number < 1 || number > static_cast<int>(std::size(kProducts))) return {"", "P2"};
    const Product& product = kProducts[number - 1];
    GamePlayerInfo& player = request.player;
    // The crystals bought so far, kept as text and held at 999,999.
    const int bought = std::min(readNumber(player.m_strVipValue) + product.crystals, 999'999);
    player.playerResourcesInfo.addDiamond(product.crystals);
    player.m_strVipValue = std::to_string(bought);
    // The level only rises: one already above what the total earns stays.
    player.setPlayerVipLevel(std::max(vipLevelOf(bought), player.getPlayerVipLevel()));
    // Only "0" turns into "1"; other values stay.
    if (player.m_strFirstRecharge == "0") player.m_strFirstRecharge = "1";
    request.realm.pushes.push_back({request.island.id, "9B",
                                    formatText("%s|%d|%d|%s", request.island.id, product.crystals,
                                               product.crystals, player.m_strVipLevel)});
    return {formatText("%s%d|%s|%d|%d", request.island.id, request.realm.now, id, product.crystals,
                       product.price)};
}

constexpr RequestRow kRequests[] = {{"P0", order}};

}  // namespace

std::span<const RequestRow> purchaseRequests() { return kRequests; }
