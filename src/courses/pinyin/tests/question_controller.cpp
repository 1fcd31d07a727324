/*
 * Runs a paper test from loading to handing in. ExamGameController checks that a test is loaded,
 * fits the camera and loads the figures before QuestionController creates the pages in random
 * order. QuestionController shows one page at a time, and its QuestionState decides who may act: a
 * drag, a sliding page or the question about handing in each block the rest until the state is
 * None again. UIManager turns button presses into calls to it. At the end, the answers of all
 * pages go to the shared answer sheet and the grade scene loads.
 */
#include "courses/pinyin/tests/question_controller.h"

#include "courses/pinyin/tests/audio_manager.h"
#include "engine/audio/audio_source.h"
#include "engine/gfx/camera.h"
#include "engine/gfx/sprite_view.h"
#include "engine/motion/keyframe_player.h"
#include "engine/motion/tween.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"
#include "engine/skeleton/skeleton_factory.h"
#include "shell/game_manager_spell.h"
#include "shell/spell_scenes.h"
#include "ui/buttons/rayer_button.h"
#include "ui/tools/touch_util.h"

SC_CLASS(PaperTest::ExamGameController, Component)
SC_CLASS(PaperTest::QuestionController, Component)
SC_CLASS(PaperTest::UIManager, Component)

