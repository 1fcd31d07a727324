#pragma once
#include "engine/gfx/camera.h"
#include "engine/gfx/screen.h"
#include "engine/prelude.h"
#include "engine/run/window.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"
#include "engine/skeleton/armature_view.h"
#include "engine/ui/canvas.h"
#include "engine/ui/rounded_box.h"
#include "engine/ui/text.h"
#include "standin/tables.h"
#include "ui/places/place.h"

// A page of a picture book, described by a table row. It is drawn like a screen of the app, in any shape:
//
//   auto picture = DrawBookPage({"Meadow", "morning", {"elephant", "vom:greet"}, "你好，小象！"}, 1280, 720);
//   WriteMade(file, picture->EncodePng());
struct BookPage {
    std::string place, light;         // of assets/places
    std::vector<std::string> things;  // from left to right: pictures of assets/pictures, or friends with a movement ("vom:greet")
    std::string sentence = {};        // written below; when empty, the things take up all the room
    bool isTitle = false;             // the sentence is written large
    float lift = 0;                   // how far things are raised when a list writes over the lower edge
    bool isTold = false;              // friends in the lower corners tell the story, so the place leaves those clear
};

namespace book_page {

constexpr float kHeight = 720;  // of the page, in units of its canvas
constexpr float kGround = 128;  // the height on which things stand
inline const Color kInk = Color::Hex(0x34315A), kPaper = Color::Hex(0xFFF8EC), kShadow = kInk.WithAlpha(0.16f);

// How a picture is shown, from content/data/books/things.tsv.
struct Manner {
    float height = 100;
    std::string at = "ground", looks;
};
inline Manner MannerOf(const std::string& picture) {
    static const auto table = standin::ReadTable("books/things");
    for (auto& row : table)
        if (row["picture"] == picture) return {row["height"].get<float>(), row["at"], row["looks"]};
    return {};
}

// The part inside the empty margin that drawings have.
inline Rect DrawnPart(const Texture& picture) {
    int width = picture.Width(), left = width, right = 0, low = picture.Height(), top = 0;
    auto pixels = picture.Pixels();
    for (int i = 0; i < width * picture.Height(); ++i) {
        if (pixels[size_t(i) * 4 + 3] < 128) continue;
        left = std::min(left, i % width);
        right = std::max(right, i % width + 1);
        low = std::min(low, i / width);
        top = std::max(top, i / width + 1);
    }
    return {float(left), float(low), float(right - left), float(top - low)};
}

struct Thing {
    Ref<SceneObject> object;
    Manner manner;
    Rect area;  // the drawn part at scale 1, relative to the object's position

