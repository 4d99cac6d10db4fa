// What a player has after a played session, when every screen has been looked at: the home port with its
// ships, jobs and bars, the island, and a long list that rolls. A frame has 0.5 ms outside the driver and 30
// draw calls, and costs no more than SDL's own renderer takes for the same pictures.
#include <filesystem>

#include "bench/BesideSdl.h"
#include "bench/GrownPort.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/input/TouchDispatcher.h"
#include "engine/layout/Layout.h"
#include "engine/service/Files.h"
#include "engine/widget/ScrollView.h"
#include "game/GameCCBI/GameCCBIHelper.h"
#include "game/UI/Main/MainMapLayer_all.h"
#include "game/UI/Shared/SceneTags.h"
#include "game/launch/GameCCBIConfig.h"
#include "game/net/GameSysLoginInfo.h"
#include "game/net/transport/GameSysNotifyPool.h"

namespace {

int nodesIn(const Node* node) {
    int count = 1;
    for (const Ref<Node>& child : node->children()) count += nodesIn(child);
    return count;
}

// Every layout of the game, drawn once.
void playSession(Window& window) {
    for (const auto& entry :
         std::filesystem::recursive_directory_iterator(std::string(ASSET_FOLDER) + "/layouts")) {
        if (!entry.is_regular_file()) continue;
        auto scene = Scene::create();
        scene->addChild(loadLayout(entry.path().filename().string(), nullptr));
        Director::sharedDirector()->runScene(scene);
        for (int i = 0; i < 3; ++i) window.frame(1.0f / 60);
    }
}

// 200 rows with a picture, four texts and a button each.
Ref<Scene> longList() {
    constexpr int kRows = 200;
    constexpr float kHeight = 105;
    auto rows = Node::create();
    for (int i = 0; i < kRows; ++i) {
        auto row = NineSlice::create(i % 2 ? "row_plate.png" : "row_raised.png");
        row->setSize(600, kHeight - 5);
        row->setPosition(320, (static_cast<float>(kRows - i) - 0.5f) * kHeight);
        auto icon = Sprite::create(formatText("ship_icon_hang_mu_%d.png", i % 7 + 1));
        icon->setFit({84, 84});
        icon->setPosition(55, 50);
        row->addChild(icon);
        const std::string texts[] = {formatText("Aircraft carrier %d", i), formatText("%d", i * 31),
                                     "A flat deck with planes that reach every ship of the enemy"};
        for (int k = 0; k < 3; ++k) {
            auto label = Label::create(texts[k], "Helvetica", k == 2 ? 18 : 25);
            label->setAnchor(0, 0.5f);
            label->setPosition(k == 1 ? 380 : 110, k == 2 ? 30 : 72);
            row->addChild(label);
        }
        auto button = NineSlice::create("buttonblue_normal.png");
        button->setSize(120, 60);
        button->setPosition(530, 50);
        button->addChild(Label::create("Build", "Helvetica-Bold", 24));
        row->addChild(button);
        rows->addChild(row);
    }
    rows->setSize(640, kRows * kHeight);
    auto view = ScrollView::create();
    view->setViewSize({640, 900});
    view->setPosition(0, 100);
    view->setContainer(rows);
    view->setContentSize(rows->size());
    auto scene = Scene::create();
    scene->addChild(Sprite::create("ccbResources/subMenuBG.png"));
    scene->addChild(view);
    rows->runAction(moveBy(60, {0, -kRows * kHeight / 2}));
    return scene;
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
    playSession(*window);

    auto scene = Scene::create();
    auto start = SteadyClock::now();
    Ref<Node> root =
        GameCCBIHelper::sharedGameCCBIHelper()->getCCBNodeWithCCBIFile("MainMapLayer_all.ccbi", scene.get());
    std::printf("the game scene: %d nodes in %.1f ms\n", nodesIn(root.get()),
                milliseconds(SteadyClock::now() - start));
    scene->addChild(root);
    Director::sharedDirector()->runScene(scene);
    for (int i = 0; i < 60; ++i) window->frame(1.0f / 60);
    auto* game = static_cast<MainMapLayer_all*>(root.get());
    if (Node* news = game->getChildByTag(kTagAnnouncement)) game->leaveScreen(news);

    printFrames(*window, "the port at rest");
    printBesideSdl(*window, "the port at rest");

    auto* touches = TouchDispatcher::sharedTouchDispatcher();
    const Point finger{320, 560};
    touches->began(0, finger);
    printFrames(*window, "the port under a finger", [&](int frame) {
        const float way = static_cast<float>(frame % 100 < 50 ? frame % 50 : 50 - frame % 50);
        touches->moved(0, finger + Point{way * 4, way * 6});
    });
    touches->ended(0, finger);
    game->MainMapRefresh(kMapPlanet);
    printFrames(*window, "the island at rest");
    printBesideSdl(*window, "the island at rest");

    // Everybody talks at once, 200 lines a second.
    game->openScreen("ChatLayer", {});
    player().m_strPlayerID = "A123456789";
    printFrames(*window, "the chat in a flood of lines", [](int frame) {
        for (int line = 0; line < 3 + (frame % 3 == 0); ++line)
            facade().newMsgFromSoketLong(
                "93",
                formatText("A99999999%d|FFFF|101|1|1|Captain %d|1|22 V3|05|00|0012345|%d|Line %d of many, "
                           "and rather a long one, so that it needs two rows",
                           line, line, 1'800'000'000 + frame, frame * 4 + line));
        GameSysNotifyPool::sharedGameSysNotifyPool()->msgSendscheduleUpdate(0);
    });
    Director::sharedDirector()->runScene(longList());
    window->frame(0);
    printFrames(*window, "200 rows that roll");
    printBesideSdl(*window, "200 rows that roll");
}
