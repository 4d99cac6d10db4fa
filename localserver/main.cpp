#include <sodium.h>

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <iterator>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "game/core/BuildSettings.h"
#include "localserver/GameServer.h"

namespace {

constexpr int kListPort = 38188;
constexpr const char* kUsage =
    "usage: farwater-server [--port N] [--folder PATH] [--speed N] [--day N]\n"
    "                       [--signature-prefix TEXT] [--signature-suffix TEXT]\n"
    "                       [--cut N] [--garble N] [--delay MILLISECONDS]\n"
    "\n"
    "  --port     that clients connect to, 38188 unless told; 0 takes a free one\n"
    "  --folder   where the players are kept. While another server works there, this one tells its port, "
    "and\n"
    "             takes its place when it ends\n"
    "  --speed    jobs and voyages take this part of their time\n"
    "  --day      so many days pass first: whatever is daily begins anew\n"
    "  --signature-prefix, --signature-suffix   as the clients sign\n"
    "  --cut, --garble   every so many replies arrive in half or spoilt\n"
    "  --delay    of every reply\n"
    "\n"
    "An account of the channel whose name ends with \"-veteran\" begins far into the game.\n";

std::string defaultFolder() {
    if (const char* folder = std::getenv("XDG_DATA_HOME")) return std::string(folder) + "/farwater-server";
    const char* home = std::getenv("HOME");
    return std::string(home ? home : ".") + "/.local/share/farwater-server";
}

// What is wrong with the options, nothing when all is well.
std::string read(int count, char** arguments, GameServer::Options& options) {
    int delay = 0;
    struct Number {
        std::string_view option;
        int* value;
        int least, most;
    };
    // Records a year ahead of the clock would count as broken.
    const Number numbers[] = {
        {"--port", &options.port, 0, 65'535},
        {"--speed", &options.speed, 1, 1'000'000},
        {"--day", &options.days, 0, 364},
        {"--cut", &options.faults.cut, 0, 1'000'000},
        {"--garble", &options.faults.garble, 0, 1'000'000},
        {"--delay", &delay, 0, 1'000'000},
    };
    for (int at = 1; at < count; at += 2) {
        const bool hasValue = at + 1 < count;
        const std::string_view option = arguments[at], value = hasValue ? arguments[at + 1] : "";
        const auto number = std::find_if(std::begin(numbers), std::end(numbers),
                                         [&](const Number& each) { return each.option == option; });
        if (number != std::end(numbers)) {
            const std::optional<int> told = numberWithin(value, number->least, number->most);
            if (!told)
                return formatText("%s takes a number from %d to %d, not \"%s\"", option, number->least,
                                  number->most, value);
            *number->value = *told;
        } else if (option == "--folder" && !value.empty()) {
            options.folder = value;
        } else if (!hasValue || !setBuildOption(option, value)) {
            return formatText("%s cannot be given like this: see --help", option);
        }
    }
    options.faults.delay = MessageServer::Pause(delay);
    return {};
}

// One server works in a folder. It keeps its port in a file there, locked for as long as it lives.
class Place {
public:
    explicit Place(const std::string& folder) {
        std::error_code ignored;  // what cannot be made cannot be opened either
        std::filesystem::create_directories(folder, ignored);
        if (::access(folder.c_str(), R_OK | W_OK | X_OK) != 0) return;
        _file = ::open((folder + "/server").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    }
    bool isThere() const { return _file >= 0; }
    // The port of whoever had it before is no longer true.
    bool take() const { return ::flock(_file, LOCK_EX | LOCK_NB) == 0 && ::ftruncate(_file, 0) == 0; }
    int port() const {
        char digits[16] = {};
        return ::pread(_file, digits, sizeof digits - 1, 0) > 0 ? readNumber(digits) : 0;
    }
    void tell(int port) const {
        const std::string digits = std::to_string(port) + '\n';
        if (::pwrite(_file, digits.data(), digits.size(), 0) < 0) std::perror("port");
    }

private:
    int _file = -1;
};

// Who started the server reads this one line. All others go to the error output, whenever they are written: a
// pipe that nobody empties would stop the server once it is full.
class Output {
public:
    Output() : _own(::dup(STDOUT_FILENO)) { ::dup2(STDERR_FILENO, STDOUT_FILENO); }
    void say(int port) const {
        ::dprintf(_own, "Farwater's server listens on port %d\n", port);
        ::close(_own);
    }

private:
    const int _own;
};

bool isEnded(const sigset_t& endings, timespec wait) { return sigtimedwait(&endings, nullptr, &wait) >= 0; }

// While another server works in the folder, its players play on: this one tells its port, and takes its place
// on the same port once it has ended. The answer is what was told: 0 nothing, -1 when this one was ended
// before.
int waitForPlace(const Place& place, const Output& output, const sigset_t& endings, bool changesTime) {
    int told = 0;
    while (!place.take()) {
        if (told == 0 && (told = place.port()) != 0) {
            if (changesTime)
                std::fputs(
                    "A server is running already: --speed and --day count once this one takes its place.\n",
                    stderr);
            output.say(told);
        }
        if (isEnded(endings, {0, 100'000'000})) return -1;
    }
    return told;
}

}  // namespace

int main(int count, char** arguments) {
    GameServer::Options options{.folder = defaultFolder(), .port = kListPort, .faults = {}};
    if (count == 2 && std::strcmp(arguments[1], "--help") == 0) {
        std::fputs(kUsage, stdout);
        return 0;
    }
    if (const std::string wrong = read(count, arguments, options); !wrong.empty()) {
        std::fprintf(stderr, "farwater-server: %s\n", wrong.c_str());
        return 2;
    }
    log::setEcho(true);
    // Taken here alone; the server's thread inherits that.
    sigset_t endings;
    sigemptyset(&endings);
    for (int signal : {SIGTERM, SIGINT}) sigaddset(&endings, signal);
    pthread_sigmask(SIG_BLOCK, &endings, nullptr);
    if (sodium_init() < 0) return 1;

    const Output output;
    const Place place(options.folder);
    if (!place.isThere()) {
        std::fprintf(stderr, "Nothing can be kept in %s: %s\n", options.folder.c_str(), std::strerror(errno));
        return 1;
    }
    const bool changesTime = options.speed > 1 || options.days > 0;
    const int told = waitForPlace(place, output, endings, changesTime);
    if (told < 0) return 0;
    if (told > 0) options.port = told;
    GameServer server(options);
    place.tell(server.port());
    if (told == 0) output.say(server.port());
    while (!isEnded(endings, {1, 0})) server.passTime();
    return 0;
}
