/*
 * Builds one button for each lesson and one bar row for each kind of exercise when it wakes, then
 * fills them from a list of progress records. Fetch sets that list from the local store, draws it,
 * and sets and draws it again if the server answers. DataBinding writes the percentages on the
 * buttons and ends in ShowLesson, which a tap also calls, so the open lesson stays open across a
 * refresh. The widgets are found again by the names they get in OnWake.
 */
#include "settings/pinyin/setting_status_ui.h"

#include "account/waiting.h"
#include "engine/scene/template.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "progress/stores/progress_service.h"
#include "settings/panels.h"
#include "ui/course_dress.h"

SC_CLASS(SettingStatusUI, Component, content, parts, lessonNumText, textLessonTitle, GetData, OnClickLesson)

namespace {

constexpr const char* kTitles[] = {
    "学习a、o、e三个单韵母",
    "学习i、u、ü三个单韵母",
    "学习b、p、m、f四个声母",
    "学习b、p、m、f的拼读",
    "学习d、t、n、l四个声母",
    "学习d、t、n、l的拼读",
    "学习g、k、h、j、q、x六个声母",
    "学习g、k、h、j、q、x的拼读",
    "学习声母三拼音节",
    "学习z、c、s、zh、ch、sh、r",
    "整体认读音节zi、ci、si、ri、zhi、chi、shi、ri",
    "学习z、c、s、zh、ch、sh、r的对比拼读",
    "学习y、w以及y、w的拼读。整体认读音节yi、wu、yu、ye",
    "复韵母ai、ei、ui的学习与拼读",
    "复韵母ao、ou、ie的学习与拼读",
    "iu、üe、er的学习与拼读，整体认读音节yue",
    "学习前鼻韵母an、en、in、un、ün",
    "学习后鼻韵母ang、eng、ing、ong",
    "学习前鼻音和后鼻音的拼读对比",
    "整体认读音节yuan、yin、yun、ying",
};
constexpr int kLessons = int(std::size(kTitles));

struct Part {
    LevelResTypeSpell type;
    // `name` is also the row's object name, by which ShowLesson finds it again; `title` is the
    // text on the screen.
    const char *name, *title;
    uint32_t color;
};
constexpr Part kParts[] = {
    {LevelResTypeSpell::Game, "Recognize", "游戏", 0xC6490B},
    {LevelResTypeSpell::Write, "Write", "书写", 0x335BCC},
    {LevelResTypeSpell::Read, "Read", "朗读", 0x983200},
    {LevelResTypeSpell::Spell, "Spell", "拼读", 0x19932B},
    {LevelResTypeSpell::Exam, "Test", "测试", 0x803CC4},
};

std::string Percent(float value) { return std::to_string(int(std::lround(value))) + "%"; }

}  // namespace

void SettingStatusUI::OnWake() {
    for (int lesson = 1; lesson <= kLessons; ++lesson) {
        auto* button = Spawn("settings/Lesson", content);
        button->name = "btnLesson" + std::to_string(lesson);
        button->Need<Text>("Text")->text = std::to_string(lesson);
        // `lesson` is captured by value, so each button keeps its own number after the loop has
        // moved on.
        button->Need<Button>()->onClick.Add(this, [this, lesson] { OnClickLesson(lesson); });
    }
    for (auto& part : kParts) {
        auto* row = Spawn("settings/LessonPart", parts);
        row->name = part.name;
        row->Need<Text>("Title")->text = part.title;
        row->Need<Image>("Bar/process")->color = Color::Hex(part.color);
    }
}

// Until the servers answer, the page shows what this device knows.
Task<> SettingStatusUI::Fetch() {
    progressList.clear();
    for (auto& level : ProgressService::getInstance().GetList()) progressList.push_back(*level);
    DataBinding();
    auto reply = co_await WithLoading(&SettingsHost(), "正在获取用户学习进度", StudyDalSpell::GetStudyProgress());
    // The list still holds the local records and they are already on the screen, so a message is
    // enough here.
    if (!reply.ok) co_return SettingsHost().ShowMsg("获取服务器最新的学习进度失败，自动读取本地进度", {}, TextAlign::MiddleLeft);
    progressList = reply.list;
    DataBinding();
}

// Gives null for a lesson without a record. The pointer leads into progressList, so it must not be
// kept once that list is filled anew.
const StudyProgressInfoPinYin* SettingStatusUI::Progress(int lesson) const {
    auto found = std::ranges::find(progressList, lesson, &StudyProgressInfoPinYin::LevelId);
    return found == progressList.end() ? nullptr : &*found;
}

void SettingStatusUI::DataBinding() {
    for (int lesson = 1; lesson <= kLessons; ++lesson) {
        auto* progress = Progress(lesson);
        auto* done = content->Need<Text>("btnLesson" + std::to_string(lesson) + "/Percent");
        done->text = progress ? Percent(ProgressService::getInstance().GetLevelProgress(*progress)) : "未学";
    }
    ShowLesson();
}

void SettingStatusUI::OnClickLesson(int lesson) {
    openLesson = lesson;
    ShowLesson();
}

void SettingStatusUI::ShowLesson() {
    for (auto* button : content->Children()) ShowChosen(*button, button->name == "btnLesson" + std::to_string(openLesson));
    lessonNumText->text = "第" + std::to_string(openLesson) + "课";
    // Lesson 1 uses index 0 and lesson 20 index 19; a number outside that range takes the title at
    // the nearer end.
    textLessonTitle->text = kTitles[std::clamp(openLesson, 1, kLessons) - 1];
    auto* known = Progress(openLesson);
    // A lesson without a record gets a blank one with just its number, so that its parts can be
    // asked for in the same way.
    StudyProgressInfoPinYin progress = known ? *known : StudyProgressInfoPinYin{.LevelId = openLesson};
    for (auto& part : kParts) {
        auto* row = parts->Need(part.name);
        auto value = ProgressService::getInstance().GetPartProgress(progress, part.type);
        // A lesson may lack a part. Its row is hidden, not destroyed, because the next lesson
        // chosen may need it.
        row->SetActive(value.has_value());
        if (!value) continue;
        row->Need<Text>("Text")->text = Percent(*value);
        // The bar's fill runs from 0 to 1, so 75 percent becomes 0.75.
        row->Need<Image>("Bar/process")->fillAmount = *value / 100;
    }
}
