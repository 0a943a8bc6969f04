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
bool Has(const std::vector<eEnterOrder>& list, eEnterOrder eOrder) {
    return std::find(list.begin(), list.end(), eOrder) != list.end();
}
}  // namespace

// ---- home

void KXJudge::SetHomeIn(eEnterOrder eRunner) {
    KXActionHitter* pRunner = Single::Engine()->GetActionToAttacker(eRunner);
    if (!pRunner) return KXUtil::LogError("[KXJudge] 홈인된 주자가 없습니다.(OrderID : {0})", eRunner);
    if (Single::GameState()->Is3Out()) {
        pRunner->SetAnimToOut();
        return;
    }
    if (CheckToKeepScore(eRunner)) {
        AddKeepScore(eRunner);
    } else {
        AddScore(eRunner, 1);
    }
    pRunner->SetAnimToHomeIn();
}
void KXJudge::SetHomeRun(KXActor* pHitter) {
    m_bIsHomeRun = true;
    pHitter->RecordToHitter.IsHomeRun = true;
    pHitter->RecordToHitter.HomerunSocore = Single::GameState()->GetRunnerCount();
}
bool KXJudge::IsScoredByBoth() const {
    using enum eGameStep;
    return Single::GameStep()->IsHomerunStep(false) || m_bIsDeadBall ||
           Single::GameStep()->IsCurrentStep({FourBallPlay, IntentionFourBall});
}
void KXJudge::AddScore(eEnterOrder eRunner, int iScore) {
    const bool bBothScore = IsScoredByBoth();
    // The other client reports the run. Should it drop out before that, the run is counted here.
    if (IsPvPSync() && !bBothScore) return AddKeepScore(eRunner);
    if (IsHomeInPlayer(eRunner)) return;  // the other client has reported him already
    m_pHomeInPlayer.push_back(eRunner);
    Single::GameState()->AddScoreCount(eRunner, iScore);
    if (!IsSendPvP() || bBothScore) return;
    Tcp::PVP::C2C_AddScore packet;
    packet.eRunner = eRunner;
    packet.iScore = iScore;
    packet.eSendStep = Single::GameStep()->GetCurrentStep();
    if (KXActor* pCatcher = Single::Engine()->GetActorToDefender(eDefensePosition::CATCHER)) pCatcher->Send(packet);
}

// ---- runs that the play could still void

bool KXJudge::CheckToKeepScore(eEnterOrder) const {
    using enum eGameStep;
    const KXGameStepManager* pStep = Single::GameStep();
    if (m_bIsGroundRuleDouble || m_bIsHomeRun || m_bIsSteal || m_bIsFourBall || m_bIsDeadBall) return false;
    if (pStep->IsCurrentStep({StealPlay, CheckPlay, FourBallPlay, DeadBallPlay})) return false;
    return !pStep->IsCurrentStep(ErrorPlay) || m_bIsNotOut;
}
void KXJudge::AddKeepScore(eEnterOrder eRunner) {
    if (!Has(m_pScoreKeepInfo, eRunner) && !Has(m_pHomeInPlayer, eRunner)) m_pScoreKeepInfo.push_back(eRunner);
}
void KXJudge::AcceptToKeepScore() {
    for (eEnterOrder eRunner : std::exchange(m_pScoreKeepInfo, {})) AddScore(eRunner, 1);
}
void KXJudge::UpdateToKeepScore() {
    if (m_pScoreKeepInfo.empty() || (IsPvPSync() && !IsScoredByBoth())) return;
    const KXBall* pBall = GetCurrentBall();
    // Who is put out on his way back after a caught fly isn't forced: the run before him stands.
    const bool bStands = Single::GameState()->Is3Out()
                             ? !m_bIsForceOut || m_bIsFlyOut
                             : !Single::GameState()->IsForceBase() && !(pBall && pBall->IsHitFlyBall());
    if (bStands) AcceptToKeepScore();
}

// ---- runners who came home under a fly

