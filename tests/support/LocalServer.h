#pragma once

#include <csignal>
#include <filesystem>
#include <string>
#include <vector>

// The local server as a program of its own, with players in a folder that goes with it. It ends and starts
// again on the same port when asked to.
class LocalServer {
public:
    explicit LocalServer(std::vector<std::string> options = {});
    ~LocalServer();
    LocalServer(const LocalServer&) = delete;

    int port() const { return _port; }
    const std::filesystem::path& folder() const { return _folder; }  // of its players
    // Its output has ended with its first line: nobody has to read on.
    bool hasSaidAll() const { return _hasSaidAll; }
    // Adds to the options.
    void start(std::vector<std::string> further = {});
    // The way it ended, as wait() tells it; 0 is clean.
    int stop(int signal = SIGTERM);

private:
    std::filesystem::path _folder;
    std::vector<std::string> _options;
    int _port = 0;
    int _process = 0;
    bool _hasSaidAll = false;
};

// A client without a game behind it.
class BareClient {
public:
    explicit BareClient(int port);
    ~BareClient();
    BareClient(const BareClient&) = delete;

    void send(const std::string& message);
    // The next whole message; what there is of it when the other side ends first or is silent for long.
    std::string receive();

private:
    int _socket;
    std::string _received;
};
