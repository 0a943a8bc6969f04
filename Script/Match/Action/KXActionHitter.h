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
    void ChangeBattingDirection(eDirection direction);
    void ChangeActor(KXAction* replaced) override;
    void OnEventToEnable() override;
    void OnEventToDisable() override;
    using KXActionRunner::ChangeToState;
    void ChangeToState(eStateToHitter state, float fadeValue);  // a skill may turn it into the player's own state
    using KXActionRunner::IsState;
    bool IsState(eStateToHitter state) const { return m_iStateID == static_cast<int>(state); }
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
    void CheckSamePitchType(ePitchType pitchType);  // counts pitches of one type in a row
    bool IsDoSwing() const { return m_pHitterInfo.m_bIsDoSwing; }
    bool IsBuntting() const { return m_pHitterInfo.m_bIsBunt; }
    bool IsPowerOn() const { return m_pHitterInfo.m_bIsPower; }

    // ---- his side of the plate
    bool IsLeftHand() const { return GetDirectionToHand() == eDirection::Left; }
    bool IsRightHand() const { return GetDirectionToHand() == eDirection::Right; }
    eDirection GetDirectionToHand() const;
    void SetHitterPosition(eDirection pitcherHand);

    // ---- idle, and the starts and idles of single players; _Idle, _Characters
    void SetAnimToHitterIdle(float fadeValue);
    void SetAnimToPitchingStart(float fadeValue);
    void DuringHitter();  // tick after tick, until his turn is over

    // ---- a swing that is held and let go
    bool IsReleaseHitter() const;
    bool IsReleaseHitterReady() const;
    void PressForReleaseHitter();
    bool IsPressedHitting() const;

    // ---- swings and takes; _Swing
    void SetAnimToSwingReady(float fadeValue);
    void SetAnimToSwingStart();
    void SetAnimToRapidSwing(eDirectionNine direction);  // shows a swing without a hit
    void SetAnimToSwing(const SwingInfo& swing) { SetAnimToSwing(CreateHitInfo(swing)); }
    void SetAnimToSwing(const std::shared_ptr<HitInfo>& hitInfo);
    std::shared_ptr<HitInfo> CreateHitInfo(const SwingInfo& swing) { return MakeToHitInfo(MakeToSwingInfo(swing)); }
    void SetAnimToNoSwing();
    void SetAnimToNoSwingOut();   // the called third strike
    void SetAnimToSideHitArea();  // out of the box while play goes on elsewhere
    void SetStopToSwingHits();    // frozen at the contact
    eStateToHitter GetStateToSwing(eDecisionToHit decision, eDirectionNine directionToSwing) const;
    int GetSwingTiming() const;  // drawn: frames before the pitch ends
    void SetHitBalancePoint();

    // ---- bunts, hits by a pitch, walks; _Bunt
    bool SetAnimToBuntReady();  // whether he now shows bunt
    void SetAnimToBunttingOfMN(float statToPitch);
    void SetAnimToBunttingOfAI(float buntDirection, float statToPitch);
    std::shared_ptr<HitInfo> CreateBuntInfo(float buntDirection, float statToPitch);
    void SetAnimToBuntting(const std::shared_ptr<HitInfo>& hitInfo);
    void SetAnimBuntCancel();
    void SetAnimToDeadBall(eEnterOrder pitcherID);
    void SetAnimToFourBall(eEnterOrder pitcherID);
    std::vector<KXBuntMotionInfo> GetBuntMotionListToInStrikeZone(Vec3 batPos) const;
    void OnEndAnimToBuntCancel(int stateID, int frame);

    // ---- the record of his appearance; _Records
    void SetHitterSafeBase(eBASE base);
    void SetSacrificeFly();
    void SetSacrificeBunt();
    void CancleSacrificeFly(const KXActionHitter* outRunner);
    void CancleSacrificeBunt(const KXActionHitter* outRunner);
    void SetFrontRunnerOut(const KXActionHitter* outRunner);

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
    void PreProcessingToChangeState(eStateToHitter state);

    // ---- a plate appearance, from the way to the box on
    static eStateToHitter GetStateToEnterBox();  // drawn
    static KXTeam* MyTeam();
    eDirection GetBattingDirection(eDirection pitcherHand) const;

    // ---- idle, and the starts and idles of single players
    void IdleRhythmHitting();
    void PlayCurrentEffect();
    void OffRudgeEffect();
    void PlayQuenbySound();
    void ActiveImreEffect();
    void SetImreSkill();
    void SkipNilsCameraWork();
    void SetIkeEffect();
    void ActiveIkeStepEffect(int step);
    void OnEnterToEnterBox(int stateID, int frame);
    void OnEndAnimToEnterBox(int stateID, int frame);
    void OnExitToEnterBox(int stateID, int frame);
    void OnEnterAniToIdle(int stateID, int frame);
    void OnEnterToIdle(int stateID, int frame);
    void OnExitToIdle(int stateID, int frame);
    void OnExitToStartAnim(int stateID, int frame);
    void OnEndAnimToIdleSuvi(int stateID, int frame);
    void OnEndAnimToIdleEma(int stateID, int frame);
    void OnAnimExitToStroudIdle(int stateID, int frame);
    void OnEnterToLevStartAnim(int stateID, int frame);
    void OnFrameUpdateToLev(int stateID, int frame);
    void OnFrameUpdateToQuenby(int stateID, int frame);
    void OnFrameUpdateToOdalysStartAnim(int stateID, int frame);
    void OnEnterToImreStartAnim(int stateID, int frame);
    void OnFixedUpdateToImreStart(int stateID);
    void OnExitToImreStart(int stateID, int frame);
    void OnEnterToImreStartAnimGetBuffed(int stateID, int frame);
    void OnFrameUpdateToImreStartGetBuffedAnim(int stateID, int frame);
    void OnFrameUpdateToHokuStart(int stateID, int frame);
    void OnExitToHokuStart(int stateID, int frame);
    void OnEnterToStartNilsAnim(int stateID, int frame);
    void OnFixedUpdateToNilsAnim(int stateID, int frame);
    void OnExitToNilsStartAnim(int stateID, int frame);
    void OnEnterToRuvikIdle(int stateID, int frame);
    void OnEnterAniToNoSwingRuvik(int stateID, int frame);
    void OnFrameUpdateToNoSwingRuvik(int stateID, int frame);
    void OnEnterToIkeChargingStart(int stateID, int frame);
    void OnFrameUpdateToIkeChargingStart(int stateID, int frame);
    void OnEndAnimToIkeChargingStart(int stateID, int frame);
    void OnEnterToIkeCharging(int stateID, int frame);
    void OnFixedUpdateToIkeCharging(int stateID);
    void OnEndAnimToIkeSwingReady(int stateID, int frame);

    // ---- swings and takes
    eStateToHitter GetStateToSwingReady() const;
    eStateToHitter GetStateToRapidSwing(eDirectionNine direction) const;
    eStateToHitter GetStateToAirSwing(eDirectionNine directionToSwing) const;  // partly drawn
    eStateToHitter GetStateToHomrunSwing(eDirectionNine directionToSwing) const;
    eStateToHitter GetStateToGeneralSwing(eDirectionNine directionToSwing) const;
    eStateToHitter GetStateToLooking(Vec3 pos) const;
    bool CheckExceptionToSwingReady() const;
    bool CheckExceptionToSwing(const HitInfo* hitInfo) const;
    void HitTheBall();
    void BrokenBat();
    void PlaySoundToSwing();
    void SetHotZoneSwing();
    void OnEnterToSwingReady(int stateID, int frame);
    void OnEnterToSwingReady_Skill(int stateID, int frame);
    void OnEndAnimToSwingReady(int stateID, int frame);
    void OnEnterToSwingStart(int stateID, int frame);
    void OnEnterToRapidSwing(int stateID, int frame);
    void OnEndAnimToRapidSwing(int stateID, int frame);
    void OnEnterSwing(int stateID, int frame);
    void OnFrameUpdateToSwing(int stateID, int frame);
    void OnExitSwing(int stateID, int frame);
    void OnEndToSwingAir(int stateID, int frame);
    void OnEnterAniOut(int stateID, int frame);
    void OnFrameUpdateToAirOutSwing(int stateID, int frame);
    void OnChangeAimToOutSwing(int stateID, int frame);
    void OnEnterAniToNoSwing(int stateID, int frame);
    void OnEndAnimToNoSwing(int stateID, int frame);
    void OnEndToNoSwing(int stateID, int frame);
    void OnEnterToNoSwingOut(int stateID, int frame);
    void OnEndAnimToNoSwingOut(int stateID, int frame);
    void OnEnterToSideHitArea(int stateID, int frame);
    void OnEndAnimToSideHitArea(int stateID, int frame);

    // ---- what becomes of a swing or a bunt; _HitMaking
    std::shared_ptr<SwingInfo> MakeToSwingInfo(const SwingInfo& swing) const;  // with the batter's part
    std::shared_ptr<HitInfo> MakeToHitInfo(const std::shared_ptr<SwingInfo>& swingInfo);
    std::shared_ptr<SwingInfo> MakeToBuntSwingInfo(float buntDirection, float statToPitch) const;
    std::shared_ptr<HitInfo> MakeToBuntInfo(const std::shared_ptr<SwingInfo>& swingInfo);
    static Vec3 ApplyCheatHitDirection(Vec3 direction) { return direction.Normalized(); }
    // The force that pushes the ball to the side, drawn; 0 unless a skill for it applies, which also raises the power.
    float GetXQuenbyMoveValue(Vec3 direction, float& power);
    float GetPowerbySkill(float& power) const;  // also changes `power` itself

    // ---- bunts, hits by a pitch, walks
    static std::optional<eStateToHitter> GetStateToBunt(eBASE base);
    static std::optional<eStateToHitter> GetStateToBuntting();  // by where the pitch arrives
    void SetAnimToBuntIdle(eBASE base, float fadeValue);
    void SetAnimBuntBatTrace(Vec3 batPos);
    void OnEndAnimToBuntReady(int stateID, int frame);
    void OnFixedUpdateToBuntBatTrace(int stateID);
    void OnFrameUpdateToBuntHit(int stateID, int frame);
    void OnEnterToDeadBall(int stateID, int frame);
    void OnFrameUpdateToDeadBall(int stateID, int frame);
    void OnEndAnimToDeadBall(int stateID, int frame);
    void OnEnterToFourBall(int stateID, int frame);
    void OnEndAnimToFourBall(int stateID, int frame);
    void WalkToFirst();

