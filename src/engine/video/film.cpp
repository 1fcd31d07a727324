/*
 * Plays a film from the net, a file or the packaged folder. `Open` only creates the decoder;
 * `Step` does the rest, waiting until the decoder has opened, then moving the clock, taking the
 * frame that is due and telling listeners what happened. That clock leads both picture and sound:
 * it stands still while the decoder lags behind, and `FilmSound` reads a copy of it. Listeners may
 * open or close films at any event, so `Step` checks after each stage that its decoder is still
 * the current one.
 */
#include "engine/video/film.h"

#include <GLES3/gl3.h>

#include <filesystem>

#include "engine/audio/mixer.h"
#include "engine/base/log.h"
#include "engine/core/calm.h"
#include "engine/core/time.h"
#include "engine/gfx/texture_setup.h"
#include "engine/net/address.h"
#include "engine/net/http.h"
#include "engine/run/folders.h"
#include "engine/video/video_decoder.h"

namespace engine {

// The film's voice in the mixer. It is silent unless the film's clock has just moved.
class FilmSound : public Voice {
public:
    explicit FilmSound(std::shared_ptr<VideoDecoder> decoder) : decoder(std::move(decoder)) {}

    // These are atomic because the film sets them while the mixer's call to `AddTo` may read them
    // on another thread.
    std::atomic<double> clock{0};
    std::atomic<float> volume{0};
    std::atomic<bool> isOver{false};

    bool AddTo(float* out, int frames) override {
        if (isOver) return false;
        if (volume > 0) decoder->AddSound(clock, volume, out, frames);
        return true;
    }

private:
    std::shared_ptr<VideoDecoder> decoder;
};

namespace {

// A picture that changes as a whole, many times a second, and is never transparent: it is uploaded as it is.
class FilmPicture : public Texture {
public:
    FilmPicture() { hasAlpha = false; }

    void Show(std::vector<uint8_t> frame, int w, int h) {
        width = w;
        height = h;
        pixels = std::move(frame);
        isNew = true;
        Calm::End();
    }

