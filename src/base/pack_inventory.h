#pragma once
#include "engine/prelude.h"

// A list, in each pack's folder, of the files that the pack brought: it shows when some are lost. Any thread.
struct PackInventory {
    static Result<> Write(const std::string& zip, const std::string& folder);
    // Whether all files are still there, and none was cut short.
    static bool IsWhole(const std::string& folder);
    // Takes a file off the list: a code module now keeps data of its own in it, which may be shorter than the pack's.
    static void Strike(const std::string& file);
};
