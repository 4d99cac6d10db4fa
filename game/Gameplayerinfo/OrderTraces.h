#pragma once

#include "game/Gameplayerinfo/GamePlayerInfo.h"

// The player as he is when he gives an order. When no answer comes, his next record tells by it whether the
// order was carried out.
class OrderTraces {
public:
    // Whether something differs now that time alone does not change.
    bool found() const;

private:
    PlayerRecord _player = player();
    GamePlayerShipInfoPK _fleets = player().m_C_PlayerShipInfoPK;
    long long _readAt = player().m_lParseTime;
};
