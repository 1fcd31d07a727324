#pragma once
#include "courses/cards/card_packs.h"
#include "courses/cards/pack_card.h"
#include "engine/audio/audio_source.h"
#include "engine/ui/scroll_view.h"
#include "ui/pages/page_control.h"
#include "ui/pages/page_view.h"

class CardPage;

// What makes one list of cards differ from the other.
struct CardListRow {
    PreparationRow preparation;      // its `needsOf` is also asked for the look of a card
    CardPacks packs;
    const char* card;                // template, with a `PackCard`
    const char* page;                // template, with a `CardPage`; none: the screen places the cards itself
    void (*countVisit)(int itemId);  // for the statistics; 0 is the list
    const char* firstVisit = nullptr;  // preference: `visited` once a card was tapped; none: nobody has to be shown how
    const char* tip = nullptr;         // what a voice says on the first visit
    const char* home = "EnglishMainSceneNew";
    int visited = 1;
};

// A screen full of cards with a pack each: songs, books, tests. A tap fetches a card's pack, another one pauses that, and
// when nothing else is on its way the card opens by itself. On the first visit a finger shows the first card, and the others
// wait until it was tapped.
//
// A list of its own is a row, `Show`, which fetches what there is and adds the cards, and `Open`. In the scene, `scroll` has an
// empty content; pages also need a `VomCommom.PageView` on it, and dots.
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
    virtual bool IsLocked(int /*itemId*/) const { return false; }   // the look alone
    virtual bool CheckPermissions(int /*itemId*/) { return true; }  // of a card that was tapped; tells the child why not
    virtual const char* Home() const { return row.home; }

    Task<bool> FetchPacks() { return row.packs.Fetch(); }  // false when there are none, which is told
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
    Ref<SceneObject> DrTip, guideMask;  // the finger, and what darkens all but the card
};
