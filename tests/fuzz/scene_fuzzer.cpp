#include "engine/prelude.h"
#include "engine/scene/scenes.h"

extern "C" int LLVMFuzzerInitialize(int*, char***) {
    BuildTypes();
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const char* bytes, size_t size) {
    CheckSceneText("fuzz.xml", {bytes, size}, LoadAsset);
    return 0;
}
