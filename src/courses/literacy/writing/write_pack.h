#pragma once
#include <string>
#include <vector>

#include "engine/io/zip.h"

// Makes what the Write pack of a character consists of, for `tools/pack`: a scene in which it is written stroke by stroke,
// the pictures of its strokes, and the licence of their font. Throws for characters whose strokes nobody knows.
//
//   MakeWritePack("人", "packs/literacy/levels/12-write/pack");
//
// Several characters may share a folder when their scenes have different names.
enum class WriteManner { Guided, Free, GuidedItems, FreeItems };  // the last two have things to collect
void MakeWritePack(const std::string& character, const std::string& folder, const std::string& scene = "writescene_1",
                   WriteManner manner = WriteManner::Guided);
bool HasStrokes(const std::string& character);

// For other pictures of strokes: the outlines of a character as SVG paths, in writing order, on a square of 1024 whose lower
// edge is at -124 and whose y goes up. Their packs bring these texts along, which say where they come from.
std::vector<std::string> StrokeOutlines(const std::string& character);
std::vector<ZippedFile> StrokeLicence();

// The same in memory: names as in the folder, with "/" between its parts.
std::vector<ZippedFile> WritePackFiles(const std::string& character, const std::string& scene, WriteManner manner);
