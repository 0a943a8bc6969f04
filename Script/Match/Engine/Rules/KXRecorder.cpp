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
    const KXGameEngineKXT* engine = KXGameEngineKXT::Living();
    return engine ? engine->Recorder() : nullptr;
}

namespace {
int Inning() { return Single::GameState()->m_iInningCount; }
eEnterOrder OrderIDOf(const KXActor* actor) { return actor->m_tTransform.m_eOrderID; }
// Whose pitch put him on base. The batter of the play hasn't been noted yet with the pitcher that he faces.
KXActor* WhoPitchedTo(const KXActor* runner) {
    if (runner == Single::Engine()->GetActorToNowHitter(false)) return Single::Engine()->GetActorToPitcher();
    for (KXActor* pitcher : Single::Engine()->GetTeamToDefense()->m_lstPitcher)
        if (pitcher->m_pInfo->PlayerSeq == runner->RecordToHitter.eWhoHitsPitcher) return pitcher;
    return nullptr;
}
void Write(KXActor* actor, B record, int count = 1, int homeRunScore = -1) {
    if (actor) actor->m_pInfo->WriteRecordToBatter(actor, record, count, homeRunScore);
}
void Write(KXActor* actor, P record, int count = 1) {
    if (actor) actor->m_pInfo->WriteRecordToPitcher(actor, record, count);
}
void Mood(KXActor* pitcher, P record) { pitcher->m_pInfo->PitcherMentalCheck(record, 1); }
void WriteWithMood(KXActor* pitcher, P record) {
    Write(pitcher, record);
    Mood(pitcher, record);
}
}  // namespace

void KXRecorder::WriteRecordToPlayCount(KXActor* actor, eActorType type) {
    if (!actor || std::exchange(actor->IsEnterGround, true)) return;
    if (type == eActorType::Pitcher) {
        Write(actor, P::PlayCount);
    } else {
        Write(actor, B::PlayCount);
    }
}

// ---- the end of a plate appearance

