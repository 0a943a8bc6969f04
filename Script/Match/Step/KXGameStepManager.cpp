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
    auto events = std::exchange(m_listEvent, {});
    for (const Callback<>& handler : events) handler();
}

KXGameStepManager* Single::GameStep() {
    const KXGameEngineKXT* engine = KXGameEngineKXT::Living();
    return engine ? engine->GameStep() : nullptr;
}

KXGameStepManager::KXGameStepManager() = default;
KXGameStepManager::~KXGameStepManager() = default;

void KXGameStepManager::Initialize(eGameStepType type) {
    CreateGameStep(type);
    if (m_eOrderedFamily != eStepFamily::OfMode) CreateGameStep(m_eOrderedFamily);
    m_iCallCnt = 0;
    m_eBeforeStep = m_eCurrentStep = m_eMoveTo = m_ePvPComplateStep = None;
    m_bIsPause = false;
    m_bPvPContinue = true;
}

eGameStepType KXGameStepManager::GetStepTypeToGameMode(PacketData::eGameMode gameMode) {
    using enum eGameStepType;
    const bool opponentGone = KXPvPMgr::Instance()->m_bOtherDelay;
    const bool playsOnAlone = opponentGone && !Single::GameInfo()->FriendlyMode;
    switch (gameMode) {
    case PacketData::eGameMode::Tutorial: return Tutorial;
    case PacketData::eGameMode::ExerciseMode: return ExerciseMode;
    case PacketData::eGameMode::PvP:
    case PacketData::eGameMode::ClubLeague: return playsOnAlone ? SinglePvP : PvP;
    case PacketData::eGameMode::Friendly:
    case PacketData::eGameMode::ClubFriendly:
    case PacketData::eGameMode::FriendlyWithMyDeck:
    case PacketData::eGameMode::ClubFriendlyWithMyDeck: return PvP;
    case PacketData::eGameMode::FullCount: return opponentGone ? EventMode_FullCount_Single : EventMode_FullCount;
    case PacketData::eGameMode::VexorLeague: return playsOnAlone ? PvPBetting_Single : PvPBetting;
    case PacketData::eGameMode::HitSimul_AI: return HitSimul;
    default: return Play;
    }
}

void KXGameStepManager::CreateGameStep(eGameStepType type) { CreateGameStep(type, GetStepTable(type)); }
void KXGameStepManager::CreateGameStep(eStepFamily family) {
    CreateGameStep(m_eStepType, GetStepTable(m_eStepType, family));
    m_eFamily = family;
}
void KXGameStepManager::CreateGameStep(eGameStepType type, const StepTable& table) {
    constexpr size_t Size = static_cast<size_t>(TimeOutWait) + 1;
    // When the computer takes the opponent's place, the steps that both tables have go on with what they are doing.
    const bool keeps = IsPvPStep() && m_eCurrentStep != None && !m_dicStep.empty();
    Table before = std::exchange(m_dicStep, Table(Size));
    const auto makersBefore = std::exchange(m_listMaker, decltype(m_listMaker)(Size));
    m_eStepType = type;
    m_eFamily = eStepFamily::OfMode;
    for (const StepEntry& entry : table.Rows) {
        const auto index = static_cast<size_t>(entry.eStep);
        m_dicStep[index] = keeps && makersBefore[index] == entry.make ? std::move(before[index]) : entry.make();
        m_listMaker[index] = entry.make;
    }
    if (!before.empty()) m_listRetired.push_back(std::move(before));
}
KXBaseGameStep* KXGameStepManager::Find(eGameStep step) const {
    auto index = static_cast<size_t>(step);
    return index < m_dicStep.size() ? m_dicStep[index].get() : nullptr;
}

void KXGameStepManager::StartGameStep(PacketData::eGameMode gameMode) {
    if (gameMode != PacketData::eGameMode::None) MoveTo(InitUI);
}

// ---- changes

void KXGameStepManager::FrameMove() {
    if (m_bIsPause) return;
    if (m_eMoveTo != None) ChangeStep(std::exchange(m_eMoveTo, None));
    if (KXBaseGameStep* step = Find(m_eCurrentStep)) step->FrameMove(++m_iCallCnt);
}

void KXGameStepManager::MoveTo(eGameStep kind) {
    KXBaseGameStep* step = Find(kind);
    if (!step) return;
    KXUtil::Log("스텝이동(현재:{0}, 다음:{1})", m_eCurrentStep, kind);
    if (KXBaseGameStep* dropped = Find(m_eMoveTo); dropped && dropped != step) dropped->CancelReady();
    m_eMoveTo = kind;
    step->m_eStep = kind;
    step->ReadyStep();
}

