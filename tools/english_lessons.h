#pragma once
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
