#include "engine/video/video_decoder.h"

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libavutil/imgutils.h>
#include <libswresample/swresample.h>
#include <libswscale/swscale.h>
}

#include <time.h>

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/audio/mixer.h"
#include "engine/core/time.h"
#include "engine/io/outside_limits.h"

namespace engine {
namespace {

constexpr size_t kFramesAhead = 6, kMostFrames = 32;  // the second limit is for files in which sound and pictures lie far apart
constexpr double kSoundAhead = 0.25, kSoundMayDiffer = 0.1;
constexpr double kMayLack = 1;  // seconds that may be missing at the end: some files announce more than they have

// CPU time of this thread: waiting for a server doesn't count.
double SecondsOfWork() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

std::string Reason(int code) {
    char text[AV_ERROR_MAX_STRING_SIZE] = {};
    av_strerror(code, text, sizeof text);
    return text;
}

}  // namespace

// FFmpeg's objects for one file; only the decoder's thread uses them.
struct VideoDecoder::Stream {
    AVFormatContext* file = nullptr;
    AVCodecContext *picture = nullptr, *sound = nullptr;
    int pictureIndex = -1, soundIndex = -1;
    SwsContext* scaler = nullptr;
    SwrContext* resampler = nullptr;
    AVPacket* packet = av_packet_alloc();
    AVFrame* frame = av_frame_alloc();
    double place = 0;  // the time up to which the file was read

    ~Stream() {
        avcodec_free_context(&picture);
        avcodec_free_context(&sound);
        sws_freeContext(scaler);
        swr_free(&resampler);
        av_packet_free(&packet);
        av_frame_free(&frame);
        avformat_close_input(&file);
    }

    void Open(const std::string& address, const std::string& httpHeaders, const AVIOInterruptCB& whenToStop) {
        av_log_set_level(AV_LOG_FATAL);
        file = avformat_alloc_context();
        file->interrupt_callback = whenToStop;
        AVDictionary* options = nullptr;
        av_dict_set(&options, "rw_timeout", "20000000", 0);  // microseconds that a server may be silent
        // After a broken connection it goes on where it was; a server that doesn't come back within some seconds is given up.
        av_dict_set(&options, "reconnect", "1", 0);
        av_dict_set(&options, "reconnect_on_network_error", "1", 0);
        av_dict_set(&options, "reconnect_delay_max", "5", 0);
        // Refuses pictures, texts and playlists that pass for a video.
        av_dict_set(&options, "format_whitelist", "mov,matroska,avi,flv,mpegts,mpeg,asf", 0);
        // A video can't refer to other files or servers.
        av_dict_set(&options, "protocol_whitelist", address.starts_with("http") ? "http,https,tcp,tls" : "file", 0);
        if (!httpHeaders.empty()) av_dict_set(&options, "headers", httpHeaders.c_str(), 0);
        int result = avformat_open_input(&file, address.c_str(), nullptr, &options);
        av_dict_free(&options);
        if (result < 0) throw std::runtime_error(Reason(result));
        result = avformat_find_stream_info(file, nullptr);
        if (result < 0) throw std::runtime_error(Reason(result));
        pictureIndex = OpenTrack(AVMEDIA_TYPE_VIDEO, picture);
        soundIndex = OpenTrack(AVMEDIA_TYPE_AUDIO, sound);
        if (pictureIndex < 0) throw std::runtime_error("it has no pictures");
        if (picture->width < 1 || picture->height < 1 || picture->width > OutsideLimits::kFilmSide || picture->height > OutsideLimits::kFilmSide)
            throw std::runtime_error("its pictures have an impossible size");
    }

    int OpenTrack(AVMediaType kind, AVCodecContext*& context) {
        const AVCodec* codec = nullptr;
        int index = av_find_best_stream(file, kind, -1, -1, &codec, 0);
        if (index < 0 || !codec) return -1;
        context = avcodec_alloc_context3(codec);
        avcodec_parameters_to_context(context, file->streams[index]->codecpar);
        context->thread_count = kind == AVMEDIA_TYPE_VIDEO ? 4 : 1;
        if (avcodec_open2(context, codec, nullptr) >= 0) return index;
        avcodec_free_context(&context);  // no other call may use one that isn't open
        return -1;
    }

    VideoInfo Info() const {
        AVRational rate = av_guess_frame_rate(file, file->streams[pictureIndex], nullptr);
        VideoInfo info{picture->width, picture->height};
        if (file->duration > 0) info.duration = double(file->duration) / AV_TIME_BASE;
        if (rate.num > 0 && rate.den > 0) info.frameRate = av_q2d(rate);
        return info;
    }

    double Start() const { return file->start_time == AV_NOPTS_VALUE ? 0 : double(file->start_time) / AV_TIME_BASE; }

