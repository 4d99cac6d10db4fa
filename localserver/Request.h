#pragma once

#include <algorithm>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Text.h"
#include "game/rules/Pages.h"
#include "game/rules/Refusals.h"
#include "localserver/PlayerRecordWriter.h"
#include "localserver/Realm.h"

// The body of a reply, and the result code of its head.
struct Answer {
    std::string body;
    std::string code = "00";
};

// One request while its handler works on it.
struct Request {
    std::string_view text(std::size_t field) const {
        return field < fields.size() ? std::string_view(fields[field]) : std::string_view();
    }
    int number(std::size_t field) const { return readNumber(text(field)); }
    PlayerRecordWriter write() const { return {player, true}; }
    int owned(int item) const { return player.playerPropInfo.getPropQuantity_By_PropID(item); }
    // False, and nothing taken, when the player has fewer.
    bool pay(int crystals) const { return player.playerResourcesInfo.subtractingDiamond(crystals) == 0; }
    // The client thought that there were enough, so it gets the resources as they are.
    Answer tooPoor(const char* code = refusal::kCrystals) const { return {write().resources(), code}; }

    std::vector<std::string> fields;  // of its body; the sender's id comes first
    Island& island;                   // the sender ...
    GamePlayerInfo& player;           // ... as he is now
    Realm& realm;
};

// One page of a list; behind the last one are empty ones.
struct Page {
    Page(int number, std::size_t rows)
        : first(std::min(std::size_t{kRowsOfPage} * (std::max(number, 1) - 1), rows)),
          end(std::min(first + kRowsOfPage, rows)) {}

    const std::size_t first, end;
};

// Requests are rows: id, handler. An id without a row is refused.
struct RequestRow {
    std::string_view id;
    Answer (*answer)(Request& request);
};
std::span<const RequestRow> userRequests();
std::span<const RequestRow> productionRequests();
std::span<const RequestRow> itemRequests();
std::span<const RequestRow> commanderRequests();
std::span<const RequestRow> taskRequests();
std::span<const RequestRow> giftRequests();
std::span<const RequestRow> fleetRequests();
std::span<const RequestRow> campaignRequests();
std::span<const RequestRow> alarmRequests();
std::span<const RequestRow> worldRequests();
std::span<const RequestRow> mailRequests();
std::span<const RequestRow> allianceRequests();
std::span<const RequestRow> memberRequests();
std::span<const RequestRow> donationRequests();
std::span<const RequestRow> eliteRequests();
std::span<const RequestRow> noticeRequests();
std::span<const RequestRow> arenaRequests();
std::span<const RequestRow> rankingRequests();
std::span<const RequestRow> purchaseRequests();

// A request from beginning to end: its sender enters, its handler answers, he leaves, and what concerns
// others reaches them.
Answer answerPlayer(Realm& realm, std::string_view id, std::vector<std::string> fields);

// Those that come before anybody is signed in.
struct DoorRow {
    std::string_view id;
    Answer (*answer)(Realm& realm, const std::vector<std::string>& fields);
};
std::span<const DoorRow> doorRequests();
