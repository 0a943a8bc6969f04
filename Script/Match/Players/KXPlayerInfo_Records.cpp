// Records of the match, and the mood that follows from them.
#include "Script/Framework/KXUtil.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/Skill/StatPanel.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Peer/KXNetworkController.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/MatchNow.h"

namespace {

struct BatterCounter {
    eWriteRecordToBatter record;
    int BatterPlayerRecordInfo::*counter;
};
constexpr BatterCounter BatterCounters[] = {
    {eWriteRecordToBatter::NoInningChange_appearances, &BatterPlayerRecordInfo::iNoInningChange_appearances},
    {eWriteRecordToBatter::PlayCount, &BatterPlayerRecordInfo::iPlaycount},
    {eWriteRecordToBatter::PlateAppearances, &BatterPlayerRecordInfo::iPlate_appearances},
    {eWriteRecordToBatter::Hits, &BatterPlayerRecordInfo::iHits},
    {eWriteRecordToBatter::DoubleHits, &BatterPlayerRecordInfo::iDouble_hits},
    {eWriteRecordToBatter::TripleHits, &BatterPlayerRecordInfo::iTriple_hits},
    {eWriteRecordToBatter::HomerunHits, &BatterPlayerRecordInfo::iHomerun_hits},
    {eWriteRecordToBatter::BasesOnBalls, &BatterPlayerRecordInfo::iBases_on_balls},
    {eWriteRecordToBatter::StrikeOut, &BatterPlayerRecordInfo::iStrike_outs},
    {eWriteRecordToBatter::StealBases, &BatterPlayerRecordInfo::iSteal_bases},
    {eWriteRecordToBatter::SacrificeFly, &BatterPlayerRecordInfo::iSacrifice_fly},
    {eWriteRecordToBatter::SacrificeBunt, &BatterPlayerRecordInfo::iSacrifice_bunt},
    {eWriteRecordToBatter::RunsScored, &BatterPlayerRecordInfo::iRuns_score},
    {eWriteRecordToBatter::AtBats, &BatterPlayerRecordInfo::iAtbats},
    {eWriteRecordToBatter::DeadBalls, &BatterPlayerRecordInfo::iDeadballs},
    {eWriteRecordToBatter::DefenseError, &BatterPlayerRecordInfo::iDefenseError},
    {eWriteRecordToBatter::AvoidDefenseError, &BatterPlayerRecordInfo::iAvoidDefenseError},
    {eWriteRecordToBatter::DoublePlay, &BatterPlayerRecordInfo::iDoublePlay},
    {eWriteRecordToBatter::DoublePlayHit, &BatterPlayerRecordInfo::iDoublePlayHit},
    {eWriteRecordToBatter::FlyOut, &BatterPlayerRecordInfo::iFlyOut},
    {eWriteRecordToBatter::BoundOut, &BatterPlayerRecordInfo::iBoundOut},
    {eWriteRecordToBatter::LongHit, &BatterPlayerRecordInfo::iLongHit},
};

struct PitcherCounter {
    eWriteRecordToPitcher record;
    int PitcherPlayerRecordInfo::*counter;
};
constexpr PitcherCounter PitcherCounters[] = {
    // a kind may stand twice
    {eWriteRecordToPitcher::PlayCount, &PitcherPlayerRecordInfo::iPlaycount},
    {eWriteRecordToPitcher::OutCount, &PitcherPlayerRecordInfo::iOutcount},
    {eWriteRecordToPitcher::Hits, &PitcherPlayerRecordInfo::iHits},
    {eWriteRecordToPitcher::HomerunHits, &PitcherPlayerRecordInfo::iHits},
    {eWriteRecordToPitcher::HomerunHits, &PitcherPlayerRecordInfo::iHomerun_hits},
    {eWriteRecordToPitcher::BasesOnBalls, &PitcherPlayerRecordInfo::iBases_on_balls},
    {eWriteRecordToPitcher::StrikeOut, &PitcherPlayerRecordInfo::iStrike_outs},
    {eWriteRecordToPitcher::EarnedRuns, &PitcherPlayerRecordInfo::iEarned_runs},
    {eWriteRecordToPitcher::LosePoint, &PitcherPlayerRecordInfo::iLosePoint},
    {eWriteRecordToPitcher::BattersFaces, &PitcherPlayerRecordInfo::iBatters_faces},
    {eWriteRecordToPitcher::Wins, &PitcherPlayerRecordInfo::iWins},
    {eWriteRecordToPitcher::Saves, &PitcherPlayerRecordInfo::iSaves},
    {eWriteRecordToPitcher::Holds, &PitcherPlayerRecordInfo::iHolds},
    {eWriteRecordToPitcher::Loses, &PitcherPlayerRecordInfo::iLoses},
    {eWriteRecordToPitcher::Deadballs, &PitcherPlayerRecordInfo::iDeadballs},
};

// The flag that an outcome sets, and whether the row of hits goes on.
struct Outcome {
    eWriteRecordToBatter record;
    bool KXTodayBatterRecordInfo::*flag;
    bool isHit;
};
constexpr Outcome Outcomes[] = {
    {eWriteRecordToBatter::Hits, &KXTodayBatterRecordInfo::bIsHits, true},
    {eWriteRecordToBatter::DoubleHits, &KXTodayBatterRecordInfo::bIsDoubleHits, true},
    {eWriteRecordToBatter::TripleHits, &KXTodayBatterRecordInfo::bIsTripleHits, true},
    {eWriteRecordToBatter::HomerunHits, &KXTodayBatterRecordInfo::bIsHomerunHits, true},
    {eWriteRecordToBatter::BasesOnBalls, &KXTodayBatterRecordInfo::bIsBasesOnBalls, false},
    {eWriteRecordToBatter::StrikeOut, &KXTodayBatterRecordInfo::bIsStrikeOuts, false},
    {eWriteRecordToBatter::SacrificeFly, &KXTodayBatterRecordInfo::bIsSacrificeHit, false},
    {eWriteRecordToBatter::SacrificeBunt, &KXTodayBatterRecordInfo::bIsSacrificeHit, false},
    {eWriteRecordToBatter::DeadBalls, &KXTodayBatterRecordInfo::bIsDeadballs, false},
    {eWriteRecordToBatter::AvoidDefenseError, &KXTodayBatterRecordInfo::bIsError, false},
    {eWriteRecordToBatter::DoublePlay, &KXTodayBatterRecordInfo::bIsDoublePlay, false},
    {eWriteRecordToBatter::DoublePlayHit, &KXTodayBatterRecordInfo::bIsDoublePlayHit, false},
    {eWriteRecordToBatter::FlyOut, &KXTodayBatterRecordInfo::bIsFlyOut, false},
    {eWriteRecordToBatter::BoundOut, &KXTodayBatterRecordInfo::bIsBoundOut, false},
};

Network::KXNetworkController* ReportTo(const KXActor* actor) {
    return actor && KXHardKXT::IsPvPMode() ? actor->Network : nullptr;
}

}  // namespace

