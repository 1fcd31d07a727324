#pragma once
#include "engine/scene/resources.h"
#include "engine/scene/scene_document.h"

namespace engine {

// The asset that a file describes by one element: <BrushData width="3"/>. Null if there is no such class.
Shared<Asset> ReadRecord(const SceneDocument& document, const AssetFinder& find, Problems& problems);

}  // namespace engine
