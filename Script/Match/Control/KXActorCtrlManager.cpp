#include "Script/Match/Control/KXActorCtrlManager.h"

#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Control/KXActorAICtrl.h"
#include "Script/Match/Control/KXActorMNCtrl.h"
#include "Script/Match/Control/KXActorOPMNCtrl.h"
#include "Script/Match/Control/KXActorPvPAICtrl.h"
#include "Script/Match/Control/KXActorPvPMNCtrl.h"
#include "Script/Match/Control/KXActorPvPSingleAICtrl.h"
#include "Script/Match/Engine/KXGameData.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Simulation/KXActorSimulCtrl.h"
#include "Script/Match/Step/KXGameStepManager.h"

KXActorCtrlManager* Single::ActorCtrl() {
    const KXGameEngineKXT* engine = KXGameEngineKXT::Living();
    return engine ? engine->ActorCtrl() : nullptr;
}

// ---- one controller

void KXActorCtrl::Execute(int commandID, const KXActorCtrlArgs* ctrlArgs) {
    const auto index = static_cast<size_t>(commandID);
    if (index >= m_dicCtrlArgs.size()) m_dicCtrlArgs.resize(index + 1);
    m_dicCtrlArgs[index] = ctrlArgs ? *ctrlArgs : KXActorCtrlArgs();
    const KXActorCtrlArgs args = m_dicCtrlArgs[index];  // the command may send others
    if (!Run(commandID, args)) KXUtil::LogError("No ActorCtrl CommanderID : {0}(Mode : {1})", commandID, m_pCtrlMode);
}
KXCtrlPort& KXActorCtrl::Port() { return Single::ActorCtrl()->Port(); }
const KXActorCtrlArgs& KXActorCtrl::GetCtrlArgs(int commandID) const {
    static const KXActorCtrlArgs none;
    const auto index = static_cast<size_t>(commandID);
    return index < m_dicCtrlArgs.size() ? m_dicCtrlArgs[index] : none;
}

// ---- all of them

namespace {
template<class Pitcher, class Hitter, class Catcher, class Runner, class Defender>
std::unique_ptr<KXActorCtrl> Make(eActorType type, eCtrlMode mode) {
    switch (type) {
    case eActorType::Pitcher: return std::make_unique<Pitcher>(mode);
    case eActorType::Hitter: return std::make_unique<Hitter>(mode);
    case eActorType::Catcher: return std::make_unique<Catcher>(mode);
    case eActorType::Runner: return std::make_unique<Runner>(mode);
    case eActorType::Defender: return std::make_unique<Defender>(mode);
    default: return nullptr;
    }
}

struct Family {
    eCtrlMode mode;
    std::unique_ptr<KXActorCtrl> (*make)(eActorType type, eCtrlMode mode);
};
constexpr Family Families[] = {
    {eCtrlMode::Manual, Make<KXActorMNCtrl_Pitcher, KXActorMNCtrl_Hitter, KXActorMNCtrl_Catcher, KXActorMNCtrl_Runner,
                             KXActorMNCtrl_Defender>},
    {eCtrlMode::AI, Make<KXActorAICtrl_Pitcher, KXActorAICtrl_Hitter, KXActorAICtrl_Catcher, KXActorAICtrl_Runner,
                         KXActorAICtrl_Defender>},
    {eCtrlMode::Simulation, Make<KXActorSimulCtrl_Pitcher, KXActorSimulCtrl_Hitter, KXActorSimulCtrl_Catcher,
                                 KXActorSimulCtrl_Runner, KXActorSimulCtrl_Defender>},
    {eCtrlMode::OnePlayerManaual, Make<KXActorAICtrl_Pitcher, KXActorMNCtrl_Hitter, KXActorAICtrl_Catcher,
                                       KXActorOPMNCtrl_Runner, KXActorOPMNCtrl_Defender>},
    {eCtrlMode::PvPManal, Make<KXActorPvPMNCtrl_Pitcher, KXActorPvPMNCtrl_Hitter, KXActorMNCtrl_Catcher,
                               KXActorPvPMNCtrl_Runner, KXActorPvPMNCtrl_Defender>},
    {eCtrlMode::PvPAI, Make<KXActorPvPAICtrl_Pitcher, KXActorPvPAICtrl_Hitter, KXActorMNCtrl_Catcher,
                            KXActorPvPAICtrl_Runner, KXActorPvPAICtrl_Defender>},
    {eCtrlMode::PvPSingleAI, Make<KXActorPvPSingleAICtrl_Pitcher, KXActorPvPSingleAICtrl_Hitter, KXActorMNCtrl_Catcher,
                                  KXActorPvPSingleAICtrl_Runner, KXActorPvPSingleAICtrl_Defender>},
};
}  // namespace

KXActorCtrl* KXActorCtrlManager::CreateController(eActorType type, eCtrlMode mode) {
    KXUtil::Log(" CreateController - eType {0}      eMode {1}", type, mode);
    const Family* family = std::ranges::find(Families, mode, &Family::mode);
    if (family == std::end(Families)) {
        KXUtil::LogWarning("The mode {0} has no controller for the role {1}", mode, type);
        return nullptr;
    }
    auto ctrl = family->make(type, mode);
    if (!ctrl) return nullptr;
    DeleteController(type);
    auto& held = m_dicObject[static_cast<size_t>(type)];
    held = std::move(ctrl);
    held->InitialController();
    return held.get();
}
void KXActorCtrlManager::DeleteController(eActorType type) {
    auto& ctrl = m_dicObject[static_cast<size_t>(type)];
    if (!ctrl) return;
    ctrl->FinalController();
    Runtime::Current().Retire(std::move(ctrl));  // it may be the one that runs
}
void KXActorCtrlManager::DeleteAllController() {
    for (eActorType type : ValuesOf<eActorType>())
        if (static_cast<size_t>(type) < m_dicObject.size()) DeleteController(type);
}
void KXActorCtrlManager::Execute(eActorType type, int commandID, const KXActorCtrlArgs* ctrlArgs) {
    if (KXActorCtrl* ctrl = GetController(type)) {
        ctrl->Execute(commandID, ctrlArgs);
    } else {
        KXUtil::LogError("No Create ActorCtrller : {0}", type);
    }
}

