#pragma once
#include "engine/ui/graphic.h"

// Lies behind everything in a place, so that widgets behind the place can't be touched.
class Backdrop : public TapArea {
public:
    Backdrop() { catchesTaps = false; }
    bool IsScenery() const override { return true; }
};

// The light at one time of day.
struct PlaceTint {
    std::string name;               // morning, noon, evening or night
    Color skyTop, skyLow;
    Color far, middle, near;        // multiplied with the colours of each layer
    bool isDark = false;            // lamps burn, stars shine
};

// The scenery behind a screen, with its layers, from templates in assets/places/. Everything below the children "Sky",
// "Far", "Middle" and "Near" takes their light; "Lights" shows while it is dark.
//
//   <Use template="places/Lane"><Place tint="evening"/></Use>     as the first child of a canvas
class Place : public Component {
public:
    const std::string& Tint() const { return tint; }
    void SetTint(const std::string& name);  // also while the screen is there
    void ClearGround();                     // hides small things, to make room for friends in the lower corners

    void OnWake() override;
    void OnEnable() override { TakeLight(); }
    void OnFrame() override;

private:
    SC_PRIVATE;
    void TakeLight();
    void GoOnBeyondEdges();

    bool isWidened = false;

    std::string tint = "noon";
    std::vector<PlaceTint> tints;
};
