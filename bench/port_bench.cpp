// The fullest screen of the game: the home port with its ships, jobs and bars, at rest and under a finger. It
// has 0.5 ms a frame outside the driver and 30 draw calls.
#include <filesystem>

#include "bench/Measure.h"
#include "engine/input/TouchDispatcher.h"
#include "engine/layout/Layout.h"
#include "engine/service/Files.h"
#include "game/GameCCBI/GameCCBIHelper.h"
#include "game/UI/Main/MainMapLayer_all.h"
#include "game/launch/GameCCBIConfig.h"
#include "game/net/GameSysLoginInfo.h"
#include "tests/support/SamplePlayer.h"

namespace {

int nodesIn(const Node* node) {
    int count = 1;
    for (const Ref<Node>& child : node->children()) count += nodesIn(child);
    return count;
}

void makePlayer() {
    auto* player = GamePlayerInfo::sharedGamePlayerInfo();
    static_cast<PlayerRecord&>(*player) = grownPlayer();
    GamePlayerBuildingInfo& buildings = player->playerBuildingInfo;
    for (int number = 1; number <= buildings.kBuildings; ++number) {
        buildings.setLevel(number, 12);
        buildings.setBuildingType(number, 3);
    }
    player->m_lParseTime = time(nullptr);
    for (int i = 0; i < 7; ++i) player->playerWorkingInfo.buildings[i] = {i + 1, 0, 3000};
    for (auto& line : player->playerWorkingInfo.shipLines) line[0] = {5, 10, 3000};
    player->m_strMsgBuffer.clear();
    player->Calculated_on_basic_data();
}

}  // namespace

int main() {
    files::setAssetFolder(ASSET_FOLDER);
    files::setWritableFolder(std::filesystem::temp_directory_path().string() + "/");
    auto window = Window::open({{640, 1136}, true, "bench"});
    if (!window) return 1;
    GameSysLoginInfo::sharedGameSysLoginInfo()->ServerchangeDefTextList(3);
    GameCCBIConfig::sharedGameCCBIConfig()->setCCBIConfig();
    makePlayer();

    auto scene = Scene::create();
    auto start = SteadyClock::now();
    Ref<Node> root =
        GameCCBIHelper::sharedGameCCBIHelper()->getCCBNodeWithCCBIFile("MainMapLayer_all.ccbi", scene.get());
    std::printf("the game scene: %d nodes in %.1f ms\n", nodesIn(root.get()),
                milliseconds(SteadyClock::now() - start));
    scene->addChild(root);
    Director::sharedDirector()->runScene(scene);

    printFrames(*window, "the port at rest");

    auto* touches = TouchDispatcher::sharedTouchDispatcher();
    const Point finger{320, 560};
    touches->began(0, finger);
    printFrames(*window, "the port under a finger", [&](int frame) {
        const float way = static_cast<float>(frame % 100 < 50 ? frame % 50 : 50 - frame % 50);
        touches->moved(0, finger + Point{way * 4, way * 6});
    });
    touches->ended(0, finger);
    static_cast<MainMapLayer_all*>(root.get())->MainMapRefresh(kMapPlanet);
    printFrames(*window, "the island at rest");
}
