#pragma once
#include <string>

// A few words that the phone lays over the lower edge of the screen for a moment. A new notice replaces the last.
void ShowNotice(const std::string& text);
