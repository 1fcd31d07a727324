/*
 * Fixes at compile time the text under which each value sits in the preference store; nothing here
 * reads or writes the store. The literacy table is the source: the other courses' tables pass its
 * texts through `MakeKey`, which adds a course prefix or suffix so that the courses don't
 * overwrite each other's values. A changed literacy text therefore changes the key of each course
 * that derives it. Keys without a literacy counterpart, or with a text that breaks the pattern,
 * are written out in full. The one mutable member, `MainNewSayHi`, is shared by the whole program
 * and starts at 0 in each run.
 */
#pragma once
#include <array>
#include <cstddef>
#include <string>

// Names of the values in the preference store: static fields, one table for each course. The texts are a storage
// format: when one changes, devices lose its value.

struct UserDefaultKey {
    // Session and learning counters of the literacy account
    static constexpr char UserId[] = "kUserDefaultsKey_UserId";
    // The keys are arrays and not `const char*`, because the length then belongs to the type:
    // `MakeKey` takes an array reference and deduces the size from it. Here that's 24, for 23
    // visible characters and the closing zero. With pointers the course tables wouldn't compile.
    static constexpr char Mobile[] = "kUserDefaultsKey_Mobile";
    static constexpr char UserToken[] = "kUserDefaultsKey_UserToken";
    static constexpr char Nickname[] = "kUserDefaultsKey_Nickname";
    static constexpr char Avatar[] = "kUserDefaultsKey_Avatar";
    static constexpr char NewAvatar[] = "kUserDefaultsKey_NewAvatar";
    static constexpr char Guest[] = "kUserDefaultsKey_Guest";
    static constexpr char Gender[] = "kUserDefaultsKey_Gender";
    static constexpr char IsTooManyDeviceLogin[] = "kUserDefaultsKey_IsTooManyDeviceLogin";
    static constexpr char Age[] = "kUserDefaultsKey_Age";
    // Three fields have close names and separate values: this one, `IsFirstLogin` and
    // `IsFirstLoginFly`. This text starts with `kUserDefaultsKey_`, the other two with
    // `kUserDefault_`, so the prefix matters too when a stored value is looked up by hand.
    static constexpr char FirstLogin[] = "kUserDefaultsKey_FirstLogin";
    static constexpr char NicknameAudio[] = "kUserDefaultsKey_NicknameAudio";
    static constexpr char InviteShareImage[] = "kUserDefaultsKey_InviteShareImage";
    static constexpr char Gold[] = "kUserDefaultsKey_Gold";
    static constexpr char IsSignOut[] = "kUserDefaultsKey_IsSignOut";
    static constexpr char FirstShowLevel[] = "kUserDefaultsKey_FirstShowLevel";
    static constexpr char OneLevelOver[] = "kUserDefaultsKey_OneLevelOver";
    static constexpr char FiveLevelProgress[] = "kUserDefaultsKey_FiveLevelProgress";
    static constexpr char LearnTotalTemp[] = "kUserDefaultsKey_LearnTotalTemp";
    static constexpr char LearnExamTemp[] = "kUserDefaultsKey_LearnExamTemp";
    static constexpr char OpenAppNum[] = "kUserDefaultsKey_OpenAppNum";
    static constexpr char ExamNeedVerify[] = "kUserDefaultsKey_ExamNeedVerify";
    static constexpr char LearnInOrder[] = "kUserDefaultsKey_LearnInOrder";
    static constexpr char MobileLoginAgain[] = "kUserDefaultsKey_MobileLoginAgain";

    // Device and rest time
    static constexpr char LoginType[] = "UserDefaultKey_LoginType";
    // One of three entries with 4G and download in the name. The others are `Allow4GDownload` and
    // `DownloadAllow4G`, stored as `kUserDefault_Allow4GDownload` and
    // `kUserDefault_Download_Allow4G`. Setting one leaves the other two as they were, so a reader
    // must use the same field as the writer.
    static constexpr char Enable4GBgDownload[] = "UserDefaultKey_Enable4GBgDownload";
    static constexpr char GPS_Latitude[] = "UserDefaultKey_GPS_Latitude";
    static constexpr char GPS_Longitude[] = "UserDefaultKey_GPS_Longitude";
    static constexpr char LaunchTime[] = "UserDefaultKey_LaunchTime";
    static constexpr char LastPlayDay[] = "UserDefaultKey_LastPlayDay";
    static constexpr char TotalPlayTime[] = "UserDefaultKey_TotalPlayTime";
    static constexpr char InRest[] = "UserDefaultKey_InRest";
    static constexpr char BeginRestTime[] = "UserDefaultKey_BeginRestTime";
    static constexpr char RestMinute[] = "UserDefaultKey_RestMinute";

    // From the server settings
    static constexpr char Auditing[] = "kUserDefault_Setting_Auditing";
    // The texts of this group carry `Setting_`, which the field names leave out. A key rebuilt
    // from the field name alone, `kUserDefault_ServiceEmail`, would be another entry.
    static constexpr char ServiceEmail[] = "kUserDefault_Setting_ServiceEmail";
    static constexpr char ServiceWechat[] = "kUserDefault_Setting_ServiceWechat";
    static constexpr char OpenVideo[] = "kUserDefault_Setting_OpenVideo";
    static constexpr char EnableInvite[] = "kUserDefault_Setting_EnableInvite";
    static constexpr char AllowGuest[] = "kUserDefault_Setting_AllowGuest";

