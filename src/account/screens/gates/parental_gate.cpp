/*
 * Asks a multiplication and runs one of the caller's two actions, depending on the digits. Opening
 * stores the actions and activates the object; OnEnable() draws the question. Buttons and keys
 * both feed CheckAnswer(), which starts a short judgement once enough digits are in. Judgement and
 * close button meet in Close(), which clears the state before it calls back. The row for the
 * gate's style decides on factors, sound, size and messages.
 */
#include "account/screens/gates/parental_gate.h"

#include "base/message_keys.h"
#include "engine/input/input.h"
#include "engine/run/story_step.h"
#include "engine/system/random.h"
#include "shell/audio_helper.h"
#include "ui/fitting/canvas_fixed.h"
#include "ui/messenger.h"

SC_CLASS(ParentalgateUI, ParentalGate, style, textQuestion1, textQuestion2, textAnswerTens, textAnswerUnit, textMsg, textWifiMsg,
         audioSource, OnClickAnswer, GetNum2)
SC_ALIAS("MathParentalgateUI", ParentalgateUI)
SC_ALIAS("EnglishParentalgateUI", ParentalgateUI)
SC_ALIAS("ParentalgateUISpell", ParentalgateUI)

namespace {

struct StyleRow {
    int least, most;          // factors
    const char* prompt;       // null: silent
    const char* scaled;       // the child that shrinks on tablets; null: the gate itself
    float tabletScale;
    bool tellsOfClosing;
    bool tellsReason;         // parents read the caller's reason; else a reason only brings up the hint about the network
};
constexpr StyleRow kStyles[] = {  // in the order of GateStyle
    {4, 8, "Common/unlock", nullptr, 0.5f, true, false},
    {4, 8, "Common/unlock", nullptr, 0.5f, true, false},
    {4, 8, "Common/unlock", "imgBg", 0.8f, true, true},
    {1, 9, nullptr, nullptr, 1, false, false},
};
const StyleRow& RowOf(GateStyle style) { return kStyles[size_t(style)]; }

constexpr double kTimeToSee = 0.1;  // seconds to see the last digit
constexpr float kDigitPlace = 21.4f;

// Both limits can be drawn: the upper end of Random::Int is exclusive, hence the + 1.
int Draw(const StyleRow& row) { return Random::Int(row.least, row.most + 1); }
void Show(SceneObject* object, bool isShown) {
    if (object) object->SetActive(isShown);
}

}  // namespace

void ParentalgateUI::OnWake() {
    // Saved before Explain() writes over it, as the wording to fall back on.
    if (textMsg) plainMsg = textMsg->Need<Text>()->text;
    auto& row = RowOf(style);
    ShrinkOnTablet(row.scaled ? object->FindBelow(row.scaled) : object, row.tabletScale);
}

// ---------- Opening

void ParentalgateUI::ShowParentalgate(Action correct, Action cancel, const std::string& msg, const std::string& txt) {
    Open(std::move(correct), std::move(cancel), msg, txt, RowOf(style).prompt);
}
void ParentalgateUI::ShowParentalgate2(Action correct, Action cancel, const std::string& msg, const std::string& txt) {
    Open(std::move(correct), std::move(cancel), msg, txt, "Common/unlock2");
}

void ParentalgateUI::Open(Action correct, Action cancel, const std::string& msg, const std::string& txt, const char* prompt) {
    correctAction = std::move(correct);
    cancelAction = std::move(cancel);
    // Otherwise the pending judgement would run one of the new caller's actions, which are already
    // stored, on an answer given to the old question.
    if (judging.IsRunning()) AskNewQuestion();  // the answer under way was for another caller
    object->SetActive(true);
    Explain(msg, txt);
    isShowParentalgate = true;
    if (prompt) AudioHelper::PlayAudio(audioSource, prompt);
}

