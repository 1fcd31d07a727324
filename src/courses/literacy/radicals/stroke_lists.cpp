/*
 * Reads the entries of the radical, stroke and example lists from JSON, and posts the results of
 * test scenes. Both submitting calls only build their own data fields; Send adds the user and the
 * scene, posts the form and reports through the callback.
 */
#include "courses/literacy/radicals/stroke_lists.h"

SC_CLASS(Sideinfo, ListItemInfo, radical_id, category_id, name, image, rank, audio, ver, platform, file, size_byte)
SC_CLASS(Exampleinfo, ListItemInfo, category_id, name, rank, images1)
SC_STATIC(RadicalListSet, SyncApiCount, Saveresult)

void Sideinfo::JsonMap(const Json& reply) {
    static constexpr std::pair<std::string Sideinfo::*, const char*> kFields[] = {
        {&Sideinfo::radical_id, "radical_id"}, {&Sideinfo::category_id, "category_id"}, {&Sideinfo::name, "name"}, {&Sideinfo::image, "image"},
        {&Sideinfo::rank, "rank"}, {&Sideinfo::audio, "audio"}, {&Sideinfo::ver, "ver"}, {&Sideinfo::platform, "platform"},
        {&Sideinfo::file, "file"}, {&Sideinfo::size_byte, "size_byte"}};
    // The table drives the reading, so a new text field must be added there as well as to the
    // struct.
    for (auto& [field, key] : kFields) this->*field = JsonDataConverter::GetString(reply, key);
}

void Exampleinfo::JsonMap(const Json& reply) {
    category_id = JsonDataConverter::GetString(reply, "category_id");
    name = JsonDataConverter::GetString(reply, "name");
    rank = JsonDataConverter::GetString(reply, "rank");
    auto pictures = reply["images1"];
    // An entry whose pictures aren't a list is refused by throwing; an empty list is accepted.
    if (!pictures.IsList()) throw std::runtime_error("example " + category_id + " has no pictures");
    images1 = pictures.To<std::vector<std::string>>();
}

namespace {

// The form and callback are taken by value, since they must outlast the caller while the request
// is awaited.
Task<> Send(const char* path, HttpForm form, int scene, int user, RadicalListSet::Callback callback) {
    form.Add("user_id", std::to_string(user));
    form.Add("scene_id", std::to_string(scene));
    auto reply = co_await Api(CourseOf(AppType::Chinese)).Post(path, form);
    auto read = JsonDataHelper::GetStringValue(reply.ok, reply.text);
    // Code 0 means success and passes the reply's data on; with any other code the message is the
    // error text.
    if (callback) callback(read.Code == 0, read.Code == 0 ? read.Data : read.ErrMsg);
}

}  // namespace

Task<> RadicalListSet::SyncApiCount(int scene_id, int UserId, std::vector<int> receiptList, Callback callback) {
    HttpForm form;
    for (int receipt : receiptList) form.Add("data[]", std::to_string(receipt));
    return Send("v1/test/sync-api-count", std::move(form), scene_id, UserId, std::move(callback));
}

Task<> RadicalListSet::Saveresult(int scene_id, int UserId, std::vector<int> result, std::vector<int> api, Callback callback) {
    HttpForm form;
    // The index joins both lists into records: results 1, 0 and api 5, 6 send data[0][result]=1
    // and data[0][api]=5, then 0 and 6 under data[1].
    auto add = [&](const std::vector<int>& numbers, const std::string& name) {
        for (size_t i = 0; i < numbers.size(); ++i) form.Add("data[" + std::to_string(i) + "][" + name + "]", std::to_string(numbers[i]));
    };
    add(result, "result");
    add(api, "api");
    return Send("v1/test/save-result", std::move(form), scene_id, UserId, std::move(callback));
}
