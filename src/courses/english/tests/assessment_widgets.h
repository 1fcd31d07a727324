#pragma once
#include "engine/audio/audio_clip.h"
#include "engine/prelude.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

// What a row of the board says.
struct SelectionLabelData {
    int number = 0;
    std::string context;
    bool isRight = false;
};

class SelectionLabel : public Component {
public:
    Ref<Text> number, context;
    Ref<Image> Iron;      // the mark
    Ref<Button> refresh;  // asks it once more
    SelectionLabelData data;

    void InitDataWithRightOrWrong(int number, const std::string& context, bool isRight, const std::function<void(bool, SelectionLabel*)>& loadImage);
};

// Pictures and clips by number, as the scene has them.
class ImageConfig : public Component {
public:
    static inline Ref<ImageConfig> getInstance;
    std::vector<Shared<Sprite>> images{nullptr};  // the marks for right and wrong

    void OnWake() override { getInstance = this; }
};
class mp3Config : public Component {
public:
    static inline Ref<mp3Config> getInstance;
    std::vector<Shared<AudioClip>> mp3{nullptr};

    void OnWake() override { getInstance = this; }
};
