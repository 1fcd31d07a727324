#pragma once
#include "courses/math/tests/test_stage.h"
#include "engine/input/pointer_event.h"
#include "engine/ui/image.h"

namespace MathTest {

// Fills a rectangle with pictures: three ducks, say. Where others beside them are more, there is room for as many: what is compared has
// one size.
void ShowThings(SceneObject* area, const Things& things, int most = 0);
int MostThings(const DataInfo& question, Things SpriteField::*row);  // on one card: of the options themselves, or of their partners

// The ways in which a question is answered. One of them shows at a time, filled anew for each question; taps and drags count
// while it is open.
class QuestionLayout : public AnswerArea {
public:
    virtual bool Serves(QuestionKind kind) const = 0;
    void Show(const DataInfo& question);
    // For stories: does what a child would do, rightly or not.
    virtual void Play(bool rightly) = 0;

protected:
    virtual void Fill() = 0;
    SceneObject* NewCard(const std::string& name, size_t option, Things SpriteField::*row, Vec2 place, Vec2 size);

    DataInfo question;
    std::vector<Ref<SceneObject>> cards;  // the options
};

// Two or three large cards, two below each other, or up to eight of which any number may be marked.
class Cards : public QuestionLayout {
public:
    bool Serves(QuestionKind kind) const override { return kind != QuestionKind::DrawLine && kind != QuestionKind::Drag; }
    void Touch(int option);
    void Play(bool rightly) override;

protected:
    void Fill() override;
    bool IsWhole() const override { return std::ranges::any_of(answer, [](int given) { return given != kNothing; }); }
};

// From each thing in the upper row a line leads to one in the lower row.
class Lines : public QuestionLayout {
public:
    bool Serves(QuestionKind kind) const override { return kind == QuestionKind::DrawLine; }
    void Follow(int option, Vec2 world);   // the finger that draws
    void Release(int option, Vec2 world);  // only a target keeps a line
    void Play(bool rightly) override;

protected:
    void Fill() override;

private:
    int TargetAt(Vec2 world) const;  // kNothing when there is none
    void Stretch(int option, Vec2 end);

    std::vector<Ref<SceneObject>> lines, targets;  // by option
};

// Six things lie in the middle, and belong on one of two sides.
class Sorting : public QuestionLayout {
public:
    bool Serves(QuestionKind kind) const override { return kind == QuestionKind::Drag; }
    void Follow(int option, Vec2 world);
    void Release(int option, Vec2 world);
    void Play(bool rightly) override;

protected:
    void Fill() override;

private:
    static constexpr int kSides = 2, kSlots = 3;
    Vec2 PlaceOf(int side, int slot) const;

    std::vector<Vec2> homes;
    std::array<Ref<SceneObject>, kSides> sides;
    std::array<std::array<int, kSlots>, kSides> slots{};  // which thing lies there
};

// Tells its layout how a finger moves it.
class Handle : public Component {
public:
    std::function<void(Vec2 world)> onFollow, onRelease;

    void OnPointerDown(const PointerEvent&) override;
    void OnDrag(const PointerEvent&) override;
    void OnBeginDrag(const PointerEvent&) override {}
    void OnPointerUp(const PointerEvent&) override;
};

}  // namespace MathTest
