#pragma once
#include "engine/core/task.h"
#include "net/api_reply.h"

// How a child does in the English tests, in numbers: the words and sentences it knows, and how well its latest listening
// and speaking went.
struct StudyInfo {
    struct Count {
        int total = 0, good = 0, bad = 0;
    };
    int Word = 0, Sentence = 0;
    Count Listen_word, Listen_sentence, Read_word, Read_sentence;
    void JsonMap(const Json& reply);  // throws when a group is missing
};

// One word or sentence of a test.
struct StudyDetailInfo {
    std::string content;
    int result = 0;      // 0: it went well
    int level_id = 0;    // the lesson of the test
    int content_id = 0;  // the servers use it to look up where this can be practised
    void JsonMap(const Json& reply);
};

// Where something can be practised: in a "game", a "book" or a "test" of that number.
struct TipInfo {
    std::string module;
    int scene_id = 0;
    void JsonMap(const Json& reply);
};

// What the servers know about the current English account.
struct StudyDal {
    Task<ApiModelInfo<StudyInfo>> GetList();
    // "listen" or "read", "word" or "sentence".
    Task<ApiModelListInfo<StudyDetailInfo>> GetDetail(std::string test_type, std::string content_type);
    Task<ApiModelListInfo<TipInfo>> GetTip(int content_id);
};
