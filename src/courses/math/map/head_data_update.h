#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"

// The child's corner of the maths map: portrait, name, and how many of the thirty levels it has finished.
class HeadDataUpdate : public Component {
public:
    Ref<Image> imgHead, process;
    Ref<Text> describe, textName;

    void UpdateData();
    void UpdateProcess(float value);
};
