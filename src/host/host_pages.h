#pragma once
#include "host/host_calls.h"

// Web pages that the host shows over the app, with a bar for closing them.
void ShowPage(DesktopHost&, const Texts& address);
void ShowServicePage(DesktopHost&, const Texts& address);
void ShowActivityPage(DesktopHost&, const Texts& addresses);  // this year's page if there is one, else the general one

// A page that talks to the app through its links: "app://GotoShare?0" sends the message "GotoShare" with "0".
void ShowInvitePage(DesktopHost&, const Texts& address);
void ShowPageError(DesktopHost&, const Texts& message);
