#include "server/Matches/SkillNotes.h"

#include "Script/Data/Tables/SkillTable.h"

namespace Server {
namespace {

constexpr int MostGained = 60;  // points of StrikeStrikeoutBallFaul, as in a client that has just begun

// Three bits for each of the last three pitches, the oldest highest.
int LastThree(const std::vector<ePitchType>& pitches) {
    constexpr size_t Counted = 3;
    int packed = 0;
    for (size_t i = pitches.size() - std::min(pitches.size(), Counted); i < pitches.size(); ++i) {
        using enum eOskarSkillRecordLastThree;
        const auto code = pitches[i] == ePitchType::Knuckle   ? Knuckle01
                          : pitches[i] == ePitchType::Curve   ? Curve01
                          : pitches[i] == ePitchType::TwoSeam ? TwoSeam01
                                                              : None;
        packed = packed * 8 + static_cast<int>(code);
    }
    return packed;
}

}  // namespace

void SkillNotes::Add(const Pitch& pitch) {
    if (!m_firstInnings.Has(pitch.pitcher)) m_firstInnings[pitch.pitcher] = pitch.inning;
    m_strikes[pitch.pitcher] += pitch.strikes;
    m_balls[pitch.batter] += pitch.balls;
    m_runsHome[pitch.batter] += pitch.runsHome;
    if (pitch.endsTurn) {
        m_turn = {};
        return;
    }
    if (std::exchange(m_turn.batter, pitch.batter) != pitch.batter) m_turn.looks = m_turn.armed = 0;
    if (std::exchange(m_turn.pitcher, pitch.pitcher) != pitch.pitcher) m_turn.pitches.clear();
    m_turn.pitches.push_back(pitch.type);
    m_turn.looks = pitch.swung ? 0 : m_turn.looks + 1;
    m_turn.armed += pitch.armed;
}

std::optional<pd_PlayerGlobalSkill> SkillNotes::Of(const MatchPlayer& player,
                                                   const pd_PlayerRecordData& thisMatch) const {
    using enum eSkillCondition;
    const SkillData* skill = Table<SkillTable>().Get_SkillData(player.Card().Skill1);
    if (!skill) return {};
    const bool isBatter = player.seq == m_turn.batter;
    const std::vector<ePitchType> none, &pitches = player.seq == m_turn.pitcher ? m_turn.pitches : none;
    switch (skill->Condition) {
    case StrikeOutBuff:
        if (thisMatch.pStrikeOut == 0) return {};
        return player.SkillValues(skill->Special(1));
    case LookingBuff: return player.SkillValues(isBatter ? m_turn.looks : 0);
    case OneTimeSwing: return player.SkillValues(isBatter ? m_turn.armed : 0);
    case UpgradeKnuckle: return player.SkillValues(LastThree(pitches));
    case IncreaseBallspeedAfterBreakingball:
        return player.SkillValues(static_cast<int>(pitches.empty() ? ePitchType::None : pitches.back()));
    case AllRunSpeedUp:
        if (!m_firstInnings.Has(player.seq)) return {};
        return player.SkillValues(m_firstInnings.Get(player.seq));
    case StealUpAfterHit: {  // a home run over the wall doesn't count
        const int hits = thisMatch.Hits + thisMatch.DoubleHits + thisMatch.TripleHits + m_runsHome.Get(player.seq);
        return player.SkillValues(hits > 0 ? skill->Special(1) : 0, thisMatch.StealBases > 0 ? skill->Special(2) : 0);
    }
    case StrikeStrikeoutBallFaul: {
        pd_PlayerGlobalSkill gained =
            player.SkillValues(m_strikes.Get(player.seq) * skill->Special(1) + thisMatch.pStrikeOut * skill->Special(2),
                               m_balls.Get(player.seq) * skill->Special(3));
        gained.skill_value3 = MostGained;
        return gained;
    }
    default: return {};
    }
}

}  // namespace Server
