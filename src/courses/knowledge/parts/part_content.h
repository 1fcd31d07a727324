#pragma once
#include "courses/knowledge/pages/remote_files.h"
#include "courses/knowledge/pages/request_base.h"
#include "shell/game_manager.h"

// What the servers send for the questions and for the rockets of an item.

struct QusetionData {
    std::string question, question_audio;
    std::string answer1_image, answer1_audio, answer2_image, answer2_audio;  // the voices may be missing
    std::string correct_image;  // takes the place of the right answer
    int correct_index = 0;      // 0 or 1
};
struct QuestionModel {
    std::vector<QusetionData> data;
    bool enable_error_alert = false;  // people are told of files that can't be fetched
};

struct SummaryData {
    std::string image, audio;
};
struct SummaryModel {
    std::vector<SummaryData> data;
    bool enable_error_alert = false;
};

// Asks the servers for the content of a part. If there is none yet, people are told.
template <class Model> Task<Model> RequestContent(std::string path, int item_id, Ref<RemoteFiles> files) {
    constexpr int kSilentFailures = 4;
    HttpFields query{{"item_id", std::to_string(item_id)}};
    auto model = FromJson<Model>(co_await RequestBase::Ask(path, query, RequestBase::Failure::Told)).ValueOr({});
    if (model.data.empty()) GameManager::Instance()->ShowMsg("题目暂未上传");
    files->silentFailures = model.enable_error_alert ? kSilentFailures : 0;
    co_return model;
}

// Seconds that a question or a card waits for its pictures and voices before it starts without them.
constexpr float kFilePatience = 10;
