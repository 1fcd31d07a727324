/*
 * Keeps the lists of boards and books in Preferences and their pictures in a folder, and brings
 * both up to date from the server. Refresh asks for the lists, replaces the saved ones through
 * Keep, then downloads the pictures that have no file yet. The static readers rebuild their
 * vectors from numbered keys, up to the saved counts. These counts tie everything together: Forget
 * needs the old ones to find the old keys, so it has to run before new ones are written.
 */
#include "courses/books/shelf/pic_book_request.h"

#include "account/login_step.h"
#include "base/kept_picture.h"
#include "base/path_helper.h"
#include "content/module_catalogues.h"
#include "engine/io/files.h"
#include "engine/io/preferences.h"
#include "net/api.h"
#include "net/pauses.h"

SC_RECORD(PicBookRequest::ListData, huiben_id, name, image, rank, elite, category_id)
SC_CLASS(PicBookRequest, Object, GetCategoryId, GetCategoryName, GetCategoryImgAddresse, GetListItemImgAddress, GetListItemName, GetHuibenId, RequestBookList)

namespace {

using Book = PicBookRequest::ListData;

// kIds holds the category ids joined by commas, in the order of the boards, so its first id
// belongs to board 1.
constexpr const char *kCount = "PicBookCategory_count", *kIds = "category_id_array";

// ---------- Keys. Boards and books are counted from 1.

std::string BoardKey(const char* what, int board) { return std::string("PicBookImg_") + what + std::to_string(board); }
std::string BookCount(int category) { return "category_id" + std::to_string(category) + "-category_id_count"; }
// The name of the second book in category 7 is under "category_id7-PicBookListImg_name2".
std::string BookKey(int category, const char* what, int book) {
    return "category_id" + std::to_string(category) + "-PicBookListImg_" + what + std::to_string(book);
}
int Boards() { return Preferences::GetInt(kCount); }
int Books(int category) { return Preferences::GetInt(BookCount(category)); }

// Calls `read` with 1 to `count` and collects the results, so entry 0 of the vector is number 1 of
// the keys. A count of 0 gives an empty vector.
template <class F> auto Each(int count, F read) {
    std::vector<decltype(read(1))> all;
    for (int i = 1; i <= count; ++i) all.push_back(read(i));
    return all;
}

// ---------- Files

std::string HeaderFile(const std::string& name) { return PicBookRequest::Folder() + "Header/" + Replace(name, ".png", ""); }
// Files have no ending: "cover_1.png" of category 7 becomes "Category/7/cover_1" in the folder. A
// name that has already lost its ending passes unchanged, so callers may give either form.
std::string CoverFile(int category, const std::string& name) { return PicBookRequest::Folder() + "Category/" + std::to_string(category) + "/" + Replace(name, ".png", ""); }

// ---------- Keeping lists

void Forget() {
    // kCount and kIds stay, because Keep overwrites them right afterwards.
    for (int board = 1; board <= Boards(); ++board)
        for (auto* what : {"address", "name"}) Preferences::Delete(BoardKey(what, board));
    for (int category : PicBookRequest::GetCategoryId()) {
        for (int book = 1; book <= Books(category); ++book)
            for (auto* what : {"address", "name", "huibenId", "elite", "rank"}) Preferences::Delete(BookKey(category, what, book));
        // Deleted after the books, since the loop above asks for this count on every pass.
        Preferences::Delete(BookCount(category));
    }
}

// A different number of boards means a different shelf, for which nothing of the old one is of use.
void MakeRoomFor(size_t boards) {
    // With 5 boards saved and 6 arriving, the place where the shelf was left and all pictures go;
    // Refresh then finds no files and downloads everything. With 5 and 5 the pictures stay and
    // only the lists are cleared. On a device without a list there is nothing to delete.
    if (Boards() != 0 && size_t(Boards()) != boards) {
        for (auto* key : {PicBookKeys::kTabs, PicBookKeys::kTab, PicBookKeys::kBoards}) Preferences::Delete(key);
        (void)DeleteTree(PicBookRequest::Folder());
    }
    Forget();
}

// Saves the books of the list that belong to the category.
void KeepBooks(int category, const std::vector<Book>& books) {
    int count = 0;
    for (auto& book : books) {
        if (book.category_id != category) continue;
        // Places run without gaps within a category: of books in categories 7, 8 and 7, the first
        // gets place 1 and the third place 2. `count` rises once for each book, when the lambda is
        // made, so the five keys below share one place.
        auto key = [&, place = ++count](const char* what) { return BookKey(category, what, place); };
        Preferences::SetText(key("address"), FileNameOf(book.image));
        Preferences::SetText(key("name"), book.name);
        Preferences::SetInt(key("huibenId"), book.huiben_id);
        Preferences::SetInt(key("elite"), book.elite);
        Preferences::SetInt(key("rank"), book.rank);
    }
    // Readers stop at this count, so it has to equal the last place written. A category without
    // books gets 0.
    Preferences::SetInt(BookCount(category), count);
}

// The old lists must be gone before the new count and ids are written, because clearing them
// relies on the old values.
void Keep(const std::vector<Book>& boards, const std::vector<Book>& books) {
    MakeRoomFor(boards.size());
    Preferences::SetInt(kCount, int(boards.size()));
    std::vector<std::string> ids;
    for (auto& board : boards) {
        ids.push_back(std::to_string(board.category_id));
        // The id was added just above, so the size of `ids` is this board's number, starting with
        // 1.
        Preferences::SetText(BoardKey("address", int(ids.size())), FileNameOf(board.image));
        Preferences::SetText(BoardKey("name", int(ids.size())), board.name);
    }
    Preferences::SetText(kIds, Join(ids, ","));
    for (auto& board : boards) KeepBooks(board.category_id, books);
}

// Saves a reply as it came, but without the common beginning of its addresses. Nothing here reads the copy.
void KeepCopy(const ApiReply& reply, const std::vector<std::string>& addresses, const std::string& key, const std::string& file) {
    if (addresses.empty()) return;
    // Cuts after the last slash of the first address: "a/b/x.png" gives "a/b/". If one address
    // begins differently, the text is saved whole and the key with "Pass" is set to 1.
    auto start = addresses[0].substr(0, addresses[0].rfind('/') + 1);
    bool isShared = std::ranges::all_of(addresses, [&](auto& address) { return address.starts_with(start); });
    Preferences::SetText(key, start);
    if (!isShared) Preferences::SetInt(key + "Pass", 1);
    if (MakeFolders(file.substr(0, file.rfind('/')))) (void)WriteFile(file, isShared ? Replace(reply.text, start, "") : reply.text);
}

// T and Owner are separate so that the member may also come from a base class of T.
template <class T, class Owner> std::vector<std::string> Addresses(const std::vector<T>& list, std::string Owner::*address) {
    std::vector<std::string> all;
    for (auto& one : list) all.push_back(one.*address);
    return all;
}

}  // namespace

