/*
 * Fetches ranking lists and shows them as three portraits on the main screen and as a searchable
 * table. RankListUI loads one list per tab and fills reused cells, which share its records through
 * shared pointers. A cell sends follow requests itself and reports back through callbacks: one
 * removes a row, the other marks the main screen's ranking as outdated, which is acted on when the
 * panel closes.
 */
#include "progress/rewards/ranks.h"

#include "account/membership.h"
#include "account/user_service.h"
#include "engine/net/address.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"
#include "net/api.h"
#include "shell/game_manager_spell.h"

SC_CLASS(MainRankUI, Component, rank1, rank2, rank3, rankUser1, rankUser2, rankUser3, OnClickRankList)
SC_CLASS(RankListUI, Component, imgMenuFollow, imgMenuNearby, imgMenuCountry, imgMenuSchool, inputSearch, tableView, OnClickFollow, OnClickNearby,
         OnClickCountry, OnClickSchool, OnClickSearch, OnClickClose)
SC_CLASS(RankTableCell, TableCell, goNum, btnFollow, textSelf, imgPortrait, imgNum, textNum, textNickname, textLastLevel, textCupNum, textComplete,
         textArea, textSchool, OnClickFollow)

namespace {

Api Server() { return Api(CourseOf(AppType::Spell)); }
std::string OwnId() { return MembershipPinYin::Instance().UserId(); }

// The panels may also show while the course isn't open.
void ShowWaiting(const std::string& text) {
    if (auto* host = GameManagerSpell::Instance()) host->ShowLoading(text);
}
void HideWaiting() {
    if (auto* host = GameManagerSpell::Instance()) host->HideLoading();
}
void Tell(const std::string& message) {
    if (auto* host = GameManagerSpell::Instance()) host->ShowMsg(message, {}, TextAlign::MiddleLeft);
}

void ShowPortrait(const RankListInfo& info, Image* image) { UserServicePinYin::Instance().DisplayPortrait(info.IsSystemAvatar, info.Avatar, image); }

}  // namespace

void RankListInfo::JsonMap(const Json& reply) {
    using In = JsonDataConverter;
    UserId = In::GetString(reply, "user_id");
    NickName = In::GetString(reply, "nickname");
    Avatar = In::GetString(reply, "avatar");
    IsSystemAvatar = In::GetString(reply, "avatar_type") == "system";
    // Clamped to 1, so a row never names a lesson below the first.
    lastSceneId = std::max(1, In::GetInt(reply, "last_scene_id"));
    CupNum = In::GetInt(reply, "medal_count");
    Complete = In::GetString(reply, "progress");
    IsFollow = In::GetBool(reply, "is_follow");
    SchoolName = In::GetString(reply, "nursery_name");
    Province = In::GetString(reply, "province");
    City = In::GetString(reply, "city");
}

Task<ApiModelListInfo<RankListInfo>> RankDal::GetRankList(RankListTypeSpell listType, std::string keyword, int pageSize) {
    // Indexed by the enum's value, so the order must match RankListTypeSpell, as must the order of
    // the marks in OpenTab.
    static constexpr const char* kPaths[] = {"follow", "nearby", "country", "school"};
    // The keyword is encoded because it is put straight into the address, where "&" or a space
    // would break the query.
    auto search = "?user_id=" + OwnId() + "&keyword=" + FormEncode(ToUpper(keyword));  // names are compared in upper case
    auto reply = co_await Server().Get("v1/top/" + std::string(kPaths[int(listType)]) + search, {{"pageSize", std::to_string(pageSize)}});
    co_return reply.List<RankListInfo>();
}
Task<ApiActionInfo> RankDal::AddFollow(std::string followUserId) {
    auto reply = co_await Server().Get("v1/relation/follow", {{"user_id", OwnId()}, {"follow_user_id", followUserId}});
    auto done = JsonDataHelper::GetStringValue(reply.ok, reply.text);  // its data doesn't matter
    co_return ApiActionInfo{done.Code == 0, done.ErrMsg, done.BusinsessCode};
}
Task<ApiActionInfo> RankDal::CancelFollow(std::string followUserId) {
    co_return (co_await Server().Get("v1/relation/cancel", {{"user_id", OwnId()}, {"follow_user_id", followUserId}})).Action();
}

