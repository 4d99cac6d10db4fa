// Gifts, notices and the player's options: ids "C1" to "CA".
#include <algorithm>

#include "engine/service/Store.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/HelperX.h"
#include "game/net/GameSysLoginInfo.h"
#include "game/net/GameSysMsgInfo.h"
#include "game/protocol/RecordSections.h"
#include "game/protocol/RequestChecks.h"
#include "game/rules/Prices.h"
#include "game/rules/Rewards.h"

namespace {

// Whether the newest notice has a higher version than the one that the player has read.
void markUnreadNotices(GameNoticeInfo& notices) {
    // Compared as numbers, because as text "10" would come before "9". Equal versions count as
    // read.
    notices.m_bNewNotice = readNumber(notices.m_strVersion) >
                           readNumber(GameSysLoginInfo::sharedGameSysLoginInfo()->m_strNoticeVer);
}

}  // namespace

// --- Requests

int GameSysLoginInfo::GiftC1(int kind) {
    if (int refused = requestRefusal()) return refused;
    // Used-up draws are reported before a lack of crystals. lotteryDrawn() may set the count to
    // the day's limit, and then this check stops the next attempt.
    if (drawsToday(player().playerGiftInfo, kind).areUsed()) {
        HelperX::gameCCLog("次数不足");
        return 2;
    }
    if (crystalRefusal(price::draw(kind))) {
        HelperX::gameCCLog("钻石不足,跳转到充值页面");
        return 3;
    }
    // The kind is kept because lotteryDrawn() needs it to know which count of draws to fill up.
    return sendRequest("C1", {playerId(), std::to_string(kind)}, keeping(kind));
}

int GameSysLoginInfo::GiftC2(int attack, int building, int energy, int stay, int resupply) {
    // The five values are joined without separators, so each must be a single digit: 1, 0, 1, 1, 0
    // becomes "10110". optionsSaved() reads five characters back.
    m_strOptionsToSave = formatText("%d%d%d%d%d", attack, building, energy, stay, resupply);
    return sendRequest("C2", {playerId(), m_strOptionsToSave}, keeping(m_strOptionsToSave));
}

int GameSysLoginInfo::GiftC3(const std::string& code) {
    // Codes shorter than 8 or longer than 10 characters are turned away without asking the server.
    if (code.size() < 8 || code.size() > 10) return 2;
    return sendRequest("C3", {playerId(), code, m_strChannelID});
}

int GameSysLoginInfo::GiftC4() { return sendRequest("C4", {playerId()}); }

int GameSysLoginInfo::GiftC5(int noticeType) {
    if (int refused = requestRefusal()) return refused;
    m_iNoticeType = noticeType;
    return sendRequest("C5", {playerId(), std::to_string(noticeType)});
}

int GameSysLoginInfo::GiftC6(int noticeType, const std::string& version) {
    if (int refused = requestRefusal()) return refused;
    // Only type 2 moves the mark of what has been read, and only forward: after version 12,
    // opening 11 leaves it at 12. This happens on asking, without waiting for the reply, and the
    // flush writes it out at once.
    if (noticeType == 2 && readNumber(m_strNoticeVer) < readNumber(version)) {
        m_strNoticeVer = version;
        store::setText("NoticeVer", version);
        store::flush();
        // Has to follow the change of m_strNoticeVer, which it reads for the comparison.
        markUnreadNotices(GamePlayerInfo::sharedGamePlayerInfo()->m_C_NoticeInfo);
    }
    return sendRequest("C6", {playerId(), std::to_string(noticeType), version}, keeping(noticeType, version));
}

int GameSysLoginInfo::GiftC7(const std::string& id) {
    // The id is kept so that noticeRewarded() can find the entry to take off the list.
    return sendRequest("C7", {playerId(), id}, keeping(id));
}

int GameSysLoginInfo::GiftC8(const std::string& value) { return sendRequest("C8", {playerId(), value}); }

int GameSysLoginInfo::GiftC9(int value) { return sendRequest("C9", {playerId(), std::to_string(value)}); }

int GameSysLoginInfo::GiftCA() { return sendRequest("CA", {playerId()}); }

// --- Replies

bool readNotices(GamePlayerInfo& player, const std::vector<std::string>& fields) {
    // Places of the fields in the split reply. The last name is their count, 5, and serves as the
    // least size accepted.
    enum { Version, Rewards, Type, Unused, List, Fields };
    using Reader = int (GameNoticeInfo::*)(std::string_view);
    // Ordered by notice type, which starts at 1: type 1 uses the first reader and type 3 the last.
    // A new type needs an entry here and a wider range test below.
    static constexpr Reader kReaders[] = {&GameNoticeInfo::getActivityFromNetString,
                                          &GameNoticeInfo::getNoticeFromNetString,
                                          &GameNoticeInfo::getPodiumFromNetString};
    if (fields.size() < Fields) return false;
    GameNoticeInfo& notices = player.m_C_NoticeInfo;
    // The version must be stored before markUnreadNotices() runs, as that compares it with the one
    // already read.
    notices.m_strVersion = fields[Version];
    markUnreadNotices(notices);
    notices.m_iRewardCount = readNumber(fields[Rewards]);
    const int type = readNumber(fields[Type]);
    HelperX::gameCCLog("NoticeType[%s]", fields[Type]);
    // Protects the lookup in kReaders. Version and reward count have been stored by now and stay
    // even when the type is refused.
    if (type < 1 || type > 3) return false;
    return (notices.*kReaders[type - 1])(fields[List]) == 0;
}

