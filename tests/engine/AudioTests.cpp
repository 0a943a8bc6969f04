#include "engine/audio/Audio.h"

#include "tests/engine/FilesOf.h"

namespace {

std::string Wav(int rate, int frames) {
    std::string text = "RIFF....WAVEfmt ";
    auto add = [&](uint32_t value, int bytes) {
        for (int i = 0; i < bytes; ++i) text += static_cast<char>(value >> 8 * i);
    };
    add(16, 4), add(1, 2), add(1, 2), add(static_cast<uint32_t>(rate), 4), add(static_cast<uint32_t>(rate) * 2, 4),
        add(2, 2), add(16, 2);
    text += "data";
    add(static_cast<uint32_t>(frames) * 2, 4);
    return text + std::string(static_cast<size_t>(frames) * 2, '\1');
}

TEST(Audio, SourcesEndAfterTheirLengthWithoutADevice) {
    FilesOf files({{"Sounds/Bat.wav", Wav(300, 300)}, {"Sounds/Cut.wav", Wav(300, 300).substr(0, 30)}});
    TestGame game(1, files.content);
    auto bat = Sound::FromContent("Bat");
    EXPECT_EQ(Length(bat.get()), 1);
    EXPECT_EQ(Length(Sound::FromContent("Cut").get()), 0);
    EXPECT_EQ(Length(Sound::FromContent("Missing").get()), 0);
    auto* source = Create("Speaker")->Add<AudioSource>();
    source->Play();
    EXPECT_FALSE(source->Playing());
    source->clip = bat;
    source->pitch = 2;
    source->Play();
    game.Steps(14);
    EXPECT_TRUE(source->Playing());
    game.Steps(2);
    EXPECT_FALSE(source->Playing());
    source->loop = true;
    source->Play();
    game.Steps(100);
    EXPECT_TRUE(source->Playing());
    source->Pause();
    EXPECT_FALSE(source->Playing());
    source->OneShot(bat);
    EXPECT_TRUE(source->Playing());
    source->Object().SetActive(false);
    EXPECT_FALSE(source->Playing());
}

}  // namespace
