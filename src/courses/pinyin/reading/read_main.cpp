/*
 * Runs a reading game in which the child hears a letter, records it, listens to the recording and
 * judges it. OnStart builds the cards from the lesson, and Open introduces the first one. From
 * then on OnFrame turns touches into Press and Release: Press starts an action, and Release
 * restores the button and, after a recording, saves it. isTouched is down while a letter is spoken
 * or a recording is saved, played or judged, and new presses are ignored until it is up again.
 * Once all cards are judged right, the progress is written.
 */
#include "courses/pinyin/reading/read_main.h"

#include "base/native_host.h"
#include "host/voice_recorder.h"
#include "engine/audio/audio_source.h"
#include "engine/audio/speech.h"
#include "engine/input/input.h"
#include "engine/input/pointer.h"
#include "engine/io/files.h"
#include "engine/io/preferences.h"
#include "engine/motion/tween.h"
#include "engine/scene/resources.h"
#include "engine/system/random.h"
#include "engine/ui/text.h"
#include "progress/stores/progress_service.h"
#include "shell/game_manager_spell.h"
#include "shell/spell_scenes.h"

SC_CLASS(Read_Main, Component, readIndex, levelId, _characterInst, isPad)

namespace {

constexpr int kLongestRecording = 15;                       // seconds
constexpr float kSlideWay = 900, kSlideSpeed = 2000;        // UI units
constexpr float kLeavesAfter = 0.1f, kComesAfter = 0.15f;   // seconds until a sliding card is out of view, or back in view
constexpr const char* kResult = "Read_Result";              // followed by the letter; 1: it was read correctly
constexpr const char* kButtons[] = {"btn_next", "btn_pre", "btn_record", "btn_listen", "btn_confirm"};

// Phones and tablets share one set of pictures.
AssetProvider pictures(typeid(Sprite), [](std::string_view path) -> Shared<Asset> {
    // A request for Sprites/Read/Pad/read_a, for example, is answered with Sprites/Read/read_a.
    // The path is compared in lower case; paths outside that folder get null.
    constexpr std::string_view kPad = "sprites/read/pad/";
    auto name = ToLower(path);
    return name.starts_with(kPad) ? Load<Sprite>("Sprites/Read/" + name.substr(kPad.size())) : nullptr;
});

}  // namespace

std::string ReadResource::getImage(const std::string& contents) {
    static const auto known = Split("a b c d e f g h i j k l m n o p q r s t u v w x y z zh ch sh zi ci si zhi chi shi ri yi yu wu ye ai ei ui ao "
                                    "ou ie iu ve er yue an en in un vn ang eng ing ong yuan yin yun ying", " ");
    // zh gives read_zh; whatever isn't in the list gets the picture of a instead.
    return "read_" + (std::ranges::count(known, contents) ? contents : "a");
}

SceneObject* Read_Main::Part(const std::string& name) const {
    auto* part = object->FindBelow(name);
    return part ? part : throw std::runtime_error("the reading game has no " + name);
}

void Read_Main::OnStart() {
    auto* host = GameManagerSpell::Instance();
    if (host) host->ShowBtnBack();
    // With levelId 3 the file is read_chapter_level_3; with levelId 0 and readIndex 7 it is
    // read_chapter_7. WriteDown makes the same distinction.
    auto chapter = levelId < 1 ? std::to_string(readIndex) : "level_" + std::to_string(levelId);
    if (auto lesson = ReadLesson<Read_Character_Mode>("config/ReadConfig/read_chapter_" + chapter)) configInfo = std::move(*lesson);
    // Also catches a lesson that couldn't be read. Returning here leaves _chracterList empty,
    // which OnFrame checks before it uses a card.
    if (configInfo.detailList.empty()) {
        if (host) host->ShowMsg("未获取到场景资源信息", [] { LoadSpellScene("ReadListScene", true); });
        return;
    }
    speaker = Part("speaker")->Need<ArmatureView>();
    recorder = Part("recording")->Need<ArmatureView>();
    listener = Part("listening")->Need<ArmatureView>();
    // The recorder's animations form a chain. Record starts 1, whose end leads to 2; Save and the
    // Judge that completes the game start 3, whose end hides the animation and the dark
    // background. Until then MayPress refuses the buttons, because black_bg is still active.
    recorder->onComplete.Add(this, [this](const std::string& ended) {
        if (ended == "1") recorder->Play("2", 0);
        if (ended == "3") {
            recorder->object->SetActive(false);
            Part("black_bg")->SetActive(false);
        }
    });
    Part("Title")->Need<Image>()->sprite = Load<Sprite>("letters/letter_" + configInfo.chapterName);
    LayOutCards();
    ShowBackground();
    Start(Open());
    CallHost("IsAudioPermissions");  // asks a parent for permission before the child speaks
}

