// Stats: from the card's value to what the formulas of the match read.
#include "Script/Data/Model/HardValueTable.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/PresentationTables.h"
#include "Script/Framework/KXMath.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/MatchNow.h"

namespace {

struct HealthStep {
    float above, part;
};
constexpr HealthStep TiredHitter[] = {{50, 1}, {29, 0.5f}, {19, 0.4f}, {9, 0.3f}};
constexpr HealthStep TiredPitcher[] = {{59, 0.97f}, {49, 0.95f}, {39, 0.93f}, {29, 0.91f},
                                       {19, 0.88f}, {9, 0.85f},  {0, 0.8f}};

float PartLeft(std::span<const HealthStep> steps, float fHealth, float fLast) {
    for (const HealthStep& step : steps)
        if (fHealth > step.above) return step.part;
    return fLast;
}

int SlotOf(eStatType eType) { return static_cast<int>(eType) - static_cast<int>(eStatType::PitchSlot1) + 1; }
bool IsPitchSlot(eStatType eType) { return eType >= eStatType::PitchSlot1 && eType <= eStatType::PitchSlot6; }

}  // namespace

float KXPlayerInfo::GetStatDecreaseAtHealth(float fHealth) { return PartLeft(TiredHitter, fHealth, 0.2f); }
float KXPlayerInfo::GetStatPitcherDecreaseAtHealth(float fHealth) {
    return fHealth >= 70 ? 1 : PartLeft(TiredPitcher, fHealth, 0.75f);
}
float KXPlayerInfo::GetStatDecreaseAtMpt() const {
    if (Single::GameInfo()->m_eGameMode != PacketData::eGameMode::VexorLeague) return 1;
    KXTeam* pTeam = MatchNow::TeamOf(*this);
    KXActor* pPitcher = pTeam ? pTeam->GetActorToDefenseID(eDefensePosition::PITCHER) : nullptr;
    bool bTired = pPitcher && pPitcher->Info()->PlayerSeq == PlayerSeq && pPitcher->IsOverPitchCount();
    return bTired ? 0.8f : 1;
}

float KXPlayerInfo::Override(eStatType eType) const {
    Vec2 vPair = Single::Hard()->ForcedStat(eType);
    if (vPair.x == 0 && vPair.y == 0) return 0;
    return IsUser() ? vPair.x : vPair.y;
}

float KXPlayerInfo::Get_MyStat(eStatType eType) const {
    static const ClientGameData::ObscuredPlayerStatData none;
    const auto& stats = m_pServerPlayerInfo && m_pServerPlayerInfo->Stats ? *m_pServerPlayerInfo->Stats : none;
    switch (eType) {
    case eStatType::Power: return stats.Power;
    case eStatType::Contact: return stats.Contact;
    case eStatType::RunSpeed: return stats.RunSpeed;
    case eStatType::Throwing: return stats.Throwing;
    case eStatType::Defend: return stats.Defend;
    case eStatType::Control: return stats.Control;
    case eStatType::Stamina: return stats.Stamina;
    case eStatType::Velocity: return stats.Velocity;
    case eStatType::Movement: return stats.Movement;
    case eStatType::Spin: return stats.Spin;
    default: return 49;
    }
}

// ---- shown

