#pragma once
#include "host/host_calls.h"

// A desktop has none of the phone's chat apps. Instead, pictures go to the family's folder and links to the clipboard,
// from where parents can send them; a notice says so.

void ShareByWeChat(DesktopHost&, const Texts& kindAndAddress);  // "1" is a link, "2" a picture on this device
void ShareByQq(DesktopHost&, const Texts& kindAndAddress);
void ShareReport(DesktopHost&, const Texts& reply);             // reply of the knowledge course's server, with the address of a page
void OpenMiniProgram(DesktopHost&, const Texts&);

// These report the result to the app.
void SharePictureByWeChat(DesktopHost&, const Texts& file);
void SharePictureByQq(DesktopHost&, const Texts& file);
