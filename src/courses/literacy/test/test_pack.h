#pragma once
#include <string>
#include <vector>

#include "engine/io/zip.h"

// What the pack of a test brings of its own: the cards with its five characters; for the first test also the hand that shows what
// to do. The game itself comes from a library pack.
std::vector<ZippedFile> TestPackFiles(const std::vector<std::string>& characters, bool isFirst);
