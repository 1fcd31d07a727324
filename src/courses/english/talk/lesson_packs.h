#pragma once
#include "engine/io/zip.h"

// An English lesson as the table of lessons has it: content/data/english/lessons.tsv.
struct LessonContent {
    struct Word {
        std::string text, picture;  // among assets/pictures
    };
    int id = 0;
    std::string letter;
    std::vector<Word> words;
    std::vector<std::string> sentences;
};
std::vector<LessonContent> ReadLessons();

// What a lesson's packs of the kinds "card" and "read_game" hold. Names without a folder lie at the top of the pack.
std::vector<ZippedFile> CardPackFiles(const LessonContent& lesson);
std::vector<ZippedFile> ReadPackFiles(const LessonContent& lesson);
