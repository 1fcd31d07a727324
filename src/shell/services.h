#pragma once
#include "base/course.h"
#include "engine/prelude.h"

// What the shell asks of the rooms above it. Each room fills in its own at start; until then the default here acts,
// which is the least that is safe.

// ---------- Panels of the host (templates Prefabs/GameManager, MathPrefabs/GameManager …)

// account: asks for something that only a parent can answer. The component sits on the host's child "ParentalgateUI".
class ParentalGate : public Component {
public:
    // `msg` tells that it is about the network; `txt` takes the place of the plain message.
    virtual void ShowParentalgate(Action correctAction, Action cancelAction, const std::string& msg,
                                  const std::string& txt) = 0;
    virtual void ShowParentalgate2(Action correctAction, Action cancelAction, const std::string& msg,
                                   const std::string& txt) {
        ShowParentalgate(std::move(correctAction), std::move(cancelAction), msg, txt);
    }
    virtual bool IsShowParentalgate() const = 0;
    virtual void OnBtnClose() = 0;  // as its close button does
};

// content: how far a download is. The component sits on the host's child "PanelProgress".
class ProgressPanel : public Component {
public:
    virtual void ShowPanel(const std::string& title, const std::string& msg, bool isloading) = 0;
    virtual void UpdateProgress(float progress) = 0;  // 0 to 1
    virtual void UpdateProgress(float progress, int64_t /*downloadLength*/, int64_t /*totalLength*/) {
        UpdateProgress(progress);
    }
    virtual void CloseProgress() = 0;
    virtual bool IsShowProgress() const = 0;
};

// ---------- Services

// progress: counts how long a course is played, and sends the child to rest.
class StudyTime {
public:
    virtual ~StudyTime() = default;
    virtual void BeginPlay() {}
    virtual void PausePlay() {}
    virtual void CheckPlayTime() {}  // once a second
    virtual bool IsTimeUp() { return false; }  // a rest is due. Whoever wants the same lesson again goes home then, or it would never begin

    static StudyTime& Of(AppType);
    static void Set(AppType, StudyTime*);  // null: nobody counts

    // Once a second, whatever the course: timers that report to the phone makers' stores.
    static inline Action checkChannelTimers;
    // Starts those of a channel: the hub has the server's settings, which say how long they run.
    static inline std::function<void(const std::string& channelTag)> beginChannelTimers;
};

// What a level has loaded and the next one doesn't need.
struct LevelResources {
    // The data of all figures. Those that still play keep theirs. What goes wrong is logged under `onError`.
    static void ClearFigures(const std::string& onError);
    static Task<> ClearFiguresInBackground(std::string onError);
    static inline std::string figuresOf;  // module and level whose figures were read last: "Levels_7"

    // hotfix: the code module, resource bundles and scene bundles.
    static inline Action removeAll;
    // All of it when a Pinyin level is left: call it before the next scene is asked for.
    static inline std::function<Task<>()> removeSpell = []() -> Task<> { co_return; };
};

// progress: notes which modules are opened, by their keys in the usage statistics ("poem").
struct UsageStatistics {
    static inline std::function<void(const std::string& module)> moduleOpened;
};

enum class LessonType { None, Recognize, Study, Practise, Write, Exam };
SC_ENUM(LessonType, None, Recognize, Study, Practise, Write, Exam)

// share: shows the panel from which people send others a link. Until there is one, buttons for it hide.
struct ShareLink {
    std::string url, title, description, thumbImageUrl;
};
struct Sharing {
    static inline std::function<void(SceneObject* parent, const ShareLink&)> showUrl;
};

// courses/literacy: the level that is being played. `LevelSceneHelper` shows these under its own name.
struct LevelSession {
    static inline int LevelId = 0;
    static inline LessonType lessonType = LessonType::None;
    static inline bool ForbidPauseScene = false;  // the tool bar refuses to pause
    static inline int Gold = 0;                   // coins that were won in it so far
    static inline Action closeToolbar;
    static inline std::function<void(int status)> SetToolbarStatus;  // shows it: 0 to 3 for the modules, 4 for others
    static inline std::function<void(const std::string& sceneName)> showMathTool;
    static inline std::function<void(bool shown)> showTools;  // a rest hides the bars, and brings back those that are wanted
};

// courses/pinyin
class SpellCourse {
public:
    virtual ~SpellCourse() = default;
    virtual void Logout() {}                        // account, progress and picture loader of the course
    virtual void SetPlaySpell(const std::string& /*type*/) {}  // "1": the course is played, "0": no longer
    virtual std::string PlayType() const { return "1"; }
    // A level is loaded while the host application's mask covers the screen: begin, and then go to its scene.
    virtual void BeginLevel(SceneObject& /*host*/) {}
    virtual void ChangeSceneForLoadingScene(SceneObject& /*host*/) {}

    // ---------- The open level
    virtual int LevelId() const { return 0; }
    virtual int Star() const { return 0; }  // that its games gave: 0 to 3
    virtual std::optional<std::vector<std::string>> GetVideoList() const { return {}; }  // file names, in order, if any wait
    virtual void LoadBehindVideos(SceneObject& /*screen*/) {}          // the level gets ready while they play,
    virtual void ChangeSceneForVideoScene(SceneObject& /*screen*/) {}  // and opens its next scene after them
    virtual void RequestSettings() {}                                  // the server's time and settings of the course

    static SpellCourse& Instance();
    static void Install(SpellCourse*);
};
