#pragma once
#include "courses/knowledge/pages/remote_files.h"
#include "engine/motion/keyframe_player.h"
#include "engine/ui/image.h"
#include "ui/carousel/auto_center_layout.h"

// Plays the movements of one cover, by the names of its controller's states.
class AnimationForItem : public Component {
public:
    void Play(const std::string& tag, Action endingCall = {});  // `endingCall` runs after the clip, or at once if there is none
    void Stop();

private:
    KeyframePlayer& Animator() const { return *Need<KeyframePlayer>(); }
};

// What a row shows of an album or an item.
struct Cover {
    std::string name;                     // of its object
    std::string title, voice, picture;    // addresses
    bool isFinished = false;
};

// A row of covers to browse. The middle one shows its title and speaks its name.
class CoverRow : public Component {
public:
    void Show(std::vector<Cover> covers, int middle);
    Task<> Leave(SceneObject* entry);  // all covers leave, once `entry` has come to the middle; without an entry they leave at once
    void Hide();
    bool ShowTitleOf(int place);       // false if the title hasn't arrived yet

    int PlaceOf(const SceneObject* entry) const { return entry->SiblingIndex(); }
    bool IsWhole() const;              // all covers and the title of the middle one are there
    int Middle() const { return carousel->CurrentIndex(); }
    SceneObject* NextEntry() const;    // the middle one or, if that is finished, the one after it; none when both are

    void OnFrame() override;

private:
    SC_PRIVATE;
    SceneObject& Entry(int place) const;
    void MakeEntries();
    void ShowPictures();
    void ShowMiddle();
    void PlayAll(const char* end) const;

    Ref<Layout::AutoCenterLayout> carousel;
    Ref<SceneObject> content;       // its first child is the template
    Ref<KeyframePlayer> title;
    Ref<RemoteFiles> files;
    Shared<AudioClip> turnSound;
    Shared<Sprite> emptyCover;      // until the picture is there
    std::string movement;           // of the covers: "level1_item"
    std::string welcome;            // a voice that the first name doesn't interrupt

    std::vector<Cover> covers;
    std::vector<bool> hasPicture;
    int shownTitle = -1, saidName = -1;
};
