#include "Script/Match/Control/KXActorCtrl_Runner.h"

#include <map>

#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/KXPlayerModel.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Control/KXCoach.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/KXUtil_Field.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Tutorial/KXInGameTutorialKXT.h"

using enum eBASE;

namespace {
KXActionHitter* Batter() { return Single::Engine()->GetActionToNowHitter(false); }
template<class F> void EachRunner(F action) { KXUtil::ForEachToRunner(action); }
template<class F> void EachBatter(F action) {
    for (const auto& [order, orderID] : Single::Engine()->GetTeamToAttack()->m_dicOrderToHitter)
        if (KXActionHitter* hitter = Single::Engine()->GetActionToAttacker(orderID)) action(hitter);
}
bool IsLeading(const KXActionHitter* p) { return p->IsStateToLeadStep() || p->IsStateToLeadIdle(); }
void StandOn(KXActionHitter* p, eBASE base) {
    p->SetAnimToStandIdle();
    p->SetPosToBase(base);
    p->SendEventToSafe(base);
}
// The base that is his when the play ends. Who is pushed on may have been sent further: that base he has to reach.
eBASE BaseDueTo(const KXActionHitter* p) { return p->IsSafeAdvance() ? p->m_eBaseOfSafeAdvance() : p->m_eBaseOfSafe(); }
// Where the runners stand once the ball is dead, first who is furthest ahead. Nobody goes back from the base that he
// has reached. A throw into the seats finds some between bases: who has none gets the next, and who is ahead makes
// room.
std::vector<std::pair<KXActionHitter*, eBASE>> PlacesOfRunners(int given) {
    constexpr int Home = 4;
    const auto BasesOf = [](eBASE base) { return KXHardKXT::GetBaseDist(base, BASE_HOME); };
    std::multimap<std::pair<int, int>, KXActionHitter*> runners;  // by the bases held before the play and reached in it
    EachRunner([&](KXActionHitter* p) {
        const bool goesHome = p->IsSafeAdvance() && BaseDueTo(p) == BASE_HOME;
        const int reached = goesHome ? Home : BasesOf(BaseDueTo(p));
        runners.emplace(std::pair(BasesOf(p->m_eBaseOfMainSafe()), reached), p);
    });
    std::vector<std::pair<KXActionHitter*, eBASE>> places;
    int basesFromHome = 0;
    for (auto [key, p] : runners) {
        const auto [before, reached] = key;
        basesFromHome = std::max({given > 0 ? before + given : 0, reached, basesFromHome + 1});
        places.emplace_back(p, KXHardKXT::GetNextBase(BASE_HOME, basesFromHome));
    }
    std::ranges::reverse(places);
    return places;
}
}  // namespace

