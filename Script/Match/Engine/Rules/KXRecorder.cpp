#include "Script/Match/Engine/Rules/KXRecorder.h"

#include "Script/Framework/KXMath.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/TeamData.h"
#include "Script/Match/Step/KXGameStepManager.h"

using B = eWriteRecordToBatter;
using P = eWriteRecordToPitcher;

KXRecorder* Single::Recorder() {
    const KXGameEngineKXT* pEngine = KXGameEngineKXT::Living();
    return pEngine ? pEngine->Recorder() : nullptr;
}

namespace {
int Inning() { return Single::GameState()->m_iInningCount; }
eEnterOrder OrderOf(const KXActor* pActor) { return pActor->m_tTransform.m_eOrderID; }
// Whose pitch put him on base. The batter of the play hasn't been noted yet with the pitcher that he faces.
KXActor* WhoPitchedTo(const KXActor* pRunner) {
    if (pRunner == Single::Engine()->GetActorToNowHitter(false)) return Single::Engine()->GetActorToPitcher();
    for (KXActor* pPitcher : Single::Engine()->GetTeamToDefense()->m_lstPitcher)
        if (pPitcher->m_pInfo->PlayerSeq == pRunner->RecordToHitter.eWhoHitsPitcher) return pPitcher;
    return nullptr;
}
void Write(KXActor* pActor, B eRecord, int iCount = 1, int iHomeRunScore = -1) {
    if (pActor) pActor->m_pInfo->WriteRecordToBatter(pActor, eRecord, iCount, iHomeRunScore);
}
void Write(KXActor* pActor, P eRecord, int iCount = 1) {
    if (pActor) pActor->m_pInfo->WriteRecordToPitcher(pActor, eRecord, iCount);
}
void Mood(KXActor* pPitcher, P eRecord) { pPitcher->m_pInfo->PitcherMentalCheck(eRecord, 1); }
void WriteWithMood(KXActor* pPitcher, P eRecord) {
    Write(pPitcher, eRecord);
    Mood(pPitcher, eRecord);
}
}  // namespace

void KXRecorder::WriteRecordToPlayCount(KXActor* pActor, eActorType eType) {
    if (!pActor || std::exchange(pActor->IsEnterGround, true)) return;
    if (eType == eActorType::Pitcher) {
        Write(pActor, P::PlayCount);
    } else {
        Write(pActor, B::PlayCount);
    }
}

// ---- the end of a plate appearance

