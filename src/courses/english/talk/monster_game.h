#pragma once
#include "engine/audio/audio_source.h"
#include "engine/gfx/sprite.h"
#include "engine/prelude.h"

namespace engine {
class ArmatureView;
}

// Monsters walk towards the child's figure, each with a word on its sign. Who is tapped goes up in a puff of smoke, and its word
// is heard. After ten of them comes a large one, which takes ten hits. Who gets through costs a heart.
//
// The managers of a game stand in its scene once each, and find each other by their statics.
namespace NatureTalk {

// Voice, counter and end of a game.
class GlobeManager : public Component {
public:
    static inline Ref<GlobeManager> _instance;
    static inline int enemies_count = 0;  // goes down by one with each monster, and then with each hit on the large one
    static constexpr int kAllMonsters = -10, kBossBeaten = -20;
    Ref<AudioSource> player;

    void PlayAudio(const Shared<AudioClip>& clip);
    float GetOffset() const;  // from the edge of the narrowest screen to that of this one, in world units

    // A game is won or lost once. From then on shots and strikes don't count; the first to ask gets true.
    bool Decide() { return !std::exchange(isDecided, true); }
    bool IsDecided() const { return isDecided; }
    void GameOver();  // lost

    void OnWake() override;

private:
    bool isDecided = false;
};

// Who is in the game, who is aimed at, and what follows a hit.
class MonsterManager : public Component {
public:
    static inline Ref<MonsterManager> _instance;
    static constexpr char kTutorialDone[] = "nature_course";
    std::vector<Ref<SceneObject>> monsters;  // in walking order. The scene has eight; two copies join them
    Ref<SceneObject> boss;
    Ref<ArmatureView> boom_effect;
    float spacing = 3;
    std::string recept_str;         // name of the monster at which the child shoots
    Action current_attack_monster;  // lets the one that has just struck walk on
    bool isBan = false;             // taps don't count
    bool isBossLevel = false;
    bool isFirstMonster = false;  // the first one has gone
    bool is_course = false;       // it was the one of the tutorial

    SceneObject* Accept() const;  // the target of the current shot
    void Dead();                  // it was hit
    void Sort(SceneObject* target);  // to the end of the row
    void Recovery(SceneObject* target);
    void RandomWordBringer();
    void LetAllWalk();
    void StopAll();
    Vec3 GetPostion() const;  // where monsters come from, beyond the right edge

    void OnWake() override;
    void OnStart() override;

private:
    SC_PRIVATE;
    void AddCopies();
    Task<> Greet();
    void LoseMonster(SceneObject* monster);
    Task<> SendBoss();
    Task<> Win();
    void GameSet();
    int coins = 0;  // that the child has won
};

// Words and noises.
class ClipManager : public Component {
public:
    static inline Ref<ClipManager> Interface;
    std::vector<Shared<AudioClip>> clips;           // by word
    std::vector<Shared<AudioClip>> other_clip;   // in the order of `Noise`
    enum class Noise { Click, Error, Shot, Boom, Warning, BossStrike };

    Shared<AudioClip> GetClip(int index) const { return clips.at(size_t(index)); }
    Shared<AudioClip> Get(Noise noise) const { return other_clip.at(size_t(noise)); }

    void OnWake() override { Interface = this; }
};

class TextureManager : public Component {
public:
    static inline Ref<TextureManager> _instance;
    std::vector<Shared<Sprite>> sprites;  // by word, as `ClipManager::clips`
    std::vector<Shared<Sprite>> hint;
    int curent = 0;  // of the hints

    bool IsLast() const { return curent == int(hint.size()); }
    void OnWake() override { _instance = this; }
};

class BackgroundMusicManager : public Component {
public:
    static inline Ref<BackgroundMusicManager> _instance;
    Ref<AudioSource> player;
    std::vector<Shared<AudioClip>> clips;      // by season

    void Play(Shared<AudioClip> clip);
    void StepBack(float seconds);  // for a voice

    void OnWake() override { _instance = this; }
};

// Each game has another season.
class SeasonRandomer : public Component {
public:
    static inline Ref<SeasonRandomer> _instance;
    std::vector<Ref<SceneObject>> sprites;
    Ref<SceneObject> current_sprite;

    void RandomSeason();

    void OnWake() override { _instance = this; }
    void OnStart() override { RandomSeason(); }
};

// On the first monster: until the child has played once, all wait for it to be tapped.
class CourseAction : public Component {
public:
    Ref<ArmatureView> finger;  // of the scene, beside the one that all games share
    float trigger_point = 0;
    bool isTrigger = false;

    void Init();
    static void HideGuide();
    static void EndAll();

    void OnStart() override;
    void OnFrame() override;
};

}  // namespace NatureTalk
