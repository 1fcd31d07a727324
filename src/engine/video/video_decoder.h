#pragma once
#include <atomic>
#include <condition_variable>
#include <cstdint>
#include <deque>
#include <mutex>
#include <optional>
#include <string>
#include <thread>
#include <vector>

#include "engine/core/workers.h"

namespace engine {

struct VideoInfo {
    int width = 0, height = 0;
    double duration = 0;  // seconds
    double frameRate = 25;
};

struct VideoFrame {
    double time = 0;
    std::vector<uint8_t> pixels;  // as textures have them: RGBA, bottom row first
};

// Decodes a video on a thread of its own, always a few frames ahead. All times are in seconds.
class VideoDecoder {
public:
    // A file or an http(s) address, which is requested with these header lines.
    explicit VideoDecoder(std::string address, std::string httpHeaders = {});
    ~VideoDecoder();

    enum class State { Opening, Ready, Failed };
    State GetState();
    std::string Error();
    const VideoInfo& Info() const { return info; }  // once it is ready

    void Seek(double time);
    // The newest frame that is due; none when there is no newer one than last time.
    std::optional<VideoFrame> Take(double clock);
    // Whether everything that is due at this time has been decoded.
    bool HasReached(double clock);
    bool HasEnded(double clock);
    // Makes stories wait until then.
    void StayBusyUntilReached(double clock);

    // Stereo sound at `kMixRate` that belongs to this time, or silence.
    void AddSound(double clock, float volume, float* out, int frames);

private:
    struct Stream;
    void Run();
    bool MayContinue() const;  // called by FFmpeg while it works
    void Deliver(Stream&, double skip);
    void Push(VideoFrame frame, double span, double skip);
    bool WantsMore() const;
    bool IsReached(double clock) const;
    void Arrived();  // with the lock held: lets stories go on that waited for this

    const std::string address, httpHeaders;
    VideoInfo info;

    std::mutex mutex;
    std::condition_variable changed;
    State state = State::Opening;
    std::string error;
    std::deque<VideoFrame> frames;
    std::deque<float> sound;
    double soundTime = 0;   // of the first sample
    double frontier = -1;   // time of the newest frame
    double end = 0;         // of the last frame that was decoded
    double wanted = -1;     // a seek that hasn't begun
    bool hasSound = false, drained = false;
    std::atomic<bool> quitting = false;
    double workSince = 0;  // CPU time of the thread when it began its current work
    std::optional<Busy> busy;
    double busyUntil = 0;
    std::thread thread;
};

}  // namespace engine
