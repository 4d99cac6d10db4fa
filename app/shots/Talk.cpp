#include <algorithm>

#include "app/shots/Walker.h"
#include "engine/widget/EditBox.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"

namespace {

constexpr Point kStrip{290, 157}, kMessage{320, 100}, kName{270, 93}, kCornerClose{-33, -33},
    kCardClose{246, 178}, kFirstDelete{-48, -267};

bool type(Point box, std::string_view words) {
    if (!Walker::tap(box) || !EditBox::edited()) return false;
    EditBox::edited()->insert(words);
    return true;
}

const GamePlayerInfo::Rows& lines() { return player().m_arrAllChat; }
// Neighbours have talked before anybody came.
std::string neighbour() { return lines().back()[5]; }
bool isHeard() {
    return Walker::waitFor([] {
        return std::any_of(lines().begin(), lines().end(),
                           [](const auto& line) { return line[5] == player().m_strNickName; });
    });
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
        }};
}