namespace {
eBASE CreditedBase(const HitterRecordValue& record) {
    if (record.IsFourBall || record.IsDeadBall || record.IsFlyOut || record.IsOutToFrontRunner) return eBASE::BASE_NONE;
    eBASE base = record.eSafeBase;
    if (record.IsAvoidDefenseError && base != eBASE::BASE_1) {
        base = KXHardKXT::GetPreviousBase(base);
    } else if (record.IsAvoidDefenseError && !Single::Judge()->m_bIsHitFumbled) {
        return eBASE::BASE_NONE;
    }
    if (base < eBASE::BASE_HOME) return eBASE::BASE_NONE;
    const KXGameState* state = Single::GameState();
    if (!state->IsByeHit()) return base;
    // A hit that ends the match counts no further than the winning run had to go. Between two players the batter may
    // have reached different bases on the two clients: there that run's way alone counts.
    const eBASE neededBase = KXHardKXT::GetNextBase(eBASE::BASE_HOME, state->m_iTurnAroundRunBase);
    auto Bases = [](eBASE e) { return e == eBASE::BASE_HOME ? 4 : KXHardKXT::GetBaseDist(e, eBASE::BASE_HOME); };
    const bool alone = Single::GameStep()->IsRealPvPStep() && neededBase != eBASE::BASE_HOME;
    return alone || Bases(neededBase) < Bases(base) ? neededBase : base;
}
void WriteHit(KXActor* hitter, eBASE base, KXActor* pitcher, KXTeam* team) {
    constexpr float Long = 80;  // metres
    if (Single::GameState()->GetCatchPosOfFirster().Length() > Long) Write(hitter, B::LongHit);
    if (base == eBASE::BASE_HOME) {
        Write(hitter, B::HomerunHits, 1, hitter->RecordToHitter.HomerunSocore);
        WriteWithMood(pitcher, P::HomerunHits);
    } else {
        Write(hitter, base == eBASE::BASE_1 ? B::Hits : base == eBASE::BASE_2 ? B::DoubleHits : B::TripleHits);
        WriteWithMood(pitcher, P::Hits);
    }
    team->Info()->AddHits(Inning(), OrderIDOf(hitter), base, 1);
    hitter->m_pInfo->SkillRecordInfo.IncreaseSkillRecord(eSkillRecord::hit);
}
void WriteHomeRun(KXActor* hitter, KXActor* pitcher, KXTeam* team) {
    Write(hitter, B::HomerunHits, 1, hitter->RecordToHitter.HomerunSocore);
    WriteWithMood(pitcher, P::HomerunHits);
    team->Info()->AddHits(Inning(), OrderIDOf(hitter), eBASE::BASE_HOME, 1);
    team->Info()->AddHomerun(Inning(), OrderIDOf(hitter), 1);
}
// A pitcher who came in behind in the count isn't charged with the walk.
void WriteWalk(KXActor* hitter, KXActor* pitcher, KXTeam* team) {
    Write(hitter, B::BasesOnBalls);
    const PitcherRecordValue& entry = pitcher->RecordToPitcher;
    const int balls = entry.iChangeBeforeBallCount, strikes = entry.iChangeBeforeStrikeCount;
    if ((balls == 2 && strikes < 2) || balls == 3) {
        Write(Single::Engine()->GetTeamToDefense()->GetAll_ActorToPlayerSeq(entry.eWhoChangeBeforePitcher),
              P::BasesOnBalls);
    } else {
        WriteWithMood(pitcher, P::BasesOnBalls);
    }
    team->Info()->AddBasesOnBalls(Inning(), OrderIDOf(hitter), 1);
}
void WriteStrikeOut(KXActor* hitter, KXActor* pitcher, KXTeam* team) {
    const HitterRecordValue& record = hitter->RecordToHitter;
    Write(record.iChangeBeforeStrikeCount == 2 ? team->GetAll_ActorToPlayerSeq(record.eWhoChangeBeforeHitter) : hitter,
          B::StrikeOut);
    WriteWithMood(pitcher, P::StrikeOut);
    hitter->m_pInfo->m_bIsLastToNotOut = Single::Judge()->m_bIsNotOut;
    hitter->m_pInfo->m_bIsLastToThreeBuntFoul = Single::Judge()->m_bIsThreeBuntFoul;
}
void WriteSacrifice(KXActor* hitter, KXActor* pitcher, B record) {
    Write(hitter, record);
    Mood(pitcher, P::OutCount);
}
void WriteOutsOfPlay(KXActor* hitter, KXActor* pitcher) {
    const HitterRecordValue& record = hitter->RecordToHitter;
    if (record.iRunnerOutToAllCount > 1) {
        Write(hitter, B::DoublePlay);
        Mood(pitcher, P::DoubleOutPlay);
    }
    if (record.iRunnerOutToNoFlyCount > 1) {
        Write(hitter, B::DoublePlayHit);
        Mood(pitcher, P::DoubleOutPlay);
    }
    if (record.iRunnerOutToAllCount > 2) Write(hitter, B::TripleOutPlay);
}
int RunsBattedIn(const HitterRecordValue& record) {
    const KXGameState* state = Single::GameState();
    const bool isCounted = state->m_iOutCountToOneHitter <= 1 && !record.IsAvoidDefenseError &&
                           (record.IsHit() || record.IsFourBall || record.IsDeadBall);
    return isCounted ? state->m_iScoreCountToOneHitter : 0;
}
}  // namespace

