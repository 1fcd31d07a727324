/*
 * Turns a folder with a scene into a film or a single picture, by playing the scene in steps of
 * fixed length instead of following the clock. MakeFilm builds a Studio, which loads the folder's
 * scripts and files and takes them away again at the end; Open then starts the scene and sets the
 * picture size. After that either TakeLastPicture or Shoot plays on until the FilmScene is over.
 * Failures travel as exceptions.
 */
#include "engine/run/film_maker.h"

#include "engine/audio/mixer.h"
#include "engine/core/world.h"
#include "engine/gfx/screen.h"
#include "engine/io/files.h"
#include "engine/run/window.h"
#include "engine/scene/bundle.h"
#include "engine/scene/scenes.h"
#include "engine/script/script_domain.h"
#include "engine/system/random.h"
#include "engine/video/film_writer.h"

SC_CLASS(engine::FilmScene, engine::Component, seconds, size, End)

namespace engine {
namespace {

namespace fs = std::filesystem;

constexpr const char* kScene = "film";
// Rounded before the division, because 1 / kStepSeconds may come out just below a whole number and
// would lose one when cut off.
constexpr int kStepsAPicture = int(1 / kStepSeconds + 0.5) / FilmWriter::kRate;

std::string Read(const fs::path& file) {
    auto content = ReadFile(file.string());
    if (!content) throw std::runtime_error(content.Error().details);
    return *content;
}

// Makes the folder's files available to the scene while it is filmed.
struct Studio {
    Shared<Bundle> bundle;
    Shared<ScriptDomain> domain = Make<ScriptDomain>();

    explicit Studio(const fs::path& folder) {
        std::vector<std::pair<std::string, std::string>> contents;
        // Names are relative to the folder and use forward slashes, such as "pictures/cat.png".
        for (auto& entry : fs::recursive_directory_iterator(folder))
            if (entry.is_regular_file()) contents.emplace_back(fs::relative(entry, folder).generic_string(), Read(entry));
        // A directory is listed in no particular order; sorting makes the modules load in the same
        // order everywhere.
        std::sort(contents.begin(), contents.end());
        std::vector<PackedFiles::File> files;
        for (auto& [name, content] : contents) {
            files.push_back({name, content});
            if (!name.ends_with(".lua")) continue;
            if (auto loaded = domain->Load(content, name); !loaded) throw std::runtime_error(loaded.Error().details);
        }
        ScriptDomain::SetCurrent(domain);
        bundle = Bundle::FromBytes(PackedFiles::Pack(files), folder.string());
        // All problems go into one exception, a line for each, so that they can be mended
        // together.
        if (auto problems = bundle->Check(); !problems.empty()) throw std::runtime_error(Join(problems, "\n"));
        if (!SceneExists(kScene)) throw std::runtime_error(folder.string() + " has no film.xml");
    }
    ~Studio() {
        // The recorder set by Shoot refers to a writer that is gone when Shoot returns or throws,
        // so it must not stay behind.
        Speakers::recorder = nullptr;
        ScriptDomain::SetCurrent(nullptr);
        bundle->Unload();
    }

    // Plays a step. Throws if that logged an exception, or a story that broke off would become an empty film.
    void Play(bool isShown = true) const {
        PlayStep(kStepSeconds, isShown);
        for (auto& entry : RecentLog())
            if (entry.kind == LogKind::Exception) throw std::runtime_error(bundle->name + ": " + entry.text);
    }
};

Ref<FilmScene> Open(const Studio& studio) {
    LoadScene(kScene);
    // This step isn't in the film, since Shoot takes sound and pictures only later.
    studio.Play();
    auto films = FindAll<FilmScene>();
    if (films.empty()) throw std::runtime_error(studio.bundle->name + ": the scene has no <FilmScene/>");
    // The first FilmScene found decides the size. This has to come before Shoot, which gives its
    // writer the size of the screen.
    Window::SetSize(int(films.front()->size.x), int(films.front()->size.y));
    return films.front();
}

void TakeLastPicture(const Studio& studio, const Ref<FilmScene>& film, const std::string& file) {
    while (film && !film->IsOver()) studio.Play(false);
    if (auto written = WriteFile(file, Screen::Capture()->EncodePng()); !written) throw std::runtime_error(written.Error().details);
}

void Shoot(const Studio& studio, const Ref<FilmScene>& film, const std::string& file) {
    FilmWriter writer(file, {Screen::Width(), Screen::Height()});
    Speakers::recorder = [&](const float* stereo, int frames) { writer.AddSound(stereo, frames); };
    // Step 0 is shown, so the film begins with a picture. If kStepsAPicture is 2, steps 0, 2 and 4
    // give pictures, while 1 and 3 only move the story and its sound on.
    for (int step = 0; film && !film->IsOver(); ++step) {
        bool isShown = step % kStepsAPicture == 0;
        studio.Play(isShown);
        if (isShown) writer.AddPicture(Screen::Capture()->Pixels().data());
    }
    // Not reached if a step throws.
    writer.Finish();
}

}  // namespace

void MakeFilm(const fs::path& folder, const std::string& file) {
    Random::SetSeed(1);  // the same film each time
    if (!Window::IsOpen()) Window::Open({.visible = false});
    // Play throws for any exception in the recent log, so one from before would end this film at
    // its first step.
    ForgetRecentLog();
    Studio studio(folder);
    auto film = Open(studio);
    if (file.ends_with(".png")) TakeLastPicture(studio, film, file);
    else Shoot(studio, film, file);
}

}  // namespace engine
