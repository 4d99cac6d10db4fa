/*
 * Turns raw mail entries and scouts' records into MailLine values that the lists can show without
 * knowing the formats. Letters keep their own title, while battle and arena entries carry a code
 * from which a title is built. Scouts' records are parsed as a whole and also serve as their own
 * id. The wording for unread counts, which depends on whether pages are still to come, is made
 * here as well.
 */
#include "game/UI/Mail/MailLine.h"

#include "engine/base/Clock.h"
#include "game/Gameplayerinfo/GameWorldDetailedOne.h"
#include "game/Gameplayerinfo/GameWorldListOne.h"
#include "game/Gameplayerinfo/MailListEntry.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/core/RecordCutter.h"

namespace {

constexpr std::string_view kGameMaster = "GM";

std::string islandKind(int kind) { return gameText("world_island_" + std::to_string(kind)); }

// The code begins with a digit: attacked by a player, who is named, attacked one, or attacked a kind of
// island.
std::string reportTitle(std::string_view code) {
    constexpr std::size_t kNameless = 30;  // bytes, up to which the name is missing
    const std::string title = gameText("fight_content_fight_title");
    const int digit = readNumber(code.substr(0, 1));
    // These digits need no name, so they are handled before the length is checked. Digit 5 gives
    // island kind 3.
    if (digit >= 3 && digit <= 8) return title + gameText("email_figth_title1", islandKind(digit - 2));
    // An unknown digit, or a code of 30 bytes or fewer, leaves the plain title. From 31 bytes on,
    // the name is read from what follows the digit.
    if (digit < 1 || digit > 2 || code.size() <= kNameless) return title;
    return title +
           gameText(digit == 1 ? "email_figth_title2" : "email_figth_title1", nameFromSlot(code.substr(1)));
}

// Whether the player was challenged or has challenged, and the other one's name.
std::string arenaTitle(std::string_view code) {
    constexpr std::size_t kNameless = 30;
    const std::string title = gameText("fight_content_challenge_title");
    const int digit = readNumber(code.substr(0, 1));
    if (digit < 1 || digit > 2 || code.size() <= kNameless) return title;
    return title + gameText(digit == 1 ? "fight_content_challenged_by_player" : "fight_content_challenge_player",
                            nameFromSlot(code.substr(1)));
}

}  // namespace

MailLine mailLine(MailLine::Kind kind, const std::vector<std::string>& entry) {
    MailLine line{kind,
                  entry[MailListEntry::mailID],
                  entry[MailListEntry::mailTitle],
                  entry[MailListEntry::mailTo],
                  readLong(entry[MailListEntry::mailTime]),
                  readNumber(entry[MailListEntry::mailFlag]) == 0};
    // Letters leave here with the title as written. For the other kinds the title field is a code
    // that still has to be translated.
    if (kind != MailLine::Battle && kind != MailLine::Arena) {
        if (line.title.empty()) line.title = gameText("email_no_title");
        return line;
    }
    line.title = kind == MailLine::Arena ? arenaTitle(line.title) : reportTitle(line.title);
    if (line.party == kGameMaster) line.party = gameText("scout_content_system_email", "");
    return line;
}

std::string unreadWords(int unread, bool hasMore) {
    if (!hasMore) return gameText("email_unread_num", unread);
    // With pages still to come, none unread so far proves nothing, so the text stays empty instead
    // of saying 0.
    return unread > 0 ? gameText("email_unread_more", unread) : "";
}

MailLine scoutLine(const std::string& record) {
    constexpr char kOfPlayer = '0';  // the others are of mines
    GameWorldDetailedOne found;
    // The first character tells the kind of record and is cut off before parsing. The minimum
    // keeps an empty record from making substr throw.
    const std::string_view report = std::string_view(record).substr(std::min<std::size_t>(1, record.size()));
    if (record.starts_with(kOfPlayer))
        found.getGameWorldDetailedOneByAryPlayer(report);
    else
        found.getGameWorldDetailedOneByAryOre(report);
    const std::string place =
        found.kind == GameWorldListOne::kToldPlayerIsland ? nameFromSlot(found.name) : islandKind(found.kind);
    return {MailLine::Scout,
            record,
            gameText("scout_content_scout_title") + gameText("email_scout_title", place),
            gameText("scout_content_system_email", ""),
            found.reportTime,
            false};
}
