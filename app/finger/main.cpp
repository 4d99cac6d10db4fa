// The game offscreen, moved by lines on standard input: for whoever wants to play it from a script. Places
// are those of the saved pictures, in points from the upper left corner.
//
//     finger SERVER-PORT PLAYER [HEIGHT [LANGUAGE]]     language: 1 simplified, 2 traditional Chinese, 3
//     English
//
//     enter                   from the first scene into the port, as whoever this is
//     tap 320 500             tap Build               where it stands, or the words themselves
//     drag 100 500 400 500 2  in so many seconds, 0.2 when none are told
//     down 100 500            up                      a finger that rests
//     type Hello              return                  delete 3
//     wait 2                  back                    away 5
//     open EmailLayer 2       a full screen by its layout, and its page
//     words                   what can be read, and where
//     save /tmp/port.png

#include <poll.h>
#include <unistd.h>

#include <cmath>
#include <cstdio>
#include <filesystem>
#include <iostream>
#include <sstream>

#include "app/shots/Walker.h"
#include "engine/base/Log.h"
#include "engine/device/ChannelAgent.h"
#include "engine/input/Keys.h"
#include "engine/service/Files.h"
#include "engine/widget/EditBox.h"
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

void tellWords(const Node& tree) {
    if (!tree.isVisible()) return;
    auto* label = dynamic_cast<const Label*>(&tree);
    auto* button = dynamic_cast<const ControlButton*>(&tree);
    const std::string words = label ? label->text() : button ? button->title() : "";
    const Size window = Director::sharedDirector()->windowSize();
    const Point place = tree.toWorldSpace({tree.size().width / 2, tree.size().height / 2});
    const bool isInside = place.x >= 0 && place.x <= window.width && place.y >= 0 && place.y <= window.height;
    if (!words.empty() && isInside)
        std::printf("%4.0f %4.0f %s%s\n", place.x, window.height - place.y, button ? "[button] " : "",
                    words.c_str());
    for (const Ref<Node>& child : tree.children()) tellWords(*child);
}

bool tap(std::istringstream& line) {
    float x = 0, y = 0;
    const auto begin = line.tellg();
    if (line >> x >> y) return Walker::tap(fromPicture(x, y));
    line.clear();
    line.seekg(begin);
    std::string words;
    std::getline(line >> std::ws, words);
    const Node* node = nodeWithWords(*Director::sharedDirector()->runningScene(), words);
    return node && Walker::tap(node->toWorldSpace({node->size().width / 2, node->size().height / 2}));
}

bool open(std::istringstream& line) {
    std::string layout;
    int page = 1;
    line >> layout >> page;
    return openScreen(layout, {.page = page}) && Walker::settle();
}

// As a newcomer or as somebody who has been here before.
bool enter() {
    auto hasNewRole = [] { return Walker::home() && Walker::home()->getChildByTag(kTagNewRole); };
    if (!Walker::waitFor(Walker::home) || !Walker::waitFor(Walker::hasServers) || !Walker::settle() ||
        !Walker::tap("login"))
        return false;
    if (nodeWithWords(*Director::sharedDirector()->runningScene(), gameText("agreeTTF")))
        Walker::tap("agreeTTF");
    if (!Walker::waitFor([&] { return Walker::game() || hasNewRole(); })) return false;
    if (!Walker::game()) Walker::tap("randomRole") && Walker::tap("createRole");
    return Walker::waitFor(Walker::game) && Walker::settle();
}

bool obey(const std::string& command, std::istringstream& line, Walker& walker, GameApplication& game) {
    TouchDispatcher* touches = TouchDispatcher::sharedTouchDispatcher();
    static Point resting;
    float x = 0, y = 0, toX = 0, toY = 0, seconds = 0.2f;
    std::string text;
    if (command == "enter") return enter();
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
    if (command == "words") return tellWords(*Director::sharedDirector()->runningScene()), true;
    if (command == "save") {
        std::getline(line >> std::ws, text);
        return walker.save(text);
    }
    return false;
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
    if (count < 3) return std::fputs("usage: finger SERVER-PORT PLAYER [HEIGHT [LANGUAGE]]\n", stderr), 2;
    std::ios::sync_with_stdio(false);
    const auto program = std::filesystem::read_symlink("/proc/self/exe");
    files::setAssetFolder(program.parent_path().parent_path() / "assets");
    std::string settings = std::filesystem::temp_directory_path() / "farwater-finger-XXXXXX";
    if (!mkdtemp(settings.data())) return 1;
    files::setWritableFolder(settings);
    setBuildOption("--server", std::string("127.0.0.1:") + arguments[1]);
    log::setEcho(true);

    const float height = count > 3 ? std::strtof(arguments[3], nullptr) : 1136;
    auto window = Window::open({{640, height}, true, "Farwater"});
    if (!window) return 1;
    channel::localChannel().userId = arguments[2];
    GameSysLoginInfo::sharedGameSysLoginInfo()->ServerchangeDefTextList(count > 4 ? std::atoi(arguments[4])
                                                                                  : 3);
    srand48(getpid());  // new roles have names of their own
    GameApplication game;
    if (!game.applicationDidFinishLaunching()) return 1;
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