Task<> Read_Main::Open() {
    auto whatToDo = co_await LoadVoice("Reading/hold");
    co_await ReadItem(0);
    advice = PlayOnce(whatToDo);
}

void Read_Main::LayOutCards() {
    int count = int(configInfo.detailList.size()), first = Random::Int(0, count);
    for (int i = 0; i < count; ++i) {
        // The order stays that of the lesson, only the start varies: with 4 items and first = 2
        // the cards are items 2, 3, 0, 1.
        auto& item = configInfo.detailList[size_t((first + i) % count)];
        auto* card = i ? Clone(_characterInst.Get(), _characterInst->Parent()) : _characterInst.Get();
        card->SetLocalScale(i ? 0 : 1);
        card->Need<Image>()->sprite = Load<Sprite>((isPad ? "Sprites/Read/Pad/" : "Sprites/Read/") + ReadResource::getImage(item.contents));
        _chracterList.push_back({card, item, Preferences::GetInt(kResult + item.contents) == 1});
    }
    Part("nums")->Need<Text>()->text = "1/" + std::to_string(count);
}

// Stops the recording when the child leaves.
void Read_Main::OnDestroy() {
    if (_RecordAudio) RecordMicSpell::StopRecord();
}

// ---------- Taps

void Read_Main::OnFrame() {
    if (_chracterList.empty()) return;
    // Comes before the test of isTouched, so a held button is let go even while presses are
    // ignored.
    if (Input::PointerWentUp()) return Release();
    if (!Input::PointerWentDown() || !isTouched) return;
    if (auto hit = HitAt(Input::PointerPosition())) Press(hit.object);
}

// Buttons that can't be used at the moment ignore the press, so that it blocks nothing.
bool Read_Main::MayPress(const std::string& name) const {
    if (_mask_enable || Part("black_bg")->IsActive()) return false;
    return (name != "btn_listen" && name != "btn_confirm") || _listen_enable;
}

void Read_Main::Press(SceneObject* object) {
    auto name = object->name;
    if (name == "speaker") {
        Start(ReadItem(audioIndex));
    } else if (_check_enable && (name == "read_right_bg" || name == "read_wrong_bg")) {
        Start(Judge(name == "read_right_bg"));
    } else if (name == "read_close") {
        ShowPanel(false);
    } else if (std::ranges::count(kButtons, name) && MayPress(name)) {
        // Release needs this name; a press that was refused leaves it empty, and then letting go
        // does nothing.
        _clickedName = name;
        ShowButton(name, "_clicked");
        if (name == "btn_next") Slide(1);
        else if (name == "btn_pre") Slide(-1);
        else if (name == "btn_record") Record();
        else if (name == "btn_listen") Start(Listen());
        else ShowPanel(true);
    }
}

void Read_Main::Release() {
    auto name = std::exchange(_clickedName, "");
    if (name.empty()) return;
    ShowButton(name, "");
    if (name == "btn_record") Start(Save());
}

void Read_Main::ShowButton(const std::string& name, const char* state) { Part(name)->Need<Image>()->sprite = Load<Sprite>("Sprites/Read/" + name + state); }

void Read_Main::ShowRecorded() {
    // Looks for the file rather than at what happened in this visit, so a recording kept from
    // earlier can be played, too.
    _listen_enable = FileExists(RecordMicSpell::PathOf(Current()._detail.contents));
    for (auto* name : {"btn_listen", "btn_confirm"}) ShowButton(name, _listen_enable ? "" : "_disable");
}
void Read_Main::ShowBackground() {
    Part("Reading_bg_right")->SetActive(Current()._isChecked);
    Part("Reading_bg_normal")->SetActive(!Current()._isChecked);
}
void Read_Main::ShowPanel(bool isShown) {
    Part("black_bg")->SetActive(isShown);
    Part("interpretation_bg")->SetActive(isShown);
    _check_enable = isShown;
    if (isShown) advice = PlayOnce(Load<AudioClip>("Reading/judge"));
}

// ---------- Cards

void Read_Main::Slide(int direction) {
    int next = curIndex + direction;
    if (next < 0 || next >= std::ssize(_chracterList)) return;
    auto move = [&](SceneObject* card, float from, float to, float scale, float after) {
        card->SetAnchoredPosition({from, card->AnchoredPosition().y});
        // The target is worked out as a distance, since local and anchored x may have different
        // origins. On the way to the next card the old one goes from 0 to -900 and the new one
        // from 900 to 0, each in 900 / 2000 = 0.45 seconds.
        Tween::MoveLocalX(card, card->LocalPosition().x + to - from, BySpeed(kSlideSpeed)).Ease(Ease::Linear);
        After(after, [card = Ref(card), scale] { card->SetLocalScale(scale); });
    };
    move(Current()._inst.Get(), 0, -kSlideWay * float(direction), 0, kLeavesAfter);
    // Current() follows curIndex, so this must stand between the two moves: the first takes the
    // old card, the second the new one.
    curIndex = next;
    move(Current()._inst.Get(), kSlideWay * float(direction), 0, 1, kComesAfter);
    After(kComesAfter, [this] { ShowBackground(); });
    isTouched = false;
    Part("nums")->Need<Text>()->text = std::to_string(curIndex + 1) + "/" + std::to_string(_chracterList.size());
    Start(ReadItem(curIndex));
}

