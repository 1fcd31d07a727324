#pragma once
#include <string>

#include "base/preference_keys.h"

// Names, hosts and numbers of the courses, as screens and code modules know them. Shared mechanisms find what differs
// between the courses in `Course` (course.h); the channel table is in channels.h.

struct CommonAppConst {
    static inline std::string NoNetworkAlertMsg = "网络不好，请联系家长。";
    static inline std::string FileProtocol = "file:///";
    static inline std::string FileProtocolAndroid = "file://";
};

struct AppConst : CommonAppConst {
    static inline std::string ApiHost, CommonHost, AliyunApiHost, ChinesLoadUrl, CommonSecret;
    static inline std::string AppId = "shizi";
    static inline std::string TestMobile;

    static inline std::string LevelModuleName = "Levels", BookModuleName = "Book", PaintModuleName = "Paint",
                              FishModuleName = "FishModule", NatureTalkModuleName = "NatureTalk", SongModuleName = "Song",
                              SingleModuleName = "SingleModule", ExamListModuleName = "ExamListModule", ThemeModuleName = "MainTheme",
                              ExamModuleName = "Exam", SceneCategoryModuleName = "SceneCategoryModule",
                              GenericModuleName = "NewGenericRes", ChinesePicBookName = "PicBookModule",
                              ChineseRadicalName = "RadicalModule", ChineseStrokesName = "StrokesModule",
                              ChineseSidePackageName = "PianPangBaoModule", ChineseExamplePackageName = "LiziBaoModule",
                              ChineseExampleName = "LiziModule";

    // The last four again, under the names that code modules use.
    static inline std::string ChineseBiHuaName = "StrokesModule", ChinesePianPangBaoName = "PianPangBaoModule",
                              ChineseLiziBaoName = "LiziBaoModule", ChineseLiziName = "LiziModule";

    // How the names of a literacy level's scenes begin.
    static inline std::string LessonVideoName = "lesson", RecognizeSceneName = "recognizescene", StudySceneName = "studyscene",
                              WriteSceneName = "writescene", PractiseSceneName = "practisescene", GameSceneName = "scene";

    static inline int InBundleLevel = 5;  // levels up to this one come with the program
    static inline std::string ExamSlelectModel = "ExamSlelectModel";

    // The radicals list: its scroll position, and the item that was opened last.
    static inline float Chineseppy = 0;
    static inline int ChineseitemId = 0, Chineserank = 0;
    static inline int Channel_KestRin_Actived = 0, Channel_CorVent_Actived = 0, Channel_Robot_Actived = 0;
};

struct EnglishAppConst : CommonAppConst {
    static inline std::string ApiHost;
    static inline std::string LevelModuleName = "Game", BookModuleName = "Book", PaintModuleName = "Paint", FishModuleName = "FishModule",
                              NatureTalkModuleName = "NatureTalk", SongModuleName = "Song", SingleModuleName = "SingleModule",
                              AssessmentModuleName = "Assessment";
    // Main screen: how many more times the guide may call, and the lesson to show on return (from 0; -1: the child's next).
    static inline int TapHereTime = 0, CurPageIndex = -1;
};

struct MathAppConst : CommonAppConst {
    static inline std::string ApiHost, ChinesXinxiUrl, ChinesSdkiUrl;
    static inline std::string CommonAppName = "Math_";
    static inline std::string LevelModuleName = "Math_Game", BookModuleName = "Math_Book", PaintModuleName = "Math_Paint",
                              FishModuleName = "Math_FishModule", NatureTalkModuleName = "Math_NatureTalk", SongModuleName = "Math_Song",
                              SingleModuleName = "Math_SingleModule", ExamListModuleName = "Math_ExamListModule",
                              KnowCategoryModuleName = "Math_KnowCategory", KnowVideoModuleName = "Math_KnowVideoList";
    static inline int MaxLevelCount = 30;
};

struct KnowledgeAppConst : CommonAppConst {
    static inline std::string ApiHost;
    static inline std::string ChinesePicBookName = "PicBookModule", ChineseRadicalName = "RadicalModule",
                              ChineseStrokesName = "StrokesModule", ChineseSidePackageName = "PianPangBaoModule",
                              ChineseExamplePackageName = "LiziBaoModule", ChineseExampleName = "LiziModule";
};

struct AppConstSpell : CommonAppConst, SpellPreferenceNames {
    static inline std::string ApiHost, ApiEnglishHost;
    static inline std::string MainScene = "MainScene", CupScene = "CupScene", TrailerMp4 = "trailer.mp4";
    static inline std::string LevelGameDirectory = "LevelGame", LevelSpellDirectory = "LevelSpell", LevelWriteDirectory = "LevelWrite",
                              LevelReadDirectory = "LevelRead", LevelVideoDirectory = "LevelVideo", LevelExamDirectory = "LevelExam",
                              LevelTrainDirectory = "LevelTrain", ConfigDirectory = "Config";
    static inline std::string GameResType = "game", SpellResType = "pin", WirteResType = "write", ReadResType = "read",
                              ExamResType = "test", VideoResType = "video";

    // Versions of the first level that comes with the program.
    static inline float BundleRes_Level1_Version_Android = 1, BundleRes_Level1_Video_Version_Android = 1,
                        BundleRes_Level1_Write_Version_Android = 1;

    static inline bool IsUpLoadException = true;
    static inline bool Is_LoadRes_Local_Level1 = false;

    // The current channel: the official one until the Pinyin course has asked the host.
    static inline int channel_id_Android = 3;
    static inline std::string ChannelTag_Android;
};

// Fills in the values from the deployment settings. Call it once, before the first request to a server.
void LoadAppConstants();