namespace PaperTest {

// Used both for fitting the camera and for the slide, so a page that enters starts exactly one
// page width to the side.
static constexpr float kPageWidth = 12.8f;

// ---------- Starting

void ExamGameController::OnStart() {
    Ref host = GameManagerSpell::Instance();
    host->ShowBtnBack();
    if (!ReadTestInformation::getInstance().CurrentTestInformation)
        return host->ShowMsg("未获取到场景资源信息", [] { LoadSpellScene("ExamListScene", true); });
    // On tablets, pages fill the width of the screen, with space above and below them.
    Ref camera = Camera::Main();
    // halfHeight times the aspect is half the visible width, which must reach 6.4. At 4:3 this
    // needs 4.8, at 16:9 only 3.6; a larger value is kept.
    camera->halfHeight = std::max(camera->halfHeight, kPageWidth / 2 / camera->Aspect());
    ReadAnswer::getInstance().StartTime = Time::SinceStart();
    LoadTestInformation();
    Ref(FindComponent<QuestionController>())->LoadQuestionInformation();
}

// Loads the figures under fixed names, replacing those of the previous test.
void ExamGameController::LoadTestInformation() {
    auto& test = *ReadTestInformation::getInstance().CurrentTestInformation;
    auto& figures = SkeletonFactory::Main();
    for (auto [name, path] : {std::pair("SubQuestionAnimation", test.subQuestionAnimationPath), {"WordAnimation", test.wordAnimationPath}}) {
        // Removed even if the new path is empty, so that a test without a figure doesn't show the
        // one from the test before.
        figures.RemoveSkeleton(name);
        figures.RemoveAtlas(name);
        if (!path.empty() && figures.LoadSkeleton(path + "skeleton", name)) figures.LoadAtlas(path + "texture", name);
    }
}

// ---------- Pages

void QuestionController::LoadQuestionInformation() {
    auto test = ReadTestInformation::getInstance().CurrentTestInformation;
    for (auto& question : test->questionList) {
        auto* page = Spawn("Prefabs/Test/Question/Question_" + Question::NameOf(question.questionType), object);
        page->SetActive(false);  // it starts when it is first shown
        m_Questions.push_back(page->Need<Question>());
        // The record points into the test's own list, so that list must not grow or shrink while
        // the pages exist.
        m_Questions.back()->InitQuestionInformation({test, &question});
    }
    RandomList(m_Questions);
    // Filled after the shuffle, so that it has the order in which the child sees the questions.
    for (auto& question : m_Questions) ReadTestInformation::getInstance().RandomQuestionList.push_back(question->Information());
    CurrentQuestion()->object->SetActive(true);
    PlayTittleAudio();
}

// Called by the button and by a page that has just been completed, so completing the last page
// also leads to the question about handing in.
void QuestionController::TurnNextQuestion(bool) {
    if (IsLastQuestion()) return AskToHandIn();
    Start(MoveQuestion(true));
}
// "Last" means the previous page here; on the first page nothing happens.
void QuestionController::TurnLastQuestion() {
    if (!IsFirstQuestion()) Start(MoveQuestion(false));
}

Task<> QuestionController::MoveQuestion(bool isNext) {
    constexpr double kBefore = 0.3, kSlide = 0.3, kInAll = 0.5;
    // Keeps cards and buttons still until the slide is over, so no second move can start in
    // between.
    QuestionState = QuestionState::MovingTest;
    Ref leaving = CurrentQuestion()->object;
    // Changes before the first wait, so CurrentQuestion already means the entering page during the
    // slide.
    m_CurrentQuestionIndex += isNext ? 1 : -1;
    Ref entering = CurrentQuestion()->object;
    float side = isNext ? kPageWidth : -kPageWidth;
    co_await Seconds(kBefore);
    AudioManager::_instance->StopAllAudio();
    // Placed to the side before it becomes visible, or it would appear on top of the leaving page.
    entering->SetLocalPosition({side, 0});
    entering->SetActive(true);
    Tween::MoveLocalX(entering, 0, kSlide);
    Tween::MoveLocalX(leaving, -side, kSlide);
    // Longer than the slide of 0.3 seconds, so the leaving page is out of the way before it is
    // hidden. The whole turn takes 0.8 seconds.
    co_await Seconds(kInAll);
    PlayTittleAudio();
    leaving->SetActive(false);
    QuestionState = QuestionState::None;
    if (IsLastQuestion()) Ref(FindComponent<UIManager>())->ShowSubmitButton();
}

void QuestionController::PlayTittleAudio() { AudioManager::_instance->PlayTittleAudio(CurrentQuestion()->Information()->audioPath); }
void QuestionController::PlayTouchEffect() {
    auto* effect = Find("TouchEffect");
    // Without the effect object there is no sound either.
    if (!effect) return;
    effect->SetPosition(TouchUtil::GetCurrentPlatformClickPosition(Camera::Main()));
    effect->Need<ArmatureView>()->Play("1", 1);
    PlayOnce(Load<AudioClip>("sounds/paper"));
}

// ---------- The end

// Nothing on the paper moves until the question is answered, nor after a yes.
void QuestionController::AskToHandIn() {
    // Set before the message opens; OnFrame takes it back once the message is gone.
    QuestionState = QuestionState::TouchButton;
    AudioManager::_instance->PlayTittleAudio("Audios/Test/都做完了吗？交给老师吧！");
    Ref(GameManagerSpell::Instance())->AskChild("是否提交试卷？", "ui/check", WhileHere([this] { SaveAnswer(); }));
}
// AskChild gets a callback for yes only, so a no is noticed here by the missing popup. After a
// yes, isHandedIn keeps the paper locked while the next scene loads.
void QuestionController::OnFrame() {
    auto* host = GameManagerSpell::Instance();
    bool isAsking = isHandedIn || (host && host->HavePopupCanvas());  // another message may have replaced the question
    if (QuestionState == QuestionState::TouchButton && !isAsking) QuestionState = QuestionState::None;
}

void QuestionController::SaveAnswer() {
    // A second yes would add all answers to the sheet again, so just the first one counts.
    if (std::exchange(isHandedIn, true)) return;
    auto& sheet = ReadAnswer::getInstance();
    // Answers of all questions end up in the same two lists and are told apart later by
    // QuestionIndex. A page fills its lists when it starts, so one that was never shown adds
    // nothing.
    for (auto& question : m_Questions) {
        std::ranges::copy(question->PlayerAnswer(), std::back_inserter(sheet.PlayerAnswer));
        std::ranges::copy(question->TrueAnswer(), std::back_inserter(sheet.TrueAnswer));
    }
    LoadSpellSceneAsync("GradeScene");
}

// ---------- Buttons

void UIManager::OnStart() {
    controller = FindComponent<QuestionController>();
    SpriteEventListener::Get(Button("btn_Change"))->onClick.Add(this, [this](SceneObject* button) { OnChangeButtonClick(button); });
    auto onPress = [&](const char* name, void (QuestionController::*action)()) {
        // Captures action by value, since the handler outlives OnStart. Presses during a drag, a
        // slide or the question are dropped, not queued.
        SpriteEventListener::Get(Button(name))->onClick.Add(this, [this, action](SceneObject* button) {
            if (controller->QuestionState != QuestionState::None) return;
            button->Need<KeyframePlayer>()->SetTrigger("Pressed");
            (controller.Get()->*action)();
        });
    };
    onPress("btn_Tittle", &QuestionController::PlayTittleAudio);
    onPress("btn_Submit", &QuestionController::AskToHandIn);
}

// The left half of the button leads back, the right half forward.
void UIManager::OnChangeButtonClick(SceneObject* button) {
    bool isNext = SpriteEventListener::Get(button)->RightOrLeft() == TouchPointType::Right;
    // The last page has a separate button for handing in, unless it is the only page.
    bool isEnd = controller->IsFirstQuestion() ? !isNext : isNext && controller->IsLastQuestion();
    if (isEnd || controller->QuestionState != QuestionState::None) return;
    Start(ShowPressed(button, isNext ? "btn-Next" : "btn-Last"));
    if (isNext) controller->TurnNextQuestion(false);
    else controller->TurnLastQuestion();
}
// Takes the button as a Ref by value, so that it stays in the coroutine across the wait; the
// lambda refers to that copy.
Task<> UIManager::ShowPressed(Ref<SceneObject> button, const char* picture) {
    auto show = [&](const char* name) { button->Need<SpriteView>()->sprite = Load<Sprite>(std::string("Sprites/Test/Other/") + name); };
    show(picture);
    co_await Seconds(0.1);
    show("btn-Normal");
}

}  // namespace PaperTest