float KXPlayerInfo::GetViewStatToPower() const {
    if (float fFixed = Override(eStatType::Power); fFixed != 0) return fFixed;
    int iBonus =
        GetAddStatToSkill(eStatType::Power) + GetAddStatToChallengeHit(eStatType::Power) + iHandiCapInitValue();
    return (Get_MyStat(eStatType::Power) + static_cast<float>(iBonus)) * GetHitterHealth() * GetStatDecreaseAtMpt();
}
float KXPlayerInfo::GetViewStatToContact() const {
    if (float fFixed = Override(eStatType::Contact); fFixed != 0) return fFixed;
    int iBonus = GetAddStatToSkill(eStatType::Contact) + GetAddStatToChallengeHit(eStatType::Contact) +
                 GetAddStatContact(eEffectActive::None) + iHandiCapInitValue();
    return (Get_MyStat(eStatType::Contact) + static_cast<float>(iBonus)) * GetHitterHealth() * GetStatDecreaseAtMpt();
}
float KXPlayerInfo::GetViewStatToRunSpeed() const {
    if (float fFixed = Override(eStatType::RunSpeed); fFixed != 0) return fFixed;
    int iBonus = iBuffSpeed + GetAddStatToSkill(eStatType::RunSpeed) + GetAdditionalStatByBuff(eStatType::RunSpeed) +
                 iHandiCapInitValue();
    return (Get_MyStat(eStatType::RunSpeed) + static_cast<float>(iBonus)) * GetHitterHealth() * GetStatDecreaseAtMpt() +
           GetSkillRunStat();
}
float KXPlayerInfo::GetViewStatToThrowing() const {
    if (float fFixed = Override(eStatType::Throwing); fFixed != 0) return fFixed;
    int iBonus = GetAddStatToSkill(eStatType::Throwing) + GetAddStatThrow() + iHandiCapInitValue();
    return (Get_MyStat(eStatType::Throwing) + static_cast<float>(iBonus)) * GetHitterHealth() * GetStatDecreaseAtMpt();
}
float KXPlayerInfo::GetViewStatToDefend() const {
    if (float fFixed = Override(eStatType::Defend); fFixed != 0) return fFixed;
    int iBonus =
        GetAddStatToSkill(eStatType::Defend) + GetBuffDefend() + GetKeyStoneBuffDefend() + iHandiCapInitValue();
    return (Get_MyStat(eStatType::Defend) + static_cast<float>(iBonus)) * GetHitterHealth() * GetStatDecreaseAtMpt();
}
float KXPlayerInfo::GetBaseToStatToControl() const {
    if (float fFixed = Override(eStatType::Control); fFixed != 0) return fFixed;
    float fStat = Get_MyStat(eStatType::Control) + static_cast<float>(GetAddStatToSkill(eStatType::Control));
    return fStat * GetStatDecreaseAtMpt() * GetPitcherHealth();
}
float KXPlayerInfo::GetViewStatToStamina() const {
    if (float fFixed = Override(eStatType::Stamina); fFixed != 0) return fFixed;
    return Get_MyStat(eStatType::Stamina) + static_cast<float>(GetAddStatToSkill(eStatType::Stamina));
}

int KXPlayerInfo::GetAddStatToChallengeHit(eStatType eType) const {
    const KXGameState* pState = MatchNow::State();
    if (!pState) return 0;
    if (eType == eStatType::Contact) return pState->GetBonusToContact();
    return eType == eStatType::Power ? pState->GetBonusToPower() : 0;
}
int KXPlayerInfo::GetAddStatContact(eEffectActive eActive) const {
    if (!MatchNow::Attacks(*this)) return 0;
    KXActor* pCatcher = MatchNow::TeamOf(*this)->GetActorToDefenseID(eDefensePosition::CATCHER);
    if (!pCatcher) return 0;
    const KXPlayerInfo& catcher = *pCatcher->Info();
    if (!catcher.CheckSkillCondition(eSkillCondition::ContactBuff)) return 0;
    if (eActive != eEffectActive::None) {
        const SkillData* pSkill = catcher.GetSkillData();
        const CommonEffectData* pEffect =
            pSkill ? TableOf<CommonEffectTable>().GetCommonEffectData(pSkill->Effect) : nullptr;
        if (pEffect && pEffect->Effect_Active != eActive) return 0;
    }
    return catcher.GetTeamContactBuff();
}
int KXPlayerInfo::GetAdditionalStatByBuff(eStatType eType) const {
    if (eType != eStatType::RunSpeed) return 0;
    KXTeam* pTeam = MatchNow::TeamOf(*this);
    KXActor* pActor = pTeam ? pTeam->GetActorToDefenseID(eDefensePosition::PITCHER) : nullptr;
    if (!pActor || !pActor->Info()->IsOnCondition(eSkillCondition::AllRunSpeedUp)) return 0;
    const KXPlayerInfo& pitcher = *pActor->Info();
    int iInnings = MatchNow::InningsPlayed() - pitcher.SkillRecordInfo.StartInning;
    return pitcher.GetSkillData()->Special(std::min(iInnings + 1, 4) * 3 - 1);
}
float KXPlayerInfo::GetSkillRunStat() const {
    if (float fRun = GetRunningTo1B(false); fRun > 0) return fRun;
    float fFaster = GetRunningAcceleration(false);
    return fFaster > 0 ? GetNotSkillBuffStatToRunSpeed() * fFaster : 0;
}

