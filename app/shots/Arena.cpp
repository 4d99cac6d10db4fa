#include "app/shots/Walker.h"

namespace {

constexpr Point kCornerClose{-33, -33}, kRulesClose{264, 348}, kFirstOpponent{-104, -492};

bool openArena() {
    return Walker::enterPort() && openScreen("Arena_Layer") && Walker::settle() && Walker::tap("ok");
}
bool shows(std::string_view key) {
    return nodeWithWords(*Director::sharedDirector()->runningScene(), gameText(key));
}
// Other walks fight beside this one: whom it challenges may have another place by now.
bool fight() {
    for (int attempt = 0; attempt < 5; ++attempt) {
        if (!Walker::tap(fromCorner(kFirstOpponent)) || !Walker::tap("ok")) return false;
        if (!Walker::waitFor([] { return shows("fight_won") || shows("netretcode_G1"); })) return false;
        if (shows("fight_won")) return true;
        if (!Walker::tap("ok")) return false;
    }
    return false;
}

}  // namespace

// Formations fight for places; and the places of all players.
Chapter arenaChapter() {
    return {"arena",
            true,
            {
                {"arena-formation", openArena},
                {"arena-strongest", [] { return Walker::tap("autoMaxPower"); }},
                {"arena",
                 [] {
                     return Walker::tap("challenge_scene_save_setting") &&
                            Walker::tap("challenge_scene_opponent");
                 }},
                {"arena-rules", [] { return Walker::tap("arena_notice"); }},
                {"arena-won", [] { return Walker::tap(fromMiddle(kRulesClose)) && fight(); }},
                {"arena-rest", [] { return Walker::tap("ok"); }},
                {"arena-reports", [] { return Walker::tap("fight_content_challenged_info"); }},
                {"arena-ranking",
                 [] {
                     return Walker::tap(fromCorner(kCornerClose)) && Walker::tap("challenge_scene_rank_sort");
                 }},
                {"rankings",
                 [] {
                     return Walker::tap(fromCorner(kCornerClose)) && openScreen("RankLayer") &&
                            Walker::settle();
                 }},
                {"rankings-stars", [] { return Walker::tap("RankScene_star_num"); }},
            }};
}
