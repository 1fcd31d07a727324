#pragma once
#include "courses/english/talk/lesson_step.h"
#include "engine/audio/audio_source.h"
#include "ui/buttons/rayer_button.h"

namespace engine {
class ArmatureView;
}

// The first game of an English lesson: a row of cards, each of which says its word once when tapped. The sentences come next.
namespace ClickCard {

namespace Config {

struct InfoChild {
    std::string clip;  // the word, which also names its voice and its picture
};
struct InfoBase {
    int id = 0;
    std::string armature_name, armature_path, texture_path;  // of the card's figure, below Animations/ClickCard/
    std::vector<InfoChild> level_info;
};
struct Root {
    std::vector<InfoBase> scene_info;
};

}  // namespace Config

class GlobalManager : public LessonStep {
public:
    static constexpr char data_path[] = "Animations/ClickCard/", wav_path[] = "ClickCardAudios/";
    static constexpr char kTutorialDone[] = "click_course";
    static inline Ref<GlobalManager> instance;
    static inline int step = 0;  // cards played so far
    Config::Root root;

    std::string GetTexture() const { return EntryIn(root.scene_info).texture_path; }
    std::string GetArmature() const { return EntryIn(root.scene_info).armature_name; }
    std::string GetArmatureData() const { return EntryIn(root.scene_info).armature_path; }
    std::vector<std::string> GetAudioClip() const;

    void End();  // the tutorial counts as done, and the lesson goes on

    void OnWake() override;
    void OnDestroy() override;
};

// Builds a card's figure from the names in the lesson's texts.
class BindSkeleton : public Component {
public:
    Ref<ArmatureView> anim;
    std::string texture_path, armature_path, armature_name;
    int animation_name = 1, sortLayer = 0;
    bool dispose_on_awake = false;

    void OnStart() override;
};

class ClipManager : public Component {
public:
    static inline Ref<ClipManager> instance;
    Ref<AudioSource> player;
    Shared<AudioClip> effect_audio;
    std::vector<std::string> audio_name;
    std::vector<Shared<AudioClip>> clips;

    // Plays a click, then the word of that card, then calls back.
    void PlayAudio(int id, std::function<void(bool)> callback) { Start(Say(id, std::move(callback))); }
    void PlayEffectAudio() { player->Play(effect_audio); }

    void OnWake() override { instance = this; }
    void OnStart() override;
    void OnDestroy() override;

private:
    Task<> LoadClips();
    Task<> Say(int id, std::function<void(bool)> callback);
    TaskHandle loading;
};

// A row of three to five cards, smaller on the narrower screens of tablets.
class LayoutManager : public Component {
public:
    Ref<SceneObject> card;                     // copied for each card of the row
    std::vector<Ref<ArmatureView>> anim_obj;  // of the cards, in their order
    bool stop_touched = false;                 // a card is playing
    int current_clickId = 0;
    std::string current_animName;  // the movement that follows the first one of the tapped card
    Ref<RayerButton> current_btn;

    void Lay(const std::vector<std::string>& words);  // up to 5

    void GetAnimationName(const std::string& name) { current_animName = name; }
    void ForbiddenButton(SceneObject& card) { current_btn = card.Need<RayerButton>(); }
    void Touch(int id);
    void PlayAnim(const std::string& name);
    void SkipButton() { GlobalManager::instance->End(); }
    void ShowFirstCard();  // the tutorial

private:
    SC_PRIVATE;
    Task<> Move(std::string then);
    void EndTutorial();
    void SetOthersInteractable(bool interactable);
    Task<> Label(std::vector<std::string> words);

    bool isTutorial = false;
};

// Chooses the layout for the lesson's cards.
class LayoutTypeManager : public Component {
public:
    Ref<LayoutManager> layout;  // hidden until then
    void OnStart() override;
};

}  // namespace ClickCard
