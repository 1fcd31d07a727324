#pragma once
#include <string>

// Texts for a log that leaves the device: tokens, phone numbers, codes, names and identity numbers read "***".
std::string Blanked(const std::string& text);             // an address, a reply, an error
std::string BlankedForm(const std::string& encodedForm);  // readable again
