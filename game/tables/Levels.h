#pragma once

#include "game/tables/Table.h"

// The highest level of buildings, technologies, alliances and what these learn; the commander goes further.
constexpr int kHighestLevel = 60;

// Numbers by level. Every table is read with the level itself, from 1 unless its line says otherwise.

// The commander, levels 1 to 70.
extern const LevelTable CommanderExpTable;     // experience from this level to the next
extern const LevelTable PopularityExpTable;    // the same for the popularity level
extern const LevelTable LeadershipLevelTable;  // ships in a slot of a fleet, by commander level ...
extern const LevelTable LeadershipBonusTable;  // ... and what the leadership level adds
extern const LevelTable RankLevelTable;   // commander level that the rank after this one needs, from rank 0
extern const LevelTable RankUpCostTable;  // money from this military rank to the next

// Skills of the commander, by the skill's level now, from 0: the commander level and the medals that the next
// level needs, and the effect in percent. The same for every skill.
constexpr int skillCommanderLevel(int level) { return level + 1; }
constexpr int skillMedals(int level) { return level + 1; }
constexpr int skillEffect(int level) { return level; }

// In percent: what each level of a technology adds, and what a boost does to production, to the speed of fleets
// and in battle while it works.
constexpr int kTechnologyEffect = 5;
constexpr int kProductionBoost = 50, kSailingBoost = 50, kBattleBoost = 20;

// By VIP level, from 0.
extern const LevelTable EnergyBuyLimitTable;  // energy purchases a day
extern const LevelTable QueueSizeTable;       // building jobs at a time; other queues hold one less

// Crystals for one more building slot, by its number, from 3.
extern const LevelTable BuildingSlotPriceTable;

// By ship index, 1 to 28.
extern const LevelTable ShipUnlockLevelTable;  // level of the building that makes it
// Tier after tier: the ship index at each place 1 to 28 of the production screens.
extern const LevelTable ShipOrderTable;

// By technology number.
extern const LevelTable TechnologyUnlockLevelTable;  // level of the research centre

// Home port, by building number 1 to 15.
extern const LevelTable PortTypeTable;         // building type, 0 none
extern const LevelTable PortUnlockLevelTable;  // level of the command centre

// What tasks ask for, by the step of their line, from 0.
extern const LevelTable TaskCheckPointTable;  // line 2: check points won
extern const LevelTable TaskShipCountTable;   // line 15: ships owned, four steps for each kind of ship
extern const LevelTable TaskProduceTable;     // line 16: made in an hour

// Money for scouting a target, by its level 1 to 70.
extern const LevelTable ScoutCostTable;

// What a resource factory (building types 1 to 4), the mint (5) or the command centre (7, of every resource)
// makes in a minute, and what they and a warehouse (10) can hold.
int buildingOutput(int type, int level);
int buildingCapacity(int type, int level);

// Strength of one ship, by ship index - 1.
inline constexpr float shipBaseATKValue[28] = {
    1.0f,  3.6f, 12.15f, 25.0f,  40.0f, 1.36f, 4.95f, 12.64f, 26.0f, 43.0f, 1.73f, 8.6f,  16.0f, 27.5f,
    46.0f, 3.0f, 9.05f,  20.75f, 29.0f, 50.0f, 60.0f, 70.0f,  60.0f, 70.0f, 60.0f, 70.0f, 60.0f, 70.0f};
