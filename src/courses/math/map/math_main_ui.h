#pragma once
#include "engine/audio/audio_source.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"

// The map of the maths course: a rocket flies past thirty planets, a level each, while sky, clouds and far planets pass more
// slowly behind them. Around it stand the child's progress, its coins and the ways to everything else of the course.
class MathMainUi : public Component {
public:
    Ref<AudioSource> audioSourceBg;
    Ref<ScrollView> scrollRectLevel;
    Ref<ScrollView> scrollRectBackground, scrollRectBgClound, scrollRectBgPlanet;  // they follow the level map
    Ref<SceneObject> meteorBgContent;
    Ref<SceneObject> objProps;           // in the world, as far as every screen sees it
    Ref<SceneObject> imgBinding;         // for parents without a phone number
    Ref<SceneObject> btnClassification;  // levels by theme; not while they must be taken in order
    Ref<Text> textGold;
    int DestroyPropsNum = 0;  // props that have played since the last four came

    void OnUiClick(const std::string& tag);  // all buttons; `Act` lists them
    void MathMainBack();
    void ClickBinding();

    // The numbers from `minValue` up to, but without, `maxValue` in any order.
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

    float timesMeteor = 0;  // seconds since the last pair
};
