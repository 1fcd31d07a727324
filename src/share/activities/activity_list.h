#pragma once
#include "content/pack_records.h"
#include "engine/ui/image.h"
#include "net/api_reply.h"
#include "ui/lists/ui_horizontal.h"

// Something that a family can do together, as the servers announce it.
struct ActivityListInfo : ListItemInfo {
    std::string image;
    std::string showRule;  // who sees it: "always", "vip" or "default"
    std::string linkType;  // "mina": a mini program of the chat app; "invite": the page that invites friends; else any page
    std::string activityId;
    int enableMina = 0;
    std::string linkUrl, appId, page;  // of the web page; of the mini program

    void JsonMap(const Json& reply) override;
    bool Shows() const;
};

// The literacy course's servers, whatever course is open.
struct ActivityListDal {
    static Task<> GetActivityList(std::function<void(bool isOk, std::string msg, std::vector<ActivityListInfo> list)> callback);
    static Task<> ActivityClick(std::string activityId);
    static Task<> AppFeedback(int type);
};

// The pictures of all activities in a row. Each opens its page, and the way back from there leads here.
class VipActivityList : public Component {
public:
    Ref<UIHorizontal> activityList;
    Ref<Image> imgBg, imgBack;  // a ground that the servers may have, before the usual one; the button that closes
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
