#pragma once
// One player card as it takes part in a match or is shown on a screen: who he is, what he can do just now, what he has
// done, and what his skills add.
//
// A stat passes through stages: the card's value, the value at the player's level (Get_MyStat), the shown value with
// the bonuses of the match (View...), the real value with the team's handicap and a floor (Real...), and a fraction of
// the highest stat, which the formulas of the match read (GetStatTo...).
//
// Sources by duty: KXPlayerInfo.cpp (the object), _Stats, _Pitching, _Field, _Records, _Conditions, _SkillStats,
// _Skills.
#include "Script/Data/Model/ObscuredPlayerInfo.h"
#include "Script/Data/Tables/Records/PlayerCards.h"
#include "Script/Match/Players/PlayerRecords.h"
#include "Script/Match/Players/TeamData.h"

class KXAction;
class KXActionDefender;
class KXActionHitter;
class KXActor;
class KXSkill;
class KXUIStrikeZone;
struct EquipmentData;
struct KXBodyTypeData;
struct SkillData;

class KXPlayerInfo : public Record, public Tracked {
public:
    using Unlisted_ = void;  // the rest belongs to the match
    FIELDS(PlayerSeq, CardUID, Health)

    KXPlayerInfo() = default;

    void Initialize();    // when the player comes onto the field
    void InitToRecord();  // starts the records of the match anew
    void Set_ServerPlayerInfo(const PacketData::pd_PlayerInfo& pServerInfo, int64_t iTeamUID, int iUserLevel);
    std::shared_ptr<KXPlayerInfo> DeepCopy() const;  // for snapshots: without server data, mood and skill record
    void CopyTo(const KXPlayerInfo* pSource);        // from the source into this one; team and card stay
    void DeepCopyOfRecord(KXPlayerInfo& copy) const;
    void CopyOfRecordTo(const KXPlayerInfo* pSource);
    void CopyToSever() {}

    // ---- the card. Without a card record: one with all at 0.
    const StaticData::sd_PlayerCard& Card() const { return m_pCardData ? *m_pCardData : NoCard(); }
    StaticData::sd_PlayerCard& OwnCard();  // a copy for this player alone, for tools that change a card
    int iCardUID() const { return Card().CardUID; }
    int iPlayerID() const { return Card().CardUID; }
    const std::string& strPlayerName() const { return Card().PlayerName; }
    const std::string& GetStrToYearName() const { return Card().PlayerName; }
    std::string GetStrToYear() const { return {}; }
    int iBackNumber() const { return Card().BackNumber; }
    int iHeight() const { return Card().Height; }
    int iWeight() const { return Card().Weight; }
    int iBodyType() const { return Card().BodyType; }
    int iBodyScale() const { return Card().BodyScale; }
    float BodySacale() const { return static_cast<float>(Card().BodyScale) * 0.01f; }  // along all three axes
    eBodyType GetBodyType() const;
    float GetRevisionHeight() const;  // metres by which the body type stands higher
    float Mpt() const { return Card().Mpt; }
    float BaseVelocity() const { return Card().Velocity; }
    float BaseMoveMent() const { return Card().Movement; }
    float BaseSpin() const { return Card().Spin; }
    std::string strShoes() const { return "T1"; }
    std::string strClubToUnifor() const;
    Color GetColorToGrade() const { return {1, 1, 1, 1}; }
    const EquipmentData* GetEquipData(int iEquipID) const;
    bool IsThrowingLeft() const { return Card().ThrowingHand == eDirection::Left; }
    eDirection eThrowingHand() const { return Card().ThrowingHand; }
    eDirectionBatting eBattingHand() const { return Card().BattingHand; }
    // These bear the names of their types.
    ::eGroupPosition eGroupPosition() const { return Card().GroupPosition; }
    ::eCardGrade eCardGrade() const { return Card().CardGrade; }
    ::ePitchForm ePitchForm() const { return Card().FormPitch; }
    ::eFaceType eFaceType() const { return Card().FaceType; }
    ::eEyeType eEyeType() const { return Card().EyeType; }
    ::eMouthType eMouthType() const { return Card().MouthType; }
    ::eSkinColor eSkinColor() const { return Card().SkinColor; }
    ::eFashionType eFashionType() const { return Card().FashionType; }
    ::eHairType eHairType() const { return Card().HairType; }
    eBOOL eEyePatch() const { return Card().EyePatch; }
    ::eHairColor eHairColor() const { return Card().HairColor; }
    ::eGlassesType eGlassesType() const { return Card().GlassesType; }
    ::eGlassesColor eGlassesColor() const { return Card().GlassesColor; }
    ::eFaceHairType eFaceHairType() const { return Card().FaceHairType; }
    ::eFaceHairColor eFaceHairColor() const { return Card().FaceHairColor; }
    ::eGloveType eGloveType() const { return Card().GloveType; }
    ::eGloveColor eGloveColor() const { return Card().GloveColor; }
    ::eBatType eBatType() const { return Card().BatType; }
    ::eBatColor eBatColor() const { return Card().BatColor; }
    ::eGloveHitterType eGloveHitterType() const { return Card().GloveHitterType; }
    ::eGuardHitterType eGuardHitterType() const { return Card().GuardHitterType; }
    ::eGuardHitterColor eGuardHitterColor() const { return Card().GuardHitterColor; }

