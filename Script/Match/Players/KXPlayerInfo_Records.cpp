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
    eWriteRecordToBatter eRecord;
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
    eWriteRecordToPitcher eRecord;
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
    eWriteRecordToBatter eRecord;
    bool KXTodayBatterRecordInfo::*flag;
    bool bHit;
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

Network::KXNetworkController* ReportTo(const KXActor* pActor) {
    return pActor && KXHardKXT::IsPvPMode() ? pActor->Network : nullptr;
}

}  // namespace

// ---- batting

void KXPlayerInfo::WriteRecordToBatter(KXActor* pActor, eWriteRecordToBatter eRecord, int iVolume, int iHomeRunScore) {
    WriteLastRecordToHitter(eRecord);
    WriteRecordToToday(eRecord, iVolume, iHomeRunScore);
    for (const BatterCounter& row : BatterCounters)
        if (row.eRecord == eRecord) {
            ServerBatterRecord.*row.counter += iVolume;
            NowBatterRecord.*row.counter += iVolume;
        }
    SendServerBatterRecord(pActor, eRecord, iVolume);
}
void KXPlayerInfo::WriteLastRecordToHitter(eWriteRecordToBatter eRecord) {
    switch (eRecord) {
    case eWriteRecordToBatter::DoubleHits:
    case eWriteRecordToBatter::TripleHits:
    case eWriteRecordToBatter::HomerunHits:
    case eWriteRecordToBatter::StrikeOut:
    case eWriteRecordToBatter::DoublePlay:
    case eWriteRecordToBatter::DoublePlayHit: m_eLastRecordToBatter = eRecord; break;
    default: break;
    }
}
// Keeps the flags of each plate appearance, which nothing reads so far, and the rows of hits that skills count.
void KXPlayerInfo::WriteRecordToToday(eWriteRecordToBatter eRecord, int iVolume, int iHomeRunScore) {
    if (eRecord == eWriteRecordToBatter::PlateAppearances) {
        if (NowBatterRecord.iNoInningChange_appearances > 0) m_pInningHitterLastRecord.Initialize();
        return;
    }
    if (eRecord == eWriteRecordToBatter::PlayCount) {
        SkillRecordInfo.iContinuityFoul = 0;
        SkillRecordInfo.bIncreaseFoulCount = false;
        return;
    }
    KXTodayBatterRecordInfo& today = m_dicTodayRecord[ServerBatterRecord.iPlate_appearances];
    today.iPlateAppearances = ServerBatterRecord.iPlate_appearances;
    for (const Outcome& row : Outcomes) {
        if (row.eRecord != eRecord) continue;
        today.*row.flag = m_pInningHitterLastRecord.*row.flag = true;
        SkillRecordInfo.SetContinuousHitCount(row.bHit);
        if (!row.bHit) continue;
        if (m_pTeamInfo) m_pTeamInfo->SetHitHotZone();
        const KXGameState* pState = MatchNow::State();
        bool bHomerun = eRecord == eWriteRecordToBatter::HomerunHits;
        if (pState && pState->IsByeHit()) (bHomerun ? today.bIsByeHR : today.bIsByeHit) = true;
        if (pState && pState->m_iPitchCntPerOneHitter == 1) today.bIsFirtBallHit = true;
        if (bHomerun && iHomeRunScore == 4) today.bIs4HomerunHit = true;
    }
    today.bIsSet = m_pInningHitterLastRecord.bIsSet = true;
    HitterMentalCheck(eRecord, iVolume);
}
void KXPlayerInfo::SendServerBatterRecord(KXActor* pActor, eWriteRecordToBatter eRecord, int iVolume) const {
    if (eRecord == eWriteRecordToBatter::NoInningChange_appearances || eRecord == eWriteRecordToBatter::PlayCount)
        return;
    if (auto* pNetwork = ReportTo(pActor)) pNetwork->BatterRecord(PlayerSeq, eRecord, iVolume);
}

// ---- pitching

void KXPlayerInfo::WriteRecordToPitcher(KXActor* pActor, eWriteRecordToPitcher eRecord, int iVolume) {
    for (const PitcherCounter& row : PitcherCounters)
        if (row.eRecord == eRecord) {
            ServerPitcherRecord.*row.counter += iVolume;
            NowPitcherRecord.*row.counter += iVolume;
        }
    SendServerPitcherRecord(pActor, eRecord, iVolume);
}
void KXPlayerInfo::WriteRecordToPitcherOfPitch(ePitchType eType, int iVolume) {
    PitcherPlayerRecordInfo& record = ServerPitcherRecord;
    int* const counters[] = {nullptr,
                             &record.pPitching1Count,
                             &record.pPitching2Count,
                             &record.pPitching3Count,
                             &record.pPitching4Count,
                             &record.pPitching5Count};
    if (int* pCounter = counters[GetIndexToPitchSlot(eType)]) *pCounter += iVolume;
}
void KXPlayerInfo::SendServerPitcherRecord(KXActor* pActor, eWriteRecordToPitcher eRecord, int iVolume) const {
    if (eRecord == eWriteRecordToPitcher::PlayCount || eRecord == eWriteRecordToPitcher::Wins) return;
    if (auto* pNetwork = ReportTo(pActor)) pNetwork->PitcherRecord(PlayerSeq, eRecord, iVolume);
}

// ---- mood

