#pragma once
#include <cstdint>

namespace standin {

class Store;

// Adds the progress and coins of one account to another. Numbers never decrease.
void JoinProgress(Store& store, int64_t from, int64_t to);

}  // namespace standin
