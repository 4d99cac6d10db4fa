// Every reply of a short connection comes through here: it is applied to the player, and the screens hear of
// it.

#include "game/Gameplayerinfo/GamePlayerArena.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/HelperX.h"
#include "game/core/NetMsgHead.h"
#include "game/core/Notifications.h"
#include "game/core/OneOf.h"
#include "game/net/GameSysLoginInfo.h"
#include "game/net/GameSysMsgInfo.h"
#include "game/net/transport/GameSysNotifyPool.h"
#include "game/protocol/Reply.h"
#include "game/rules/Refusals.h"

namespace {

using Ids = std::initializer_list<std::string_view>;  // empty: any
// Used twice: for refusals that the server sends as a code, and in finish() for those that a
// handler reads from the body.
const Ids kFleetIds = {"81", "82", "83", "84", "85"};

// --- Refused requests whose replies still tell something. `error` is what the screens get.

struct Refusal {
    // The members are references, so although a Refusal is handed over by value, what a handler
    // puts into `error` is in the dictionary that is posted afterwards.
    GameSysLoginInfo& facade;
    GamePlayerInfo& player;
    const std::string& code;
    const std::string& body;
    const RequestArguments& asked;
    Dict& error;

    void passOn(const std::string& text) {
        if (!text.empty()) error.set("retData", text);
    }
};

// The screens get the body even when it does not parse; the player's shop then stays as it was.
void limitedShop(Refusal& refusal) {
    refusal.passOn(refusal.body);
    readLimitedShop(refusal.player, refusal.body);
}

void bodyForScreen(Refusal& refusal) { refusal.passOn(refusal.body); }

// A body that cannot be read is merely logged. The refusal has its own code, and that is what the
// screens are told.
void wholeRecord(Refusal& refusal) {
    if (!refusal.body.empty() && !refusal.facade.applyPlayerRecord(refusal.body))
        HelperX::gameCCLog("a refusal brought an unreadable player record");
}

void loginRewardTaken(Refusal& refusal) {
    if (refusal.body.empty()) return;
    refusal.player.m_iAnnounceState = readNumber(refusal.body);
    refusal.player.playerGiftInfo.add_getPopularityCount();
}

void noDrawLeft(Refusal& refusal) { drawsUsedUp(refusal.player, refusal.asked.m_iTransArg1); }

// The table lets two codes through to here: "D1" sets "9" and "D2" sets "0".
void firstRecharge(Refusal& refusal) { refusal.player.m_strFirstRecharge = refusal.code == "D1" ? "9" : "0"; }

void notices(Refusal& refusal) { readNotices(refusal.player, splitText(refusal.body, "|")); }

void resources(Refusal& refusal) {
    if (!refusal.body.empty()) refusal.player.playerResourcesInfo.getResourcesInfoFromNetString(refusal.body);
}

void arenaState(Refusal& refusal) {
    if (!refusal.body.empty())
        GamePlayerArena::sharedGamePlayerArena()->getGamePlayerArenaFromString(refusal.body);
}

void arenaRewardTaken(Refusal&) { GamePlayerArena::sharedGamePlayerArena()->rewardWaiting = false; }
void noArenaReward(Refusal&) { GamePlayerArena::sharedGamePlayerArena()->hasReward = false; }

// The server knows of other fleets or ships than the player, who may try again at once.
void fetchFleets() { GameSysMsgInfo::sharedGameSysMsgInfo()->ask(jobId::fetchFleets); }

void fleetsAnew(Refusal&) { fetchFleets(); }

// The fleets are asked for before the body is looked at, as the code alone calls for it and the
// body may be empty. The body holds the items, the alliance record and the challenge, and a
// challenge that is too short is kept from the screens.
void eliteFight(Refusal& refusal) {
    constexpr std::size_t kShortestChallenge = 380;
    if (refusal.code == refusal::kShips) fetchFleets();
    const std::vector<std::string> fields = splitText(refusal.body, "|");
    if (fields.size() < 3) return;
    refusal.player.playerPropInfo.getPropInfoFromNetString(fields[0]);
    refusal.player.m_C_PlayerUnionInfo.getPlayerUnionInfoFromString(fields[1]);
    if (fields[2].size() >= kShortestChallenge) refusal.passOn(fields[2]);
}

// Here the alliance record comes first and the text for the screens second. Both are needed, or
// nothing is applied.
void eliteBox(Refusal& refusal) {
    const std::vector<std::string> fields = splitText(refusal.body, "|");
    if (fields.size() < 2) return;
    refusal.passOn(fields[1]);
    refusal.player.m_C_PlayerUnionInfo.getPlayerUnionInfoFromString(fields[0]);
}

// The first row that fits is the only one that counts.
struct RefusalRow {
    Ids ids, codes;
    void (*apply)(Refusal& refusal);
};
// Rows for certain requests and rows for certain codes are mixed, so their order matters. An "EF"
// refused with "13" does not get to eliteFight(), because the row for "13" stands before it. A new
// general row placed further up could take refusals away from those below.
const RefusalRow kRefusals[] = {
    {{"H2"}, {"H1", "H2"}, limitedShop},
    {{"EH"}, {"EA"}, bodyForScreen},
    {refusal::kTaskIds, refusal::kTaskCodes, wholeRecord},
    {{"BA"}, {"D1"}, loginRewardTaken},
    {{"C1"}, {"37"}, noDrawLeft},
    {{"C4"}, {"D1", "D2"}, firstRecharge},
    {{"C6", "C7"}, {"CK", "CL", "CM", "D1"}, notices},
    {refusal::kCheckPointIds, refusal::kCheckPointCodes, wholeRecord},
    {refusal::kProductionIds, refusal::kProductionCodes, wholeRecord},
    {{}, {"13"}, wholeRecord},
    {{}, {"01", "12"}, resources},
    {{}, {"G1", "G2"}, arenaState},
    {{}, {"G5"}, arenaRewardTaken},
    {{}, {"G6"}, noArenaReward},
    {{"G3"}, {"G7"}, arenaState},
    {{"G2"}, {refusal::kShips}, fleetsAnew},
    {kFleetIds, {}, fleetsAnew},
    {{"EF"}, {}, eliteFight},
    {{"ED"}, {}, eliteBox},
};

void applyRefusal(const std::string& id, Refusal refusal) {
    for (const RefusalRow& row : kRefusals) {
        // An empty list is skipped and so fits everything. If no row fits, the player is left
        // alone and the error goes out as it is.
        if (row.ids.size() && !isOneOf(id, row.ids)) continue;
        if (row.codes.size() && !isOneOf(refusal.code, row.codes)) continue;
        return row.apply(refusal);
    }
}

// --- Replies.

void finish(Reply& reply) {
    // From here on it makes no difference whether a record failed to parse or a handler set this
    // code itself, as acceptResultDigit() does.
    if (reply.ending == Reply::Ending::Unreadable) reply.code = NetFailure::unreadable;
    if (reply.code == NetFailure::unreadable && reply.facade.m_bInGame) {
        // Has to come before reply.error() below, which puts the background mark into what the
        // screens get. The mark can be set here but not taken away.
        reply.isInBackground |= reply.facade.takeOrderAsLost(reply.code);
        GameSysMsgInfo::sharedGameSysMsgInfo()->fetchAfterLoss(reply.id, reply.id != "80");
    }
    // Stands after the block for losses, so that a silent reply with an unreadable record still
    // has the player fetched.
    if (reply.ending == Reply::Ending::Silent) return;
    if (reply.code != "00") {
        // The server has refused the fleet through its result digit. An unreadable reply is left
        // out, since the loss has been dealt with above.
        if (isOneOf(reply.id, kFleetIds) && reply.code != NetFailure::unreadable) fetchFleets();
        return queueNotification(notification::mainError, reply.error(reply.code));
    }
    reply.facade.keepUnsaved();
    // Worked out before the screens are told, so that they find derived values that match the new
    // record.
    reply.player.Calculated_on_basic_data();
    queueNotification(notification::mainReply, reply.screens);
}

}  // namespace

