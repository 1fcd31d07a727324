#include <zlib.h>

#include "engine/prelude.h"
#include "engine/scene/bundle.h"

extern "C" int LLVMFuzzerInitialize(int*, char***) {
    BuildTypes();
    SetLogLevel(LogKind::Exception);
    return 0;
}

// Gives the bytes a correct checksum, since nothing gets past a wrong one.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* bytes, size_t size) {
    std::string file = PackedFiles::Pack({});
    file.resize(file.size() - 4);
    for (int shift = 0; shift < 32; shift += 8) file.push_back(char(crc32_z(0, bytes, size) >> shift));
    file.append(reinterpret_cast<const char*>(bytes), size);
    auto bundle = Bundle::FromBytes(file, "fuzz");
    if (!bundle) return 0;
    bundle->Check();
    bundle->Unload();
    return 0;
}
