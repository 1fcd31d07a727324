#pragma once
#include "courses/math/tests/test_stage.h"
#include "engine/gfx/sprite_view.h"
#include "engine/physics/collider.h"
#include "engine/ui/text.h"

namespace MathTest {

// The numbers are those used in scene files.
enum OptionKind { kChoice, kChoiceToo, kLowChoice, kSpecialChoice, kMultiSelect, kUpAndDown, kDrawLine, kDrag };

struct OptionField {
    bool right = false;
    int type = 0;
    Shared<Sprite> sprite;
};
struct QuestionField {
    std::vector<OptionField> sprites;
    OptionKind Kind() const { return sprites.empty() ? kChoice : OptionKind(sprites[0].type); }
};

// Returns the only component of its class in a test's scene.
template <class T> T& InScene() {
    if (auto* found = FindComponent<T>(true)) return *found;
    throw BadValue("the scene of this test has no " + TypeOf<T>().name);
}

// Returns the 3 of "object_3", and 0 for other names.
int NumberOf(const SceneObject& object, std::string_view prefix = "object_");

// The answer areas of scenes that are supplied by packs.
class SceneAnswer : public AnswerArea {
public:
    virtual void Begin(const QuestionField& question) { answer.assign(question.sprites.size(), kNothing); }
    virtual bool IsRight(const QuestionField& question, const Answer& given) const = 0;
};

// Options to tap: one of them, or all that are right.
class TextureManager : public SceneAnswer {
public:
    std::vector<Ref<SpriteView>> sprites;  // one for each option

    void Touch(SceneObject* option);
    void MultiTouch(SceneObject* option);
    void UpdateSprite(const QuestionField& question);
    void Begin(const QuestionField& question) override;
    bool IsRight(const QuestionField& question, const Answer& given) const override;

protected:
    bool IsWhole() const override { return true; }  // true after any tap, even one that leaves nothing marked

private:
    void Shrink() const;  // shrinks all options, so that the chosen one stands out
    int OptionOf(const SceneObject* touched) const;  // kNothing if it can't be chosen now

    OptionKind kind = kChoice;
};

// The frame around the chosen option.
class SelectionIron : public Component {
public:
    std::vector<Shared<Sprite>> irons;  // one for each kind
    Ref<SpriteView> selection;

    void Mark(const SceneObject& option, OptionKind kind);
    void Clear() { selection->sprite = nullptr; }
};

// Copies of a mark, one for each option that has been tapped.
class MultiSelect : public Component {
public:
    Ref<SceneObject> source;

    void Mark(const SceneObject& option, bool isChosen);
    void CleanSelect();

private:
    static constexpr int kInFront = 4, kBehind = 0;
    std::map<std::string, Ref<SpriteView>> marks;
};

// Lines from "object_1" … to "object-1" …; the answer holds the target of each line.
class LinePools : public SceneAnswer {
public:
    Ref<SceneObject> line_obj;
    int maxCount = 5;  // number of lines in a complete answer

    void OnFrame() override;
    void End(size_t start, int target);
    void Begin(const QuestionField& question) override;
    bool IsRight(const QuestionField& question, const Answer& given) const override;

protected:
    bool IsWhole() const override;

private:
    void Touch(const SceneObject& start, size_t option);

    std::map<size_t, Ref<class DrawLine>> pools;
};

// A line that follows the finger until its tip touches a target.
class DrawLine : public Component {
public:
    Ref<SceneObject> line;  // a tenth of a unit long at scale 1
    int id = 0;
    size_t option = 0;  // the option where it starts
    bool isDrawn = false;

    void OnFrame() override;
    void Meet(const SceneObject& target);
};

// Items to carry to "left" or "right", with room for three on each side. The name of an item ends with the side where it
// belongs, 1 or 2; the answer holds this number for each place.
class DragListener : public SceneAnswer {
public:
    int indexDeep = 6;  // the number of items, which are the first children

    void OnStart() override;
    void OnFrame() override;
    void Enter(SceneObject* thing, const SceneObject& zone);
    void Leave(SceneObject* thing);
    void Begin(const QuestionField& question) override;
    bool IsRight(const QuestionField& question, const Answer& given) const override;

protected:
    bool IsWhole() const override;

private:
    static constexpr int kPlaces = 6, kPerSide = 3;
    int PlaceOf(const SceneObject* thing) const;
    void Release();

    std::map<SceneObject*, Vec3> homes;
    std::array<Ref<SceneObject>, kPlaces> things;  // by place
    std::array<Vec3, kPlaces> places;
    Ref<SceneObject> held;
};

// On the tip of a line and on items to carry: tells the parent what they touch.
class TriggerListener : public Component {
public:
    void OnContactEnter(const Contact& contact) override;
    void OnContactExit(const Contact& contact) override;
};

}  // namespace MathTest
