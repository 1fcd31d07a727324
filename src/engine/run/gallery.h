#pragma once
#include <string>

namespace engine {

// Opens every scene and template that the program has and writes a picture of each into the folder, as a phone, a long
// phone and a tablet show it. False when a file names something that there isn't; all that is wrong is told.
bool WriteGallery(const std::string& folder);

}  // namespace engine
