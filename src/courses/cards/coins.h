#pragma once
#include "progress/rewards/gold_service.h"

// Gives the coins for a finished song, book or painting, and then calls `next`.
void GiveCoins(AddGoldType type, int itemId, Action next);

// `GiveCoins` in two steps: credits the coins at once, since a child may leave early, and shows them later.
int EarnCoins(AddGoldType type, int itemId);
void ShowCoins(int coins, Action next);
