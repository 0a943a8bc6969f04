// What the skills of a card add to a stat.
#include "Script/Data/Tables/Records/Play.h"
#include "Script/Framework/KXMath.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Match/Ball/Skill/KXSkill.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/MatchNow.h"

namespace {

int Whole(float value) { return ToInt(static_cast<double>(value)); }

// A bonus that is a share of a shown stat counts from the stat without the other shares: two such skills on one card,
// or one on either side, would wait for each other.
bool IsLeftOut(eSkillCondition condition, eSkillCondition passed) {
    auto isShare = [](eSkillCondition e) {
        return e == eSkillCondition::OnFaul || e == eSkillCondition::KeepHittingConPowUp;
    };
    return condition == passed || condition == eSkillCondition::RhythmHitting ||
           (isShare(condition) && isShare(passed));
}

struct Nesting {
    int& depth;
    explicit Nesting(int& count) : depth(count) { ++depth; }
    ~Nesting() { --depth; }
};

}  // namespace

int KXPlayerInfo::GetAddStatToSkill(eStatType type) const {
    Nesting nesting{m_iNesting};
    if (m_iNesting > 4) return 0;  // skills that ask for each other's bonus end here
    int total = 0;
    for (const SkillData* skill : GetSkills())
        if (skill && IsOnCondition(skill->Condition, skill->SkillID)) total += GetSkillStat(type, *skill);
    return total;
}
int KXPlayerInfo::GetAddStatToSkill(eStatType type, eSkillCondition passCondition) const {
    int total = 0;
    for (const SkillData* skill : GetSkills())
        if (skill && !IsLeftOut(skill->Condition, passCondition)) total += GetSkillStat(type, *skill);
    return total;
}

// ---- one skill. Its own numbers come from its record; what is "on" is always the card's first skill.

int KXPlayerInfo::GetSkillStat(eStatType type, const SkillData& skill) const {
    switch (type) {
    case eStatType::Power: return SkillToPower(skill);
    case eStatType::Contact: return SkillToContact(skill);
    case eStatType::RunSpeed: return SkillToRunSpeed(skill);
    case eStatType::Throwing:
        if (IsOnCondition(eSkillCondition::TieStatThrowRunspeedUp)) return skill.ThrowingUp + skill.Special(1);
        if (IsOnCondition(eSkillCondition::SS2BStatUp)) return skill.ThrowingUp + GetKeyStonBufStatThrow();
        return skill.ThrowingUp + FromPositionBuff(type);
    case eStatType::Defend:
        if (IsOnCondition(eSkillCondition::TieStatThrowRunspeedUp)) return skill.DefendUp + skill.Special(1);
        if (IsOnCondition(eSkillCondition::SS2BStatUp)) return skill.DefendUp + GetKeyStonBufStatDefend();
        return skill.DefendUp + FromPositionBuff(type);
    case eStatType::Control: return skill.ControlUp;
    case eStatType::Velocity: return SkillToVelocity(skill);
    case eStatType::Movement:
        if (skill.Condition == eSkillCondition::RunnerBuff) return skill.Movement * std::max(MatchNow::Runners(), 1);
        return skill.Movement + (skill.Condition == eSkillCondition::UpgradeKnuckle ? FromFirstSkill(type) : 0);
    case eStatType::Spin:
        if (skill.Condition == eSkillCondition::FoulSpinUp) return skill.Spin + Whole(GetFoulSpinUp());
        if (float share = GetStrikeOutBuff(); share > 0) return Whole(GetViewStatToNotSkillBuffSpin() * share);
        return skill.Spin + (skill.Condition == eSkillCondition::UpgradeKnuckle ? FromFirstSkill(type) : 0);
    default: return 0;
    }
}
int KXPlayerInfo::FromFirstSkill(eStatType type) const {
    KXSkill* skill = GetSkillObject();
    return skill ? skill->GetSkillStat(const_cast<KXPlayerInfo*>(this), type) : 0;
}
int KXPlayerInfo::FromPositionBuff(eStatType type) const {
    return IsOnCondition(eSkillCondition::PositionBuff) ? FromFirstSkill(type) : 0;
}

