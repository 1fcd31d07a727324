#pragma once
#include <string>
#include <vector>

#include "engine/io/zip.h"

// Creates the Write pack of a character for `tools/pack`: a scene in which it is written stroke by stroke, the pictures of its
// strokes, and the licence of their font. Throws if the character's strokes are unknown.
//
//   MakeWritePack("人", "packs/literacy/levels/12-write/pack");
//
// Several characters can share a folder if their scenes have different names.
enum class WriteManner { Guided, Free, GuidedItems, FreeItems };  // the last two have items to collect
void MakeWritePack(const std::string& character, const std::string& folder, const std::string& scene = "writescene_1",
                   WriteManner manner = WriteManner::Guided);
bool HasStrokes(const std::string& character);

// For other pictures of strokes: the outlines of a character as SVG paths, in writing order, in a square of 1024 units with y
// pointing up and the lower edge at -124. Packs that use them must include the texts of `StrokeLicence`.
std::vector<std::string> StrokeOutlines(const std::string& character);
std::vector<ZippedFile> StrokeLicence();

// The same files in memory, with paths relative to the folder, separated by "/".
std::vector<ZippedFile> WritePackFiles(const std::string& character, const std::string& scene, WriteManner manner);
