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
#include "Script/Data/Rules/ObscuredPlayerInfo.h"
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

    void Initialize();  // when the player comes onto the field
    void Set_ServerPlayerInfo(const PacketData::pd_PlayerInfo& serverInfo, int64_t teamUID, int userLevel);
    std::shared_ptr<KXPlayerInfo> DeepCopy() const;  // for snapshots: without server data, mood and skill record
    void CopyTo(const KXPlayerInfo* source);         // from the source into this one; team and card stay
    void DeepCopyOfRecord(KXPlayerInfo& copy) const;

    // ---- the card. Without a card record: one with all at 0.
    const StaticData::sd_PlayerCard& Card() const { return m_pCardData ? *m_pCardData : NoCard(); }
    StaticData::sd_PlayerCard& OwnCard();  // a copy for this player alone, for tools that change a card
    int iCardUID() const { return Card().CardUID; }
    int iPlayerID() const { return Card().CardUID; }
    const std::string& strPlayerName() const { return Card().PlayerName; }
    const std::string& GetStrToYearName() const { return Card().PlayerName; }
    int iBackNumber() const { return Card().BackNumber; }
    int iHeight() const { return Card().Height; }
    float BodySacale() const { return static_cast<float>(Card().BodyScale) * 0.01f; }  // along all three axes
    eBodyType GetBodyType() const;
    float GetRevisionHeight() const;          // metres by which the body type stands higher
    float Mpt() const { return Card().Mpt; }  // his pitch limit
    std::string strClubToUnifor() const;
    Color GetColorToGrade() const { return {1, 1, 1, 1}; }
    bool IsThrowingLeft() const { return Card().ThrowingHand == eDirection::Left; }
    eDirection eThrowingHand() const { return Card().ThrowingHand; }
    eDirectionBatting eBattingHand() const { return Card().BattingHand; }
    // These bear the names of their types.
    ::eGroupPosition eGroupPosition() const { return Card().GroupPosition; }
    ::eCardGrade eCardGrade() const { return Card().CardGrade; }
    ::ePitchForm ePitchForm() const { return Card().FormPitch; }

    // ---- the team
    bool IsUser() const;
    bool IsHomeTo3DManager() const;
    int iHandiCapInitValue() const;
    int iHandiCapAccumulatedValue() const;

    // ---- stats
    float Get_MyStat(eStatType type) const;  // at the player's level; 49 for what is none of the ten
    float ViewPower() const { return GetViewStatToPower(); }
    float ViewContact() const { return GetViewStatToContact(); }
    float ViewRunSpeed() const { return GetViewStatToRunSpeed(); }
    float ViewThrowing() const { return GetViewStatToThrowing(); }
    float ViewDefend() const { return GetViewStatToDefend(); }
    float ViewControl() const { return GetViewStatToControl(); }
    float ViewStamina() const { return GetViewStatToStamina(); }
    float RealPower() const;
    float RealContact() const;
    float RealRunSpeed() const;
    float RealThrowing() const;
    float RealDefend() const;
    static float NormalizeOfStat(float stat);
    float GetStatToHitPower() const;
    float GetStatToAddHitPower() const;
    float GetStatToHitContact() const;
    float GetStatToAddHitContact() const;
    float GetStatToDefense() const;
    float GetNotNoamllizeStatToDefense() const;
    float GetNotNoamllizeStatToThrow() const;
    float GetStatToControl() const;
    float PitcherDecreaseHelth() const;
    void DecreaseHealthToPitcher(float) {}
    void DecreaseHealthToHitter() {}
    int GetAddStatContact(eEffectActive trigger) const;  // from the catcher of the side at bat

    // ---- pitching
    std::vector<ePitchType> GetPitchType() const;  // the pitches he throws, in slot order
    int GetCountToPitch() const;
    bool IsPitchType(ePitchType type) const { return GetIndexToPitchSlot(type) != 0; }
    int GetBaseStatToPitchSlot(int slot) const;  // 1 to 6
    int GetViewStatToPitchSlot(int slot) const;
    int GetBaseStatToPitch(ePitchType type) const;
    int GetViewStatToPitch(ePitchType type) const;
    float GetStatToPitch(ePitchType type) const;
    float GetStatToPitch() const;  // control, velocity, movement and spin together
    ePitchType GetPitchTypeToHighStat() const;
    float GetViewStatToHighPitchStat() const;
    float ViewVelocity() const { return GetViewStatToVelocity(); }
    float ViewMovement() const { return GetViewStatToMovement(); }
    float ViewSpin() const { return GetViewStatToSpin(); }
    float GetStatToPitchBallSpeed() const;
    float GetStatToPitchBallMovemnet() const;  // near 1 for little movement
    float GetStatToPitchBallSpin() const;
    float GetStatToPitchBallControl() const;
    float NormalizeOfPitcherCalcTraceBatError() const;

    // ---- fielding and running, in metres a second, chances and clip speeds
    float GetDefaultThrowErrorMin() const;
    float GetDefaultThrowErrorMax() const;
    float GetStatToError() const;
    float GetStatToThrowError() const;
    float GetDefThrowErrorHardPercent(float distance) const;
    static float GetErrorApplyRatioByEloPoint(float eloPoint);
    float GetStatToDelayCatch() const;
    float GetCatchSpeed() const;
    float GetThrowSpeed() const;
    float GetStatToRunSpeedOfRunner() const;
    float GetStatToRunSpeedOfDefender() const;
    float GetStatToThrowSpeed(float ratio = 1) const;
    float GetStatToAddThrow(bool showsEffect = false, bool isRelay = false) const;  // a part of the distance
    float GetStatToAddThrowBySkill() const;
    float GetStatToAddThrowByJumpCatchThrowSkill() const;

    // ---- experience: the server keeps it
    int GetLevel(bool isBoosted) const;

    // ---- records
    void WriteRecordToBatter(KXActor* actor, eWriteRecordToBatter record, int amount, int homeRunScore = -1);
    void WriteRecordToPitcher(KXActor* actor, eWriteRecordToPitcher record, int amount);
    void WriteRecordToPitcherOfPitch(ePitchType type, int amount);

    // ---- mood: changes are in points of a hundred
    void SetMentalState(int change);
    void HitterMentalCheck(eWriteRecordToBatter record, int amount);
    void PitcherMentalCheck(eWriteRecordToPitcher record, int amount);

    // ---- skills of the card: three slots, the first of which the match code watches
    const SkillData* GetSkillData(int skillID) const;  // or none
    const SkillData* GetSkillData() const;             // of the first slot
    const SkillData* Get_MySkillData() const { return GetSkillData(); }
    // Whether any slot has it, on or not. IsOnCondition, below, asks the first slot alone.
    bool CheckSkillCondition(eSkillCondition condition) const { return GetSkillCondition(condition) != nullptr; }
    int GetValue(eSkillCondition condition, int index) const;
    KXSkill* GetSkillObject() const;  // of the first slot, or none
    template<class T> T* GetSkill() const { return dynamic_cast<T*>(GetSkillObject()); }
    void ActiveSkillEffect(eEffectActive trigger);
    std::string GetUISkillEffectForRunner();

    // Whether a skill is on now. Outside a match none is.
    bool IsOnCondition(eSkillCondition condition, int attributeID) const;
    bool IsOnCondition(int skillID) const;
    bool IsOnCondition() const;                           // the first slot that holds a skill
    bool IsOnCondition(eSkillCondition condition) const;  // the first slot only: another slot's skill answers false
    bool IsOnConditionSkillEffect(int skillID) const;     // whether its effect is to be shown

    // ---- what the skills add to a stat. With a condition to pass over: all others count, on or not.
    int GetAddStatToSkill(eStatType type) const;
    int GetAddStatToSkill(eStatType type, eSkillCondition passCondition) const;
    float GetViewStatToPower(eSkillCondition passSkillCondition) const;
    float GetViewStatToContact(eSkillCondition passSkillCondition) const;
    float GetStatSkillCheckPith() const;            // his pitching stats in one number
    float GetKeepHittingConPowUp(int check) const;  // 0 power, 1 contact, -1 either
    float GetRunnerAddSliderUp(bool checksPitch) const;
    int GetVelocityByAllRunSpeedUp() const;
    float GetFoulSpinUp() const;
    float GetStrikeOutBuff() const;

    // ---- skill effects: batting
    float GetBallReduceAdventage() const;
    float GetOnBase2() const;
    float GetFullCountSkill() const;
    // How much larger skills make the area in which he meets the ball.
    float GetReachBySkill() const { return GetOnBase2() * GetFullCountSkill(); }
    bool IsHomerunCelemony() const { return CheckSkillCondition(eSkillCondition::HomerunCelemony); }
    bool IsCurveShotSkill(float directionY, float power) const;
    bool IsLeftCurveShotSkill(float directionY, float power) const;
    float GetCurveValueByLeftCurveShotSkill(Vec3 dir) const;
    static float GetDirectionRatio(Vec3 dir);
    bool IsCurvePowerfulPush(float angle) const;

    // ---- skill effects: pitching and catching. The three that answer by chance draw at every call.
    bool IsPitchingPrediction() const;
    bool GetPitchPercentSkill() const;
    bool GetPitchingEyeSkill() const;
    bool GetStrike2ControlSkill() const;
    bool GetGradeKiller() const;
    bool IsPitchSuggest() const;
    int GetPitchSuggest() const;
    bool IsAutoCheckSkill() const;
    float GetStrike2ControlArea() const;
    static int RunnerExist();  // the furthest runner's base, 0 when none
    float GetPitcherControlUp() const;
    float ControlUpByPitchCount() const;
    int GetBuffSpin() const;
    void SetAttributeStatToChangeInning();
    void SetAttributeStatLosingPoint(bool isLosing) { SkillRecordInfo.bSpinUpByScore = isLosing; }
    void EffectAllRunSpeedUp(KXAction* action);
    void SoundPlayAllRunSpeedUp();

    // ---- skill effects: running and bunting
    float AddLeadLength() const;
    float AddSlidingLen() const;
    float AddBuntArea() const;
    bool IsTagupSpeed() const;
    bool IsRunningToHome() const;
    float GetHeadFirst(bool evenBackwards) const;
    bool GetStealingPerfectSkill() const;
    float GetStealingSkillForStealPercent() const;
    float GetStealingSkillHitPower() const;
    void IsBuntRunSpeed();  // sets iBuffSpeed
    float GetRunningTo1B(bool evenElsewhere) const;
    float GetRunningAcceleration(bool evenBackwards) const;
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
    int GetDefenseDelayBySkill(int delay) const;
    bool IsGunSlingerActivated() const { return IsOnCondition(eSkillCondition::GunSlinger); }
    bool IsDashCatch(eDirection3D catchXZ, int boundCount) const;
    float GetBoundByBuntSkill(bool showsEffect) const;
    float GetActionRunSpeedByDefenseAniFast() const;
    float GetDefenseAnimationSpeed() const;

    // ---- skill effects: throwing
    float GetThrowErrorMinus() const;
    float GetThrowErrorPlus() const;
    float GetAccuracyThrow() const;
    bool IsUniqueThrowMotion() const;
    bool IsThrowSpeedMotion(bool checkSkillValue) const;
    bool IsFlyoutThrowUp() const;
    bool GetThrowAccuracySkill(bool showsEffect) const;

    // Second baseman and shortstop of one side help each other.
    KXAction* GetKeyStoneCombi() const;
    bool HaveKeystoneBuffSS2BStatUp() const;
    float GetErrorReductionBySS2BStatUp() const;
    int GetKeyStoneBuffThrow() const;

    bool CheckGetJumpCatchThrowActivate(int frame) const;
    float GetJumpCatchThrowRunSpeed(int frame, bool isJump) const;
    float GetJumpCatchThrowRunSpeedRatio(int frame) const {
        return GetJumpCatchThrowRunSpeedRatio(GetSkillData(), frame);
    }

    // ---- fields
    int64_t PlayerSeq = 0;
    int CardUID = 0;
    float Health = 0;
    std::shared_ptr<ObscuredPlayerInfo> m_pServerPlayerInfo;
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

