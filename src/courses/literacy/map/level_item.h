#pragma once
#include "account/main_dal.h"
#include "content/level_preparation.h"
#include "engine/audio/audio_source.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

// A level on the literacy map: a lantern with its character above a stepping stone, or a star for a test. A tap checks whether
// the child may enter, downloads what is missing and opens the level.
class MLevelItem : public Component {
public:
    // The pictures of a level, which the page loads once for all.
    struct Sprites {
        Shared<Sprite> NormalTop, NormalBottom, CurrentBottom, LearnedTop, LearnedBottom, SkippedTop, SkippedBottom, LightBg;
    };
    struct State {
        bool isStudied = false, isLearned = false, isSkipped = false;
    };

    Ref<Text> textNum, textTitle;
    Ref<Image> spTitle, stateBg, stateBottomBg, sLightBg;
    Ref<SceneObject> levelSkip;

    int pages = 0;         // the page it is on, from 0
    int SerialNumber = 0;  // its place among the study levels, from 0
    int LevelId = 0;
    std::string WordId;    // the word id of its character
    bool isClicking = false;  // the level is being opened: further taps do nothing
    std::shared_ptr<LevelListInfo> levelInfo;

    void InitInfo(std::shared_ptr<LevelListInfo> info, const State& state, const Sprites& sprites);
    void ShowCharacter(Shared<Sprite> picture);
    void SetVomPosition(Ref<SceneObject> vom);  // moves the guide here, since this level is next

    void ClickItem();
    // For dialogs that offer a character: any item of the map can start the level.
    void ClickItemWord(std::shared_ptr<LevelListInfo> info, int levelId);

    bool CheckPermissions(int levelId);
    void LoadScene(int levelId);

private:
    SC_PRIVATE;
    void BeginLevel();
    void ItemClickTips();
    void TellSkipped();
    AudioSource* Speaker() const;

    Shared<LevelPreparation> levelQueue;  // downloads what the level needs
};
