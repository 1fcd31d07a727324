#pragma once
#include "engine/prelude.h"
#include "engine/script/script_domain.h"

// Keeps the one domain in which the code module of the open level runs. Scenes of packs name classes of the module; their
// scripts come to life as soon as it is ready.
//
//   AppDomainBll::getInstance().IsReady = false;                  // what comes next brings a module of its own
//   GameManager::Instance()->Start(AppDomainBll::getInstance().LoadAssembly(path));
//
// Only files of packs that have passed their check may be loaded.
class AppDomainBll {
public:
    static AppDomainBll& getInstance();
    // Drops the module. Scripts that are alive keep it until they end.
    static void DestoryInstance();

    bool IsReady = false;  // a module is loaded
    bool Holds(const std::string& path) const { return IsReady && path == dllPath; }
    ScriptDomain* GetAppdomain() const { return appdomain; }

    // Into a fresh domain, at once. Tells the end to all: MsgConst::LoadAssemblyComplete (path), or LoadAssemblyFail
    // (path, reason), after which nothing is ready.
    Task<> LoadAssembly(std::string path);

private:
    void SetDomain(Shared<ScriptDomain> domain);

    Shared<ScriptDomain> appdomain;
    std::string dllPath;
};
