#pragma once
#include "content/level_preparation.h"
#include "engine/audio/audio_source.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "progress/math_lists.h"

// A level of the maths course: a planet on the map, or a tile in the dialog with levels by theme. A tap checks whether the
// child may enter, shows the progress of the downloads and opens the level.
class MathLevelItem : public Component {
public:
    // Sent by a tile in the dialog when its level has been downloaded, so that the planet on the map updates too.
    static constexpr char Msg_UpdateStatus[] = "Msg_List_UpdateStatusForClassify";

    Ref<Text> textTitle, textIndex;
    Ref<Image> imgThumb;
    Ref<SceneObject> bottomFrame;         // the level's state, below the picture
    Ref<Image> imgBottomFrame, imgStatus;
    Ref<SceneObject> levelProgress;       // shown while packs are downloaded
    Ref<Image> imgProgress;
    Ref<Text> textProgress;
    Ref<SceneObject> levelLoading;        // shown while they are unpacked
    Ref<Text> textLoading;
    Ref<SceneObject> curStudying;
    Ref<SceneObject> Star1, Star2, Star3;
    Shared<Sprite> sStudingBg, sStudingStatus;  // the look of the next level
    Shared<Sprite> spriteDownload, spriteLock;
    Ref<AudioSource> audioDub;

    int LevelId = 0;
    bool IsClassify = false;  // this is a tile in the dialog
    int StudyLevel = 0;       // the next level of the child
    bool FreeStudy = false;   // levels can be played in any order
    bool isClicking = false;  // the level is being opened: further taps do nothing

    static Shared<Sprite> PictureOfTheme(int categoryId);  // the picture of the theme's first level

    void InitInfo(int itemIndex, std::shared_ptr<MathLevelListInfo> info);
    void UpdateBtnStatus();
    void ClickItem();
    bool CheckPermissions(int levelId);

    void OnStart() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    SC_PRIVATE;
    void BeginLevel();
    void LoadScene(int levelId);
    bool Refuse(const std::string& message, const std::string& voice = {});
    void ShowState(bool shown, Shared<Sprite> icon = nullptr);
    void SetDownloading(const std::string& pack, float part, int64_t done, int64_t all);
    void SetLoading();
    void SetDownloadComplete();
    void SetDownloadError();

    std::shared_ptr<MathLevelListInfo> levelInfo;
    Shared<LevelPreparation> levelQueue;
};
