/*
 * Fills a scrolling map with one item per level, scrolls it to the level worth seeing first and,
 * while no level is complete, can have a finger point at the first item. OnWake picks that level
 * and starts RquestList, which places the items as soon as a list exists, from storage or from the
 * network. Placing ends in LocationStar, which scrolls and decides about the guide. Once the
 * resource list has been requested, the buttons are updated a second time. LocationStar finds its
 * item by the name that BindingList gave it.
 */
#include "courses/math/map/math_level_list_ui.h"

#include "base/app_const.h"
#include "base/application_util.h"
#include "base/preference_keys.h"
#include "content/level_catalogues.h"
#include "courses/level/level_scene_helper.h"
#include "courses/math/level/math_level_over_behaviour.h"
#include "engine/gfx/camera.h"
#include "engine/gfx/screen.h"
#include "engine/io/preferences.h"
#include "engine/scene/template.h"
#include "engine/skeleton/armature_view.h"
#include "engine/system/random.h"
#include "progress/stores/math_study_progress_service.h"
#include "shell/audio_helper.h"
#include "shell/game_manager.h"
#include "ui/views/view_helpers.h"

SC_RECORD(PlanetLook, sprite, color)
SC_CLASS(MathLevelListUI, Component, scrollRect, scrollContent, audioDub, planets, locationId, LoadGuide)

namespace {

constexpr float kFirst = 150, kStep = 308, kItemWidth = 232, kContentWidth = 9800;  // for thirty levels
constexpr float kHeights[] = {60, -30, 10, 50, -20, 40, -50, -30, 40, -60, 10, -70, -20, 30, -30,
                              20, -20, 10, 50, -20, 50, -40, 40, 60, -20, 30, -40, -10, 10, -30};
constexpr double kUntilNextTry = 5, kUntilGuide = 1.5;

// The level from which the child returns. If it has just finished that for the first time, or comes from elsewhere, its next
// level; 0, the start of the map, when all are done.
int LevelToShow() {
    // Reading the level also clears it, so a later visit from elsewhere isn't mistaken for a
    // return from this level.
    int played = std::exchange(LevelSceneHelper::LevelId, 0);
    if (played > 0 && !MathLevelOverBehaviour::WasNew(played)) return played;
    auto& progress = MathStudyProgressService::getInstance();
    int next = progress.StudyingLevel();
    return progress.CompleteGame(next) ? 0 : next;
}

}  // namespace

float MathLevelListUI::GetItemPositionY(int index) {
    constexpr int kCount = int(std::size(kHeights));
    // An index outside the table gets a random height from it, so such an item can stand higher or
    // lower on the next visit.
    return kHeights[index >= 0 && index < kCount ? index : Random::Int(0, kCount)];
}

void MathLevelListUI::OnWake() {
    locationId = LevelToShow();
    // Keep the same point of the world at the left edge of every screen.
    float hidden = ApplicationUtil::DesignWidth - float(Screen::Width()) / ApplicationUtil::GetScaleFactor();
    // The camera looks at the middle, so hiding part of the width shifts the left edge by half of
    // that, at 100 design units to one unit of the world. With 200 units hidden, x becomes -1.
    Ref(Camera::Main())->object->SetPosition({hidden / -200, 0, -10});
    Start(RquestList());
}

// A stored list is shown at once and refreshed for the next visit; without one, the map waits for the network.
Task<> MathLevelListUI::RquestList() {
    auto& levels = MathLevelListInfoService::getInstance();
    // Noted before the refresh. Asked afterwards, a list that has just arrived for the first time
    // would look like a stored one and would not be bound.
    bool hasList = !levels.GetList().empty();
    if (hasList) BindingList();
    (void)co_await CacheTimeService::Of(AppType::Math).RequestCacheTime();
    // Ends on a successful refresh, or on a failed one if there is a stored list to fall back on.
    // Otherwise it tries again five seconds after each failure, but shows the alert just once.
    for (bool isTold = false; !co_await levels.Refresh(Stamp::Scene, "v1/scene/list") && levels.GetList().empty();) {
        if (!std::exchange(isTold, true)) GameManager::Instance()->ShowNetworkAlert(AppConst::NoNetworkAlertMsg);
        co_await Seconds(kUntilNextTry);
    }
    if (!hasList) BindingList();
    (void)co_await MathLevelResService::getInstance().RequestResList();
    RequestResComplete();
}

