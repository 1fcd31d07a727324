#pragma once
#include <array>
#include <deque>

#include "engine/core/component.h"
#include "engine/input/pointer_event.h"
#include "engine/physics/collider.h"
#include "engine/script/script_domain.h"

namespace engine {

// The handlers that a component class of a module may have; each has the name of the component's own hook.
enum class ScriptHook : uint8_t {
    Wake, Enable, Start, Frame, LateFrame, Tick, Disable, Destroy, AppFocus, AppPause, AppQuit, ContactEnter, ContactStay,
    ContactExit, PointerEnter, PointerExit, PointerDown, PointerUp, PointerClick, BeginDrag, Drag, EndDrag, Count
};

// A class that a module declares. Scene files, bindings and messages see its table as it is at the first use: values as
// fields of that type, functions as methods.
struct ScriptType : TypeInfo {
    ScriptDomain* domain = nullptr;
    ScriptType* moduleBase = nullptr;
    const TypeInfo* programBase = nullptr;  // null when its objects are no components
    LuaReference table, instanceMetatable;
    std::array<LuaReference, size_t(ScriptHook::Count)> handlers;
    std::map<std::string, const TypeInfo*, std::less<>> references;  // fields that name an object or component
    std::vector<std::string> ownTables;                              // fields that are tables: each object gets a copy

    void Complete();

private:
    void TakeMember(lua_State*, const std::string& name);
    void AddField(lua_State*, const std::string& name);
    const ValueType& ValueTypeAt(lua_State*, const std::string& name);

    bool isComplete = false;
    std::deque<std::string> texts;  // names that fields and methods point at
    std::deque<ValueType> valueTypes;
    std::deque<Method> accessors;
};

// The part of a component that lives in a module.
class ScriptHost {
public:
    explicit ScriptHost(const ScriptType& type) : type(type), domain(type.domain) {}
    virtual ~ScriptHost() = default;

    const ScriptType& GetScriptType() const { return type; }
    const LuaReference& Instance() const { return instance; }

    void Tell(ScriptHook hook, const Value& argument = {});
    Value CallMethod(std::string_view name, Arguments arguments);  // a `PendingTask` when it waits
    Value ReadField(std::string_view name);
    void WriteField(std::string_view name, const Value& value);

protected:
    void MakeInstance(Component& component);

private:
    const ScriptType& type;
    Shared<ScriptDomain> domain;
    LuaReference instance;
};

// Lets module classes derive from a component class of the program:
//   SC_SCRIPTABLE(HotfixBehaviour)      in a .cpp, at global scope
template <class Base> class Scripted : public Base, public ScriptHost {
public:
    explicit Scripted(const ScriptType& type) : ScriptHost(type) { MakeInstance(*this); }

    void OnWake() override { Base::OnWake(); Tell(ScriptHook::Wake); }
    void OnEnable() override { Base::OnEnable(); Tell(ScriptHook::Enable); }
    void OnStart() override { Base::OnStart(); Tell(ScriptHook::Start); }
    void OnFrame() override { Base::OnFrame(); Tell(ScriptHook::Frame); }
    void OnLateFrame() override { Base::OnLateFrame(); Tell(ScriptHook::LateFrame); }
    void OnTick() override { Base::OnTick(); Tell(ScriptHook::Tick); }
    void OnDisable() override { Base::OnDisable(); Tell(ScriptHook::Disable); }
    void OnDestroy() override { Base::OnDestroy(); Tell(ScriptHook::Destroy); }
    void OnAppFocus(bool hasFocus) override { Base::OnAppFocus(hasFocus); Tell(ScriptHook::AppFocus, hasFocus); }
    void OnAppPause(bool isPaused) override { Base::OnAppPause(isPaused); Tell(ScriptHook::AppPause, isPaused); }
    void OnAppQuit() override { Base::OnAppQuit(); Tell(ScriptHook::AppQuit); }
    void OnContactEnter(const Contact& c) override { Base::OnContactEnter(c); Forward(ScriptHook::ContactEnter, c); }
    void OnContactStay(const Contact& c) override { Base::OnContactStay(c); Forward(ScriptHook::ContactStay, c); }
    void OnContactExit(const Contact& c) override { Base::OnContactExit(c); Forward(ScriptHook::ContactExit, c); }
    void OnPointerEnter(const PointerEvent& e) override { Base::OnPointerEnter(e); Forward(ScriptHook::PointerEnter, e); }
    void OnPointerExit(const PointerEvent& e) override { Base::OnPointerExit(e); Forward(ScriptHook::PointerExit, e); }
    void OnPointerDown(const PointerEvent& e) override { Base::OnPointerDown(e); Forward(ScriptHook::PointerDown, e); }
    void OnPointerUp(const PointerEvent& e) override { Base::OnPointerUp(e); Forward(ScriptHook::PointerUp, e); }
    void OnPointerClick(const PointerEvent& e) override { Base::OnPointerClick(e); Forward(ScriptHook::PointerClick, e); }
    void OnBeginDrag(const PointerEvent& e) override { Base::OnBeginDrag(e); Forward(ScriptHook::BeginDrag, e); }
    void OnDrag(const PointerEvent& e) override { Base::OnDrag(e); Forward(ScriptHook::Drag, e); }
    void OnEndDrag(const PointerEvent& e) override { Base::OnEndDrag(e); Forward(ScriptHook::EndDrag, e); }

private:
    template <class Event> void Forward(ScriptHook hook, const Event& event) {
        if (GetScriptType().handlers[size_t(hook)]) Tell(hook, Conversion<Event>::Put(event));
    }
};

struct ScriptableBase {
    using Maker = Object* (*)(const TypeInfo&);
    ScriptableBase(const std::type_info& base, const std::type_info& scripted, Maker make);
};
bool IsScriptable(const TypeInfo& base);

}  // namespace engine

#define SC_SCRIPTABLE(T)                                                                                             \
    SC_CLASS(engine::Scripted<T>, T)                                                                                 \
    static ::engine::ScriptableBase SC_CAT(scScriptable, __COUNTER__){                                               \
        typeid(T), typeid(::engine::Scripted<T>), [](const ::engine::TypeInfo& type) -> ::engine::Object* {          \
            return new ::engine::Scripted<T>(static_cast<const ::engine::ScriptType&>(type));                        \
        }};
