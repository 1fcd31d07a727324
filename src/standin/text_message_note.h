#pragma once
#include "engine/prelude.h"
#include "engine/ui/text.h"


// A phone would show a text message at its upper edge; so does this note, for a minute. It catches no taps.
class TextMessageNote : public Component {
public:
    static void Show(const std::string& code);  // in place of the last one
    static void Hide();

    void OnStart() override;

private:
    SC_PRIVATE;
    Ref<SceneObject> note;
    Ref<Text> message;
};
