/*
 * Tells whether a result still counts, from the flag its source carries.
 */
#include "game/net/transport/NetMsg.h"

#include "game/core/HelperX.h"

bool NetMsg::wanted() const {
    if (!source || !source->givenUp) return true;
    HelperX::gameCCLog("late result of [%d] dropped: %s", source->number, name);
    return false;
}