namespace {
eBASE CreditedBase(const HitterRecordValue& record) {
    if (record.IsFourBall || record.IsDeadBall || record.IsFlyOut || record.IsOutToFrontRunner) return eBASE::BASE_NONE;
    eBASE eBase = record.eSafeBase;
    if (record.IsAvoidDefenseError && eBase != eBASE::BASE_1) {
        eBase = KXHardKXT::GetPreviousBase(eBase);
    } else if (record.IsAvoidDefenseError && !Single::Judge()->m_bIsHitFumbled) {
        return eBASE::BASE_NONE;
    }
    if (eBase < eBASE::BASE_HOME) return eBASE::BASE_NONE;
    const KXGameState* pState = Single::GameState();
    if (!pState->IsByeHit()) return eBase;
    // A hit that ends the match counts no further than the winning run had to go. Between two players the batter may
    // have reached different bases on the two clients: there that run's way alone counts.
    const eBASE eNeeded = KXHardKXT::GetNextBase(eBASE::BASE_HOME, pState->m_iTurnAroundRunBase);
    auto Bases = [](eBASE e) { return e == eBASE::BASE_HOME ? 4 : KXHardKXT::GetBaseDist(e, eBASE::BASE_HOME); };
    const bool bAlone = Single::GameStep()->IsRealPvPStep() && eNeeded != eBASE::BASE_HOME;
    return bAlone || Bases(eNeeded) < Bases(eBase) ? eNeeded : eBase;
}
void WriteHit(KXActor* pHitter, eBASE eBase, KXActor* pPitcher, KXTeam* pTeam) {
    constexpr float Long = 80;  // metres
    if (Single::GameState()->GetCatchPosOfFirster().Length() > Long) Write(pHitter, B::LongHit);
    if (eBase == eBASE::BASE_HOME) {
        Write(pHitter, B::HomerunHits, 1, pHitter->RecordToHitter.HomerunSocore);
        WriteWithMood(pPitcher, P::HomerunHits);
    } else {
        Write(pHitter, eBase == eBASE::BASE_1 ? B::Hits : eBase == eBASE::BASE_2 ? B::DoubleHits : B::TripleHits);
        WriteWithMood(pPitcher, P::Hits);
    }
    pTeam->Info()->AddHits(Inning(), OrderOf(pHitter), eBase, 1);
    pHitter->m_pInfo->SkillRecordInfo.IncreaseSkillRecord(eSkillRecord::hit);
}
void WriteHomeRun(KXActor* pHitter, KXActor* pPitcher, KXTeam* pTeam) {
    Write(pHitter, B::HomerunHits, 1, pHitter->RecordToHitter.HomerunSocore);
    WriteWithMood(pPitcher, P::HomerunHits);
    pTeam->Info()->AddHits(Inning(), OrderOf(pHitter), eBASE::BASE_HOME, 1);
    pTeam->Info()->AddHomerun(Inning(), OrderOf(pHitter), 1);
}
// A pitcher who came in behind in the count isn't charged with the walk.
void WriteWalk(KXActor* pHitter, KXActor* pPitcher, KXTeam* pTeam) {
    Write(pHitter, B::BasesOnBalls);
    const PitcherRecordValue& entry = pPitcher->RecordToPitcher;
    const int iBalls = entry.iChangeBeforeBallCount, iStrikes = entry.iChangeBeforeStrikeCount;
    if ((iBalls == 2 && iStrikes < 2) || iBalls == 3) {
        Write(Single::Engine()->GetTeamToDefense()->GetAll_ActorToPlayerSeq(entry.eWhoChangeBeforePitcher),
              P::BasesOnBalls);
    } else {
        WriteWithMood(pPitcher, P::BasesOnBalls);
    }
    pTeam->Info()->AddBasesOnBalls(Inning(), OrderOf(pHitter), 1);
}
void WriteStrikeOut(KXActor* pHitter, KXActor* pPitcher, KXTeam* pTeam) {
    const HitterRecordValue& record = pHitter->RecordToHitter;
    Write(record.iChangeBeforeStrikeCount == 2 ? pTeam->GetAll_ActorToPlayerSeq(record.eWhoChangeBeforeHitter)
                                               : pHitter,
          B::StrikeOut);
    WriteWithMood(pPitcher, P::StrikeOut);
    pHitter->m_pInfo->m_bIsLastToNotOut = Single::Judge()->m_bIsNotOut;
    pHitter->m_pInfo->m_bIsLastToThreeBuntFoul = Single::Judge()->m_bIsThreeBuntFoul;
}
void WriteSacrifice(KXActor* pHitter, KXActor* pPitcher, B eRecord) {
    Write(pHitter, eRecord);
    Mood(pPitcher, P::OutCount);
}
void WriteOutsOfPlay(KXActor* pHitter, KXActor* pPitcher) {
    const HitterRecordValue& record = pHitter->RecordToHitter;
    if (record.iRunnerOutToAllCount > 1) {
        Write(pHitter, B::DoublePlay);
        Mood(pPitcher, P::DoubleOutPlay);
    }
    if (record.iRunnerOutToNoFlyCount > 1) {
        Write(pHitter, B::DoublePlayHit);
        Mood(pPitcher, P::DoubleOutPlay);
    }
    if (record.iRunnerOutToAllCount > 2) Write(pHitter, B::TripleOutPlay);
}
int RunsBattedIn(const HitterRecordValue& record) {
    const KXGameState* pState = Single::GameState();
    const bool bCounts = pState->m_iOutCountToOneHitter <= 1 && !record.IsAvoidDefenseError &&
                         (record.IsHit() || record.IsFourBall || record.IsDeadBall);
    return bCounts ? pState->m_iScoreCountToOneHitter : 0;
}
}  // namespace

