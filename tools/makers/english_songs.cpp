/*
 * Makes the film and the tap times of each song from a text of names and values. An Arranger takes
 * its lines in order and moves a clock, song.end, forward with each note; chords and words belong
 * to the tune before them and take their times from it. So step and key must stand before the tune
 * they apply to, and chord and beat before the chords. Once all lines are read, Singer sings the
 * gathered lyrics, and Mixed lays the voice over the music. MakeSongs orders all films together
 * and matches them to songs by index.
 */
#include <fmt/format.h>
#include <sndfile.h>

#include "made_sound.h"
#include "maker.h"
#include "singer.h"
#include "standin/tables.h"

namespace {

namespace fs = std::filesystem;

constexpr const char* kUsage =
    R"(Makes the packs of all songs in content/data/english/songs.tsv, each from one text: song.mp4 and config.txt, which says when to tap.
Writes them to FOLDER/songs. The scene of their films is content/made/english/song.)";

constexpr double kBeforeMusic = 0.5, kAfterMusic = 2;

// A song, as read from its text. All times are seconds in its film.
struct Song {
    Sound music;
    std::string film;  // the lines that the film reads
    // By hand, with the signs of the text as keys: '<' and '>'.
    std::map<char, std::vector<double>> taps;
    // Also the clock while the text is read: the next note starts here.
    double end = kBeforeMusic;
};

class Arranger {
public:
    explicit Arranger(const std::string& text) {
        for (auto& line : Split(text, "\n")) {
            auto tab = line.find('\t');
            // Lines without a tab, such as empty ones, are skipped just like those that start with
            // #.
            if (line.starts_with("#") || tab == line.npos) continue;
            Take(line.substr(0, tab), line.substr(tab + 1));
        }
        // Only now is the last note known. If it ends at 60, the film ends at 62.
        song.film += "end\t" + Number(song.end + kAfterMusic) + "\n";
        song.music.loopSeconds = song.end + kAfterMusic;
        // Has to wait for the last line, as the lyrics and the melody grow with each phrase.
        singing = Singer(lyrics, melody).Sing();
    }

    const Song& Get() const { return song; }
    std::vector<float> Mixed() const {
        auto mix = SamplesOf(song.music);
        std::vector<float> voice(mix.size());
        for (size_t i = 0; i < voice.size(); ++i) {
            // Brings the voice to the rate of the music by blending neighbouring samples. If it
            // had half that rate, sample 3 would fall at 1.5, halfway between samples 1 and 2.
            // After its end the voice stays 0.
            double at = double(i) * singing.rate / kRate;
            auto low = size_t(at);
            if (low + 1 < singing.samples.size()) voice[i] = Lerp(singing.samples[low], singing.samples[low + 1], float(at - double(low)));
        }
        // Pauses in the singing are left out of both sums, so a long one doesn't make the voice
        // seem weak. The tiny start value avoids a division by zero if nothing is sung.
        double sung = 1e-6, played = 0;  // the energy of both while somebody sings
        for (size_t i = 0; i < mix.size(); ++i)
            if (std::abs(voice[i]) > kSilent) {
                sung += double(voice[i]) * voice[i];
                played += double(mix[i]) * mix[i];
            }
        // The root of the ratio of energies would make both equally loud; the factor then lifts
        // the voice above the music.
        auto gain = kAboveMusic * float(std::sqrt(played / sung));
        for (size_t i = 0; i < mix.size(); ++i) mix[i] += gain * voice[i];
        // max returns the sample itself, which may be negative, hence the outer abs. Scaling the
        // peak to 0.85 keeps the sum of voice and music from clipping: a peak of -1.7 halves
        // everything.
        float loudest = std::abs(std::ranges::max(mix, {}, [](float s) { return std::abs(s); }));
        for (float& sample : mix) sample *= 0.85f / loudest;
        return mix;
    }

private:
    static constexpr float kAboveMusic = 1.9f;  // the singing is this much louder: 5.6 dB
    static constexpr float kSilent = 0.001f;
    static std::string Number(double seconds) { return fmt::format("{:.3f}", seconds); }

