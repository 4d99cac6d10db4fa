/*
 * Starts the game from the command line, either to be played in a window or to take pictures of
 * itself. The options are read into Wishes, and those not known here are offered to the build
 * settings. A wrong option ends the program with 2 before anything is started. Otherwise a folder
 * for pictures leads to takeShots, and its absence to play, which prepares the player's folder,
 * language and account before it launches the game.
 */
#include <algorithm>
#include <cctype>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <string>
#include <string_view>

#include "app/shots/Shots.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/device/Application.h"
#include "engine/device/ChannelAgent.h"
#include "engine/service/Files.h"
#include "engine/service/Store.h"
#include "game/core/BuildSettings.h"
#include "game/core/Languages.h"
#include "game/launch/GameApplication.h"
#include "game/net/GameSysLoginInfo.h"

namespace {

struct Wishes {
    // Empty means not asked for.
    std::string player, pictures, only;
};

// The name becomes part of a folder's name and of the account, so slashes and dots are refused. A
// leading "--" is refused too: in "--player --shots" the value was forgotten.
bool isPlayerName(std::string_view name) {
    return !name.empty() && !name.starts_with("--") &&
           std::all_of(name.begin(), name.end(), [](unsigned char letter) {
               // The letter is taken as unsigned char because isalnum is undefined for negative
               // values, which bytes beyond ASCII can be as plain char.
               return std::isalnum(letter) || letter == '-' || letter == '_';
           });
}

// What is wrong with the options, nothing when all is well.
std::string read(int count, char** arguments, Wishes& wishes) {
    // Only remembered until the loop is over, so "--veteran --player Anne" and "--player Anne
    // --veteran" both give "Anne-veteran".
    bool isVeteran = false;
    for (int at = 1; at < count; ++at) {
        const std::string_view option = arguments[at];
        if (option == "--veteran") {
            isVeteran = true;
            continue;
        }
        // Steps on to the value. When the option was the last word the value is empty, no branch
        // takes it, and the message below is returned.
        const bool hasValue = ++at < count;
        const std::string_view value = hasValue ? arguments[at] : "";
        if (option == "--player" && isPlayerName(value))
            wishes.player = value;
        else if (option == "--shots" && !value.empty())
            wishes.pictures = value;
        else if (option == "--only" && !value.empty())
            wishes.only = value;
        else if (!hasValue || !setBuildOption(option, value))
            return formatText("%s cannot be given like this: see --help", option);
    }
    // The server knows a veteran by his account's name.
    if (isVeteran) wishes.player += wishes.player.empty() ? "veteran" : "-veteran";
    return wishes.only.empty() || !wishes.pictures.empty() ? "" : "--only goes with --shots";
}

// Every player has his own.
std::string settingsFolder(const std::string& player) {
    const std::string own = player.empty() ? "" : "-" + player;
    // With XDG_DATA_HOME at /data, player Anne gets /data/farwater-Anne, and no name gives
    // /data/farwater.
    if (const char* folder = std::getenv("XDG_DATA_HOME")) return std::string(folder) + "/farwater" + own;
    const char* home = std::getenv("HOME");
    return std::string(home ? home : ".") + "/.local/share/farwater" + own;
}

// The game's number for the language of this machine.
int machineLanguage() {
    // In the order in which locales are looked up. A variable that is set but empty is passed
    // over, so the next one decides.
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"})
        if (const char* value = std::getenv(variable); value && *value) return languageOf(value);
    return languageOf("");
}

int play(const std::string& player) {
    // Must come before the store is asked below, so that this player's own folder is already in
    // place.
    files::setWritableFolder(settingsFolder(player));
    // Only the very first start: afterwards the player has chosen.
    if (!store::getBool("_IsSaveData")) facade().ServerchangeDefTextList(machineLanguage());
    if (!player.empty()) channel::localChannel().userId += "-" + player;
    WindowOptions options;
    // Offscreen only when neither X11 nor Wayland has announced a display.
    options.offscreen = !std::getenv("DISPLAY") && !std::getenv("WAYLAND_DISPLAY");
    if (!player.empty()) options.title += " · " + player;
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
    Wishes wishes;
    if (const std::string wrong = read(count, arguments, wishes); !wrong.empty()) {
        std::fprintf(stderr, "run: %s\n", wrong.c_str());
        return 2;
    }
    // The player's name is not handed on: it matters only to play.
    if (!wishes.pictures.empty()) return takeShots(wishes.pictures, wishes.only);
    log::setEcho(true);
    return play(wishes.player);
}
