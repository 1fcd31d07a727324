/*
 * Fills an entry in the list of paper tests and opens its test. The texts come from a fixed table
 * in the order of the tests, while the score and the date come from the child's progress.
 * itemIndex counts from 1 and must stay within the table's 15 rows, as it is used without a check.
 */
#include "courses/pinyin/tests/list_exam_item.h"

#include "account/user_records.h"
#include "courses/pinyin/tests/test_information.h"
#include "progress/lesson_service.h"
#include "shell/game_manager_spell.h"
#include "shell/spell_scenes.h"

SC_CLASS(ListExamItem, LessonItem, textLesson1, textIntrol1, textIntrol2, goScore, goDate, textScore, textDate)

namespace {

struct About {
    const char *lesson, *first, *second;
};
constexpr About kAbout[] = {
    {"单韵母：", "认识四线三格", "韵母的四个声调"},
    {"单韵母：", "熟悉四线三格", "熟悉四个声调"},
    {"声母：", "对应的常见字拼读", "区分声母和韵母"},
    {"声母：", "区分声母和韵母", "d t n l的拼读"},
    {"声母：", "对应的常见字拼读", "j q x的特殊用法"},
    {"三拼音节：", "认识三拼音节", "常见的三拼音节拼读"},
    {"声母：", "区分平舌音和翘舌音", "z c s和zh ch sh"},
    {"整体认读音节：", "z c s r的整体认读音节拼法", ""},
    {"声母：", "y和i，w和u的区分", "整体认读音节：yi  wu  yu  ye"},
    {"复韵母：", "对应的常见字拼读", "复韵母的标调方法"},
    {"复韵母：", "对应的常见字拼读", "复韵母的标调方法"},
    {"复韵母：", "对应的常见字拼读", "整体认读音节yue "},
    {"鼻韵母：", "区分前鼻音和后鼻音", "对应的常见字拼读"},
    {"综合测试一", "", ""},
    {"综合测试二", "", ""},
};
// Counts like itemIndex, from 1. Item 3 is titled with "测试" and its Chinese number, item 14 with
// the name in its row, "综合测试一".
constexpr int kFirstOfAll = 14;  // from this test on, the tests cover everything

}  // namespace

std::string ListExamItem::Title() const {
    return itemIndex < kFirstOfAll ? "测试" + ApplicationUtilSpell::GetChineseNum(itemIndex) : kAbout[itemIndex - 1].lesson;
}

void ListExamItem::ShowResult(float score, const StudyProgressInfoPinYin* progress) {
    auto& about = kAbout[itemIndex - 1];
    bool isPad = object->GetInParents<LessonList>()->isPad;
    if (isPad) imgLetter->object->SetOffsets({30, 110}, {-30, -80});  // fills the space of the texts that only phones show
    textLesson1->text = isPad ? "" : about.lesson;
    textIntrol1->text = isPad ? "" : about.first;
    textIntrol2->text = isPad ? "" : about.second;
    goScore->SetActive(score > 0);
    goDate->SetActive(score > 0);
    // From here on progress is read, so it has to exist for any score above 0; without a score it
    // isn't touched.
    if (score <= 0) return;
    textScore->text = NumberText(score);
    // Each of the two sittings has its own date in the progress, and the service tells which one
    // applies to this test.
    textDate->text = LessonService::getInstance().CheckIsSecondExam(itemIndex) ? progress->Exam2Date : progress->ExamDate;
}

// If the test can't be read, a message says so and the list stays open.
void ListExamItem::Open() {
    // The loader counts from 0, so item 1 loads test 0. On failure the function ends before
    // quitType changes, which leaves the way back as it was.
    if (!PaperTest::ReadTestInformation::getInstance().LoadTestInformation(itemIndex - 1)) return GameManagerSpell::Instance()->ShowMsg("未获取到场景资源信息");
    ApplicationUtilSpell::quitType = QuitTypeSpell::ExamList;
    LoadSpellScene("ExamScene", false);
}
