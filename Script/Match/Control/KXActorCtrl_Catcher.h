#pragma once
// The catcher's controller: his signs, his catches, and his throws back to the pitcher.
#include "Script/Match/Control/KXActorCtrl.h"

class KXActionCatcher;

class KXActorCtrl_Catcher : public KXActorCtrl {
public:
    using KXActorCtrl::KXActorCtrl;
    void ToggleCameraViewMode(const KXActorCtrlArgs&);  // from behind the batter he would be in the way
    void ToggleOn(const KXActorCtrlArgs&);
    void ToggleOff(const KXActorCtrlArgs&);
    void EnterToNewHitter(const KXActorCtrlArgs&);
    void Sign(const KXActorCtrlArgs&);
    void ReadyToCatch(const KXActorCtrlArgs&);
    void EndReadyToCatch(const KXActorCtrlArgs&);
    void CatchPitchBallIdle(const KXActorCtrlArgs&);
    void StartCatch(const KXActorCtrlArgs&);
    void Good(const KXActorCtrlArgs&);
    void StrikeOutChange(const KXActorCtrlArgs&);
    void CatchPitchBall(const KXActorCtrlArgs&);
    void ThrowToPitchingBall(const KXActorCtrlArgs&);
    void DefenseIdle(const KXActorCtrlArgs&);
    void SadCatchPitchBall(const KXActorCtrlArgs&);
    void IntentionFourBallReady(const KXActorCtrlArgs&);
    void IntentionFourBallCatch(const KXActorCtrlArgs&);
    void PlayerChangeIdle(const KXActorCtrlArgs&);

    void OnActionEventToEndThrowPitchingBall();
    void OnBallEventToThrowPitchingBall();
    void OnActionEventToReadyIntentionFourBall();

protected:
    bool Run(int commandID, const KXActorCtrlArgs& args) override;
    static KXActionCatcher* Catcher();
};