bool KXActorCtrl_Runner::Run(int commandID, const KXActorCtrlArgs& args) {
    using T = KXActorCtrl_Runner;
    using enum eCtrlToRunner;
    static constexpr CommandRow<T, eCtrlToRunner> Rows[] = {
        {RegeditRunnerToHitter, &T::RegeditRunnerToHitter},
        {HitsToRunning, &T::HitsToRunning},
        {HomeRunToSlowRunning, &T::HomeRunToSlowRunning},
        {FoulToHitterRunning, &T::FoulToHitterRunning},
        {FoulToRunnerRunning, &T::FoulToRunnerRunning},
        {RecordToHomerun, &T::RecordToHomerun},
        {HomerunToRunning, &T::HomerunToRunning},
        {LeadStep, &T::LeadStep},
        {CombackBaseToWalk, &T::CombackBaseToWalk},
        {CombackBaseToNormal, &T::CombackBaseToNormal},
        {SetLeadInfo, nullptr},  // a lead needs nothing more than his place
        {PushingToCancelSteal, &T::PushingToCancelSteal},
        {PushingToAcceptSteal, &T::PushingToAcceptSteal},
        {PushingToHitter, &T::PushingToHitter},
        {SkipToDestBase, &T::SkipToDestBase},
        {SkipToSafeBaseLead, &T::SkipToSafeBaseLead},
        {SkipToSafeBase, &T::SkipToSafeBase},
        {SkipToMainSafeBase, &T::SkipToMainSafeBase},
        {SkipToHomerun, &T::SkipToHomerun},
        {SimulAllSkipToHomerun, &T::SimulAllSkipToHomerun},
        {ErrorPlay, &T::ErrorPlay},
        {CheckPlay, &T::CheckPlay},
        {StartAutoRunning, &T::StartAutoRunning},
        {StopAutoRunning, &T::StopAutoRunning},
        {MoveToDogout, &T::MoveToDogout},
        {RecordToMainSafeBase, &T::RecordToMainSafeBase},
        {GroundRuleDouble, &T::GroundRuleDouble},
        {ChangeRunner, &T::ChangeRunner},
        {ChangeRunners, &T::ChangeRunners},
        {ChangeStretch, &T::ChangeStretch},
        {CheckAIToChangeRunner, &T::CheckAIToChangeRunner},
        {CancelStealBase, &T::CancelStealBase},
        {CancelStealRecoard, &T::CancelStealRecoard},
        {StartCheckSteal, &T::StartCheckSteal},
        {EndCheckSteal, &T::EndCheckSteal},
        {CheckStealAI, &T::CheckStealAI},
        {StealPlay, &T::StealPlay},
        {Advance2OutFull, &T::Advance2OutFull},
        {HomerunAction1, &T::HomerunAction1},
        {HomerunAction2, &T::HomerunAction2},
        {HomerunAction3, &T::HomerunAction3},
        {HomerunAction4, &T::HomerunAction4},
        {ClearRunner, &T::ClearRunner},
        {ClearFlowAction, &T::ClearFlowAction},
        {ToggleOn, &T::ToggleOn},
        {ToggleOff, &T::ToggleOff},
        {EnableHUD, &T::EnableHUD},
        {DisableHUD, &T::DisableHUD},
        {EndPlaying, &T::EndPlaying},
        {DeadBall, &T::DeadBall},
    };
    static_assert(ListsAllUpTo(Rows, DeadBall));
    return RunOf(this, Rows, commandID, args);
}

// ---- who runs

void KXActorCtrl_Runner::RegiditRunner(KXActionHitter* runner, eBASE safeBase) {
    if (!runner) return;
    runner->InitRunnerActionInfo();
    Single::ActorCtrl()->RegeditEventFunc(runner);
    runner->AddRunner(safeBase);
    if (const KXActor* pitcher = Single::Engine()->GetActorToPitcher())
        runner->Actor->RecordToHitter.eWhoHitsPitcher = pitcher->m_pInfo->PlayerSeq;
}
void KXActorCtrl_Runner::RegiditRunner(eEnterOrder runnerID, eBASE safeBase) {
    RegiditRunner(Single::Engine()->GetActionToAttacker(runnerID), safeBase);
}

// ---- the batter becomes a runner

void KXActorCtrl_Runner::RegeditRunnerToHitter(const KXActorCtrlArgs&) {
    KXActionHitter* batter = Batter();
    if (!batter) return;
    batter->SetHitBalancePoint();
    RegiditRunner(batter, BASE_HOME);
}
void KXActorCtrl_Runner::HitsToRunning(const KXActorCtrlArgs&) {
    KXActionHitter* batter = Batter();
    if (!batter) return;
    batter->ToggleActor(eActorType::Runner, true);
    SetSelfAction(batter);
    batter->SetAnimRunToAdvance(BASE_1);
}
void KXActorCtrl_Runner::HomeRunToSlowRunning(const KXActorCtrlArgs&) {
    KXActionHitter* batter = Batter();
    if (!batter) return;
    batter->ToggleActor(eActorType::Runner, true);
    SetSelfAction(batter);
    batter->SetAnimRunToHomerun(BASE_1);
}
void KXActorCtrl_Runner::FoulToHitterRunning(const KXActorCtrlArgs&) {
    KXActionHitter* batter = Batter();
    if (!batter) return;
    batter->Model()->ToggleToParts(ePlayerMesh::Bat, false);
    batter->SetAnimToRunOfFoul();
}
void KXActorCtrl_Runner::FoulToRunnerRunning(const KXActorCtrlArgs&) {
    EachRunner([](KXActionHitter* p) { p->SetAnimToRunOfFoul(); });
}
void KXActorCtrl_Runner::PushingToHitter(const KXActorCtrlArgs&) {
    KXActionHitter* batter = Batter();
    if (!batter) return;
    batter->ToggleActor(eActorType::Runner, true);
    if (Single::Judge()->m_bIsSteal) {
        batter->SetAnimRunToSafeAdvanceOfSlow(BASE_1, BASE_NONE);
    } else {
        batter->SetAnimRunToSafeAdvanceOfWalk(BASE_1, BASE_NONE);
    }
}

