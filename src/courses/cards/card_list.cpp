/*
 * Shows a list of cards, with or without pages, and takes a tapped card through permission and
 * preparation to its opening. Cards come in through AddCard, and CardsAreThere must follow the
 * last of them, since it measures the pages and lets taps through. On the first visit just the
 * first card reacts, after a spoken tip, and the list can't be scrolled until it is tapped. `row`
 * supplies what differs between lists: prefabs, packs, keys and the counting of visits.
 */
#include "courses/cards/card_list.h"

#include "courses/cards/card_page.h"
#include "engine/io/preferences.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"
#include "progress/rewards/gold_service.h"
#include "shell/audio_helper.h"
#include "shell/game_manager.h"
#include "shell/package_scene_helper.h"

SC_CLASS(CardList, Component, scroll, pageView, pageControl, audioPlayer, OnClickBack)

bool CardList::IsFirstVisit() const { return row.firstVisit && Preferences::GetInt(row.firstVisit) == 0; }

void CardList::OnStart() {
    scroll->SetEnabled(!IsFirstVisit());
    Start(Show());
    GoldService::getInstance().UpdateToClound();
    // Id 0 stands for the list itself; Begin counts a card under its own id.
    row.countVisit(0);
}

// Downloads go on when the child leaves by opening another card.
void CardList::OnDestroy() { cards.clear(); }

// Going back gives up running downloads, unlike leaving through a card.
void CardList::OnClickBack() {
    for (auto& card : cards)
        if (card && card->preparation) card->preparation->Stop();
    PackageSceneHelper::LoadScene(Home(), true);
}

// ---------- Cards

void CardList::ClearCards() {
    // First, because the tip's task still uses the first card.
    EndTip();
    cards.clear();
    for (auto* shown : scroll->content->Children()) Destroy(shown);
}

// Returns the last page while it has room, otherwise appends one. Pages lie side by side: in a
// view 1000 wide the third begins at 2000.
CardPage* CardList::PageWithRoom() {
    auto* content = scroll->content.Get();
    int pages = content->ChildCount();
    if (pages > 0)
        if (auto* last = content->Child(pages - 1)->Need<CardPage>(); !last->IsFull()) return last;
    Vec2 size = scroll->object->Size();
    auto* page = Spawn(row.page, content);
    page->name = "page" + std::to_string(pages);
    page->SetInset(Edge::Left, size.x * float(pages), size.x);
    page->SetInset(Edge::Top, 0, size.y);
    return page->Need<CardPage>();
}

PackCard* CardList::AddCard(int itemId, const std::string& title, const std::string& picture) {
    auto* page = row.page ? PageWithRoom() : nullptr;
    auto* card = Spawn(row.card, page ? page->object : scroll->content.Get())->Need<PackCard>();
    if (page) page->Place(*card->object);
    card->object->name = "Item" + std::to_string(cards.size());
    // The card isn't in `cards` yet, so the size is its index from 0. ActionClickItem relies on
    // the first card having index 0.
    card->Show(itemId, int(cards.size()), title, picture);
    card->actionClick = [this](PackCard& tapped) { ActionClickItem(tapped); };
    UpdateLook(*card);
    cards.push_back(card);
    return card;
}

void CardList::UpdateLook(PackCard& card) const {
    // Without known needs the card is shown without a pack record; Begin deals with that case when
    // the card is tapped.
    auto needs = row.preparation.needsOf(card.ItemId);
    card.SetLocked(IsLocked(card.ItemId));
    card.UpdateBtnStatus(needs ? needs->packs[0].record.get() : nullptr);
}

void CardList::CardsAreThere() {
    if (row.page) {
        int pages = scroll->content->ChildCount();
        // As wide as all pages together, so it has to wait until no more pages are added.
        scroll->content->SetSizeOffset(scroll->object->Size() * Vec2(float(pages), 1));
        pageView->OnPageChanged = [this](int page) { pageControl->pageChanged(page); };
        pageView->BindingData();
        pageControl->BindingPage(pages);
    }
    if (!IsFirstVisit()) canTouch = true;
    else if (!cards.empty()) tip = Start(FirstTip(cards[0]));
}

void CardList::ActionClickItem(PackCard& card) {
    if (!canTouch || (IsFirstVisit() && card.itemIndex != 0)) return;
    // Saved after the check above, so a tap on another card doesn't use up the first visit.
    if (IsFirstVisit()) Preferences::SetInt(row.firstVisit, row.visited);
    scroll->SetEnabled(true);
    EndTip();
    // A tap starts a card that isn't being prepared and stops one that is downloading. In any
    // other state of a running preparation it does nothing.
    bool isFetched = card.preparation && card.preparation->IsRunning();
    if (!isFetched && CheckPermissions(card.ItemId)) Begin(card);
    else if (isFetched && card.GetState() == PackCard::State::Downloading) card.preparation->Stop();  // the next tap resumes the download
}

void CardList::Begin(PackCard& card) {
    auto needs = row.preparation.needsOf(card.ItemId);
    if (!needs) return OfferToAskAgain(needs.Error().message, WhileHere([this] { Start(FetchPacksAgain()); }));
    // The card may be destroyed while its pack is still loading, so the look is updated only if it
    // still exists. The id is captured by itself for the same reason.
    auto update = [this, shown = Ref(&card)] {
        if (shown) UpdateLook(*shown);
    };
    card.Prepare(row.preparation, WhileHere([this, update, id = card.ItemId] {
        update();
        row.countVisit(id);
        Open(id);
    }), WhileHere(update));
}

// A card whose pack was missing from the catalogue can then be opened by the next tap.
Task<> CardList::FetchPacksAgain() {
    co_await row.packs.Fetch(true);
    // Cards still being prepared are passed over; the callback given to Prepare updates them.
    for (auto& card : cards)
        if (!card->preparation || !card->preparation->IsRunning()) UpdateLook(*card);
}

// ---------- The first visit

Task<> CardList::FirstTip(Ref<PackCard> card) {
    co_await NextFrame();  // the card has its place by then
    guideMask = Spawn("EnglishPrefabs/SongList/GuideMask", object);
    guideMask->SetPosition(card->object->Position());
    guideMask->SetSize(card->object->Size());
    DrTip = Spawn("Prefabs/Common/Guidefinger", object);
    DrTip->SetPosition(card->object->Position());
    auto clip = Load<AudioClip>(std::string("Audios/") + row.tip);
    audioPlayer->Play(clip);
    // Taps are let through once the voice has ended. Until then ActionClickItem refuses even the
    // first card.
    co_await Seconds(LengthOf(clip.Get()));
    canTouch = true;
}

void CardList::EndTip() {
    // Stopped before the objects are destroyed, or the task could still create a mask or a finger
    // afterwards. The check below allows calls when no tip was ever shown.
    tip.Stop();
    for (auto& shown : {DrTip, guideMask})
        if (shown) Destroy(shown.Get());
}