    // ---- the team
    bool IsUser() const;
    bool IsHome() const;
    bool IsHomeTo3DManager() const;
    bool IsHitter() const;  // a pitcher too while his side bats
    int iHandiCapInitValue() const;
    int iHandiCapAccumulatedValue() const;
    int iStartingPitcherBuff() const { return 0; }
    int iBullpenPitcherBuff() const { return 0; }
    int iHitterBuff() const { return 0; }
    bool bIsSamePlayerID() const { return _bissameplayerId; }

    // ---- stats
    float Get_MyStat(eStatType eType) const;  // at the player's level; 49 for what is none of the ten
    float BasePower() const { return GetBaseStatToPower(); }
    float BaseContact() const { return GetBaseStatToContact(); }
    float BaseRunSpeed() const { return GetBaseStatToRunSpeed(); }
    float BaseThrowing() const { return GetBaseStatToThrowing(); }
    float BaseDefend() const { return GetBaseStatToDefend(); }
    float BaseControl() const { return GetBaseStatToControl(); }
    float BaseStamina() const { return GetBaseStatToStamina(); }
    float GetBaseStatToPower() const;  // the card's
    float GetBaseStatToContact() const;
    float GetBaseStatToRunSpeed() const;
    float GetBaseStatToThrowing() const;
    float GetBaseStatToDefend() const;
    float GetBaseStatToControl() const;
    float GetBaseStatToStamina() const;
    float GetCalculatingStatToContact() const;  // at his level
    float GetCalculatingStatToRunSpeed() const;
    float GetCalculatingStatToThrowing() const;
    float GetCalculatingStatToDefend() const;
    float GetCalculatingStatToControl() const;
    float GetCalculatingStatToStamina() const;
    float ViewPower() const { return GetViewStatToPower(); }
    float ViewContact() const { return GetViewStatToContact(); }
    float ViewRunSpeed() const { return GetViewStatToRunSpeed(); }
    float ViewThrowing() const { return GetViewStatToThrowing(); }
    float ViewDefend() const { return GetViewStatToDefend(); }
    float ViewControl() const { return GetViewStatToControl(); }
    float ViewStamina() const { return GetViewStatToStamina(); }
    float GetViewStatToPower() const;  // shown
    float GetViewStatToContact() const;
    float GetViewStatToRunSpeed() const;
    float GetViewStatToThrowing() const;
    float GetViewStatToDefend() const;
    float GetViewStatToControl() const { return GetBaseToStatToControl(); }
    float GetBaseToStatToControl() const;
    float GetViewStatToStamina() const;
    float RealPower() const;
    float RealContact() const;
    float RealRunSpeed() const;
    float RealThrowing() const;
    float RealDefend() const;
    static float NormalizeOfStat(float fStat);
    float GetStatToHitPower() const;
    float GetStatToAddHitPower() const;
    float GetStatToHitContact() const;
    float GetStatToAddHitContact() const;
    float GetStatToDefense() const;
    float GetNotNoamllizeStatToDefense() const;
    float GetNotNoamllizeStatToThrow() const;
    float GetStatToControl() const;
    float GetStatToStamina() const;
    float NormalizeOfStamina() const;
    float NormalizeOfHealth() const;
    float PitcherDecreaseHelth() const;
    void DecreaseHealthToPitcher(float) {}
    void DecreaseHealthToHitter() {}
    static Vec3 GetDecreaseStaminaToPosition(eDefensePosition ePos);
    static float GetStatDecreaseAtHealth(float fHealth);         // what a tired batter has left
    static float GetStatPitcherDecreaseAtHealth(float fHealth);  // and a tired pitcher
    float GetStatDecreaseAtMpt() const;  // a pitcher beyond his pitch limit, in the ranked league
    float GetTotalViewStatToHitter() const;
    float GetTotalViewStatToPitcher() const;
    float GetTotalViewStat() const;
    int GetAverageStat() const;
    int GetAverageStatElseStaminaStat() const { return std::max(GetAverageStat(), 0); }
    float ViewAbilityAverage() const { return static_cast<float>(GetAverageStat()); }
    int CompAbilityAverage();  // computed once

