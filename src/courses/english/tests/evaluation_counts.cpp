/*
 * Fetches and uploads the counts and results of tests for the current user of the English course.
 * Each upload builds its own data fields and goes through Send, which adds the user and the scene
 * and turns any reply code other than 0 into a failure.
 */
#include "courses/english/tests/evaluation_counts.h"

#include "net/api.h"

namespace {

const Course& English() { return CourseOf(AppType::English); }

Task<Result<>> Send(std::string path, HttpForm form, int scene_id) {
    form.Add("user_id", English().Session().UserId());
    form.Add("scene_id", std::to_string(scene_id));
    auto answer = co_await Api(English()).Post(path, form);
    auto reply = JsonDataHelper::GetStringValue(answer.ok, answer.text);
    if (reply.Code != 0) co_return Failure{reply.ErrMsg, path};
    co_return {};
}

}  // namespace

Task<ApiModelListInfo<EvaluationCountList>> EvaluationCountSet::GetEvaluationList() {
    co_return (co_await Api(English()).Get("v1/test/api-count", {{"user_id", English().Session().UserId()}})).List<EvaluationCountList>();
}

Task<Result<>> EvaluationCountSet::SyncApiCount(int scene_id, std::vector<int> receiptList) {
    HttpForm form;
    // The counts share one field name, so only their order tells which item each belongs to.
    for (int count : receiptList) form.Add("data[]", std::to_string(count));
    co_return co_await Send("v1/test/sync-api-count", form, scene_id);
}

Task<Result<>> EvaluationCountSet::Saveresult(int scene_id, std::vector<int> result, std::vector<int> api) {
    HttpForm form;
    // Each number goes under its place in its own list: results {1, 0} become data[0][result]=1
    // and data[1][result]=0.
    for (auto& [name, numbers] : {std::pair("result", &result), std::pair("api", &api)})
        for (size_t i = 0; i < numbers->size(); ++i) form.Add("data[" + std::to_string(i) + "][" + name + "]", std::to_string((*numbers)[i]));
    co_return co_await Send("v1/test/save-result", form, scene_id);
}