int KXPlayerInfo::SkillToPower(const SkillData& skill) const {
    switch (skill.Condition) {
    case eSkillCondition::OnFaul: return Whole(GetViewStatToPower(eSkillCondition::OnFaul) * GetOnFaul());
    case eSkillCondition::KeepHittingConPowUp:
        return Whole(GetViewStatToPower(eSkillCondition::KeepHittingConPowUp) * GetKeepHittingConPowUp(0));
    case eSkillCondition::IncreasedPower: {
        float share = Clamp(Percent(skill.Special(1) * MatchNow::InningsPlayed()), 0.0f, 0.3f);
        return skill.PowerUp + Whole(GetViewStatToNotSkillPower() * share);
    }
    case eSkillCondition::RhythmHitting: {  // he hits as hard as the pitcher spins, if that is harder
        const KXPlayerInfo* pitcher = MatchNow::Pitcher();
        const float over = pitcher ? pitcher->GetViewStatToSpin() - Get_MyStat(eStatType::Power) : 0;
        return std::max(Whole(KXMath::Round(over)), 0);
    }
    case eSkillCondition::LookingBuff: return skill.PowerUp + GetChargedSwingSkillPowerValue(skill);
    case eSkillCondition::StrikeStrikeoutBallFaul: {
        int gain = SkillRecordInfo.iDefaultStatBallFaul + skill.Special(3) * SkillRecordInfo.iCountBallAsHitter;
        return skill.PowerUp + Clamp(gain, 0, SkillRecordInfo.iDefaultStatMaximum);
    }
    case eSkillCondition::RandomConPowSpd:
        if (SkillRecordInfo.iTypeTrance == KXSkillRecordInfo::TranceType::BEAR)
            return skill.PowerUp + SkillRecordInfo.GetSkillRecord(eSkillRecord::Trance);
        break;
    case eSkillCondition::DefenseSlow: return skill.PowerUp + skill.Special(1);
    default: break;
    }
    if (IsOnCondition(eSkillCondition::TieStatThrowRunspeedUp)) return skill.PowerUp + skill.Special(1);
    if (IsOnCondition(eSkillCondition::ReleaseSwing) || IsOnCondition(eSkillCondition::PositionBuff))
        return skill.PowerUp + FromFirstSkill(eStatType::Power);
    return skill.PowerUp +
           (skill.Skill ? skill.Skill->GetSkillStat(const_cast<KXPlayerInfo*>(this), eStatType::Power) : 0);
}
int KXPlayerInfo::SkillToContact(const SkillData& skill) const {
    switch (skill.Condition) {
    case eSkillCondition::SameBall: return skill.ContactUp;
    case eSkillCondition::KeepHittingConPowUp:
        return Whole(GetViewStatToContact(eSkillCondition::KeepHittingConPowUp) * GetKeepHittingConPowUp(1));
    case eSkillCondition::LookingBuff: return skill.ContactUp + GetChargedSwingSkillContactValue(skill);
    case eSkillCondition::RandomConPowSpd:
        if (SkillRecordInfo.iTypeTrance == KXSkillRecordInfo::TranceType::EAGLE)
            return skill.ContactUp + SkillRecordInfo.GetSkillRecord(eSkillRecord::Trance);
        break;
    default: break;
    }
    if (IsOnCondition(eSkillCondition::TieStatThrowRunspeedUp)) return skill.ContactUp + skill.Special(1);
    return skill.ContactUp +
           (skill.Skill ? skill.Skill->GetSkillStat(const_cast<KXPlayerInfo*>(this), eStatType::Contact) : 0);
}
int KXPlayerInfo::SkillToRunSpeed(const SkillData& skill) const {
    if (skill.Condition == eSkillCondition::DefenseSlow) return skill.RunSpeedUp + skill.Special(2);
    if (skill.Condition == eSkillCondition::RandomConPowSpd &&
        SkillRecordInfo.iTypeTrance == KXSkillRecordInfo::TranceType::WOLF)
        return skill.RunSpeedUp + SkillRecordInfo.GetSkillRecord(eSkillRecord::Trance);
    if (skill.Condition == eSkillCondition::FoulRunSpeed)
        return skill.RunSpeedUp + Whole(GetNotSkillBuffStatToRunSpeed() * Percent(skill.Special(1)));
    if (IsOnCondition(eSkillCondition::TieStatThrowRunspeedUp)) return skill.RunSpeedUp + skill.Special(1);
    return skill.RunSpeedUp + FromPositionBuff(eStatType::RunSpeed);
}
int KXPlayerInfo::SkillToVelocity(const SkillData& skill) const {
    auto share = [&](float part) { return Whole(GetViewStatToNotSkillBuffVelocity() * part); };
    switch (skill.Condition) {
    case eSkillCondition::SpecialFourseam: return skill.Velocity + share(Percent(skill.Special(1)));
    case eSkillCondition::GradeKiller: {
        constexpr float Parts[] = {0, 0, 0.05f, 0.1f, 0.2f};  // by the batter's grade
        const KXPlayerInfo* batter = MatchNow::Batter();
        auto grade = batter ? static_cast<size_t>(batter->eCardGrade()) : 0;
        return skill.Velocity + (grade < std::size(Parts) ? share(Parts[grade]) : 0);
    }
    case eSkillCondition::RunnerAddSliderUp: return share(GetRunnerAddSliderUp(true));
    case eSkillCondition::VelocityUpControlDown: return skill.Velocity + skill.Special(1);
    case eSkillCondition::StrikeStrikeoutBallFaul: {
        const KXSkillRecordInfo& record = SkillRecordInfo;
        int gain = record.iDefaultStatStrikeStrikeout + skill.Special(1) * record.iCountStrikeAsPitcher +
                   skill.Special(2) * record.iStrikeOutCountAsPitcher;
        return skill.Velocity + Clamp(gain, 0, record.iDefaultStatMaximum);
    }
    case eSkillCondition::IncreaseBallspeedAfterBreakingball: return skill.Velocity + skill.Special(2);
    case eSkillCondition::AllRunSpeedUp: return skill.Velocity + GetVelocityByAllRunSpeedUp();
    case eSkillCondition::UpgradeKnuckle: return skill.Velocity + FromFirstSkill(eStatType::Velocity);
    default: return skill.Velocity;
    }
}

