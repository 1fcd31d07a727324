/*
 * Runs a test of listening and speaking questions, then a board from which they can be taken
 * again. Run is the main loop: it waits for Listen or Speak, then either moves `item` on or shows
 * the board, where a tap sets `item`. `item` counts through the listening questions first and then
 * the speaking ones, while Place() is the index in the lists of one kind. Results are kept as 0 or
 * 1 in Judgelist and MyChoice2. Taps are off from an answer until the next question is in place.
 */
#include "courses/english/tests/capability_assessment.h"

#include "courses/english/tests/assessment_scene_helper.h"
#include "courses/english/tests/assessment_widgets.h"
#include "courses/english/tests/evaluation_counts.h"
#include "engine/audio/speech.h"
#include "engine/gfx/camera.h"
#include "engine/gfx/sprite_view.h"
#include "engine/motion/tween.h"
#include "engine/physics/collider.h"
#include "engine/scene/resources.h"
#include "engine/skeleton/armature_view.h"
#include "hotfix/bundle_cache.h"
#include "progress/stores/english_study_progress_service.h"
#include "shell/game_manager.h"
#include "ui/fitting/fitted_picture.h"

SC_CLASS(CapabilityAssessment, Component, Checkpoint, MyChoice, Judgelist, MyChoice2, Myrecording)

namespace {

constexpr double kSlide = 0.3;
constexpr float kBarBegins = -5.5f, kBarLength = 5.5f;  // the way of the marker
constexpr Vec2 kHearingPlace{0, -0.3f}, kSpokenPlace{0, 0.3f};
constexpr Vec2 kOption{2.6f, 2.6f};
constexpr double kGood = 40;  // more points than this pass

enum Clip { kWrong = 7, kRight = 8, kOpening = 9, kBoard = 13 };

int ClipFor(double points) {
    constexpr double kBands[] = {40, 60, 70, 80, 90};  // above each of these, the praise is one step higher
    // 75 points are above 40, 60 and 70, which gives clip 4. The result runs from 1, for 40 points
    // or fewer, to 6, for more than 90.
    return 1 + int(std::ranges::count_if(kBands, [=](double band) { return points > band; }));
}

// Far enough to the right to hide a panel with everything beside it, even on a long phone.
float Outside() {
    constexpr float kHalfPanel = 5.5f;
    // With an aspect of 2 and a half height of 5 this is 10 + 5.5 = 15.5; a narrow view still gets
    // 8.
    return std::max(8.f, Camera::Main()->Aspect() * Camera::Main()->halfHeight + kHalfPanel);
}

}  // namespace

void CapabilityAssessment::OnStart() {
    Checkpoints = Need<AssessmentConfig>();
    speech = Need<SpokenAnswer>();
    guide = Need<AssessmentGuide>();
    taps = Need<WorldTaps>();
    Checkpoint = Checkpoints->Checkpoint;
    MyChoice.assign(Checkpoints->Firstpass_List.size(), 0);
    Judgelist = MyChoice;
    MyChoice2.assign(Checkpoints->SecondQuestions.size(), 0);
    Myrecording.assign(MyChoice2.size(), "0");
    FindParts();
    // Returns before Arrangement and Run, which would read the first entry of empty lists.
    if (All() == 0) return GameManager::Instance()->ShowMsg("题目暂未上传", &AssessmentSceneHelper::ActionBack);
    Arrangement();
    Start(Run());
}

void CapabilityAssessment::FindParts() {
    auto find = [](const char* name) {
        auto* found = ::Find(name);
        if (!found) throw std::runtime_error(std::string("the scene of the test has no ") + name);
        return found;
    };
    m_Text = find("hearing/Text")->Need<WorldText>();
    effectAudio = find("audio")->Need<AudioSource>();
    bf = find("bf")->Need<ArmatureView>();
    vomscore = find("vomscore")->Need<ArmatureView>();
    hearing = find("hearing");
    hearingBox1 = find("hearingBox1");
    hearingBox2 = find("hearingBox2");
    spoken = find("spoken");
    queding = find("queding");
    quxiao = find("quxiao");
    heimu = find("heimu");
    bj2 = find("bj2");
    jindutiao1 = find("jindutiao1");
    for (auto& hidden : {heimu, bj2, Ref(vomscore->object)}) hidden->SetActive(false);
    spoken->SetLocalPosition(Vec2{Outside(), kSpokenPlace.y});
}

// ---------- From item to item

