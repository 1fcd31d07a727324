/*
 * Turns the app's video calls into films of `HostVideo` and passes the callbacks of a film back to
 * the host. The arguments arrive as texts, in which "1" means yes. `latest` outlives the film it
 * names, so that the next lesson film can refer to it. Chapters arrive in a call of their own and
 * go to whichever film is shown by then.
 */
#include "host/native_video.h"

#include <filesystem>

#include "engine/io/files.h"
#include "engine/io/json.h"
#include "engine/run/folders.h"
#include "host/desktop_host.h"
#include "host/host_video.h"

namespace {

std::string latest;  // address

bool IsYes(const std::string& flag) { return flag == "1"; }

void Show(DesktopHost& host, const HostFilm& film) {
    latest = film.address;
    HostVideo::Show(film, [&host](const std::string& callback) { host.Tell(callback); });
}

// The folder of the film's file. The pictures of its chapters are in a folder beside the file.
std::filesystem::path FolderOf(const std::string& address) {
    std::filesystem::path path = PathOfAddress(address);
    return (path.is_absolute() ? path : Folders::Packaged() / path).parent_path();
}

}  // namespace

void PlayLessonVideo(DesktopHost& host, const Texts& a) {
    bool hasPrevious = IsYes(a[3]);
    if (!hasPrevious) HostVideo::SetCanSkip(false);  // the first film plays while its level is still loading
    // `previous` is filled in before `Show` stores the new address, so it still names the film
    // before this one.
    Show(host, {.address = a[0], .hasProgress = IsYes(a[2]), .hasCover = IsYes(a[5]), .previous = hasPrevious ? latest : ""});
}

void PlaySingleVideo(DesktopHost& host, const Texts& a) {
    HostVideo::SetCanSkip(true);
    Show(host, {.address = a[0], .hasProgress = !IsYes(a[1]), .hasCover = true});
}

void TakeChapters(DesktopHost&, const Texts& a) {
    auto config = Json::Parse(a[0]);
    auto* video = HostVideo::Shown();
    if (!config || !video) return;
    Guarded("chapters of the video", [&] {
        std::vector<FilmChapter> chapters;
        // Without a positive frame count no position can be worked out, so the list stays empty.
        double frames = (*config)["lessonframeCount"].To<double>();
        auto slices = (*config)["lessonslice"];
        for (size_t i = 0; i < slices.Count() && frames > 0; ++i) {
            auto picture = slices[i]["image"].To<std::string>();
            if (!IsPlainFileName(picture)) continue;
            // Frame 300 of 1200 becomes 0.25; a frame past the end becomes 1.
            chapters.push_back({std::clamp(slices[i]["frame"].To<double>() / frames, 0.0, 1.0),
                                FolderOf(video->Address()) / "slice" / picture});
        }
        video->SetChapters(chapters);
    });
}

void AllowSkipping(DesktopHost&, const Texts&) { HostVideo::SetCanSkip(true); }
