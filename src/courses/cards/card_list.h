#pragma once
#include "courses/cards/pack_card.h"
#include "engine/audio/audio_source.h"
#include "engine/ui/scroll_view.h"
#include "progress/stats/stats_service.h"

// What makes one list of cards differ from the other.
struct CardListRow {
    PreparationRow preparation;
    const char* template_;    // of a card
    const char* firstVisit;   // preference: 1 once a card was tapped
    const char* tip;          // what a voice says on the first visit
    EnglishStatsService::ModuleType statistics;
    void (*askPacksAgain)();  // the catalogue lacks a pack
};

// A screen full of cards with a pack each: songs, pictures to colour. A tap fetches a card's pack, another one pauses that, and
// when nothing else is on its way the card opens by itself. On the first visit a finger shows the first card, and the others
// wait until it was tapped.
class CardList : public Component {
public:
    void ActionClickItem(PackCard& card);
    virtual void OnClickBack();

    void OnStart() override;
    void OnDestroy() override;

protected:
    SC_PRIVATE;
    explicit CardList(const CardListRow& row) : row(row) {}

    virtual Task<> Show() = 0;          // fetches what there is and makes the cards
    virtual void Open(int itemId) = 0;  // its pack is ready

    // Brings a list up to date. False when there is none at all, which is told.
    Task<bool> Fetch(std::string doing, std::string failed, Task<Result<>> request, std::function<bool()> hasList);
    void ClearCards();
    PackCard* AddCard(SceneObject* parent, int itemId, const std::string& title, const std::string& picture, const ResInfo* pack);
    void Greet();  // when all cards are there
    bool IsFirstVisit() const;

    Ref<ScrollView> scroll;
    Ref<AudioSource> audioPlayer;
    bool canTouch = false;
    std::vector<Ref<PackCard>> cards;

private:
    void Begin(PackCard& card);
    Task<> FirstTip(Ref<PackCard> card);
    void EndTip();

    const CardListRow& row;
    TaskHandle tip;
    Ref<SceneObject> DrTip, guideMask;  // the finger, and what darkens all but the card
};
