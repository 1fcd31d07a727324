#pragma once
#include <string>

#include "engine/net/http.h"

namespace engine {

// How this computer is connected right now, judging by its routes. A modem of its own is `Mobile`; a phone that shares
// its connection looks like any other network. `root` is for tests.
Reach SystemReach(const std::string& root = "");

}  // namespace engine
