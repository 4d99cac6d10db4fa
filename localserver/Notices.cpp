// Announcements, events and the prizes of the board.

#include "localserver/Notices.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/service/Files.h"
#include "game/rules/Rewards.h"
#include "localserver/Plain.h"
#include "localserver/Request.h"
#include "localserver/Tongue.h"

namespace {

enum Kind { Event = 1, News, Prize, Upcoming };  // as clients number them

constexpr std::string_view kExplanation =
    "# What the game announces: a line for each notice, its fields between tabs. The server reads it\n"
    "# anew whenever somebody asks.\n"
    "#   kind     news, event or prize\n"
    "#   number   of its own; news with a higher one than a player has read are new to him\n"
    "#   from     \"2026-12-24 18:00\", or \"18:00\" for an event of every day\n"
    "#   until    the same; only events need it\n"
    "#   title\n"
    "#   text     \\n begins a new line\n"
    "#   brings   of an event \"double loot\" or \"truce\"; of a prize, which everybody may take once,\n"
    "#            things like \"crystals 50, item 2021 5, ship 1 10\"\n";

struct Default {
    std::string_view kind, from, until;
    Words title, text;
    std::string_view brings;
};
constexpr Default kDefaults[] = {
    {"news",
     "",
     "",
     {"欢迎来到远海", "歡迎來到遠海", "Welcome to Farwater"},
     {"指挥官，欢迎您！\\n\\n您的海岛周围住着许多邻居：近处的还很弱小，越远越强大。侦察他们，攻打他们，或者给"
      "他们"
      "写信。",
      "指揮官，歡迎您！\\n\\n您的海島周圍住著許多鄰居：近處的還很弱小，越遠越強大。偵察他們，攻打他們，或者給"
      "他們"
      "寫信。",
      "Fair winds, commander!\\n\\nMany neighbours live around your island: weak ones near you, "
      "stronger ones further out. Scout them, attack them, or write them a letter."},
     ""},
    {"news",
     "",
     "",
     {"有奖励等您领取", "有獎勵等您領取", "Rewards are waiting"},
     {"点击右侧的桂冠图标，那里有为每位指挥官准备的礼物，每份只能领取一次。",
      "點擊右側的桂冠圖示，那裡有為每位指揮官準備的禮物，每份只能領取一次。",
      "Tap the laurel wreath at the right edge: it has gifts for every commander. You can take each of them "
      "once."},
     ""},
    {"event",
     "18:00",
     "22:00",
     {"寻宝时刻", "尋寶時刻", "Treasure hours"},
     {"每天18点到22点，在野岛上找到的物品都是双份。", "每天18點到22點，在野島上找到的物品都是雙份。",
      "Every day from 18:00 to 22:00, each item that you find on a wild island comes twice."},
     kDoubleLoot},
    {"event",
     "23:00",
     "08:00",
     {"夜间休战", "夜間休戰", "Night truce"},
     {"每天23点到次日8点，邻居们不会派舰队来攻打您。", "每天23點到次日8點，鄰居們不會派艦隊來攻打您。",
      "From 23:00 to 8:00 no neighbour sets sail against you."},
     kTruce},
    {"prize",
     "",
     "",
     {"欢迎礼物", "歡迎禮物", "A welcome gift"},
     {"祝您的第一次远航顺利！", "祝您的第一次遠航順利！", "For your first voyages. Fair winds!"},
     "crystals 50, item 2021 5, ship 1 5"},
};

struct Notice {
    std::string idText() const { return std::to_string(id); }

