/*
 * Lets a finger colour the pixels of a sprite and decides when enough of them are done. While the
 * paper is touched, `OnTick` sends the place to `PenBrush`, which changes pixels in the canvas's
 * own texture and keeps `targets` in step with them. When the finger lifts, a copy of the picture
 * goes to a worker to be cached, and the canvas asks `DrawerManager` to announce the step if it is
 * done. `DrawerManager` finds canvases by number, moves the current one on and hands it the chosen
 * colour.
 */
#include "courses/english/painting/painting_canvas.h"

#include <climits>
#include <cmath>

#include "courses/english/painting/json_deserialize.h"
#include "engine/core/worker_line.h"
#include "engine/gfx/camera.h"
#include "engine/gfx/sprite_view.h"
#include "engine/input/input.h"
#include "engine/io/files.h"
#include "engine/run/folders.h"
#include "hotfix/bundle_cache.h"
#include "ui/tools/touch_util.h"

SC_CLASS(PaintingCanvas, Component, Pen_Width, Reset_Canvas_On_Play, ExecuteAsync, ResetCanvas)
SC_ALIAS("Drawable", PaintingCanvas)
SC_CLASS(DrawerManager, Component, folder, current_id, AddDraws, ChangeDrawable, EnableCurrentDrawable, DisEnableCurrentDrawable,
         SetPen_WidthForCurrentDrawable, ShowNextStep, ShowPreStep, GetIncreasedStep, Count)

namespace {

constexpr uint32_t kTouchLayer = 1 << 8;
// `kUntilReady` is in seconds. `kEnough` is compared with the share of target pixels still
// uncoloured, not with the share that is done.
constexpr double kUntilReady = 0.03, kEnough = 0.5;

struct PixelMatrix {
    int x, y;
};
struct PixelDatas {
    std::vector<PixelMatrix> matrix;
};

WorkerLine& CacheLine() {  // a single line, so that pictures are written before their folder is deleted
    static WorkerLine line;
    return line;
}
std::string CacheTop() { return Folders::Persistent() + "/CacheOfPainting/"; }

// Reads the texture's bytes in fours as r, g, b, a. `PaintColour` must therefore stay exactly four
// bytes in that order.
PaintColour* PixelsOf(Texture& picture) { return reinterpret_cast<PaintColour*>(picture.Pixels().data()); }
Ref<DrawerManager> Manager() { return FindComponent<DrawerManager>(true); }

}  // namespace

// ---------- One step

std::string PaintingCanvas::CacheFolder() const { return CacheTop() + Manager()->folder; }

void PaintingCanvas::OnWake() {
    auto* view = Need<SpriteView>();
    picture = Make<Texture>();
    picture->Replace(*view->sprite->texture);
    // The view now shows the texture that the brush changes; the old pivot is kept so that the
    // sprite doesn't shift.
    view->sprite = Make<Sprite>(picture, view->sprite->pivot);
    if (Reset_Canvas_On_Play) ResetCanvas();
}

void PaintingCanvas::ResetCanvas() {
    auto* pixels = PixelsOf(*picture);
    // Pixels with alpha 0 are left alone: they are the outside of the shape, and
    // `MarkPixelToChange` tells them from blank paper by that zero.
    for (size_t i = 0, count = picture->Pixels().size() / 4; i < count; ++i)
        if (pixels[i].a > 0) pixels[i] = kNoPaint;
    picture->Changed();
    lastPixel.reset();
}

void PaintingCanvas::OnStart() {
    try {
        ReadMask();
    } catch (const std::exception& e) {
        LogWarning(object->Path() + ": can't read the mask: " + e.what());  // then any stroke completes the step
    }
    After(kUntilReady, [this] { isReady = true; });
}

void PaintingCanvas::ReadMask() {
    auto file = Manager()->folder + "/Json/" + object->name + ".json";
    auto text = ResourcesUtil::Load<TextAsset>(file);
    if (!text) throw BadValue("there is no " + file);
    JsonDeserialize<PixelDatas> mask(text->text, {"matrix"}, {JsonDeserializeType::Type::List});
    auto x = mask.GetListToInt("x"), y = mask.GetListToInt("y");
    // Points are rebuilt by pairing the two lists by place, so lists of different length can't be
    // used. Throwing before `targets` is filled leaves the canvas without a mask.
    if (x.size() != y.size()) throw BadValue(file + " has points without x or y");
    targets.assign(size_t(picture->Width() * picture->Height()), 0);
    // Rows lie one after another: with a width of 100, the point (3, 2) becomes index 203. Points
    // outside the picture are dropped.
    for (size_t i = 0; i < x.size(); ++i)
        if (x[i] >= 0 && x[i] < picture->Width() && y[i] >= 0 && y[i] < picture->Height()) targets[size_t(x[i] + y[i] * picture->Width())] = 1;
    // Counted from the pixels and not from the list, so a point given twice counts once.
    targetCount = int(std::ranges::count(targets, 1));
}

