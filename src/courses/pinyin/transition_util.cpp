/*
 * Opens the main scene or the dictionary once the host application has covered the screen. A
 * request only starts the host's transition and names the scene; loading waits for the
 * FinishShowTransition message with that name. Meanwhile needClearRes keeps the caller's choice,
 * so a second request for the main scene before the message replaces it.
 */
#include "base/message_keys.h"
#include "content/service.h"
#include "engine/prelude.h"
#include "shell/game_manager_spell.h"
#include "shell/spell_scenes.h"
#include "ui/messenger.h"

// For code modules: opens the main screen or the dictionary of the course behind the transition of the host application.
class TransitionUtil : public Object, public Service<TransitionUtil> {
public:
    TransitionUtil() { Messenger::AddListener(MsgConstSpell::FinishShowTransition, this, &TransitionUtil::FinishShowTransition); }

    void GoMainScene(bool clearRes) {
        needClearRes = clearRes;
        Cover("MainScene");
    }
    void GoDictionary() { Cover("DictionaryScene"); }
    void FinishShowTransition(const std::string& receiver) {
        if (receiver == "MainScene") SpellNavigation::GoMainScene(needClearRes);
        if (receiver == "DictionaryScene") LoadSpellScene(receiver, true);
    }

    bool needClearRes = false;

private:
    static void Cover(const char* receiver) {
        // Without a host there is no transition, and the request ends here.
        if (auto* host = GameManagerSpell::Instance()) host->ShowTransitionNative(true, receiver, 3);
    }
};
SC_CLASS(TransitionUtil, Object, getInstance, needClearRes, GoMainScene, GoDictionary)
