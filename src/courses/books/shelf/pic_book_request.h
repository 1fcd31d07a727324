#pragma once
#include "engine/gfx/sprite.h"
#include "engine/prelude.h"

// Preferences: the book that is open, and where the shelf was left.
namespace PicBookKeys {
inline constexpr const char *kBook = "PicBook_id", *kTabs = "PicBook_Cache_Pos", *kTab = "PicBook_Cache_Pos_id", *kBoards = "PicBook_Cache_Pos_list";
}

// The picture books of the home course, as this device knows them: the boards of a shelf, the books on them, and a
// picture for each. The latest lists are saved, so the shelf works without a network. An object of this class updates
// them; the static functions read them.
class PicBookRequest : public Object {
public:
    // A board, or a book on one. Of the `elite` books, those with the highest rank come first.
    struct ListData {
        int huiben_id = 0;
        std::string name, image;
        int rank = 0, elite = 0, category_id = 0;
    };
    struct EliteContent {
        std::vector<std::string> image;  // files of the covers
        std::vector<int> huiben_id;
        std::vector<std::string> name;
        std::vector<int> rank;
    };
    using Sprites = std::vector<Shared<Sprite>>;  // null where a file can't be read

    // Replaces the old lists once the new ones are complete, then downloads the missing pictures. Requests for lists are
    // repeated until they succeed or `adaptor` is gone; a picture that fails is skipped.
    void GetServerData(Component& adaptor);
    int MaxTaskCount = -1;  // pictures to download, at least 1; known once the lists are here
    int taskCount = 1;      // number of finished downloads, plus one
    bool isOver = false;    // everything has arrived
    static Task<> RequestBookList(int Category_id);  // one board alone, without its pictures

    static std::string Folder();  // of all pictures
    static bool HasList();
    static std::vector<int> GetCategoryId();
    static std::vector<std::string> GetCategoryName();
    static std::vector<std::string> GetCategoryImgAddresse();                // names of their pictures: "header_1.png"
    static std::vector<std::string> GetListItemImgAddress(int Category_id);  // of the covers, as their files have them: "cover_1"
    static std::vector<std::string> GetListItemName(int Category_id);
    static std::vector<int> GetHuibenId(int Category_id);
    static EliteContent GetElites();

    // Pictures are read on a worker.
    static Task<Sprites> GetCategoryImgSprites();
    static Task<Sprites> GetListItemSprites(int Category_id);
    static Task<Sprites> ReadSprites(std::vector<std::string> files);

private:
    SC_PRIVATE;
    Task<> Refresh();
    Task<> Fetch(std::string url, std::string file);
};
