#pragma once
#include <string>

#include "engine/core/event.h"

namespace engine {

// Small values that outlive the program, by key. They are kept in memory and written soon after a change, in the
// background, into a file that only its user can read. Main thread.
class Preferences {
public:
    // A key that is missing or of another kind gives `other`.
    static int GetInt(const std::string& key, int other = 0);
    static float GetFloat(const std::string& key, float other = 0);
    static std::string GetText(const std::string& key, const std::string& other = {});

    static void SetInt(const std::string& key, int value);
    static void SetFloat(const std::string& key, float value);
    static void SetText(const std::string& key, const std::string& value);

    static bool Has(const std::string& key);
    static void Delete(const std::string& key);
    static void DeleteAll();

    // Writes at once what isn't on the disk yet, which happens by itself at exit.
    static void Save();
    // The disk didn't take them: why, in words for people. Told again each second until it does.
    static Event<const std::string&>& NotSaved();
    // Forgets what is in memory: the next question reads the file of the data folder as it is then.
    static void Reload();
};

}  // namespace engine
