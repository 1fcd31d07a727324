#pragma once
#include "courses/knowledge/parts/part_content.h"
#include "courses/knowledge/parts/performance.h"
#include "engine/ui/image.h"

// Four questions with two pictures each. A voice asks the question and names both pictures. After a wrong tap the child
// tries again; a right one lights a star and is praised.
class QuestionPerformance : public IPerformance {
public:
    void OnClick(int selection);  // 0 or 1
    void PlayAudioAnimation();    // the speaker: asks again

    bool IsAsking() const { return m_canClick; }
    int RightChoice() const { return m_currentRight; }

    void OnFrame() override;
    void OnDisable() override;

private:
    SC_PRIVATE;
    const char* Name() const override { return "question"; }
    Task<bool> Load() override;
    Task<> Perform(bool again) override;

    const QusetionData& Asked() const { return model.data[size_t(m_subject_id)]; }
    static std::vector<std::string> FilesOf(const QusetionData& question);
    void FetchAll();
    void ShowMarkers();
    void ShowQuestion();
    void ShowPicture(size_t choice, const std::string& url);
    Task<> Ask(bool waitsForVoice);
    Task<> ShowOption(const char* movement, std::string voice, std::string sound);
    Task<> PlayHint(float voice);  // `voice`: seconds until the current voice ends
    void StopAsking();
    Task<> Shake(Ref<KeyframePlayer> choice);
    Task<> Celebrate();

    Ref<KeyframePlayer> questionBar, border;        // slides in and out; marks the picture that is being named
    std::vector<Ref<KeyframePlayer>> choices;
    std::vector<Ref<Image>> pictures;
    Ref<KeyframePlayer> learning_fireworks, learning_avatar, audio_icon;
    Ref<Text> questionText;
    std::vector<Ref<Image>> serialObj;              // a marker for each question
    Shared<Sprite> defaultImg, serialImg;           // before and after its answer
    std::vector<Shared<AudioClip>> other_audio;     // 0: praise comes, 1: right, 2 and 5: wrong, 3: the next one, 4: hint, 6 and 7: praise

    QuestionModel model;
    int m_subject_id = 0, m_currentRight = 0;
    bool m_canClick = false;
    Async<> answered;
    TaskHandle asking, hint;
};
