#pragma once
#include "engine/prelude.h"

// In each pack's folder: what the pack has brought, so that it shows when some of it is lost. Any thread.
struct PackInventory {
    static Result<> Write(const std::string& zip, const std::string& folder);
    // Whether all of it is still there, and none of it was cut short.
    static bool IsWhole(const std::string& folder);
    // A code module keeps something of its own in this file from now on, which may be shorter than what the pack has brought.
    static void Strike(const std::string& file);
};