    // Bonuses of the match that enter the shown stats.
    int GetAddStatToChallengeHit(eStatType eType) const;
    int GetAddStatContact(eEffectActive eActive) const;  // from the catcher of the side at bat
    int GetAdditionalStatByBuff(eStatType eType) const;  // from the pitcher of the own side
    float GetSkillRunStat() const;
    int GetAddStatThrow() const { return GetKeyStoneBuffThrow(); }
    int GetAddStatToEquip(eStatType) const { return 0; }
    int GetAddStatToUserItem(eStatType) const { return 0; }
    int GetHitterToAddUniformEffectStat(eStatType) const { return 0; }
    int GetPithcerToAddUniformEffectStat(eStatType) const { return 0; }

    // ---- pitching
    std::vector<ePitchType> GetPitchType() const;  // the pitches he throws, in slot order
    int GetCountToPitch() const;
    bool IsPitchType(ePitchType eType) const { return GetIndexToPitchSlot(eType) != 0; }
    int GetIndexToPitchSlot(ePitchType eType) const;  // 1 to 5, 0 when none holds it
    int GetMinPitchStat(ePitchType) const { return 50; }
    int BasePitchSlot1Stat() const { return GetBaseStatToPitchSlot1(); }
    int BasePitchSlot2Stat() const { return GetBaseStatToPitchSlot2(); }
    int BasePitchSlot3Stat() const { return GetBaseStatToPitchSlot3(); }
    int BasePitchSlot4Stat() const { return GetBaseStatToPitchSlot4(); }
    int BasePitchSlot5Stat() const { return GetBaseStatToPitchSlot5(); }
    int BasePitchSlot6Stat() const { return GetBaseStatToPitchSlot6(); }
    int GetBaseStatToPitchSlot1() const { return BaseOfSlot(1); }
    int GetBaseStatToPitchSlot2() const { return BaseOfSlot(2); }
    int GetBaseStatToPitchSlot3() const { return BaseOfSlot(3); }
    int GetBaseStatToPitchSlot4() const { return BaseOfSlot(4); }
    int GetBaseStatToPitchSlot5() const { return BaseOfSlot(5); }
    int GetBaseStatToPitchSlot6() const { return BaseOfSlot(6); }
    int GetCalculatingStatToPitchSlot1() const { return BaseOfSlot(1); }
    int GetCalculatingStatToPitchSlot2() const { return BaseOfSlot(2); }
    int GetCalculatingStatToPitchSlot3() const { return BaseOfSlot(3); }
    int GetCalculatingStatToPitchSlot4() const { return BaseOfSlot(4); }
    int GetCalculatingStatToPitchSlot5() const { return BaseOfSlot(5); }
    int GetCalculatingStatToPitchSlot6() const { return BaseOfSlot(6); }
    int ViewPitchSlot1Stat() const { return GetViewStatToPitchSlot1(); }
    int ViewPitchSlot2Stat() const { return GetViewStatToPitchSlot2(); }
    int ViewPitchSlot3Stat() const { return GetViewStatToPitchSlot3(); }
    int ViewPitchSlot4Stat() const { return GetViewStatToPitchSlot4(); }
    int ViewPitchSlot5Stat() const { return GetViewStatToPitchSlot5(); }
    int ViewPitchSlot6Stat() const { return GetViewStatToPitchSlot6(); }
    int GetViewStatToPitchSlot1() const { return ViewOfSlot(1); }
    int GetViewStatToPitchSlot2() const { return ViewOfSlot(2); }
    int GetViewStatToPitchSlot3() const { return ViewOfSlot(3); }
    int GetViewStatToPitchSlot4() const { return ViewOfSlot(4); }
    int GetViewStatToPitchSlot5() const { return ViewOfSlot(5); }
    int GetViewStatToPitchSlot6() const { return ViewOfSlot(6); }
    int GetBaseStatToPitch(ePitchType eType) const;
    int GetCalculatingStatToPitch(ePitchType eType) const { return GetBaseStatToPitch(eType); }
    int GetViewStatToPitch(ePitchType eType) const;
    float GetBaseToPitch(ePitchType eType) const {
        return NormalizeOfStat(static_cast<float>(GetBaseStatToPitch(eType)));
    }
    float GetStatToPitch(ePitchType eType) const;
    float GetStatToPitch(ePitchType, int /*uniform effect*/) const { return 0; }
    float GetStatToPitch() const;  // control, velocity, movement and spin together
    float GetStatToAvePitch() const;
    ePitchType GetPitchTypeToHighStat() const;
    ePitchType GetPitchTypeToLowStat() const;
    float GetViewStatToHighPitchStat() const;
    std::vector<ePitchType> GetPitchTypeToFast() const;
    std::vector<ePitchType> GetPitchTypeToBreaking() const;
    float ViewVelocity() const { return GetViewStatToVelocity(); }
    float ViewMovement() const { return GetViewStatToMovement(); }
    float ViewSpin() const { return GetViewStatToSpin(); }
    float GetViewStatToVelocity() const;
    float GetViewStatToMovement() const;
    float GetViewStatToSpin() const;
    float GetStatToPitchBallSpeed() const;
    float GetStatToPitchBallSpeed(ePitchType eType) const;
    float GetStatToPitchBallMovemnet() const;  // near 1 for little movement
    float GetStatToPitchBallSpin() const;
    float GetStatToPitchBallControl() const;
    float NormalizeOfPitcherCalcTraceBatError() const;
    int GetPitcherBuff() const { return 0; }

