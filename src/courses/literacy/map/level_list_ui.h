#pragma once
#include "courses/literacy/map/level_item.h"
#include "engine/ui/scroll_view.h"

// One page of the literacy map: 100 study levels, and a test behind every fifth. It works on a list of its own; the map
// makes a new one for each page.
class MLevelListUI : public Component {
public:
    Ref<SceneObject> levelObj;  // parent of the levels
    Ref<SceneObject> vomObj;    // the guide, on the level that is next
    int studyLevel = 0;         // which that is
    int pages = 0;

    MLevelItem* ItemOf(int levelId) const;  // none when the list lacks it

    void OnWake() override;
    void OnLateFrame() override;

private:
    SC_PRIVATE;
    using Levels = std::vector<std::shared_ptr<LevelListInfo>>;
    Task<> RquestList();
    void BindingList();
    Levels LevelsOfPage() const;
    Task<> ShowCharacter(Ref<MLevelItem> item, bool atOnce);
    void ShowWhereTheChildIs();
    void HideWhatIsFar(bool opens);

    std::vector<Ref<MLevelItem>> items;  // by place on the page; some may be missing
    bool needsPlace = false;             // the view hasn't found the child yet
};
