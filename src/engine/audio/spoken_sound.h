#pragma once
#include <vector>

namespace engine {

// Speech before it becomes a clip.
struct SpokenSound {
    std::vector<float> samples;  // one channel
    int rate = 0;

    // Trims the silence around the words to 50 ms, and gives all texts the same loudness.
    void Level();
};

}  // namespace engine
