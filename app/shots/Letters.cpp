#include "game/UI/Shared/Letters.h"
#include "app/shots/Walker.h"
#include "engine/widget/EditBox.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/UI/Shared/SceneTags.h"

namespace {

Node* mailBox() { return Walker::game()->getChildByTag(kTagMailBox); }
bool open(std::string_view layout) { return openScreen(layout) && Walker::settle(); }
bool close() { return Walker::tap(fromCorner({-32, -32})); }
bool openMailBox() { return facade().MailTopF2(1, 1) == kRequestSent && open("EmailLayer"); }
bool tapFirstEvent() { return Walker::tap(fromCorner({-320, -200})); }
bool tapFirstRow() { return Walker::tap(fromCorner({-320, -270})); }

// To himself, so that there is something to read.
bool writeToMyself() {
    writeLetter(player().m_strNickName, mailBox(), "Fair winds");
    return Walker::settle();
}

}  // namespace

// The mail box, what the server announces, and the reward board.
Chapter lettersChapter() {
    return {"letters",
            true,
            {
                {"mail", [] { return Walker::enterPort() && openMailBox(); }},
                {"mail-write", writeToMyself},
                {"mail-sent", [] { return Walker::tap("email_send_button") && Walker::tap("email_send"); }},
                {"mail-read", tapFirstRow},
                {"mail-reports", [] { return close() && Walker::tap("email_report"); }},
                {"news-gifts", [] { return close() && open("AnnouncementLayer") && Walker::settle(); }},
                {"news-event", tapFirstEvent},
                {"news", [] { return close() && Walker::tap("announcement_title"); }},
                {"reward-board",
                 [] {
                     return Walker::tap(fromCorner({-564, -42}));
                 }},
                {"reward",
                 [] {
                     return Walker::tap(fromCorner({-320, -200}));
                 }},
                {"reward-taken", [] { return Walker::tap("daily_scene_get"); }},
            }};
}
