/*
 * Takes a drawing apart into its main colours and packs each as one step of painting. A Painting
 * crops the sheet, counts the colours of the group "color" and gives each coloured pixel to one
 * step; Scene, Shape and Mask then turn the steps into the scene, the white shapes and the grids
 * of points. The position of a step in the sorted list, counted from 1, ties all its parts
 * together, from canvas1.png and canvas1.json to the objects canvas1 and guide1. Run either prints
 * the steps or writes the packs.
 */
#include <fmt/format.h>

#include <pugixml.hpp>
#include <sstream>

#include "engine/gfx/texture.h"
#include "maker.h"
#include "standin/tables.h"

namespace {

namespace fs = std::filesystem;

constexpr const char* kUsage =
    R"(make_packs english_paintings --steps PICTURE…

Makes the packs of all pictures to colour in content/data/english/paintings.tsv from those in assets/pictures: a step for each colour
with its own shape, and the lines that lie on top. Writes them to FOLDER/paintings.
With --steps, only prints the steps of these pictures: each colour, and its share of the coloured area.)";

// A mask samples every fifth pixel in both directions, which makes 144 x 144 points at most.
constexpr int kSide = 720, kMaskStep = 5;
constexpr double kLeastPart = 0.04;  // of the coloured area; smaller areas join the most similar colour

struct Rgb {
    int r, g, b;
    auto operator<=>(const Rgb&) const = default;
    // The squared distance is enough, as it only serves to find the nearest colour. Its greatest
    // value, 195075 from black to white, fits an int easily.
    int DistanceTo(const Rgb& o) const { return (r - o.r) * (r - o.r) + (g - o.g) * (g - o.g) + (b - o.b) * (b - o.b); }
};

// A picture, taken apart into its colours.
class Painting {
public:
    explicit Painting(const std::string& name) : source(ReadMade(fs::path(Folders::Assets()) / "pictures" / (name + ".svg"))) {
        // Must come before the other drawings, as it sets the viewBox that Draw uses. Otherwise
        // the areas and the lines would be taken from the uncropped picture.
        FillSheet();
        // Flat drawing keeps the edges hard. Smooth edges would mix neighbouring colours and add
        // many false ones to the counts.
        auto flat = Draw("color", true);
        std::map<Rgb, int> counts;
        auto at = [&](int i) { return Rgb{flat->Pixels()[size_t(i) * 4], flat->Pixels()[size_t(i) * 4 + 1], flat->Pixels()[size_t(i) * 4 + 2]}; };
        auto isColoured = [&](int i) { return flat->Pixels()[size_t(i) * 4 + 3] > 127; };
        int all = 0;
        for (int i = 0; i < kSide * kSide; ++i)
            if (isColoured(i)) {
                ++counts[at(i)];
                ++all;
            }
        // With 200000 coloured pixels, a colour needs 8000 to become a step. The pixels of the
        // others aren't lost: the loop below gives them to a step.
        for (auto& [colour, count] : counts)
            if (count >= kLeastPart * all) steps.push_back({colour, std::vector<bool>(size_t(kSide * kSide)), double(count) / all});
        std::ranges::sort(steps, std::greater(), &Step::part);
        // This also happens if there are colours, but each of them covers less than the least
        // part.
        if (steps.empty()) throw std::runtime_error(name + " has no areas to colour");
        // Each coloured pixel joins exactly one step. A colour that has its own step is at
        // distance 0 from it; a rarer one goes to the most similar, and on a tie to the larger,
        // which stands first.
        for (int i = 0; i < kSide * kSide; ++i)
            if (isColoured(i)) std::ranges::min_element(steps, {}, [&](auto& step) { return step.colour.DistanceTo(at(i)); })->area[size_t(i)] = true;
    }

    struct Step {
        Rgb colour;
        std::vector<bool> area;  // by pixel, from the lowest row up
        // Share of the coloured pixels with exactly this colour, measured before the smaller areas
        // join, so the shares of all steps may add up to less than 1.
        double part;
    };
    std::vector<Step> steps;  // the largest area first

    std::string Lines() const { return Draw("line", false)->EncodePng(); }

