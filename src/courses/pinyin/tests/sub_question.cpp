/*
 * Shows one place for cards and reacts to taps and to being lit. InitSubQuestionInformation comes
 * first, because it stores the record from which the other methods take sprites, sounds and
 * animation numbers. It then builds the moving picture, if there is one, and ends with the unlit
 * look. Parts are looked up by name, so the same code serves kinds with different parts.
 */
#include "courses/pinyin/tests/sub_question.h"

#include "courses/letters/letter_picture.h"
#include "courses/pinyin/tests/audio_manager.h"
#include "engine/gfx/sprite_view.h"
#include "engine/scene/resources.h"
#include "engine/skeleton/skeleton_factory.h"

SC_CLASS(PaperTest::SubQuestion, Component)

namespace PaperTest {
namespace {

// The label of a box, in white, so that it can be tinted with the current colour of the box.
AssetProvider signs(typeid(Sprite), [](std::string_view path) -> Shared<Asset> {
    constexpr std::string_view kSigns = "sprites/test/other/class_";
    // Only the comparison ignores case; the letters after the prefix are drawn as they are written
    // in the path.
    return ToLower(path).starts_with(kSigns) ? PictureOfLetters(path.substr(kSigns.size()), kWhite) : nullptr;
});

}  // namespace

void SubQuestion::InitSubQuestionInformation(const SubQuestionInformation& subQuestion) {
    information = subQuestion;
    if (auto* place = Part("Picture")) ShowPicture(*place);
    if (auto* sign = Part("Class")) {
        constexpr float kWidth = 1.7f, kLargest = 1.2f;
        Show("Class", information.imagePath);
        // Measured after Show, since the width is that of the new sprite. A label 3.4 wide is
        // halved, and one 1 wide grows to 1.2 at most.
        sign->SetLocalScale(std::min(kLargest, kWidth / sign->Need<SpriteView>()->LocalBounds().width));
    }
    Light(false);
}

void SubQuestion::ShowPicture(SceneObject& place) {
    auto& figures = SkeletonFactory::Main();
    if (information.animationIndex < 0 || !figures.GetSkeleton("SubQuestionAnimation")) return;
    picture = figures.Build(ReadTestInformation::getInstance().CurrentTestInformation->subQuestionAmratureName, "SubQuestionAnimation", &place);
    if (!picture) return;
    picture->sortingOrder = 2;
    if (auto* slot = picture->Slot("picture")) slot->Replace(Load<Sprite>(information.gradeImagePath));
    auto rest = std::to_string(information.animationIndex);
    // Brings the picture back to its idle animation after a hop. The check keeps the idle
    // animation from restarting itself.
    picture->onComplete.Add(this, [this, rest](const std::string& ended) {
        if (ended != rest) picture->Play(rest);
    });
    picture->Play(rest);
}

void SubQuestion::OnAnimationClick() {
    constexpr int kHops = 2;
    auto hop = std::to_string(information.animationIndex + 1);
    // A tap during the hop is dropped together with its sound. Without a picture, each tap plays
    // the sound.
    if (picture && picture->LastAnimation() == hop) return;
    if (picture) picture->Play(hop, kHops);
    if (!information.audioName.empty()) AudioManager::_instance->PlaySubAudio(information.audioName);
}

void SubQuestion::Show(const char* part, const std::string& sprite) {
    if (auto* place = Part(part)) place->Need<SpriteView>()->sprite = Load<Sprite>(sprite);
}
void SubQuestion::Light(bool isLit) {
    if (information.imagePath.empty()) return;
    auto* sign = Part("Class");
    // Without a label, imagePath is itself the background and has a lit twin ending in "-Touch".
    // With one, imagePath is the label, and the background is the common case below.
    if (!sign) return Show("BG", information.imagePath + (isLit ? "-Touch" : ""));
    Show("BG", std::string("Sprites/Test/Other/ClassifyCase") + (isLit ? "_Touch" : ""));
    sign->Need<SpriteView>()->color = isLit ? Color{1, 0, 0} : Color{0.5f, 0.5f, 0.5f};
}

bool SubQuestion::IsOnLine(Vec2 world) const { return Part("Line")->Need<SpriteView>()->WorldBounds().Contains(world); }

}  // namespace PaperTest
