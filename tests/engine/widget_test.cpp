/*
 * Works the widgets as a player would, with taps, drags, typing and keys on the canvas of
 * OnCanvas, and checks what they tell their handlers and where they end up. Canvas units are
 * pixels and y counts upwards, so the expected numbers follow from the places given to Element.
 * The order inside a test matters, since a widget keeps its value, its focus and its selection
 * from one step to the next. Scrolling adds a helper that builds views with content.
 */
#include "engine/input/event_system.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"
#include "engine/ui/button.h"
#include "engine/ui/drop_down.h"
#include "engine/ui/input_field.h"
#include "engine/ui/layout.h"
#include "engine/ui/pressed_by_key.h"
#include "engine/ui/range.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/table_view.h"
#include "engine/ui/text.h"
#include "ui_fixture.h"

// A screen with a table of twenty rows.
class Screen20 : public Component, public TableDataSource, public TableDelegate {
public:
    // asked counts how often the table wants the number of rows, and -1 stands for no row chosen,
    // as 0 is a real row.
    int asked = 0, selected = -1;
    int NumberOfRowsInTableView(TableView&) override {
        ++asked;
        return 20;
    }
    float SizeForRowInTableView(TableView&, int) override { return 50; }
    // The name has to be the one given to RegisterTemplate, or the table has no template to make
    // the cell from.
    TableCell* CellForRowInTableView(TableView& table, int) override { return table.ReusableCell("row"); }
    void TableViewDidSelectCellForRow(TableView&, int row) override { selected = row; }
};
SC_CLASS(Screen20, Component)

