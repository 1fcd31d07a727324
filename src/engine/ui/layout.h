#pragma once
#include "engine/core/scene_object.h"
#include "engine/ui/text_layout.h"

namespace engine {

// Takes part in the layout of every frame. Inner items come first, since the outer ones need their sizes.
class LayoutItem : public Component {
public:
    LayoutItem();
    ~LayoutItem() override;
    virtual void Run(bool evenClean) = 0;
    bool NeedsRect() const override { return true; }
};

// Arranges its active children. It acts once a frame, before drawing, and only if something that matters to it has
// changed: children, their order and sizes, its own size and fields. A child that code has moved stays there until then.
class LayoutGroup : public LayoutItem {
public:
    float paddingLeft = 0, paddingRight = 0, paddingTop = 0, paddingBottom = 0;
    TextAlign align = TextAlign::UpperLeft;
    bool fitsWidth = false, fitsHeight = false;  // gives its own object the size that the children need

    void LayoutNow();  // even if nothing seems to have changed

    void Run(bool evenClean) override;

protected:
    // Places the children (at least one) and returns the size that they need without padding.
    virtual Vec2 Arrange(const std::vector<SceneObject*>& children, Vec2 corner, bool measureOnly) = 0;
    virtual std::vector<float> Settings() const = 0;
    static void Put(SceneObject& child, Vec2 upperLeft);

private:
    SC_PRIVATE;
    struct State {
        std::vector<Handle> children;
        std::vector<Vec2> sizes;
        std::vector<float> settings;
        bool operator==(const State&) const = default;
    };
    State Now(const std::vector<SceneObject*>& children) const;

    State last;
};

class RowLayout : public LayoutGroup {
public:
    float spacing = 0;

protected:
    Vec2 Arrange(const std::vector<SceneObject*>& children, Vec2 corner, bool measureOnly) override;
    std::vector<float> Settings() const override { return {spacing}; }
};

class ColumnLayout : public LayoutGroup {
public:
    float spacing = 0;

protected:
    Vec2 Arrange(const std::vector<SceneObject*>& children, Vec2 corner, bool measureOnly) override;
    std::vector<float> Settings() const override { return {spacing}; }
};

// Cells of one size, row by row from the upper left.
class GridLayout : public LayoutGroup {
public:
    Vec2 cellSize{100, 100}, spacing;
    int columns = 0;  // 0: as many as fit
    int rows = 0;     // above 0: cells run down the columns first

protected:
    Vec2 Arrange(const std::vector<SceneObject*>& children, Vec2 corner, bool measureOnly) override;
    std::vector<float> Settings() const override {
        return {cellSize.x, cellSize.y, spacing.x, spacing.y, float(columns), float(rows)};
    }
};

// Gives its object the size that the text on it needs.
class FitText : public LayoutItem {
public:
    bool width = false, height = true;
    float maxWidth = 0;  // with `width`: the text grows up to here, then wraps; 0: no limit

    void Run(bool evenClean) override;
};

// Brings the dirty groups of this tree up to date at once.
void LayoutNow(SceneObject& top);

}  // namespace engine