    // ---- fielding and running, in metres a second, chances and clip speeds
    Vec4 GetDefErrorMinMaxGap() const;
    Vec4 GetDefThrowErrorMinMaxGap() const;
    float GetDefaultErrorMin() const;
    float GetDefaultErrorMax() const;
    float GetDefaultThrowErrorMin() const;
    float GetDefaultThrowErrorMax() const;
    float GetStatToError() const;
    float GetStatToThrowError() const;
    float GetDefThrowErrorHardPercent(float fDist) const;
    static float GetErrorApplyRatioByEloPoint(float eloPoint);
    float GetStatToDelayCatch() const;
    float GetCatchSpeed() const;
    float GetThrowSpeed() const;
    float GetStatToRunSpeedOfRunner() const;
    float GetStatToRunSpeedOfDefender() const;
    float GetStatToThrowSpeed(float ratio = 1) const;
    float GetStatToAddThrow(bool bSkillEffect = false, bool bRelayCheck = false) const;  // a part of the distance
    float GetStatToAddThrowBySkill() const;
    float GetStatToAddThrowByJumpCatchThrowSkill() const;

    // ---- experience: the server keeps it
    int GetExpOfPlayer() const { return 0; }
    int GetExpOfPlayer_Convert() const { return 0; }
    int GetExpOfHitter() const { return 0; }
    int GetExpOfPitcher() const { return 0; }
    float GetLevelExpPercent(int /*omit*/) const { return 0; }
    float GetLevelExpPercent(int /*exp*/, int /*omit*/) const { return 0; }
    float GetHitterExpPercent(eStatType) const { return 1; }
    float GetPitchExpPercent(eStatType) const { return 1; }
    int GetAddStatToExpOfHitter(eStatType) const { return 0; }
    int GetAddStatToExpOfPitch(eStatType) const { return 0; }
    std::vector<float> GetPitchExpPercentList() const { return std::vector<float>(GetPitchType().size(), 1.0f); }
    float GetCalcExpRateStatToContact() const { return Card().Contact; }
    float GetCalcExpRateStatToRunSpeed() const { return Card().RunSpeed; }
    float GetCalcExpRateStatToThrowing() const { return Card().Throwing; }
    float GetCalcExpRateStatToDefend() const { return Card().Defend; }
    int GetCalcExpRateStatToPitchSlot1() const { return Card().PitchSlot1Stat; }
    int GetCalcExpRateStatToPitchSlot2() const { return Card().PitchSlot2Stat; }
    int GetCalcExpRateStatToPitchSlot3() const { return Card().PitchSlot3Stat; }
    int GetCalcExpRateStatToPitchSlot4() const { return Card().PitchSlot4Stat; }
    int GetCalcExpRateStatToPitchSlot5() const { return Card().PitchSlot5Stat; }
    int GetCalcExpRateStatToPitchSlot6() const { return Card().PitchSlot6Stat; }
    int GetCalcExpRateStatToPitch(ePitchType eType) const;
    float GetTotalCalcExpRateStatToPitcher() const;
    int GetLevel(bool bBoost) const;

