/*
 * Builds one pack for each row of the books table. MakeBooks groups the page rows by book, hands
 * them to a Book in table order and then takes its files. While pages come in, Book stores each
 * picture and voice at once but gathers the scene texts of the open book and of the strip, which
 * Files wraps into templates at the end. So AddPage must have run for all pages before Files, and
 * Files may run only once, since each call appends the templates again.
 */
#include <fmt/format.h>

#include "book_pages.h"
#include "engine/audio/speech.h"
#include "english_lessons.h"
#include "maker.h"

namespace {

namespace fs = std::filesystem;

constexpr const char* kUsage =
    R"(Makes the packs of all English picture books from content/data/english/books.tsv and book_pages.tsv: pictures, voices, the pages of the
open book, and a strip of them for children who read aloud. Writes them to FOLDER/books.)";

constexpr int kPictureWidth = 800, kPictureHeight = 600;  // pixels
constexpr int kSheetWidth = 960;

struct Page {
    BookPage picture;
    std::string sentence, meaning;

    explicit Page(const standin::Json& row)
        : picture{row["place"], row["light"], Split(row["things"].get<std::string>(), ", ")}, sentence(row["sentence"]), meaning(row["meaning"]) {}
};

// Escapes a text for a scene file.
std::string EscapeXml(std::string text) {
    // The ampersand must go first: were it last, the one in a fresh "&lt;" would be escaped again,
    // and "<" would end up as "&amp;lt;".
    for (auto [plain, written] : {std::pair{"&", "&amp;"}, {"<", "&lt;"}, {"\"", "&quot;"}}) text = Replace(text, plain, written);
    return text;
}

// All files that belong to one book alone lie in a folder with its number.
class Book {
public:
    Book(int number, const std::string& title, const std::string& poster) : name("book" + std::to_string(number)) {
        Add("Prefabs/sharehb000" + std::to_string(number) + ".png", poster);
        // The cover shows picture1.png, which exists only once the first page has been added.
        AddTemplate("shareBg", fmt::format(R"(<Use template="Cover">{}<Object name="Title"><Text text="{}"/></Object></Use>)", Picture(1), EscapeXml(title)));
    }

    void AddPage(const Page& page) {
        int number = ++pages;
        Add(fmt::format("picture{}.png", number), DrawBookPage(page.picture, kPictureWidth, kPictureHeight)->EncodePng());
        // Pictures count from 1 but voices from 0: the first page gets picture1.png and
        // Audios/0.mp3.
        Add(fmt::format("Audios/{}.mp3", number - 1), Speak(page.sentence, SpokenLanguage::English)->EncodeMp3());
        auto shown = Picture(number) + fmt::format(R"(<Object name="Sentence"><Text text="{}"/></Object>)", EscapeXml(page.sentence));
        open += fmt::format(R"(  <Use template="Page" name="Page{}">{}<Object name="Meaning"><Text text="{}"/></Object></Use>)", number, shown, EscapeXml(page.meaning)) + "\n";
        // The x is the middle of the page's own stretch of the strip: 480 for page 1, 1440 for
        // page 2.
        strip += fmt::format(R"(  <Use template="Sheet" name="Sheet{}" anchor="0 0.5" at="{} 0"><Object name="Paper">{}</Object></Use>)", number,
                             kSheetWidth * (number - 1) + kSheetWidth / 2, shown) + "\n";
    }

    // The finished book, once all pages have been added: its own files, the open book, whose first page nobody sees, and the strip.
    std::vector<ZippedFile> Files() {
        AddTemplate("pages", R"(<Object name="Pages" size="0 0" pivot="0 0">
  <Use template="Page" name="Page0"/>
)" + open + R"(  <Object name="Teller"><AudioSource/><EnglishBook.Teller/></Object>
</Object>)");
        // Both templates hold the same strip, as wide as its sheets together: 5 pages give 4800.
        for (auto* content : {"recordContent", "wordContent"})
            AddTemplate(content, fmt::format(R"(<Object name="{}" anchor="0 1" pivot="0 0.5" size="{} 720">)", content, kSheetWidth * pages) + "\n" + strip + "</Object>");
        return files;
    }

private:
    std::string Picture(int page) const { return fmt::format(R"(<Object name="Picture"><Image sprite="{}/picture{}"/></Object>)", name, page); }
    void Add(const std::string& file, const std::string& content) { files.push_back({"resource_android/levelresources/" + name + "/" + file, content}); }
    void AddTemplate(const std::string& file, const std::string& content) { Add("Prefabs/" + file + ".xml", content + "\n"); }

    std::string name;
    int pages = 0;
    std::string open, strip;  // the pages of the open book and of the strip
    std::vector<ZippedFile> files;
};

void MakeBooks(const fs::path& shelves) {
    std::map<int, std::vector<standin::Json>> pages;
    // The order of the rows within a book becomes the order of its pages, as AddPage numbers them
    // itself.
    for (auto& row : standin::ReadRows("english/book_pages")) pages[row["book"]].push_back(row);
    auto posters = DrawPosters(ReadLessons(), "noon");
    std::vector<MadePack> packs;
    for (auto& row : standin::ReadTable("english/books")) {
        int number = row["book_id"];
        // Book n takes the poster at index n - 1, so its number must lie within the posters drawn,
        // or at() throws.
        Book book(number, row["name"], posters.at(size_t(number - 1)).content);
        // Here at() throws for a book without page rows, so no pack is made without pages.
        for (auto& page : pages.at(number)) InRow(page, [&] { book.AddPage(Page(page)); });
        auto files = Packed(fs::path(standin::ContentFolder()) / "made/english/book", book.Files());
        files.push_back(LicenceOfPictures(""));
        auto id = std::to_string(number);
        packs.push_back({{{"package_id", id}, {"item_id", id}, {"ver", "1.0"}}, files});
    }
    WriteShelf(shelves / "books/from-tables", packs);
}

}  // namespace

static const Maker maker("english_books", kUsage, MakeBooks);
