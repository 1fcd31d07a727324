#include "courses/cards/card_list.h"

#include "engine/io/preferences.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"
#include "progress/rewards/gold_service.h"
#include "shell/audio_helper.h"
#include "shell/game_manager.h"
#include "shell/package_scene_helper.h"

SC_CLASS(CardList, Component, scroll, audioPlayer, OnClickBack)

bool CardList::IsFirstVisit() const { return Preferences::GetInt(row.firstVisit) != 1; }

void CardList::OnStart() {
    scroll->SetEnabled(!IsFirstVisit());
    Start(Show());
    GoldService::getInstance().UpdateToClound();
    EnglishStatsService::GetInstance().ModuleClick(row.statistics);
}

// What is on its way for a song goes on when the child leaves by opening another one.
void CardList::OnDestroy() { cards.clear(); }

void CardList::OnClickBack() {
    for (auto& card : cards)
        if (card && card->preparation) card->preparation->Stop();
    PackageSceneHelper::LoadScene("EnglishMainSceneNew", true);
}

Task<bool> CardList::Fetch(std::string doing, std::string failed, Task<Result<>> request, std::function<bool()> hasList) {
    auto* host = GameManager::Instance();
    host->ShowLoading(doing);
    auto fetched = co_await std::move(request);
    host->HideLoading();
    if (hasList()) co_return true;  // an old one is better than none
    if (!fetched) host->ShowMsg(failed);
    co_return false;
}

// ---------- Cards

void CardList::ClearCards() {
    EndTip();
    for (auto& card : std::exchange(cards, {}))
        if (card) Destroy(card->object);
}

PackCard* CardList::AddCard(SceneObject* parent, int itemId, const std::string& title, const std::string& picture, const ResInfo* pack) {
    auto* card = Spawn(row.template_, parent)->Need<PackCard>();
    card->object->name = "Item" + std::to_string(cards.size());
    card->Show(itemId, int(cards.size()), title, picture);
    card->UpdateBtnStatus(pack);
    card->actionClick = [this](PackCard& tapped) { ActionClickItem(tapped); };
    cards.push_back(card);
    return card;
}

void CardList::ActionClickItem(PackCard& card) {
    if (!canTouch || (IsFirstVisit() && card.itemIndex != 0)) return;
    if (IsFirstVisit()) Preferences::SetInt(row.firstVisit, 1);
    scroll->SetEnabled(true);
    EndTip();
    bool isFetched = card.preparation && card.preparation->IsRunning();
    if (!isFetched) Begin(card);
    else if (card.GetState() == PackCard::State::Downloading) card.preparation->Stop();  // the rest comes another time
}

void CardList::Begin(PackCard& card) {
    if (!card.preparation) card.preparation = Make<LevelPreparation>(row.preparation);
    card.preparation->onDownload = [shown = Ref(&card)](const std::string&, float part, int64_t done, int64_t all) {
        if (!shown) return;
        shown->SetState(PackCard::State::Downloading);
        shown->SetProgress(part, done, all);
    };
    card.preparation->onUnpack = [shown = Ref(&card)] {
        if (shown) shown->SetState(PackCard::State::Opening);
    };
    auto needs = row.preparation.needsOf(card.ItemId);
    if (!needs) return GameManager::Instance()->ShowConfirmBox(needs.Error().message, row.askPacksAgain, {}, TextAlign::MiddleCenter, "重新获取", "取消");
    auto update = [shown = Ref(&card), this] {
        if (!shown) return;
        auto now = row.preparation.needsOf(shown->ItemId);
        shown->UpdateBtnStatus(now ? now->packs[0].record.get() : nullptr);
    };
    card.preparation->Begin(card.ItemId, WhileHere([this, update, id = card.ItemId] {
        update();
        EnglishStatsService::GetInstance().ModuleClick(row.statistics, id);
        Open(id);
    }), WhileHere(update));
}

// ---------- The first visit

void CardList::Greet() {
    if (!IsFirstVisit()) canTouch = true;
    else if (!cards.empty()) tip = Start(FirstTip(cards[0]));
}

Task<> CardList::FirstTip(Ref<PackCard> card) {
    co_await NextFrame();  // the card has its place by then
    guideMask = Spawn("EnglishPrefabs/SongList/GuideMask", object);
    guideMask->SetPosition(card->object->Position());
    guideMask->SetSize(card->object->Size());
    DrTip = Spawn("Prefabs/Common/Guidefinger", object);
    DrTip->SetPosition(card->object->Position());
    auto clip = Load<AudioClip>(std::string("Audios/") + row.tip);
    audioPlayer->Play(clip);
    co_await Seconds(LengthOf(clip.Get()));
    canTouch = true;
}

void CardList::EndTip() {
    tip.Stop();
    for (auto& shown : {DrTip, guideMask})
        if (shown) Destroy(shown.Get());
}
