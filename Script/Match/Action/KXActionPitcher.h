#pragma once
// The player on the mound: gets ready, pitches from the stretch or the wind-up, throws to bases, and fields what comes
// back to him.
#include "Script/Match/Action/KXActionDefender_PvPAI.h"
#include "Script/Match/Action/PitcherRecords.h"
#include "Script/Match/Action/States/PitcherSets.h"
#include "Script/Match/Action/States/eStateToHitter.h"

class KXBall;

class KXActionPitcher : public KXActionDefender_PvPAI {
public:
    // ---- states
    void SetActionTableToOverride() override;
    std::string ToClip(const StateRow& row) const override;
    void ChangeActor(KXAction* pOriAction) override;
    using KXActionDefender::ChangeToState;
    void ChangeToState(eStateToPitcher eState, float fFadeValue);
    using KXActionDefender::IsState;
    bool IsState(eStateToPitcher eState) const { return m_iStateID == static_cast<int>(eState); }
    eStateToPitcher GetStateToPitcher() const { return static_cast<eStateToPitcher>(m_iStateID); }
    bool IsStateToPitch() const { return PitcherSets::StateToPitch.Has(m_iStateID); }
    bool IsStateToStand() const { return PitcherSets::StateToStand.Has(m_iStateID); }
    bool IsStateToWaitingForPitch() const { return PitcherSets::StateToWaitingForPitch.Has(m_iStateID); }
    bool IsStateToCheckBase() const { return PitcherSets::StateToCheckBase.Has(m_iStateID); }
    static bool IsSafeOrIsRunning();                      // anybody on the bases
    bool IsSetup() const { return IsSafeOrIsRunning(); }  // he pitches from the stretch then
    static eStateToPitcher GetStateToPitchA(bool bSetup) {
        return bSetup ? eStateToPitcher::Set_PitchA : eStateToPitcher::Wide_PitchA;
    }
    static eStateToPitcher GetStateToPitchB(bool bSetup) {
        return bSetup ? eStateToPitcher::Set_PitchB : eStateToPitcher::Wide_PitchB;
    }

    // ---- between pitches
    bool SetAnimStretch();  // true: he asks for a new ball
    void SetAnimToPitchIdle(bool bIsSetUp);
    void SetAnimToPitchIdle();  // before a pitch: a skill may put a motion of its own first
    void SetAnimToStand();
    void SetAnimGood();
    void SetAnimKKK();
    void SetAnimSad();
    void SetAnimDown() { ChangeToState(eStateToPitcher::Down, 0); }  // under the catcher's throw
    void SetAnimCombackToMound(Callback<> pObserver = {});
    void SetPositionToMound();
    // The developer's pitch or control stat when he has set one, else the given one. Play does not apply them.
    static float ApplyCheatPitchStat(float stat), ApplyCheatControllStat(float stat);
    void InitChangePitcherInfo() { m_eChangePitcher = eEnterOrder::NONE; }
    void SetCheckAni(int iNumber);  // 1 nods, 2 shakes his head, else looks at the runner

    // ---- the pitch; _Pitch
    void SetAnimToPitchOfAI() { SetAnimToPitch(GetStateToPitchA(IsSetup())); }
    void SetAnimToPitchOfMN(float fGaugeTime, float fPvpWait);
    void SetAnimToPitchOfIntentionFourBall();
    void SetAnimToPitchOfSimul();                    // skips most of the wind-up
    float GetDelayeTimeToPitch() const;              // seconds until he and the batter are ready
    BasePitchInfo& MakeToPitchInfo(Vec3 vStartPos);  // made once a pitch
    BasePitchInfo& MakeToPitchInfo(ePitchType eType, float fGaugeSpeed, float fGaugeControll, Vec3 vStartPos,
                                   Vec3 vEndPos);
    BasePitchInfo& MakeToPitchInfoOfSimul();
    void DrawErrorPos();  // by how much he misses his aim. Else that is drawn as the ball leaves his hand
    // Where a wild pitch to that side is aimed. Also draws how a batter whom it hits will take it.
    std::optional<Vec2> DrawErrorPitchPos(eDirection eSide);
    void RecordPitch();  // counts it, and tires him
    void SetBeforePitchInfo();
    void InitBeforeActionInfo(bool reset_info_before_pitch);
    void PlayEffectToPitchError();  // when the coming pitch will slip
    eDirection GetDirToErrorPitch() const { return m_pPitchInfo.m_eErrorDirection; }
    Vec3 GetPositionOfStartPitch() const;

