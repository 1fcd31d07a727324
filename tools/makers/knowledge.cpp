#include "maker.h"
#include "standin/tables.h"

// Makes the films of the knowledge course, one for each line of content/data/knowledge/items.tsv: the folder FILMS gets
// "1.mp4" and so on. The same small story tells all of them (content/made/knowledge/film).

namespace {

using standin::Json;

std::string TextOf(const Json& item, const std::string& column) { return item[column].get<std::string>(); }

std::string NameOf(const std::string& picture) {
    static const Json names = standin::ReadTable("knowledge/pictures");
    for (auto& row : names)
        if (row["picture"] == picture) return row["name"];
    throw std::runtime_error("pictures.tsv has no name for " + picture);
}

std::vector<ZippedFile> Lesson(const Json& item) {
    auto place = Split(TextOf(item, "place"), " "), fits = Split(TextOf(item, "fits"), " "), others = Split(TextOf(item, "others"), " ");
    std::ranges::for_each(fits, CheckPicture), std::ranges::for_each(others, CheckPicture);
    std::string text = "question\t" + TextOf(item, "name") + "\nplace\t" + place.at(0) + "\ntint\t" + place.at(1) + "\nmanner\t" +
                       TextOf(item, "manner") + "\nodd\t" + others.at(0) + "\njoke\t" + TextOf(item, "joke") + "\n";
    for (size_t i = 0; i < fits.size(); ++i) text += "picture" + std::to_string(i + 1) + "\t" + fits[i] + "\n";
    text += "fact\t" + TextOf(item, "fact1") + "\nnames\t" + NameOf(fits[1]) + "，" + NameOf(fits[2]) + "，" + NameOf(fits[3]) + "\n";
    return {{"lesson.txt", text}};
}

void MakeFilms(const std::filesystem::path& shelves) {
    auto items = standin::ReadRows("knowledge/items");
    std::vector<std::vector<ZippedFile>> lessons;
    for (auto& item : items) lessons.push_back(InRow(item, [&] { return Lesson(item); }));
    auto films = FilmStudio(standin::ContentFolder() + "made/knowledge/film").Make(lessons, items);
    std::filesystem::remove_all(shelves / "films");
    for (size_t i = 0; i < films.size(); ++i) WriteMade(shelves / "films" / (std::to_string(items[i]["item_id"].get<int>()) + ".mp4"), films[i]);
}

}  // namespace

static const Maker maker("knowledge", "the films of the knowledge course for the servers", MakeFilms);
