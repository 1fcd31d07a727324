#pragma once
#include "engine/gfx/sprite.h"
#include "engine/prelude.h"

// A colour as a picture stores it.
struct PaintColour {
    uint8_t r = 0, g = 0, b = 0, a = 0;
    bool operator==(const PaintColour&) const = default;

    static PaintColour Of(Color color);
};
inline constexpr PaintColour kOrangePaint{254, 140, 35, 255};
inline constexpr PaintColour kNoPaint{255, 255, 255, 2};  // as good as invisible; where a picture has nothing at all, no paint sticks

// One step of a picture that a child colours: a sprite whose own shape is what can be painted. Half of it is enough. Steps are
// enabled one at a time, by the `DrawerManager`.
class PaintingCanvas : public Component {
public:
    int Pen_Width = 10;  // the brush is a square with so many pixels on each side of its middle
    PaintColour Pen_Colour = kOrangePaint;
    bool Reset_Canvas_On_Play = true;

    void PenBrush(Vec2 world);  // one move of the brush
    void LiftBrush() { lastPixel.reset(); }
    void ExecuteAsync();        // reports the step when enough is coloured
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

    Shared<Texture> picture;       // its own: the pack's stays as it is
    std::vector<int8_t> targets;   // of each pixel: 1 to be coloured, -1 coloured, 0 doesn't count
    int targetCount = 0;
    bool isReady = false, isPainted = false, isInStroke = false;
    std::optional<Vec2> lastPixel;  // of the running stroke
};

// The steps of one picture by their numbers from 1, the one in hand, and its colour. It sits on "manage".
class DrawerManager : public Component {
public:
    std::string folder;  // of the painting: its masks lie there
    int current_id = 1;

    void AddDraws(const std::string& key, SceneObject* canvas);
    void ChangeDrawable(const std::string& key);
    void EnableCurrentDrawable() { Enable(true); }
    void DisEnableCurrentDrawable() { Enable(false); }
    void SetColorForCurrentDrawable(PaintColour colour);
    void SetPen_WidthForCurrentDrawable(int width);

    Event<> stepDone, lastStepDone;  // perhaps several times

    void ShowNextStep();  // the current step is done
    void ShowPreStep();   // or was it, before?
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

// Names of files that nobody is meant to read.
struct EncryptKey {
    static std::string Encrypt(std::string text);
    static std::string DeEncrypt(std::string text);
};
