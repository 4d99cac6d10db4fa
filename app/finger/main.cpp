// The game offscreen, moved by lines on standard input: for whoever wants to play it from a script. Places
// are those of the saved pictures, in points from the upper left corner.
//
//     build/debug/localserver/farwater-server --port 0 --folder PLAYERS     tells its port; --help, the rest
//     build/debug/app/finger PORT PLAYER [HEIGHT [LANGUAGE]]
//
// A player whose name ends with "-veteran" begins far into the game. Languages: 1 simplified, 2 traditional
// Chinese, 3 English.
//
//     enter                   from the first scene into the port, as whoever this is; the news is closed, and
//                             a new player goes without his guide
//     enter guided            the same with his guide
//     follow 14               taps wherever the guide points until it has come to this step, 99 for its end;
//                             tells when each step has come
//     tap 320 500             tap Build               where it stands, or the uppermost of these words;
//                                                     "no" when nothing takes the tap
//     drag 100 500 400 500 2  in so many seconds, 0.2 when none are told
//     down 100 500            up                      a finger that rests
//     type Hello              return                  delete 3
//     wait 2                  away 5
//     back                    the phone's key: it asks to leave the game, and closes no screen
//     open EmailLayer 2       a full screen by its layout, and its page
//     words                   what can be read, and where
//     log                     what the game has written to its log since the last time; errors are told at
//                             once, on standard error
//     save /tmp/port.png
//     restless 600 7          taps on everything at random for so many seconds, with this seed

#include <poll.h>
#include <signal.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <filesystem>
#include <iostream>
#include <sstream>
#include <thread>
#include <vector>

#include "app/finger/Restless.h"
#include "app/shots/Walker.h"
#include "engine/base/Log.h"
#include "engine/device/ChannelAgent.h"
#include "engine/input/Keys.h"
#include "engine/service/Files.h"
#include "engine/widget/EditBox.h"
#include "engine/widget/ScrollView.h"
#include "game/UI/Shared/GameScene.h"
#include "game/core/BuildSettings.h"
#include "game/launch/GameApplication.h"

