#pragma once
#include "base/course.h"
#include "content/pack_catalogue.h"

// A kind of content that lies on the device: a tab of its course's storage screen.
struct StorageTab {
    struct Item {
        int id;  // that of its packs
        std::string name;
    };

    AppType course;
    const char *name, *title, *picture;
    std::vector<PackFolders& (*)()> catalogues;  // the first one has the items; the others go only with all of them
    std::vector<Item> (*items)();
    // Rows of a shelf have the number of their place, those of levels their own. Names of character tests have one already.
    enum Kind { Levels, Shelf, CharacterTests, Tank } kind = Levels;

    static const std::vector<StorageTab>& All();
    static std::vector<const StorageTab*> Of(AppType course);

    std::vector<Item> Rows() const;  // with the names that parents read, each item once
    std::set<int> ItemsHere() const { return catalogues[0]().ItemsHere(); }
    Task<Result<>> Delete(int itemId) const;  // or `PackFolders::kEveryItem`
};

// Asks a parent; then these go while people see that something is done, and read how it went. `done` runs last.
void AskToDelete(std::vector<const StorageTab*> tabs, int itemId, Action done);
