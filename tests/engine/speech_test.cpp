#include <gtest/gtest.h>

#include <filesystem>

#include "engine/audio/pronunciation.h"
#include "engine/audio/speech.h"
#include "engine/gfx/sprite.h"
#include "engine/prelude.h"
#include "engine/run/folders.h"
#include "engine/scene/resources.h"

namespace {

TEST(Speech, ReadsChineseTheWayItIsSaid) {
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
        {"b, ong, ǚ", "bo1, wong1, yu3"},
        {"绿色", "lü4 se4"},
        {"say 好", "say hao3"},
    };
    for (auto& [text, pinyin] : kCases) EXPECT_EQ(NumberedPinyin(text), pinyin);
}

// The lowest pitch in the middle of a clip, in Hz: where a wave is most like itself one period later.
float LowestPitch(const SpokenSound& sound) {
    int window = sound.rate / 30, shortest = sound.rate / 300, longest = sound.rate / 150, lowest = 0;
    size_t quarter = sound.samples.size() / 4;
    for (size_t at = quarter; at < 3 * quarter; at += size_t(window) / 2) {
        auto* wave = &sound.samples[at];
        auto difference = [&](int lag) {
            double sum = 0;
            for (int i = 0; i < window; ++i) sum += std::abs(wave[i] - wave[i + lag]);
            return sum;
        };
        int period = shortest;
        for (int lag = shortest; lag <= longest; ++lag)
            if (difference(lag) < difference(period)) period = lag;
        lowest = std::max(lowest, period);
    }
    return float(sound.rate) / float(lowest);
}

TEST(Speech, TheThirdToneGoesLowerThanTheSecond) {
    for (std::string syllable : {"da", "yu", "de"}) {
        float second = LowestPitch(Synthesize(syllable + "2", SpokenLanguage::Chinese));
        float third = LowestPitch(Synthesize(syllable + "3", SpokenLanguage::Chinese));
        EXPECT_GT(12 * std::log2(second / third), 3) << syllable;  // semitones
    }
}

TEST(Speech, AVoiceWithoutRecordingIsSpokenAndComesFromDiskLater) {
    auto folder = std::filesystem::temp_directory_path() / "mokala-speech-test";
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
    auto again = Load<AudioClip>("voices/小朋友，你好");
    EXPECT_EQ(again->Samples(), first->Samples());
    auto files = std::filesystem::directory_iterator(folder / "voices");
    EXPECT_EQ(std::distance(begin(files), end(files)), 1);

    EXPECT_GT(Load<AudioClip>("english/main/TAPHERE")->Length(), Load<AudioClip>("x/tap")->Length());
    EXPECT_TRUE(Load<AudioClip>("Look! It's a cat."));
    EXPECT_NEAR(Load<AudioClip>("x/Who is there？")->Length(), Load<AudioClip>("x/Who is there?")->Length(), 0.01) << "English, with a wide sign";
    EXPECT_FALSE(Load<AudioClip>("MainFirstSkip/no_such_hint2"));
    EXPECT_FALSE(Load<AudioClip>("missing.wav"));
    Folders::SetPersistent(before);
    std::filesystem::remove_all(folder);
}

TEST(Speech, ACharacterWithoutPictureIsDrawn) {
    auto sprite = Load<Sprite>("Sprites/ChineseNew/1200/中");
    ASSERT_TRUE(sprite);
    EXPECT_EQ(sprite->name, "中");
    auto& picture = *sprite->texture;
    int size = picture.Width();
    EXPECT_GT(picture.Pixel(size / 2, size / 2).a, 0.9f);  // its middle stroke
    EXPECT_EQ(picture.Pixel(4, 4).a, 0);
    EXPECT_FALSE(Load<Sprite>("Sprites/ChineseNew/missing"));
}

}  // namespace
