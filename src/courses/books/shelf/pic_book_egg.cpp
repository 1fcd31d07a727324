/*
 * Plays the egg's three animations in turn, then closes the clouds; Reveal later opens them.
 * OnClick only sets isTapped, which the waiting loops check every frame.
 */
#include "courses/books/shelf/pic_book_egg.h"

#include "engine/audio/audio_source.h"

SC_CLASS(PicBookEgg, Component, huiben_egg_end, huiben_egg_light, huiben_panel, collect_over_mp3, OnClick)

// Ends early when the child taps the egg.
Task<> PicBookEgg::Play(const char* animation) {
    // isTapped is never cleared, so a tap during "1" also cuts short "2" and the pause after it.
    huiben_egg_end->Play(animation, 1);
    double end = Time::Now() + huiben_egg_end->Duration(animation);
    while (Time::Now() < end && !isTapped) co_await NextFrame();
}

Task<> PicBookEgg::ShowEndEgg() {
    constexpr float kPause = 0.5f;
    object->SetActive(true);
    co_await Play("1");
    co_await Play("2");
    for (double end = Time::Now() + kPause; Time::Now() < end && !isTapped;) co_await NextFrame();
    huiben_egg_end->Play("3", 1);
    huiben_egg_light->object->SetActive(true);
    PlayOnce(collect_over_mp3);
    // From here on a tap changes nothing: hatching and clouds run to their full length.
    co_await Seconds(huiben_egg_end->Duration("3"));
    huiben_panel->object->SetActive(true);
    co_await Seconds(huiben_panel->StateLength());
    object->SetActive(false);
}

void PicBookEgg::Reveal() {
    huiben_panel->Play("3");
    After(huiben_panel->StateLength(), [this] { huiben_panel->object->SetActive(false); });
}
