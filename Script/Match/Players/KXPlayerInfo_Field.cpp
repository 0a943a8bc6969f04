// Fielding and running: a real stat becomes a speed, a delay or a chance, on a line that the match has drawn between
// its weakest and its strongest player.
#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Data/Tables/Records/Play.h"
#include "Script/Framework/KXMath.h"
#include "Script/Match/Action/KXAction.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGameData.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/MatchNow.h"

namespace {

// A gap: w the weakest player's stat, y the strongest's; x the value for w, z what is added to it for y.
float OnGap(Vec4 gap, float stat) { return gap.x + gap.z * KXMath::Divide(stat - gap.w, gap.y - gap.w); }
float OnGap(Vec4 gap, float stat, float min, float max) { return Clamp(OnGap(gap, stat), min, max); }

}  // namespace

// ---- errors, by the group of the card

Vec4 KXPlayerInfo::GetDefErrorMinMaxGap() const {
    const KXGameData& data = *Single::GameData();
    return IsOutFielder() ? data.m_vOutfieldDefErrorMinMaxGap : data.m_vInfieldDefErrorMinMaxGap;
}
Vec4 KXPlayerInfo::GetDefThrowErrorMinMaxGap() const {
    const KXGameData& data = *Single::GameData();
    return IsOutFielder() ? data.m_vOutfielderDefThrowErrorMinMaxGap : data.m_vInfielderDefThrowErrorMinMaxGap;
}
float KXPlayerInfo::GetDefaultErrorMin() const {
    const HardValueTable& values = *Single::HardValue();
    return IsOutFielder() ? values.f_Outfield_Def_Error_Min : values.f_Infield_Def_Error_Min;
}
float KXPlayerInfo::GetDefaultErrorMax() const {
    const HardValueTable& values = *Single::HardValue();
    return IsOutFielder() ? values.f_Outfield_Def_Error_Max : values.f_Infield_Def_Error_Max;
}
float KXPlayerInfo::GetDefaultThrowErrorMin() const {
    const HardValueTable& values = *Single::HardValue();
    return IsOutFielder() ? values.f_Outfield_Def_ThrowError_Min : values.f_Infield_Def_ThrowError_Min;
}
float KXPlayerInfo::GetDefaultThrowErrorMax() const {
    const HardValueTable& values = *Single::HardValue();
    return IsOutFielder() ? values.f_Outfield_Def_ThrowError_Max : values.f_Infield_Def_ThrowError_Max;
}
float KXPlayerInfo::GetStatToError() const {
    float rate = OnGap(GetDefErrorMinMaxGap(), RealDefend()), min = GetDefaultErrorMin(), max = GetDefaultErrorMax();
    if (LogWanted()) Log(Format("{0} 에러율 : {1} 최소값:{2} 최대값:{3}", strPlayerName(), rate, min, max));
    return Clamp(rate, min, max);
}
float KXPlayerInfo::GetStatToThrowError() const {  // the defence decides here too, not the throwing
    return OnGap(GetDefThrowErrorMinMaxGap(), RealDefend(), GetDefaultThrowErrorMin(), GetDefaultThrowErrorMax());
}
float KXPlayerInfo::GetDefThrowErrorHardPercent(float distance) const {
    const HardValueTable& values = *Single::HardValue();
    for (Vec2 row : IsOutFielder() ? values.l_Outfield_Def_ThrowError_Hard : values.l_Infield_Def_ThrowError_Hard)
        if (row.x > distance) return row.y;
    return 0;
}
float KXPlayerInfo::GetErrorApplyRatioByEloPoint(float eloPoint) {
    const std::vector<Vec2>& ratios = Single::HardValue()->l_DEF_Error_Apply_Ratio;
    for (auto row = ratios.rbegin(); row != ratios.rend(); ++row)
        if (row->x < eloPoint) return row->y;
    return 1;
}

// ---- catching and throwing, by the position played