Task<> CapabilityAssessment::Run() {
    co_await game_start();
    for (;;) {
        co_await (IsHeard() ? Listen() : Speak());
        if (BoardFollows()) {
            co_await gameover();
            // No step forward here: clickType has already set `item` to the row that was tapped.
            continue;
        }
        ++item;
        co_await Nextquestion();
    }
}

Task<> CapabilityAssessment::game_start() {
    co_await Seconds(0.5);
    Play(kOpening);
    co_await Seconds(8);
    // Not waited for, as the question is asked while the light shows. This step has no voice, so
    // it leaves `isWorking` alone, and its light stays until Hide is called.
    Start(guide->Show(AssessmentGuide::Pictures, hearingBox2->Child(0)));
    co_await Seconds(0.5);
    Ask();
    taps->isWorking = true;
}

// The old panel leaves to the left, and the next one comes from the right.
Task<> CapabilityAssessment::Nextquestion() {
    Tween::MoveLocalX(jindutiao1, MarkerPlace(), 0.2);
    // `item` already stands for the coming question. With 3 listening and 2 speaking questions,
    // item 3 has place 0, so the listening panel leaves; at item 4 the speaking panel leaves and
    // then comes back itself.
    auto* leaving = Place() > 0 && !IsHeard() ? spoken.Get() : hearing.Get();
    Tween::MoveLocalX(leaving, -Outside(), kSlide);
    co_await Seconds(kSlide);
    if (!IsHeard()) speech->CheckNetwork();
    auto* coming = IsHeard() ? hearing.Get() : spoken.Get();
    // Moved and filled after the slide, since the same panel may both leave and come, and its new
    // content mustn't show early.
    coming->SetLocalPosition(Vec2{Outside(), IsHeard() ? kHearingPlace.y : kSpokenPlace.y});
    Arrangement();
    Ask();
    Tween::MoveLocalX(coming, 0, kSlide);
    co_await Seconds(kSlide);
    taps->isWorking = true;
}

// With 5 questions, item 2 is at -5.5 + 5.5 * 2 / 4 = -2.75, and the last one at 0.
float CapabilityAssessment::MarkerPlace() const { return kBarBegins + kBarLength * float(item) / float(All() - 1); }

void CapabilityAssessment::Arrangement() {
    if (IsHeard()) {
        m_Text->text = Checkpoints->FirstpassEnglish1[Place()];
        Choose(0);
    } else {
        speech->Present(Checkpoints->SecondQuestionsEnglish[Place()], Picture("Spoken" + std::to_string(Checkpoints->SecondQuestions[Place()])));
    }
}

void CapabilityAssessment::Ask() {
    PlayAudio((IsHeard() ? Checkpoints->FirstpassEnglish1 : Checkpoints->SecondQuestionsEnglish)[Place()]);
    if (IsHeard()) bf->Play("2", 2);
}

// An option whose picture is missing from the pack can still be tapped.
Shared<Sprite> CapabilityAssessment::Picture(const std::string& name) const {
    auto own = ResourcesUtil::Load<Sprite>("Sprites/bg/level_" + std::to_string(Checkpoint) + "/" + name + ".png");
    return own ? own : Load<Sprite>("pictures/question");
}

SceneObject* CapabilityAssessment::Answer(bool rightly) const {
    if (!taps->isWorking) return nullptr;
    if (!IsHeard()) return speech->HandIn();
    // Answerlist counts from 1 and children from 0: for answer 2, child 1 is right and child 0 is
    // the wrong pick. For answer 1 the wrong pick is child 1.
    int right = Checkpoints->Answerlist[Place()] - 1;
    int wrong = right == 0 ? 1 : 0;
    auto& box = hearingBox2->IsActive() ? hearingBox2 : hearingBox1;
    return box->Child(rightly ? right : wrong);
}

// ---------- Voices

void CapabilityAssessment::Play(int clip) {
    // Stops a Say that may still be loading its clip, which would otherwise cut in on this one.
    voice.Stop();
    effectAudio->Play(mp3Config::getInstance->mp3.at(size_t(clip)));
}

void CapabilityAssessment::PlayAudio(const std::string& text) {
    voice.Stop();
    voice = Start(Say(text));
}
// Plays the pack's own recording, or else speaks the text.
Task<> CapabilityAssessment::Say(std::string text) {
    auto path = "Audios/level_" + std::to_string(Checkpoint) + "/" + text;
    auto clip = ResourcesUtil::Load<AudioClip>(path + ".mp3");
    if (!clip) clip = co_await LoadVoice(path);
    if (clip) effectAudio->Play(clip);
}

