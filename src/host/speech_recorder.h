#pragma once
#include "host/host_calls.h"

// Records a child that says a sentence, scores the recording and keeps it. The receiver gets "score+address of the
// recording", or a text that contains "error". Without a microphone the score is 0.
void StartRecording(DesktopHost&, const Texts& sentenceObjectMethod);
void ScoreRecording(DesktopHost&, const Texts&);  // also ends the recording; does nothing if there is none
void PlayRecording(DesktopHost&, const Texts&);   // ends the recording and plays it to the child
void ReleaseRecorder(DesktopHost&, const Texts&); // drops the recording: no answer is expected any more