    void Take(const std::string& name, const std::string& value) {
        // Settings hold until another line changes them. Names not known here go to the film as
        // they are, and "show" also gets the start of the current phrase.
        if (name == "step") step = std::stod(value);
        else if (name == "key") key = std::stoi(value);
        else if (name == "chord") chord = value;
        else if (name == "beat") beat = value;
        else if (name == "tune") TakeTune(value);
        else if (name == "chords") TakeChords(value);
        else if (name == "words") TakeWords(value);
        else song.film += name + "\t" + (name == "show" ? Number(phrase) + " " : "") + value + "\n";
    }

    void TakeTune(const std::string& notes) {
        // Starts a new phrase. The tones of the last one are still wanted only in the melody,
        // where TakeWords has copied them.
        tones.clear();
        phrase = song.end;
        for (auto note : Split(notes, " ")) {
            char hand = note[0];
            if (hand == '<' || hand == '>') {
                // The tap falls on the start of its note, as the clock moves on only below. A rest
                // may carry a tap too.
                song.taps[hand].push_back(song.end);
                note.erase(0, 1);
            }
            // A note is a key, a comma if it is low, and its length in steps, 1 if none is given.
            // With a step of 0.5, "2" after the key lasts 1 second, and a comma halves the pitch.
            bool isLow = note.size() > 1 && note[1] == ',';
            auto length = note.substr(isLow ? 2 : 1);
            double seconds = step * (length.empty() ? 1 : std::stod(length));
            // A dot is a rest: it adds no tone but still moves the clock.
            if (auto white = kWhiteKeys.find(note[0]); white != kWhiteKeys.npos) tones.push_back({song.end, seconds, Pitch(int(white), key) / (isLow ? 2 : 1)});
            else if (note[0] != '.') throw std::runtime_error("there is no note " + note);
            song.end += seconds;
        }
        // Bars play the tune along at twice the pitch and ring on a little: a note of 1 second
        // lasts 1.2, one of 0.5 gets the least, 0.7.
        for (auto& tone : tones) song.music.notes.push_back({tone.start, std::max(0.7, tone.seconds * 1.2), tone.pitch * 2, 0.13, kBar});
    }

    void TakeChords(const std::string& chords) {
        // Each sign of chords is one bar, with as many steps as the chord pattern has signs. With
        // a step of 0.5 and a pattern of 4, a bar lasts 2 seconds, so four chords need a tune of
        // 8.
        double bar = step * double(chord.size());
        if (std::abs(bar * double(chords.size()) - (song.end - phrase)) > 0.001) throw std::runtime_error("the chords " + chords + " aren't as long as the notes above them");
        for (size_t i = 0; i < chords.size(); ++i) AddBar(song.music, phrase + bar * double(i), chords[i], {step, key, chord, beat});
        // Repeats the beat pattern once for each chord; a dot in it gives no beat.
        for (size_t i = 0; i < beat.size() * chords.size(); ++i)
            if (beat[i % beat.size()] != '.') song.film += "beat\t" + Number(phrase + step * double(i)) + "\n";
    }

    void TakeWords(const std::string& words) {
        size_t at = 0;
        std::string line = "words\t" + Number(phrase);
        for (auto& word : Split(words, " ")) {
            // Each syllable takes the next tone, and rests don't count. "twin-kle star" needs
            // three tones: the film shows "twinkle" at the first and "star" at the third.
            size_t syllables = Split(word, "-").size();
            if (at + syllables > tones.size()) throw std::runtime_error("more syllables than notes: " + words);
            line += " " + Number(tones[at].start) + "=" + Replace(word, "-", "");
            at += syllables;
            // True if the next tone starts where the word's last one ends. A rest leaves a gap
            // greater than the 0.01 seconds allowed for rounding.
            bool isFollowed = at < tones.size() && tones[at].start < tones[at - 1].start + tones[at - 1].seconds + 0.01;
            lyrics += (lyrics.empty() ? "" : " ") + (isFollowed ? Replace(word, ",", "") : word);  // a breath only before a rest or a new line
        }
        if (at != tones.size()) throw std::runtime_error("more notes than syllables: " + words);
        song.film += line + "\n";
        // Added only after the counts have matched, so that lyrics and melody stay in step for the
        // singer.
        melody.insert(melody.end(), tones.begin(), tones.end());
    }

