#pragma once
// The fielder of the client that decides in a match over the relay: he tells the other client what he does. In any
// other match he is a plain fielder.
#include "Script/Match/Action/KXActionDefender.h"

class KXActionDefender_PvPMN : public KXActionDefender {
public:
    using KXActionDefender::ChangeCatcher;
    using KXActionDefender::SetAnimToCatchedAction;

    Vec3 SetTargetPos(Vec3 vPos) override;
    bool SetAnimToCatchedAction(Decision catchedAction, CatchedActionFlags flags) override;
    ThrowStart SetAnimThrow(eStateToDefender eThrowMotion, Vec3 vThrowPos, eBASE eThrowBase, eThrowAim eAim,
                            eDefensePosition eCatcher) override;
    PacketData::pd_JudgeDecision SetActionDataToTargetRunStop() override;
    void RuleTagOut(eEnterOrder eRunner, eBASE eBase) override;
    ePvPJudgeDecision TaggingDecision() override;
    void JudgeDecisionOfCatchBall(KXBall* pBall, Vec3 vActorPos, bool bOut, bool bBeforeBallState) override;

protected:
    void OnRunAimEnded() override;
    void OnCatchMotionChosen(eStateToDefender motion) override;
    bool CheckAIToCatchBall() override;
    eDefensePosition ChangeCatcher(bool bStartThrow, bool bPass, int iChangeCatcher) override;

private:
    bool Sends() const { return m_eDefenderCtrlMode == eActionCtrlMode::PvPMN; }
    void SendCall(ePvPJudgeDecision call, eEnterOrder runner, eBASE base);
};
