#pragma once
#include "account/main_dal.h"
#include "content/level_preparation.h"
#include "engine/audio/audio_source.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

// One level of the literacy map: a lantern with its character over a stepping stone, or a star for a test. A tap checks
// whether the child may enter it now, fetches what is missing and opens it.
class MLevelItem : public Component {
public:
    // What a level looks like; the page loads them once.
    struct Sprites {
        Shared<Sprite> NormalTop, NormalBottom, CurrentBottom, LearnedTop, LearnedBottom, SkippedTop, SkippedBottom, LightBg;
    };
    struct State {
        bool isStudied = false, isLearned = false, isSkipped = false;
    };

    Ref<Text> textNum, textTitle;
    Ref<Image> spTitle, stateBg, stateBottomBg, sLightBg;
    Ref<SceneObject> levelSkip;

    int pages = 0;         // on which it stands
    int SerialNumber = 0;  // among the study levels, from 0
    int LevelId = 0;
    std::string WordId;    // of its character
    bool isClicking = false;  // a start is under way: further taps do nothing
    std::shared_ptr<LevelListInfo> levelInfo;

    void InitInfo(std::shared_ptr<LevelListInfo> info, const State& state, const Sprites& sprites);
    void ShowCharacter(Shared<Sprite> picture);
    void SetVomPosition(Ref<SceneObject> vom);  // it is this level's turn: the guide stands here

    void ClickItem();
    // For dialogs that offer a character: starts its level from any item of the map.
    void ClickItemWord(std::shared_ptr<LevelListInfo> info, int levelId);

    bool CheckPermissions(int levelId);
    void LoadScene(int levelId);

private:
    SC_PRIVATE;
    void BeginLevel();
    void ItemClickTips();
    void TellSkipped();
    AudioSource* Speaker() const;

    Shared<LevelPreparation> levelQueue;  // what the level needs comes down
};
