#pragma once
// A player of the side at bat: first the batter, from his way to the box to the end of the pitch, then a runner. Both
// share one table of states, the batter's below MaxHitterState, the runner's from there on.
//
// A swing is reckoned whole before it shows: MakeToHitInfo flies a copy of the pitched ball and notes the outcome,
// which batter, ball and fielders then play.
#include "Script/Match/Action/HitterRecords.h"
#include "Script/Match/Action/KXActionRunner.h"
#include "Script/Match/Action/States/HitterSets.h"

class KXActionPitcher;
class KXTeam;
struct HitFlyHistory;
struct SkillData;

class KXActionHitter : public KXActionRunner {
public:
    using KXBuntMotionInfo = MotionInfo;  // one of the stances that make up a bunt stance, and its share
    struct KXBuntMotionInfoComparer {     // the greatest share first
        static int Compare(const KXBuntMotionInfo& a, const KXBuntMotionInfo& b) {
            return a.fRatio > b.fRatio ? -1 : 1;
        }
        bool operator()(const KXBuntMotionInfo& a, const KXBuntMotionInfo& b) const { return a.fRatio > b.fRatio; }
    };

    KXActionHitter();
    ~KXActionHitter() override;

    // ---- states; KXActionHitter.cpp
    static std::span<const StateRow> Rows();  // of batter and runner, by id
    std::span<const StateRow> States() const override { return Rows(); }
    std::string ToClip(const StateRow& row) const override;
    void SetActionTable() override;
    void ChangeBattingDirection(eDirection eDir);
    void ChangeActor(KXAction* pOriAction) override;
    void OnEventToEnable() override;
    void OnEventToDisable() override;
    using KXActionRunner::ChangeToState;
    void ChangeToState(eStateToHitter eState, float fFadeValue);  // a skill may turn it into the player's own state
    using KXActionRunner::IsState;
    bool IsState(eStateToHitter eState) const { return m_iStateID == static_cast<int>(eState); }
    eStateToHitter GetStateToHitter() const { return static_cast<eStateToHitter>(m_iStateID); }

    bool IsStateToHitterReady() const { return HitterSets::StateToHitterReady.Has(m_iStateID); }  // a start of his own
    bool IsStateToIdle() const { return HitterSets::StateToIdle.Has(m_iStateID); }
    bool IsStateToSwingReady() const { return HitterSets::StateToSwingReady.Has(m_iStateID); }
    bool IsStateToSwingReadyIdle() const { return HitterSets::StateToSwingReadyIdle.Has(m_iStateID); }
    bool IsStateToSwingStart() const { return HitterSets::StateToSwingStart.Has(m_iStateID); }
    bool IsStateToSwing() const { return HitterSets::StatesSwing.Has(m_iStateID); }
    bool IsStateToDeadBall() const { return HitterSets::StateToDeadBall.Has(m_iStateID); }
    bool IsStateToFourBall() const { return HitterSets::StateToFourBall.Has(m_iStateID); }
    bool IsStateToBuntIdle() const { return HitterSets::StateToBuntIdle.Has(m_iStateID); }
    bool IsStateToBunt() const { return HitterSets::StateToBunt.Has(m_iStateID); }
    bool IsStateToBuntCancel() const { return HitterSets::StateToBuntCancel.Has(m_iStateID); }

    // ---- a plate appearance, from the way to the box on
    void InitAttackerValue() { InitHitterInfo(); }
    void InitHitterInfo();
    void InitNewHitter() { m_iHitterPower = 0; }
    void BeforeInitBattingReady();
    void InitBattingReady();  // before every pitch
    void SetAnimToEnterHitter();
    void SetActionWhenPitcherStart() {}
    void CheckSamePitchType(ePitchType ePitchType);  // counts pitches of one type in a row
    bool IsDoSwing() const { return m_pHitterInfo.m_bIsDoSwing; }
    bool IsBuntting() const { return m_pHitterInfo.m_bIsBunt; }
    bool IsPowerOn() const { return m_pHitterInfo.m_bIsPower; }

    // ---- his side of the plate
    bool IsLeftHand() const { return GetDirectionToHand() == eDirection::Left; }
    bool IsRightHand() const { return GetDirectionToHand() == eDirection::Right; }
    eDirection GetDirectionToHand() const;
    void SetHitterPosition(eDirection ePitcherHand);

