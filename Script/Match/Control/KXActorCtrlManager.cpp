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
    const KXGameEngineKXT* pEngine = KXGameEngineKXT::Living();
    return pEngine ? pEngine->ActorCtrl() : nullptr;
}

// ---- one controller

void KXActorCtrl::Execute(int iCommandID, const KXActorCtrlArgs* pCtrlArgs) {
    const auto index = static_cast<size_t>(iCommandID);
    if (index >= m_dicCtrlArgs.size()) m_dicCtrlArgs.resize(index + 1);
    m_dicCtrlArgs[index] = pCtrlArgs ? *pCtrlArgs : KXActorCtrlArgs();
    const KXActorCtrlArgs args = m_dicCtrlArgs[index];  // the command may send others
    if (!Run(iCommandID, args)) KXUtil::LogError("No ActorCtrl CommanderID : {0}(Mode : {1})", iCommandID, m_pCtrlMode);
}
KXCtrlPort& KXActorCtrl::Port() { return Single::ActorCtrl()->Port(); }
const KXActorCtrlArgs& KXActorCtrl::GetCtrlArgs(int iCommandID) const {
    static const KXActorCtrlArgs none;
    const auto index = static_cast<size_t>(iCommandID);
    return index < m_dicCtrlArgs.size() ? m_dicCtrlArgs[index] : none;
}

// ---- all of them

