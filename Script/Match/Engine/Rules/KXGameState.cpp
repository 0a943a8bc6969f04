// Innings, counts, scores, the end of the game. Runners: KXGameState_Runners.cpp; steals: _Steal; catches: _Catch;
// substitutions and the rest: _Change.
#include "Script/Match/Engine/Rules/KXGameState.h"

#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Framework/EventManager.h"
#include "Script/Framework/Ids/eSoundID.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Engine/Rules/KXRecorder.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Match/Step/StepEvents.h"

KXGameState* Single::GameState() {
    KXGameEngineKXT* engine = KXGameEngineKXT::Living();
    return engine ? engine->GameState() : nullptr;
}

KXGameState::KXGameState() : StartDegreeSplitedAsFourAngle{Pi * 0.5f, Pi * 1.5f, 0, Pi} {
    InitToRunnerInfo();
    InitBaseBackUpInfo();
}
KXGameState::~KXGameState() = default;

// ---- resets, and the tick

void KXGameState::InitToStartGame_Common() {
    int lastInning = Single::HardValue()->i_MaxInning;
    m_iInningCount = lastInning - KXHardKXT::GetInningCountToMode(Single::GameInfo()->m_eMaxInning);
    m_iInningBegin = m_iInningCount + 1;
    m_eInning = eInning::None;
    m_eSimulCtrlShiftMode = m_eAISimulCtrlShiftMode = eSimulCtrlShift::Base;
    m_eSimulCtrlDefnederMode = eSimulCtrlDefender::None;
    m_eSimulCtrlRunnerMode = eSimulCtrlRunner::None;
    m_eSimulPitchMode = eSimulCtrlPitch::Shuffle;
    m_eSimulHitMode = eSimulCtrlHit::Medium;
    m_eSimulChangeMode = eSimulCtrlChange::Medium;
    m_bIsFirstInning = true;
    m_eIntrude = eIntrude::none;
    m_fNotPass = 1;
    m_iDefenderCount = 5;
    m_iEnterInning = 0;
}
void KXGameState::InitToStartInning() {
    InitToStartInning_Attacker();
    InitToStartInning_ScoreBoard();
}
void KXGameState::InitToStartInning_Attacker() {
    m_iHitterCntOfInning = 0;
    m_bIsLastOnBase = false;
    InitToRunnerInfo();
    ClearStealInfo();  // else the other team's man of the same orderID would be credited
}
void KXGameState::InitToStartInning_ScoreBoard() { m_iOutCount = 0; }
void KXGameState::InitToEnterHitter() {
    m_bDetailBunt = false;
    if (IsChangeHitter()) return;  // a pinch hitter goes on with the count
    InitToEnterHitter_Defender();
    InitToEnterHitter_ScoreBoard();
}
void KXGameState::InitToEnterHitter_ScoreBoard() {
    m_iBallCount = m_iStrikeCount = m_iBeforeStrikeCount = m_iBeforeBallCount = 0;
    m_iOutCountToOneHitter = m_iScoreCountToOneHitter = 0;
}
void KXGameState::InitToStartInPlay() {
    InitToStartInPlay_Common();
    InitToStartInPlay_Attacker();
    InitToStartInPlay_Defender();
    InitToStartInPlay_ChallengeHit();
}
void KXGameState::InitToStartInPlay_Common() {
    m_pChangeHitter = m_pChangeRunner = m_pChangePitcher = nullptr;
    m_eChangeBase = eBASE::BASE_NONE;
    m_lstInPlayer.Clear();
    m_lstOutPlayer.Clear();
    m_bIsSamePoint = IsSameScore();
}
void KXGameState::InitToStartInPlay_Attacker() {
    m_eHomeInRunner = m_eTurnAroundRunner = eEnterOrder::NONE;
    m_iTurnAroundRunBase = 0;
    ClearStealInfo();
}
void KXGameState::InitToStartInPlay_Defender() {
    InitCatchInfo();
    InitThrowBase();
    InitBaseBackUpInfo();
}
void KXGameState::InitToStartInPlay_ChallengeHit() {
    m_iCHCurFlyScore = 0;
    m_eBonus = eChallengeHitBonus::None;
}
void KXGameState::ForgetPeerPlay() {
    bWaitCatch = PvPCatchInfo = false;
    PvPEarlyCatch.Clear();
    PvPDicCatchMotion.Clear();
    PvPDicJudgeDecision.Clear();
    PvPEarlyJudgeDecision.Clear();
}
void KXGameState::FrameMove() {
    FrameMoveToSteal();
    FrameMove_Defender();
}

