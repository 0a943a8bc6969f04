// Clips lead play: a fielder whose clip is missing, or over before he catches or throws, would keep the match waiting.
#include "tests/Test.h"

#include "Script/Match/Action/States/CatchFrames.h"
#include "Script/Match/Action/States/HoldFrames.h"
#include "Script/Match/Action/States/ReleaseFrames.h"
#include "Script/Match/Action/States/StateRow.h"
#include "engine/anim/Clip.h"

namespace {

struct Row {
    int state;
    std::string name, clip, options;
};
#define STATE(number, name, clip, ...) {number, #name, clip, #__VA_ARGS__},
const std::vector<Row> Fielders{
#include "Script/Match/Action/States/Defender.inc"
};
#define STATE(number, name, clip, ...) {number, #name, clip, #__VA_ARGS__},
const std::vector<Row> Catchers{
#include "Script/Match/Action/States/Catcher.inc"
};
#define STATE(number, name, clip, ...) {number, #name, clip, #__VA_ARGS__},
const std::vector<Row> Batters{
#include "Script/Match/Action/States/Hitter.inc"
};
#define STATE(number, name, clip, ...) {number, #name, clip, #__VA_ARGS__},
const std::vector<Row> Runners{
#include "Script/Match/Action/States/Runner.inc"
};
#define STATE(number, name, clip, ...) {number, #name, clip, #__VA_ARGS__},
const std::vector<Row> Pitchers{
#include "Script/Match/Action/States/Pitcher.inc"
};
#define STATE(number, name, clip, ...) {number, #name, clip, #__VA_ARGS__},
const std::vector<Row> Umpires{
#include "Script/Match/Action/States/Judge.inc"
};

std::vector<const Clip*> ClipsOf(const Row& row, bool isLeft) {
    const std::string clipName = ClipOfHand(row.clip, isLeft);
    if (const Clip* clip = Clips().Find(clipName)) return {clip};
    std::vector<const Clip*> list;  // a pitcher's by his form
    for (const char* form : {"_Overhand", "_Sidearm", "_Underhand"}) list.push_back(Clips().Find(clipName + form));
    return list;
}
float EndOf(const Clip& clip, const Row& row) {
    constexpr std::string_view Option = "END_EARLY(";
    const size_t at = row.options.find(Option);
    const float early = at == std::string::npos ? 0 : std::stof(row.options.substr(at + Option.size()));
    return static_cast<float>(clip.frames) * (1 - early);
}
// Left-handed, he throws to three o'clock as others throw to nine.
int ReleaseOf(const Row& row, bool isLeft) {
    std::string name = row.name;
    const size_t hourAt = isLeft ? std::min(name.find("_3h_"), name.find("_9h_")) : std::string::npos;
    if (hourAt != std::string::npos) name[hourAt + 1] = name[hourAt + 1] == '3' ? '9' : '3';
    const auto it = std::find_if(Fielders.begin(), Fielders.end(), [&](const Row& r) { return r.name == name; });
    return it == Fielders.end() ? 0 : FrameOf(ReleaseFrames, static_cast<eStateToDefender>(it->state));
}

}  // namespace

TEST(Clips, EveryStateHasItsClipForBothHands) {
    TestGame game;
    for (const auto* table : {&Fielders, &Catchers, &Batters, &Runners, &Pitchers, &Umpires}) {
        EXPECT_GT(table->size(), 10u);
        for (const Row& row : *table)
            for (bool isLeft : {true, false})
                for (const Clip* clip : ClipsOf(row, isLeft))
                    EXPECT_TRUE(clip) << row.name << ": " << ClipOfHand(row.clip, isLeft);
    }
}

TEST(Clips, NoCatchOrThrowIsCutShort) {
    TestGame game;
    for (const Row& row : Fielders) {
        const auto state = static_cast<eStateToDefender>(row.state);
        int holdTics = 0;
        for (const HoldRow& hold : HoldTypes)
            if (hold.state == state) holdTics = hold.end;
        for (bool isLeft : {true, false}) {
            const int needed = std::max({FrameOf(CatchFrames, state), ReleaseOf(row, isLeft), holdTics});
            for (const Clip* clip : ClipsOf(row, isLeft))
                if (clip) EXPECT_LT(static_cast<float>(needed), EndOf(*clip, row)) << clip->name;
        }
    }
}
