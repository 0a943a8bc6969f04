#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Control/Commands.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Network/Messages/Peer.h"

namespace {
bool Has(const std::vector<eEnterOrder>& list, eEnterOrder orderID) {
    return std::find(list.begin(), list.end(), orderID) != list.end();
}
}  // namespace

// ---- home

void KXJudge::SetHomeIn(eEnterOrder runnerID) {
    KXActionHitter* runner = Single::Engine()->GetActionToAttacker(runnerID);
    if (!runner) return KXUtil::LogError("[KXJudge] 홈인된 주자가 없습니다.(OrderID : {0})", runnerID);
    if (Single::GameState()->Is3Out()) {
        runner->SetAnimToOut();
        return;
    }
    if (CheckToKeepScore(runnerID)) {
        AddKeepScore(runnerID);
    } else {
        AddScore(runnerID, 1);
    }
    runner->SetAnimToHomeIn();
}
void KXJudge::SetHomeRun(KXActor* hitter) {
    m_bIsHomeRun = true;
    hitter->RecordToHitter.IsHomeRun = true;
    hitter->RecordToHitter.HomerunSocore = Single::GameState()->GetRunnerCount();
}
bool KXJudge::IsScoredByBoth() const {
    using enum eGameStep;
    return Single::GameStep()->IsHomerunStep(false) || m_bIsDeadBall ||
           Single::GameStep()->IsCurrentStep({FourBallPlay, IntentionFourBall});
}
void KXJudge::AddScore(eEnterOrder runnerID, int score) {
    const bool isScoredByBoth = IsScoredByBoth();
    // The other client reports the run. Should it drop out before that, the run is counted here.
    if (IsPvPSync() && !isScoredByBoth) return AddKeepScore(runnerID);
    if (IsHomeInPlayer(runnerID)) return;  // the other client has reported him already
    m_pHomeInPlayer.push_back(runnerID);
    Single::GameState()->AddScoreCount(runnerID, score);
    if (!IsSendPvP() || isScoredByBoth) return;
    Tcp::PVP::C2C_AddScore packet;
    packet.eRunner = runnerID;
    packet.iScore = score;
    packet.eSendStep = Single::GameStep()->GetCurrentStep();
    if (KXActor* catcher = Single::Engine()->GetActorToDefender(eDefensePosition::CATCHER)) catcher->Send(packet);
}

// ---- runs that the play could still void

bool KXJudge::CheckToKeepScore(eEnterOrder) const {
    using enum eGameStep;
    const KXGameStepManager* steps = Single::GameStep();
    if (m_bIsGroundRuleDouble || m_bIsHomeRun || m_bIsSteal || m_bIsFourBall || m_bIsDeadBall) return false;
    if (steps->IsCurrentStep({StealPlay, CheckPlay, FourBallPlay, DeadBallPlay})) return false;
    return !steps->IsCurrentStep(ErrorPlay) || m_bIsNotOut;
}
void KXJudge::AddKeepScore(eEnterOrder runnerID) {
    if (!Has(m_pScoreKeepInfo, runnerID) && !Has(m_pHomeInPlayer, runnerID)) m_pScoreKeepInfo.push_back(runnerID);
}
void KXJudge::AcceptToKeepScore() {
    for (eEnterOrder runnerID : std::exchange(m_pScoreKeepInfo, {})) AddScore(runnerID, 1);
}
void KXJudge::UpdateToKeepScore() {
    if (m_pScoreKeepInfo.empty() || (IsPvPSync() && !IsScoredByBoth())) return;
    const KXBall* ball = GetCurrentBall();
    // Who is put out on his way back after a caught fly isn't forced: the run before him stands.
    const bool stands = Single::GameState()->Is3Out()
                            ? !m_bIsForceOut || m_bIsFlyOut
                            : !Single::GameState()->IsForceBase() && !(ball && ball->IsHitFlyBall());
    if (stands) AcceptToKeepScore();
}