    // ---- records
    void WriteRecordToBatter(KXActor* pActor, eWriteRecordToBatter eRecord, int iVolume, int iHomeRunScore = -1);
    void WriteLastRecordToHitter(eWriteRecordToBatter eRecord);
    void WriteRecordToToday(eWriteRecordToBatter eRecord, int iVolume, int iHomeRunScore);
    void WriteRecordToPitcher(KXActor* pActor, eWriteRecordToPitcher eRecord, int iVolume);
    void WriteRecordToPitcherOfPitch(ePitchType eType, int iVolume);
    void SendServerBatterRecord(KXActor* pActor, eWriteRecordToBatter eRecord, int iVolume) const;
    void SendServerPitcherRecord(KXActor* pActor, eWriteRecordToPitcher eRecord, int iVolume) const;
    bool HasRecordOfHitter() const;
    bool HasRecordOfPitcher() const;
    bool HasRecord() const { return IsHitter() ? HasRecordOfHitter() : HasRecordOfPitcher(); }

    // ---- mood: changes are in points of a hundred
    void SetMentalState(int iChange);
    void HitterMentalCheck(eWriteRecordToBatter eRecord, int iVolume);
    void PitcherMentalCheck(eWriteRecordToPitcher eRecord, int iVolume);
    int GetMental() const { return 1; }

    // ---- skills of the card: three slots, the first of which the match code watches
    const SkillData* GetSkillData(int iSkillID) const;  // or none
    const SkillData* GetSkillData() const;              // of the first slot
    const SkillData* Get_MySkillData() const { return GetSkillData(); }
    const SkillData* GetSkillCondition(eSkillCondition eCondition) const;  // the first slot that has it
    bool CheckSkillCondition(eSkillCondition eCondition) const { return GetSkillCondition(eCondition) != nullptr; }
    int GetValue(eSkillCondition eCondition, int num_special) const;
    KXSkill* GetSkillObject() const;  // of the first slot, or none
    template<class T> T* GetSkill() const { return dynamic_cast<T*>(GetSkillObject()); }
    void ActiveSkillEffect(eEffectActive eActive);
    std::string GetUISkillEffectForRunner();
    bool IsSetAttribute(int iID) const;
    bool IsSetEquipment(int) const { return false; }
    int GetAddStatToAdditiveStat(eStatType) const { return 0; }
    int GetAddStatToAddEffect(eStatType) const { return 0; }
    static bool IsCommonToAtturibute(const SkillData& skill);
    static bool IsAttatckToAtturibute(const SkillData& skill);
    static bool IsDefendToSkill(const SkillData& skill);

    // Whether a skill is on now. Outside a match none is.
    bool IsOnCondition(eSkillCondition eConKind, int iAttributeID) const;
    bool IsOnCondition(int iSkillID) const;
    bool IsOnCondition() const;                            // the first slot that holds a skill
    bool IsOnCondition(eSkillCondition eCondition) const;  // the first slot only: another slot's skill answers false
    bool IsOnConditionSkillEffect(int iSkillID) const;     // whether its effect is to be shown
    bool IsConditionOnRunner() const;
    bool IsConditionOnBase3() const;
    bool IsConditionOnBaseAll() const;
    bool IsConditionPitchFirst() const;
    bool IsConditionStrike2() const;
    bool IsConditionOut2() const;
    bool IsConditionLoseScore() const;
    bool IsConditionWinScore() const;
    bool IsConditionLastInning() const;
    bool IsConditionNonRunner() const;
    bool IsConditionOnPitcher(eEnterOrder eOrder) const;

