#include "courses/letters/samples/letter_sample.h"

#include "courses/pinyin/level_manager.h"
#include "shell/open_scene.h"

// Opens the scene of any letter, without a server.
class LetterSample : public Component {
public:
    void WritePinyin(const std::string& letter) {
        LevelManager::getInstance().LevelId = 1;  // has the newer layout
        LetterBundle(letter, LetterCourse::Pinyin);
        OpenScene("writescene_1");
    }
    void WriteEnglish(const std::string& letter) {
        LetterBundle(letter, LetterCourse::English);
        OpenScene("writescene_1");
    }
};
SC_CLASS(LetterSample, Component, WritePinyin, WriteEnglish)