// Where reasons are told, `msg` itself appears in textMsg, which is hidden when there is none. In
// the other styles a `msg` only switches from textMsg to textWifiMsg, and the words of textMsg
// come from `txt`.
void ParentalgateUI::Explain(const std::string& msg, const std::string& txt) {
    bool isReason = RowOf(style).tellsReason;
    Show(textWifiMsg, !isReason && !msg.empty());
    Show(textMsg, isReason != msg.empty());
    auto& words = isReason ? msg : txt;
    if (textMsg) textMsg->Need<Text>()->text = words.empty() ? plainMsg : words;
}

void ParentalgateUI::OnEnable() { AskNewQuestion(); }

void ParentalgateUI::AskNewQuestion() {
    judging.Stop();
    int first = Draw(RowOf(style)), second = GetNum2(first);
    answer = first * second;
    textQuestion1->text = std::to_string(first);
    textQuestion2->text = std::to_string(second);
    textAnswerTens->text = textAnswerUnit->text = "";
    // A single digit stands in the middle; the units of a longer answer move right to leave room
    // for the tens.
    textAnswerUnit->object->SetLocalPosition({answer >= 10 ? kDigitPlace : 0, 0, 0});
    result = secondResult = -1;
}

// Products that end in 0 are too easy.
int ParentalgateUI::GetNum2(int num1) const {
    // After a 5, the range 4 to 8 leaves 5 and 7; after a 4, it excludes 5. A first factor ending
    // in 0 skips the loop, which could never end for it.
    int second = Draw(RowOf(style));
    while (num1 % 10 && num1 * second % 10 == 0) second = Draw(RowOf(style));
    return second;
}

// ---------- Answering

void ParentalgateUI::CheckAnswer(int num) {
    // Further digits are ignored until the judgement is over.
    if (judging.IsRunning()) return;
    bool isFirst = result == -1, hasOneDigit = answer < 10;
    (isFirst ? result : secondResult) = num;
    (isFirst && !hasOneDigit ? textAnswerTens : textAnswerUnit)->text = std::to_string(num);
    // For 42, a 4 waits for the second digit. A leading 0 can't become right and is judged at
    // once: secondResult is still -1, so `typed` is 0 * 10 - 1 = -1, which matches no product. For
    // a product such as 6, the first digit decides.
    if (isFirst && !hasOneDigit && num != 0) return;
    int typed = hasOneDigit ? result : result * 10 + secondResult;
    judging = Start(Judge(typed == answer));
}

void ParentalgateUI::OnFrame() {
    for (auto& event : Input::Events())
        if (event.what == InputEvent::What::KeyDown && event.key >= Key::Digit0 && event.key <= Key::Digit9)
            CheckAnswer(int(event.key) - int(Key::Digit0));
}

Task<> ParentalgateUI::Judge(bool isCorrect) {
    co_await Seconds(kTimeToSee);
    Close(isCorrect);
}

void ParentalgateUI::OnBtnClose() {
    // Keeps a judgement under way from closing the gate a second time.
    judging.Stop();
    Close(false);
}

void ParentalgateUI::Close(bool isCorrect) {
    if (!isCorrect && RowOf(style).tellsOfClosing)
        Messenger::Broadcast(MsgConst::CloseParentalgateUI, MessengerMode::DONT_REQUIRE_LISTENER);
    // Taken out and cleared before the call, so neither action can run twice, and actions stored
    // by a reopening aren't wiped.
    Action action = isCorrect ? correctAction : cancelAction;
    correctAction = cancelAction = {};
    object->SetActive(false);
    isShowParentalgate = false;
    if (action) action();  // last, since it may open the gate again
}

// ---------- Steps of stories: "gate pass", "gate fail"

namespace {
StoryStep answerGate("gate", [](std::string_view how) {
    PlayStoryStep("wait imgBg");
    auto* gate = FindComponent<ParentalgateUI>();
    if (!gate) throw StoryFailure("no parental gate is open");
    // A wrong answer keeps the number of digits: 42 becomes 43, but 49 becomes 48 and 9 becomes 8,
    // since 10 would need a second digit.
    int number = gate->Answer() + (how == "fail" ? (gate->Answer() % 10 == 9 ? -1 : 1) : 0);
    for (char digit : std::to_string(number)) PlayStoryStep(std::string("tap btn") + digit);
});
}  // namespace
