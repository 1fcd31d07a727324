/*
 * Describes which kinds of content each course keeps on the device, and how they are listed and
 * deleted. An entry of the table in All joins functions that return catalogues with a function
 * that returns items, so the singletons are fetched only on use. Of picks the entries of a course,
 * Rows turns their items into titled rows, and StorageTab::Delete empties the catalogues.
 * AskToDelete confirms first; then the settings host runs the task that goes through the tabs one
 * by one, shows the result and calls `done`.
 */
#include "settings/storage/storage_tab.h"

#include "content/level_catalogues.h"
#include "content/module_catalogues.h"
#include "content/spell_catalogue.h"
#include "courses/books/english/english_books.h"
#include "courses/english/cards/english_paint_list_ui.h"
#include "courses/english/main/english_lessons.h"
#include "courses/english/songs/song_list_ui.h"
#include "courses/fish/fish_module.h"
#include "courses/level/level_scene_helper.h"
#include "courses/math/tests/exam_list_ui.h"
#include "courses/pinyin/level_list.h"
#include "progress/exam_lists.h"
#include "progress/level_lists.h"
#include "settings/panels.h"

namespace {

constexpr auto L = AppType::Chinese, P = AppType::Spell, E = AppType::English, M = AppType::Math;
constexpr char kLessons[] = "课程", kTests[] = "测试", kTank[] = "鱼缸";

template <class Catalogue> PackFolders& In() { return Catalogue::getInstance(); }

using Items = std::vector<StorageTab::Item>;
// `name` is a pointer to a member, so one template serves lists whose entries call their title
// field differently.
template <class List, auto name> Items From() {
    Items items;
    for (auto& entry : List::getInstance().GetList()) items.push_back({entry->Key(), (*entry).*name});
    return items;
}

Items Characters() {
    auto levels = From<LevelListInfoService, &LevelListInfo::name>();
    // Exams are dropped here, so that this list holds only lessons.
    std::erase_if(levels, [](auto& level) { return LevelListInfoService::IsExam(level.id); });
    return levels;
}

Items TestsOfCharacters() {
    Items items;
    for (auto& test : ExamListService::getInstance().GetList())
        if (!LevelSceneHelper::IsBuiltIn(test->SceneId)) items.push_back({test->LevelId, test->Name});
    return items;
}

Items EnglishLessons() {
    Items items;
    // The id is the position counted from 1, so reordering kEnglishLessons would give lessons the
    // ids of others.
    for (auto& lesson : kEnglishLessons) items.push_back({int(items.size()) + 1, std::string(lesson.letters) + " " + lesson.title});
    return items;
}

Items WordCards() {
    constexpr int kCategories[] = {2, 1, 3, 4, 6};  // in the order of the cards' own screen
    Items items;
    // Going through the categories outside and the cards inside groups the cards by category and
    // keeps the list's order within each. Cards of a category not named above are left out.
    for (int category : kCategories)
        for (auto& card : PaintListService::getInstance().GetList())
            if (card->CategoryId == category) items.push_back({card->ItemId, card->PaintName});
    return items;
}

Items Talks() {
    Items items;
    // The empty name makes Rows show the numbered title alone.
    for (auto& pack : EnglishNatureTalkResService::getInstance().GetList()) items.push_back({pack->LevelId, ""});
    return items;
}

Items PinyinLevels() {
    constexpr int kLevels = 20;
    Items items;
    for (int level = 1; level <= kLevels; ++level) {
        auto info = LevelListService::getInstance().GetInfo(level);
        // A level without info still gets its row, with just a number.
        items.push_back({level, info ? info->LevelName : ""});
    }
    return items;
}

Items FishTank() { return {{FishModule::FishModuleId, kTank}}; }

// Deletes what the game stores outside its pack. All courses share one tank.
void ForgetTank() {
    auto folder = PathHelper::GetSaveDirectory(CourseOf(L)), config = PathHelper::GetConfigPath(CourseOf(L));
    // Each of the six files is deleted in two places, directly in the config folder and in its
    // modules folder. Results are ignored.
    for (auto* name : {"FishRes", "TankRes", "decorateRes", "FishBackpack", "DecorateBackpack", "FishBowlBackpack"})
        for (auto& place : {config, config + FileFence::kModulesFolder + "/"}) (void)DeleteTree(place + name + ".txt");
    for (auto* name : {"Fish", "Decorate", "Tank"}) (void)DeleteTree(folder + name);
}

// "一百零一". Numbers above 300 are written in digits.
std::string ChineseNumeral(int n) {
    constexpr const char* kDigits[] = {"零", "一", "二", "三", "四", "五", "六", "七", "八", "九"};
    if (n < 0 || n > 300) return std::to_string(n);
    // 15 becomes "十五", without a leading "一", but 115 becomes "一百一十五". 105 takes the "零" for its
    // empty tens, 110 ends after "十", and 0 alone is "零".
    int hundreds = n / 100, tens = n / 10 % 10, units = n % 10;
    std::string text;
    if (hundreds) text = std::string(kDigits[hundreds]) + "百";
    if (tens) text += (tens > 1 || hundreds ? kDigits[tens] : "") + std::string("十");
    else if (hundreds && units) text += "零";
    return units || n == 0 ? text + kDigits[units] : text;
}

}  // namespace