void KXRecorder::WriteRecordToOneHitter(KXActor* hitter, KXActor* pitcher, KXTeam* teamAttack) {
    if (!hitter || !pitcher || !teamAttack) return;
    HitterRecordValue& record = hitter->RecordToHitter;
    const KXJudge* judge = Single::Judge();
    const KXGameState* state = Single::GameState();
    // When the winning run ends a match between two players, the batter has not come equally far on both clients.
    const bool endsMatch = state->IsByeHit() && Single::GameStep()->IsRealPvPStep();
    if (endsMatch && state->m_eTurnAroundRunner != OrderIDOf(hitter) && record.IsHit() && !record.IsHitOut())
        record.eSafeBase = eBASE::BASE_1;
    const eBASE hitBase = record.IsHomeRun ? eBASE::BASE_HOME : CreditedBase(record);
    const bool isSafeHit = hitBase != eBASE::BASE_NONE;
    if (record.IsHit() && record.eSafeBase == hitBase) record.IsAvoidDefenseError = false;  // it gave him nothing
    const bool isSacrificeFly =
        record.IsSacrificeFly && !isSafeHit && (judge->m_bIsFlyOut || (judge->m_bIsFlyDropped && !state->Is2Out()));
    // The last out of a half moves nobody on.
    const bool isSacrificeBunt = record.IsSacrificeBunt && !judge->m_bIsFlyOut && !judge->m_bIsCatchError &&
                                 (record.IsForceOut || record.IsTagOut) && !state->Is3Out();

    Write(hitter, B::PlateAppearances);
    Write(hitter, B::NoInningChange_appearances);
    if (record.IsHomeRun) {
        WriteHomeRun(hitter, pitcher, teamAttack);
    } else if (isSafeHit) {
        WriteHit(hitter, hitBase, pitcher, teamAttack);
    }
    if (record.IsFourBall) WriteWalk(hitter, pitcher, teamAttack);
    if (record.IsStrikOut) WriteStrikeOut(hitter, pitcher, teamAttack);
    if (isSacrificeFly) {
        WriteSacrifice(hitter, pitcher, B::SacrificeFly);
        teamAttack->Info()->AddSacrificeFly(1);
    }
    if (isSacrificeBunt) {
        WriteSacrifice(hitter, pitcher, B::SacrificeBunt);
        teamAttack->Info()->AddSacrificeBunt(1);
    }
    if (record.IsRunsScored) Write(hitter, B::RunsScored);
    if (const int runs = RunsBattedIn(record); runs > 0) Write(hitter, B::AtBats, runs);  // AtBats: runs batted in
    if (record.IsDeadBall) {
        Write(hitter, B::DeadBalls);
        WriteWithMood(pitcher, P::Deadballs);
        teamAttack->Info()->AddDeadBall(Inning(), OrderIDOf(hitter), 1);
    }
    Write(pitcher, P::BattersFaces);
    if (record.IsAvoidDefenseError) {
        Write(hitter, B::AvoidDefenseError);
        Mood(pitcher, record.IsErrorPitcher ? P::DefensePitcherError : P::DefenseError);
    }
    WriteOutsOfPlay(hitter, pitcher);
    if (!isSafeHit && !isSacrificeFly && !isSacrificeBunt && record.IsHit() && record.IsHitOut()) {
        Write(hitter, record.IsFlyOut ? B::FlyOut : B::BoundOut);
        Mood(pitcher, P::OutCount);
    }
    if (record.IsOutToFrontRunner && state->GetBaseToMainSafePlayer(OrderIDOf(hitter)) != eBASE::BASE_NONE)
        Write(hitter, B::FielderisChoice);

    const bool byError = record.IsAvoidDefenseError && !isSafeHit;
    record.Initialize();
    record.InitToHitterInPlayReady();
    record.IsAvoidDefenseError = byError;  // as long as he runs: his run won't be earned
    record.eWhoHitsPitcher = pitcher->m_pInfo->PlayerSeq;
    pitcher->RecordToPitcher.InitChangeCount();
}

// ---- runs, outs, steals