    // False at the end, and at the place where a file or a connection breaks off.
    bool ReadPacket() {
        if (av_read_frame(file, packet) < 0) return false;
        double tick = av_q2d(file->streams[packet->stream_index]->time_base);
        auto time = packet->pts != AV_NOPTS_VALUE ? packet->pts : packet->dts;  // some files have only decoding times
        if (time != AV_NOPTS_VALUE) place = std::max(place, double(time + packet->duration) * tick - Start());
        return true;
    }
    bool IsWhole() const {
        bool isGuess = file->duration <= 0 || file->duration_estimation_method == AVFMT_DURATION_FROM_BITRATE;
        return isGuess || place + kMayLack >= double(file->duration) / AV_TIME_BASE;
    }

    void Seek(double time) {
        place = time;
        av_seek_frame(file, -1, int64_t((time + Start()) * AV_TIME_BASE), AVSEEK_FLAG_BACKWARD);
        avcodec_flush_buffers(picture);
        if (sound) avcodec_flush_buffers(sound);
    }

    // Between a key frame and the target of a seek, pictures that no other one depends on aren't decoded.
    void SkipFramesUntil(double time) {
        double now = double(packet->pts) * av_q2d(file->streams[pictureIndex]->time_base) - Start();
        picture->skip_frame = packet->pts != AV_NOPTS_VALUE && now < time ? AVDISCARD_NONREF : AVDISCARD_DEFAULT;
    }

    double FrameTime(int index) const {
        if (frame->best_effort_timestamp == AV_NOPTS_VALUE) return 0;
        return double(frame->best_effort_timestamp) * av_q2d(file->streams[index]->time_base) - Start();
    }

    // The decoded picture in the announced size, whatever its own size is.
    std::vector<uint8_t> Pixels(const VideoInfo& info) {
        scaler = sws_getCachedContext(scaler, frame->width, frame->height, AVPixelFormat(frame->format), info.width, info.height,
                                      AV_PIX_FMT_RGBA, SWS_FAST_BILINEAR, nullptr, nullptr, nullptr);
        if (!scaler) throw std::runtime_error("its pictures have an unknown format");
        int row = info.width * 4;
        std::vector<uint8_t> pixels(size_t(row) * size_t(info.height) + 64);  // the scaler may write a little beyond a row
        uint8_t* planes[4] = {pixels.data() + size_t(row) * size_t(info.height - 1)};
        int strides[4] = {-row};
        sws_scale(scaler, frame->data, frame->linesize, 0, frame->height, planes, strides);
        pixels.resize(size_t(row) * size_t(info.height));
        return pixels;
    }