    // ---- idle, and the starts and idles of single players; _Idle, _Characters
    void SetAnimToHitterIdle(float fFadeValue);
    void SetAnimToPitchingStart(float fFadeValue);
    void DuringHitter();  // tick after tick, until his turn is over

    // ---- a swing that is held and let go
    bool IsReleaseHitter() const;
    bool IsReleaseHitterReady() const;
    void PressForReleaseHitter();
    bool IsPressedHitting() const;

    // ---- swings and takes; _Swing
    void SetAnimToSwingReady(float fFadeValue);
    void SetAnimToSwingStart();
    void SetAnimToRapidSwing(eDirectionNine eDirection);  // shows a swing without a hit
    void SetAnimToSwing(const SwingInfo& swing) { SetAnimToSwing(CreateHitInfo(swing)); }
    void SetAnimToSwing(const std::shared_ptr<HitInfo>& pHitInfo);
    std::shared_ptr<HitInfo> CreateHitInfo(const SwingInfo& swing) { return MakeToHitInfo(MakeToSwingInfo(swing)); }
    void SetAnimToNoSwing();
    void SetAnimToNoSwingOut();   // the called third strike
    void SetAnimToSideHitArea();  // out of the box while play goes on elsewhere
    void SetStopToSwingHits();    // frozen at the contact
    eStateToHitter GetStateToSwing(eDecisionToHit eDecision, eDirectionNine eDirToSwing) const;
    int GetSwingTiming() const;  // drawn: frames before the pitch ends
    void SetHitBalancePoint();

    // ---- bunts, hits by a pitch, walks; _Bunt
    bool SetAnimToBuntReady();  // whether he now shows bunt
    void SetAnimToBunttingOfMN(float fStatToPitch);
    void SetAnimToBunttingOfAI(float fBuntDirection, float fStatToPitch);
    std::shared_ptr<HitInfo> CreateBuntInfo(float fBuntDirection, float fStatToPitch);
    void SetAnimToBuntting(const std::shared_ptr<HitInfo>& pHitInfo);
    void SetAnimBuntCancel();
    void SetAnimToDeadBall(eEnterOrder ePitcher);
    void SetAnimToFourBall(eEnterOrder ePitcher);
    std::vector<KXBuntMotionInfo> GetBuntMotionListToInStrikeZone(Vec3 vBatPos) const;
    void OnEndAnimToBuntCancel(int iStateID, int iFrame);

    // ---- the record of his appearance; _Records
    void SetHitterSafeBase(eBASE eBase);
    void SetSacrificeFly();
    void SetSacrificeBunt();
    void CancleSacrificeFly(const KXActionHitter* pOutRunner);
    void CancleSacrificeBunt(const KXActionHitter* pOutRunner);
    void SetFrontRunnerOut(const KXActionHitter* pOutRunner);

    // ---- what he carries
    HitterInfo m_pHitterInfo;
    std::shared_ptr<HitInfo> m_pHitInfo;  // of the current swing or bunt; none before it
    bool m_bHitSwing = false;             // set by the user's controls
    bool bHitTimingUI = true;
    int m_iSamePitchTypeCount = 0;        // repeats in a row
    int m_iBeforeSamePitchTypeCount = 0;  // the row that the last change of type ended
    int m_iHitterPower = 0;               // one of Power.h

protected:
    // The handlers of the states, and what only they ask.

    // ---- states
    bool IsStateToEnter() const { return HitterSets::StateToEnter.Has(m_iStateID); }
    bool IsStateToLooking() const { return HitterSets::StateToLooking.Has(m_iStateID); }
    bool IsStateToBuntReady() const { return HitterSets::StateToBuntReady.Has(m_iStateID); }
    void PreProcessingToChangeState(eStateToHitter eState);

    // ---- a plate appearance, from the way to the box on
    static eStateToHitter GetStateToEnterBox();  // drawn
    static KXTeam* MyTeam();
    eDirection GetBattingDirection(eDirection ePitcherHand) const;