// ---- innings and turns

eInning KXGameState::GetNextInningMode() const {
    switch (m_eInning) {
    case eInning::None: return eInning::Top;
    case eInning::Top: return eInning::Bottom;
    case eInning::Bottom: return eInning::Top;
    }
    return eInning::None;
}
void KXGameState::AddInning() {
    m_eInning = GetNextInningMode();
    m_iInningCount = GetNextInningCount(m_eInning);
    m_bInningStart = true;
}
bool KXGameState::IsUserAttakTurn() const { return IsBottomInning() == Single::GameInfo()->m_bIsHomeToUser; }
bool KXGameState::IsLastInning() const { return m_iInningCount >= Single::HardValue()->i_MaxInning; }
void KXGameState::SetIntrude() {
    KXGameEngineKXT* engine = Single::Engine();
    KXTeam* attack = engine->GetTeamToAttack();
    const KXActor* actor = !m_bIsUserAttacker ? engine->GetActorToPitcher()
                           : attack           ? attack->GetActorToNextHitter()
                                              : nullptr;
    if (actor && m_eIntrude != eIntrude::BtnIntrude)
        m_eIntrude = actor->Info()->bIsIntrude ? eIntrude::ActorIntrude : eIntrude::none;
}
PacketData::eStadiumTimeZone KXGameState::GetTimeZone() {
    return static_cast<PacketData::eStadiumTimeZone>(1 + Dice().Between(0, 2));
}

// ---- counts

void KXGameState::AddOutCount(int outCount) {
    if (Is3Out()) return;  // the half is over: what is made after it doesn't count
    m_iOutCount += outCount;
    m_iOutCountToOneHitter += outCount;
    Single::Recorder()->WriteRecordToOutCount(outCount);
    // Whoever was still at the plate when a runner made the last out leads off the next time.
    if (Is3Out() && Single::Judge()->m_bIsKeepHitter)
        if (KXTeam* team = Single::Engine()->GetTeamToAttack()) team->SetKeepHitter(true);
}
void KXGameState::AddStrikeCount(eEnterOrder hitterID, int strikeCount, bool isFoul) {
    m_iBeforeStrikeCount = m_iStrikeCount;
    m_iBeforeBallCount = m_iBallCount;
    m_iStrikeCount += strikeCount;
    const KXActor* pitcher = Single::Engine()->GetActorToPitcher();
    KXSkillRecordInfo* record = pitcher ? &pitcher->Info()->SkillRecordInfo : nullptr;
    if (record && !isFoul) record->iCountStrikeAsPitcher += strikeCount;
    if (m_iStrikeCount > 2) {
        if (record) {
            --record->iCountStrikeAsPitcher;
            ++record->iStrikeOutCountAsPitcher;
        }
        EventToStrikeOut.CallBack(hitterID);
        Single::Recorder()->WriteRecordToStrikeOutCount(hitterID, 1);
        AddOutCount(1);
        Single::Recorder()->WirteRecordToHitterStrikeOutCount(1);
    }
}
void KXGameState::AddBallCount(eEnterOrder hitterID, int ballCount) {
    m_iBeforeStrikeCount = m_iStrikeCount;
    m_iBeforeBallCount = m_iBallCount;
    m_iBallCount += ballCount;
    if (const KXActor* hitter = Single::Engine()->GetActorToNowHitter())
        hitter->Info()->SkillRecordInfo.iCountBallAsHitter += ballCount;
    if (m_iBallCount == 4) EventToFourBall.CallBack(hitterID);
}
bool KXGameState::IsZeroCount(const KXActor* pitcher) const {
    return pitcher && pitcher->RecordToPitcher.iPitchCount >= 1 && m_iStrikeCount == 0 && m_iBallCount == 0;
}
bool KXGameState::IsZeroCount(bool afterSwing) const {
    return afterSwing ? m_iBeforeStrikeCount == 0 && m_iBeforeBallCount == 0 : m_iStrikeCount == 0 && m_iBallCount == 0;
}
bool KXGameState::Is3BallThrowOut() const {
    return m_iStrikeCount == 3 && m_iBallCount == 0 && Single::StrikeZone()->m_iPastBallMarkIdx == 3;
}
bool KXGameState::IsFirstBall(int ballMark) const {
    return m_iStrikeCount == 0 && m_iBallCount == 0 && ballMark == Single::StrikeZone()->m_iPastBallMarkIdx;
}

