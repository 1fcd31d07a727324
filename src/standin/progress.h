#pragma once
#include <cstdint>

namespace standin {

class Store;

// What one account has learned and earned is another's too. Numbers never become less.
void JoinProgress(Store& store, int64_t from, int64_t to);

}  // namespace standin
