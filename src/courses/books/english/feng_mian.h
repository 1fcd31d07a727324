#pragma once
#include "engine/prelude.h"
#include "engine/ui/button.h"

// The cover of a picture book, with buttons to hear it, to read it aloud, and to hear the child's own reading. Code
// modules of books may open one. All buttons but `my_job_1` and `my_job_2` may be missing.
class FengMian : public Component {
public:
    void begin_Play_1();
    void begin_Play_2() { begin_Play_1(); }
    void follow_read_1();
    void my_work_1() {}  // does nothing: some pages aren't recorded yet
    void my_work_2();
    void tipsYesbtnClick();
    void tipsNobtnClick();
    void judgeIfWorkComplete();
    void goback(const std::string&);

    void OnStart() override;

private:
    SC_PRIVATE;
    Ref<Button> play_1, play_2, follow_read;
    Ref<Button> my_job_1, my_job_2;  // shown while recordings are missing, and when all are there
    Ref<SceneObject> tipsBg;         // a book may ask first whether the child wants to read aloud
    Ref<Button> tipsYes, tipsNo;
    Ref<SceneObject> goBookList, bgObj;
    int totalPage = 0;
};