void KXRecorder::WriteRecordToAddScore(eEnterOrder runnerID, int addScore) {
    KXGameEngineKXT* engine = Single::Engine();
    if (addScore < 1)
        return KXUtil::LogError("득점을 했는데 득점한 점수가 업다고!?(RunnerOrder:{0}, Score:{1})", runnerID, addScore);
    KXActor* runner = engine->GetActorToAttacker(runnerID);
    if (!runner)
        return KXUtil::LogError("득점을 했는데 득점한 주자가 업다고!?(RunnerOrder:{0}, Score:{1})", runnerID, addScore);
    if (runner == engine->GetActorToNowHitter(false)) {
        runner->RecordToHitter.IsRunsScored = true;  // written with his plate appearance
    } else {
        Write(runner, B::RunsScored);
    }
    WriteRecordToPitcherEarnedRuns(runner);

    const int attackScore = Single::GameState()->GetTotalScoreToAttack(),
              defenseScore = Single::GameState()->GetTotalScoreToDefense();
    if (KXJudge::CheckToTurnAround(attackScore, defenseScore, addScore))
        if (KXActor* pitcher = engine->GetTeamToAttack()->GetActorToLastPitcher())
            pitcher->RecordToPitcher.IsTurnAround = true;
    if (KXJudge::CheckToDefeatPitcher(attackScore, defenseScore, addScore))
        SetLosePitcher(engine->GetTeamToDefense(), WhoPitchedTo(runner));
    engine->GetTeamToAttack()->Info()->AddScore(Inning(), runnerID, addScore);
}
void KXRecorder::WriteRecordToPitcherEarnedRuns(KXActor* runner) {
    const KXActor* batter = Single::Engine()->GetActorToNowHitter(false);
    KXActor* pitcher = WhoPitchedTo(runner);
    if (!pitcher || !batter) return;
    WriteWithMood(pitcher, P::LosePoint);
    const HitterRecordValue& hitter = batter->RecordToHitter;
    if (runner->RecordToHitter.IsAvoidDefenseError || (hitter.iEnterOutCount == 2 && hitter.IsAvoidDefenseError))
        return;
    WriteWithMood(pitcher, P::EarnedRuns);
}
void KXRecorder::WriteRecordToSteal(KXActor* runner, KXTeam* teamAttack) {
    if (!runner || !teamAttack) return;
    Write(runner, B::StealBases);
    teamAttack->Info()->AddSteal(Inning(), OrderIDOf(runner), 1);
}
void KXRecorder::WriteRecordToOutCount(int outCount) {
    KXActor* pitcher = Single::Engine()->GetActorToPitcher();
    if (!pitcher) return;
    pitcher->RecordToPitcher.iOutCount += outCount;
    Write(pitcher, P::OutCount, outCount);
}
void KXRecorder::WriteRecordToStrikeOutCount(eEnterOrder hitterID, int outCount) {
    Single::Engine()->GetTeamToDefense()->Info()->AddStrikeOut(Inning(), hitterID, outCount);
}
void KXRecorder::WirteRecordToHitterStrikeOutCount(int outCount) {
    if (KXActor* pitcher = Single::Engine()->GetActorToPitcher()) pitcher->RecordToPitcher.iStrike_OutCount += outCount;
}

// ---- errors

void KXRecorder::WriteRecordToError(KXActor* defender) {
    if (!defender) return;
    Write(defender, B::DefenseError);
    if (KXActor* hitter = Single::Engine()->GetActorToNowHitter(false)) {
        hitter->RecordToHitter.IsAvoidDefenseError = true;
        if (defender == Single::Engine()->GetActorToPitcher()) hitter->RecordToHitter.IsErrorPitcher = true;
    }
    Single::Engine()->GetTeamToDefense()->Info()->AddError(Inning(), OrderIDOf(defender), 1);
}
void KXRecorder::WriteRecordToThrowError(KXActor* defender, bool savesBatter) {
    if (!defender) return;
    Write(defender, B::DefenseError);
    KXActor* hitter = Single::Engine()->GetActorToNowHitter(false);
    if (hitter && savesBatter) hitter->RecordToHitter.IsAvoidDefenseError = true;
    Single::Engine()->GetTeamToDefense()->Info()->AddError(Inning(), OrderIDOf(defender), 1);
}

// ---- substitutions

