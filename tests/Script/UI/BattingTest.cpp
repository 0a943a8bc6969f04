// Half innings at bat through touches alone: ready, a swing as the ring closes, a bunt, a steal.
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameState.h"
#include "Script/Match/Engine/KXUIStrikeZone.h"
#include "Script/UI/InGame/KXUIHitterButtons.h"
#include "Script/UI/InGame/KXUIHitterControllerManager.h"
#include "Script/UI/InGame/KXUIRunnerHead.h"
#include "Script/UI/InGame/KXUI_Skip.h"
#include "Script/UI/InGame/UIStealManager.h"
#include "Script/UI/Widgets/UIJoystick.h"
#include "engine/ui/Button.h"
#include "tests/Script/UI/PlayedMatch.h"

namespace {

struct Batting : PlayedMatch {
    Batting() : PlayedMatch(2) {}
    int iSwings = 0, iMet = 0, iBunts = 0, iSteals = 0, iReady = 0, iHalves = 0;
    bool bSwung = false, bMayBunt = false;
    eGameStep eBefore = eGameStep::None;

    static bool Touch(const Component* pControl) {
        if (!pControl || !pControl->Object().ActiveInTree()) return false;
        Press(*pControl);
        return true;
    }
    // One tick of a player with one thumb.
    void Play() {
        const eGameStep eNow = Now();
        if (eNow != eBefore) Note(eNow);
        eBefore = eNow;
        const auto& screen = *Screen<KXUIHitterControllerManager>();
        const bool bShown = Shows<KXUIHitterControllerManager>();
        if (Shows<KXUI_Skip>()) {
            Touch(Screen<KXUI_Skip>()->m_pSkip);
        } else if (bShown && Port().IsOpen(eCtrlOrder::Ready)) {
            if (bMayBunt && iBunts == 0 && Touch(screen.m_pButtons->m_pBunt)) {
                Steps(2);
                EXPECT_TRUE(Single::GameState()->m_bDetailBunt);
                EXPECT_FALSE(screen.m_pButtons->m_pNormalSwing->Object().ActiveInTree());
                ++iBunts;
            }
            iReady += Touch(screen.m_pButtons->m_pNormalReady);
        } else if (bShown && iSteals == 0 && Port().IsOpen(eCtrlOrder::Steal)) {
            TrySteal(*screen.m_pStealManager);
        } else if (bShown && !bSwung && !Single::GameState()->m_bDetailBunt) {
            const auto fRing = Single::StrikeZone()->GetHitGuide(0);
            constexpr float Closed = 1.3f;
            if (fRing && *fRing < Closed && !Single::StrikeZone()->IsBallToSee()) {
                bSwung = Touch(screen.m_pButtons->m_pNormalSwing);
                iSwings += bSwung;
            }
        }
        Step();
    }
    void Note(eGameStep eNow) {
        using enum eGameStep;
        if (eNow == SelectBallType) bSwung = false;
        const bool bMet = eNow == HitsPlay || eNow == FoulPlay || (eNow >= HomeRunNormal && eNow <= HomeRunNodoubt3);
        if (bSwung && bMet) ++iMet;
    }
    void TrySteal(const UIStealManager& buttons) {
        const eEnterOrder eRunner = UIStealManager::GetRunnerToBase(eBASE::BASE_1);
        if (eRunner == eEnterOrder::NONE || !Touch(buttons.m_arrClickBase[0]->Get<Button>())) return;
        Steps(2);
        EXPECT_EQ(buttons.m_arrRunnerBase[0]->m_eRunnerID, eRunner);
        const KXActionHitter* pRunner = Single::Engine()->GetActionToAttacker(eRunner);
        if (!pRunner || !pRunner->IsStealBase()) return;  // the pitch was faster
        EXPECT_TRUE(buttons.m_arrBaseSteal[0]->ActiveInTree());
        ++iSteals;
    }
};

}  // namespace

TEST(Batting, HalfAnInningByTouchAlone) {
    Batting match;
    const auto done = [&] { return match.iHalves > 0 && match.iSteals > 0 && match.iBunts > 0; };
    for (int i = 0; i < 40000 && !done() && match.Now() != eGameStep::EndGame; ++i) {
        match.bMayBunt = match.iReady >= 2;
        if (Single::Engine()->IsAttackToUser()) {
            match.Play();
            match.iHalves += !Single::Engine()->IsAttackToUser();
        } else {
            match.UntilTrue([] { return false; }, 1);  // the other half plays itself
        }
    }
    EXPECT_GE(match.iReady, 3);
    EXPECT_GE(match.iBunts, 1);
    EXPECT_GE(match.iSteals, 1);
    EXPECT_GE(match.iSwings, 4);
    EXPECT_GE(match.iMet * 2, match.iSwings)
        << "who swings as the ring closes meets the ball: " << match.iMet << " of " << match.iSwings;
}

TEST(Batting, AimingIsAStickAwayAndOneTouchBack) {
    PlayedMatch match;
    ASSERT_TRUE(match.Until(eGameStep::SelectBallType));
    match.Steps(10);
    const auto& screen = *match.Screen<KXUIHitterControllerManager>();
    const auto Bat = [] { return Single::StrikeZone()->GetPosition(eZoneObject::Bat_Normal); };
    const Vec3 vBefore = Bat();
    Drag(*screen.m_pJoystick, {40, 0});
    match.Steps(3);
    EXPECT_TRUE(screen.m_goAimSelect->ActiveSelf());
    EXPECT_GT(Bat().x, vBefore.x + 0.05f);
    Press(*screen.m_goAimSelect->Parent()->Get<Button>());
    match.Steps(3);
    EXPECT_FALSE(screen.m_goAimSelect->ActiveSelf());
}

// One mark a pitch of this batter, and none of the one before.
TEST(Batting, TheZoneRemembersThePitchesOfThisBatter) {
    PlayedMatch match;
    ASSERT_TRUE(match.UntilTrue([] {
        return Single::GameState()->m_iPitchCntPerOneHitter == 3 && PlayedMatch::Now() == eGameStep::SelectBallType;
    }));
    const KXUIStrikeZone& zone = *Single::StrikeZone();
    EXPECT_EQ(zone.GetMarkCount(), 3);
    EXPECT_EQ(zone.GetPastBallMark(zone.m_iPastBallMarkIdx)->iPitchCnt, 3);
    EXPECT_EQ(zone.GetPastBallMark(1)->fAlpha, 0.5f);
    ASSERT_TRUE(match.UntilTrue([] {
        return Single::GameState()->m_iPitchCntPerOneHitter == 0 && PlayedMatch::Now() == eGameStep::EnterReady;
    }));
    EXPECT_EQ(zone.GetMarkCount(), 0);
}
