#pragma once
#include <map>

#include "engine/scene/template.h"

namespace engine {

class TableCell;
class TableView;
struct PointerEvent;

// Supplies the rows of a table. Usually the screen's own component.
class TableDataSource {
public:
    virtual ~TableDataSource() = default;
    virtual int NumberOfRowsInTableView(TableView&) = 0;
    virtual float SizeForRowInTableView(TableView&, int row) = 0;  // the height; that of the first row serves all
    virtual TableCell* CellForRowInTableView(TableView&, int row) = 0;  // from `ReusableCell`, filled
};

class TableDelegate {
public:
    virtual ~TableDelegate() = default;
    virtual void TableViewDidSelectCellForRow(TableView&, int /*row*/) {}
    virtual void TableViewDidHighlightCellForRow(TableView&, int /*row*/) {}
};

// A long list in a scroll view on the same object, of which only the visible rows exist. It asks its source for the
// number of rows when it is first shown and on `ReloadData`, and for each cell when its row comes into view.
class TableView : public Component {
public:
    // Each is dropped when its component ends.
    template <class T> void SetDataSource(T* screen) {
        sourceOwner = screen;
        source = screen;
    }
    template <class T> void SetDelegate(T* screen) {
        delegateOwner = screen;
        delegate = screen;
    }

    // Sets the template that rows of this identifier are copies of.
    void RegisterTemplate(const Shared<Template>& original, const std::string& identifier);
    // A cell that is no longer visible, or a new copy; null if nothing is registered under this identifier.
    TableCell* ReusableCell(const std::string& identifier);

    void ReloadData();
    TableCell* CellAt(int row) const;  // null if it isn't visible

    void OnLateFrame() override;
    void Highlight(TableCell&, bool highlighted);
    void Select(TableCell&);

private:
    SC_PRIVATE;
    void ShowRows();
    void Recycle(TableCell*);

    Ref<Component> sourceOwner, delegateOwner;
    TableDataSource* source = nullptr;
    TableDelegate* delegate = nullptr;
    std::map<std::string, Shared<Template>> templates;
    std::map<int, Ref<TableCell>> shown;
    std::vector<Ref<TableCell>> spare;
    bool isLoaded = false;
    int rowCount = 0, selectedRow = -1;
    float rowHeight = 0;
};

// A row. The table view sets its number and then asks it to display itself.
class TableCell : public Component {
public:
    int rowNumber = -1;

    virtual std::string ReuseIdentifier() { return identifier; }
    virtual void SetHighlighted(bool) {}  // a finger is on it
    virtual void SetSelected(bool) {}
    virtual void Display() {}

    void OnPointerDown(const PointerEvent&) override;
    void OnPointerUp(const PointerEvent&) override;
    void OnPointerClick(const PointerEvent&) override;

private:
    SC_PRIVATE;
    friend class TableView;
    std::string identifier;
};

}  // namespace engine