    // ---- what the skills add to a stat. With a condition to pass over: all others count, on or not.
    int GetAddStatToSkill(eStatType eType) const;
    int GetAddStatToSkill(eStatType eType, eSkillCondition ePassCondition) const;
    int GetSkillStat(eStatType eType, int iSkillID) const;
    int GetSkillStat(eStatType eType, int iSkillID, eSkillCondition ePassCondition) const;
    int GetSkillStat(eStatType eType, const SkillData& skill) const;
    float GetViewStatToPower(eSkillCondition ePassSkillCondition) const;
    float GetViewStatToNotSkillPower() const;
    float GetViewStatToContact(eSkillCondition ePassSkillCondition) const;
    float GetNotSkillBuffStatToRunSpeed() const;
    float GetViewStatToNotSkillBuffVelocity() const;
    float GetViewStatToNotSkillBuffSpin() const;
    float GetStatSkillCheckPith() const;
    void SetPitchContact(int) {}
    float GetStatToBodyInsideBall(eStatType eType) const;  // for the pitch that flies just now
    float GetStatToBodyOutsideBall(eStatType eType) const;
    float GetStatToHighBall(eStatType eType) const;
    float GetStatToLowBall(eStatType eType) const;
    float GetStatToCenterBall() const;
    float GetStatToFastBallHitPower() const;
    float GetStatToBreakingBallHitPower() const;
    float GetStatToFisrtHitPower() const;
    float GetOnFaul() const;
    float GetKeepHittingConPowUp(int iCheck) const;  // 0 power, 1 contact, -1 either
    int GetChargedSwingSkillPowerValue(const SkillData& skill) const;
    int GetChargedSwingSkillContactValue(const SkillData& skill) const { return GetChargedSwingSkillPowerValue(skill); }
    int GetKeyStonBufStatThrow() const;
    int GetKeyStonBufStatDefend() const;
    float GetRunnerAddSliderUp(bool bStatAddCheck) const;
    int GetVelocityByAllRunSpeedUp() const;
    float GetFoulSpinUp() const;
    float GetStrikeOutBuff() const;

    // ---- skill effects: batting
    int GetTeamContactBuff() const;
    float GetBallReduceAdventage() const;
    float GetOnBase2() const;
    float GetFullCountSkill() const;
    bool IsHomerunCelemony() const { return CheckSkillCondition(eSkillCondition::HomerunCelemony); }
    bool IsMentalRevise() const { return CheckSkillCondition(eSkillCondition::MentalRevise); }
    bool IsMentalNormal() const { return CheckSkillCondition(eSkillCondition::MentalNormal); }
    float AddMentalBuff(float fValue) const;
    bool IsSameBall() const { return CheckSkillCondition(eSkillCondition::SameBall); }
    bool IsCurveShotSkill(float fy, float power) const;
    bool IsLeftCurveShotSkill(float fy, float power) const;
    float GetCurveValueByLeftCurveShotSkill(Vec3 dir) const;
    static float GetDirectionRatio(Vec3 dir);
    float GetSlowValueByLeftCurveShotSkill() const;
    bool IsCurvePowerfulPush(float fx) const;

    // ---- skill effects: pitching and catching. The three that answer by chance draw at every call.
    float GetValueFastballSpeedDown() const;
    bool IsPitchingPrediction() const;
    bool GetPitchPercentSkill() const;
    bool GetPitchingEyeSkill() const;
    bool GetStrike2ControlSkill() const;
    bool GetGradeKiller() const;
    bool GetVelocityByHitAndScore() const;
    bool IsPitchSuggest() const;
    int GetPitchSuggest() const;
    int GetPitchSuggestProbability() const;
    bool IsAutoCheckSkill() const;
    float GetSpecial2() const;
    float GetStrike2ControlArea() const;
    static int RunnerExist();  // the furthest runner's base, 0 when none
    float GetPitcherControlUp() const;
    float ControlUpByPitchCount() const;
    int GetBuffDefend() const;
    int GetLosingPointSkill() const;
    int GetTeamDefendUp() const;
    int GetChangePitcherSkill() const;
    int GetBuffVelocity() const;
    int GetBuffSpin() const;
    void SetAttributeStatToChangeInning();
    void CheckChangeInning();
    void CheckRecoverByK();
    void SetAttributeStatLosingPoint(bool bLosing) { SkillRecordInfo.bSpinUpByScore = bLosing; }
    void EffectAllRunSpeedUp(KXAction* pAction);
    void SoundPlayAllRunSpeedUp();