    // Learning settings, guides, share texts
    static constexpr char Credit_Game[] = "kUserDefault_Credit_Game";
    static constexpr char Credit_Achievement[] = "kUserDefault_Credit_Achievement";
    static constexpr char IsFirstLoginFly[] = "kUserDefault_IsFirstLoginFly";
    static constexpr char IsShowOneGuide[] = "kUserDefault_IsShowOneGuide";
    static constexpr char IsFirstLogin[] = "kUserDefault_IsFirstLogin";
    static constexpr char IsFirstGuest[] = "kUserDefault_IsFirstGuest";
    static constexpr char IsShowGuide[] = "kUserDefault_IsShowGuide";
    static constexpr char IsShowGuideDraw[] = "kUserDefault_IsShowGuideDraw";
    static constexpr char IsOneShowGuide[] = "kUserDefault_IsOneShowGuide";
    static constexpr char IsShowBtnStar[] = "kUserDefault_IsShowBtnStar";
    static constexpr char DayOfYear[] = "kUserDefault_DayOfYear";
    static constexpr char Allow4GDownload[] = "kUserDefault_Allow4GDownload";
    static constexpr char LevelLimit[] = "kUserDefault_LevelLimit";
    static constexpr char DownloadCheckByParent[] = "kUserDefault_DownloadCheckByParent";
    static constexpr char TimeLimit[] = "kUserDefault_TimeLimit";
    static constexpr char PostName[] = "kUserDefault_PostName";
    static constexpr char PostAddress[] = "kUserDefault_PostAddress";
    static constexpr char PassTeaching[] = "kUserDefault_PassTeaching";
    static constexpr char PassStartLearning[] = "kUserDefault_PassStartLearning";
    // `SpellPreferenceNames::ProtocolIndex` is written out as this text plus `_Spell`, the same
    // key that the Pinyin table derives from this field. If this text changes, the derived key
    // moves and the written one stays, and the two Pinyin names stop meaning one entry.
    static constexpr char ProtocolIndex[] = "kUserDefault_ProtocolIndex";
    static constexpr char SplashIndex[] = "kUserDefault_SplashIndex";
    static constexpr char BgAudioIndex[] = "kUserDefault_BgAudioIndex";
    static constexpr char EffectAudioIndex[] = "kUserDefault_EffectAudioIndex";
    static constexpr char FreeModeIndex[] = "kUserDefault_FreeModeIndex";
    static constexpr char NeedRealNameIndex[] = "kUserDefault_NeedRealNameIndex";
    static constexpr char ShareAppUrl[] = "kUserDefault_ShareAppUrl";
    static constexpr char ShareAppImage[] = "kUserDefault_ShareAppImage";
    static constexpr char ShareAppTitle[] = "kUserDefault_ShareAppTitle";
    static constexpr char ShareAppDescription[] = "kUserDefault_ShareAppDescription";

    // Clock and installation
    static constexpr char TimeSpan[] = "UserDefault_TimeSpan";
    static constexpr char IsChinaClient[] = "UserDefault_IsChinaClient";
    static constexpr char CompleteAdPromotion[] = "kUserDefault_CompleteAdPromotion";
    static constexpr char FirstInstallTime[] = "UserDefault_FirstInstallTime";
    static constexpr char AlreadyLaunchSchool[] = "UserDefault_AlreadyLaunchSchool";

