/*
 * Builds a grid with one item per level from the stored level list, then fills in what the server
 * knows about the child. OnStart creates the items before it starts GetProgressItemInfoList, which
 * writes into them by position. The slider serves as a gauge for the number of levels studied, and
 * OnSliderHandler turns its value into two lines of text.
 */
#include "courses/math/report/math_learning_progress.h"

#include "account/membership.h"
#include "account/user_service.h"
#include "base/application_util.h"
#include "base/data_converter.h"
#include "content/async_image.h"
#include "engine/scene/template.h"
#include "engine/ui/canvas.h"
#include "net/api.h"
#include "progress/math_lists.h"
#include "shell/game_manager.h"
#include "shell/open_scene.h"

SC_CLASS(MathProgressItem, Component, levelTitle, levelName, itemFinishText, itemPercentText, starLight, percentImg)
SC_CLASS(MathLearningProgressMain, Component, ProgressContent, bgContent, progressIndexText, progressFinishText, nickNameText, registerTimeText, progressSlider,
         avatarImg, OnSliderHandler, OnShareBtn, OnBackBtn)

namespace {

constexpr int kColumns = 5;
constexpr Vec2 kFirst{225, -595}, kStep{193.5f, -252};
constexpr float kWidth = 1220, kAboveAndBelow = 782;

std::string Colored(const char* color, const std::string& text) { return std::string("<color=") + color + ">" + text + "</color>"; }

}  // namespace

void MathProgressItemInfo::JsonMap(const Json& reply) {
    userId = JsonDataConverter::GetInt(reply, "user_id");
    levelId = JsonDataConverter::GetInt(reply, "scene_id");
    finishCount = JsonDataConverter::GetInt(reply, "finish_num");
    totalCount = JsonDataConverter::GetInt(reply, "total_num");
    finishPercent = float(JsonDataConverter::GetDouble(reply, "finish_percent"));
}

void MathProgressItem::ItemInit(const MathProgressItemInfo& info) {
    // An item without progress keeps its percentage text and its light as they are. 0.256 is shown
    // as 26%, while the image takes the fraction itself.
    if (info.finishPercent != 0) {
        itemPercentText->text = Colored("#935908", NumberText(std::round(info.finishPercent * 100)) + "%");
        starLight->SetActive(true);
        percentImg->fillAmount = info.finishPercent;
    }
    itemFinishText->text = Colored("#B2872E", "完成" + std::to_string(info.finishCount) + "题,共" + std::to_string(info.totalCount) + "题");
}

void MathLearningProgressMain::OnWake() {
    if (ApplicationUtil::IsDeviceForPad()) Ref(Find("ProgressCanvas"))->Need<Canvas>()->match = 0.6f;
}

void MathLearningProgressMain::OnStart() {
    auto& child = MathMembership::Instance();
    UserService::ShowPortrait(child.Avatar(), child.NewAvatar(), avatarImg);
    nickNameText->text = child.Nickname();
    auto& levels = MathLevelListInfoService::getInstance().GetList();
    // Without a level list there is nothing to place, and the server isn't asked.
    if (levels.empty()) return;
    int count = int(levels.size());
    // Set before the value arrives; OnSliderHandler reads it again as the total.
    progressSlider->max = float(count);
    // Counts full rows by integer division: 12 levels give 2 * 252 + 782 = 1286. The fixed part
    // must also have room for a last row that isn't full.
    float height = float(count / kColumns) * -kStep.y + kAboveAndBelow;
    for (auto* area : {ProgressContent.Get(), bgContent.Get()}) area->SetSize({kWidth, height});
    for (int i = 0; i < count; ++i) {
        auto* item = Spawn("MathPrefabs/Progress/progressItem", ProgressContent)->Need<MathProgressItem>();
        // Index 7 is column 2 of row 1, so x = 225 + 387 = 612 and y = -595 - 252 = -847.
        item->object->SetLocalPosition({kFirst.x + kStep.x * float(i % kColumns), kFirst.y + kStep.y * float(i / kColumns), 0});
        item->levelTitle->text = "第" + std::to_string(levels[size_t(i)]->LevelId) + "课";
        item->levelName->text = levels[size_t(i)]->name;
        progressItemList.push_back(item);
    }
    Start(GetProgressItemInfoList());
}

Task<> MathLearningProgressMain::GetProgressItemInfoList() {
    auto reply = co_await Api(CourseOf(AppType::Math)).Get("v1/progress/progress-statistics", {{"user_id", std::to_string(MathMembership::Instance().UserId())}});
    // The entries for the levels come from the reply's list. The date and the days stand outside
    // it, so the text is parsed once more below.
    auto studied = reply.List<MathProgressItemInfo>();
    if (studied.Code != 0) {
        GameManager::Instance()->ShowMsg(studied.ErrMsg);
        co_return;
    }
    auto envelope = Json::Parse(reply.text);
    // If the text can't be parsed, the date and the days fall back to 0 and the report goes on.
    int64_t since = envelope ? JsonDataConverter::GetInt64(*envelope, "register_time") : 0;
    int days = envelope ? JsonDataConverter::GetInt(*envelope, "days") : 0;
    registerTimeText->text = "从" + DataConverter::TimeStampToString(double(since), "yyyy/MM/dd") + "开始学习，累计学习" + std::to_string(days) + "天";
    // Must come before ItemInit, so that levels missing from the reply stay at 0%.
    for (auto& item : progressItemList) item->itemPercentText->text = "0%";
    // The value is set quietly, so the handler is called by hand to write the texts. One entry in
    // the reply counts as one level studied.
    progressSlider->SetValueQuietly(float(studied.Data.size()));
    OnSliderHandler(float(studied.Data.size()));
    // Ids start at 1 and places at 0, so level 3 fills item 2; ids outside the list are dropped.
    // This relies on a level list in order of id, without gaps.
    for (auto& info : studied.Data)
        if (info.levelId >= 1 && info.levelId <= int(progressItemList.size())) progressItemList[size_t(info.levelId - 1)]->ItemInit(info);
}

void MathLearningProgressMain::OnSliderHandler(float value) {
    // With 12 of 30 levels, the texts give 12 as studied, 18 as left and 30 in all.
    progressIndexText->text = "已学" + NumberText(value) + "课";
    progressFinishText->text = "剩" + Colored("red", NumberText(progressSlider->max - value)) + "课,共" + Colored("red", NumberText(progressSlider->max)) + "课";
}
void MathLearningProgressMain::OnShareBtn() { GameManager::Instance()->ShowMsg("加班加点开发中"); }
void MathLearningProgressMain::OnBackBtn() { OpenScene("MathSettingScene"); }