namespace {
template<class Pitcher, class Hitter, class Catcher, class Runner, class Defender>
std::unique_ptr<KXActorCtrl> Make(eActorType eType, eCtrlMode eMode) {
    switch (eType) {
    case eActorType::Pitcher: return std::make_unique<Pitcher>(eMode);
    case eActorType::Hitter: return std::make_unique<Hitter>(eMode);
    case eActorType::Catcher: return std::make_unique<Catcher>(eMode);
    case eActorType::Runner: return std::make_unique<Runner>(eMode);
    case eActorType::Defender: return std::make_unique<Defender>(eMode);
    default: return nullptr;
    }
}

struct Family {
    eCtrlMode eMode;
    std::unique_ptr<KXActorCtrl> (*make)(eActorType eType, eCtrlMode eMode);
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

KXActorCtrl* KXActorCtrlManager::CreateController(eActorType eType, eCtrlMode eMode) {
    KXUtil::Log(" CreateController - eType {0}      eMode {1}", eType, eMode);
    const Family* pFamily = std::ranges::find(Families, eMode, &Family::eMode);
    if (pFamily == std::end(Families)) {
        KXUtil::LogWarning("The mode {0} has no controller for the role {1}", eMode, eType);
        return nullptr;
    }
    auto pCtrl = pFamily->make(eType, eMode);
    if (!pCtrl) return nullptr;
    DeleteController(eType);
    auto& pHeld = m_dicObject[static_cast<size_t>(eType)];
    pHeld = std::move(pCtrl);
    pHeld->InitialController();
    return pHeld.get();
}
void KXActorCtrlManager::DeleteController(eActorType pObject) {
    auto& pCtrl = m_dicObject[static_cast<size_t>(pObject)];
    if (!pCtrl) return;
    pCtrl->FinalController();
    Runtime::Current().Retire(std::move(pCtrl));  // it may be the one that runs
}
void KXActorCtrlManager::DeleteAllController() {
    for (eActorType eType : ValuesOf<eActorType>())
        if (static_cast<size_t>(eType) < m_dicObject.size()) DeleteController(eType);
}
void KXActorCtrlManager::Execute(eActorType pObject, int iCommandID, const KXActorCtrlArgs* pCtrlArgs) {
    if (KXActorCtrl* pCtrl = GetController(pObject)) {
        pCtrl->Execute(iCommandID, pCtrlArgs);
    } else {
        KXUtil::LogError("No Create ActorCtrller : {0}", pObject);
    }
}

void KXActorCtrlManager::Create(eCtrlMode eAttack, eCtrlMode eDefense, eCtrlMode eCatcher) {
    DeleteAllController();
    m_cPort.Unbind({eCtrlOrder::Shift});
    CreateController(eActorType::Hitter, eAttack);
    CreateController(eActorType::Pitcher, eDefense);
    CreateController(eActorType::Runner, eAttack);
    CreateController(eActorType::Catcher, eCatcher);
    CreateController(eActorType::Defender, eDefense);
}
void KXActorCtrlManager::CreatePlayMode(bool bAttack) {
    using enum eCtrlMode;
    Create(bAttack ? Manual : AI, bAttack ? AI : Manual, bAttack ? AI : Manual);
}
void KXActorCtrlManager::CreatePvPPlayMode(bool bAttack) {
    using enum eCtrlMode;
    Create(bAttack ? PvPManal : PvPAI, bAttack ? PvPAI : PvPManal, Manual);
}
void KXActorCtrlManager::CreateSinglePvPPlayMode(bool bAttack) {
    using enum eCtrlMode;
    Create(bAttack ? PvPManal : PvPSingleAI, bAttack ? PvPSingleAI : PvPManal, Manual);
}
void KXActorCtrlManager::CreateAIMode() {
    Create(eCtrlMode::AI, eCtrlMode::AI, eCtrlMode::AI);
    m_cPort.Bind(eCtrlOrder::Shift, Call<&KXActorCtrlManager::OnOrderToShift>(this));
}
void KXActorCtrlManager::OnOrderToShift(const CtrlOrder& cOrder) {
    Single::GameState()->m_eSimulCtrlShiftMode = cOrder.As<eSimulCtrlShift>();
}
void KXActorCtrlManager::CreateOnePlayerPlayMode(bool bAttack) {
    using enum eCtrlMode;
    Create(AI, AI, AI);
    CreateController(bAttack ? eActorType::Runner : eActorType::Defender, OnePlayerManaual);
    const KXTeam& team = *Single::Engine()->TeamUser();
    if (bAttack && team.NowOnePlayerHitterOrderID() == Single::GameData()->m_eSelectOnePlayer)
        CreateController(eActorType::Hitter, OnePlayerManaual);
}
void KXActorCtrlManager::CreateSimulMode() {
    Create(eCtrlMode::Simulation, eCtrlMode::Simulation, eCtrlMode::Simulation);
}

void KXActorCtrlManager::ChangeOpponent(bool bAttack, eCtrlMode eMode) {
    if (bAttack) {
        CreateController(eActorType::Pitcher, eMode);
        CreateController(eActorType::Defender, eMode);
        return;
    }
    auto* pHitter = dynamic_cast<KXActorCtrl_Hitter*>(CreateController(eActorType::Hitter, eMode));
    CreateController(eActorType::Runner, eMode);
    if (pHitter && Single::GameStep()->IsCurrentStep(GameSteps::ToContact))
        pHitter->Hook(Single::Engine()->GetCurrentBall());
}

// ---- what runners report

void KXActorCtrlManager::RegeditEventFunc(KXActionHitter* pRunner) {
    pRunner->EventToSafe.Add(Call<&KXActorCtrlManager::OnActionEventToSafe>(this));
    pRunner->EventToLeave.Add(Call<&KXActorCtrlManager::OnActionEventToLeave>(this));
    pRunner->EventToAdd.Add(Call<&KXActorCtrlManager::OnActionEventToAdd>(this));
    pRunner->EventToDel.Add(Call<&KXActorCtrlManager::OnActionEventToDel>(this));
}
void KXActorCtrlManager::OnActionEventToSafe(EventRunnerParam param) {
    Single::GameState()->SetSafeBase(param.eBase, param.eRunnerID);
    if (!param.bIsAdvance) return;
    KXJudge* pJudge = Single::Judge();
    switch (param.eBase) {
    case eBASE::BASE_HOME:
        Single::GameState()->m_eHomeInRunner = param.eRunnerID;
        pJudge->OnEventToSafeBaseHome(param.eRunnerID);
        break;
    case eBASE::BASE_1: pJudge->OnEventToSafeBase1(param.eRunnerID); break;
    case eBASE::BASE_2: pJudge->OnEventToSafeBase2(param.eRunnerID); break;
    case eBASE::BASE_3: pJudge->OnEventToSafeBase3(param.eRunnerID); break;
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
