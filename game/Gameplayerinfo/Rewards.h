#pragma once

class GamePlayerInfo;

// Rewards that server and client add to the player each by itself: no message carries them.

void giveLoginReward(GamePlayerInfo& player, int day);  // of the seven; on another day popularity alone
void giveFirstRechargeReward(GamePlayerInfo& player);