// ---- shown stats without some of the skills

float KXPlayerInfo::GetViewStatToPower(eSkillCondition passSkillCondition) const {
    if (float fixed = Override(eStatType::Power); fixed != 0) return fixed;
    int bonus = GetAddStatToSkill(eStatType::Power, passSkillCondition) + GetAddStatToChallengeHit(eStatType::Power) +
                iHandiCapInitValue();
    return (Get_MyStat(eStatType::Power) + static_cast<float>(bonus)) * GetHitterHealth();
}
float KXPlayerInfo::GetViewStatToNotSkillPower() const {
    if (float fixed = Override(eStatType::Power); fixed != 0) return fixed;
    int bonus = GetAddStatToChallengeHit(eStatType::Power) + iHandiCapInitValue();
    return (Get_MyStat(eStatType::Power) + static_cast<float>(bonus)) * GetHitterHealth();
}
float KXPlayerInfo::GetViewStatToContact(eSkillCondition passSkillCondition) const {
    if (float fixed = Override(eStatType::Contact); fixed != 0) return fixed;
    int bonus = GetAddStatToSkill(eStatType::Contact, passSkillCondition) +
                GetAddStatToChallengeHit(eStatType::Contact) + GetAddStatContact(eEffectActive::None) +
                iHandiCapInitValue();
    return (Get_MyStat(eStatType::Contact) + static_cast<float>(bonus)) * GetHitterHealth();
}
float KXPlayerInfo::GetNotSkillBuffStatToRunSpeed() const {
    if (float fixed = Override(eStatType::RunSpeed); fixed != 0) return fixed;
    return (Get_MyStat(eStatType::RunSpeed) + static_cast<float>(iBuffSpeed + iHandiCapInitValue())) *
           GetHitterHealth();
}
float KXPlayerInfo::GetViewStatToNotSkillBuffVelocity() const {
    return GetStatDecreaseAtMpt() * (Get_MyStat(eStatType::Velocity) + static_cast<float>(GetBuffVelocity())) *
           GetPitcherHealth();
}
float KXPlayerInfo::GetViewStatToNotSkillBuffSpin() const {
    return Get_MyStat(eStatType::Spin) * GetStatDecreaseAtMpt() * GetPitcherHealth();
}
float KXPlayerInfo::GetStatSkillCheckPith() const {
    constexpr eStatType Control = eStatType::Control;
    return NormalizeOfStat(0.25f * (GetStatToBodyInsideBall(Control) + GetStatToBodyOutsideBall(Control) +
                                    GetStatToHighBall(Control) + GetStatToLowBall(Control) + GetStatToCenterBall() +
                                    GetBaseToStatToControl() + GetViewStatToVelocity() + GetViewStatToMovement() +
                                    GetViewStatToSpin()));
}