private:
    bool IsSkillStateOf(eSkillCondition condition) const;  // the skill that shows now has it
    static bool IsArrivedAtCatcher();                      // the pitch has been caught
    void SetFace(eFaceExpression expression);
    void ReadyToSwing(float fadeValue);
    bool SetAnimToOwnStart();
    bool SetAnimToNilsStart();

    // What special players show; _Characters
    void ShowRapidSwing();
    void ShowSwing();
    void ShowContact();
    void ShowJustTiming();
    void ShowOwnPower();  // on the panel: his power without what his skills add
    void ResetLooks();
    void ShowStealPower(bool entering);
    void ReadPitch(eCommonEffect userEffect, eCommonEffect otherEffect);  // he slows the match down to see it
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
    std::string ToClipName(eStateToHitter state) const;  // empty: no clip
    static std::string ToClipName(eStateToHitter state, const StaticData::sd_PlayerCard& card);
    static std::string ToClipName(eStateToRunner state);
    std::optional<HitFlyHistory> GetFlyHistory(int tic) const;
    // Bodies with hand bones can hand the bat over at frames of some clips; those of the match hold it in one place.
    void SetEventFrameToBatChangeTwo();
    void ChangeParentBoneToBat(int stateID, int frame);

private:
    std::vector<std::pair<std::string, ParentBoneChangeInfo>> m_dicEventFrameToBatChangeTwo;  // by clip
};
