#pragma once
// The pitcher's controller, from the choice of a pitch to its release. Derived classes say who chooses.
#include "Script/Framework/Enums/Pitch.h"
#include "Script/Match/Control/KXActorCtrl.h"

class KXActionPitcher;

class KXActorCtrl_Pitcher : public KXActorCtrl {
public:
    using KXActorCtrl::KXActorCtrl;

    // ---- commands
    void None(const KXActorCtrlArgs&) {}
    void EnterToNewHitter(const KXActorCtrlArgs&);
    void Stretch(const KXActorCtrlArgs&);
    virtual void ReadyToPosition(const KXActorCtrlArgs&) = 0;
    virtual void ReadyToPitch(const KXActorCtrlArgs&) = 0;
    virtual void SelectBallType(const KXActorCtrlArgs&) = 0;
    virtual void StartPitchPoint(const KXActorCtrlArgs&) {}
    virtual void SelectBallGauge(const KXActorCtrlArgs&) {}
    virtual void StartPitch(const KXActorCtrlArgs&) = 0;
    void ReleasePitch(const KXActorCtrlArgs&);
    void Stand(const KXActorCtrlArgs&);
    void CombackToMound(const KXActorCtrlArgs&);
    void Sad(const KXActorCtrlArgs&);
    virtual void StartCheckBase(const KXActorCtrlArgs&) {}
    virtual void EndCheckBase(const KXActorCtrlArgs&) {}
    void StopCheckBase(const KXActorCtrlArgs&);
    virtual void SpecificCheckToBase(const KXActorCtrlArgs&);
    void CheckToBase(const KXActorCtrlArgs&);
    void CheckPlayOnePlayer(const KXActorCtrlArgs&);
    void SignNo(const KXActorCtrlArgs&);
    void SignYes(const KXActorCtrlArgs&);
    void LookCheck(const KXActorCtrlArgs&);
    void StrikeOut(const KXActorCtrlArgs&);
    void StrikeOutChange(const KXActorCtrlArgs&);
    void RecordToPitcher(const KXActorCtrlArgs&);
    void ChangePitcher(const KXActorCtrlArgs&);
    virtual void CheckAIToChangePitcher(const KXActorCtrlArgs&) {}
    virtual void SimulToInitPitchInfo(const KXActorCtrlArgs&) {}
    void FaceExpresToNormal(const KXActorCtrlArgs&);
    void FaceExpresToSurpris(const KXActorCtrlArgs&);
    void ToggleOn(const KXActorCtrlArgs&);
    void ToggleOff(const KXActorCtrlArgs&);
    void EnableHUD(const KXActorCtrlArgs&);
    void DisableHUD(const KXActorCtrlArgs&);
    void MoveToDugout(const KXActorCtrlArgs&);
    void IntentionFourBall(const KXActorCtrlArgs&);
    void SkillInfoReset(const KXActorCtrlArgs&);
    void PitcherSkill(const KXActorCtrlArgs&);

    void OnActionEventToMound();

protected:
    bool Run(int commandID, const KXActorCtrlArgs& args) override;
    static KXActionPitcher* Pitcher();
    void SetReadyOnMound();  // aim in the middle, nothing chosen yet, in his place
    void SetAttachNewBall();
    void SetPitchType(ePitchType type);  // and tells the step that it is chosen
    bool SetBaseToCheck(eBASE checkBase);
    void SetErrorPitching();  // the coming pitch goes astray
    static eBallPower GetSkillBall();
};
