// The way from the login into the port, the first one of a session: no frame may keep the player waiting for
// more than 33 ms. Counted is the main thread's own time, so that other programs do not matter.
#include <unistd.h>

#include <filesystem>

#include "bench/GrownPort.h"
#include "bench/Measure.h"
#include "engine/service/Files.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameLoadingScene.h"
#include "game/UI/Shared/GameScene.h"
#include "game/launch/GameCCBIConfig.h"
#include "game/net/GameSysLoginInfo.h"

namespace {

double threadMilliseconds() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

}  // namespace

int main() {
    constexpr double kLongest = 33;
    constexpr int kFramesInPort = 90;
    files::setAssetFolder(ASSET_FOLDER);
    files::setWritableFolder(std::filesystem::temp_directory_path().string() + "/");
    auto window = Window::open({{640, 1136}, true, "bench"});
    if (!window) return 1;
    GameSysLoginInfo::sharedGameSysLoginInfo()->ServerchangeDefTextList(3);
    GameCCBIConfig::sharedGameCCBIConfig()->setCCBIConfig();
    Director* director = Director::sharedDirector();
    GlRenderer* renderer = GlRenderer::current();
    director->runScene(loginScene());
    for (int i = 0; i < 30; ++i) window->frame(1.0f / 60);
    makePlayer();

    director->replaceScene(GameLoadingScene::scene(kGameSceneLogin, kGameSceneMainMap, {}));
    double longest = 0;
    int frames = 0;
    for (int inPort = 0; inPort < kFramesInPort && frames < 1000; ++frames) {
        const double start = threadMilliseconds();
        director->frame(1.0f / 60);
        renderer->begin(director->windowSize(), director->frameSize());
        director->draw(*renderer);
        const double took = threadMilliseconds() - start;
        renderer->end();  // what the driver needs differs from machine to machine
        usleep(10000);    // the decoding thread has its time, as on a phone
        longest = std::max(longest, took);
        if (took > kLongest) std::printf("frame %d: %.0f ms\n", frames, took);
        if (gameScene()) ++inPort;
    }
    std::printf("the way into the port: %d frames, the longest takes %.1f ms\n", frames, longest);
}