const std::vector<StorageTab>& StorageTab::All() {
    // Built once and never changed, so the pointers that Of hands out stay valid. The order of the
    // entries is the order of the tabs.
    static const std::vector<StorageTab> all{
        {L, "anim", kLessons, "settings/signs/learning", {In<LevelResService>, In<GenericResService>}, Characters},
        {L, "math", kTests, "Sprites/Main1/test", {In<ExamResService>}, TestsOfCharacters, StorageTab::CharacterTests},
        {L, "fish", kTank, "hub/fish_bowl", {In<SingleResService>}, FishTank, StorageTab::Tank},

        {P, "anim", kLessons, "settings/signs/learning", {In<LevelResListServiceSpell>}, PinyinLevels},

        {E, "anim", kLessons, "settings/signs/learning", {In<EnglishLevelResService>}, EnglishLessons},
        {E, "card", "卡片", "Sprites/Main1/colours", {In<EnglishPaintResService>}, WordCards, StorageTab::Shelf},
        {E, "paint", "绘本", "Sprites/Main1/books", {In<EnglishBookResService>}, From<EnglishBookListService, &EnglishBookInfo::BookName>, StorageTab::Shelf},
        {E, "song", "儿歌", "Sprites/Main1/songs", {In<SongResService>}, From<SongListService, &SongInfo::SongName>, StorageTab::Shelf},
        {E, "read", "拼读", "Sprites/Main1/monster", {In<EnglishNatureTalkResService>}, Talks},
        {E, "fish", kTank, "hub/fish_bowl", {In<SingleResService>}, FishTank, StorageTab::Tank},

        {M, "anim", kLessons, "settings/signs/learning", {In<MathLevelResService>}, From<MathLevelListInfoService, &MathLevelListInfo::name>},
        {M, "math", kTests, "Sprites/Main1/test", {In<ExamListResService>}, From<MathExamListService, &MathExamListInfo::Name>},
        {M, "fish", kTank, "hub/fish_bowl", {In<SingleResService>}, FishTank, StorageTab::Tank},
    };
    return all;
}

std::vector<const StorageTab*> StorageTab::Of(AppType course) {
    std::vector<const StorageTab*> tabs;
    for (auto& tab : All())
        if (tab.course == course) tabs.push_back(&tab);
    return tabs;
}

Items StorageTab::Rows() const {
    if (kind == Tank) return items();
    auto all = items();
    // Added after the listed items, so that for an id in both the listed one comes first and keeps
    // its name.
    for (int id : ItemsHere()) all.push_back({id, ""});  // items that are no longer listed take up space too
    Items rows;
    std::set<int> seen;
    for (auto& item : all) {
        // Skips ids below 1, items built into the app, and ids that already have a row.
        if (item.id < 1 || catalogues[0]().IsBuiltIn(item.id) || !seen.insert(item.id).second) continue;
        // Counted after the skipping, so a shelf has no gaps: the third row is number 3 even if
        // its id is 40.
        int number = kind == Shelf ? int(rows.size()) + 1 : item.id;
        // Number 12 gives "第12关" in the Chinese course and "第十二关" in the others.
        auto title = "第" + (course == L ? std::to_string(number) : ChineseNumeral(number)) + "关";
        bool isNumbered = kind == CharacterTests && !item.name.empty();
        rows.push_back({item.id, isNumbered ? item.name : item.name.empty() ? title : title + "   " + item.name});
    }
    return rows;
}

Task<Result<>> StorageTab::Delete(int itemId) const {
    Result<> result;
    for (auto* catalogue : catalogues) {
        // A failure doesn't stop the loop; the last one is returned.
        if (auto deleted = co_await catalogue().Delete(itemId); !deleted) result = deleted;
        if (itemId != PackFolders::kEveryItem) break;
    }
    // Runs for a single id as well, since the tank's only row stands for all of it.
    if (kind == Tank) ForgetTank();
    co_return result;
}

// ---------- Asking parents

static Task<> Delete(std::vector<const StorageTab*> tabs, int itemId, Action done) {
    // `tabs` and `done` are taken by value, because this coroutine goes on after its caller has
    // returned and needs copies of its own.
    auto& host = SettingsHost();
    host.ShowLoading("正在删除...");
    Result<> result;
    for (auto* tab : tabs)
        if (auto deleted = co_await tab->Delete(itemId); !deleted) result = deleted;
    host.HideLoading();
    host.ShowMsg(result ? "删除成功" : result.Error().message);
    // Runs after a failure too, so that the caller can show what is still there.
    done();
}

// The host runs the task, so that a parent can go on meanwhile.
void AskToDelete(std::vector<const StorageTab*> tabs, int itemId, Action done) {
    // The tank's row passes a real id but empties the whole tank, so it gets the question about
    // deleting everything.
    bool isOne = itemId != PackFolders::kEveryItem && tabs[0]->kind != StorageTab::Tank;
    SettingsHost().ShowConfirmBox(isOne ? "删除关卡资源后，下次打开关卡需要重新下载，确定删除？" : "删除所有关卡资源后，下次打开关卡需要重新下载，确定删除？",
                                  [=] { SettingsHost().Start(Delete(tabs, itemId, done)); }, {}, TextAlign::MiddleCenter, "确定", "取消");
}
