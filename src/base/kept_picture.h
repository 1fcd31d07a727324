#pragma once
#include "engine/gfx/texture.h"
#include "engine/prelude.h"

// Pictures that lie on servers. Each is fetched once and then read from a file of this device; one that is broken there is
// fetched again.

std::string PictureFileName(const std::string& url);

// Null for what is no picture. One that has more pixels than any screen needs comes back smaller.
Shared<Texture> DecodeForScreen(std::string_view bytes);

// Null when it can't be had. `keeps` says whether what was fetched is written.
Task<Shared<Texture>> LoadPicture(std::string url, std::string file, bool keeps = true);
// What the file holds; null when that is no picture. It is read from the call on, whoever waits for it.
Async<Shared<Texture>> ReadPicture(std::string file);
