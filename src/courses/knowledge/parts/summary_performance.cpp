/*
 * Presents the cards of a summary one after another, each on its own rocket. Load fetches the
 * cards and waits for the files of the first. Perform speaks the introduction and then, for each
 * card, runs BringCard, which shows the rocket and lets the voice finish, and Launch, which waits
 * for the button. OnClick ends that wait by resolving launched, but only while m_canTouch is set.
 */
#include "courses/knowledge/parts/summary_performance.h"

#include "courses/knowledge/parts/played.h"

SC_RECORD(SummaryData, image, audio)
SC_RECORD(SummaryModel, data, enable_error_alert)
SC_CLASS(SummaryPerformance, IPerformance, summary_pool, summary_launch_button, summary_rocket, other, OnClick)

Task<bool> SummaryPerformance::Load() {
    HideRockets();  // those of the last item
    auto item = GetItem();
    model = co_await RequestContent<SummaryModel>("v1/summary/all", item.item_id, files);
    // A card uses the rocket with its own index, so surplus cards are dropped: five cards with
    // four rockets leave four. Without rockets nothing is left and Load fails.
    model.data.resize(std::min(model.data.size(), summary_rocket.size()));
    if (model.data.empty()) co_return false;
    for (auto& card : model.data) {
        files->Picture(card.image);
        files->Voice(card.audio);
    }
    files->Voice(item.question_mp3);
    co_await files->WaitFor({model.data[0].image, model.data[0].audio}, kFilePatience);
    co_return true;
}

void SummaryPerformance::OnDisable() {
    IPerformance::OnDisable();
    m_canTouch = false;
}

Task<> SummaryPerformance::Say(std::string name, Shared<AudioClip> clip) {
    PlayAudio2(name, clip);
    co_await Seconds(LengthOf(clip));
}

void SummaryPerformance::HideRockets() {
    for (auto& rocket : summary_rocket) rocket->object->SetActive(false);
}

Task<> SummaryPerformance::Perform(bool again) {
    HideRockets();
    summary_launch_button->Play("idle");
    co_await Say("audio_title", other[3]);
    co_await Say("audio_question", files->Voice(GetItem().question_mp3));
    for (int card = 0; card < int(model.data.size()); ++card) {
        if (card > 0 && !again) co_await files->WaitFor({model.data[size_t(card)].image, model.data[size_t(card)].audio}, kFilePatience);
        co_await BringCard(card);
        co_await Launch(card);
    }
    co_await Seconds(1.2);
}

// Shows the picture when it has arrived.
Task<> SummaryPerformance::ShowPicture(Ref<Image> place, std::string url) {
    // Hidden during the wait, which has no time limit, so the place doesn't show an earlier card's
    // picture.
    place->SetEnabled(false);
    co_await files->WaitFor({url}, INFINITY);
    place->sprite = files->Picture(url);
    place->SetEnabled(bool(place->sprite));
}

Task<> SummaryPerformance::BringCard(int card) {
    auto& [image, audio] = model.data[size_t(card)];
    co_await Played(summary_pool, "idle");
    PlayAudio(other[0]);
    auto rocket = summary_rocket[size_t(card)];
    rocket->object->SetActive(true);
    // Not awaited, so a slow picture doesn't hold up the rocket or the voice. The task has its own
    // copy of the address and may outlast BringCard.
    Start(ShowPicture(rocket->object->FindBelow("hz")->Need<Image>(), image));
    rocket->object->Need<KeyframePlayer>("Character")->Play("idle");
    co_await Played(rocket, "rocket_appear");
    rocket->object->Need<KeyframePlayer>("Character")->Play("5");
    summary_pool->Play("2");
    PlayHelper("talk");
    co_await Say("audio_card", files->Voice(audio));
}

Task<> SummaryPerformance::Launch(int card) {
    // Renewed before touches are allowed, or the previous launch would count for this card too.
    launched = {};
    m_canTouch = true;
    summary_launch_button->Play("3");
    auto tap = launched;
    co_await tap;
    // Posted at the last tap, before the flight, so it doesn't depend on the animations finishing.
    if (card + 1 == int(model.data.size())) Post(Name());

    auto rocket = summary_rocket[size_t(card)];
    Ref character = rocket->object->Need<KeyframePlayer>("Character");
    summary_launch_button->Play("2");
    character->Play("7");
    co_await Seconds(0.2);
    character->Play("2");
    PlayAudio(other[1]);
    co_await Seconds(0.5);
    PlayAudio(other[2]);
    PlayHelper("cheer");
    co_await Played(rocket, "rocket_launch");
    co_await Seconds(0.4);
    character->Play("4");
    // The state depends on the number of cards and the place in the row: the second of four cards
    // plays "rocket_4-2_position". Each combination that can occur needs its own state.
    co_await Played(rocket, "rocket_" + std::to_string(model.data.size()) + "-" + std::to_string(card + 1) + "_position");
    co_await Seconds(0.4);
}

void SummaryPerformance::OnClick() {
    // Reads and clears the flag in one step, so a double tap launches once.
    if (std::exchange(m_canTouch, false)) launched.Resolve();
}
