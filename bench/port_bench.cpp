// What a player has after a played session, when every screen has been looked at: the fullest views, each at
// its busiest. A frame has 0.5 ms outside the driver and 30 draw calls, and costs no more than SDL's own
// renderer takes for the same pictures.
#include <filesystem>

#include "bench/BesideSdl.h"
#include "bench/GrownPort.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/input/TouchDispatcher.h"
#include "engine/layout/Layout.h"
#include "engine/widget/ScrollView.h"
#include "game/GameCCBI/GameCCBIHelper.h"
#include "game/UI/Alliance/AllianceBossMap.h"
#include "game/UI/Main/MainMapLayer_all.h"
#include "game/UI/Shared/FightShow.h"
#include "game/UI/Shared/SceneTags.h"
#include "game/UI/World/WorldBg.h"
#include "game/net/GameSysLoginInfo.h"
#include "game/net/transport/GameSysNotifyPool.h"
#include "game/rules/Alliance.h"

namespace {

// Counts the node itself and everything below it, so a leaf gives 1 and a parent of two leaves 3.
// The node must not be null.
int nodesIn(const Node* node) {
    int count = 1;
    for (const Ref<Node>& child : node->children()) count += nodesIn(child);
    return count;
}

// Every layout of the game, drawn once.
void playSession(Window& window) {
    // Goes through subfolders too and throws if the folder is missing. loadLayout gets the bare
    // file name, without the subfolder it was found in.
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
        // The first row gets the largest y: (200 - 0 - 0.5) * 105 = 20947.5, and the last one
        // 52.5. Each is the middle of a slot 105 high, of which the plate fills 100.
        row->setPosition(320, (static_cast<float>(kRows - i) - 0.5f) * kHeight);
        auto icon = Sprite::create(formatText("ship_icon_hang_mu_%d.png", i % 7 + 1));
        icon->setFit({84, 84});
        icon->setPosition(55, 50);
        row->addChild(icon);
        const std::string texts[] = {formatText("Aircraft carrier %d", i), formatText("%d", i * 31),
                                     "A flat deck with planes that reach every ship of the enemy"};
        for (int k = 0; k < 3; ++k) {
            auto label = Label::create(texts[k], "Helvetica", k == 2 ? 18 : 25);
            // Texts 0 and 1 share the line at y 72, starting at x 110 and 380; text 2 stands below
            // them at y 30 in the smaller size. Anchored at their left edge, they start there
            // whatever their length.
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
    Ref<Sprite> background = Sprite::create("ccbResources/subMenuBG.png");
    background->setPosition(320, 568);
    scene->addChild(background);
    scene->addChild(view);
    // Half the list's height in a minute: -200 * 105 / 2 = -10500, or 175 a second. The 300
    // measured frames are 5 s and move it by 875, about eight rows, so it is still rolling when
    // they end.
    rows->runAction(moveBy(60, {0, -kRows * kHeight / 2}));
    return scene;
}

// A finger that goes up and down, and a little aside.
constexpr Point kFinger{320, 560};
void moveFinger(int frame) {
    // A triangle over 100 frames without a jump: 49 at frame 49, 50 at frame 50, 1 at frame 99 and
    // 0 again at 100. At its farthest the finger is at 320 + 200 and 560 + 300.
    const float way = static_cast<float>(frame % 100 < 50 ? frame % 50 : 50 - frame % 50);
    TouchDispatcher::sharedTouchDispatcher()->moved(0, kFinger + Point{way * 4, way * 6});
}

// A neighbour on every second place around the player.
void settleSea(MainMapLayer_all& game) {
    auto& cells = player().m_C_PlayerWorldInfo.cells;
    for (int i = 0; i < static_cast<int>(cells.size()); ++i) {
        // Nine cells make a column: cell 0 lies at -3, -4 from the player and cell 10 at -2, -3.
        // The player's own place is cell 31, an odd one, so no neighbour is put on it.
        const int x = player().m_iWorldPosX + i / 9 - 3, y = player().m_iWorldPosY + i % 9 - 4;
        // Odd cells get just their coordinates. Even ones are parsed from a record of fixed width,
        // 3 + 3 + 2 + 30 + 1 = 39 characters; cell 6 has 03 as its third part. A coordinate above
        // 999 would shift everything behind it.
        if (i % 2)
            cells[i].getGameWorldListOneBySTDLib(x, y);
        else
            cells[i].getGameWorldListOneByNetString(
                formatText("%03d%03d%02d%-30s7", x, y, i / 2 % 4, "Captain"));
    }
    // The map must already be open, which is why the sea's entry in kSceneries calls
    // MainMapRefresh first.
    game.childByTag<WorldBg>(kTagWorldMap)->RefreshWorldInfo();
}

// Six stacks on either side, which last for long.
void fight() {
    std::string battle = "12341";
    for (int side = 0; side < 2; ++side) {
        std::string fighter = "120";
        // Eight characters a stack: slot 2 of side 1 gives 2 * 3 + 1 = 7 and so 00007900. With the
        // three in front that makes 51, filled up with zeros to 109, so that the second fighter
        // starts at a fixed place.
        for (int slot = 0; slot < 6; ++slot) fighter += formatText("%05d%03d", slot * 3 + side, 900);
        fighter.resize(109, '0');
        battle += fighter;
    }
    GameFightOne shown;
    // With a negative answer no battle opens, and the scenery is measured as it stood before.
    if (shown.getPlayerFight(battle, 1, "Ann", "Bob") >= 0) showFight(shown, kTagFightSeen);
}

// Each stage of the elite challenge stands.
void showElite() {
    std::string stages;
    // One record of kWidth characters for each stage, a zero and then nines; a width of 4 would
    // give 0999.
    for (int i = 0; i < alliance::kStages; ++i)
        stages += "0" + std::string(AllianceStageStatus::kWidth - 1, '9');
    if (auto* sea = openScreen<AllianceBossMap>("AllianceBossMap")) sea->RefreshInfo(stages);
}

// Everybody talks at once, 200 lines a second.
void talk(int frame) {
    // Three lines, and a fourth in every third frame: 10 in 3 frames, or 200 in 60. As line stays
    // below 4, the number frame * 4 + line does not repeat within a run: frame 2 gives 8 to 10,
    // frame 3 gives 12 to 15.
    for (int line = 0; line < 3 + (frame % 3 == 0); ++line)
        facade().newMsgFromSoketLong(
            "93", formatText("A99999999%d|FFFF|101|1|1|Captain %d|1|22 V3|05|00|0012345|%d|Line %d of many, "
                             "and rather a long one, so that it needs two rows",
                             line, line, 1'800'000'000 + frame, frame * 4 + line));
    // Called by hand after the lines have come in, so that the pool's update falls into the time
    // printFrames takes for this frame.
    GameSysNotifyPool::sharedGameSysNotifyPool()->msgSendscheduleUpdate(0);
}

// Press and release lie one update apart, and a second update lets the scene take up what the tap
// has set off. Nothing is drawn in between.
void tap(Point place) {
    auto* touches = TouchDispatcher::sharedTouchDispatcher();
    touches->began(0, place);
    Director::sharedDirector()->frame(1.0f / 60);
    touches->ended(0, place);
    Director::sharedDirector()->frame(1.0f / 60);
}

// Opens the campaign by a touch in the middle of its button, which is looked up by its handler's
// name. The button must be in the tree, and the view it belongs to must be open.
void openCampaign(Node& game) {
    const Node* button = Control::byTapName(game, "GuangqiaButton");
    tap(button->toWorldSpace({button->size().width / 2, button->size().height / 2}));
}

using Game = MainMapLayer_all;
struct Scenery {
    const char* name;
    void (*open)(Game& game);  // from what stood before
    void (*move)(int frame);   // what happens before each frame, if anything
    bool isDragged;
};
// The order matters, since open starts from what the entry before has left. An empty open measures
// the same view again, now under a finger, and an entry that follows a battle or a screen has to
// take it away first.
constexpr Scenery kSceneries[] = {
    {"the port", [](Game&) {}, nullptr, false},
    {"the port under a finger", [](Game&) {}, moveFinger, true},
    {"the island", [](Game& game) { game.MainMapRefresh(kMapPlanet); }, nullptr, false},
    {"the sea", [](Game& game) { game.MainMapRefresh(kMapWorld), settleSea(game); }, nullptr, false},
    {"the sea under a finger", [](Game&) {}, moveFinger, true},
    {"a battle over the port", [](Game& game) { game.MainMapRefresh(kMapPort), fight(); }, nullptr, false},
    {"the campaign",
     [](Game& game) {
         game.removeChildByTag(kTagFightSeen);
         openCampaign(game);
     },
     nullptr, false},
    {"the campaign under a finger", [](Game&) {}, moveFinger, true},
    {"a battle over the campaign", [](Game&) { fight(); }, nullptr, false},
    {"the elite's sea under a finger",
     [](Game& game) {
         game.removeChildByTag(kTagFightSeen);
         // The campaign is still open beneath the battle just removed, so it has to be closed as
         // well.
         game.PointCloseButton(nullptr, 0);
         showElite();
     },
     moveFinger, true},
    {"the chat in a flood of lines",
     [](Game& game) {
         game.leaveScreen(game.getChildByTag(AllianceBossMap::kTag));
         game.openScreen("ChatLayer", {});
         // Differs from the A999999990 to A999999993 that talk puts first in its lines, so that
         // none of them bears the player's own.
         player().m_strPlayerID = "A123456789";
     },
     talk, false},
    {"200 rows that roll", [](Game&) { Director::sharedDirector()->runScene(longList()); }, nullptr, false},
};

}  // namespace

int main(int count, char** arguments) {
    auto window = openGameWindow();
    if (!window) return 1;
    playSession(*window);
    makePlayer();

    auto scene = Scene::create();
    // Covers building the tree alone, neither its entry into the scene nor its first frame.
    auto start = SteadyClock::now();
    Ref<Node> root =
        GameCCBIHelper::sharedGameCCBIHelper()->getCCBNodeWithCCBIFile("MainMapLayer_all.ccbi", scene.get());
    std::printf("the game scene: %d nodes in %.1f ms\n", nodesIn(root.get()),
                milliseconds(SteadyClock::now() - start));
    scene->addChild(root);
    Director::sharedDirector()->runScene(scene);
    for (int i = 0; i < 60; ++i) window->frame(1.0f / 60);
    // Borrowed from root, which keeps the game alive even when the last scenery replaces the
    // running scene.
    auto* game = static_cast<MainMapLayer_all*>(root.get());
    if (Node* news = game->getChildByTag(kTagAnnouncement)) game->leaveScreen(news);

    auto* touches = TouchDispatcher::sharedTouchDispatcher();
    for (const Scenery& scenery : kSceneries) {
        scenery.open(*game);
        // A second and a half for what opening sets off, so that it does not count in the figures.
        for (int i = 0; i < 90; ++i) window->frame(1.0f / 60);
        // moveFinger moves touch 0, which therefore has to be down before the first measured
        // frame. It is lifted after both measurements, so that the next scenery opens without a
        // finger on it.
        if (scenery.isDragged) touches->began(0, kFinger);
        printFrames(*window, scenery.name, scenery.move);
        printBesideSdl(*window, scenery.name, scenery.move);
        if (scenery.isDragged) touches->ended(0, kFinger);
        if (count > 1)
            window->saveFrame(formatText("%s/%s.png", arguments[1], scenery.name));  // to look at them
    }
}
