/*
 * Keeps the strip of tabs and the row of boards in step, in both directions. A tap goes through
 * OnClick and OnClick2, which move the boards and then call Select; a finger on the boards reaches
 * Select through OnValueChange. Select itself changes the looks and scrolls the strip, but never
 * the boards, so the two can't set each other off. Ids count from 1, and `places` must be added in
 * ascending order, because it is searched as a sorted list.
 */
#include "courses/books/shelf/pic_book_tag_list_manager.h"

#include "engine/audio/audio_source.h"
#include "engine/scene/template.h"
#include "engine/ui/button.h"

SC_CLASS(PicBookTagListManager, Component, strip, scrollRect, label, loading, onSelect, unSelect, defaultColor, selectColor, effect, lastId, OnClick, OnClick2,
         OnValueChange)

constexpr float kTab = 233, kOverlap = 25;

// A square from the lower part of a high picture, where its figures stand.
static Shared<Sprite> Detail(const Sprite& picture) {
    Vec2 size = picture.PixelSize();
    // A picture of 200 by 600 gives a side of 200 and a lower edge at 600 / 3 - 100 = 100. For a
    // wide picture the clamp leaves 0, and the square is taken from its left end.
    float side = std::min(size.x, size.y), low = std::clamp(size.y / 3 - side / 2, 0.f, size.y - side);
    return Make<Sprite>(picture.texture, Rect{0, low, side, side});
}

void PicBookTagListManager::Add(const std::string& title, const Shared<Sprite>& picture, float place) {
    places.push_back(place);
    int id = Count() + 1;
    auto* tab = Spawn("books/Tab", strip->content.Get());
    tab->name = "Item" + std::to_string(id);
    // Tabs overlap by 25, so each starts 208 after the one before. Three tabs start at 0, 208 and
    // 416, and the content is 3 * 208 + 25 = 649 wide, where the last tab ends.
    tab->SetAnchoredPosition({float(id - 1) * (kTab - kOverlap), 0});
    if (!title.empty()) tab->Need<Text>("Title")->text = title;
    if (picture) tab->Need<Image>("Icon")->sprite = Detail(*picture);
    tab->Need<Button>()->onClick.Add(this, [this, id] { OnClick(id); });
    items.push_back(tab);
    strip->content->SetSizeOffset({float(id) * (kTab - kOverlap) + kOverlap, strip->content->SizeOffset().y});
    label->SetActive(true);
    // Each new tab would otherwise cover the mark.
    label->SetAsLastSibling();
    Select(lastId);
}

void PicBookTagListManager::Select(int id) {
    lastId = id;
    for (int i = 1; i <= Count(); ++i) {
        auto& tab = items[size_t(i - 1)];
        tab->Need<Image>()->sprite = i == id ? onSelect : unSelect;
        tab->Need<Text>("Title")->color = i == id ? defaultColor : selectColor;
        if (i == id) label->SetAnchoredPosition({tab->AnchoredPosition().x + kTab / 2, label->AnchoredPosition().y});
    }
    // Scrolls just far enough to show the whole tab.
    auto* content = strip->content.Get();
    // In a strip 500 wide that stands at 0, tab 4 begins at 624; the clamp moves the strip to 624
    // + 233 - 500 = 357, where the tab's right edge just fits. If all tabs fit, nothing scrolls.
    float left = float(id - 1) * (kTab - kOverlap), room = strip->viewport->Size().x, hidden = content->Size().x - room;
    if (hidden <= 0) return;
    float x = std::clamp(-content->AnchoredPosition().x, left + kTab - room, left);
    content->SetAnchoredPosition({-std::clamp(x, 0.f, hidden), content->AnchoredPosition().y});
}

void PicBookTagListManager::OnClick(int id) {
    constexpr float kShown = 0.5f;
    if (id == lastId) return;
    if (effect) PlayOnce(effect);
    OnClick2(id);
    loading->SetActive(true);
    // A second tap within the half second would otherwise lose its sign early, to the timer of the
    // first.
    hiding.Stop();
    hiding = After(kShown, [this] { loading->SetActive(false); });
}

void PicBookTagListManager::OnClick2(int id) {
    if (id == lastId || id < 1 || id > Count()) return;
    // Boards still rolling would drift away from the chosen place, and OnValueChange would take
    // their speed for a finger and select another tab.
    scrollRect->StopMovement();
    scrollRect->content->SetAnchoredPosition({-places[size_t(id - 1)], scrollRect->content->AnchoredPosition().y});
    Select(id);
}

// Only a finger that moves the boards changes the selection. After a tap the tapped tab stays selected, even if its board
// is one of the last and can't reach the left edge.
void PicBookTagListManager::OnValueChange(Vec2 position) {
    bool isMovedByFinger = scrollRect->IsDragged() || scrollRect->Velocity() != Vec2();
    if (Count() < 2 || !isMovedByFinger) return;
    // A board counts as leftmost once its beginning has passed a quarter of the view. With places
    // 0, 800 and 1500, a view of 1600 and 500 scrolled away, the line is at 900; two places lie
    // before it, so tab 2 is selected. At the far end the last tab wins, even if its board can't
    // get that far. Pulled back beyond the first board, the result may be 0, which is ignored.
    float middle = scrollRect->viewport->Size().x / 4 - scrollRect->content->AnchoredPosition().x;
    int id = position.x >= 1 ? Count() : int(std::ranges::upper_bound(places, middle) - places.begin());
    if (id != lastId && id > 0) Select(id);
}
