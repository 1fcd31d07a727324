#pragma once
#include "content/pack_catalogue.h"

// Unpacks a pack's zip in the background, beside the version that is there, and puts it in its place in one step. Then
// the record is saved and the zip deleted. Whoever asks for a pack that is being unpacked waits for the same work; it
// goes on when nobody waits any more.
Async<Result<>> Unpack(const Pack& pack);
