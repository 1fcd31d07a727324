#pragma once
#include "engine/audio/audio_source.h"
#include "engine/gfx/sprite.h"
#include "engine/prelude.h"

namespace engine {
class ArmatureView;
}

// Monsters walk towards the child's figure, each with a word on its sign. A tapped monster goes up in a puff of smoke,
// and its word is heard. After ten of them comes a large one, which takes ten hits. A monster that gets through costs a
// heart.
//
// Each manager stands in the scene once, and the others find it through its static reference.
namespace NatureTalk {

// The voice, the counter and the end of a game.
class GlobeManager : public Component {
public:
    static inline Ref<GlobeManager> _instance;
    static inline int enemies_count = 0;  // goes down by one with each monster, and then with each hit on the boss
    static constexpr int kAllMonsters = -10, kBossBeaten = -20;
    Ref<AudioSource> player;

    void PlayAudio(const Shared<AudioClip>& clip);
    float GetOffset() const;  // world units between the edge of the narrowest screen and the edge of this one

    // A game is won or lost once: only the first caller gets true. After that, shots and strikes don't count.
    bool Decide() { return !std::exchange(isDecided, true); }
    bool IsDecided() const { return isDecided; }
    void GameOver();  // lost

    void OnWake() override;

private:
    bool isDecided = false;
};

// Knows which monsters are in the game and which one is the target, and decides what follows a hit.
class MonsterManager : public Component {
public:
    static inline Ref<MonsterManager> _instance;
    static constexpr char kTutorialDone[] = "nature_course";
    std::vector<Ref<SceneObject>> monsters;  // in walking order. The scene has eight; two copies join them
    Ref<SceneObject> boss;
    Ref<ArmatureView> boom_effect;
    float spacing = 3;
    std::string recept_str;         // name of the monster that the child is shooting at
    Action current_attack_monster;  // lets the monster that has just struck walk on
    bool isBan = false;             // taps don't count
    bool isBossLevel = false;
    bool isFirstMonster = false;  // the first monster is gone
    bool is_course = false;       // the tutorial's monster has been hit

    SceneObject* Accept() const;  // the target of the current shot
    void Dead();                  // the target was hit
    void Sort(SceneObject* target);  // moves it to the end of the row
    void Recovery(SceneObject* target);
    void RandomWordBringer();
    void LetAllWalk();
    void StopAll();
    Vec3 GetPostion() const;  // where monsters appear, beyond the right edge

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
    int coins = 0;  // won by the child
};

// Words and noises.
class ClipManager : public Component {
public:
    static inline Ref<ClipManager> Interface;
    std::vector<Shared<AudioClip>> clips;           // by number of the word
    std::vector<Shared<AudioClip>> other_clip;   // in the order of `Noise`
    enum class Noise { Click, Error, Shot, Boom, Warning, BossStrike };

    Shared<AudioClip> GetClip(int index) const { return clips.at(size_t(index)); }
    Shared<AudioClip> Get(Noise noise) const { return other_clip.at(size_t(noise)); }

    void OnWake() override { Interface = this; }
};

class TextureManager : public Component {
public:
    static inline Ref<TextureManager> _instance;
    std::vector<Shared<Sprite>> sprites;  // by number of the word, like `ClipManager::clips`
    std::vector<Shared<Sprite>> hint;
    int curent = 0;  // index of the next hint

    bool IsLast() const { return curent == int(hint.size()); }
    void OnWake() override { _instance = this; }
};

class BackgroundMusicManager : public Component {
public:
    static inline Ref<BackgroundMusicManager> _instance;
    Ref<AudioSource> player;
    std::vector<Shared<AudioClip>> clips;      // by season

    void Play(Shared<AudioClip> clip);
    void StepBack(float seconds);  // lowers the music for a voice

    void OnWake() override { _instance = this; }
};

// Picks a season for each game.
class SeasonRandomer : public Component {
public:
    static inline Ref<SeasonRandomer> _instance;
    std::vector<Ref<SceneObject>> sprites;
    Ref<SceneObject> current_sprite;

    void RandomSeason();

    void OnWake() override { _instance = this; }
    void OnStart() override { RandomSeason(); }
};

// On the first monster. Until the child has finished a game, won or lost, this monster waits to be tapped, and
// all others with it.
class CourseAction : public Component {
public:
    Ref<ArmatureView> finger;  // the scene's own, beside the one that all games share
    float trigger_point = 0;
    bool isTrigger = false;

    void Init();
    static void HideGuide();
    static void EndAll();

    void OnStart() override;
    void OnFrame() override;
};

}  // namespace NatureTalk
