#pragma once
#include "courses/knowledge/pages/records.h"
#include "courses/knowledge/pages/remote_files.h"
#include "courses/knowledge/parts/complete_panel.h"
#include "engine/skeleton/armature_view.h"

// One of the three parts of an item: its film, its questions, its rockets. Behind a curtain of clouds it fetches what it
// needs, then it plays, and at its end the panel leads on. While it is open its object is active; what it still had to do,
// and all that it says and has fetched, ends with that.
class IPerformance : public Component {
public:
    // ---------- Set by the navigator before the part opens
    std::function<Level2Data()> GetItem;                          // the open one
    std::function<void(IPerformance&)> SetLevel;                  // this part is open now
    std::function<void(const std::string& part)> Post;            // it was finished
    std::function<void(const std::string& state)> HideBackButton;  // "back_button", or "back_button_hide" to let it fade
    std::function<void(IPerformance&)> backtoMenu;                // to the item's page

    void Init();
    void Close();

    Ref<CompletePanel> completePanel;

    void OnStart() override;
    void OnDisable() override;

protected:
    SC_PRIVATE;
    virtual const char* Name() const = 0;  // as the servers call it
    virtual Task<bool> Load() = 0;         // false: there is nothing to play, and people know
    virtual Task<> Perform(bool again) = 0;  // posts when the child has done it all, before the cheers: it may leave during them
    virtual void Complete() { completePanel->Init(); }  // brings the panel
    void ToNext();

    // Sounds that end with the part. One with a name can be silenced before.
    void PlayAudio(const Shared<AudioClip>& clip) { PlayAudio2("audio", clip); }
    void PlayAudio2(const std::string& name, const Shared<AudioClip>& clip);
    void Silence(const std::string& name);

    void Feel(const std::string& animation);  // the helper, once

    Ref<KeyframePlayer> transition;  // the curtain
    Ref<SceneObject> stage;          // what shows once it opens
    Ref<ArmatureView> helper;        // watches, and feels with the child; a film has none
    Ref<RemoteFiles> files;
    Shared<AudioClip> title;         // says what comes
    Ref<IPerformance> next;          // none: the item is done

private:
    Task<> Run();
    Task<> Play(bool again);
};
