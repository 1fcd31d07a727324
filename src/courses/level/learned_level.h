#pragma once

// Writes down that the child has done a level of the literacy course, with the coins that it got. True: for the first time,
// which also counts for the day and for the next test.
bool RecordLearnedLevel(int levelId, int coins);
