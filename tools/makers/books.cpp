#include <fmt/format.h>
#include <openssl/rand.h>

#include <future>

#include "base/deployment.h"
#include "book_pages.h"
#include "engine/audio/speech.h"
#include "engine/system/random.h"
#include "maker.h"

// Makes the picture books of the home course from content/data/books: pages in the shapes of phones and tablets, voices, and
// the films at the end of the books. The best books, and rhymes, also become films of the library.

namespace {

namespace fs = std::filesystem;
using standin::Json;

struct Shape {
    const char *shelf, *folder;  // the shelf of the servers, and the folder in the pack
    int width, height;
    bool isFilm = false;
};
constexpr Shape kShapes[] = {{"phone", "Mobile/", 1280, 720}, {"tablet", "Pad/", 960, 720}};

BookPage PageOf(const Json& row) { return {row["place"], row["light"], Split(row["things"].get<std::string>(), ", ")}; }
std::string Draw(const Json& row, int width, int height) {
    return InRow(row, [&] { return DrawBookPage(PageOf(row), width, height); })->EncodePng();
}

std::vector<Json> PagesOf(const Json& book) {
    static const auto table = standin::ReadRows("books/pages");
    std::vector<Json> pages;
    for (auto& row : table)
        if (row["huiben_id"] == book["huiben_id"]) pages.push_back(row);
    return pages;
}
std::map<int, std::vector<Json>> Rhymes() {
    std::map<int, std::vector<Json>> rhymes;
    for (auto& row : standin::ReadRows("books/rhymes")) rhymes[row["rhyme_id"]].push_back(row);
    return rhymes;
}

// Encodes the pictures in the background, since that takes longer than drawing them.
std::vector<ZippedFile> Pictures(const std::vector<Json>& pages, const Shape& shape) {
    std::vector<std::future<std::string>> packed;
    for (auto& row : pages) {
        auto page = PageOf(row);
        page.sentence = row["sentence"];
        page.isTitle = packed.empty();
        page.isTold = shape.isFilm;
        auto picture = InRow(row, [&] { return DrawBookPage(page, shape.width, shape.height); });
        packed.push_back(std::async(std::launch::async, [picture] { return picture->EncodePng(); }));
    }
    std::vector<ZippedFile> files;
    for (auto& png : packed) files.push_back({"page_" + std::to_string(files.size() + 1) + ".png", png.get()});
    return files;
}

std::vector<ZippedFile> Voices(const std::vector<Json>& pages) {
    std::vector<ZippedFile> files;
    for (auto& row : pages) {
        auto name = files.empty() ? "title" : "v" + std::to_string(files.size());
        files.push_back({name + ".mp3", Speak(row["sentence"], SpokenLanguage::Chinese)->EncodeMp3()});
    }
    return files;
}

std::vector<std::string> Endings(const Json& books) {
    std::vector<std::vector<ZippedFile>> orders;
    for (auto& book : books) {
        for (auto& hero : Split(book["heroes"].get<std::string>(), ", ")) InRow(book, [&] { CheckPicture(hero); });
        auto last = PagesOf(book).back();
        orders.push_back({{"lesson.txt", last["place"].get<std::string>() + " " + last["light"].get<std::string>() + "\n" + Replace(book["heroes"].get<std::string>(), ",", "") +
                                             "\n" + Replace(book["ending"].get<std::string>(), " | ", "\n")}});
    }
    return FilmStudio(standin::ContentFolder() + "made/books/film").Make(orders, books);
}

// Gives the encryption the same salt in each build. With a random one, each build would make different files of the same
// books, which families would download again. The password is in the program anyway.
int GiveSalt(unsigned char* bytes, int count) {
    std::generate_n(bytes, count, [] { return uint8_t(Random::Int(0, 256)); });
    return 1;
}

// Puts the files into an archive with a password. Both names that the app knows for it are in use.
std::vector<ZippedFile> Encrypted(const std::vector<ZippedFile>& files, int book) {
    static const RAND_METHOD salt{.bytes = &GiveSalt};
    RAND_set_rand_method(&salt);
    Random::SetSeed(uint64_t(book));
    auto archive = MakeZip(files, Deployment("books.password"));
    if (!archive) throw std::runtime_error(archive.Error().details);
    return {{book % 4 ? "res.dat" : "0", *archive}};
}

void MakeBooks(const fs::path& shelves) {
    auto books = standin::ReadRows("books/books");
    auto films = Endings(books);
    for (auto& shape : kShapes) {
        std::vector<MadePack> packs;
        for (auto& book : books) {
            auto pages = PagesOf(book);
            int number = book["huiben_id"];
            auto files = Pictures(pages, shape);
            for (auto& voice : Voices(pages)) files.push_back(voice);
            files.push_back({"video.mp4", films[packs.size()]});
            if (book["form"] == "archive") files = Encrypted(files, number);
            files.push_back(LicenceOfPictures(""));
            for (auto& file : files) file.name = shape.folder + file.name;
            auto id = std::to_string(number);
            packs.push_back({{{"package_id", id}, {"item_id", id}, {"huiben_id", id}, {"library_id", "0"}, {"ver", "1.0"}}, files});
        }
        WriteShelf(shelves / shape.shelf / "from-tables", packs);
    }
}

// ---------- Films of the library

// Names the friends whom the page's picture shows, so that the film doesn't place them beside it as well.
std::string FilmPage(int number, const Json& row) {
    std::string friends;
    for (auto& thing : PageOf(row).things)
        if (auto colon = thing.find(':'); colon != thing.npos) friends += fmt::format(R"(<Object name="{}"/>)", thing.substr(0, colon));
    return fmt::format(R"(<Object name="Page{0}" size="1280 720" active="{1}"><Image sprite="page_{0}"/>{2}</Object>)", number, number == 1, friends);
}

void MakeFilms(const fs::path& folder) {
    constexpr Shape kFilm{"", "", 960, 540, true};
    std::vector<std::string> names;
    std::vector<std::vector<ZippedFile>> orders;
    auto add = [&](const std::string& name, const std::vector<Json>& pages) {
        std::string lines, shown;
        for (size_t i = 0; i < pages.size(); ++i) {
            lines += pages[i]["sentence"].get<std::string>() + "\n";
            shown += FilmPage(int(i) + 1, pages[i]);
        }
        names.push_back(name);
        orders.push_back(Pictures(pages, kFilm));
        orders.back().push_back({"lesson.txt", lines});
        orders.back().push_back({"pages.xml", "<Object name=\"Pages\">" + shown + "</Object>"});
        auto cover = PageOf(pages[0]);
        cover.lift = 90;
        WriteMade(folder / (name + ".png"), DrawBookPage(cover, 480, 270)->EncodePng());
    };
    fs::remove_all(folder);
    for (auto& book : standin::ReadTable("books/books"))
        if (book["rank"].is_number()) add("book_" + std::to_string(book["huiben_id"].get<int>()), PagesOf(book));
    for (auto& [id, pages] : Rhymes()) add("rhyme_" + std::to_string(id), pages);
    auto films = FilmStudio(standin::ContentFolder() + "made/books/reading").Make(orders);
    for (size_t i = 0; i < films.size(); ++i) WriteMade(folder / (names[i] + ".mp4"), films[i]);
}

// Draws the pictures of the shelf: a cover for each book, and one at the head of each board.
void DrawShelf(const fs::path& pictures) {
    fs::remove_all(pictures);
    for (auto& book : standin::ReadTable("books/books"))
        WriteMade(pictures / ("cover_" + std::to_string(book["huiben_id"].get<int>()) + ".png"), Draw(PagesOf(book).front(), 420, 340));
    for (auto& category : standin::ReadRows("books/categories"))
        WriteMade(pictures / ("header_" + std::to_string(category["category_id"].get<int>()) + ".png"), Draw(category, 300, 900));
}

// Runs before anything is made, since making a book takes a while.
void CheckTables() {
    for (auto& thing : standin::ReadRows("books/things")) InRow(thing, [&] { CheckPicture(thing["picture"]); });
    for (auto& row : standin::ReadRows("books/pages")) InRow(row, [&] { CheckFields(row, {"huiben_id", "place", "light", "things", "sentence"}); });
    for (auto& row : standin::ReadRows("books/rhymes")) InRow(row, [&] { CheckFields(row, {"rhyme_id", "place", "light", "things", "sentence"}); });
    for (auto& book : ReadNumbered("books/books", {"huiben_id", "category_id", "name", "form", "heroes", "ending"}))
        InRow(book, [&] {
            CheckListed(book, "category_id", "books/categories");
            CheckListed(book, "huiben_id", "books/pages");
        });
}

void MakeAll(const fs::path& shelves) {
    CheckTables();
    MakeBooks(shelves);
    DrawShelf(shelves / "pictures");
    MakeFilms(shelves / "films");
}

}  // namespace

static const Maker maker("books", "the picture books of the home course", MakeAll);
