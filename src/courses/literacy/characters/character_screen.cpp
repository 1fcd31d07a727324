/*
 * Lays out a list of characters as a grid of reusable cells. OpenAtStudied finds the studied
 * character and picks its tab, ShowTabs stores the whole list, and OnTabClick cuts out the part
 * for one tab. ShowList bypasses the tabs. Both ways end in Fill, which builds `shown` and gives
 * the vertical list a callback that reads from it, so `shown` and the list must be renewed
 * together.
 */
#include "courses/literacy/characters/character_screen.h"

#include "courses/literacy/characters/character_pictures.h"
#include "engine/scene/resources.h"
#include "engine/ui/scroll_view.h"
#include "progress/stores/study_progress_service.h"

SC_CLASS(CharacterScreen, Component, audioDub, vertical, tab, tabIndex, OnTabClick)

namespace {

constexpr int kRowsOfCells = 7;  // a little more than can be seen

int StudiedWord() {
    return StudyProgressService::GetWordIdForLevleId(StudyProgressService::getInstance().StudyingLevel());
}

}  // namespace

void CharacterScreen::OnWake() {
    for (int i = 0; i < tab->ChildCount(); ++i) tab->Child(i)->Need<Button>()->onClick.Add(this, [this, i] { OnTabClick(i); });
}

void CharacterScreen::OpenAtStudied(std::vector<ChineseDictionaryData> all) {
    int word = StudiedWord();
    // Without isMaster no cell is framed, but the screen still opens at the studied character.
    look.studiedWord = look.isMaster ? word : 0;
    auto studied = std::ranges::find(all, word, &ChineseDictionaryData::wordId);
    // A word that isn't in the list opens the first tab. Place 437 gives tab 2, with 37 left over,
    // and so row 7.
    int place = studied == all.end() ? 0 : int(studied - all.begin());
    tabIndex = place / kOfTab;
    ShowTabs(std::move(all));
    // Comes after ShowTabs, because the limit in ScrollTo depends on the size of the filled grid.
    ScrollTo(place % kOfTab / kOfRow);
}

void CharacterScreen::ShowTabs(std::vector<ChineseDictionaryData> all) {
    chineseDatas = std::move(all);
    tab->SetActive(true);
    OnTabClick(tabIndex);
}

void CharacterScreen::OnTabClick(int index) {
    // Needs at least one tab, since the upper bound of the clamp would otherwise be below the
    // lower one.
    tabIndex = std::clamp(index, 0, tab->ChildCount() - 1);
    for (int i = 0; i < tab->ChildCount(); ++i) {
        tab->Child(i)->Child(0)->SetActive(i != tabIndex);
        tab->Child(i)->Child(1)->SetActive(i == tabIndex);
    }
    // Both ends are cut to the list. With 1250 characters tab 6 shows places 1200 to 1249, and a
    // tab beyond the end is empty.
    size_t first = std::min(size_t(tabIndex * kOfTab), chineseDatas.size()), last = std::min(first + kOfTab, chineseDatas.size());
    Fill({chineseDatas.begin() + long(first), chineseDatas.begin() + long(last)}, endsRows);
}

void CharacterScreen::ShowList(std::vector<ChineseDictionaryData> list) {
    tab->SetActive(false);
    Fill(std::move(list), false);
}

void CharacterScreen::Fill(std::vector<ChineseDictionaryData> list, bool hasMarkers) {
    shown.clear();
    // Numbering continues from the tabs before: in tab 1 it starts at 200, and the first two full
    // rows end with 205 and 210.
    int number = tabIndex * kOfTab;
    for (size_t i = 0; i < list.size(); ++i) {
        shown.push_back(std::move(list[i]));
        bool endsRow = (i + 1) % kOfRow == 0 || i + 1 == list.size();
        if (!hasMarkers || !endsRow) continue;
        number += kOfRow;
        shown.push_back(ChineseDictionaryItem::RowMarker(number));
    }
    if (icons.empty())
        for (auto icon : {CharacterIcon::New, CharacterIcon::ToRepeat, CharacterIcon::Learned, CharacterIcon::Skipped})
            icons.push_back(Load<Sprite>(PathOf(icon)));

    // The markers take a sixth column. The last column has no gap after it, so one offset is taken
    // off: six cells of 100 with gaps of 10 are 650 wide, and the rest of the parent's width is
    // halved to centre them.
    int columns = kOfRow + hasMarkers;
    float width = float(columns * (vertical->itemWidth + vertical->offsetX) - vertical->offsetX);
    vertical->itemParent->SetAnchoredPosition({(vertical->itemParent->Parent()->Size().x - width) / 2, 0});
    vertical->Init(vertical->itemWidth, vertical->itemHeight, columns, kRowsOfCells);
    // A copy, so that dropping the frame for one list leaves the screen's own setting as it is.
    // The callback captures this copy by value.
    auto look = this->look;
    if (!hasMarkers) look.studiedWord = 0;  // the frame appears only when all characters are listed
    vertical->InitList(int(shown.size()), [this, look](SceneObject* object, int index) {
        auto* item = object->Need<ChineseDictionaryItem>();
        item->ItemAction = [this](auto& tapped) { Tapped(tapped); };
        item->SetItemData(shown[size_t(index)], look);
    });
}

void CharacterScreen::ScrollTo(int row) {
    auto content = vertical->itemParent;
    // The furthest that the content can move before its end comes into view, and 0 if it fits.
    // With content of 1000 in a view of 700, a row at 350 is scrolled to 300 only.
    float most = std::max(0.f, content->Size().y - content->Parent()->Size().y);
    float top = std::min(float(row * (vertical->itemHeight + vertical->offsetY)), most);
    content->SetAnchoredPosition({content->AnchoredPosition().x, top});
}
