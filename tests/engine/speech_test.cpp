/*
 * Checks speech from text to sound: how Chinese is written as numbered pinyin, what recorded
 * syllables and sentences sound like, how English is mixed in, and how spoken clips are loaded and
 * kept on disk. Most sound checks measure instead of comparing with a stored clip: PitchAt finds
 * the pitch at one moment, and LowestPitch and Rise build on it to tell the tones apart. The tests
 * that write voices point the persistent folder at a temporary one and have to set it back,
 * because the setting is shared.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/audio/chinese_voice.h"
#include "engine/audio/english_voice.h"
#include "engine/audio/pronunciation.h"
#include "engine/audio/recorded_syllable.h"
#include "engine/audio/speech.h"
#include "engine/gfx/sprite.h"
#include "engine/io/file_fence.h"
#include "engine/io/files.h"
#include "engine/prelude.h"
#include "engine/run/folders.h"
#include "engine/scene/resources.h"

namespace {

TEST(Speech, ReadsChineseTheWayItIsSaid) {
    // The digit is the tone, with 5 for the light one. 你好 becomes ni2 hao3 because a third tone
    // before another turns into a second. 一 and 不 go by what follows, so 不是 has bu2 and 不好 bu4,
    // but 一 stays yi1 when it counts, as in 第一. Characters with several readings, such as 长, 地, 得
    // and 只, appear in sentences that call for each of them.
    const std::pair<const char*, const char*> kCases[] = {
        {"小朋友", "xiao3 peng2 you5"},
        {"你好", "ni2 hao3"},
        {"我们一起认字吧！", "wo3 men5 yi4 qi3 ren4 zi4 ba5！"},
        {"不是，不好", "bu2 shi4，bu4 hao3"},
        {"一个，第一，一月", "yi2 ge5，di4 yi1，yi1 yue4"},
        {"看一看，好不好", "kan4 yi5 kan4，hao3 bu5 hao3"},
        {"地", "di4"},
        {"慢慢地", "man4 man4 de5"},
        {"很长的音乐", "hen3 chang2 de5 yin1 yue4"},
        {"社会方面", "she4 hui4 fang1 mian4"},
        {"5−3=2, 1+1=2", "wu2 jian3 san1 deng3 yu2 er4, yi1 jia1 yi1 deng3 yu2 er4"},
        {"2个，12只", "liang3 ge5，shi2 er4 zhi1"},
        {"99%的", "bai3 fen1 zhi1 jiu3 shi2 jiu3 de5"},
        {"cháng", "chang2"},
        {"b, ong, ǚ, uě", "bo1, wong1, yu3, yue3"},
        {"绿色", "lü4 se4"},
        {"say 好", "say hao3"},
        {"“Let's go” 是什么？an，zi wu。", " Let's go  shi4 shen2 me5？an1，zi1 wu1。"},
        {"这是 an apple。", "zhe4 shi4 an apple。"},
        {"哪一个长？", "na3 yi2 ge5 chang2？"},
        {"长的放一起", "chang2 de5 fang4 yi4 qi3"},
        {"长在树上，慢慢长高", "zhang3 zai4 shu4 shang5，man4 man4 zhang3 gao1"},
        {"踢得真好", "ti1 de5 zhen1 hao3"},
        {"放得进去", "fang4 de5 jin4 qu4"},
        {"你得到了奖杯：顶天立地！", "ni3 de2 dao4 le5 jiang3 bei1：ding3 tian1 li4 di4！"},
        {"一起来说英语吧！", "yi4 qi3 lai2 shuo1 ying1 yu3 ba5！"},
        {"第一个，从一开始", "di4 yi1 ge5，cong2 yi1 kai1 shi3"},
        {"一声平，二声扬。", "yi1 sheng1 ping2，er4 sheng1 yang2。"},
        {"葡萄一串一串地长。", "pu2 tao5 yi2 chuan4 yi2 chuan4 de5 zhang3。"},
        {"不行不行！", "bu4 xing2 bu4 xing2！"},
        {"看好哦！好喽，耶！", "kan4 hao3 o5！hao3 lou5，ye1！"},
        {"哦", "o5"},
        {"里", "li3"},
        {"小姐姐，跳个舞！", "xiao2 jie3 jie5，tiao4 ge5 wu3！"},
        {"茶叶也长在地里。", "cha2 ye4 ye2 zhang3 zai4 di4 li5。"},
        {"还有脏的地方！", "hai2 you3 zang1 de5 di4 fang5！"},
        {"呱呱呱", "gua1 gua1 gua1"},
        {"滴答滴答，轰隆隆！", "di1 da1 di1 da1，hong1 long1 long1！"},
        {"弹着响的", "tan2 zhe5 xiang3 de5"},
        {"划一划桨", "hua2 yi5 hua2 jiang3"},
        {"跟着太阳转，转呀转", "gen1 zhe5 tai4 yang5 zhuan4，zhuan4 ya5 zhuan4"},
        {"香蕉要剥了皮再吃。", "xiang1 jiao1 yao4 bao1 le5 pi2 zai4 chi1。"},
        {"梨树上结满了梨。", "li2 shu4 shang5 jie1 man3 le5 li2。"},
        {"哪一行多？", "na3 yi4 hang2 duo1？"},
        {"数方块", "shu3 fang1 kuai4"},
        {"年少有为", "nian2 shao4 you3 wei2"},
        {"水里，小狮子上学", "shui3 li5，xiao3 shi1 zi5 shang4 xue2"},
        {"加一加，1+1+1", "jia1 yi5 jia1，yi1 jia1 yi1 jia1 yi1"},
        {"一百只鸟，我只吃奶酪", "yi4 bai3 zhi1 niao3，wo2 zhi3 chi1 nai3 lao4"},
        {"把线系上去，没关系", "ba3 xian4 ji4 shang4 qu4，mei2 guan1 xi5"},
        {"哇，抓住“茄”！茄子的“茄”！", "wa1，zhua1 zhu4 qie2 ！qie2 zi5 de5 qie2 ！"},
        {"它长呀长，数来又数去", "ta1 zhang3 ya5 zhang3，shu3 lai2 you4 shu3 qu4"},
        {"按一声、二声，都记住啦", "an4 yi1 sheng1、er4 sheng1，dou1 ji4 zhu4 la5"},
        {"第一声，大叫一声", "di4 yi1 sheng1，da4 jiao4 yi4 sheng1"},
        {"学而时习之，不亦说乎？", "xue2 er2 shi2 xi2 zhi1，bu2 yi4 yue4 hu1？"},
        {"切洋葱会流眼泪，咕噜咕噜！", "qie1 yang2 cong1 hui4 liu2 yan3 lei4，gu1 lu1 gu1 lu1！"},
    };
    for (auto& [text, pinyin] : kCases) EXPECT_EQ(NumberedPinyin(text), pinyin);
}

// The pitch at a moment of a clip, in Hz. A period is the delay after which the wave is most like itself.
float PitchAt(const SpokenSound& sound, size_t at) {
    // Periods between 1/350 and 1/85 s are tried over a window of 1/30 s. At 24000 samples a
    // second that is a window of 800 and delays from 68 to 282. Reading isn't checked against the
    // end, so a caller must leave about 0.045 s of sound after the moment.
    int window = sound.rate / 30, shortest = sound.rate / 350, longest = sound.rate / 85;
    auto* wave = &sound.samples[at];
    auto difference = [&](int lag) {
        double sum = 0;
        for (int i = 0; i < window; ++i) sum += std::abs(wave[i] - wave[i + lag]);
        return sum;
    };
    int period = shortest;
    for (int lag = shortest; lag <= longest; ++lag) {
        // Up to 1.2 times the best delay so far any improvement counts; further away the
        // difference must drop below 0.7 of the best. If the true period is 100, a delay of 200
        // fits about as well, isn't clearly better and is refused, so the pitch doesn't come out
        // an octave too low.
        bool isNear = lag < 1.2 * period;  // two periods fit nearly as well as one
        // In silence each difference is 0 and none is smaller than another, so the shortest period
        // stays and the result is about 350 Hz.
        if (difference(lag) < (isNear ? 1 : 0.7) * difference(period)) period = lag;
    }
    return float(sound.rate) / float(period);
}

// The lowest pitch in the middle of a clip, in Hz.
float LowestPitch(const SpokenSound& sound) {
    // Starts above what PitchAt can return. The first and last quarter are left out, where a
    // syllable fades in and out, and a clip without samples gives 1000.
    float lowest = 1000;
    size_t quarter = sound.samples.size() / 4;
    for (size_t at = quarter; at < 3 * quarter; at += size_t(sound.rate) / 60) lowest = std::min(lowest, PitchAt(sound, at));
    return lowest;
}

// In semitones, how much higher the voice is at the end of a syllable than at its beginning.
float Rise(const std::string& syllable) {
    auto sound = SpeakChinese(syllable);
    // Comparisons with NAN are false, so a syllable without sound fails the checks below instead
    // of slipping through.
    if (sound.samples.empty()) return NAN;
    // An octave, twice the pitch, is 12 semitones: from 120 to 150 Hz gives 12 * log2(1.25), about
    // 3.9. The moments at 40 and 70 percent stay clear of the consonant and of the fading end.
    return 12 * std::log2(PitchAt(sound, sound.samples.size() * 7 / 10) / PitchAt(sound, sound.samples.size() * 4 / 10));
}

TEST(Speech, RecordedSyllablesHaveTheToneThatIsAskedFor) {
    for (std::string syllable : {"ma", "xiao", "fang"}) {  // nobody recorded xiáo
        EXPECT_NEAR(Rise(syllable + "1"), 0, 1) << syllable;
        EXPECT_GT(Rise(syllable + "2"), 3) << syllable;
        EXPECT_LT(Rise(syllable + "4"), -4) << syllable;
        // A third tone is told by how low it dips, not by its rise: its lowest point must lie 2.5
        // semitones under that of the second tone, a ratio of about 1.16.
        float second = LowestPitch(SpeakChinese(syllable + "2")), third = LowestPitch(SpeakChinese(syllable + "3"));
        EXPECT_GT(12 * std::log2(second / third), 2.5) << syllable;
    }
}

// In some of them, half a vibration is much like the other half, or two are more like the next two than one is like the next.
TEST(Speech, RecordingsAreTakenApartVibrationByVibration) {
    for (auto* letters : {"ma", "zhong", "ping", "kuo", "ying", "dai"}) {
        auto syllable = ReadSyllable(letters);
        ASSERT_TRUE(syllable) << letters;
        // Looks a quarter of the way in. after serves as the period in samples, so a voice of 130
        // Hz cut into half vibrations would give 260 and one joined in pairs 65, both out of
        // bounds.
        auto& vibration = syllable->vibrations[syllable->vibrations.size() / 4];
        float pitch = float(RecordedSyllable::kRate) / float(vibration.after);
        EXPECT_GT(pitch, 90) << letters;
        EXPECT_LT(pitch, 200) << letters;
    }
}

TEST(Speech, ModulesSpeakWithTheRecordedVoice) {
    // Must be set up before the syllable is read. Keep nüe out of the other tests, or this one may
    // find it already read.
    FileFence fence;
    EXPECT_TRUE(ReadSyllable("nüe"));  // no other test has read it before
}

TEST(Speech, ARecordedSentenceIsUnhurriedAndHasNoHoles) {
    auto sound = SpeakChinese("wo3 men5 yi4 qi3 lai2 ren4 shi5 xin1 de5 han4 zi4");
    ASSERT_FALSE(sound.samples.empty());
    // Whole tenths of a second; a shorter rest at the end is dropped.
    size_t tenth = size_t(sound.rate) / 10, count = sound.samples.size() / tenth;
    // Divided by 10 for seconds and by the 11 syllables of the sentence, so the clip must last
    // between about 3 and 4.1 s.
    EXPECT_NEAR(double(count) / 10 / 11, 0.32, 0.05) << "seconds a syllable";
    for (size_t i = 0; i < count; ++i) {
        auto part = std::span(sound.samples).subspan(i * tenth, tenth);
        // One peak above 0.05 in each tenth is enough, which allows the short closures of
        // consonants but no gap between syllables.
        EXPECT_GT(std::ranges::max(part), 0.05f) << "after " << i << " tenths of a second";
    }
}

TEST(Speech, SyllablesOfATextAreAboutEquallyLoud) {
    for (auto* pinyin : {"ma1 reng1", "ma1 eng1", "ma1 jing1"}) {
        auto samples = SpeakChinese(pinyin).samples;
        ASSERT_FALSE(samples.empty()) << pinyin;
        // The second syllable is taken to fill the latter half. Its loudest sample must reach 0.4
        // of the loudest in the whole clip.
        auto second = std::span(samples).subspan(samples.size() / 2);
        EXPECT_GT(std::ranges::max(second), 0.4f * std::ranges::max(samples)) << pinyin;
    }
}

TEST(Speech, RareSyllablesAreSaidInChinese) {
    for (auto* letters : {"lü", "nü", "lüe", "xiong", "qiong", "jiong", "er", "wong", "ei", "nen", "lia", "chuai"}) EXPECT_TRUE(ReadSyllable(letters)) << letters;
}

TEST(Speech, EnglishInAChineseTextIsSpokenToo) {
    auto seconds = [](const SpokenSound& sound) { return double(sound.samples.size()) / sound.rate; };
    double chinese = seconds(SpeakChinese("zi4 mu3"));
    for (std::string word : {"A", "apple", "a little cat"}) {
        double english = seconds(SpeakEnglish(word));
        // English that follows directly adds just its own length, within 0.1 s. With a comma
        // between, as in the next check, a pause of more than 0.1 s has to come on top.
        EXPECT_NEAR(seconds(SpeakChinese("zi4 mu3 " + word)), chinese + english, 0.1) << word;
        EXPECT_GT(seconds(SpeakChinese(word + ", zi4 mu3")), chinese + english + 0.1) << word;
    }
    // Punctuation, symbols and letters of other scripts give no samples at all, not a clip of
    // silence.
    for (auto* silent : {"", "，", "♪ 😀", "привет"}) EXPECT_TRUE(SpeakChinese(silent).samples.empty()) << silent;
}

TEST(Speech, EnglishReadIsNotSaidLikeRed) {
    auto say = [](const char* text) { return Speak(text, SpokenLanguage::English)->GetData(); };
    // Only the vowel of one word differs, so the two clips would be equal if "read" were taken for
    // the past form.
    EXPECT_NE(say("Let's read a book!"), say("Let's red a book!"));
}

TEST(Speech, EnglishIsSpokenAsHighAsPeopleTalkToChildren) {
    for (auto* word : {"moon", "balloon", "yellow"}) {
        auto sound = SpeakEnglish(word);
        ASSERT_FALSE(sound.samples.empty()) << word;
        float pitch = PitchAt(sound, sound.samples.size() / 2);
        EXPECT_GT(pitch, 120) << word;
        EXPECT_LT(pitch, 220) << word;
    }
}

TEST(Speech, EnglishSoundsTheSameEachTime) {
    auto first = SpeakEnglish("Hello, little one!").samples;
    EXPECT_FALSE(first.empty());
    EXPECT_EQ(SpeakEnglish("Hello, little one!").samples, first) << "a film made again would be another";
}

TEST(Speech, AVoiceWithoutRecordingIsSpokenAndComesFromDiskLater) {
    auto folder = std::filesystem::temp_directory_path() / "mokala-speech-test";
    // Starts from an empty folder, so that the count of files below isn't upset by an earlier run
    // that broke off.
    std::filesystem::remove_all(folder);
    auto before = Folders::Persistent();
    Folders::SetPersistent(folder);
    auto first = Load<AudioClip>("Voices/小朋友，你好");
    ASSERT_TRUE(first);
    EXPECT_GT(first->Length(), 0.8f);
    EXPECT_LT(first->Length(), 2.5f);
    auto samples = first->GetData();
    float loudest = *std::max_element(samples.begin(), samples.end());
    EXPECT_GT(loudest, 0.3f);
    EXPECT_LT(loudest, 0.95f);
    EXPECT_EQ(Speak("小朋友，你好", SpokenLanguage::Chinese)->GetData(), samples) << "a film made again would be another";
    // Written with a small v this time: both spellings must lead to the same clip and the same
    // single file.
    auto again = Load<AudioClip>("voices/小朋友，你好");
    EXPECT_EQ(again->Samples(), first->Samples());
    // Counted before the clips below are loaded, as those may leave files of their own.
    auto files = std::filesystem::directory_iterator(folder / "voices");
    EXPECT_EQ(std::distance(begin(files), end(files)), 1);

    EXPECT_GT(Load<AudioClip>("english/main/TAPHERE")->Length(), Load<AudioClip>("x/tap")->Length());
    EXPECT_TRUE(Load<AudioClip>("Look! It's a cat."));
    EXPECT_NEAR(Load<AudioClip>("x/Who is there？")->Length(), Load<AudioClip>("x/Who is there?")->Length(), 0.01) << "English, with a wide sign";
    // Names that look like those of resources give nothing instead of being read aloud: an
    // underscore with a digit, a file ending, small words joined by a hyphen. "Bye-bye, bus!" has
    // a hyphen too, but reads as a sentence.
    EXPECT_FALSE(Load<AudioClip>("MainFirstSkip/no_such_hint2"));
    EXPECT_FALSE(Load<AudioClip>("missing.wav"));
    EXPECT_TRUE(Load<AudioClip>("Bye-bye, bus!"));
    EXPECT_FALSE(Load<AudioClip>("drum-roll"));
    Folders::SetPersistent(before);
    std::filesystem::remove_all(folder);
}

TEST(Speech, OldVoicesMakeRoomForNewOnes) {
    auto before = Folders::Persistent(), folder = testing::TempDir() + "old-voices";
    std::filesystem::create_directories(folder + "/voices");
    auto now = std::filesystem::file_time_type::clock::now();
    // Each file is named after its age in days. They are made out of order, so that the age has to
    // come from the time stamp and not from the order of creation.
    for (int days : {0, 2, 1}) {
        auto clip = folder + "/voices/" + std::to_string(days);
        std::ofstream(clip).close();
        // 90 MiB each, 270 together and 180 once the oldest has gone.
        std::filesystem::resize_file(clip, 90 << 20);
        // Set last, because changing the size would set the time to the present again.
        std::filesystem::last_write_time(clip, now - std::chrono::hours(24 * days));
    }
    Folders::SetPersistent(folder);
    DeleteOldVoices();
    EXPECT_EQ(ListFiles(folder + "/voices"), (std::vector<std::string>{"0", "1"}));
    Folders::SetPersistent(before);
    std::filesystem::remove_all(folder);
}

TEST(Speech, ACharacterWithoutPictureIsDrawn) {
    auto sprite = Load<Sprite>("Sprites/ChineseNew/1200/中");
    ASSERT_TRUE(sprite);
    EXPECT_EQ(sprite->name, "中");
    auto& picture = *sprite->texture;
    int size = picture.Width();
    // 中 has a stroke through its centre, while a pixel near the corner has to stay fully
    // transparent.
    EXPECT_GT(picture.Pixel(size / 2, size / 2).a, 0.9f);  // its middle stroke
    EXPECT_EQ(picture.Pixel(4, 4).a, 0);
    EXPECT_FALSE(Load<Sprite>("Sprites/ChineseNew/missing"));
}

}  // namespace
