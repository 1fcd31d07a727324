#pragma once
#include "courses/knowledge/pages/records.h"
#include "courses/knowledge/pages/remote_files.h"
#include "courses/knowledge/parts/complete_panel.h"
#include "engine/skeleton/armature_view.h"

// One of the three parts of an item: its film, its questions or its rockets. It loads behind a curtain of clouds, then
// plays, and ends with a panel that leads on. Its object is active only while the part is open; its tasks, sounds and
// files end with that.
class IPerformance : public Component {
public:
    // ---------- Set by the navigator before the part opens
    std::function<Level2Data()> GetItem;                          // the open one
    std::function<void(IPerformance&)> SetLevel;                  // called when this part opens
    std::function<void(const std::string& part)> Post;            // called when it is finished
    std::function<void(const std::string& state)> HideBackButton;  // "back_button", or "back_button_hide" to let it fade
    std::function<void(IPerformance&)> backtoMenu;                // to the item's page

    void Init();
    void Close();

    Ref<CompletePanel> completePanel;

    void OnStart() override;
    void OnDisable() override;

protected:
    SC_PRIVATE;
    virtual const char* Name() const = 0;  // the part's name on the servers
    virtual Task<bool> Load() = 0;         // false: nothing to play; people were told, or the next part has opened
    virtual Task<> Perform(bool again) = 0;  // calls `Post` before the last cheers, since the child may leave during them
    virtual void Complete() { completePanel->Init(); }  // brings the panel
    void ToNext();

    // Sounds that end with the part. Those with a name can be silenced earlier.
    void PlayAudio(const Shared<AudioClip>& clip) { PlayAudio2("audio", clip); }
    void PlayAudio2(const std::string& name, const Shared<AudioClip>& clip);
    void Silence(const std::string& name);

    void PlayHelper(const std::string& animation);  // plays an animation of the helper once

    Ref<KeyframePlayer> transition;  // the curtain
    Ref<SceneObject> stage;          // what shows once it opens
    Ref<ArmatureView> helper;        // watches, and is glad or sad with the child; a film has none
    Ref<RemoteFiles> files;
    Shared<AudioClip> title;         // the voice that announces the part
    Ref<IPerformance> next;          // none: the item is done

private:
    Task<> Run();
    Task<> Play(bool again);
};
