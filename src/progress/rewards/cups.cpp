/*
 * Keeps the fixed table of cups and fills a panel with them. Enabling the panel starts
 * RequestData, which stores the won cups in cupList; Binding then rebuilds the grid for the chosen
 * tab, and BuildItem asks Earned about its cup. CupDal looks up texts and pictures by id and draws
 * a cup as won or veiled, for the grid and the popup alike.
 */
#include "progress/rewards/cups.h"

#include "account/user_api_spell.h"
#include "base/data_converter.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"
#include "engine/ui/button.h"
#include "progress/stores/progress_service.h"
#include "shell/game_manager_spell.h"

SC_CLASS(CupUI, Component, imgAllBtain, imgNoBtain, scrollContent, cupPopup, imgCup, textCupName, cupIntro, txtBtainCupNum, OnClickAllBtain,
         OnClickNoBtain, OnClickItem, OnCloseItem, OnClickClose)

namespace {

struct Cup {
    const char *name, *intro, *emblem;  // `emblem` is a picture
};
constexpr Cup kCups[CupDal::kCount] = {
    {"初出茅庐", "首次完成任务，取得成就。", "hatching_chick"},
    {"略有小成", "继续完成任务，取得更多成就。", "clover"},
    {"年少有为", "年纪轻轻就有所作为。", "rocket"},
    {"火眼金睛", "眼光锐利，能够识别真伪。", "eyes"},
    {"勇敢无畏", "不怕危险和困难，有胆量，不退缩。", "lion"},
    {"乐于助人", "把帮助别人作为快乐的事情。", "handshake"},
    {"见多识广", "遇到的事情很多，知道的知识很广。", "globe"},
    {"足智多谋", "非常聪明，能够巧妙地破解敌人的阴谋。", "owl"},
    {"雷厉风行", "办事果断，行动迅速。", "lightning"},
    {"舍己为人", "舍弃自己的利益去帮助别人。", "heart"},
    {"持之以恒", "不怕困难，长久坚持下去。", "turtle"},
    {"雪中送炭", "在别人有困难的时候及时给以帮助。", "fire"},
    {"乐观开朗", "不管遇上什么事情都可以很坦然地去面对。", "sunflower"},
    {"永不放弃", "对于认定的事情,不轻言放弃。", "mountain"},
    {"熟能生巧", "对知识的掌握已经非常熟练了。", "bee"},
    {"见义勇为", "在别人遇到麻烦的时候，勇敢地挺身而出。", "shield"},
    {"锲而不舍", "有恒心，有毅力，不轻言放弃。", "ant"},
    {"同心协力", "团结一致，共同努力。", "friends"},
    {"大显身手", "充分显示出本领和才能。", "circus_tent"},
    {"顶天立地", "完成所有的任务，成为一个顶天立地的小英雄。", "king"},
};
constexpr Color kVeiled{0.7f, 0.75f, 0.8f, 0.35f};  // for cups still to be won

// Ids start at 1: 1 gives kCups[0] and 20 gives kCups[19], while 0 or 21 gives null. The callers
// turn null into an empty text or leave the cup undrawn.
const Cup* Find(int cupId) { return cupId >= 1 && cupId <= CupDal::kCount ? &kCups[cupId - 1] : nullptr; }

}  // namespace

std::string CupDal::GetCupName(int cupId) { return Find(cupId) ? Find(cupId)->name : ""; }
std::string CupDal::GetCupIntro(int cupId) { return Find(cupId) ? Find(cupId)->intro : ""; }

void CupDal::Show(SceneObject& cup, int cupId, bool isEarned) {
    auto* known = Find(cupId);
    if (!known) return;
    cup.Need<Image>("Cup")->color = isEarned ? kWhite : kVeiled;
    auto* emblem = cup.Need<Image>("Emblem");
    emblem->sprite = Load<Sprite>(std::string("pictures/") + known->emblem);
    // Only the alpha changes, so the picture keeps the rest of its colour.
    emblem->color.a = isEarned ? 1 : 0.35f;
}

// ---------- The panel

