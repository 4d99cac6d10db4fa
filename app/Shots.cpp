/*
 * Plays the game by itself in several settings and saves a picture after each step. takeShots
 * starts one process for each setting, all side by side, and counts those that fail. Each process
 * gives the game a folder of its own to write in, opens a window, launches the game and goes
 * through kSteps with a Walker, which finds words on the screen, taps them and lets frames pass
 * until the game rests. A step begins on the screen where the one before left off, so the order of
 * the table matters and the first failure ends the walk.
 */
#include "app/Shots.h"

#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <cstdio>
#include <filesystem>
#include <functional>
#include <optional>
#include <thread>
#include <vector>

#include "app/Words.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/device/Application.h"
#include "engine/device/ChannelAgent.h"
#include "engine/input/TouchDispatcher.h"
#include "engine/scene/Director.h"
#include "engine/service/Files.h"
#include "engine/service/NotificationCentre.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameLoadingScene.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Tags.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/UI/Main/MainMapLayer_all.h"
#include "game/UI/Start/HomeLayer.h"
#include "game/UI/Start/StartScreens.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/core/Notifications.h"
#include "game/launch/GameApplication.h"
#include "game/net/GameSysLoginInfo.h"

namespace {

// A player without a face: looks for words, taps on them and waits for what comes.
class Walker {
public:
    // Keeps only a reference, so the window has to outlive the walker; walk declares it first for
    // that.
    explicit Walker(Window& window) : _window(window) {}

    // Only what is looked at is drawn.
    static void wait(float seconds) {
        // Game time, not real time: the frames follow each other without a pause. Half a second is
        // about 30 frames, however long they take.
        for (float passed = 0; passed < seconds; passed += kFrame) Director::sharedDirector()->frame(kFrame);
    }
    // The server answers in its own time.
    static bool waitFor(const std::function<bool()>& ready) {
        using Clock = std::chrono::steady_clock;
        // The limit is 20 seconds of real time, on a clock that does not jump when the system time
        // is set. A condition that already holds costs no frame. Each round sleeps at least 5 ms
        // and passes one frame, so the game sees at most 4000 frames, about 67 seconds of its own
        // time.
        for (const auto end = Clock::now() + std::chrono::seconds(20); Clock::now() < end;) {
            if (ready()) return true;
            wait(kFrame);
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
        }
        return false;
    }
    // No request is in flight, and nothing moves any more.
    static bool settle() {
        // The first half second gives a tap the time to send its request; asked at once, the flag
        // could still be down. The second lets the movements that follow the answer run out. If
        // the flag stays up for 20 seconds, the result is false and the second wait is left out.
        wait(0.5f);
        return waitFor([] { return !GameSysLoginInfo::sharedGameSysLoginInfo()->m_bNetBusy; }) &&
               (wait(0.5f), true);
    }
    // Does not settle, unlike tap, so it also serves where the next screen would be gone by then.
    // The finger stays down for two frames, and one more passes after it is lifted.
    static void press(Point where) {
        TouchDispatcher* touches = TouchDispatcher::sharedTouchDispatcher();
        touches->began(0, where);
        wait(2 * kFrame);
        touches->ended(0, where);
        wait(kFrame);
    }
    static bool tap(Point where) {
        press(where);
        return settle();
    }
    static void drag(Point from, Point way) {
        constexpr int kMoves = 12;
        TouchDispatcher* touches = TouchDispatcher::sharedTouchDispatcher();
        touches->began(0, from);
        for (int i = 1; i <= kMoves; ++i) {
            // Moves in twelve equal parts, one each frame: a way of (-480, 300) goes by (-40, 25)
            // at a time. Without the cast the division of whole numbers would give 0 until the
            // last move.
            touches->moved(0, from + way * (static_cast<float>(i) / kMoves));
            wait(kFrame);
        }
        touches->ended(0, from + way);
    }
    // Where the words under the key stand, once they do; taps on them, or so far beside them.
    static std::optional<Point> placeOf(std::string_view key) {
        const Node* words = nullptr;
        // Asks for the scene anew on each try, since it may change while this waits. Empty when
        // the words have not come up in time.
        if (!waitFor([&] { return (words = nodeWithWords(*scene(), gameText(key))); })) return {};
        return middle(words);
    }
    // False when the words do not appear or the game does not settle. The distance serves icons
    // that have only a caption to be found by.
    static bool tap(std::string_view key, Point beside = {}) {
        const std::optional<Point> place = placeOf(key);
        return place && tap(*place + beside);
    }
    // The root of the scene that stands, if it is this one.
    template <class T>
    static T* root(int tag) {
        // Null while one scene still gives way to another, so waiting for a root also waits for
        // the end of the change.
        return scene() && !Director::sharedDirector()->isChanging() ? scene()->childByTag<T>(tag) : nullptr;
    }
    static bool hasServers() { return !GameSysLoginInfo::sharedGameSysLoginInfo()->m_pServerNames.empty(); }
    bool save(const std::string& path) {
        // The waits run through the Director alone; this frame goes through the window, right
        // before it is saved.
        _window.frame(kFrame);
        return _window.saveFrame(path);
    }

private:
    static constexpr float kFrame = 1.0f / 60;

