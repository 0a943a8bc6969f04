// Clips lead play: a fielder whose clip is missing, or over before he catches or throws, would keep the match waiting.
#include "tests/Test.h"

#include "Script/Match/Action/States/CatchFrames.h"
#include "Script/Match/Action/States/HoldFrames.h"
#include "Script/Match/Action/States/ReleaseFrames.h"
#include "Script/Match/Action/States/StateRow.h"
#include "engine/anim/Clip.h"

namespace {

struct Row {
    int iState;
    std::string strName, strClip, strOptions;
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

std::vector<const Clip*> ClipsOf(const Row& row, bool bLeft) {
    const std::string strClip = ClipOfHand(row.strClip, bLeft);
    if (const Clip* pClip = Clips().Find(strClip)) return {pClip};
    std::vector<const Clip*> list;  // a pitcher's by his form
    for (const char* strForm : {"_Overhand", "_Sidearm", "_Underhand"}) list.push_back(Clips().Find(strClip + strForm));
    return list;
}
float EndOf(const Clip& clip, const Row& row) {
    constexpr std::string_view Option = "END_EARLY(";
    const size_t iAt = row.strOptions.find(Option);
    const float fEarly = iAt == std::string::npos ? 0 : std::stof(row.strOptions.substr(iAt + Option.size()));
    return static_cast<float>(clip.frames) * (1 - fEarly);
}
// Left-handed, he throws to three o'clock as others throw to nine.
int ReleaseOf(const Row& row, bool bLeft) {
    std::string strName = row.strName;
    const size_t iClock = bLeft ? std::min(strName.find("_3h_"), strName.find("_9h_")) : std::string::npos;
    if (iClock != std::string::npos) strName[iClock + 1] = strName[iClock + 1] == '3' ? '9' : '3';
    const auto it = std::find_if(Fielders.begin(), Fielders.end(), [&](const Row& r) { return r.strName == strName; });
    return it == Fielders.end() ? 0 : FrameOf(ReleaseFrames, static_cast<eStateToDefender>(it->iState));
}

}  // namespace

TEST(Clips, EveryStateHasItsClipForBothHands) {
    TestGame game;
    for (const auto* pTable : {&Fielders, &Catchers, &Batters, &Runners, &Pitchers, &Umpires}) {
        EXPECT_GT(pTable->size(), 10u);
        for (const Row& row : *pTable)
            for (bool bLeft : {true, false})
                for (const Clip* pClip : ClipsOf(row, bLeft))
                    EXPECT_TRUE(pClip) << row.strName << ": " << ClipOfHand(row.strClip, bLeft);
    }
}

TEST(Clips, NoCatchOrThrowIsCutShort) {
    TestGame game;
    for (const Row& row : Fielders) {
        const auto eState = static_cast<eStateToDefender>(row.iState);
        int iHold = 0;
        for (const HoldRow& hold : HoldTypes)
            if (hold.state == eState) iHold = hold.end;
        for (bool bLeft : {true, false}) {
            const int iNeeded = std::max({FrameOf(CatchFrames, eState), ReleaseOf(row, bLeft), iHold});
            for (const Clip* pClip : ClipsOf(row, bLeft))
                if (pClip) EXPECT_LT(static_cast<float>(iNeeded), EndOf(*pClip, row)) << pClip->name;
        }
    }
}
