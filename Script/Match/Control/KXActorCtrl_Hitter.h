#pragma once
// The batter's controller. It hooks itself to every pitched ball, so that he swings, bunts or is hit at fixed frames of
// it.
#include "Script/Match/Control/KXActorCtrl.h"

class KXActionHitter;
class KXBall;

class KXActorCtrl_Hitter : public KXActorCtrl {
public:
    explicit KXActorCtrl_Hitter(eCtrlMode mode);
    void FinalController() override;

    // ---- commands
    void EnterToAttacker(const KXActorCtrlArgs&) {}
    void RecordToNowHitter(const KXActorCtrlArgs&);
    void EnterToNewHitter(const KXActorCtrlArgs&);
    void EnterToTutorialNewHitter(const KXActorCtrlArgs&);
    void ChallengeModeEnterToHitter(const KXActorCtrlArgs&);
    void BeforeInitBattingValue(const KXActorCtrlArgs&);
    void InitBattingValue(const KXActorCtrlArgs&);
    virtual void ReadyHitter(const KXActorCtrlArgs&) = 0;
    void IdleHitter(const KXActorCtrlArgs&) { SetActionToIdle(); }
    void PitcherPitchingStart(const KXActorCtrlArgs&);
    virtual void HitTiming(const KXActorCtrlArgs&) = 0;
    virtual void CheckFakeBunt(const KXActorCtrlArgs&) {}
    virtual void CheckBuntAI(const KXActorCtrlArgs&) {}
    void BuntCancle(const KXActorCtrlArgs&);
    virtual void ReadyBatting(const KXActorCtrlArgs&) = 0;
    void NoSwing(const KXActorCtrlArgs&);
    virtual void EndBatting(const KXActorCtrlArgs&) {}
    void DeadBall(const KXActorCtrlArgs&) {}
    void SideHitArea(const KXActorCtrlArgs&);
    void MoveToDogout(const KXActorCtrlArgs&);
    void StrikeOut(const KXActorCtrlArgs&);
    void FourBall(const KXActorCtrlArgs&);
    void ChangeHitter(const KXActorCtrlArgs&);
    virtual void CheckAIToChangeHitter(const KXActorCtrlArgs&) {}
    void FaceExpresToSmile(const KXActorCtrlArgs&);
    void EnableHUD(const KXActorCtrlArgs&);
    void DisableHUD(const KXActorCtrlArgs&);
    virtual void ShowBallMark(const KXActorCtrlArgs&) {}
    void DisableBat(const KXActorCtrlArgs&);
    void ResetBatUIPosition(const KXActorCtrlArgs&);

    // ---- the pitched ball
    void Hook(KXBall* ball);  // also for a ball that was made before this controller
    void OnBallEventToCreate(KXBall* ball);
    void OnBallEventToDel(KXBall* ball);
    void OnBallEventToSwingStart();
    void OnBallEventAutoSwing();
    void OnBallEventToBuntting();
    void OnBallEventToDeadBall();

protected:
    bool Run(int commandID, const KXActorCtrlArgs& args) override;
    virtual void SetActionToBunt() = 0;
    virtual void SetActionToSwing(bool isAISwing, float tickPart) = 0;  // the part as in SwingInfo

    static KXActionHitter* Hitter();
    void CreateHitter();
    void InitHitterAction();
    void SetActionToEnter();
    void InitGameStateToEnterHitter();
    void WriteRecordToEnterHitter();
    void SetPositionToDefault();
    void SetActionToIdle();
    void SetActionToReadySwing();
    static void WithdrawBunt();
    static void PutFieldersIntoShift();
    void InitReadyToJudge();
    void SetHitTiming(bool isSimulated);

private:
    void Unhook(KXBall* ball);
};
