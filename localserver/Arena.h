#pragma once

#include <string>
#include <vector>

class Islands;
struct Island;

// All who have set up a formation, the first of them first. Their places run from 1 without gaps.
std::vector<Island*> arenaOrder(Islands& islands);
// A player's file that is missing leaves a gap. To be called when the server starts.
void closeArenaGaps(Islands& islands);
// Who is first; empty without anybody.
std::string arenaLeader(Islands& islands);
