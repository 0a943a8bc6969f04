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

int Whole(float fValue) { return ToInt(static_cast<double>(fValue)); }

// A bonus that is a share of a shown stat counts from the stat without the other shares: two such skills on one card,
// or one on either side, would wait for each other.
bool IsLeftOut(eSkillCondition eCondition, eSkillCondition ePassed) {
    auto isShare = [](eSkillCondition e) {
        return e == eSkillCondition::OnFaul || e == eSkillCondition::KeepHittingConPowUp;
    };
    return eCondition == ePassed || eCondition == eSkillCondition::RhythmHitting ||
           (isShare(eCondition) && isShare(ePassed));
}

struct Nesting {
    int& depth;
    explicit Nesting(int& count) : depth(count) { ++depth; }
    ~Nesting() { --depth; }
};

}  // namespace

int KXPlayerInfo::GetAddStatToSkill(eStatType eType) const {
    Nesting nesting{m_iNesting};
    if (m_iNesting > 4) return 0;  // skills that ask for each other's bonus end here
    int iTotal = 0;
    for (const SkillData* pSkill : GetSkills())
        if (pSkill && IsOnCondition(pSkill->Condition, pSkill->SkillID)) iTotal += GetSkillStat(eType, *pSkill);
    return iTotal;
}
int KXPlayerInfo::GetAddStatToSkill(eStatType eType, eSkillCondition ePassCondition) const {
    int iTotal = 0;
    for (const SkillData* pSkill : GetSkills())
        if (pSkill && !IsLeftOut(pSkill->Condition, ePassCondition)) iTotal += GetSkillStat(eType, *pSkill);
    return iTotal;
}

// ---- one skill. Its own numbers come from its record; what is "on" is always the card's first skill.

int KXPlayerInfo::GetSkillStat(eStatType eType, const SkillData& skill) const {
    switch (eType) {
    case eStatType::Power: return SkillToPower(skill);
    case eStatType::Contact: return SkillToContact(skill);
    case eStatType::RunSpeed: return SkillToRunSpeed(skill);
    case eStatType::Throwing:
        if (IsOnCondition(eSkillCondition::TieStatThrowRunspeedUp)) return skill.ThrowingUp + skill.Special(1);
        if (IsOnCondition(eSkillCondition::SS2BStatUp)) return skill.ThrowingUp + GetKeyStonBufStatThrow();
        return skill.ThrowingUp + FromPositionBuff(eType);
    case eStatType::Defend:
        if (IsOnCondition(eSkillCondition::TieStatThrowRunspeedUp)) return skill.DefendUp + skill.Special(1);
        if (IsOnCondition(eSkillCondition::SS2BStatUp)) return skill.DefendUp + GetKeyStonBufStatDefend();
        return skill.DefendUp + FromPositionBuff(eType);
    case eStatType::Control: return skill.ControlUp;
    case eStatType::Velocity: return SkillToVelocity(skill);
    case eStatType::Movement:
        if (skill.Condition == eSkillCondition::RunnerBuff) return skill.Movement * std::max(MatchNow::Runners(), 1);
        return skill.Movement + (skill.Condition == eSkillCondition::UpgradeKnuckle ? FromFirstSkill(eType) : 0);
    case eStatType::Spin:
        if (skill.Condition == eSkillCondition::FoulSpinUp) return skill.Spin + Whole(GetFoulSpinUp());
        if (float fShare = GetStrikeOutBuff(); fShare > 0) return Whole(GetViewStatToNotSkillBuffSpin() * fShare);
        return skill.Spin + (skill.Condition == eSkillCondition::UpgradeKnuckle ? FromFirstSkill(eType) : 0);
    default: return 0;
    }
}
int KXPlayerInfo::FromFirstSkill(eStatType eType) const {
    KXSkill* pSkill = GetSkillObject();
    return pSkill ? pSkill->GetSkillStat(const_cast<KXPlayerInfo*>(this), eType) : 0;
}
int KXPlayerInfo::FromPositionBuff(eStatType eType) const {
    return IsOnCondition(eSkillCondition::PositionBuff) ? FromFirstSkill(eType) : 0;
}

