#pragma once
#include "courses/pinyin/lesson_texts.h"
#include "engine/audio/audio_clip.h"
#include "engine/skeleton/armature_view.h"
#include "engine/ui/image.h"

// The pictures of the texts to read, such as "read_zh". Unknown texts get the picture of an a.
struct ReadResource {
    static std::string getImage(const std::string& contents);
};

// The reading game: the child hears a letter, reads it into the microphone, listens to the recording, and judges whether it was
// right. Screens set the lesson, then open "ReadScene". The lesson is done once every letter has been right.
class Read_Main : public Component {
public:
    static inline int readIndex = 1;  // number of the lesson within the course
    static inline int levelId = 0;    // if above 0: all reading lessons of this level

    Ref<SceneObject> _characterInst;  // the original of the cards
    bool isPad = false;

    void OnStart() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    SC_PRIVATE;
    struct Read_Character {
        Ref<SceneObject> _inst;
        Read_Character_Detail _detail;
        bool _isChecked = false;  // it was read correctly
    };
    SceneObject* Part(const std::string& name) const;
    Read_Character& Current() { return _chracterList[size_t(curIndex)]; }
    Task<> Open();
    void LayOutCards();

    void Press(SceneObject* object);
    void Release();
    bool MayPress(const std::string& name) const;
    void ShowButton(const std::string& name, const char* state);
    void ShowRecorded();    // listening and judging are only possible with a recording
    void ShowBackground();  // golden if the letter was read correctly
    void ShowPanel(bool isShown);

    void Slide(int direction);
    Task<> ReadItem(int index);
    void EndAdvice();
    void Record();
    Task<> Save();
    Task<> Listen();
    Task<> Judge(bool isRight);
    void WriteDown() const;

    Read_Character_Mode configInfo;
    std::vector<Read_Character> _chracterList;
    Ref<ArmatureView> speaker, recorder, listener;
    Shared<AudioClip> _RecordAudio;
    Ref<SceneObject> advice;           // the voice with the instructions, while it is speaking
    int recordButtonPlace = 0;         // sibling index of the record button
    std::string _clickedName;          // the button being held
    int curIndex = 0, audioIndex = 0;  // the visible card, and the one being read aloud
    bool isTouched = false;            // taps are accepted
    bool chineseAudioPlaying = false;
    bool _listen_enable = false;       // there is a recording
    bool _check_enable = false;        // the panel is waiting for an answer
    bool _mask_enable = false;         // recording or playing back
};
