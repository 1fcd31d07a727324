/*
 * Scrolls the announcement by raising a position from 0 to 1, frame by frame, after a pause at the
 * start of each round. Passing 1 ends the round, which resets the position and may raise the
 * counters. These are static members of ApplicationUtil, so they outlast this component.
 */
#include "app/web/text_scroll.h"

#include "account/main_dal.h"
#include "base/application_util.h"

SC_CLASS(TextScroll, Component, textBroadcast, rect, speed, deltaScrollTime, ScrollValue)

namespace {
constexpr float kPause = 1.5f;  // seconds before it moves
constexpr int kRounds = 2, kMostSeen = 9;
}  // namespace

void TextScroll::OnWake() {
    if (ApplicationUtil::hornData.empty()) Ref(object->Parent())->SetActive(false);
    textBroadcast->text = "  " + ApplicationUtil::hornData + "  ";
    textBroadcast->object->SetSize({textBroadcast->PreferredWidth(), textBroadcast->object->Size().y});
}

void TextScroll::OnStart() {
    rect = Get<ScrollView>();
    rect->SetHorizontalPosition(0);
}

void TextScroll::OnFrame() {
    deltaScrollTime += Time::Delta();
    if (deltaScrollTime > kPause) ScrollValue();
}

void TextScroll::ScrollValue() {
    if (position > 1) EndRound();
    // At the default speed of 0.05 the whole way takes 1 / 0.05 = 20 seconds, after the pause of
    // 1.5.
    position += speed * Time::Delta();
    bool fits = textBroadcast->object->Size().x <= rect->object->Size().x;
    // A text that fits stays still, but its position runs on, so its rounds end and count as well.
    rect->SetHorizontalPosition(fits ? 0 : position);
}

void TextScroll::EndRound() {
    deltaScrollTime = position = 0;
    // A server count of 9 still passes and becomes 10, which is the last one sent.
    if (ApplicationUtil::hornCount >= kRounds || ApplicationUtil::hornServiceCount > kMostSeen) return;
    ++ApplicationUtil::hornCount;
    ++ApplicationUtil::hornServiceCount;
    Start(CountRound());
}

Task<> TextScroll::CountRound() {
    (void)co_await MainDal::SaveAnnouncementCount(ApplicationUtil::hornServiceCount);
    if (ApplicationUtil::hornCount == kRounds) Ref(object->Parent())->SetActive(false);
}
