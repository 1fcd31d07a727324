#pragma once
#include "courses/english/songs/song_beats.h"
#include "engine/audio/audio_source.h"
#include "engine/skeleton/armature_view.h"
#include "engine/video/video_player.h"

// A zone through which the things of a song fall. Broadcasts "Song_OnTarget" when a thing enters and "Song_ExitTarget"
// when it leaves; the floor broadcasts only the first.
class SongCollider : public Component {
public:
    void OnContactEnter(const Contact&) override;
    void OnContactExit(const Contact&) override;
};

// A song's video with a game over it: things fall in two lanes, and each reaches its drum on its beat. A drum that is hit
// in time rejoices; after three hits in a row both wear crowns. There is no score, and nobody loses. The very first song
// waits at its first beat until the child has found the drum.
class SongController : public Component {
public:
    void OnTarget(SceneObject* zone, SceneObject* item);
    void ExitTarget(SceneObject* zone, SceneObject* item);
    void OnClickBakc();

    void OnWake() override;
    void OnStart() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDestroy() override;

private:
    SC_PRIVATE;
    struct Item {
        Ref<SceneObject> thing;
        double beat = 0;
    };
    struct Lane {
        float x = 0;
        Ref<ArmatureView> button, effect;
        std::vector<double> beats;
        size_t next = 0;  // place in `beats` of the thing that falls next
        std::vector<Item> falling;
        std::vector<Ref<SceneObject>> hittable;  // in the zone of the drum, lowest first
        bool canTouch = false;
        TaskHandle reaction;
    };
    Lane& LaneOf(const SceneObject& zone) { return lanes[zone.name.find("R_Coll") != zone.name.npos]; }

    void ReadBeats();
    Task<> StartArm();
    SceneObject* NextThing(const Lane& lane);
    void Fall(Lane& lane);
    void Remove(Lane& lane, SceneObject* thing);

    void Tap(Lane& lane);
    Task<> Hit(Lane& lane);
    Task<> Miss(Lane& lane);
    void BreakCombo();
    void Sound(const char* path);

    Task<> Tip(Ref<SceneObject> target);
    void UnPause();
    void OnSongEnd(VideoPlayer*);
    void OnSongBroken(VideoPlayer*);

    Ref<VideoPlayer> video;
    Ref<AudioSource> audio;
    Ref<ArmatureView> leftButton, rightButton, leftEffect, rightEffect;
    Ref<SceneObject> leftBand, rightBand, canvas;
    std::vector<Shared<Sprite>> things;  // what falls, shuffled for each song
    std::array<Lane, 2> lanes;           // left, right
    size_t fallen = 0;
    int hits = 0;  // in a row
    bool isPaused = false, hasTipped = false;
    Ref<SceneObject> DrTip, guideMask;
};
