#pragma once
#include <string>

namespace engine {

struct Folders {
    // The folder for everything that is kept between two starts: downloads, preferences, progress. It always exists.
    static const std::string& Persistent();
    static void SetPersistent(const std::string& folder);
    // Locks the folder until this program ends. False if another program has locked it: two of them would write old
    // values over new ones. Throws if the folder can't be written or locked.
    static bool LockPersistent();

    // The files that came with the program; read-only. `Assets` holds the built-in resources, `Packaged` files that are
    // used as they are (first lessons, videos).
    static const std::string& Assets();
    static const std::string& Packaged();
};

}  // namespace engine