Task<> Read_Main::ReadItem(int index) {
    audioIndex = index;
    ShowRecorded();
    // Only one voice at a time: a call during another one just updates the index and the buttons,
    // and the running call puts isTouched up at its end.
    if (std::exchange(chineseAudioPlaying, true)) co_return;
    isTouched = false;
    auto voice = co_await LoadVoice(configInfo.audioPath + _chracterList[size_t(index)]._detail.audios);
    speaker->Play("2", 0);
    PlayOnce(voice);
    co_await Seconds(LengthOf(voice.Get()));
    speaker->Play("1", 0);
    chineseAudioPlaying = false;
    isTouched = true;
}

// ---------- The child's voice

// Stops the spoken advice, so that it neither gets into a recording nor drowns one out.
void Read_Main::EndAdvice() {
    if (advice) Destroy(advice);
}

void Read_Main::Record() {
    EndAdvice();
    _mask_enable = true;
    _RecordAudio = RecordMicSpell::StartRecord(kLongestRecording);
    Part("black_bg")->SetActive(true);
    auto* button = Part("btn_record");  // stays above the dark background while it is held
    recordButtonPlace = button->SiblingIndex();
    button->SetAsLastSibling();
    recorder->object->SetActive(true);
    recorder->Play("1", 1);
}

Task<> Read_Main::Save() {
    isTouched = false;
    Part("btn_record")->SetSiblingIndex(recordButtonPlace);
    // Taking the clip out keeps OnDestroy from stopping a recording that is already being saved.
    // Without a clip only the closing animation follows.
    if (auto clip = std::exchange(_RecordAudio, nullptr)) {
        auto saved = co_await RecordMicSpell::SaveRecord(clip, Current()._detail.contents);
        if (auto* host = GameManagerSpell::Instance(); host && !saved) host->ShowMsg(saved.Error().message);
        ShowRecorded();
    }
    // Must run whether or not saving worked, since the end of this animation removes the dark
    // background.
    recorder->Play("3", 1);
    _mask_enable = false;
    isTouched = true;
}

Task<> Read_Main::Listen() {
    EndAdvice();
    isTouched = false;  // otherwise the speaker button would talk over the child
    auto bytes = ReadFile(RecordMicSpell::PathOf(Current()._detail.contents));
    if (auto clip = AudioClip::Decode(bytes ? *bytes : "")) {
        Part("black_bg")->SetActive(true);
        listener->object->SetActive(true);
        listener->Play("2", 0);
        PlayOnce(*clip);
        co_await Seconds((*clip)->Length());
        listener->object->SetActive(false);
        Part("black_bg")->SetActive(false);
    }
    isTouched = true;
}

Task<> Read_Main::Judge(bool isRight) {
    // Both flags go down so that a second tap during the pause can't judge again.
    isTouched = _check_enable = false;
    Current()._isChecked = isRight;
    Preferences::SetInt(kResult + Current()._detail.contents, isRight);
    // Right answers from earlier visits count, since LayOutCards restored them: with 4 cards, 3 of
    // them stored as right, one more completes the game.
    bool isDone = std::ranges::all_of(_chracterList, &Read_Character::_isChecked);
    // Done before the pause, so leaving during it doesn't lose the progress.
    if (isDone) WriteDown();
    ShowBackground();
    std::string name = isRight ? "read_right" : "read_wrong";
    auto* button = Part(name + "_bg")->Need<Image>();
    button->sprite = Load<Sprite>("Sprites/Read/" + name);
    advice = PlayOnce(Load<AudioClip>("Reading/" + name));
    co_await Seconds(1);
    button->sprite = Load<Sprite>("Sprites/Read/" + name + "_bg");
    ShowPanel(false);
    isTouched = true;
    if (!isDone) co_return;
    // ShowPanel(false) has just hidden the background; it is needed again for the closing
    // animation, whose end removes it.
    Part("black_bg")->SetActive(true);
    recorder->object->SetActive(true);
    recorder->Play("3", 1);
    PlayOnce(Load<AudioClip>("sounds/cheer"));
}

void Read_Main::WriteDown() const {
    if (levelId < 1) ProgressService::getInstance().UpdateProgressForIndex(readIndex, LevelResTypeSpell::Read, 100);
    else ProgressService::getInstance().UpdateProgressForLevel(levelId, LevelResTypeSpell::Read, 100, 0);
}
