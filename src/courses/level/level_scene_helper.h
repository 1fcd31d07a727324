#pragma once
#include "account/main_dal.h"
#include "engine/audio/audio_source.h"
#include "progress/stats/stats_service.h"
#include "shell/loading_ctrl.h"

enum class LevelPlayType { Normal, Dictionary, ChosseScene, Stroke };
SC_ENUM(LevelPlayType, Normal, Dictionary, ChosseScene, Stroke)

enum class ToolbarStatus { Recognize, Study, Practise, Write, Exam };
SC_ENUM(ToolbarStatus, Recognize, Study, Practise, Write, Exam)

class Toolbar;
class LevelTool;
class LevelTips;

// The level being played, in any course, and the way through its scenes. Screens set `LevelId` and start the level; code
// modules report what has ended and what comes next.
//
//   LevelSceneHelper::LevelId = 7;
//   LevelSceneHelper::LoadLevel();    title, then Recognize, Study, Practise and Write, and back to the map
class LevelSceneHelper {
public:
    // ---------- The level
    static inline int& LevelId = LevelSession::LevelId;
    static inline LessonType& lessonType = LevelSession::lessonType;         // of the module that was opened last
    static inline bool& ForbidPauseScene = LevelSession::ForbidPauseScene;   // a module or level is ending
    static inline ::LevelType LevelType = ::LevelType::Study;
    static inline LevelPlayType playType = LevelPlayType::Normal;
    static inline std::string levelName;
    static inline int ExamId = 0;        // of the test that is played
    static inline int ChineseIndex = 0;  // of the character within the lesson
    static inline bool isComplete = false;  // the level or test has ended
    static inline bool ReturnFromStroke = false;  // the radicals screen opens its strokes

    // ---------- What the child has done in it
    static inline int& Gold = LevelSession::Gold;
    static inline int Star = 0, KpCount = 0;
    static inline bool haveSkin = false;                                   // the child has skipped ahead with the button
    static inline std::map<int, int> dicWrong, dicWrongSecond;             // by word, from 1; the second is for later questions
    static inline std::map<std::string, int> dicGold, dicWrongMath;        // by scene

    // ---------- Only for code modules
    static inline int TempLevelSpeed = 0;
    static inline bool isUpdateLevelStatus = false, isMainSceneNew = false;

    // ---------- Starting (level_loading.cpp)
    static void LoadLevel();                                  // with its title
    static void LoadFirstScene(const std::string& name = {});
    static void LoadExam();
    static bool IsBuiltIn(int levelId);                       // a level or test that came with the program
    static void LoadRecognizeScene();
    static void LoadStudyScene();
    static void LoadPractiseScene();
    static void LoadWriteScene();
    static void LoadRecognizeForDictionary(int levelId);      // one module, and back to the dictionary
    static void LoadStudyForDictionary(int levelId);
    static void LoadPractiseForDictionary(int levelId);
    static void LoadWriteForDictionary(int levelId);
    static void LoadWriteForStroke(int index);                // an example of the open radical, and back to it
    static void LoadScene(const std::string& sceneName, bool immediately = true);  // another scene of this level
    static void LoadScene(const std::string& sceneName, LoadingType loadingType, bool immediately = true);
    static void LoadVideo(const std::string& videoName, bool immediately);
    static void LoadVideo(const std::vector<std::string>& videoNameList, bool immediately);
    static void LoadVideoAndScene(const std::string& videoName, const std::string& sceneName);
    static void LoadCardScene();                              // the steps of an English lesson
    static void LoadReadScene();
    static void LoadGameScene();
    static void GoLoading() { LoadingCtrl::getInstance().GoLoading(); }
    static void GoMainScene() {}
    static void ActionBack();                                 // leaves the level for where it was opened
    static void ActionReset();                                // starts it again
    static std::string GetStudyPath();
    static std::string GetRecognizePath();
    static std::string GetPractisePath();
    static std::string GetGameCommonPath();                   // of the test that is played

    // ---------- Ending (level_completion.cpp)
    static void CompleteRecognize();
    static void CompleteStudy();
    static void CompletePractise();
    static void CompleteWrite();
    static void CompleteModule(Action actionCompleteModule);
    // Records a module that is played on its own: ticks it in the dictionary, or gives the coins for an example of a radical. Called
    // with the last answer, since a child may leave during the cheers, and again at the end. Counts once per scene.
    static void RecordModule(LessonType lesson);
    static void CompleteLevel();
    static void Complete();                                   // tests, maths and English levels
    static void ShowGoldCollector(int gold_count, int anim, Action sender);
    static void ShowGoldCollector(int gold_count, int anim, Action sender, bool lastScene, bool showCanvas = true);
    static void SetWrong(int wordIndex, int questionIndex);
    static void SetWrong(int num);
    static void SetSceneProgress(int totalNum, int finishNum);
    static void AddRecognizeProgress();
    static void AddLessonProgress();
    static void AddPractiseProgress();
    static void AddWriteProgress();

    // ---------- Tool bars, speaker and tips (level_tools.cpp)
    static inline Ref<Toolbar> toolbarScript;
    static inline Ref<LevelTool> levelToolScriptMath;
    static inline Ref<LevelTips> levelTips;
    static inline bool isShowingToolbar = false, isShowingLevelTool = false;  // wanted, even while a rest hides them
    static void AddToolbar();
    static void SetToolbarStatus(ToolbarStatus status);
    static void ShowToolbar();
    static void HideToolbar();
    static void HideToolbarNoStatus();
    static void CloseToolbar();
    static void AddLevelTool();
    static void SetLevelToolStatus(const std::string& sceneName);
    static void ShowLevelTool();
    static void HideLevelTool();
    static void HideLevelToolNoStatus();
    static void CloseLevelTool();
    static bool IsShowToolPanel();
    static bool EnablePlayBgAudio();
    static void ShowBottomTips(float x);
    static void ShowLeftTips(float y);
    static void ShowRightTips(float y);
    static void HideTips() {}
    static void PlayTipsAudio(AudioSource* audioSource, const std::string& audioPath, Action actionPlayEnd);
    static void PlayTipsAudioClip(AudioSource* audioSource, Shared<AudioClip> audioClip, Action actionPlayEnd);
    static void ShowSpeaker(int wordIndex, bool showWord);
    static void StopSpeaker();
    static void AnswerRightSpeaker() { StopSpeaker(); }
    static void HideSpeaker();
    static void PlaySpeakerPath(AudioSource* audioSource, const std::string& audioPath, Action actionPlayEnd);
    static void PlaySpeakerClip(AudioSource* audioSource, Shared<AudioClip> audioClip, Action actionPlayEnd);
    static void PlayClip(AudioSource* audioSource, Shared<AudioClip> audioClip, Action actionPlayEnd);
    static void ChooseLessonScene(int /*chineseIndex*/) {}

private:
    SC_PRIVATE;
    struct Way;  // of the open course, see level_way.h
    static void ResetValue();
    static void LoadExamScene(const std::string& sceneName);
    static void EnterVideo(const std::vector<std::string>& videoNameList, bool immediately);
    static void ActionPre();
    static void ActionNext();
    static void StopAudio();
    static int GetTotalScene();
};