float KXPlayerInfo::GetStatToDelayCatch() const {
    const HardValueTable& values = *Single::HardValue();
    return OnGap(Single::GameData()->m_vDefDelayCatchMinMaxGap, RealDefend(), values.f_DEF_DelayCatch_Min,
                 values.f_DEF_DelayCatch_Max);
}
float KXPlayerInfo::GetCatchSpeed() const {
    const HardValueTable& values = *Single::HardValue();
    const KXGameData& data = *Single::GameData();
    bool isInfielder = KXHardKXT::IsInFieldDefender(eDefensePos);
    float fixed = isInfielder ? values.f_DEF_InfielderCatchAniTimeScale : values.f_DEF_OutfielderCatchAniTimeScale;
    if (fixed > 0) return fixed;
    return isInfielder ? OnGap(data.m_vDefInfieldCatchSpeedMinMaxGap, RealDefend(), values.f_DEF_InfieldCatchSpeed_Min,
                               values.f_DEF_InfieldCatchSpeed_Max)
                       : OnGap(data.m_vDefOutfieldCatchSpeedMinMaxGap, RealDefend(),
                               values.f_DEF_OutfieldCatchSpeed_Min, values.f_DEF_OutfieldCatchSpeed_Max);
}
float KXPlayerInfo::GetThrowSpeed() const {
    const HardValueTable& values = *Single::HardValue();
    const KXGameData& data = *Single::GameData();
    bool isInfielder = KXHardKXT::IsInFieldDefender(eDefensePos);
    float fixed = isInfielder ? values.f_DEF_InfielderThrowAniTimeScale : values.f_DEF_OutfielderThrowAniTimeScale;
    if (fixed > 0) return fixed;
    return isInfielder ? OnGap(data.m_vDefInfieldThrowSpeedMinMaxGap, RealDefend(), values.f_DEF_InfieldThrowSpeed_Min,
                               values.f_DEF_InfieldThrowSpeed_Max)
                       : OnGap(data.m_vDefOutfieldThrowSpeedMinMaxGap, RealDefend(),
                               values.f_DEF_OutfieldThrowSpeed_Min, values.f_DEF_OutfieldThrowSpeed_Max);
}

// ---- speeds, by the group of the card. Outside a match there is no line: the limits alone.

float KXPlayerInfo::GetStatToRunSpeedOfRunner() const {
    const HardValueTable& values = *Single::HardValue();
    float min = values.GetMinRunSpeed(IsOutFielder()), max = values.GetMaxRunSpeed(IsOutFielder());
    if (!MatchNow::Engine()) return min + (max - min) * NormalizeOfStat(RealRunSpeed());
    const KXGameData& data = *Single::GameData();
    return OnGap(IsOutFielder() ? data.m_vRunMinMaxGapOut : data.m_vRunMinMaxGap, RealRunSpeed(), min, max);
}
float KXPlayerInfo::GetStatToRunSpeedOfDefender() const {
    const HardValueTable& values = *Single::HardValue();
    float min = values.GetDefMinNormalRunSpeed(IsOutFielder()), max = values.GetDefMaxNormalRunSpeed(IsOutFielder());
    if (!MatchNow::Engine()) return min + (max - min) * NormalizeOfStat(RealRunSpeed());
    const KXGameData& data = *Single::GameData();
    return OnGap(IsOutFielder() ? data.m_vDefRunMinMaxGapOut : data.m_vDefRunMinMaxGap, RealRunSpeed(), min, max);
}
float KXPlayerInfo::GetStatToThrowSpeed(float ratio) const {
    const HardValueTable& values = *Single::HardValue();
    float min = values.GetDefMinThrowSpeed(IsOutFielder()), max = values.GetDefMaxThrowSpeed(IsOutFielder());
    if (!MatchNow::Engine()) return min + (max - min) * NormalizeOfStat(RealThrowing());
    const KXGameData& data = *Single::GameData();
    return OnGap(IsOutFielder() ? data.m_vDefThrowMinMaxGapOut : data.m_vDefThrowMinMaxGap, RealThrowing(), min, max) *
           ratio;
}

// ---- how much farther a skill throws

float KXPlayerInfo::GetStatToAddThrow(bool showsEffect, bool isRelay) const {
    float total = 0;
    for (const SkillData* skill : GetSkills())
        if (skill && skill->Condition == eSkillCondition::ThrowLength) total += static_cast<float>(skill->Special(1));
    if (total != 0 && showsEffect) ShowSkillEffect(eEffectActive::Activate_Throw);
    if (!isRelay)
        if (const KXPlayerInfo* pitcher = MatchNow::Pitcher()) total += pitcher->GetTeamThrowUp();
    return total * 0.01f;
}
float KXPlayerInfo::GetStatToAddThrowBySkill() const {
    return IsOnCondition(eSkillCondition::TieStatThrowRunspeedUp)
               ? SumOfSpecial(eSkillCondition::TieStatThrowRunspeedUp, 3) * 0.01f
               : 0;
}
float KXPlayerInfo::GetStatToAddThrowByJumpCatchThrowSkill() const {
    bool on = IsOnCondition(eSkillCondition::JumpCatchThrow) &&
              SkillRecordInfo.GetSkillRecord(eSkillRecord::Zef_ThrowSkill) >= 1;
    return on ? SumOfSpecial(eSkillCondition::JumpCatchThrow, 4) * 0.01f : 0;
}
