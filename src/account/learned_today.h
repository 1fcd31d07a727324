#pragma once

// How many characters the child has learned since midnight: the servers' count at the last login, plus those learned since.
int LearnedToday();
void SetLearnedToday(int characters);