void KXJudge::AddHomeInKeppPlayer(eEnterOrder eRunner) {
    if (!Has(m_pScoreKeepPlayer, eRunner)) m_pScoreKeepPlayer.push_back(eRunner);
}
bool KXJudge::IsKeepPlayer(eEnterOrder eRunner) const { return Has(m_pScoreKeepPlayer, eRunner); }
void KXJudge::RemoveKeepPlayer(eEnterOrder eRunner) { std::erase(m_pScoreKeepPlayer, eRunner); }
bool KXJudge::IsHomeInPlayer(eEnterOrder eOrder) const { return Has(m_pHomeInPlayer, eOrder); }
void KXJudge::UpdateToKeepPlayer() {
    const KXBall* pBall = GetCurrentBall();
    if (m_pScoreKeepPlayer.empty() || IsFoulGrounded() || (pBall && pBall->IsOnlyHitFlyBall())) return;
    for (eEnterOrder eRunner : std::exchange(m_pScoreKeepPlayer, {}))
        if (KXActionHitter* pRunner = Single::Engine()->GetActionToAttacker(eRunner))
            pRunner->SafeBase(eBASE::BASE_HOME);
}

// ---- who goes ahead

bool KXJudge::CheckToTurnAround(int iAttackScore, int iDefenseScore, int iAddScore) {
    return iDefenseScore >= iAttackScore && iDefenseScore < iAttackScore + iAddScore;
}
bool KXJudge::CheckToDefeatPitcher(int iAttackScore, int iDefenseScore, int iAddScore) {
    return iDefenseScore >= iAttackScore && iAttackScore + iAddScore >= iDefenseScore;
}

// ---- two clients: the one in the field decides the runs, the other takes its reports

bool KXJudge::IsPvPSync() const { return Single::GameStep()->IsRealPvPStep() && Single::Engine()->IsAttackToUser(); }
bool KXJudge::IsSendPvP() const {
    return Single::GameStep()->IsSinglePvPStep() ||
           (Single::GameStep()->IsRealPvPStep() && !Single::Engine()->IsAttackToUser());
}
void KXJudge::SetAddScore(eEnterOrder eRunner, int iScore, eGameStep eSendStep) {
    using enum eGameStep;
    auto bDone = [](eGameStep eStep) { return eStep == FourBallPlay || eStep == EndInning || eStep == EndGame; };
    KXGameStepManager* pStep = Single::GameStep();
    // A report that crossed a walk can come after it. The walk has counted the run here.
    if (bDone(pStep->GetCurrentStep()) || bDone(eSendStep) || IsHomeInPlayer(eRunner)) return;
    if (!pStep->IsPvPStep() || iScore != 1 || !Single::Engine()->GetActorToAttacker(eRunner)) {
        KXUtil::LogError("The other client reports a run that can't be: {0}, {1}", eRunner, iScore);
        return;
    }
    // The outs that were called before this run come first here too: after a winning run nobody can be put out.
    Single::ActorCtrl()->Execute(eActorType::Defender, static_cast<int>(eCtrlToDefender::PvPAIJudgeDecision));
    m_pHomeInPlayer.push_back(eRunner);
    Single::GameState()->AddScoreCount(eRunner, iScore);
    std::erase(m_pScoreKeepInfo, eRunner);
    KXActionHitter* pRunner = Single::Engine()->GetActionToAttacker(eRunner);
    if (pRunner->IsBackRun()) pRunner->SetAnimToHomeIn();  // he was sent back here before this report came
    // A step in which the ball is live ends the game itself, and tells the other client.
    if (Single::GameState()->IsEndGameOfPlaying() && !pStep->IsCurrentStep(GameSteps::BallInPlay))
        pStep->MoveTo(EndInning);
}

void KXJudge::PvPAddScore() {
    KXPvPMgr::Instance()->SetReceiver<Tcp::PVP::C2C_AddScore>(
        {this, "SetAddScore", [this](const auto& run) { SetAddScore(run.eRunner, run.iScore, run.eSendStep); }});
}
