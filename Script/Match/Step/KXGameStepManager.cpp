#include "Script/Match/Step/KXGameStepManager.h"

#include "Script/Framework/EventManager.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Step/StepTables.h"

using enum eGameStep;

void KXSkip::Tap() {
    if (Single::Engine()->IsPause) return;
    auto listEvent = std::exchange(m_listEvent, {});
    for (const Callback<>& pHandler : listEvent) pHandler();
}

KXGameStepManager* Single::GameStep() {
    const KXGameEngineKXT* pEngine = KXGameEngineKXT::Living();
    return pEngine ? pEngine->GameStep() : nullptr;
}

KXGameStepManager::KXGameStepManager() = default;
KXGameStepManager::~KXGameStepManager() = default;

void KXGameStepManager::Initialize(eGameStepType eType) {
    CreateGameStep(eType);
    if (m_eOrderedFamily != eStepFamily::OfMode) CreateGameStep(m_eOrderedFamily);
    m_iCallCnt = 0;
    m_eBeforeStep = m_eCurrentStep = m_eMoveTo = m_ePvPComplateStep = None;
    m_bIsPause = false;
    m_bPvPContinue = true;
}

eGameStepType KXGameStepManager::GetStepTypeToGameMode(PacketData::eGameMode eGameMode) {
    using enum eGameStepType;
    const bool bOpponentGone = KXPvPMgr::Instance()->m_bOtherDelay;
    const bool bPlaysOnAlone = bOpponentGone && !Single::GameInfo()->FriendlyMode;
    switch (eGameMode) {
    case PacketData::eGameMode::Tutorial: return Tutorial;
    case PacketData::eGameMode::ExerciseMode: return ExerciseMode;
    case PacketData::eGameMode::PvP:
    case PacketData::eGameMode::ClubLeague: return bPlaysOnAlone ? SinglePvP : PvP;
    case PacketData::eGameMode::Friendly:
    case PacketData::eGameMode::ClubFriendly:
    case PacketData::eGameMode::FriendlyWithMyDeck:
    case PacketData::eGameMode::ClubFriendlyWithMyDeck: return PvP;
    case PacketData::eGameMode::FullCount: return bOpponentGone ? EventMode_FullCount_Single : EventMode_FullCount;
    case PacketData::eGameMode::VexorLeague: return bPlaysOnAlone ? PvPBetting_Single : PvPBetting;
    case PacketData::eGameMode::HitSimul_AI: return HitSimul;
    default: return Play;
    }
}

void KXGameStepManager::CreateGameStep(eGameStepType eType) { CreateGameStep(eType, GetStepTable(eType)); }
void KXGameStepManager::CreateGameStep(eStepFamily eFamily) {
    CreateGameStep(m_eStepType, GetStepTable(m_eStepType, eFamily));
    m_eFamily = eFamily;
}
void KXGameStepManager::CreateGameStep(eGameStepType eType, const StepTable& table) {
    constexpr size_t Size = static_cast<size_t>(TimeOutWait) + 1;
    // When the computer takes the opponent's place, the steps that both tables have go on with what they are doing.
    const bool bKeeps = IsPvPStep() && m_eCurrentStep != None && !m_dicStep.empty();
    Table before = std::exchange(m_dicStep, Table(Size));
    const auto listMakerBefore = std::exchange(m_listMaker, decltype(m_listMaker)(Size));
    m_eStepType = eType;
    m_eFamily = eStepFamily::OfMode;
    for (const StepEntry& entry : table.Rows) {
        const auto index = static_cast<size_t>(entry.eStep);
        m_dicStep[index] = bKeeps && listMakerBefore[index] == entry.make ? std::move(before[index]) : entry.make();
        m_listMaker[index] = entry.make;
    }
    if (!before.empty()) m_listRetired.push_back(std::move(before));
}
KXBaseGameStep* KXGameStepManager::Find(eGameStep eStep) const {
    auto index = static_cast<size_t>(eStep);
    return index < m_dicStep.size() ? m_dicStep[index].get() : nullptr;
}