    GpuPicture OnGpu() override { return AloneOnGpu(); }
    GpuPicture AloneOnGpu() override {
        if (pixels.empty()) return {};
        if (!gpuName) {
            glGenTextures(1, &gpuName);
            glBindTexture(GL_TEXTURE_2D, gpuName);
            SetGpuSampling();
        }
        // `Show` only stores the pixels; they are uploaded here, once per frame, however often the
        // picture is drawn. Frames of the same size reuse the texture's storage.
        if (std::exchange(isNew, false)) {
            glBindTexture(GL_TEXTURE_2D, gpuName);
            if (width == gpuWidth && height == gpuHeight)
                glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
            else glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
            gpuWidth = width;
            gpuHeight = height;
            version = NextVersion();
        }
        return {gpuName, {0, 0, 1, 1}, version, true, true};
    }

private:
    bool isNew = false;
    int gpuWidth = 0, gpuHeight = 0;
};

// A decoder can only end after its current frame or piece of a download. A worker waits for that, since the thread of the
// screen or of the sound may be the last to release it.
template <class... A> std::shared_ptr<VideoDecoder> NewDecoder(A&&... arguments) {
    return {new VideoDecoder(std::forward<A>(arguments)...), [](VideoDecoder* decoder) {
                // The deleter hands the decoder over to the worker's task, whose `reset` then
                // destroys it there.
                OnWorker([ending = std::shared_ptr<VideoDecoder>(decoder)]() mutable { ending.reset(); });
            }};
}

std::shared_ptr<VideoDecoder> Decode(const std::string& address) {
    if (address.starts_with("http://") || address.starts_with("https://")) {
        HttpFields headers;
        std::string served = Network::Route(address, headers), lines;
        for (auto& [name, value] : headers) lines += name + ": " + value + "\r\n";
        return NewDecoder(served, lines);
    }
    if (address.starts_with("file://")) return NewDecoder(PercentDecode(address.substr(7)));
    bool isWhole = std::filesystem::path(address).is_absolute();
    return NewDecoder(isWhole ? address : Folders::Packaged() + "/" + address);
}

}  // namespace

Film::Film() : picture(Make<FilmPicture>()) {}
Film::~Film() { Close(); }

void Film::Open(const std::string& newAddress) {
    Close();
    address = newAddress;
    decoder = Decode(address);
    error.clear();
    clock = 0;
    isReady = isStalled = hasEnded = toldStart = toldFrame = false;
}

void Film::Close() {
    // The mixer was given the voice as well, so letting go of it here isn't enough; the flag makes
    // its next `AddTo` return false.
    if (sound) sound->isOver = true;
    sound = nullptr;
    decoder = nullptr;
    isReady = isPlaying = false;
}

void Film::Play() {
    if (!decoder) return;
    // After the end, playing starts over; after a pause, it goes on from the clock.
    if (hasEnded) Seek(0);
    isPlaying = true;
}

void Film::Pause() {
    isPlaying = false;
    Silence();
}

void Film::Silence() {
    if (sound) sound->volume = 0;
}

void Film::Seek(double seconds) {
    if (!decoder) return;
    clock = std::max(seconds, 0.0);
    // The duration is unknown until the film is ready, so an earlier seek is limited only at 0.
    if (isReady && Duration() > 0) clock = std::min(clock, Duration());
    hasEnded = false;
    decoder->Seek(clock);
    decoder->StayBusyUntilReached(clock);
}

double Film::Duration() const { return isReady ? decoder->Info().duration : 0; }
double Film::FrameRate() const { return isReady ? decoder->Info().frameRate : 0; }

void Film::Step(double seconds) {
    auto current = decoder;  // a listener may open another film
    // A failure is told once: the error stays set and stops further steps until `Open` clears it.
    if (!current || !error.empty()) return;
    if (current->GetState() == VideoDecoder::State::Failed) {
        error = current->Error();
        isPlaying = false;
        Silence();
        return tell(FilmEvent::Failed);
    }
    if (!isReady) {
        if (current->GetState() == VideoDecoder::State::Opening) return;
        Begin();
    }
    // The flag is set before the event goes out, so it can't be told twice for one opening.
    if (decoder == current && isPlaying && !std::exchange(toldStart, true)) tell(FilmEvent::Started);
    if (decoder == current && isPlaying) Advance(seconds);
    if (decoder == current) ShowFrame();
    if (decoder == current && isPlaying && current->HasEnded(clock)) End();
    // While playing, the decoder is asked to work one step ahead, so that the next `Advance` finds
    // its time reached.
    if (decoder == current) current->StayBusyUntilReached(isPlaying ? clock + kStepSeconds : clock);
}

void Film::Begin() {
    isReady = true;
    // The volume starts at 0, so nothing is heard before the first `Advance`.
    sound = std::make_shared<FilmSound>(decoder);
    Mixer::Add(sound);
    tell(FilmEvent::Opened);
}

void Film::Advance(double seconds) {
    // At clock 2.0 with a step of 0.02, a decoder that hasn't reached 2.02 leaves the clock at 2.0
    // and mutes the sound, so both go on from the same place.
    bool waits = !decoder->HasReached(clock + seconds);
    if (!waits) clock += seconds;
    sound->clock = clock;
    sound->volume = waits ? 0 : volume;
    // Goes on only when the state changes, so `Stalled` and `GoesOn` take turns.
    if (waits == isStalled || !toldFrame) return;  // before the first frame, it is still opening
    isStalled = waits;
    tell(isStalled ? FilmEvent::Stalled : FilmEvent::GoesOn);
}

void Film::ShowFrame() {
    auto frame = decoder->Take(clock);
    // Without a new frame, the last picture stays.
    if (!frame) return;
    auto& info = decoder->Info();
    static_cast<FilmPicture*>(picture.Get())->Show(std::move(frame->pixels), info.width, info.height);
    if (!std::exchange(toldFrame, true)) tell(FilmEvent::FirstFrame);
}

void Film::End() {
    if (loop) {
        // `isPlaying` stays true, so the next step goes on from the beginning.
        Seek(0);
        return tell(FilmEvent::Looped);
    }
    // Lets `Play` know that it has to start over; `Pause` keeps the clock where it is.
    hasEnded = true;
    Pause();
    tell(FilmEvent::Ended);
}

}  // namespace engine
