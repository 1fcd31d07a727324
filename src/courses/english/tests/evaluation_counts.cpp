#include "courses/english/tests/evaluation_counts.h"

#include "net/api.h"

Task<Result<>> EvaluationCountSet::Saveresult(int scene_id, std::vector<int> result, std::vector<int> api) {
    auto& course = CourseOf(AppType::English);
    HttpForm form;
    for (auto& [name, numbers] : {std::pair("result", &result), std::pair("api", &api)})
        for (size_t i = 0; i < numbers->size(); ++i) form.Add("data[" + std::to_string(i) + "][" + name + "]", std::to_string((*numbers)[i]));
    form.Add("user_id", course.Session().UserId());
    form.Add("scene_id", std::to_string(scene_id));
    auto answer = co_await Api(course).Post("v1/test/save-result", form);
    auto reply = JsonDataHelper::GetStringValue(answer.ok, answer.text);
    if (reply.Code != 0) co_return Failure{reply.ErrMsg, "v1/test/save-result"};
    co_return {};
}