void KXPlayerInfo::SetMentalState(int iChange) {
    constexpr float Rise[] = {2, 1.5f, 1, 0.75f, 0.5f}, Fall[] = {0.5f, 0.75f, 1, 1.25f, 1.5f};  // by the card's grade
    if (iChange == 0 || KXHardKXT::IsPvPMode()) return;
    eMentalState& eState = MentalInfo.eMentalStatel;
    auto iGrade = static_cast<size_t>(Card().Mental);
    bool bRise = iChange > 0;
    float fFactor = iGrade >= std::size(Rise) ? 0 : bRise ? Rise[iGrade] : Fall[iGrade];
    if (bRise ? eState >= eMentalState::High : eState <= eMentalState::BreakDown) return;
    if (!bRise && eState == eMentalState::Normal && IsMentalNormal()) return;
    if (!bRise && eState == eMentalState::Bad && IsMentalRevise()) return;
    if (KXUtil::RandomTrue(Abs(static_cast<float>(iChange) * 0.01f * fFactor)))
        eState = static_cast<eMentalState>(static_cast<int>(eState) + (bRise ? 1 : -1));
}

void KXPlayerInfo::HitterMentalCheck(eWriteRecordToBatter eRecord, int) {
    const KXGameState* pState = MatchNow::State();
    if (!pState || eRecord == eWriteRecordToBatter::NoInningChange_appearances) return;
    int iRuns = pState->m_iScoreCountToOneHitter, iChange = 0;
    switch (eRecord) {
    case eWriteRecordToBatter::Hits:
    case eWriteRecordToBatter::DoubleHits:
    case eWriteRecordToBatter::TripleHits: iChange = std::max(iRuns, 0) * 10 + 5; break;
    case eWriteRecordToBatter::HomerunHits:
    case eWriteRecordToBatter::RunsScored: iChange = iRuns * 20; break;
    case eWriteRecordToBatter::StrikeOut: iChange = pState->Is3BallThrowOut() ? -10 : -5; break;
    case eWriteRecordToBatter::StealBases: iChange = 15; break;
    case eWriteRecordToBatter::DefenseError: iChange = -30; break;
    case eWriteRecordToBatter::Out: {
        int iOuts = Single::Judge() ? Single::Judge()->m_iRunnerOutToAllCount : 0;
        iChange = iOuts == 3 ? -30 : iOuts == 2 ? -10 : 0;
        break;
    }
    case eWriteRecordToBatter::StealOut: iChange = -10; break;
    case eWriteRecordToBatter::CheckOut: iChange = -20; break;
    case eWriteRecordToBatter::NiceCatchOut: iChange = 10; break;
    default: break;
    }
    SetMentalState(iChange);
}

void KXPlayerInfo::PitcherMentalCheck(eWriteRecordToPitcher eRecord, int) {
    const KXGameState* pState = MatchNow::State();
    if (!pState) return;
    int iRuns = pState->m_iScoreCountToOneHitter, iChange = 0;
    SkillRecordInfo.bBeforeHitterHomerun = false;
    if (eRecord == eWriteRecordToPitcher::StrikeOut) {
        iChange = pState->Is3BallThrowOut() ? 15 : 5;
        CheckRecoverByK();
        SkillRecordInfo.AddStrikeOut();
        StatPanel::SetSimplePlayerInfo();
        int iInRow = MentalInfo.iContinuityStrikeOut++, iInMatch = MentalInfo.iAccumStrikeOut++;
        if (iInRow + 1 >= 2) iChange += iInRow;
        if (iInMatch + 1 >= 5) iChange += iInMatch - 3;
        SetMentalState(iChange);
        return;
    }
    SkillRecordInfo.ResetStrikeOut();
    MentalInfo.iContinuityStrikeOut = 0;
    switch (eRecord) {
    case eWriteRecordToPitcher::OutCount: iChange = pState->IsFirstBall(1) ? 5 : 0; break;
    case eWriteRecordToPitcher::Hits:
        SkillRecordInfo.SetHitBuff();
        SkillRecordInfo.bVelocityByHitAndScore = true;
        iChange = std::max(iRuns, 0) * -10 - 5;
        break;
    case eWriteRecordToPitcher::HomerunHits:
        SkillRecordInfo.bBeforeHitterHomerun = true;
        iChange = iRuns * -20;
        break;
    case eWriteRecordToPitcher::DoubleOutPlay:
        SkillRecordInfo.SetDoubleOut();
        iChange = 10;
        break;
    case eWriteRecordToPitcher::LosePoint:
        SkillRecordInfo.bSpinUpByScore = SkillRecordInfo.bVelocityByHitAndScore = true;
        if (KXTeam* pTeam = MatchNow::Engine()->GetTeamToDefense()) pTeam->SetAttributeStatLosingPoint(true);
        break;
    case eWriteRecordToPitcher::CheckOut: iChange = 15; break;
    case eWriteRecordToPitcher::ErrorPitching: iChange = -10; break;
    case eWriteRecordToPitcher::DefenseError: iChange = -20; break;
    case eWriteRecordToPitcher::DefensePitcherError: iChange = -30; break;
    default: break;
    }
    SetMentalState(iChange);
}

// ---- not called by the game itself

bool KXPlayerInfo::HasRecordOfHitter() const {
    return std::any_of(std::begin(BatterCounters), std::end(BatterCounters), [&](const BatterCounter& row) {
        bool bShown = row.eRecord != eWriteRecordToBatter::NoInningChange_appearances &&
                      row.eRecord != eWriteRecordToBatter::LongHit;
        return bShown && ServerBatterRecord.*row.counter >= 1;
    });
}
bool KXPlayerInfo::HasRecordOfPitcher() const {
    const PitcherPlayerRecordInfo& record = ServerPitcherRecord;
    for (const PitcherCounter& row : PitcherCounters)
        if (record.*row.counter >= 1) return true;
    for (int iCount : {record.pPitching1Count, record.pPitching2Count, record.pPitching3Count, record.pPitching4Count,
                       record.pPitching5Count, record.pPitching6Count})
        if (iCount >= 1) return true;
    return false;
}
