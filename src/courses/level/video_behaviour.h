#pragma once
#include "courses/films/level_films.h"
#include "engine/motion/keyframe_player.h"

// A voice over a film, which waits meanwhile.
class LessonTips : public Component {
public:
    Ref<KeyframePlayer> animator;
    Ref<AudioSource> audioDub, audioEffect;
    Action actionComplete;

    void OnFrame() override;
};

// The films of the literacy course: lessons, with tips in the first ones, and the film at the end of a level.
class VideoBehaviour : public LevelFilms {
public:
    void OnStart() override;

private:
    SC_PRIVATE;
    struct Tip;
    static const Tip kBegin, kSecond, kFifth;

    void BeginFilm() override;
    void FirstPicture() override;
    bool IsHeld() const override { return announcing.IsRunning() || tips; }
    void AllSeen() override;
    void GoOn();
    Task<> ShowTips(const Tip& tip);

    TaskHandle announcing;  // until the tips show
    Ref<LessonTips> tips;
};
