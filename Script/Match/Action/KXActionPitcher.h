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
    void ChangeActor(KXAction* replaced) override;
    using KXActionDefender::ChangeToState;
    void ChangeToState(eStateToPitcher state, float fadeValue);
    using KXActionDefender::IsState;
    bool IsState(eStateToPitcher state) const { return m_iStateID == static_cast<int>(state); }
    eStateToPitcher GetStateToPitcher() const { return static_cast<eStateToPitcher>(m_iStateID); }
    bool IsStateToPitch() const { return PitcherSets::StateToPitch.Has(m_iStateID); }
    bool IsStateToStand() const { return PitcherSets::StateToStand.Has(m_iStateID); }
    bool IsStateToWaitingForPitch() const { return PitcherSets::StateToWaitingForPitch.Has(m_iStateID); }
    bool IsStateToCheckBase() const { return PitcherSets::StateToCheckBase.Has(m_iStateID); }
    static bool IsSafeOrIsRunning();                      // anybody on the bases
    bool IsSetup() const { return IsSafeOrIsRunning(); }  // he pitches from the stretch then
    static eStateToPitcher GetStateToPitchA(bool isSetUp) {
        return isSetUp ? eStateToPitcher::Set_PitchA : eStateToPitcher::Wide_PitchA;
    }
    static eStateToPitcher GetStateToPitchB(bool isSetUp) {
        return isSetUp ? eStateToPitcher::Set_PitchB : eStateToPitcher::Wide_PitchB;
    }

    // ---- between pitches
    bool SetAnimStretch();  // true: he asks for a new ball
    void SetAnimToPitchIdle(bool isSetUp);
    void SetAnimToPitchIdle();  // before a pitch: a skill may put a motion of its own first
    void SetAnimToStand();
    void SetAnimGood();
    void SetAnimKKK();
    void SetAnimSad();
    void SetAnimDown() { ChangeToState(eStateToPitcher::Down, 0); }  // under the catcher's throw
    void SetAnimCombackToMound(Callback<> observer = {});
    void SetPositionToMound();
    // The developer's pitch or control stat when he has set one, else the given one. Play does not apply them.
    static float ApplyCheatPitchStat(float stat), ApplyCheatControllStat(float stat);
    void InitChangePitcherInfo() { m_eChangePitcher = eEnterOrder::NONE; }
    void SetCheckAni(int number);  // 1 nods, 2 shakes his head, else looks at the runner

    // ---- the pitch; _Pitch
    void SetAnimToPitchOfAI() { SetAnimToPitch(GetStateToPitchA(IsSetup())); }
    void SetAnimToPitchOfMN(float gaugeTime, float pvpWait);
    void SetAnimToPitchOfIntentionFourBall();
    void SetAnimToPitchOfSimul();                   // skips most of the wind-up
    float GetDelayeTimeToPitch() const;             // seconds until he and the batter are ready
    BasePitchInfo& MakeToPitchInfo(Vec3 startPos);  // made once a pitch
    BasePitchInfo& MakeToPitchInfo(ePitchType type, float gaugeSpeed, float gaugeControl, Vec3 startPos, Vec3 endPos);
    BasePitchInfo& MakeToPitchInfoOfSimul();
    void DrawErrorPos();  // by how much he misses his aim. Else that is drawn as the ball leaves his hand
    // Where a wild pitch to that side is aimed. Also draws how a batter whom it hits will take it.
    std::optional<Vec2> DrawErrorPitchPos(eDirection side);
    void RecordPitch();  // counts it, and tires him
    void SetBeforePitchInfo();
    void InitBeforeActionInfo(bool resetsPitchInfo);
    void PlayEffectToPitchError();  // when the coming pitch will slip
    eDirection GetDirToErrorPitch() const { return m_pPitchInfo.m_eErrorDirection; }
    Vec3 GetPositionOfStartPitch() const;

    // ---- throws to a base; _Check
    bool RegeditToCheckBase(eBASE base);  // notes where he will throw; false: no runner is there
    bool IsCheckBase() const { return m_eCheckBase > eBASE::BASE_HOME; }
    void SetAnimToCheckBase(Callback<> callback);  // asks for it; he begins when the fielder will be there
    void SetAnimToCheckBase(eBASE base);
    void ActivePitcherSkill(Callback<> callback);  // the motion before an automatic pick-off; calls back after it
    void InitCheckBase();                          // before every pitch
    void ResetCheckBase() { m_bCheckBase = false; }

    // ---- in the field; _Field
    void SetStealPlay() override;
    void SetCheckPlay() override;
    void SetPitchErrorPlay() override;
    void SetHitsDefendding() override;
    void SetHitsDefendding_AIPvP() override { SetHitsDefendding(); }
    void OnlyCalcCatchInfo(const HitInfo* hitInfo) override;
    void OnFixedUpdateToRun(int stateID) override;
    void OnFixedUpdateToIdleOfWithOutBall(int stateID) override;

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
    bool OnFixedCommonToPitcher(int stateID);
    bool GetHealth() const;  // whether he has any left
    void SetFace(eFaceExpression expression);
    void React(eStateToPitcher state);  // now, or once he stands again
    eStateToPitcher GetStateToIdle(bool isSetUp) const;
    std::optional<eStateToPitcher> GetStateToTiredIdle(bool isSetUp) const;  // by his count of pitches, in the league
    void PlayEffectToDust();

    // ---- the pitch
    void SetAnimToPitch(eStateToPitcher state);
    Vec3 GetPosToFinger() const;
    Vec3 GetPosToSamplePitch(eStateToPitcher state);  // of his finger at the start of that state
    void DecreaseStamina(float gaugeSpeed);

    // ---- throws to a base
    bool CheckToChangeStateOfCheckBase();
    KXActionDefender* GetDefenderToCheckBase(eBASE base) const;
    void SetCheckBall(eBASE base);

    // ---- in the field
    eBASE CheckAIToBaseBackUpBasic() const;
    eBASE CheckAIToBaseBackUpAdd() const;
    bool CheckAIToDelBaseBackUp() const;
    // Once a play: behind the base that the outfielder will throw to, by where the ball went and who is on.
    std::optional<Vec3> ChoosePlaceBehindBase();
    bool IsLookBack() const;
    void SetAnimLookBack(eDirection direction);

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
    void OnEnterToReady01(int stateID, int frame);
    void OnEndAnimToSetupReady(int, int) { SetAnimToPitchIdle(true); }
    void OnEndAnimToWideReady(int, int) { SetAnimToPitchIdle(false); }
    void OnEndAnimToReady(int, int) { SetAnimToPitchIdle(IsSetup()); }
    void OnEnterAniToIdle(int stateID, int frame);
    void WideNSetIdle(int stateID, int frame);
    void OnExitToIdle(int stateID, int frame);
    void OnAninterToPitchA(int stateID, int frame);
    void OnEnterToPitchA(int stateID, int frame);  // a batter may know the pitch by now
    void OnFrameUpdateToPitch(int stateID, int frame);
    void OnEndAnimToPitchA(int, int) { ChangeToState(GetStateToPitchB(IsSetup()), 0); }
    void OnEnterAniPitchB(int stateID, int frame);
    void OnEnterToPitchB(int stateID, int frame);  // the ball leaves the hand
    void OnEndAnimToPitchB(int stateID, int frame);
    void OnChangeAnimToPitchB(int stateID, int frame);
    void OnFrameUpdateToCombackToMound(int stateID, int frame);
    void OnEndAnimToCombackToMound(int stateID, int frame);
    void OnEndAnimToStand(int stateID, int frame);
    void OnFixedUpdateToDown(int stateID);
    void OnEndAnimToLookback(int, int) { SetAnimIdle(eDefenderAimToWait::None); }
    void OnFrameUpdateToCheckBall(int stateID, int frame);
    void OnEndAnimToCheckBall(int stateID, int frame);
    void OnEndAnimToSing(int, int) { ChangeToState(eStateToPitcher::Set_Idle, 0.2f); }
    void OnEnterToGood(int, int) { SetFace(eFaceExpression::Smile); }
    void OnChangeAnimToGood(int, int) { SetFace(eFaceExpression::Normal); }
    void OnEnterToKKK(int, int) { SetFace(eFaceExpression::Smile); }
    void OnChangeAnimToKKK(int, int) { SetFace(eFaceExpression::Normal); }
    void OnEndAnimToKKK(int stateID, int frame);  // off to the dugout
    void OnEnterToSad(int, int) { SetFace(eFaceExpression::Cry); }
    void OnChangeAnimToSad(int, int) { SetFace(eFaceExpression::Normal); }
    void OnExitAnimToPitcher(int stateID, int frame) override;
    // Those of single players; _Skills
    void OnEnterToYolenGood(int stateID, int frame);
    void OnFixedUpdateYolenGood(int stateID, int frame);
    void OnEnterToYolenGoodWithIlse(int, int) { SetFace(eFaceExpression::Smile); }
    void OnFixedUpdateYolenGoodWithIlse(int stateID, int frame);
    void OnEndAnimToYolenGood(int stateID, int frame) { OnEndAnimToKKK(stateID, frame); }
    void OnChangeAnimToYolenGood(int, int) { SetFace(eFaceExpression::Normal); }
    void OnEnterToHaldorIdle(int stateID, int frame);
    void OnFrameUpdateToHaldorIdle(int stateID, int frame);
    void SetReadyYolen(int stateID, int frame);
    void SetReadyYolenWithIlse(int stateID, int frame);
    void OnEnterToBalthusReady(int stateID, int frame);
    void OnFrameUpdateToBalthusReady(int stateID, int frame);
    void OnExitToBalthusReady(int stateID, int frame);
    void OnAninterToRuvikStand(int stateID, int frame);
    void OnFrameUpdateToRuvikStand(int stateID, int frame);
    void OnEnterToGoodForRuvik(int stateID, int frame);
    void OnFrameUpdateForRuvik(int stateID, int frame);
    void OnEnterVedaReady(int stateID, int frame);
    void OnEnterToGoodForVeda(int stateID, int frame);
    void OnEndAnimToRolfSkill(int stateID, int frame);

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
    void SetBaseToCheck(eBASE base) { m_eCheckBase = base; }
    int GetRankPitchType() const;  // how many of his pitches are better than this one
    int GetPitchAreaPoint() const;
    int GetPitchSpeed() const { return ToInt(m_pPitchInfo.m_fGaugeSpeed / 0.34f); }
};
