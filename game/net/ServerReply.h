#pragma once

#include <string>
#include <string_view>

#include "engine/base/Dict.h"
#include "game/Gameplayerinfo/PlayerParts.h"
#include "game/net/transport/NetMsg.h"
#include "game/net/transport/RequestArguments.h"

// What the game finds out about an order whose reply was lost.
namespace lostOrder {
inline constexpr const char* done = "L1";
inline constexpr const char* notDone = "L2";
inline constexpr const char* unknown = "L3";
inline constexpr const char* reportLost = "L4";
inline constexpr const char* doneAfterAll = "L5";
inline constexpr const char* unknownStill = "L6";
}  // namespace lostOrder

// What has become of a request, together with what was asked, as the screens hear of it. What comes by
// itself has the same form, and nobody has asked for it.
struct ServerReply {
    explicit ServerReply(const Dict& notification);

    std::string id;
    std::string code;  // "00"; or why it was refused, a NetFailure or a lostOrder
    std::string text;  // what its handler has for the screens, as "retData"; else empty
    RequestArguments asked;
    Dict values;               // the whole notification, for what a screen needs beyond these
    std::string day() const;   // by the server's clock
    bool isUnawaited() const;  // the game has asked by itself

    // Whether one of these parts of the player differs from what the screens have shown until now.
    template <class... Parts>
    bool changed(Parts... parts) const {
        return (changes.test(static_cast<std::size_t>(parts)) || ...);
    }
    PlayerParts changes;
};

// Kinds of requests, by their ids.
bool carriesPassword(std::string_view id);
bool isLogin(std::string_view id);   // the first scene makes it, on the way into the game
bool isSilent(std::string_view id);  // only the game itself makes it

// What was asked travels in the notification, but for a password.
void addAsked(Dict& notification, const RequestArguments& asked);

// The notification of a request that failed. Of what the game asks for by itself the player hears only when it
// worked.
Dict requestError(std::string_view id, std::string_view code, const RequestArguments& asked = {},
                  bool isInBackground = false);
