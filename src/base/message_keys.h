#pragma once
#include <string>

// `Messenger` keys that several classes share. Listeners for "Main_…" survive the clean-up when a lesson is left; all
// others must register again.

struct MsgConst {
    static constexpr char SetPortrait[] = "Main_SetPortrait";
    static constexpr char LoadAssemblyComplete[] = "Main_LoadAssemblyComplete";          // text
    static constexpr char LoadAssemblyFail[] = "Main_LoadAssemblyFail";                  // text, text
    static constexpr char LoadAssetBundleComplete[] = "Main_LoadAssetBundleComplete";    // text: path
    static constexpr char LoadAssetBundleFail[] = "Main_LoadAssetBundleFail";            // text: path
    static constexpr char LoadSceneBundleComplete[] = "Main_LoadSceneBundleComplete";    // text: path
    static constexpr char LoadSceneBundleFail[] = "Main_LoadSceneBundleFail";            // text: path
    static constexpr char LoadSkeletonDataComplete[] = "Main_LoadSkeletonDataComplete";
    static constexpr char LoadSceneComplete[] = "Main_LoadAllResourceComplete";          // the transition may hide
    static constexpr char FinishShowTransition[] = "Main_FinishShowTransition";
    static constexpr char StopLevelQueue[] = "Main_StopLevelQueue";
    static constexpr char ReloadDownload[] = "Main_ReloadDownload";                      // text, int
    static constexpr char LearningTimeChanged[] = "Main_LearningTimeChanged";
    static constexpr char PauseVideo[] = "Main_PauseVideo";
    static constexpr char ResetVideo[] = "Main_ResetVideo";
    static constexpr char UpdateGold[] = "Main_UpdateGold";                              // int
    static constexpr char DownloadThemeComplete[] = "Main_DownloadThemeComplete";
    static constexpr char MianThemeIsDone[] = "Main_ThemeIsDone";
    static constexpr char UpdatePrivacyStatus[] = "Main_UpdatePrivacyStatus";            // bool
    static constexpr char ShowingLevelOver[] = "Main_ShowingLevelOver";
    static constexpr char CloseParentalgateUI[] = "CloseParentalgateUI";
    static constexpr char ConsentToPrivacy[] = "ConsentToPrivacy";                       // a parent has ticked the box
    static constexpr char MathLearningTimeChanged[] = "Math_Main_LearningTimeChanged";
    static constexpr char EnglishLearningTimeChanged[] = "English_Main_LearningTimeChanged";
    static constexpr char KnowLearningTimeChanged[] = "Know_Main_LearningTimeChanged";
};

// The shared loaders use the shared keys in the Pinyin course too.
struct MsgConstSpell {
    static constexpr char SetPortrait[] = "Main_SetPortrait_Spell";                      // int: avatar
    static constexpr auto& LoadAssemblyComplete = MsgConst::LoadAssemblyComplete;
    static constexpr auto& LoadAssemblyFail = MsgConst::LoadAssemblyFail;
    static constexpr auto& LoadAssetBundleComplete = MsgConst::LoadAssetBundleComplete;
    static constexpr auto& LoadAssetBundleFail = MsgConst::LoadAssetBundleFail;
    static constexpr auto& LoadSceneBundleComplete = MsgConst::LoadSceneBundleComplete;
    static constexpr auto& LoadSceneBundleFail = MsgConst::LoadSceneBundleFail;
    static constexpr char LoadSkeletonDataComplete[] = "Main_LoadSkeletonDataComplete_Spell";
    static constexpr char LoadAllResourceComplete[] = "Main_LoadAllResourceComplete_Spell";
    static constexpr char FinishShowTransition[] = "Main_FinishShowTransition_Spell";    // text: who it is for
    static constexpr char StopLevelQueue[] = "Main_StopLevelQueue_Spell";
    static constexpr char ReloadDownload[] = "Main_ReloadDownload_Spell";                // text, int
    static constexpr char RestTimeLimitChange[] = "Rest_Time_Limit_Change_Spell";
    static constexpr char PlayBgAudioChange[] = "Main_Play_Bg_Audio_Change_Spell";
};

// The result of a step or queue item: nothing, or why it failed, in words for people.
struct MsgEventArgs {
    std::string Msg;
};
using MsgEventArgsPinYin = MsgEventArgs;