    // A picture that is white where the child may paint.
    static std::string Shape(const Step& step) {
        Texture shape(kSide, kSide);
        // Fills all four channels alike: opaque white inside the area, fully transparent outside.
        for (size_t i = 0; i < step.area.size(); ++i) std::fill_n(shape.Pixels().begin() + long(i) * 4, 4, step.area[i] ? 255 : 0);
        return shape.EncodePng();
    }
    // A grid of points in the area that is to be coloured.
    static std::string Mask(const Step& step) {
        std::string points;
        // Points are in pixels with y counted from the lowest row, like the area itself: x 5 and y
        // 10 stand for pixel 5 + 10 * 720 = 7205.
        for (int y = 0; y < kSide; y += kMaskStep)
            for (int x = 0; x < kSide; x += kMaskStep)
                if (step.area[size_t(x + y * kSide)]) points += fmt::format("{}{{\"x\":{},\"y\":{}}}", points.empty() ? "" : ",", x, y);
        return "{\"matrix\":[" + points + "]}";
    }

private:
    // Crops the drawing, so that a small animal fills its sheet like a big one.
    void FillSheet() {
        constexpr float kUnits = 72, kMargin = 0.03f;  // the size of the drawings, and the share of it that stays free on each side
        // The viewBox is still empty here, so this shows the whole drawing.
        auto lines = Draw("line", false);
        // A negative x means that no pixel of a line has been found yet; real places start at 0.
        Rect used{-1, 0, 0, 0};
        for (int i = 0; i < kSide * kSide; ++i) {
            // The pixels start at the lowest row, but y in an SVG grows downwards, so the rows are
            // turned over.
            Vec2 place(float(i % kSide), float(kSide - 1 - i / kSide));
            if (lines->Pixels()[size_t(i) * 4 + 3] > 127) used = used.x < 0 ? Rect{place.x, place.y, 0, 0} : used.Including(place);
        }
        // Turns pixels into units of the drawing, 0.1 for each. If the lines are 400 pixels wide
        // and 300 high, the longer side counts: 40 units, and 42.4 with both margins.
        float unit = kUnits / kSide, side = std::max(used.width, used.height) * unit * (1 + 2 * kMargin);
        // The view is a square around the middle of the lines, so the shorter direction gets its
        // spare room evenly on both sides.
        Vec2 corner = used.Center() * unit - Vec2(side, side) / 2;
        viewBox = fmt::format("{} {} {} {}", corner.x, corner.y, side, side);
    }

    // Draws one group of the picture alone.
    Shared<Texture> Draw(const char* group, bool isFlat) const {
        pugi::xml_document drawing;
        // Parses the source anew each time, as the groups removed below are needed by the next
        // call.
        drawing.load_string(source.c_str());
        auto top = drawing.child("svg");
        for (auto child = top.first_child(); child;) {
            // Fetched before the child may be removed, since a removed node can't lead to its
            // sibling.
            auto next = child.next_sibling();
            // Only groups directly below the svg element are dropped; anything else there, such as
            // shared definitions, stays for the group that is drawn.
            if (std::string_view(child.name()) == "g" && std::string_view(child.attribute("id").value()) != group) top.remove_child(child);
            child = next;
        }
        // The svg element must already have these attributes and a viewBox: set_value does nothing
        // on a missing one.
        for (auto* side : {"width", "height"}) top.attribute(side).set_value(kSide);
        if (!viewBox.empty()) top.attribute("viewBox").set_value(viewBox.c_str());
        if (isFlat) top.append_attribute("shape-rendering") = "crispEdges";
        std::ostringstream text;
        drawing.save(text);
        auto drawn = Texture::Decode(text.str());
        if (!drawn) throw std::runtime_error(drawn.Error().details);
        return *drawn;
    }

    std::string source, viewBox;
};

// The colour that hints at a step on white paper, where white itself wouldn't show.
Rgb HintOf(const Rgb& colour) {
    constexpr Rgb kInsteadOfWhite{91, 160, 255};
    constexpr int kBright = 225;
    // Looks at the darkest channel, so only near whites are replaced: (240, 240, 240) becomes
    // blue, while the pale yellow (255, 255, 200) keeps its colour.
    return std::min({colour.r, colour.g, colour.b}) > kBright ? kInsteadOfWhite : colour;
}

// Gives #RRGGBBAA: the blue that replaces white, with alpha 90, becomes #5BA0FF5A.
std::string Hex(const Rgb& colour, int alpha) { return fmt::format("#{:02X}{:02X}{:02X}{:02X}", colour.r, colour.g, colour.b, alpha); }