    // ---- idle, and the starts and idles of single players
    void IdleRhythmHitting();
    void PlayCurrentEffect();
    void OffRudgeEffect();
    void PlayQuenbySound();
    void ActiveImreEffect();
    void SetImreSkill();
    void SkipNilsCameraWork();
    void SetIkeEffect();
    void ActiveIkeStepEffect(int iStep);
    void OnEnterToEnterBox(int iStateID, int iFrame);
    void OnEndAnimToEnterBox(int iStateID, int iFrame);
    void OnExitToEnterBox(int iStateID, int iFrame);
    void OnEnterAniToIdle(int iStateID, int iFrame);
    void OnEnterToIdle(int iStateID, int iFrame);
    void OnExitToIdle(int iStateID, int iFrame);
    void OnExitToStartAnim(int iStateID, int iFrame);
    void OnEndAnimToIdleSuvi(int iStateID, int iFrame);
    void OnEndAnimToIdleEma(int iStateID, int iFrame);
    void OnAnimExitToStroudIdle(int iStateID, int iFrame);
    void OnEnterToLevStartAnim(int iStateID, int iFrame);
    void OnFrameUpdateToLev(int iStateID, int iFrame);
    void OnFrameUpdateToQuenby(int iStateID, int iFrame);
    void OnFrameUpdateToOdalysStartAnim(int iStateID, int iFrame);
    void OnEnterToImreStartAnim(int iStateID, int iFrame);
    void OnFixedUpdateToImreStart(int iStateID);
    void OnExitToImreStart(int iStateID, int iFrame);
    void OnEnterToImreStartAnimGetBuffed(int iStateID, int iFrame);
    void OnFrameUpdateToImreStartGetBuffedAnim(int iStateID, int iFrame);
    void OnFrameUpdateToHokuStart(int iStateID, int iFrame);
    void OnExitToHokuStart(int iStateID, int iFrame);
    void OnEnterToStartNilsAnim(int iStateID, int iFrame);
    void OnFixedUpdateToNilsAnim(int iStateID, int iFrame);
    void OnExitToNilsStartAnim(int iStateID, int iFrame);
    void OnEnterToRuvikIdle(int iStateID, int iFrame);
    void OnEnterAniToNoSwingRuvik(int iStateID, int iFrame);
    void OnFrameUpdateToNoSwingRuvik(int iStateID, int iFrame);
    void OnEnterToIkeChargingStart(int iStateID, int iFrame);
    void OnFrameUpdateToIkeChargingStart(int iStateID, int iFrame);
    void OnEndAnimToIkeChargingStart(int iStateID, int iFrame);
    void OnEnterToIkeCharging(int iStateID, int iFrame);
    void OnFixedUpdateToIkeCharging(int iStateID);
    void OnEndAnimToIkeSwingReady(int iStateID, int iFrame);

    // ---- swings and takes
    eStateToHitter GetStateToSwingReady() const;
    eStateToHitter GetStateToRapidSwing(eDirectionNine eDirection) const;
    eStateToHitter GetStateToAirSwing(eDirectionNine eDirToSwing) const;  // partly drawn
    eStateToHitter GetStateToHomrunSwing(eDirectionNine eDirToSwing) const;
    eStateToHitter GetStateToGeneralSwing(eDirectionNine eDirToSwing) const;
    eStateToHitter GetStateToLooking(Vec3 vPos) const;
    bool CheckExceptionToSwingReady() const;
    bool CheckExceptionToSwing(const HitInfo* pHitInfo) const;
    void HitTheBall();
    void BrokenBat();
    void PlaySoundToSwing();
    void SetHotZoneSwing();
    void OnEnterToSwingReady(int iStateID, int iFrame);
    void OnEnterToSwingReady_Skill(int iStateID, int iFrame);
    void OnEndAnimToSwingReady(int iStateID, int iFrame);
    void OnEnterToSwingStart(int iStateID, int iFrame);
    void OnEnterToRapidSwing(int iStateID, int iFrame);
    void OnEndAnimToRapidSwing(int iStateID, int iFrame);
    void OnEnterSwing(int iStateID, int iFrame);
    void OnFrameUpdateToSwing(int iStateID, int iFrame);
    void OnExitSwing(int iStateID, int iFrame);
    void OnEndToSwingAir(int iStateID, int iFrame);
    void OnEnterAniOut(int iStateID, int iFrame);
    void OnFrameUpdateToAirOutSwing(int iStateID, int iFrame);
    void OnChangeAimToOutSwing(int iStateID, int iFrame);
    void OnEnterAniToNoSwing(int iStateID, int iFrame);
    void OnEndAnimToNoSwing(int iStateID, int iFrame);
    void OnEndToNoSwing(int iStateID, int iFrame);
    void OnEnterToNoSwingOut(int iStateID, int iFrame);
    void OnEndAnimToNoSwingOut(int iStateID, int iFrame);
    void OnEnterToSideHitArea(int iStateID, int iFrame);
    void OnEndAnimToSideHitArea(int iStateID, int iFrame);

