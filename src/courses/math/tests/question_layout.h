#pragma once
#include "courses/math/tests/test_stage.h"
#include "engine/input/pointer_event.h"
#include "engine/ui/image.h"

namespace MathTest {

// Fills a rectangle with copies of a picture, such as three ducks. `most` is the highest count among the rectangles to be
// compared: all leave room for as many, so that the pictures have the same size.
void ShowThings(SceneObject* area, const Things& things, int most = 0);
int MostThings(const DataInfo& question, Things SpriteField::*row);  // the highest count among the options or among their partners

// The kinds of layout in which a question is answered. One is shown at a time and filled again for each question. Taps and
// drags only count while it is open.
class QuestionLayout : public AnswerArea {
public:
    virtual bool Serves(QuestionKind kind) const = 0;
    void Show(const DataInfo& question);
    // For stories: answers like a child would, rightly or wrongly.
    virtual void Play(bool rightly) = 0;

protected:
    virtual void Fill() = 0;
    SceneObject* NewCard(const std::string& name, size_t option, Things SpriteField::*row, Vec2 place, Vec2 size);

    DataInfo question;
    std::vector<Ref<SceneObject>> cards;  // one for each option
};

// Two or three large cards in a row, two below each other, or up to eight of which several can be chosen.
class Cards : public QuestionLayout {
public:
    bool Serves(QuestionKind kind) const override { return kind != QuestionKind::DrawLine && kind != QuestionKind::Drag; }
    void Touch(int option);
    void Play(bool rightly) override;

protected:
    void Fill() override;
    bool IsWhole() const override { return std::ranges::any_of(answer, [](int given) { return given != kNothing; }); }
};

// A line leads from each item in the upper row to one in the lower row.
class Lines : public QuestionLayout {
public:
    bool Serves(QuestionKind kind) const override { return kind == QuestionKind::DrawLine; }
    void Follow(int option, Vec2 world);   // draws the line to the finger
    void Release(int option, Vec2 world);  // keeps the line only if it ends at a target
    void Play(bool rightly) override;

protected:
    void Fill() override;

private:
    int TargetAt(Vec2 world) const;  // kNothing if there is none
    void Stretch(int option, Vec2 end);

    std::vector<Ref<SceneObject>> lines, targets;  // by option
};

// Six items in a row, each of which belongs on one of the two sides below.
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
    std::array<std::array<int, kSlots>, kSides> slots{};  // the option in each slot
};

// Tells the layout how a finger moves this object.
class Handle : public Component {
public:
    std::function<void(Vec2 world)> onFollow, onRelease;

    void OnPointerDown(const PointerEvent&) override;
    void OnDrag(const PointerEvent&) override;
    void OnBeginDrag(const PointerEvent&) override {}
    void OnPointerUp(const PointerEvent&) override;
};

}  // namespace MathTest
