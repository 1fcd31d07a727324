#pragma once
#include "host/host_calls.h"

// Shows the photos of a folder. A tap makes a small square copy of the photo, whose path is sent to the given object and
// method; closing the window sends nothing.
void PickPhoto(DesktopHost&, const Texts& objectAndMethod);
