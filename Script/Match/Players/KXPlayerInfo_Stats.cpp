// Stats: from the card's value to what the formulas of the match read.
#include "Script/Data/Rules/HardValueTable.h"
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

float PartLeft(std::span<const HealthStep> steps, float health, float last) {
    for (const HealthStep& step : steps)
        if (health > step.above) return step.part;
    return last;
}

int SlotOf(eStatType type) { return static_cast<int>(type) - static_cast<int>(eStatType::PitchSlot1) + 1; }
bool IsPitchSlot(eStatType type) { return type >= eStatType::PitchSlot1 && type <= eStatType::PitchSlot6; }

}  // namespace

float KXPlayerInfo::GetStatDecreaseAtHealth(float health) { return PartLeft(TiredHitter, health, 0.2f); }
float KXPlayerInfo::GetStatPitcherDecreaseAtHealth(float health) {
    return health >= 70 ? 1 : PartLeft(TiredPitcher, health, 0.75f);
}
float KXPlayerInfo::GetStatDecreaseAtMpt() const {
    if (Single::GameInfo()->m_eGameMode != PacketData::eGameMode::VexorLeague) return 1;
    KXTeam* team = MatchNow::TeamOf(*this);
    KXActor* pitcher = team ? team->GetActorToDefenseID(eDefensePosition::PITCHER) : nullptr;
    bool tired = pitcher && pitcher->Info()->PlayerSeq == PlayerSeq && pitcher->IsOverPitchCount();
    return tired ? 0.8f : 1;
}

float KXPlayerInfo::Override(eStatType type) const {
    Vec2 pair = Single::Hard()->ForcedStat(type);
    if (pair.x == 0 && pair.y == 0) return 0;
    return IsUser() ? pair.x : pair.y;
}

