/*
 * Runs the tip's close action before destroying its object, and registers both closing components.
 */
#include "ui/boxes/closing.h"

void DialogSkipTip::ClickClose() {
    if (actionClose) actionClose();
    DestroyNow(object);
}

SC_CLASS(DialogSkipTip, Component, actionClose, ClickClose)
SC_CLASS(ReportBehaviour, Component, ClickClose)
SC_ALIAS("DialogReport", ReportBehaviour)
