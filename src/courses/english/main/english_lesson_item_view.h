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

// The card of a lesson, on a page of its own. On that of the next lesson the balloon stands at what comes next, and calls.
class EnglishLessonItemView : public Component {
public:
    std::vector<Ref<EnglishLessonPart>> parts;
    Ref<SceneObject> locked;  // the lessons before it come first
    Ref<SceneObject> chain;   // leads on to the next card
    Ref<ArmatureView> vom;    // the balloon: "1" comes, "2" waits, "3" to "7" call
    std::vector<Vec2> vomV3s; // its place at each part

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
