#pragma once
#include "engine/prelude.h"

// A short hint that closes by itself after two seconds, or at a tap on its close button.
class DialogSkipTip : public Component {
public:
    Action actionClose;

    void OnStart() override { CallAfter("ClickClose", 2); }
    void ClickClose();
};

// The close button of a panel.
class ReportBehaviour : public Component {
public:
    void ClickClose() { Destroy(object); }
};
using DialogReport = ReportBehaviour;
