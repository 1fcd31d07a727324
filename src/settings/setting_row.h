#pragma once
#include "engine/ui/button.h"
#include "engine/ui/input_field.h"
#include "engine/ui/range.h"
#include "engine/ui/text.h"

// A line of a settings page: what it is about, and what there is to choose or to open. The kinds lie in assets/settings/rows/:
//
//   auto& row = SettingRow::Add(page, "Buttons", "levels", "每天学几课");
//   row.SetChoices({"一课", "两课"});
//   row.chosen = [] (int choice) { … };
class SettingRow : public Component {
public:
    static SettingRow& Add(SceneObject* page, const std::string& kind, const std::string& name, const std::string& title);

    // ---------- Choices, counted from 0; a switch is off or on
    void SetChoices(const std::vector<std::string>& names);
    void Show(int choice);
    std::function<void(int)> chosen;  // by a parent

    // ---------- Fields and links
    void SetValue(const std::string& text);
    std::function<void(const std::string&)> typed;  // something, and something else than before
    void LeadTo(Action place);                      // none: it only tells

    void SetUsable(bool usable);

    void OnWake() override;

private:
    SC_PRIVATE;
    void Choose(int choice);
    void TakeText(const std::string& text);

    Ref<Toggle> toggle;
    Ref<Slider> slider;
    Ref<SceneObject> options, stops;  // where the names of the choices stand
    Ref<InputField> field;
    Ref<Button> link;
    Ref<Text> value;
    Ref<SceneObject> arrow;
    std::string lastText;
    Action place;
};
