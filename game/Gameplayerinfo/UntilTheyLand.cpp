// A weak stand-in for an operation that is being written, so that everything links meanwhile. Delete this
// file when the real one is there.
#include "game/Gameplayerinfo/GamePlayerInfo.h"

[[gnu::weak]] int GamePlayerInfo::Calculated_on_basic_data() { return 0; }
