/*
 * Receives log entries, trims them and hands each new text to the server as a report. OnWake
 * installs the handler, PartsOf splits an entry on the main thread, and Handler compares it with
 * exceptionList before Describe, which the subclasses supply, fills in the report.
 */
#include "net/crash_reporter.h"

#include "base/app_const.h"
#include "engine/system/device.h"

SC_CLASS(CrashReporter, Component, IsQuitWhenException)
SC_CLASS(ExceptionBehaviour, CrashReporter)
SC_CLASS(ExceptionBehaviourSpell, CrashReporter)

namespace {

std::string ModuleOf(const std::string& scene) {
    const std::pair<std::string, const char*> modules[] = {{AppConst::WriteSceneName, "Write"},
                                                           {AppConst::PractiseSceneName, "Practise"},
                                                           {AppConst::RecognizeSceneName, "Recognize"},
                                                           {AppConst::StudySceneName, "Study"}};
    // Scene names are matched by their beginning, and a scene that fits none falls through to the
    // level module.
    for (auto& [beginning, module] : modules)
        if (scene.starts_with(beginning)) return module;
    return AppConst::LevelModuleName;
}

// Reduces the text to the message itself, so that the same error on thirty objects is reported once. The place of the error and
// the stack trace of modules move to `stack`.
LogEntry PartsOf(LogEntry entry) {
    // With stack "a:12" and text "a:12: no value", the text becomes "no value"; the 2 covers the
    // colon and space.
    if (!entry.stack.empty() && entry.text.starts_with(entry.stack + ": ")) entry.text.erase(0, entry.stack.size() + 2);
    // Without a trace, `find` gives npos. Capping it at the size makes the moved part empty and
    // leaves the text whole.
    auto end = std::min(entry.text.find("\nstack traceback:"), entry.text.size());
    entry.stack += entry.text.substr(end);
    entry.text.resize(end);
    if (!entry.cause.empty()) entry.stack += "\n" + entry.cause;
    return entry;
}

}  // namespace

void CrashReporter::OnWake() {
    // The handler is called on other threads as well.
    SetLogHandler(this, [self = Ref<CrashReporter>(this)](const LogEntry& entry) {
        if (entry.kind < LogKind::Error) return;
        // exceptionList is only touched on the main thread, so it needs no lock. The component may
        // be gone by the time this runs, hence the test of `self`.
        OnMainThread([self, entry] {
            if (self) self->Handler(PartsOf(entry));
        });
    });
}
void CrashReporter::OnDestroy() { ClearLogHandler(this); }

void CrashReporter::Handler(const LogEntry& entry) {
    bool isKnown = std::find(exceptionList.begin(), exceptionList.end(), entry.text) != exceptionList.end();
    Log(std::string("exist=") + (isKnown ? "True" : "False"));
    if (!isKnown) {
        // Recorded before sending, so a report that fails isn't tried again for the same text.
        exceptionList.push_back(entry.text);
        Start(ReportException(Describe(entry)));
    }
    if (IsQuitWhenException) Device::Quit();
}

ExceptionReport ExceptionBehaviour::Describe(const LogEntry& entry) const {
    // A negative level counts as 0, and then the scene's own name is sent as the module.
    int level = openLevel ? std::max(openLevel(), 0) : 0;
    auto& scene = World::SceneName();
    return {.title = entry.text, .content = entry.stack, .module = level ? ModuleOf(scene) : scene, .levelId = level};
}

void ExceptionBehaviourSpell::OnWake() {
    // The flag is read once, on waking; changing it later neither installs nor removes the
    // handler.
    if (AppConstSpell::IsUpLoadException) CrashReporter::OnWake();
}

ExceptionReport ExceptionBehaviourSpell::Describe(const LogEntry& entry) const {
    int level = openLevel ? openLevel() : 0;
    // The scene and level go into the content because module and levelId aren't sent for this
    // course.
    return {.course = AppType::Spell,
            .title = entry.text,
            .content = entry.stack + "----> RuningScene=" + World::SceneName() +
                       (level > 0 ? "，LevelId=" + std::to_string(level) : "")};
}
