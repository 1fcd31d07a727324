#include <gtest/gtest.h>

#include "base/course.h"
#include "engine/scene/template.h"
#include "../engine/ui_fixture.h"
#include "ui/boxes/message_box.h"

namespace {

class Boxes : public OnCanvas {
protected:
    MessageBoxBehaviour* Open(const std::string& name) {
        return Spawn("ui/" + name, canvas->object)->Get<MessageBoxBehaviour>();
    }

    // The words and buttons that can be seen, and the pictures on buttons.
    static std::string Seen(Component* box) {
        std::string seen;
        for (auto* text : box->object->GetAllBelow<Text>())
            if (text->object->IsActiveInTree() && !text->text.empty()) seen += text->text + " ";
        for (auto* image : box->object->GetAllBelow<Image>())
            if (image->object->IsActiveInTree() && image->object->name == "Image") seen += "picture ";
        return seen;
    }
};

TEST_F(Boxes, HaveTheTitlesAndButtonsOfTheirCourse) {
    struct {
        const char *name, *plain, *named, *plainAgain, *question, *namedQuestion, *questionAgain;
    } cases[] = {
        {"PanelMessage", "提示 m 确定 ", "t m c ", "提示 m c ", "", "", ""},
        {"PanelConfirm", "", "", "", "提示 q 确定 取消 ", "t q l r ", "提示 q l r "},
        {"EnglishPanelMessage", "提示 m picture ", "t m c ", "提示 m c ", "提示 q picture picture ", "t q l r ",
         "提示 q l r "},
        {"MathPanelMessage", "提示 m 确定 ", "t m 确定 ", "提示 m 确定 ", "提示 q 确定 取消 ", "t q 确定 取消 ",
         "提示 q 确定 取消 "},
        {"SpellPanelMessage", "提示 m 确定 ", "t m c ", "提示 m 确定 ", "提示 q 确定 取消 ", "t q l r ",
         "提示 q 确定 取消 "},
    };
    auto middle = TextAlign::MiddleCenter;
    for (auto& c : cases) {
        SCOPED_TRACE(c.name);
        auto* box = Open(c.name);
        EXPECT_FALSE(box->object->IsActive());
        if (*c.plain) {
            box->ShowMsgBox("m");
            EXPECT_EQ(Seen(box), c.plain);
            box->ShowMsgBox("m", {}, middle, "c", "t");
            EXPECT_EQ(Seen(box), c.named);
            box->ShowErr("m", "details");
            EXPECT_EQ(Seen(box), c.plainAgain);
        }
        if (*c.question) {
            box->ShowConfirmBox("q");
            EXPECT_EQ(Seen(box), c.question);
            box->ShowConfirmBox("q", {}, {}, middle, "l", "r", "t");
            EXPECT_EQ(Seen(box), c.namedQuestion);
            box->ShowConfirmBox("q");
            EXPECT_EQ(Seen(box), c.questionAgain);
        }
        box->OnClickCancel();
        box->ShowMsgBox("");
        EXPECT_FALSE(box->IsShowMsgBox() || box->object->IsActive());
    }
}

TEST_F(Boxes, RunOnlyTheActionOfTheShownMessage) {
    auto* box = Open("SpellPanelMessage");
    box->ShowConfirmBox("q", [&] { told += "confirmed;"; }, [&] { told += "refused;"; });
    box->ShowMsgBox("m", [&] {
        told += box->IsShowMsgBox() ? "too early;" : "closed;";
        box->ShowConfirmBox("next", [&] { told += "yes;"; });
    });
    Step();
    Tap(box->object->Find("PanelCommon/btnCancel")->Position());
    EXPECT_EQ(Told(), "closed;");
    EXPECT_TRUE(box->IsShowBox());
    Tap(box->object->Find("PanelMessageBg/btnConfirm")->Position());
    EXPECT_EQ(Told(), "yes;");
    EXPECT_FALSE(box->IsShowBox());
}

TEST_F(Boxes, HaveRoomForLongTexts) {
    auto* box = Open("PanelMessage");
    auto* text = box->object->Find("PanelMessageBg/Msg")->Get<Text>();
    box->ShowMsgBox("短");
    Step();
    float usual = text->fontSize;
    std::string all;
    for (int i = 0; i < 20; ++i) all += "服务器说了很多很多话，";
    box->ShowMsgBox(all, {}, TextAlign::MiddleCenter, "我已经全部知道了", "来自客服的消息和新的服务条款");
    Step();
    for (auto* shown : box->object->GetAllBelow<Text>()) {
        if (!shown->object->IsActiveInTree()) continue;
        Vec2 needed = shown->Layout().Size(), place = shown->object->Size();
        EXPECT_TRUE(needed.x <= place.x && needed.y <= place.y) << shown->text;
    }
    box->ShowMsgBox("短");
    Step();
    EXPECT_EQ(text->fontSize, usual);
}

}  // namespace
