#pragma once

#include "game/core/OneOf.h"
#include "game/net/ServerReply.h"

// Fleets, ships or the defence may have changed: by what is done with them, by a battle, or by a new record.
inline bool changesFleets(const ServerReply& reply) {
    return isOneOf(reply.id, {"80", "81", "82", "83", "84", "85", "D2", "EF", "22", "36"});
}
