#include "ui/boxes/message_box.h"
#include "base/course.h"

// Opens the box below it as a course's host would, for the gallery.
class BoxSample : public Component {
public:
    void OnStart() override {
        Ref box = object->GetBelow<MessageBoxBehaviour>();
        AppType open = std::exchange(currentAppType, course);
        if (isQuestion) box->ShowConfirmBox(msg, {}, {}, TextAlign::MiddleCenter, left, right, title);
        else box->ShowMsgBox(msg, {}, TextAlign::MiddleCenter, left, title);
        currentAppType = open;
    }

    AppType course = AppType::Chinese;
    bool isQuestion = false;
    std::string msg, title, left, right;
};
SC_CLASS(BoxSample, Component, course, isQuestion, msg, title, left, right)
