#include "engine/audio/Scores.h"

#include "tests/Test.h"

namespace {

// Two bars of four beats, a beat a second; the first one is the clarinet's, over F and C7.
std::string Score(const std::string& bar) {
    return "player clarinet 0 71 c4 0 1 0 0 1 - X -\nplayer drums 128 48 c4 0 1 0 0 b s b s\n"
           "piece tune\nspeed 60\nbar 4\nplay A\nstrain A\nchords F C7 | F*3 C7*1\nclarinet " +
           bar + " | -\ndrums b - - - | %\n";
}

TEST(Scores, ABarsNotes) {
    const struct {
        const char *bar, *notes;  // key@second/length
    } cases[] = {
        {"c4 f#4 - bb3", "60@0/0.86 66@1/0.86 58@3/0.86"},
        {"e4+g4*2 c5_*1.5 b4'*.5", "64@0/1.72 67@0/1.72 72@2/1.53 71@3.5/0.23"},
        {".", "65@0/0.86 60@2/0.86 64@2.01/0.86 67@2.01/0.86 70@2.02/0.86"},  // the chord has changed by then
        {"5 3*2 1", "60@0/0.86 69@1/1.72 60@3/0.86"},
        {"b4/c5*4", "71@0/0.07 72@0/3.44"},
        {"f4>a4*4", "65@0/3.44"},
    };
    for (const auto& c : cases) {
        std::string notes;
        Scores scores(Score(c.bar));
        for (const Scores::Note& note : scores.Find("tune")->notes)
            if (note.player == 0)
                notes += Format("{0}{1}@{2}/{3}", notes.empty() ? "" : " ", note.key, std::round(note.at * 100) / 100,
                                std::round(note.length * 100) / 100);
        EXPECT_EQ(notes, c.notes) << c.bar;
    }
}

TEST(Scores, StrengthGrowsBetweenMarks) {
    Scores scores(Score("p< c4 c4 c4 f c4"));
    const auto& notes = scores.Find("tune")->notes;
    EXPECT_EQ(notes[0].strength, 65);  // the first beat's stress adds 5
    EXPECT_EQ(notes[1].strength, 72);
    EXPECT_EQ(notes[3].strength, 96);
}

TEST(Scores, AMistakeNamesItsLine) {
    for (const char* bar : {"c4*3", "c4*5", "h4*4", "c4*x", "X*4 c4", "% "}) {
        try {
            Scores scores(Score(bar));
            ADD_FAILURE() << bar;
        } catch (const std::runtime_error& e) {
            EXPECT_TRUE(std::string_view(e.what()).starts_with("Scores, line 9: ")) << e.what();
        }
    }
}

}  // namespace
