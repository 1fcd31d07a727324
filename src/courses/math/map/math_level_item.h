#pragma once
#include "content/level_preparation.h"
#include "engine/audio/audio_source.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "progress/math_lists.h"

// A level of the maths course: a planet on the map, or a tile of the dialog in which levels are chosen by theme. A tap checks
// whether the child may enter it now, shows how its packs come down, and opens it.
class MathLevelItem : public Component {
public:
    // Tells the planet on the map that its level is ready: the tile in the dialog has fetched it.
    static constexpr char Msg_UpdateStatus[] = "Msg_List_UpdateStatusForClassify";

    Ref<Text> textTitle, textIndex;
    Ref<Image> imgThumb;
    Ref<SceneObject> bottomFrame;         // the state, below the picture
    Ref<Image> imgBottomFrame, imgStatus;
    Ref<SceneObject> levelProgress;       // while its packs come down,
    Ref<Image> imgProgress;
    Ref<Text> textProgress;
    Ref<SceneObject> levelLoading;        // and while they are unpacked
    Ref<Text> textLoading;
    Ref<SceneObject> curStudying;
    Ref<SceneObject> Star1, Star2, Star3;
    Shared<Sprite> sStudingBg, sStudingStatus;  // of the level that is next
    Shared<Sprite> spriteDownload, spriteLock;
    Ref<AudioSource> audioDub;

    int LevelId = 0;
    bool IsClassify = false;  // a tile of the dialog
    int StudyLevel = 0;       // the child's next one
    bool FreeStudy = false;   // in any order
    bool isClicking = false;  // a start is under way: further taps do nothing

    static Shared<Sprite> PictureOfTheme(int categoryId);  // that of its first level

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
