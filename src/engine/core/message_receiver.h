#pragma once

namespace engine {

class SceneObject;

// The object whose components are receiving a message from `Send` right now; null otherwise.
const SceneObject* MessageReceiver();

}  // namespace engine