    Kind kind;
    int id;
    std::string from;     // as written
    long long start = 0;  // epoch seconds
    long long end = 0;
    std::string title;
    std::string text;
    std::string brings;
};

// --- The table.

std::string defaultTable(long long now) {
    const std::tm today = clock::localTime(now);
    const std::string date =
        formatText("%04d-%02d-%02d", today.tm_year + 1900, today.tm_mon + 1, today.tm_mday);
    std::string table(kExplanation);
    int id = 0;
    for (const Default& row : kDefaults)
        table +=
            joinText({std::string(row.kind), std::to_string(++id),
                      row.from.empty() ? date : std::string(row.from), std::string(row.until),
                      std::string(said(row.title)), std::string(said(row.text)), std::string(row.brings)},
                     "\t") +
            '\n';
    return table;
}

// "18:00" of the day that this time belongs to, or a date with or without a time of day.
long long timeOf(std::string_view text, long long now) {
    std::tm time = clock::localTime(now);
    if (const std::size_t dash = text.find('-'); dash != std::string_view::npos) {
        time.tm_year = readNumber(text) - 1900;
        time.tm_mon = readNumber(text.substr(dash + 1)) - 1;
        const std::size_t next = text.find('-', dash + 1);
        time.tm_mday = next == std::string_view::npos ? 1 : readNumber(text.substr(next + 1));
        const std::size_t blank = text.find(' ');
        text = blank == std::string_view::npos ? "" : text.substr(blank + 1);
    }
    const std::size_t colon = text.find(':');
    time.tm_hour = readNumber(text);
    time.tm_min = colon == std::string_view::npos ? 0 : readNumber(text.substr(colon + 1));
    time.tm_sec = 0;
    time.tm_isdst = -1;
    return std::mktime(&time);
}

// An event of every day is the one that runs, or the next one.
void setTimes(Notice& notice, std::string_view until, long long now) {
    constexpr long long kDay = 86'400;
    notice.start = timeOf(notice.from, now);
    notice.end = timeOf(until, now);
    if (notice.from.find('-') != std::string::npos) return;
    if (notice.end <= notice.start) notice.end += kDay;  // over midnight
    if (now < notice.end - kDay) notice.start -= kDay, notice.end -= kDay;
    if (now >= notice.end) notice.start += kDay, notice.end += kDay;
}

std::string textOf(const std::string& field) { return plain(joinText(splitText(field, "\\n"), "\n"), "|&#"); }

std::vector<Notice> notices(const Realm& realm) {
    const std::string path = realm.archive.folder() + "/notices.tsv";
    std::optional<std::string> table = files::readPath(path);
    if (!table) {
        table = defaultTable(realm.now);
        if (!files::replace(path, *table)) log::error("%s could not be written", path);
    }
    std::vector<Notice> read;
    for (const std::string& line : splitText(*table, "\n")) {
        std::vector<std::string> fields = splitText(line, "\t");
        if (line.starts_with('#') || fields.size() < 6) continue;
        fields.resize(7);
        const Kind kind = fields[0] == "event" ? Event : fields[0] == "prize" ? Prize : News;
        Notice notice{kind, readNumber(fields[1]), textOf(fields[2]), 0,
                      0,    textOf(fields[4]),     textOf(fields[5]), fields[6]};
        if (kind == Event) setTimes(notice, fields[3], realm.now);
        if (notice.start > realm.now) notice.kind = Upcoming;
        read.push_back(std::move(notice));
    }
    return read;
}

// --- Prizes: ten characters for each thing.

std::string giftsOf(const Notice& notice) {
    std::string gifts;
    for (const std::string& thing : splitText(notice.brings, ",")) {
        std::vector<std::string> words = splitText(thing, " ");
        std::erase(words, "");
        if (words.size() == 2 && words[0] == "crystals")
            gifts += "99999" + formatText("%05d", readNumber(words[1]));
        else if (words.size() == 3 && (words[0] == "item" || words[0] == "ship"))
            gifts += formatText("%d%04d%05d", words[0] == "ship", readNumber(words[1]), readNumber(words[2]));
    }
    return gifts;
}

bool isTaken(const Island& island, const Notice& notice) {
    const std::vector<std::string> taken = splitText(island.prizes, "|");
    return std::find(taken.begin(), taken.end(), notice.idText()) != taken.end();
}

// --- Requests.

// Upcoming events stand among the events.
std::string entryOf(const Notice& notice) {
    const std::string head = std::to_string(notice.kind) + '#' + notice.idText() + '#';
    if (notice.kind == News) return head + notice.from + '#' + notice.title;
    if (notice.kind == Prize) return head + notice.from + '#' + notice.title + '#' + giftsOf(notice) + "#0";
    return head + formatText("%d#%d#%s", notice.start, notice.end, notice.title);
}

std::string listOf(const Request& request, int kind) {
    int version = 0, waiting = 0;
    std::vector<std::string> entries;
    for (const Notice& notice : notices(request.realm)) {
        if (notice.kind == News) version = std::max(version, notice.id);
        const bool isOffered = notice.kind != Prize || !isTaken(request.island, notice);
        waiting += notice.kind == Prize && isOffered;
        if (isOffered && (notice.kind == Upcoming ? Event : notice.kind) == kind)
            entries.push_back(entryOf(notice));
    }
    return formatText("%d|%d|%d||%s", version, waiting, kind, joinText(entries, "&"));
}

Answer list(Request& request) { return {listOf(request, request.number(1))}; }

Answer content(Request& request) {
    for (const Notice& notice : notices(request.realm)) {
        if (notice.id != request.number(2)) continue;
        if (notice.kind == Prize)
            return {formatText("3|%d|%s|%s||%s", notice.id, notice.title, notice.text, giftsOf(notice))};
        return {formatText("%d|%s|%s|||", notice.kind, notice.title, notice.text)};
    }
    return {listOf(request, request.number(1)), refusal::kNoticesChanged};
}

Answer takePrize(Request& request) {
    for (const Notice& notice : notices(request.realm)) {
        if (notice.kind != Prize || notice.id != request.number(1)) continue;
        if (isTaken(request.island, notice)) return {listOf(request, Prize), refusal::kTaken};
        request.island.prizes += '|' + notice.idText();
        const std::string gifts = giftsOf(notice);
        give(request.player, rewardsOfNotice(gifts));
        return {gifts};
    }
    return {listOf(request, Prize), refusal::kOver};
}

constexpr RequestRow kRequests[] = {{"C5", list}, {"C6", content}, {"C7", takePrize}};

}  // namespace

std::span<const RequestRow> noticeRequests() { return kRequests; }

bool isOn(const Realm& realm, std::string_view effect) {
    const std::vector<Notice> all = notices(realm);
    return std::any_of(all.begin(), all.end(), [&](const Notice& notice) {
        return notice.kind == Event && notice.brings == effect && realm.now < notice.end;
    });
}
