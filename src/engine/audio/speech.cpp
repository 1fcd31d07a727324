#include "engine/audio/speech.h"

#include <sndfile.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "engine/audio/chinese_voice.h"
#include "engine/audio/english_voice.h"
#include "engine/audio/pronunciation.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/io/files.h"
#include "engine/run/folders.h"
#include "engine/scene/resources.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

fs::path VoiceFolder() { return fs::path(Folders::Persistent()) / "voices"; }

// Where the clip of a text is kept, named by a hash (FNV-1a) of everything that decides its sound.
fs::path KeptClip(const std::string& text, SpokenLanguage language) {
    const char* voice = language == SpokenLanguage::Chinese ? "zh" : "en";
    uint64_t hash = 0xCBF29CE484222325;
    for (unsigned char c : std::string(kVoiceVersion) + voice + text) hash = (hash ^ c) * 0x100000001B3;
    char name[32];
    std::snprintf(name, sizeof name, "%016llx.flac", static_cast<unsigned long long>(hash));
    return VoiceFolder() / name;
}

Shared<AudioClip> ReadKept(const fs::path& file) {
    std::ifstream stream(file, std::ios::binary);
    if (!stream) return nullptr;
    return AudioClip::Decode({std::istreambuf_iterator<char>(stream), {}}).ValueOr(nullptr);
}

// If a clip can't be saved, it is simply made again next time. Films are made in parallel, so two programs may save the
// same clip at once: each writes a file of its own first.
void Keep(const SpokenSound& sound, const fs::path& file) {
    static std::atomic<int> counter = 0;
    std::error_code error;
    fs::create_directories(file.parent_path(), error);
    fs::path unfinished = file.string() + "." + std::to_string(getpid()) + "-" + std::to_string(++counter) + ".new";
    SF_INFO info{.samplerate = sound.rate, .channels = 1, .format = SF_FORMAT_FLAC | SF_FORMAT_PCM_16};
    auto* out = sf_open(unfinished.c_str(), SFM_WRITE, &info);
    if (!out) return;
    auto count = sf_count_t(sound.samples.size());
    bool whole = sf_write_float(out, sound.samples.data(), count) == count;
    whole = sf_close(out) == 0 && whole;
    if (whole) fs::rename(unfinished, file, error);
    else fs::remove(unfinished, error);
}

// ---------- Voices that have no recording

struct VoiceRow {
    std::optional<SpokenLanguage> language;  // none: the text is the path of a sound to play instead
    std::string text;
};

// assets/voices.txt and the files in assets/voices/: path, language (zh, en or sound) and text, separated by tabs.
std::map<std::string, VoiceRow> ReadVoiceTable() {
    std::map<std::string, VoiceRow> table;
    std::vector<std::string> names{"voices"};
    for (auto& file : ListFiles(Folders::Assets() + "/voices", "*.txt")) names.push_back("voices/" + fs::path(file).stem().string());
    for (auto& name : names) {
        auto file = Load<TextAsset>(name);
        if (!file) continue;
        for (auto& line : Split(file->text, "\n")) {
            auto cells = Split(line, "\t");
            if (Trim(line).empty() || line.starts_with("#")) continue;
            if (cells.size() != 3) LogError(name + ".txt: expected a path, a language and a text: " + line);
            else if (cells[1] == "zh") table[ToLower(cells[0])] = {SpokenLanguage::Chinese, cells[2]};
            else if (cells[1] == "en") table[ToLower(cells[0])] = {SpokenLanguage::English, cells[2]};
            else if (cells[1] == "sound") table[ToLower(cells[0])] = {{}, cells[2]};
            else LogError(name + ".txt: the language must be zh, en or sound: " + line);
        }
    }
    return table;
}

