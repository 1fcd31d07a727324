/*
 * Shows a verification code in a note that slides in from above. `Show` removes the previous note
 * first, and each note also removes itself after 60 seconds or when a scene has loaded, whichever
 * comes first.
 */
#include "standin/text_message_note.h"

#include "engine/motion/tween.h"
#include "engine/scene/scenes.h"
#include "engine/scene/template.h"

SC_CLASS(TextMessageNote, Component, note, message)

namespace {
constexpr float kAbove = 160;
constexpr double kShownSeconds = 60;
Ref<SceneObject> current;
}  // namespace

void TextMessageNote::Hide() {
    if (current) Destroy(current);
}

void TextMessageNote::Show(const std::string& code) {
    Hide();
    current = Spawn("ui/TextMessage");
    KeepAcrossScenes(current);
    current->Need<TextMessageNote>()->message->text = "验证码 " + code + "，五分钟内有效。";
}

void TextMessageNote::OnStart() {
    // Starts 160 units above its final place.
    Tween::MoveFrom(note, note->Position() + Vec3{0, kAbove, 0}, 0.3f).Ease(Ease::QuadOut);
    After(kShownSeconds, [this] { Destroy(object); });
    SceneLoaded().Add(this, [this](const std::string&) { Destroy(object); });  // the login is over
}
