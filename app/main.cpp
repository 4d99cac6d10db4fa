#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <string_view>

#include "app/shots/Shots.h"
#include "engine/base/Log.h"
#include "engine/device/Application.h"
#include "engine/service/Files.h"
#include "game/core/BuildSettings.h"
#include "game/launch/GameApplication.h"

namespace {

std::string settingsFolder() {
    if (const char* folder = std::getenv("XDG_DATA_HOME")) return std::string(folder) + "/farwater";
    const char* home = std::getenv("HOME");
    return std::string(home ? home : ".") + "/.local/share/farwater";
}

int play() {
    files::setWritableFolder(settingsFolder());
    WindowOptions options;
    options.offscreen = !std::getenv("DISPLAY") && !std::getenv("WAYLAND_DISPLAY");
    if (options.offscreen) std::puts("There is no display: the game runs offscreen. Ctrl+C ends it.");
    auto window = Window::open(options);
    if (!window) return 1;
    GameApplication game;
    if (!game.applicationDidFinishLaunching()) return 1;
    window->run(game);
    return 0;
}

}  // namespace

int main(int count, char** arguments) {
    // The assets stand beside the program's own folder.
    auto program = std::filesystem::read_symlink("/proc/self/exe");
    files::setAssetFolder(program.parent_path().parent_path() / "assets");
    const char *pictures = nullptr, *chapter = "";
    for (int at = 1; at < count; at += 2) {
        if (at + 1 < count && std::string_view(arguments[at]) == "--shots") {
            pictures = arguments[at + 1];
            continue;
        }
        if (at + 1 < count && std::string_view(arguments[at]) == "--chapter") {
            chapter = arguments[at + 1];
            continue;
        }
        if (at + 1 < count && setBuildOption(arguments[at], arguments[at + 1])) continue;
        std::fputs(
            "usage: run [--shots FOLDER [--chapter NAME]] [--server HOST:PORT] [--signature-prefix TEXT] "
            "[--signature-suffix "
            "TEXT]\n",
            stderr);
        return 2;
    }
    if (pictures) return takeShots(pictures, chapter);
    log::setEcho(true);
    return play();
}
