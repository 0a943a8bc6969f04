#pragma once
#include "Script/UI/Money/MoneyController.h"

// Flies pass points as balls from the middle of the screen to the target. The actions are those of StartEffect.
inline MoneyController* FlyScoreBalls(int count, SceneObject& target, float pointsEach,
                                      MoneyController::EndAction onEnd, MoneyController::PieceAction onBall) {
    SO_MoveEffectByCount flock;
    flock.m_szSpriteName = "icon_ball";
    flock.m_iCrateCount = count;
    flock.m_fRotateTime = 0;
    MoneyController* balls = KXUIManager::Instance()->OpenUI<ScoreBallEffectController>();
    balls->StartEffect(flock, target, pointsEach, std::move(onEnd), std::move(onBall));
    return balls;
}
