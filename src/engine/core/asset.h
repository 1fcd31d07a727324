#pragma once
#include "engine/core/object.h"

namespace engine {

// Content that was loaded or made: pictures, sounds, texts, templates. It lives while a `Shared` holds it; the bundle
// that it came from may unload it earlier, and then every `Shared` reads as null.
class Asset : public Object {
public:
    std::string name;  // the file's name without extension, or one given by code; some screens tell by it what they are showing
    std::string path;  // where it came from, for messages

    void Unload() {
        if (IsGone()) return;
        life = Life::Removed;
        OnUnload();
    }

protected:
    virtual void OnUnload() {}  // frees the large data
};

}  // namespace engine