// ---- real: with the handicap that the team has gathered, and never below a floor

float KXPlayerInfo::RealPower() const {
    return std::max(GetViewStatToPower() + static_cast<float>(iHandiCapAccumulatedValue()), 12.0f);
}
float KXPlayerInfo::RealContact() const {
    return std::max(GetViewStatToContact() + static_cast<float>(iHandiCapAccumulatedValue()), 11.0f);
}
float KXPlayerInfo::RealRunSpeed() const {
    return std::max(GetViewStatToRunSpeed() + static_cast<float>(iHandiCapAccumulatedValue()), 22.0f);
}
float KXPlayerInfo::RealThrowing() const {
    return std::max(GetViewStatToThrowing() + static_cast<float>(iHandiCapAccumulatedValue()), 11.0f);
}
float KXPlayerInfo::RealDefend() const {
    return std::max(GetViewStatToDefend() + static_cast<float>(iHandiCapAccumulatedValue()), 10.0f);
}

// ---- what the match reads

float KXPlayerInfo::NormalizeOfStat(float fStat) {
    return KXMath::Divide(std::max(fStat, 1.0f), static_cast<float>(Single::HardValue()->i_MaxPlayerStat_Real));
}
float KXPlayerInfo::GetStatToHitPower() const { return NormalizeOfStat(RealPower()); }
float KXPlayerInfo::GetStatToAddHitPower() const {
    return NormalizeOfStat(RealPower() + GetStatToFisrtHitPower() + GetStatToFastBallHitPower() +
                           GetStatToBreakingBallHitPower());
}
float KXPlayerInfo::GetStatToHitContact() const { return NormalizeOfStat(RealContact()); }
float KXPlayerInfo::GetStatToAddHitContact() const {
    constexpr eStatType Contact = eStatType::Contact;
    return NormalizeOfStat(RealContact() + GetStatToBodyInsideBall(Contact) + GetStatToBodyOutsideBall(Contact) +
                           GetStatToHighBall(Contact) + GetStatToLowBall(Contact));
}
float KXPlayerInfo::GetStatToDefense() const { return NormalizeOfStat(RealDefend()); }
float KXPlayerInfo::GetNotNoamllizeStatToDefense() const { return RealDefend(); }
float KXPlayerInfo::GetNotNoamllizeStatToThrow() const { return RealThrowing(); }
float KXPlayerInfo::GetStatToControl() const { return NormalizeOfStat(GetViewStatToControl()); }
float KXPlayerInfo::PitcherDecreaseHelth() const {
    return KXMath::Divide(static_cast<float>(Single::HardValue()->i_MaxStamina), GetViewStatToStamina());
}

// ---- not called by the game itself

