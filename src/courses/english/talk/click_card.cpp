/*
 * Plays a row of three to five cards, built from the lesson's texts, and leaves the scene once the
 * voice of every card has been played. GlobalManager reads the texts on wake, and the other
 * components take words and paths from its instance when they start. A card has the same index
 * among the words, the clips and the figures. A tap locks the row through stop_touched and plays
 * figure and voice side by side; the callback after the voice unlocks the row and counts the card.
 */
#include "courses/english/talk/click_card.h"

#include "anim/course_finger.h"
#include "anim/idle_life.h"
#include "anim/spotlight_guide.h"
#include "base/application_util.h"
#include "courses/level/level_scene_helper.h"
#include "engine/audio/speech.h"
#include "engine/gfx/camera.h"
#include "engine/gfx/sprite_view.h"
#include "engine/io/preferences.h"
#include "engine/scene/template.h"
#include "engine/skeleton/armature_view.h"
#include "engine/ui/text.h"

SC_RECORD(ClickCard::Config::InfoChild, clip)
SC_RECORD(ClickCard::Config::InfoBase, id, armature_name, armature_path, texture_path, level_info)
SC_RECORD(ClickCard::Config::Root, scene_info)
SC_CLASS(ClickCard::GlobalManager, LessonStep, step, instance, root, GetTexture, GetArmature, GetArmatureData, GetAudioClip)
SC_CLASS(ClickCard::BindSkeleton, Component, anim, texture_path, armature_path, armature_name, animation_name, sortLayer, dispose_on_awake)
SC_CLASS(ClickCard::ClipManager, Component, instance, player, effect_audio, audio_name, clips, PlayAudio, PlayEffectAudio)
SC_CLASS(ClickCard::LayoutManager, Component, card, anim_obj, stop_touched, current_clickId, current_animName, current_btn, GetAnimationName,
         ForbiddenButton, Touch, PlayAnim, SkipButton)
SC_CLASS(ClickCard::LayoutTypeManager, Component, layout)

