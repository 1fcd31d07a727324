/*
 * Runs the spelling game over the words of one lesson. `OnStart` loads and filters them,
 * `BeginWord` lays out each one, and `OnFrame` passes presses on to `Tapped`. `isTouched` decides
 * whether answers count: a letter button or the right tone clears it, and the coroutine started by
 * that tap, or the next word, sets it again. The right tone leads through `ShowTone`, `ReadAloud`
 * and `NextWord`. Pieces and letters are counted separately, since one piece can fill several
 * letters.
 */
#include "courses/pinyin/spelling/spell_main.h"

#include "courses/pinyin/spelling/alphabetic_list.h"
#include "engine/audio/audio_source.h"
#include "engine/audio/speech.h"
#include "engine/input/input.h"
#include "engine/input/pointer.h"
#include "engine/motion/tween.h"
#include "engine/scene/resources.h"
#include "engine/system/random.h"
#include "progress/stores/progress_service.h"
#include "shell/game_manager_spell.h"
#include "shell/spell_scenes.h"

SC_CLASS(Spell_Main, Component, spellIndex, levelId, wrong_audio1, wrong_audio2, wrong_audio3, wrong_audio4, wrong_audio5, Answer)

namespace {

// The tables below depend on these counts: `kPositions` has a row for each number of letters up to
// `kPlaces`, and each text in `kOffers` has one character per button. The scene needs objects with
// matching numbers.
constexpr int kButtons = 7, kPlaces = 6, kTones = 4;
constexpr int kWrongBeforeHint = 2;  // after this many mistakes, the right button wriggles
constexpr float kPatience = 8;       // seconds of inactivity before the word is repeated
constexpr int kTimesSaid = 3;        // after that, the button only wriggles
constexpr float kAboveDots = 34;  // extra height of the tone mark on an ü

// The places used for a word's letters, depending on their number: the row grows from the middle.
constexpr std::array<int, kPlaces> kPositions[] = {{1}, {1, 2}, {1, 2, 3}, {4, 1, 2, 3}, {4, 1, 2, 3, 5}, {6, 4, 1, 2, 3, 5}};
// The buttons' choices, depending on the number of pieces: a digit is that piece, "-" is a wrong choice.
constexpr const char* kOffers[] = {"1------", "2-----1", "3--2--1", "4-32-1-", "54-32-1", "65-4321"};

void SetPicture(Image* image, const std::string& path) {
    image->sprite = Load<Sprite>(path);
    image->SetNativeSize();
}

}  // namespace

// Throws instead of returning null, so callers use the result without a check.
SceneObject* Spell_Main::Part(const std::string& name) const {
    auto* part = object->FindBelow(name);
    return part ? part : throw std::runtime_error("the spelling game has no " + name);
}
Image* Spell_Main::Letter(size_t index) const { return Part("spell_" + std::to_string(positions.at(index)))->Need<Image>(); }
// `tone_pos` counts the letters from 1. In a four-letter word with `tone_pos` 3, the third entry
// of {4, 1, 2, 3} is 2, so the mark is "spell_tone_2".
Image* Spell_Main::ToneMark() const { return Part("spell_tone_" + std::to_string(positions.at(size_t(Word().tone_pos - 1))))->Need<Image>(); }

// ---------- Words

