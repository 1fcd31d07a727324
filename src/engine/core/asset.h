#pragma once
#include "engine/core/object.h"

namespace engine {

// Something that was loaded or made to be shown or heard: pictures, sounds, texts, templates. It lives while somebody
// holds it in a `Shared`; the bundle that it came from may unload it earlier, and then every holder reads none.
class Asset : public Object {
public:
    std::string name;  // readable, used as state by screens: the file's name without extension, or what the maker gave
    std::string path;  // where it came from, for messages

    void Unload() {
        if (IsGone()) return;
        life = Life::Buried;
        OnUnload();
    }

protected:
    virtual void OnUnload() {}  // frees what is large
};

}  // namespace engine
