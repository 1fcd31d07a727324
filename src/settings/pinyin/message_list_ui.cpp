/*
 * Shows the Pinyin course's messages in two tabs and opens one of them in place of the list.
 * OpenTab is the way in, both when the page is enabled and on the way back from a message: it
 * shows the list and starts DataBinding, which fills messageList from the servers. The table then
 * asks for cells row by row, and a tap on a row starts ShowMessage, which fetches the full message
 * by its id.
 */
#include "settings/pinyin/message_list_ui.h"

#include "account/membership.h"
#include "account/waiting.h"
#include "base/data_converter.h"
#include "engine/scene/resources.h"
#include "engine/ui/graphic.h"
#include "net/api.h"
#include "settings/panels.h"
#include "ui/course_dress.h"

SC_CLASS(MessageListUI, Component, tableView, tabs, list, empty, detail, title, time, content, OnClickAnnounce, OnClickNotice, OnClickBack)
SC_CLASS(MessageTableCell, TableCell, dot, title, unread)

namespace {

constexpr char kCell[] = "MessageTableViewCellReuseIdentifier";
// The index is menuIndex, and the words themselves are sent to the servers as the category, so
// they are more than labels.
constexpr const char* kCategories[] = {"公告", "通知"};

HttpFields Reader() { return {{"user_id", MembershipPinYin::Instance().UserId()}}; }
// Puts the user's id in front of the fields of each request, so the callers below pass only their
// own. The parameters are taken by value because the task can outlast the caller's temporaries.
Task<ApiReply> Ask(std::string path, HttpFields more = {}) {
    auto query = Reader();
    query.insert(query.end(), more.begin(), more.end());
    co_return co_await Api(CourseOf(AppType::Spell)).Get(path, query);
}

void Tell(const std::string& message) {
    if (!message.empty()) SettingsHost().ShowMsg(message, {}, TextAlign::MiddleLeft, "确定", "提示");
}

}  // namespace

// ---------- The servers

void MessageInfo::JsonMap(const Json& reply) {
    using In = JsonDataConverter;
    MessageId = In::GetInt(reply, "message_id");
    Title = In::GetString(reply, "title");
    IsRead = In::GetBool(reply, "read");
    CreateTime = In::GetDouble(reply, "created_at");
    Category = In::GetString(reply, "category");
    Content = In::GetString(reply, "content");
}

Task<ApiModelListInfo<MessageInfo>> MessageDal::GetMessageList(std::string category) {
    co_return (co_await Ask("v1/message", {{"pageSize", "100"}, {"category", category}})).List<MessageInfo>();
}
Task<ApiModelListInfo<MessageInfo>> MessageDal::GetUnReadList() { co_return (co_await Ask("v1/message/unread")).List<MessageInfo>(); }
Task<ApiModelInfo<MessageInfo>> MessageDal::GetMessage(int messageId) {
    co_return (co_await Ask("v1/message/view", {{"message_id", std::to_string(messageId)}})).Model<MessageInfo>();
}

// ---------- The list

void MessageListUI::OnWake() {
    tableView->SetDataSource(this);
    tableView->SetDelegate(this);
    tableView->RegisterTemplate(Load<Template>("Prefabs/MessageTableViewCell"), kCell);
}

void MessageListUI::OpenTab(int index) {
    // The old rows go at once, so that announcements don't stand under the notices tab while its
    // answer is on the way. Reopening the same tab keeps its rows until the new answer replaces
    // them.
    if (menuIndex != index) {
        menuIndex = index;
        messageList.clear();
        tableView->ReloadData();
    }
    for (int i = 0; i < tabs->ChildCount(); ++i) ShowChosen(*tabs->Child(i), i == index);
    ShowList(true);
    Start(DataBinding());
}

Task<> MessageListUI::DataBinding() {
    // Each request takes the next number. If notices are tapped while announcements still load,
    // `asked` goes from 1 to 2, and the first answer, holding 1, is dropped below together with
    // any error it carries.
    int own = ++asked;
    auto reply = co_await WithLoading(&SettingsHost(), "正在获取消息数据", MessageDal::GetMessageList(kCategories[menuIndex]));
    if (own != asked) co_return;
    // After a failure the rows stay as they were, so `empty` appears only if there were none.
    if (reply.Code == 0) messageList = std::move(reply.Data);
    else Tell(reply.ErrMsg);
    empty->SetActive(messageList.empty());
    tableView->ReloadData();
}

TableCell* MessageListUI::CellForRowInTableView(TableView& table, int row) {
    auto* cell = static_cast<MessageTableCell*>(table.ReusableCell(kCell));
    // As size_t, a negative row becomes a huge number, so this one comparison guards both ends.
    if (size_t(row) < messageList.size()) cell->message = messageList[size_t(row)];
    return cell;
}

void MessageTableCell::Display() {
    constexpr uint32_t kDots[] = {0xFF7A59, 0x4CB96B, 0x3D8BFF, 0xFFB020};
    // The colours repeat every four rows: row 5 gives 5 % 4 = 1, the second colour.
    dot->color = Color::Hex(kDots[rowNumber % std::size(kDots)]);
    title->text = message.Category.empty() ? message.Title : message.Category + "：" + message.Title;
    unread->SetActive(!message.IsRead);
}

// ---------- One message

void MessageListUI::ShowList(bool shown) {
    for (auto& part : {tabs, list}) part->SetActive(shown);
    detail->SetActive(!shown);
}

void MessageListUI::TableViewDidSelectCellForRow(TableView&, int row) {
    if (size_t(row) < messageList.size()) Start(ShowMessage(messageList[size_t(row)].MessageId));
}

Task<> MessageListUI::ShowMessage(int messageId) {
    auto reply = co_await WithLoading(&SettingsHost(), "正在获取消息详细信息", MessageDal::GetMessage(messageId));
    // After a failure the list stays in view, since the parts are switched only at the end.
    if (reply.Code != 0) co_return Tell(reply.ErrMsg);
    title->text = reply.Data.Title;
    time->text = DataConverter::TimeStampToString(reply.Data.CreateTime, "yyyy-MM-dd HH:mm:ss");
    content->text = reply.Data.Content;
    ShowList(false);
}

// Asks for the list again instead of just showing it, so the message just opened can lose its
// unread mark.
void MessageListUI::OnClickBack() { OpenTab(menuIndex); }
