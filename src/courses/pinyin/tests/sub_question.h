#pragma once
#include "courses/pinyin/tests/word.h"

namespace PaperTest {

// What cards belong to: a picture above a line for its card, a gap, a box, or the four lines. A tap on its picture speaks its name.
class SubQuestion : public Component {
public:
    void InitSubQuestionInformation(const SubQuestionInformation& information);
    const SubQuestionInformation& Information() const { return information; }

    void OnAnimationClick();    // the picture hops and speaks
    void Light(bool isLit);     // lit while a card would land here or a line starts here
    bool IsOnLine(Vec2 world) const;
    Vec2 LineLocation() const { return Part("LineLocation")->Position(); }
    SceneObject* Part(const char* name) const { return object->FindBelow(name); }  // null if this kind lacks the part

    std::vector<Ref<Word>> words;  // the cards placed here, from left to right

private:
    void ShowPicture(SceneObject& place);
    void Show(const char* part, const std::string& sprite);

    SubQuestionInformation information;
    Ref<ArmatureView> picture;
};

}  // namespace PaperTest