void Spell_Main::OnStart() {
    auto* host = GameManagerSpell::Instance();
    if (host) host->ShowBtnBack();
    // Lesson 3 reads "config/spell_chapter_3"; level 12 reads "config/spell_chapter_level_12".
    auto chapter = levelId < 1 ? std::to_string(spellIndex) : "level_" + std::to_string(levelId);
    if (auto lesson = ReadLesson<Word_Mode>("config/spell_chapter_" + chapter)) configInfo = std::move(*lesson);
    // The numbers of letters and pieces, less one, are used as indexes into `kPositions` and
    // `kOffers`. Words outside 1 to 6 would read past these tables, so they are dropped before
    // anything uses them.
    std::erase_if(configInfo.words, [](auto& word) {
        return word.spells.empty() || word.spells.size() > kPlaces || word.chooseSpells.empty() || word.chooseSpells.size() > std::size(kOffers);
    });
    // Nothing is set up without words. `OnFrame` makes the same check, because `Word()` would have
    // nothing to refer to.
    if (configInfo.words.empty()) {
        if (host) host->ShowMsg("未获取到场景资源信息", [] { LoadSpellScene("SpellListScene", true); });
        return;
    }
    _word_index = Random::Int(0, int(configInfo.words.size()) - 2);

    _chinese_speaker = Part("speaker")->Need<ArmatureView>();
    _spell_vom = Part("spell_vom")->Need<ArmatureView>();
    _spell_nol = Part("spell_nol")->Need<ArmatureView>();
    _chinese_speaker->Play("1", 0);
    _spell_vom->Play("1", 0);
    _spell_nol->Play("5", 0);
    // `Cheer` plays "3" and "7"; when they end, both figures return to the animations started
    // above. Other endings are ignored.
    _spell_vom->onComplete.Add(this, [this](const std::string& ended) { if (ended == "3") _spell_vom->Play("1", 0); });
    _spell_nol->onComplete.Add(this, [this](const std::string& ended) { if (ended == "7") _spell_nol->Play("5", 0); });
    // The order matters: `Tapped` finds "bt_spell_3" at index 2. The stored object is the picture
    // inside the button; its parent is what gets tapped, faded and hidden.
    for (int i = 1; i <= kButtons; ++i) chooseSpellList.push_back({Part("choose_spell_" + std::to_string(i))});
    BeginWord();
}

void Spell_Main::ShowWord() {
    Part("chinese_word")->Need<Text>()->text = Word().chinese;
    Part("totalNum")->Need<Text>()->text = std::to_string(configInfo.words.size());
    Part("curNum")->Need<Text>()->text = std::to_string(_word_cur_index);
    Start(SayWord());
}

void Spell_Main::BeginWord() {
    _character_finish_index = _choosedCharacter_finish_index = 0;
    // Has to be chosen before `Letter` or `ToneMark` is used, as both look up their place here.
    // With five letters the row is {4, 1, 2, 3, 5}, so the first letter stands at place 4.
    auto& places = kPositions[Word().spells.size() - 1];
    positions.assign(places.begin(), places.begin() + std::ssize(Word().spells));
    for (int i = 1; i <= kPlaces; ++i) {
        auto number = std::to_string(i);
        for (auto* name : {"spell_", "spell_tone_"}) Part(name + number)->SetLocalScale(0);
        Part("character_line" + number)->SetActive(std::ranges::count(positions, i) > 0);
    }
    // Centre the row, however many letters it has.
    float sum = 0;
    // The row moves by the mean x of its places: with two letters at 0 and 100 the mean is 50, so
    // "letters" goes to -50.
    for (int place : positions) sum += Part("spell_" + std::to_string(place))->AnchoredPosition().x;
    Part("letters")->SetAnchoredPosition({-sum / float(positions.size()), Part("letters")->AnchoredPosition().y});

    Part("Chinese")->SetActive(false);
    Part("choose_tones")->SetLocalScale(0);
    Part("spell_character_bg")->SetLocalScale(1);
    auto choices = Choices();
    // Turns the ring of choices by a random amount, so that the fixed patterns of `kOffers` don't
    // always start at the same button. With a turn of 5, the first choice goes to index 5 and the
    // third to index 0.
    int turn = Random::Int(0, kButtons);
    for (int i = 0; i < kButtons; ++i) {
        auto& button = chooseSpellList[size_t((turn + i) % kButtons)];
        button._character_type = choices[size_t(i)];
        button._isUsed = false;
        button._character->Need<Image>()->sprite = Load<Sprite>(AlphabeticList::getInstance().getChooseImageContentByIndex(choices[size_t(i)]));
        // Undoes what the last word left behind: right buttons were scaled to 0 and wrong ones
        // faded.
        button._character->Parent()->SetLocalScale(1);
        Tween::FadeTo(button._character->Parent(), 1, 0);
    }
    for (int i = 1; i <= kTones; ++i) Tween::FadeTo(Part("choose_tone_" + std::to_string(i)), 1, 0);
    ShowWord();
    isTouched = true;
}

