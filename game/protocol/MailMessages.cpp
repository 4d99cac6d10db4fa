#include <algorithm>

#include "engine/base/Text.h"
#include "game/Gameplayerinfo/GameAlarmInfoDetail.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/Gameplayerinfo/MailListEntry.h"
#include "game/core/Notifications.h"
#include "game/net/GameSysLoginInfo.h"
#include "game/net/GameSysMsgInfo.h"
#include "game/net/transport/GameSysNotifyPool.h"
#include "game/protocol/Reply.h"

// Mail, battle and arena reports, rankings, and the alarms of attacks.

int GameSysLoginInfo::MailTopF1(int listType, int page) {
    return sendRequest("F1", {playerId(), std::to_string(listType), std::to_string(page)},
                       keeping(listType, page));
}

int GameSysLoginInfo::MailTopF2(int mailType, int page) {
    return sendRequest("F2", {playerId(), std::to_string(mailType), std::to_string(page)},
                       keeping(mailType, std::to_string(page)));
}

int GameSysLoginInfo::MailTopF3(const std::string& mailId, int mailType) {
    return sendRequest("F3", {playerId(), mailId}, keeping(mailType, mailId));
}

int GameSysLoginInfo::MailTopF4(const std::string& receiver, const std::string& title,
                                const std::string& text) {
    const std::string& sender = GamePlayerInfo::sharedGamePlayerInfo()->m_strNickName;
    const std::vector<std::string> fields = {playerId(), sender, receiver, title, text};
    return sendRequest("F4", fields, keeping(joinText(fields, "|")));
}

int GameSysLoginInfo::MailTopF5(const std::string& mailIds, int mailType) {
    return sendRequest("F5", {playerId(), std::to_string(mailType), mailIds}, keeping(mailType, mailIds));
}