// ---- bonuses for the pitch that flies just now

float KXPlayerInfo::SumOf(eSkillCondition condition, int SkillData::*bonusField, std::string_view log) const {
    int total = 0;
    for (const SkillData* skill : GetSkills())
        if (skill && skill->Condition == condition) total += skill->*bonusField;
    if (total != 0 && !log.empty()) KXUtil::Log(log);
    return static_cast<float>(total);
}
float KXPlayerInfo::InZone(eStatType type, bool (KXUIStrikeZone::*isThere)() const, eSkillCondition condition,
                           std::string_view log) const {
    int SkillData::*bonusField = type == eStatType::Control   ? &SkillData::ControlUp
                                 : type == eStatType::Contact ? &SkillData::ContactUp
                                                              : nullptr;
    if (!bonusField || !CheckSkillCondition(condition)) return 0;
    const KXUIStrikeZone* zone = Single::StrikeZone();
    return zone && (zone->*isThere)() ? SumOf(condition, bonusField, log) : 0;
}
float KXPlayerInfo::GetStatToBodyInsideBall(eStatType type) const {
    return InZone(type, &KXUIStrikeZone::IsInsideBall, eSkillCondition::Insideball, "Insideball 스킬 발동");
}
float KXPlayerInfo::GetStatToBodyOutsideBall(eStatType type) const {
    return InZone(type, &KXUIStrikeZone::IsOutsideBall, eSkillCondition::Outsideball, "Outsideball 스킬 발동");
}
float KXPlayerInfo::GetStatToHighBall(eStatType type) const {
    return InZone(type, &KXUIStrikeZone::IsHighBall, eSkillCondition::Highball, "Highball 스킬 발동");
}
float KXPlayerInfo::GetStatToLowBall(eStatType type) const {
    return InZone(type, &KXUIStrikeZone::IsLowBall, eSkillCondition::Lowball, "Lowball 스킬 발동");
}
float KXPlayerInfo::GetStatToCenterBall() const {  // the skill for high balls serves: there is none for the centre
    const KXUIStrikeZone* zone = Single::StrikeZone();
    return CheckSkillCondition(eSkillCondition::Highball) && zone && zone->IsCenterBall()
               ? SumOf(eSkillCondition::Highball, &SkillData::Spin)
               : 0;
}
float KXPlayerInfo::GetStatToFastBallHitPower() const {
    return KXHardKXT::IsFastBall(MatchNow::Pitch())
               ? SumOf(eSkillCondition::HitFastball, &SkillData::PowerUp, "HitFastball 스킬 발동")
               : 0;
}
float KXPlayerInfo::GetStatToBreakingBallHitPower() const {  // the contact value adds to the power here
    return KXHardKXT::IsBreakingBall(MatchNow::Pitch())
               ? SumOf(eSkillCondition::HitBreakingball, &SkillData::ContactUp, "HitBreakingball 스킬 발동")
               : 0;
}
float KXPlayerInfo::GetStatToFisrtHitPower() const {
    return MatchNow::State() && MatchNow::State()->IsFirstBall(0)
               ? SumOf(eSkillCondition::PitchFirst, &SkillData::PowerUp, "PitchFirst 스킬 발동")
               : 0;
}

// ---- shares and steps