std::vector<int> Spell_Main::Choices() const {
    std::vector<int> pieces, choices;
    for (auto& piece : Word().chooseSpells) pieces.push_back(AlphabeticList::getInstance().changeAlphabeticList(piece.spell));
    // Wrong choices count upwards from a random number and skip the numbers of needed pieces, so a
    // wrong button never shows a right piece. With pieces 2 and 5 and a start at 4, "2-----1"
    // gives 5, 4, 6, 7, 8, 9, 2.
    int other = Random::Int(1, 12);
    for (char offer : std::string_view(kOffers[pieces.size() - 1])) {
        while (std::ranges::count(pieces, other)) ++other;
        choices.push_back(offer == '-' ? other++ : pieces[size_t(offer - '1')]);
    }
    return choices;
}

Task<> Spell_Main::SayWord() {
    // A call during the voice returns at once, so the word never overlaps itself when the speaker
    // is tapped repeatedly. A caller that awaits this then goes on without waiting for the voice
    // to end.
    if (std::exchange(chineseAudioPlaying, true)) co_return;
    auto voice = co_await LoadVoice(configInfo.audioPath + Word().chineseAudio);
    PlayOnce(voice);
    _chinese_speaker->Play("2", 0);
    co_await Seconds(LengthOf(voice.Get()));
    _chinese_speaker->Play("1", 0);
    chineseAudioPlaying = false;
}

// ---------- Taps

int Spell_Main::WantedType() const {
    return AlphabeticList::getInstance().changeAlphabeticList(Word().chooseSpells[size_t(_character_finish_index)].spell);
}

std::string Spell_Main::Answer() const {
    if (!isTouched) return "";
    if (IsFilled()) return "choose_tone_" + std::to_string(Word().tone);
    // Compares types rather than places, since a word can need the same piece twice and either
    // button will do. The parent's name is returned because that is the name `Tapped` receives.
    auto button = std::ranges::find_if(chooseSpellList, [&](auto& b) { return b._character_type == WantedType() && !b._isUsed; });
    return button == chooseSpellList.end() ? "" : button->_character->Parent()->name;
}

void Spell_Main::OnFrame() {
    if (configInfo.words.empty()) return;
    // The clock is pushed forward while the game is busy or a finger is down, so the patience
    // counts from the end of the last activity.
    if (!isTouched || chineseAudioPlaying || Input::PointerIsHeld()) quietSince = Time::Now();
    else if (Time::Now() - quietSince > kPatience) Invite();
    if (!Input::PointerWentDown() || Input::PointerWentUp()) return;
    // A press on empty space also starts the count anew.
    invitations = 0;
    if (auto hit = HitAt(Input::PointerPosition())) Tapped(hit.object->name);
}

void Spell_Main::Invite() {
    // Without this, the next frame would invite again at once.
    quietSince = Time::Now();
    // The first invitation says the word, the second says it and wriggles the button, and later
    // ones only wriggle. Together with the voice at the word's start, the word is thus said three
    // times.
    if (++invitations < kTimesSaid) Start(SayWord());
    if (invitations > 1) ShowAnswer();
}

void Spell_Main::ShowAnswer() {
    if (auto answer = Answer(); !answer.empty()) Tween::PunchRotation(Part(answer), {0, 0, 20}, 1);
}

void Spell_Main::Tapped(const std::string& name) {
    // Handled before the check of `isTouched`, so the word can be heard again even while answers
    // don't count.
    if (name == "speaker") {
        Start(SayWord());
        return;
    }
    if (!isTouched) return;
    // Gives 3 for "choose_tone_3" and 0 for names with another beginning. Only the last character
    // is read, so the numbers must stay single digits.
    auto numberAfter = [&](std::string_view beginning) { return name.starts_with(beginning) ? name.back() - '0' : 0; };
    if (int tone = numberAfter("choose_tone_")) {
        if (tone == Word().tone) {
            isTouched = false;
            if (IsLastWord()) WriteDown();
            // Comes before `ReadAloud`, which lights up the red pictures that are set here.
            ShowTone();
            Start(ReadAloud());
        } else {
            Start(PickedWrong(Part(name)));
        }
    } else if (int number = numberAfter("bt_spell_")) {
        auto& button = chooseSpellList.at(size_t(number - 1));
        if (button._isUsed) return;
        isTouched = false;
        if (button._character_type == WantedType()) {
            Start(PickedRight());
            button._character->Parent()->SetLocalScale(0);
        } else {
            Start(PickedWrong(Part(name)));
        }
        // A wrong button stays used until the next right pick. A right one has also been scaled to
        // 0, and by that `PickedRight` knows not to free it.
        button._isUsed = true;
    }
}