void KXGameStepManager::ChangeStep(eGameStep step) {
    KXBaseGameStep* next = Find(step);
    if (!next) {
        KXUtil::LogWarning("eNextStep failed : {0}", step);
        return;
    }
    KXBaseGameStep* leaving = Find(m_eCurrentStep);
    if (m_eCurrentStep != TimeOutWait) m_eBeforeStep = m_eCurrentStep;
    m_eCurrentStep = step;
    m_iCallCnt = 0;
    // A hook may itself change the step: what is left of this change is then out of date.
    const int visit = ++m_iVisit;
    if (leaving) leaving->FinalStep();
    if (visit != m_iVisit) return;
    if (IsRealPvPStep()) KXPvPMgr::Instance()->SendCurrentStep(step);  // before anything that the step sends
    next->InitialStep();
    if (visit != m_iVisit) return;
    OnChangeStepEvent event;
    event.BeforeStep = m_eBeforeStep;
    event.NextStep = step;
    EventManager::Instance().TriggerEvent(event);
    if (const auto* listeners = m_dicEventToEnterStep.Find(step)) {
        for (const Callback<>& action : std::vector(*listeners)) action();
    }
}

void KXGameStepManager::ChangeStepToDirect(eGameStep step) {
    if (!Find(step)) {
        KXUtil::LogWarning("[{0}] eNextStep failed : {1}", m_eStepType, step);
        return;
    }
    MoveTo(step);
    m_eMoveTo = None;  // before the change: what the entered step asks for must stand
    ChangeStep(step);
}

void KXGameStepManager::CheckChangeMode(bool continues) {
    m_bPvPContinue = continues;
    eGameStepType type = GetStepTypeToGameMode(Single::GameInfo()->m_eGameMode);
    if (type == m_eStepType) return;
    CreateGameStep(type);
    Single::Engine()->SetCtrlModes();
    CreateActorCtrl();
}
void KXGameStepManager::CreateActorCtrl() const {
    const bool isAttacking = Single::GameState()->m_bIsUserAttacker;
    if (IsSimulationStep()) {
        Single::ActorCtrl()->CreateSimulMode();
    } else if (m_eOrderedFamily == eStepFamily::OnePlayer) {
        Single::ActorCtrl()->CreateOnePlayerPlayMode(isAttacking);
    } else if (IsRealPvPStep()) {
        Single::ActorCtrl()->CreatePvPPlayMode(isAttacking);
    } else if (IsSinglePvPStep()) {
        Single::ActorCtrl()->CreateSinglePvPPlayMode(isAttacking);
    } else if (IsStepType(eGameStepType::HitSimul)) {
        Single::ActorCtrl()->CreateAIMode();
    } else {
        Single::ActorCtrl()->CreatePlayMode(isAttacking);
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

void KXGameStepManager::SetPause(bool pause) {
    m_bIsPause = pause;
    if (KXBaseGameStep* step = GetCurrentStepClass()) pause ? step->Pause() : step->Resume();
}

void KXGameStepManager::AddEventToEnterStep(eGameStep step, Callback<> action) {
    auto& list = m_dicEventToEnterStep[step];
    if (std::find(list.begin(), list.end(), action) == list.end()) list.push_back(std::move(action));
}
void KXGameStepManager::DelEventToEnterStep(eGameStep step, const Callback<>& action) {
    if (auto* list = m_dicEventToEnterStep.Find(step)) std::erase(*list, action);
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
    const KXGameStepManager* steps = Single::GameStep();
    return steps && (steps->m_eFamily == eStepFamily::Simulation || steps->m_eFamily == eStepFamily::Highlight);
}
bool KXGameStepManager::IsSkipSimulation() {
    return IsSimulationStep() && Single::GameInfo()->m_eSimulMode == eSimulationMode::AllSkip;
}
bool KXGameStepManager::IsPitchingStepNow() const { return IsCurrentStep(GameSteps::Pitch); }
bool KXGameStepManager::IsHomerunStep(bool onlyNow) const {
    return IsCurrentStep(GameSteps::HomeRun) || (!onlyNow && GameSteps::HomeRun.Has(m_eBeforeStep));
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
bool KXGameStepManager::IsDirectInPlayReady(eGameStepType beforeStepType) {
    using enum eGameStepType;
    const bool isDirect = std::exchange(m_bDirectInPlayReady, false);
    return isDirect && (IsSinglePvPStep() || beforeStepType == SinglePvP ||
                        beforeStepType == EventMode_FullCount_Single || beforeStepType == PvPBetting_Single);
}
