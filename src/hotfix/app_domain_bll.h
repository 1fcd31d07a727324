#pragma once
#include "engine/prelude.h"
#include "engine/script/script_domain.h"

// Holds the script domain in which the code module of the open level runs. Scenes of packs refer to classes of the module;
// their scripts start as soon as it is ready.
//
//   AppDomainBll::getInstance().IsReady = false;                  // the next scene brings its own module
//   GameManager::Instance()->Start(AppDomainBll::getInstance().LoadAssembly(path));
//
// Only load files of packs that have been verified.
class AppDomainBll {
public:
    static AppDomainBll& getInstance();
    // Unloads the module. Running scripts keep it alive until they end.
    static void DestoryInstance();

    bool IsReady = false;  // a module has been loaded
    bool Holds(const std::string& path) const { return IsReady && path == dllPath; }
    ScriptDomain* GetAppdomain() const { return appdomain; }

    // Loads the module into a new domain. Broadcasts the result: MsgConst::LoadAssemblyComplete (path), or LoadAssemblyFail
    // (path, reason), after which no module is ready.
    Task<> LoadAssembly(std::string path);

private:
    void SetDomain(Shared<ScriptDomain> domain);

    Shared<ScriptDomain> appdomain;
    std::string dllPath;
};
