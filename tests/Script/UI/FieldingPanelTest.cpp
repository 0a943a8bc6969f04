// His fielders catch by themselves and throw where he touches.
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/UI/InGame/Fielding/KXUIDefenderControllerManager.h"
#include "Script/UI/InGame/Fielding/KXUIRunnerControllerManager.h"
#include "Script/UI/InGame/Fielding/KXUI_Defender.h"
#include "Script/UI/InGame/Fielding/KXUI_Runner.h"
#include "engine/ui/Sprite.h"
#include "tests/Script/UI/PlayedMatch.h"

namespace {
constexpr int Touched = 45;  // ticks after contact

// Plays on to the first ground ball to an infielder with nobody on base. Whether somebody is out on it. The first
// baseman doesn't count: he steps on the base himself.
std::optional<bool> IsOutOnGrounder(uint64_t seed, bool touches) {
    PlayedMatch match(seed);
    const KXGameState& state = *Single::GameState();
    const bool found = match.UntilTrue([&] {
        return match.Now() == eGameStep::HitsPlay && !Single::Engine()->IsAttackToUser() &&
               Single::GameStep()->m_iCallCnt == Touched && state.GetRunnerCount() == 1 && !state.IsFlyCatchMan() &&
               state.IsBoundCatchMan() && KXHardKXT::IsInFieldDefender(state.m_pBoundCatchInfo->m_eDefPos) &&
               state.m_pBoundCatchInfo->m_eDefPos != eDefensePosition::BASE1;
    });
    if (!found) return std::nullopt;
    const int outs = state.m_iOutCount;
    if (touches) Press(*match.Screen<KXUI_Defender>()->m_Controller->m_arrBaseBtn[1]);
    for (int i = 0; i < 600 && match.Now() == eGameStep::HitsPlay; ++i) match.Step();
    return state.m_iOutCount != outs;
}
}  // namespace

TEST(FieldingPanel, AGrounderIsOutWhenHeTouchesFirstBase) {
    int plays = 0, outs[2] = {};
    for (uint64_t seed = 1; seed <= 8; ++seed)
        for (const bool touches : {false, true})
            if (const auto out = IsOutOnGrounder(seed, touches)) {
                plays += touches;
                outs[touches] += *out;
            }
    EXPECT_GT(plays, 3);
    EXPECT_EQ(outs[false], 0);
    EXPECT_GT(outs[true] * 3, plays * 2);
}

TEST(FieldingPanel, HisRunnersGoWhereHeTouches) {
    PlayedMatch match;
    ASSERT_TRUE(match.UntilTrue([&] {
        KXBall* ball = Single::Engine()->GetCurrentBall();
        if (match.Now() == eGameStep::Pitching && ball->PitchInfo().m_iFrame == ball->GetSwingFream() + 2)
            match.Port().Swing(true);
        return match.Shows<KXUI_Runner>() && Single::GameStep()->m_iCallCnt == 30;
    }));
    const auto& runners = *match.Screen<KXUI_Runner>()->m_RunnerControllerManager;
    const auto Given = [&](const SceneObject& button, eCtrlOrder order) {
        Press(*button.Get<Sprite>());
        match.Steps(2);
        return match.Port().Notes().back().eOrder == order;
    };
    EXPECT_TRUE(Given(*runners.m_arrBase[2], eCtrlOrder::Advance));
    EXPECT_TRUE(Given(*runners.m_arrTurn[1], eCtrlOrder::Turn));
}