// ---------- Bringing it up to date

void PicBookRequest::GetServerData(Component& adaptor) { adaptor.Start(Refresh()); }

// Runs as a task of the adaptor but goes on using this object's members after every wait, so the
// object has to stay alive as long as the task does.
Task<> PicBookRequest::Refresh() {
    Api server(CourseOf(AppType::Chinese));
    ApiReply categories;
    std::vector<Book> boards, books;
    // Leaves the loop only with both lists filled. If the books fail, the boards are requested
    // again too, so both come from the same round. Until then the saved lists are untouched.
    for (Pauses pauses;; co_await pauses.Next()) {
        categories = co_await server.Get("v1/huiben/category");
        boards = categories.List<Book>().Data;
        if (!boards.empty()) books = (co_await server.Get("v1/huiben/list", {{"category_id", ""}, {"pageSize", "99999"}})).List<Book>().Data;
        if (!books.empty()) break;
        Log("获取列表超时");
    }
    // KeepBooks would pass over books without a board anyway; removing them here also spares the
    // download of their covers.
    std::erase_if(books, [&](auto& book) { return std::ranges::find(boards, book.category_id, &Book::category_id) == boards.end(); });
    Keep(boards, books);
    KeepCopy(categories, Addresses(boards, &Book::image), "PicBook_CDN_CategoryPrefix", Folder() + "Category.txt");
    RunInBackground(Ignore(BookResService::getInstance().RequestResList(true)));

    // Keyed by file, so books of one category that share a picture name cause one download.
    std::map<std::string, std::string> missing;  // addresses by file
    auto add = [&](const std::string& url, const std::string& file) {
        if (FileNameOf(url).empty() || FileExists(file)) return;
        (void)DeleteTree(file + ".png");  // a copy that was saved with its ending
        missing[file] = url;
    };
    for (auto& board : boards) add(board.image, HeaderFile(FileNameOf(board.image)));
    for (auto& book : books) add(book.image, CoverFile(book.category_id, FileNameOf(book.image)));
    // Three missing pictures give 3, while taskCount runs from 1 to 4; with none missing both are
    // 1. taskCount therefore reaches this number with one picture still on its way, and `isOver`
    // is the sign that all have ended.
    MaxTaskCount = std::max(1, int(missing.size()));
    // All downloads are started before the first is waited for, so they run side by side and the
    // order of waiting doesn't matter.
    std::vector<TaskHandle> downloads;
    for (auto& [file, url] : missing) downloads.push_back(StartTask(*this, Fetch(url, file)));
    for (auto& download : downloads) co_await Finished(download);
    // Set before the last request, so whoever waits for the pictures needn't wait for the list of
    // packages, of which just a copy is kept.
    isOver = true;
    auto packs = co_await server.Get(ApplicationUtil::IsDeviceForPad() ? "v1/huiben/pad-package" : "v1/huiben/package");
    KeepCopy(packs, Addresses(packs.List<BookResInfo>().Data, &BookResInfo::LevelFile), "PicBook_CDN_PackagePrefix", Folder() + "Package/Res.txt");
}

