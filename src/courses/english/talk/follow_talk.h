#pragma once
#include "courses/english/talk/lesson_step.h"
#include "engine/audio/audio_source.h"
#include "engine/gfx/sprite_view.h"
#include "engine/ui/text.h"
#include "progress/stats/daily_counts.h"
#include "ui/buttons/rayer_button.h"

namespace engine {
class ArmatureView;
}

// The second game of an English lesson: a figure says a sentence, and the child repeats it. There is one page for each sentence.
//
// A page slides in and is read aloud (`ClipManager`), the child speaks and is scored (`MicManager`, in follow_record.h), and
// the next page follows. After the last one comes the lesson's game.
namespace FollowTalk {

namespace Config {

struct InfoChild {
    std::string page_texture, text, clip;  // files below Read/texture/ and Read/mp3/; without a clip the text is spoken
};
struct InfoBase {
    int id = 0;
    std::vector<InfoChild> level_info;
};
struct Root {
    std::vector<InfoBase> scene_info;
};

}  // namespace Config

class GlobalManager : public LessonStep {
public:
    static inline Ref<GlobalManager> _instance;
    static inline bool stop = false;    // a voice is playing or something is moving: taps on the page and the microphone are ignored
    static inline bool record = false;  // the child is being recorded
    static inline int step = 0;         // the current page, from 0
    static inline int error = 0;        // attempts on this page that weren't good enough
    Config::Root root;
    Shared<DailyCounts> use_chance;  // how often each page was scored today

    std::vector<std::string> GetText() const { return Column(&Config::InfoChild::text); }
    std::vector<std::string> GetAudioClip() const { return Column(&Config::InfoChild::clip); }
    std::vector<std::string> GetPageTexture() const { return Column(&Config::InfoChild::page_texture); }
    int Pages() const { return int(GetText().size()); }
    std::string Folder() const { return LessonStep::Folder(id) + "Read/"; }

    int AttemptsToday() const { return use_chance->Of(id, step); }
    void InitStaticPropetry();
    void UpdateToServer() { UpdateToServer({}); }
    void UpdateToServer(Action sender);
    void End();  // leads on to the lesson's game

    void OnWake() override;
    void OnStart() override;
    void OnDestroy() override;

private:
    std::vector<std::string> Column(std::string Config::InfoChild::* part) const;
};

// Loads sounds and pictures of packs. The callback isn't called for a picture that can't be read.
class DownLoadAgenter : public Component {
public:
    static inline Ref<DownLoadAgenter> _instance;
    void DownLoadTexture(const std::string& url, std::function<void(Shared<Texture>)> result);
    static Task<Shared<AudioClip>> Voice(std::string file, std::string text);  // from the file, or else spoken by the program

    void OnWake() override { _instance = this; }
};

// Reads the page aloud.
class ClipManager : public Component {
public:
    static inline Ref<ClipManager> _instance;
    Ref<AudioSource> player;  // for all voices of this game
    Ref<RayerButton> button;  // on the page: reads it again
    Ref<ArmatureView> _animation;
    int animation_count = 2;  // number of the movement in which the figure speaks
    Ref<Text> context;
    int current = 0;
    float time = 0;  // seconds of the latest voice

    void InitClip() { Start(Read(true)); }  // then it's the child's turn
    void Touch();                           // the child wants to hear it again
    Task<> Repeat() { return Read(false); }
    void Next();

    void OnWake() override { _instance = this; }
    void OnStart() override;

private:
    Task<> LoadClips();
    Task<> Read(bool thenRecords);
    Task<> SayWhatToDo();
    void ComeIn();

    std::vector<Shared<AudioClip>> clips;
    size_t loaded = 0;
};

class PageViewManger : public Component {
public:
    static inline Ref<PageViewManger> _instance;
    Ref<SpriteView> _renderer;
    Vec2 room{6, 3.5f};  // the space that a picture fills, in world units
    void Setup();  // shows the picture of the page

    void OnWake() override { _instance = this; }
    void OnStart() override { Setup(); }
};

}  // namespace FollowTalk
