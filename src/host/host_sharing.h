#pragma once
#include "host/host_calls.h"

// A desktop has none of the phone's chat apps. Instead a picture goes into the family's folder of pictures, and a link to the
// clipboard, from where parents send them on; a notice says so.

void ShareByWeChat(DesktopHost&, const Texts& kindAndAddress);  // "1" is a link, "2" a picture on this device
void ShareByQq(DesktopHost&, const Texts& kindAndAddress);
void ShareReport(DesktopHost&, const Texts& reply);             // of the knowledge course's server, which names its page
void OpenMiniProgram(DesktopHost&, const Texts&);

// These tell the app what has become of it.
void SharePictureByWeChat(DesktopHost&, const Texts& file);
void SharePictureByQq(DesktopHost&, const Texts& file);
