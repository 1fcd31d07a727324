#pragma once
#include "engine/io/json.h"

// A character of the course.
struct ChineseDictionaryInfo {
    int wordId = 0;  // also its number in the dictionary
    std::string word;
    int levelId = 0;  // the level that teaches it
    int status = 0;
    std::string x, y;  // where dialogs place its label; may be empty
    void JsonMap(const Json& reply);
};

// A child's progress with a character. A flag is 1 when that module of the character's level is done.
struct ChineseDictionaryUserInfo {
    enum Status { New, Met, Learned };  // "met" means that it is to be repeated

    int wordId = 0, status = New, userId = 0;
    int lesson = 0, write = 0, practise = 0, recognize = 0;
    void JsonMap(const Json& reply);

    static ChineseDictionaryUserInfo AllDone(int wordId, int userId) {
        return {wordId, Learned, userId, 1, 1, 1, 1};
    }
    static ChineseDictionaryUserInfo ToRepeat(int wordId, int userId) { return {wordId, Met, userId}; }
    bool operator==(const ChineseDictionaryUserInfo&) const = default;
};

// A character with the child's progress, as screens show it.
struct ChineseDictionaryData {
    int wordId = 0;
    std::string word;
    int levelId = 0, status = 0;
    int lesson = 0, write = 0, practise = 0, recognize = 0;
    float x = 0, y = 0;
};
