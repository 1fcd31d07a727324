/*
 * Runs a test whose questions, layouts and sounds lie in the scene, while the texts come from
 * JSON. Read prepares the scene and has to come first, as it makes room in texts and layouts. Show
 * then picks the layout and answer area for a step and keeps both, so that IsRight can judge with
 * that area and ShowRecords can later draw each answer with its layout. The final pages lie above
 * the questions in the same scene and are reached by moving the camera.
 */
#include "courses/math/tests/scene_stage.h"

#include "courses/math/tests/over_page_manager.h"
#include "courses/math/tests/scene_records.h"
#include "engine/gfx/camera.h"
#include "engine/motion/tween.h"
#include "engine/scene/template.h"
#include "engine/skeleton/armature_view.h"
#include "engine/system/random.h"
#include "hotfix/bundle_cache.h"
#include "shell/audio_helper.h"
#include "ui/buttons/trigger_button.h"
#include "ui/fitting/canvas_fixed.h"

SC_CLASS(MathTest::StaticConfig, MathTest::TestStage, questionFields, re_questionFields)
SC_CLASS(MathTest::AudioList, Component, clips, effect, enter, audio)
SC_CLASS(MathTest::SliderController, Component)
SC_CLASS(MathTest::TextManager, Component, tips, label, question, specials)
SC_CLASS(MathTest::TypeLayoutSelection, Component, types, special_types)
SC_CLASS(MathTest::ButtonIron, Component, irons, button, Touch)
SC_ALIAS("StaticConfig", MathTest::StaticConfig)
SC_ALIAS("SliderController", MathTest::SliderController)
SC_ALIAS("TextManager", MathTest::TextManager)
SC_ALIAS("TypeLayoutSelection", MathTest::TypeLayoutSelection)
SC_ALIAS("ButtonIron", MathTest::ButtonIron)

