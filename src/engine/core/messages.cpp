/*
 * Calls methods by name for events and messages, and names objects for the log. Send goes through
 * the receiver's components and calls each by way of CallAndStart, which also starts a task that
 * the method returns.
 */
#include "engine/core/messages.h"

#include "engine/core/message_receiver.h"
#include "engine/core/scene_object.h"

namespace engine {
namespace {

const SceneObject* messageReceiver = nullptr;

}  // namespace

const SceneObject* MessageReceiver() { return messageReceiver; }

std::string NameForLog(const Object& object) {
    if (auto* node = dynamic_cast<const SceneObject*>(&object)) return node->Path();
    if (auto* component = dynamic_cast<const Component*>(&object)) return component->object->Path() + ": " + component->Type().name;
    auto* type = FindType(typeid(object));
    return type ? type->name : ReadableName(typeid(object));
}

bool CallAndStart(Object& receiver, std::string_view method, Arguments arguments) {
    Value result;
    auto& type = receiver.Type();
    // With only Show(), a call with 5 becomes Show(); if Show(int) exists too, it matches and gets
    // the 5.
    if (arguments.size() == 1 && type.HasMethod(method) && !type.FindMethod(method, arguments) && type.FindMethod(method, {}))
        arguments = {};
    if (!receiver.CallByName(method, arguments, &result)) return false;
    if (auto* object = result.As<Shared<Object>>())
        if (auto* task = dynamic_cast<PendingTask*>(object->Get())) task->StartOn(receiver);
    return true;
}

void Send(SceneObject* receiver, std::string_view method, const Value& argument) {
    if (!receiver) return LogWarning("message " + std::string(method) + " sent to an object that doesn't exist");
    bool heard = false;
    // Weak references, because a hook may destroy a component that is still to be called; it then
    // reads as null and is skipped.
    std::vector<Ref<Component>> listeners;
    for (auto* c : receiver->Components()) listeners.push_back(c);
    // A hook may call Send itself, so the outer receiver is put back afterwards. GuardHook catches
    // exceptions, so they can't skip that step.
    auto* outer = std::exchange(messageReceiver, receiver);
    for (auto& c : listeners) {
        if (!c) continue;
        GuardHook(*c, std::string(method).c_str(), [&] {
            heard |= CallAndStart(*c, method, argument.IsEmpty() ? Arguments() : Arguments(&argument, 1));
        });
    }
    messageReceiver = outer;
    if (!heard) LogWarning("message " + std::string(method) + ": no component of " + receiver->Path() + " handled it");
}

}  // namespace engine
