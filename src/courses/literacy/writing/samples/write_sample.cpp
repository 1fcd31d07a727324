#include "courses/literacy/writing/samples/write_sample.h"

#include "shell/open_scene.h"

SC_ENUM(WriteManner, Guided, Free, GuidedItems, FreeItems)

// Opens the Write scene of any character, without a server.
class WriteSample : public Component {
public:
    WriteManner manner = WriteManner::Guided;

    void Write(const std::string& character) {
        CharacterBundle(character, manner);
        OpenScene("writescene_1");
    }
};
SC_CLASS(WriteSample, Component, manner, Write)
