#pragma once
#include <fmt/format.h>

#include "pack_shelf.h"
#include "standin/tables.h"

// The English lessons, as content/data/english/lessons.tsv has them, for all who make packs of them.
struct Lesson {
    struct Word {
        std::string text, picture;  // among assets/pictures
    };
    int number = 0;
    std::string letter;
    std::vector<Word> words;
    std::vector<std::string> sentences;
};

inline std::vector<Lesson> ReadLessons() {
    std::vector<Lesson> lessons;
    for (auto& row : standin::ReadTable("english/lessons")) {
        Lesson lesson{.number = row["lesson"], .letter = row["letter"]};
        for (auto& entry : Split(row["words"].get<std::string>(), ",")) {
            auto parts = Split(Trim(entry), "=");
            lesson.words.push_back({parts.front(), parts.back()});
        }
        for (auto& sentence : Split(row["sentences"].get<std::string>(), "|")) lesson.sentences.emplace_back(Trim(sentence));
        lessons.push_back(std::move(lesson));
    }
    return lessons;
}

inline std::string PictureOf(const std::string& name) { return ReadMade(std::filesystem::path(Folders::Assets()) / "pictures" / (name + ".svg")); }

// Packs whose pictures are those of assets/pictures bring their licence along.
inline ZippedFile LicenceOfPictures(const std::string& folder) {
    return {folder + "README.md", ReadMade(std::filesystem::path(Folders::Assets()) / "pictures/README.md")};
}

// For films and games: the first line, and then each word with its picture.
inline std::string WordList(const std::string& first, const std::vector<Lesson::Word>& words) {
    std::string list = first + "\n";
    for (auto& word : words) list += word.text + "\t" + word.picture + "\n";
    return list;
}

// The lesson's words in a sentence, in its order, two at most: "The cat is in the car." shows both.
inline std::vector<std::string> PicturesOf(const std::string& sentence, const Lesson& lesson) {
    std::map<size_t, const Lesson::Word*> found;  // "ice cream" goes before "ice"
    for (auto& word : lesson.words)
        if (auto at = (" " + ToLower(sentence)).find(" " + word.text); at != std::string::npos)
            if (auto& longest = found[at]; !longest || longest->text.size() < word.text.size()) longest = &word;
    std::vector<std::string> pictures;
    for (auto& [at, word] : found)
        if (pictures.size() < 2) pictures.push_back(word->picture);
    if (pictures.empty()) pictures.push_back(lesson.words.front().picture);
    return pictures;
}

// The page for a sentence: what it is about, side by side on a meadow.
inline std::string DrawPage(const std::vector<std::string>& pictures) {
    constexpr int kWidth = 720, kHeight = 420, kGround = 372;
    int size = pictures.size() == 1 ? 320 : 290;
    std::string page = fmt::format(
        R"svg(<svg xmlns="http://www.w3.org/2000/svg" width="{0}" height="{1}" viewBox="0 0 {0} {1}"><defs><linearGradient id="sky" x2="0" y2="1"><stop offset="0" stop-color="#BFE6FB"/><stop offset="1" stop-color="#FFF6E0"/></linearGradient></defs><rect width="{0}" height="{1}" rx="28" fill="url(#sky)"/><path d="M0 330 Q180 270 380 320 T720 300 V392 Q720 420 692 420 H28 Q0 420 0 392 Z" fill="#B9E09B"/>)svg",
        kWidth, kHeight);
    for (size_t i = 0; i < pictures.size(); ++i) {
        int middle = kWidth * int(2 * i + 1) / int(2 * pictures.size());
        auto thing = PictureOf(pictures[i]);
        auto begin = thing.find('>', thing.find("<svg")) + 1, end = thing.rfind("</svg>");
        page += fmt::format(R"(<ellipse cx="{}" cy="{}" rx="{}" ry="16" fill="#8FBF72"/><svg x="{}" y="{}" width="{}" height="{}" viewBox="0 0 72 72" fill="#34315A">)", middle,
                            kGround, size * 3 / 8, middle - size / 2, kGround - size + size / 10, size, size) +
                thing.substr(begin, end - begin) + "</svg>";
    }
    return page + "</svg>";
}

// What their posters show behind the child's name, for a game pack each. The light is that of the place.
inline std::vector<ZippedFile> DrawPosters(const std::vector<Lesson>& lessons, const std::string& light) {
    std::vector<std::vector<ZippedFile>> orders;
    for (auto& lesson : lessons) orders.push_back({{"lesson.txt", WordList(light + " " + lesson.letter + ToLower(lesson.letter), lesson.words)}});
    std::vector<ZippedFile> posters;
    for (auto& picture : FilmStudio(std::filesystem::path(standin::ContentFolder()) / "made/english/poster", ".png").Make(orders))
        posters.push_back({"Share/share.png", picture});
    return posters;
}
