#pragma once
#include <fmt/format.h>

#include <cmath>

#include "pack_shelf.h"

// Pictures that are composed of others, as assets/english/tests.tsv names them: "heart people/mum" shows both side by side,
// "3*duck" three ducks.

// A drawing from assets/pictures or, if the name has a folder in front, from assets/story.
inline std::string SignPicture(const std::string& name) {
    return ReadMade(std::filesystem::path(Folders::Assets()) / (name.find('/') == name.npos ? "pictures" : "story") / (name + ".svg"));
}

// Places one drawing inside another. Its ids get a prefix, so that no two drawings share one.
inline std::string DrawSign(const std::string& name, double x, double y, double width, double height) {
    static int drawn = 0;
    auto id = "s" + std::to_string(++drawn) + "-";
    auto drawing = SignPicture(name);
    drawing = Replace(drawing.substr(drawing.find("<svg")), " id=\"", " id=\"" + id);
    for (auto* use : {"url(#", "href=\"#"}) drawing = Replace(drawing, use, use + id);
    for (auto& [side, length] : {std::pair("width", width), std::pair("height", height)}) {
        auto from = drawing.find(std::string(" ") + side + "=\"");
        drawing.replace(from, drawing.find('"', from + std::string(side).size() + 3) + 1 - from, fmt::format(" {}=\"{:.1f}\"", side, length));
    }
    return drawing.insert(4, fmt::format(" x=\"{:.1f}\" y=\"{:.1f}\"", x, y));
}

// Places drawings from left to right in this area; several of a kind stand in rows.
inline std::string DrawSigns(const std::vector<std::string>& signs, double x, double y, double width, double height) {
    std::string all;
    double each = width / double(signs.size());
    for (size_t i = 0; i < signs.size(); ++i) {
        auto parts = Split(signs[i], "*");
        int count = parts.size() > 1 ? std::stoi(parts[0]) : 1, columns = int(std::ceil(std::sqrt(count))), rows = (count + columns - 1) / columns;
        double wide = each / columns, high = height / rows;
        for (int n = 0; n < count; ++n) all += DrawSign(parts.back(), x + double(i) * each + n % columns * wide, y + n / columns * high, wide, high);
    }
    return all;
}

inline std::string Drawing(int width, int height, const std::string& content) {
    return fmt::format(R"(<svg xmlns="http://www.w3.org/2000/svg" width="{0}" height="{1}" viewBox="0 0 {0} {1}">{2}</svg>)", width, height, content);
}
