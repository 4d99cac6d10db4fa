#pragma once

#include <cstdlib>
#include <filesystem>
#include <functional>
#include <string>

#include "tests/support/LocalServer.h"

// Lets the server do the same thing again and again, and ends it before another change on the disk each time:
// the first one, the second one, until it gets through. The deed tells whether it did. Then the server starts
// as usual, and the check finds out what is there. The answer is how often it was ended.
inline int killAtEveryWrite(LocalServer& server, const std::vector<std::string>& options,
                            const std::function<bool()>& deed, const std::function<void()>& check) {
    namespace fs = std::filesystem;
    server.stop();
    const fs::path folder = server.folder(), before = folder.string() + "-before";
    fs::copy(folder, before);
    int kills = 0;
    for (bool isDone = false; !isDone; ++kills) {
        ::setenv("WRITE", std::to_string(kills + 1).c_str(), 1);
        ::setenv("LD_PRELOAD", END_AT_WRITE, 1);
        ::setenv("ASAN_OPTIONS", "verify_asan_link_order=0", 1);  // it would have the sanitizer loaded first
        server.start(options);
        ::unsetenv("ASAN_OPTIONS");
        ::unsetenv("LD_PRELOAD");
        if (server.port() == 0) std::abort();  // it hasn't started, and never would
        isDone = deed();
        server.stop(SIGKILL);
        server.start(options);
        check();
        server.stop();
        fs::remove_all(folder);
        fs::copy(before, folder);
    }
    fs::remove_all(before);
    server.start();
    return kills - 1;
}
