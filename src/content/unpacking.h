#pragma once
#include "content/pack_catalogue.h"

// Unpacks a pack's zip in the background, beside the current version, and swaps the two in one step. Then the record is
// saved and the zip deleted. Several callers for the same pack share the work; it goes on even if nobody waits any more.
Async<Result<>> Unpack(const Pack& pack);
Task<> WaitForUnpacking();  // of all packs

// A unique path on the same disk as the packs, for folders that aren't complete yet or are to be deleted. The next run
// of the program deletes whatever is left there.
std::string NewTemporaryPath();
void DeleteTemporaryLeftovers();  // leftovers of earlier runs; the first `NewTemporaryPath` calls this too