const SkillData* KXPlayerInfo::FirstSkill(eSkillCondition condition) const {
    const SkillData* skill = GetSkillData();
    return skill && skill->Condition == condition ? skill : nullptr;
}
float KXPlayerInfo::GetOnFaul() const {
    const SkillData* skill = FirstSkill(eSkillCondition::OnFaul);
    const KXPlayerInfo* batter = skill ? MatchNow::Batter() : nullptr;
    int fouls = batter ? batter->SkillRecordInfo.iContinuityFoul : 0;
    return fouls >= 1 ? Percent(skill->Special(1)) * static_cast<float>(std::min(fouls, 3)) : 0;
}
float KXPlayerInfo::GetKeepHittingConPowUp(int check) const {
    const SkillData* skill = FirstSkill(eSkillCondition::KeepHittingConPowUp);
    const KXPlayerInfo* batter = skill ? MatchNow::Batter() : nullptr;
    if (!batter || Single::GameInfo()->FriendlyMode ||
        Single::GameInfo()->m_eGameMode == PacketData::eGameMode::ExerciseMode)
        return 0;
    // Contact rises at the second hit in a row, power at the third, and each again with every second hit from there.
    int hits = batter->SkillRecordInfo.iContinuousHitCount;
    int steps = check == -1 || check == (hits - 1) % 2 ? hits - 1 : hits - 2;
    return steps >= 1 ? Percent(skill->Special(1)) * static_cast<float>((steps + 1) / 2) : 0;
}
int KXPlayerInfo::GetChargedSwingSkillPowerValue(const SkillData& skill) const {
    return skill.Special(std::min(SkillRecordInfo.iContinuousLookAt, 5) + 1);
}
int KXPlayerInfo::GetKeyStonBufStatThrow() const { return GetValue(eSkillCondition::SS2BStatUp, 1); }
int KXPlayerInfo::GetKeyStonBufStatDefend() const { return GetValue(eSkillCondition::SS2BStatUp, 2); }
float KXPlayerInfo::GetRunnerAddSliderUp(bool checksPitch) const {
    const SkillData* skill = FirstSkill(eSkillCondition::RunnerAddSliderUp);
    if (!skill || MatchNow::Runners() == 0 || !MatchNow::Defends(*this)) return 0;
    if (checksPitch && MatchNow::Pitch() != ePitchType::Sable_Slider) return 0;
    const KXGameState& state = *MatchNow::State();
    return Percent(skill->Special(1)) * (state.IsMainSafeToBase3() ? 3.0f : state.IsMainSafeToBase2() ? 2.0f : 1.0f);
}
// The skill has three values for each inning that its pitcher has begun, up to the fourth: his velocity, his team's
// running speed, and the pace of his idle in percent.
int KXPlayerInfo::GetVelocityByAllRunSpeedUp() const {
    int step = std::min(MatchNow::InningsPlayed() - SkillRecordInfo.StartInning + 1, 4);
    return GetValue(eSkillCondition::AllRunSpeedUp, 3 * step - 2);
}
float KXPlayerInfo::GetFoulSpinUp() const {
    const SkillData* skill = FirstSkill(eSkillCondition::FoulSpinUp);
    const KXPlayerInfo* batter = skill ? MatchNow::Batter() : nullptr;
    int fouls = batter ? batter->SkillRecordInfo.iContinuityFoul : 0;
    return fouls > 0 ? static_cast<float>(std::min(fouls, 5) * skill->Special(1)) : 0;
}
float KXPlayerInfo::GetStrikeOutBuff() const {
    const SkillData* skill = FirstSkill(eSkillCondition::StrikeOutBuff);
    if (!skill) return 0;
    int share = SkillRecordInfo.GetSkillRecord(eSkillRecord::StrikeOutBuff);
    if (share == 0 && ServerPitcherRecord.iStrike_outs > 0) share = skill->Special(1);
    return share > 0 && MatchNow::Defends(*this) ? Percent(share) : 0;
}

// ---- not called by the game itself

int KXPlayerInfo::GetSkillStat(eStatType type, int skillID) const {
    const SkillData* skill = GetSkillData(skillID);
    return skill && IsOnCondition(skill->Condition, skillID) ? GetSkillStat(type, *skill) : 0;
}
int KXPlayerInfo::GetSkillStat(eStatType type, int skillID, eSkillCondition passCondition) const {
    const SkillData* skill = GetSkillData(skillID);
    return skill && !IsLeftOut(skill->Condition, passCondition) ? GetSkillStat(type, *skill) : 0;
}
