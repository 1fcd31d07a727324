#pragma once
#include "engine/prelude.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"

// The bar through which an announcement scrolls, twice in each run of the program. The server counts how often it has
// been seen, up to ten times.
class TextScroll : public Component {
public:
    Ref<Text> textBroadcast;
    Ref<ScrollView> rect;
    float speed = 0.05f;        // part of the whole way per second
    float deltaScrollTime = 0;  // since this round began

    void ScrollValue();

    void OnWake() override;
    void OnStart() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    void EndRound();
    Task<> CountRound();
    float position = 0;
};