int KXPlayerInfo::SkillToPower(const SkillData& skill) const {
    switch (skill.Condition) {
    case eSkillCondition::OnFaul: return Whole(GetViewStatToPower(eSkillCondition::OnFaul) * GetOnFaul());
    case eSkillCondition::KeepHittingConPowUp:
        return Whole(GetViewStatToPower(eSkillCondition::KeepHittingConPowUp) * GetKeepHittingConPowUp(0));
    case eSkillCondition::IncreasedPower: {
        float fShare = Clamp(Percent(skill.Special(1) * MatchNow::InningsPlayed()), 0.0f, 0.3f);
        return skill.PowerUp + Whole(GetViewStatToNotSkillPower() * fShare);
    }
    case eSkillCondition::RhythmHitting: {  // he hits as hard as the pitcher spins, if that is harder
        const KXPlayerInfo* pPitcher = MatchNow::Pitcher();
        const float fOver = pPitcher ? pPitcher->GetViewStatToSpin() - Get_MyStat(eStatType::Power) : 0;
        return std::max(Whole(KXMath::Round(fOver)), 0);
    }
    case eSkillCondition::LookingBuff: return skill.PowerUp + GetChargedSwingSkillPowerValue(skill);
    case eSkillCondition::StrikeStrikeoutBallFaul: {
        int iGain = SkillRecordInfo.iDefaultStatBallFaul + skill.Special(3) * SkillRecordInfo.iCountBallAsHitter;
        return skill.PowerUp + Clamp(iGain, 0, SkillRecordInfo.iDefaultStatMaximum);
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
    auto share = [&](float fPart) { return Whole(GetViewStatToNotSkillBuffVelocity() * fPart); };
    switch (skill.Condition) {
    case eSkillCondition::SpecialFourseam: return skill.Velocity + share(Percent(skill.Special(1)));
    case eSkillCondition::GradeKiller: {
        constexpr float Parts[] = {0, 0, 0.05f, 0.1f, 0.2f};  // by the batter's grade
        const KXPlayerInfo* pBatter = MatchNow::Batter();
        auto iGrade = pBatter ? static_cast<size_t>(pBatter->eCardGrade()) : 0;
        return skill.Velocity + (iGrade < std::size(Parts) ? share(Parts[iGrade]) : 0);
    }
    case eSkillCondition::RunnerAddSliderUp: return share(GetRunnerAddSliderUp(true));
    case eSkillCondition::VelocityUpControlDown: return skill.Velocity + skill.Special(1);
    case eSkillCondition::StrikeStrikeoutBallFaul: {
        const KXSkillRecordInfo& record = SkillRecordInfo;
        int iGain = record.iDefaultStatStrikeStrikeout + skill.Special(1) * record.iCountStrikeAsPitcher +
                    skill.Special(2) * record.iStrikeOutCountAsPitcher;
        return skill.Velocity + Clamp(iGain, 0, record.iDefaultStatMaximum);
    }
    case eSkillCondition::IncreaseBallspeedAfterBreakingball: return skill.Velocity + skill.Special(2);
    case eSkillCondition::AllRunSpeedUp: return skill.Velocity + GetVelocityByAllRunSpeedUp();
    case eSkillCondition::UpgradeKnuckle: return skill.Velocity + FromFirstSkill(eStatType::Velocity);
    default: return skill.Velocity;
    }
}

// ---- shown stats without some of the skills

float KXPlayerInfo::GetViewStatToPower(eSkillCondition ePassSkillCondition) const {
    if (float fFixed = Override(eStatType::Power); fFixed != 0) return fFixed;
    int iBonus = GetAddStatToSkill(eStatType::Power, ePassSkillCondition) + GetAddStatToChallengeHit(eStatType::Power) +
                 iHandiCapInitValue();
    return (Get_MyStat(eStatType::Power) + static_cast<float>(iBonus)) * GetHitterHealth();
}
float KXPlayerInfo::GetViewStatToNotSkillPower() const {
    if (float fFixed = Override(eStatType::Power); fFixed != 0) return fFixed;
    int iBonus = GetAddStatToChallengeHit(eStatType::Power) + iHandiCapInitValue();
    return (Get_MyStat(eStatType::Power) + static_cast<float>(iBonus)) * GetHitterHealth();
}
float KXPlayerInfo::GetViewStatToContact(eSkillCondition ePassSkillCondition) const {
    if (float fFixed = Override(eStatType::Contact); fFixed != 0) return fFixed;
    int iBonus = GetAddStatToSkill(eStatType::Contact, ePassSkillCondition) +
                 GetAddStatToChallengeHit(eStatType::Contact) + GetAddStatContact(eEffectActive::None) +
                 iHandiCapInitValue();
    return (Get_MyStat(eStatType::Contact) + static_cast<float>(iBonus)) * GetHitterHealth();
}
float KXPlayerInfo::GetNotSkillBuffStatToRunSpeed() const {
    if (float fFixed = Override(eStatType::RunSpeed); fFixed != 0) return fFixed;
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

float KXPlayerInfo::SumOf(eSkillCondition eCondition, int SkillData::*up, std::string_view strLog) const {
    int iTotal = 0;
    for (const SkillData* pSkill : GetSkills())
        if (pSkill && pSkill->Condition == eCondition) iTotal += pSkill->*up;
    if (iTotal != 0 && !strLog.empty()) KXUtil::Log(strLog);
    return static_cast<float>(iTotal);
}
float KXPlayerInfo::InZone(eStatType eType, bool (KXUIStrikeZone::*isThere)() const, eSkillCondition eCondition,
                           std::string_view strLog) const {
    int SkillData::*up = eType == eStatType::Control   ? &SkillData::ControlUp
                         : eType == eStatType::Contact ? &SkillData::ContactUp
                                                       : nullptr;
    if (!up || !CheckSkillCondition(eCondition)) return 0;
    const KXUIStrikeZone* pZone = Single::StrikeZone();
    return pZone && (pZone->*isThere)() ? SumOf(eCondition, up, strLog) : 0;
}
float KXPlayerInfo::GetStatToBodyInsideBall(eStatType eType) const {
    return InZone(eType, &KXUIStrikeZone::IsInsideBall, eSkillCondition::Insideball, "Insideball 스킬 발동");
}
float KXPlayerInfo::GetStatToBodyOutsideBall(eStatType eType) const {
    return InZone(eType, &KXUIStrikeZone::IsOutsideBall, eSkillCondition::Outsideball, "Outsideball 스킬 발동");
}
float KXPlayerInfo::GetStatToHighBall(eStatType eType) const {
    return InZone(eType, &KXUIStrikeZone::IsHighBall, eSkillCondition::Highball, "Highball 스킬 발동");
}
float KXPlayerInfo::GetStatToLowBall(eStatType eType) const {
    return InZone(eType, &KXUIStrikeZone::IsLowBall, eSkillCondition::Lowball, "Lowball 스킬 발동");
}
float KXPlayerInfo::GetStatToCenterBall() const {  // the skill for high balls serves: there is none for the centre
    const KXUIStrikeZone* pZone = Single::StrikeZone();
    return CheckSkillCondition(eSkillCondition::Highball) && pZone && pZone->IsCenterBall()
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

const SkillData* KXPlayerInfo::FirstSkill(eSkillCondition eCondition) const {
    const SkillData* pSkill = GetSkillData();
    return pSkill && pSkill->Condition == eCondition ? pSkill : nullptr;
}
float KXPlayerInfo::GetOnFaul() const {
    const SkillData* pSkill = FirstSkill(eSkillCondition::OnFaul);
    const KXPlayerInfo* pBatter = pSkill ? MatchNow::Batter() : nullptr;
    int iFouls = pBatter ? pBatter->SkillRecordInfo.iContinuityFoul : 0;
    return iFouls >= 1 ? Percent(pSkill->Special(1)) * static_cast<float>(std::min(iFouls, 3)) : 0;
}
float KXPlayerInfo::GetKeepHittingConPowUp(int iCheck) const {
    const SkillData* pSkill = FirstSkill(eSkillCondition::KeepHittingConPowUp);
    const KXPlayerInfo* pBatter = pSkill ? MatchNow::Batter() : nullptr;
    if (!pBatter || Single::GameInfo()->FriendlyMode ||
        Single::GameInfo()->m_eGameMode == PacketData::eGameMode::ExerciseMode)
        return 0;
    // Contact rises at the second hit in a row, power at the third, and each again with every second hit from there.
    int iHits = pBatter->SkillRecordInfo.iContinuousHitCount;
    int iSteps = iCheck == -1 || iCheck == (iHits - 1) % 2 ? iHits - 1 : iHits - 2;
    return iSteps >= 1 ? Percent(pSkill->Special(1)) * static_cast<float>((iSteps + 1) / 2) : 0;
}
int KXPlayerInfo::GetChargedSwingSkillPowerValue(const SkillData& skill) const {
    return skill.Special(std::min(SkillRecordInfo.iContinuousLookAt, 5) + 1);
}
int KXPlayerInfo::GetKeyStonBufStatThrow() const { return GetValue(eSkillCondition::SS2BStatUp, 1); }
int KXPlayerInfo::GetKeyStonBufStatDefend() const { return GetValue(eSkillCondition::SS2BStatUp, 2); }
float KXPlayerInfo::GetRunnerAddSliderUp(bool bStatAddCheck) const {
    const SkillData* pSkill = FirstSkill(eSkillCondition::RunnerAddSliderUp);
    if (!pSkill || MatchNow::Runners() == 0 || !MatchNow::Defends(*this)) return 0;
    if (bStatAddCheck && MatchNow::Pitch() != ePitchType::Sable_Slider) return 0;
    const KXGameState& state = *MatchNow::State();
    return Percent(pSkill->Special(1)) * (state.IsMainSafeToBase3() ? 3.0f : state.IsMainSafeToBase2() ? 2.0f : 1.0f);
}
int KXPlayerInfo::GetVelocityByAllRunSpeedUp() const {
    int iStep = std::min(MatchNow::InningsPlayed() - SkillRecordInfo.StartInning + 1, 4);
    return GetValue(eSkillCondition::AllRunSpeedUp, 3 * iStep - 2);
}
float KXPlayerInfo::GetFoulSpinUp() const {
    const SkillData* pSkill = FirstSkill(eSkillCondition::FoulSpinUp);
    const KXPlayerInfo* pBatter = pSkill ? MatchNow::Batter() : nullptr;
    int iFouls = pBatter ? pBatter->SkillRecordInfo.iContinuityFoul : 0;
    return iFouls > 0 ? static_cast<float>(std::min(iFouls, 5) * pSkill->Special(1)) : 0;
}
float KXPlayerInfo::GetStrikeOutBuff() const {
    const SkillData* pSkill = FirstSkill(eSkillCondition::StrikeOutBuff);
    if (!pSkill) return 0;
    int iShare = SkillRecordInfo.GetSkillRecord(eSkillRecord::StrikeOutBuff);
    if (iShare == 0 && ServerPitcherRecord.iStrike_outs > 0) iShare = pSkill->Special(1);
    return iShare > 0 && MatchNow::Defends(*this) ? Percent(iShare) : 0;
}

// ---- not called by the game itself

int KXPlayerInfo::GetSkillStat(eStatType eType, int iSkillID) const {
    const SkillData* pSkill = GetSkillData(iSkillID);
    return pSkill && IsOnCondition(pSkill->Condition, iSkillID) ? GetSkillStat(eType, *pSkill) : 0;
}
int KXPlayerInfo::GetSkillStat(eStatType eType, int iSkillID, eSkillCondition ePassCondition) const {
    const SkillData* pSkill = GetSkillData(iSkillID);
    return pSkill && !IsLeftOut(pSkill->Condition, ePassCondition) ? GetSkillStat(eType, *pSkill) : 0;
}
