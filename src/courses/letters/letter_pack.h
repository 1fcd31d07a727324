#pragma once
#include <string>
#include <vector>

#include "engine/io/zip.h"

enum class LetterCourse { Pinyin, English };

// All files that a pack needs for a scene in which a letter is written, named as in the pack's source folder.
//
//   LetterSceneFiles("zh", "writescene_2.scene", LetterCourse::Pinyin)     a letter or final of a Pinyin level
//   LetterSceneFiles("B", "scene_1", LetterCourse::English, "scene_2")     of an English talk, which goes on with scene_2
//
// `bundle` is the file that the program looks for in the pack; the scene has the same name without ".scene". `nextScene` is
// only for English talks, which end if it is empty; Pinyin levels count their scenes themselves. Throws for letters whose
// strokes aren't known.
std::vector<engine::ZippedFile> LetterSceneFiles(const std::string& letter, const std::string& bundle, LetterCourse course,
                                                 const std::string& nextScene = {});
