#pragma once
#include "engine/base/log.h"
#include "engine/core/registry.h"

namespace engine {

class SceneObject;

// How the log names an object: "Canvas/btnStart: Button", or just its class if it isn't in a scene.
std::string NameForLog(const Object&);

// Runs a hook of a component; an exception is logged with the object's path, and the program goes on.
template <class F> void GuardHook(const Object& component, const char* hook, F&& call) {
    try {
        call();
    } catch (...) {
        LogException(NameForLog(component) + "." + hook, std::current_exception());
    }
}

// Calls the method by name; if it returns a task, the receiver runs it. False when there is no such method. If the
// method exists only without arguments, the argument is left out.
bool CallAndStart(Object& receiver, std::string_view method, Arguments arguments);

// Calls the method on every component of the object that has it, disabled ones included. A missing object or method
// only gives a warning in the log; exceptions are logged.
void Send(SceneObject* receiver, std::string_view method, const Value& argument = {});

}  // namespace engine
