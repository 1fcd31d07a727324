#include "courses/books/english/feng_mian.h"

#include "courses/books/english/book_recordings.h"
#include "courses/books/english/book_scene_helper.h"
#include "engine/io/preferences.h"
#include "engine/scene/template.h"
#include "hotfix/bundle_cache.h"

SC_CLASS(FengMian, Component, my_job_1, my_job_2, bgObj, begin_Play_1, follow_read_1, my_work_2, judgeIfWorkComplete, goback)

void FengMian::OnStart() {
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
    bool isComplete = totalPage > 0 && BookRecordings(BookSceneHelper::LevelId).CountKept(totalPage) == totalPage;
    my_job_1->SetActive(!isComplete);
    my_job_2->SetActive(isComplete);
}

void FengMian::begin_Play_1() { BookSceneHelper::SwitchTo("EnglishPictureBookScene"); }
void FengMian::follow_read_1() { BookSceneHelper::SwitchTo("EnglishToReadScene"); }
void FengMian::my_work_2() { BookSceneHelper::SwitchTo("EnglishMyWordScene"); }