    std::vector<float> Samples() {
        if (!resampler) {
            AVChannelLayout stereo = AV_CHANNEL_LAYOUT_STEREO;
            swr_alloc_set_opts2(&resampler, &stereo, AV_SAMPLE_FMT_FLT, kMixRate, &frame->ch_layout, AVSampleFormat(frame->format),
                                frame->sample_rate, 0, nullptr);
            if (!resampler || swr_init(resampler) < 0) return {};
        }
        std::vector<float> samples(size_t(std::max(swr_get_out_samples(resampler, frame->nb_samples), 0)) * 2);
        auto* out = reinterpret_cast<uint8_t*>(samples.data());
        int count = swr_convert(resampler, &out, int(samples.size() / 2), const_cast<const uint8_t**>(frame->extended_data), frame->nb_samples);
        samples.resize(size_t(std::max(count, 0)) * 2);
        return samples;
    }
};

VideoDecoder::VideoDecoder(std::string a, std::string headers)
    : address(std::move(a)), httpHeaders(std::move(headers)), busy(std::in_place), busyUntil(2 * kStepSeconds) {
    thread = std::thread([this] { Run(); });
}

VideoDecoder::~VideoDecoder() {
    {
        std::lock_guard lock(mutex);
        quitting = true;
    }
    changed.notify_all();
    thread.join();
}

bool VideoDecoder::WantsMore() const {
    if (drained || frames.size() >= kMostFrames) return false;
    return frames.size() < kFramesAhead || (hasSound && double(sound.size()) < kSoundAhead * kMixRate * 2);
}

// A server that sends something else than it announces can keep FFmpeg busy for ever.
bool VideoDecoder::MayContinue() const { return !quitting && SecondsOfWork() - workSince < OutsideLimits::kFilmWorkSeconds; }

void VideoDecoder::Run() {
    Stream stream;
    try {
        stream.Open(address, httpHeaders, {[](void* self) { return int(!static_cast<VideoDecoder*>(self)->MayContinue()); }, this});
        std::lock_guard lock(mutex);
        info = stream.Info();
        hasSound = stream.soundIndex >= 0;
        state = State::Ready;
    } catch (const std::exception& e) {
        std::lock_guard lock(mutex);
        state = State::Failed;
        error = e.what();
        return Arrived();
    }
    double skip = 0;
    for (;;) {
        {
            std::unique_lock lock(mutex);
            changed.wait(lock, [&] { return quitting || wanted >= 0 || WantsMore(); });
            if (quitting) return;
            if (wanted >= 0) {
                skip = std::exchange(wanted, -1);
                lock.unlock();
                workSince = SecondsOfWork();
                stream.Seek(skip);
            }
        }
        workSince = SecondsOfWork();
        try {
            Deliver(stream, skip);
        } catch (const std::exception& e) {
            std::lock_guard lock(mutex);
            state = State::Failed;
            error = e.what();
            return Arrived();
        }
    }
}

// Decodes the next packet of the file; everything before `skip` is dropped, except the frame that covers it.
void VideoDecoder::Deliver(Stream& stream, double skip) {
    bool atEnd = !stream.ReadPacket();
    if (atEnd && !stream.IsWhole()) throw std::runtime_error("it breaks off after " + std::to_string(int(stream.place)) + " seconds");
    int index = atEnd ? stream.pictureIndex : stream.packet->stream_index;
    bool isPicture = index == stream.pictureIndex;
    auto* codec = isPicture ? stream.picture : index == stream.soundIndex ? stream.sound : nullptr;
    if (isPicture && !atEnd) stream.SkipFramesUntil(skip - 0.1);
    if (codec) avcodec_send_packet(codec, atEnd ? nullptr : stream.packet);
    av_packet_unref(stream.packet);
    double span = 1 / info.frameRate;
    while (codec && avcodec_receive_frame(codec, stream.frame) >= 0) {
        double time = stream.FrameTime(index);
        if (isPicture) {
            if (time + span > skip + 1e-4) Push({time, stream.Pixels(info)}, span, skip);
        } else if (time >= skip) {
            auto samples = stream.Samples();
            std::lock_guard lock(mutex);
            if (wanted >= 0) continue;
            if (sound.empty()) soundTime = time;
            sound.insert(sound.end(), samples.begin(), samples.end());
            Arrived();
        }
    }
    if (!atEnd) return;
    std::lock_guard lock(mutex);
    if (wanted < 0) drained = true;
    Arrived();
}

void VideoDecoder::Push(VideoFrame frame, double span, double skip) {
    std::lock_guard lock(mutex);
    if (wanted >= 0) return;  // it is from before a newer seek
    if (frontier < 0) frame.time = std::min(frame.time, skip);  // some files begin a little late
    if (info.duration > 0) frame.time = std::min(frame.time, info.duration);  // and some have wrong times
    frame.time = std::max(frame.time, frontier);
    frontier = frame.time;
    end = frame.time + span;
    frames.push_back(std::move(frame));
    Arrived();
}

bool VideoDecoder::IsReached(double clock) const {
    // If it wants no more, no new frame comes before one is taken, whatever the times in the file say.
    return state == State::Failed || (state == State::Ready && wanted < 0 && (frontier >= clock || !WantsMore()));
}

void VideoDecoder::Arrived() {
    if (busy && IsReached(busyUntil)) busy.reset();
}

VideoDecoder::State VideoDecoder::GetState() {
    std::lock_guard lock(mutex);
    return state;
}
std::string VideoDecoder::Error() {
    std::lock_guard lock(mutex);
    return error;
}

void VideoDecoder::Seek(double time) {
    std::lock_guard lock(mutex);
    wanted = std::max(time, 0.0);
    frames.clear();
    sound.clear();
    frontier = -1;
    end = 0;
    drained = false;
    changed.notify_all();
}

std::optional<VideoFrame> VideoDecoder::Take(double clock) {
    std::lock_guard lock(mutex);
    std::optional<VideoFrame> due;
    while (!frames.empty() && frames.front().time <= clock) {
        due = std::move(frames.front());
        frames.pop_front();
    }
    if (due) changed.notify_all();
    return due;
}

bool VideoDecoder::HasReached(double clock) {
    std::lock_guard lock(mutex);
    return IsReached(clock);
}
bool VideoDecoder::HasEnded(double clock) {
    std::lock_guard lock(mutex);
    return drained && wanted < 0 && frames.empty() && clock >= end;
}

void VideoDecoder::StayBusyUntilReached(double clock) {
    std::lock_guard lock(mutex);
    busyUntil = clock;
    if (!IsReached(clock) && !busy) busy.emplace();
    Arrived();
}

void VideoDecoder::AddSound(double clock, float volume, float* out, int count) {
    std::lock_guard lock(mutex);
    double late = clock - soundTime;
    if (sound.empty() || late < -kSoundMayDiffer) return;
    if (late > kSoundMayDiffer) {
        auto old = std::min(sound.size(), size_t(late * kMixRate) * 2);
        sound.erase(sound.begin(), sound.begin() + long(old));
        soundTime += double(old / 2) / kMixRate;
    }
    size_t samples = std::min(size_t(count) * 2, sound.size());
    for (size_t i = 0; i < samples; ++i) out[i] += volume * sound[i];
    sound.erase(sound.begin(), sound.begin() + long(samples));
    soundTime += double(samples / 2) / kMixRate;
    changed.notify_all();
}

}  // namespace engine
