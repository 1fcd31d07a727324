#pragma once
#include "engine/prelude.h"
#include "engine/ui/text.h"


// Imitates the text messages that phones show at the upper edge of the screen. The note disappears after a minute and catches no taps.
class TextMessageNote : public Component {
public:
    static void Show(const std::string& code);  // replaces the previous note
    static void Hide();

    void OnStart() override;

private:
    SC_PRIVATE;
    Ref<SceneObject> note;
    Ref<Text> message;
};