// ---- before the pitch

void KXActorCtrl_Runner::LeadStep(const KXActorCtrlArgs&) {
    EachRunner([](KXActionHitter* p) {
        if (IsLeading(p)) return;
        p->SetPosToSafeBase();
        p->SetLeadLen(false);
        p->IsOnePlayer() ? p->SetAnimToLeadStep() : p->SetAnimToIdleLeadStep();
    });
}
void KXActorCtrl_Runner::CombackBaseToWalk(const KXActorCtrlArgs&) {
    EachRunner([](KXActionHitter* p) { p->SetAnimToCombackBaseOfWalk(p->m_eBaseOfMainSafe()); });
}
void KXActorCtrl_Runner::CombackBaseToNormal(const KXActorCtrlArgs&) {
    EachRunner([](KXActionHitter* p) {
        if (!p->IsStateToRunning() && !p->IsStateToStopping() && !p->IsStateToStop())
            p->SetAnimToCombackBaseOfNormal(p->m_eBaseOfMainSafe(), eRunnerTypeToStop::None);
    });
}
void KXActorCtrl_Runner::RecordToMainSafeBase(const KXActorCtrlArgs&) {
    EachRunner([](KXActionHitter* p) {
        Single::ActorCtrl()->RegeditEventFunc(p);
        p->SetMainSafeBase(p->m_eBaseOfSafe());
        Single::GameState()->SetSafeBase(p->m_eBaseOfSafe(), p->Info()->eOrderID);
        Single::GameState()->SetMainSafeBase(p->m_eBaseOfSafe(), p->Info()->eOrderID);
    });
}

// ---- put where they belong

void KXActorCtrl_Runner::SkipToDestBase(const KXActorCtrlArgs&) {
    EachRunner([](KXActionHitter* p) {
        if (!IsLeading(p)) StandOn(p, p->m_eBaseOfDest());
    });
}
void KXActorCtrl_Runner::SkipToSafeBaseLead(const KXActorCtrlArgs&) {
    EachRunner([](KXActionHitter* p) {
        p->SetPosToLead();
        p->SetAnimToLeadIdle();
    });
}
void KXActorCtrl_Runner::SkipToSafeBase(const KXActorCtrlArgs&) {
    EachRunner([](KXActionHitter* p) {
        if (!IsLeading(p)) StandOn(p, BaseDueTo(p));
    });
}
void KXActorCtrl_Runner::SkipToMainSafeBase(const KXActorCtrlArgs&) {
    EachRunner([](KXActionHitter* p) {
        if (!p->IsStateToLead()) StandOn(p, p->m_eBaseOfMainSafe());
    });
}
void KXActorCtrl_Runner::SkipToHomerun(const KXActorCtrlArgs&) {
    EachRunner([](KXActionHitter* p) {
        p->SetPosToBase(BASE_HOME);
        p->SendEventToSafe(BASE_HOME);
    });
}
void KXActorCtrl_Runner::SimulAllSkipToHomerun(const KXActorCtrlArgs& args) {
    if (KXActionHitter* batter = Batter()) batter->SetSafeBase(BASE_3);
    SkipToHomerun(args);
}
void KXActorCtrl_Runner::GroundRuleDouble(const KXActorCtrlArgs&) {
    const auto places = PlacesOfRunners(2);
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    const bool thrown = ball && ball->IsState(eBallState::Throw);  // on this client it may not have landed yet
    Single::GameState()->InitToRunnerInfo();
    for (auto [p, base] : places) {
        p->DelAIChecker(eRunnerTypeToAI::All);
        p->SetPosToBase(base);
        p->SetAnimToStandIdle();
        p->SetSafeBase(p->m_eBaseOfMainSafe());
        if (p == Batter() && !thrown) p->SetHitterSafeBase(base);  // what a throw gives him is no hit
        p->AddRunnerToGroundRuleDouble(base);
    }
}

void KXActorCtrl_Runner::DeadBall(const KXActorCtrlArgs&) {
    for (auto [p, base] : PlacesOfRunners(0)) StandOn(p, base);
}

