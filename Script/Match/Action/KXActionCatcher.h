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
    void ChangeToState(eStateToCatcher state, float fadeValue);
    using KXActionDefender::IsState;
    bool IsState(eStateToCatcher state) const { return m_iStateID == static_cast<int>(state); }
    bool IsStateToCatchReady() const;
    bool IsStateToSad() const;
    bool IsStateToError() const;
    bool OnFixedCommonToCatcher(int stateID);

    // ---- plays
    void SetStealPlay() override;
    void SetCheckPlay() override;
    void SetPitchErrorPlay() override;
    void SetHitsDefendding() override;
    void SetHitsDefendding_AIPvP() override;
    void OnlyCalcCatchInfo(const HitInfo* hitInfo) override;
    void FixedUpdateToRunOfWithBall() override;
    void OnFixedUpdateToIdleOfWithOutBall(int stateID) override;
    void SetAnimCatchToPitchErrorBall();
    void SetAnimThrowToPitcher();
    void SetActionToThrowingOfPitcher(Vec3 startPos);
    void SetAnimIntentionFourBall(Callback<> onReady);
    void SetAnimIntentionFourBallCatchBall();
    eDirection GetHitterDirection() const;
    void SetPositionToDefault();
    KXActionPitcher* ActionPitcher() const;

    // ---- the pitch
    void SetAnimEnterHitter();
    void SetAnimSignIdleReady(float fadeValue);
    void SetAnimSignIdle(float fadeValue);
    void SetAnimPitchBallCatchReady();
    void StopReadyCatch() { m_bReadyToCatch = false; }
    void SetAnimPitchBallCatchStart() {}
    void SetAnimPitchBallCatchIdle();
    void SetAnimToCatchOfPitchBall();
    void SetAnimGood();
    void SetAnimKKK();  // the strike-out has ended the inning
    void SetAnimSadCatchPitchBall(float fadeValue = 0.2f);
    void GetAnimIdleToPlayerChange();
    void CheckErrorCatch();
    using KXActionDefender::SetCatchBall;
    void SetCatchBall();
    const std::vector<MotionInfo>& GetCatchMotionListToInStrikeZone(Vec3 pos, bool isMoving);  // refilled by every call
    eStateToCatcher GetCatchMotionToInStrikeZone(Vec3 pos, bool isMoving) const;
    eStateToCatcher GetCatchMotionToPitchingBallPos(Vec3 pos, bool isMoving) const;
    void SetAnimPitchBallIdle(Vec3 pos, bool blends);

    // ---- handlers of his states
    void OnFrameUpdateToCatchReady(int stateID, int frame);
    void OnFrameUpdateToCatchReady_Ondine(int stateID, int frame);
    void OnEnterToCatchReady_Ilse(int stateID, int frame);
    void OnFrameUpdateToCatchReady_Ilse(int stateID, int frame);
    void OnFrameUpdateToCatchReady_Perrin(int stateID, int frame);
    void OnAnimEnterToReady_Greer(int stateID, int frame);
    void OnFrameUpdateToReady_Greer(int stateID, int frame);
    void OnFrameAnimEndReady(int stateID, int frame);
    void OnFrameUpdateToPitchBallCatching(int stateID, int frame);
    void OnFrameUpdateToCatchBallGood(int stateID, int frame);
    void OnEndAnimToSadStand(int stateID, int frame);
    void OnEndAnimToWildPitch(int stateID, int frame);
    void OnFrameUpdateToThrowPitcher(int stateID, int frame);
    void OnEndAnimToThrowPitcher(int stateID, int frame);
    void OnEndAnimToIBBStand(int stateID, int frame);
    void OnFrameUpdateToIBBMove(int stateID, int frame);
    void OnEndAnimToIBBMove(int stateID, int frame);
    void OnEndAnimToIBBCatch(int stateID, int frame);
    void OnFrameUpdateToAcrobaticsPlateTagStand(int stateID, int frame);
    void OnEndAnimToAcrobaticsPlateTagStand(int stateID, int frame);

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
    void ToBatterSide(eStateToCatcher left, eStateToCatcher right);
    void Cheer(eStateToCatcher usualState);  // with a pitcher who is his friend, in a way of their own

public:
    // Not called by the game itself.
    void PlayAction() override { ChangeToState(eStateToCatcher::SignIdle, 0); }
    eStateToCatcher GetStateToCatcher() const { return static_cast<eStateToCatcher>(m_iStateID); }
    bool IsStateToIBBIdle() const;
};