// ---------- What is heard

Task<> CapabilityAssessment::Listen() {
    auto question = Place();
    for (SceneObject* tapped = nullptr; tapped != queding;) {
        tapped = co_await taps->Tapped();
        int64_t option = 0;
        if (tapped == bf->object && !replay.IsRunning()) {
            Ask();
            // An empty timer: for 0.8 s after a replay, more taps on the figure do nothing.
            replay = After(0.8, [] {});
        } else if (ParseNumber(tapped->tag, option)) {  // only options have a number as their tag
            Choose(int(option));
            if (guide->IsAt(AssessmentGuide::Listen)) Start(ExplainButtons());
        }
    }
    taps->isWorking = false;
    guide->Hide();
    Judgelist[question] = MyChoice[question] == Checkpoints->Answerlist[question];
    WriteDown();
    bool isRight = Judgelist[question];
    Play(isRight ? kRight : kWrong);
    bf->Play(isRight ? "cheer" : "think");
    co_await Seconds(1);
}

// `option` counts from 1; 0 clears the choice.
void CapabilityAssessment::Choose(int option) {
    auto& pictures = Checkpoints->Firstpass_List[Place()];
    hearingBox1->SetActive(pictures.size() != 2);
    hearingBox2->SetActive(pictures.size() == 2);
    auto& box = pictures.size() == 2 ? hearingBox2 : hearingBox1;
    // With pictures 12 and 7 and option 2, the children get "hearing12" and "hearing7select". The
    // smaller count is the limit, so spare children or pictures are passed over.
    for (int i = 0; i < std::min(box->ChildCount(), int(pictures.size())); ++i)
        ShowFitted(*box->Child(i)->Need<SpriteView>("Picture"), Picture("hearing" + std::to_string(pictures[size_t(i)]) + (i + 1 == option ? "select" : "")), kOption);
    // Clearing leaves MyChoice as it was, so a repeated question still holds its old choice.
    // `queding` is hidden until an option is chosen again.
    if (option > 0) MyChoice[Place()] = option;
    queding->SetActive(option > 0);
    quxiao->SetActive(option == 0);
}

Task<> CapabilityAssessment::ExplainButtons() {
    guide->Hide();
    // Neither can be tapped until Show enables it in its own step. The first step takes 0.5 + 3 +
    // 3 = 6.5 s, and Confirm talks for another 1 + 5 s before `queding` works.
    for (auto* button : {bf->object, queding.Get()}) button->Need<Collider>()->SetEnabled(false);
    co_await guide->Show(AssessmentGuide::Listen, bf->object);
    co_await guide->Show(AssessmentGuide::Confirm, queding);
}

// ---------- What is said

Task<> CapabilityAssessment::Speak() {
    double points = co_await speech->Ask();
    taps->isWorking = false;
    if (points > kGood) MyChoice2[Place()] = 1;
    Myrecording[Place()] = speech->Myrecording;
    WriteDown();
    auto praise = Start(scoreExpression(points));
    // The praise takes 0.5 + 1 + 0.7 + 0.5 + 0.5 = 3.2 s. After the last question gameover starts
    // at 2 s and shows the board half a second later, while the curtain is still down.
    bool isLast = item + 1 == All();
    if (isLast) co_await Seconds(2);  // the board covers the curtain before it has lifted
    else co_await Finished(praise);
}

Task<> CapabilityAssessment::scoreExpression(double points) {
    constexpr double kFade = 0.5;
    heimu->SetActive(true);
    Tween::FadeTo(heimu, 0, 0);
    co_await Tween::FadeTo(heimu, 1, kFade);
    vomscore->object->SetActive(true);
    Play(ClipFor(points));
    // 85 points play "1", "2" and "3" in turn; 20 points play "4", "5" and "6".
    int first = points >= kGood ? 1 : 4;
    for (double seconds : {1.0, 0.7, 0.5}) {
        vomscore->Play(std::to_string(first++));
        co_await Seconds(seconds);
    }
    vomscore->object->SetActive(false);
    co_await Tween::FadeTo(heimu, 0, kFade);
    heimu->SetActive(false);
}

// ---------- The board