private:
    void InitToRecord();  // starts the records of the match anew
    void CopyOfRecordTo(const KXPlayerInfo* source);

    // ---- stats
    float GetViewStatToPower() const;  // shown
    float GetViewStatToContact() const;
    float GetViewStatToRunSpeed() const;
    float GetViewStatToThrowing() const;
    float GetViewStatToDefend() const;
    float GetViewStatToControl() const { return GetBaseToStatToControl(); }
    float GetBaseToStatToControl() const;
    float GetViewStatToStamina() const;
    static float GetStatDecreaseAtHealth(float health);         // what a tired batter has left
    static float GetStatPitcherDecreaseAtHealth(float health);  // and a tired pitcher
    float GetStatDecreaseAtMpt() const;  // a pitcher beyond his pitch limit, in the ranked league

    // Bonuses of the match that enter the shown stats.
    int GetAddStatToChallengeHit(eStatType type) const;
    int GetAdditionalStatByBuff(eStatType type) const;  // from the pitcher of the own side
    float GetSkillRunStat() const;
    int GetAddStatThrow() const { return GetKeyStoneBuffThrow(); }

    // ---- pitching
    int GetIndexToPitchSlot(ePitchType type) const;  // 1 to 5, 0 when none holds it
    float GetViewStatToVelocity() const;
    float GetViewStatToMovement() const;
    float GetViewStatToSpin() const;

    // ---- fielding and running, in metres a second, chances and clip speeds
    Vec4 GetDefErrorMinMaxGap() const;
    Vec4 GetDefThrowErrorMinMaxGap() const;
    float GetDefaultErrorMin() const;
    float GetDefaultErrorMax() const;

    // ---- records
    void WriteLastRecordToHitter(eWriteRecordToBatter record);
    void WriteRecordToToday(eWriteRecordToBatter record, int amount, int homeRunScore);
    void SendServerBatterRecord(KXActor* actor, eWriteRecordToBatter record, int amount) const;
    void SendServerPitcherRecord(KXActor* actor, eWriteRecordToPitcher record, int amount) const;

    // ---- skills of the card: three slots, the first of which the match code watches
    const SkillData* GetSkillCondition(eSkillCondition condition) const;  // the first slot that has it

    // ---- what the skills add to a stat. With a condition to pass over: all others count, on or not.
    int GetSkillStat(eStatType type, const SkillData& skill) const;
    float GetViewStatToNotSkillPower() const;
    float GetNotSkillBuffStatToRunSpeed() const;
    float GetViewStatToNotSkillBuffVelocity() const;
    float GetViewStatToNotSkillBuffSpin() const;
    float GetStatToBodyInsideBall(eStatType type) const;  // for the pitch that flies just now
    float GetStatToBodyOutsideBall(eStatType type) const;
    float GetStatToHighBall(eStatType type) const;
    float GetStatToLowBall(eStatType type) const;
    float GetStatToCenterBall() const;
    float GetStatToFastBallHitPower() const;
    float GetStatToBreakingBallHitPower() const;
    float GetStatToFisrtHitPower() const;
    float GetOnFaul() const;
    int GetChargedSwingSkillPowerValue(const SkillData& skill) const;
    int GetChargedSwingSkillContactValue(const SkillData& skill) const { return GetChargedSwingSkillPowerValue(skill); }
    int GetKeyStonBufStatThrow() const;
    int GetKeyStonBufStatDefend() const;

    // ---- skill effects: batting
    int GetTeamContactBuff() const;
    bool IsMentalRevise() const { return CheckSkillCondition(eSkillCondition::MentalRevise); }
    bool IsMentalNormal() const { return CheckSkillCondition(eSkillCondition::MentalNormal); }

    // ---- skill effects: pitching and catching. The three that answer by chance draw at every call.
    int GetBuffDefend() const;
    int GetLosingPointSkill() const;
    int GetTeamDefendUp() const;
    int GetChangePitcherSkill() const;
    int GetBuffVelocity() const;
    void CheckChangeInning();
    void CheckRecoverByK();

    // ---- skill effects: throwing
    float GetTeamThrowUp() const;
    int GetKeyStoneBuffDefend() const;
    float GetJumpCatchThrowRunSpeedRatio(const SkillData* skill, int frame) const;

    using Skills = std::array<const SkillData*, 3>;  // none for an empty slot
    const Skills& GetSkills() const {
        const StaticData::sd_PlayerCard& card = Card();
        if (card.Skill1 != m_aSkillID[0] || card.Skill2 != m_aSkillID[1] || card.Skill3 != m_aSkillID[2]) FindSkills();
        return m_aSkill;
    }
    void FindSkills() const;
    static const StaticData::sd_PlayerCard& NoCard();
    // The first slot when it has the condition, else none.
    const SkillData* FirstSkill(eSkillCondition condition) const;
    const SkillData* LastSkill(eSkillCondition condition) const;
    float SumOfSpecial(eSkillCondition condition, int number) const;
    float SumOf(eSkillCondition condition, int SkillData::*bonusField, std::string_view log = {}) const;
    float InZone(eStatType type, bool (KXUIStrikeZone::*isThere)() const, eSkillCondition condition,
                 std::string_view log) const;
    static float Percent(int value) { return static_cast<float>(value) * 0.01f; }
    int SkillToPower(const SkillData& skill) const;
    int SkillToContact(const SkillData& skill) const;
    int SkillToRunSpeed(const SkillData& skill) const;
    int SkillToVelocity(const SkillData& skill) const;
    int FromFirstSkill(eStatType type) const;
    int FromPositionBuff(eStatType type) const;
    void ShowSkillEffect(eEffectActive trigger) const;
    void ShowFielderEffect(eEffectActive trigger) const;
    bool DrawsSkill(eSkillCondition condition) const;
    bool CaughtFirst() const;
    KXActionHitter* GetRunner() const;
    int BasesAhead(bool evenBackwards) const;
    const KXPlayerInfo* GetKeyStonePartner() const;
    const KXBodyTypeData* GetBody() const;
    float Override(eStatType type) const;  // a developer's stat for this side, 0 when there is none
    float GetHitterHealth() const { return GetStatDecreaseAtHealth(Health); }
    float GetPitcherHealth() const { return GetStatPitcherDecreaseAtHealth(Health); }
    float RealPitchStat(ePitchType type) const;
    int StatOfSlot(int slot) const;
    bool IsOutFielder() const { return Card().GroupPosition == ::eGroupPosition::OutFielder; }

    std::shared_ptr<StaticData::sd_PlayerCard> m_pOwnCard;
    mutable Skills m_aSkill{};  // of these ids: asked many times a tick
    mutable std::array<int, 3> m_aSkillID{};
    mutable const KXBodyTypeData* m_pBody = nullptr;  // of this type; read at every step he takes
    mutable int m_iBodyType = INT32_MIN;
    mutable int m_iNesting = 0;
    int m_iSkillRun = 0;  // bases ahead for which the faster run has begun