// ---- runners who came home under a fly

void KXJudge::AddHomeInKeppPlayer(eEnterOrder runnerID) {
    if (!Has(m_pScoreKeepPlayer, runnerID)) m_pScoreKeepPlayer.push_back(runnerID);
}
bool KXJudge::IsKeepPlayer(eEnterOrder runnerID) const { return Has(m_pScoreKeepPlayer, runnerID); }
void KXJudge::RemoveKeepPlayer(eEnterOrder runnerID) { std::erase(m_pScoreKeepPlayer, runnerID); }
bool KXJudge::IsHomeInPlayer(eEnterOrder runnerID) const { return Has(m_pHomeInPlayer, runnerID); }
void KXJudge::UpdateToKeepPlayer() {
    const KXBall* ball = GetCurrentBall();
    if (m_pScoreKeepPlayer.empty() || IsFoulGrounded() || (ball && ball->IsOnlyHitFlyBall())) return;
    for (eEnterOrder runnerID : std::exchange(m_pScoreKeepPlayer, {}))
        if (KXActionHitter* runner = Single::Engine()->GetActionToAttacker(runnerID))
            runner->SafeBase(eBASE::BASE_HOME);
}

// ---- who goes ahead

bool KXJudge::CheckToTurnAround(int attackScore, int defenseScore, int addScore) {
    return defenseScore >= attackScore && defenseScore < attackScore + addScore;
}
bool KXJudge::CheckToDefeatPitcher(int attackScore, int defenseScore, int addScore) {
    return defenseScore >= attackScore && attackScore + addScore >= defenseScore;
}

// ---- two clients: the one in the field decides the runs, the other takes its reports

bool KXJudge::IsPvPSync() const { return Single::GameStep()->IsRealPvPStep() && Single::Engine()->IsAttackToUser(); }
bool KXJudge::IsSendPvP() const {
    return Single::GameStep()->IsSinglePvPStep() ||
           (Single::GameStep()->IsRealPvPStep() && !Single::Engine()->IsAttackToUser());
}
void KXJudge::SetAddScore(eEnterOrder runnerID, int score, eGameStep sendStep) {
    using enum eGameStep;
    auto IsTooLate = [](eGameStep step) { return step == FourBallPlay || step == EndInning || step == EndGame; };
    KXGameStepManager* steps = Single::GameStep();
    // A report that crossed a walk can come after it. The walk has counted the run here.
    if (IsTooLate(steps->GetCurrentStep()) || IsTooLate(sendStep) || IsHomeInPlayer(runnerID)) return;
    if (!steps->IsPvPStep() || score != 1 || !Single::Engine()->GetActorToAttacker(runnerID)) {
        KXUtil::LogError("The other client reports a run that can't be: {0}, {1}", runnerID, score);
        return;
    }
    // The outs that were called before this run come first here too: after a winning run nobody can be put out.
    Single::ActorCtrl()->Execute(eActorType::Defender, static_cast<int>(eCtrlToDefender::PvPAIJudgeDecision));
    m_pHomeInPlayer.push_back(runnerID);
    Single::GameState()->AddScoreCount(runnerID, score);
    std::erase(m_pScoreKeepInfo, runnerID);
    KXActionHitter* runner = Single::Engine()->GetActionToAttacker(runnerID);
    if (runner->IsBackRun()) runner->SetAnimToHomeIn();  // he was sent back here before this report came
    // A step in which the ball is live ends the game itself, and tells the other client.
    if (Single::GameState()->IsEndGameOfPlaying() && !steps->IsCurrentStep(GameSteps::BallInPlay))
        steps->MoveTo(EndInning);
}

void KXJudge::PvPAddScore() {
    KXPvPMgr::Instance()->SetReceiver<Tcp::PVP::C2C_AddScore>(
        {this, "SetAddScore", [this](const auto& run) { SetAddScore(run.eRunner, run.iScore, run.eSendStep); }});
}