// The second field of an entry is compared with the id. The count goes down only when an entry was
// found, so an id that is no longer listed changes nothing.
void noticeRewardTaken(GamePlayerInfo& player, const std::string& noticeId) {
    GameNoticeInfo& notices = player.m_C_NoticeInfo;
    auto taken = std::find_if(notices.m_arrPodium.begin(), notices.m_arrPodium.end(),
                              [&](const auto& entry) { return entry[1] == noticeId; });
    if (taken == notices.m_arrPodium.end()) return;
    notices.m_arrPodium.erase(taken);
    --notices.m_iRewardCount;
}

// Raises the count of draws to the day's limit, so that the player's data agrees with a server
// that allows no more. A draw other than 1 or 2 changes nothing.
void drawsUsedUp(GamePlayerInfo& player, int draw) {
    GamePlayerGiftInfo& gifts = player.playerGiftInfo;
    const int most = drawsToday(gifts, draw).most;
    if (draw == 1) gifts.freeDraws = most;
    if (draw == 2) gifts.paidDraws = most;
}

namespace {

void lotteryDrawn(Reply& reply) {
    static constexpr DigitCode kCodes[] = {{'1', "A0"}, {'2', "37"}, {'3', "12"}};
    // Stands before the digit is judged, because '2' is a refusal and the function returns on the
    // next line.
    if (reply.body.starts_with('2')) drawsUsedUp(reply.player, reply.asked.m_iTransArg1);
    if (!acceptResultDigit(reply, kCodes)) return;
    constexpr std::size_t kPrize = 5;  // the digit and what the lottery shows
    if (reply.body.size() < kPrize) return reply.unreadable();
    // Takes up after the first five characters and reads gifts and items; what is left over is the
    // ship record read below.
    auto ships = readSections(reply, std::string_view(reply.body).substr(kPrize),
                              {RecordSection::Gifts, RecordSection::Items});
    if (!ships) return;
    if (reply.player.playerShipInfo.getShipInfoFromNetString(*ships) != 0) reply.unreadable();
    // Splits the whole body again, since crystals may follow behind "||". Without that part there
    // is one piece and the crystals stay as they are.
    std::vector<std::string> parts = splitText(reply.body, "||");
    if (parts.size() == 2) readCrystals(reply, parts[1]);
}

void optionsSaved(Reply& reply) {
    constexpr std::size_t kOptions = 5;
    // The empty body is caught first, because taking text from position 1 of it would throw. The
    // one character skipped stands before the five options.
    if (reply.body.empty() || reply.player.m_C_PlayerConfigInfo.getConfigInfoFromNetString(
                                  std::string_view(reply.body).substr(1, kOptions)) != 0)
        reply.unreadable();
}

void giftCodeRedeemed(Reply& reply) {
    const Rewards rewards = rewardsOfCode(reply.body);
    if (rewards.empty()) return reply.unreadable();
    give(reply.player, rewards);
}

void firstRechargeRewarded(Reply& reply) {
    reply.player.m_strFirstRecharge = "9";
    // Nothing is read from the body; the reward comes from the game's own rules.
    give(reply.player, firstRechargeReward());
}

void noticeList(Reply& reply) {
    std::vector<std::string> fields = splitText(reply.body, "|");
    // Hands the screen the type field before the list is read, so the screen has it even if the
    // list turns out unreadable.
    if (fields.size() >= 5) reply.screens.set("retData", fields[2]);
    if (!readNotices(reply.player, fields)) reply.unreadable();
}

// The screen reads the notice itself.
void noticeDetail(Reply& reply) {
    std::vector<std::string> fields = splitText(reply.body, "|");
    int type = readNumber(fields[0]);
    // Type 2 needs at least four fields, while types 1, 3 and 4 need at least six. Other types
    // count as unreadable.
    bool isAnnouncement = type == 2 && fields.size() > 3;
    bool isOther = (type == 1 || type == 3 || type == 4) && fields.size() > 5;
    if (!isAnnouncement && !isOther) reply.unreadable();
}

void noticeRewarded(Reply& reply) {
    const Rewards rewards = rewardsOfNotice(reply.body);
    if (rewards.empty()) return reply.unreadable();
    give(reply.player, rewards);
    // The reply does not have to name the notice: its id was kept by GiftC7(). The entry leaves
    // the list only after a reward could be read.
    noticeRewardTaken(reply.player, reply.asked.m_strTransArg);
}

constexpr ReplyRow kRows[] = {
    {"C1", lotteryDrawn, Gift, kShowsMore},
    {"C2", optionsSaved, Nothing},
    {"C3", giftCodeRedeemed, Winnings, kShowsMore},
    {"C4", firstRechargeRewarded, Gift, kShowsMore},
    {"C5", noticeList, Nothing},
    {"C6", noticeDetail, Nothing},
    {"C7", noticeRewarded, Winnings, kShowsMore},
};

}  // namespace

std::span<const ReplyRow> giftReplies() { return kRows; }
