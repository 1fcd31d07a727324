/*
 * Taps at and around a figure on a canvas and checks that it cheers when a tap reaches it and then
 * resumes what it was playing. What lies before or behind the figure depends on whether it is made
 * after or before NewVom is called.
 */
#include "anim/ticklish.h"

#include "../engine/ui_fixture.h"
#include "engine/scene/resources.h"
#include "engine/skeleton/armature_view.h"
#include "engine/ui/button.h"

namespace {

class TicklishFigure : public OnCanvas {
protected:
    // The figure is built and playing before Ticklish joins it, so there is an animation to go
    // back to. The last step lets the new components start.
    ArmatureView* NewVom() {
        auto* object = NewObject("Vom", canvas->object);
        object->SetRect({});
        object->SetPosition({300, 100});
        auto* vom = object->Add<ArmatureView>();
        vom->Build(Load<SkeletonData>("figures/vom"));
        vom->Play("idle", 0);
        object->Add<Ticklish>();
        Step();
        return vom;
    }
    static constexpr Vec2 kBelly{300, 200};
};

TEST_F(TicklishFigure, HopsWhenTappedAndGoesOnWithWhatItDid) {
    Element("Meadow", kBelly, {600, 600});
    auto* vom = NewVom();
    // This is 400 to the right of the figure, so it turns the pupils without making it hop.
    Tap({700, 200});
    EXPECT_EQ(vom->LastAnimation(), "idle") << "a tap beside it";
    PlayFor(0.5);
    EXPECT_GT(vom->Slot("pupils")->aside.x, 5) << "but it looks there";
    Tap(kBelly);
    EXPECT_EQ(vom->LastAnimation(), "cheer");
    PlayFor(1);
    EXPECT_EQ(vom->LastAnimation(), "idle");
    // Zero is the count that NewVom gave to Play, so idle comes back with its own rounds and not
    // with those of the cheer.
    EXPECT_EQ(vom->WantedRounds(), 0);
}

TEST_F(TicklishFigure, LeavesTapsToButtonsAndToWhatCoversIt) {
    // The button is made first and so lies behind the figure, yet the tap belongs to it.
    auto* button = Element("Island", kBelly, {600, 600});
    button->Add<Button>();
    auto* vom = NewVom();
    Tap(kBelly);
    EXPECT_EQ(vom->LastAnimation(), "idle");
    Destroy(button);
    Step();
    // Made after the figure, the box covers it and keeps the tap from it even without a button.
    Element("Box", kBelly, {600, 600});
    Tap(kBelly);
    EXPECT_EQ(vom->LastAnimation(), "idle");
}

}  // namespace