void KXRecorder::ChangeHitter(KXActor* outgoing, KXActor* incoming, KXTeam*) {
    if (!outgoing || !incoming) return;
    outgoing->RecordToHitter.Initialize();
    incoming->RecordToHitter.Initialize();
    WriteRecordToPlayCount(incoming, eActorType::Hitter);
    incoming->RecordToHitter.iEnterOutCount = Single::GameState()->m_iOutCount;
    incoming->RecordToHitter.iChangeBeforeStrikeCount = Single::GameState()->m_iStrikeCount;
    incoming->RecordToHitter.eWhoChangeBeforeHitter = outgoing->m_pInfo->PlayerSeq;
}
void KXRecorder::ChangeRunner(KXActor*, KXActor* incoming, KXTeam*) {
    WriteRecordToPlayCount(incoming, eActorType::Runner);
}
void KXRecorder::ChangePitcher(KXActor* outgoing, KXActor* incoming, KXTeam* team) {
    if (!outgoing || !incoming || !team) return;
    const KXGameState* state = Single::GameState();
    PitcherRecordValue& oldRecord = outgoing->RecordToPitcher;
    oldRecord.iExitInning = Inning();
    oldRecord.IsWinPitcher = CheckToWinPitcherOfStartPitcher(outgoing, team);
    WriteRecordToHoldChangePitcher(outgoing, team);

    team->m_lstPitcher.push_back(incoming);
    WriteRecordToPlayCount(incoming, eActorType::Pitcher);
    PitcherRecordValue& newRecord = incoming->RecordToPitcher;
    const int pitches = newRecord.iPitchCount;  // more than 0 if the relay's record has told them already
    newRecord.Initialize();
    newRecord.iPitchCount = pitches;
    newRecord.iEnterInning = Inning();
    newRecord.iChangeBeforeBallCount = state->m_iBallCount;
    newRecord.iChangeBeforeStrikeCount = state->m_iStrikeCount;
    newRecord.eWhoChangeBeforePitcher = outgoing->m_pInfo->PlayerSeq;
    newRecord.iEnterToDiffScore = state->GetDiffScore(false);
    newRecord.IsHold = newRecord.iEnterToDiffScore > 0;
    newRecord.iEnterToRunnerCnt = state->GetRunnerCount();
}

// ---- who wins, saves, holds and loses

