/*
 * Runs the maker whose word is the first argument and hands it the others. Makers register
 * themselves in Maker::All before main begins, so none is named here. The status is 0 on success,
 * 1 if the maker fails or refuses its arguments, and 2 if no maker has the word.
 */
#include "maker.h"

// Makes the packs that come from tables, for the built-in servers.

int main(int count, char** arguments) {
    std::string reads;
    if (count > 2 && std::string_view(arguments[1]) == "--reads") {
        reads = arguments[2];
        // From here on, arguments[1] is the maker's word, with or without --reads.
        count -= 2;
        arguments += 2;
    }
    std::string_view word = count > 1 ? arguments[1] : "";
    for (auto* maker : Maker::All()) {
        if (maker->word != word) continue;
        try {
            BuildTypes();
            if (!reads.empty()) FilesRead::Watch();
            Folders::SetPersistent(BuildCache());  // voices are cached there
            if (maker->run({arguments + 2, arguments + count})) {
                if (!reads.empty()) WriteDepfile(reads);
                return 0;
            }
            std::fprintf(stderr, "make_packs %s FOLDER\n\n%s\n", arguments[1], maker->about);
        } catch (const std::exception& e) {
            std::fprintf(stderr, "make_packs %s: %s\n", arguments[1], e.what());
        }
        return 1;
    }
    std::fputs("make_packs [--reads FILE] MAKER FOLDER\n\nWith --reads, FILE lists the files of the program that were read, for ninja.\nMakers:", stderr);
    for (auto* maker : Maker::All()) std::fprintf(stderr, " %s", maker->word.data());
    std::fputs("\n", stderr);
    return 2;
}
