/*
 * Checks when sounds start and end, with WAV files made in memory. One test has no audio device,
 * so the sources must keep time by the length of their clips. The other puts in a device that
 * notes where in a sound it was told to start.
 */
#include "engine/audio/Audio.h"

#include "tests/engine/FilesOf.h"

namespace {

// Makes a file of 16-bit mono samples, two bytes a frame, behind a header of 44 bytes. Numbers go
// in lowest byte first, and 300 frames at a rate of 300 last one second.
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
    // Thirty bytes end inside the 44-byte header, so the cut file has no samples and its length
    // must be 0.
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
    // At double pitch the one-second clip lasts half a second, which is 15 steps of a thirtieth:
    // it still plays after 14 and has ended after 16.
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

// The attack of a sound is its first few milliseconds, and a click is shorter than a slow frame.
TEST(Audio, EverySoundIsHeardFromItsBeginning) {
    struct Tape : AudioDevice {
        int Start(const std::shared_ptr<const Sound>&, double from, bool) override {
            starts.push_back(from);
            return 1;
        }
        void Set(int, Vec3, float, float, bool, bool) override {}
        void Stop(int) override {}
        std::vector<double> starts;
    };
    FilesOf files({{"Sounds/Click.wav", Wav(1000, 20)}});
    TestGame game(1, files.content);
    auto device = std::make_unique<Tape>();
    // Stays valid after the move below, which hands over the pointer and leaves the object where
    // it is.
    const Tape& tape = *device;
    TheAudio().Use(std::move(device));
    auto click = Sound::FromContent("Click");
    auto* source = Create("Button")->Add<AudioSource>();
    source->clip = click;
    // Longer than the whole click, which lasts 20 / 1000 = 0.02 seconds. If the frame's time were
    // counted before the start, the click would begin late or be skipped.
    constexpr double SlowFrame = 0.05;
    source->OneShot(click);
    source->Play();
    PlayAt(click, {}, 1);
    TheLoop().Step(SlowFrame);
    EXPECT_EQ(tape.starts, std::vector<double>(3, 0));
    EXPECT_TRUE(source->Playing());
    TheLoop().Step(SlowFrame);
    EXPECT_FALSE(source->Playing());
}

}  // namespace