// Goes through the families in turn, and the first row with the id wins. The answer is a
// reference, which is why the row for unknown ids is static. That row has no handler: such a reply
// changes nothing by itself but still goes through finish().
const ReplyRow& rowOf(std::string_view id) {
    static constexpr ReplyRow kNone{"", nullptr, Unseen};
    using Family = std::span<const ReplyRow> (*)();
    // A new family has to be added here, or its replies arrive without being applied.
    for (Family family : {userReplies, worldReplies, productionReplies, itemReplies, commanderReplies,
                          taskReplies, giftReplies, fleetReplies, mailReplies, allianceReplies, arenaReplies,
                          socialReplies, paymentReplies})
        for (const ReplyRow& row : family())
            if (row.id == id) return row;
    return kNone;
}

// Takes the reply in a fixed order: match it with the request that is out, then either treat the
// refusal or let the handler of its row apply it, and last let the follow-up run. Each way out
// passes the guard below.
void GameSysLoginInfo::netReturnNotifyToLogingScene(const Dict& screens) {
    // However it ends, the player's request that has waited for it follows.
    struct Next {
        // Runs at every return. As the first local it is destroyed last, so the next request goes
        // out after this reply has been dealt with completely.
        ~Next() { facade.sendNext(); }
        GameSysLoginInfo& facade;
    } next{*this};
    const std::string id = screens.get("_Net_TransType");
    const std::string code = NetMsgHead(screens.get("_Net_Ret_HeadContent")).result;
    const std::string& body = screens.get("_Net_Ret_BodyContent");
    GamePlayerInfo& player = *GamePlayerInfo::sharedGamePlayerInfo();

    // The reply belongs to another request than the one that is out. A login ends with "B1" on the
    // home scene. An order that can be taken as lost fails as unreadable. Otherwise the id of the
    // reply is adopted and the reply is applied as if it had been expected.
    if (id != m_strTransType) {
        HelperX::gameCCLog("网络返回交易类型[%s][%s]不匹配[%s]", m_strTransType, id, "B1");
        if (isLogin(m_strTransType))
            return queueNotification(notification::homeError, requestError(m_strTransType, "B1"));
        if (takeOrderAsLost(NetFailure::unreadable)) return requestFailed(NetFailure::unreadable);
        m_strTransType = id;
    }
    // Called before the code is looked at, so a refusal counts as an answer too.
    settingsAnswered(id);
    if (code != "00") {
        HelperX::gameCCLog("[%s][%s]", id, code);
        Dict error = requestError(id, code, *this, _isInBackground);
        if (code == "D6") {  // both scenes show the server's own words
            error.set("retData", body);
            queueNotification(notification::mainError, error);
            queueNotification(notification::homeError, error);
        } else {
            applyRefusal(id, {*this, player, code, body, *this, error});
        }
        // "C6" to a login leaves both the player and the prompts in place. With another code, "10"
        // and "11" clear the player and the prompts, while "20" clears the prompts alone.
        const bool hasNoRole = code == "C6";
        stepRefused(id);
        if (isOneOf(id, {"10", "11"}) && !hasNoRole) player.cleanSharedPlayerInfo();
        if (isOneOf(id, {"10", "11", "20"}) && !hasNoRole) forgetPrompts();
        // Comes after applyRefusal(), which may have added "retData" to the error.
        return postFailure(id, code, error);
    }

    // The reply keeps its own copy of the arguments. What was asked stays readable for the handler
    // and finish() even if a request made meanwhile changes those of the facade.
    Reply reply{.id = id,
                .body = body,
                .screens = screens,
                .asked = *this,
                .isInBackground = _isInBackground,
                .facade = *this,
                .player = player};
    addAsked(reply.screens, reply.asked);
    if (_isInBackground) reply.screens.set("_Net_InBackground", "1");
    HelperX::gameCCLog("nettranstype: %s", id);
    // Without a handler the reply is still finished: its code stays "00" and the screens hear that
    // it has come.
    if (auto* apply = rowOf(id).apply) apply(reply);
    finish(reply);
    followUp(id);  // whether the reply could be read or not
}
