/*
 * Tests what stands between a child and the parents' pages: the question that a CourseHost asks,
 * the consent to the agreements, and the pages that show them. ParentalGates types digits into the
 * open gate and reads from a string which callback came. Agreements spawns prefabs on a canvas of
 * its own and taps them. Answers and dialogs take effect a little later, so PlayFor stands between
 * an act and its check, and some tests look before it on purpose.
 */
#include "account/screens/gates/agreement_select.h"
#include "account/screens/gates/consent_dialogs.h"
#include "account/screens/gates/link_text.h"
#include "account/screens/gates/parent_pages.h"
#include "account/screens/gates/parental_gate.h"
#include "account/screens/gates/privacy_centre.h"
#include "base/message_keys.h"
#include "engine/gfx/screen.h"
#include "engine/input/input.h"
#include "engine/input/pointer_event.h"
#include "engine/ui/canvas.h"
#include "engine/ui/scroll_view.h"
#include "family.h"
#include "shell/game_manager_spell.h"
#include "ui/messenger.h"

namespace {

class ParentalGates : public WithHost {
protected:
    // Starts a new record in told, so that a test reads what came since the latest question. A
    // callback of an earlier gate that comes late would show up in it.
    void Show(CourseHost* host) {
        told.clear();
        host->ShowParentalgate([this] { told += "passed;"; }, [this] { told += "closed;"; });
    }
    static ParentalgateUI* Gate() { return FindComponent<ParentalgateUI>(); }
    // Returns all that was told since Show, not just what these digits caused. The gate is looked
    // up for each digit and so has to be there until the last one, even after a full answer.
    std::string Type(const std::string& digits) {
        for (char digit : digits) Gate()->OnClickAnswer(digit - '0');
        PlayFor(0.2);
        return told;
    }

    std::string told;
};

TEST_F(ParentalGates, AskWhatOnlyGrownUpsKnow) {
    Spawn("GameManagerSpell")->name = "GameManagerSpell";
    for (CourseHost* host : {static_cast<CourseHost*>(Enter(AppType::Chinese)), static_cast<CourseHost*>(GameManagerSpell::Instance())}) {
        int smallest = 100;
        // One question would prove little, so the smallest of 300 answers is judged. A smallest
        // answer of 16 suits the Chinese course, whereas the Pinyin course must have come below 10
        // at least once.
        for (int i = 0; i < 300; ++i) {
            Show(host);
            int answer = Gate()->Answer();
            EXPECT_NE(answer % 10, 0);
            smallest = std::min(smallest, answer);
            Gate()->OnBtnClose();
        }
        bool isSpell = host == GameManagerSpell::Instance();
        EXPECT_EQ(smallest < 10, isSpell) << "the Pinyin course asks easier ones too";
        EXPECT_GE(smallest, isSpell ? 1 : 16);
    }
}

TEST_F(ParentalGates, OpenForTheRightAnswerOnly) {
    for (auto course : {AppType::Chinese, AppType::Math, AppType::English}) {
        auto* host = Enter(course);
        int closings = 0;
        Messenger::AddListener(MsgConst::CloseParentalgateUI, host, [&] { ++closings; });
        Show(host);
        std::string answer = std::to_string(Gate()->Answer());
        EXPECT_EQ(Type(answer.substr(0, 1)), "") << "half an answer is none";
        // For the answer 24 the line above types 2 and this one 4, 0, 0. The pass must come once,
        // and the surplus zeros must not turn it into a refusal.
        EXPECT_EQ(Type(answer.substr(1) + "00"), "passed;") << "what is typed too much doesn't count";
        EXPECT_EQ(closings, 0);

        Show(host);
        // No answer begins with 0, so this digit closes the gate by itself, while a right first
        // digit leaves it open.
        EXPECT_EQ(Type("0"), "closed;");
        Show(host);
        EXPECT_EQ(Type("11"), "closed;");
        EXPECT_FALSE(host->HavePopupCanvas());
        // The two refusals sent the message, the pass before them did not.
        EXPECT_EQ(closings, 2);
    }
}

TEST_F(ParentalGates, TakeWhatIsTypedOnAKeyboard) {
    Show(Enter(AppType::Chinese));
    PlayFor(0.1);
    for (char digit : std::to_string(Gate()->Answer())) {
        // Relies on the digit keys having consecutive values: for '7' this gives Digit0 + 7. Each
        // key is also released, so that an answer such as 22 is two full presses.
        Key key = Key(int(Key::Digit0) + digit - '0');
        for (auto what : {InputEvent::What::KeyDown, InputEvent::What::KeyUp}) Input::Feed({what, {}, key});
    }
    PlayFor(0.3);
    EXPECT_EQ(told, "passed;");
}

TEST_F(ParentalGates, DontUseAnAnswerForTheNextQuestion) {
    auto* host = Enter(AppType::Chinese);
    Show(host);
    for (char digit : std::to_string(Gate()->Answer())) Gate()->OnClickAnswer(digit - '0');
    Show(host);  // before the gate has closed
    // Types nothing and just lets 0.2 seconds pass. If the answer to the first question still took
    // effect, told would now hold "passed;".
    EXPECT_EQ(Type(""), "");
    EXPECT_TRUE(host->HavePopupCanvas());
    Gate()->OnBtnClose();
    EXPECT_EQ(told, "closed;");
}

TEST_F(ParentalGates, SayWhyTheyAskThisTime) {
    auto* host = Enter(AppType::Chinese);
    // Opens a gate with the given reasons, joins the texts of those message lines that are active,
    // and closes it again, so that the next call starts from a closed gate.
    auto why = [&](auto... reason) {
        host->ShowParentalgate2({}, {}, reason...);
        std::string shown;
        for (auto* words : {"Msg", "WifiMsg"})
            if (auto* line = Gate()->object->FindBelow(words); line->IsActive()) shown += line->template Get<Text>()->text;
        Gate()->OnBtnClose();
        return shown;
    };
    auto plain = why(), network = why(std::string("4G"));
    EXPECT_EQ(why(std::string(), std::string("需家长验证是否不进行测试")), "需家长验证是否不进行测试");
    // Asked once more without a reason, to show that the wording of an earlier gate doesn't stick.
    EXPECT_EQ(why(), plain);
    EXPECT_NE(network, plain);
}

// ---------- Consent

class Agreements : public Family {
protected:
    // The canvas is made after the base class has finished, because that opens a scene.
    void SetUp() override {
        Family::SetUp();
        canvas = NewObject("Canvas");
        canvas->Add<Canvas>();
        PlayFor(0.05);
    }

