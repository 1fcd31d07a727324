#pragma once
#include "courses/literacy/map/level_item.h"
#include "engine/ui/scroll_view.h"

// One page of the literacy map: 100 study levels, with a test after every fifth. The map creates a new list for each page.
class MLevelListUI : public Component {
public:
    Ref<SceneObject> levelObj;  // parent of the level items
    Ref<SceneObject> vomObj;    // the guide, who stands on the next level
    int studyLevel = 0;         // the id of that level
    int pages = 0;

    MLevelItem* ItemOf(int levelId) const;  // null if the list lacks this level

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

    std::vector<Ref<MLevelItem>> items;  // by position on the page; missing levels are null
    bool needsPlace = false;             // the view still has to scroll to the child's level
};