void KXGameStepManager::StartGameStep(PacketData::eGameMode eGameMode) {
    if (eGameMode != PacketData::eGameMode::None) MoveTo(InitUI);
}

// ---- changes

void KXGameStepManager::FrameMove() {
    if (m_bIsPause) return;
    if (m_eMoveTo != None) ChangeStep(std::exchange(m_eMoveTo, None));
    if (KXBaseGameStep* pStep = Find(m_eCurrentStep)) pStep->FrameMove(++m_iCallCnt);
}

void KXGameStepManager::MoveTo(eGameStep eStep) {
    KXBaseGameStep* pStep = Find(eStep);
    if (!pStep) return;
    KXUtil::Log("스텝이동(현재:{0}, 다음:{1})", m_eCurrentStep, eStep);
    if (KXBaseGameStep* pDropped = Find(m_eMoveTo); pDropped && pDropped != pStep) pDropped->CancelReady();
    m_eMoveTo = eStep;
    pStep->m_eStep = eStep;
    pStep->ReadyStep();
}

void KXGameStepManager::ChangeStep(eGameStep eStep) {
    KXBaseGameStep* pNext = Find(eStep);
    if (!pNext) {
        KXUtil::LogWarning("eNextStep failed : {0}", eStep);
        return;
    }
    KXBaseGameStep* pLeft = Find(m_eCurrentStep);
    if (m_eCurrentStep != TimeOutWait) m_eBeforeStep = m_eCurrentStep;
    m_eCurrentStep = eStep;
    m_iCallCnt = 0;
    // A hook may itself change the step: what is left of this change is then out of date.
    const int iVisit = ++m_iVisit;
    if (pLeft) pLeft->FinalStep();
    if (iVisit != m_iVisit) return;
    if (IsRealPvPStep()) KXPvPMgr::Instance()->SendCurrentStep(eStep);  // before anything that the step sends
    pNext->InitialStep();
    if (iVisit != m_iVisit) return;
    OnChangeStepEvent event;
    event.BeforeStep = m_eBeforeStep;
    event.NextStep = eStep;
    EventManager::Instance().TriggerEvent(event);
    if (const auto* pListeners = m_dicEventToEnterStep.Find(eStep)) {
        for (const Callback<>& pAction : std::vector(*pListeners)) pAction();
    }
}

void KXGameStepManager::ChangeStepToDirect(eGameStep eStep) {
    if (!Find(eStep)) {
        KXUtil::LogWarning("[{0}] eNextStep failed : {1}", m_eStepType, eStep);
        return;
    }
    MoveTo(eStep);
    m_eMoveTo = None;  // before the change: what the entered step asks for must stand
    ChangeStep(eStep);
}

void KXGameStepManager::CheckChangeMode(bool bPvPContinue) {
    m_bPvPContinue = bPvPContinue;
    eGameStepType eType = GetStepTypeToGameMode(Single::GameInfo()->m_eGameMode);
    if (eType == m_eStepType) return;
    CreateGameStep(eType);
    Single::Engine()->SetCtrlModes();
    CreateActorCtrl();
}
void KXGameStepManager::CreateActorCtrl() const {
    const bool bAttack = Single::GameState()->m_bIsUserAttacker;
    if (IsSimulationStep()) {
        Single::ActorCtrl()->CreateSimulMode();
    } else if (m_eOrderedFamily == eStepFamily::OnePlayer) {
        Single::ActorCtrl()->CreateOnePlayerPlayMode(bAttack);
    } else if (IsRealPvPStep()) {
        Single::ActorCtrl()->CreatePvPPlayMode(bAttack);
    } else if (IsSinglePvPStep()) {
        Single::ActorCtrl()->CreateSinglePvPPlayMode(bAttack);
    } else if (IsStepType(eGameStepType::HitSimul)) {
        Single::ActorCtrl()->CreateAIMode();
    } else {
        Single::ActorCtrl()->CreatePlayMode(bAttack);
    }
}