    // From server settings and the app centre; channel reports; guide and video flags
    static constexpr char InviteUrl[] = "kUserSetting_InviteUrl";
    static constexpr char OtherLoginList[] = "kUserSetting_OtherLoginList";
    static constexpr char PushToken[] = "kUserSetting_PushToken";
    static constexpr char UmPushToken[] = "kUserSetting_UmPushToken";
    static constexpr char PennaroChineseId[] = "kUserSetting_PennaroChineseId";
    // Channel keys come in sets of three: `...SuccessSec`, `Is...Success` and `...RegisterSec`.
    // Some sets are split: this one's other two keys are further down, among those whose text
    // differs from the field's name, because they're stored in snake case. Look in both places
    // before changing a set.
    static constexpr char YuloRegisterSec[] = "kUserSetting_YuloRegisterSec";
    static constexpr char LustriRegisterSec[] = "kUserSetting_LustriRegisterSec";
    static constexpr char YuloOcpcRegisterSec[] = "kUserSetting_YuloOcpcRegisterSec";
    static constexpr char YuloOcpcSuccessSec[] = "kUserSetting_YuloOcpcSuccessSec";
    static constexpr char KestrinSuccessSec[] = "kUserSetting_KestrinSuccessSec";
    static constexpr char IsKestrinSuccess[] = "kUserSetting_IsKestrinSuccess";
    static constexpr char KestrinRegisterSec[] = "kUserSetting_KestrinRegisterSec";
    static constexpr char TamselSuccessSec[] = "kUserSetting_TamselSuccessSec";
    static constexpr char IsTamselSuccess[] = "kUserSetting_IsTamselSuccess";
    static constexpr char TamselRegisterSec[] = "kUserSetting_TamselRegisterSec";
    static constexpr char TirnPopSuccessSec[] = "kUserSetting_TirnPopSuccessSec";
    static constexpr char IsTirnPopSuccess[] = "kUserSetting_IsTirnPopSuccess";
    static constexpr char TirnPopRegisterSec[] = "kUserSetting_TirnPopRegisterSec";
    static constexpr char FerrowSuccessSec[] = "kUserSetting_FerrowSuccessSec";
    static constexpr char IsFerrowSuccess[] = "kUserSetting_IsFerrowSuccess";
    static constexpr char FerrowRegisterSec[] = "kUserSetting_FerrowRegisterSec";
    static constexpr char PalvoSuccessSec[] = "kUserSetting_PalvoSuccessSec";
    static constexpr char IsPalvoSuccess[] = "kUserSetting_IsPalvoSuccess";
    static constexpr char PalvoRegisterSec[] = "kUserSetting_PalvoRegisterSec";
    static constexpr char GuideUrl[] = "kUserSetting_GuideUrl";
    static constexpr char VipBannerLink[] = "kUserSetting_VipBannerLink";
    static constexpr char ActivityBgImage[] = "kUserSetting_ActivityBgImage";
    static constexpr char serviceUrl[] = "kUserSetting_serviceUrl";
    // Two families of ad keys have the same five endings, `v3Ad` here and `newAd` further down:
    // Enable, Link, MobileImage, PadImage and Active. They share no text, so code that moves from
    // one family to the other has to change all five, or it pairs one ad's image with the other's
    // link.
    static constexpr char v3AdEnable[] = "kUserSetting_v3AdEnable";
    static constexpr char v3AdLink[] = "kUserSetting_v3AdLink";
    static constexpr char v3AdMobileImage[] = "kUserSetting_v3AdMobileImage";
    static constexpr char v3AdPadImage[] = "kUserSetting_v3AdPadImage";
    static constexpr char mobilePosition[] = "kUserSetting_mobilePosition";
    static constexpr char padPosition[] = "kUserSetting_padPosition";
    static constexpr char adAlign[] = "kUserSetting_adAlign";
    static constexpr char adMobileBtnImage[] = "kUserSetting_adMobileBtnImage";
    static constexpr char adMobileBtnSize[] = "kUserSetting_adMobileBtnSize";
    static constexpr char adPadBtnImage[] = "kUserSetting_adPadBtnImage";
    static constexpr char adPadBtnSize[] = "kUserSetting_adPadBtnSize";
    static constexpr char v3AdActive[] = "kUserSetting_v3AdActive";
    static constexpr char enableActivityEntry[] = "kUserSetting_enableActivityEntry";
    static constexpr char activityMobileImage[] = "kUserSetting_activityMobileImage";
    static constexpr char activityPadImage[] = "kUserSetting_activityPadImage";
    static constexpr char activityUrl[] = "kUserSetting_activityUrl";
    static constexpr char activityAppid[] = "kUserSetting_activityAppid";
    static constexpr char activityPage[] = "kUserSetting_activityPage";
    static constexpr char tvlHtmlUrl[] = "kUserSetting_tvlHtmlUrl";
    static constexpr char tvlBtnStatus[] = "kUserSetting_tvlBtnStatus";
    static constexpr char tvlVer[] = "kUserSetting_tvlVer";
    static constexpr char tvlUpdateMessage[] = "kUserSetting_tvlUpdateMessage";
    static constexpr char tvlUpdateStatus[] = "kUserSetting_tvlUpdateStatus";
    static constexpr char PopularizeTime[] = "kUserSetting_PopularizeTime";
    static constexpr char DoMainApi[] = "kUserSetting_DoMainApi";
    static constexpr char ShowWelfareAnima[] = "kUserSetting_ShowWelfareAnima";
    static constexpr char ForceUpdate[] = "kUserSetting_ForceUpdate";
    static constexpr char EnableUpdate[] = "kUserSetting_EnableUpdate";
    static constexpr char UpdateMessage[] = "kUserSetting_UpdateMessage";
    static constexpr char TamDeeplink[] = "kUserSetting_TamDeeplink";
    static constexpr char IsShowMainVideo[] = "kUserSetting_IsShowMainVideo";
    static constexpr char IsShowFreeClass[] = "kUserSetting_IsShowFreeClass";
    static constexpr char NeedShowFreeClass[] = "kUserSetting_NeedShowFreeClass";
    static constexpr char NeedShowVideoClass[] = "kUserSetting_NeedShowVideoClass";
    static constexpr char NeedShowVideoOpenAppNum[] = "kUserSetting_NeedShowVideoOpenAppNum";
    static constexpr char ShowFreeBtn[] = "kUserSetting_ShowFreeBtn";
    static constexpr char guideVideoMobile[] = "kUserSetting_guideVideoMobile";
    static constexpr char guideVideoPad[] = "kUserSetting_guideVideoPad";
    // Five entries, one for each ending, kept in this table and not in the courses' own. The
    // bootstrap videos below use other endings, `Shizi`, `Pinyin`, `Siwei`, `Abc` and `Zhishi`, so
    // one list of endings can't serve both sets.
    static constexpr char TodayCenterAppStartChinese[] = "kUserSetting_TodayCenterAppStartChinese";
    static constexpr char TodayCenterAppStartEnglish[] = "kUserSetting_TodayCenterAppStartEnglish";
    static constexpr char TodayCenterAppStartMath[] = "kUserSetting_TodayCenterAppStartMath";
    static constexpr char TodayCenterAppStartKnow[] = "kUserSetting_TodayCenterAppStartKnow";
    static constexpr char TodayCenterAppStartSpell[] = "kUserSetting_TodayCenterAppStartSpell";
    static constexpr char GoldNumTemp[] = "kUserSetting_GoldNumTemp";
    static constexpr char GoldTypeTemp[] = "kUserSetting_GoldTypeTemp";
    static constexpr char GoldLevelId[] = "kUserSetting_GoldLevelId";
    static constexpr char FishBackScene[] = "kUserSetting_FishBackScene";
    static constexpr char IsLevelFirstSkip[] = "kUserSetting_IsLevelFirstSkip";
    static constexpr char IsLevelFirstSkipAbc[] = "kUserSetting_IsLevelFirstSkipAbc";
    static constexpr char IsLevelFirstSkipMath[] = "kUserSetting_IsLevelFirstSkipMath";
    static constexpr char IsKnowDataVideo[] = "kUserSetting_IsKnowDataVideo";
    // The bootstrap videos have three keys for each of five endings: `IsShow...Again`, `IsShow...`
    // and the one without `IsShow`. The ending alone tells the courses apart, since all fifteen
    // belong to this table: the Pinyin ones carry no `_Spell` and the `Abc` ones no `EN_`.
    static constexpr char IsShowBootstrapVideoAgainShizi[] = "kUserSetting_IsShowBootstrapVideoAgainShizi";
    static constexpr char IsShowBootstrapVideoShizi[] = "kUserSetting_IsShowBootstrapVideoShizi";
    static constexpr char BootstrapVideoShizi[] = "kUserSetting_BootstrapVideoShizi";
    static constexpr char IsShowBootstrapVideoAgainPinyin[] = "kUserSetting_IsShowBootstrapVideoAgainPinyin";
    static constexpr char IsShowBootstrapVideoPinyin[] = "kUserSetting_IsShowBootstrapVideoPinyin";
    static constexpr char BootstrapVideoPinyin[] = "kUserSetting_BootstrapVideoPinyin";
    static constexpr char IsShowBootstrapVideoAgainSiwei[] = "kUserSetting_IsShowBootstrapVideoAgainSiwei";
    static constexpr char IsShowBootstrapVideoSiwei[] = "kUserSetting_IsShowBootstrapVideoSiwei";
    static constexpr char BootstrapVideoSiwei[] = "kUserSetting_BootstrapVideoSiwei";
    static constexpr char IsShowBootstrapVideoAgainAbc[] = "kUserSetting_IsShowBootstrapVideoAgainAbc";
    static constexpr char IsShowBootstrapVideoAbc[] = "kUserSetting_IsShowBootstrapVideoAbc";
    static constexpr char BootstrapVideoAbc[] = "kUserSetting_BootstrapVideoAbc";
    static constexpr char IsShowBootstrapVideoAgainZhishi[] = "kUserSetting_IsShowBootstrapVideoAgainZhishi";
    static constexpr char IsShowBootstrapVideoZhishi[] = "kUserSetting_IsShowBootstrapVideoZhishi";
    static constexpr char BootstrapVideoZhishi[] = "kUserSetting_BootstrapVideoZhishi";
    static constexpr char IsFishTankShow[] = "kUserSetting_IsFishTankShow";
    static constexpr char IsTvlLogin[] = "kUserSetting_IsTvlLogin";
    static constexpr char TvlLoginData[] = "kUserSetting_TvlLoginData";
    static constexpr char ShowPopupImage[] = "kUserSetting_ShowPopupImage";
    static constexpr char PopupImag[] = "kUserSetting_PopupImag";
    static constexpr char PopupParams[] = "kUserSetting_PopupParams";
    static constexpr char IsChineseLesson1[] = "kUserSetting_IsChineseLesson1";
    static constexpr char ActivityH5UrlV2025[] = "kUserSetting_ActivityH5UrlV2025";
    static constexpr char ShowLinkUser[] = "kUserSetting_ShowLinkUser";
    static constexpr char AnotherMobile[] = "kUserSetting_AnotherMobile";
    static constexpr char AnotherSn[] = "kUserSetting_AnotherSn";
    static constexpr char ToolbarRecognizeOff[] = "kUserSetting_ToolbarRecognizeOff";
    static constexpr char ToolbarLessonOff[] = "kUserSetting_ToolbarLessonOff";
    static constexpr char ToolbarPractiseOff[] = "kUserSetting_ToolbarPractiseOff";
    static constexpr char ToolbarWriteOff[] = "kUserSetting_ToolbarWriteOff";

