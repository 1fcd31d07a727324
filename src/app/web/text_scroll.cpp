#include "app/web/text_scroll.h"

#include "account/membership.h"
#include "base/application_util.h"
#include "net/api.h"

SC_CLASS(TextScroll, Component, textBroadcast, rect, speed, deltaScrollTime, ScrollValue)

namespace {
constexpr float kPause = 1.5f;  // before it moves
constexpr int kRounds = 2, kMostSeen = 9;
}  // namespace

void TextScroll::OnWake() {
    if (ApplicationUtil::hornData.empty()) object->Parent()->SetActive(false);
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
    position += speed * Time::Delta();
    bool fits = textBroadcast->object->Size().x <= rect->object->Size().x;
    rect->SetHorizontalPosition(fits ? 0 : position);
}

void TextScroll::EndRound() {
    deltaScrollTime = position = 0;
    if (ApplicationUtil::hornCount >= kRounds || ApplicationUtil::hornServiceCount > kMostSeen) return;
    ++ApplicationUtil::hornCount;
    ++ApplicationUtil::hornServiceCount;
    Start(CountRound());
}

Task<> TextScroll::CountRound() {
    auto user = std::to_string(Membership::Instance().UserId()), count = std::to_string(ApplicationUtil::hornServiceCount);
    (void)co_await Api(CourseOf(AppType::Chinese)).Get("v1/announcement/read", {{"user_id", user}, {"read_count", count}});
    if (ApplicationUtil::hornCount == kRounds) object->Parent()->SetActive(false);
}
