// What a tour through all screens leaves in memory. The first one fills what is kept for good: pictures' frames, glyphs,
// layouts. After that nothing may grow.
#include <GLES2/gl2.h>
#include <malloc.h>

#include <filesystem>

#include "bench/GrownPort.h"
#include "bench/Measure.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/service/Files.h"
#include "game/GameCCBI/GameCCBIHelper.h"
#include "game/UI/Main/MainMapLayer_all.h"
#include "game/UI/Shared/FightShow.h"
#include "game/UI/Shared/SceneTags.h"
#include "game/launch/GameCCBIConfig.h"
#include "game/net/GameSysLoginInfo.h"

namespace {

// Opened in this order by tour. A name added here needs no other change, since main prints the
// array's size, but figures from lists of different length no longer compare.
constexpr const char* kScreens[] = {"AEFFightingLayer",
                                    "AllianceBossLayer",
                                    "AllianceBossMap",
                                    "AllianceGrowLayer",
                                    "AllianceSceneLayer",
                                    "AllianceSet",
                                    "AnnouncementLayer",
                                    "Arena_Email_Layer",
                                    "Arena_Layer",
                                    "BattleReports",
                                    "CharacterLayer",
                                    "ChatLayer",
                                    "CollectLayer",
                                    "DailyBaiLeHui",
                                    "EmailLayer",
                                    "FAQlayer",
                                    "IslandBuild",
                                    "IslandStateLayer",
                                    "Podium",
                                    "PropsSceneLayer",
                                    "PropsTimeLayer",
                                    "RankLayer",
                                    "ReadEmailLayer",
                                    "ScoutTitleLayer",
                                    "Social_Layer",
                                    "SyssetLayer",
                                    "TaskLayer",
                                    "VIPLayer",
                                    "WriteEmailLayer",
                                    "Zhihuizhongxin_Layer",
                                    "Zhihuizhongxin_Layer2"};

// Steps the scene by a fixed 1/60 s, however long a frame really takes, so 30 frames are half a
// second of its own time.
void look(Window& window, int frames) {
    for (int i = 0; i < frames; ++i) {
        window.frame(1.0f / 60);
        glFinish();  // else the driver holds what it has yet to draw
    }
}

// Opened, looked at for half a second, and left.
void visit(Window& window, MainMapLayer_all& game, const char* layout) {
    Node* screen = openScreen(layout);
    look(window, 30);
    if (screen && screen->parent()) game.leaveScreen(screen);
    game.enterPort();
    // Another half second, so that what leaving a screen sets off can run out before the next one
    // opens.
    look(window, 30);
}

// Builds the game scene anew and gives it up at the end, so that a difference between two rounds
// is what something outside the scene still holds.
void tour(Window& window) {
    auto scene = Scene::create();
    Ref<MainMapLayer_all> game = loadLayout<MainMapLayer_all>("MainMapLayer_all.ccbi", scene.get());
    scene->addChild(game);
    Director::sharedDirector()->runScene(scene);
    look(window, 60);
    if (Node* news = game->getChildByTag(kTagAnnouncement)) game->leaveScreen(news);
    // The port comes last, so that the first screen opens from there like the later ones, which
    // follow the enterPort in visit.
    for (int view : {kMapPlanet, kMapWorld, kMapPort}) {
        game->MainMapRefresh(view);
        look(window, 30);
    }
    for (const char* layout : kScreens) visit(window, *game, layout);
    game->cleanNotify();
    game->cleanButtonNotify();
    // Drops just this reference. The local scene still has the game as its child, so the tree can
    // go no earlier than at the return, which is still ahead of the figure main prints.
    game = nullptr;
    Director::sharedDirector()->runScene(Scene::create());
    window.frame(0);
    engine::log::take();
}

}  // namespace

int main() {
    files::setAssetFolder(ASSET_FOLDER);
    files::setWritableFolder(std::filesystem::temp_directory_path().string() + "/");
    auto window = Window::open({{640, 1136}, true, "bench"});
    if (!window) return 1;
    GameSysLoginInfo::sharedGameSysLoginInfo()->ServerchangeDefTextList(3);
    GameCCBIConfig::sharedGameCCBIConfig()->setCCBIConfig();
    for (int round = 1; round <= 4; ++round) {
        makePlayer();
        tour(*window);
        // Read after tour has returned and its locals are gone. uordblks counts bytes handed out
        // from malloc's arenas, while blocks mapped on their own are in hblkhd. Divided by 1e6,
        // 52,430,000 bytes print as 52.43.
        std::printf("after tour %d through %zu screens: %.2f MB in use\n", round, std::size(kScreens),
                    static_cast<double>(mallinfo2().uordblks) / 1e6);
    }
}
