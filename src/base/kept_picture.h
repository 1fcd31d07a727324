#pragma once
#include "engine/gfx/texture.h"
#include "engine/prelude.h"

// Pictures on servers. Each is fetched once and then read from a file on this device; if that file is broken, the
// picture is fetched again.

std::string PictureFileName(const std::string& url);

// Null when the bytes aren't a picture. One with more pixels than any screen needs is scaled down.
Shared<Texture> DecodeForScreen(std::string_view bytes);

// Null when the picture can't be had. `keeps` says whether a fetched picture is written to the file.
Task<Shared<Texture>> LoadPicture(std::string url, std::string file, bool keeps = true);
// The picture in the file, or null. Reading begins with the call, even if nobody awaits the result.
Async<Shared<Texture>> ReadPicture(std::string file);
