#pragma once

#include "engine/base/Clock.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"

// Seconds since 1970 by the server's clock, as the last player record told it.
inline long long serverNow() { return player().getUpdateTime() + clock::now() - player().m_lParseTime; }
