#pragma once
#include "engine/audio/audio_source.h"
#include "engine/ui/image.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"

// The tabs above the shelf, one for each board. A tap brings the tab's board to the left edge. When a finger moves the
// boards, the tab of the leftmost board is selected.
class PicBookTagListManager : public Component {
public:
    Ref<ScrollView> strip, scrollRect;  // of the tabs, of the boards
    Ref<SceneObject> label;             // marks the selected tab
    Ref<SceneObject> loading;           // shows while the boards move
    Shared<Sprite> onSelect, unSelect;
    Color defaultColor = Color::Hex(0xD08E16), selectColor = Color::Hex(0x4E87B9);  // of the selected title, and of the others
    Shared<AudioClip> effect;
    int lastId = 1;  // the selected one

    // `place` is where its board begins.
    void Add(const std::string& title, const Shared<Sprite>& picture, float place);
    int Count() const { return int(items.size()); }
    void OnClick(int id);   // a tap
    void OnClick2(int id);  // the same without sound
    void OnValueChange(Vec2 position);

private:
    SC_PRIVATE;
    void Select(int id);

    std::vector<Ref<SceneObject>> items;
    std::vector<float> places;
    TaskHandle hiding;
};