// Shows the board until a row is tapped, whose question then comes next.
Task<> CapabilityAssessment::gameover() {
    auto& list = Checkpoints->VerticalList;
    if (!ischongce) list->InitData();
    // Two more rows than questions, for the headings. The rows are set up anew at each showing,
    // because a retaken question may have changed its mark.
    list->InitList(All() + 2, [this](const std::string&, int index) { clickType(index); }, [this](SceneObject* row, int index) { FillRow(row, index); });
    co_await Seconds(0.5);
    for (auto& panel : {hearing, spoken}) panel->SetLocalPosition(Vec2{Outside(), 0});
    bj2->SetActive(true);
    if (!std::exchange(ischongce, true)) Start(ExplainBoard());
    // Each showing needs a new wait: the one before was resolved by its tap and would let the
    // board go at once.
    retake = {};
    co_await retake;

    guide->Hide();
    bj2->SetActive(false);
    hearing->SetLocalPosition(Vec2{IsHeard() ? 0 : Outside(), kHearingPlace.y});
    spoken->SetLocalPosition(Vec2{IsHeard() ? Outside() : 0, kSpokenPlace.y});
    Tween::MoveLocalX(jindutiao1, MarkerPlace(), 0);
    Arrangement();
    Ask();
    taps->isWorking = true;
}

Task<> CapabilityAssessment::ExplainBoard() {
    Play(kBoard);
    // During a child's first test, Board is still the next step in these seconds, so clickType
    // ignores the rows until Show is called.
    co_await Seconds(5);
    co_await guide->Show(AssessmentGuide::Board, ::Find("dingwei"));
}

// The rows: a heading, the listening questions, another heading, the speaking questions.
void CapabilityAssessment::FillRow(SceneObject* row, int index) const {
    int heard = int(MyChoice.size()), second = heard + 1;
    bool isHeading = index == 0 || index == second;
    auto *heading = row->Child(0), *label = row->Child(1);
    heading->SetActive(isHeading);
    label->SetActive(!isHeading);
    if (isHeading) {
        heading->Child(0)->Need<Text>()->text = index == 0 ? "听力测试" : "口语测试";
        return;
    }
    bool isHeard = index < second;
    // With 3 listening questions the second heading is row 4: row 2 is listening place 1, and row
    // 5 is speaking place 5 - 5 = 0.
    auto place = size_t(index - (isHeard ? 1 : second + 1));
    auto text = isHeard ? Checkpoints->FirstpassEnglish1[place] + " 的意思是: " + Checkpoints->FirstpassChinese1[place] : Checkpoints->SecondQuestionsEnglish[place];
    int picture = isHeard ? Checkpoints->Firstpass_List[place][size_t(Checkpoints->Answerlist[place] - 1)] : Checkpoints->SecondQuestions[place];
    label->Need<Image>("Picture")->sprite = Picture((isHeard ? "hearing" : "Spoken") + std::to_string(picture));
    label->Need<SelectionLabel>()->InitDataWithRightOrWrong(int(place) + 1, text, (isHeard ? Judgelist : MyChoice2)[place] != 0, [](bool isRight, auto* shown) {
        shown->Iron->sprite = ImageConfig::getInstance->images.at(isRight ? 0 : 1);
    });
}

void CapabilityAssessment::clickType(int index) {
    if (guide->IsAt(AssessmentGuide::Board)) return;
    // Takes off the headings above the row: with 3 listening questions, row 2 gives item 1 and row
    // 5 gives item 3, the first speaking one.
    item = index - (index > int(MyChoice.size()) ? 2 : 1);
    retake.Resolve();
}

// Called after each answer. Saves the results if the board comes next: a child may leave before it shows.
void CapabilityAssessment::WriteDown() {
    // Started on the GameManager and not on this component, so that saving isn't tied to the
    // scene.
    if (BoardFollows()) StartTask(*GameManager::Instance(), PostSaveresult());
}

Task<> CapabilityAssessment::PostSaveresult() {
    // Progress is noted before the request, and stays even if that fails.
    EnglishStudyProgressService::getInstance().UpdateProgressForLevel(Checkpoint, EnglishStudyType::Assessment, 1);
    // Tells after the wait whether the component still exists. The results are copied before it,
    // listening first: {1, 0} and {1} give {1, 0, 1}.
    Ref here = this;
    auto results = Judgelist;
    results.insert(results.end(), MyChoice2.begin(), MyChoice2.end());
    auto saved = co_await EvaluationCountSet::Saveresult(Checkpoint, results, std::vector<int>(results.size()));
    if (saved) co_return Log("--------保存结果成功-----");
    if (here) GameManager::Instance()->ShowMsg(saved.Error().message);
    Log("--------保存结果失败-----" + saved.Error().message);
}
