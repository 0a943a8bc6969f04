#pragma once
// The fielder of the client that decides in a match over the relay: he tells the other client what he does. In any
// other match he is a plain fielder.
#include "Script/Match/Action/KXActionDefender.h"

class KXActionDefender_PvPMN : public KXActionDefender {
public:
    using KXActionDefender::ChangeCatcher;
    using KXActionDefender::SetAnimToCatchedAction;

    Vec3 SetTargetPos(Vec3 pos) override;
    bool SetAnimToCatchedAction(Decision catchedAction, CatchedActionFlags flags) override;
    ThrowStart SetAnimThrow(eStateToDefender throwMotion, Vec3 throwPos, eBASE throwBase, eThrowAim aim,
                            eDefensePosition receiverPosition) override;
    PacketData::pd_JudgeDecision SetActionDataToTargetRunStop() override;
    void RuleTagOut(eEnterOrder runnerID, eBASE base) override;
    ePvPJudgeDecision TaggingDecision() override;
    void JudgeDecisionOfCatchBall(KXBall* ball, Vec3 actorPos, bool isOut, bool byStateBefore) override;

protected:
    void OnRunAimEnded() override;
    void OnCatchMotionChosen(eStateToDefender motion) override;
    bool CheckAIToCatchBall() override;
    eDefensePosition ChangeCatcher(bool startsThrow, bool always, int changeCatcher) override;

private:
    bool Sends() const { return m_eDefenderCtrlMode == eActionCtrlMode::PvPMN; }
    void SendCall(ePvPJudgeDecision call, eEnterOrder runnerID, eBASE base);
};
