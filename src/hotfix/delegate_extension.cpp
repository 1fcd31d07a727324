#include "hotfix/delegate_extension.h"

#include "ui/tools/scene_end.h"

namespace {

std::unique_ptr<DelegateExtension> instance;

// The object's name in the log, such as "Player (MathTest)".
std::string TextOf(Object& target) {
    auto* component = dynamic_cast<Component*>(&target);
    return component ? component->object->name + " (" + target.Type().name + ")" : target.Type().name;
}

// Uses the handle, since several objects may have the same name.
std::string KeyOf(Object& target, const std::string& member) {
    auto handle = target.GetHandle();
    return std::to_string(handle.index) + "." + std::to_string(handle.generation) + "." + member;
}

void LogNewMember(const std::string& text, const std::string& member) { Log("add: ~" + text + "__private__" + member); }

void Call(Object& target, const std::string& method, Arguments arguments) {
    if (!CallAndStart(target, method, arguments)) throw BadValue(target.Type().name + " has no method " + method);
}

Object& Living(Object* target) {
    if (!target) throw EmptyReference("the object is gone");
    return *target;
}

}  // namespace

DelegateExtension& DelegateExtension::Instance() {
    if (!instance) {
        instance = std::make_unique<DelegateExtension>();
        DestroyDelegate::CreateDelegate([] { instance = nullptr; });
    }
    return *instance;
}

void DelegateExtension::InvokePrivateMethod(Object* target, const std::string& method, Arguments arguments) {
    auto [invoker, isNew] = methodTree.try_emplace(KeyOf(Living(target), method));
    if (isNew) {
        LogNewMember(TextOf(*target), method);
        invoker->second = [target = Ref(target), method](Arguments a) { Call(Living(target), method, a); };
    }
    auto call = invoker->second;  // copied, because the method may end the scene
    call(arguments);
}

void DelegateExtension::InvokePrivateMethod(const std::string& className, const std::string& method, Arguments arguments) {
    auto [invoker, isNew] = methodTree.try_emplace(className + "." + method);
    if (isNew) {
        LogNewMember(className, method);
        invoker->second = [className, method](Arguments a) {
            auto& type = Conversion<TypeInfo>::Get(className);  // looked up each time, since a module's classes disappear with it
            auto all = FindComponents(type);
            if (all.empty()) throw EmptyReference("there is no " + type.name);
            Call(*all.front(), method, a);
        };
    }
    auto call = invoker->second;
    call(arguments);
}

const DelegateExtension::ParamArgs& DelegateExtension::Find(Object* target, const std::string& field) {
    auto [accessor, isNew] = valueTree.try_emplace(KeyOf(Living(target), field));
    if (!isNew) return accessor->second;
    LogNewMember(TextOf(*target), field);
    auto access = [target = Ref(target), field](auto use) {
        auto& object = Living(target);
        auto* found = object.Type().FindField(field);
        if (!found) throw BadValue(object.Type().name + " has no field " + field);
        use(*found, object);
    };
    accessor->second.get = [access] {
        Value value;
        access([&](const Field& f, Object& object) { f.Read(&object, value); });
        return value;
    };
    accessor->second.set = [access](const Value& value) {
        access([&](const Field& f, Object& object) { f.Write(&object, value); });
    };
    return accessor->second;
}
