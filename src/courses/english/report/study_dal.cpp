#include "courses/english/report/study_dal.h"

#include "net/api.h"

namespace {

using In = JsonDataConverter;

StudyInfo::Count CountIn(const Json& reply, const char* test, const char* content) {
    auto group = reply[test][content];
    if (!group.IsObject()) throw BadValue(std::string("the report has no ") + test + "." + content);
    return {In::GetInt(group, "total"), In::GetInt(group, "good"), In::GetInt(group, "bad")};
}

Task<ApiReply> Ask(std::string path, HttpFields query = {}) {
    auto& course = CourseOf(AppType::English);
    query.insert(query.begin(), {"user_id", course.Session().UserId()});
    co_return co_await Api(course).Get(path, query);
}

}  // namespace

void StudyInfo::JsonMap(const Json& reply) {
    Word = In::GetInt(reply, "word");
    Sentence = In::GetInt(reply, "sentence");
    Listen_word = CountIn(reply, "listen", "word");
    Listen_sentence = CountIn(reply, "listen", "sentence");
    Read_word = CountIn(reply, "read", "word");
    Read_sentence = CountIn(reply, "read", "sentence");
}
void StudyDetailInfo::JsonMap(const Json& reply) {
    *this = {In::GetString(reply, "content"), In::GetInt(reply, "result"), In::GetInt(reply, "scene_id"), In::GetInt(reply, "content_id")};
}
void TipInfo::JsonMap(const Json& reply) { *this = {In::GetString(reply, "module"), In::GetInt(reply, "scene_id")}; }

Task<ApiModelInfo<StudyInfo>> StudyDal::GetList() { co_return (co_await Ask("v1/achievement/stats")).Model<StudyInfo>(); }
Task<ApiModelListInfo<StudyDetailInfo>> StudyDal::GetDetail(std::string test_type, std::string content_type) {
    co_return (co_await Ask("v1/test/detail", {{"test_type", test_type}, {"content_type", content_type}})).List<StudyDetailInfo>();
}
Task<ApiModelListInfo<TipInfo>> StudyDal::GetTip(int content_id) {
    co_return (co_await Ask("v1/test/link", {{"content_id", std::to_string(content_id)}})).List<TipInfo>();
}
