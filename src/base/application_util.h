#pragma once
#include "base/course.h"
#include "base/reply_cipher.h"

// What every screen needs to know: device, channel and edition. Also a few values that screens pass on to each other;
// they are reset at every start.
class ApplicationUtil {
public:
    // ---------- Editions
    static constexpr char AppChinese[] = "shizi", AppSpell[] = "pinyin", AppEnglish[] = "english", AppMath[] = "shuxue",
                          AppKnow[] = "zhishi";
    static std::string GetFromAppForPackage() { return HomeCourse().fromApp; }
    static std::string GetFromAppForApptype() { return CurrentCourse().fromApp; }

    // ---------- Device and screen
    static bool IsDeviceForPad();
    static std::string GetDevice() { return IsDeviceForPad() ? "pad" : "mobile"; }
    static bool IsIpad();
    static float GetScaleFactor();
    static float GetScaleFactorIPad();
    static float GetScaleFactorIPadNoAdjust() { return GetScaleFactor(); }
    static constexpr int DesignWidth = 1559;
    static Vec2 GetDesignSize() { return {DesignWidth, 720}; }
    static bool IsLargeScreen();
    static bool IsIphoneX() { return false; }
    static bool IsIosAuditing() { return false; }
    static bool IsShowMoreAppDialog() { return false; }
    static bool IsActivityHide() { return true; }
    static std::string GetPlatform() { return "android"; }
    static std::string GetDeviceUniqueIdentifier();
    static std::string GetPlaceholder() { return "Sprites/Common/placeholder"; }
    static std::string GetLevelPlaceholder() { return "Sprites/Common/levelplaceholder"; }
    static std::string AddFileProtocol(const std::string& path);
    static bool EnablePlayBgAudio();
    static bool EnablePlayEffectAudio();  // parents can switch sound effects off in the settings of each course

    // ---------- Channel: asked of the host every time
    // `apptype` is a course's name; "pinyin" and unknown names mean the course that is open.
    static int GetChannelId(const std::string& apptype = {});
    static std::string GetChannelTags(const std::string& apptype = {});  // the signing key: a secret
    static int GetCenterChannelId();
    static std::string GetCenterChannelTags();
    static inline std::string UmConfigTag;  // the host's latest answer

    // ---------- Clock: local time minus server time, in seconds
    static int ServerTimespan();
    static int64_t ServerTime();  // now, by the servers' clock, in seconds since 1970

    // ---------- Enciphered replies (reply_cipher.h)
    static std::optional<std::string> AESDecrypt(const std::string& data) { return DecipherReply(data); }
    static std::optional<std::string> AESCallBackJson(const std::string& reply) { return OpenReply(reply); }

    // ---------- Session
    static void LoginOutAll();
    static std::string GetUserAccount();

    // ---------- Texts
    static bool IsValidPhoneNumber(const std::string& text);
    static bool IsValidCodeNumber(const std::string& text);
    static std::string ReturnPhoneNO(const std::string& phone);  // 138****0000
    static std::string GetChineseNum(int n);                     // 0 to 30
    static int GetCategory(int levelId);
    static std::string SetTextColor(const std::string& color, const std::string& text);

    // ---------- Outside
    static void GoAppStore(const std::string& packageName, const std::string& url);
    static bool JumpBrowser(const std::string& url);  // false: the caller shows the page itself
    static bool DeleteAllFile(const std::string& folder);
    static std::string SetDomainApi(const std::string& url);

    // ---------- Passed on between screens
    static inline int mainSceneType = 0;  // what the main-scene loader opens next: 2 settings, 3 dictionary, else the map
    static inline bool isFishScene = false;
    static inline int loginType = 0;  // where the current login began: 0 login screen, 2 settings
    static inline int loginAgainType = 1;
    static inline std::string alreadyBoundPhoneNum;
    static inline std::string linkType, webviewUrl;  // of the activity whose page opens next
    static inline bool IsInCheckLoginStatus = false;
    static inline bool isUserStartupPopularize = false;
    static inline int tempLevelId = 0;  // the literacy level last opened from the map
    static inline bool isShowSkipTips = false;  // the map has already shown where to change the order of learning
    static inline int numCueTone = 0;  // the level after the last finished one
    static inline int examEntrance = 0;
    static inline int skipSceneType = 0;
    static inline std::string hornData;
    static inline int hornCount = 0, hornServiceCount = 0;
    static inline bool isLoadMathVideo = false;
    static inline int AlreadyRemind4GDay = 0, AlreadyRemind4GDayMath = 0, AlreadyRemind4GDayEnglish = 0;
    static inline int quitForLevelId = 0;
};

enum class QuitTypeSpell { Main, ReadList, WriteList, SpellList, ExamList };
enum class SingleVideoTypeSpell { Opening, Write, Dictionary1, Dictionary2 };

// What the Pinyin course does in its own way: channel, tablet rule, clock and lists.
class ApplicationUtilSpell : public ApplicationUtil {
public:
    static int GetChannelId();
    static std::string GetChannelTags();
    static int ServerTimespan();
    static void SetServerTimespan(int seconds) { timespan = seconds; }
    static std::string GetDevice() { return IsIpad() ? "pad" : "mobile"; }

    static bool IsPad();              // the course's own rule, decided once
    static float GetScaleFactorPad();
    static float GetScaleFactor(bool has);
    static float GetScaleFactorIPad(bool isSpecial);
    static float GetScaleFactorIPadNoAdjust(bool isSpecial);
    static std::string GetChineseNum(int n) { return n > 20 ? "" : ApplicationUtil::GetChineseNum(n); }

    static inline int timespan = 0;
    static inline bool needClearResources = false;
    static inline QuitTypeSpell quitType = QuitTypeSpell::Main;
    static inline int quitForLevelId = 0;
    static inline SingleVideoTypeSpell singleVideoType = SingleVideoTypeSpell::Opening;
    static inline int AlreadyRemind4GDay = 0;
};
