/*
 * Answers the requests for the list of messages, the unread ones and a single one. All go through
 * MessagesWhere, which filters the rows after AllMessages has marked them for the call's account.
 * Only View stores that a message was read.
 */
#include "standin/endpoint.h"
#include "standin/store.h"
#include "standin/tables.h"

// Messages to the parents of the Pinyin course: announcements (公告) and notices (通知). What has been read is stored for each account.
namespace standin {
namespace {

constexpr char kRead[] = "pinyin/messages read";

Json AllMessages(Call& call) {
    auto messages = ReadTable("pinyin/messages");
    // A message counts as read if anything is stored under its id; the value itself doesn't
    // matter.
    for (auto& message : messages)
        message["read"] = !call.store.Kept(call.account, kRead, std::to_string(message["message_id"].get<int>())).empty();
    return messages;
}

template <class Wanted> Json MessagesWhere(Call& call, Wanted wanted) {
    auto messages = Json::array();
    for (auto& message : AllMessages(call))
        if (wanted(message)) messages.push_back(message);
    return messages;
}

Json List(Call& call) {
    // Without a category, all messages are returned.
    return MessagesWhere(call, [category = call["category"]](auto& message) { return category.empty() || message["category"] == category; });
}
Json Unread(Call& call) {
    return MessagesWhere(call, [](auto& message) { return message["read"] == false; });
}
Json View(Call& call) {
    auto wanted = MessagesWhere(call, [id = call.Number("message_id")](auto& message) { return message["message_id"] == id; });
    if (wanted.empty()) throw Refusal{"消息不存在", 404};
    // The answer was copied before this, so at the first view it still says that the message is
    // unread.
    call.store.Keep(call.NeedAccount(), kRead, call["message_id"], "1");
    return wanted[0];
}

const Endpoint kEndpoints[] = {
    {"GET", "pinyin", "v1/message", List},
    {"GET", "pinyin", "v1/message/unread", Unread},
    {"GET", "pinyin", "v1/message/view", View},
};
const EndpointTable table{kEndpoints};

}  // namespace
}  // namespace standin