float KXPlayerInfo::Get_MyStat(eStatType type) const {
    static const ClientGameData::ObscuredPlayerStatData none;
    const auto& stats = m_pServerPlayerInfo && m_pServerPlayerInfo->Stats ? *m_pServerPlayerInfo->Stats : none;
    switch (type) {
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
    if (float fixed = Override(eStatType::Power); fixed != 0) return fixed;
    int bonus = GetAddStatToSkill(eStatType::Power) + GetAddStatToChallengeHit(eStatType::Power) + iHandiCapInitValue();
    return (Get_MyStat(eStatType::Power) + static_cast<float>(bonus)) * GetHitterHealth() * GetStatDecreaseAtMpt();
}
float KXPlayerInfo::GetViewStatToContact() const {
    if (float fixed = Override(eStatType::Contact); fixed != 0) return fixed;
    int bonus = GetAddStatToSkill(eStatType::Contact) + GetAddStatToChallengeHit(eStatType::Contact) +
                GetAddStatContact(eEffectActive::None) + iHandiCapInitValue();
    return (Get_MyStat(eStatType::Contact) + static_cast<float>(bonus)) * GetHitterHealth() * GetStatDecreaseAtMpt();
}
float KXPlayerInfo::GetViewStatToRunSpeed() const {
    if (float fixed = Override(eStatType::RunSpeed); fixed != 0) return fixed;
    int bonus = iBuffSpeed + GetAddStatToSkill(eStatType::RunSpeed) + GetAdditionalStatByBuff(eStatType::RunSpeed) +
                iHandiCapInitValue();
    return (Get_MyStat(eStatType::RunSpeed) + static_cast<float>(bonus)) * GetHitterHealth() * GetStatDecreaseAtMpt() +
           GetSkillRunStat();
}
float KXPlayerInfo::GetViewStatToThrowing() const {
    if (float fixed = Override(eStatType::Throwing); fixed != 0) return fixed;
    int bonus = GetAddStatToSkill(eStatType::Throwing) + GetAddStatThrow() + iHandiCapInitValue();
    return (Get_MyStat(eStatType::Throwing) + static_cast<float>(bonus)) * GetHitterHealth() * GetStatDecreaseAtMpt();
}
float KXPlayerInfo::GetViewStatToDefend() const {
    if (float fixed = Override(eStatType::Defend); fixed != 0) return fixed;
    int bonus = GetAddStatToSkill(eStatType::Defend) + GetBuffDefend() + GetKeyStoneBuffDefend() + iHandiCapInitValue();
    return (Get_MyStat(eStatType::Defend) + static_cast<float>(bonus)) * GetHitterHealth() * GetStatDecreaseAtMpt();
}
float KXPlayerInfo::GetBaseToStatToControl() const {
    if (float fixed = Override(eStatType::Control); fixed != 0) return fixed;
    float stat = Get_MyStat(eStatType::Control) + static_cast<float>(GetAddStatToSkill(eStatType::Control));
    return stat * GetStatDecreaseAtMpt() * GetPitcherHealth();
}
float KXPlayerInfo::GetViewStatToStamina() const {
    if (float fixed = Override(eStatType::Stamina); fixed != 0) return fixed;
    return Get_MyStat(eStatType::Stamina) + static_cast<float>(GetAddStatToSkill(eStatType::Stamina));
}

int KXPlayerInfo::GetAddStatToChallengeHit(eStatType type) const {
    const KXGameState* state = MatchNow::State();
    if (!state) return 0;
    if (type == eStatType::Contact) return state->GetBonusToContact();
    return type == eStatType::Power ? state->GetBonusToPower() : 0;
}
int KXPlayerInfo::GetAddStatContact(eEffectActive trigger) const {
    if (!MatchNow::Attacks(*this)) return 0;
    KXActor* actor = MatchNow::TeamOf(*this)->GetActorToDefenseID(eDefensePosition::CATCHER);
    if (!actor) return 0;
    const KXPlayerInfo& catcher = *actor->Info();
    if (!catcher.CheckSkillCondition(eSkillCondition::ContactBuff)) return 0;
    if (trigger != eEffectActive::None) {
        const SkillData* skill = catcher.GetSkillData();
        const CommonEffectData* effect =
            skill ? TableOf<CommonEffectTable>().GetCommonEffectData(skill->Effect) : nullptr;
        if (effect && effect->Effect_Active != trigger) return 0;
    }
    return catcher.GetTeamContactBuff();
}
int KXPlayerInfo::GetAdditionalStatByBuff(eStatType type) const {
    if (type != eStatType::RunSpeed) return 0;
    KXTeam* team = MatchNow::TeamOf(*this);
    KXActor* actor = team ? team->GetActorToDefenseID(eDefensePosition::PITCHER) : nullptr;
    if (!actor || !actor->Info()->IsOnCondition(eSkillCondition::AllRunSpeedUp)) return 0;
    const KXPlayerInfo& pitcher = *actor->Info();
    int innings = MatchNow::InningsPlayed() - pitcher.SkillRecordInfo.StartInning;
    return pitcher.GetSkillData()->Special(std::min(innings + 1, 4) * 3 - 1);
}
float KXPlayerInfo::GetSkillRunStat() const {
    if (float run = GetRunningTo1B(false); run > 0) return run;
    float acceleration = GetRunningAcceleration(false);
    return acceleration > 0 ? GetNotSkillBuffStatToRunSpeed() * acceleration : 0;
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

float KXPlayerInfo::NormalizeOfStat(float stat) {
    return KXMath::Divide(std::max(stat, 1.0f), static_cast<float>(Single::HardValue()->i_MaxPlayerStat_Real));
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
    float total = 0;
    for (ePitchType type : GetPitchType()) total += static_cast<float>(GetViewStatToPitch(type));
    return total;
}
float KXPlayerInfo::GetTotalViewStat() const {
    return IsHitter() ? GetTotalViewStatToHitter() : GetTotalViewStatToPitcher();
}
int KXPlayerInfo::GetAverageStat() const {
    int statCount = IsHitter() ? 5 : GetCountToPitch();
    return statCount == 0 ? 0 : ToInt(static_cast<double>(GetTotalViewStat() / static_cast<float>(statCount)));
}
float KXPlayerInfo::GetStatToStamina() const { return NormalizeOfStamina(); }
float KXPlayerInfo::NormalizeOfStamina() const {
    return KXMath::Divide(GetViewStatToStamina(), static_cast<float>(Single::HardValue()->i_MaxStamina));
}
float KXPlayerInfo::NormalizeOfHealth() const {
    return KXMath::Divide(Health, static_cast<float>(Single::HardValue()->i_MaxPlayerHealth));
}
Vec3 KXPlayerInfo::GetDecreaseStaminaToPosition(eDefensePosition position) {
    switch (position) {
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
float KXPlayerInfo::GetCalcExpRateStatTo(eStatType type) const {
    const StaticData::sd_PlayerCard& card = Card();
    switch (type) {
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
    default: return IsPitchSlot(type) ? static_cast<float>(StatOfSlot(SlotOf(type))) : 0;
    }
}
float KXPlayerInfo::GetBaseStatTo(eStatType type) const {
    const float fixed = Override(type);
    return fixed != 0 ? fixed : GetCalcExpRateStatTo(type);
}
float KXPlayerInfo::GetCalculatingStatTo(eStatType type) const {
    const float fixed = Override(type);
    return fixed != 0 ? fixed : IsPitchSlot(type) ? GetCalcExpRateStatTo(type) : Get_MyStat(type);
}
float KXPlayerInfo::GetTotalCalcExpRateStatToPitcher() const {
    float total = 0;
    for (ePitchType type : GetPitchType()) total += static_cast<float>(GetCalcExpRateStatToPitch(type));
    return total;
}
