#pragma once

// What a battle report is about, and whose it is. The two of the arena have ranks for places.
namespace report {
enum Kind { AttackOnPlayer = 1, AttackedAtHome, WildIsland, MineAttacked, AttackOnMine, Challenge, Challenged };
}
