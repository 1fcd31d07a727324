#pragma once
#include "engine/prelude.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"

// The bar in which an announcement runs through, twice in each run of the program. The server counts how often it was
// seen, up to ten times.
class TextScroll : public Component {
public:
    Ref<Text> textBroadcast;
    Ref<ScrollView> rect;
    float speed = 0.05f;        // of the whole way, a second
    float deltaScrollTime = 0;  // since it began to run through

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