    Song song;
    double step = 0.5, phrase = 0;
    int key = 0;
    std::string chord, beat;
    std::vector<Tone> tones;  // of the current phrase
    std::string lyrics;
    std::vector<Tone> melody;  // of the lyrics
    SpokenSound singing;
};

// A WAV file, which always has the same bytes for the same song, so that its film is made only once.
std::string WavFile(const std::vector<float>& samples) {
    // The process number in the name keeps two runs at the same time from writing to the same
    // file.
    auto path = (fs::temp_directory_path() / ("song-" + std::to_string(getpid()) + ".wav")).string();
    SF_INFO info{.samplerate = kRate, .channels = 1, .format = SF_FORMAT_WAV | SF_FORMAT_PCM_16};
    auto* file = sf_open(path.c_str(), SFM_WRITE, &info);
    if (!file) throw std::runtime_error(path + ": " + sf_strerror(nullptr));
    sf_write_float(file, samples.data(), sf_count_t(samples.size()));
    // Closing completes the header of the file, so it must come before the file is read back.
    sf_close(file);
    auto content = ReadMade(path);
    fs::remove(path);
    return content;
}

// The song's taps for the app: {"R":"0:12,0:13.5","L":"0:12.5"}
std::string Config(const Song& song) {
    std::string lanes;
    for (auto [name, hand] : {std::pair('R', '>'), {'L', '<'}}) {
        std::vector<std::string> beats;
        // Splits the time into minutes and seconds: 73.5 becomes 1:13.500. A song without taps for
        // one of the hands stops at at().
        for (double beat : song.taps.at(hand)) beats.push_back(fmt::format("{}:{:.3f}", int(beat / 60), beat - 60 * int(beat / 60)));
        lanes += fmt::format("{}\"{}\":\"{}\"", lanes.empty() ? "" : ",", name, Join(beats, ","));
    }
    return "{" + lanes + "}\n";
}

void MakeSongs(const fs::path& shelves) {
    auto made = fs::path(standin::ContentFolder()) / "made/english";
    std::vector<Song> songs;
    std::vector<std::vector<ZippedFile>> orders;
    auto table = standin::ReadRows("english/songs");
    for (auto& row : table) {
        InRow(row, [&] { CheckPicture(row["image"]); });
        auto texts = ListFiles((made / "songs").string(), std::to_string(row["song_id"].get<int>()) + "-*.txt");
        if (texts.size() != 1) throw std::runtime_error(row["name"].get<std::string>() + " has " + std::to_string(texts.size()) + " texts in made/english/songs instead of one");
        auto arranger = At(texts[0], [&] { return Arranger(ReadMade(made / "songs" / texts[0])); });
        songs.push_back(arranger.Get());
        // Title and picture aren't in the song's text. They are added before the order is made, as
        // the film reads them from there.
        songs.back().film += "title\t" + row["name"].get<std::string>() + "\npicture\t" + row["image"].get<std::string>() + "\n";
        orders.push_back({{"song.txt", songs.back().film}, {"tune.wav", WavFile(arranger.Mixed())}});
    }
    // Films come back in the order of the rows, which the loop below relies on.
    auto films = FilmStudio(made / "song").Make(orders, table);
    std::vector<MadePack> packs;
    for (size_t i = 0; i < songs.size(); ++i) {
        auto number = std::to_string(table[i]["song_id"].get<int>());
        packs.push_back({{{"package_id", number}, {"item_id", number}, {"ver", "1.0"}}, {{"song.mp4", films[i]}, {"config.txt", Config(songs[i])}}});
    }
    WriteShelf(shelves / "songs/from-texts", packs);
}

}  // namespace

static const Maker maker("english_songs", kUsage, MakeSongs);
