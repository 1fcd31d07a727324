/*
 * Publishing a reading takes two stages: GetToken asks the course's server for one upload token
 * per page, then UploadAudio posts a single recording with the fields of such a leave. Both report
 * trouble as a Failure with a message for the child and a detail.
 */
#include "courses/books/english/english_book_dal.h"

#include "account/membership.h"
#include "engine/io/files.h"
#include "engine/io/hashes.h"
#include "net/network_service.h"

SC_STATIC(EnglishBookDal, UnBase64String)

namespace {

std::string FieldOf(const HttpFields& fields, std::string_view name) {
    auto field = std::ranges::find(fields, name, [](auto& each) -> auto& { return each.first; });
    // A missing field becomes an empty string; the caller isn't told.
    return field == fields.end() ? "" : field->second;
}

struct StoreReply {
    std::string ret;
    void JsonMap(const Json& data) { ret = JsonDataConverter::GetString(data, "ret"); }
};

}  // namespace

Task<Result<EnglishUploadAudioTokenInfo>> EnglishBookDal::GetToken(int book, int pages) {
    auto user = std::to_string(EnglishMembership::Instance().UserId());
    auto reply = (co_await Api(CourseOf(AppType::English))
                      .Get("v1/user-book/audio", {{"book_id", std::to_string(book)}, {"user_id", user}, {"quantity", std::to_string(pages)}, {"test", "1"}}))
                     .Model<EnglishUploadAudioTokenInfo>();
    if (reply.Code != 0) co_return Failure{reply.ErrMsg, "v1/user-book/audio"};
    int allowed = int(reply.Data.tokens.size());
    // Fewer tokens than pages fail the whole request, so that a reading isn't uploaded in part: 8
    // tokens for 10 pages are refused.
    if (allowed < pages) co_return Failure{"上传失败", "the server allows only " + std::to_string(allowed) + " pages"};
    co_return reply.Data;
}

Task<Result<>> EnglishBookDal::UploadAudio(std::string recording, HttpFields leave) {
    const Failure failed{"上传失败", recording};
    auto sound = ReadFile(recording);
    if (!sound) co_return failed;
    HttpFields form;
    // The leave may hold more than the form needs; host, for one, only goes into the address.
    for (auto* name : {"OSSAccessKeyId", "policy", "Signature", "key", "callback"}) form.emplace_back(name, FieldOf(leave, name));
    bool isStored = false;
    // "BookRecord3/p0.wav" gives "p0.wav". Without a slash, npos + 1 wraps round to 0 and the
    // whole name is used.
    auto name = recording.substr(recording.rfind('/') + 1);
    co_await Make<EnglishNetworkService>()->PostUploadFile("https://" + FieldOf(leave, "host"), form, name, *sound,
                                                           [&](bool ok, const std::string& reply) { isStored = JsonDataHelper::GetModel<StoreReply>(ok, reply).Data.ret == "success"; });
    if (!isStored) co_return failed;
    co_return Result<>();
}

std::string EnglishBookDal::UnBase64String(const std::string& value) { return FromBase64(value).value_or(""); }