bool PaintingCanvas::IsPaperTouched() {
    auto* touched = Input::PointerIsHeld() ? TouchUtil::ObjectUnderPointer(kTouchLayer) : nullptr;
    return touched && touched->name == "TouchArea";
}

// A stroke ends when the finger lifts, on the paper or beside it. Beside the paper the brush draws nothing, and no line
// joins the places where it left and came back.
void PaintingCanvas::OnTick() {
    if (isReady && IsPaperTouched()) {
        isInStroke = true;
        return PenBrush(TouchUtil::GetCurrentPlatformClickPosition(Camera::Main()));
    }
    LiftBrush();
    // The order of the test matters: while the finger is still down beside the paper, `isInStroke`
    // isn't cleared, and the stroke can still end properly later.
    if (Input::PointerIsHeld() || !std::exchange(isInStroke, false)) return;
    Save();
    ExecuteAsync();
}

Vec2 PaintingCanvas::WorldToPixelCoordinates(Vec2 world) const {
    // The object's origin is taken as the middle of the picture: with a width of 200, a local x of
    // 0 gives column 100. The result may lie outside the picture; `PenBrush` cuts it off.
    Vec2 local = object->ToLocal(world) * kPixelsPerUnit;
    return {std::round(float(picture->Width()) / 2 + local.x), std::round(float(picture->Height()) / 2 + local.y)};
}

// Stamps squares from the last place to this one. Together they cover one span of each row, which is painted once.
void PaintingCanvas::PenBrush(Vec2 world) {
    // The first touch of a stroke has no last place, so it starts and ends at the same point and
    // stamps one square.
    Vec2 to = WorldToPixelCoordinates(world), from = lastPixel.value_or(to);
    lastPixel = to;
    // Rows that the brush can reach, cut to the picture. From y 50 to y 60 with a width of 10,
    // these are rows 40 to 70. A brush wholly above or below the picture leaves none.
    int low = std::max(int(std::min(from.y, to.y)) - Pen_Width, 0), high = std::min(int(std::max(from.y, to.y)) + Pen_Width, picture->Height() - 1);
    if (low > high) return;
    struct Piece {
        // An empty span: left is greater than right, so the painting loop below does nothing for
        // it.
        int left = INT_MAX, right = -1;
    };
    std::vector<Piece> rows(size_t(high - low + 1));
    float way = Distance(from, to);
    // Steps of one pixel leave no gaps between squares. A way of 2.5 is stamped at 0, 1 and 2, and
    // the next move starts from the exact end.
    for (float done = 0; done <= way; ++done) {
        Vec2 place = way > 0 ? Lerp(from, to, done / way) : to;
        int x = int(place.x), y = int(place.y);
        for (int row = std::max(y - Pen_Width, low); row <= std::min(y + Pen_Width, high); ++row) {
            auto& piece = rows[size_t(row - low)];
            piece = {std::min(piece.left, std::max(x - Pen_Width, 0)), std::max(piece.right, std::min(x + Pen_Width, picture->Width() - 1))};
        }
    }
    Piece all;
    for (int row = low; row <= high; ++row) {
        auto& piece = rows[size_t(row - low)];
        for (int column = piece.left; column <= piece.right; ++column) MarkPixelToChange(size_t(column + row * picture->Width()));
        all = {std::min(all.left, piece.left), std::max(all.right, piece.right)};
    }
    // Reports just the block that encloses the spans, not the whole picture.
    if (all.left <= all.right) picture->Changed(all.left, low, all.right - all.left + 1, high - low + 1);
}

void PaintingCanvas::MarkPixelToChange(size_t index) {
    auto& pixel = PixelsOf(*picture)[index];
    // Skips pixels that already have the colour and those outside the shape.
    if (pixel == Pen_Colour || pixel.a == 0) return;
    pixel = Pen_Colour;
    isPainted = true;
    // Erasing turns a target back to 1, so a finished step can become unfinished. Pixels that
    // aren't targets stay 0 whatever is painted on them.
    if (!targets.empty() && targets[index]) targets[index] = Pen_Colour == kNoPaint ? 1 : -1;
}

