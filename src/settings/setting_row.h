#pragma once
#include "engine/ui/button.h"
#include "engine/ui/input_field.h"
#include "engine/ui/range.h"
#include "engine/ui/text.h"

// A line of a settings page: a title, with something to choose or to open. The kinds of lines are templates in
// assets/settings/rows/:
//
//   auto& row = SettingRow::Add(page, "Buttons", "levels", "每天学几课");
//   row.SetChoices({"一课", "两课"});
//   row.chosen = [] (int choice) { … };
class SettingRow : public Component {
public:
    static SettingRow& Add(SceneObject* page, const std::string& kind, const std::string& name, const std::string& title);

    // ---------- Choices, counted from 0; for a switch 0 is off, 1 on
    void SetChoices(const std::vector<std::string>& names);
    void Show(int choice);
    std::function<void(int)> chosen;  // called when a parent chooses

    // ---------- Fields and links
    void SetValue(const std::string& text);
    std::function<void(const std::string&)> typed;  // called with a new text, never an empty one
    void LeadTo(Action place);                      // none: the line only shows something

    void SetUsable(bool usable);

    void OnWake() override;

private:
    SC_PRIVATE;
    void Choose(int choice);
    void TakeText(const std::string& text);

    Ref<Toggle> toggle;
    Ref<Slider> slider;
    Ref<SceneObject> options, stops;  // hold the names of the choices
    Ref<InputField> field;
    Ref<Button> link;
    Ref<Text> value;
    Ref<SceneObject> arrow;
    std::string lastText;
    Action place;
};
