/*
 * Opens the chat of a new player, says something and waits until it is listed, then makes a friend
 * of somebody who has spoken, whispers to them and removes them again. The alliance's chat is
 * filled without a server: the player is put into an alliance here, and made-up lines go in
 * through the handler for messages. Places without a key or handler to look for are tapped by
 * their coordinates.
 */
#include <algorithm>

#include "app/shots/Walker.h"
#include "engine/widget/EditBox.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/net/GameSysLoginInfo.h"

namespace {

// The first three are places in the window as they stand. Those with a negative x are counted from
// the upper right corner, so that kCornerClose is (607, 1103) in a window of 640 by 1136;
// kCardClose is counted from the middle.
constexpr Point kStrip{290, 157}, kMessage{320, 100}, kName{270, 93}, kCornerClose{-33, -33},
    kCardClose{246, 178}, kFirstDelete{-48, -267};

// The tap has to open a box for editing first; if none is being edited after it, there is nowhere
// to put the words and the step fails.
bool type(Point box, std::string_view words) {
    if (!Walker::tap(box) || !EditBox::edited()) return false;
    EditBox::edited()->insert(words);
    return true;
}

// Entry 5 of a line is the speaker's name. neighbour() takes the last line, so it needs a list
// that isn't empty: the first step waits for that.
const GamePlayerInfo::Rows& lines() { return player().m_arrAllChat; }
// Neighbours have talked before anybody came.
std::string neighbour() { return lines().back()[5]; }
// Waits until some line bears the player's own name, and gives up when waitFor does, after 20
// seconds.
bool isHeard() {
    return Walker::waitFor([] {
        return std::any_of(lines().begin(), lines().end(),
                           [](const auto& line) { return line[5] == player().m_strNickName; });
    });
}

// A line that the server could send.
void hear(std::string_view id, std::string_view channel, std::string_view kind, std::string_view words) {
    facade().newMsgFromSoketLong(
        id, formatText("0000000000|A007|101|%s|%s|Alexandra.Constantinopolis|2|25 V9|04|06Sharks000000000000|"
                       "0001234|1800000000|%s",
                       channel, kind, words));
}

}  // namespace

// What is said, and by whom.
Chapter talkChapter() {
    return {
        "talk",
        false,
        {
            {"chat",
             [] {
                 return Walker::enterPort() && Walker::waitFor([] { return !lines().empty(); }) &&
                        Walker::tap(kStrip);
             }},
            {"chat-said",
             [] {
                 return type(kMessage, "Good evening, admirals! 家 😀") && Walker::tap("chat_send") &&
                        isHeard();
             }},
            {"chat-no-whispers", [] { return Walker::tap("chat_private"); }},
            {"friends-none",
             [] { return Walker::tap(fromCorner(kCornerClose)) && Walker::tap("SocialTTF"); }},
            {"player-card", [] { return type(kName, neighbour()) && Walker::tap("Social_look"); }},
            {"friends",
             [] { return Walker::tap("Social_Friends_Confirm") && Walker::tap(fromMiddle(kCardClose)); }},
            {"chat-whisper",
             [] { return Walker::tap("Social_card") && Walker::tap("player_message_info_whisper"); }},
            {"friend-leaves",
             [] { return Walker::tap(fromCorner(kCornerClose)) && Walker::tap(fromCorner(kFirstDelete)); }},
            {"chat-alliance",
             [] {
                 // The same two strings stand in the lines that hear() puts together, so the
                 // player and the speaker belong to one alliance. Joining comes before the lines
                 // are heard.
                 player().m_C_PlayerUnionInfo.Join_The_Union("A007", "06Sharks000000000000");
                 hear("96", "2", "1", "Who donates today? Two levels to go.");
                 hear("96", "2", "2", "77*I have won against Wilhelmina Constantinopolis at 302,306!");
                 hear("93", "5", "1", "The servers rest on Sunday from 4 to 5.");
                 return Walker::tap("cancel") && Walker::tap(fromCorner(kCornerClose)) && Walker::tap(kStrip);
             }},
        }};
}
