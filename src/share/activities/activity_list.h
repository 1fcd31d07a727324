#pragma once
#include "content/pack_records.h"
#include "engine/ui/image.h"
#include "net/api_reply.h"
#include "ui/lists/ui_horizontal.h"

// An activity for the whole family, as the servers announce it.
struct ActivityListInfo : ListItemInfo {
    std::string image;
    std::string showRule;  // who sees it: "always", "vip" or "default"
    std::string linkType;  // "mina": a mini program of the chat app; "invite": the page that invites friends; else any page
    std::string activityId;
    int enableMina = 0;
    std::string linkUrl, appId, page;  // `linkUrl` is for the web page, the others are for the mini program

    void JsonMap(const Json& reply) override;
    bool Shows() const;
};

// Calls to the literacy course's servers, whichever course is open.
struct ActivityListDal {
    static Task<> GetActivityList(std::function<void(bool isOk, std::string msg, std::vector<ActivityListInfo> list)> callback);
    static Task<> ActivityClick(std::string activityId);
    static Task<> AppFeedback(int type);
};

// A row with the pictures of all activities. Each opens its page, from which the way back leads here.
class VipActivityList : public Component {
public:
    Ref<UIHorizontal> activityList;
    Ref<Image> imgBg, imgBack;  // `imgBg` shows the servers' background, if any, in front of the usual one; `imgBack` is the close button
    std::vector<ActivityListInfo> activityListdata;

    void RquestActivityList();
    void ClickListener(int index);
    void RquestActivityClick(const std::string& activityId);
    void ClickClose();

    void OnWake() override;
    void OnStart() override { RquestActivityList(); }

private:
    SC_PRIVATE;
    void Show(std::vector<ActivityListInfo> list);
};
