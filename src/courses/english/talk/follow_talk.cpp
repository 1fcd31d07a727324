/*
 * Plays the reading game page by page. GlobalManager loads the lesson's texts on waking, and the
 * other components read them as columns that run in step: entry 2 of each belongs to the third
 * page. ClipManager slides a page in, waits for its clip, plays it and hands over to the
 * microphone, and Next starts the same round for the following page. The page number is held
 * twice, as `current` for the voice and as the static `step` for the picture and the counts, so
 * the two must move together. The static flags `stop` and `record` keep a tap from starting a
 * voice over another one or over a recording.
 */
#include "courses/english/talk/follow_talk.h"

#include "account/login_step.h"
#include "anim/idle_life.h"
#include "base/path_helper.h"
#include "courses/english/talk/follow_record.h"
#include "courses/english/talk/follow_stage.h"
#include "courses/level/level_scene_helper.h"
#include "engine/audio/speech.h"
#include "engine/net/http.h"
#include "engine/skeleton/armature_view.h"

SC_RECORD(FollowTalk::Config::InfoChild, page_texture, text, clip)
SC_RECORD(FollowTalk::Config::InfoBase, id, level_info)
SC_RECORD(FollowTalk::Config::Root, scene_info)
SC_CLASS(FollowTalk::GlobalManager, LessonStep, _instance, stop, record, step, error, root, GetText, GetAudioClip, GetPageTexture,
         InitStaticPropetry, (UpdateToServer), (UpdateToServer, Action))
SC_CLASS(FollowTalk::DownLoadAgenter, Component, _instance, DownLoadTexture)
SC_CLASS(FollowTalk::ClipManager, Component, _instance, player, button, _animation, animation_count, context, current, time, InitClip, Touch, Next)
SC_CLASS(FollowTalk::PageViewManger, Component, _instance, _renderer, Setup)

