#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Dict.h"
#include "game/Gameplayerinfo/OrderTraces.h"
#include "game/net/ServerReply.h"

class GameSysLoginInfo;

// One successful reply while its handler applies it.
struct Reply {
    enum class Ending {
        Normal,  // an error notification when a code was set, else everything derived is worked out anew and
                 // the screens get the dictionary
        Unreadable,  // a record did not parse: that becomes the code
        Silent,  // the handler has posted for itself; after an unreadable record the player is still fetched
    };

    std::string id;  // of the request that it answers
    std::string body;
    Dict screens;  // what the screens get; handlers add "retData", which is ServerReply::text, and its kin
    std::string code = "00";
    Ending ending = Ending::Normal;
    RequestArguments asked;
    bool isInBackground = false;

    GameSysLoginInfo& facade;
    GamePlayerInfo& player;

    void unreadable() { ending = Ending::Unreadable; }
    Dict error(std::string_view errorCode) const {
        return requestError(id, errorCode, asked, isInBackground);
    }
};

// Handlers are free functions, listed beside them in a table of their family:
//
//     const ReplyRow kRows[] = {{"80", fleetList, Nothing}, {"81", fleetSent, Energy}};
//     std::span<const ReplyRow> fleetReplies() { return kRows; }
//
// When the reply to an order is lost, the player's next record is searched for what the order leaves.
struct ReplyRow {
    std::string_view id;
    void (*apply)(Reply& reply);  // null: the screens hear that it has come, but not its text
    Trace leaves;                 // of the request
    bool showsMore = false;       // than any record: a fight, a prize
};
using enum Trace;
constexpr bool kShowsMore = true;

// A request that has no row leaves something unseen.
const ReplyRow& rowOf(std::string_view id);

std::span<const ReplyRow> userReplies();
std::span<const ReplyRow> worldReplies();
std::span<const ReplyRow> productionReplies();
std::span<const ReplyRow> itemReplies();
std::span<const ReplyRow> commanderReplies();
std::span<const ReplyRow> taskReplies();
std::span<const ReplyRow> giftReplies();
std::span<const ReplyRow> fleetReplies();
std::span<const ReplyRow> mailReplies();
std::span<const ReplyRow> allianceReplies();
std::span<const ReplyRow> arenaReplies();
std::span<const ReplyRow> socialReplies();
std::span<const ReplyRow> paymentReplies();

// The body of many replies begins with a result digit: "0" applies the rest, every other digit means a code,
// and one outside the table is unreadable.
struct DigitCode {
    char digit;
    std::string_view code;
};
// True when the digit is "0"; otherwise the reply has its code.
bool acceptResultDigit(Reply& reply, std::span<const DigitCode> codes);

// The limited-time shop, from a run of entries: four digits of item id, one of discount. A refused purchase
// brings it too. False when they do not parse: the shop stays as it was.
bool readLimitedShop(GamePlayerInfo& player, std::string_view entries);

// The one-time offer of the limited-time shop is over once its pack has been bought. Other items stay.
void endOneTimeOffer(GamePlayerInfo& player, int item);

// The lottery has no draw of this kind left today.
void drawsUsedUp(GamePlayerInfo& player, int draw);

// The notices of one type, from the fields between "|": the version of the newest one, the rewards that wait,
// the type, one that nobody reads, the list. A notice that is out of date brings them too. False when they do
// not parse.
bool readNotices(GamePlayerInfo& player, const std::vector<std::string>& fields);

// The list of prizes is shorter by the one of this notice.
void noticeRewardTaken(GamePlayerInfo& player, const std::string& noticeId);

// The crystals that the player has left. Without a number the reply is unreadable, and the answer is false.
bool readCrystals(Reply& reply, std::string_view number);
