#pragma once
#include "engine/audio/audio_source.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"

// The map of the maths course: a rocket flies past thirty planets, one for each level, while sky, clouds and distant planets
// move more slowly behind them. Around the map are the child's progress, its coins and the buttons to the rest of the course.
class MathMainUi : public Component {
public:
    Ref<AudioSource> audioSourceBg;
    Ref<ScrollView> scrollRectLevel;
    Ref<ScrollView> scrollRectBackground, scrollRectBgClound, scrollRectBgPlanet;  // scroll along with the level map
    Ref<SceneObject> meteorBgContent;
    Ref<SceneObject> objProps;           // in the world, within the area that every screen shows
    Ref<SceneObject> imgBinding;         // for accounts without a phone number
    Ref<SceneObject> btnClassification;  // levels by theme; hidden while they have to be played in order
    Ref<Text> textGold;
    int DestroyPropsNum = 0;  // props that have flown away since the last four appeared

    void OnUiClick(const std::string& tag);  // opens what the button named `tag` leads to
    void MathMainBack();
    void ClickBinding();

    // Returns the numbers from `minValue` up to but not including `maxValue`, in random order.
    static std::vector<int> GetIndexRandomNum(int minValue, int maxValue);

    void OnWake() override;
    void OnStart() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    void FitCanvases() const;
    void OnValueChange(Vec2 position);
    void AddMeteor();
    void showProps();
    void DestroyProps();

    float timesMeteor = 0;  // seconds since the last pair of meteors
};
