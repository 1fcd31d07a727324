#pragma once
#include "content/pack_catalogue.h"

// Unpacks a pack's zip in the background, beside the version that is there, and puts it in its place in one step. Then
// the record is saved and the zip deleted. Whoever asks for a pack that is being unpacked waits for the same work; it
// goes on when nobody waits any more.
Async<Result<>> Unpack(const Pack& pack);
Task<> UnpackingEnds();  // of all that is under way

// A path that nobody else uses, on the same disk as the packs: for what isn't whole yet, or isn't wanted any more. The
// next run of the program deletes what it finds there.
std::string PlaceAside();
void DeleteWhatLiesAside();  // by earlier runs; the first `PlaceAside` does it too
