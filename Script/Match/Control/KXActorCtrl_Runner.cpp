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
template<class F> void EachRunner(F pAction) { KXUtil::ForEachToRunner(pAction); }
template<class F> void EachBatter(F pAction) {
    for (const auto& [eOrder, eEnter] : Single::Engine()->GetTeamToAttack()->m_dicOrderToHitter)
        if (KXActionHitter* pHitter = Single::Engine()->GetActionToAttacker(eEnter)) pAction(pHitter);
}
bool IsLeading(const KXActionHitter* p) { return p->IsStateToLeadStep() || p->IsStateToLeadIdle(); }
void StandOn(KXActionHitter* p, eBASE eBase) {
    p->SetAnimToStandIdle();
    p->SetPosToBase(eBase);
    p->SendEventToSafe(eBase);
}
// The base that is his when the play ends. Who is pushed on may have been sent further: that base he has to reach.
eBASE BaseDueTo(const KXActionHitter* p) { return p->IsSafeAdvance() ? p->m_eBaseOfSafeAdvance() : p->m_eBaseOfSafe(); }
// Where the runners stand once the ball is dead, first who is furthest ahead. Nobody goes back from the base that he
// has reached. A throw into the seats finds some between bases: who has none gets the next, and who is ahead makes
// room.
std::vector<std::pair<KXActionHitter*, eBASE>> PlacesOfRunners(int iGiven) {
    constexpr int Home = 4;
    const auto BasesOf = [](eBASE eBase) { return KXHardKXT::GetBaseDist(eBase, BASE_HOME); };
    std::multimap<std::pair<int, int>, KXActionHitter*>
        dicRunner;  // by the bases held before the play and reached in it
    EachRunner([&](KXActionHitter* p) {
        const bool bGoesHome = p->IsSafeAdvance() && BaseDueTo(p) == BASE_HOME;
        const int iReached = bGoesHome ? Home : BasesOf(BaseDueTo(p));
        dicRunner.emplace(std::pair(BasesOf(p->m_eBaseOfMainSafe()), iReached), p);
    });
    std::vector<std::pair<KXActionHitter*, eBASE>> listPlace;
    int iBehind = 0;
    for (auto [key, p] : dicRunner) {
        const auto [iBefore, iReached] = key;
        iBehind = std::max({iGiven > 0 ? iBefore + iGiven : 0, iReached, iBehind + 1});
        listPlace.emplace_back(p, KXHardKXT::GetNextBase(BASE_HOME, iBehind));
    }
    std::ranges::reverse(listPlace);
    return listPlace;
}
}  // namespace

bool KXActorCtrl_Runner::Run(int iCommandID, const KXActorCtrlArgs& CtrlArgs) {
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
    return RunOf(this, Rows, iCommandID, CtrlArgs);
}

// ---- who runs

void KXActorCtrl_Runner::RegiditRunner(KXActionHitter* pRunner, eBASE eSafeBase) {
    if (!pRunner) return;
    pRunner->InitRunnerActionInfo();
    Single::ActorCtrl()->RegeditEventFunc(pRunner);
    pRunner->AddRunner(eSafeBase);
    if (const KXActor* pPitcher = Single::Engine()->GetActorToPitcher())
        pRunner->Actor->RecordToHitter.eWhoHitsPitcher = pPitcher->m_pInfo->PlayerSeq;
}
void KXActorCtrl_Runner::RegiditRunner(eEnterOrder eRunner, eBASE eSafeBase) {
    RegiditRunner(Single::Engine()->GetActionToAttacker(eRunner), eSafeBase);
}

// ---- the batter becomes a runner