    SceneObject* canvas = nullptr;
};

TEST_F(Agreements, OfALoginScreenAreSavedAtOnceAndReportedAfterwards) {
    for (bool agrees : {true, false}) {
        // Stores the opposite of the coming choice, so that the check below can't pass on an old
        // value: for a parent who agrees it goes from 0 to 1.
        Preferences::SetInt(UserDefaultKey::ProtocolIndex, !agrees);
        auto* dialog = Spawn("Prefabs/Login/LoginPrivacyDialog", canvas)->Get<LoginPrivacyDialog>();
        std::string told;
        dialog->actionConfirm = [&] { told += "agreed"; };
        dialog->actionCancel = [&] { told += "refused"; };
        dialog->Show();
        PlayFor(1);
        // The second tap falls into the time before the dialog is gone. It must not lead to a
        // second callback, which would make told "agreedagreed".
        for (int taps = 0; taps < 2; ++taps) agrees ? dialog->OnBtnConfirm() : dialog->OnBtnCancel();
        EXPECT_EQ(Preferences::GetInt(UserDefaultKey::ProtocolIndex), agrees);
        // The choice is stored already, but the callback waits until the dialog has closed.
        EXPECT_EQ(told, "");
        PlayFor(1);
        EXPECT_EQ(told, agrees ? "agreed" : "refused");
        EXPECT_FALSE(canvas->Find("LoginPrivacyDialog(Clone)"));
    }
}

TEST_F(Agreements, AreAskedForBeforeALogin) {
    auto* row = Spawn("Prefabs/Login/AgreementSelect", canvas)->Get<AgreementSelect>();
    PlayFor(0.1);
    int consents = 0;
    Messenger::AddListener(MsgConst::ConsentToPrivacy, row, [&] { ++consents; });
    auto* hint = row->object->Find("selectHint");
    auto* words = row->object->Find("textAgreement");
    Vec3 home = words->LocalPosition();

    // Asking while nothing is ticked has a side effect: the hint appears and the words move. Both
    // are undone within the 2.4 seconds played here.
    EXPECT_FALSE(row->CheckIsSecect());
    PlayFor(0.1);
    EXPECT_TRUE(hint->IsActive());
    EXPECT_NE(words->LocalPosition(), home);
    PlayFor(2.3);
    EXPECT_FALSE(hint->IsActive());
    EXPECT_EQ(words->LocalPosition(), home);

    row->ClickSelect();
    EXPECT_TRUE(row->CheckIsSecect());
    row->ClickSelect();
    EXPECT_FALSE(row->CheckIsSecect());
    // Of the two clicks on the row, the one that ticks it sends the message and the one that
    // clears it doesn't.
    EXPECT_EQ(consents, 1);
}

// ---------- Links

TEST_F(Agreements, OpenAtATapOnTheirNames) {
    auto* object = canvas->NewChild("Words");
    object->SetSize({300, 400});
    auto* words = object->Add<HyperlinkTextLogin>();
    words->fontSize = 30;
    words->align = TextAlign::UpperLeft;
    // At size 30 about ten of these characters fit into the width of 300, so the first link runs
    // over into the second line, where the next one follows.
    words->text = "<b> 请读<a href=/siwei/xieyi.htm>一二三四五六七八九十</a><a href=https://example.com/x>别的</a><a href=>坏</a>。";
    auto tap = [&](float x, float line) {
        Vec2 place = object->ToWorld({x - 150, 200 - (line + 0.5f) * 30 * words->lineHeight});
        words->OnPointerClick({.position = place});
        PlayFor(0.3);
        auto* page = FindComponent<ProtocolWebView>();
        if (!page) return std::string();
        auto opened = page->titleText->text + " " + page->protocolURL;
        words->OnPointerClick({.position = place});
        EXPECT_EQ(FindAll<ProtocolWebView>().size(), 1u) << "one page is enough";
        page->ClickClose();
        return opened;
    };
    EXPECT_EQ(tap(30, 0), "");
    EXPECT_EQ(tap(280, 0), "用户协议 https://www.mokala.example/h5/siwei/xieyi.htm");
    EXPECT_EQ(tap(10, 1), "用户协议 https://www.mokala.example/h5/siwei/xieyi.htm") << "on its second line";
    EXPECT_TRUE(tap(150, 1).ends_with(" https://example.com/x"));
}

TEST_F(Agreements, AreServedWithTheProgram) {
    for (auto* folder : {"siwei", "abc", "pinyin"})
        for (auto* page : {&kPrivacyPolicy, &kUserAgreement, &kChildrensGuide, &kCollectors}) {
            ProtocolWebView::Open(canvas, page->Address(folder), page->title);
            PlayFor(0.5);
            int times = 0;  // in the bar and as the page's own heading
            // If the page failed to load, its title would stand in the bar alone and the count
            // would be 1.
            for (auto& text : ShownTexts()) times += text == page->title;
            EXPECT_EQ(times, 2) << page->Address(folder);
            FindComponent<WebView>()->Close();
            EXPECT_FALSE(FindComponent<ProtocolWebView>());
        }
}

TEST_F(Agreements, OpenAtThePartThatIsAskedFor) {
    ProtocolWebView::Open(canvas, kPrivacyPolicy.Address("siwei") + "#id_12", "SDK");
    PlayFor(0.5);
    auto* view = FindComponent<WebView>()->object->GetBelow<ScrollView>();
    auto* part = view->content->Find("第三方软件工具包");
    ASSERT_TRUE(part);
    auto seen = [](const SceneObject& object) { return Bounds(object.WorldCorners()); };
    // The part must lie wholly between the upper and lower edge of the viewport, with one unit of
    // tolerance for rounding.
    EXPECT_LE(seen(*part).Max().y, seen(*view->viewport).Max().y + 1);
    EXPECT_GE(seen(*part).Min().y, seen(*view->viewport).Min().y - 1);
}

TEST_F(Agreements, LeaveTheCanvasOfATabletAsItWas) {
    auto* sheet = canvas->Get<Canvas>();
    sheet->scaleMode = ScaleMode::Factor;
    sheet->scaleFactor = 0.8f;
    auto* centre = Spawn("Prefabs/Pad/Setting/protocolCenterPad", canvas)->Get<ProtocolCenter>();
    PlayFor(0.1);
    // The centre lowers the factor of the canvas it is on. Pages opened from it must leave this
    // value alone, and closing the centre must bring back 0.8.
    float tall = sheet->scaleFactor;
    EXPECT_LT(tall, 0.8f);
    for (bool byKey : {true, false}) {
        centre->OnProtocolBtn1();
        PlayFor(0.1);
        auto* page = FindComponent<ProtocolWebView>()->object;
        // The page's own scale follows the height of the screen, whatever the canvas has: 1440
        // pixels give 1440 / 720 = 2.
        EXPECT_FLOAT_EQ(page->WorldScale().y, float(Screen::Height()) / 720) << "as large as in other courses";
        EXPECT_NEAR(Bounds(page->WorldCorners()).width, float(Screen::Width()), 0.1f) << "over the whole screen";
        byKey ? FindComponent<WebView>()->Close() : FindComponent<ProtocolWebView>()->ClickClose();
        PlayFor(0.1);
        EXPECT_EQ(sheet->scaleFactor, tall);
    }
    centre->OnBtnClose();
    PlayFor(0.1);
    EXPECT_EQ(sheet->scaleFactor, 0.8f);
}

}  // namespace
