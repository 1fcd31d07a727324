#pragma once
#include <string>

#include "engine/net/http.h"

namespace engine {

// How this computer reaches others at the moment, as its routes tell. A modem of its own is `Mobile`; a phone that shares its
// connection looks like any other network. `root` is for checks.
Reach SystemReach(const std::string& root = "");

}  // namespace engine
