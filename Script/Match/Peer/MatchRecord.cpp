#include "Script/Match/Peer/MatchRecord.h"

#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/TeamData.h"
#include "Script/Match/Presentation/EffectManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Match/Step/KXStep_Opening.h"
#include "Script/Network/Messages/Relay.h"
#include "Script/Records/Cards.h"
#include "Script/Records/LoginRecord.h"
#include "Script/Records/Teams.h"

using namespace Tcp::PVP;

namespace MatchRecord {

namespace {

template<class Command> void Order(eActorType role, Command command) {
    Single::ActorCtrl()->Execute(role, static_cast<int>(command));
}

void ApplyHalf(const S2C_GameContinueInfo& record) {
    KXGameState& state = *Single::GameState();
    state.m_iInningCount = record.m_iNowInning;
    state.m_eInning = record.m_bIsBottom ? eInning::Bottom : eInning::Top;
    state.m_bIsFirstInning = state.m_iInningCount == state.m_iInningBegin && !record.m_bIsBottom;
    state.m_bInningStart = false;  // the runners that a half may begin with are in the record
    state.InitToStartInning();
    Single::Judge()->CloseHitter();  // nobody on the field has scored yet
    Single::Judge()->InitToHitterValue();
    Single::Engine()->ChangeTurns();
    Single::GameStep()->CreateActorCtrl();
}

std::vector<eEnterOrder> RunnersInHalfOf(const S2C_GameContinueInfo& record) {
    const KXGameState& state = *Single::GameState();
    const bool isSameHalf = state.m_iInningCount == record.m_iNowInning && state.IsBottomInning() == record.m_bIsBottom;
    return isSameHalf ? state.GetRunnerInfo() : std::vector<eEnterOrder>();
}

void ApplyScore(TeamData& team, const pd_ScoreInfo& score) {
    team.iTotalScore = score.Runs;
    team.iTotalHits = score.Hits;
    team.iTotalErrors = score.Errors;
    team.iTotalBasesOnBalls = score.BaseonBalls;
    for (auto& [inning, line] : team.dicRecordInfo) line.iScore = 0;
    for (const auto& [inning, runs] : score.InningScore) team.GetRecordInfo(inning).iScore = runs;
}

void ApplyPitcher(KXTeam& team, const pd_PitcherInfo& info) {
    KXActor* pitcher = team.GetActorToDefenseID(eDefensePosition::PITCHER);
    if (!pitcher) return;
    if (KXActor* reliever = team.m_dicBenchPlayer.Get(info.PlayerSeq); reliever && team.ChangePitcher(reliever))
        pitcher = reliever;
    pitcher->Info()->Health = static_cast<float>(info.Health);
    pitcher->RecordToPitcher.iPitchCount = info.PitchCount;
}

// The batting order is set so that this player comes up next.
void ApplyNextBatter(KXTeam& team, const pd_HitterInfo* batter) {
    team.m_bKeepHitter = false;
    team.m_eNowHitter = eOrderHitters::None;
    if (!batter) return;
    for (const auto& [order, orderID] : team.m_dicOrderToHitter)
        if (team.GetActorToOrderID(orderID)->Info()->PlayerSeq == batter->PlayerSeq)
            team.m_eNowHitter = team.BeforeHitter(order);
}

void ApplyTeam(KXTeam& team, const S2C_GameContinueInfo& record) {
    const int64_t account = team.Info()->TeamUID;
    if (const auto pitcher = record.m_dicPitcherInfo.Get(account)) ApplyPitcher(team, *pitcher);
    ApplyNextBatter(team, record.m_dicHitterInfo.Get(account).get());
    const bool hasPitched = !team.m_bIsAttacker || !Single::GameState()->m_bIsFirstInning;
    team.GetActorToDefenseID(eDefensePosition::PITCHER)->IsPitcherEnterGround = hasPitched;
}

// Who was on base here before keeps the pitcher to whom his run is charged, and whether it is earned.
void PlaceRunner(eEnterOrder runner, eBASE base, const std::vector<eEnterOrder>& before) {
    KXActor* actor = Single::Engine()->GetActorToAttacker(runner);
    if (!actor) return;
    const HitterRecordValue known = actor->RecordToHitter;
    KXStep_EnterHitter::SetBaseToRunner(runner, base);
    if (std::ranges::count(before, runner) == 0) return;
    actor->RecordToHitter.eWhoHitsPitcher = known.eWhoHitsPitcher;
    actor->RecordToHitter.IsAvoidDefenseError = known.IsAvoidDefenseError;
}

void PlacePlayers(const S2C_GameContinueInfo& record, const std::vector<eEnterOrder>& runnersBefore) {
    Order(eActorType::Defender, eCtrlToDefender::DelEventToEnter);
    Order(eActorType::Defender, eCtrlToDefender::SkipToStandReadyPositioning);
    Order(eActorType::Pitcher, eCtrlToPitcher::EnterToNewHitter);
    Single::Engine()->GetActionToPitcher()->InitCheckBase();
    for (const auto& [base, runner] : record.m_dicMainSafeInfo)
        if (runner != eEnterOrder::NONE && base != eBASE::BASE_HOME) PlaceRunner(runner, base, runnersBefore);
    Order(eActorType::Runner, eCtrlToRunner::ClearRunner);  // shows them: who is hidden does not move
    Single::GameState()->InitToEnterHitter();
    Order(eActorType::Hitter, eCtrlToHitter::EnterToNewHitter);
    Order(eActorType::Runner, eCtrlToRunner::StopAutoRunning);
    Order(eActorType::Runner, eCtrlToRunner::RecordToMainSafeBase);
    Order(eActorType::Catcher, eCtrlToCatcher::EnterToNewHitter);
    for (eJudge umpire : {eJudge::Chief, eJudge::Base1, eJudge::Base2, eJudge::Base3}) {
        Single::Judge()->JudgeActionControl(umpire, eCtrlToJudge::EnterPlayer);
        Single::Judge()->JudgeActionControl(umpire, eCtrlToJudge::MoveAIOff);
    }
}

// The record has no pitches, only the count: marks that this client lacks are drawn to fit it.
void MarkPastPitches(int balls, int strikes) {
    struct Area {
        float left, right, bottom, top;  // metres
    };
    constexpr Area Zone = {-0.22f, 0.22f, 0.5f, 1.05f};
    constexpr Area Outside[] = {{0.25f, 0.4f, 0.45f, 1.25f},
                                {-0.4f, -0.25f, 0.45f, 1.25f},
                                {-0.4f, 0.4f, 0.25f, 0.45f},
                                {-0.4f, 0.4f, 1.1f, 1.25f}};
    const ShowDice onlyShown;
    KXUIStrikeZone& zone = *Single::StrikeZone();
    // Before the second strike each pitch counts: a mark too many is of one that the record takes back.
    if (strikes < 2 && zone.GetMarkCount() > balls + strikes) zone.InitToPastBallMark();
    int& pitches = Single::GameState()->m_iPitchCntPerOneHitter;
    pitches = zone.GetMarkCount();
    const int missing = balls + strikes - pitches, missingBalls = balls - zone.BallMarkCount();
    for (int i = 0; missing > 0 && i < std::max(missing, missingBalls); ++i) {
        const Area& area = i < missingBalls ? Outside[Dice().Below(static_cast<int>(std::size(Outside)))] : Zone;
        ++pitches;
        zone.AddPastBallMark(
            {KXUtil::RandomRange(area.left, area.right), KXUtil::RandomRange(area.bottom, area.top), 0});
    }
}

// Whoever is in the relay's line-up and still on the bench here has come in for the player in his position.
void NoteSubstitutions(const KXTeam& team, const pd_Lineup& lineup) {
    KXGameState& state = *Single::GameState();
    for (int slot = 0; slot < std::ssize(lineup.slot_player_seqs); ++slot) {
        const int64_t incomingSeq = lineup.slot_player_seqs[static_cast<size_t>(slot)];
        const KXActor* outgoing = team.m_dicActorToDefPos.Get(pd_Lineup::GetDefensePosition(slot));
        if (!outgoing || outgoing->Info()->PlayerSeq == incomingSeq || !team.m_dicBenchPlayer.Get(incomingSeq))
            continue;
        state.m_lstInPlayer[team.Info()->TeamUID].push_back(incomingSeq);
        state.m_lstOutPlayer[team.Info()->TeamUID].push_back(outgoing->Info()->PlayerSeq);
    }
}

}  // namespace

C2S_PlayDebugInfo GetDebugInfo(int64_t snapshotVersion) {
    const auto seqOf = [](const KXActor* player) { return player ? player->Info()->PlayerSeq : -1; };
    const KXGameState& state = *Single::GameState();
    C2S_PlayDebugInfo snapshot;
    snapshot.CheckSnapShotVersion = snapshotVersion;
    snapshot.SingleMode = KXHardKXT::IsSinglePvPMode();
    snapshot.HomeTeamScore = state.GetTotalScoreToHome();
    snapshot.AwayTeamScore = state.GetTotalScoreToAway();
    snapshot.NowInning = state.m_iInningCount;
    snapshot.IsBottom = state.IsBottomInning();
    snapshot.AttackTeamUID = Single::Engine()->GetTeamToAttack()->Info()->TeamUID;
    snapshot.PvPNowPitcherSeq = seqOf(Single::Engine()->GetActorToPitcher());
    snapshot.PvPNowHitterSeq = seqOf(Single::Engine()->GetActorToNowHitter());
    snapshot.StrikeCount = state.m_iStrikeCount;
    snapshot.BallCount = state.m_iBallCount;
    snapshot.OutCount = state.m_iOutCount;
    snapshot.SafePlayerOrder = state.m_dicSafeInfo;
    return snapshot;
}

void NoteMissedSubstitutions(const JoinAck& answer) {
    Single::GameState()->m_lstInPlayer.Clear();
    Single::GameState()->m_lstOutPlayer.Clear();
    if (answer.current_lineup) NoteSubstitutions(*Single::TeamUser(), *answer.current_lineup);
    if (answer.enemy_team_info && answer.enemy_team_info->lineup)
        NoteSubstitutions(*Single::TeamOpponent(), *answer.enemy_team_info->lineup);
}

void Apply(const S2C_GameContinueInfo& record) {
    if (!Single::GameState()->m_lstInPlayer.Empty()) Single::GameState()->ChangePlayer();  // granted, and not yet shown
    Single::GameState()->m_lstPlayerRecord.Clear();
    const KXActor* batter = Single::Engine()->GetActorToNowHitter(false);
    const std::vector<eEnterOrder> runnersBefore = RunnersInHalfOf(record);
    ApplyHalf(record);
    KXTeam* const teams[] = {Single::TeamOpponent(), Single::TeamUser()};
    for (KXTeam* team : teams)
        if (const auto score = record.m_dicUserScoreInfo.Get(team->Info()->TeamUID)) ApplyScore(*team->Info(), *score);
    // Credits a change of pitcher that was missed. A pitcher who enters has no pitches yet: the record's come after it.
    Order(eActorType::Defender, eCtrlToDefender::RecordToPlayCount);
    for (KXTeam* team : teams) ApplyTeam(*team, record);
    PlacePlayers(record, runnersBefore);
    if (Single::Engine()->GetActorToNowHitter(false) != batter) Single::StrikeZone()->InitToPastBallMark();

    KXGameState& state = *Single::GameState();
    state.m_iStrikeCount = record.m_iStrikeCount;
    state.m_iBallCount = record.m_iBallCount;
    state.m_iOutCount = record.m_iOutCount;
    MarkPastPitches(std::min(record.m_iBallCount, 3), std::min(record.m_iStrikeCount, 2));

    const int64_t account = Single::Login()->AccountIdx;
    if (const int32_t* count = record.player_change_count.Find(account)) state.m_iTimeOutCount = *count;
    if (const int32_t* count = record.m_dicRemainCheckCount.Find(account)) state.m_iPvPCheckCount = *count;
    SkillSetting(record.player_globalskill);
    Single::Effect()->EffectToAllStop();
}

}  // namespace MatchRecord
