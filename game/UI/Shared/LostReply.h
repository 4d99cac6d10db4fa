#pragma once

#include "game/net/ServerReply.h"

// Whether no reply came, or none that could be read. What it was to show is asked for again, after a while.
inline bool isLost(const ServerReply& reply) { return reply.code.size() == 1 || reply.code == "96"; }
constexpr float kAfterLoss = 3;
