#pragma once
#include "base/course.h"
#include "engine/prelude.h"

class SettingRow;

// One learning setting of a course. A choice is stored at once, and takes effect when the course next reads it.
struct LearningSetting {
    struct Choice {
        int value;
        const char* name = "";
    };

    AppType course;
    const char* key;
    const char* control;          // a template in assets/settings/rows/
    const char* title;
    std::vector<Choice> choices;  // for a switch: off, then on
    int whenUnset;                // shown until a parent chooses
    struct Special {
        const char* message = nullptr;     // broadcast after a change
        const char* question = nullptr;    // asked before it is switched on
        const char* offWhile = nullptr;    // key of another switch: while that is on, this one is off
        bool isHidden = false;             // left out of the page: nothing uses it yet
    } special = {};

    static const std::vector<LearningSetting>& All();

    bool IsForcedOff() const;
    int Chosen() const;  // index into `choices`
    void Choose(int choice) const;
};

// The page of a course's learning settings, with links to everything else that parents can do there.
class LearningSettings : public Component {
public:
    void Init();  // shows the stored choices

    struct Link;
    void OnClickSkip();     // to the list of characters that the child already knows
    void ShowBindMobile();  // in the Pinyin course
    void OnCacheSetting();
    void OnProtocolCenter();
    void OnXinxiOrSdkUrl(int type);  // 1: which information is collected, else: who receives it
    void OnResetBtn();

    void OnWake() override;
    void OnEnable() override { Init(); }

private:
    SC_PRIVATE;
    void Decide(const LearningSetting& setting, int choice);
    void UpdateUsableRows();

    Ref<SceneObject> rows;
    std::vector<std::pair<const LearningSetting*, Ref<SettingRow>>> settings;
    std::vector<std::pair<const Link*, Ref<SettingRow>>> links;
};
using LearningSettingCtrl = LearningSettings;
using MathLearningSettingCtrl = LearningSettings;
using KnowLearningSetting = LearningSettings;
using SettingSystemUI = LearningSettings;
