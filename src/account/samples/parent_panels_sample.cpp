/*
 * Opens the parents' panels from one scene and writes each outcome into a text. Each entry point
 * spawns a panel or asks the host for its gate, and hands over callbacks that end in Tell().
 * Callbacks that go to a host or a login pass through WhileHere(), as those can outlast this
 * scene.
 */
#include "account/common_merge_manager.h"
#include "account/screens/gates/consent_dialogs.h"
#include "account/screens/gates/real_name.h"
#include "account/screens/login/tourist_choice.h"
#include "engine/scene/template.h"
#include "engine/ui/text.h"
#include "shell/game_manager.h"

// Shows the panels for parents one after another, and how each was answered.
class ParentPanelsSample : public Component {
public:
    // As a splash screen does.
    void AskConsent() { Ask("Prefabs/Login/Protocol1", [this] { Ask("Prefabs/Login/Protocol1Confirm", [this] { Tell("left"); }); }); }

    void AskParent(AppType course) {
        // The course changes before the old host is dropped, so the Instance() below is obtained
        // under the new course.
        currentAppType = course;
        GameManager::DestoryInstance();
        GameManager::Instance()->ShowParentalgate(Say("passed"), Say("closed"));
    }
    void AskAboutNetwork() {
        GameManager::Instance()->ShowParentalgate(Say("passed"), Say("closed"), "4G环境下载，需要家长验证");
    }
    // A privacy centre gets no parent here; other templates go under this object.
    void Open(const std::string& path) { Spawn(path, path.ends_with("protocolCenter") ? nullptr : object); }
    void AskName() {
        CommonMergeManager::StartAllUserLogin(WhileHere([this] {
            auto* form = Spawn("Prefabs/RealName/realNamePrefabs", object)->Need<RealNameManager>();
            form->postCallback = [this] { Tell("registered"); };
        }));
    }
    void AskGuest() {
        auto* choice = Spawn("Prefabs/Login/TouristChoice", object)->Need<TouristChoice>();
        choice->actionConfirm = [this] { Tell("binds"); };
        choice->actionCancel = [this] { Tell("later"); };
        // Shown only once both answers have their actions.
        choice->Show();
    }

private:
    SC_PRIVATE;
    void Tell(const char* what) { answer->text = what; }
    Action Say(const char* what) {  // the gate may still be open when this scene has gone
        return WhileHere([this, what] { Tell(what); });
    }
    // The cancel action runs before its dialog is removed, so the second question of AskConsent()
    // is spawned while the first still exists.
    void Ask(const char* path, Action cancel) {
        auto* dialog = Spawn(path, object)->Need<ProtocolOne>();
        dialog->actionConfirm = [this] { Tell("agreed"); };
        dialog->actionCancel = std::move(cancel);
    }

    Ref<Text> answer;
};
SC_CLASS(ParentPanelsSample, Component, answer, AskConsent, AskParent, AskAboutNetwork, Open, AskName, AskGuest)
