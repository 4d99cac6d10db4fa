#pragma once

#include "engine/scene/Action.h"
#include "game/net/GameSysLoginInfo.h"
#include "game/net/ServerReply.h"

// Whether no reply came, or none that could be read.
inline bool isLost(const ServerReply& reply) {
    return reply.code.size() == 1 || reply.code == NetFailure::unreadable;
}
constexpr float kAfterLoss = 3;

// What the reply was to show, the screen asks for again after a while, by itself: nobody waits for it.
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
