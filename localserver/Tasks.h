#pragma once

class GamePlayerInfo;

// What the seven kinds of daily tasks count; five tasks of each kind stand one after the other.
enum class Deed { ShipOrder, Building, Research, ItemOrder, CampaignVictory, ArenaFight, Gathering };
void countDeed(GamePlayerInfo& player, Deed deed);
void offerDailyTasks(GamePlayerInfo& player);

void addItem(GamePlayerInfo& player, int item, int amount);
