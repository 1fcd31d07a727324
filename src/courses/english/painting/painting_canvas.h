#pragma once
#include "engine/gfx/sprite.h"
#include "engine/prelude.h"

// A colour as a picture stores it.
struct PaintColour {
    uint8_t r = 0, g = 0, b = 0, a = 0;
    bool operator==(const PaintColour&) const = default;
};
inline constexpr PaintColour kOrangePaint{254, 140, 35, 255};
inline constexpr PaintColour kNoPaint{255, 255, 255, 2};  // nearly invisible, but not quite: fully transparent pixels take no paint

// One step of a picture to colour: a sprite that takes paint only within its own shape. The step is done when half of it
// is coloured. `DrawerManager` enables one step at a time.
class PaintingCanvas : public Component {
public:
    int Pen_Width = 10;  // pixels from the middle of the square brush to each side
    PaintColour Pen_Colour = kOrangePaint;
    bool Reset_Canvas_On_Play = true;

    void PenBrush(Vec2 world);  // one move of the brush
    void LiftBrush() { lastPixel.reset(); }
    void ExecuteAsync();        // reports the step as done if enough of it is coloured
    void ResetCanvas();
    Vec2 WorldToPixelCoordinates(Vec2 world) const;
    const Shared<Texture>& Picture() const { return picture; }
    static bool IsPaperTouched();  // by a finger that is down

    void OnWake() override;
    void OnStart() override;
    void OnTick() override;
    void OnDestroy() override;

private:
    SC_PRIVATE;
    void ReadMask();
    void MarkPixelToChange(size_t index);
    void Save() const;
    std::string CacheFolder() const;

    Shared<Texture> picture;       // a copy, so that the pack's picture stays as it is
    std::vector<int8_t> targets;   // for each pixel: 1 to be coloured, -1 coloured, 0 doesn't count
    int targetCount = 0;
    bool isReady = false, isPainted = false, isInStroke = false;
    std::optional<Vec2> lastPixel;  // where the brush was last in the current stroke
};

// The steps of one picture, numbered from 1, with the current step and its colour. Sits on the object "manage".
class DrawerManager : public Component {
public:
    std::string folder;  // of the painting, with the masks of its steps
    int current_id = 1;

    void AddDraws(const std::string& key, SceneObject* canvas);
    void ChangeDrawable(const std::string& key);
    void EnableCurrentDrawable() { Enable(true); }
    void DisEnableCurrentDrawable() { Enable(false); }
    void SetColorForCurrentDrawable(PaintColour colour);
    void SetPen_WidthForCurrentDrawable(int width);

    Event<> stepDone, lastStepDone;  // may come several times for one step

    void ShowNextStep();  // the current step is done
    void ShowPreStep();   // checks whether the current step was coloured earlier
    int GetIncreasedStep() const { return step; }
    int Count() const { return int(draws.size()); }
    PaintingCanvas* Current() const { return current; }
    PaintingCanvas* Canvas(int number) const;

private:
    SC_PRIVATE;
    void Enable(bool isEnabled);

    std::map<std::string, Ref<PaintingCanvas>> draws;
    Ref<PaintingCanvas> current;
    PaintColour Pen_Colour = kOrangePaint;
    int step = 0;
};

// Disguises the names of files that nobody should read.
struct EncryptKey {
    static std::string Encrypt(std::string text);
    static std::string DeEncrypt(std::string text);
};
