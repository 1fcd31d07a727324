#pragma once
#include <string>
#include <vector>

// One thing that the test of an English lesson asks: a text that is heard, whose picture the child taps, or one that it says.
struct EnglishTestItem {
    // A picture that the test's pack has by its number, and the text that it shows.
    struct Picture {
        int number = 0;
        std::string text;
    };
    int lesson = 0;
    int place = 0;  // in its lesson, from 0
    bool isHeard = false;
    std::string text, meaning;      // in Chinese, of what is heard
    std::vector<Picture> pictures;  // the options, or the one beside what is said
    int right = 1;                  // the place among them of that which shows the text, from 1
    std::vector<std::string> shows;  // the signs of its own picture: "duck", "3*duck", "people/girl"

    bool IsSentence() const;
};

// All of assets/english/tests.tsv, in the order in which they are asked.
const std::vector<EnglishTestItem>& EnglishTestItems();
std::vector<EnglishTestItem> EnglishTestOf(int lesson);  // empty for a lesson that has none

// The lesson prepares for its test: cards show some of what has to be said there, and the child says the last texts itself.
struct EnglishLessonTexts {
    std::vector<EnglishTestItem> cards, said;
};
EnglishLessonTexts TaughtInLesson(int lesson);
