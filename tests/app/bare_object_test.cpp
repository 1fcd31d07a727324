#include "../account/family.h"
#include "engine/io/file_fence.h"
#include "engine/run/window.h"

// Code modules may add any class of the program to any object, call any of its methods with any arguments, and fill its
// fields with nonsense. Outside its own scene such an object is useless, but it must not crash the program.

namespace {

enum class Sample { Nothing, Something, Odd };

struct NoFunction : Callable {
    Value Call(Arguments) override { return {}; }
};

Value SampleOf(const ValueType& type, Sample sample, SceneObject& object) {
    bool isSome = sample != Sample::Nothing, isOdd = sample == Sample::Odd;
    switch (type.kind) {
        case Kind::Bool: return isSome;
        case Kind::Int: return isOdd ? -3 : int(isSome);
        case Kind::Float: return isOdd ? -3e8 : isSome ? 0.5 : 0.0;
        case Kind::Text: return isOdd ? "../,;|:1\n" : isSome ? "1" : "";
        case Kind::Vec2: return Vec2(isSome, 0);
        case Kind::Vec3: return Vec3(isSome, 0, 0);
        case Kind::Color: return Color();
        case Kind::Rect: return Rect();
        case Kind::Enum: return isOdd && !type.enums.empty() ? type.enums.back().value : int64_t(0);  // modules can't pass any others
        case Kind::Function:
            if (isSome) return std::shared_ptr<Callable>(std::make_shared<NoFunction>());
            return {};
        case Kind::List:
            if (isSome) return std::make_shared<ValueList>(1, SampleOf(*type.element, sample, object));
            return {};
        case Kind::Ref:
        case Kind::Shared:
            if (isSome && object.Type().Is(*type.cpp)) return &object;
            if (isSome)
                for (auto* component : object.Components())
                    if (component->Type().Is(*type.cpp)) return component;
            return {};
        default: return {};
    }
}

class BareObject : public Family {
protected:
    void SetUp() override {
        Family::SetUp();
        if (!Window::IsOpen()) Window::Open({.visible = false});
    }

    // If the program crashes, the last line of the log says which call did it.
    template <class Action> static void Try(const std::string& what, Action action) {
        Log("on a bare object: " + what);
        try {
            FileFence fence;
            action();
        } catch (const std::exception&) {  // a module gets an error here
        }
    }

    static void Misuse(const TypeInfo& type, Sample sample) {
        Shared object = NewObject("bare");
        Shared<Object> target;
        if (type.Is(typeid(Component)) && type.create) target = object->Add(type);
        else if (type.Is(typeid(SceneObject))) target = object;
        else if (type.create) target = type.create(type);
        PlayFor(0.5);
        for (auto& method : type.methods) {
            if (!method.isStatic && !target.Peek()) continue;
            Try(type.name + "." + std::string(method.name), [&] {
                ValueList arguments;
                for (int i = 0; i < method.signature->count; ++i)
                    arguments.push_back(SampleOf(*method.signature->arguments[i], sample, *object.Peek()));
                Value result;
                Invoke(method, target.Peek(), arguments, result);
            });
        }
        PlayFor(0.1);
        for (auto& field : type.fields)
            if (target && !field.isStatic)
                Try(type.name + "." + std::string(field.name) + " = ", [&] {
                    field.Write(target, SampleOf(*field.type, sample, *object.Peek()));
                });
        PlayFor(0.1);
        Destroy(object);
        PlayFor(0.05);
        if (ActiveSceneName() != "ComingSoonScene") Open("ComingSoonScene");
    }
};

TEST_F(BareObject, BearsEveryUseOfEveryClass) {
    for (auto* type : AllTypes())
        for (auto sample : {Sample::Nothing, Sample::Something, Sample::Odd}) Misuse(*type, sample);
}

}  // namespace
