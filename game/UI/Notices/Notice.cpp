#include "game/UI/Notices/Notice.h"

#include <algorithm>

#include "game/GamePlatFun/GameProgressBar/GameProgressBar.h"
#include "game/Gameplayerinfo/ServerTime.h"
#include "game/core/GameBaseTextLoader.h"

std::vector<Notice> noticesOf(Notice::Type list) {
    const GameNoticeInfo& known = player().m_C_NoticeInfo;
    const GameNoticeInfo::Entries& entries = list == Notice::Activity       ? known.m_arrActivity
                                             : list == Notice::Announcement ? known.m_arrNotice
                                                                            : known.m_arrPodium;
    std::vector<Notice> notices;
    for (std::vector<std::string> fields : entries) {
        fields.resize(std::max<std::size_t>(fields.size(), 5));  // a short entry lacks texts
        Notice notice{.type = readNumber(fields[0]), .id = fields[1], .title = fields[3], .from = fields[2]};
        if (list == Notice::Activity) {
            notice.until = fields[3];
            notice.title = fields[4];
        }
        if (list == Notice::Prize) notice.gifts = fields[4];
        notices.push_back(std::move(notice));
    }
    return notices;
}

Rewards giftsOf(std::string_view gifts) {
    constexpr std::size_t kThing = 10;
    return gifts.size() % kThing == 0 ? rewardsOfNotice(gifts) : Rewards();
}

Span spanOf(const Notice& activity) {
    const long long now = serverNow(), start = readLong(activity.from), end = readLong(activity.until);
    if (now < start) return {Span::Before, start - now};
    if (now <= end) return {Span::Now, end - now};
    return {Span::After, 0};
}

void showSpan(const Notice& activity, Label& caption, Node& groove, bool countsToStart) {
    const Span span = spanOf(activity);
    const std::string_view kCaptions[] = {countsToStart ? "activity_expect_time" : "activity_expect",
                                          "activity_time_remaining_title", "activity_Over"};
    const std::string text = gameText(kCaptions[span.when]);
    if (caption.text() == text) return;
    caption.setText(text);
    groove.setVisible(false);
    groove.parent()->removeChildByTag(GameProgressBar::kTagCountdown);
    if (span.secondsLeft > 0 && (span.when == Span::Now || countsToStart))
        GameProgressBar::countDown(&groove, "ty_80.png", span.secondsLeft, span.secondsLeft);
}

void showServerTime(Label& place) {
    const std::tm now = clock::localTime(serverNow());
    place.setText(formatText("%s %04d-%02d-%02d %02d:%02d:%02d", gameText("server_time_title"),
                             now.tm_year + 1900, now.tm_mon + 1, now.tm_mday, now.tm_hour, now.tm_min,
                             now.tm_sec));
}
