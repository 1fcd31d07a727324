#pragma once
#include <string>

namespace engine {

struct Folders {
    // What the app keeps between two starts: downloads, preferences, progress. It exists.
    static const std::string& Persistent();
    static void SetPersistent(const std::string& folder);
    // Until this program ends. False when another one has it: two of them would write old values over new ones. Throws where
    // nothing can be written or locked.
    static bool LockPersistent();

    // What came with the program; read-only. `Assets` holds the built-in resources, `Packaged` files that are read as
    // they are (first lessons, videos).
    static const std::string& Assets();
    static const std::string& Packaged();
};

}  // namespace engine
