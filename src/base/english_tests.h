#pragma once
#include <string>
#include <vector>

// One question in the test of an English lesson: the child hears a text and taps its picture, or says a text aloud.
struct EnglishTestItem {
    // A picture, by its number in the test's pack, and the text that it shows.
    struct Picture {
        int number = 0;
        std::string text;
    };
    int lesson = 0;
    int place = 0;  // in its lesson, from 0
    bool isHeard = false;
    std::string text, meaning;      // the meaning is in Chinese, and only there for texts that are heard
    std::vector<Picture> pictures;  // the options to tap, or the one beside the text to say
    int right = 1;                  // which option is correct, from 1
    std::vector<std::string> shows;  // what to draw in its own picture: "duck", "3*duck", "people/girl"

    bool IsSentence() const;
};

// All of assets/english/tests.tsv, in the order in which the questions are asked.
const std::vector<EnglishTestItem>& EnglishTestItems();
std::vector<EnglishTestItem> EnglishTestOf(int lesson);  // empty for a lesson that has none

// How a lesson prepares for its test: cards show some of the texts that the child will have to say, and it says the
// last few itself.
struct EnglishLessonTexts {
    std::vector<EnglishTestItem> cards, said;
};
EnglishLessonTexts TaughtInLesson(int lesson);
