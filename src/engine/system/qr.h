#pragma once
#include "engine/gfx/texture.h"

namespace engine {

// The text as a square code for phone cameras, black on white with the usual margin. Null if the text is too long.
Shared<Texture> QrPicture(const std::string& text, int size = 256);

}  // namespace engine