void KXRecorder::WriteRecordToOneHitter(KXActor* pHitter, KXActor* pPitcher, KXTeam* pTeamAttack) {
    if (!pHitter || !pPitcher || !pTeamAttack) return;
    HitterRecordValue& record = pHitter->RecordToHitter;
    const KXJudge* pJudge = Single::Judge();
    const KXGameState* pState = Single::GameState();
    // When the winning run ends a match between two players, the batter has not come equally far on both clients.
    const bool bEndsMatch = pState->IsByeHit() && Single::GameStep()->IsRealPvPStep();
    if (bEndsMatch && pState->m_eTurnAroundRunner != OrderOf(pHitter) && record.IsHit() && !record.IsHitOut())
        record.eSafeBase = eBASE::BASE_1;
    const eBASE eHitBase = record.IsHomeRun ? eBASE::BASE_HOME : CreditedBase(record);
    const bool bSafeHit = eHitBase != eBASE::BASE_NONE;
    if (record.IsHit() && record.eSafeBase == eHitBase) record.IsAvoidDefenseError = false;  // it gave him nothing
    const bool bSacrificeFly =
        record.IsSacrificeFly && !bSafeHit && (pJudge->m_bIsFlyOut || (pJudge->m_bIsFlyDropped && !pState->Is2Out()));
    // The last out of a half moves nobody on.
    const bool bSacrificeBunt = record.IsSacrificeBunt && !pJudge->m_bIsFlyOut && !pJudge->m_bIsCatchError &&
                                (record.IsForceOut || record.IsTagOut) && !pState->Is3Out();

    Write(pHitter, B::PlateAppearances);
    Write(pHitter, B::NoInningChange_appearances);
    if (record.IsHomeRun) {
        WriteHomeRun(pHitter, pPitcher, pTeamAttack);
    } else if (bSafeHit) {
        WriteHit(pHitter, eHitBase, pPitcher, pTeamAttack);
    }
    if (record.IsFourBall) WriteWalk(pHitter, pPitcher, pTeamAttack);
    if (record.IsStrikOut) WriteStrikeOut(pHitter, pPitcher, pTeamAttack);
    if (bSacrificeFly) {
        WriteSacrifice(pHitter, pPitcher, B::SacrificeFly);
        pTeamAttack->Info()->AddSacrificeFly(1);
    }
    if (bSacrificeBunt) {
        WriteSacrifice(pHitter, pPitcher, B::SacrificeBunt);
        pTeamAttack->Info()->AddSacrificeBunt(1);
    }
    if (record.IsRunsScored) Write(pHitter, B::RunsScored);
    if (const int iRuns = RunsBattedIn(record); iRuns > 0) Write(pHitter, B::AtBats, iRuns);
    if (record.IsDeadBall) {
        Write(pHitter, B::DeadBalls);
        WriteWithMood(pPitcher, P::Deadballs);
        pTeamAttack->Info()->AddDeadBall(Inning(), OrderOf(pHitter), 1);
    }
    Write(pPitcher, P::BattersFaces);
    if (record.IsAvoidDefenseError) {
        Write(pHitter, B::AvoidDefenseError);
        Mood(pPitcher, record.IsErrorPitcher ? P::DefensePitcherError : P::DefenseError);
    }
    WriteOutsOfPlay(pHitter, pPitcher);
    if (!bSafeHit && !bSacrificeFly && !bSacrificeBunt && record.IsHit() && record.IsHitOut()) {
        Write(pHitter, record.IsFlyOut ? B::FlyOut : B::BoundOut);
        Mood(pPitcher, P::OutCount);
    }
    if (record.IsOutToFrontRunner && pState->GetBaseToMainSafePlayer(OrderOf(pHitter)) != eBASE::BASE_NONE)
        Write(pHitter, B::FielderisChoice);

    const bool bByError = record.IsAvoidDefenseError && !bSafeHit;
    record.Initialize();
    record.InitToHitterInPlayReady();
    record.IsAvoidDefenseError = bByError;  // as long as he runs: his run won't be earned
    record.eWhoHitsPitcher = pPitcher->m_pInfo->PlayerSeq;
    pPitcher->RecordToPitcher.InitChangeCount();
}

// ---- runs, outs, steals

