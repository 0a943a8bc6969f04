#pragma once
// The records of a ball: its motion, who holds it, its throw, and its flight foreseen tick by tick.
#include "Script/Framework/MatchEnums.h"
#include "Script/Match/Action/HitterRecords.h"
#include "Script/Match/Engine/KXTransform.h"

class KXActor;

struct BasicBallInfo {
    KXTransform m_tTransform;
    float m_fMass = 1.2f, m_fHitFlyMass = 1.6f;  // factors of the force: throws; everything that was hit
    float m_fCollisionRadius = 0.1f;
    float m_fSpeed = 0;
    Vec3 m_vDirection = Axis::Up;
    bool m_bIsActive = false;

    Vec3 Position() const { return m_tTransform.m_vPos; }
    Vec3 BeforePosition() const { return m_tTransform.m_vBeforePos; }
    Quat Rotate() const { return m_tTransform.m_qRot; }
    void SetPosition(Vec3 pos) {
        m_tTransform.m_vBeforePos = m_tTransform.m_vPos;
        m_tTransform.m_vPos = pos;
    }
    void SetRotate(Quat rot) { m_tTransform.m_qRot = rot; }
    void Initialize();
    void CopyTo(const BasicBallInfo& source);  // from the source into this one, as all of these

    // Not called by the game itself.
    void SetPositionToNotSetBefore(Vec3 pos) { m_tTransform.m_vPos = pos; }
    void SetBeforePosition() { m_tTransform.m_vBeforePos = m_tTransform.m_vPos; }
    void SetBeforePosition(Vec3 pos) { m_tTransform.m_vBeforePos = pos; }
};

struct StateBallInfo {
    eBallState m_eState = eBallState::None, m_eBeforeState = eBallState::None;
    int m_iState_Frame = 0;  // the match tick of the last change

    void Initialize() { m_eState = m_eBeforeState = eBallState::None; }
    void CopyTo(const StateBallInfo& source) { m_eState = source.m_eState; }
    void SetState(eBallState state);
    bool IsState(eBallState state) const { return m_eState == state; }
    bool IsPitch() const { return IsState(eBallState::Pitch); }
    bool IsPitchFly() const { return IsState(eBallState::PitchFly); }
    bool IsOnlyHitFly() const { return IsState(eBallState::HitToFly); }
    bool IsHitFly() const { return IsFlying(m_eState); }
    bool IsBeforeHitFly() const { return IsFlying(m_eBeforeState); }
    static bool IsFlying(eBallState state) { return state == eBallState::HitToFly || state == eBallState::ErrorCatch; }
};

struct ThrowBallInfo {
    int m_iAllCount = 0, m_iBaseCount = 0, m_iReleaseCount = 0;  // throws of the play: all, to a base, others
    int m_iBound = 0, m_iTic = 0;                                // of the current throw
    Vec3 m_vStartPos, m_vTargetPos;
    eBASE m_eTargetBase = eBASE::BASE_NONE;
    eDefensePosition m_eThrower = eDefensePosition::NONE, m_eCatcher = eDefensePosition::NONE;
    float m_fPower = 0;
    Vec3 m_vDirection;
    int64_t m_SyncTic = 0;  // ticks behind the other client

    void Initialize();
    void InitToThrowCount();
    void ThrowCountting(bool isBaseThrow);
    void SetTargetBase(eBASE base) { m_eTargetBase = base; }
    void SetCatcher(eDefensePosition receiverPosition) { m_eCatcher = receiverPosition; }
    bool IsTargetBase(eBASE base) const { return m_eTargetBase == base; }
    bool IsChaseBall() const { return m_iBound > 4; }  // one to run after, not to receive
    void SubSyncTic() { m_SyncTic -= m_SyncTic > 0 ? 1 : 0; }
    void CopyTo(const ThrowBallInfo& source);
};

struct AttachBallInfo {
    Ref<KXActor> m_pFirstCatchActor, m_pAttachActor;
    Transform* m_pHand = nullptr;  // of the one who holds it
    eAttachState m_eStateToAttach = eAttachState::None;
    std::vector<Ref<KXActor>> m_listCatchActor;
    int m_iCatchCount = 0, m_iCatchTic = 0;

    void Initialize();     // nobody holds it
    void AllInitialize();  // nor has anybody in this play
    void SetAttach(KXActor* actor, Transform* hand);
    void CopyTo(const AttachBallInfo& source);
    bool IsCatchActor(eDefensePosition position) const { return m_pAttachActor && GetDefPosToAttach() == position; }
    eDefensePosition GetDefPosToAttach() const;
};

struct BaseFlyInfo {  // an order to fly; a zero start is where the ball is
    float m_fPower = 0;
    Vec3 m_vDirection, m_vStartPos, m_vEndPos;
    void SetInfo(float power, Vec3 direction = {}, Vec3 startPos = {}, Vec3 endPos = {}) {
        *this = {power, direction, startPos, endPos};
    }
};

// ---- the flight foreseen

struct CatchInfoToHitFly {  // where it passes the height at which it can be caught
    int iTic = 0;
    Vec3 vCatchPos;

    // Not called by the game itself.
    void InitValue() { *this = {}; }
};

struct HitFlyHistory {  // at the start of one tick
    int m_iTic = 0, m_iBoundCnt = 0, m_iBoundFenceCnt = 0;
    int m_iBoundTic = 0;  // of the first bound, -1 while there is none
    bool m_bIsStop = false, m_bIsUp = false;
    Vec3 m_vPos, m_vDirection;
    float m_fSpeed = 0;
};