    bool HangsAbove() const { return manner.at == "sky" || manner.at == "said"; }
    float WidthAt(float height) const { return area.width * height / area.height; }
    void Stand(Vec2 foot, float height, bool isMirrored = false) const {
        float scale = height / area.height, side = isMirrored ? -scale : scale;
        object->SetLocalScale({side, scale, 1});
        object->SetAnchoredPosition(foot - Vec2(area.Center().x * side, area.y * scale));
    }
};

inline Thing MakeFriend(SceneObject* page, const std::string& name, const std::string& movement) {
    constexpr float kTellingMoment = 0.4f;
    auto skeleton = Load<SkeletonData>("figures/" + name);
    if (!skeleton) throw std::runtime_error("there is no figure " + name);
    auto* figure = page->NewChild(name)->Add<ArmatureView>();
    figure->Build(skeleton);
    if (!figure->HasAnimation(movement)) throw std::runtime_error(name + " has no movement \"" + movement + "\"");
    figure->ShowAt(movement, kTellingMoment);
    auto bounds = figure->WorldBounds();
    auto low = page->ToLocal(bounds.Min()), high = page->ToLocal(bounds.Max());
    return {figure->object, {name == "vom" ? 100.f : 85.f, "ground", "right"}, {low.x, low.y, high.x - low.x, high.y - low.y}};
}

inline Thing MakeThing(SceneObject* page, const std::string& what) {
    if (auto colon = what.find(':'); colon != what.npos) return MakeFriend(page, what.substr(0, colon), what.substr(colon + 1));
    auto* image = page->NewChild(what)->Add<Image>();
    image->sprite = Load<Sprite>("pictures/" + what);
    if (!image->sprite) throw std::runtime_error("there is no picture " + what);
    image->SetNativeSize();
    auto part = DrawnPart(*image->sprite->texture);
    return {image->object, MannerOf(what), {part.x - image->object->Size().x / 2, part.y - image->object->Size().y / 2, part.width, part.height}};
}

inline void AddDisc(SceneObject* page, Vec2 middle, Vec2 size, Color color) {
    auto* disc = page->NewChild("Disc")->Add<ShapeImage>();
    disc->color = color;
    disc->object->SetSize({size.x, size.x});
    disc->object->SetLocalScale({1, size.y / size.x, 1});
    disc->object->SetAnchoredPosition(middle);
}

// Places things side by side in the middle, in proportion to each other and as large as there is room.
inline void PlaceInRow(SceneObject* page, const std::vector<Thing>& things, float width) {
    constexpr float kTallest = 330, kGap = 34, kInTheAir = 120, kInTheSea = 34, kSeaDepth = 260;
    constexpr float kAlone = 0.46f, kTogether = 0.8f;  // shares of the page's width for things
    float tallest = 0, together = 0, most = width * (things.size() == 1 ? kAlone : kTogether);
    for (auto& thing : things) {
        tallest = std::max(tallest, thing.manner.height);
        together += thing.WidthAt(thing.manner.height);
    }
    float gaps = kGap * float(things.size() - 1), unit = std::min(kTallest / tallest, (most - gaps) / together);
    float x = -(together * unit + gaps) / 2;
    for (auto& thing : things) {
        float height = thing.manner.height * unit, room = thing.WidthAt(height);
        Vec2 foot{x + room / 2, kGround};
        bool looksAway = things.size() > 1 && !thing.manner.looks.empty() && (thing.manner.looks == "right") == (foot.x > 0);
        if (thing.manner.at == "sea") thing.Stand(foot + Vec2(0, kInTheSea), std::min(height, kSeaDepth), looksAway);
        else {
            AddDisc(page, foot, {room * 0.8f, 26}, kShadow);
            thing.Stand(foot + Vec2(0, thing.manner.at == "ground" ? 0 : kInTheAir), height, looksAway);
        }
        x += room + kGap;
    }
}

// Places a thing above the others, `along` the page from 0 to 1, but left of `end`, where the next thing begins.
inline void PlaceAbove(SceneObject* page, const Thing& thing, float along, float width, float& end) {
    constexpr float kSky = 590, kSide = 190, kUnit = 1.5f, kBubble = 176, kGap = 8;
    bool isSaid = thing.manner.at == "said";
    float height = thing.manner.height * kUnit, room = isSaid ? kBubble : thing.WidthAt(height);
    Vec2 middle{std::min((along - 0.5f) * (width - 2 * kSide), end - room / 2), kSky};
    end = middle.x - room / 2 - kGap;
    if (isSaid) {
        AddDisc(page, middle, {kBubble + 8, kBubble + 8}, kInk);
        AddDisc(page, middle, {kBubble, kBubble}, kPaper);
        height = std::min(height, kBubble * 0.7f);
    }
    thing.Stand(middle - Vec2(0, height / 2), height);
    thing.object->SetAsLastSibling();
}

// Snow covers the whole page, behind everything else.
inline void LetItSnow(SceneObject* page, float width) {
    constexpr int kRows = 7;
    constexpr float kStep = 90;
    for (int row = 0; row < kRows; ++row)
        for (int i = 0; float(i) * kStep < width; ++i) {
            float size = float(10 + (i * 7 + row * 3) % 4 * 4);
            AddDisc(page, {(float(i) + (row % 2 ? 0.2f : 0.7f)) * kStep - width / 2, kHeight - 30 - float(row) * kStep + float(i * 5 % 7) * 12}, {size, size}, kWhite);
        }
}

inline void PlaceThings(SceneObject* page, const std::vector<std::string>& names, float width) {
    std::vector<Thing> row;
    std::vector<std::pair<Thing, float>> above;
    for (size_t i = 0; i < names.size(); ++i) {
        if (names[i] == "snow") LetItSnow(page, width);
        else if (auto thing = MakeThing(page, names[i]); thing.HangsAbove()) above.emplace_back(thing, (float(i) + 0.5f) / float(names.size()));
        else row.push_back(thing);
    }
    if (row.empty())  // a thing like the moon may fill the page by itself
        for (auto& [thing, along] : std::exchange(above, {})) row.push_back(thing);
    if (!row.empty()) PlaceInRow(page, row, width);
    constexpr float kButtons = 256;  // the page's number and a button, in its upper right corner
    float end = width / 2 - kButtons;
    for (auto& [thing, along] : std::views::reverse(above)) PlaceAbove(page, thing, along, width, end);
    for (auto& thing : row) thing.object->SetAsLastSibling();
}

inline void Write(SceneObject* page, const std::string& sentence, bool isTitle, float width) {
    constexpr float kSides = 170, kPadding = 36;
    auto* strip = page->NewChild("Strip")->Add<RoundedBox>();
    strip->color = kPaper;
    strip->radius = -1;
    auto* text = strip->object->NewChild("Text")->Add<Text>();
    text->text = sentence;
    text->bold = true;
    text->color = kInk;
    text->wraps = false;
    text->fontSize = isTitle ? 60 : 46;
    text->fontSize *= std::min(1.f, (width - 2 * (kSides + kPadding)) / text->PreferredWidth());
    strip->object->SetSize({text->PreferredWidth() + 2 * kPadding, text->fontSize * 1.6f});
    strip->object->SetAnchoredPosition({0, 58});
}

}  // namespace book_page

inline Shared<Texture> DrawBookPage(const BookPage& page, int width, int height) {
    using namespace book_page;
    if (Window::IsOpen()) Window::SetSize(width, height);
    else Window::Open({.width = width, .height = height, .visible = false});
    World::Shutdown();
    auto* camera = NewObject("Camera")->Add<Camera>();
    camera->object->tag = "MainCamera";
    auto* canvas = NewObject("Canvas")->Add<Canvas>()->object;
    auto* scenery = Spawn("places/" + page.place, canvas);
    scenery->Need<Place>()->SetTint(page.light);
    if (auto* sun = scenery->FindBelow("Sun"); sun && std::ranges::count(page.things, "sun")) sun->SetActive(false);
    if (page.isTold) scenery->Need<Place>()->ClearGround();
    auto* sheet = canvas->NewChild("Page");
    sheet->SetAnchors({0.5f, 0}, {0.5f, 0});
    sheet->SetSize({0, 0});
    sheet->SetAnchoredPosition({0, page.lift});
    float inner = kHeight * float(width) / float(height);
    PlaceThings(sheet, page.things, inner);
    if (!page.sentence.empty()) Write(sheet, page.sentence, page.isTitle, inner);
    PlayStep(kStepSeconds);
    return Screen::Capture();
}