// ---- whether a play may end

bool KXGameState::IsBallHeld() const {
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    return ball && ball->IsAttach();
}
bool KXGameState::CheckToEndCheckPlay() const {
    if (Is3Out()) return true;
    const KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
    return !(pitcher && pitcher->IsCheckBase()) && !IsRunningRunner() && IsBallHeld();
}
bool KXGameState::CheckToEndHitsPlay() const {
    if (Is3Out()) return true;
    if (!Single::Judge()->m_pScoreKeepInfo.empty()) return false;
    return !IsRunner() || (!IsRunningRunner() && IsBallHeld());
}
bool KXGameState::CheckToEndErrorPlay() const {
    if (Is3Out()) return true;
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    return ball && !ball->IsState(eBallState::PitchFly) && !IsRunningRunner() && ball->IsAttach();
}
bool KXGameState::CheckToEndStealPlay() const { return Is3Out() || (!IsRunningRunner() && IsBallHeld()); }

// ---- scores

namespace {
int TotalOf(const KXTeam* team) { return team && team->Info() ? team->Info()->iTotalScore : 0; }
}  // namespace

bool KXGameState::IsWelcomeEnd() const { return Single::GameInfo()->IsWatched() ? !IsSameScore() : IsWinToMyTeam(); }
void KXGameState::AddScoreCount(eEnterOrder runnerID, int score) {
    m_iScoreCountToOneHitter += score;
    const KXActionHitter* runner = ActionOf(runnerID);
    if (runner && KXJudge::CheckToTurnAround(GetTotalScoreToAttack(), GetTotalScoreToDefense(), score)) {
        m_eTurnAroundRunner = runnerID;
        // Between two players the run can be reported when he has left the field and forgotten his base.
        const bool hasLeft =
            runner->m_eBaseOfMainSafe() == eBASE::BASE_HOME && runner != Single::Engine()->GetActionToNowHitter(false);
        const eBASE fromBase = hasLeft ? BaseOf(m_dicLastBaseInfo, runnerID) : runner->m_eBaseOfMainSafe();
        const int bases = KXHardKXT::GetBaseDist(eBASE::BASE_HOME, fromBase);
        m_iTurnAroundRunBase = bases ? bases : 4;  // the batter himself
    }
    if (KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter()) hitter->SetSacrificeFly();
    Single::Recorder()->WriteRecordToAddScore(runnerID, score);
    PlaySoundToScore(runnerID);
    ShowUIToScore(runnerID);
}
void KXGameState::PlaySoundToScore(eEnterOrder runnerID) {
    Single::Sound()->PlayOneShotSoundSpectator(eSoundID::SoundSpectator_spectator_cheer_horn);
    Single::Sound()->PlayOneShotSoundCommentary(KXHardKXT::GetSoundCMToAddScore(runnerID));
}
void KXGameState::ShowUIToScore(eEnterOrder runnerID) {
    const KXActor* hitter = Single::Engine()->GetActorToNowHitter();
    bool isHitter = hitter && hitter->Info()->eOrderID == runnerID;
    if (Single::GameStep()->IsCurrentStep(eGameStep::HomeRunAction) && !isHitter) return;
    KXUIDecisionEvent event;
    event.eUnit = eDecisionUnit::Score;
    event.m_pActor = Single::Engine()->GetActorToAttacker(runnerID);
    EventManager::Instance().TriggerEvent(event);
}
void KXGameState::SetScoreCount(KXTeam* team, eEnterOrder orderID, int score) {
    if (team && team->Info()) team->Info()->AddScore(m_iInningCount, orderID, score);
}
int KXGameState::GetTotalScoreToAttack() const { return TotalOf(Single::Engine()->GetTeamToAttack()); }
int KXGameState::GetTotalScoreToDefense() const { return TotalOf(Single::Engine()->GetTeamToDefense()); }
int KXGameState::GetTotalScoreToHome() const { return TotalOf(Single::Engine()->GetTeamToHome()); }
int KXGameState::GetTotalScoreToAway() const { return TotalOf(Single::Engine()->GetTeamToAway()); }
int KXGameState::GetTotalScoreToUser() const { return TotalOf(Single::Engine()->GetTeamToUser()); }
int KXGameState::GetTotalScoreToOpponent() const { return TotalOf(Single::Engine()->GetTeamToOpponent()); }
int KXGameState::GetDiffScore() const { return std::abs(GetTotalScoreToHome() - GetTotalScoreToAway()); }
int KXGameState::GetDiffScore(bool isAttacker) const {
    int lead = GetTotalScoreToAttack() - GetTotalScoreToDefense();
    return isAttacker ? lead : -lead;
}
eOutcome KXGameState::Outcome(int mine, int theirs) {
    return mine > theirs ? eOutcome::Win : mine < theirs ? eOutcome::Lose : eOutcome::Draw;
}
bool KXGameState::IsWinLoseToMyTeam(int64_t teamUID, bool isLead, int gap) const {
    int lead = GetDiffScore(Single::Engine()->IsAttackToTeam(teamUID));
    return (isLead ? lead : -lead) >= gap;
}