struct SimulInfoToHitFly {
    eDecisionToHit m_eDecision = eDecisionToHit::None;
    int m_iDecisionBoundCnt = 0;  // contacts before the decisive one
    Vec3 m_vDecisionBoundPos;
    int m_iDecisionBoundTic = 0;
    float m_fMaxHeight = 0;
    int m_iMaxHeightTic = 0;
    CatchInfoToHitFly m_pCatchInfoToUp, m_pCatchInfoToDown;
    bool m_bIsColliderToFence = false, m_bIsColliderToPeople = false;
    Vec3 m_vPeopleCollPos;

    struct Flight {  // shared by all copies of a result once it is complete
        int iFirstTic = 0;
        std::vector<HitFlyHistory> listHistory;
        std::vector<int> m_listTicToCatch, m_listTicToBound;
    };
    std::shared_ptr<Flight> m_pFlight;

    void Initialize();
    bool IsSettingValue() const { return m_eDecision != eDecisionToHit::None; }
    const HitFlyHistory* FindHistory(int tic) const;  // none when there is none
    HitFlyHistory GetFlyHistory(int tic) const;       // an empty one when there is none
    const std::vector<int>& TicToCatch() const;
    const std::vector<int>& TicToBound() const;
    void CopyTo(const SimulInfoToHitFly& source);
    void CopyOfCatchInfoTo(const SimulInfoToHitFly& source);  // without the decision
    std::shared_ptr<SimulInfoToHitFly> DeepCopy() const;

    // Not called by the game itself.
    std::shared_ptr<const HitFlyHistory> GetFlyHistoryToDeepCopy(int tic) const;
};

struct HitFlyBallInfo {
    int m_iFrame = 0;  // ticks of this flight
    int m_iBoundCnt = 0, m_iBoundFenceCnt = 0, m_iDecreaseCnt = 0;
    bool m_bIsSimulation = false, m_bIsAbsoluteFoul = false;
    eStadiumCollider m_eFoulEndLine =
        eStadiumCollider::None;  // ground below where it crossed the depth of first and third
    SimulInfoToHitFly m_pSimulInfo;
    bool IsCheckFoul = false;
    std::shared_ptr<HitInfo> m_pHitInfo;  // the order of this flight

    void Initialize();
    void InitToFrameAndBound() { m_iFrame = m_iBoundCnt = m_iBoundFenceCnt = m_iDecreaseCnt = 0; }
    void CopyTo(const HitFlyBallInfo& source);
    void SetFlyHistory(const BasicBallInfo& info, int tic, int boundCount, int fenceCount, int boundTic, bool stops);
    void SetDecision(eDecisionToHit decision, Vec3 pos, int boundCount, int tic);

    HitFlyHistory GetFlyHistory(int tic) const { return m_pSimulInfo.GetFlyHistory(tic); }
    const std::vector<int>& GetCatchInfo() const { return m_pSimulInfo.TicToCatch(); }
    Vec3 GetBoundPos(int index) const;  // right after contact `index` + 1; zero beyond the last
    eDecisionToHit HitDecision() const { return m_pSimulInfo.m_eDecision; }
    float MaxHeight() const { return m_pSimulInfo.m_fMaxHeight; }
    int MaxHeightTic() const { return m_pSimulInfo.m_iMaxHeightTic; }
    int DecisionBoundCnt() const { return m_pSimulInfo.m_iDecisionBoundCnt; }
    int DecisionBoundTic() const { return m_pSimulInfo.m_iDecisionBoundTic; }
    Vec3 DecisionBoundPos() const { return m_pSimulInfo.m_vDecisionBoundPos; }
    int CatchTicToUp() const { return m_pSimulInfo.m_pCatchInfoToUp.iTic; }
    int CatchTicToDown() const { return m_pSimulInfo.m_pCatchInfoToDown.iTic; }
    void SetCatchTicToUp(int tic) { m_pSimulInfo.m_pCatchInfoToUp.iTic = tic; }
    void SetCatchTicToDown(int tic) { m_pSimulInfo.m_pCatchInfoToDown.iTic = tic; }
    void SetCatchInfoToUp(Vec3 pos, int tic) { m_pSimulInfo.m_pCatchInfoToUp = {tic, pos}; }
    void SetCatchInfoToDown(Vec3 pos, int tic) { m_pSimulInfo.m_pCatchInfoToDown = {tic, pos}; }
    bool IsColliderToFence() const { return m_pSimulInfo.m_bIsColliderToFence; }
    bool IsColliderToPeople() const { return m_pSimulInfo.m_bIsColliderToPeople; }
    bool IsDecision(eDecisionToHit decision) const { return HitDecision() == decision; }
    bool IsDecisionToNone() const { return IsDecision(eDecisionToHit::None); }
    bool IsDecisionToHits() const { return IsDecision(eDecisionToHit::Hits); }
    bool IsDecisionToFoul() const { return m_bIsAbsoluteFoul || IsDecision(eDecisionToHit::Foul); }
    bool IsDecisionToHomerun() const {
        return IsDecision(eDecisionToHit::HomeRun) || IsDecision(eDecisionToHit::NodoubtHomeRun);
    }
    bool IsFirstBound() const { return m_iBoundCnt == 1; }
    bool IsSimulation() const { return m_bIsSimulation; }

    // Not called by the game itself.
    Vec3 GetDirToDecisionBoundPos() const { return m_pSimulInfo.m_vDecisionBoundPos.Normalized(); }
    Vec3 CatchPosToUp() const { return m_pSimulInfo.m_pCatchInfoToUp.vCatchPos; }
    Vec3 CatchPosToDown() const { return m_pSimulInfo.m_pCatchInfoToDown.vCatchPos; }
    bool IsNoBound() const { return m_iBoundCnt == 0; }
};
