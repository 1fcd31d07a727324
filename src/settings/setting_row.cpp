/*
 * Runs one row of a settings page, whichever control its template holds. The references to
 * controls may be empty, so most steps test them first, and one class serves all kinds of rows.
 * What a parent does in a widget passes through Choose or TakeText to the callbacks of the page;
 * what the page sets goes through Show and SetValue, which use the quiet setters and call no
 * callback.
 */
#include "settings/setting_row.h"

#include "engine/scene/template.h"
#include "ui/course_dress.h"
#include "ui/views/caption.h"

SC_CLASS(SettingRow, Component, toggle, slider, options, stops, field, link, value, arrow)

SettingRow& SettingRow::Add(SceneObject* page, const std::string& kind, const std::string& name, const std::string& title) {
    auto* object = Spawn("settings/rows/" + kind, page);
    object->name = name;
    object->Need<Text>("Title")->text = title;
    return *object->Need<SettingRow>();
}

void SettingRow::OnWake() {
    if (toggle) toggle->onChange.Add(this, [this](bool on) { Choose(on); });
    if (slider) slider->onChange.Add(this, [this](float stop) { Choose(int(stop)); });
    if (field) field->onEndEdit.Add(this, [this](auto& text) { TakeText(std::string(Trim(text))); });
    if (link) link->onClick.Add(this, [this] { place(); });
    // Starts without a place to lead to, so the arrow is hidden and the link disabled until the
    // page calls LeadTo.
    LeadTo({});
}

void SettingRow::Choose(int choice) {
    Show(choice);
    if (chosen) chosen(choice);
}

// ---------- Choices

void SettingRow::SetChoices(const std::vector<std::string>& names) {
    float count = float(names.size());
    for (int i = 0; i < int(names.size()); ++i) {
        auto* place = slider ? Spawn("settings/rows/Stop", stops) : Spawn("settings/rows/Option", options);
        place->name = "Choice" + std::to_string(i);
        CaptionOf(place)->text = names[size_t(i)];
        // Stops are points that use both ends of the track: three names stand at 0, 0.5 and 1.
        // Options share the width instead: the second of three spans 1/3 to 2/3.
        float from = slider ? float(i) / (count - 1) : float(i) / count, to = slider ? from : float(i + 1) / count;
        place->SetAnchors({from, 0}, {to, 1});
        if (auto* button = place->Get<Button>()) button->onClick.Add(this, [this, i] { Choose(i); });
    }
    if (slider) slider->max = count - 1;
}

void SettingRow::Show(int choice) {
    if (toggle) toggle->SetOnQuietly(choice != 0);
    if (slider) slider->SetValueQuietly(float(choice));
    if (!options) return;
    for (int i = 0; i < options->ChildCount(); ++i) ShowChosen(*options->Child(i), i == choice);
}

// ---------- Fields and links

void SettingRow::SetValue(const std::string& text) {
    if (field) field->SetTextQuietly(text);
    if (value) value->text = text;
    lastText = text;
}

// A text can be replaced, but not removed.
void SettingRow::TakeText(const std::string& text) {
    // Only SetValue changes `lastText`, so a typed text doesn't count as the current one until the
    // page sets it.
    if (text.empty()) field->SetTextQuietly(lastText);
    else if (text != lastText && typed) typed(text);
}

void SettingRow::LeadTo(Action newPlace) {
    place = std::move(newPlace);
    if (!link) return;
    arrow->SetActive(bool(place));
    link->SetEnabled(bool(place));
}

void SettingRow::SetUsable(bool usable) {
    // The casts give the three references one common type, which the list needs.
    for (Widget* widget : {static_cast<Widget*>(toggle), static_cast<Widget*>(field), static_cast<Widget*>(link)})
        if (widget) widget->interactable = usable;
}
