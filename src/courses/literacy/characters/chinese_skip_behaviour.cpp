/*
 * Runs the screen on which characters are put on the skip list or taken off it. A tap changes the
 * list in ChineseSkipService and redraws that cell alone. OnStart notes the list's version, and
 * OnClickBack compares it to decide whether the list has to be saved.
 */
#include "courses/literacy/characters/chinese_skip_behaviour.h"

#include "base/application_util.h"
#include "engine/scene/template.h"
#include "progress/characters/chinese_dictionary_service.h"
#include "progress/characters/chinese_skip_service.h"
#include "progress/stats/stats_service.h"
#include "shell/audio_helper.h"
#include "shell/package_scene_helper.h"

SC_CLASS(ChineseSkipBehaviour, CharacterScreen, btnPlacement, OnClickPlacement, OnClickBack)

void ChineseSkipBehaviour::OnStart() {
    if (!std::exchange(IS_READER, true)) AudioHelper::PlayAudio(audioDub, "Chinese/skip_title");
    listWhenOpened = ChineseSkipService::getInstance().Version();
    ShowPlacementButton();
    OpenAtStudied(ChineseDictionaryService::getInstance().GetChineseDataListByType(ChineseDictionaryService::All));
    StatsService::Instance().ModuleClick(StatsService::ModuleType::Dictionary);
}

void ChineseSkipBehaviour::ShowPlacementButton() { btnPlacement->SetActive(ChineseSkipService::getInstance().GetListForInt().empty()); }
void ChineseSkipBehaviour::OnClickPlacement() { Spawn("Prefabs/MainFirstSkip/FirstSkip"); }

void ChineseSkipBehaviour::Tapped(ChineseDictionaryItem& item) {
    ChineseSkipService::getInstance().Toggle(item.dictData.wordId);
    // The record itself hasn't changed, but IconOf asks the skip service again and so finds the
    // new state.
    item.SetItemData(item.dictData, look);
    ShowPlacementButton();
}

void ChineseSkipBehaviour::OnClickBack() {
    auto& skipped = ChineseSkipService::getInstance();
    // An unchanged version means that nothing was edited, and the save is left out.
    if (skipped.Version() != listWhenOpened) skipped.SaveSkipWordList(skipped.GetList());
    IS_READER = false;
    // The dictionary sets skipSceneType to 1 before it opens this screen, and then the way back
    // leads there.
    if (ApplicationUtil::skipSceneType == 0) PackageSceneHelper::LoadSettingScene();
    else PackageSceneHelper::LoadChineseDictionaryScene();
}
