#pragma once
#include <string>
#include <vector>

#include "engine/io/zip.h"

// The files that belong to one test: the cards with its five characters and, for the first test, the hand that shows what to
// do. The game itself comes from a library pack.
std::vector<ZippedFile> TestPackFiles(const std::vector<std::string>& characters, bool isFirst);