// ---- pushed on by a walk

namespace {
// Judged by the bases held before the pitch: whoever steals may already stand on his next one.
bool IsForced(const KXActionHitter* p) {
    eBASE previousBase = KXHardKXT::GetPreviousBase(p->m_eBaseOfMainSafe());
    while (previousBase != BASE_HOME && Single::GameState()->IsMainSafeRunner(previousBase))
        previousBase = KXHardKXT::GetPreviousBase(previousBase);
    return previousBase == BASE_HOME;
}
}  // namespace
void KXActorCtrl_Runner::PushingToCancelSteal(const KXActorCtrlArgs& args) {
    CancelStealRecoard(args);
    EachRunner([](KXActionHitter* p) {
        const eBASE mainBase = p->m_eBaseOfMainSafe();
        if (mainBase == BASE_HOME) return;
        if (mainBase == BASE_NONE) return KXUtil::LogError("코드체크 필요!! 주자인데 MainSafeBase가 없단다!!");
        if (IsForced(p)) {
            p->SetAnimRunToSafeAdvanceOfSlowWalk(KXHardKXT::GetNextBase(mainBase), BASE_NONE);
        } else {
            p->SetAnimToCombackBaseOfWalk(mainBase);
        }
    });
}
void KXActorCtrl_Runner::PushingToAcceptSteal(const KXActorCtrlArgs&) {
    EachRunner([](KXActionHitter* p) {
        const eBASE mainBase = p->m_eBaseOfMainSafe();
        if (mainBase <= BASE_HOME) return;
        const bool isRunning = p->IsFrontRun() && p->IsStateToRunningNormal();
        if (!IsForced(p)) {
            if (isRunning) {
                p->SetAnimRunToAdvance(p->m_eBaseOfDest());
            } else {
                p->SetAnimToCombackBaseOfWalk(mainBase);
            }
            return;
        }
        const int distance = KXHardKXT::GetBaseDist(p->m_eBaseOfSafe(), mainBase);
        if (distance > 1) return;
        p->CancelStealBase();
        Single::GameState()->RemoveStealRunner(p->Info()->eOrderID);
        const eBASE nextBase = KXHardKXT::GetNextBase(mainBase);
        if (distance == 1) {
            if (isRunning) {
                p->SetAnimRunToAdvance(p->m_eBaseOfDest());
            } else {
                p->SetAnimToCombackBaseOfWalk(nextBase);
            }
        } else if (isRunning) {
            p->SetAnimRunToSafeAdvanceOfNormal(nextBase, BASE_NONE);
        } else {
            p->SetAnimRunToSafeAdvanceOfSlow(nextBase, BASE_NONE);
        }
    });
}

// ---- plays

void KXActorCtrl_Runner::ErrorPlay(const KXActorCtrlArgs&) {
    EachRunner([this](KXActionHitter* p) {
        p->SetAnimRunToError();
        SetSelfAction(p);
    });
}
void KXActorCtrl_Runner::CheckPlay(const KXActorCtrlArgs&) {
    const KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
    EachRunner([=](KXActionHitter* p) {
        if (p->IsStateToRunning()) return;
        if (p->IsStealBase()) {
            Single::Judge()->m_bIsSteal = true;  // before he leaves his base
            p->SetAnimRunToAdvance(p->m_eBaseOfSteal());
            Single::Camera()->SetCamera(eCameraStep::CheckPlay);
        } else {
            const bool checked = pitcher && pitcher->m_eCheckBase == p->m_eBaseOfMainSafe();
            p->SetAnimToCombackBaseOfNormal(p->m_eBaseOfMainSafe(),
                                            checked ? eRunnerTypeToStop::None : eRunnerTypeToStop::Slow);
        }
    });
}
void KXActorCtrl_Runner::StartAutoRunning(const KXActorCtrlArgs&) {
    EachRunner([this, batter = Batter()](KXActionHitter* p) {
        if (p != batter) SetSelfAction(p);
    });
}
void KXActorCtrl_Runner::StopAutoRunning(const KXActorCtrlArgs&) {
    EachRunner([](KXActionHitter* p) {
        p->Info()->iBuffSpeed = 0;
        p->DelAIChecker(eRunnerTypeToAI::All);
    });
}
void KXActorCtrl_Runner::EndPlaying(const KXActorCtrlArgs&) {
    EachRunner([](KXActionHitter* p) { p->SetAnimToSlowStop(); });
}
void KXActorCtrl_Runner::Advance2OutFull(const KXActorCtrlArgs&) {
    if (!Single::GameState()->Is2OutFullCount()) return;
    EachRunner([](KXActionHitter* p) {
        if (p->IsFullCountRun()) p->SetAIChecker(eRunnerTypeToAI::Advance2Out);
        p->CancelStealBase();
    });
}

