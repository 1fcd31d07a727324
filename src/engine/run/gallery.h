#pragma once
#include <string>

namespace engine {

// Opens every scene and template of the program and writes a picture of each into the folder, as a phone, a long phone
// and a tablet show it. False if a file names something that doesn't exist; all problems are reported.
bool WriteGallery(const std::string& folder);

}  // namespace engine
