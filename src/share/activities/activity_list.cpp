/*
 * Fetches the activities, shows their pictures in a row and opens the one that is tapped. The
 * request starts with the screen; its reply is read by JsonMap and filtered in Show, which keeps
 * the rest in `activityListdata`. The index of a picture is the index in that vector, and
 * ClickListener relies on it. A tap is first counted on the server, then leads to a mini program
 * or to the web scene.
 */
#include "share/activities/activity_list.h"

#include "base/application_util.h"
#include "base/native_host.h"
#include "base/preference_keys.h"
#include "content/async_image.h"
#include "engine/io/preferences.h"
#include "net/api.h"
#include "shell/game_manager.h"
#include "shell/package_scene_helper.h"

SC_CLASS(ActivityListInfo, ListItemInfo, image, showRule, linkType, activityId, enableMina, linkUrl, appId, page)
SC_STATIC(ActivityListDal, GetActivityList, ActivityClick, AppFeedback)
SC_CLASS(VipActivityList, Component, activityList, imgBg, imgBack, activityListdata, RquestActivityList, ClickListener, RquestActivityClick,
         ClickClose)

void ActivityListInfo::JsonMap(const Json& reply) {
    image = JsonDataConverter::GetString(reply, "image");
    showRule = JsonDataConverter::GetString(reply, "show_rule");
    linkType = JsonDataConverter::GetString(reply, "link_type");
    activityId = JsonDataConverter::GetString(reply, "activity_id");
    enableMina = JsonDataConverter::GetInt(reply, "enable_mina");
    auto link = reply["link_data"];
    // Without link data the three link fields stay empty, and Shows then accepts only an
    // invitation.
    if (!link.IsObject()) return;
    linkUrl = JsonDataConverter::GetString(link, "link_url");
    appId = JsonDataConverter::GetString(link, "app_id");
    page = JsonDataConverter::GetString(link, "page");
}

bool ActivityListInfo::Shows() const {
    // Both halves must hold: a "vip" activity with just an app id shows, one with the rule
    // "default" doesn't, whatever its link.
    bool isForUs = showRule == "always" || showRule == "vip", leadsSomewhere = linkType == "invite" || !linkUrl.empty() || !appId.empty();
    return isForUs && leadsSomewhere;
}

// ---------- Servers

namespace {

const Course& Literacy() { return CourseOf(AppType::Chinese); }

Task<> Count(std::string path, HttpFields query) {
    // The coroutine owns `path` and `query`, as the callers pass temporaries that are gone before
    // the reply comes. The user is always the one of the literacy session.
    query.insert(query.begin(), {"user_id", Literacy().Session().UserId()});
    co_await Api(Literacy()).Get(path, query);
}

}  // namespace

Task<> ActivityListDal::GetActivityList(std::function<void(bool, std::string, std::vector<ActivityListInfo>)> callback) {
    auto reply = (co_await Api(Literacy()).Get("v1/activity/list")).List<ActivityListInfo>();
    // Called on failure as well, so the caller can end its loading message and offer another try.
    callback(reply.Code == 0, reply.ErrMsg, reply.Data);
}
Task<> ActivityListDal::ActivityClick(std::string activityId) { return Count("v1/stats/activity-click", {{"activity_id", activityId}}); }
Task<> ActivityListDal::AppFeedback(int type) { return Count("v1/stats/app-feedback", {{"type", std::to_string(type)}}); }

// ---------- The screen

void VipActivityList::OnWake() {
    Start(AsyncImageBehaviour::Instance()->SetImageBlock(Preferences::GetText(UserDefaultKey::ActivityBgImage), [this](Shared<Sprite> ground) {
        imgBg->sprite = ground;
        // Without a picture the object is hidden, so that no empty image covers the usual
        // background.
        imgBg->object->SetActive(bool(ground));
    }));
}

void VipActivityList::RquestActivityList() {
    GameManager::Instance()->ShowLoading();
    Start(ActivityListDal::GetActivityList([this](bool isOk, const std::string& msg, std::vector<ActivityListInfo> list) {
        // Comes before both outcomes, so each ShowLoading is matched, also when a retry calls this
        // method again.
        GameManager::Instance()->HideLoading();
        if (isOk) return Show(std::move(list));
        // The box belongs to the game manager and not to this screen, hence WhileHere around the
        // retry.
        GameManager::Instance()->ShowConfirmBox(msg + ",是否重试?", WhileHere([this] { RquestActivityList(); }), {}, TextAlign::MiddleCenter, "确认", "取消");
    }));
}

void VipActivityList::Show(std::vector<ActivityListInfo> list) {
    // Filtering comes before storing, so pictures and data keep the same indices: if the second of
    // three is dropped, the third has index 1 in both.
    std::erase_if(list, [](auto& activity) { return !activity.Shows(); });
    activityListdata = std::move(list);
    std::vector<std::string> pictures;
    for (auto& activity : activityListdata) pictures.push_back(activity.image);
    activityList->InitData();
    activityList->InitActivityList(int(activityListdata.size()), [this](int index) { ClickListener(index); },
                                   [](SceneObject* item, int index) { item->name = std::to_string(index); });
    activityList->SetItemThumb(pictures);
}

void VipActivityList::ClickListener(int index) {
    auto& activity = activityListdata.at(size_t(index));
    RquestActivityClick(activity.activityId);
    bool hasApp = ToBool(CallHost("IsInstalled", {"Wechat"}));
    Log("checkWeixinInstall >>>" + std::to_string(hasApp));
    // All three conditions are needed for the mini program. If one fails, for example because the
    // chat app isn't installed, the activity opens in the web scene instead.
    if (hasApp && activity.enableMina == 1 && activity.linkType == "mina") {
        CallHost("WXLaunchMiniProgram", {activity.appId, activity.page});
        return;
    }
    // LoadWebScene takes no arguments, so the target is left in static fields before the scene
    // changes.
    ApplicationUtil::linkType = activity.linkType;
    ApplicationUtil::webviewUrl = activity.linkUrl;
    PackageSceneHelper::LoadWebScene();
}

// Runs on the host, since it may take longer than this screen lives.
void VipActivityList::RquestActivityClick(const std::string& activityId) { GameManager::Instance()->Start(ActivityListDal::ActivityClick(activityId)); }

void VipActivityList::ClickClose() { PackageSceneHelper::LoadCourseScene(); }
