#pragma once
#include "standin/call.h"

namespace standin {

// Returns the profile of an account, in the form that the requesting course expects.
Json Profile(Call&, int64_t account);
void ChangeProfile(Call&, int64_t account);  // takes the new values from the form

int64_t PinyinResets(Call&, int64_t account);  // how many more times the Pinyin course can be reset

// The portraits that a family can choose from, and the upload and download of its own.
Json Portraits(Call&);
Json TakePortrait(Call&);
Json SendPortrait(Call&);

}  // namespace standin