void KXRecorder::WriteRecordToAddScore(eEnterOrder eRunner, int iAddScore) {
    KXGameEngineKXT* pEngine = Single::Engine();
    if (iAddScore < 1)
        return KXUtil::LogError("득점을 했는데 득점한 점수가 업다고!?(RunnerOrder:{0}, Score:{1})", eRunner, iAddScore);
    KXActor* pRunner = pEngine->GetActorToAttacker(eRunner);
    if (!pRunner)
        return KXUtil::LogError("득점을 했는데 득점한 주자가 업다고!?(RunnerOrder:{0}, Score:{1})", eRunner, iAddScore);
    if (pRunner == pEngine->GetActorToNowHitter(false)) {
        pRunner->RecordToHitter.IsRunsScored = true;  // written with his plate appearance
    } else {
        Write(pRunner, B::RunsScored);
    }
    WriteRecordToPitcherEarnedRuns(pRunner);

    const int iAttack = Single::GameState()->GetTotalScoreToAttack(),
              iDefense = Single::GameState()->GetTotalScoreToDefense();
    if (KXJudge::CheckToTurnAround(iAttack, iDefense, iAddScore))
        if (KXActor* pPitcher = pEngine->GetTeamToAttack()->GetActorToLastPitcher())
            pPitcher->RecordToPitcher.IsTurnAround = true;
    if (KXJudge::CheckToDefeatPitcher(iAttack, iDefense, iAddScore))
        SetLosePitcher(pEngine->GetTeamToDefense(), WhoPitchedTo(pRunner));
    pEngine->GetTeamToAttack()->Info()->AddScore(Inning(), eRunner, iAddScore);
}
void KXRecorder::WriteRecordToPitcherEarnedRuns(KXActor* pRunner) {
    const KXActor* pHitter = Single::Engine()->GetActorToNowHitter(false);
    KXActor* pPitcher = WhoPitchedTo(pRunner);
    if (!pPitcher || !pHitter) return;
    WriteWithMood(pPitcher, P::LosePoint);
    const HitterRecordValue& hitter = pHitter->RecordToHitter;
    if (pRunner->RecordToHitter.IsAvoidDefenseError || (hitter.iEnterOutCount == 2 && hitter.IsAvoidDefenseError))
        return;
    WriteWithMood(pPitcher, P::EarnedRuns);
}
void KXRecorder::WriteRecordToSteal(KXActor* pRunner, KXTeam* pTeamAttack) {
    if (!pRunner || !pTeamAttack) return;
    Write(pRunner, B::StealBases);
    pTeamAttack->Info()->AddSteal(Inning(), OrderOf(pRunner), 1);
}
void KXRecorder::WriteRecordToOutCount(int iOutCount) {
    KXActor* pPitcher = Single::Engine()->GetActorToPitcher();
    if (!pPitcher) return;
    pPitcher->RecordToPitcher.iOutCount += iOutCount;
    Write(pPitcher, P::OutCount, iOutCount);
}
void KXRecorder::WriteRecordToStrikeOutCount(eEnterOrder eHitter, int iOutCount) {
    Single::Engine()->GetTeamToDefense()->Info()->AddStrikeOut(Inning(), eHitter, iOutCount);
}
void KXRecorder::WirteRecordToHitterStrikeOutCount(int iOutCount) {
    if (KXActor* pPitcher = Single::Engine()->GetActorToPitcher())
        pPitcher->RecordToPitcher.iStrike_OutCount += iOutCount;
}

// ---- errors

void KXRecorder::WriteRecordToError(KXActor* pDefender) {
    if (!pDefender) return;
    Write(pDefender, B::DefenseError);
    if (KXActor* pHitter = Single::Engine()->GetActorToNowHitter(false)) {
        pHitter->RecordToHitter.IsAvoidDefenseError = true;
        if (pDefender == Single::Engine()->GetActorToPitcher()) pHitter->RecordToHitter.IsErrorPitcher = true;
    }
    Single::Engine()->GetTeamToDefense()->Info()->AddError(Inning(), OrderOf(pDefender), 1);
}
void KXRecorder::WriteRecordToThrowError(KXActor* pDefender, bool bSavesBatter) {
    if (!pDefender) return;
    Write(pDefender, B::DefenseError);
    KXActor* pHitter = Single::Engine()->GetActorToNowHitter(false);
    if (pHitter && bSavesBatter) pHitter->RecordToHitter.IsAvoidDefenseError = true;
    Single::Engine()->GetTeamToDefense()->Info()->AddError(Inning(), OrderOf(pDefender), 1);
}

// ---- substitutions