// ---- steals

void KXActorCtrl_Runner::CancelStealBase(const KXActorCtrlArgs&) {
    if (!Single::InGameTutorial()->IsCtrlState(KXInGameTutorialKXT::StealLesson)) Single::Coach()->SetStealCancle();
}
void KXActorCtrl_Runner::CancelStealRecoard(const KXActorCtrlArgs&) {
    EachBatter([](KXActionHitter* p) { p->CancelStealBase(); });
    Single::Judge()->m_bIsSteal = false;
    Single::GameState()->ClearStealInfo();
}
void KXActorCtrl_Runner::StealPlay(const KXActorCtrlArgs&) {
    EachRunner([](KXActionHitter* p) {
        if (!p->IsStealBase()) return;
        Single::Judge()->m_bIsSteal = true;
        p->SetAnimRunToStealAdvance();
    });
}

// ---- substitutions

void KXActorCtrl_Runner::ChangeRunner(const KXActorCtrlArgs&) {
    KXActor* newcomer = Single::GameState()->GetActorToChangeRunner();
    if (!newcomer) return KXUtil::LogError("코드체크필수!! ChangeRunner명령이 왔는데 등록된 교체선수가 없습니다.!!");
    const eBASE base = Single::GameState()->GetBaseToChangeRunner();
    if (base == BASE_NONE)
        return KXUtil::LogError("코드체크필수!! ChangeRunner명령이 왔는데 베이스 지정이 되어있지 않습니다.!!");
    KXTeam* team = Single::Engine()->GetTeamToAttack();
    KXActionHitter* runner = team->ChangeRunner(base, newcomer) ? newcomer->GetAction<KXActionHitter>() : nullptr;
    if (!runner) return;
    runner->ToggleActor(eActorType::Runner, true);
    runner->SetPosToDirect(team->GetPosToDougOut());
    runner->SetAnimRunToDougoutBase(base);
}
void KXActorCtrl_Runner::ChangeRunners(const KXActorCtrlArgs&) {
    for (const auto& [orderID, incoming] : std::exchange(Single::GameState()->m_dicChangeAttackerPlayer, {})) {
        if (!incoming) return LogError("코드체크필수!! ChangeRunner명령이 왔는데 등록된 교체선수가 없습니다.!!");
        const eBASE base = Single::GameState()->GetBaseToMainSafePlayer(orderID);
        KXTeam* team = Single::Engine()->GetTeamToAttack();
        const KXActor* outgoing = team->GetActorToOrderID(orderID);
        if (base == BASE_NONE || !team->ChangeRunner(incoming.Get(), orderID)) continue;
        RegiditRunner(orderID, base);
        incoming->RecordToHitter = outgoing->RecordToHitter;  // his run is charged as the other's would have been
    }
}
void KXActorCtrl_Runner::ChangeStretch(const KXActorCtrlArgs&) {
    EachRunner([](KXActionHitter* p) { p->ChangeToState(eStateToRunner::Change_Stretch, 0); });
}

// ---- home runs