bool KXRecorder::CheckToWinPitcherOfStartPitcher(KXActor* pitcher, KXTeam* team) const {
    if (!pitcher || !team || pitcher != team->GetActorToStartPitcher() || Single::Engine()->GetTeamToWin() != team)
        return false;
    const int outs = pitcher->RecordToPitcher.iOutCount;
    switch (Single::GameInfo()->m_eMaxInning) {
    case eInningMode::Inning_3:
    case eInningMode::Inning_Quick: return true;
    case eInningMode::Inning_6: return outs > 5;
    case eInningMode::Inning_9:
    case eInningMode::Simulation_9: return outs > 14;
    default: return false;
    }
}
bool KXRecorder::CheckToSaveOrHold(int diffScore, int runnerCount, int outCount) {
    if (diffScore < 1) return false;
    // One out if the batter on deck could tie; an inning with a lead of three and nobody on; else three innings.
    const int neededOuts = runnerCount == 0 && diffScore == 3 ? 3 : diffScore > runnerCount + 2 ? 9 : 1;
    return outCount >= neededOuts;
}
namespace {
bool IsSaveOrHold(const PitcherRecordValue& record) {
    return KXRecorder::CheckToSaveOrHold(record.iEnterToDiffScore, record.iEnterToRunnerCnt, record.iOutCount);
}
}  // namespace
void KXRecorder::AddToHoldPitcher(KXActor* pitcher, KXTeam* team) {
    if (!pitcher->RecordToPitcher.IsHold || !IsSaveOrHold(pitcher->RecordToPitcher)) return;
    Write(pitcher, P::Holds);
    pitcher->RecordToPitcher.IsHold = false;
    team->Info()->AddHoldPitcher(OrderIDOf(pitcher));
}
void KXRecorder::WriteRecordToHoldChangePitcher(KXActor* pitcher, KXTeam* team) {
    const KXGameState* state = Single::GameState();
    if (Single::Engine()->GetTeamToWin() != team) return;
    const int leftOnBase = state->GetRunnerCount() - pitcher->RecordToPitcher.iEnterToRunnerCnt;
    if (leftOnBase < 0 || (leftOnBase > 0 && leftOnBase < state->GetDiffScore(false))) return;
    AddToHoldPitcher(pitcher, team);
}
void KXRecorder::WriteRecordToHoldPitcher(KXTeam* team) {
    for (KXActor* pitcher : team->m_lstPitcher)
        if (pitcher != team->GetActorToLastPitcher()) AddToHoldPitcher(pitcher, team);
}
void KXRecorder::SetLosePitcher(KXTeam* team, KXActor* losePitcher) {
    for (KXActor* pitcher : team->m_lstPitcher) {
        PitcherRecordValue& record = pitcher->RecordToPitcher;
        record.IsWinPitcher = record.IsTurnAround = record.IsHold = false;
        record.IsLoses = pitcher == losePitcher;
    }
}
KXActor* KXRecorder::WriteToWinPitcher(KXTeam* team) {
    KXActor* starter = team->GetActorToStartPitcher();
    const bool starterWins =
        starter && (starter == team->GetActorToLastPitcher() || starter->RecordToPitcher.IsWinPitcher);
    KXActor* winningPitcher = starterWins ? starter : nullptr;
    std::vector<KXActor*> relievers = team->m_lstPitcher;
    std::erase_if(relievers, [=](const KXActor* pitcher) {
        return pitcher == starter || pitcher->m_pInfo->ServerPitcherRecord.iHolds > 0;
    });
    if (!winningPitcher)
        for (KXActor* pitcher : relievers)
            if (pitcher->RecordToPitcher.IsTurnAround) winningPitcher = pitcher;
    if (!winningPitcher && !relievers.empty())
        winningPitcher = *std::max_element(relievers.begin(), relievers.end(), [](const KXActor* a, const KXActor* b) {
            return a->RecordToPitcher.iPitchCount < b->RecordToPitcher.iPitchCount;
        });
    if (!winningPitcher) return nullptr;
    Write(winningPitcher, P::Wins);
    winningPitcher->RecordToPitcher.IsHold = false;
    team->Info()->SetWinPitcher(OrderIDOf(winningPitcher));
    return winningPitcher;
}
void KXRecorder::WriteRecordToPitcher() {
    KXTeam *winner = Single::Engine()->GetTeamToWin(), *loser = Single::Engine()->GetTeamToLose();
    if (Single::GameState()->IsSameScore() || !winner || !loser) return;
    const KXActor* winningPitcher = WriteToWinPitcher(winner);
    KXActor* lastPitcher = winner->GetActorToLastPitcher();
    if (lastPitcher && lastPitcher != winningPitcher && IsSaveOrHold(lastPitcher->RecordToPitcher)) {
        Write(lastPitcher, P::Saves);
        winner->Info()->SetSavePitcher(OrderIDOf(lastPitcher));
    }
    WriteRecordToHoldPitcher(winner);
    for (KXActor* pitcher : loser->m_lstPitcher) {
        if (!pitcher->RecordToPitcher.IsLoses) continue;  // one at most
        Write(pitcher, P::Loses);
        loser->Info()->SetLosePitcher(OrderIDOf(pitcher));
    }
    WriteRecordToHoldPitcher(loser);
}

// ---- figures

