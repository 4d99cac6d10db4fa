#include <sodium.h>

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <cstring>

#include "engine/base/Text.h"
#include "game/core/BuildSettings.h"
#include "localserver/GameServer.h"

namespace {

constexpr int kListPort = 38188;
constexpr const char* kUsage =
    "usage: farwater-server [--port N] [--folder PATH] [--speed N]\n"
    "                       [--signature-prefix TEXT] [--signature-suffix TEXT]\n"
    "                       [--cut N] [--garble N] [--delay MILLISECONDS]\n"
    "\n"
    "  --port     that clients connect to, 38188 unless told; 0 takes a free one\n"
    "  --folder   where the players are kept\n"
    "  --speed    jobs and voyages take this part of their time\n"
    "  --signature-prefix, --signature-suffix   as the clients sign\n"
    "  --cut, --garble   every so many replies arrive in half or spoilt\n"
    "  --delay    of every reply\n";

std::string defaultFolder() {
    if (const char* folder = std::getenv("XDG_DATA_HOME")) return std::string(folder) + "/farwater-server";
    const char* home = std::getenv("HOME");
    return std::string(home ? home : ".") + "/.local/share/farwater-server";
}

bool read(int count, char** arguments, GameServer::Options& options) {
    int delay = 0;
    const std::pair<const char*, int*> numbers[] = {
        {"--port", &options.port},
        {"--speed", &options.speed},
        {"--cut", &options.faults.cut},
        {"--garble", &options.faults.garble},
        {"--delay", &delay},
    };
    for (int at = 1; at < count; at += 2) {
        if (at + 1 == count) return false;
        bool isKnown = std::strcmp(arguments[at], "--folder") == 0;
        if (isKnown) options.folder = arguments[at + 1];
        for (auto [name, number] : numbers) {
            if (std::strcmp(arguments[at], name) != 0) continue;
            *number = readNumber(arguments[at + 1]);
            isKnown = true;
        }
        if (!isKnown && !setBuildOption(arguments[at], arguments[at + 1])) return false;
    }
    options.faults.delay = MessageServer::Pause(delay);
    return true;
}

}  // namespace

int main(int count, char** arguments) {
    GameServer::Options options{.folder = defaultFolder(), .port = kListPort, .speed = 1, .faults = {}};
    if (!read(count, arguments, options)) {
        std::fputs(kUsage, stderr);
        return 2;
    }
    // Taken here alone; the server's thread inherits that.
    sigset_t endings;
    sigemptyset(&endings);
    for (int signal : {SIGTERM, SIGINT}) sigaddset(&endings, signal);
    pthread_sigmask(SIG_BLOCK, &endings, nullptr);
    if (sodium_init() < 0) return 1;

    GameServer server(options);
    std::printf("Farwater's server listens on port %d\n", server.port());
    std::fflush(stdout);
    const timespec breath{1, 0};
    while (sigtimedwait(&endings, nullptr, &breath) < 0) server.passTime();
    return 0;
}
