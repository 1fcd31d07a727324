/*
 * Plays a list of films round and round. `SetVideos` builds the items and leaves the player alone;
 * a tap, the end of a film or an error then leads to `Play`, which marks the item and opens its
 * address. `failures` is shared between taps and player events, and ends the round when nothing in
 * the list can be played.
 */
#include "courses/films/video_list_player.h"

#include "engine/scene/template.h"
#include "shell/services.h"

SC_CLASS(VideoListPlayer, FilmPlayer, RscrollContent, RActionChoose)

std::vector<Ref<VideoLibraryItem>> FillVideoItems(SceneObject& content, const std::string& original, int count,
                                                  const std::function<void(VideoLibraryItem&, int)>& show) {
    for (auto* old : content.Children()) Destroy(old);
    std::vector<Ref<VideoLibraryItem>> items;
    for (int i = 0; i < count; ++i) {
        auto* object = Spawn(original, &content);
        // For example, "ui/item" gives "item0", "item1" and so on. Without a slash, `rfind`
        // returns npos, which plus 1 is 0, so the whole name is kept.
        object->name = original.substr(original.rfind('/') + 1) + std::to_string(i);
        auto* item = object->Need<VideoLibraryItem>();
        show(*item, i);
        items.push_back(item);
    }
    return items;
}

void SelectVideoItem(const std::vector<Ref<VideoLibraryItem>>& items, int chosen) {
    for (int i = 0; i < int(items.size()); ++i) items[size_t(i)]->ChangeIsSelect(i == chosen);
}

void VideoListPlayer::SetVideos(std::vector<ListedVideo> list, const ListLayout& layout) {
    videos = std::move(list);
    float count = float(videos.size());
    RscrollContent->SetAnchors(layout.anchor, layout.anchor);
    RscrollContent->SetPivot(layout.anchor);
    RscrollContent->SetAnchoredPosition({});
    // `step.y` is negative for a list that runs down, hence the minus: with a step of (0, -100),
    // three videos add 300 to the height.
    RscrollContent->SetSizeOffset(layout.contentSize + Vec2(layout.step.x, -layout.step.y) * count);
    LItemList = FillVideoItems(*RscrollContent, layout.item, int(videos.size()), [&](auto& item, int i) {
        item.object->SetAnchors(layout.anchor, layout.anchor);
        item.object->SetPivot(layout.anchor);
        item.object->SetAnchoredPosition(layout.first + layout.step * float(i));
        item.Show(i, videos[size_t(i)].name, videos[size_t(i)].image);
        item.ActionChoose = [this](int index) { RActionChoose(index); };
    });
    // Marks none, as -1 matches no item. `playIndex` stays as it was, so a running film is
    // followed by the next place in the new list, or by the first if that is too short.
    SelectVideoItem(LItemList, -1);
}

// ---------- Playing

void VideoListPlayer::LetRestBegin() {
    auto* undisturbed = frame->Need("Undisturbed");
    // The frame is open to a rest just for the time of this check.
    undisturbed->SetActive(false);
    StudyTime::Of(currentAppType).CheckPlayTime();
    undisturbed->SetActive(true);
}

void VideoListPlayer::RActionChoose(int index) {
    // A tap gives the whole list another chance. `Play` itself mustn't reset the count, since it
    // also runs between failures.
    failures = 0;
    Play(index);
}

void VideoListPlayer::Play(int index) {
    if (index < 0 || index >= int(videos.size())) return;
    LetRestBegin();
    playIndex = index;
    SelectVideoItem(LItemList, index);
    videoPlayer->Open(videos[size_t(index)].address);
    ShowPlaying(true);
    Chosen();
}

void VideoListPlayer::PlayNext() {
    int next = playIndex + 1;
    Play(next < int(videos.size()) ? next : 0);
}

void VideoListPlayer::Hear(MediaEvent event) {
    if (event == MediaEvent::FinishedPlaying) {
        failures = 0;
        PlayNext();
    }
    if (event != MediaEvent::Error) return;
    // With three videos, the first two errors in a row move on and the third stops. A list of one
    // stops at its first error.
    if (++failures < int(videos.size())) return PlayNext();
    PauseVideo();  // none of them can be played
    videoPlayer->Close();  // so that the play button tries again
}
