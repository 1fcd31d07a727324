#include "../shell/host_fixture.h"

namespace {

class BareObject : public WithHost {};

// Code modules may add any class of the program to any object. Without what its own scene supplies it is of no use, but it
// must not end the program.
TEST_F(BareObject, BearsEveryComponent) {
    for (auto* type : AllTypes()) {
        if (!type->Is(typeid(Component)) || !type->create) continue;
        Log("on a bare object: " + type->name);  // the last line says who it was
        Ref object = NewObject("bare");
        object->Add(*type);
        PlayFor(1);
        Destroy(object);  // unless it has opened another scene
        PlayFor(0.05);
    }
}

}  // namespace
