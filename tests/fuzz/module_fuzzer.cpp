/*
 * Turns bytes into a Lua module and runs it for five frames. The text has three parts: tables of
 * classes and member names, made once from the described types; a fixed beginning with helper
 * functions and a table V of values; and one helper call for each seven bytes. Results go back
 * into V, so that later steps work with what earlier ones produced.
 */
#include "engine/prelude.h"
#include "engine/run/folders.h"
#include "engine/script/script_domain.h"

// Modules that use the members of every described class with values that don't fit.

namespace {

std::string tables;  // C: all classes; M: the names of their members

// V has the slots 0 to 16, from nil through numbers, texts and tables to objects and a component.
// Each helper does its work inside pcall, so a Lua error ends one step and not the module. Member
// numbers wrap around the length of the list: with 5 names, number 258 picks 258 % 5 + 1 = 4.
constexpr const char* kBeginning = R"(
    local Probe = class("Probe", Component)
    Probe.number, Probe.list, Probe.place = 1, {}, SceneObject
    function Probe:OnWake() self.woken = true end
    function Probe:OnFrame() V[3] = self.object end
    function Probe:Hear(what) V[2] = what end
    local a = NewObject("a")
    V = { [0] = nil, true, 0, -1, 1 << 62, 0.5, "", "a", Vec2(1, 2), {}, { 1, "x" }, function(...) V[1] = ... end, a, NewObject("b", a) }
    V[14], V[15], V[16] = Probe, Color(1, 0, 0), a:AddComponent(Probe)

    local function Name(of, number)
        local class = type(of) == "table" and "Component" or tostring(of):match(":([%w.]+)$") or tostring(of)
        local names = M[class] or M.SceneObject
        return names[number % #names + 1]
    end
    function Get(to, of, name) pcall(function() V[to] = V[of][Name(V[of], name)] end) end
    function Set(of, name, value) pcall(function() V[of][Name(V[of], name)] = V[value] end) end
    function Item(to, of, key) pcall(function() V[to] = V[of][V[key]] end) end
    function Call(to, of, name, x, y) pcall(function() V[to] = V[of][Name(V[of], name)](V[of], V[x], V[y]) end) end
    function Call1(to, of, name, x) pcall(function() V[to] = V[of][Name(V[of], name)](V[of], V[x]) end) end
    function Static(to, class, name, x, y)
        class = class % #C + 1
        pcall(function() V[to] = C[class][M[class][name % #M[class] + 1]](V[x], V[y]) end)
    end
    function Add(to, of, class) pcall(function() V[to] = V[of]:AddComponent(C[class % #C + 1]) end) end
)";

void ListMembers() {
    std::string classes = "C = {", members = "M = {}\n";
    int count = 0;
    for (auto* type : AllTypes()) {
        // Class names stand in the Lua text as bare words, and one with a "<" would make the whole
        // text unreadable.
        if (type->name.find('<') != type->name.npos) continue;
        std::string names;
        // Inherited members count too, after the type's own.
        for (auto* t = type; t; t = t->base) {
            for (auto& field : t->fields) names += "'" + std::string(field.name) + "',";
            for (auto& property : t->properties) names += "'" + std::string(property.name) + "',";
            for (auto& method : t->methods) names += "'" + std::string(method.name) + "',";
        }
        classes += type->name + ",";
        // A class without members gets one empty name, because Lua raises an error for a remainder
        // by a length of zero.
        members += "M[" + std::to_string(++count) + "] = {" + (names.empty() ? "''" : names) + "} M['" + type->name + "'] = M[" +
                   std::to_string(count) + "]\n";
    }
    tables = classes + "}\n" + members;
}

// Seven bytes are one step.
std::string Step(const uint8_t* bytes) {
    // 17 matches the slots of V, 0 to 16. The bytes 0 1 2 3 4 5 6 become "Get(3,4,258)", since 1 *
    // 256 + 2 is 258.
    auto slot = [&](int i) { return std::to_string(bytes[i] % 17); };
    auto number = std::to_string(bytes[1] * 256 + bytes[2]), other = std::to_string(bytes[6]);
    switch (bytes[0] % 8) {
        case 0: return "Get(" + slot(3) + "," + slot(4) + "," + number + ")\n";
        case 1: return "Set(" + slot(3) + "," + number + "," + slot(4) + ")\n";
        case 2: return "Item(" + slot(3) + "," + slot(4) + "," + slot(5) + ")\n";
        case 3: return "Add(" + slot(3) + "," + slot(4) + "," + number + ")\n";
        case 4: return "Static(" + slot(3) + "," + other + "," + number + "," + slot(4) + "," + slot(5) + ")\n";
        case 5: return "Call1(" + slot(3) + "," + slot(4) + "," + number + "," + slot(5) + ")\n";
        // Both 6 and 7 end up here, so calls with two arguments come up twice as often as any
        // other step.
        default: return "Call(" + slot(3) + "," + slot(4) + "," + number + "," + slot(5) + "," + slot(6) + ")\n";
    }
}

}  // namespace

extern "C" int LLVMFuzzerInitialize(int*, char***) {
    BuildTypes();
    SetLogLevel(LogKind::Exception);
    Folders::SetPersistent("/tmp/module-fuzzer");
    ListMembers();
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* bytes, size_t size) {
    std::string text = tables + kBeginning;
    // A rest of fewer than seven bytes is ignored: 20 bytes make two steps.
    for (size_t i = 0; i + 7 <= size; i += 7) text += Step(bytes + i);
    auto domain = Make<ScriptDomain>();
    ScriptDomain::SetCurrent(domain);
    // A module that fails to load is only logged, and the frames still run with whatever it had
    // set up.
    if (auto loaded = domain->Load(text, "fuzz.lua"); !loaded) WriteLog({LogKind::Exception, loaded.Error().details, {}, {}});
    for (int i = 0; i < 5; ++i) {
        World::StepBeforeDrawing(kStepSeconds);
        World::StepAfterDrawing();
    }
    // The world ends while the domain is still current, and the next input starts with a new one.
    World::Shutdown();
    ScriptDomain::SetCurrent(nullptr);
    return 0;
}