    // Keys without a prefix
    static constexpr char FirstOpenLevelList[] = "FirstOpenLevelList";
    // With no app-wide prefix, just the course mark keeps these apart between courses: Math stores
    // `Math_LevelGold_LevelId` and Pinyin `LevelGold_LevelId_Spell`.
    static constexpr char LevelGold_LevelId[] = "LevelGold_LevelId";
    static constexpr char LevelGold_TotalGold[] = "LevelGold_TotalGold";
    static constexpr char LevelGold_Gold[] = "LevelGold_Gold";
    static constexpr char MainNewScenePageIndex[] = "MainNewScenePageIndex";
    static constexpr char MainNewSceneMask[] = "MainNewSceneMask";

    // Keys whose text differs from the field's name
    static constexpr char PlayNewLevelDay[] = "UserDefaultKey_PlayNewLevelDay_";
    static constexpr char UserLoginMedal[] = "kUserDefaultsKey_LoginMedal";
    static constexpr char NewInviteShareImage[] = "kUserDefaultsKey_newInviteShareImage";
    // `_Game` is part of the text and comes before a course suffix: the Pinyin key is
    // `kUserDefaultsKey_CompleteTaskDay_Game_Spell`.
    static constexpr char CompleteTaskDay[] = "kUserDefaultsKey_CompleteTaskDay_Game";
    static constexpr char DownloadAllow4G[] = "kUserDefault_Download_Allow4G";
    static constexpr char IsMainFirstSkip[] = "kUserDefaultsKey_MainFirstSkip";
    static constexpr char LearnTodayCount[] = "kUserDefaultsKey_LearnToday";
    static constexpr char LearnTotalCount[] = "kUserDefaultsKey_LearnTotal";
    static constexpr char YuloSuccessSec[] = "kUserSetting_yulo_success_sec";
    static constexpr char IsYuloSuccess[] = "kUserSetting_is_yulo_success";
    static constexpr char LustriSuccessSec[] = "kUserSetting_lustri_success_sec";
    static constexpr char IsLustriSuccess[] = "kUserSetting_is_lustri_success";
    static constexpr char PexaSuccessSec[] = "kUserSetting_pexa_success_sec";
    static constexpr char IsPexaSuccess[] = "kUserSetting_is_pexa_success";
    static constexpr char PexaRegisterSec[] = "kUserSetting_pexaRegisterSec";
    // The stored text is `isYuloOcpcSsuccess`, with a small i and a double s. Devices hold the
    // value under exactly this text, so its spelling is part of the format.
    static constexpr char IsYuloOcpcSuccess[] = "kUserSetting_isYuloOcpcSsuccess";
    // This set is stored as `LustriFlow`, though the fields say `LustriOcpc`. A search of stored
    // data for `Ocpc` finds just the keys of the other Ocpc set.
    static constexpr char LustriOcpcSuccessSec[] = "kUserSetting_LustriFlowSuccessSec";
    static constexpr char IsLustriOcpcSuccess[] = "kUserSetting_IsLustriFlowSuccess";
    static constexpr char LustriOcpcRegisterSec[] = "kUserSetting_LustriFlowRegisterSec";
    // The 2 that ends these five texts is missing from the field names. It makes them different
    // entries from `kUserSetting_newAdEnable` and the like, which these fields don't reach.
    static constexpr char newAdEnable[] = "kUserSetting_newAdEnable2";
    static constexpr char newAdMobileImage[] = "kUserSetting_newAdMobileImage2";
    static constexpr char newAdPadImage[] = "kUserSetting_newAdPadImage2";
    static constexpr char newAdLink[] = "kUserSetting_newAdLink2";
    static constexpr char newAdActive[] = "kUserSetting_newAdActive2";
    static constexpr char EnableNewActivityEntry[] = "kUserSetting_enableNewActivityEntry";
    static constexpr char EnableStatsTrace[] = "kUserSetting_enableStatsTrace";
    static constexpr char IsCenterAppStart[] = "kUserSetting_CenterAppStart";
    static constexpr char SettingVer[] = "kUserSetting_Ver";