namespace {

using Mail = std::vector<std::string>;

constexpr int kLetters = 1, kBattleReports = 2;

// The list of the type that was asked for; none for others.
GamePlayerInfo::Rows* mailList(Reply& reply) {
    switch (reply.asked.m_iTransArg1) {
        case kLetters:
            return &reply.player.m_arrMail;
        case kBattleReports:
            return &reply.player.m_arrReport;
        case 3:
            return &reply.player.m_arrSentMail;
        case 5:
            return &reply.player.m_arrArenaMail;
        default:
            return nullptr;
    }
}

bool hasUnread(const GamePlayerInfo::Rows& list) {
    return std::any_of(list.begin(), list.end(), [](const Mail& mail) {
        return mail.size() > MailListEntry::mailFlag && readNumber(mail[MailListEntry::mailFlag]) == 0;
    });
}

// Letters and battle reports have a mark each. The one whose list has not come keeps its own.
void markUnreadMail(const Reply& reply) {
    GamePlayerInfo& player = reply.player;
    if (reply.asked.m_iTransArg1 == kLetters) player.m_bUnreadMail = hasUnread(player.m_arrMail);
    if (reply.asked.m_iTransArg1 == kBattleReports) player.m_bUnreadReport = hasUnread(player.m_arrReport);
    player.m_bMailNotice = player.m_bUnreadMail || player.m_bUnreadReport;
}

bool hasId(const Mail& mail, const std::string& id) {
    return !mail.empty() && mail[MailListEntry::mailID] == id;
}

void rankingPage(Reply& reply) {
    reply.screens.set("retData", reply.body);
    reply.screens.set("retDataType", std::to_string(reply.asked.m_iTransArg1));
}

long long timeOf(const Mail& mail) { return readLong(mail[MailListEntry::mailTime]); }

// The newest first, whatever page it comes from.
void addMail(GamePlayerInfo::Rows& list, std::span<const std::string> entries) {
    for (const std::string& entry : entries) {
        Mail mail = splitText(entry, "|");
        if (mail.size() < MailListEntry::fields) continue;
        if (std::any_of(list.begin(), list.end(),
                        [&](const Mail& m) { return hasId(m, mail[MailListEntry::mailID]); }))
            continue;
        const auto older =
            std::find_if(list.begin(), list.end(), [&](const Mail& m) { return timeOf(m) < timeOf(mail); });
        list.insert(older, std::move(mail));
    }
}

// The first page holds the newest letters. What else is as new, the server no longer has: the reply to its
// deletion was lost. When the page knows none of the list, others lie between them, and all come anew.
void forgetMail(GamePlayerInfo::Rows& list, const GamePlayerInfo::Rows& page, int total) {
    auto isOnPage = [&](const Mail& mail) {
        return std::any_of(page.begin(), page.end(),
                           [&](const Mail& m) { return hasId(m, mail[MailListEntry::mailID]); });
    };
    const bool isAll = total <= static_cast<int>(page.size());
    if (page.empty() && !isAll) return;
    const bool hasGap = std::none_of(list.begin(), list.end(), isOnPage);
    std::erase_if(list, [&](const Mail& mail) {
        return !isOnPage(mail) && (isAll || hasGap || timeOf(mail) > timeOf(page.back()));
    });
}

void mailPage(Reply& reply) {
    if (reply.body.empty()) return;
    // The server's count, the entries, and a last separator with nothing behind it.
    std::vector<std::string> pieces = splitText(reply.body, "*");
    reply.screens.set("retData", pieces.front());
    if (GamePlayerInfo::Rows* list = mailList(reply); list && pieces.size() > 1) {
        const auto entries = std::span(pieces).subspan(1, pieces.size() - 2);
        GamePlayerInfo::Rows page;
        addMail(page, entries);
        if (reply.asked.m_strTransArg == "1") forgetMail(*list, page, readNumber(pieces.front()));
        addMail(*list, entries);
    }
    markUnreadMail(reply);
}

void mailText(Reply& reply) {
    constexpr std::size_t kFields = 5;  // kind, title, the other party, time, text
    if (splitText(reply.body, "|").size() < kFields) return reply.unreadable();
    reply.screens.set("retData", reply.body);
    GamePlayerInfo::Rows* list = mailList(reply);
    if (!list) return;
    for (Mail& mail : *list) {
        if (mail.size() <= MailListEntry::mailFlag || !hasId(mail, reply.asked.m_strTransArg)) continue;
        mail[MailListEntry::mailFlag] = "1";  // somebody else's, shown in the chat, stands in no list
        markUnreadMail(reply);
    }
}

void mailDeleted(Reply& reply) {
    const std::string& id = reply.asked.m_strTransArg;
    bool isEverything = id == "0";
    if (GamePlayerInfo::Rows* list = mailList(reply))
        std::erase_if(*list, [&](const Mail& mail) { return isEverything || hasId(mail, id); });
    if (isEverything && reply.asked.m_iTransArg1 == kBattleReports) {
        reply.player.m_arrScoutReport.clear();
        reply.facade.keepScoutReports();
    }
    markUnreadMail(reply);
}

// The server's time, then the attacks: two digits of count and a record for each.
bool readAlarms(Reply& reply) {
    constexpr std::size_t kTime = 10, kCount = 2;
    std::string_view body = reply.body;
    if (body.size() < kTime + kCount) return false;
    std::string_view alarms = body.substr(kTime);
    int count = readNumber(alarms.substr(0, kCount));
    if (count < 0 || alarms.size() != kCount + count * GameAlarmInfoDetail::kWidth) return false;
    return reply.player.m_C_AlarmInfo.getGameAlarmInfoFromNetString(alarms,
                                                                    readLong(body.substr(0, kTime))) == 0;
}

// Ends the chain that an alarm began, so the screens get the reply even after the error that it was
// unreadable.
void alarmList(Reply& reply) {
    if (!readAlarms(reply)) queueNotification(notification::mainError, reply.error(NetFailure::unreadable));
    GameSysMsgInfo::sharedGameSysMsgInfo()->deleteSysMsg(jobId::fetchAlarms);
    if (reply.asked.m_iTransArg1 == 2) reply.player.Calculated_on_basic_data();
    queueNotification(notification::mainReply, reply.screens);
    reply.ending = Reply::Ending::Silent;
}

const ReplyRow kRows[] = {
    {"F1", rankingPage, Nothing}, {"F2", mailPage, Nothing},    {"F3", mailText, Nothing},
    {"F4", nullptr, Unseen},      {"F5", mailDeleted, Nothing}, {"26", alarmList, Nothing},
};

}  // namespace

std::span<const ReplyRow> mailReplies() { return kRows; }
