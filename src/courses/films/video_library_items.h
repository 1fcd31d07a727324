#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"

// A tab or a video of the library. A tap tells its place in the row.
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

// The chosen tab has a picture, for which its title makes room.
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
