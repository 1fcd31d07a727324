#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"

// A tab or a video of the library. A tap calls `ActionChoose` with its place in the row.
class VideoLibraryItem : public Component {
public:
    Ref<Image> icon;
    Ref<SceneObject> bg;
    Ref<Text> title;
    std::function<void(int index)> ActionChoose;

    void Show(int index, const std::string& name, const std::string& picture);
    virtual void ChangeIsSelect(bool isSel) = 0;
    void ButtonClick();

protected:
    int index = 0;
};

// A tab. The chosen one shows a picture, and its title moves aside for it.
class TopVItem : public VideoLibraryItem {
public:
    void ChangeIsSelect(bool isSel) override;
    void OnWake() override;

private:
    Vec2 orVect;  // where the title is without a picture
};

class RightVitem : public VideoLibraryItem {
public:
    Ref<SceneObject> playImg;
    void ChangeIsSelect(bool isSel) override;
};
