#pragma once
#include "engine/io/json.h"

// A character of the course.
struct ChineseDictionaryInfo {
    int wordId = 0;  // its number in the dictionary too
    std::string word;
    int levelId = 0;  // that teaches it
    int status = 0;
    std::string x, y;  // where dialogs put its label; may be empty
    void JsonMap(const Json& reply);
};

// What a child knows of a character. A flag is 1 when that module of its level is done.
struct ChineseDictionaryUserInfo {
    enum Status { New, Met, Learned };  // "met": to be repeated

    int wordId = 0, status = New, userId = 0;
    int lesson = 0, write = 0, practise = 0, recognize = 0;
    void JsonMap(const Json& reply);

    static ChineseDictionaryUserInfo AllDone(int wordId, int userId) {
        return {wordId, Learned, userId, 1, 1, 1, 1};
    }
    static ChineseDictionaryUserInfo ToRepeat(int wordId, int userId) { return {wordId, Met, userId}; }
    bool operator==(const ChineseDictionaryUserInfo&) const = default;
};

// Both, as screens show them.
struct ChineseDictionaryData {
    int wordId = 0;
    std::string word;
    int levelId = 0, status = 0;
    int lesson = 0, write = 0, practise = 0, recognize = 0;
    float x = 0, y = 0;
};
