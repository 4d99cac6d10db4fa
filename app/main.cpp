#include <algorithm>
#include <cctype>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <string>
#include <string_view>

#include "app/shots/Shots.h"
#include "engine/base/Log.h"
#include "engine/device/Application.h"
#include "engine/device/ChannelAgent.h"
#include "engine/service/Files.h"
#include "engine/service/Store.h"
#include "game/core/BuildSettings.h"
#include "game/core/Languages.h"
#include "game/launch/GameApplication.h"
#include "game/net/GameSysLoginInfo.h"

namespace {

constexpr const char* kUsage =
    "usage: run [--player NAME] [--veteran] [--speed N] [--server HOST:PORT]\n"
    "           [--signature-prefix TEXT] [--signature-suffix TEXT]\n"
    "       run --shots FOLDER [--only CHAPTER,SETTING,...]\n"
    "\n"
    "  --player   who plays, in letters, digits, '-' and '_'; several windows are several players\n"
    "  --veteran  begins far into the game\n"
    "  --speed    jobs and voyages take this part of their time, on a server that starts with this window\n"
    "  --only     such as production,1136-en: the chapters and the settings that are walked through\n";

struct Wishes {
    std::string player, pictures, only;
};

bool isPlayerName(std::string_view name) {
    return !name.empty() && std::all_of(name.begin(), name.end(), [](unsigned char letter) {
        return std::isalnum(letter) || letter == '-' || letter == '_';
    });
}

bool read(int count, char** arguments, Wishes& wishes) {
    bool isVeteran = false;
    for (int at = 1; at < count; ++at) {
        const std::string_view option = arguments[at];
        if (option == "--veteran") {
            isVeteran = true;
            continue;
        }
        if (++at == count) return false;
        const std::string_view value = arguments[at];
        if (option == "--player" && isPlayerName(value))
            wishes.player = value;
        else if (option == "--shots")
            wishes.pictures = value;
        else if (option == "--only")
            wishes.only = value;
        else if (!setBuildOption(option, value))
            return false;
    }
    // The server knows a veteran by his account's name.
    if (isVeteran) wishes.player += wishes.player.empty() ? "veteran" : "-veteran";
    return wishes.only.empty() || !wishes.pictures.empty();
}

// Every player has his own.
std::string settingsFolder(const std::string& player) {
    const std::string own = player.empty() ? "" : "-" + player;
    if (const char* folder = std::getenv("XDG_DATA_HOME")) return std::string(folder) + "/farwater" + own;
    const char* home = std::getenv("HOME");
    return std::string(home ? home : ".") + "/.local/share/farwater" + own;
}

// The game's number for the language of this machine.
int machineLanguage() {
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"})
        if (const char* value = std::getenv(variable); value && *value) return languageOf(value);
    return languageOf("");
}

int play(const std::string& player) {
    files::setWritableFolder(settingsFolder(player));
    // Only the very first start: afterwards the player has chosen.
    if (!store::getBool("_IsSaveData")) facade().ServerchangeDefTextList(machineLanguage());
    if (!player.empty()) channel::localChannel().userId += "-" + player;
    WindowOptions options;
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
    if (!read(count, arguments, wishes)) {
        std::fputs(kUsage, stderr);
        return 2;
    }
    if (!wishes.pictures.empty()) return takeShots(wishes.pictures, wishes.only);
    log::setEcho(true);
    return play(wishes.player);
}