    // Not a key: 1 once the hub has greeted in this run.
    static inline int MainNewSayHi = 0;
};

// The other courses' keys are made from the literacy ones.
template <size_t N> struct KeyText {
    // The braces fill the array with zeros. `MakeKey` writes just the visible characters and
    // relies on this for the closing zero.
    std::array<char, N> text{};
    // The two conversions let a derived key stand where a `const char*` or a `std::string` is
    // expected. The pointer leads into this object and lives as long as it does; the tables'
    // fields are static, so theirs last for the whole run. The string conversion copies up to the
    // first zero, which leaves out any spare zero at the end.
    constexpr operator const char*() const { return text.data(); }
    operator std::string() const { return text.data(); }
};
// Joins prefix, key and suffix. Each array size counts its own closing zero, three in all where
// one is needed, hence the minus 2. `EN_` (4), `kUserDefaultsKey_UserId` (24) and an empty suffix
// (1) give 27 places; with the `k` dropped, 25 are used and two zeros remain. `dropLeadingK` is an
// ordinary argument, so the return type can't depend on it and the spare place stays.
template <size_t P, size_t K, size_t S>
constexpr KeyText<P + K + S - 2> MakeKey(const char (&prefix)[P], const char (&key)[K], const char (&suffix)[S], bool dropLeadingK) {
    KeyText<P + K + S - 2> result;
    // `at` runs on through the three loops, so their order is the order of the parts. It ends at P
    // + K + S - 3 at most, the index of the last place, which stays zero.
    size_t at = 0;
    // `i + 1 < P` leaves out the part's closing zero, which would end the key in the middle if
    // copied. An empty part has size 1, so its loop doesn't run.
    for (size_t i = 0; i + 1 < P; ++i) result.text[at++] = prefix[i];
    // `&&` binds before `?:`, so copying starts at 1 only if dropping is asked for and the text
    // begins with `k`. `UserDefaultKey_InRest` begins with `U` and is copied whole even with the
    // flag set.
    for (size_t i = dropLeadingK && key[0] == 'k' ? 1 : 0; i + 1 < K; ++i) result.text[at++] = key[i];
    for (size_t i = 0; i + 1 < S; ++i) result.text[at++] = suffix[i];
    return result;
}
// Each of these macros uses `name` twice, for the new field and for the literacy field it's made
// from, so a name that `UserDefaultKey` lacks doesn't compile. The semicolon is inside, which is
// why the lists below have none. This macro keeps the `k`: `Gold` becomes
// `kUserDefaultsKey_Gold_Spell`.
#define SPELL_KEY(name) static constexpr auto name = MakeKey("", UserDefaultKey::name, "_Spell", false);
// Drops the `k`, so `Gold` becomes `EN_UserDefaultsKey_Gold`. The flag is part of the stored
// format just as the prefix is: with false the key would be `EN_kUserDefaultsKey_Gold`, and values
// already saved wouldn't be found.
#define ENGLISH_KEY(name) static constexpr auto name = MakeKey("EN_", UserDefaultKey::name, "", true);
// Math follows the English rule, but the knowledge macro below keeps the `k` after its prefix:
// `UserId` gives `Math_UserDefaultsKey_UserId` here and `KL_kUserDefaultsKey_UserId` there.
#define MATH_KEY(name) static constexpr auto name = MakeKey("Math_", UserDefaultKey::name, "", true);
#define KNOWLEDGE_KEY(name) static constexpr auto name = MakeKey("KL_", UserDefaultKey::name, "", false);

