/*
 * Shows a row of covers whose pictures, titles and voices arrive bit by bit. `Show` sets up the
 * entries and starts the carousel; from then on `OnFrame` asks `files` again in each frame and
 * puts in place what has come. `shownTitle` and `saidName` remember what the middle cover has
 * already shown and said, so a turn of the carousel brings the new title and name once. `Leave`
 * plays the row out and ends in `Hide`, which keeps `covers`, so that `ShowTitleOf` still works
 * afterwards.
 */
#include "courses/knowledge/pages/cover_row.h"

#include "courses/knowledge/pages/named_sound.h"

SC_CLASS(AnimationForItem, Component, Play, Stop)
SC_DEFAULTS(AnimationForItem, Play, Action())
SC_CLASS(CoverRow, Component, carousel, content, title, files, turnSound, emptyCover, movement, welcome, Hide)

namespace {

constexpr char kVoice[] = "cover_name";
constexpr float kWideCover = 612;  // pixels

}  // namespace

void AnimationForItem::Play(const std::string& tag, Action endingCall) {
    // `Stop` switches the player off, so it has to be on again before a clip can run.
    Animator().SetEnabled(true);
    Animator().Play(tag);
    if (endingCall) After(Animator().ClipLength(tag), std::move(endingCall));
}
void AnimationForItem::Stop() { Animator().SetEnabled(false); }

SceneObject& CoverRow::Entry(int place) const { return *content->Child(place); }

SceneObject* CoverRow::NextEntry() const {
    for (int place : {Middle(), Middle() + 1})
        if (place < int(covers.size()) && !covers[size_t(place)].isFinished) return &Entry(place);
    return nullptr;
}

// ---------- Coming and going

void CoverRow::Show(std::vector<Cover> newCovers, int middle) {
    covers = std::move(newCovers);
    hasPicture.assign(covers.size(), false);
    // With -1, title and name come anew even if the new middle has the same place as the old one.
    shownTitle = saidName = -1;
    object->SetActive(true);
    MakeEntries();
    carousel->RunWork();
    // Must come before `PlayAll`, which times the covers by their distance from the middle.
    carousel->SetIndex(middle);
    PlayAll("_appear");
}

// Entries are reused and those left over are hidden: after eight covers, a row of five leaves the
// entries 5 to 7 inactive. An entry's place among its siblings is also its place in `covers`.
void CoverRow::MakeEntries() {
    while (content->ChildCount() < int(covers.size())) Clone(&Entry(0), content);
    for (int i = 0; i < content->ChildCount(); ++i) {
        auto& entry = Entry(i);
        entry.SetActive(i < int(covers.size()));
        if (!entry.IsActive()) continue;
        entry.name = covers[size_t(i)].name;
        entry.Need<Image>("img")->sprite = emptyCover;
        if (auto* badge = entry.Find("img/complete")) badge->SetActive(covers[size_t(i)].isFinished);
    }
}

// The three covers in the middle start one after another.
void CoverRow::PlayAll(const char* end) const {
    int turn = 0;
    for (int i = 0; i < int(covers.size()); ++i) {
        bool isNear = std::abs(i - Middle()) <= 1;
        Ref cover = Entry(i).Need<AnimationForItem>("img");
        // With five covers and the middle at 2, covers 1, 2 and 3 start after 0.1, 0.2 and 0.3
        // seconds, and the outer ones after 0.1.
        cover->After(isNear ? 0.1 * ++turn : 0.1, [cover, state = movement + end] { cover->Play(state); });
    }
}

Task<> CoverRow::Leave(SceneObject* entry) {
    if (entry && PlaceOf(entry) != Middle()) {
        Async<> arrived;
        carousel->SetIndexLerp(PlaceOf(entry), [arrived] { arrived.Resolve(); });
        co_await arrived;
        co_await Seconds(0.05);
    }
    PlayAll("_disappear");
    title->Play("title_disappear");
    // The last cover starts up to 0.3 seconds late, and `Hide` would cut off what is still moving.
    co_await Seconds(1.2);
    Hide();
}

void CoverRow::Hide() {
    Silence(kVoice);
    title->object->SetActive(false);
    carousel->StopWork();
    object->SetActive(false);
}

// ---------- What the servers send

bool CoverRow::IsWhole() const { return !covers.empty() && shownTitle >= 0 && std::ranges::all_of(hasPicture, std::identity()); }

void CoverRow::OnFrame() {
    if (covers.empty()) return;
    ShowMiddle();
    ShowPictures();
}

void CoverRow::ShowPictures() {
    for (size_t i = 0; i < covers.size(); ++i) {
        if (hasPicture[i]) continue;
        auto picture = files->Picture(covers[i].picture);
        if (!picture) continue;
        hasPicture[i] = true;
        auto& entry = Entry(int(i));
        entry.Need<Image>("img")->sprite = picture;
        if (auto* frame = entry.Find("img/on_select")) frame->SetLocalScale(picture->PixelSize().x == kWideCover ? 55 : 54);
    }
}

bool CoverRow::ShowTitleOf(int place) {
    auto picture = files->Picture(covers.at(size_t(place)).title);
    // Changes nothing until the picture is there, so a caller can simply try again.
    if (!picture) return false;
    title->object->SetActive(true);
    title->Need<Image>()->sprite = picture;
    title->object->SetSizeOffset({picture->PixelSize().x, title->object->SizeOffset().y});
    title->Play("title_appear");
    return true;
}

// Fetches title and name of the middle cover first, then those of the others.
void CoverRow::ShowMiddle() {
    // The carousel may point past the end of the row; the last cover counts as the middle then.
    int middle = std::min(Middle(), int(covers.size()) - 1);
    if (shownTitle != middle && ShowTitleOf(middle)) {
        shownTitle = middle;
        PlayOnce(turnSound);
        for (int i = 0; i < int(covers.size()); ++i)
            if (auto* frame = Entry(i).Find("img/on_select")) frame->SetActive(i == middle);
    }
    bool isWelcomed = saidName < 0 && !welcome.empty() && Find(welcome);
    // The voice is asked for even while the welcome speaks, so it can arrive meanwhile. Once the
    // welcome is gone, a later frame says the name.
    if (auto voice = files->Voice(covers[size_t(middle)].voice); voice && saidName != middle && !isWelcomed) {
        saidName = middle;
        Say(kVoice, voice);
    }
    if (shownTitle < 0) return;
    // The results are dropped here: the calls just have the files fetched before the child turns
    // to these covers.
    for (auto& other : covers) {
        files->Picture(other.title);
        files->Voice(other.voice);
    }
}
