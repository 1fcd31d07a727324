/*
 * Turns the server's list of Pinyin levels into records, looks them up by number and refreshes
 * them through the cache service, with a built-in record standing in for level 1.
 */
#include "courses/pinyin/level_list.h"

#include "base/app_const.h"
#include "base/deployment.h"
#include "base/json_data_converter.h"
#include "engine/system/device.h"

SC_RECORD(LevelInfoPinYin, LevelId, LevelName, PreviewImage1, PreviewTitle1, PreviewImage2, PreviewTitle2, PreviewImage3, PreviewTitle3, PinyinImage)

void LevelInfoPinYin::JsonMap(const Json& reply) {
    LevelId = JsonDataConverter::GetInt(reply, "scene_id");
    // Pairs each text field with its key in the reply, so a new text needs a line here as well as
    // a field in the struct.
    constexpr std::pair<std::string LevelInfoPinYin::*, const char*> kTexts[] = {
        {&LevelInfoPinYin::LevelName, "name"},
        {&LevelInfoPinYin::PreviewImage1, "preview_image1"}, {&LevelInfoPinYin::PreviewTitle1, "preview_title1"},
        {&LevelInfoPinYin::PreviewImage2, "preview_image2"}, {&LevelInfoPinYin::PreviewTitle2, "preview_title2"},
        {&LevelInfoPinYin::PreviewImage3, "preview_image3"}, {&LevelInfoPinYin::PreviewTitle3, "preview_title3"},
        {&LevelInfoPinYin::PinyinImage, "pinyin_image"},
    };
    for (auto& [field, key] : kTexts) this->*field = JsonDataConverter::GetString(reply, key);
}

LevelListService::Item LevelListService::GetInfo(int levelId) {
    auto known = ListService::GetInfo(levelId);
    // A listed level 1 wins over the built-in one, which is made afresh on each call that needs
    // it. Other unknown levels give null.
    if (known || levelId != 1) return known;
    auto picture = [](const char* name) { return Deployment("host.packs") + "scene/level1-" + name + ".png"; };
    // The values follow the order of the struct's fields, picture before title, so reordering the
    // fields would mix them up.
    return std::make_shared<LevelInfoPinYin>(LevelInfoPinYin{1, "拯救公主", picture("preview1"), "奥尔特国", picture("preview2"), "寻找城堡",
                                                             picture("preview3"), "魔法房门", picture("pinyin")});
}

Task<Result<>> LevelListService::Request(bool always) {
    auto path = "v1/scene?platform=android&framework_ver=" + Device::Get().appVersion;
    // An empty list counts as handled without reaching SetList, so the known levels stay.
    return CacheTimeService::Of(AppType::Spell).Refresh<LevelInfoPinYin>(Stamp::Scene, path, !GetList().empty() && !always,
                                                                        [this](auto& list) { return list.empty() || SetList(list); });
}
