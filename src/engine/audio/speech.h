#pragma once
#include "engine/audio/audio_clip.h"
#include "engine/audio/speech_synthesis.h"
#include "engine/core/task.h"

namespace engine {

// Says a text. None when there is nothing to say. Takes some milliseconds the first time; the clip is kept on disk and
// comes from there later. Any thread.
//
// Clips that have no recording are spoken too: `Load<AudioClip>("English/Main/taphere")` looks for a file, then for the
// path in assets/voices.txt, and at last reads the name itself aloud, if it is a word and not a code like "dialog1_hint".
Shared<AudioClip> Speak(const std::string& text, SpokenLanguage language);

// The words for such a path; none for a sound.
std::string SpokenText(std::string_view path);

// The same as `Load`, without a stop for whoever watches: what has to be spoken is spoken on a worker.
Task<Shared<AudioClip>> LoadVoice(std::string path);

// Deletes the clips beyond some 200 MB that were made longest ago; whoever needs one again makes it again.
void DeleteOldVoices();

// The first Chinese text of a program costs 150 ms more. This pays them on a worker.
void PrepareSpeech();

}  // namespace engine
SC_ENUM(engine::SpokenLanguage, Chinese, English)