void KXRecorder::ChangeHitter(KXActor* pBefore, KXActor* pAfter, KXTeam*) {
    if (!pBefore || !pAfter) return;
    pBefore->RecordToHitter.Initialize();
    pAfter->RecordToHitter.Initialize();
    WriteRecordToPlayCount(pAfter, eActorType::Hitter);
    pAfter->RecordToHitter.iEnterOutCount = Single::GameState()->m_iOutCount;
    pAfter->RecordToHitter.iChangeBeforeStrikeCount = Single::GameState()->m_iStrikeCount;
    pAfter->RecordToHitter.eWhoChangeBeforeHitter = pBefore->m_pInfo->PlayerSeq;
}
void KXRecorder::ChangeRunner(KXActor*, KXActor* pAfter, KXTeam*) {
    WriteRecordToPlayCount(pAfter, eActorType::Runner);
}
void KXRecorder::ChangePitcher(KXActor* pBefore, KXActor* pAfter, KXTeam* pTeam) {
    if (!pBefore || !pAfter || !pTeam) return;
    const KXGameState* pState = Single::GameState();
    PitcherRecordValue& leaving = pBefore->RecordToPitcher;
    leaving.iExitInning = Inning();
    leaving.IsWinPitcher = CheckToWinPitcherOfStartPitcher(pBefore, pTeam);
    WriteRecordToHoldChangePitcher(pBefore, pTeam);

    pTeam->m_lstPitcher.push_back(pAfter);
    WriteRecordToPlayCount(pAfter, eActorType::Pitcher);
    PitcherRecordValue& entering = pAfter->RecordToPitcher;
    const int iPitches = entering.iPitchCount;  // more than 0 if the relay's record has told them already
    entering.Initialize();
    entering.iPitchCount = iPitches;
    entering.iEnterInning = Inning();
    entering.iChangeBeforeBallCount = pState->m_iBallCount;
    entering.iChangeBeforeStrikeCount = pState->m_iStrikeCount;
    entering.eWhoChangeBeforePitcher = pBefore->m_pInfo->PlayerSeq;
    entering.iEnterToDiffScore = pState->GetDiffScore(false);
    entering.IsHold = entering.iEnterToDiffScore > 0;
    entering.iEnterToRunnerCnt = pState->GetRunnerCount();
}

// ---- who wins, saves, holds and loses

