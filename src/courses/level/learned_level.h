#pragma once

// Writes down that the child has done a level of the literacy course, with the coins that it got. The first time also
// counts for the day and for the next test.
void RecordLearnedLevel(int levelId, int coins, int stars = 0);