// ---------- On the main screen

Task<> MainRankUI::GetRankList() {
    auto reply = co_await RankDal::GetRankList(RankListTypeSpell::Follow, "");
    // On failure the places stay as they are rather than being emptied.
    if (reply.Code != 0) co_return;
    const Ref<SceneObject>* places[] = {&rank1, &rank2, &rank3};
    const Ref<Image>* portraits[] = {&rankUser1, &rankUser2, &rankUser3};
    for (size_t i = 0; i < std::size(places); ++i) {
        // A short list hides the remaining places: with two entries the third is switched off, and
        // no portrait is read past the end.
        bool isTaken = i < reply.Data.size();
        (*places[i])->SetActive(isTaken);
        if (isTaken) ShowPortrait(reply.Data[i], *portraits[i]);
    }
}

void MainRankUI::OnClickRankList() {
    auto* panel = Spawn("Prefabs/Main/PanelRank", Find("CanvasPopup"));
    // The panel calls this on closing, and only if a follow status may have changed.
    panel->Need<RankListUI>()->UpdateMainRankCallback = WhileHere([this] { Refresh(); });
}

// ---------- The whole list

void RankListUI::OnStart() {
    // The source and the cell template must be in place before the first answer reloads the table.
    tableView->SetDataSource(this);
    tableView->RegisterTemplate(Load<Template>("Prefabs/RankTableViewCell"), "RankTableViewCellReuseIdentifier");
    OpenTab(RankListTypeSpell::Follow);
}

void RankListUI::OpenTab(RankListTypeSpell type) {
    // The type and the empty search text must be set before DataBinding, which reads both for its
    // request.
    listType = type;
    const Ref<SceneObject>* marks[] = {&imgMenuFollow, &imgMenuNearby, &imgMenuCountry, &imgMenuSchool};
    for (int i = 0; i < int(std::size(marks)); ++i) (*marks[i])->SetActive(i == int(type));
    inputSearch->SetText("");
    Start(DataBinding());
}

Task<> RankListUI::DataBinding() {
    // The table keeps its old rows until the reload, so a cell may be asked for while the list is
    // empty; CellForRowInTableView then gives it no record.
    rankList.clear();
    // Numbers the requests so that the last one wins. If tab one asks as 1 and tab two as 2, a
    // late answer to 1 finds `asked` at 2 and is dropped.
    int own = ++asked;
    ShowWaiting("正在获取排行榜数据");
    auto reply = co_await RankDal::GetRankList(listType, inputSearch->GetText());
    // Leaves before HideWaiting, as the waiting sign now belongs to the newer request.
    if (own != asked) co_return;
    HideWaiting();
    if (reply.Code != 0 && !reply.ErrMsg.empty()) Tell(reply.ErrMsg);
    for (auto& info : reply.Data) rankList.push_back(std::make_shared<RankListInfo>(std::move(info)));
    // Reloads after a failure as well, so rows of the previous tab don't stay under the new one.
    tableView->ReloadData();
}

TableCell* RankListUI::CellForRowInTableView(TableView& table, int row) {
    // The cast relies on the registered template carrying a RankTableCell.
    auto* cell = static_cast<RankTableCell*>(table.ReusableCell("RankTableViewCellReuseIdentifier"));
    cell->object->name = "Cell " + std::to_string(row);
    cell->rankInfo = size_t(row) < rankList.size() ? rankList[size_t(row)] : nullptr;
    cell->listType = listType;
    // A reused cell may still hold the callback of the follow tab; on another tab it would remove
    // a row that should stay.
    cell->cancelFollowCallback = {};
    if (listType == RankListTypeSpell::Follow)
        cell->cancelFollowCallback = WhileHere([this](const std::shared_ptr<RankListInfo>& info) {
            // Removes by identity: the cell passes back the very pointer that the list holds, so
            // the row's present position doesn't matter.
            std::erase(rankList, info);
            tableView->ReloadData();
        });
    // Only a note is made here, so several changes cost the main screen a single refresh.
    cell->UpdateFollowStatusCallback = WhileHere([this] { needUpdateMainRank = true; });
    return cell;
}