    // ---- skill effects: running and bunting
    float AddLeadLength() const;
    float AddSlidingLen() const;
    float AddBuntArea() const;
    bool IsTagupSpeed() const;
    bool IsRunningToHome() const;
    float GetHeadFirst(bool bUturn) const;
    bool GetStealingPerfectSkill() const;
    float GetStealingSkillForStealPercent() const;
    float GetStealingSkillHitPower() const;
    void IsBuntRunSpeed();  // sets iBuffSpeed
    float GetRunningTo1B(bool bHaveSkillCheck) const;
    float GetRunningAcceleration(bool bUturn) const;
    // Starts and ends the runs that skills show. The runner's own tick calls it; the two values above only answer.
    void CheckSkillRun();

    // ---- skill effects: fielding
    float GetRunSpeedByChasingBallSkill() const;
    bool IsSuperCatch() const;
    bool IsNoErrorCatch() const { return CheckSkillCondition(eSkillCondition::NoError); }
    bool IsDiveRoll() const;
    float GetFastStanding() const;
    bool GetHandThrowSkill() const { return CheckSkillCondition(eSkillCondition::HandThrow); }
    bool GetErrorByLineDriveSkill() const { return CheckSkillCondition(eSkillCondition::ErrorByLineDrive); }
    float GetHighJumpCatchSkill() const;
    float GetHighJumpCatchThrow() const;
    int GetJumpCatchThrowRunDuration() const;
    int GetDefenseDelayBySkill(int value_delay) const;
    bool IsGunSlingerActivated() const { return IsOnCondition(eSkillCondition::GunSlinger); }
    bool IsDashCatch(eDirection3D eCatchXZ, int bound) const;
    float GetBoundByBuntSkill(bool bEffect) const;
    float GetActionRunSpeedByDefenseAniFast() const;
    float GetDefenseAnimationSpeed() const;

    // ---- skill effects: throwing
    float GetThrowErrorMinus() const;
    float GetThrowErrorPlus() const;
    float GetAccuracyThrow() const;
    float GetTeamThrowUp() const;
    bool IsUniqueThrowMotion() const;
    bool IsThrowSpeedMotion(bool checkSkillValue) const;
    bool IsFlyoutThrowUp() const;
    bool GetThrowAccuracySkill(bool bEffect) const;
    bool IsPerpectThrow() const;
    float GetDefendErrorMinus() const;

    // Second baseman and shortstop of one side help each other.
    KXAction* GetKeyStoneCombi() const;
    bool HaveKeystoneBuffSS2BStatUp() const;
    float GetErrorReductionBySS2BStatUp() const;
    int GetKeyStoneBuffThrow() const;
    int GetKeyStoneBuffDefend() const;

    bool CheckGetJumpCatchThrowActivate(int frame) const;
    float GetJumpCatchThrowRunSpeed(int frame, bool jump) const;
    float GetJumpCatchThrowRunSpeedRatio(int frame) const {
        return GetJumpCatchThrowRunSpeedRatio(GetSkillData(), frame);
    }
    float GetJumpCatchThrowRunSpeedRatio(const SkillData* pSkill, int frame) const;

