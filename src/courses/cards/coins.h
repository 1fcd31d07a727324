#pragma once
#include "progress/rewards/gold_service.h"

// Gives the coins for a finished song, book or painting, and then calls `next`.
void GiveCoins(AddGoldType type, int itemId, Action next);

// The same in two steps, since a child may leave before it is shown the coins.
int EarnCoins(AddGoldType type, int itemId);
void ShowCoins(int coins, Action next);
