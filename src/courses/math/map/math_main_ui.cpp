/*
 * Runs the main screen of the maths course: it applies settings when it wakes, fills in progress
 * and coins when it starts, and then reacts to scrolling, time, messages and buttons. The scroll
 * position of the level map drives the rocket and three background layers. Meteors come from a
 * timer in OnFrame, while the props come in groups, renewed by counting messages. A preference
 * links it to the level list, which stores there that the guide is over and so frees the phone
 * binding button.
 */
#include "courses/math/map/math_main_ui.h"

#include "account/login_step.h"
#include "account/login_supplies.h"
#include "account/membership.h"
#include "account/panels.h"
#include "base/application_util.h"
#include "base/device_rules.h"
#include "base/preference_keys.h"
#include "courses/fish/fish_module.h"
#include "courses/math/map/head_data_update.h"
#include "courses/math/map/rocket_fly_control.h"
#include "courses/math/videos/math_know_lists.h"
#include "engine/gfx/camera.h"
#include "engine/io/preferences.h"
#include "engine/scene/template.h"
#include "engine/system/random.h"
#include "engine/ui/canvas.h"
#include "progress/rewards/gold_service.h"
#include "progress/stats/stats_service.h"
#include "progress/stores/math_study_progress_service.h"
#include "shell/game_manager.h"
#include "shell/open_scene.h"
#include "shell/package_scene_helper.h"
#include "shell/version_check.h"
#include "ui/fitting/canvas_fixed.h"
#include "ui/messenger.h"

SC_CLASS(MathMainUi, Component, audioSourceBg, scrollRectLevel, scrollRectBackground, scrollRectBgClound, scrollRectBgPlanet, meteorBgContent,
         objProps, imgBinding, btnClassification, textGold, DestroyPropsNum, OnUiClick, MathMainBack, ClickBinding)

namespace {

constexpr char kPropGone[] = "DestroyProps";
constexpr int kProps = 7, kPropsAtOnce = 4;
constexpr float kMeteorSeconds = 3, kSecondMeteor = 1;
constexpr float kCloudSpeed = 0.8f, kPlanetSpeed = 0.9f;

// One after the other: the version check starts when the call for the settings has ended.
Task<> Prepare() {
    co_await ServerSettings::get(CourseOf(AppType::Math));
    co_await CheckVersion(CourseOf(AppType::Math));
}

}  // namespace

// ---------- Opening

void MathMainUi::OnWake() {
    currentAppType = AppType::Math;
    // Stores the default on the first visit, so the music is on until the key holds something
    // other than 1.
    if (!Preferences::Has(MathUserDefaultKey::BgAudioIndex)) Preferences::SetInt(MathUserDefaultKey::BgAudioIndex, 1);
    audioSourceBg->object->SetActive(Preferences::GetInt(MathUserDefaultKey::BgAudioIndex) == 1);
    FitCanvases();
    imgBinding->SetActive(MathMembership::Instance().Mobile().empty());
    auto* host = GameManager::Instance();
    // Started on the game manager and not on this component. Nothing here waits for the two
    // fetches or looks at their results.
    host->Start(Ignore(MathKnowCategoryService::getInstance().Fetch()));
    host->Start(Ignore(MathKnowVideoListService::getInstance().Fetch()));
}

void MathMainUi::FitCanvases() const {
    double aspect = CutAspect(Ref(Camera::Main())->Aspect());
    // Wider screens keep the match they have. 0.52 is for an aspect of exactly 1.77 after the cut;
    // narrower ones, such as 1.33, get 0.42.
    if (aspect > 1.77) return;
    for (auto* name : {"CanvasLevel", "CanvasBack"}) Ref(Find(name))->Need<Canvas>()->match = aspect < 1.77 ? 0.42f : 0.52f;
}

void MathMainUi::OnStart() {
    scrollRectLevel->onChange.Add(this, &MathMainUi::OnValueChange);
    Messenger::AddListener(kPropGone, this, &MathMainUi::DestroyProps);
    showProps();
    if (auto* head = FindComponent<HeadDataUpdate>()) {
        head->UpdateData();
        head->UpdateProcess(float(MathStudyProgressService::getInstance().GetTotalComplete()));
    }
    textGold->text = std::to_string(Membership::Instance().Gold());
    // A missing key counts as 1, so the button shows until a 0 is stored.
    btnClassification->SetActive(Preferences::GetInt(MathUserDefaultKey::FreeModeIndex, 1) != 0);
    GoldService::getInstance().UpdateToClound();
    MathSceneProgressService::getInstance().UpdateCloud();
    Start(Prepare());
    StatsService::Instance().ModuleClick(StatsService::ModuleType::Main);
}

// ---------- Moving parts

