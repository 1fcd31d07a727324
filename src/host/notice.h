#pragma once
#include <string>

// Shows a few words at the lower edge of the screen for a moment, as phones do. A new notice replaces the last.
void ShowNotice(const std::string& text);
