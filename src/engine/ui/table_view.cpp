/*
 * Shows a long list with cells for just the rows in the window. The first late frame that finds a
 * source and a scroll view loads the table, and later ones only compare the window with the rows
 * shown. Rows that leave it go to a spare list, from which the source gets them back through
 * ReusableCell while it fills new ones. Cells pass their pointer events to the table above them,
 * which keeps the selection by row number, since a cell changes its row.
 */
#include "engine/ui/table_view.h"

#include "engine/core/world.h"
#include "engine/ui/scroll_view.h"

SC_CLASS(engine::TableView, engine::Component, RegisterTemplate, ReloadData, CellAt)
SC_CLASS(engine::TableCell, engine::Component, rowNumber, identifier)

namespace engine {

void TableView::RegisterTemplate(const Shared<Template>& original, const std::string& identifier) { templates[identifier] = original; }

TableCell* TableView::ReusableCell(const std::string& identifier) {
    auto fits = [&](auto& cell) { return cell && cell->ReuseIdentifier() == identifier; };
    auto found = std::find_if(spare.begin(), spare.end(), fits);
    if (found != spare.end()) {
        TableCell* cell = *found;
        spare.erase(found);
        return cell;
    }
    auto original = templates.find(identifier);
    auto* view = Get<ScrollView>();
    if (original == templates.end() || !original->second || !view || !view->content) return nullptr;
    auto* cell = original->second->Spawn(view->content)->GetOrAdd<TableCell>();
    cell->identifier = identifier;
    return cell;
}

void TableView::ReloadData() {
    auto* view = Get<ScrollView>();
    // Without a source or content isLoaded stays false, so OnLateFrame tries again. `source` is a
    // plain pointer, and sourceOwner tells whether it may still be used.
    if (!sourceOwner || !view || !view->content) return;
    isLoaded = true;
    selectedRow = -1;
    for (auto& [row, cell] : std::exchange(shown, {})) Recycle(cell);
    rowCount = source->NumberOfRowsInTableView(*this);
    // With no rows the height is 0, and ShowRows then has nothing to do and nothing to divide by.
    rowHeight = rowCount > 0 ? source->SizeForRowInTableView(*this, 0) : 0;
    auto* content = view->content.Get();
    float top = content->AnchoredPosition().y;
    content->SetInset(Edge::Top, 0, rowHeight * float(rowCount));
    if (content->GetRect().pivot.y == 1) content->SetAnchoredPosition({content->AnchoredPosition().x, top});  // stays where it was
    ShowRows();
}

void TableView::OnLateFrame() {
    if (!isLoaded) ReloadData();
    else ShowRows();
}

void TableView::Recycle(TableCell* cell) {
    if (!cell) return;
    cell->object->SetActive(false);
    spare.push_back(cell);
}

void TableView::ShowRows() {
    auto* view = Get<ScrollView>();
    if (!sourceOwner || !view || !view->content || !view->viewport || rowHeight <= 0) return;
    auto* content = view->content.Get();
    // How far the content's upper edge stands above that of the window.
    Affine place = view->viewport->WorldMatrix().Inverse() * content->WorldMatrix();
    Rect window = view->viewport->LocalRect();
    float above = Bounds(Apply(place, Corners(content->LocalRect()))).Top() - window.Top();
    // With rows of 100, `above` at 250 and a window of 400, first is 2 and end is ceil(6.5) = 7,
    // so rows 2 to 6 show. Content pulled down past its top makes `above` negative, which the
    // limits catch.
    int first = std::clamp(int(std::floor(above / rowHeight)), 0, rowCount);
    int end = std::clamp(int(std::ceil((above + window.height) / rowHeight)), first, rowCount);

    // Rows that left go first, so their cells are already spare when the source asks for some
    // below.
    for (auto i = shown.begin(); i != shown.end();) {
        bool isOut = i->first < first || i->first >= end || !i->second;
        if (isOut) Recycle(i->second);
        i = isOut ? shown.erase(i) : std::next(i);
    }
    for (int row = first; row < end; ++row) {
        if (shown.contains(row)) continue;
        auto* cell = source->CellForRowInTableView(*this, row);
        // The row isn't entered in `shown`, so the source is asked for it again in the next frame.
        if (!cell) continue;
        shown[row] = cell;
        cell->rowNumber = row;
        cell->object->SetInset(Edge::Top, float(row) * rowHeight, rowHeight);
        cell->object->SetActive(true);
        // Set either way, because a reused cell may still look selected from its former row.
        cell->SetSelected(row == selectedRow);
        cell->Display();
    }
}

TableCell* TableView::CellAt(int row) const {
    auto found = shown.find(row);
    return found == shown.end() ? nullptr : found->second.Get();
}

void TableView::Highlight(TableCell& cell, bool highlighted) {
    cell.SetHighlighted(highlighted);
    if (highlighted && delegateOwner) delegate->TableViewDidHighlightCellForRow(*this, cell.rowNumber);
}

void TableView::Select(TableCell& cell) {
    // Null if the selected row is out of sight; ShowRows sets its look when it comes back.
    auto* before = CellAt(selectedRow);
    selectedRow = cell.rowNumber;
    // Choosing the same cell again doesn't switch it off in between, but the delegate still hears
    // of it.
    if (before && before != &cell) before->SetSelected(false);
    cell.SetSelected(true);
    if (delegateOwner) delegate->TableViewDidSelectCellForRow(*this, cell.rowNumber);
}

void TableCell::OnPointerDown(const PointerEvent&) {
    if (auto* table = object->GetInParents<TableView>()) table->Highlight(*this, true);
}
void TableCell::OnPointerUp(const PointerEvent&) {
    if (auto* table = object->GetInParents<TableView>()) table->Highlight(*this, false);
}
void TableCell::OnPointerClick(const PointerEvent&) {
    if (auto* table = object->GetInParents<TableView>()) table->Select(*this);
}

}  // namespace engine