    // ---- throws to a base; _Check
    bool RegeditToCheckBase(eBASE eBase);
    bool IsCheckBase() const { return m_eCheckBase > eBASE::BASE_HOME; }
    void SetAnimToCheckBase(Callback<> pActionCallBack);  // asks for it; he begins when the fielder will be there
    void SetAnimToCheckBase(eBASE eBase);
    void ActivePitcherSkill(Callback<> callback);  // the motion before an automatic pick-off; calls back after it
    void InitCheckBase();                          // before every pitch
    void ResetCheckBase() { m_bCheckBase = false; }

    // ---- in the field; _Field
    void SetStealPlay() override;
    void SetCheckPlay() override;
    void SetPitchErrorPlay() override;
    void SetHitsDefendding() override;
    void SetHitsDefendding_AIPvP() override { SetHitsDefendding(); }
    void OnlyCalcCatchInfo(const HitInfo* pHitInfo) override;
    void OnFixedUpdateToRun(int iStateID) override;
    void OnFixedUpdateToIdleOfWithOutBall(int iStateID) override;

    // ---- what he carries
    PitchInfo m_pPitchInfo;
    BeforePitchInfo m_pBeforePitchInfo;
    int m_iCheckCount = 0;      // throws to bases since the last pitch
    bool m_bCheckBase = false;  // one is asked for
    eBASE m_eCheckBase = eBASE::BASE_NONE;
    eEnterOrder m_eChangePitcher = eEnterOrder::NONE;                  // who will relieve him
    bool m_bFisrtBackUpCheck = false;                                  // once a pitch
    eStateToHitter m_eDeadBallAction = eStateToHitter::DeadBall_Body;  // of the batter whom it hits
    int m_iPitchingPower = 0;                                          // one of Power.h
    eBallPower m_bPowerBall = eBallPower::None;
    bool m_bHitterChanged = false;

protected:
    // ---- states
    using enum eStateToPitcher;
    bool OnFixedCommonToPitcher(int iStateID);
    bool GetHealth() const;
    void SetFace(eFaceExpression eExpression);
    void React(eStateToPitcher eState);  // now, or once he stands again
    eStateToPitcher GetStateToIdle(bool bIsSetUp) const;
    std::optional<eStateToPitcher> GetStateToTiredIdle(bool bIsSetUp) const;  // by his count of pitches, in the league
    void PlayEffectToDust();

    // ---- the pitch
    void SetAnimToPitch(eStateToPitcher eState);
    Vec3 GetPosToFinger() const;
    Vec3 GetPosToSamplePitch(eStateToPitcher eState);  // of his finger at the start of that state
    void DecreaseStamina(float fGaugeSpeed);

    // ---- throws to a base
    bool CheckToChangeStateOfCheckBase();
    KXActionDefender* GetDefenderToCheckBase(eBASE eBase) const;
    void SetCheckBall(eBASE eBase);

    // ---- in the field
    eBASE CheckAIToBaseBackUpBasic() const;
    eBASE CheckAIToBaseBackUpAdd() const;
    bool CheckAIToDelBaseBackUp() const;
    // Once a play: behind the base that the outfielder will throw to, by where the ball went and who is on.
    std::optional<Vec3> ChoosePlaceBehindBase();
    bool IsLookBack() const;
    void SetAnimLookBack(eDirection eDir);

    // ---- what skills add; _Skills
    std::optional<eStateToPitcher> TakeSkillReadyMotion();  // notes that it has been played
    std::optional<eStateToPitcher> GetYolenState(eStateToPitcher alone, eStateToPitcher withIlse) const;
    void ActiveBalthusEffect();
    bool IsAwaitedPitch() const;  // the batter sits on this type
    void SlowPitchBySkills(BasePitchInfo& pitch) const;
    void CheckPitchSuggest(KXBall& ball);
    void CheckPitchSign();
    void ShowSkillsOfPitch(KXBall& ball);

