#pragma once
#include <memory>
#include <string>

namespace engine {

// Writes pictures and sound into an MP4 file that every player can play. Errors throw.
//
//   FilmWriter film("lesson.mp4", {1280, 720});
//   film.AddPicture(pixels);   30 of them a second
//   film.AddSound(samples, frames);
//   film.Finish();
class FilmWriter {
public:
    static constexpr int kRate = 30;
    struct Size {
        int width, height;  // even numbers
    };
    FilmWriter(const std::string& file, Size size);
    ~FilmWriter();

    void AddPicture(const uint8_t* rgba);  // rows from the lowest up, as textures have them
    void AddSound(const float* stereo, int frames);  // at `kMixRate`
    void Finish();

private:
    struct File;
    std::unique_ptr<File> file;
};

}  // namespace engine