Task<> PicBookRequest::RequestBookList(int category) {
    auto books = (co_await Api(CourseOf(AppType::Chinese)).Get("v1/huiben/list", {{"category_id", std::to_string(category)}})).List<Book>();
    // A failed request leaves the saved board as it was. A successful but empty reply sets its
    // count to 0.
    if (books.Code == 0) KeepBooks(category, books.Data);
    else Log("获取绘本<" + std::to_string(category) + ">超时");
}

// Takes its strings by value, so the task has its own copies whatever becomes of the caller's.
Task<> PicBookRequest::Fetch(std::string url, std::string file) {
    if (MakeFolders(file.substr(0, file.rfind('/')))) (void)co_await LoadPicture(url, file);
    // Counts failures too; otherwise one broken picture would keep the progress from reaching its
    // end.
    ++taskCount;
}

// ---------- What is kept

std::string PicBookRequest::Folder() { return PathHelper::GetSaveDirectory(CourseOf(AppType::Chinese)) + "Huiben/"; }
bool PicBookRequest::HasList() { return Boards() > 0; }

// Pieces that aren't numbers are left out: "7,8,12" gives 7, 8 and 12.
std::vector<int> PicBookRequest::GetCategoryId() {
    std::vector<int> ids;
    for (auto& id : Split(Preferences::GetText(kIds), ","))
        if (int64_t number; ParseNumber(id, number)) ids.push_back(int(number));
    return ids;
}
std::vector<std::string> PicBookRequest::GetCategoryName() {
    return Each(Boards(), [](int board) { return Preferences::GetText(BoardKey("name", board)); });
}
std::vector<std::string> PicBookRequest::GetCategoryImgAddresse() {
    return Each(Boards(), [](int board) { return Preferences::GetText(BoardKey("address", board)); });
}
std::vector<std::string> PicBookRequest::GetListItemName(int category) {
    return Each(Books(category), [=](int book) { return Preferences::GetText(BookKey(category, "name", book)); });
}
std::vector<int> PicBookRequest::GetHuibenId(int category) {
    return Each(Books(category), [=](int book) { return Preferences::GetInt(BookKey(category, "huibenId", book)); });
}

std::vector<std::string> PicBookRequest::GetListItemImgAddress(int category) {
    return Each(Books(category), [=](int book) { return Replace(Preferences::GetText(BookKey(category, "address", book)), ".png", ""); });
}

// Gathers the elite books of all categories into one list, sorts it, and splits it into vectors in
// which the same position means the same book.
PicBookRequest::EliteContent PicBookRequest::GetElites() {
    struct Elite {
        std::string image;
        int id;
        std::string name;
        int rank;
    };
    std::vector<Elite> elites;
    for (int category : GetCategoryId()) {
        auto covers = GetListItemImgAddress(category), names = GetListItemName(category);
        auto ids = GetHuibenId(category);
        // Keys count books from 1 and the vectors from 0, hence `i` beside `book`.
        for (int book = 1; book <= Books(category); ++book)
            if (size_t i = size_t(book - 1); Preferences::GetInt(BookKey(category, "elite", book)) == 1)
                elites.push_back({CoverFile(category, covers[i]), ids[i], names[i], Preferences::GetInt(BookKey(category, "rank", book))});
    }
    // Stable, so books of equal rank keep the order of their boards and places: ranks 3, 9, 9
    // become 9, 9, 3 with the two nines in their old order.
    std::ranges::stable_sort(elites, std::greater(), &Elite::rank);
    EliteContent content;
    for (auto& elite : elites) {
        content.image.push_back(elite.image);
        content.huiben_id.push_back(elite.id);
        content.name.push_back(elite.name);
        content.rank.push_back(elite.rank);
    }
    return content;
}

// ---------- Pictures

Task<PicBookRequest::Sprites> PicBookRequest::GetCategoryImgSprites() {
    auto files = GetCategoryImgAddresse();
    // The order is kept, so each sprite has the same position as its board's name and id.
    for (auto& file : files) file = HeaderFile(file);
    return ReadSprites(std::move(files));
}
Task<PicBookRequest::Sprites> PicBookRequest::GetListItemSprites(int category) {
    auto files = GetListItemImgAddress(category);
    for (auto& file : files) file = CoverFile(category, file);
    return ReadSprites(std::move(files));
}

// Deletes pictures that can't be read, so that they are downloaded again another time.
Task<PicBookRequest::Sprites> PicBookRequest::ReadSprites(std::vector<std::string> files) {
    // All readings start before the first is awaited. The task owns `files`, because the functions
    // that call it return without waiting and their own vectors are gone by then.
    std::vector<Async<Shared<Texture>>> readings;
    for (auto& file : files) readings.push_back(ReadPicture(file));
    Sprites sprites;
    for (auto& file : files) {
        // Each pass adds exactly one sprite, null included, so the size is the index of the
        // reading that belongs to `file`.
        auto picture = co_await readings[sprites.size()];
        if (!picture && FileExists(file)) (void)DeleteTree(file);
        sprites.push_back(picture ? Make<Sprite>(picture) : nullptr);
    }
    co_return sprites;
}
