// What the game holds after a tour through its views and all full screens: from the second one on it must not
// grow. A driver that draws with the processor has its textures in there too.
#include <GLES2/gl2.h>
#include <malloc.h>

#include "bench/GrownPort.h"
#include "bench/Measure.h"
#include "engine/base/Log.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameLoadingScene.h"
#include "game/UI/Main/MainMapLayer_all.h"
#include "game/UI/Shared/Subjects.h"

namespace {

constexpr ScreenRows (*kSubjects[])() = {
    mainScreens,   productionScreens, itemScreens,     commanderScreens,     taskScreens,
    fleetScreens,  campaignScreens,   worldScreens,    communicationScreens, mailScreens,
    noticeScreens, battleScreens,     allianceScreens, arenaScreens,         settingsScreens};

void wait(Window& window, float seconds) {
    for (float passed = 0; passed < seconds; passed += 1.0f / 60) {
        window.frame(1.0f / 60);
        glFinish();  // as a display would: frames that wait to be drawn are no growth
    }
}

int tour(Window& window, MainMapLayer_all& game) {
    int screens = 0;
    for (int view : {kMapPlanet, kMapWorld, kMapPort}) {
        game.MainMapRefresh(view);
        wait(window, 0.5f);
    }
    for (auto subject : kSubjects)
        for (const ScreenRow& row : subject()) {
            if (!row.place.tag || row.numbered) continue;
            Ref<Node> screen = game.openScreen(row.layout, {});
            wait(window, 0.5f);
            if (screen && screen->parent()) game.leaveScreen(screen.get());
            wait(window, 0.5f);
            ++screens;
        }
    return screens;
}

double heldMegabytes() {
    const struct mallinfo2 held = mallinfo2();
    return static_cast<double>(held.uordblks + held.hblkhd) / 1e6;
}

}  // namespace

int main() {
    constexpr int kTours = 5;
    auto window = openGameWindow();
    if (!window) return 1;
    makePlayer();
    Director::sharedDirector()->runScene(GameLoadingScene::scene(kGameSceneLogin, kGameSceneMainMap, {}));
    while (!gameScene()) wait(*window, 0.1f);
    wait(*window, 2);
    auto* game = dynamic_cast<MainMapLayer_all*>(gameScene());
    for (int i = 1; i <= kTours; ++i) {
        const int screens = tour(*window, *game);
        log::take();
        std::printf("after %d tours of %d screens: %.2f MB\n", i, screens, heldMegabytes());
    }
}
