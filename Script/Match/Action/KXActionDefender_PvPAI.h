#pragma once
// The fielder of the client that replays what the other one decides: he runs by himself, but at each decision he waits
// for the other client's. Every position builds on him; without another client he is a plain fielder.
#include "Script/Match/Action/KXActionDefender_PvPMN.h"

class KXActionDefender_PvPAI : public KXActionDefender_PvPMN {
public:
    using KXActionDefender_PvPMN::SetAnimToCatchedAction;

    void ForgetCatchMotion();                         // before each play
    void HearCatchMotion(eStateToDefender reported);  // the one that the other client has chosen
    void SetPvPThrow();                               // his throw has arrived: if the match waits for it, it goes on

    bool NowDecision() override { return !Replays(); }
    bool SetAnimToCatchedAction(Decision catchedAction, CatchedActionFlags flags) override;
    ePvPJudgeDecision OutDecision(Decision& catchedAction) override;
    ThrowStart SetAnimThrow(eStateToDefender throwMotion, Vec3 throwPos, eBASE throwBase, eThrowAim aim,
                            eDefensePosition receiverPosition) override;
    PacketData::pd_JudgeDecision SetActionDataToTargetRunStop() override;
    ePvPJudgeDecision TaggingDecision() override;
    void JudgeDecisionOfCatchBall(KXBall* ball, Vec3 actorPos, bool isOut, bool byStateBefore) override;

protected:
    bool CheckAIToCatchBall() override;
    void BlameForFumble() override;
    bool IsNotThrow(const Decision& catchedAction, bool passesIdle) override;

private:
    bool Replays() const { return m_eDefenderCtrlMode == eActionCtrlMode::PvPAI; }
    ThrowStart SetPvPThrowSync();  // not started when no throw of his is kept

    std::optional<eStateToDefender> m_eReportedMotion;
    bool m_bAwaitsBlame = false;  // he has fumbled, and no motion was reported yet
};
