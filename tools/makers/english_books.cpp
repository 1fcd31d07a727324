#include <fmt/format.h>

#include "book_pages.h"
#include "engine/audio/speech.h"
#include "english_lessons.h"
#include "maker.h"

namespace {

namespace fs = std::filesystem;

constexpr const char* kUsage =
    R"(Makes the packs of all English picture books from content/data/english/books.tsv and book_pages.tsv: pictures, voices, the pages of the
open book, and a strip of them for children who read aloud. The shelf FOLDER/books gets them.)";

constexpr int kPictureWidth = 800, kPictureHeight = 600;

struct Page {
    BookPage picture;
    std::string sentence, meaning;
};

// "Who's there?" may stand in a scene file.
std::string InFile(std::string text) {
    for (auto [plain, written] : {std::pair{"&", "&amp;"}, {"<", "&lt;"}, {"\"", "&quot;"}}) text = Replace(text, plain, written);
    return text;
}

// Everything that a book has of its own stands in one folder, which has its number.
class Book {
public:
    Book(const std::string& number, const std::string& title, const std::vector<Page>& pages, const std::string& poster)
        : number(number), folder("resource_android/levelresources/book" + number + "/") {
        files.push_back({folder + "Prefabs/sharehb000" + number + ".png", poster});
        for (size_t i = 0; i < pages.size(); ++i) {
            auto picture = fmt::format("picture{}", i + 1);
            files.push_back({folder + picture + ".png", DrawBookPage(pages[i].picture, kPictureWidth, kPictureHeight)->EncodePng()});
            files.push_back({folder + fmt::format("Audios/{}.mp3", i), Speak(pages[i].sentence, SpokenLanguage::English)->EncodeMp3()});
            auto shown = fmt::format(R"(<Object name="Picture"><Image sprite="book{}/{}"/></Object><Object name="Sentence"><Text text="{}"/></Object>)", number,
                                     picture, InFile(pages[i].sentence));
            open += fmt::format("  <Use template=\"Page\" name=\"Page{}\">{}<Object name=\"Meaning\"><Text text=\"{}\"/></Object></Use>\n", i + 1, shown,
                                InFile(pages[i].meaning));
            strip += fmt::format("  <Use template=\"Sheet\" name=\"Sheet{0}\" anchor=\"0 0.5\" at=\"{1} 0\"><Object name=\"Paper\">{2}</Object></Use>\n", i, 480 + 960 * i, shown);
        }
        AddTemplate("pages", "<Object name=\"Pages\" size=\"0 0\" pivot=\"0 0\">\n  <Use template=\"Page\" name=\"Page0\"/>\n" + open +
                                 "  <Object name=\"Teller\"><AudioSource/><EnglishBook.Teller/></Object>\n</Object>\n");
        for (auto* name : {"recordContent", "wordContent"})
            AddTemplate(name, fmt::format("<Object name=\"{}\" anchor=\"0 1\" pivot=\"0 0.5\" size=\"{} 720\">\n{}</Object>\n", name, 960 * pages.size(), strip));
        AddTemplate("shareBg", fmt::format("<Use template=\"Cover\"><Object name=\"Picture\"><Image sprite=\"book{}/picture1\"/></Object><Object name=\"Title\"><Text text=\"{}\"/></Object></Use>\n",
                                           number, InFile(title)));
    }
    std::vector<ZippedFile> files;

private:
    void AddTemplate(const std::string& name, const std::string& content) { files.push_back({folder + "Prefabs/" + name + ".xml", content}); }

    std::string number, folder, open, strip;
};

void MakeBooks(const fs::path& shelves) {
    std::map<int, std::vector<Page>> pages;
    for (auto& row : standin::ReadTable("english/book_pages"))
        pages[row["book"]].push_back({{row["place"], row["light"], Split(row["things"].get<std::string>(), ", ")}, row["sentence"], row["meaning"]});
    auto posters = DrawPosters(ReadLessons(), "noon");
    std::vector<MadePack> packs;
    for (auto& row : standin::ReadTable("english/books")) {
        size_t book = row["book_id"];
        auto number = std::to_string(book);
        auto files = Packed(fs::path(standin::ContentFolder()) / "made/english/book",
                            Book(number, row["name"], pages.at(int(book)), posters.at(book - 1).content).files);
        files.push_back(LicenceOfPictures(""));
        packs.push_back({{{"package_id", number}, {"item_id", number}, {"ver", "1.0"}}, files});
    }
    WriteShelf(shelves / "books/from-tables", packs);
}

}  // namespace

static const Maker maker("english_books", kUsage, MakeBooks);
