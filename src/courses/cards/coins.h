#pragma once
#include "progress/rewards/gold_service.h"

// The coins for a song or a painting that was brought to its end, and then what comes next.
void GiveCoins(AddGoldType type, int itemId, Action next);

// The same in two steps, where a child may leave before it sees them.
int EarnCoins(AddGoldType type, int itemId);
void ShowCoins(int coins, Action next);
