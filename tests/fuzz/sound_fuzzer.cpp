/*
 * Decodes arbitrary bytes as a sound and reads from it if that worked.
 */
#include "engine/audio/audio_clip.h"
#include "engine/prelude.h"

extern "C" int LLVMFuzzerTestOneInput(const char* bytes, size_t size) {
    if (auto clip = AudioClip::Decode({bytes, size})) (*clip)->GetData(0, 1000);
    return 0;
}
