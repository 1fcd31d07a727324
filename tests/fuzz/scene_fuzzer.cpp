/*
 * Checks arbitrary text as a scene, wraps it in a root element, loads it and plays five steps.
 * Input whose check result is longer than 100 is skipped.
 */
#include "engine/prelude.h"
#include "engine/run/window.h"
#include "engine/scene/scene_list.h"
#include "engine/scene/scenes.h"

static std::string scene;

extern "C" int LLVMFuzzerInitialize(int*, char***) {
    BuildTypes();
    SetLogLevel(LogKind::Exception);
    Window::Open({.width = 64, .height = 48, .visible = false});
    // The function returns the current text, so adding the scene once serves all inputs.
    SceneList::Add({"Fuzz", "fuzz.xml", [] { return scene; }, LoadAsset});
    return 0;
}

// Whatever can be read must also survive some frames.
extern "C" int LLVMFuzzerTestOneInput(const char* bytes, size_t size) {
    scene.assign(bytes, size);
    if (CheckSceneText("fuzz.xml", scene, LoadAsset).size() > 100) return 0;
    scene = "<Scene>" + scene + "</Scene>";
    LoadScene("Fuzz");
    for (int i = 0; i < 5; ++i) PlayStep(kStepSeconds, i == 3);
    World::Shutdown();
    return 0;
}
