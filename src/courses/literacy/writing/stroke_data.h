#pragma once
#include "courses/literacy/writing/painter_progress_checker.h"
#include "anim/tween_path.h"
#include "engine/audio/audio_clip.h"
#include "engine/gfx/sprite_view.h"
#include "engine/physics/collider.h"

// What a write scene defines for its character. Strokes are the `TweenPath`s "1", "2" … in writing order. The lists here start
// with the first stroke at index 0, and their accessors throw if a stroke doesn't exist.
namespace CCWrite {

class AreaCache : public Component {  // the areas in which the finger may write
public:
    std::vector<Ref<PolygonCollider>> polygonCollider2Ds;
    PolygonCollider* GetPolygonCollider2D(int index) const { return polygonCollider2Ds.at(size_t(index)).Get(); }
};

class AudioCache : public Component {  // what the voice says when a stroke begins; the number of clips is the number of strokes
public:
    std::vector<Shared<AudioClip>> audioClips;
    Shared<AudioClip> GetAudioClip(int index) const { return audioClips.at(size_t(index)); }
};

class AudioClipCache : public Component {  // the reward's sounds
public:
    std::vector<Shared<AudioClip>> clips;
    Shared<AudioClip> GetAudioClip(int index) const { return clips.at(size_t(index)); }
    int GetCount() const { return int(clips.size()); }
};

class TextureCache : public Component {  // the picture of each stroke, as large as the canvas
public:
    std::vector<Shared<Sprite>> sprites;
    Shared<Sprite> GetSprite(int index) const { return sprites.at(size_t(index)); }
};

class ImageCache : public Component {
public:
    std::vector<Shared<Sprite>> sprites;
    Shared<Sprite> GetSprite(int index) const { return sprites.at(size_t(index)); }
};

class CheckDataCache : public Component {
public:
    std::vector<Shared<PainterCheckData>> datas;
    Shared<PainterCheckData> GetPainterCheckData(int index) const { return datas.at(size_t(index)); }
};

class HintAudioClip : public Component {  // 0: what to do, 1: once more, 2: how to do it, played right after 0
public:
    std::vector<Shared<AudioClip>> audioClips;
    Shared<AudioClip> GetAudioClip(int index) const { return audioClips.at(size_t(index)); }
};

class GuideEvents : public Component {
public:
    std::vector<Shared<AudioClip>> audioClips;
    bool startAwake = false;
    Ref<SceneObject> book;  // its first child, hidden at the start
    Shared<AudioClip> GetAudioClip(int index) const { return audioClips.at(size_t(index)); }
    void OnStart() override;
};

// Brush sizes for scenes with items along the strokes.
class PainterScaleCache : public Component {
public:
    struct Config {
        int id = 1;
        float scale = 0.9f;
    };
    std::vector<Config> configs;
    const Config& At(int index) const { return configs.at(size_t(index)); }
};

// A board that shows one of several pictures.
class BoardSwitch : public Component {
public:
    Ref<ImageCache> cache;
    Ref<SpriteView> spriteRenderer;
    void UpdateBoard(int value);
    void OnStart() override;
};

class BuildItem : public Component {};

// The check points of the character: one child object with a `CheckDataCache` for each step of the lesson.
class DBAccess : public Component {
public:
    Ref<BoardSwitch> board;
    int step = 0;

    SceneObject* GetCurrentDB() const { return currentDB.Get(); }
    void SetCurrentDB(SceneObject* child) { currentDB = child; }
    CheckDataCache* GetDataCache() const;
    int GetCount() const { return int(GetDataCache()->datas.size()); }  // number of strokes in this step
    // Moves on to the next step. Sets `trunNext` to true if there is none, since the character is finished.
    void UpdateDB(PainterProgressChecker* checker, bool& trunNext);

    void OnWake() override;

private:
    SC_PRIVATE;
    Ref<SceneObject> currentDB;
};

struct LogUtil {
    static void WriteLog(const std::string& /*message*/) {}
    static void DeleteLog() {}
    static void EndLog() {}
};

}  // namespace CCWrite