float KXPlayerInfo::GetTotalViewStatToHitter() const {
    return GetViewStatToPower() + GetViewStatToContact() + GetViewStatToRunSpeed() + GetViewStatToDefend() +
           GetViewStatToThrowing();
}
float KXPlayerInfo::GetTotalViewStatToPitcher() const {
    float fTotal = 0;
    for (ePitchType eType : GetPitchType()) fTotal += static_cast<float>(GetViewStatToPitch(eType));
    return fTotal;
}
float KXPlayerInfo::GetTotalViewStat() const {
    return IsHitter() ? GetTotalViewStatToHitter() : GetTotalViewStatToPitcher();
}
int KXPlayerInfo::GetAverageStat() const {
    int iStats = IsHitter() ? 5 : GetCountToPitch();
    return iStats == 0 ? 0 : ToInt(static_cast<double>(GetTotalViewStat() / static_cast<float>(iStats)));
}
float KXPlayerInfo::GetStatToStamina() const { return NormalizeOfStamina(); }
float KXPlayerInfo::NormalizeOfStamina() const {
    return KXMath::Divide(GetViewStatToStamina(), static_cast<float>(Single::HardValue()->i_MaxStamina));
}
float KXPlayerInfo::NormalizeOfHealth() const {
    return KXMath::Divide(Health, static_cast<float>(Single::HardValue()->i_MaxPlayerHealth));
}
Vec3 KXPlayerInfo::GetDecreaseStaminaToPosition(eDefensePosition ePos) {
    switch (ePos) {
    case eDefensePosition::CATCHER: return {1.96f, 0.96f, 0.64f};
    case eDefensePosition::BASE1: return {1.86f, 0.93f, 0.62f};
    case eDefensePosition::BASE2: return {1.8f, 0.9f, 0.6f};
    case eDefensePosition::BASE3: return {1.62f, 0.81f, 0.54f};
    case eDefensePosition::SHORTSTOP: return {1.89f, 0.945f, 0.63f};
    case eDefensePosition::FIELDER_LEFT: return {2.01f, 1.005f, 0.67f};
    case eDefensePosition::FIELDER_CENTER: return {1.77f, 0.885f, 0.59f};
    case eDefensePosition::FIELDER_RIGHT: return {1.8f, 0.9f, 0.6f};
    case eDefensePosition::DESIGNATED_HITTER: return {1.62f, 0.81f, 0.54f};
    default: return {};
    }
}
int KXPlayerInfo::CompAbilityAverage() {
    if (iCompAverageStat == 0) iCompAverageStat = GetAverageStat();
    return iCompAverageStat;
}
float KXPlayerInfo::GetCalcExpRateStatTo(eStatType eType) const {
    const StaticData::sd_PlayerCard& card = Card();
    switch (eType) {
    case eStatType::Power: return card.Power;
    case eStatType::Contact: return card.Contact;
    case eStatType::RunSpeed: return card.RunSpeed;
    case eStatType::Throwing: return card.Throwing;
    case eStatType::Defend: return card.Defend;
    case eStatType::Control: return card.Control;
    case eStatType::Stamina: return card.Stamina;
    case eStatType::Velocity: return card.Velocity;
    case eStatType::Movement: return card.Movement;
    case eStatType::Spin: return card.Spin;
    default: return IsPitchSlot(eType) ? static_cast<float>(StatOfSlot(SlotOf(eType))) : 0;
    }
}
float KXPlayerInfo::GetBaseStatTo(eStatType eType) const {
    const float fFixed = Override(eType);
    return fFixed != 0 ? fFixed : GetCalcExpRateStatTo(eType);
}
float KXPlayerInfo::GetCalculatingStatTo(eStatType eType) const {
    const float fFixed = Override(eType);
    return fFixed != 0 ? fFixed : IsPitchSlot(eType) ? GetCalcExpRateStatTo(eType) : Get_MyStat(eType);
}
float KXPlayerInfo::GetTotalCalcExpRateStatToPitcher() const {
    float fTotal = 0;
    for (ePitchType eType : GetPitchType()) fTotal += static_cast<float>(GetCalcExpRateStatToPitch(eType));
    return fTotal;
}
