/*
 * Turns each row of the items table into a small text, has all films made from these texts in one
 * go, and writes them out under the item numbers. Lesson checks a row before it builds the text,
 * so a mistake in the table stops the run before the first film is ordered.
 */
#include "maker.h"
#include "standin/tables.h"

// Makes the films of the knowledge course, one for each line of content/data/knowledge/items.tsv: "films/1.mp4" and so on.
// They all tell their facts with the same small story (content/made/knowledge/film).

namespace {

using standin::Json;

std::string TextOf(const Json& item, const std::string& column) { return item[column].get<std::string>(); }

std::string NameOf(const std::string& picture) {
    // Read at the first call and then kept, as each item looks up many names.
    static const Json names = standin::ReadTable("knowledge/pictures");
    for (auto& row : names)
        if (row.at("picture") == picture) return row.at("name");
    throw std::runtime_error("pictures.tsv has no name for " + picture);
}

std::vector<ZippedFile> Lesson(const Json& item) {
    auto place = Split(TextOf(item, "place"), " "), fits = Split(TextOf(item, "fits"), " "), others = Split(TextOf(item, "others"), " ");
    if (fits.size() != 4 || others.size() != 4) throw std::runtime_error("a question needs four pictures that fit and four others");
    if (place.size() != 2) throw std::runtime_error("write a place and its light, like Meadow noon, instead of \"" + TextOf(item, "place") + "\"");
    for (auto* pictures : {&fits, &others})
        for (auto& picture : *pictures) {
            CheckPicture(picture);
            NameOf(picture);  // the servers need its name
        }
    // Each line is a key, a tab and a value. Of the four others, only the first appears in the
    // film; the rest are merely checked above.
    std::string text = "question\t" + TextOf(item, "name") + "\nplace\t" + place.at(0) + "\ntint\t" + place.at(1) + "\nmanner\t" +
                       TextOf(item, "manner") + "\nodd\t" + others.at(0) + "\njoke\t" + TextOf(item, "joke") + "\n";
    for (size_t i = 0; i < fits.size(); ++i) text += "picture" + std::to_string(i + 1) + "\t" + fits[i] + "\n";
    // Names only the second to fourth of the pictures that fit.
    text += "fact\t" + TextOf(item, "fact1") + "\nnames\t" + NameOf(fits[1]) + "，" + NameOf(fits[2]) + "，" + NameOf(fits[3]) + "\n";
    return {{"lesson.txt", text}};
}

void MakeFilms(const std::filesystem::path& shelves) {
    auto items = ReadNumbered("knowledge/items", {"item_id", "album_id", "name", "fits", "others", "place", "manner", "joke", "fact1", "fact2", "fact3"});
    std::vector<std::vector<ZippedFile>> lessons;
    for (auto& item : items)
        InRow(item, [&] {
            CheckListed(item, "album_id", "knowledge/albums");
            lessons.push_back(Lesson(item));
        });
    auto films = FilmStudio(standin::ContentFolder() + "made/knowledge/film").Make(lessons, items);
    // Old films go only after all new ones have been made, so a failure before this leaves them in
    // place. This also drops films whose items have left the table.
    std::filesystem::remove_all(shelves / "films");
    // The file is named after the item's number, not its position: item 12 in the first row
    // becomes 12.mp4.
    for (size_t i = 0; i < films.size(); ++i) WriteMade(shelves / "films" / (std::to_string(items[i]["item_id"].get<int>()) + ".mp4"), films[i]);
}

}  // namespace

static const Maker maker("knowledge", "the films of the knowledge course for the servers", MakeFilms);