float KXRecorder::GetTodayRecordOfHitter(eReadRecordToBatter figure, const BatterPlayerRecordInfo* record) {
    if (!record) return -1;
    const BatterPlayerRecordInfo& r = *record;
    const int hits = r.iHits + r.iDouble_hits + r.iTriple_hits + r.iHomerun_hits;
    const int freeBases = r.iBases_on_balls + r.iDeadballs;
    const int atBat = r.iPlate_appearances - freeBases - r.iSacrifice_fly - r.iSacrifice_bunt;
    auto Share = [](int part, int whole) {
        return KXMath::Divide(static_cast<float>(part), static_cast<float>(whole));
    };
    const float onBase = Share(hits + freeBases, atBat + freeBases + r.iSacrifice_fly);
    const float slugging = Share(r.iHits + 2 * r.iDouble_hits + 3 * r.iTriple_hits + 4 * r.iHomerun_hits, atBat);
    using enum eReadRecordToBatter;
    switch (figure) {
    case PlayCount: return static_cast<float>(r.iPlaycount);
    case Steal: return static_cast<float>(r.iSteal_bases + r.iSteal_2bases + r.iSteal_3bases);
    case Hits: return static_cast<float>(hits);
    case BattingAverage: return Share(hits, atBat);
    case PlateAppearances: return static_cast<float>(r.iPlate_appearances);
    case HomerunHits: return static_cast<float>(r.iHomerun_hits);
    case Atbats: return static_cast<float>(r.iAtbats);  // runs batted in
    case Atbat: return static_cast<float>(atBat);
    case BasesOnBalls: return static_cast<float>(r.iBases_on_balls);
    case StrikeOut: return static_cast<float>(r.iStrike_outs);
    case DoubleHits: return static_cast<float>(r.iDouble_hits);
    case TripleHits: return static_cast<float>(r.iTriple_hits);
    case OnBase: return onBase;
    case SluggingAverage: return slugging;
    case OPS: return onBase + slugging;
    }
    return -1;
}
float KXRecorder::GetTodayRecordOfPitcher(eReadRecordToPitcher figure, const PitcherPlayerRecordInfo* record) {
    if (!record) return -1;
    const PitcherPlayerRecordInfo& r = *record;
    const float innings = static_cast<float>(r.iOutcount) / 3;
    using enum eReadRecordToPitcher;
    switch (figure) {
    case PlayCount: return static_cast<float>(r.iPlaycount);
    case ERA: return KXMath::Divide(static_cast<float>(r.iEarned_runs) * 9, innings);
    case WinRates: return -1;
    case Wins: return static_cast<float>(r.iWins);
    case Loses: return static_cast<float>(r.iLoses);
    case Inning: return innings;
    case StrikeOut: return static_cast<float>(r.iStrike_outs);
    case BasesOnBalls: return static_cast<float>(r.iBases_on_balls);
    case EarnedRuns: return static_cast<float>(r.iEarned_runs);
    case LosePoint: return static_cast<float>(r.iLosePoint);
    case Saves: return static_cast<float>(r.iSaves);
    case Holds: return static_cast<float>(r.iHolds);
    case HitsRatio: return KXMath::Divide(static_cast<float>(r.iHits), static_cast<float>(r.iBatters_faces));
    case Hits: return static_cast<float>(r.iHits);
    case HomerunHits: return static_cast<float>(r.iHomerun_hits);
    case WHIP: return KXMath::Divide(static_cast<float>(r.iHits + r.iBases_on_balls), innings);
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
float KXRecorder::GetTotalRecordOfHitter(eReadRecordToBatter figure, const BatterPlayerRecordInfo* matchRecord,
                                         const BatterPlayerRecordInfo* serverRecord) {
    if (!matchRecord || !serverRecord) return -1;
    using R = BatterPlayerRecordInfo;
    const R sum = Sum(*matchRecord, *serverRecord,
                      {&R::iPlaycount, &R::iPlate_appearances, &R::iHits, &R::iDouble_hits, &R::iTriple_hits,
                       &R::iHomerun_hits, &R::iBases_on_balls, &R::iStrike_outs, &R::iSteal_bases, &R::iSteal_2bases,
                       &R::iSteal_3bases, &R::iSacrifice_fly, &R::iSacrifice_bunt, &R::iAtbats, &R::iDeadballs});
    return GetTodayRecordOfHitter(figure, &sum);
}

float KXRecorder::GetTotalRecordOfPitcher(eReadRecordToPitcher figure, const PitcherPlayerRecordInfo* matchRecord,
                                          const PitcherPlayerRecordInfo* serverRecord) {
    if (!matchRecord || !serverRecord) return -1;
    using R = PitcherPlayerRecordInfo;
    const R sum =
        Sum(*matchRecord, *serverRecord,
            {&R::iPlaycount, &R::iOutcount, &R::iHits, &R::iHomerun_hits, &R::iBases_on_balls, &R::iStrike_outs,
             &R::iEarned_runs, &R::iLosePoint, &R::iBatters_faces, &R::iWins, &R::iSaves, &R::iHolds, &R::iLoses});
    return GetTodayRecordOfPitcher(figure, &sum);
}