void Spell_Main::Cheer() {
    wrongInARow = 0;
    _spell_vom->Play("3", 1);
    _spell_nol->Play("7", 1);
}

Task<> Spell_Main::PickedRight() {
    Cheer();
    // The count goes up before the first wait, so that `WantedType` already means the next piece
    // when taps are accepted again.
    auto piece = Word().chooseSpells[size_t(_character_finish_index++)];
    FillLetters(piece.spell_count);
    if (IsFilled()) Part("spell_character_bg")->SetLocalScale(0);
    for (auto& button : chooseSpellList) {
        // Gives back the buttons that were tapped wrongly for this piece, as they may be right for
        // a later one.
        if (button._character->Parent()->LocalScale() != Vec3()) button._isUsed = false;
        Tween::FadeTo(button._character->Parent(), 1, 0);
    }
    auto voice = co_await LoadVoice(configInfo.audioPath + piece.spell_audio);
    PlayOnce(voice);
    // The game goes on before the sound has ended: after a clip of 0.9 seconds, the next tap
    // counts from 0.6 seconds.
    co_await Seconds(LengthOf(voice.Get()) * 2 / 3);
    if (IsFilled()) Part("choose_tones")->SetLocalScale(1);
    isTouched = true;
}

void Spell_Main::FillLetters(int count) {
    auto& pictures = AlphabeticList::getInstance();
    // A piece with a `spell_count` of 3 fills three places. The loop also ends at the word's last
    // letter, so a count that is too high can't run past `positions`.
    for (; count > 0 && !IsFilled(); --count) {
        auto place = size_t(_choosedCharacter_finish_index++);
        auto& letter = Word().spells[place].spell;
        auto* image = Letter(place);
        SetPicture(image, pictures.getImageContentByName(letter));
        SetPicture(image->object->Need<Image>("spell_red"), pictures.getRedImageByName(letter));
        // The red copy lies ready but hidden until `ReadAloud` lights it.
        image->object->Need("spell_red")->SetLocalScale(0);
        Tween::ScaleTo(image->object, 1, 1);
        Part("character_line" + std::to_string(positions[place]))->SetActive(false);
    }
}

Task<> Spell_Main::PickedWrong(Ref<SceneObject> button) {
    // The button stays faded after this. The next right pick restores letter buttons, and the next
    // word restores the tones.
    Tween::FadeTo(button.Get(), 0.1f, 0.5);
    const Shared<AudioClip> sounds[] = {wrong_audio1, wrong_audio2, wrong_audio3, wrong_audio4, wrong_audio5};
    auto& sound = sounds[Random::Int(0, int(std::size(sounds)))];
    PlayOnce(sound);
    co_await Seconds(LengthOf(sound.Get()));
    co_await SayWord();
    // Must be set before the hint, because `Answer` is empty while taps aren't accepted and
    // nothing would wriggle. From the second mistake in a row, each further one brings the hint
    // again.
    isTouched = true;
    if (++wrongInARow >= kWrongBeforeHint) ShowAnswer();
}

// ---------- The whole word

