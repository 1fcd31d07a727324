#pragma once
#include "engine/prelude.h"

// Asks a parent to rate the app in the shop, or says thanks afterwards.
class GradeUI : public Component {
public:
    bool isComplete = false;  // set before its first frame

    void OnClickGrade();
    void OnClickGradeClose() { object->SetActive(false); }
    void OnClickCompleteClose() { object->SetActive(false); }

    void OnStart() override;

private:
    SC_PRIVATE;
    Ref<SceneObject> ask, thanks;
};
