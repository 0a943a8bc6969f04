#include "Script/Data/Tables/Records/PlayerCards.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/Skill/KXSkillOneTimeSwing.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Peer/MatchRecord.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Records/Cards.h"
#include "Script/Records/Teams.h"

using PacketData::pd_PlayerGlobalSkill;

namespace MatchRecord {

namespace {

// The value names a pitch. When the pitcher lacks it, it counts through those that he has.
ePitchType GuessedPitch(int value) {
    const KXPlayerInfo& pitcher = *Single::Engine()->GetActorToPitcher()->Info();
    if (pitcher.IsPitchType(static_cast<ePitchType>(value))) return static_cast<ePitchType>(value);
    const std::vector<ePitchType> pitches = pitcher.GetPitchType();
    return pitches.empty() ? ePitchType::None : pitches[static_cast<size_t>(value) % pitches.size()];
}

// The last pitches, three bits each, the oldest highest.
void SetLastPitches(KXSkillRecordInfo& skill, int packed) {
    constexpr int Bits = 3;
    constexpr ePitchType ByCode[1 << Bits] = {ePitchType::None, ePitchType::Knuckle, ePitchType::Curve,
                                              ePitchType::None, ePitchType::TwoSeam};
    std::vector<ePitchType> newestFirst;
    for (; packed > 0; packed >>= Bits) newestFirst.push_back(ByCode[packed % (1 << Bits)]);
    skill.ClearBeforePitchType();
    for (auto pitch = newestFirst.rbegin(); pitch != newestFirst.rend(); ++pitch) skill.SetSameBallType(*pitch);
}

void SetSkill(KXActor& player, const SkillData& data, const pd_PlayerGlobalSkill& values) {
    using enum eSkillCondition;
    constexpr unsigned Directions = 4;
    KXSkillRecordInfo& skill = player.Info()->SkillRecordInfo;
    const int first = values.skill_value1;
    const auto showEffect = [&player] {
        if (player.Action) player.Action->CheckSkillEffect(eEffectActive::Activate, false);
    };
    switch (data.Condition) {
    case KeepHittingConPowUp: skill.iContinuousHitCount = first; break;
    case StrikeOutBuff: skill.SetSkillRecord(eSkillRecord::StrikeOutBuff, first); return showEffect();
    case LookingBuff: skill.iContinuousLookAt = first; break;
    case SittingOn: skill.ePitchTypeSittingOn = GuessedPitch(first); break;
    case StrikeStrikeoutBallFaul:
        skill.iDefaultStatStrikeStrikeout =
            first - skill.iCountStrikeAsPitcher * data.Special(1) - skill.iStrikeOutCountAsPitcher * data.Special(2);
        skill.iDefaultStatBallFaul = values.skill_value2 - skill.iCountBallAsHitter * data.Special(3);
        skill.iDefaultStatMaximum = values.skill_value3;
        break;
    case RandomConPowSpd: {
        const auto trance = static_cast<KXSkillRecordInfo::TranceType>(static_cast<unsigned>(first) % data.Trances);
        if (std::exchange(skill.iTypeTrance, trance) == trance) break;
        skill.SetSkillRecord(eSkillRecord::Trance, values.skill_value2);
        return showEffect();
    }
    case IncreaseBallspeedAfterBreakingball:
        if (&player == Single::Engine()->GetActorToPitcher() &&
            player.Info()->IsPitchType(static_cast<ePitchType>(first)))
            Single::Engine()->GetActionToPitcher()->m_pBeforePitchInfo.m_ePitchType = static_cast<ePitchType>(first);
        break;
    case AllRunSpeedUp: skill.StartInning = first - 1; break;
    case StealUpAfterHit:
        skill.SetSkillRecord(eSkillRecord::hit_bertil, first);
        skill.SetSkillRecord(eSkillRecord::steal_bertil, values.skill_value2);
        break;
    case UpgradeKnuckle: return SetLastPitches(skill, first);
    case DirectionDistanceUp:
        return skill.SetSkillRecord(eSkillRecord::DirectionDistanceUp,
                                    static_cast<int>(static_cast<unsigned>(first) % Directions));
    case OneTimeSwing:
        if (player.Action) KXSkillOneTimeSwing::SetSkillCount(player.Action.get(), first);
        break;
    default: break;
    }
}

}  // namespace

void SkillSetting(const SkillsByTeam& skills) {
    for (const auto& [account, list] : skills) {
        const KXTeam& team = *Single::Engine()->GetTeamToUID(account);
        for (const auto& values : list) {
            KXActor* player = team.GetActorToPlayerSeq(values->player_seq, false);
            if (!player || player->Info()->m_pCardData->Skill1 != values->skill_idn) continue;
            const SkillData* data = player->Info()->GetSkillData(values->skill_idn);
            if (!data) continue;
            KXUtil::Log("SkillStatLog : {0} {1} {2} {3}", player->Info()->strPlayerName(), values->skill_value1,
                        values->skill_value2, values->skill_value3);
            SetSkill(*player, *data, *values);
        }
    }
}

}  // namespace MatchRecord