// Without the servers only the cups are known, not the days on which they were won.
static std::vector<UserCupInfo> WonHere() {
    std::vector<UserCupInfo> cups;
    // A level and its cup share one number, so a completed level 7 yields cup 7.
    for (int level = 1; level <= CupDal::kCount; ++level)
        if (ProgressService::getInstance().CompleteGame(level)) cups.push_back({.CupId = level});
    return cups;
}

Task<> CupUI::RequestData() {
    auto* host = GameManagerSpell::Instance();
    if (host) host->ShowLoading("正在获取奖杯信息");
    auto reply = co_await Make<UserDalSpell>()->GetCups();
    if (host) host->HideLoading();
    cupList = std::move(reply.Data);
    // Replaces whatever a failed reply carried, before the number and the grid are built from the
    // list.
    if (reply.Code != 0) cupList = WonHere();
    txtBtainCupNum->text = std::to_string(cupList.size());
    Binding(false);
}

const UserCupInfo* CupUI::Earned(int cupId) const {
    // The result points into cupList, so it must not be kept across a new assignment to the list.
    auto found = std::ranges::find(cupList, cupId, &UserCupInfo::CupId);
    return found == cupList.end() ? nullptr : &*found;
}

void CupUI::OnClickAllBtain() {
    // The tab's mark doubles as the record of which tab is open; tapping the open tab again
    // rebuilds nothing.
    if (!imgAllBtain->IsActive()) Binding(false);
}
void CupUI::OnClickNoBtain() {
    if (!imgNoBtain->IsActive()) Binding(true);
}

void CupUI::Binding(bool onlyMissing) {
    imgAllBtain->SetActive(!onlyMissing);
    imgNoBtain->SetActive(onlyMissing);
    for (auto* item : scrollContent->Children()) Destroy(item);
    int count = 0;
    for (int cupId = 1; cupId <= CupDal::kCount; ++cupId) {
        if (onlyMissing && Earned(cupId)) continue;
        BuildItem(cupId);
        ++count;
    }
    constexpr int kColumns = 4;
    constexpr float kRow = 236, kMargins = 24;
    // The division rounds up to whole rows: 20 cups need (20 + 3) / 4 = 5 rows and a height of 5 *
    // 236 + 24 = 1204; 5 cups need 2 rows, and none leaves just the margins.
    scrollContent->SetSize({scrollContent->Size().x, float((count + kColumns - 1) / kColumns) * kRow + kMargins});
}

void CupUI::BuildItem(int cupId) {
    auto* item = Spawn("Prefabs/Cup/CupItem", scrollContent);
    item->name = "cupItem" + std::to_string(cupId);
    item->Need<Button>()->onClick.Add(this, [this, cupId] { OnClickItem(cupId); });
    auto* earned = Earned(cupId);
    CupDal::Show(*item->Need("NumCup"), cupId, earned);
    item->Need<Text>("CupText")->text = CupDal::GetCupName(cupId);
    // A won cup can lack its day, so there are three texts: won on a day, won, and not won.
    bool knowsDay = earned && earned->CreateTime > 0;
    item->Need<Text>("Time")->text = knowsDay ? DataConverter::TimeStampToString(earned->CreateTime, "yyyy.MM.dd获得") : earned ? "已获得" : "未获得";
    auto progress = ProgressService::getInstance().GetProgress(cupId);
    // A won cup never shows zero stars: a stored 2 gives 2, but no progress or a stored 0 gives
    // all 3. A missing cup gets none, whatever progress is stored.
    int stars = !earned ? 0 : progress && progress->Star > 0 ? progress->Star : 3;
    for (int star = 1; star <= 3; ++star) item->Need<Image>("Star" + std::to_string(star))->color = star <= stars ? kWhite : kVeiled;
}

void CupUI::OnClickItem(int cupId) {
    // Veiled cups can be tapped too, but they lead to a message instead of the popup, which
    // therefore can draw its cup as won.
    if (!Earned(cupId)) {
        if (auto* host = GameManagerSpell::Instance()) host->ShowMsg("您未获取到这个奖杯，无法查看奖杯信息");
        return;
    }
    textCupName->text = CupDal::GetCupName(cupId);
    cupIntro->text = CupDal::GetCupIntro(cupId);
    CupDal::Show(*imgCup, cupId, true);
    cupPopup->SetActive(true);
}
