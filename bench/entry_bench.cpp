// The way from the login into the port and on to every big screen, each for the first time in a session: no frame may
// keep the player waiting for more than 33 ms. Counted is the main thread's own time, so that other programs do not
// matter.
#include <unistd.h>

#include "bench/GrownPort.h"
#include "bench/Measure.h"
#include "engine/base/Text.h"
#include "engine/input/TouchDispatcher.h"
#include "engine/widget/Control.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameLoadingScene.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Tags.h"
#include "game/UI/Main/MainMapLayer_all.h"
#include "game/UI/Shared/FightShow.h"
#include "game/UI/Shared/SceneTags.h"
#include "game/net/GameSysLoginInfo.h"

namespace {

constexpr double kLongest = 33;

// Frames until it answers true, and a second more. The first one begins with what opens it.
void watch(
    const char* name, const std::function<bool()>& isThere, void (*open)() = [] {}) {
    Director* director = Director::sharedDirector();
    GlRenderer* renderer = GlRenderer::current();
    double longest = 0;
    int frames = 0, tooLong = 0, before = -1;
    for (int left = 60; left > 0 && frames < 1000; ++frames) {
        const double start = threadMilliseconds();
        if (frames == 0) open();
        director->frame(1.0f / 60);
        renderer->begin(director->windowSize(), director->frameSize());
        director->draw(*renderer);
        const double took = threadMilliseconds() - start;
        renderer->end();  // what the driver needs differs from machine to machine
        usleep(10000);    // the decoding thread has its time, as on a phone
        longest = std::max(longest, took);
        tooLong += took > kLongest;
        if (!isThere()) continue;
        if (before < 0) before = frames;
        --left;
    }
    std::printf("%s: there after %.1f s, the longest of %d frames takes %.1f ms%s\n", name,
                static_cast<double>(before) / 60, frames, longest, tooLong ? ", TOO LONG" : "");
}

MainMapLayer_all* game() { return dynamic_cast<MainMapLayer_all*>(gameScene()); }

void tap(const char* handler) {
    const Node* button = Control::byTapName(*game(), handler);
    if (!button) return;
    const Point place = button->toWorldSpace({button->size().width / 2, button->size().height / 2});
    auto* touches = TouchDispatcher::sharedTouchDispatcher();
    touches->began(0, place);
    touches->ended(0, place);
}

void close() {
    if (Node* screen = game()->screenInFront()) game()->leaveScreen(screen);
}

void fight() {
    const std::string ships =
        "120" + std::string("00005030") + "00010030000150300000003000006030" + "00002030";
    const std::string none(58, '0');
    GameFightOne battle;
    battle.getPlayerFight("00001" + ships + none + ships + none, 1, "Wolf", "Shark");
    showFight(battle);
}

// From one to the next, as a player would.
const struct {
    const char* name;
    void (*open)();
} kScreens[] = {
    {"the port behind the news", close},
    {"the island", [] { game()->MainMapRefresh(kMapPlanet); }},
    {"the sea", [] { game()->MainMapRefresh(kMapWorld); }},
    {"the port again", [] { game()->enterPort(); }},
    {"the campaign", [] { tap("GuangqiaButton"); }},
    {"the port again", [] { game()->PointCloseButton(nullptr, 0); }},
    {"a fight", fight},
    {"another fight", [] { game()->removeChildByTag(kTagFight), fight(); }},
    {"the fleets", [] { game()->removeChildByTag(kTagFight), tap("JianduiButton"); }},
    {"the tasks", [] { close(), tap("RenwuButton"); }},
    {"the items", [] { close(), tap("WupinButton"); }},
    {"the rankings", [] { close(), openScreen("RankLayer"); }},
    {"the settings", [] { close(), openScreen("SyssetLayer"); }},
    {"the chat", [] { close(), openScreen("ChatLayer"); }},
};

}  // namespace

int main(int count, char** arguments) {
    auto window = openGameWindow();
    if (!window) return 1;
    Director* director = Director::sharedDirector();
    director->runScene(loginScene());
    window->frame(1.0f / 60);
    std::printf("from the launch to the first scene: %.0f ms\n", threadMilliseconds());
    watch("the first scene", [] { return true; });
    makePlayer();
    facade().m_iGuideStep = 98;  // the guide is over: the news opens

    director->replaceScene(GameLoadingScene::scene(kGameSceneLogin, kGameSceneMainMap, {}));
    watch("the way into the port", [] { return game() != nullptr; });
    for (const auto& [name, open] : kScreens) {
        watch(
            name, [] { return true; }, open);
        if (count > 1) window->saveFrame(formatText("%s/%s.png", arguments[1], name));  // to look at them
    }
}
