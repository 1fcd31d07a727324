#pragma once
#include "base/course.h"
#include "engine/prelude.h"

// What the shell needs from the rooms above it. Each room fills in its part at start; until then the defaults here do
// the least that is safe.

// ---------- Panels of the host (templates Prefabs/GameManager, MathPrefabs/GameManager …)

// account: asks for something that only a parent can answer. The component sits on the host's child "ParentalgateUI".
class ParentalGate : public Component {
public:
    // A `msg` means that the question is about the network; `txt` replaces the usual message.
    virtual void ShowParentalgate(Action correctAction, Action cancelAction, const std::string& msg,
                                  const std::string& txt) = 0;
    virtual void ShowParentalgate2(Action correctAction, Action cancelAction, const std::string& msg,
                                   const std::string& txt) {
        ShowParentalgate(std::move(correctAction), std::move(cancelAction), msg, txt);
    }
    virtual bool IsShowParentalgate() const = 0;
    virtual void OnBtnClose() = 0;  // the same as its close button
};

// content: shows the progress of a download. The component sits on the host's child "PanelProgress".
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

// progress: measures how long a course is played, and sends the child to rest.
class StudyTime {
public:
    virtual ~StudyTime() = default;
    virtual void BeginPlay() {}
    virtual void PausePlay() {}
    virtual void CheckPlayTime() {}  // once a second
    virtual bool IsTimeUp() { return false; }  // a rest is due: "play again" then leads home, or the rest would never begin

    static StudyTime& Of(AppType);
    static void Set(AppType, StudyTime*);  // null: no limit

    // Called once a second, in all courses: timers for reports to the phone makers' stores.
    static inline Action checkChannelTimers;
    // Starts the timers of a channel, once the hub has the server's settings with their durations.
    static inline std::function<void(const std::string& channelTag)> beginChannelTimers;
};

// Frees what a level has loaded and the next one doesn't need.
struct LevelResources {
    // Frees the data of all figures, except those that still play. Errors are logged under `onError`.
    static void ClearFigures(const std::string& onError);
    static Task<> ClearFiguresInBackground(std::string onError);
    static inline std::string figuresOf;  // module and level whose figures were loaded last: "Levels_7"

    // hotfix: frees the code module, resource bundles and scene bundles.
    static inline Action removeAll;
    // Frees everything when a Pinyin level is left. Call it before the next scene is requested.
    static inline std::function<Task<>()> removeSpell = []() -> Task<> { co_return; };
};

// progress: records which modules are opened, under their keys in the usage statistics ("poem").
struct UsageStatistics {
    static inline std::function<void(const std::string& module)> moduleOpened;
};

enum class LessonType { None, Recognize, Study, Practise, Write, Exam };
SC_ENUM(LessonType, None, Recognize, Study, Practise, Write, Exam)

// share: shows the panel for sending a link to others. Buttons for it are hidden until this is set.
struct ShareLink {
    std::string url, title, description, thumbImageUrl;
};
struct Sharing {
    static inline std::function<void(SceneObject* parent, const ShareLink&)> showUrl;
};

// courses/literacy: the level that is being played. Code modules know these as members of `LevelSceneHelper`.
struct LevelSession {
    static inline int LevelId = 0;
    static inline LessonType lessonType = LessonType::None;
    static inline bool ForbidPauseScene = false;  // the toolbar refuses to pause
    static inline int Gold = 0;                   // coins won in this level so far
    static inline Action closeToolbar;
    static inline std::function<void(int status)> SetToolbarStatus;  // shows the toolbar: 0 to 3 for the modules, 4 for others
    static inline std::function<void(const std::string& sceneName)> showMathTool;
    static inline std::function<void(bool shown)> showTools;  // a rest hides the toolbars, and afterwards shows those that are wanted
};

// courses/pinyin
class SpellCourse {
public:
    virtual ~SpellCourse() = default;
    virtual void Logout() {}                        // clears the course's account, progress and picture loader
    virtual void SetPlaySpell(const std::string& /*type*/) {}  // "1": the course is being played, "0": not any more
    virtual std::string PlayType() const { return "1"; }
    // For a level that loads behind the host application's mask: first begin it, then go to its scene.
    virtual void BeginLevel(SceneObject& /*host*/) {}
    virtual void ChangeSceneForLoadingScene(SceneObject& /*host*/) {}

    // ---------- The open level
    virtual int LevelId() const { return 0; }
    virtual int Star() const { return 0; }  // stars won in its games: 0 to 3
    virtual std::optional<std::vector<std::string>> GetVideoList() const { return {}; }  // file names of its films, in order, if any
    virtual void LoadBehindVideos(SceneObject& /*screen*/) {}          // loads the level while they play,
    virtual void ChangeSceneForVideoScene(SceneObject& /*screen*/) {}  // and opens its next scene after them
    virtual void RequestSettings() {}                                  // the server's time and settings of the course

    static SpellCourse& Instance();
    static void Install(SpellCourse*);
};
