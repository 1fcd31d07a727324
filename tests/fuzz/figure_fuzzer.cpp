#include "engine/motion/keyframe_player.h"
#include "engine/prelude.h"
#include "engine/skeleton/armature_view.h"

extern "C" int LLVMFuzzerInitialize(int*, char***) {
    BuildTypes();
    SetLogLevel(LogKind::Exception);
    return 0;
}

// Text that begins like a keyframe controller is read as one, the rest as a skeleton. Whatever can be read must also play.
extern "C" int LLVMFuzzerTestOneInput(const char* bytes, size_t size) {
    std::string_view text(bytes, size);
    auto* object = NewObject("Object");
    object->NewChild("Child");
    try {
        if (text.starts_with("<")) {
            auto* player = object->Add<KeyframePlayer>();
            player->controller = KeyframeController::Parse(text, "input");
            for (int i = 0; i < 20; ++i) player->Advance(0.1f);
        } else {
            auto* view = object->Add<ArmatureView>();
            view->Build(SkeletonData::Parse(text), Make<Atlas>());
            for (auto& animation : view->Animations()) {
                view->Play(animation, 2);
                for (int i = 0; i < 20; ++i) view->Advance(0.1f);
            }
        }
    } catch (const std::runtime_error&) {
    }
    World::Shutdown();
    return 0;
}