// The scene of a painting: a template of the program, with the steps of this picture.
std::string Scene(const Painting& painting, const std::string& folder, const std::string& word) {
    constexpr int kHint = 90;
    std::string canvases, guides, canvasList, guideList, fades, events, slots;
    for (size_t i = 0; i < painting.steps.size(); ++i) {
        auto number = std::to_string(i + 1);
        // Each later canvas sorts above the earlier ones, from 10 upwards, and all of them above
        // the guides at 5. Only the first is on layer 0.
        canvases += fmt::format("      <Object name=\"canvas{0}\" layer=\"{1}\"><SpriteView sprite=\"canvas{0}\" sortingOrder=\"{2}\"/><PaintingCanvas Pen_Width=\"26\" enabled=\"false\"/></Object>\n",
                                number, i ? 4 : 0, 10 + i);
        guides += fmt::format("      <Object name=\"guide{0}\"{3}><SpriteView sprite=\"canvas{0}\" color=\"{1}\" sortingOrder=\"{2}\"/></Object>\n", number,
                              Hex(HintOf(painting.steps[i].colour), kHint), 5, i ? "" : " scale=\"0.9\"");
        auto comma = i ? "," : "";
        canvasList += fmt::format("{}@/Painting/Paper/canvas{}", comma, number);
        guideList += fmt::format("{}@/Painting/Paper/guide{}", comma, number);
        slots += fmt::format("{}step{}", comma, number);
        fades += fmt::format("<item sceneObject=\"@/Painting/Paper/guide{}\" fade_alpha=\"1\"/>", number);
        // One event for each step after the first: three steps give FadePicture(1) and
        // FadePicture(2).
        if (i) events += fmt::format("<item happens=\"@:FadePicture({})\"/>", i);
    }
    return fmt::format(R"(<Scene>
  <Use template="english/Painting" name="Painting">
    <Object name="Main Camera">
      <MainActivity draw_picture_list="{}" picture_list="{}" skeleton_replace_obj="{}">
        <fade_obj>{}</fade_obj><Event>{}</Event>
        <clips><item>{}</item><item>sounds/right</item><item>What a beautiful {}</item></clips>
      </MainActivity>
    </Object>
    <Object name="manage"><DrawerManager folder="{}"/></Object>
    <Object name="Paper">
{}{}      <Object name="Lines"><SpriteView sprite="lines"/></Object>
    </Object>
    <Object name="figure"><ArmatureView><replaced><item slot="lines" sprite="lines"/></replaced></ArmatureView></Object>
    <Object name="word"><Object name="Text"><WorldText text="{}"/></Object></Object>
  </Use>
</Scene>
)", canvasList, guideList, slots, fades, events, word, word, folder, guides, canvases, word);
}

MadePack MakePack(const standin::Json& row) {
    auto picture = row["image"].get<std::string>(), word = row["name"].get<std::string>(), number = std::to_string(row["draw_id"].get<int>());
    Painting painting(picture);
    // The image name is passed as the folder of the scene, so it must match the folder that the
    // masks are put into below.
    std::vector<ZippedFile> files{{"resource_android/scene_1.xml", Scene(painting, picture, word)}, {"resource_android/levelresources/lines.png", painting.Lines()}};
    for (size_t i = 0; i < painting.steps.size(); ++i) {
        auto canvas = "canvas" + std::to_string(i + 1);
        files.push_back({"resource_android/levelresources/" + canvas + ".png", Painting::Shape(painting.steps[i])});
        files.push_back({"resource_android/levelresources/" + picture + "/Json/" + canvas + ".json", Painting::Mask(painting.steps[i])});
    }
    return {{{"package_id", number}, {"item_id", number}, {"ver", "1.0"}}, Bundled(files)};
}

bool Run(const Maker::Arguments& arguments) {
    if (arguments.empty()) return false;
    if (arguments[0] == "--steps") {
        for (size_t i = 1; i < arguments.size(); ++i) {
            std::printf("%s", arguments[i].c_str());
            // Cuts off the number sign and the alpha, which leaves entries like 5BA0FF=40%.
            for (auto& step : Painting(arguments[i]).steps) std::printf(" %s=%.0f%%", Hex(step.colour, 255).substr(1, 6).c_str(), step.part * 100);
            std::printf("\n");
        }
        return true;
    }
    std::vector<MadePack> packs;
    for (auto& row : standin::ReadRows("english/paintings")) packs.push_back(InRow(row, [&] { return MakePack(row); }));
    WriteShelf(fs::path(arguments[0]) / "paintings/from-pictures", packs);
    return true;
}

}  // namespace

static const Maker maker("english_paintings", kUsage, Run);
