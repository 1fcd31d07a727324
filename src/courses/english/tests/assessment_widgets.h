#pragma once
#include "engine/audio/audio_clip.h"
#include "engine/prelude.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

// The content of a row on the board.
struct SelectionLabelData {
    int number = 0;
    std::string context;
    bool isRight = false;
};

class SelectionLabel : public Component {
public:
    Ref<Text> number, context;
    Ref<Image> Iron;      // the mark for right or wrong
    Ref<Button> refresh;  // asks the question again
    SelectionLabelData data;

    void InitDataWithRightOrWrong(int number, const std::string& context, bool isRight, const std::function<void(bool, SelectionLabel*)>& loadImage);
};

// The scene's pictures and clips, by number.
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
