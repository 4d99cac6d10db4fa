#include "app/shots/Walker.h"
#include "engine/base/Clock.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Popup.h"
#include "game/Gameplayerinfo/GameAlarmInfoDetail.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/UI/Shared/SceneTags.h"
#include "game/UI/World/WorldBg.h"
#include "game/core/RecordCutter.h"

namespace {

constexpr Point kViewButton{55, 75}, kMiddle{0, 0};

WorldBg* sea() { return Walker::game()->childByTag<WorldBg>(kTagWorldMap); }
// From the port over the island.
bool enterSea() {
    return Walker::enterPort() && Walker::tap(kViewButton) && Walker::tap(kViewButton) && sea()->isVisible();
}
void leave(int tag) { Walker::game()->removeChildByTag(tag); }
bool leaveScreen(int tag) {
    Node* screen = Walker::game()->getChildByTag(tag);
    if (screen) Walker::game()->leaveScreen(screen);
    return screen != nullptr;
}

// The nearest place of this kind that the view shows, in its middle then.
bool find(int kind) {
    for (const Ref<Node>& child : sea()->islands().children()) {
        auto* tile = dynamic_cast<IslandsNode*>(child.get());
        if (!tile || !tile->isVisible() || tile->place().kind != kind) continue;
        const int code = tile->place().placeCode;
        if (code == player().m_iWorldPosX * 1000 + player().m_iWorldPosY) continue;
        sea()->showCell(code / 1000, code % 1000);
        return true;
    }
    return false;
}

void attack(const char* name, int seconds) {
    GameAlarmInfo& alarms = player().m_C_AlarmInfo;
    alarms.entries += "00000000770000000000" +
                      formatText("%03d%03d%010d", player().m_iWorldPosX, player().m_iWorldPosY, seconds) +
                      nameSlot(name, 30);
    ++alarms.count;
    alarms.receiveTime = clock::now();
}

}  // namespace

// The sea map, and what one finds there.
Chapter seaChapter() {
    return {"sea",
            true,
            {
                {"sea", enterSea},
                {"neighbour",
                 [] { return find(GameWorldListOne::kPlayerIsland) && Walker::tap(fromMiddle(kMiddle)); }},
                {"scout-question", [] { return Walker::tap("city_info_scout"); }},
                {"scout-report", [] { return Walker::tap("confirm"); }},
                {"wild-land",
                 [] {
                     return leaveScreen(kTagScoutReport) && find(GameWorldListOne::kWildLand) &&
                            Walker::tap(fromMiddle(kMiddle));
                 }},
                {"keep-place",
                 [] {
                     return Walker::tap(fromMiddle({240, 96}));
                 }},
                {"places",
                 [] { return Walker::tap("collect_border_save") && Walker::tap("world_scene_collect"); }},
                {"own-island",
                 [] {
                     return leaveScreen(kTagBookmarks) && Walker::tap("world_scene_location") &&
                            Walker::tap(fromMiddle(kMiddle));
                 }},
                {"move-island",
                 [] {
                     leave(kTagTargetPopup);
                     player().m_C_PlayerShipInfoPK = {};  // with a fleet at sea the island stays
                     return find(GameWorldListOne::kSea) && Walker::tap(fromMiddle(kMiddle));
                 }},
                {"attacked",
                 [] {
                     leave(176);
                     attack("Captain Redbeard", 75);
                     attack("Alexandra.Constantinopolis", 4'000);
                     return openPopup("AttackedWarning.ccbi", Walker::game(), {.z = 14, .tag = 652}) !=
                            nullptr;
                 }},
            }};
}
