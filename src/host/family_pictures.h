#pragma once
#include "host/desktop_host.h"

// The folder in which the family keeps its pictures: the one that host.conf names, else the desktop's own.
std::string FamilyPictures(const DesktopHost&);

// Puts a copy into it, under a name that tells what it is. The same picture is there once, and never in place of another.
Result<> KeepForFamily(const std::string& picture, const std::string& folder);
