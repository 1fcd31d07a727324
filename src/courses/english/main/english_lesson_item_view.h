#pragma once
#include "engine/prelude.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

namespace engine {
class ArmatureView;
class AudioSource;
}

// One of the four buttons of a lesson's card: lesson, book, test, game.
class EnglishLessonPart : public Component {
public:
    Ref<Image> picture;
    Ref<Text> title;
    Ref<SceneObject> done;  // its star

    enum class State { Open, Done, Next };
    void Show(State state);
};
SC_ENUM(EnglishLessonPart::State, Open, Done, Next)

// The card of a lesson, on a page of its own. On the card of the child's next lesson a balloon floats beside the part to
// do next, and calls the child to tap it.
class EnglishLessonItemView : public Component {
public:
    std::vector<Ref<EnglishLessonPart>> parts;
    Ref<SceneObject> locked;  // shown while earlier lessons are unfinished
    Ref<SceneObject> chain;   // leads on to the next card
    Ref<ArmatureView> vom;    // the balloon; "1" arrives, "2" waits, "3" to "7" call
    std::vector<Vec2> vomV3s; // where the balloon floats for each part

    int curLesson = 0;
    std::function<void(int part, int lesson)> clicked;

    void Init(int lesson);
    void SetCurLesson(int part);
    void OnClick(int part) { if (clicked) clicked(part, curLesson); }

private:
    SC_PRIVATE;
    Task<> PlayVom(int part);
    void GoOn(const std::string& completed);
    bool Call();
};
