#pragma once
#include "engine/base/log.h"
#include "engine/core/registry.h"

namespace engine {

class SceneObject;

// How the log names an object: "Canvas/btnStart: Button", or just its class where it stands in no scene.
std::string NameForLog(const Object&);

// Runs a hook of a component; what it throws is logged with its place, and the program goes on.
template <class F> void GuardHook(const Object& component, const char* hook, F&& call) {
    try {
        call();
    } catch (...) {
        LogException(NameForLog(component) + "." + hook, std::current_exception());
    }
}

// Calls the method by name; when its result is a task, the receiver runs it. False when there is no such method.
// Where only a form without arguments exists, the argument is left out.
bool CallAndStart(Object& receiver, std::string_view method, Arguments arguments);

// Calls the method on every component of the object that has it, disabled ones included. What is missing (object,
// method) is ignored with a warning in the log; what the method throws is logged.
void Send(SceneObject* receiver, std::string_view method, const Value& argument = {});

}  // namespace engine
