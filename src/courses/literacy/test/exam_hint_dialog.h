#pragma once
#include "courses/literacy/map/main_user_ui.h"

// Invites the child to a test of the last five characters. Declining may need a parent's consent.
class ExamHintDialog : public MapInvitation {
public:
    Ref<AudioSource> audioDub;
    Ref<Image> text1, text2, text3, text4, text5;

    void ClickGoExam();
    void ClickClose();

    void OnWake() override;

private:
    SC_PRIVATE;
    void Close();
};
