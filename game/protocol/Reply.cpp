/*
 * Small readers that handlers of several families share: the result digit, the limited-time shop
 * and the crystals. They check the text before they change the player, so one that does not parse
 * leaves him as he was.
 */
#include "game/protocol/Reply.h"

#include "engine/base/Text.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/tables/Catalogue.h"

namespace {
// True for an empty text as well. That lets an empty shop through, while readCrystals() has to ask
// for emptiness itself.
bool isDigits(std::string_view text) { return text.find_first_not_of("0123456789") == text.npos; }
}  // namespace

bool acceptResultDigit(Reply& reply, std::span<const DigitCode> codes) {
    // An empty body gives a digit that stands for no code and so ends as unreadable.
    const char digit = reply.body.empty() ? '\0' : reply.body[0];
    if (digit == '0') return true;
    reply.code = NetFailure::unreadable;
    for (const DigitCode& row : codes)
        if (row.digit == digit) reply.code = row.code;
    return false;
}

// The first entry is a one-time offer: whoever has taken it sees the others only.
bool readLimitedShop(GamePlayerInfo& player, std::string_view entries) {
    constexpr std::size_t kEntry = 5, kItemId = 4;
    if (entries.size() % kEntry != 0 || !isDigits(entries)) return false;
    std::vector<std::string>* const tabs[] = {&player.m_arrShop2, &player.m_arrShop3, &player.m_arrShop4};
    player.m_arrShop1.clear();
    for (auto* tab : tabs) tab->clear();
    const bool offerTaken = player.m_c_PlayerConters.counter(GamePlayerConters::kOneTimeOffer) != '0';
    // For 15 characters and an offer that is taken, the loop starts at 5 and keeps the entries at
    // 5 and 10.
    for (std::size_t at = offerTaken ? kEntry : 0; at + kEntry <= entries.size(); at += kEntry) {
        const std::string entry(entries.substr(at, kEntry));
        player.m_arrShop1.push_back(entry);
        const int row = PropLib.row(readNumber(std::string_view(entry).substr(0, kItemId)));
        const int kind = PropLib.number(row, PropLib.kind);
        // Kinds 1 to 3 also go to the second to fourth list; others stand in the first one alone.
        if (kind >= 1 && kind <= 3) tabs[kind - 1]->push_back(entry);
    }
    return true;
}

bool readCrystals(Reply& reply, std::string_view number) {
    if (number.empty() || !isDigits(number)) {
        reply.unreadable();
        return false;
    }
    reply.player.playerResourcesInfo.setdiamondNumber(readNumber(number));
    return true;
}
