#pragma once
#include "engine/core/registry.h"

namespace engine {

// What a text in a data file means for a field of this type: numbers, "x y z", #rrggbb, names of enums, resource paths.
Value ValueFromText(const ValueType& type, std::string_view text);

}  // namespace engine