void KXActorCtrl_Runner::RecordToHomerun(const KXActorCtrlArgs&) {
    if (KXActor* batter = Single::Engine()->GetActorToNowHitter(false)) Single::Judge()->SetHomeRun(batter);
}
void KXActorCtrl_Runner::HomerunToRunning(const KXActorCtrlArgs&) {
    EachRunner([](KXActionHitter* p) {
        if (p->m_eBaseOfSafe() != BASE_NONE) p->SetAnimRunToSafeAdvanceOfSlow(BASE_HOME, BASE_NONE);
    });
    KXActionHitter* batter = Batter();
    if (!batter) return;
    RegiditRunner(batter, BASE_HOME);
    batter->ToggleActor(eActorType::Runner, true);
    batter->SetAnimRunToSafeAdvanceOfSlow(BASE_HOME, BASE_NONE);
}
void KXActorCtrl_Runner::HomerunAction1(const KXActorCtrlArgs&) {
    const KXActionHitter* batter = Batter();  // while a high ball flies he may have come past first
    if (!batter) return KXUtil::LogError("코드체크필요!! 큰문제임!! 홈런연출 1번인데 타자주자가 없다!!");
    EachRunner([=](KXActionHitter* p) {
        if (p == batter) return;
        p->SetAnimToStandIdle();
        p->DelAIChecker(eRunnerTypeToAI::All);
        p->ToggleActor(eActorType::None, false);
    });
}
namespace {
void TrotFrom(KXActionHitter* p, eBASE base, float part, eBASE goal) {
    p->SetSafeBase(base);
    p->m_eBaseOfMainSafe(base);
    p->SetPosToDirect(KXActionHitter::GetPosToNextBaseRatio(base, eDirectionToDepth::Front, part));
    p->SetAnimRunToHomerun(goal);
}
}  // namespace
void KXActorCtrl_Runner::HomerunAction2(const KXActorCtrlArgs&) {
    if (KXActionHitter* batter = Batter()) TrotFrom(batter, BASE_HOME, 0.9f, BASE_3);
}
void KXActorCtrl_Runner::HomerunAction3(const KXActorCtrlArgs&) {
    const KXActionHitter* batter = Batter();
    if (!batter) return KXUtil::LogError("코드체크필요!! 큰문제임!! 홈런연출 1번인데 타자가 없다!!");
    EachRunner([=](KXActionHitter* p) {
        if (p == batter) return;
        Single::Judge()->SetHomeIn(p->Info()->eOrderID);
        p->ToggleActor(eActorType::None, false);
    });
}
void KXActorCtrl_Runner::HomerunAction4(const KXActorCtrlArgs&) {
    KXActionHitter* batter = Batter();
    if (!batter) return KXUtil::LogError("코드체크필요!! 큰문제임!! 홈런연출 1번인데 타자가 없다!!");
    if (!batter->Info()->IsHomerunCelemony()) return TrotFrom(batter, BASE_3, 0.8f, BASE_HOME);
    batter->SetSafeBase(BASE_3);
    batter->m_eBaseOfMainSafe(BASE_3);
    batter->SetPosToDirect(KXActionHitter::GetPosToNextBaseRatio(BASE_3, eDirectionToDepth::Front, 0.995f) +
                           Vec3{0, 0, 0.4f});
    batter->Actor->SetRotation(Quat{}, false);
    batter->SetAnimTauntToHomerun();
}

// ---- what is seen

void KXActorCtrl_Runner::ClearRunner(const KXActorCtrlArgs&) {
    EachBatter([](KXActionHitter* p) {
        if (Single::GameState()->IsRunner(p->Info()->eOrderID)) {
            p->ToggleActor(eActorType::Runner, true);
            p->SetPosToSafeBase();
            p->ResetCheckBallState();
        } else {
            p->ToggleActor(eActorType::None, false);
        }
    });
}
void KXActorCtrl_Runner::ClearFlowAction(const KXActorCtrlArgs&) {
    if (KXActionHitter* batter = Batter()) batter->RemoveFlowAction();
    EachRunner([](KXActionHitter* p) { p->RemoveFlowAction(); });
}
void KXActorCtrl_Runner::MoveToDogout(const KXActorCtrlArgs&) {
    EachRunner([](KXActionHitter* p) { p->SetAnimToOut(); });
}
void KXActorCtrl_Runner::ToggleOn(const KXActorCtrlArgs&) {
    EachRunner([](KXActionHitter* p) { p->ToggleActor(p->Actor->m_eActorType, true); });
}
void KXActorCtrl_Runner::ToggleOff(const KXActorCtrlArgs&) {
    EachRunner([](KXActionHitter* p) { p->ToggleActor(p->Actor->m_eActorType, false); });
}
void KXActorCtrl_Runner::EnableHUD(const KXActorCtrlArgs&) {
    EachRunner([](KXActionHitter* p) { p->Actor->SetHUD(true); });
}
void KXActorCtrl_Runner::DisableHUD(const KXActorCtrlArgs&) {
    EachBatter([](KXActionHitter* p) { p->Actor->SetHUD(false); });
}
