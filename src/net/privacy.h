#pragma once
#include <string>

// Prepare texts for logs that leave the device: tokens, phone numbers, codes, names and identity numbers become "***".
std::string Blanked(const std::string& text);             // for an address, a reply or an error
std::string BlankedForm(const std::string& encodedForm);  // also decodes the form
