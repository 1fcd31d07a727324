/*
 * Encodes RGBA pictures as H.264 and stereo floats as AAC through FFmpeg and interleaves both in
 * one MP4. The constructor opens the two encoders and writes the header. From then on, pictures
 * and sound are converted into their track's one reused frame, stamped with that track's running
 * time and encoded, and the resulting packets go to the file. Finish comes last and only once: it
 * flushes both encoders and writes the trailer, which the destructor doesn't do.
 */
#include "engine/video/film_writer.h"

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libavutil/opt.h>
#include <libswscale/swscale.h>
}

#include <algorithm>
#include <stdexcept>
#include <vector>

#include "engine/audio/mixer.h"

namespace engine {
namespace {

constexpr int kSoundBits = 64'000;

int Check(int result, const char* what) {
    if (result >= 0) return result;
    char reason[AV_ERROR_MAX_STRING_SIZE] = {};
    av_strerror(result, reason, sizeof reason);
    throw std::runtime_error(std::string(what) + ": " + reason);
}

// The encoder and the stream for pictures or for sound.
struct Track {
    AVStream* stream = nullptr;
    AVCodecContext* encoder = nullptr;
    AVFrame* frame = av_frame_alloc();
    AVPacket* packet = av_packet_alloc();
    int64_t time = 0;  // of the next frame, in the encoder's units

    ~Track() {
        avcodec_free_context(&encoder);
        av_frame_free(&frame);
        av_packet_free(&packet);
    }

    void Choose(const char* name) {
        auto* codec = avcodec_find_encoder_by_name(name);
        if (!codec) throw std::runtime_error(std::string("libavcodec has no ") + name);
        encoder = avcodec_alloc_context3(codec);
    }
    void Open(AVFormatContext* file) {
        // MP4 keeps the codec's setup data in its header, so the encoder has to hand it over
        // separately. The bit-exact flag keeps library versions out of the output.
        encoder->flags |= AV_CODEC_FLAG_GLOBAL_HEADER | AV_CODEC_FLAG_BITEXACT;
        Check(avcodec_open2(encoder, nullptr, nullptr), "can't open the encoder");
        stream = avformat_new_stream(file, nullptr);
        // Only a proposal: writing the header may replace it, which is why Encode rescales every
        // packet.
        stream->time_base = encoder->time_base;
        Check(avcodec_parameters_from_context(stream->codecpar, encoder), "the encoder has no parameters");
    }
    // Encodes a frame; null marks the end.
    void Encode(AVFormatContext* file, AVFrame* next) {
        Check(avcodec_send_frame(encoder, next), "can't encode a frame");
        // An encoder may hold frames back, so one frame can yield no packet or several.
        while (avcodec_receive_packet(encoder, packet) >= 0) {
            packet->stream_index = stream->index;
            av_packet_rescale_ts(packet, encoder->time_base, stream->time_base);
            // Takes over the packet's data and leaves the packet blank for the next round; it also
            // orders the packets of both tracks by time.
            Check(av_interleaved_write_frame(file, packet), "can't write the film");
        }
    }
};

}  // namespace

struct FilmWriter::File {
    AVFormatContext* file = nullptr;
    Track pictures, sound;
    SwsContext* scaler = nullptr;
    std::vector<float> waiting;  // stereo sound that doesn't fill a frame yet

    // This body runs before the tracks free their encoders. The streams belong to the file and go
    // with it, so Track doesn't free its own.
    ~File() {
        sws_freeContext(scaler);
        if (file) avio_closep(&file->pb);
        avformat_free_context(file);
    }

    void OpenPictures(Size size) {
        pictures.Choose("libx264");
        auto* encoder = pictures.encoder;
        encoder->width = size.width;
        encoder->height = size.height;
        // Colour is stored at half the width and height, hence the even sizes.
        encoder->pix_fmt = AV_PIX_FMT_YUV420P;
        encoder->time_base = {1, kRate};
        encoder->gop_size = kRate;  // a key frame each second, so that players can jump quickly
        encoder->thread_count = 1;  // with more threads, the film depends on their number
        av_opt_set(encoder->priv_data, "preset", "veryfast", 0);
        av_opt_set(encoder->priv_data, "tune", "animation", 0);
        av_opt_set(encoder->priv_data, "crf", "27", 0);
        pictures.Open(file);
        auto* frame = pictures.frame;
        frame->width = size.width;
        frame->height = size.height;
        frame->format = encoder->pix_fmt;
        Check(av_frame_get_buffer(frame, 0), "no memory for a picture");
        scaler = sws_getContext(size.width, size.height, AV_PIX_FMT_RGBA, size.width, size.height, encoder->pix_fmt, SWS_BILINEAR, nullptr, nullptr, nullptr);
    }

