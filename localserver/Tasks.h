#pragma once

class GamePlayerInfo;
class Realm;

// What the seven kinds of daily tasks count; five tasks of each kind stand one after the other in TaskLib, from
// its dailyRow(0) on.
enum class Deed { ShipOrder, Building, Research, ItemOrder, CampaignVictory, ArenaFight, Gathering };
void countDeed(GamePlayerInfo& player, Deed deed);
// In a fight, whose reply says nothing of tasks: the game is told to look.
void countFight(GamePlayerInfo& player, Deed deed, Realm& realm);
void offerDailyTasks(GamePlayerInfo& player);

void addItem(GamePlayerInfo& player, int item, int amount);
