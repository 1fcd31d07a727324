#pragma once
#include "engine/gfx/texture.h"

namespace engine {

class VideoDecoder;
class FilmSound;

enum class FilmEvent { Opened, Started, FirstFrame, Stalled, GoesOn, Looped, Ended, Failed };

// A video with its clock, picture and sound: the common part of both players (see video_player.h). Its clock runs with
// the program's own, and stands still while a frame that is due isn't there yet.
class Film {
public:
    std::function<void(FilmEvent)> tell;  // it may open, close or play the film
    float volume = 1;
    bool loop = false;

    Film();
    ~Film();

    // A file, a path within the packaged data, or an http(s) address.
    void Open(const std::string& address);
    void Close();
    void Play();  // from the start when it has ended
    void Pause();
    void Seek(double seconds);  // shows the frame there, playing or not

    bool IsOpen() const { return decoder != nullptr; }
    bool IsReady() const { return isReady; }
    bool IsPlaying() const { return isPlaying; }  // also while it stalls
    bool IsStalled() const { return isStalled; }
    double Time() const { return clock; }
    double Duration() const;
    double FrameRate() const;
    const std::string& Error() const { return error; }
    const std::string& Address() const { return address; }  // the one opened last

    // Always the same texture; empty until the first frame.
    const Shared<Texture>& Picture() const { return picture; }

    void Step(double seconds);
    void Silence();  // until it plays on; called when its player is hidden

private:
    void Begin();
    void Advance(double seconds);
    void ShowFrame();
    void End();

    std::shared_ptr<VideoDecoder> decoder;
    std::shared_ptr<FilmSound> sound;
    Shared<Texture> picture;
    std::string address, error;
    double clock = 0;
    bool isReady = false, isPlaying = false, isStalled = false, hasEnded = false, toldStart = false, toldFrame = false;
};

}  // namespace engine
