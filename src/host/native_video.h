#pragma once
#include "host/host_calls.h"

// The phone's own video player: it covers the screen and reports to the screen below. A film that can't be played
// counts as watched.
//   address, comes with the program, has progress, has a previous film, has a next one, has a cover until it begins
void PlayLessonVideo(DesktopHost&, const Texts&);
void PlaySingleVideo(DesktopHost&, const Texts&);  // address, is the opening film
void TakeChapters(DesktopHost&, const Texts&);     // the text of the video's "video.txt", level
void AllowSkipping(DesktopHost&, const Texts&);    // the level behind the video is ready
