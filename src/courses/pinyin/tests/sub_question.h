#pragma once
#include "courses/pinyin/tests/word.h"

namespace PaperTest {

// What cards belong to: a picture above a line for its card, a gap, a box, or the four lines. A tap on its picture lets it speak.
class SubQuestion : public Component {
public:
    void InitSubQuestionInformation(const SubQuestionInformation& information);
    const SubQuestionInformation& Information() const { return information; }

    void OnAnimationClick();    // the picture hops, and says what it is
    void Light(bool isLit);     // a card would come to lie here, or a line begins
    bool IsOnLine(Vec2 world) const;
    Vec2 LineLocation() const { return Part("LineLocation")->Position(); }
    SceneObject* Part(const char* name) const { return object->FindBelow(name); }  // none where its kind has no such thing

    std::vector<Ref<Word>> words;  // that lie there, from left to right

private:
    void ShowPicture(SceneObject& place);
    void Show(const char* part, const std::string& sprite);

    SubQuestionInformation information;
    Ref<ArmatureView> picture;
};

}  // namespace PaperTest