namespace FollowTalk {
namespace {

constexpr DailyCountsRow kCounts{AppType::English, "FollowTalk/", "v1/game/api-count", "v1/game/sync-api-count"};

// `then` runs after a failed upload too, so whoever waits for it goes on without a network.
Task<> SendCounts(DailyCounts& counts, int lesson, Action then) {
    auto sent = co_await counts.Send(lesson);
    if (sent) Log("--------同步次数成功-----");
    else Log("--------同步次数失败-----" + sent.Error().message);
    if (then) then();
}

}  // namespace

// ---------- The lesson's texts

void GlobalManager::OnWake() {
    _instance = this;
    TakeLesson();
    InitStaticPropetry();
    // Lesson 1 goes straight to the program's own texts. Another lesson falls back to them if its
    // file can't be read. TakeLesson has to come first, because both the check and the folder use
    // the id it sets.
    auto own = id == 1 ? Failure{} : ReadFile(Folder() + "FileConfig.json");
    root = Read<Config::Root>(own ? *own : BuiltInText());
    use_chance = Make<DailyCounts>(kCounts);
    StartTask(*use_chance, Ignore(use_chance->Merge()));
}
void GlobalManager::OnStart() {
    // EntryIn gives an empty entry for an unknown lesson, so a missing lesson and one without
    // pages both skip this game.
    bool isEmpty = EntryIn(root.scene_info).level_info.empty();
    if (isEmpty) End();
}
void GlobalManager::OnDestroy() {
    // Another manager may have registered itself by now, and its pointer must stay.
    if (_instance == this) _instance = nullptr;
}

void GlobalManager::InitStaticPropetry() {
    // Statics outlive the scene: without this a second game would begin on the page where the last
    // one stopped.
    stop = record = false;
    step = error = 0;
}

std::vector<std::string> GlobalManager::Column(std::string Config::InfoChild::* part) const {
    std::vector<std::string> column;
    for (auto& page : EntryIn(root.scene_info).level_info) column.push_back(page.*part);
    // A lesson without pages yields one empty string, so `front()` and `at(0)` hold for callers.
    // It also means that Pages() returns 1 then, not 0.
    return column.empty() ? std::vector<std::string>{""} : column;
}

void GlobalManager::UpdateToServer(Action sender) {
    StartTask(*use_chance, SendCounts(*use_chance, id, std::move(sender)));
}

void GlobalManager::End() {
    stop = true;
    GameSetToScene(&LevelSceneHelper::LoadGameScene);
}

// ---------- Files of packs

void DownLoadAgenter::DownLoadTexture(const std::string& url, std::function<void(Shared<Texture>)> result) {
    // The request and the callback are parameters and not captures: the lambda is gone after this
    // statement, while parameters live on in the coroutine.
    Start([](Shared<HttpRequest> file, std::function<void(Shared<Texture>)> then) -> Task<> {
        co_await file->Send();
        if (!file->Succeeded()) co_return;
        if (auto picture = co_await file->Picture()) then(picture);
    }(Make<HttpRequest>(PathHelper::AddFileProtocol(url)), std::move(result)));
}

Task<Shared<AudioClip>> DownLoadAgenter::Voice(std::string file, std::string text) {
    // An empty name, a failed request and a file that gives no clip all end in speech made from
    // the text.
    if (!file.empty()) {
        auto request = Make<HttpRequest>(PathHelper::AddFileProtocol(file));
        co_await request->Send();
        if (auto clip = request->Succeeded() ? request->As<AudioClip>() : nullptr) co_return clip;
    }
    co_return co_await InBackground([text] { return Speak(text, SpokenLanguage::English); });
}

// ---------- The voice of the page

void ClipManager::OnStart() {
    if (GlobalManager::_instance->HasEnded()) return;
    context->text = GlobalManager::_instance->GetText().front();
    // Loading goes on while the first page slides in; Read waits for the clip it needs.
    Start(LoadClips());
    PanelManager::_instance->SetRight();
    ComeIn();
}

Task<> ClipManager::LoadClips() {
    auto names = GlobalManager::_instance->GetAudioClip(), texts = GlobalManager::_instance->GetText();
    auto folder = GlobalManager::_instance->Folder() + "mp3/";
    clips.assign(names.size(), nullptr);
    // `loaded` moves on only after a clip is stored, so at 2 the clips 0 and 1 are ready. A name
    // that isn't a plain file name becomes an empty path, and the text is spoken.
    for (loaded = 0; loaded < clips.size(); ++loaded)
        clips[loaded] = co_await DownLoadAgenter::Voice(IsPlainFileName(names[loaded]) ? folder + names[loaded] : "", texts[loaded]);
}

void ClipManager::ComeIn() {
    PanelManager::_instance->MoveCenter([this](SceneObject* page) {
        if (auto* again = page->Child(0)) again->SetActive(true);
        InitClip();
    });
}

Task<> ClipManager::Read(bool thenRecords) {
    // Set before the wait for the clip, so that a tap during loading can't start a second reading.
    GlobalManager::stop = true;
    while (loaded <= size_t(current)) co_await NextFrame();
    auto clip = clips[size_t(current)];
    if (clip) player->Play(clip);
    _animation->Play(std::to_string(animation_count), 0);
    time = LengthOf(clip.Get());
    co_await Seconds(time);
    // The task is explained on the first page only, and not when the child just listens again.
    if (thenRecords && current == 0) co_await SayWhatToDo();
    _animation->Play("1");
    // Must be cleared before the microphone is touched below, as it ignores taps while this is
    // set.
    GlobalManager::stop = false;
    if (!thenRecords) co_return;
    button->Interactable = true;
    MicManager::_instance->Invite();
    MicManager::_instance->Touch();
}

Task<> ClipManager::SayWhatToDo() {
    auto* voices = EnterClipManager::ProxyFace.Get();
    auto clip = voices && !voices->clips.empty() ? voices->clips[0] : nullptr;
    if (clip) player->Play(clip);
    co_await Seconds(LengthOf(clip.Get()));
}

void ClipManager::Touch() {
    if (GlobalManager::stop || GlobalManager::record) return;
    Start(Read(false));
}

void ClipManager::Next() {
    auto texts = GlobalManager::_instance->GetText();
    // On the last page nothing moves: of 5 pages, `current` 4 returns here.
    if (current + 1 >= int(texts.size())) return;
    ++current;
    ++GlobalManager::step;
    context->text = texts[size_t(current)];
    // Stays off until Read has finished the new page's voice.
    button->Interactable = false;
    ComeIn();
}

// ---------- Its picture

void PageViewManger::Setup() {
    auto name = GlobalManager::_instance->GetPageTexture().at(size_t(GlobalManager::step));
    // Clears the old picture first, so it doesn't stand beside the new sentence while loading or
    // if the page has none.
    _renderer->sprite = nullptr;
    if (!IsPlainFileName(name)) return;
    DownLoadAgenter::_instance->DownLoadTexture(GlobalManager::_instance->Folder() + "texture/" + name, [this, page = GlobalManager::step](auto picture) {
        // A slow picture may arrive after the child has moved on; it is dropped then.
        if (page != GlobalManager::step) return;
        _renderer->sprite = Make<Sprite>(picture);
        Vec2 size = _renderer->sprite->PixelSize() / kPixelsPerUnit;
        // The smaller factor keeps the whole picture inside the room without distortion: 8 by 3.5
        // units in a room of 6 by 3.5 gives min(0.75, 1), so it is shown at 6 by 2.625.
        _renderer->object->SetLocalScale(std::min(room.x / size.x, room.y / size.y));
    });
}

}  // namespace FollowTalk
