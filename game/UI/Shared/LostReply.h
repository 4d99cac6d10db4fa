#pragma once

#include "engine/scene/Action.h"
#include "game/net/GameSysLoginInfo.h"
#include "game/net/ServerReply.h"

// Whether no reply came, or none that could be read. What it was to show is asked for again, after a while.
inline bool isLost(const ServerReply& reply) { return reply.code.size() == 1 || reply.code == "96"; }
constexpr float kAfterLoss = 3;

// For a screen whose `ask` is the start of what it asks first. Nobody waits for it.
//
//     void RankLayer::requestRefused(const ServerReply& reply) {
//         if (reply.id == "F1") askAfterLoss<&RankLayer::sendF1>(*this, reply);
//     }
template <auto ask, class Screen>
void askAfterLoss(Screen& screen, const ServerReply& reply) {
    if (!isLost(reply)) return;
    const auto askQuietly = [](Node* node) {
        facade().inBackground([node] { return (static_cast<Screen*>(node)->*ask)(0), 0; });
    };
    screen.runAction(sequence({delay(kAfterLoss), call(askQuietly)}));
}