void PaintingCanvas::ExecuteAsync() {
    // With 400 targets, 200 left give 0.5 and the step is done; 201 left are too many. Without
    // targets, `isPainted` decides.
    bool isDone = targetCount ? double(std::ranges::count(targets, 1)) / targetCount <= kEnough : isPainted;
    if (isDone) Manager()->ShowNextStep();
}

void PaintingCanvas::Save() const {
    // The pixels are copied here so that painting can go on, or the canvas disappear, while the
    // worker encodes them. The folder is also looked up before the work is handed over.
    auto pixels = std::make_shared<std::vector<uint8_t>>(picture->Pixels().begin(), picture->Pixels().end());
    CacheLine().Run([pixels, width = picture->Width(), height = picture->Height(), folder = CacheFolder(), name = EncryptKey::Encrypt(object->name)] {
        Texture copy(width, height);
        std::ranges::copy(*pixels, copy.Pixels().begin());
        auto saved = MakeFolders(folder) ? WriteFile(folder + "/" + name + ".png", copy.EncodePng(), 0600) : Failure{{}, folder};
        if (!saved) LogWarning("can't save a painting: " + saved.Error().details);
    });
}

void PaintingCanvas::OnDestroy() {
    // Removes the cache of all paintings, not just this canvas's file, and ignores a failure.
    CacheLine().Run([] { (void)DeleteTree(CacheTop()); });
}

// ---------- All steps

void DrawerManager::AddDraws(const std::string& key, SceneObject* canvas) {
    // A key that is already there keeps its first canvas. The map sorts keys as text, "10" before
    // "2", so steps are looked up by key and not by order.
    draws.try_emplace(key, Ref(canvas)->Need<PaintingCanvas>());
    if (draws.size() == 1) current = draws.begin()->second;
    current_id = 1;
}

PaintingCanvas* DrawerManager::Canvas(int number) const {
    auto found = draws.find(std::to_string(number));
    return found == draws.end() ? nullptr : found->second.Get();
}

void DrawerManager::ChangeDrawable(const std::string& key) {
    // Looked up first, so an unknown key leaves the current step as it is.
    auto next = draws.find(key);
    if (next == draws.end()) return LogError("the painting has no step " + key);
    // Must come before `current` changes, because `Enable` acts on whichever canvas is current.
    DisEnableCurrentDrawable();
    current_id = std::stoi(key);
    current = next->second;
    current->Pen_Colour = Pen_Colour;
    EnableCurrentDrawable();
}

void DrawerManager::Enable(bool isEnabled) {
    if (!current) return;
    current->SetEnabled(isEnabled);
    // Forgets the last place, so no line is drawn from it when the canvas is used again.
    current->LiftBrush();
}

void DrawerManager::SetColorForCurrentDrawable(PaintColour colour) {
    // Remembered here as well, so that `ChangeDrawable` can give it to the next canvas.
    Pen_Colour = colour;
    if (current) current->Pen_Colour = colour;
}
void DrawerManager::SetPen_WidthForCurrentDrawable(int width) {
    if (current) current->Pen_Width = width;
}

void DrawerManager::ShowNextStep() {
    step = current_id;
    // With three canvases, steps 1 and 2 raise `stepDone` and step 3 raises `lastStepDone`.
    if (current_id >= Count()) lastStepDone();
    else stepDone();
}
void DrawerManager::ShowPreStep() {
    if (current) current->ExecuteAsync();
}

// ---------- Names of files

namespace {

constexpr std::string_view kOriginal = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789-_";
constexpr std::string_view kReplace = "q7Zd_mB2xKfR9vTgWc0LpYj4sHnE-uA6oVtI1bXkDzPyQ8iCaGhM3rFeS5wNlJOU";
// `Exchange` uses a place found in one table as an index into the other, so a shorter table would
// be read past its end.
static_assert(kOriginal.size() == kReplace.size());

std::string Exchange(std::string text, std::string_view from, std::string_view to) {
    for (char& letter : text)
        if (auto place = from.find(letter); place != from.npos) letter = to[place];
    return text;
}

}  // namespace

std::string EncryptKey::Encrypt(std::string text) { return Exchange(std::move(text), kOriginal, kReplace); }
// Swapping the tables undoes `Encrypt` only as long as both hold the same letters, each of them
// once.
std::string EncryptKey::DeEncrypt(std::string text) { return Exchange(std::move(text), kReplace, kOriginal); }
