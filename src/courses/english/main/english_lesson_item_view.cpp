/*
 * Fills a lesson's card from the lesson table and the stored progress, and runs the balloon on the
 * card of the next lesson. `SetCurLesson` belongs after `Init`, which would repaint the
 * highlighted part as open or done. From then on the balloon drives itself: each finished
 * animation reaches `GoOn`, which picks the next.
 */
#include "courses/english/main/english_lesson_item_view.h"

#include "base/app_const.h"
#include "courses/english/main/english_lessons.h"
#include "engine/motion/keyframe_player.h"
#include "engine/scene/resources.h"
#include "engine/skeleton/armature_view.h"
#include "shell/audio_helper.h"

SC_CLASS(EnglishLessonPart, Component, picture, title, done)
SC_CLASS(EnglishLessonItemView, Component, parts, locked, chain, vom, vomV3s, curLesson, OnClick)

void EnglishLessonPart::Show(State state) {
    // Indexed by `State`, so the colours must stay in the order Open, Done, Next.
    constexpr Color kColors[] = {Color::Hex(0x34315A), Color::Hex(0x508EC3), Color::Hex(0xC97800)};
    title->color = kColors[int(state)];
    done->SetActive(state == State::Done);
    if (state == State::Next) Need<KeyframePlayer>()->Play("updown");
}

void EnglishLessonItemView::Init(int lesson) {
    curLesson = lesson;
    // Lessons count from 1 and the table from 0, so `lesson` must lie between 1 and 20.
    auto& about = kEnglishLessons[lesson - 1];
    std::string number = (lesson < 10 ? "0" : "") + std::to_string(lesson);
    // In the order of `kEnglishParts`. Lesson 7 gives its title, "07", "07" and "Gg".
    const std::string titles[] = {about.title, number, number, about.letters};
    auto& progress = EnglishStudyProgressService::getInstance();
    auto known = progress.GetProgress(lesson);
    for (size_t i = 0; i < parts.size(); ++i) {
        parts[i]->title->text = titles[i];
        // A lesson without stored progress shows every part as open; only the value 1 counts as
        // done.
        bool isDone = known && (*known).*kEnglishParts[i] == 1;
        parts[i]->Show(isDone ? EnglishLessonPart::State::Done : EnglishLessonPart::State::Open);
    }
    parts[0]->picture->sprite = Load<Sprite>(about.picture);
    // While lesson 5 is being studied, card 5 is open and card 6 locked.
    locked->SetActive(lesson > progress.StudyingLevel());
    chain->SetActive(lesson < int(std::size(kEnglishLessons)));
}

// ---------- The balloon

void EnglishLessonItemView::SetCurLesson(int part) {
    parts[size_t(part)]->Show(EnglishLessonPart::State::Next);
    Start(PlayVom(part));
}

Task<> EnglishLessonItemView::PlayVom(int part) {
    co_await Seconds(1);
    vom->object->SetActive(true);
    vom->object->SetAnchoredPosition(vomV3s[size_t(part)]);
    // Registered before the first `Play`, so that the end of "1" already leads on to `GoOn`.
    vom->onComplete.Add(this, &EnglishLessonItemView::GoOn);
    vom->Play("1", 1);
}

// Calls the child to tap here. False when no calls are left.
bool EnglishLessonItemView::Call() {
    // The counter is a static outside this class, so the calls left are not counted per card.
    if (EnglishAppConst::TapHereTime < 1) return false;
    --EnglishAppConst::TapHereTime;
    AudioHelper::PlayAudio(Need<AudioSource>(), "English/Main/taphere");
    vom->Play("3", 1);
    return true;
}

void EnglishLessonItemView::GoOn(const std::string& completed) {
    struct Step {
        const char *completed, *next;
        int times;
    };
    constexpr int kLongWait = 15;
    // A call runs from "3" to "7" and then waits through 15 rounds of "2", after which `GoOn` may
    // call again.
    static constexpr Step kSteps[] = {{"3", "4", 1}, {"4", "5", 1}, {"5", "6", 6}, {"6", "7", 1}, {"7", "2", kLongWait}};
    bool mayCall = completed == "1" || completed == "2";
    if (mayCall && Call()) return;
    // No calls left. With one call at the start, "1" leads to the call and its long wait; when
    // that "2" ends, `Call` returns false and "2" is played with 0.
    if (mayCall) return vom->Play("2", completed == "1" ? kLongWait : 0);
    for (auto& step : kSteps)
        if (completed == step.completed) return vom->Play(step.next, step.times);
}