// ---- batting

void KXPlayerInfo::WriteRecordToBatter(KXActor* actor, eWriteRecordToBatter record, int amount, int homeRunScore) {
    WriteLastRecordToHitter(record);
    WriteRecordToToday(record, amount, homeRunScore);
    for (const BatterCounter& row : BatterCounters)
        if (row.record == record) {
            ServerBatterRecord.*row.counter += amount;
            NowBatterRecord.*row.counter += amount;
        }
    SendServerBatterRecord(actor, record, amount);
}
void KXPlayerInfo::WriteLastRecordToHitter(eWriteRecordToBatter record) {
    switch (record) {
    case eWriteRecordToBatter::DoubleHits:
    case eWriteRecordToBatter::TripleHits:
    case eWriteRecordToBatter::HomerunHits:
    case eWriteRecordToBatter::StrikeOut:
    case eWriteRecordToBatter::DoublePlay:
    case eWriteRecordToBatter::DoublePlayHit: m_eLastRecordToBatter = record; break;
    default: break;
    }
}
// Keeps the flags of each plate appearance, which nothing reads so far, and the rows of hits that skills count.
void KXPlayerInfo::WriteRecordToToday(eWriteRecordToBatter record, int amount, int homeRunScore) {
    if (record == eWriteRecordToBatter::PlateAppearances) {
        if (NowBatterRecord.iNoInningChange_appearances > 0) m_pInningHitterLastRecord.Initialize();
        return;
    }
    if (record == eWriteRecordToBatter::PlayCount) {
        SkillRecordInfo.iContinuityFoul = 0;
        SkillRecordInfo.bIncreaseFoulCount = false;
        return;
    }
    KXTodayBatterRecordInfo& today = m_dicTodayRecord[ServerBatterRecord.iPlate_appearances];
    today.iPlateAppearances = ServerBatterRecord.iPlate_appearances;
    for (const Outcome& row : Outcomes) {
        if (row.record != record) continue;
        today.*row.flag = m_pInningHitterLastRecord.*row.flag = true;
        SkillRecordInfo.SetContinuousHitCount(row.isHit);
        if (!row.isHit) continue;
        if (m_pTeamInfo) m_pTeamInfo->SetHitHotZone();
        const KXGameState* state = MatchNow::State();
        bool isHomeRun = record == eWriteRecordToBatter::HomerunHits;
        if (state && state->IsByeHit()) (isHomeRun ? today.bIsByeHR : today.bIsByeHit) = true;
        if (state && state->m_iPitchCntPerOneHitter == 1) today.bIsFirtBallHit = true;
        if (isHomeRun && homeRunScore == 4) today.bIs4HomerunHit = true;
    }
    today.bIsSet = m_pInningHitterLastRecord.bIsSet = true;
    HitterMentalCheck(record, amount);
}
void KXPlayerInfo::SendServerBatterRecord(KXActor* actor, eWriteRecordToBatter record, int amount) const {
    if (record == eWriteRecordToBatter::NoInningChange_appearances || record == eWriteRecordToBatter::PlayCount) return;
    if (auto* network = ReportTo(actor)) network->BatterRecord(PlayerSeq, record, amount);
}