// The language in which a file name can be read aloud; none for codes like "dialog1_hint" and "10002".
std::optional<SpokenLanguage> LanguageOf(std::string_view name) {
    constexpr std::string_view kInSentences = " '!?,";
    bool chinese = false, letters = false, numbers = false;
    auto text = Decode(name);
    bool isSentence = name.find_first_of(" !?") != name.npos;
    for (size_t i = 0; i < text.size(); ++i) {
        char32_t c = text[i];
        bool isInWord = c == '-' && i > 0 && i + 1 < text.size() && isSentence;  // "Bye-bye, bus!", but no "drum-roll"
        bool letter = ((c | 32) >= 'a' && (c | 32) <= 'z') || isInWord;
        bool isStop = c == '.' && (i + 1 == text.size() || text[i + 1] == ' ');  // not the dot of "click.wav"
        bool isNumber = (c >= '0' && c <= '9') || c == '%';
        if (c < 128 && !letter && !isStop && !isNumber && kInSentences.find(char(c)) == kInSentences.npos) return {};
        bool isWideSign = (c >= 0x3000 && c <= 0x303F) || (c >= 0xFF00 && c <= 0xFF0F) || (c >= 0xFF1A && c <= 0xFF20);  // as in 。，！？
        letters |= letter;
        numbers |= isNumber;
        chinese |= c >= 128 && !isWideSign;
    }
    if (chinese) return SpokenLanguage::Chinese;
    return letters && !numbers ? std::optional(SpokenLanguage::English) : std::nullopt;
}

// The text and language for a path.
VoiceRow VoiceFor(std::string_view path) {
    constexpr std::string_view kAudios = "audios/";  // the folder of all voices, which the table leaves out
    static const auto table = ReadVoiceTable();
    auto key = ToLower(path);
    if (key.starts_with(kAudios)) key.erase(0, kAudios.size());
    if (auto row = table.find(key); row != table.end()) return row->second;
    std::string name(path.substr(path.rfind('/') + 1));
    auto language = LanguageOf(name);
    return {language, language ? name : ""};
}

Shared<AudioClip> Named(Shared<AudioClip> clip, std::string_view path) {
    if (!clip) return nullptr;
    clip->name = path.substr(path.rfind('/') + 1);
    clip->path = path;
    return clip;
}

Shared<Asset> SpeakMissing(std::string_view path) {
    auto voice = VoiceFor(path);
    if (voice.language) return Named(Speak(voice.text, *voice.language), path);
    return voice.text.empty() ? nullptr : Load<AudioClip>(voice.text);
}
AssetProvider voices(typeid(AudioClip), &SpeakMissing);

}  // namespace

Shared<AudioClip> Speak(const std::string& text, SpokenLanguage language) {
    auto file = KeptClip(text, language);
    auto clip = ReadKept(file);
    if (!clip) {
        auto sound = language == SpokenLanguage::Chinese ? SpeakChinese(NumberedPinyin(text)) : SpeakEnglish(text);
        if (sound.samples.empty()) return nullptr;
        Keep(sound, file);
        clip = ReadKept(file);  // the saved clip, rounded to 16 bits: a film sounds the same when it is made again
        if (!clip) clip = Make<AudioClip>(sound.samples, 1, sound.rate);
    }
    clip->name = text;
    clip->isSpoken = true;
    return clip;
}

std::string SpokenText(std::string_view path) {
    auto voice = VoiceFor(path);
    return voice.language ? voice.text : "";
}

Task<Shared<AudioClip>> LoadVoice(std::string path) {
    if (!FindLoaded(path, TypeOf<AudioClip>())) {
        auto voice = VoiceFor(path);
        if (voice.language) co_await InBackground([voice] { Speak(voice.text, *voice.language); });
    }
    co_return Load<AudioClip>(path);  // a recording takes precedence; a spoken clip is on the disk by now
}

void DeleteOldVoices() {
    constexpr uintmax_t kMostBytes = 200 << 20;
    std::vector<std::pair<fs::file_time_type, fs::path>> clips;
    std::error_code error;
    for (auto& clip : fs::directory_iterator(VoiceFolder(), error)) clips.emplace_back(clip.last_write_time(error), clip.path());
    std::ranges::sort(clips, std::greater());
    uintmax_t bytes = 0;
    for (auto& [made, clip] : clips) {
        auto size = fs::file_size(clip, error);
        if (error) continue;
        bytes += size;
        if (bytes > kMostBytes) fs::remove(clip, error);
    }
}

void PrepareSpeech() {
    OnWorker([] { SpeakChinese(NumberedPinyin("好")); });
}

}  // namespace engine
