#pragma once

#include <atomic>
#include <memory>
#include <string>

// Whoever works on a thread of its own for the main thread: a short request or a long connection. Once it has
// been given up, nothing that it still reports reaches anybody.
struct NetSource {
    explicit NetSource(int number) : number(number) {}

    const int number;
    std::atomic<bool> givenUp{false};
};

// One result on its way to the main thread: the notification to post and its text.
struct NetMsg {
    std::string name;
    std::string data;
    std::shared_ptr<const NetSource> source;  // none for results that always count

    // False, and a log line, when its source has been given up meanwhile.
    bool wanted() const;
};

// Why a request has got no answer, where a server's code stands otherwise.
namespace NetFailure {
inline constexpr const char* connectFailed = "1";
inline constexpr const char* sendFailed = "2";
inline constexpr const char* receiveFailed = "3";  // or timed out
inline constexpr const char* nothing = "4";  // short: an empty reply; long: a send that timed out, or silence
inline constexpr const char* tooShort = "5";     // the reply is no whole message ...
inline constexpr const char* unreadable = "96";  // ... or one that nobody here understands
}  // namespace NetFailure