void Spell_Main::ShowTone() {
    Cheer();
    for (size_t i = 0; i < Word().spells.size(); ++i) {
        auto& [letter, sound, change] = Word().spells[i];
        auto* image = Letter(i);
        auto show = [&](const char* picture, const char* red) {
            SetPicture(image, std::string("Sprites/Spells/") + picture);
            SetPicture(image->object->Need<Image>("spell_red"), std::string("Sprites/Spells/") + red);
        };
        // In writing, an i that carries the tone loses its dot, and ü is written as u after
        // letters such as j and q. `ischange` marks both cases by repeating the letter.
        if (letter == "i" && change == "i") show("spell_i_none", "spell_red_i_none");
        else if (letter == "i") show("spell_i", "spell_red_i");
        if (letter == "v" && change == "v") show("spell_u", "spell_red_u");
    }
    auto* mark = ToneMark();
    auto tone = "tone_" + std::to_string(Word().tone);
    SetPicture(mark, "Sprites/Spells/spell_" + tone);
    SetPicture(mark->object->Need<Image>("spell_tone_red"), "Sprites/Spells/spell_red_" + tone);
    mark->object->Need("spell_tone_red")->SetLocalScale(0);
    auto& carrier = Word().spells[size_t(Word().tone_pos - 1)];
    // Only an ü that keeps its dots needs the higher mark. The height is set in both cases, since
    // the same object serves later words.
    bool hasDots = carrier.spell == "v" && carrier.ischange != "v";
    mark->object->SetAnchoredPosition({mark->object->AnchoredPosition().x, hasDots ? kAboveDots : 0});
    Tween::ScaleTo(mark->object, 1, 0.5);

    Part("choose_tones")->SetLocalScale(0);
    auto* card = Part("Chinese");
    card->SetActive(true);
    card->GetBelow<Text>()->text = Word().chinese;
    Tween::MoveFrom(card, card->Position() + Vec3(0, 100), 1);
}

// Lights up each letter with its sound. Letters without a sound light up together with the next one.
Task<> Spell_Main::ReadAloud() {
    Start(SayWord());
    co_await Seconds(1);
    std::vector<Ref<SceneObject>> lit;
    size_t heard = 0;  // number of `lit` parts that have sounded
    auto light = [&](size_t first, float scale) {
        for (size_t i = first; i < lit.size(); ++i) lit[i]->SetLocalScale(scale);
    };
    // `lit` grows with each letter, and `heard` marks where the unsounded ones begin. If the first
    // of two letters has the sound "none", it is lit and kept; the second joins it, both stay red
    // during the second one's sound, and then both go dark.
    for (size_t i = 0; i < Word().spells.size(); ++i) {
        lit.push_back(Letter(i)->object->Need("spell_red"));
        // The mark lights up with its letter, so it follows the letter in the list.
        if (int(i) + 1 == Word().tone_pos) lit.push_back(ToneMark()->object->Need("spell_tone_red"));
        light(heard, 1);
        if (Word().spells[i].spell_audio == "none") continue;
        PlayOnce(co_await LoadVoice(configInfo.audioPath + Word().spells[i].spell_audio));
        co_await Seconds(1.1);
        light(heard, 0);
        heard = lit.size();
    }
    co_await Seconds(0.2);
    Start(SayWord());
    // Finally the whole word is red while it is said once more.
    light(0, 1);
    co_await Seconds(1.1);
    co_await NextWord();
}

Task<> Spell_Main::NextWord() {
    if (IsLastWord()) {
        co_await End();
        co_return;
    }
    // The first word is random, so the index wraps around, while `_word_cur_index` counts the
    // words shown. With five words and a start at 2, the order is 2, 3, 4, 0, 1, and each comes
    // once.
    _word_index = (_word_index + 1) % int(configInfo.words.size());
    ++_word_cur_index;
    co_await Seconds(0.1);
    BeginWord();
}

// Called with the last tone, since a child may leave while the word is read aloud.
void Spell_Main::WriteDown() const {
    // Makes the same choice between lesson and level as `OnStart`. Mistakes aren't passed on: the
    // same value is written however the word went.
    if (levelId < 1) ProgressService::getInstance().UpdateProgressForIndex(spellIndex, LevelResTypeSpell::Spell, 100);
    else ProgressService::getInstance().UpdateProgressForLevel(levelId, LevelResTypeSpell::Spell, 100, 0);
}

Task<> Spell_Main::End() {
    co_await Seconds(1);
    if (auto* host = GameManagerSpell::Instance()) host->HideBtnBack();
    LoadSpellScene("SpellListScene", true);
}
