#include "engine/io/files.h"
#include "engine/io/zip.h"
#include "engine/prelude.h"

// Any bytes are unpacked or refused, and nothing lands outside the target folder.
// Run it with -detect_leaks=0: the library leaks a few bytes for every damaged entry with a password.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    static const std::string top = "/dev/shm/mokala-fuzz-zip-" + std::to_string(getpid());
    if (!MakeFolders(top + "/out")) return 0;
    if (auto zip = ZipReader::FromBytes({reinterpret_cast<const char*>(data), size}, size % 2 ? "abc" : "")) {
        (void)zip->UnpackTo(top + "/out", {.mostBytes = 1 << 20});
        for (size_t i = 0; i < std::min<size_t>(zip->Entries().size(), 20); ++i) (void)zip->Read(i, 1 << 20);
    }
    if (ListFolders(top) != std::vector<std::string>{"out"} || !ListFiles(top).empty()) std::abort();
    (void)DeleteTree(top);
    return 0;
}
