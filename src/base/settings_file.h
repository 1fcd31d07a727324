#pragma once
#include <map>
#include <string>

// Settings of this build and its surroundings: files with one "key = value" a line, where "#" begins a comment. They
// are in `assets/config/`; a file of the same name in the data folder overrides single lines.
using Settings = std::map<std::string, std::string, std::less<>>;
Settings ReadSettings(const std::string& fileName);
Settings GivenSettings(const std::string& fileName);  // without those overrides