namespace {

constexpr float kFrame = 1.0f / 60;

Point fromPicture(float x, float y) { return {x, Director::sharedDirector()->windowSize().height - y}; }

void pass(float seconds) {
    for (float passed = 0; passed < seconds; passed += kFrame) {
        Director::sharedDirector()->frame(kFrame);
        usleep(static_cast<useconds_t>(kFrame * 1e6f));
    }
}

void drag(Point from, Point to, float seconds) {
    TouchDispatcher* touches = TouchDispatcher::sharedTouchDispatcher();
    const int moves = std::max(2, static_cast<int>(std::lround(seconds / kFrame)));
    touches->began(0, from);
    pass(kFrame);
    for (int i = 1; i <= moves; ++i) {
        touches->moved(0, from + (to - from) * (static_cast<float>(i) / static_cast<float>(moves)));
        pass(kFrame);
    }
    touches->ended(0, to);
}

void tellWords() {
    const float height = Director::sharedDirector()->windowSize().height;
    for (const Node* node : readableWords(*Director::sharedDirector()->runningScene())) {
        const Point place = middleOf(*node);
        std::printf("%4.0f %4.0f %s%s\n", place.x, height - place.y,
                    dynamic_cast<const ControlButton*>(node) ? "[button] " : "", wordsOf(*node).c_str());
    }
}

// Whether a tap does anything there: a map or a list that could be moved, and what only keeps touches from
// others, count for nothing.
bool isForTaps(const Node* node) {
    if (auto* control = dynamic_cast<const Control*>(node))
        return !isCurtain(*node) || !control->tapName().empty();
    return node != Walker::game() && !dynamic_cast<const ScrollView*>(node);
}

bool tapAt(Point place) {
    TouchDispatcher* touches = TouchDispatcher::sharedTouchDispatcher();
    touches->began(0, place);
    pass(2 * kFrame);
    const std::vector<Ref<Node>> holders = touches->holders(0);
    const bool hits = std::any_of(holders.begin(), holders.end(), isForTaps);
    touches->ended(0, place);
    return Walker::settle() && hits;
}

bool tap(std::istringstream& line) {
    float x = 0, y = 0;
    const auto begin = line.tellg();
    if (line >> x >> y) return tapAt(fromPicture(x, y));
    line.clear();
    line.seekg(begin);
    std::string words;
    std::getline(line >> std::ws, words);
    for (const Node* node : readableWords(*Director::sharedDirector()->runningScene()))
        if (wordsOf(*node) == words) return tapAt(middleOf(*node));
    return false;
}

bool open(std::istringstream& line) {
    std::string layout;
    int page = 1;
    line >> layout >> page;
    return openScreen(layout, {.page = page}) && Walker::settle();
}

bool follow(std::istringstream& line) {
    int last = guide::kOver;
    line >> last;
    using Clock = std::chrono::steady_clock;
    return Walker::follow(last, [start = Clock::now()](int step) {
        std::printf("%6.1f step %d\n", std::chrono::duration<double>(Clock::now() - start).count(), step);
        std::fflush(stdout);
    });
}

bool obey(const std::string& command, std::istringstream& line, Walker& walker, GameApplication& game) {
    TouchDispatcher* touches = TouchDispatcher::sharedTouchDispatcher();
    static Point resting;
    float x = 0, y = 0, toX = 0, toY = 0, seconds = 0.2f;
    std::string text;
    if (command == "enter") {
        line >> text;
        return Walker::enterPort(text == "guided");
    }
    if (command == "follow") return follow(line);
    if (command == "tap") return tap(line);
    if (command == "drag") {
        line >> x >> y >> toX >> toY;
        line >> seconds;
        return drag(fromPicture(x, y), fromPicture(toX, toY), seconds > 0 ? seconds : 0.2f), true;
    }
    if (command == "down") {
        line >> x >> y;
        return touches->began(0, resting = fromPicture(x, y)), pass(kFrame), true;
    }
    if (command == "up") return touches->ended(0, resting), pass(kFrame), true;
    if (command == "type") {
        std::getline(line >> std::ws, text);
        EditBox* box = EditBox::edited();
        if (box) box->insert(text);
        return box;
    }
    if (command == "delete") {
        int count = 1;
        line >> count;
        for (; count > 0 && EditBox::edited(); --count) EditBox::edited()->deleteBackward();
        return true;
    }
    if (command == "return") {
        if (EditBox* box = EditBox::edited()) box->pressReturn();
        return Walker::settle();
    }
    if (command == "wait") {
        line >> seconds;
        return pass(seconds), true;
    }
    if (command == "back") return keys::pressed(keys::Key::Back), Walker::settle();
    if (command == "away") {
        line >> seconds;
        game.applicationDidEnterBackground();
        usleep(static_cast<useconds_t>(seconds * 1e6f));
        return game.applicationWillEnterForeground(), Walker::settle();
    }
    if (command == "open") return open(line);
    if (command == "words") return tellWords(), true;
    if (command == "log") {
        for (const std::string& told : log::take()) std::puts(told.c_str());
        return true;
    }
    if (command == "restless") {
        unsigned seed = 1;
        line >> seconds >> seed;
        return playRestlessly(walker, seconds, seed);
    }
    if (command == "save") {
        std::getline(line >> std::ws, text);
        return walker.save(text);
    }
    std::fprintf(stderr, "finger: %s is no command\n", command.c_str());
    return false;
}

// Before any other thread starts.
sigset_t keepSignals() {
    sigset_t signals;
    sigemptyset(&signals);
    sigaddset(&signals, SIGTERM);
    sigaddset(&signals, SIGINT);
    pthread_sigmask(SIG_BLOCK, &signals, nullptr);
    return signals;
}

// The window would take them for itself, and nobody closes this one.
void endBySignal(sigset_t signals, const std::string& settings) {
    int signal = 0;
    sigwait(&signals, &signal);
    std::filesystem::remove_all(settings);
    _exit(128 + signal);
}

// The game goes on while nobody says anything.
bool nextLine(std::string& line) {
    pollfd input{STDIN_FILENO, POLLIN, 0};
    while (std::cin.rdbuf()->in_avail() <= 0 && poll(&input, 1, 50) == 0)
        Director::sharedDirector()->frame(0.05f);
    return static_cast<bool>(std::getline(std::cin, line));
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 3) return std::fputs("usage: finger PORT PLAYER [HEIGHT [LANGUAGE]]\n", stderr), 2;
    std::ios::sync_with_stdio(false);
    const auto program = std::filesystem::read_symlink("/proc/self/exe");
    files::setAssetFolder(program.parent_path().parent_path() / "assets");
    std::string settings = std::filesystem::temp_directory_path() / "farwater-finger-XXXXXX";
    if (!mkdtemp(settings.data())) return 1;
    files::setWritableFolder(settings);
    setBuildOption("--server", std::string("127.0.0.1:") + arguments[1]);
    std::thread(endBySignal, keepSignals(), std::string(settings)).detach();

    const float height = count > 3 ? std::strtof(arguments[3], nullptr) : 1136;
    auto window = Window::open({{640, height}, true, "Farwater"});
    if (!window) return 1;
    channel::localChannel().userId += std::string("-") + arguments[2];  // as the game itself does
    GameSysLoginInfo::sharedGameSysLoginInfo()->ServerchangeDefTextList(count > 4 ? std::atoi(arguments[4])
                                                                                  : 3);
    srand48(getpid());  // new roles have names of their own
    log::setEcho(true);
    GameApplication game;
    if (!game.applicationDidFinishLaunching() || !Walker::waitFor(Walker::home)) return 1;
    Walker walker(*window);
    for (std::string text; nextLine(text);) {
        std::istringstream line(text);
        std::string command;
        line >> command;
        std::puts(obey(command, line, walker, game) ? "ok" : "no");
        std::fflush(stdout);
    }
    game.applicationDidEnterBackground();
    std::filesystem::remove_all(settings);
}