void MathLevelListUI::BindingList() {
    int studied = MathStudyProgressService::getInstance().StudyingLevel();
    // A missing key counts as free mode.
    bool isFree = Preferences::GetInt(MathUserDefaultKey::FreeModeIndex, 1) == 1;
    auto original = Load<Template>("MathPrefabs/Level/MathLevelItem");
    int index = 0;
    for (auto& level : MathLevelListInfoService::getInstance().GetList()) {
        auto* object = original->Spawn(scrollContent);
        object->name = "levelItem" + std::to_string(level->LevelId);
        // Index 2 starts at 150 + 2 * 308 = 766 and ends at 998, 76 before the next item. The
        // inset decides x, so the position has to be read after it.
        object->SetInset(Edge::Left, kFirst + kStep * float(index), kItemWidth);
        auto place = object->LocalPosition();
        object->SetLocalPosition({place.x, GetItemPositionY(index), place.z});
        auto* item = object->Need<MathLevelItem>();
        if (!planets.empty()) {
            auto& look = planets[size_t(index) % planets.size()];
            auto* planet = object->Need<Image>();
            planet->sprite = look.sprite;
            planet->color = look.color;
        }
        item->LevelId = level->LevelId;
        item->StudyLevel = studied;
        item->FreeStudy = isFree;
        item->audioDub = audioDub;
        // Raises index last, after the height and the planet have used it.
        item->InitInfo(index++, level);
        item->UpdateBtnStatus();
    }
    Start(LocationStar());
}

Task<> MathLevelListUI::LocationStar() {
    // Levels beyond MaxLevelCount widen the content by one step each: two more make 9800 + 616 =
    // 10416.
    int more = std::max(0, int(MathLevelListInfoService::getInstance().GetList().size()) - MathAppConst::MaxLevelCount);
    scrollContent->SetSizeOffset({kContentWidth + kStep * float(more), scrollContent->SizeOffset().y});
    scrollRect->SetHorizontalPosition(0);
    // The new width must be laid out before scrolling to an item, or the target would be worked
    // out from old positions. If no item has the name, the map stays at its start.
    World::LayOutNow();
    if (auto* item = scrollContent->Find("levelItem" + std::to_string(locationId)))
        scrollRect->Need<ScrollViewNevigation>()->Nevigate(item, 0);
    co_await NextFrame();
    // A finished level ends the need for the guide. MathMainUi::ClickBinding also waits for this
    // 1.
    if (MathStudyProgressService::getInstance().GetTotalComplete() > 0) Preferences::SetInt(MathUserDefaultKey::IsShowGuide, 1);
    else if (Preferences::GetInt(MathUserDefaultKey::IsShowGuide) == 0) LoadGuide();
}

std::vector<MathLevelItem*> MathLevelListUI::Items() const { return scrollContent->GetAllBelow<MathLevelItem>(); }

void MathLevelListUI::RequestResComplete() {
    // Comes before the check, so that the loading screen goes away even when there are no
    // resources.
    GameManager::Instance()->HideLoading();
    if (MathLevelResService::getInstance().GetList().empty()) return GameManager::Instance()->ShowMsg("获取关卡资源信息失败");
    for (auto* item : Items()) item->UpdateBtnStatus();
}

// ---------- The first visit

void MathLevelListUI::LoadGuide() { Start(PointAtFirst()); }

// The map can't be scrolled until the finger has pointed at the planet.
Task<> MathLevelListUI::PointAtFirst() {
    // Both ways out of this task have to switch scrolling back on, including the early one for an
    // empty map.
    scrollRect->horizontal = false;
    co_await Seconds(kUntilGuide);
    auto items = Items();
    if (items.empty()) {
        scrollRect->horizontal = true;
        co_return;
    }
    // Spawned under the first item, so that the finger moves along with it once the map can be
    // scrolled again.
    Ref<SceneObject> mask = Spawn("MathPrefabs/MathMain/MathGuideMask", items.front()->object);
    Ref finger = mask->GetBelow<ArmatureView>();
    finger->Play("1", 1);
    co_await Seconds(finger->Duration("1"));
    scrollRect->horizontal = true;
    AudioHelper::PlayAudio(audioDub, "MathMain/main_click_here");
    finger->Play("2", 0);
}
