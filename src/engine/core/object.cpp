/*
 * Gives objects weak handles and runtime types. A handle is a slot index with a generation; the
 * destructor clears the slot and raises its generation, so handles to the former object no longer
 * match when the slot is reused. An object's type is looked up in the registry at first use and
 * then cached in it.
 */
#include "engine/core/object.h"

#include <cxxabi.h>

#include <deque>
#include <mutex>
#include <vector>

#include "engine/core/registry.h"

namespace engine {
namespace {

struct Slot {
    Object* object = nullptr;
    uint32_t generation = 1;
};
std::deque<Slot>& Slots() {
    // Starts with one slot that is not given out, because index 0 means "no object".
    static auto* slots = new std::deque<Slot>(1);  // never freed: statics may still hold objects at exit
    return *slots;
}
std::vector<uint32_t>& FreeSlots() {
    static auto* free = new std::vector<uint32_t>;
    return *free;
}
std::mutex slotMutex;  // an asset may be freed on a worker

}  // namespace

std::string ReadableName(const std::type_info& type) {
    int status = 0;
    char* name = abi::__cxa_demangle(type.name(), nullptr, nullptr, &status);
    std::string text = name ? name : type.name();
    free(name);
    return text;
}

Object::~Object() {
    if (!handle.index) return;
    std::lock_guard lock(slotMutex);
    auto& slot = Slots()[handle.index];
    slot.object = nullptr;
    // After 4294967295 the generation wraps to 0, which fails this test and keeps the slot off the
    // free list.
    if (++slot.generation) FreeSlots().push_back(handle.index);  // a slot whose generations are used up is never used again
}

Handle Object::GetHandle() const {
    // A slot is taken at the first request; an object that nobody refers to weakly needs none, and
    // its destructor skips the lock.
    if (handle.index) return handle;
    std::lock_guard lock(slotMutex);
    if (FreeSlots().empty()) {
        handle.index = uint32_t(Slots().size());
        Slots().emplace_back();
    } else {
        handle.index = FreeSlots().back();
        FreeSlots().pop_back();
    }
    auto& slot = Slots()[handle.index];
    slot.object = const_cast<Object*>(this);
    handle.generation = slot.generation;
    return handle;
}

Object* FromHandle(Handle handle) {
    if (!handle.index) return nullptr;
    auto& slot = Slots()[handle.index];
    return slot.generation == handle.generation ? slot.object : nullptr;
}

const TypeInfo& Object::Type() const {
    if (!type) {
        // Inside a base constructor, typeid sees the base class, and that type would stay cached;
        // so the first call belongs after construction.
        type = FindType(typeid(*this));
        if (!type) throw std::logic_error("class not described: " + ReadableName(typeid(*this)));
    }
    return *type;
}

bool Object::Is(const std::type_info& wanted) const { return Type().Is(wanted); }

bool Object::CallByName(std::string_view method, Arguments arguments, Value* result) {
    return Type().Call(this, method, arguments, result);
}

const TypeInfo& SetType(Object& object, const TypeInfo& type) {
    object.type = &type;
    return type;
}

void ThrowEmptyReference(const std::type_info& wanted) {
    throw EmptyReference("empty reference to " + ReadableName(wanted));
}

}  // namespace engine
