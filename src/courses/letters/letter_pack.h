#pragma once
#include <string>
#include <vector>

#include "engine/io/zip.h"

enum class LetterCourse { Pinyin, English };

// All that a pack needs so that a letter is written in one of its scenes; names as in the source folder of a pack.
//
//   LetterSceneFiles("zh", "writescene_2.scene", LetterCourse::Pinyin)     a letter or final of a Pinyin level
//   LetterSceneFiles("B", "scene_1", LetterCourse::English, "scene_2")     of an English talk, which goes on with scene_2
//
// `bundle` is the file that the program looks for in the pack; the scene is called the same, without ".scene". Without a next
// scene the talk ends here. A Pinyin level counts its scenes itself. Throws for letters that nobody knows how to write.
std::vector<engine::ZippedFile> LetterSceneFiles(const std::string& letter, const std::string& bundle, LetterCourse course,
                                                 const std::string& nextScene = {});
