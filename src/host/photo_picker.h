#pragma once
#include "host/host_calls.h"

// Shows the photos of a folder; the one that is tapped goes to the caller's object and method as a file path. Closing it
// answers nothing.
void PickPhoto(DesktopHost&, const Texts& objectAndMethod);
