/*
 * Plays arbitrary bytes as a video file, with one seek on the way.
 */
#include <unistd.h>

#include <fstream>

#include "engine/prelude.h"
#include "engine/video/video_decoder.h"

extern "C" int LLVMFuzzerTestOneInput(const char* bytes, size_t size) {
    static const std::string file = "/tmp/video_fuzzer." + std::to_string(getpid());
    // The stream is a temporary that closes at the semicolon, so the file is complete before the
    // decoder opens it.
    std::ofstream(file, std::ios::binary).write(bytes, std::streamsize(size));
    VideoDecoder decoder(file);
    decoder.StayBusyUntilReached(0.2);
    Settle();
    decoder.Take(0.2);
    decoder.Seek(0.5);
    decoder.StayBusyUntilReached(0.5);
    Settle();
    return 0;
}