void KXGameStepManager::SafeStepToChange() {
    if (IsCurrentStep({EnterReady,        InPlayReady,    SelectBallType, SelectBallSpeed, StartPitch,
                       Pitching,          CatcherCatch,   DecisionStrike, DecisionBall,    FourBallPlay,
                       IntentionFourBall, ThrowPitchBall, StealPlay,      CheckPlay,       ErrorPlay,
                       FoulPlay,          ChangePitcher,  ChangeHitter,   ChangeRunner,    InPlayEnd})) {
        MoveTo(IsPlayStep() ? InPlayReady : Simulation);
    } else if (IsCurrentStep({StrikeOut, DeadBallPlay, HitsPlay, HomeRunNormal, HomeRunNodoubt1, HomeRunNodoubt2,
                              HomeRunNodoubt3, HomeRunAction, GroundRuleDoublePlay})) {
        MoveTo(EnterHitter);
    } else if (IsCurrentStep(StrikeChange)) {
        MoveTo(EndInning);
    }
}

void KXGameStepManager::SetPause(bool bPause) {
    m_bIsPause = bPause;
    if (KXBaseGameStep* pStep = GetCurrentStepClass()) bPause ? pStep->Pause() : pStep->Resume();
}

void KXGameStepManager::AddEventToEnterStep(eGameStep eStep, Callback<> pAction) {
    auto& list = m_dicEventToEnterStep[eStep];
    if (std::find(list.begin(), list.end(), pAction) == list.end()) list.push_back(std::move(pAction));
}
void KXGameStepManager::DelEventToEnterStep(eGameStep eStep, const Callback<>& pAction) {
    if (auto* pList = m_dicEventToEnterStep.Find(eStep)) std::erase(*pList, pAction);
}

// ---- questions

bool KXGameStepManager::IsRealPvPStep() const {
    return IsStepType(eGameStepType::PvP) || IsStepType(eGameStepType::EventMode_FullCount) ||
           IsStepType(eGameStepType::PvPBetting);
}
bool KXGameStepManager::IsSinglePvPStep() const {
    return IsStepType(eGameStepType::SinglePvP) || IsStepType(eGameStepType::EventMode_FullCount_Single) ||
           IsStepType(eGameStepType::PvPBetting_Single);
}
bool KXGameStepManager::IsSimulationStep() {
    const KXGameStepManager* pStep = Single::GameStep();
    return pStep && (pStep->m_eFamily == eStepFamily::Simulation || pStep->m_eFamily == eStepFamily::Highlight);
}
bool KXGameStepManager::IsSkipSimulation() {
    return IsSimulationStep() && Single::GameInfo()->m_eSimulMode == eSimulationMode::AllSkip;
}
bool KXGameStepManager::IsPitchingStepNow() const { return IsCurrentStep(GameSteps::Pitch); }
bool KXGameStepManager::IsHomerunStep(bool bNow) const {
    return IsCurrentStep(GameSteps::HomeRun) || (!bNow && GameSteps::HomeRun.Has(m_eBeforeStep));
}
bool KXGameStepManager::IsPassSyncStep() const {
    return IsPitchingStepNow() || IsCurrentStep({ChangeTurns, EnterPitcher, EnterHitter, InPlayReady});
}
bool KXGameStepManager::IsPvPPassEndPitching() const {
    return (IsStepType(eGameStepType::PvP) || IsStepType(eGameStepType::EventMode_FullCount)) &&
           !IsCurrentStep({IntentionFourBall, ErrorPlay});
}
bool KXGameStepManager::IsSuperLeaguePointVisible() const {
    return IsPlayStep() && IsCurrentStep(GameSteps::AtBat | StepSet{StrikeOut, StrikeChange});
}
bool KXGameStepManager::isSoundToCheerFadeOut() const {
    return IsHomerunStep(true) || IsCurrentStep({StrikeOut, DeadBallPlay, HitsPlay, GroundRuleDoublePlay});
}
bool KXGameStepManager::IsDirectInPlayReady(eGameStepType eBeforeStepType) {
    using enum eGameStepType;
    const bool bDirect = std::exchange(m_bDirectInPlayReady, false);
    return bDirect && (IsSinglePvPStep() || eBeforeStepType == SinglePvP ||
                       eBeforeStepType == EventMode_FullCount_Single || eBeforeStepType == PvPBetting_Single);
}
