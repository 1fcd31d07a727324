#pragma once

namespace engine {

class SceneObject;

// The object whose components are told of a message (`Send`) at this moment; null otherwise.
const SceneObject* MessageReceiver();

}  // namespace engine
