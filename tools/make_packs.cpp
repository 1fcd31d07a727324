#include "maker.h"

// Makes the packs that come from tables, for the servers inside the program.

int main(int count, char** arguments) {
    std::string_view word = count > 1 ? arguments[1] : "";
    for (auto* maker : Maker::All()) {
        if (maker->word != word) continue;
        try {
            BuildTypes();
            Folders::SetPersistent(std::filesystem::temp_directory_path() / "mokala-pack");  // voices are kept there
            if (maker->run({arguments + 2, arguments + count})) return 0;
            std::fprintf(stderr, "make_packs %s FOLDER\n\n%s\n", arguments[1], maker->about);
        } catch (const std::exception& e) {
            std::fprintf(stderr, "make_packs %s: %s\n", arguments[1], e.what());
        }
        return 1;
    }
    std::fputs("make_packs MAKER FOLDER\n\nMakers:", stderr);
    for (auto* maker : Maker::All()) std::fprintf(stderr, " %s", maker->word.data());
    std::fputs("\n", stderr);
    return 2;
}
