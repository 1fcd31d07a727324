#pragma once
#include "engine/physics/polygon.h"
#include "engine/ui/image.h"
#include "engine/ui/range.h"
#include "engine/ui/text.h"

// Further classes for the scenes and code modules of maths tests in packs.
namespace MathTest {

// A special question: a picture between two texts.
class SpecialItem : public Component {
public:
    Ref<Image> iron;
    Ref<Text> question_1, question_2;
    Ref<SceneObject> special_obj;

    void UpdateData(const std::string& t1, const std::string& t2, Shared<Sprite> sprite);
};

// Fills a scrolled area with copies of its item.
class ListView : public Component {
public:
    Ref<SceneObject> handle, viewport, content, item;
    Ref<ScrollBar> scrollbar;
    bool horizontal = false, vertical = false;
    float posX = 0, posY = 0, width = 100, height = 100, spacing = 0;

    float MaxX() const { return scrollbar->object->Size().x; }
    float MaxY() const { return scrollbar->object->Size().y; }
    void InitData(int count, float newSpacing) { InitData(item, count, newSpacing); }  // -1 keeps the spacing
    void InitData(SceneObject* reference, int count, float newSpacing);
    void Dispose();

    void OnStart() override { content->SetAnchoredPosition({}); }
    void OnFrame() override;
};

// Logs the calls of a scene, to check that they arrive.
class CheckStatus : public Component {
public:
    bool inject = true;
    Ref<SceneObject> panel;
    std::map<int, Vec3> pos;

    void Course1(const std::string& m) { Log("course1~" + m); }
    void Course2() {}
    void Course3() {}
    void InitPosition() { pos.clear(); }
};

struct MathTool {
    static bool IsPointInPolygon(Vec2 p, const std::vector<Vec2>& vertexs) { return IsInside(vertexs, p); }
};

}  // namespace MathTest
