#pragma once
#include "courses/pinyin/lesson_texts.h"
#include "engine/audio/audio_clip.h"
#include "engine/skeleton/armature_view.h"
#include "engine/ui/image.h"

// Pictures of what is read: "read_zh". Unknown texts show an a.
struct ReadResource {
    static std::string getImage(const std::string& contents);
};

// The reading game: a letter is heard, the child says it into the microphone, listens to itself, and judges whether it was
// right. Screens set which lesson, then open "ReadScene". The lesson is done when all of it was right once.
class Read_Main : public Component {
public:
    static inline int readIndex = 1;  // of the lesson, through the course
    static inline int levelId = 0;    // above 0: all that this level reads

    Ref<SceneObject> _characterInst;  // the card, copied for each letter
    bool isPad = false;

    void OnStart() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    SC_PRIVATE;
    struct Read_Character {
        Ref<SceneObject> _inst;
        Read_Character_Detail _detail;
        bool _isChecked = false;  // it was right
    };
    SceneObject* Part(const std::string& name) const;
    Read_Character& Current() { return _chracterList[size_t(curIndex)]; }
    Task<> Open();
    void LayOutCards();

    void Press(SceneObject* object);
    void Release();
    bool MayPress(const std::string& name) const;
    void ShowButton(const std::string& name, const char* state);
    void ShowRecorded();    // listening and judging need a recording
    void ShowBackground();  // gold when it was right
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
    Ref<SceneObject> advice;           // the voice that says what to do, while it speaks
    int recordButtonPlace = 0;         // among its neighbours
    std::string _clickedName;          // the button that is held
    int curIndex = 0, audioIndex = 0;  // the card that shows, and the one that is read aloud
    bool isTouched = false;            // taps are taken
    bool chineseAudioPlaying = false;
    bool _listen_enable = false;       // there is a recording
    bool _check_enable = false;        // the panel waits for an answer
    bool _mask_enable = false;         // recording or listening
};
