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
    Ref<ArmatureView> animator;              // the figure that reads: "idle" while it speaks, "4" afterwards
    Ref<Text> pageCount;
    Ref<Image> autoPageObj;
    Shared<Sprite> autoPageImg, temp;        // shown while pages turn by themselves, and while they don't
    Ref<SceneObject> left, right, huibei_finger;
    Ref<SceneObject> reading, over;          // shown until the egg comes, and after the film
    Ref<SceneObject> leavePanel, btnBack;
    Ref<PicBookEgg> egg;
    Ref<MediaPlayer> video;
    Shared<AudioClip> completed_lesson_mp3;

    int index = 1, count = 12;  // the open page, and how many there are
    bool autoPage = false;

    void OnClickRight();
    void OnClickLeft();
    void OnClickAudio();  // reads the page again
    void OnClickAutoPage();
    void OnClickBack(bool asks);
    void OnClickConfirm();
    void OnClickReplay();
    float GetCurrentPlayTime() const;  // seconds until the next page may come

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
    float clock = 0;         // seconds since the page was turned
    float delayTime = 0;     // seconds until a tap may turn another page
    float arrival = 0;       // x of the page that is sliding in; 0 when none is
    TaskHandle narration, hint;
    bool hasPicture = false, isSeen = false;  // whether the film has shown a picture, and has ended
};