namespace {

using Widgets = OnCanvas;

TEST_F(Widgets, ChangesFromCodeAreToldOnceUnlessQuiet) {
    auto* slider = Element("Slider", {300, 300}, {200, 40})->Add<Slider>();
    slider->max = 10;
    slider->wholeSteps = true;
    slider->onChange.Add([&](float v) { told += NumberText(v) + " "; });
    // 3.4 is rounded to 3 and told. 3.1 gives 3 again, which is no change, and 99 is cut to the
    // maximum of 10.
    slider->SetValue(3.4f);
    slider->SetValue(3.1f);
    slider->SetValue(99);
    slider->SetValueQuietly(5);
    EXPECT_EQ(Told(), "3 10 ");
    // The slider reaches from x = 200 to 400, so a whole step is 20 pixels. The press at 300 means
    // 5, the value it has already, and stays untold; the moves to 320, 340 and 360 give 6, 7 and
    // 8.
    Drag({300, 300}, {360, 300}, 3);
    EXPECT_EQ(Told(), "6 7 8 ");

    auto* toggle = Element("Toggle", {600, 300}, {50, 50})->Add<Toggle>();
    toggle->onChange.Add([&](bool on) { told += on ? "on " : "off "; });
    toggle->SetOn(true);
    toggle->SetOn(true);
    toggle->SetOnQuietly(false);
    EXPECT_EQ(Told(), "on ");
}

TEST_F(Widgets, ASwipeOverASliderScrollsItsList) {
    auto* list = Element("List", {300, 300}, {400, 200});
    // The content is 400 high in a list of 200 and shares its upper edge, so it can be scrolled by
    // 200.
    auto* content = Element("Content", {300, 200}, {400, 400}, list);
    auto* scroll = list->Add<ScrollView>();
    scroll->content = content;
    auto* slider = Element("Slider", {300, 300}, {200, 40}, content)->Add<Slider>();
    slider->max = 10;
    slider->wholeSteps = true;
    // The cases build on each other. The tap at 355 gives 7.75, rounded to 8; the swipe starts
    // where a tap would mean 2, yet it has to leave the 8; the last one takes hold at 360, where 8
    // is, and ends at 240, which is 2. Its 10 pixels upwards are too few beside 120 sideways to
    // make it a scroll.
    struct {
        const char* what;
        Vec2 from, to;
        float value;
        bool isScrolled;
    } cases[] = {{"a tap", {355, 300}, {360, 300}, 8, false},
                 {"a swipe", {240, 300}, {245, 380}, 8, true},
                 {"the handle", {360, 300}, {240, 310}, 2, false}};
    for (auto& c : cases) {
        SCOPED_TRACE(c.what);
        // The swipe moves the content and the slider with it, so the slider is put back to where
        // the coordinates of the next case expect it.
        slider->object->SetPosition({300, 300});
        Drag(c.from, c.to);
        // Asked before PointerUp, while the drag still goes on.
        EXPECT_EQ(scroll->IsDragged(), c.isScrolled);
        Do(What::PointerUp, c.to);
        EXPECT_EQ(slider->Value(), c.value);
    }
}

TEST_F(Widgets, OneToggleOfAGroupIsOn) {
    auto* group = canvas->object->Add<ToggleGroup>();
    std::vector<Toggle*> toggles;
    for (int i = 0; i < 3; ++i) {
        toggles.push_back(Element("T", {100.f + 100 * float(i), 100}, {50, 50})->Add<Toggle>());
        toggles.back()->group = group;
    }
    Tap({100, 100});
    // Choosing the second toggle has to turn off the first, which is not touched again.
    Tap({200, 100});
    EXPECT_EQ(group->Chosen(), toggles[1]);
    EXPECT_FALSE(toggles[0]->IsOn());
    Tap({200, 100});
    EXPECT_TRUE(toggles[1]->IsOn()) << "a tap doesn't leave the group without a choice";
}

TEST_F(Widgets, AFieldTakesWhatItAllowsWhileItHasTheKeyboard) {
    auto* box = Element("Field", {300, 300}, {300, 60});
    auto* field = box->Add<InputField>();
    field->label = NewObject("Text", box)->Add<Text>();
    field->label->object->Stretch();
    field->label->wraps = false;
    field->label->align = TextAlign::MiddleLeft;
    field->characterLimit = 5;
    field->onChange.Add([&](auto& text) { told += text + " "; });
    field->onEndEdit.Add([&](auto& text) { told += "end:" + text; });
    // No field has the keyboard yet, so this text is lost and doesn't show up in told.
    Type("x");
    Tap({300, 300});
    Type("你好");
    // The caret goes between the two characters, so the next one lands in the middle. Backspace
    // then removes that whole character, not one of its bytes.
    Press(Key::Left);
    Type("们");
    Press(Key::Backspace);
    EXPECT_EQ(Told(), "你好 你们好 你好 ");
    Tap({300, 300});
    Tap({300, 300});
    Type("1234567");
    EXPECT_EQ(Told(), "12345 ") << "the second tap chooses all";
    Tap({900, 600});
    Type("x");
    EXPECT_EQ(Told(), "end:12345");
    // Lets enough time pass that the next tap doesn't count as the second of a pair.
    Step(60);
    Tap({300, 300});
    // The text has reached its limit of 5, so a 6 could not be added. The tap on the full field
    // has chosen everything, and the 6 replaces it.
    Type("6");
    EXPECT_EQ(field->GetText(), "6") << "there was no room beside what stood there";
    Tap({900, 600});
    Step(60);
    // Focus chooses the old text as well: with the caret behind the 6, the limit would have left
    // 61234.
    field->Focus();
    Type("12345");
    Tap({300, 300});
    Type("6");
    EXPECT_EQ(field->GetText(), "12345") << "who has just typed it only moves the caret";
    field->digitsOnly = true;
    field->isPassword = true;
    // The letters are dropped and the full-width ８ becomes a plain 8. The label shows a dot for
    // each character, while GetText still returns the digits.
    field->SetText("a7b８");
    EXPECT_EQ(field->GetText(), "78");
    EXPECT_EQ(field->label->text, "●●");
}

TEST_F(Widgets, AFieldKeepsWhatAnInputMethodHasNotFinished) {
    auto* field = Element("Field", {300, 300}, {300, 60})->Add<InputField>();
    field->onEndEdit.Add([&](auto& text) { told += text; });
    Tap({300, 300});
    Type("王");
    // This text is provisional: it isn't part of GetText until the input method or the end of
    // editing makes it final.
    Input::Feed({What::Composing, {}, {}, "小明"});
    Press(Key::Backspace);
    EXPECT_EQ(field->GetText(), "王") << "the key is for the input method";
    auto* next = Element("Next", {900, 600}, {300, 60})->Add<InputField>();
    // Leaving the field keeps the provisional text, so the end of editing reports 王 and 小明
    // together.
    Tap({900, 600});
    EXPECT_EQ(Told(), "王小明");
    // The input method delivers the text that the first field has already taken. It must not land
    // in the new field, but the same words a second later are real typing and count.
    Type("小明");
    EXPECT_EQ(next->GetText(), "") << "the input method has finished it after all";
    StepFor(1);
    Type("小明");
    EXPECT_EQ(next->GetText(), "小明");
}

TEST_F(Widgets, KeysLeadThroughAForm) {
    auto* name = Element("Name", {300, 500}, {300, 60})->Add<InputField>();
    auto* number = Element("Number", {300, 400}, {300, 60})->Add<InputField>();
    // Returns the key component, so the caller can choose between Enter and Back.
    auto button = [&](float x, const char* says) {
        auto* made = Element("Button", {x, 300}, {100, 60});
        made->Add<Button>()->onClick.Add([this, says] { told += says; });
        return made->Add<PressedByKey>();
    };
    button(300, "sent")->enter = true;
    auto* close = button(500, "closed");
    close->back = true;

    // With nothing chosen, Tab starts at the upper field. It goes on to the second and from there
    // back to the first, passing over the two buttons with PressedByKey. Enter leads from the
    // first field to the second, so a and 1 end up as b and 2.
    Press(Key::Tab);
    Type("a");
    Press(Key::Tab);
    Type("1");
    Press(Key::Tab);
    Type("b");
    Press(Key::Enter);
    Type("2");
    EXPECT_EQ(name->GetText() + number->GetText(), "b2") << "typing replaces what is there";
    EXPECT_EQ(Told(), "");
    Press(Key::Enter);
    EXPECT_EQ(Told(), "sent") << "the last field is filled in";
    Tap({300, 500});
    Press(Key::Back);
    EXPECT_EQ(Told(), "") << "only the typing ends";
    Press(Key::Back);
    EXPECT_EQ(Told(), "closed");
    EXPECT_EQ(EventSystem::Current()->Selected(), close->object) << "a handler of several buttons asks which it was";
    close->object->Get<Button>()->interactable = false;
    Tap({300, 500});
    // Reaches from 100 to 500 across and from 200 to 600 upwards, and so lies over both fields and
    // the button for Enter. The field was tapped before, but neither the text nor the key gets
    // through any more.
    Element("Cover", {300, 400}, {400, 400});
    Type("c");
    Press(Key::Enter);
    EXPECT_EQ(name->GetText() + Told(), "b") << "a finger couldn't reach them either";
}

TEST_F(Widgets, TheTabKeyReachesTheButtonsOfAFormToo) {
    auto* code = Element("Code", {300, 300}, {100, 60});
    code->Add<Button>()->onClick.Add([this] { told += "code "; });
    Press(Key::Tab);
    Press(Key::Enter);
    EXPECT_EQ(Told(), "") << "no form, no keys";
    Element("Number", {300, 400}, {300, 60})->Add<InputField>();
    // Now that there is a field, Tab chooses the button, and Enter and Space press it once each.
    Press(Key::Tab);
    Press(Key::Enter);
    Press(Key::Space);
    EXPECT_EQ(Told(), "code code ");
    EXPECT_GT(code->LocalScale().x, 1) << "it stands out";
    // Moves the choice away from the button, so Space no longer presses it and its size goes back
    // to normal.
    Press(Key::Tab);
    Press(Key::Space);
    EXPECT_EQ(Told(), "");
    EXPECT_EQ(code->LocalScale().x, 1);
}

TEST_F(Widgets, ADropDownOffersItsOptions) {
    auto* box = Element("Drop", {300, 600}, {200, 50});
    auto* drop = box->Add<DropDown>();
    drop->list = Element("List", {300, 480}, {200, 150}, box);
    drop->item = Element("Item", {300, 480}, {200, 50}, drop->list);
    drop->list->Add<ColumnLayout>();
    drop->options = {"a", "b", "c"};
    // Called by hand after list, item and options are set, so that it finds them.
    drop->OnWake();
    drop->onChange.Add([&](int i) { told += std::to_string(i); });
    Tap({300, 600});
    // The list reaches from y = 405 to 555 and holds three rows of 50, so its middle at 480 is the
    // second option, index 1.
    Tap({300, 480});
    EXPECT_EQ(Told(), "1");
    EXPECT_FALSE(drop->list->IsActive());
    Tap({300, 600});
    Tap({900, 100});
    EXPECT_FALSE(drop->list->IsActive()) << "a press beside it closes the list";
}

TEST_F(Widgets, LayoutsActOnceAfterAChange) {
    auto* box = Element("Grid", {300, 300}, {220, 400});
    auto* grid = box->Add<GridLayout>();
    // Two cells of 100 and a gap of 20 fill the width of 220, so the third cell starts a second
    // row. Two rows of 50 and a gap of 10 make the height of 110, and the middle of the third cell
    // is 50 + 10 + 25 = 85 below the top.
    grid->cellSize = {100, 50};
    grid->spacing = {20, 10};
    grid->fitsHeight = true;
    std::vector<SceneObject*> cells;
    for (int i = 0; i < 3; ++i) cells.push_back(box->NewChild("Cell"));
    Step();
    EXPECT_EQ(box->Size(), Vec2(220, 110));
    EXPECT_EQ(cells[2]->AnchoredPosition(), Vec2(50, -85));
    cells[0]->SetAnchoredPosition({1, 1});
    Step(2);
    EXPECT_EQ(cells[0]->AnchoredPosition(), Vec2(1, 1)) << "moved by hand, it stays there";
    cells[1]->SetActive(false);
    // Lays out at once, without a step. Without the hidden cell the third one moves up to the
    // second column, at 100 + 20 + 50 = 170, and 25 below the top.
    LayoutNow(*canvas->object);
    EXPECT_EQ(cells[2]->AnchoredPosition(), Vec2(170, -25));
}

TEST_F(Widgets, TablesShowOnlyTheRowsOnView) {
    // Static, so the builder stays there while the table makes rows from the template loaded by
    // this path.
    static TemplateBuilder row("tests/Row", [](SceneObject& root) {
        root.SetRect({.anchorMin = {0, 1}, .anchorMax = {1, 1}, .size = {0, 50}});
        root.Add<Image>();
        root.Add<TableCell>();
    });
    auto* box = Element("Table", {300, 300}, {200, 200});
    auto* content = NewObject("Content", box);
    content->SetRect({.anchorMin = {0, 1}, .anchorMax = {1, 1}, .pivot = {0.5f, 1}, .size = {0, 200}});
    auto* view = box->Add<ScrollView>();
    auto* table = box->Add<TableView>();
    auto* screen = canvas->object->Add<Screen20>();
    table->SetDataSource(screen);
    table->SetDelegate(screen);
    table->RegisterTemplate(Load<Template>("tests/Row"), "row");
    // Twenty rows of 50 make the content 1000 high, while the view of 200 has room for four. The
    // number of rows is asked for once, however many steps pass.
    Step(3);
    EXPECT_EQ(screen->asked, 1);
    EXPECT_EQ(content->Size().y, 1000);
    EXPECT_EQ(content->ChildCount(), 4);
    // 0 is the lower end and 1 the upper one, so the last four rows come into view and the cell of
    // row 0 is given up.
    view->SetVerticalPosition(0);
    Step(2);
    EXPECT_EQ(table->CellAt(0), nullptr);
    ASSERT_TRUE(table->CellAt(19));
    EXPECT_EQ(content->ChildCount(), 4) << "rows are used again";
    // The table starts at y = 200, so 210 lies in its lowest row, which is now 19.
    Tap({300, 210});
    EXPECT_EQ(screen->selected, 19);
}

class Scrolling : public OnCanvas {
protected:
    // The content hangs from the upper left corner of the view, so a new view stands at its
    // beginning. A direction can be scrolled only if the content is larger than the view that way:
    // 200 by 1000 in 200 by 200 moves up and down alone.
    ScrollView* NewView(const char* name, Vec2 at, Vec2 size, Vec2 contentSize, SceneObject* parent = nullptr) {
        auto* box = Element(name, at, size, parent);
        auto* content = Element("Content", at, contentSize, box);
        content->SetRect({.anchorMin = {0, 1}, .anchorMax = {0, 1}, .pivot = {0, 1}, .size = contentSize});
        auto* view = box->Add<ScrollView>();
        view->vertical = contentSize.y > size.y;
        view->horizontal = contentSize.x > size.x;
        return view;
    }
};

TEST_F(Scrolling, ADragCancelsThePressGlidesOnAndComesToRestInside) {
    auto* view = NewView("View", {300, 300}, {200, 200}, {200, 1000});
    auto* button = Element("Button", {300, 300}, {100, 100}, view->content)->Add<Button>();
    button->onClick.Add([&] { told += "click"; });
    EXPECT_FLOAT_EQ(view->VerticalPosition(), 1);
    // The press at 260 lands on the button, which reaches from 250 to 350. Dragging upwards then
    // moves the content, and the position falls from 1 towards 0.
    Drag({300, 260}, {300, 330}, 5);
    EXPECT_FLOAT_EQ(button->object->LocalScale().x, 1) << "the press has ended";
    float released = view->VerticalPosition();
    Do(What::PointerUp, {300, 330});
    EXPECT_EQ(Told(), "");
    Step(5);
    EXPECT_LT(view->VerticalPosition(), released) << "it glides on";
    // A glide that went on would carry the view away from 1 in the step that follows.
    view->SetVerticalPosition(1);
    Step();
    EXPECT_FLOAT_EQ(view->VerticalPosition(), 1) << "setting the position ends the glide";

    // Pulls down at the upper end, where there is nothing more to show, so the position goes
    // beyond 1. After the release it has 120 steps to spring back.
    Drag({300, 350}, {300, 250});
    EXPECT_GT(view->VerticalPosition(), 1) << "elastic";
    Do(What::PointerUp, {300, 250});
    Step(120);
    EXPECT_NEAR(view->VerticalPosition(), 1, 1e-3);
}

TEST_F(Scrolling, MovementsAreReportedOnceAFrame) {
    auto* view = NewView("View", {300, 300}, {200, 200}, {200, 1000});
    // Lets the first layout settle before the handler is added, so the count starts from a view at
    // rest.
    Step(2);
    int count = 0;
    view->onChange.Add([&](Vec2) { ++count; });
    Step(2);
    EXPECT_EQ(count, 0);
    // Two changes before the same step make one report.
    view->SetVerticalPosition(0.7f);
    view->SetVerticalPosition(0.5f);
    Step(2);
    EXPECT_EQ(count, 1);
    view->content->SetPosition(view->content->Position() + Vec3(0, 10));
    Step();
    EXPECT_EQ(count, 2) << "also when code moves the content itself";
}

TEST_F(Scrolling, AnInnerViewLeavesTheOtherDirectionToTheOuterOne) {
    auto* outer = NewView("Outer", {300, 300}, {200, 200}, {200, 1000});
    auto* inner = NewView("Inner", {300, 300}, {200, 100}, {800, 100}, outer->content);
    // Starts on the inner view, which moves only sideways, so 40 pixels upwards go to the outer
    // one.
    Drag({300, 300}, {300, 340});
    EXPECT_LT(outer->VerticalPosition(), 1);
    EXPECT_FLOAT_EQ(inner->HorizontalPosition(), 0);
    Do(What::PointerUp, {300, 340});
    // Undoes the first drag, so that the check below shows whether the 5 pixels upwards of the
    // next one reached the outer view.
    outer->SetVerticalPosition(1);
    Drag({300, 300}, {250, 305});
    EXPECT_FLOAT_EQ(outer->VerticalPosition(), 1);
    EXPECT_GT(inner->HorizontalPosition(), 0);
}

// Sits on the view like a pager and ends the glide when the finger lifts.
TEST_F(Scrolling, APagerOnTheSameObjectMayStopTheGlide) {
    auto* view = NewView("View", {300, 300}, {200, 200}, {200, 1000});
    auto* pager = view->object->Add<PointerEvents>();
    // The view and the pager hear of the same release. Stopping has to work whichever of them is
    // told first, or the position would still change in the ten steps below.
    pager->onEndDrag.Add([&](auto&) { view->StopMovement(); });
    Drag({300, 260}, {300, 330}, 5);
    Do(What::PointerUp, {300, 330});
    float released = view->VerticalPosition();
    Step(10);
    EXPECT_FLOAT_EQ(view->VerticalPosition(), released);
}

}  // namespace
