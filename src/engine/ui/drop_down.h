#pragma once
#include "engine/ui/button.h"

namespace engine {

class Text;

// Shows one of several choices; a tap opens the list of all.
class DropDown : public Pressable {
public:
    std::vector<std::string> options;
    Ref<Text> label;          // the chosen one
    Ref<SceneObject> list;    // hidden until it is opened
    Ref<SceneObject> item;    // one row of the list, copied for each option: a button with a text
    Event<int> onChange;      // only when it really changes

    int Value() const { return value; }
    void SetValue(int index);
    void SetValueQuietly(int index);
    void Open();
    void Close();

    void OnWake() override;
    void OnDeselect() override;

protected:
    void OnTap() override;

private:
    SC_PRIVATE;
    int value = 0;
    std::vector<Ref<SceneObject>> rows;
};

}  // namespace engine