void MathMainUi::OnValueChange(Vec2 position) {
    // The layers scroll even if there is no rocket. At position 0.5 they stand at 0.5, 0.4 and
    // 0.45, so the clouds lag furthest behind.
    if (auto* rocket = FindComponent<RocketFlyControl>()) rocket->UpdateDirection(position);
    scrollRectBackground->SetHorizontalPosition(position.x);
    scrollRectBgClound->SetHorizontalPosition(position.x * kCloudSpeed);
    scrollRectBgPlanet->SetHorizontalPosition(position.x * kPlanetSpeed);
}

void MathMainUi::OnFrame() {
    // After three seconds one meteor starts at once and another a second later. As a meteor lives
    // for 1.5 seconds, the two overlap for half a second, and both are gone before the next pair.
    timesMeteor += Time::Delta();
    if (timesMeteor <= kMeteorSeconds) return;
    timesMeteor = 0;
    AddMeteor();
    After(kSecondMeteor, [this] { AddMeteor(); });
}
void MathMainUi::AddMeteor() {
    constexpr double kSecondsToLive = 1.5;
    auto area = meteorBgContent->LocalRect();
    auto* meteor = Spawn("MathPrefabs/MathMain/meteor", meteorBgContent);
    // With the centre as the lower bound, meteors start in the upper half of the area.
    meteor->SetLocalPosition({Random::Float(area.x, area.Right()), Random::Float(area.Center().y, area.Top()), 0});
    Destroy(meteor, kSecondsToLive);
}

std::vector<int> MathMainUi::GetIndexRandomNum(int minValue, int maxValue) {
    // A forward shuffle: place i takes a number from those at i or later, so finished places
    // aren't touched again and no number is lost or doubled. Bounds in the wrong order are
    // swapped, and equal bounds give an empty list.
    std::vector<int> numbers;
    for (int number = std::min(minValue, maxValue); number < std::max(minValue, maxValue); ++number) numbers.push_back(number);
    for (size_t i = 0; i < numbers.size(); ++i) std::swap(numbers[i], numbers[size_t(Random::Int(int(i), int(numbers.size())))]);
    return numbers;
}

// Shows four of the seven props. Once these have flown away, four more follow.
void MathMainUi::showProps() {
    // Holds 1 to 7 shuffled, so the places 1 to 4 read below have four different numbers, for
    // example 6, 2, 7 and 3 for props06, props02, props07 and props03.
    auto order = GetIndexRandomNum(1, kProps + 1);
    for (int i = 1; i <= kPropsAtOnce; ++i) Spawn("MathPrefabs/MathMain/props0" + std::to_string(order[size_t(i)]), objProps);
}
void MathMainUi::DestroyProps() {
    // The first three messages just count. The fourth resets the count before new props appear, so
    // that these are counted from zero.
    if (++DestroyPropsNum < kPropsAtOnce) return;
    DestroyPropsNum = 0;
    showProps();
}

// ---------- Buttons

void MathMainUi::OnUiClick(const std::string& tag) {
    struct Way {
        const char *tag, *scene;
    };
    // Buttons that do no more than open a scene. As `tag` is a std::string, it is compared by
    // text, not by pointer. A tag found neither here nor below does nothing.
    static constexpr Way kWays[] = {{"img_activity", "ActivityListScene"}, {"img_math_test", "MathExamListScene"},
                                    {"math_knowledge", "MathKnowledgeListScene"}, {"img_giftbox", "AppListScene"}};
    if (auto* way = std::ranges::find(kWays, tag, &Way::tag); way != std::end(kWays)) return OpenScene(way->scene);
    if (tag == "img_fish_tank") {
        auto fish = Make<FishModule>();
        fish->ActionPlay = [fish = fish.Get()] {
            // The name is read when play begins, before Play can change the active scene.
            PackageSceneHelper::hubOfFishTank = ActiveSceneName();
            ApplicationUtil::isFishScene = true;  // so that the way back leads here
            fish->Play();
        };
        fish->EnterLevel();
    } else if (tag == "img_setting") {
        // The scene opens in the callback, so not before the parental gate calls it.
        GameManager::Instance()->ShowParentalgate([] { OpenScene("MathSettingScene"); });
    } else if (tag == "img_classification") {
        Spawn("MathPrefabs/MathMain/classification_dialog", Find("CanvasBack"));
    }
}

void MathMainUi::MathMainBack() {
    // Study time is paused first, before the scene changes.
    StudyTime::Of(AppType::Math).PausePlay();
    PackageSceneHelper::LoadScene("MathMainNewScene");
}

// Disabled until the child has found its first level, to which the guide is pointing.
void MathMainUi::ClickBinding() {
    if (Preferences::GetInt(MathUserDefaultKey::IsShowGuide) != 1) return;
    auto* panel = Spawn(kPhoneBindingPanel, Find("CanvasBack"));
    ShrinkOnTablet(panel, 0.8f);
    // The callback comes later and uses this component, hence WhileHere. It hides the button
    // straight away, as OnWake would do on the next visit for an account with a number.
    panel->Need<PhoneBindingPanel>()->bindingSuccess = WhileHere([this] { imgBinding->SetActive(false); });
}
