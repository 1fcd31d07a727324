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
        {"小朋友", "xiao3 peng2 you3"},      {"你好", "ni2 hao3"},         {"我们一起认字吧！", "wo3 men5 yi4 qi3 ren4 zi4 ba5！"},
        {"不是，不好", "bu2 shi4，bu4 hao3"}, {"一个，第一", "yi2 ge4，di4 yi1"}, {"cháng", "chang2"},
        {"绿色", "lü4 se4"},                 {"say 好", "say hao3"},
    };
    for (auto& [text, pinyin] : kCases) EXPECT_EQ(NumberedPinyin(text), pinyin);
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
    EXPECT_FALSE(Load<AudioClip>("MainFirstSkip/no_such_hint2"));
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
