/*
 * Turns text into strokes, measured in heights of an x. Letters reads a table of lines and arcs,
 * Sample makes points of them, and StrokesOfLetters sets the letters side by side with their tone
 * marks. An unknown character makes it throw, so callers can ask HasLetterStrokes first. Both go
 * through Unmark, so a marked vowel needs no row of its own.
 */
#include "courses/letters/letter_strokes.h"

#include <unordered_map>

#include "engine/io/files.h"
#include "engine/run/folders.h"

namespace {

constexpr float kGap = 0.45f, kBlank = 0.8f;  // between letters; width of a blank

// A line or an arc, sampled by its length.
struct Piece {
    std::function<Vec2(float part)> at;
    float length;
};

Piece ReadPiece(std::string_view text) {
    float n[6] = {};
    size_t count = 0;
    for (auto& word : Split(text.substr(1), " "))
        if (double number; !word.empty() && count < std::size(n)) {
            if (!ParseNumber(word, number)) throw std::runtime_error("not a number: " + word);
            n[count++] = float(number);
        }
    if (text[0] == 'L') {
        Vec2 from{n[0], n[1]}, to{n[2], n[3]};
        return {[=](float part) { return Lerp(from, to, part); }, Distance(from, to)};
    }
    // Whatever isn't an L is an arc: centre, radii, then two angles in degrees. An end smaller
    // than the start draws it clockwise.
    Vec2 centre{n[0], n[1]}, radii{n[2], n[3]};
    float from = Radians(n[4]), to = Radians(n[5]);
    // The length is the angle times the mean radius, exact for a circle: a quarter turn at radius
    // 0.5 gives 0.785.
    return {[=](float part) {
                float angle = from + (to - from) * part;
                return centre + Vec2{std::cos(angle) * radii.x, std::sin(angle) * radii.y};
            },
            std::abs(to - from) * (radii.x + radii.y) / 2};
}

using Letter = std::vector<std::vector<Piece>>;  // by stroke

const std::unordered_map<char32_t, Letter>& Letters() {
    // Read at the first call and kept; if reading throws, the next call tries again.
    static const auto letters = [] {
        std::unordered_map<char32_t, Letter> found;
        auto table = ReadFile(Folders::Assets() + "/letters/letters.tsv");
        if (!table) throw std::runtime_error(table.Error().details);
        for (auto& line : Split(*table, "\n")) {
            auto columns = Split(line, "\t");
            if (columns.size() != 2 || columns[0] == "letter" || line[0] == '#') continue;
            auto& letter = found[Decode(columns[0])[0]];
            for (auto& stroke : Split(columns[1], "|")) {
                letter.emplace_back();
                for (auto& piece : Split(stroke, ",")) letter.back().push_back(ReadPiece(Trim(piece)));
            }
        }
        return found;
    }();
    return letters;
}

LetterStroke Sample(const std::vector<Piece>& pieces, float spacing) {
    LetterStroke points{pieces.front().at(0)};
    for (auto& piece : pieces) {
        // A length of 1 at spacing 0.3 gives 3 steps; at least one, so that a short piece keeps
        // its end. Counting from 1 avoids doubling the point where two pieces meet.
        int steps = std::max(1, int(std::lround(piece.length / spacing)));
        for (int i = 1; i <= steps; ++i) points.push_back(piece.at(float(i) / float(steps)));
    }
    return points;
}

// "ǎ" is an "a" below a "ˇ". A mark takes the place of the dot of an i.
struct Marked {
    char32_t letter, mark = 0;
};
Marked Unmark(char32_t letter) {
    constexpr std::u32string_view kMarked = U"āáǎàēéěèīíǐìōóǒòūúǔùǖǘǚǜ", kPlain = U"aeiouü", kMarks = U"ˉˊˇˋ";
    auto found = kMarked.find(letter);
    // Each plain vowel has four marked forms, in the order of kMarks: ǘ is at 21, so 21 / 4 = 5
    // gives ü and 21 % 4 = 1 gives ˊ.
    return found == kMarked.npos ? Marked{letter} : Marked{kPlain[found / 4], kMarks[found % 4]};
}

// How far strokes reach to both sides at the height of tone marks.
struct Span {
    // Starts inside out, so strokes that stay low give infinities that don't widen the gap in
    // StrokesOfLetters.
    float left = std::numeric_limits<float>::infinity(), right = -left;
};
Span SpanBesideMarks(const std::vector<LetterStroke>& strokes) {
    constexpr float kLowestMark = 1.2f;
    Span span;
    for (auto& stroke : strokes)
        for (auto& point : stroke)
            if (point.y > kLowestMark) span = {std::min(span.left, point.x), std::max(span.right, point.x)};
    return span;
}

}  // namespace

std::vector<LetterStroke> StrokesOfLetters(std::string_view text, float spacing) {
    std::vector<LetterStroke> all;
    float right = 0;
    for (char32_t character : Decode(text)) {
        if (character == U' ') {
            right += kBlank;
            continue;
        }
        auto [name, mark] = Unmark(character);
        auto letter = Letters().find(name);
        if (letter == Letters().end()) throw std::runtime_error("no strokes for " + std::string(text));
        std::vector<LetterStroke> strokes;
        for (auto& pieces : letter->second) strokes.push_back(Sample(pieces, spacing));
        // Relies on the dot being the last stroke of the i.
        if (mark && name == U'i') strokes.pop_back();
        auto bounds = BoundsOf(strokes);
        if (mark) {
            strokes.push_back(Sample(Letters().at(mark)[0], spacing));
            // Centred over the letter and raised by what the letter has above 1: a top of 1.4
            // lifts the mark by 0.4.
            Vec2 middle{bounds.Center().x - BoundsOf({strokes.back()}).Center().x, std::max(0.f, bounds.Max().y - 1.0f)};
            for (auto& point : strokes.back()) point += middle;
        }
        // The first letter begins at 0, whatever blanks come before it. After one that ends at 0.9
        // the next begins at 1.35, or at 2.15 with a blank between.
        float shift = all.empty() ? -bounds.Min().x : right + kGap - bounds.Min().x;
        shift = std::max(shift, SpanBesideMarks(all).right + kGap - SpanBesideMarks(strokes).left);  // a mark is wider than an i
        for (auto& stroke : strokes) {
            for (auto& point : stroke) point.x += shift;
            all.push_back(std::move(stroke));
        }
        right = bounds.Max().x + shift;
    }
    return all;
}

bool HasLetterStrokes(std::string_view text) {
    auto characters = Decode(text);
    // Blanks alone don't count: they give no strokes, and BoundsOf throws without a first point.
    return !Trim(text).empty() && std::ranges::all_of(characters, [](char32_t c) { return c == U' ' || Letters().contains(Unmark(c).letter); });
}

Rect BoundsOf(const std::vector<LetterStroke>& strokes) {
    Rect bounds = Rect::Around(strokes.at(0).at(0), {});
    for (auto& stroke : strokes)
        for (auto& point : stroke) bounds = bounds.Including(point);
    return bounds;
}
