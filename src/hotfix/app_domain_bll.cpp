/*
 * Loads the code module of a lesson into a fresh script domain and announces the result by
 * broadcast. The file is read in the background; compare `instance` and the domain again after
 * that wait, because the child may have left or opened another lesson. `SetDomain` keeps the
 * member, the current domain and `IsReady` in step. If a running domain gives up, the child is
 * offered the way back.
 */
#include "hotfix/app_domain_bll.h"

#include "base/message_keys.h"
#include "content/level_catalogues.h"
#include "engine/io/files.h"
#include "shell/game_manager.h"
#include "shell/game_manager_spell.h"
#include "shell/loading_ctrl.h"
#include "shell/spell_scenes.h"
#include "ui/messenger.h"

namespace {

std::unique_ptr<AppDomainBll> instance;
StepHook forget(Phase::Shutdown, &AppDomainBll::DestoryInstance);

void LeaveLesson() {
    Time::SetScale(1);
    if (currentAppType == AppType::Spell) return SpellNavigation::GoMainScene(true);
    GameManager::Instance()->HideBtnBack();
    LoadingCtrl::getInstance().GoBack();
}

// A lesson can't continue without its module, so the child is offered the way back.
void OfferWayBack() {
    // The cast gives both branches a common type, without which `?:` wouldn't compile.
    CourseHost* host = currentAppType == AppType::Spell ? static_cast<CourseHost*>(GameManagerSpell::Instance())
                                                        : GameManager::Instance();
    if (host) host->ShowMsg("这节课出了点小问题，我们先回去吧。", &LeaveLesson);
}

Result<> LoadModule(ScriptDomain& domain, const Result<std::string>& text, const std::string& path) {
    if (!text) return text.Error();
    if (text->find_first_not_of(" \r\n\t") == text->npos) return Failure{"", path + " is empty"};
    return domain.Load(*text, path.substr(path.rfind('/') + 1));
}

}  // namespace

AppDomainBll& AppDomainBll::getInstance() {
    if (!instance) instance = std::make_unique<AppDomainBll>();
    return *instance;
}

void AppDomainBll::DestoryInstance() {
    // Clears the current script domain too, which would otherwise still refer to the module.
    if (instance) instance->SetDomain(nullptr);
    instance = nullptr;
}

void AppDomainBll::SetDomain(Shared<ScriptDomain> domain) {
    IsReady = false;
    appdomain = domain;
    ScriptDomain::SetCurrent(std::move(domain));
}

Task<> AppDomainBll::LoadAssembly(std::string path) {
    auto domain = Make<ScriptDomain>();
    SetDomain(domain);
    dllPath = path;
    // Holds only a reference, so the domain doesn't own itself through its callback. A report from
    // a domain that has since been replaced is ignored.
    domain->onGivenUp = [own = Ref(domain.Get())] {
        OnMainThread([own] {
            if (instance && own == instance->appdomain) OfferWayBack();
        });
    };
    auto text = co_await InBackground([path] { return ReadFile(path); });
    // The child may have left meanwhile, in which case `this` is gone.
    auto loaded = LoadModule(*domain, text, path);
    if (!loaded) {
        auto& reason = loaded.Error().details;
        LogError(reason);
        AppCrashCache::CheckFile(path);
        // Only the first line of the reason is passed on; the log has all of it.
        Messenger::Broadcast(MsgConst::LoadAssemblyFail, path, reason.substr(0, reason.find('\n')));  // shown to people
        co_return;
    }
    // A load that was overtaken by another must not mark the newer domain as ready.
    if (instance && instance->appdomain == domain) instance->IsReady = true;
    Messenger::Broadcast(MsgConst::LoadAssemblyComplete, path);
}