public:
    // Not called by the game itself.
    int GetAverageStatElseStaminaStat() const { return std::max(GetAverageStat(), 0); }
    void CopyToSever() {}
    std::string GetStrToYear() const { return {}; }
    std::string strShoes() const { return "T1"; }
    const EquipmentData* GetEquipData(int equipID) const;
    bool IsHome() const;
    int iStartingPitcherBuff() const { return 0; }
    int iBullpenPitcherBuff() const { return 0; }
    int iHitterBuff() const { return 0; }
    bool bIsSamePlayerID() const { return _bissameplayerId; }
    float GetStatToStamina() const;
    float NormalizeOfStamina() const;
    float NormalizeOfHealth() const;
    static Vec3 GetDecreaseStaminaToPosition(eDefensePosition position);
    float ViewAbilityAverage() const { return static_cast<float>(GetAverageStat()); }
    int CompAbilityAverage();  // computed once
    int GetAddStatToEquip(eStatType) const { return 0; }
    int GetAddStatToUserItem(eStatType) const { return 0; }
    int GetHitterToAddUniformEffectStat(eStatType) const { return 0; }
    int GetPithcerToAddUniformEffectStat(eStatType) const { return 0; }
    int GetMinPitchStat(ePitchType) const { return 50; }
    float GetBaseToPitch(ePitchType type) const {
        return NormalizeOfStat(static_cast<float>(GetBaseStatToPitch(type)));
    }
    float GetStatToPitch(ePitchType, int /*uniform effect*/) const { return 0; }
    float GetStatToAvePitch() const;
    ePitchType GetPitchTypeToLowStat() const;
    std::vector<ePitchType> GetPitchTypeToFast() const;
    std::vector<ePitchType> GetPitchTypeToBreaking() const;
    float GetStatToPitchBallSpeed(ePitchType type) const;
    int GetPitcherBuff() const { return 0; }
    bool IsHitter() const;  // a pitcher too while his side bats
    bool HasRecordOfHitter() const;
    bool HasRecordOfPitcher() const;
    bool HasRecord() const { return IsHitter() ? HasRecordOfHitter() : HasRecordOfPitcher(); }
    int GetMental() const { return 1; }
    int GetAddStatToAddEffect(eStatType) const { return 0; }
    int GetSkillStat(eStatType type, int skillID) const;
    int GetSkillStat(eStatType type, int skillID, eSkillCondition passCondition) const;
    void SetPitchContact(int) {}
    int GetPitchSuggestProbability() const;

    // Before all bonuses. A developer's stat stands for either.
    float GetBaseStatTo(eStatType type) const;         // the card's
    float GetCalculatingStatTo(eStatType type) const;  // at his level; of a pitch the card's

    // Experience: the server keeps it, so that the match knows the card's values alone.
    int GetExpOfPlayer() const { return 0; }
    int GetExpOfPlayer_Convert() const { return 0; }
    int GetExpOfHitter() const { return 0; }
    int GetExpOfPitcher() const { return 0; }
    float GetLevelExpPercent(int /*omit*/) const { return 0; }
    float GetLevelExpPercent(int /*exp*/, int /*omit*/) const { return 0; }
    float GetHitterExpPercent(eStatType) const { return 1; }
    float GetPitchExpPercent(eStatType) const { return 1; }
    std::vector<float> GetPitchExpPercentList() const { return std::vector<float>(GetPitchType().size(), 1.0f); }
    int GetAddStatToExpOfHitter(eStatType) const { return 0; }
    int GetAddStatToExpOfPitch(eStatType) const { return 0; }
    float GetCalcExpRateStatTo(eStatType type) const;
    int GetCalcExpRateStatToPitch(ePitchType type) const { return StatOfSlot(GetIndexToPitchSlot(type)); }
    float GetTotalCalcExpRateStatToPitcher() const;
    float GetTotalViewStatToHitter() const;
    float GetTotalViewStatToPitcher() const;
    float GetTotalViewStat() const;
    int GetAverageStat() const;
};
