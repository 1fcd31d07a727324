/*
 * Gives arbitrary bytes to the picture decoder and drops the result.
 */
#include "engine/gfx/texture.h"
#include "engine/prelude.h"

extern "C" int LLVMFuzzerTestOneInput(const char* bytes, size_t size) {
    (void)Texture::Decode({bytes, size});
    return 0;
}
