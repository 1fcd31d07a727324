#pragma once
#include "host/host_calls.h"

// The picture of the sky that covers the screen while a Pinyin scene loads below it. It tells the Pinyin host when it
// covers the screen and when it has gone.
void ShowMask(DesktopHost&, const Texts& showType);
void RemoveMask(DesktopHost&, const Texts&);
