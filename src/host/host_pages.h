#pragma once
#include "host/host_calls.h"

// Web pages that the host shows over the app, with a bar to close them.
void ShowPage(DesktopHost&, const Texts& address);
void ShowServicePage(DesktopHost&, const Texts& address);
void ShowActivityPage(DesktopHost&, const Texts& addresses);  // this year's page, else the general one

// A page that speaks to the app by its links: "app://GotoShare?0" sends that message with "0".
void ShowInvitePage(DesktopHost&, const Texts& address);
void ShowPageError(DesktopHost&, const Texts& message);