// ---- pitching

void KXPlayerInfo::WriteRecordToPitcher(KXActor* actor, eWriteRecordToPitcher record, int amount) {
    for (const PitcherCounter& row : PitcherCounters)
        if (row.record == record) {
            ServerPitcherRecord.*row.counter += amount;
            NowPitcherRecord.*row.counter += amount;
        }
    SendServerPitcherRecord(actor, record, amount);
}
void KXPlayerInfo::WriteRecordToPitcherOfPitch(ePitchType type, int amount) {
    PitcherPlayerRecordInfo& record = ServerPitcherRecord;
    int* const counters[] = {nullptr,
                             &record.pPitching1Count,
                             &record.pPitching2Count,
                             &record.pPitching3Count,
                             &record.pPitching4Count,
                             &record.pPitching5Count};
    if (int* counter = counters[GetIndexToPitchSlot(type)]) *counter += amount;
}
void KXPlayerInfo::SendServerPitcherRecord(KXActor* actor, eWriteRecordToPitcher record, int amount) const {
    if (record == eWriteRecordToPitcher::PlayCount || record == eWriteRecordToPitcher::Wins) return;
    if (auto* network = ReportTo(actor)) network->PitcherRecord(PlayerSeq, record, amount);
}

// ---- mood

void KXPlayerInfo::SetMentalState(int change) {
    constexpr float Rise[] = {2, 1.5f, 1, 0.75f, 0.5f}, Fall[] = {0.5f, 0.75f, 1, 1.25f, 1.5f};  // by the card's grade
    if (change == 0 || KXHardKXT::IsPvPMode()) return;
    eMentalState& state = MentalInfo.eMentalStatel;
    auto grade = static_cast<size_t>(Card().Mental);
    bool rises = change > 0;
    float factor = grade >= std::size(Rise) ? 0 : rises ? Rise[grade] : Fall[grade];
    if (rises ? state >= eMentalState::High : state <= eMentalState::BreakDown) return;
    if (!rises && state == eMentalState::Normal && IsMentalNormal()) return;
    if (!rises && state == eMentalState::Bad && IsMentalRevise()) return;
    if (KXUtil::RandomTrue(Abs(static_cast<float>(change) * 0.01f * factor)))
        state = static_cast<eMentalState>(static_cast<int>(state) + (rises ? 1 : -1));
}

