#pragma once
#include "signs.h"
#include "standin/tables.h"

// The English lessons of content/data/english/lessons.tsv, for all makers of packs.
struct Lesson {
    struct Word {
        std::string text, picture;  // among assets/pictures
    };
    int number = 0;
    std::string letter;
    std::vector<Word> things, words;  // the words that games can ask for, and all words
};

inline std::vector<Lesson> ReadLessons() {
    std::vector<Lesson> lessons;
    for (auto& row : ReadNumbered("english/lessons", {"lesson", "letter", "words"})) {
        Lesson lesson{.number = row["lesson"], .letter = row["letter"]};
        for (auto* column : {"words", "others"}) {
            for (auto& entry : Split(row[column].get<std::string>(), ", "))
                if (auto parts = Split(entry, "="); !entry.empty()) lesson.words.push_back({parts.front(), parts.back()});
            if (lesson.things.empty()) lesson.things = lesson.words;
        }
        for (auto& word : lesson.words) InRow(row, [&] { CheckPicture(word.picture); });
        lessons.push_back(std::move(lesson));
    }
    return lessons;
}

inline std::string PictureOf(const std::string& name) { return ReadMade(std::filesystem::path(Folders::Assets()) / "pictures" / (name + ".svg")); }

// A text for films and games: the first line, and then each word with its picture.
inline std::string WordList(const std::string& first, const std::vector<Lesson::Word>& words) {
    std::string list = first + "\n";
    for (auto& word : words) list += word.text + "\t" + word.picture + "\n";
    return list;
}

// Draws the page for a sentence: its things side by side on a meadow.
inline std::string DrawPage(const std::vector<std::string>& signs) {
    constexpr int kWidth = 720, kHeight = 420, kGround = 372, kSize = 300;
    std::string page = fmt::format(
        R"svg(<defs><linearGradient id="sky" x2="0" y2="1"><stop offset="0" stop-color="#BFE6FB"/><stop offset="1" stop-color="#FFF6E0"/></linearGradient></defs><rect width="{0}" height="{1}" rx="28" fill="url(#sky)"/><path d="M0 330 Q180 270 380 320 T720 300 V392 Q720 420 692 420 H28 Q0 420 0 392 Z" fill="#B9E09B"/>)svg",
        kWidth, kHeight);
    for (size_t i = 0; i < signs.size(); ++i)
        page += fmt::format(R"(<ellipse cx="{}" cy="{}" rx="{}" ry="16" fill="#8FBF72"/>)", kWidth * int(2 * i + 1) / int(2 * signs.size()), kGround,
                            kSize * 3 / 8 / std::max<int>(1, int(signs.size()) - 1));
    return Drawing(kWidth, kHeight, page + DrawSigns(signs, 20, kGround + 16 - kSize, kWidth - 40, kSize));
}

// Draws a poster for each lesson's game pack, to show behind the child's name. `light` is the time of day in its place.
inline std::vector<ZippedFile> DrawPosters(const std::vector<Lesson>& lessons, const std::string& light) {
    std::vector<std::vector<ZippedFile>> orders;
    for (auto& lesson : lessons) orders.push_back({{"lesson.txt", WordList(light + " " + lesson.letter + ToLower(lesson.letter), lesson.words)}});
    std::vector<ZippedFile> posters;
    for (auto& picture : FilmStudio(std::filesystem::path(standin::ContentFolder()) / "made/english/poster", ".png").Make(orders))
        posters.push_back({"Share/share.png", picture});
    return posters;
}
