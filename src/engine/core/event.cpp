#include "engine/core/event.h"

#include "engine/core/messages.h"

namespace engine {

void Binding::Call(Arguments eventArguments) const {
    Object* object = target;
    if (!object) return;
    Arguments arguments = live ? eventArguments : argument.IsEmpty() ? Arguments() : Arguments(&argument, 1);
    Guarded(object->Type().name + "." + method, [&] {
        if (!CallAndStart(*object, method, arguments)) LogWarning(object->Type().name + " has no method " + method);
    });
}

Binding ToBinding(const Value& v) {
    auto* parts = v.As<std::shared_ptr<ValueList>>();
    if (!parts || (*parts)->size() != 4) ThrowBadValue("binding", v);
    auto& p = **parts;
    return {Ref<Object>(ToObject(p[0], typeid(Object))), ToText(p[1]), p[2], ToBool(p[3])};
}

Value FromBinding(const Binding& b) {
    return std::make_shared<ValueList>(ValueList{b.target.Peek(), b.method, b.argument, b.live});
}

}  // namespace engine