// `X` stands for the macro of the table that follows. It's undefined after each table because the
// next one defines it with another body.
#define X SPELL_KEY
// Keys of the Pinyin course, marked at the end. Nothing is inherited from the literacy table: a
// field that isn't listed doesn't exist here, and code that falls back on `UserDefaultKey` shares
// the literacy course's value.
struct UserDefaultKeySpell {
    // The order of the list has no effect, since no field depends on another. The literacy text,
    // not the field name, decides the result: `PlayNewLevelDay` ends in an underscore there, so
    // the key here has two in a row, `UserDefaultKey_PlayNewLevelDay__Spell`.
    X(TimeSpan) X(LoginType) X(Enable4GBgDownload) X(GPS_Latitude) X(GPS_Longitude) X(LaunchTime) X(LastPlayDay)
    X(TotalPlayTime) X(InRest) X(BeginRestTime) X(PlayNewLevelDay) X(RestMinute) X(UserId) X(Mobile) X(UserToken)
    X(Nickname) X(Avatar) X(Guest) X(Gender) X(Age) X(FirstLogin) X(NicknameAudio) X(InviteShareImage) X(AllowGuest)
    X(Gold) X(CompleteTaskDay) X(ServiceEmail) X(ServiceWechat) X(OpenVideo) X(EnableInvite) X(Credit_Game)
    X(Credit_Achievement) X(FirstInstallTime) X(AlreadyLaunchSchool) X(DownloadAllow4G) X(IsShowGuide)
    X(IsShowBtnStar) X(DayOfYear) X(Allow4GDownload) X(LevelLimit) X(DownloadCheckByParent) X(TimeLimit) X(PostName)
    X(PostAddress) X(PassTeaching) X(PassStartLearning) X(ProtocolIndex) X(BgAudioIndex) X(EffectAudioIndex)
    X(FreeModeIndex) X(NeedRealNameIndex) X(FirstOpenLevelList) X(LevelGold_LevelId) X(LevelGold_TotalGold)
    X(LevelGold_Gold) X(InviteUrl) X(YuloSuccessSec) X(IsYuloSuccess) X(ActivityBgImage) X(IsChinaClient)
    static constexpr char Auditing[] = "UserDefault_Auditing_Spell";
    // The share keys and `Auditing` are written out because their texts don't follow from the
    // literacy ones: the macro would give `kUserDefault_ShareAppUrl_Spell`. Moving them into the
    // list would compile, but devices would lose the values.
    static constexpr char ShareAppUrl[] = "UserDefault_ShareUrl_Spell";
    static constexpr char ShareAppImage[] = "UserDefault_ShareImage_Spell";
    static constexpr char ShareAppTitle[] = "UserDefault_ShareTitle_Spell";
    static constexpr char ShareAppDescription[] = "UserDefault_ShareDescription_Spell";
    static constexpr char ParentGuideUrl[] = "kUserSetting_Parent_Guide_Url_Spell";
};
#undef X

#define X ENGLISH_KEY
// Keys of the English course, marked at the front. As in the Pinyin table, the listed fields are
// `KeyText` objects and the written ones plain arrays. Both serve as a `const char*`, but a
// function that takes an array reference, such as `MakeKey`, accepts just the arrays.
struct EnglishUserDefaultKey {
    X(TimeSpan) X(LoginType) X(Enable4GBgDownload) X(GPS_Latitude) X(GPS_Longitude) X(LaunchTime) X(LastPlayDay)
    X(TotalPlayTime) X(InRest) X(BeginRestTime) X(PlayNewLevelDay) X(RestMinute) X(UserId) X(Mobile) X(UserToken)
    X(Nickname) X(Avatar) X(Guest) X(Gender) X(Age) X(FirstLogin) X(NicknameAudio) X(InviteShareImage) X(Gold)
    X(CompleteTaskDay) X(Auditing) X(ServiceEmail) X(ServiceWechat) X(OpenVideo) X(EnableInvite) X(Credit_Game)
    X(Credit_Achievement) X(FirstInstallTime) X(AlreadyLaunchSchool) X(DownloadAllow4G) X(IsFirstLogin)
    X(IsShowGuide) X(DayOfYear) X(Allow4GDownload) X(LevelLimit) X(DownloadCheckByParent) X(TimeLimit) X(PostName)
    X(PostAddress) X(PassTeaching) X(PassStartLearning) X(ProtocolIndex) X(BgAudioIndex) X(EffectAudioIndex)
    X(FreeModeIndex) X(NeedRealNameIndex) X(FirstOpenLevelList) X(ShareAppUrl) X(ShareAppImage) X(ShareAppTitle)
    X(ShareAppDescription) X(LevelGold_LevelId) X(LevelGold_TotalGold) X(LevelGold_Gold) X(AllowGuest) X(InviteUrl) X(VipBannerLink)
    X(ActivityBgImage) X(IsChinaClient)
    static constexpr char EnNickName[] = "EN_UserDefaultsKey_EnNickname";  // a key of its own, apart from the nickname's
    // The credit keys from here on are written with the same start, `EN_UserDefault_Credit_`, that
    // the macro gives `Credit_Game` and `Credit_Achievement`. The literacy table has just those
    // two, so the rest can't be derived.
    static constexpr char Credit_Book_Read[] = "EN_UserDefault_Credit_Book_Read";
    static constexpr char Credit_Book_Follow_Read[] = "EN_UserDefault_Credit_Book_Follow_Read";
    static constexpr char Credit_Children_Song[] = "EN_UserDefault_Credit_Children_Song";
    static constexpr char Credit_Spell[] = "EN_UserDefault_Credit_Spell";
    static constexpr char Credit_Word_Card[] = "EN_UserDefault_Credit_Word_Card";
    // The macro would turn the literacy `activityUrl` into `EN_UserSetting_activityUrl`, which is
    // another entry.
    static constexpr char ActivityUrl[] = "EN_UserDefault_Activity_Url";
    static constexpr char KestrinAuditing[] = "EN_UserDefault_kestrin_auditing";
    static constexpr char kestrinAuditingVer[] = "EN_UserDefault_kestrin_auditing_ver";
    static constexpr char IsShowGuide2[] = "EN_UserDefault_IsShowGuide2";
    static constexpr char IsFirstUpdateInfo[] = "EN_UserDefault_IsFirstUpdateInfo";
    static constexpr char IsFirstShowUI[] = "EN_UserDefault_IsFirstShowUI";
    static constexpr char IsFirstShowFish[] = "EN_UserDefault_IsFirstShowFish";
    static constexpr char BabyName[] = "EN_UserDefault_BabyName";
    static constexpr char BabySex[] = "EN_UserDefault_BabySex";
    static constexpr char LanguageType[] = "EN_UserDefault_LanguageType";
    static constexpr char SkeletonDailyType[] = "EN_UserDefault_DailyType";
    static constexpr char LevelSecondGuide[] = "EN_UserDefault_LevelSecondGuide";
    static constexpr char LastClickLessionId[] = "EN_LastClickLessionId";
    static constexpr char CurDate[] = "EN_CurDate";
};
#undef X

