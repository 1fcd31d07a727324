#pragma once
#include "standin/call.h"

namespace standin {

// What the servers say about an account, in the words of the course that asks.
Json Profile(Call&, int64_t account);
void ChangeProfile(Call&, int64_t account);  // by the fields of the form

int64_t PinyinResets(Call&, int64_t account);  // how often the Pinyin course can still begin anew

// Pictures that a family can choose as its portrait, and the address of one that it has sent.
Json Portraits(Call&);
Json TakePortrait(Call&);
Json SendPortrait(Call&);

}  // namespace standin