void RankListUI::OnClickClose() {
    // The flag is cleared as it is read, and the callback runs before the panel is destroyed.
    if (std::exchange(needUpdateMainRank, false) && UpdateMainRankCallback) UpdateMainRankCallback();
    Destroy(object);
}

// ---------- A row

void RankTableCell::Display() {
    static constexpr Color kMedals[] = {Color::Hex(0xFFCB3D), Color::Hex(0xC9D6E4), Color::Hex(0xE5A06B)};
    if (!rankInfo) return;
    // Rows count from 0: rows 0 to 2 get a medal colour and show 1 to 3, while row 3 shows a plain
    // 4.
    bool hasMedal = rowNumber < int(std::size(kMedals));
    goNum->SetActive(hasMedal);
    if (hasMedal) imgNum->color = kMedals[rowNumber];
    textNum->text = std::to_string(rowNumber + 1);
    textNickname->text = rankInfo->NickName;
    textLastLevel->text = "第" + std::to_string(rankInfo->lastSceneId) + "课";
    textCupNum->text = std::to_string(rankInfo->CupNum);
    textComplete->text = rankInfo->Complete;
    textArea->text = rankInfo->Province + rankInfo->City;
    textSchool->text = rankInfo->SchoolName;
    // Children can appear in their own list; that row shows the self mark in place of the follow
    // button.
    bool isSelf = rankInfo->UserId == OwnId();
    textSelf->SetActive(isSelf);
    btnFollow->SetActive(!isSelf);
    if (!isSelf) SetFollowStatus();
    ShowPortrait(*rankInfo, imgPortrait);
}

void RankTableCell::SetFollowStatus() {
    // Everyone on this tab is followed by definition, so the record is corrected whatever the
    // reply said; OnClickFollow then chooses to unfollow.
    if (listType == RankListTypeSpell::Follow) rankInfo->IsFollow = true;
    btnFollow->Need<Text>("Text")->text = rankInfo->IsFollow ? "取消" : "关注";
    btnFollow->Need("Followed")->SetActive(rankInfo->IsFollow);
}

void RankTableCell::OnClickFollow() {
    // The task gets its own shared pointer, which keeps the record alive if the list is reloaded
    // or the cell reused during the request.
    if (rankInfo) Start(rankInfo->IsFollow ? Unfollow(rankInfo) : Follow(rankInfo));
}

void RankTableCell::TellFailure(const std::string& why) { Tell("操作失败,错误:" + why); }

// The cell may show another child by the time the answer arrives.
Task<> RankTableCell::Follow(std::shared_ptr<RankListInfo> info) {
    ShowWaiting("正在关注");
    auto reply = co_await RankDal::AddFollow(info->UserId);
    HideWaiting();
    // Written to the record rather than the cell, so the status is right whenever the record is
    // shown again.
    if (reply.Succeed) info->IsFollow = true;
    else TellFailure(reply.ErrMsg);
    // Redraws the button only if this cell still shows the same child.
    if (info == rankInfo) SetFollowStatus();
    if (UpdateFollowStatusCallback) UpdateFollowStatusCallback();
}

Task<> RankTableCell::Unfollow(std::shared_ptr<RankListInfo> info) {
    ShowWaiting("正在取消关注");
    auto reply = co_await RankDal::CancelFollow(info->UserId);
    HideWaiting();
    // A failure leaves the record, the row and the main screen's ranking untouched.
    if (!reply.Succeed) co_return TellFailure(reply.ErrMsg);
    info->IsFollow = false;
    if (UpdateFollowStatusCallback) UpdateFollowStatusCallback();
    // On the follow tab the whole row goes, so its button needs no redraw; on the other tabs the
    // row stays and only the button changes.
    if (cancelFollowCallback) cancelFollowCallback(info);
    else if (info == rankInfo) SetFollowStatus();
}
