#pragma once

// How many characters the child has learned since midnight: as the servers said at the last login, and what came after it.
int LearnedToday();
void SetLearnedToday(int characters);
