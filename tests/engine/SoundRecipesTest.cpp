#include "engine/audio/SoundRecipes.h"

#include "tests/Test.h"

namespace {

struct Drummer : Musicians {  // strikes once and waits for the rest of two seconds
    float Seconds(std::string_view) const override { return 2; }
    Sound Play(std::string_view, int rate, bool) const override {
        Sound sound;
        sound.rate = rate;
        sound.channels = 1;
        sound.samples.resize(static_cast<size_t>(rate) * 2);
        std::fill_n(sound.samples.begin(), rate / 10, int16_t{20000});
        return sound;
    }
};

TEST(SoundRecipes, ASoundLastsAsLongAsItsMusic) {
    const Drummer band;
    const SoundRecipes recipes("Beat\t0\t-20\n\tBand\t0\t0\tmarch\nLate\t3\t-20\n\tBand\t0.5\t0\tmarch\n", band);
    const Sound beat = recipes.Make("Beat"), late = recipes.Make("Late");
    EXPECT_EQ(beat.length, 2);
    EXPECT_EQ(late.length, 3);
    const auto at = [&](float seconds) {
        return late.samples[static_cast<size_t>(seconds * static_cast<float>(late.rate))];
    };
    EXPECT_EQ(at(0.45f), 0);
    EXPECT_NEAR(at(0.55f), 3277, 10);  // the loudest tenth of a second lies 20 decibels below full scale
}

TEST(SoundRecipes, AMistakeSaysWhereItIs) {
    const struct {
        const char *text, *where;
    } cases[] = {{"Beat\t0\t-20\n\tAir\n", "how long is Beat"},
                 {"\tAir\n", "line 1"},
                 {"Beat\t1\tloud\n", "line 1"},
                 {"Beat\t1\t-20\n\tAir\n\tThunder\n", "line 3"},
                 {"Beat\t1\t-20\n\tSound\t0\t0\tOther\n", "line 2"}};
    for (const auto& c : cases) {
        try {
            const Drummer band;
            SoundRecipes(c.text, band).Make("Beat");
            ADD_FAILURE() << c.text;
        } catch (const std::runtime_error& e) {
            EXPECT_NE(std::string_view(e.what()).find(c.where), std::string_view::npos) << e.what();
        }
    }
}

}  // namespace
