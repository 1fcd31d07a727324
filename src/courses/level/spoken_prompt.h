#pragma once
#include "engine/audio/audio_source.h"
#include "engine/motion/keyframe_player.h"
#include "engine/ui/image.h"

// A spoken question. It is repeated on a tap, and by itself when the child has been quiet for some seconds, but no more
// than twice. The caller brings the sound:
//
//   speaker->PlayAudioPath(source, "words/sun", [] { … });
class SpokenPrompt : public Component {
public:
    Ref<KeyframePlayer> animatorSound;  // "2" while it speaks, else "1"; may be none
    bool isStop = false;                // answered: it stays silent

    // `actionPlayEnd` runs once, after the sound has been played for the first time, or at once if there is none.
    void PlayAudioPath(AudioSource* audioSource, const std::string& audioPath, Action actionPlayEnd);  // in the level's pack
    void PlayAudioClip(AudioSource* audioSource, Shared<AudioClip> audioClip, Action actionPlayEnd);
    void ClickSpeaker();
    void StopSpeaker() { isStop = true; }

    void OnStart() override;
    void OnFrame() override;

protected:
    void BeginPrompt();  // for a new question, which may be repeated again

private:
    SC_PRIVATE;
    void PlaySoundAnim();
    void StopSoundAnim();
    void RepeatWhenQuiet();  // once a second

    Ref<AudioSource> audioSource;
    Shared<AudioClip> audioClip;
    Action actionPlayEnd;
    TaskHandle playing;
    std::optional<int> waitTime;  // seconds of quiet; none while nothing is to be repeated
    int autoPlayTimes = 0;
};

// On the tool bar, with the character that is asked for.
class ToolBarSpeaker : public SpokenPrompt {
public:
    Ref<Image> imgWord;

    void ShowSpeaker(int wordIndex, bool showWord);  // `wordIndex`: which of the five levels before this test, from 1
};

// A word of two pictures, one of them hidden behind a question mark until it is found.
class LevelWord : public SpokenPrompt {
public:
    Ref<SceneObject> firstWord, secondWord, firstQuestion, secondQuestion;
    Ref<Image> imgFirstWord, imgSecondWord;

    void ShowWord(const std::string& firstPic, const std::string& secondPic, int studyIndex);  // 2: the second one is asked for
    void AnswerRight();
    void ClickSpell() { ClickSpeaker(); }
    void StopWord() { StopSpeaker(); }

private:
    SC_PRIVATE;
    void ShowAnswer(bool shown);

    int studyIndex = 1;
    Ref<SceneObject> tips;
};

// Points at a word, the first time that a child sees one.
class LevelWordTips : public Component {
public:
    Ref<KeyframePlayer> animator;
    float maxLoopCounts = 3;

    void OnFrame() override;
};

// A spelling, with its picture.
class LevelSpell : public SpokenPrompt {
public:
    Ref<Image> imgSpell;

    void ShowSpell(const std::string& picName);
    void ClickSpell() { ClickSpeaker(); }
    void StopSpell() { StopSpeaker(); }
};
