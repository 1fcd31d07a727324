#pragma once
#include "host/host_calls.h"

// The phone's own video player: it covers the screen and tells the screen below what happens. A video that can't be
// played counts as watched.
//   address, comes with the program, has progress, has one before, has one after, has a cover until it begins
void PlayLessonVideo(DesktopHost&, const Texts&);
void PlaySingleVideo(DesktopHost&, const Texts&);  // address, is the opening one
void TakeChapters(DesktopHost&, const Texts&);     // the text of the video's "video.txt", level
void AllowSkipping(DesktopHost&, const Texts&);    // the level behind the video is ready
