/*
 * Walks through all that an alliance offers, as a list of named steps that each answer whether
 * they succeeded. Only the first step enters the port. The others begin on the screen where the
 * one before them ended, so their order can't be changed, and a step often has to close what the
 * last one opened. Within a step the taps are joined by &&, so the first that fails ends it.
 */
#include "app/shots/Walker.h"
#include "engine/widget/EditBox.h"

namespace {

// Not all measured from the same place: kCornerClose and kFirstMember go through fromCorner, the
// other closes and kFirstGift through fromMiddle, while kGrowth and kElite are tapped as they
// stand.
constexpr Point kCornerClose{-33, -33}, kCardClose{246, 278}, kGiftsClose{246, 278}, kGiftClose{216, 188},
    kFirstMember{-340, -290}, kGrowth{112, 182}, kElite{320, 182}, kFirstGift{194, 156};

bool close() { return Walker::tap(fromCorner(kCornerClose)); }

// Each walk founds its own, in a world with those of others.
bool found() {
    // The last test makes sure that the second tap has opened a text field. Without it the insert
    // below would have no box to write to.
    if (!Walker::tap("alliance_list_scene_create") || !Walker::tap(fromCorner({-320, -518})) ||
        !EditBox::edited())
        return false;
    // The process number keeps names apart: 1234567 gives Owls234567. The remainder holds the name
    // to ten characters at most.
    EditBox::edited()->insert(formatText("Owls%d", getpid() % 1'000'000));
    return Walker::tap(fromCorner({-320, -694})) && Walker::tap("ok") && openScreen("AllianceSceneLayer") &&
           Walker::settle();
}

// Choosing the fighters and setting out is not enough: the step succeeds only if fight_won has a
// place on the screen, so a lost fight fails it.
bool attack() {
    return Walker::tap("alliance_challenge_fight") && Walker::tap("autoMaxPower") &&
           Walker::tap("attackGo") && Walker::placeOf("fight_won");
}

}  // namespace

// An alliance is found or founded, led, and given to.
Chapter allianceChapter() {
    return {
        "alliance",
        true,
        {
            {"alliances",
             [] { return Walker::enterPort() && openScreen("AllianceSceneLayer") && Walker::settle(); }},
            {"alliance-other", [] { return Walker::tap("alliance_list_check_info"); }},
            {"alliance-search",
             [] { return Walker::tap(fromMiddle(kCardClose)) && Walker::tap("alliance_list_scene_search"); }},
            {"alliance-founded", found},
            {"alliance-members", [] { return Walker::tap("alliance_scene_button_member"); }},
            {"alliance-member", [] { return Walker::tap(fromCorner(kFirstMember)); }},
            {"alliance-events",
             [] {
                 // A point of its own, ten less in y than kCardClose, so a change to that constant
                 // does not reach it.
                 return Walker::tap(fromMiddle({246, 268})) && Walker::tap("alliance_scene_button_other");
             }},
            {"alliance-texts",
             [] {
                 return Walker::tap("alliance_scene_button_info") && Walker::tap("alliance_scene_setting");
             }},
            {"alliance-technologies", [] { return close() && Walker::tap(kGrowth); }},
            {"alliance-gifts",
             [] {
                 return Walker::tap(fromCorner({-95, -201}));
             }},
            {"alliance-gift", [] { return Walker::tap(fromMiddle(kFirstGift)); }},
            {"elite",
             [] {
                 // Closed from the front to the back: the single gift, the list of gifts, then the
                 // screen. Only after that can kElite be tapped.
                 return Walker::tap(fromMiddle(kGiftClose)) && Walker::tap(fromMiddle(kGiftsClose)) &&
                        close() && Walker::tap(kElite);
             }},
            {"elite-stage",
             [] {
                 return Walker::tap("sample_boss_name_01", {0, 60});
             }},
            {"elite-won", attack},
            {"elite-box", [] { return Walker::tap("ok"); }},
        }};
}