    // ---- what becomes of a swing or a bunt; _HitMaking
    std::shared_ptr<SwingInfo> MakeToSwingInfo(const SwingInfo& swing) const;  // with the batter's part
    std::shared_ptr<HitInfo> MakeToHitInfo(const std::shared_ptr<SwingInfo>& pSwingInfo);
    std::shared_ptr<SwingInfo> MakeToBuntSwingInfo(float fBuntDirection, float fStatToPitch) const;
    std::shared_ptr<HitInfo> MakeToBuntInfo(const std::shared_ptr<SwingInfo>& pSwingInfo);
    static Vec3 ApplyCheatHitDirection(Vec3 vDirection) { return vDirection.Normalized(); }
    float GetXQuenbyMoveValue(Vec3 dir, float& power);
    float GetPowerbySkill(float& power) const;

    // ---- bunts, hits by a pitch, walks
    static std::optional<eStateToHitter> GetStateToBunt(eBASE eBase);
    static std::optional<eStateToHitter> GetStateToBuntting();  // by where the pitch arrives
    void SetAnimToBuntIdle(eBASE eBase, float fFadeValue);
    void SetAnimBuntBatTrace(Vec3 vBatPos);
    void OnEndAnimToBuntReady(int iStateID, int iFrame);
    void OnFixedUpdateToBuntBatTrace(int iStateID);
    void OnFrameUpdateToBuntHit(int iStateID, int iFrame);
    void OnEnterToDeadBall(int iStateID, int iFrame);
    void OnFrameUpdateToDeadBall(int iStateID, int iFrame);
    void OnEndAnimToDeadBall(int iStateID, int iFrame);
    void OnEnterToFourBall(int iStateID, int iFrame);
    void OnEndAnimToFourBall(int iStateID, int iFrame);
    void WalkToFirst();

private:
    bool IsSkillStateOf(eSkillCondition eCondition) const;  // the skill that shows now has it
    static bool IsArrivedAtCatcher();                       // the pitch has been caught
    void SetFace(eFaceExpression eExpression);
    void ReadyToSwing(float fFadeValue);
    bool SetAnimToOwnStart();
    bool SetAnimToNilsStart();

    // What special players show; _Characters
    void ShowRapidSwing();
    void ShowSwing();
    void ShowContact();
    void ShowJustTiming();
    void ShowOwnPower();  // on the panel: his power without what his skills add
    void ResetLooks();
    void ShowStealPower(bool bEntering);
    void ReadPitch(eCommonEffect eUser, eCommonEffect eOther);  // he slows the match down to see it
    void EndToReadPitch();
    void StopChargeEffects();
    void HoldCharge();

    ePitchType m_eBeforePitchType = ePitchType::None;
    bool m_watchesRhythm = false;  // DuringHitter is under way

public:
    // Not called by the game itself.
    void PlayAction() override { ChangeToState(eStateToHitter::Idle_N, 0); }
    bool IsStateToAirSwingOut() const { return HitterSets::StateToAirSwingOut.Has(m_iStateID); }
    bool IsStateToBuntHit() const { return HitterSets::StateToBuntHit.Has(m_iStateID); }
    std::string ToClipName(eStateToHitter eState) const;  // empty: no clip
    static std::string ToClipName(eStateToHitter eState, const StaticData::sd_PlayerCard& card);
    static std::string ToClipName(eStateToRunner eState);
    std::optional<HitFlyHistory> GetFlyHistory(int iTic) const;
    // Bodies with hand bones can hand the bat over at frames of some clips; those of the match hold it in one place.
    void SetEventFrameToBatChangeTwo();
    void ChangeParentBoneToBat(int iStateID, int iFrame);

private:
    std::vector<std::pair<std::string, ParentBoneChangeInfo>> m_dicEventFrameToBatChangeTwo;  // by clip
};
