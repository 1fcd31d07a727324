/*
 * Fills the static constants of the courses from the deployment settings. The strings set here are
 * empty until LoadAppConstants has run, so code that copies a host earlier keeps an empty one.
 */
#include "base/app_const.h"

#include "base/channels.h"
#include "base/deployment.h"
#include "engine/prelude.h"

// The constants that code modules can read.
SC_STATIC(AppConst, ApiHost, CommonHost, AppId, CommonSecret, LevelModuleName, BookModuleName, PaintModuleName, FishModuleName,
          NatureTalkModuleName, SongModuleName, SingleModuleName, ThemeModuleName, ExamModuleName, ExamListModuleName,
          SceneCategoryModuleName, GenericModuleName, LessonVideoName, RecognizeSceneName, StudySceneName, WriteSceneName, PractiseSceneName,
          GameSceneName, InBundleLevel, Chineseppy, ChineseitemId, Chineserank, ChineseRadicalName, ChineseBiHuaName,
          ChinesePianPangBaoName, ChineseLiziBaoName, ChineseLiziName, FileProtocol, FileProtocolAndroid, NoNetworkAlertMsg, TestMobile,
          Channel_KestRin_Actived, Channel_CorVent_Actived, Channel_Robot_Actived)

void LoadAppConstants() {
    // Each course's struct declares an ApiHost of its own, so setting one leaves the others
    // untouched.
    AppConst::ApiHost = Deployment("host.chinese");
    AppConst::CommonHost = Deployment("host.centre");
    AppConst::AliyunApiHost = Deployment("page.domains");
    AppConst::ChinesLoadUrl = Deployment("page.store");
    AppConst::CommonSecret = Deployment("secret.centre");
    AppConst::TestMobile = Deployment("test.mobile");
    // One setting fills two separate strings; a later change to one of them wouldn't reach the
    // other.
    EnglishAppConst::ApiHost = AppConstSpell::ApiEnglishHost = Deployment("host.english");
    MathAppConst::ApiHost = Deployment("host.math");
    MathAppConst::ChinesXinxiUrl = Deployment("page.collected");
    MathAppConst::ChinesSdkiUrl = Deployment("page.sdks");
    KnowledgeAppConst::ApiHost = Deployment("host.knowledge");
    AppConstSpell::ApiHost = Deployment("host.pinyin");
    // Found by way of a channel, not named as a setting here: the channel is looked up by its tag,
    // then its key is taken from the Spell column.
    AppConstSpell::ChannelTag_Android = SigningKey(ChannelByTag(""), ChannelColumn::Spell);
}
