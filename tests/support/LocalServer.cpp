/*
 * Runs the server program as a child process on a temporary folder, and talks to it over loopback
 * with blocking sockets. start() reads the port from the child's first line of output and keeps
 * it, so a later start() passes the same one on. stop() has to come before another start(), since
 * only one process id is kept, and before the folder is removed, which is the order in the
 * destructor.
 */
#include "tests/support/LocalServer.h"

#include <arpa/inet.h>
#include <fcntl.h>
#include <netinet/in.h>
#include <poll.h>
#include <spawn.h>
#include <sys/socket.h>
#include <sys/time.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <utility>

#include "engine/base/Text.h"
#include "game/core/NetMsgHead.h"

LocalServer::LocalServer(std::vector<std::string> options) : _options(std::move(options)) {
    std::string pattern = std::filesystem::temp_directory_path() / "players-XXXXXX";
    _folder = ::mkdtemp(pattern.data());
    start();
}

LocalServer::~LocalServer() {
    stop();
    std::filesystem::remove_all(_folder);
}

void LocalServer::start(std::vector<std::string> further) {
    std::vector<std::string> words = {BUILD_FOLDER "/localserver/farwater-server", "--folder", _folder,
                                      "--port", std::to_string(_port)};
    words.insert(words.end(), _options.begin(), _options.end());
    words.insert(words.end(), further.begin(), further.end());
    std::vector<char*> arguments;
    // The pointers lead into the strings of words, which must not change from here until the
    // spawn.
    for (std::string& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);

    int output[2];
    if (::pipe2(output, O_CLOEXEC) != 0) std::abort();
    posix_spawn_file_actions_t actions;
    ::posix_spawn_file_actions_init(&actions);
    ::posix_spawn_file_actions_adddup2(&actions, output[1], STDOUT_FILENO);
    if (::posix_spawn(&_process, arguments[0], &actions, nullptr, arguments.data(), environ) != 0)
        std::abort();
    ::posix_spawn_file_actions_destroy(&actions);
    ::close(output[1]);

    // One line, which ends with the port.
    std::string line;
    // One byte at a time, so that nothing behind the line break is consumed and the check below
    // still sees it.
    for (char letter; ::read(output[0], &letter, 1) == 1 && letter != '\n';) line += letter;
    // Without a space rfind() gives npos, and npos + 1 is 0, so the whole line is taken.
    _port = readNumber(std::string_view(line).substr(line.rfind(' ') + 1));
    pollfd end{output[0], POLLIN, 0};
    char more;
    _hasSaidAll = ::poll(&end, 1, 10'000) == 1 && ::read(output[0], &more, 1) == 0;
    ::close(output[0]);
}

int LocalServer::stop(int signal) {
    // A second stop() must not reach kill(), where process 0 means the caller's whole process
    // group.
    if (_process == 0) return 0;
    int status = 0;
    ::kill(_process, signal);
    ::waitpid(_process, &status, 0);
    _process = 0;
    return status;
}

BareClient::BareClient(int port) : _socket(::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(static_cast<std::uint16_t>(port));
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    const timeval limit{10, 0};
    ::setsockopt(_socket, SOL_SOCKET, SO_RCVTIMEO, &limit, sizeof limit);
    if (::connect(_socket, reinterpret_cast<sockaddr*>(&address), sizeof address) != 0)
        std::perror("connect");
}

BareClient::~BareClient() { ::close(_socket); }

void BareClient::send(const std::string& message) {
    if (::send(_socket, message.data(), message.size(), MSG_NOSIGNAL) < 0) std::perror("send");
}

std::string BareClient::receive() {
    for (char piece[4096];;) {
        NetMsgHead head(_received);
        // A negative body length counts as 0. With a body of 5 the message is whole at size + 5
        // bytes; further bytes stay in _received for the next call.
        std::size_t length = NetMsgHead::size + std::max(head.bodyLength, 0);
        if (_received.size() >= length) {
            std::string message = _received.substr(0, length);
            _received.erase(0, length);
            return message;
        }
        ssize_t got = ::recv(_socket, piece, sizeof piece, 0);
        if (got <= 0) return std::exchange(_received, {});
        _received.append(piece, static_cast<std::size_t>(got));
    }
}
