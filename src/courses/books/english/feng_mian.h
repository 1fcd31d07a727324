#pragma once
#include "engine/prelude.h"

// The cover of a picture book: to hear it, to read it aloud, and to hear what was read. Code modules of books may open one.
class FengMian : public Component {
public:
    void begin_Play_1();
    void follow_read_1();
    void my_work_2();
    void judgeIfWorkComplete();
    void goback(const std::string&) { judgeIfWorkComplete(); }

    void OnStart() override;

private:
    SC_PRIVATE;
    Ref<SceneObject> my_job_1, my_job_2;  // shown while pages are missing, and when all are there
    Ref<SceneObject> bgObj;
    int totalPage = 0;
};