#define X MATH_KEY
// Keys of the Math course, the one course table with no text of its own: each key follows its
// literacy text, and a change there reaches it without any edit here.
struct MathUserDefaultKey {
    X(TimeSpan) X(LoginType) X(Enable4GBgDownload) X(GPS_Latitude) X(GPS_Longitude) X(LaunchTime) X(LastPlayDay)
    X(TotalPlayTime) X(InRest) X(BeginRestTime) X(PlayNewLevelDay) X(RestMinute) X(UserId) X(Mobile) X(UserToken)
    X(Nickname) X(Avatar) X(Guest) X(Gender) X(Age) X(FirstLogin) X(NicknameAudio) X(InviteShareImage)
    X(NewInviteShareImage) X(Gold) X(CompleteTaskDay) X(Auditing) X(ServiceEmail) X(ServiceWechat) X(OpenVideo)
    X(EnableInvite) X(AllowGuest) X(Credit_Game) X(Credit_Achievement) X(FirstInstallTime) X(AlreadyLaunchSchool)
    X(DownloadAllow4G) X(IsShowGuide) X(DayOfYear) X(Allow4GDownload) X(LevelLimit) X(DownloadCheckByParent)
    X(TimeLimit) X(PostName) X(PostAddress) X(PassTeaching) X(PassStartLearning) X(ProtocolIndex) X(BgAudioIndex)
    X(EffectAudioIndex) X(FreeModeIndex) X(NeedRealNameIndex) X(FirstOpenLevelList) X(ShareAppUrl) X(ShareAppImage)
    X(ShareAppTitle) X(ShareAppDescription) X(LevelGold_LevelId) X(LevelGold_TotalGold) X(LevelGold_Gold)
    X(InviteUrl) X(YuloSuccessSec) X(IsYuloSuccess) X(YuloRegisterSec) X(PexaSuccessSec) X(IsPexaSuccess)
    X(PexaRegisterSec) X(KestrinSuccessSec) X(IsKestrinSuccess) X(KestrinRegisterSec) X(TamselSuccessSec)
    X(IsTamselSuccess) X(TamselRegisterSec) X(FerrowSuccessSec) X(IsFerrowSuccess) X(FerrowRegisterSec) X(VipBannerLink) X(ActivityBgImage) X(IsChinaClient)
};
#undef X

#define X KNOWLEDGE_KEY
// Keys of the knowledge course, the shortest of these tables: it has no clock, rest-time, gold or
// share keys. It's the one course table that derives `IsTooManyDeviceLogin`. `NewUser` has no
// literacy field, so it's written by hand in the macro's form, with the `k` kept after `KL_`.
struct KnowledgeUserDefaultKey {
    X(UserId) X(Mobile) X(UserToken) X(Nickname) X(Avatar) X(Guest) X(Gender) X(IsTooManyDeviceLogin)
    X(Allow4GDownload) X(LevelLimit) X(DownloadCheckByParent) X(TimeLimit) X(PostName) X(PostAddress)
    X(PassTeaching) X(PassStartLearning) X(BgAudioIndex) X(EffectAudioIndex) X(FreeModeIndex) X(NeedRealNameIndex)
    static constexpr char NewUser[] = "KL_kUserDefaultsKey_NewUser";
};
#undef X

