#pragma once
#include "base/course.h"
#include "engine/prelude.h"

class SettingRow;

// Something that parents decide about a course. It is stored at once, and the course obeys when it next looks.
struct LearningSetting {
    struct Choice {
        int value;
        const char* name = "";
    };

    AppType course;
    const char* key;
    const char* control;          // as assets/settings/rows/ has them
    const char* title;
    std::vector<Choice> choices;  // of a switch: off, and then on
    int whenUnset;                // what the page shows until a parent chooses
    struct Special {
        const char* message = nullptr;     // broadcast after a change
        const char* question = nullptr;    // to parents, before it is switched on
        const char* restsWhile = nullptr;  // another switch: while that is on, this one is off
        bool isHidden = false;             // nothing obeys it yet
    } special = {};

    static const std::vector<LearningSetting>& All();

    bool Rests() const;
    int Chosen() const;  // its place among the choices
    void Choose(int choice) const;
};

// The page of a course's learning settings, with the ways to all else that parents do there.
class LearningSettings : public Component {
public:
    void Init();  // shows what is stored

    struct Link;
    void OnClickSkip();     // characters that the child knew before
    void ShowBindMobile();  // in the Pinyin course
    void OnCacheSetting();
    void OnProtocolCenter();
    void OnXinxiOrSdkUrl(int type);  // 1: which information is collected, else: who gets it
    void OnResetBtn();

    void OnWake() override;
    void OnEnable() override { Init(); }

private:
    SC_PRIVATE;
    void Decide(const LearningSetting& setting, int choice);
    void ShowResting();

    Ref<SceneObject> rows;
    std::vector<std::pair<const LearningSetting*, Ref<SettingRow>>> settings;
    std::vector<std::pair<const Link*, Ref<SettingRow>>> links;
};
using LearningSettingCtrl = LearningSettings;
using MathLearningSettingCtrl = LearningSettings;
using KnowLearningSetting = LearningSettings;
using SettingSystemUI = LearningSettings;
