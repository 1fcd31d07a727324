#include "content/host_screen.h"

static HostScreen nobody;
static HostScreen* installed = nullptr;

HostScreen& HostScreen::Of(AppType) { return installed ? *installed : nobody; }
void HostScreen::Install(HostScreen* screen) { installed = screen; }
