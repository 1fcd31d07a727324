#pragma once
#include "engine/prelude.h"
#include "engine/ui/canvas.h"

// Adapts screens that were drawn for one shape of display to others. Each component acts once, when its object appears.

// For panels that were drawn for phones. Call it when they wake.
void ShrinkOnTablet(SceneObject* panel, float scale);

// The same for scene files.
class SmallerOnTablets : public Component {
public:
    float scale = 1;
    void OnWake() override { ShrinkOnTablet(object, scale); }
};

// Gives a canvas its design size for this screen. Does nothing for shapes that the table lacks.
class CanvasFixed : public Component {
public:
    void SetResolution(double value);  // by aspect, cut to two decimals
    void OnStart() override;
};
struct CanvasFixedUtil {
    static void SetResolution(SceneObject* canvas);
};

// For a canvas whose whole width must fit on tablets too. With a higher `match`, only part of the width has to.
class WholeWidth : public Component {
public:
    float match = 0;
    void OnWake() override;
};

// Lets a canvas scale by its width on narrow screens and by its height on wide ones.
class UICanvasFixed : public Component {
public:
    float standard_width = 1920, standard_height = 1080;

    bool Fixed(int width, int height);  // the screen's; false when nothing was changed
    void OnStart() override;
};

// Sets size and place of the back button, its first child.
class CanvasBackUtils : public Component {
public:
    void OnWake() override;
};

// Keeps its canvas when the scene changes.
class CanvasGlobal : public Component {
public:
    void OnWake() override;
};

// Lets a layer of sprites follow the scale of a canvas.
class Native2DLayerScaler : public Component {
public:
    Ref<Canvas> referenceCanvas;
    void OnStart() override;
};

// Moves things from the edge of a narrow screen to the edge of this one.
struct ScreenFixedUtil {
    static void Fixed(SceneObject* needFixedItem);
    static void Fixed(SceneObject* needFixedItem, Vec3 offset);  // of the narrow screen's middle
};

namespace FixedTools {

// Adds the component that its object needs, and then removes itself.
class UIComponentFixed : public Component {
public:
    enum class Mask { None, Canvas, Text, Button, Image };
    Mask mask = Mask::None;
    bool auto_repair = false;

    void ScanComponent();
    void OnWake() override { ScanComponent(); }
    void OnStart() override { Destroy(this, 1); }
};

}  // namespace FixedTools
SC_ENUM(FixedTools::UIComponentFixed::Mask, None, Canvas, Text, Button, Image)
