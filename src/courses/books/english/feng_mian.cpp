/*
 * Wires the cover's buttons to scene changes, spawns the cover picture from the book's pack, and
 * shows one of two buttons for the child's own reading. Which one depends on the number of pages
 * in the pack compared with the kept recordings, so `OnStart` counts the pages before it calls
 * `judgeIfWorkComplete`. `BookSceneHelper::LevelId` must be set before, as it names the folder.
 */
#include "courses/books/english/feng_mian.h"

#include "courses/books/english/book_recordings.h"
#include "courses/books/english/book_scene_helper.h"
#include "engine/io/preferences.h"
#include "engine/scene/template.h"
#include "hotfix/bundle_cache.h"

SC_CLASS(FengMian, Component, play_1, play_2, follow_read, my_job_1, my_job_2, tipsBg, tipsYes, tipsNo, goBookList, bgObj, begin_Play_1, begin_Play_2,
         follow_read_1, my_work_1, my_work_2, tipsYesbtnClick, tipsNobtnClick, judgeIfWorkComplete, goback)

void FengMian::OnStart() {
    // `my_job_1` is left out, since its action does nothing; buttons in this list that a cover
    // lacks are skipped.
    for (auto [button, action] : {std::pair(play_1, &FengMian::begin_Play_1), {play_2, &FengMian::begin_Play_1}, {follow_read, &FengMian::follow_read_1},
                                  {my_job_2, &FengMian::my_work_2}, {tipsYes, &FengMian::tipsYesbtnClick}, {tipsNo, &FengMian::tipsNobtnClick}})
        if (button) button->onClick.Add(this, action);
    for (auto& hidden : {tipsBg, goBookList})
        if (hidden) hidden->SetActive(false);
    auto folder = "book" + std::to_string(BookSceneHelper::LevelId) + "/Prefabs/";
    if (auto pages = ResourcesUtil::Load<Template>(folder + "recordContent.prefab")) totalPage = pages->Root().ChildCount();
    Preferences::SetInt("bookTotalPage", totalPage);
    if (auto cover = ResourcesUtil::Load<Template>(folder + "shareBg.prefab")) {
        auto* shown = cover->Spawn(bgObj);
        shown->SetAnchoredPosition({0, 50});
        shown->SetLocalScale({1.25f, 1.25f, 1});
    }
    judgeIfWorkComplete();
}

void FengMian::judgeIfWorkComplete() {
    // Without pages in the pack the total is 0, and the first test keeps 0 of 0 from counting as
    // complete. With 8 pages, 7 kept recordings still show `my_job_1`.
    bool isComplete = totalPage > 0 && BookRecordings(BookSceneHelper::LevelId).CountKept(totalPage) == totalPage;
    my_job_1->object->SetActive(!isComplete);
    my_job_2->object->SetActive(isComplete);
}
void FengMian::goback(const std::string&) {
    judgeIfWorkComplete();
    if (follow_read) follow_read->object->Parent()->SetActive(true);
}

void FengMian::begin_Play_1() { BookSceneHelper::SwitchTo("EnglishPictureBookScene"); }
void FengMian::follow_read_1() { BookSceneHelper::SwitchTo("EnglishToReadScene"); }
void FengMian::my_work_2() { BookSceneHelper::SwitchTo("EnglishMyWordScene"); }

void FengMian::tipsYesbtnClick() {
    tipsNobtnClick();
    follow_read_1();
}
void FengMian::tipsNobtnClick() { tipsBg->SetActive(false); }
