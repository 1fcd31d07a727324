#pragma once
#include "pack_shelf.h"

// A word that the program `make_packs` understands, and what it makes. Each file of tools/makers has one:
//
//   static const Maker maker("english_songs", "what it makes, and from which table", MakeSongs);
//
// The build runs `make_packs english_songs packs/english`; the first part of the word is the course.
struct Maker {
    using Shelves = void (*)(const std::filesystem::path& shelves);
    using Arguments = std::vector<std::string>;

    Maker(const char* word, const char* about, Shelves make)
        : Maker(word, about, [make](const Arguments& given) {
              if (given.size() != 1) return false;
              make(given[0]);
              return true;
          }) {}
    // For makers that can do more than fill the shelves of a folder. `run` returns false when the arguments make no sense.
    Maker(const char* word, const char* about, std::function<bool(const Arguments&)> run) : word(word), about(about), run(std::move(run)) {
        All().push_back(this);
    }
    Maker(const Maker&) = delete;

    static std::vector<const Maker*>& All() {
        static std::vector<const Maker*> all;
        return all;
    }

    std::string_view word;
    const char* about;
    std::function<bool(const Arguments&)> run;
};
