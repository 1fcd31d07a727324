/*
 * Builds the files of a lesson's packs in memory from the table of lessons. ReadLessons turns each
 * row into a LessonContent, and CardPackFiles and ReadPackFiles each turn one of those into a list
 * of files: the licence, the pictures, and last the JSON that was filled along with them. A source
 * picture that can't be read throws, so no list with gaps is returned.
 */
#include "courses/english/talk/lesson_packs.h"

#include <fmt/format.h>

#include "courses/english/talk/click_card.h"
#include "courses/english/talk/follow_talk.h"
#include "engine/io/files.h"
#include "engine/run/folders.h"
#include "standin/tables.h"

namespace {

constexpr size_t kCardsOfFirstLesson = 4;  // its tutorial knows that row

std::string Read(const std::string& file) {
    auto text = ReadFile(Folders::Assets() + "/pictures/" + file);
    if (!text) throw std::runtime_error(text.Error().details);
    return *text;
}
ZippedFile Licence() { return {"pictures.md", Read("README.md")}; }

// Spaces around the separators don't matter, since each part is trimmed.
std::vector<std::string> Parts(const standin::Json& row, const char* column, const char* between) {
    std::vector<std::string> parts;
    for (auto& part : Split(row[column].get<std::string>(), between)) parts.emplace_back(Trim(part));
    return parts;
}

// The words of a lesson that a sentence has, in its order: "These are my eyes." shows an eye.
std::vector<std::string> PicturesOf(const std::string& sentence, const LessonContent& lesson) {
    constexpr size_t kMost = 2;
    std::map<size_t, const LessonContent::Word*> found;  // "ice cream" goes before "ice"
    // The space put before both makes a match begin at the start of a word: "car" isn't found in
    // "scar", but "eye" is found in "eyes". Only the sentence is turned to lower case, so the
    // lesson's words have to be in lower case to be found.
    for (auto& word : lesson.words)
        if (auto at = (" " + ToLower(sentence)).find(" " + word.text); at != std::string::npos)
            if (auto& longest = found[at]; !longest || longest->text.size() < word.text.size()) longest = &word;
    std::vector<std::string> pictures;
    for (auto& [at, word] : found)
        if (pictures.size() < kMost) pictures.push_back(word->picture);
    // A sentence that names none of the words shows the first one, so a lesson needs at least one
    // word.
    if (pictures.empty()) pictures.push_back(lesson.words.front().picture);
    return pictures;
}

// Things on a meadow, side by side.
std::string DrawPage(const std::vector<std::string>& pictures) {
    constexpr int kWidth = 720, kHeight = 420, kGround = 372;
    int size = pictures.size() == 1 ? 320 : 290;
    std::string drawing = fmt::format(
        R"svg(<svg xmlns="http://www.w3.org/2000/svg" width="{0}" height="{1}" viewBox="0 0 {0} {1}"><defs><linearGradient id="sky" x2="0" y2="1"><stop offset="0" stop-color="#BFE6FB"/><stop offset="1" stop-color="#FFF6E0"/></linearGradient></defs><rect width="{0}" height="{1}" rx="28" fill="url(#sky)"/><path d="M0 330 Q180 270 380 320 T720 300 V392 Q720 420 692 420 H28 Q0 420 0 392 Z" fill="#B9E09B"/>)svg",
        kWidth, kHeight);
    for (size_t i = 0; i < pictures.size(); ++i) {
        // The middle of equal columns: one picture stands at 360, two at 180 and 540. At a size of
        // 290 those two span 35 to 325 and 395 to 685, so they don't touch.
        int middle = kWidth * int(2 * i + 1) / int(2 * pictures.size());
        drawing += fmt::format(R"(<ellipse cx="{}" cy="{}" rx="{}" ry="16" fill="#8FBF72"/>)", middle, kGround, size * 3 / 8);
        auto thing = Read(pictures[i] + ".svg");
        // Keeps only what is inside the outer <svg> tag; looking for "<svg" first skips a header
        // before it. The tag written below replaces it, so source pictures have to be drawn on a
        // field of 72 by 72.
        auto begin = thing.find('>', thing.find("<svg")) + 1, end = thing.rfind("</svg>");
        // A tenth of the picture reaches below the ground line: at size 290 it starts at 372 - 290
        // + 29 = 111 and ends at 401.
        drawing += fmt::format(R"(<svg x="{}" y="{}" width="{}" height="{}" viewBox="0 0 72 72">)", middle - size / 2, kGround - size + size / 10, size, size) +
                   thing.substr(begin, end - begin) + "</svg>";
    }
    return drawing + "</svg>";
}

}  // namespace

std::vector<LessonContent> ReadLessons() {
    std::vector<LessonContent> lessons;
    for (auto& row : standin::ReadTable("english/lessons")) {
        LessonContent lesson{row["lesson"], row["letter"], {}, Parts(row, "sentences", "|")};
        for (auto& word : Parts(row, "words", ",")) {
            // "eye=eyes" gives the text "eye" with the picture "eyes"; a plain "cat" serves as
            // both.
            auto cut = word.find('=');
            lesson.words.push_back({word.substr(0, cut), cut == word.npos ? word : word.substr(cut + 1)});
        }
        lessons.push_back(std::move(lesson));
    }
    return lessons;
}

std::vector<ZippedFile> CardPackFiles(const LessonContent& lesson) {
    ClickCard::Config::InfoBase cards{lesson.id, "card", "card/skeleton", "card/texture", {}};
    std::vector<ZippedFile> files{Licence()};
    for (auto& word : lesson.words) {
        if (lesson.id == 1 && cards.level_info.size() == kCardsOfFirstLesson) break;
        cards.level_info.push_back({word.text});
        // The file is named after the word, not after its source picture: for "eye=eyes", eyes.svg
        // is stored as eye.svg.
        files.push_back({"resource_android/levelresources/pictures/" + word.text + ".svg", Read(word.picture + ".svg")});
    }
    files.push_back({"DBConfig.json", ToJson(ClickCard::Config::Root{{cards}})});
    return files;
}

std::vector<ZippedFile> ReadPackFiles(const LessonContent& lesson) {
    FollowTalk::Config::InfoBase pages{lesson.id, {}};
    std::vector<ZippedFile> files{Licence()};
    for (auto& sentence : lesson.sentences) {
        // Numbered from 1 in the order of the sentences. The same name goes into the JSON and the
        // pack, which is how a page finds its picture.
        auto name = std::to_string(pages.level_info.size() + 1) + ".svg";
        // The empty clip makes the reading game speak the sentence itself.
        pages.level_info.push_back({name, sentence, ""});
        files.push_back({"texture/" + name, DrawPage(PicturesOf(sentence, lesson))});
    }
    files.push_back({"FileConfig.json", ToJson(FollowTalk::Config::Root{{pages}})});
    return files;
}