void KXActorCtrl_Runner::RegeditRunnerToHitter(const KXActorCtrlArgs&) {
    KXActionHitter* pBatter = Batter();
    if (!pBatter) return;
    pBatter->SetHitBalancePoint();
    RegiditRunner(pBatter, BASE_HOME);
}
void KXActorCtrl_Runner::HitsToRunning(const KXActorCtrlArgs&) {
    KXActionHitter* pBatter = Batter();
    if (!pBatter) return;
    pBatter->ToggleActor(eActorType::Runner, true);
    SetSelfAction(pBatter);
    pBatter->SetAnimRunToAdvance(BASE_1);
}
void KXActorCtrl_Runner::HomeRunToSlowRunning(const KXActorCtrlArgs&) {
    KXActionHitter* pBatter = Batter();
    if (!pBatter) return;
    pBatter->ToggleActor(eActorType::Runner, true);
    SetSelfAction(pBatter);
    pBatter->SetAnimRunToHomerun(BASE_1);
}
void KXActorCtrl_Runner::FoulToHitterRunning(const KXActorCtrlArgs&) {
    KXActionHitter* pBatter = Batter();
    if (!pBatter) return;
    pBatter->Model()->ToggleToParts(ePlayerMesh::Bat, false);
    pBatter->SetAnimToRunOfFoul();
}
void KXActorCtrl_Runner::FoulToRunnerRunning(const KXActorCtrlArgs&) {
    EachRunner([](KXActionHitter* p) { p->SetAnimToRunOfFoul(); });
}
void KXActorCtrl_Runner::PushingToHitter(const KXActorCtrlArgs&) {
    KXActionHitter* pBatter = Batter();
    if (!pBatter) return;
    pBatter->ToggleActor(eActorType::Runner, true);
    if (Single::Judge()->m_bIsSteal) {
        pBatter->SetAnimRunToSafeAdvanceOfSlow(BASE_1, BASE_NONE);
    } else {
        pBatter->SetAnimRunToSafeAdvanceOfWalk(BASE_1, BASE_NONE);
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
void KXActorCtrl_Runner::SimulAllSkipToHomerun(const KXActorCtrlArgs& CtrlArgs) {
    if (KXActionHitter* pBatter = Batter()) pBatter->SetSafeBase(BASE_3);
    SkipToHomerun(CtrlArgs);
}
void KXActorCtrl_Runner::GroundRuleDouble(const KXActorCtrlArgs&) {
    const auto listPlace = PlacesOfRunners(2);
    const KXBall* pBall = Single::Engine()->GetCurrentBall();
    const bool bThrown = pBall && pBall->IsState(eBallState::Throw);  // on this client it may not have landed yet
    Single::GameState()->InitToRunnerInfo();
    for (auto [p, eBase] : listPlace) {
        p->DelAIChecker(eRunnerTypeToAI::All);
        p->SetPosToBase(eBase);
        p->SetAnimToStandIdle();
        p->SetSafeBase(p->m_eBaseOfMainSafe());
        if (p == Batter() && !bThrown) p->SetHitterSafeBase(eBase);  // what a throw gives him is no hit
        p->AddRunnerToGroundRuleDouble(eBase);
    }
}

void KXActorCtrl_Runner::DeadBall(const KXActorCtrlArgs&) {
    for (auto [p, eBase] : PlacesOfRunners(0)) StandOn(p, eBase);
}

// ---- pushed on by a walk

namespace {
// Judged by the bases held before the pitch: whoever steals may already stand on his next one.
bool IsForced(const KXActionHitter* p) {
    eBASE eBehind = KXHardKXT::GetPreviousBase(p->m_eBaseOfMainSafe());
    while (eBehind != BASE_HOME && Single::GameState()->IsMainSafeRunner(eBehind))
        eBehind = KXHardKXT::GetPreviousBase(eBehind);
    return eBehind == BASE_HOME;
}
}  // namespace
void KXActorCtrl_Runner::PushingToCancelSteal(const KXActorCtrlArgs& CtrlArgs) {
    CancelStealRecoard(CtrlArgs);
    EachRunner([](KXActionHitter* p) {
        const eBASE eMain = p->m_eBaseOfMainSafe();
        if (eMain == BASE_HOME) return;
        if (eMain == BASE_NONE) return KXUtil::LogError("코드체크 필요!! 주자인데 MainSafeBase가 없단다!!");
        if (IsForced(p)) {
            p->SetAnimRunToSafeAdvanceOfSlowWalk(KXHardKXT::GetNextBase(eMain), BASE_NONE);
        } else {
            p->SetAnimToCombackBaseOfWalk(eMain);
        }
    });
}
void KXActorCtrl_Runner::PushingToAcceptSteal(const KXActorCtrlArgs&) {
    EachRunner([](KXActionHitter* p) {
        const eBASE eMain = p->m_eBaseOfMainSafe();
        if (eMain <= BASE_HOME) return;
        const bool bRuns = p->IsFrontRun() && p->IsStateToRunningNormal();
        if (!IsForced(p)) {
            if (bRuns) {
                p->SetAnimRunToAdvance(p->m_eBaseOfDest());
            } else {
                p->SetAnimToCombackBaseOfWalk(eMain);
            }
            return;
        }
        const int iDist = KXHardKXT::GetBaseDist(p->m_eBaseOfSafe(), eMain);
        if (iDist > 1) return;
        p->CancelStealBase();
        Single::GameState()->RemoveStealRunner(p->Info()->eOrderID);
        const eBASE eNext = KXHardKXT::GetNextBase(eMain);
        if (iDist == 1) {
            if (bRuns) {
                p->SetAnimRunToAdvance(p->m_eBaseOfDest());
            } else {
                p->SetAnimToCombackBaseOfWalk(eNext);
            }
        } else if (bRuns) {
            p->SetAnimRunToSafeAdvanceOfNormal(eNext, BASE_NONE);
        } else {
            p->SetAnimRunToSafeAdvanceOfSlow(eNext, BASE_NONE);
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
    const KXActionPitcher* pPitcher = Single::Engine()->GetActionToPitcher();
    EachRunner([=](KXActionHitter* p) {
        if (p->IsStateToRunning()) return;
        if (p->IsStealBase()) {
            Single::Judge()->m_bIsSteal = true;  // before he leaves his base
            p->SetAnimRunToAdvance(p->m_eBaseOfSteal());
            Single::Camera()->SetCamera(eCameraStep::CheckPlay);
        } else {
            const bool bChecked = pPitcher && pPitcher->m_eCheckBase == p->m_eBaseOfMainSafe();
            p->SetAnimToCombackBaseOfNormal(p->m_eBaseOfMainSafe(),
                                            bChecked ? eRunnerTypeToStop::None : eRunnerTypeToStop::Slow);
        }
    });
}
void KXActorCtrl_Runner::StartAutoRunning(const KXActorCtrlArgs&) {
    EachRunner([this, pBatter = Batter()](KXActionHitter* p) {
        if (p != pBatter) SetSelfAction(p);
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
    KXActor* pNew = Single::GameState()->GetActorToChangeRunner();
    if (!pNew) return KXUtil::LogError("코드체크필수!! ChangeRunner명령이 왔는데 등록된 교체선수가 없습니다.!!");
    const eBASE eBase = Single::GameState()->GetBaseToChangeRunner();
    if (eBase == BASE_NONE)
        return KXUtil::LogError("코드체크필수!! ChangeRunner명령이 왔는데 베이스 지정이 되어있지 않습니다.!!");
    KXTeam* pTeam = Single::Engine()->GetTeamToAttack();
    KXActionHitter* pRunner = pTeam->ChangeRunner(eBase, pNew) ? pNew->GetAction<KXActionHitter>() : nullptr;
    if (!pRunner) return;
    pRunner->ToggleActor(eActorType::Runner, true);
    pRunner->SetPosToDirect(pTeam->GetPosToDougOut());
    pRunner->SetAnimRunToDougoutBase(eBase);
}
void KXActorCtrl_Runner::ChangeRunners(const KXActorCtrlArgs&) {
    for (const auto& [order, comesIn] : std::exchange(Single::GameState()->m_dicChangeAttackerPlayer, {})) {
        if (!comesIn) return LogError("코드체크필수!! ChangeRunner명령이 왔는데 등록된 교체선수가 없습니다.!!");
        const eBASE base = Single::GameState()->GetBaseToMainSafePlayer(order);
        KXTeam* team = Single::Engine()->GetTeamToAttack();
        const KXActor* leaves = team->GetActorToOrderID(order);
        if (base == BASE_NONE || !team->ChangeRunner(comesIn.Get(), order)) continue;
        RegiditRunner(order, base);
        comesIn->RecordToHitter = leaves->RecordToHitter;  // his run is charged as the other's would have been
    }
}
void KXActorCtrl_Runner::ChangeStretch(const KXActorCtrlArgs&) {
    EachRunner([](KXActionHitter* p) { p->ChangeToState(eStateToRunner::Change_Stretch, 0); });
}

// ---- home runs

void KXActorCtrl_Runner::RecordToHomerun(const KXActorCtrlArgs&) {
    if (KXActor* pBatter = Single::Engine()->GetActorToNowHitter(false)) Single::Judge()->SetHomeRun(pBatter);
}
void KXActorCtrl_Runner::HomerunToRunning(const KXActorCtrlArgs&) {
    EachRunner([](KXActionHitter* p) {
        if (p->m_eBaseOfSafe() != BASE_NONE) p->SetAnimRunToSafeAdvanceOfSlow(BASE_HOME, BASE_NONE);
    });
    KXActionHitter* pBatter = Batter();
    if (!pBatter) return;
    RegiditRunner(pBatter, BASE_HOME);
    pBatter->ToggleActor(eActorType::Runner, true);
    pBatter->SetAnimRunToSafeAdvanceOfSlow(BASE_HOME, BASE_NONE);
}
void KXActorCtrl_Runner::HomerunAction1(const KXActorCtrlArgs&) {
    const KXActionHitter* pBatter = Batter();  // while a high ball flies he may have come past first
    if (!pBatter) return KXUtil::LogError("코드체크필요!! 큰문제임!! 홈런연출 1번인데 타자주자가 없다!!");
    EachRunner([=](KXActionHitter* p) {
        if (p == pBatter) return;
        p->SetAnimToStandIdle();
        p->DelAIChecker(eRunnerTypeToAI::All);
        p->ToggleActor(eActorType::None, false);
    });
}
namespace {
void TrotFrom(KXActionHitter* p, eBASE eBase, float fPart, eBASE eDest) {
    p->SetSafeBase(eBase);
    p->m_eBaseOfMainSafe(eBase);
    p->SetPosToDirect(KXActionHitter::GetPosToNextBaseRatio(eBase, eDirectionToDepth::Front, fPart));
    p->SetAnimRunToHomerun(eDest);
}
}  // namespace
void KXActorCtrl_Runner::HomerunAction2(const KXActorCtrlArgs&) {
    if (KXActionHitter* pBatter = Batter()) TrotFrom(pBatter, BASE_HOME, 0.9f, BASE_3);
}
void KXActorCtrl_Runner::HomerunAction3(const KXActorCtrlArgs&) {
    const KXActionHitter* pBatter = Batter();
    if (!pBatter) return KXUtil::LogError("코드체크필요!! 큰문제임!! 홈런연출 1번인데 타자가 없다!!");
    EachRunner([=](KXActionHitter* p) {
        if (p == pBatter) return;
        Single::Judge()->SetHomeIn(p->Info()->eOrderID);
        p->ToggleActor(eActorType::None, false);
    });
}
void KXActorCtrl_Runner::HomerunAction4(const KXActorCtrlArgs&) {
    KXActionHitter* pBatter = Batter();
    if (!pBatter) return KXUtil::LogError("코드체크필요!! 큰문제임!! 홈런연출 1번인데 타자가 없다!!");
    if (!pBatter->Info()->IsHomerunCelemony()) return TrotFrom(pBatter, BASE_3, 0.8f, BASE_HOME);
    pBatter->SetSafeBase(BASE_3);
    pBatter->m_eBaseOfMainSafe(BASE_3);
    pBatter->SetPosToDirect(KXActionHitter::GetPosToNextBaseRatio(BASE_3, eDirectionToDepth::Front, 0.995f) +
                            Vec3{0, 0, 0.4f});
    pBatter->Actor->SetRotation(Quat{}, false);
    pBatter->SetAnimTauntToHomerun();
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
    if (KXActionHitter* pBatter = Batter()) pBatter->RemoveFlowAction();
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
