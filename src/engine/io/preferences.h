#pragma once
#include <string>

#include "engine/core/event.h"

namespace engine {

// Small values by key that survive the end of the program. They are kept in memory and written soon after a change, in
// the background, to a file that only its user can read. Main thread.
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

    // Writes unsaved changes at once. At exit this happens by itself.
    static void Save();
    // Raised when saving fails, with the reason in words for people; again each second until it succeeds.
    static Event<const std::string&>& NotSaved();
    // Forgets the values in memory: the next access reads the file in the data folder again.
    static void Reload();
};

}  // namespace engine
