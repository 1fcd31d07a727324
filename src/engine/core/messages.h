#pragma once
#include "engine/core/registry.h"

namespace engine {

class SceneObject;

// Calls the method by name; when its result is a task, the receiver runs it. False when there is no such method.
// Where only a form without arguments exists, the argument is left out.
bool CallAndStart(Object& receiver, std::string_view method, Arguments arguments);

// Calls the method on every component of the object that has it, disabled ones included. What is missing (object,
// method) is ignored with a warning in the log; what the method throws is logged.
void Send(SceneObject* receiver, std::string_view method, const Value& argument = {});

}  // namespace engine
