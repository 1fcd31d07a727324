#pragma once
#include "engine/ui/table_view.h"
#include "engine/ui/text.h"
#include "net/api_reply.h"

// A message from the makers of the Pinyin course to parents.
struct MessageInfo {
    int MessageId = 0;
    std::string Title;
    bool IsRead = false;
    double CreateTime = 0;  // seconds since 1970
    std::string Category, Content;
    void JsonMap(const Json& reply);
};

struct MessageDal {
    static Task<ApiModelListInfo<MessageInfo>> GetMessageList(std::string category);  // the latest hundred
    static Task<ApiModelListInfo<MessageInfo>> GetUnReadList();
    static Task<ApiModelInfo<MessageInfo>> GetMessage(int messageId);  // complete; this marks it as read
};

// Lists of announcements and notices; a tap opens a message.
class MessageListUI : public Component, public TableDataSource, public TableDelegate {
public:
    void OnClickAnnounce() { OpenTab(0); }
    void OnClickNotice() { OpenTab(1); }
    void OnClickBack();  // from a message to the list

    int NumberOfRowsInTableView(TableView&) override { return int(messageList.size()); }
    float SizeForRowInTableView(TableView&, int) override { return 80; }
    TableCell* CellForRowInTableView(TableView&, int row) override;
    void TableViewDidSelectCellForRow(TableView&, int row) override;

    void OnWake() override;
    void OnEnable() override { OpenTab(menuIndex); }

private:
    SC_PRIVATE;
    void OpenTab(int index);
    Task<> DataBinding();
    Task<> ShowMessage(int messageId);
    void ShowList(bool shown);

    Ref<TableView> tableView;
    Ref<SceneObject> tabs, list, empty, detail;
    Ref<Text> title, time, content;
    std::vector<MessageInfo> messageList;
    int menuIndex = 0;  // 1: notices
    int asked = 0;      // only the answer for the open tab counts
};

class MessageTableCell : public TableCell {
public:
    MessageInfo message;
    void Display() override;

private:
    SC_PRIVATE;
    Ref<Graphic> dot;
    Ref<Text> title;
    Ref<SceneObject> unread;
};
