#pragma once
#include "courses/cards/card_packs.h"
#include "courses/cards/pack_card.h"
#include "engine/audio/audio_source.h"
#include "engine/ui/scroll_view.h"
#include "ui/pages/page_control.h"
#include "ui/pages/page_view.h"

class CardPage;

// What differs from one list of cards to another.
struct CardListRow {
    PreparationRow preparation;      // its `needsOf` also decides how a card looks
    CardPacks packs;
    const char* card;                // template, with a `PackCard`
    const char* page;                // template, with a `CardPage`; none: the screen places the cards itself
    void (*countVisit)(int itemId);  // for the statistics; 0 is the list
    const char* firstVisit = nullptr;  // preference, set to `visited` by the first tap on a card; none: there is no tip
    const char* tip = nullptr;         // what a voice says on the first visit
    const char* home = "EnglishMainSceneNew";
    int visited = 1;
};

// A screen of cards, each with a pack of its own: songs, books, tests. A tap downloads a card's pack, and another tap
// pauses that. When the pack is ready the card opens by itself, unless another one is still on its way. On the first
// visit a finger points at the first card, and the others don't respond until it has been tapped.
//
// To make a new list, write a row, `Show`, which fetches the list and adds the cards, and `Open`. In the scene, `scroll`
// has an empty content; lists with pages also need a `VomCommom.PageView` on it, and dots.
class CardList : public Component {
public:
    void ActionClickItem(PackCard& card);
    virtual void OnClickBack();

    void OnStart() override;
    void OnDestroy() override;

protected:
    SC_PRIVATE;
    explicit CardList(const CardListRow& row) : row(row) {}

    virtual Task<> Show() = 0;
    virtual void Open(int itemId) = 0;  // its pack is ready
    virtual bool IsLocked(int /*itemId*/) const { return false; }   // only changes the look
    virtual bool CheckPermissions(int /*itemId*/) { return true; }  // whether a tapped card may open; if not, tells the child why
    virtual const char* Home() const { return row.home; }

    Task<bool> FetchPacks() { return row.packs.Fetch(); }  // false when there are none
    void ClearCards();
    PackCard* AddCard(int itemId, const std::string& title, const std::string& picture);
    void CardsAreThere();
    void UpdateLook(PackCard& card) const;
    bool IsFirstVisit() const;

    Ref<ScrollView> scroll;
    Ref<VomCommom::PageView> pageView;
    Ref<PageControl> pageControl;
    Ref<AudioSource> audioPlayer;
    bool canTouch = false;
    std::vector<Ref<PackCard>> cards;

private:
    CardPage* PageWithRoom();
    void Begin(PackCard& card);
    Task<> FetchPacksAgain();
    Task<> FirstTip(Ref<PackCard> card);
    void EndTip();

    const CardListRow& row;
    TaskHandle tip;
    Ref<SceneObject> DrTip, guideMask;  // the finger, and the shade over everything but the card
};