void KXPlayerInfo::HitterMentalCheck(eWriteRecordToBatter record, int) {
    const KXGameState* state = MatchNow::State();
    if (!state || record == eWriteRecordToBatter::NoInningChange_appearances) return;
    int runs = state->m_iScoreCountToOneHitter, change = 0;
    switch (record) {
    case eWriteRecordToBatter::Hits:
    case eWriteRecordToBatter::DoubleHits:
    case eWriteRecordToBatter::TripleHits: change = std::max(runs, 0) * 10 + 5; break;
    case eWriteRecordToBatter::HomerunHits:
    case eWriteRecordToBatter::RunsScored: change = runs * 20; break;
    case eWriteRecordToBatter::StrikeOut: change = state->Is3BallThrowOut() ? -10 : -5; break;
    case eWriteRecordToBatter::StealBases: change = 15; break;
    case eWriteRecordToBatter::DefenseError: change = -30; break;
    case eWriteRecordToBatter::Out: {
        int outs = Single::Judge() ? Single::Judge()->m_iRunnerOutToAllCount : 0;
        change = outs == 3 ? -30 : outs == 2 ? -10 : 0;
        break;
    }
    case eWriteRecordToBatter::StealOut: change = -10; break;
    case eWriteRecordToBatter::CheckOut: change = -20; break;
    case eWriteRecordToBatter::NiceCatchOut: change = 10; break;
    default: break;
    }
    SetMentalState(change);
}

void KXPlayerInfo::PitcherMentalCheck(eWriteRecordToPitcher record, int) {
    const KXGameState* state = MatchNow::State();
    if (!state) return;
    int runs = state->m_iScoreCountToOneHitter, change = 0;
    SkillRecordInfo.bBeforeHitterHomerun = false;
    if (record == eWriteRecordToPitcher::StrikeOut) {
        change = state->Is3BallThrowOut() ? 15 : 5;
        CheckRecoverByK();
        SkillRecordInfo.AddStrikeOut();
        StatPanel::SetSimplePlayerInfo();
        int inRow = ++MentalInfo.iContinuityStrikeOut, inMatch = ++MentalInfo.iAccumStrikeOut;
        if (inRow >= 2) change += inRow - 1;
        if (inMatch >= 5) change += inMatch - 4;
        SetMentalState(change);
        return;
    }
    SkillRecordInfo.ResetStrikeOut();
    MentalInfo.iContinuityStrikeOut = 0;
    switch (record) {
    case eWriteRecordToPitcher::OutCount: change = state->IsFirstBall(1) ? 5 : 0; break;
    case eWriteRecordToPitcher::Hits:
        SkillRecordInfo.SetHitBuff();
        SkillRecordInfo.bVelocityByHitAndScore = true;
        change = std::max(runs, 0) * -10 - 5;
        break;
    case eWriteRecordToPitcher::HomerunHits:
        SkillRecordInfo.bBeforeHitterHomerun = true;
        change = runs * -20;
        break;
    case eWriteRecordToPitcher::DoubleOutPlay:
        SkillRecordInfo.SetDoubleOut();
        change = 10;
        break;
    case eWriteRecordToPitcher::LosePoint:
        SkillRecordInfo.bSpinUpByScore = SkillRecordInfo.bVelocityByHitAndScore = true;
        if (KXTeam* team = MatchNow::Engine()->GetTeamToDefense()) team->SetAttributeStatLosingPoint(true);
        break;
    case eWriteRecordToPitcher::CheckOut: change = 15; break;
    case eWriteRecordToPitcher::ErrorPitching: change = -10; break;
    case eWriteRecordToPitcher::DefenseError: change = -20; break;
    case eWriteRecordToPitcher::DefensePitcherError: change = -30; break;
    default: break;
    }
    SetMentalState(change);
}

// ---- not called by the game itself

bool KXPlayerInfo::HasRecordOfHitter() const {
    return std::any_of(std::begin(BatterCounters), std::end(BatterCounters), [&](const BatterCounter& row) {
        bool shown = row.record != eWriteRecordToBatter::NoInningChange_appearances &&
                     row.record != eWriteRecordToBatter::LongHit;
        return shown && ServerBatterRecord.*row.counter >= 1;
    });
}
bool KXPlayerInfo::HasRecordOfPitcher() const {
    const PitcherPlayerRecordInfo& record = ServerPitcherRecord;
    for (const PitcherCounter& row : PitcherCounters)
        if (record.*row.counter >= 1) return true;
    for (int count : {record.pPitching1Count, record.pPitching2Count, record.pPitching3Count, record.pPitching4Count,
                      record.pPitching5Count, record.pPitching6Count})
        if (count >= 1) return true;
    return false;
}
