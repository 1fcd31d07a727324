#pragma once
#include "host/desktop_host.h"

// The folder with the family's pictures: the one that host.conf names, else the desktop's own.
std::string FamilyPictures(const DesktopHost&);

// Copies a picture into it, under a name that says what it is. An identical picture is copied only once, and none is
// ever overwritten.
Result<> KeepForFamily(const std::string& picture, const std::string& folder);