    // ---- handlers of his states
    void OnEnterToReady01(int iStateID, int iFrame);
    void OnEndAnimToSetupReady(int, int) { SetAnimToPitchIdle(true); }
    void OnEndAnimToWideReady(int, int) { SetAnimToPitchIdle(false); }
    void OnEndAnimToReady(int, int) { SetAnimToPitchIdle(IsSetup()); }
    void OnEnterAniToIdle(int iStateID, int iFrame);
    void WideNSetIdle(int iStateID, int iFrame);
    void OnExitToIdle(int iStateID, int iFrame);
    void OnAninterToPitchA(int iStateID, int iFrame);
    void OnEnterToPitchA(int iStateID, int iFrame);  // a batter may know the pitch by now
    void OnFrameUpdateToPitch(int iStateID, int iFrame);
    void OnEndAnimToPitchA(int, int) { ChangeToState(GetStateToPitchB(IsSetup()), 0); }
    void OnEnterAniPitchB(int iStateID, int iFrame);
    void OnEnterToPitchB(int iStateID, int iFrame);  // the ball leaves the hand
    void OnEndAnimToPitchB(int iStateID, int iFrame);
    void OnChangeAnimToPitchB(int iStateID, int iFrame);
    void OnFrameUpdateToCombackToMound(int iStateID, int iFrame);
    void OnEndAnimToCombackToMound(int iStateID, int iFrame);
    void OnEndAnimToStand(int iStateID, int iFrame);
    void OnFixedUpdateToDown(int iStateID);
    void OnEndAnimToLookback(int, int) { SetAnimIdle(eDefenderAimToWait::None); }
    void OnFrameUpdateToCheckBall(int iStateID, int iFrame);
    void OnEndAnimToCheckBall(int iStateID, int iFrame);
    void OnEndAnimToSing(int, int) { ChangeToState(eStateToPitcher::Set_Idle, 0.2f); }
    void OnEnterToGood(int, int) { SetFace(eFaceExpression::Smile); }
    void OnChangeAnimToGood(int, int) { SetFace(eFaceExpression::Normal); }
    void OnEnterToKKK(int, int) { SetFace(eFaceExpression::Smile); }
    void OnChangeAnimToKKK(int, int) { SetFace(eFaceExpression::Normal); }
    void OnEndAnimToKKK(int iStateID, int iFrame);  // off to the dugout
    void OnEnterToSad(int, int) { SetFace(eFaceExpression::Cry); }
    void OnChangeAnimToSad(int, int) { SetFace(eFaceExpression::Normal); }
    void OnExitAnimToPitcher(int iStateID, int iFrame) override;
    // Those of single players; _Skills
    void OnEnterToYolenGood(int iStateID, int iFrame);
    void OnFixedUpdateYolenGood(int iStateID, int iFrame);
    void OnEnterToYolenGoodWithIlse(int, int) { SetFace(eFaceExpression::Smile); }
    void OnFixedUpdateYolenGoodWithIlse(int iStateID, int iFrame);
    void OnEndAnimToYolenGood(int iStateID, int iFrame) { OnEndAnimToKKK(iStateID, iFrame); }
    void OnChangeAnimToYolenGood(int, int) { SetFace(eFaceExpression::Normal); }
    void OnEnterToHaldorIdle(int iStateID, int iFrame);
    void OnFrameUpdateToHaldorIdle(int iStateID, int iFrame);
    void SetReadyYolen(int iStateID, int iFrame);
    void SetReadyYolenWithIlse(int iStateID, int iFrame);
    void OnEnterToBalthusReady(int iStateID, int iFrame);
    void OnFrameUpdateToBalthusReady(int iStateID, int iFrame);
    void OnExitToBalthusReady(int iStateID, int iFrame);
    void OnAninterToRuvikStand(int iStateID, int iFrame);
    void OnFrameUpdateToRuvikStand(int iStateID, int iFrame);
    void OnEnterToGoodForRuvik(int iStateID, int iFrame);
    void OnFrameUpdateForRuvik(int iStateID, int iFrame);
    void OnEnterVedaReady(int iStateID, int iFrame);
    void OnEnterToGoodForVeda(int iStateID, int iFrame);
    void OnEndAnimToRolfSkill(int iStateID, int iFrame);

    Callback<> m_pActionCallToCheckBase;  // called when he can't hold back any more
    int m_iCheckBallFrame = 0;
    bool m_bIsExcuteToLookBack = false;                             // once a pitch
    eStateToPitcher m_eAfterStateToPitch = eStateToPitcher::Stand;  // how he takes what came of the pitch
    KXEvent<> EventCombackToMound;
    Callback<> m_pSkillActiveCallBack;
    Vec3 vStartCombackPos;

public:
    // Not called by the game itself.
    void PlayAction() override { ChangeToState(eStateToPitcher::Wide_Idle, 0); }
    bool IsStateToSetup() const { return PitcherSets::StateToSetup.Has(m_iStateID); }
    bool IsStateToWide() const { return PitcherSets::StateToWide.Has(m_iStateID); }
    bool IsReadyToPitch() const { return true; }
    void SetBaseToCheck(eBASE eBase) { m_eCheckBase = eBase; }
    int GetRankPitchType() const;  // how many of his pitches are better than this one
    int GetPitchAreaPoint() const;
    int GetPitchSpeed() const { return ToInt(m_pPitchInfo.m_fGaugeSpeed / 0.34f); }
};
