#pragma once
#include "base/course.h"
#include "content/pack_catalogue.h"

// A kind of content on the device: a tab of its course's storage screen.
struct StorageTab {
    struct Item {
        int id;  // also of its packs
        std::string name;
    };

    AppType course;
    const char *name, *title, *picture;
    std::vector<PackFolders& (*)()> catalogues;  // the first has the items; the others are only deleted together with all items
    std::vector<Item> (*items)();
    // Rows of a shelf are numbered by position, those of levels by their own number. Character tests have a number in their name.
    enum Kind { Levels, Shelf, CharacterTests, Tank } kind = Levels;

    static const std::vector<StorageTab>& All();
    static std::vector<const StorageTab*> Of(AppType course);

    std::vector<Item> Rows() const;  // named for parents, each item once
    std::set<int> ItemsHere() const { return catalogues[0]().ItemsHere(); }
    Task<Result<>> Delete(int itemId) const;  // `PackFolders::kEveryItem` for all
};

// Asks a parent, then deletes the item from all `tabs` while a message asks to wait, and shows the result. `done` runs last.
void AskToDelete(std::vector<const StorageTab*> tabs, int itemId, Action done);