namespace ClickCard {

// ---------- The lesson's texts

void GlobalManager::OnWake() {
    instance = this;
    // step is static and outlives the scene, so a second visit would otherwise begin with the old
    // count.
    step = 0;
    TakeLesson();
    auto own = ReadFile(Folder(id) + "Card/DBConfig.json");
    root = Read<Config::Root>(own ? *own : BuiltInText());
}
void GlobalManager::OnDestroy() {
    // The next scene's manager may already have woken and taken this place, which must not be
    // cleared then.
    if (instance == this) instance = nullptr;
}

std::vector<std::string> GlobalManager::GetAudioClip() const {
    std::vector<std::string> words;
    // A name that isn't a plain file name leaves an empty string instead of being dropped, so
    // later cards keep their index.
    for (auto& card : EntryIn(root.scene_info).level_info) words.push_back(IsPlainFileName(card.clip) ? card.clip : "");
    // The result has at least one entry. A lesson without cards yields one empty word, and as no
    // row has one card, LayoutTypeManager moves on to the next scene.
    return words.empty() ? std::vector<std::string>{""} : words;
}

void GlobalManager::End() {
    Preferences::SetInt(kTutorialDone, 1);
    step = 0;
    GameSetToScene(&LevelSceneHelper::LoadReadScene);
}

// ---------- A card

void BindSkeleton::OnStart() {
    if (auto* lesson = GlobalManager::instance.Get()) {
        texture_path = GlobalManager::data_path + lesson->GetTexture();
        armature_path = GlobalManager::data_path + lesson->GetArmatureData();
        armature_name = lesson->GetArmature();
    }
    // "cat_texture" becomes "cat_skeleton"; armature_path is tried only if nothing is found there.
    auto data = LoadForLesson<SkeletonData>(Replace(texture_path, "texture", "skeleton"));  // most lie beside their picture
    if (!data) data = LoadForLesson<SkeletonData>(armature_path);
    if (!data) return LogError(object->Path() + ": no figure " + armature_path);
    anim->Build(data, LoadForLesson<Atlas>(texture_path), armature_name);
    anim->sortingOrder = sortLayer;
    anim->Play(std::to_string(animation_name));
    if (dispose_on_awake) Destroy(this);
}

// ---------- Voices

void ClipManager::OnStart() {
    audio_name = GlobalManager::instance->GetAudioClip();
    clips.assign(audio_name.size(), nullptr);
    loading = Start(LoadClips());
}
void ClipManager::OnDestroy() {
    if (instance == this) instance = nullptr;
}

Task<> ClipManager::LoadClips() {
    auto folder = GlobalManager::wav_path + std::to_string(GlobalManager::instance->id) + "/";
    for (size_t i = 0; i < audio_name.size(); ++i) {
        if (audio_name[i].empty()) continue;
        clips[i] = ResourcesUtil::Load<AudioClip>(folder + audio_name[i]);
        if (!clips[i]) clips[i] = co_await LoadVoice(folder + audio_name[i]);
    }
}

Task<> ClipManager::Say(int id, std::function<void(bool)> callback) {
    PlayEffectAudio();
    co_await Seconds(LengthOf(effect_audio.Get()));
    // A tap may come before the voices are loaded; without this wait the word would be taken as
    // missing.
    co_await Finished(loading);
    auto word = clips.at(size_t(id));
    // A card without a voice still reaches the callback; otherwise the row would stay locked and
    // the game could not end.
    if (word) player->Play(word);
    co_await Seconds(LengthOf(word.Get()));
    callback(true);
}

// ---------- The row

namespace {

// A 4:3 screen (1.33) and a 16:10 one (1.6) fall below it, a 16:9 one (1.78) doesn't.
constexpr double kNarrow = 1.76;  // width / height of the screen below which the row shrinks
constexpr float kScaleWhenNarrow = 0.8f;
constexpr char kTapped[] = "2", kSpoken[] = "3";  // movements of a card

struct Row {
    size_t cards;
    float scale, distance;
};
constexpr Row kRows[] = {{3, 1.2f, 3.5f}, {4, 1, 2.8f}, {5, 0.78f, 2.2f}};
const Row* RowFor(size_t cards) {
    auto* row = std::find_if(std::begin(kRows), std::end(kRows), [=](auto& one) { return one.cards == cards; });
    return row == std::end(kRows) ? nullptr : row;
}

}  // namespace

void LayoutTypeManager::OnStart() {
    auto words = GlobalManager::instance->GetAudioClip();
    // One, two or more than five words have no row. The scene then changes without End, so the
    // tutorial isn't marked as done.
    if (!RowFor(words.size())) return GlobalManager::instance->GameSetToScene(&LevelSceneHelper::LoadReadScene);
    layout->object->name = "Layout_1x" + std::to_string(words.size());
    layout->object->SetActive(true);
    layout->Lay(words);
    constexpr double kUntilCardsStand = 0.2;
    // Captures the layout rather than this, since this component is destroyed below, before the
    // timer fires.
    layout->After(kUntilCardsStand, [shown = layout] { shown->ShowFirstCard(); });
    Destroy(this);
}

void LayoutManager::Lay(const std::vector<std::string>& words) {
    // RowFor gives null for other counts, so the caller must have checked the number of words.
    auto& row = *RowFor(words.size());
    for (size_t i = 0; i < words.size(); ++i) {
        auto* one = Clone(card, object);
        one->name = std::to_string(i + 1);
        // Centres the row on zero: of four cards the first stands at (0 - 1.5) * 2.8 = -4.2, the
        // last at 4.2.
        one->SetLocalPosition({(float(i) - float(words.size() - 1) / 2) * row.distance, 0, 0});
        one->SetLocalScale(row.scale);
        one->SetActive(true);
        one->Need<RayerButton>()->addOnClickEventListener([this, one, i] {
            // Checked before current_btn changes: Move switches off current_btn a frame after a
            // tap, and a second tap would make it switch off the wrong card.
            if (stop_touched) return;
            GetAnimationName(kSpoken);
            ForbiddenButton(*one);
            Touch(int(i));
        });
        anim_obj.push_back(one->Need<ArmatureView>());
    }
    if (Camera::Main()->Aspect() < kNarrow) object->SetLocalScale(kScaleWhenNarrow);
    Start(Label(words));
}

namespace {

// Writes a word on one line, or a sentence on two, small enough for its card.
void Write(WorldText& word, std::string text) {
    constexpr size_t kOneLine = 11;
    constexpr float kRoom = 2.1f;  // world units
    size_t best = std::string::npos;
    auto fromMiddle = [&](size_t place) { return std::abs(int(place) - int(text.size() / 2)); };
    for (size_t blank = text.find(' '); text.size() > kOneLine && blank != text.npos; blank = text.find(' ', blank + 1))
        if (best == text.npos || fromMiddle(blank) < fromMiddle(best)) best = blank;
    if (best != text.npos) {
        text[best] = '\n';
        word.fontSize *= 0.82f;
    }
    word.text = text;
    // Dividing by the scale measures the text in the card's own units, whatever the size of the
    // row. A width of 3 gives a factor of 2.1 / 3 = 0.7.
    float width = word.WorldBounds().width / word.object->WorldScale().x;
    if (width > kRoom) word.fontSize *= kRoom / width;
}

}  // namespace

// Waits until the figures are built.
Task<> LayoutManager::Label(std::vector<std::string> words) {
    // words is a copy because the caller's list is gone when the task resumes.
    co_await NextFrame();
    for (size_t i = 0; i < words.size(); ++i) {
        auto& card = anim_obj[i];
        card->object->Need<SpriteView>("Picture")->sprite = LoadForLesson<Sprite>("pictures/" + words[i]);
        Write(*card->object->Need<WorldText>("Word"), words[i]);
        for (auto [part, slot] : {std::pair("Picture", "picture"), std::pair("Word", "word")})
            if (auto* place = card->Slot(slot)) card->object->Find(part)->SetParent(place->object, false);
    }
}

void LayoutManager::Touch(int id) {
    if (stop_touched || GlobalManager::instance->HasEnded()) return;
    stop_touched = true;
    current_clickId = id;
    StartTask(*this, Move(current_animName));
    if (isTutorial && id == 0) EndTutorial();
}
Task<> LayoutManager::Move(std::string then) {
    co_await NextFrame();
    PlayAnim(then);
    // The button stays off, so a card counts once and step reaches the number of cards only after
    // all of them.
    current_btn->Interactable = false;
}

void LayoutManager::PlayAnim(const std::string& name) {
    auto figure = anim_obj.at(size_t(current_clickId));
    figure->Play(kTapped);
    figure->After(figure->Duration(kTapped), [=] { figure->Play(name); });
    ClipManager::instance->PlayAudio(current_clickId, WhileHere([this](bool) {
        stop_touched = false;
        // Counted after the voice, so the last word is heard to its end: with four cards the
        // fourth callback makes step 4 and ends the game.
        if (++GlobalManager::step >= int(anim_obj.size())) GlobalManager::instance->End();
    }));
}

// ---------- The first card of the first lesson is shown

void LayoutManager::ShowFirstCard() {
    if (!Preferences::Has(GlobalManager::kTutorialDone)) Preferences::SetInt(GlobalManager::kTutorialDone, 0);
    isTutorial = Preferences::GetInt(GlobalManager::kTutorialDone) == 0 && GlobalManager::instance->id == 1;
    if (!isTutorial) return;
    constexpr float kAngle = 110, kRange = 15, kLightAbove = 1.8f;  // at this height the light is as wide as a card
    Spawn("LeadCommon/lead_obj")->name = "lead_obj";
    auto* first = anim_obj.front()->object;
    // The light moves away as the card grows: at a scale of 1.2 it stands 1.8 * 1.2 = 2.16 in
    // front.
    ShadowBake::_instance->_light->object->SetLocalPosition({0, 0, -kLightAbove * first->WorldScale().x});
    ShadowBake::_instance->SpotWhat(first, ShadowBake::ShadowBakeLigthType::rectangle2, kAngle, kRange);
    if (auto* voices = EnterClipManager::ProxyFace.Get()) ClipManager::instance->player->Play(voices->clips.front());
    Vec3 place = first->Position();
    CourseFinger::ProxyFace->ShowFinger(place.x, place.y, place.z);
    SetOthersInteractable(false);
}

void LayoutManager::EndTutorial() {
    isTutorial = false;
    // Runs within the first tap, when stop_touched is set, so the other cards still wait until the
    // first word is over.
    SetOthersInteractable(true);
    if (ShadowBake::_instance) ShadowBake::_instance->ReBake();
    if (CourseFinger::ProxyFace) CourseFinger::ProxyFace->Dispose();
}

void LayoutManager::SetOthersInteractable(bool interactable) {
    for (auto& figure : anim_obj)
        if (figure != anim_obj.front()) figure->Need<RayerButton>()->Interactable = interactable;
}

}  // namespace ClickCard
