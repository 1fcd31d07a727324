#pragma once
#include "courses/letters/letter_friend.h"
#include "courses/letters/pickups.h"
#include "courses/letters/writing_lines.h"
#include "engine/audio/audio_source.h"
#include "engine/gfx/particles.h"
#include "engine/skeleton/armature_view.h"

inline constexpr Vec3 kSmallScale{2 / 3.f, 2 / 3.f, 2 / 3.f};  // for everything on the strokes, in packs with the newer layout

// The numbers of the strokes. Each grows in when its stroke begins.
class TipsIndex : public Component {
public:
    void ShowIndex();

    void OnFrame() override;

private:
    SC_PRIVATE;
    std::vector<Ref<SceneObject>> m_TipsIndexs;  // one for each stroke: all sprites below this object
    int m_CurrentIndex = 0;                      // of the number that comes next
    Ref<SceneObject> m_CurrentTips;              // the number that is growing
};

// Says the letter.
class AudioController : public Component {
public:
    Shared<AudioClip> m_LetterAudio;
    bool saysItAtEachStroke = false;

    void PlayerLetterAudio();

private:
    SC_PRIVATE;
    bool m_HadLetterAudioPlay = false;
};

// A child writes a letter, stroke by stroke: dots show the way, things to pick up appear on it, and a small friend drops
// in at its start, to be led along. Every list has an entry for each stroke, in writing order.
//
// This is the game of the Pinyin course; the English one (english_writing.h) overrides parts of it.
class GameController : public Component {
public:
    static inline Ref<GameController> _instance;

    std::vector<Ref<TweenPath>> m_Paths;
    std::vector<Ref<DrawTipsLine>> m_TipsLines;
    std::vector<Ref<::DrawReadyLine>> m_ReadyLine;
    std::vector<Ref<DrawTouchLine>> m_TouchLines;
    Ref<TipsIndex> m_TipsIndex;                          // English has none
    Ref<PlayerController> m_Player;
    Ref<PickupThingsController> m_PickupThingsController;  // may be missing
    int m_ParticleIndex = 0;                               // which of the six particle effects sparkles under the finger, from 0

    bool IsTouchEnabled = false;  // the child holds the friend
    bool IsGameOver() const { return m_IsGameOver; }
    int CurrentStroke() const { return m_CurrentWriteTimes; }
    virtual bool HasNewLayout() const;
    virtual bool SaysLetterAtEachStroke() const { return false; }
    virtual Shared<AudioClip> PickupSound() const;

    // ---------- Called by its parts
    void DrawReadyLine(bool isStart, Vec3 playerStartPos);  // at the start, once the way is shown, and again when the stroke is written
    void PickupThingsShowOverEvent();
    virtual void PickupThingHidden() {}
    void DrawOverEvent();  // on to the next stroke

    void OnWake() override;
    void OnStart() override;
    void OnFrame() override;

protected:
    SC_PRIVATE;
    virtual void Begin() { Start(ShowTips()); }
    virtual Task<> GameOver();
    virtual void Leave();  // for the next scene
    Task<> ShowTips();
    void ShowFireworks();

    Shared<AudioClip> m_WriteOverClip;

private:
    void FitWideScreens();
    void Praise(Vec3 place);

    Ref<Particles> m_TouchingParticle, m_WriteOverParticle;
    Ref<ArmatureView> m_LiHuaAnimation;
    Vec3 m_PlayerStartPos;
    int m_CurrentWriteTimes = 0;  // the current stroke
    int m_LastWriteTimes = 0;     // the stroke whose way was shown last
    int m_OverParticalTimes = 0;  // strokes that were praised
    bool m_IsGameOver = false, m_IsChangingScene = false;
};