// ---- the end of the game

bool KXGameState::IsEndGameOfEndInning() const {
    if (!IsLastInning()) return false;
    if (IsTopInning()) return IsLoseToAttacker();  // the home team leads and needn't bat
    if (!IsBottomInning() || !IsSameScore()) return true;
    return Single::GameInfo()->m_eGameMode == PacketData::eGameMode::VexorLeague ||
           m_iInningCount >= Single::HardValue()->i_MaxExtendInning;
}
bool KXGameState::IsEndGameOfPlaying() const {
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    return IsLastInning() && IsBottomInning() && IsWinToAttacker() && ball && (!ball->IsActive() || ball->IsAttach());
}

// ---- not called by the game itself

void KXGameState::InitToStartGame_Attacker() {
    m_eAutoState = m_ePowerState = m_eBuntState = m_eKeepAutoState = m_eKeepPowerState = eHitterCtrlState::None;
    InitToStartInning_Attacker();
}
bool KXGameState::IsIntrudePlay() const { return m_eIntrude != eIntrude::none && Single::GameStep()->IsPlayStep(); }
bool KXGameState::IsPlayGame() const { return m_eIntrude == eIntrude::none && Single::GameStep()->IsOnlyPlayStep(); }
bool KXGameState::IsWinnerTeam(int64_t teamUID) const {
    const KXTeam* winner = Single::Engine()->GetTeamToWin();
    return winner && winner->Info()->TeamUID == teamUID;
}
bool KXGameState::CheckToSave(int diffScore, int runnerCount) const {
    if (diffScore <= 0) return false;
    if (diffScore == 3 && runnerCount == 0 && IsNoOut()) return true;
    return runnerCount + 2 >= diffScore && m_iOutCount < 2;
}
