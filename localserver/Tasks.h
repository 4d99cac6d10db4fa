#pragma once

#include <string_view>

class GamePlayerInfo;

// What the seven kinds of daily tasks count; five tasks of each kind stand one after the other.
enum class Deed { ShipOrder, Building, Research, ItemOrder, CampaignVictory, ArenaFight, Gathering };
void countDeed(GamePlayerInfo& player, Deed deed);
void offerDailyTasks(GamePlayerInfo& player);

// A reward as the tables of tasks and items name it: the text key of a resource, a ship or an item.
void grant(GamePlayerInfo& player, std::string_view name, int amount);
void addItem(GamePlayerInfo& player, int item, int amount);