// More keys of the Pinyin course, which aren't made from the literacy ones. `AppConstSpell` inherits them.
struct SpellPreferenceNames {
    // Here `UserDefault_` belongs to the field name as well, and the text adds `_Spell` to it. The
    // last five fields, from `UserDefault_TimeSpan` on, depart from that pattern.
    static constexpr char UserDefault_GotoGrade[] = "UserDefault_GotoGrade_Spell";
    static constexpr char UserDefault_IsGrade[] = "UserDefault_IsGrade_Spell";
    static constexpr char UserDefault_SplashAdImage[] = "UserDefault_SplashAdImage_Spell";
    static constexpr char UserDefault_SplashAdLink[] = "UserDefault_SplashAdLink_Spell";
    static constexpr char UserDefault_PubKey[] = "UserDefault_PubKey_Spell";
    static constexpr char UserDefault_GuideStatus[] = "UserDefault_GuideStatus_Spell";
    static constexpr char UserDefault_FirstFinishLevel1[] = "UserDefault_FirstFinishLevel1_Spell";
    static constexpr char UserDefault_IndicateRead[] = "UserDefault_IndicateRead_Spell";
    static constexpr char UserDefault_IndicateSpell[] = "UserDefault_IndicateSpell_Spell";
    static constexpr char UserDefault_IndicateExam[] = "UserDefault_IndicateExam_Spell";
    static constexpr char UserDefault_PushToken[] = "UserDefault_PushToken_Spell";
    static constexpr char UserDefault_IsShowGuestLoginTips[] = "UserDefault_IsShowGuestLoginTips_Spell";
    static constexpr char UserDefault_StatActiveUserDay[] = "UserDefault_StatActiveUserDay_Spell";
    // The same text as `UserDefaultKeySpell::FirstInstallTime`, which is made from
    // `UserDefault_FirstInstallTime` and `_Spell`. Both names reach one entry, so a write through
    // one is seen through the other, and both must keep the same kind of value.
    static constexpr char UserDefault_FirstInstallTime[] = "UserDefault_FirstInstallTime_Spell";
    // The token and the user ID here aren't those of `UserDefaultKeySpell`, whose keys begin with
    // `kUserDefaultsKey_`. A value saved under one name isn't found under the other.
    static constexpr char UserDefault_UserToken[] = "UserDefault_UserToken_Spell";
    static constexpr char UserDefault_UserId[] = "UserDefault_UserId_Spell";
    static constexpr char UserDefault_ClickAnnounceDay[] = "UserDefault_ClickAnnounceDay_Spell";
    static constexpr char UserDefault_SettingLevelLimit[] = "UserDefault_SettingLevelLimit_Spell";
    static constexpr char UserDefault_Setting4GAlert[] = "UserDefault_Setting4GAlert_Spell";
    static constexpr char UserDefault_Setting4GBgDownload[] = "UserDefault_Setting4GBgDownload_Spell";
    static constexpr char UserDefault_SettingPlayBgAudio[] = "UserDefault_SettingPlayBgAudio_Spell";
    static constexpr char UserDefault_MainSceneAdEnable[] = "UserDefault_MainSceneAdEnable_Spell";
    static constexpr char UserDefault_MainSceneAdLink[] = "UserDefault_MainSceneAdLink_Spell";
    static constexpr char UserDefault_MainSceneAdImage[] = "UserDefault_MainSceneAdImage_Spell";
    static constexpr char UserDefault_GPS_Latitude[] = "UserDefault_GPS_Latitude_Spell";
    static constexpr char UserDefault_GPS_Longitude[] = "UserDefault_GPS_Longitude_Spell";
    static constexpr char UserDefault_FirstLoginInDay[] = "UserDefault_FirstLoginInDay_Spell";
    static constexpr char UserDefault_ShowFirstTipsDay[] = "UserDefault_ShowFirstTipsDay_Spell";
    static constexpr char UserDefault_StoreVersion[] = "UserDefault_StoreVersion_Spell";
    static constexpr char UserDefault_ScanToken[] = "UserDefault_ScanToken_Spell";
    static constexpr char UserDefault_ClickMainGift[] = "UserDefault_ClickMainGift_Spell";
    static constexpr char UserDefault_GiftImage[] = "UserDefault_GiftImage_Spell";
    static constexpr char UserDefault_EnableGift[] = "UserDefault_EnableGift_Spell";
    static constexpr char UserDefault_MiniProgramId[] = "UserDefault_MiniProgramId_Spell";
    static constexpr char UserDefault_MiniProgramPath[] = "UserDefault_MiniProgramPath_Spell";
    static constexpr char UserDefault_In_App_Icon[] = "UserDefault_In_App_Icon_Spell";
    static constexpr char UserDefault_In_App_Url[] = "UserDefault_In_App_Url_Spell";
    static constexpr char UserDefault_In_App_Title[] = "UserDefault_In_App_Title_Spell";
    static constexpr char UserDefault_HomeWebUrl[] = "UserDefault_HomeWebUrl_Spell";
    static constexpr char UserDefault_HomeWebPic[] = "UserDefault_HomeWebPic_Spell";
    static constexpr char UserDefault_LoginType[] = "UserDefault_LoginType_Spell";
    static constexpr char UserDefault_Private[] = "UserDefault_Private_Spell";
    static constexpr char UserDefault_RealVerify[] = "UserDefault_RealVerify_Spell";
    static constexpr char UserDefault_Background_Download[] = "UserDefault_Background_Download_Spell";
    // Without `_Spell` this is the literacy key itself, the text of `UserDefaultKey::TimeSpan`, so
    // a write through it changes what the literacy course reads. `UserDefaultKeySpell::TimeSpan`
    // is a separate entry, `UserDefault_TimeSpan_Spell`.
    static constexpr char UserDefault_TimeSpan[] = "UserDefault_TimeSpan";
    // The underscore at the end is part of the text, and no `_Spell` follows it.
    static constexpr char UserDefault_Time_Course_Click[] = "UserDefault_Time_Course_Click_";
    static constexpr char UserDefault_SendNotifyMessage[] = "kUserDefault_SendNotifyMessage_Spell";
    static constexpr char ProtocolIndex[] = "kUserDefault_ProtocolIndex_Spell";
    static constexpr char ProtocolIndexLogin[] = "kUserDefault_ProtocolIndex_Login_Spell";
};
