#pragma once
#include "courses/books/shelf/pic_book_egg.h"
#include "courses/books/shelf/pic_book_img_load.h"
#include "engine/audio/audio_source.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "engine/video/video_player.h"

// Reads a picture book to a child: page after page by taps, or by itself. At its end an egg hatches and a film plays.
class PicBookPlayManager : public Component {
public:
    Ref<PicBookImgLoad> imgLoad;
    Ref<AudioSource> player;
    Ref<ArmatureView> animator;              // who reads: "idle" while it speaks, "4" after that
    Ref<Text> pageCount;
    Ref<Image> autoPageObj;
    Shared<Sprite> autoPageImg, temp;        // pages turn by themselves, or not
    Ref<SceneObject> left, right, huibei_finger;
    Ref<SceneObject> reading, over;          // what shows until the egg comes; what shows after the film
    Ref<SceneObject> leavePanel, btnBack;
    Ref<PicBookEgg> egg;
    Ref<MediaPlayer> video;
    Shared<AudioClip> completed_lesson_mp3;

    int index = 1, count = 12;  // the open page, and how many there are
    bool autoPage = false;

    void OnClickRight();
    void OnClickLeft();
    void OnClickAudio();  // the page once more
    void OnClickAutoPage();
    void OnClickBack(bool asks);
    void OnClickConfirm();
    void OnClickReplay();
    float GetCurrentPlayTime() const;  // until the next page may come

    void OnStart() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    enum class State { Waiting, Reading, Over };

    Task<> Open();
    void Turn(int direction);
    void Slide();
    void Read();
    void ShowFinger(bool isShown);
    Task<> End();
    Task<> PlayVideo();

    State state = State::Waiting;
    float current_time = 1;  // seconds of the voice
    float clock = 0;         // since the page was turned
    float delayTime = 0;     // until a tap turns another one
    float arrival = 0;       // where the next page comes from, from 0 on; none moves at 0
    TaskHandle narration, hint;
    bool hasPicture = false, isSeen = false;  // of the film
};
