#pragma once
#include "engine/audio/audio_clip.h"
#include "engine/core/task.h"

namespace engine {

// Increase it when the voice changes: kept clips, films and lessons are then made again.
inline constexpr const char* kVoiceVersion = "9";

enum class SpokenLanguage { Chinese, English };

// Returns a text as speech, or null if there is nothing to say. Takes some milliseconds the first time; later the clip
// comes from the disk. Any thread.
//
// Clips that have no recording are spoken too: `Load<AudioClip>("English/Main/taphere")` looks for a file, then for the
// path in assets/voices.txt, and finally reads the name itself aloud, if it is words and not a code like "dialog1_hint".
Shared<AudioClip> Speak(const std::string& text, SpokenLanguage language);

// The words spoken for such a path; empty for a sound.
std::string SpokenText(std::string_view path);

// Like `Load`, but without holding up the frame: a missing clip is made on a worker.
Task<Shared<AudioClip>> LoadVoice(std::string path);

// Deletes the oldest clips beyond some 200 MB; they are made again when they are needed.
void DeleteOldVoices();

// The first Chinese text takes 150 ms longer. This spends them beforehand, on a worker.
void PrepareSpeech();

}  // namespace engine
SC_ENUM(engine::SpokenLanguage, Chinese, English)
