/*
 * Fetches the data of the knowledge pages and turns the replies into records. Most requests go
 * through `Ask`, which loops until a reply is ok; `ReadData` then leaves defaults where the data
 * is missing or invalid, so callers must cope with empty results. Progress also passes through
 * `FinishedParts` before it is returned. The item list and the deletion bypass the loop and deal
 * with a failure themselves.
 */
#include "courses/knowledge/pages/request_base.h"

#include "account/membership.h"
#include "courses/knowledge/pages/finished_parts.h"
#include "net/pauses.h"
#include "courses/knowledge/pages/remote_files.h"
#include "engine/scene/scenes.h"
#include "net/api.h"
#include "shell/game_manager.h"

SC_RECORD(Level1Data, album_id, name, name_image, name_mp3, image)
SC_RECORD(Level2Data, item_id, album_id, name, name_image, name_mp3, normal_image, finish_image, zhishi_image, video, question_mp3)
SC_RECORD(ServerData, h5_url, h5_course_report_url)
SC_RECORD(ProgressData, video, question, summary)
SC_RECORD(AlbumProgressData, item_id, finish)

namespace {

Api Servers() { return Api(CourseOf(AppType::Knowledge)); }
std::string Written(int number) { return std::to_string(number); }
std::string UserId() { return Written(KnowledgeMembership::Instance().UserId()); }

}  // namespace

Task<std::string> RequestBase::Ask(std::string path, HttpFields query, Failure failure) {
    Pauses pauses;
    // The pause sits in the loop's last clause, so the first attempt goes out at once and only
    // repeats wait. They send the same query, with the user id it was built with.
    for (;; co_await pauses.Next()) {
        auto reply = co_await Servers().Get(path, query);
        if (reply.ok) co_return reply.text;
        // The first failure turns `Told` into `Silent`, so one call shows at most one alert,
        // however often it fails.
        if (std::exchange(failure, Failure::Silent) == Failure::Told) ShowDisconnected();
    }
}

Task<ServerData> RequestBase::RequestSetting() { co_return ReadData<ServerData>(co_await Ask("v1/server/setting", {}, Failure::Silent)); }

Task<std::vector<Level1Data>> RequestBase::RequestLevelList() {
    co_return ReadData<std::vector<Level1Data>>(co_await Ask("v1/album/all", {}, Failure::Silent));
}

Task<std::vector<Level2Data>> RequestBase::RequestLevel2List(int album_id) {
    auto reply = co_await Servers().Get("v1/album-item/list", {{"album_id", Written(album_id)}});
    if (reply.ok) co_return ReadData<std::vector<Level2Data>>(reply.text);
    co_await TellDisconnected();
    ReloadScene();
    // Keeps the caller from going on with an empty list while the scene is being replaced; the
    // return below is never reached.
    co_await Seconds(INFINITY);
    co_return {};
}

Task<std::vector<AlbumProgressData>> RequestBase::GetAlbumProgress(int album_id) {
    auto progress = ReadData<std::vector<AlbumProgressData>>(
        co_await Ask("v1/progress/get-album-progress", {{"user_id", UserId()}, {"album_id", Written(album_id)}}, Failure::Told));
    FinishedParts::getInstance().Merge(progress);
    co_return progress;
}

Task<ProgressData> RequestBase::GetProgress(int album_id, int item_id) {
    HttpFields query{{"user_id", UserId()}, {"album_id", Written(album_id)}, {"item_id", Written(item_id)}};
    auto progress = ReadData<ProgressData>(co_await Ask("v1/progress/get-course-progress", query, Failure::Told));
    co_return FinishedParts::getInstance().Merged(progress, item_id);
}

Task<std::string> RequestBase::RequestShare(int item_id) {
    co_return co_await Ask("v1/share/item-data", {{"user_id", UserId()}, {"item_id", Written(item_id)}}, Failure::Told);
}

Task<bool> RequestBase::CleanProgress() {
    Shared parts(&FinishedParts::getInstance());  // of this child, even if another one plays when the servers reply
    co_await parts->Pause();  // otherwise a part that is being sent could arrive after the deletion
    // The id comes from `parts` and not from `UserId()`, so the request and `Forget` concern the
    // same child even if the user changed during the pause.
    auto reply = co_await Servers().Get("v1/progress/clear", {{"user_id", parts->UserId()}});
    auto done = JsonDataHelper::GetStringValue(reply.ok, reply.text);  // whatever its `data` says
    // Forgotten only after the servers report code 0; otherwise this device keeps its record.
    if (done.Code == 0) parts->Forget();
    else GameManager::Instance()->ShowMsg(done.ErrMsg);
    co_return done.Code == 0;
}