bool KXRecorder::CheckToWinPitcherOfStartPitcher(KXActor* pPitcher, KXTeam* pTeam) const {
    if (!pPitcher || !pTeam || pPitcher != pTeam->GetActorToStartPitcher() || Single::Engine()->GetTeamToWin() != pTeam)
        return false;
    const int iOuts = pPitcher->RecordToPitcher.iOutCount;
    switch (Single::GameInfo()->m_eMaxInning) {
    case eInningMode::Inning_3:
    case eInningMode::Inning_Quick: return true;
    case eInningMode::Inning_6: return iOuts > 5;
    case eInningMode::Inning_9:
    case eInningMode::Simulation_9: return iOuts > 14;
    default: return false;
    }
}
bool KXRecorder::CheckToSaveOrHold(int iDiffScore, int iRunnerCnt, int iOutCnt) {
    if (iDiffScore < 1) return false;
    return iOutCnt >= (iRunnerCnt == 0 && iDiffScore == 3 ? 3 : iDiffScore > iRunnerCnt + 2 ? 9 : 1);
}
namespace {
bool IsSaveOrHold(const PitcherRecordValue& record) {
    return KXRecorder::CheckToSaveOrHold(record.iEnterToDiffScore, record.iEnterToRunnerCnt, record.iOutCount);
}
}  // namespace
void KXRecorder::AddToHoldPitcher(KXActor* pPitcher, KXTeam* pTeam) {
    if (!pPitcher->RecordToPitcher.IsHold || !IsSaveOrHold(pPitcher->RecordToPitcher)) return;
    Write(pPitcher, P::Holds);
    pPitcher->RecordToPitcher.IsHold = false;
    pTeam->Info()->AddHoldPitcher(OrderOf(pPitcher));
}
void KXRecorder::WriteRecordToHoldChangePitcher(KXActor* pPitcher, KXTeam* pTeam) {
    const KXGameState* pState = Single::GameState();
    if (Single::Engine()->GetTeamToWin() != pTeam) return;
    const int iLeft = pState->GetRunnerCount() - pPitcher->RecordToPitcher.iEnterToRunnerCnt;
    if (iLeft < 0 || (iLeft > 0 && iLeft < pState->GetDiffScore(false))) return;
    AddToHoldPitcher(pPitcher, pTeam);
}
void KXRecorder::WriteRecordToHoldPitcher(KXTeam* pTeam) {
    for (KXActor* pPitcher : pTeam->m_lstPitcher)
        if (pPitcher != pTeam->GetActorToLastPitcher()) AddToHoldPitcher(pPitcher, pTeam);
}
void KXRecorder::SetLosePitcher(KXTeam* pTeam, KXActor* pLosePitcher) {
    for (KXActor* pPitcher : pTeam->m_lstPitcher) {
        PitcherRecordValue& record = pPitcher->RecordToPitcher;
        record.IsWinPitcher = record.IsTurnAround = record.IsHold = false;
        record.IsLoses = pPitcher == pLosePitcher;
    }
}
KXActor* KXRecorder::WriteToWinPitcher(KXTeam* pTeam) {
    KXActor* pStart = pTeam->GetActorToStartPitcher();
    const bool bStartWins =
        pStart && (pStart == pTeam->GetActorToLastPitcher() || pStart->RecordToPitcher.IsWinPitcher);
    KXActor* pWins = bStartWins ? pStart : nullptr;
    std::vector<KXActor*> listRelief = pTeam->m_lstPitcher;
    std::erase_if(listRelief, [=](const KXActor* pPitcher) {
        return pPitcher == pStart || pPitcher->m_pInfo->ServerPitcherRecord.iHolds > 0;
    });
    if (!pWins)
        for (KXActor* pPitcher : listRelief)
            if (pPitcher->RecordToPitcher.IsTurnAround) pWins = pPitcher;
    if (!pWins && !listRelief.empty())
        pWins = *std::max_element(listRelief.begin(), listRelief.end(), [](const KXActor* a, const KXActor* b) {
            return a->RecordToPitcher.iPitchCount < b->RecordToPitcher.iPitchCount;
        });
    if (!pWins) return nullptr;
    Write(pWins, P::Wins);
    pWins->RecordToPitcher.IsHold = false;
    pTeam->Info()->SetWinPitcher(OrderOf(pWins));
    return pWins;
}
void KXRecorder::WriteRecordToPitcher() {
    KXTeam *pWin = Single::Engine()->GetTeamToWin(), *pLose = Single::Engine()->GetTeamToLose();
    if (Single::GameState()->IsSameScore() || !pWin || !pLose) return;
    const KXActor* pWinner = WriteToWinPitcher(pWin);
    KXActor* pLast = pWin->GetActorToLastPitcher();
    if (pLast && pLast != pWinner && IsSaveOrHold(pLast->RecordToPitcher)) {
        Write(pLast, P::Saves);
        pWin->Info()->SetSavePitcher(OrderOf(pLast));
    }
    WriteRecordToHoldPitcher(pWin);
    for (KXActor* pPitcher : pLose->m_lstPitcher) {
        if (!pPitcher->RecordToPitcher.IsLoses) continue;  // one at most
        Write(pPitcher, P::Loses);
        pLose->Info()->SetLosePitcher(OrderOf(pPitcher));
    }
    WriteRecordToHoldPitcher(pLose);
}

// ---- figures

