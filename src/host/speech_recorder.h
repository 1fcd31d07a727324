#pragma once
#include "host/host_calls.h"

// Records a child that speaks a sentence, scores it and keeps the recording. The answer to the receiver reads
// "score+address of the recording", or is a text with "error". Without a microphone the score is 0.
void StartRecording(DesktopHost&, const Texts& sentenceObjectMethod);
void ScoreRecording(DesktopHost&, const Texts&);  // ends it too; without a recording nothing happens
void PlayRecording(DesktopHost&, const Texts&);   // ends it and lets the child hear itself
void ReleaseRecorder(DesktopHost&, const Texts&); // nobody waits for an answer any more
