/*
 * Builds SVG texts from pieces: Picture, Star and Words each return an element, and Sheet wraps
 * the joined elements into a complete drawing. Later elements cover earlier ones, so callers put
 * the background first.
 */
#include "standin/drawings.h"

#include "engine/io/files.h"
#include "engine/prelude.h"
#include "engine/run/folders.h"
#include "standin/call.h"

namespace standin {

std::string Sheet(int width, int height, const std::string& content) {
    auto w = std::to_string(width), h = std::to_string(height);
    // The viewBox equals the size, so the elements' coordinates are pixels of the sheet.
    return "<svg xmlns='http://www.w3.org/2000/svg' width='" + w + "' height='" + h + "' viewBox='0 0 " + w + " " + h +
           "' stroke-linejoin='round' stroke-linecap='round'>" + content + "</svg>";
}

std::string Picture(const std::string& name, int x, int y, int size) {
    auto drawing = IsPlainFileName(name) ? ReadFile(Folders::Assets() + "/pictures/" + name + ".svg") : Failure{};
    // Finds the size attributes, 24 characters long, which are then replaced by the place on the
    // sheet. A drawing of another size is refused like a missing one.
    auto size288 = drawing ? drawing->find("width=\"288\" height=\"288\"") : std::string::npos;
    if (size288 == std::string::npos) throw Refusal{"没有这张图片", 404};
    auto place = "x='" + std::to_string(x) + "' y='" + std::to_string(y) + "' width='" + std::to_string(size) + "' height='" + std::to_string(size) + "'";
    return drawing->replace(size288, 24, place);
}

std::string Star(int x, int y, int size) {
    auto place = std::to_string(x) + " " + std::to_string(y);
    // The path is 100 wide around its origin, so size 40 gives scale 0.4 and a star from x - 20 to
    // x + 20.
    return "<path transform='translate(" + place + ") scale(" + NumberText(size / 100.0) +
           ")' d='M0 -50 L15 -17 L50 -13 L24 11 L31 46 L0 28 L-31 46 L-24 11 L-50 -13 L-15 -17 Z' fill='#FFCB3D' stroke='#34315A' stroke-width='7'/>";
}

std::string Words(const std::string& text, int x, int y, int size, const std::string& look) {
    // "&" has to go first, or the "&" of a new "&lt;" would be escaped again.
    auto words = Replace(Replace(text, "&", "&amp;"), "<", "&lt;");
    return "<text x='" + std::to_string(x) + "' y='" + std::to_string(y) + "' text-anchor='middle' font-family='Noto Sans CJK SC' font-weight='bold' font-size='" +
           std::to_string(size) + "' " + look + ">" + words + "</text>";
}

}  // namespace standin