float KXRecorder::GetTodayRecordOfHitter(eReadRecordToBatter eRecord, const BatterPlayerRecordInfo* pMatch) {
    if (!pMatch) return -1;
    const BatterPlayerRecordInfo& r = *pMatch;
    const int iHits = r.iHits + r.iDouble_hits + r.iTriple_hits + r.iHomerun_hits;
    const int iFree = r.iBases_on_balls + r.iDeadballs;
    const int iAtBat = r.iPlate_appearances - iFree - r.iSacrifice_fly - r.iSacrifice_bunt;
    auto Share = [](int iPart, int iWhole) {
        return KXMath::Divide(static_cast<float>(iPart), static_cast<float>(iWhole));
    };
    const float fOnBase = Share(iHits + iFree, iAtBat + iFree + r.iSacrifice_fly);
    const float fSlugging = Share(r.iHits + 2 * r.iDouble_hits + 3 * r.iTriple_hits + 4 * r.iHomerun_hits, iAtBat);
    using enum eReadRecordToBatter;
    switch (eRecord) {
    case PlayCount: return static_cast<float>(r.iPlaycount);
    case Steal: return static_cast<float>(r.iSteal_bases + r.iSteal_2bases + r.iSteal_3bases);
    case Hits: return static_cast<float>(iHits);
    case BattingAverage: return Share(iHits, iAtBat);
    case PlateAppearances: return static_cast<float>(r.iPlate_appearances);
    case HomerunHits: return static_cast<float>(r.iHomerun_hits);
    case Atbats: return static_cast<float>(r.iAtbats);
    case Atbat: return static_cast<float>(iAtBat);
    case BasesOnBalls: return static_cast<float>(r.iBases_on_balls);
    case StrikeOut: return static_cast<float>(r.iStrike_outs);
    case DoubleHits: return static_cast<float>(r.iDouble_hits);
    case TripleHits: return static_cast<float>(r.iTriple_hits);
    case OnBase: return fOnBase;
    case SluggingAverage: return fSlugging;
    case OPS: return fOnBase + fSlugging;
    }
    return -1;
}
float KXRecorder::GetTodayRecordOfPitcher(eReadRecordToPitcher eRecord, const PitcherPlayerRecordInfo* pMatch) {
    if (!pMatch) return -1;
    const PitcherPlayerRecordInfo& r = *pMatch;
    const float fInnings = static_cast<float>(r.iOutcount) / 3;
    using enum eReadRecordToPitcher;
    switch (eRecord) {
    case PlayCount: return static_cast<float>(r.iPlaycount);
    case ERA: return KXMath::Divide(static_cast<float>(r.iEarned_runs) * 9, fInnings);
    case WinRates: return -1;
    case Wins: return static_cast<float>(r.iWins);
    case Loses: return static_cast<float>(r.iLoses);
    case Inning: return fInnings;
    case StrikeOut: return static_cast<float>(r.iStrike_outs);
    case BasesOnBalls: return static_cast<float>(r.iBases_on_balls);
    case EarnedRuns: return static_cast<float>(r.iEarned_runs);
    case LosePoint: return static_cast<float>(r.iLosePoint);
    case Saves: return static_cast<float>(r.iSaves);
    case Holds: return static_cast<float>(r.iHolds);
    case HitsRatio: return KXMath::Divide(static_cast<float>(r.iHits), static_cast<float>(r.iBatters_faces));
    case Hits: return static_cast<float>(r.iHits);
    case HomerunHits: return static_cast<float>(r.iHomerun_hits);
    case WHIP: return KXMath::Divide(static_cast<float>(r.iHits + r.iBases_on_balls), fInnings);
    }
    return -1;
}
// ---- not called by the game itself

namespace {
template<class Record> Record Sum(Record sum, const Record& other, std::initializer_list<int Record::*> counters) {
    for (int Record::*counter : counters) sum.*counter += other.*counter;
    return sum;
}
}  // namespace
float KXRecorder::GetTotalRecordOfHitter(eReadRecordToBatter eRecord, const BatterPlayerRecordInfo* pMatch,
                                         const BatterPlayerRecordInfo* pServer) {
    if (!pMatch || !pServer) return -1;
    using R = BatterPlayerRecordInfo;
    const R sum = Sum(*pMatch, *pServer,
                      {&R::iPlaycount, &R::iPlate_appearances, &R::iHits, &R::iDouble_hits, &R::iTriple_hits,
                       &R::iHomerun_hits, &R::iBases_on_balls, &R::iStrike_outs, &R::iSteal_bases, &R::iSteal_2bases,
                       &R::iSteal_3bases, &R::iSacrifice_fly, &R::iSacrifice_bunt, &R::iAtbats, &R::iDeadballs});
    return GetTodayRecordOfHitter(eRecord, &sum);
}

float KXRecorder::GetTotalRecordOfPitcher(eReadRecordToPitcher eRecord, const PitcherPlayerRecordInfo* pMatch,
                                          const PitcherPlayerRecordInfo* pServer) {
    if (!pMatch || !pServer) return -1;
    using R = PitcherPlayerRecordInfo;
    const R sum =
        Sum(*pMatch, *pServer,
            {&R::iPlaycount, &R::iOutcount, &R::iHits, &R::iHomerun_hits, &R::iBases_on_balls, &R::iStrike_outs,
             &R::iEarned_runs, &R::iLosePoint, &R::iBatters_faces, &R::iWins, &R::iSaves, &R::iHolds, &R::iLoses});
    return GetTodayRecordOfPitcher(eRecord, &sum);
}