    static Scene* scene() { return Director::sharedDirector()->runningScene(); }
    static Point middle(const Node* node) {
        return node->toWorldSpace({node->size().width / 2, node->size().height / 2});
    }

    Window& _window;
};

// One screen after the other: what leads there, and the name of its picture, which is taken when the screen
// has settled and no request is in flight; at once where it does not last.
struct Step {
    const char* picture;
    // False ends the whole walk, since the later steps build on this one.
    std::function<bool()> act;
    // When false, walk does not settle before the picture. A tap inside act has still settled once
    // by itself.
    bool lasts = true;
};

// What has a picture instead of words, counted from the window's upper right corner or its middle.
constexpr Point kMenuArrow{616, 70}, kMenuBack{140, 70}, kAboveCaption{0, 53}, kViewButton{55, 75};
constexpr Point kMoreEnergy{-340, -72};
// The first two go through fromCorner, the last two through fromMiddle, as the steps use them.
// kMenuArrow, kMenuBack and kViewButton are tapped as they stand, and kAboveCaption is added to
// the place of a caption.
constexpr Point kPageClose{-56, -176}, kHelpClose{-28, -28}, kLanguageClose{230, 216}, kListClose{274, 306};
// Keeps a button in reach at both heights: kPageClose becomes (584, 960) in a window of 640 by
// 1136 and (584, 784) in one of 640 by 960.
Point fromCorner(Point place) {
    const Size window = Director::sharedDirector()->windowSize();
    return Point{window.width, window.height} + place;
}
Point fromMiddle(Point place) {
    const Size window = Director::sharedDirector()->windowSize();
    return Point{window.width / 2, window.height / 2} + place;
}

// Makes the player one of many months, for this client alone: the port is full, and so are the numbers.
bool prosper() {
    // The main scene has to stand already, as its layer is refreshed at the end; otherwise nothing
    // is changed.
    MainMapLayer_all* game = Walker::root<MainMapLayer_all>(kTagMainScene);
    if (!game) return false;
    GamePlayerInfo& player = *GamePlayerInfo::sharedGamePlayerInfo();
    // The pieces join into one string with nothing between them. Any result but 0 counts as a
    // refusal and ends the step before the other values are set.
    const int refused = player.playerBuildingInfo.getBuildingInfoFromNetString(
        "38242118000112-2-2-21815-1-200"                                // levels of the port,
        "141311120908070605041200000803060709050403020100-1-1-1-1-1-1"  // of the island's plots
        "070503-1-1"                                                    // and of its uranium mines,
        "123112311230012312312310000000");                              // and what the plots make
    if (refused) return false;
    GamePlayerWorkingInfo& jobs = player.playerWorkingInfo;
    jobs.buildings[0] = {1, 0, 24'000};
    jobs.buildings[1] = {5, 0, 30};
    jobs.buildings[2] = {18, 0, 600};
    jobs.research[0] = {4, 0, 7'000};
    jobs.items[0] = {2, 5, 600};
    // Gives the four lines the ships 2, 6, 10 and 14.
    for (int line = 0; line < 4; ++line) jobs.shipLines[line][0] = {4 * line + 2, 120, 5'000};
    // Whole-number division gives lengths from five digits to two: 12345 of ship 1, 3086 of ship
    // 2, 21 of ship 24. None comes to 0.
    for (int ship = 1; ship <= 24; ++ship) player.playerShipInfo.setShipQuantity(ship, 12'345 / ship / ship);
    player.playerResourcesInfo.amounts = {345'678, 287'654, 302'345, 99'999, 1'234'567, 1'234'567};
    player.playerCommanderInfo.level = 58;
    player.playerCommanderInfo.experience = 1'000'000;
    player.playerCommanderInfo.maximumBattle = 7'123'456;
    player.playerCommanderInfo.rank = 12;
    player.playerBufferInfo.seconds.fill(86'400);
    player.m_strNickName = "Alexandra.Constantinopolis";
    player.m_lParseTime = clock::now();
    // Comes after all the values above, so that it works from the new ones; the flags are raised
    // before the refresh for the same reason.
    player.Calculated_on_basic_data();
    game->m_bPortDirty = game->m_bShipDirty = game->m_bPlanetDirty = game->m_bHudDirty = true;
    game->MainMapRefresh(kMapPort);
    return true;
}

// The lists at their fullest, with short and long names.
bool fillLists() {
    static constexpr const char* kNames[] = {"Farwater", "North Atlantic Convoy", "太平洋舰队第一战区"};
    GameSysLoginInfo& facade = *GameSysLoginInfo::sharedGameSysLoginInfo();
    for (int i = 0; i < 15; ++i) {
        // Six different names come out, from "0Farwater" to "5" with the third name, and then they
        // repeat. The entries are added to those that the lists already hold.
        const std::string server = std::to_string(i % 6) + kNames[i % 3];
        facade.m_pServerNames.push_back(server);
        facade.m_pUsedAccounts.push_back({server, i % 2 ? "captain@farwater.example" : "Guest", "", "", "1"});
    }
    // Posted last, so whoever listens finds both lists full.
    NotificationCentre::sharedNotificationCentre()->postNotification(notification::serverList);
    return true;
}

HomeLayer* home() { return Walker::root<HomeLayer>(kTagHomeLayer); }

// Looks at the first root without asking whether the scenes are still changing, which Walker::root
// would answer with null.
bool isLoading() {
    const auto& roots = Director::sharedDirector()->runningScene()->children();
    return !roots.empty() && dynamic_cast<GameLoadingScene*>(roots.front().get());
}

// Most steps first close what the step before has opened and then go on, so taking one out or
// moving it means mending its neighbour. The && stops a step at its first failed tap.
const std::vector<Step> kSteps = {
    // From nothing into the port.
    {"first-scene", [] { return Walker::waitFor(home) && Walker::waitFor(Walker::hasServers); }},
    {"agreement-question", [] { return Walker::tap("login"); }},
    {"agreement", [] { return Walker::tap("readTTF"); }},
    {"new-role",
     [] {
         // Waits for the box of the new role by its tag before it looks for the words in it.
         return Walker::tap("agreeTTF") &&
                Walker::waitFor([] { return home()->getChildByTag(kTagNewRole); }) &&
                Walker::tap("randomRole");
     }},
    {"loading",
     [] {
         const std::optional<Point> button = Walker::placeOf("createRole");
         // A tap would settle and let the loading screen go by; the press leaves it to be caught
         // by the wait.
         if (button) Walker::press(*button);
         return button && Walker::waitFor(isLoading);
     },
     false},
    {"port", [] { return Walker::waitFor([] { return Walker::root<Node>(kTagMainScene); }); }},
    {"refusal", [] { return Walker::tap("alliance_scene_title"); }, false},
    {"locked-building", [] { return Walker::wait(3), Walker::tap("sample_build_name_08"); }},
    {"energy-question", [] { return Walker::tap("confirm") && Walker::tap(fromCorner(kMoreEnergy)); }},
    {"island", [] { return Walker::tap("buyQueueCancel") && Walker::tap(kViewButton); }},
    {"menu", [] { return Walker::tap(kViewButton) && Walker::tap(kMenuArrow); }},

    // The settings and the help.
    {"settings", [] { return Walker::tap("mainOpt", kAboveCaption); }},
    {"game-settings", [] { return Walker::tap("gameSetting"); }},
    {"invitation-code", [] { return Walker::tap(fromCorner(kPageClose)) && Walker::tap("invetidTitle"); }},
    {"language", [] { return Walker::tap(fromCorner(kPageClose)) && Walker::tap("choiceLanguage"); }},
    {"contact", [] { return Walker::tap(fromMiddle(kLanguageClose)) && Walker::tap("optContactUs"); }},
    {"servers-in-game", [] { return Walker::tap("confirm") && Walker::tap("serverListOpt"); }},
    {"help",
     [] {
         return Walker::tap(fromMiddle(kListClose)) && Walker::tap("goBack") &&
                Walker::tap("mainHelp", kAboveCaption);
     }},

    // After many months.
    {"busy-port", [] { return Walker::tap(fromCorner(kHelpClose)) && Walker::tap(kMenuBack) && prosper(); }},
    {"harbour",
     [] {
         // The drag itself cannot fail and does not settle; walk settles after it.
         return Walker::drag({500, 300}, {-480, 300}), true;
     }},
    {"busy-island", [] { return Walker::tap(kViewButton); }},

    // Back at the first scene as somebody else.
    {"signed-out",
     [] {
         // Ends only when the home layer stands, because later steps call home() without asking
         // for null.
         return Walker::tap(kViewButton) && Walker::tap(kMenuArrow) &&
                Walker::tap("mainOpt", kAboveCaption) && Walker::tap("changeAccount") &&
                Walker::waitFor(home);
     }},
    {"servers", [] { return home()->ServerListButton(nullptr, 0), true; }},
    {"many-servers", fillLists},
    {"accounts", [] { return Walker::tap(fromMiddle(kListClose)) && (home()->SetButton(nullptr, 0), true); }},
    {"login-box", [] { return Walker::tap("other_accounts"); }},
};

struct Setting {
    int height;
    const char* language;
    int number;  // of the language
};
constexpr Setting kSettings[] = {{1136, "hans", 1}, {1136, "hant", 2}, {1136, "en", 3},
                                 {960, "hans", 1},  {960, "hant", 2},  {960, "en", 3}};

bool walk(const Setting& setting, const std::string& folder) {
    const std::string name = std::to_string(setting.height) + "-" + setting.language;
    // Prints what the log has gathered, then the step and the reason, and gives the false that
    // walk returns.
    auto failed = [&](const char* step, const char* reason) {
        for (const std::string& line : log::take()) std::fprintf(stderr, "  %s\n", line.c_str());
        std::fprintf(stderr, "shots %s: \"%s\" %s\n", name.c_str(), step, reason);
        return false;
    };
    std::filesystem::create_directories(folder + "/" + name);
    auto window = Window::open({{640, static_cast<float>(setting.height)}, true, "Farwater"});
    if (!window) return failed("window", "could not be opened");
    channel::localChannel().userId = "walker" + name;  // everybody is new
    // User and language are set before the launch, so that the game starts with them.
    GameSysLoginInfo::sharedGameSysLoginInfo()->ServerchangeDefTextList(setting.number);
    GameApplication game;
    if (!game.applicationDidFinishLaunching()) return failed("launch", "was refused");
    // The seeds run from 1137 to 1139 and from 961 to 963: different for each walk, the same on
    // each run. Seeding after the launch makes the numbers independent of any drawn during it.
    srand48(setting.height + setting.number);  // and goes by a name of his own
    Walker walker(*window);
    for (const Step& step : kSteps) {
        // Pictures saved before a failure stay in the folder.
        if (!step.act() || (step.lasts && !Walker::settle()))
            return failed(step.picture, "could not be reached");
        if (!walker.save(folder + "/" + name + "/" + step.picture + ".png"))
            return failed(step.picture, "could not be saved");
    }
    return true;
}

// A process of its own for each walk: the game keeps its state until the process ends.
pid_t start(const Setting& setting, const std::string& folder) {
    // Output still in the buffers would be copied into the child and printed twice.
    std::fflush(nullptr);
    pid_t child = fork();
    // The parent leaves here with the child's number, or with a negative one when the fork failed,
    // which takeShots counts as a failure.
    if (child != 0) return child;
    std::string settings = std::filesystem::temp_directory_path() / "farwater-shots-XXXXXX";
    // mkdtemp writes the final name over the X's in the string itself. _exit leaves out the exit
    // handlers that the child has taken over from its parent.
    if (!mkdtemp(settings.data())) _exit(1);
    files::setWritableFolder(settings);
    bool fine = walk(setting, folder);
    // By now walk has returned and its game and window are destroyed, so nothing of them still
    // needs the folder. It goes after a failed walk, too, but stays when a signal ends the
    // process.
    std::filesystem::remove_all(settings);
    // Needed because _exit does not flush the buffers.
    std::fflush(nullptr);
    _exit(fine ? 0 : 1);
}

}  // namespace

int takeShots(const std::string& folder) {
    std::vector<pid_t> walks;
    // Starts all walks before waiting for the first, so they run at the same time.
    for (const Setting& setting : kSettings) walks.push_back(start(setting, folder));
    int failures = 0;
    for (pid_t child : walks) {
        int status = 1;
        // A failed fork must not reach waitpid, which would take -1 as any child and collect
        // another walk's result. A status other than 0 covers both a failing exit code and a
        // signal.
        if (child < 0 || waitpid(child, &status, 0) < 0 || status != 0) ++failures;
        if (WIFSIGNALED(status)) std::fprintf(stderr, "shots: a walk ended by signal %d\n", WTERMSIG(status));
    }
    if (failures == 0) std::printf("%zu walks saved their pictures in %s\n", walks.size(), folder.c_str());
    return failures == 0 ? 0 : 1;
}
