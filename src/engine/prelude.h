#pragma once
// The engine's everyday names, for the whole program. It is the precompiled header too.
#include <algorithm>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/log.h"
#include "engine/base/math.h"
#include "engine/base/result.h"
#include "engine/base/text.h"
#include "engine/core/component.h"
#include "engine/core/event.h"
#include "engine/core/messages.h"
#include "engine/core/registry.h"
#include "engine/core/scene_object.h"
#include "engine/core/task.h"
#include "engine/core/time.h"
#include "engine/core/workers.h"
#include "engine/core/world.h"

namespace engine {
using Action = std::function<void()>;
}
using namespace engine;
