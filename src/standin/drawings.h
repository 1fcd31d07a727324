#pragma once
#include <string>

// Pictures that the servers draw when somebody asks for them, as SVG texts, from those of the program.
namespace standin {

std::string Sheet(int width, int height, const std::string& content);

// ---------- What lies on it
std::string Picture(const std::string& name, int x, int y, int size);  // one of assets/pictures, in a square
std::string Star(int x, int y, int size);
std::string Words(const std::string& text, int x, int y, int size, const std::string& look);  // in the middle of x, standing on y

}  // namespace standin
