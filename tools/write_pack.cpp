#include <cstdio>

#include "courses/literacy/writing/write_pack.h"
#include "engine/prelude.h"

// Makes the source folder of a Write pack, for `tools/pack`:
//   build/dev/write_pack 人 writescene_1 FOLDER
int main(int argc, char** argv) {
    if (argc != 4) {
        std::fprintf(stderr, "write_pack CHARACTER SCENE FOLDER\n");
        return 2;
    }
    try {
        BuildTypes();
        MakeWritePack(argv[1], argv[3], argv[2]);
        return 0;
    } catch (const std::exception& e) {
        std::fprintf(stderr, "write_pack: %s\n", e.what());
        return 1;
    }
}
