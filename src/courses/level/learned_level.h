#pragma once

// Records that the child has finished a level of the literacy course, and adds its coins. True if it was the first time,
// which also counts for the day and for the next test.
bool RecordLearnedLevel(int levelId, int coins);
