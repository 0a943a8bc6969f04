#pragma once
// The catcher: signs, follows the pitch with the glove, catches it and has it called, blocks what goes wide, throws
// runners out and the ball back to the pitcher.
#include "Script/Match/Action/KXActionBaseman.h"
#include "Script/Match/Action/States/eStateToCatcher.h"

class KXActionPitcher;

class KXActionCatcher : public KXActionBaseman {
public:
    KXActionCatcher() : KXActionBaseman(eBASE::BASE_HOME) {}

    struct CatchInfo {  // the last pitch caught
        eAttachState m_eAttachState = eAttachState::None;
        eDecisionToPitchBall m_eDecision = eDecisionToPitchBall::None;
        Vec3 m_vCatchPos;
        bool m_bErrorCatch = false;  // he will block a pitch that gets away

        void InitCatchInfo() {
            m_eAttachState = eAttachState::None;
            m_eDecision = eDecisionToPitchBall::None;
            m_vCatchPos = {};
        }
    };

    // ---- states
    void SetActionTableToOverride() override;
    using KXActionDefender::ChangeToState;
    void ChangeToState(eStateToCatcher eState, float fFadeValue);
    using KXActionDefender::IsState;
    bool IsState(eStateToCatcher eState) const { return m_iStateID == static_cast<int>(eState); }
    bool IsStateToCatchReady() const;
    bool IsStateToSad() const;
    bool IsStateToError() const;
    bool OnFixedCommonToCatcher(int iStateID);

    // ---- plays
    void SetStealPlay() override;
    void SetCheckPlay() override;
    void SetPitchErrorPlay() override;
    void SetHitsDefendding() override;
    void SetHitsDefendding_AIPvP() override;
    void OnlyCalcCatchInfo(const HitInfo* pHitInfo) override;
    void FixedUpdateToRunOfWithBall() override;
    void OnFixedUpdateToIdleOfWithOutBall(int iStateID) override;
    void SetAnimCatchToPitchErrorBall();
    void SetAnimThrowToPitcher();
    void SetActionToThrowingOfPitcher(Vec3 vStartPos);
    void SetAnimIntentionFourBall(Callback<> pEventToReady);
    void SetAnimIntentionFourBallCatchBall();
    eDirection GetHitterDirection() const;
    void SetPositionToDefault();
    KXActionPitcher* ActionPitcher() const;

    // ---- the pitch
    void SetAnimEnterHitter();
    void SetAnimSignIdleReady(float fFadeValue);
    void SetAnimSignIdle(float fFadeValue);
    void SetAnimPitchBallCatchReady();
    void StopReadyCatch() { m_bReadyToCatch = false; }
    void SetAnimPitchBallCatchStart() {}
    void SetAnimPitchBallCatchIdle();
    void SetAnimToCatchOfPitchBall();
    void SetAnimGood();
    void SetAnimKKK();  // the strike-out has ended the inning
    void SetAnimSadCatchPitchBall(float fFadeValue = 0.2f);
    void GetAnimIdleToPlayerChange();
    void CheckErrorCatch();
    using KXActionDefender::SetCatchBall;
    void SetCatchBall();
    const std::vector<MotionInfo>& GetCatchMotionListToInStrikeZone(Vec3 vPos, bool bIsMove);  // refilled by every call
    eStateToCatcher GetCatchMotionToInStrikeZone(Vec3 vPos, bool bIsMove) const;
    eStateToCatcher GetCatchMotionToPitchingBallPos(Vec3 vPos, bool bIsMove) const;
    void SetAnimPitchBallIdle(Vec3 vPos, bool bBlend);

    // ---- handlers of his states
    void OnFrameUpdateToCatchReady(int iStateID, int iFrame);
    void OnFrameUpdateToCatchReady_Ondine(int iStateID, int iFrame);
    void OnEnterToCatchReady_Ilse(int iStateID, int iFrame);
    void OnFrameUpdateToCatchReady_Ilse(int iStateID, int iFrame);
    void OnFrameUpdateToCatchReady_Perrin(int iStateID, int iFrame);
    void OnAnimEnterToReady_Greer(int iStateID, int iFrame);
    void OnFrameUpdateToReady_Greer(int iStateID, int iFrame);
    void OnFrameAnimEndReady(int iStateID, int iFrame);
    void OnFrameUpdateToPitchBallCatching(int iStateID, int iFrame);
    void OnFrameUpdateToCatchBallGood(int iStateID, int iFrame);
    void OnEndAnimToSadStand(int iStateID, int iFrame);
    void OnEndAnimToWildPitch(int iStateID, int iFrame);
    void OnFrameUpdateToThrowPitcher(int iStateID, int iFrame);
    void OnEndAnimToThrowPitcher(int iStateID, int iFrame);
    void OnEndAnimToIBBStand(int iStateID, int iFrame);
    void OnFrameUpdateToIBBMove(int iStateID, int iFrame);
    void OnEndAnimToIBBMove(int iStateID, int iFrame);
    void OnEndAnimToIBBCatch(int iStateID, int iFrame);
    void OnFrameUpdateToAcrobaticsPlateTagStand(int iStateID, int iFrame);
    void OnEndAnimToAcrobaticsPlateTagStand(int iStateID, int iFrame);

    Callback<> m_pEventToIBBReady;          // called once he stands beside the plate
    KXEvent<> EventToEndThrowPitchingBall;  // he has thrown the ball back to the pitcher
    CatchInfo m_pCatchInfo;
    bool m_bReadyToCatch = false;
    bool m_bHitterChanged = false;
    std::vector<MotionInfo> motionList;

private:
    void ShowControlOfPitcher();
    void SuggestSpot();
    void SignPitch();
    void TellReady();
    void ToBatterSide(eStateToCatcher eLeft, eStateToCatcher eRight);
    void Cheer(eStateToCatcher eAlone);  // together with a pitcher who is his friend

public:
    // Not called by the game itself.
    void PlayAction() override { ChangeToState(eStateToCatcher::SignIdle, 0); }
    eStateToCatcher GetStateToCatcher() const { return static_cast<eStateToCatcher>(m_iStateID); }
    bool IsStateToIBBIdle() const;
};