    void OpenSound() {
        sound.Choose("aac");
        auto* encoder = sound.encoder;
        encoder->sample_fmt = AV_SAMPLE_FMT_FLTP;
        encoder->sample_rate = kMixRate;
        encoder->time_base = {1, kMixRate};
        encoder->bit_rate = kSoundBits;
        encoder->ch_layout = AV_CHANNEL_LAYOUT_STEREO;
        sound.Open(file);
        auto* frame = sound.frame;
        // The encoder sets this number when it opens, so it can't be read earlier. AddSound cuts
        // its input by it.
        frame->nb_samples = encoder->frame_size;
        frame->format = encoder->sample_fmt;
        frame->sample_rate = kMixRate;
        frame->ch_layout = encoder->ch_layout;
        Check(av_frame_get_buffer(frame, 0), "no memory for sound");
    }

    // Splits interleaved samples into one plane per side: sample 3 of the right side comes from
    // stereo[7].
    void EncodeSound(const float* stereo) {
        auto* frame = sound.frame;
        // The encoder may still refer to the last buffer; then the frame gets a new one instead of
        // being overwritten.
        Check(av_frame_make_writable(frame), "no memory for sound");
        for (int i = 0; i < frame->nb_samples; ++i)
            for (int side = 0; side < 2; ++side) reinterpret_cast<float*>(frame->data[side])[i] = stereo[i * 2 + side];
        frame->pts = sound.time;
        sound.time += frame->nb_samples;
        sound.Encode(file, frame);
    }
};

FilmWriter::FilmWriter(const std::string& path, Size size) : file(std::make_unique<File>()) {
    av_log_set_level(AV_LOG_ERROR);
    Check(avformat_alloc_output_context2(&file->file, nullptr, "mp4", path.c_str()), "can't create the film");
    file->file->flags |= AVFMT_FLAG_BITEXACT;
    file->OpenPictures(size);
    file->OpenSound();
    Check(avio_open(&file->file->pb, path.c_str(), AVIO_FLAG_WRITE), path.c_str());
    AVDictionary* options = nullptr;
    // Moves the index to the front of the file, so that playing can start before all of it has
    // loaded.
    av_dict_set(&options, "movflags", "+faststart", 0);
    int result = avformat_write_header(file->file, &options);
    // Freed before the check, which may throw.
    av_dict_free(&options);
    Check(result, path.c_str());
}
FilmWriter::~FilmWriter() = default;

void FilmWriter::AddPicture(const uint8_t* rgba) {
    auto* frame = file->pictures.frame;
    Check(av_frame_make_writable(frame), "no memory for a picture");
    int row = frame->width * 4;
    // The input starts with the lowest row, so the scaler begins at the last one and steps
    // backwards. At 1280x720 a row has 5120 bytes and the start is 5120 * 719 = 3681280.
    const uint8_t* top[] = {rgba + ptrdiff_t(row) * (frame->height - 1)};
    int upwards[] = {-row};
    sws_scale(file->scaler, top, upwards, 0, frame->height, frame->data, frame->linesize);
    frame->pts = file->pictures.time++;
    file->pictures.Encode(file->file, frame);
}

// Takes any number of frames and keeps the rest for the next call. With 1024 per encoder frame, a
// first call with 800 leaves 1600 floats waiting; a second makes 3200, of which 2048 are encoded
// and 1152 stay.
void FilmWriter::AddSound(const float* stereo, int frames) {
    auto& waiting = file->waiting;
    waiting.insert(waiting.end(), stereo, stereo + size_t(frames) * 2);
    size_t step = size_t(file->sound.frame->nb_samples) * 2, done = 0;
    for (; waiting.size() - done >= step; done += step) file->EncodeSound(waiting.data() + done);
    waiting.erase(waiting.begin(), waiting.begin() + ptrdiff_t(done));
}

void FilmWriter::Finish() {
    file->pictures.Encode(file->file, nullptr);
    file->sound.Encode(file->file, nullptr);
    Check(av_write_trailer(file->file), "can't finish the film");
}

}  // namespace engine