void KXActorCtrlManager::Create(eCtrlMode attack, eCtrlMode defense, eCtrlMode catcher) {
    DeleteAllController();
    m_cPort.Unbind({eCtrlOrder::Shift});
    CreateController(eActorType::Hitter, attack);
    CreateController(eActorType::Pitcher, defense);
    CreateController(eActorType::Runner, attack);
    CreateController(eActorType::Catcher, catcher);
    CreateController(eActorType::Defender, defense);
}
void KXActorCtrlManager::CreatePlayMode(bool isAttacking) {
    using enum eCtrlMode;
    Create(isAttacking ? Manual : AI, isAttacking ? AI : Manual, isAttacking ? AI : Manual);
}
void KXActorCtrlManager::CreatePvPPlayMode(bool isAttacking) {
    using enum eCtrlMode;
    Create(isAttacking ? PvPManal : PvPAI, isAttacking ? PvPAI : PvPManal, Manual);
}
void KXActorCtrlManager::CreateSinglePvPPlayMode(bool isAttacking) {
    using enum eCtrlMode;
    Create(isAttacking ? PvPManal : PvPSingleAI, isAttacking ? PvPSingleAI : PvPManal, Manual);
}
void KXActorCtrlManager::CreateAIMode() {
    Create(eCtrlMode::AI, eCtrlMode::AI, eCtrlMode::AI);
    m_cPort.Bind(eCtrlOrder::Shift, Call<&KXActorCtrlManager::OnOrderToShift>(this));
}
void KXActorCtrlManager::OnOrderToShift(const CtrlOrder& order) {
    Single::GameState()->m_eSimulCtrlShiftMode = order.As<eSimulCtrlShift>();
}
void KXActorCtrlManager::CreateOnePlayerPlayMode(bool isAttacking) {
    using enum eCtrlMode;
    Create(AI, AI, AI);
    CreateController(isAttacking ? eActorType::Runner : eActorType::Defender, OnePlayerManaual);
    const KXTeam& team = *Single::Engine()->TeamUser();
    if (isAttacking && team.NowOnePlayerHitterOrderID() == Single::GameData()->m_eSelectOnePlayer)
        CreateController(eActorType::Hitter, OnePlayerManaual);
}
void KXActorCtrlManager::CreateSimulMode() {
    Create(eCtrlMode::Simulation, eCtrlMode::Simulation, eCtrlMode::Simulation);
}

void KXActorCtrlManager::ChangeOpponent(bool isAttacking, eCtrlMode mode) {
    if (isAttacking) {
        CreateController(eActorType::Pitcher, mode);
        CreateController(eActorType::Defender, mode);
        return;
    }
    auto* hitter = dynamic_cast<KXActorCtrl_Hitter*>(CreateController(eActorType::Hitter, mode));
    CreateController(eActorType::Runner, mode);
    if (hitter && Single::GameStep()->IsCurrentStep(GameSteps::ToContact))
        hitter->Hook(Single::Engine()->GetCurrentBall());
}

// ---- what runners report

void KXActorCtrlManager::RegeditEventFunc(KXActionHitter* runner) {
    runner->EventToSafe.Add(Call<&KXActorCtrlManager::OnActionEventToSafe>(this));
    runner->EventToLeave.Add(Call<&KXActorCtrlManager::OnActionEventToLeave>(this));
    runner->EventToAdd.Add(Call<&KXActorCtrlManager::OnActionEventToAdd>(this));
    runner->EventToDel.Add(Call<&KXActorCtrlManager::OnActionEventToDel>(this));
}
void KXActorCtrlManager::OnActionEventToSafe(EventRunnerParam param) {
    Single::GameState()->SetSafeBase(param.eBase, param.eRunnerID);
    if (!param.bIsAdvance) return;
    KXJudge* judge = Single::Judge();
    switch (param.eBase) {
    case eBASE::BASE_HOME:
        Single::GameState()->m_eHomeInRunner = param.eRunnerID;
        judge->OnEventToSafeBaseHome(param.eRunnerID);
        break;
    case eBASE::BASE_1: judge->OnEventToSafeBase1(param.eRunnerID); break;
    case eBASE::BASE_2: judge->OnEventToSafeBase2(param.eRunnerID); break;
    case eBASE::BASE_3: judge->OnEventToSafeBase3(param.eRunnerID); break;
    default: break;
    }
}
void KXActorCtrlManager::OnActionEventToLeave(EventRunnerParam param) {
    Single::GameState()->SetLeaveBase(param.eBase, param.eRunnerID);
}
void KXActorCtrlManager::OnActionEventToAdd(EventRunnerParam param) {
    Single::GameState()->AddRunner(param.eBase, param.eRunnerID);
}
void KXActorCtrlManager::OnActionEventToDel(EventRunnerParam param) { Single::GameState()->DelRunner(param.eRunnerID); }