namespace MathTest {
namespace {

constexpr float kOverPage = 9.5f, kReviewPage = 19;  // how far above the questions the pages lie

}  // namespace

// Meant to run once, since it appends texts and adds click listeners.
int StaticConfig::Read(const std::string& json) {
    auto file = Json::Parse(json);
    auto list = file ? (*file)["questions"] : Json();
    for (size_t i = 0; list.IsList() && i < list.Count(); ++i) {
        auto text = list[i]["text"];
        // An entry without text still takes its place, so later texts keep the index of their
        // question.
        texts.push_back(text.GetKind() == Json::Kind::Text ? text.To<std::string>() : "");
    }
    // The scene decides the number of questions: missing texts become empty and surplus ones are
    // dropped.
    texts.resize(questionFields.size());
    layouts.resize(questionFields.size());

    ScreenFixedUtil::Fixed(InScene<ButtonIron>().object);
    if (auto* plaque = InScene<TextManager>().label->object->Parent()) ScreenFixedUtil::Fixed(plaque->Parent());
    btnBack = Find("static_object/back");
    if (btnBack) backHome = btnBack->Position();
    if (auto look = ResourcesUtil::Load<Template>("MathTest/audio_object.prefab")) {
        figure = InScene<AudioList>().audio = look->Spawn();
        figure->name = "audio_object";
        ScreenFixedUtil::Fixed(figure);
        if (figure->ChildCount()) TriggerButton(figure->Child(0)).AddStaticClickListener([] { MathGameManager::ProxyFace->Speak(); });
    }

    auto& over = InScene<OverPageManager>();
    auto& review = InScene<Feedback>();
    auto& title = InScene<TitleContentSerialized>();
    over.userName = title.userName;
    over.userScore = title.userScore;
    over.btnWrong = over.object->Child(2);
    if (over.btnWrong) TriggerButton(over.btnWrong).AddStaticClickListener([page = Ref(&review)] { page->ShowFeedbackPage(); });
    if (auto* back = review.object->Child(1)) TriggerButton(back).AddStaticClickListener([page = Ref(&over)] { page->ShowOverPage(); });
    return int(questionFields.size());
}

// ---------- A question

AnswerArea* StaticConfig::Show(int step) {
    if (step == shown) return area;  // the child is changing its answer
    auto& question = questionFields[size_t(step)];
    auto kind = question.Kind();
    // Special layouts are used up in order. For the kinds kChoice, kDrag, kUpAndDown, kDrawLine,
    // the last gets 2: kUpAndDown counts as well, though its own layout is in types.
    auto special = std::count_if(questionFields.begin(), questionFields.begin() + step,
                                 [](auto& earlier) { return earlier.Kind() >= kSpecialChoice; });
    auto* layout = InScene<TypeLayoutSelection>().Show(kind, question.sprites.size(), size_t(special), Slider()->Position().x);
    layouts[size_t(step)] = layout;
    shown = step;

    auto* pictures = layout->GetBelow<TextureManager>();
    if (pictures) pictures->UpdateSprite(question);
    // Lines and items have their area somewhere in the scene, while options are tapped in the
    // layout itself, which then needs a TextureManager.
    if (kind == kDrawLine) area = FindComponent<LinePools>();
    else if (kind == kDrag) area = FindComponent<DragListener>();
    else area = pictures;
    if (auto* marker = FindComponent<SelectionIron>(true)) marker->Clear();
    area->Begin(question);
    InScene<TextManager>().Show(texts[size_t(step)], std::to_string(step + 1) + "/" + std::to_string(questionFields.size()));
    return area;
}

// Uses the area of the latest Show, so the step has to be the one shown.
bool StaticConfig::IsRight(int step, const Answer& answer) const { return area->IsRight(questionFields[size_t(step)], answer); }

Task<Shared<AudioClip>> StaticConfig::VoiceOf(int step) {
    auto& clips = InScene<AudioList>().clips;
    co_return size_t(step) < clips.size() ? clips[size_t(step)] : nullptr;
}

void StaticConfig::PlayEffect(bool isRight, AudioSource* player) {
    // The first effect is for right answers, the second for wrong ones; a missing one stays
    // silent.
    auto& effects = InScene<AudioList>().effect;
    size_t which = isRight ? 0 : 1;
    if (which < effects.size() && effects[which]) AudioHelper::PlayAudioClip(player, effects[which]);
}

void StaticConfig::ShowReady(bool isReady, bool) {
    auto& submit = InScene<ButtonIron>();
    submit.button->sprite = submit.irons.at(isReady ? 1 : 0);
}

void StaticConfig::ShowMood(Mood mood) {
    // There is no figure if its prefab couldn't be loaded.
    if (!figure) return;
    bool isJudging = mood == Mood::Glad || mood == Mood::Sad;  // the figure disappears meanwhile
    Tween::FadeTo(figure, isJudging ? 0 : 1, 0.2);
    if (auto* view = figure->GetBelow<ArmatureView>()) view->Play(mood == Mood::Talking ? "2" : "1", mood == Mood::Talking ? 0 : -1);
}

SceneObject* StaticConfig::Slider() const { return InScene<SliderController>().object; }

void ButtonIron::Touch() { MathGameManager::ProxyFace->Touch(); }

void TextManager::Show(const std::string& text, const std::string& place) {
    // "特殊2" shows the second special object and leaves the question's text empty; for an ordinary
    // text, special stays 0 and they are all hidden.
    constexpr std::string_view kSpecially = "特殊";
    int64_t special = 0;
    if (text.starts_with(kSpecially)) ParseNumber(text.substr(kSpecially.size()), special);
    for (size_t i = 0; i < specials.size(); ++i)
        if (specials[i]) specials[i]->SetActive(int64_t(i) + 1 == special);
    question->text = special ? "" : text;
    label->text = place;
}

SceneObject* TypeLayoutSelection::Show(OptionKind kind, size_t options, size_t special, float x) {
    // Layouts of earlier questions would otherwise stay visible.
    for (auto* list : {&types, &special_types})
        for (auto& layout : *list)
            if (layout) layout->SetActive(false);
    bool isOrdinary = kind < kSpecialChoice;
    auto& list = isOrdinary || kind == kUpAndDown ? types : special_types;
    // Simple questions with two options use types[0], those with another count types[1], and
    // kUpAndDown types[2]. The remaining kinds take special_types[special].
    size_t which = kind == kUpAndDown ? 2 : !isOrdinary ? special : options == 2 ? 0 : 1;
    if (which >= list.size() || !list[which]) throw BadValue("the scene of this test has no layout for one of its questions");
    auto* layout = list[which].Get();
    layout->SetActive(true);
    if (!isOrdinary) return layout;

    layout->SetPosition({x, kind == kLowChoice ? -0.6f : -0.4f, 0});
    auto buttons = layout->GetAllBelow<TriggerButtonComponent>();
    // Shuffles by swapping positions, from the last button down, so each object keeps its name and
    // with it its index in the answer. With one button or none, nothing moves.
    for (size_t i = buttons.size(); i > 1; --i) {
        auto *one = buttons[i - 1]->object, *other = buttons[size_t(Random::Int(0, int(i)))]->object;
        Vec3 place = one->Position();
        one->SetPosition(other->Position());
        other->SetPosition(place);
    }
    return layout;
}

// ---------- The pages at the end

// The scene's back button moves along with the camera.
void StaticConfig::LookAt(float height) {
    Ref(Camera::Main())->object->SetPosition({0, height, -10});
    // Measured from backHome and not from the current place, so repeated calls don't add up.
    if (btnBack) btnBack->SetPosition(backHome + Vec3(0, height));
}

void StaticConfig::ShowRecords(OverPageManager& page) {
    InScene<ButtonIron>().object->SetActive(false);
    if (figure) figure->SetActive(false);
    auto& results = MathGameManager::ProxyFace->examDatas;
    for (size_t step = 0; step < results.size(); ++step) {
        // A question without an answer leaves its places as the scene has them.
        if (!results[step].answer) continue;
        Answered answered{questionFields[step], *results[step].answer, results[step].value, layouts[step]};
        // Fills both pages at once, so that ShowWrong only has to pick a child and move the
        // camera.
        for (auto* content : {page.content.Get(), InScene<Feedback>().content.Get()}) {
            answered.isReview = content != page.content.Get();
            auto* place = content ? content->Child(int(step) + 1) : nullptr;  // the first child belongs to the page itself
            if (!place) continue;
            for (auto* record : place->GetAllBelow<AnswerRecord>()) record->Show(answered);
        }
    }
    LookAt(kOverPage);
}

void StaticConfig::ShowWrong(Feedback& page, int step) {
    // The first child stays as it is; for step 2, child 3 is shown and the others after the first
    // are hidden.
    for (int i = 1; i < page.content->ChildCount(); ++i) page.content->Child(i)->SetActive(i == step + 1);
    LookAt(kReviewPage);
}

}  // namespace MathTest
