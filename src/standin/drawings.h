#pragma once
#include <string>

// Pictures that the servers draw on request, as SVG texts, using the pictures of the app.
namespace standin {

std::string Sheet(int width, int height, const std::string& content);

// ---------- Elements of a sheet
std::string Picture(const std::string& name, int x, int y, int size);  // a picture of assets/pictures, in a square
std::string Star(int x, int y, int size);
std::string Words(const std::string& text, int x, int y, int size, const std::string& look);  // centred at x, with the baseline at y

}  // namespace standin
