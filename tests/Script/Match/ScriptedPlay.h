#pragma once
// A match that is stopped before its first pitch, and whose next hit a test can order.
#include "Script/App/MatchRun.h"
#include "Script/Framework/EncryptedPlayerPrefs.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Control/KXCoach.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "tests/Test.h"

struct ScriptedPlay : TestGame {
    explicit ScriptedPlay(eGameStep stop = eGameStep::SelectBallType, const MatchOrder& order = {1, 9})
        : TestGame(order.iSeed) {
        StartMatch(order);
        Until(stop);
        state = Single::GameState();
        ball = Single::Engine()->GetCurrentBall();
    }
    bool Until(eGameStep stop) {
        for (int i = 0; i < 5000; ++i) {
            if (Single::GameStep()->IsCurrentStep(stop)) return true;
            Single::ActorCtrl()->Port().Ready();
            Step();
        }
        return false;
    }
    // Plays on until the batter meets a pitch, which then flies so: metres a second, degrees upwards and to the right.
    void Hit(float power, float launchAngle, float yaw) {
        KXHardKXT& switches = *KXHardKXT::Instance();
        switches.m_bStoreHits = switches.m_bAiSwing = switches.m_bAutoSwing = switches.m_bPitchToCenterPos = true;
        const Vec3 v = Quat::Euler(-launchAngle, yaw, 0) * Axis::Forward;
        for (int i = 0; i < 5000 && !Single::Judge()->m_bIsHit; ++i) {
            EncryptedPlayerPrefs::SetString(KXCoach::KeyOfHitData(),
                                            Format("Load/{0}/{1}/{2}/{3}", v.x, v.y, v.z, power));
            state->m_iStrikeCount = state->m_iBallCount = 0;
            Single::ActorCtrl()->Port().Ready();
            Step();
        }
    }

    KXGameState* state = nullptr;
    KXBall* ball = nullptr;
};
