#include "app/shots/Walker.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/UI/Campaign/PointsMap.h"
#include "game/UI/Shared/SceneTags.h"

namespace {

constexpr Point kAboveCaption{0, 53}, kCornerClose{-39, -39};

PointsMap* map() { return Walker::game()->childByTag<PointsMap>(kTagStageMap); }
bool openMap() { return Walker::enterPort() && Walker::tap("mainCheckPoint", kAboveCaption) && map(); }
// The sea comes with the finger.
bool pull(float way) { return Walker::drag({way < 0 ? 620.0f : 20.0f, 560}, {way, 0}), true; }

}  // namespace

// The islands of the campaign, and the check points of one of them.
Chapter campaignChapter() {
    return {"campaign",
            true,
            {
                {"campaign", openMap},
                {"campaign-begun", [] { return pull(590); }},
                {"campaign-far", [] { return pull(-590) && pull(-590) && pull(-90); }},
                {"campaign-island", [] { return pull(590) && pull(80) && Walker::tap("sea_7"); }},
                {"campaign-flight",
                 [] {
                     Walker::press({520, 300});
                     Walker::wait(0.45f);
                     return true;
                 },
                 false},
                {"campaign-island-won",
                 [] {
                     return Walker::settle() && Walker::tap(fromCorner(kCornerClose)) && Walker::tap("sea_5");
                 }},
                {"campaign-island-high",
                 [] {
                     return Walker::tap(fromCorner(kCornerClose)) && pull(590) && Walker::tap("sea_4") &&
                            pull(-590);
                 }},
                {"campaign-won",
                 [] {
                     GamePlayerInfo::sharedGamePlayerInfo()->playerCheckPoints.getCheckPointsFromStringNew(
                         std::string(256, '3'), 0);
                     map()->RefreshNodeAll();
                     return Walker::tap(fromCorner(kCornerClose));
                 }},
                {"campaign-won-far", [] { return pull(-590) && pull(-90); }},
                {"campaign-left", [] { return Walker::tap(fromCorner(kCornerClose)) && !map(); }},
            }};
}