    // ---- fields
    int64_t PlayerSeq = 0;
    int CardUID = 0;
    float Health = 0;
    std::shared_ptr<ObscuredPlayerInfo> m_pServerPlayerInfo;
    bool isNewCard = false;
    int64_t TeamUID = 0;
    float StartHealth = 0;
    eEnterOrder eOrderID = eEnterOrder::NONE;
    eOrderHitters eHitterOrderID = eOrderHitters::None;
    eDefensePosition eDefensePos = eDefensePosition::NONE;
    eDirection eBattingDir = eDirection::None;  // against the pitcher he faces
    eDirectionToSliding eSlidingDir = eDirectionToSliding::None;
    bool bIsEyeClose = false, bEyeCloseManually = false;
    ::eFaceExpression eFaceExpression = ::eFaceExpression::Normal;
    bool bIsIntrude = false;
    int iCompAverageStat = 0;
    bool _bissameplayerId = false;
    PitcherPlayerRecordInfo ServerPitcherRecord;  // of the match
    PitcherPlayerRecordInfo NowPitcherRecord;     // since the match last cleared it
    KXMentalInfo MentalInfo;
    KXSkillRecordInfo SkillRecordInfo;
    BatterPlayerRecordInfo ServerBatterRecord, NowBatterRecord;
    bool m_bIsLastToNotOut = false, m_bIsLastToThreeBuntFoul = false;  // the umpire's flags at his last strike-out
    eWriteRecordToBatter m_eLastRecordToBatter = eWriteRecordToBatter::None;
    OrderedMap<int, KXTodayBatterRecordInfo> m_dicTodayRecord;  // by plate appearance
    KXTodayBatterRecordInfo m_pInningHitterLastRecord;
    float m_fBPToHitting = 0;  // balance points
    bool m_bIsOnBPLimite = false;
    float m_fBPToError = 0;
    Ref<TeamData> m_pTeamInfo;
    int iBuffSpeed = 0;
    const StaticData::sd_PlayerCard* m_pCardData = nullptr;  // shared by all players of the card
    int iSort = 0;

private:
    using Skills = std::array<const SkillData*, 3>;  // none for an empty slot
    const Skills& GetSkills() const {
        const StaticData::sd_PlayerCard& card = Card();
        if (card.Skill1 != m_aSkillID[0] || card.Skill2 != m_aSkillID[1] || card.Skill3 != m_aSkillID[2]) FindSkills();
        return m_aSkill;
    }
    void FindSkills() const;
    static const StaticData::sd_PlayerCard& NoCard();
    const SkillData*
    FirstSkill(eSkillCondition eCondition) const;  // the first slot when it has the condition, else none
    const SkillData* LastSkill(eSkillCondition eCondition) const;
    float SumOfSpecial(eSkillCondition eCondition, int iNumber) const;
    float SumOf(eSkillCondition eCondition, int SkillData::*up, std::string_view strLog = {}) const;
    float InZone(eStatType eType, bool (KXUIStrikeZone::*isThere)() const, eSkillCondition eCondition,
                 std::string_view strLog) const;
    int SkillToPower(const SkillData& skill) const;
    int SkillToContact(const SkillData& skill) const;
    int SkillToRunSpeed(const SkillData& skill) const;
    int SkillToVelocity(const SkillData& skill) const;
    int FromFirstSkill(eStatType eType) const;
    int FromPositionBuff(eStatType eType) const;
    void ShowSkillEffect(eEffectActive eActive) const;
    void ShowFielderEffect(eEffectActive eActive) const;
    bool DrawsSkill(eSkillCondition eCondition) const;
    bool CaughtFirst() const;
    KXActionHitter* GetRunner() const;
    int BasesAhead(bool bUturn) const;
    const KXPlayerInfo* GetKeyStonePartner() const;
    const KXBodyTypeData* GetBody() const;
    float Override(Vec2 vPair) const;  // a developer's stat for this side, 0 when there is none
    float GetHitterHealth() const { return GetStatDecreaseAtHealth(Health); }
    float GetPitcherHealth() const { return GetStatPitcherDecreaseAtHealth(Health); }
    float RealPitchStat(ePitchType eType) const;
    int StatOfSlot(int iSlot) const;
    int BaseOfSlot(int iSlot) const;
    int ViewOfSlot(int iSlot) const;
    bool IsOutFielder() const { return Card().GroupPosition == ::eGroupPosition::OutFielder; }

    std::shared_ptr<StaticData::sd_PlayerCard> m_pOwnCard;
    mutable Skills m_aSkill{};  // of these ids: asked many times a tick
    mutable std::array<int, 3> m_aSkillID{};
    mutable const KXBodyTypeData* m_pBody = nullptr;  // of this type; read at every step he takes
    mutable int m_iBodyType = INT32_MIN;
    mutable int m_iNesting = 0;
    int m_iSkillRun = 0;  // bases ahead for which the faster run has begun
};
