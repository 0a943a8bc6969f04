// Steals. Runners who run together form a group; a stolen base is credited once the whole group stands on bases.
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Engine/Rules/KXRecorder.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"

bool StealRunInfo::IsStealSuccess() const {
    return m_eMainBase != eBASE::BASE_NONE && m_eMainBase != eBASE::BASE_HOME && m_eSafeBase != eBASE::BASE_NONE &&
           KXHardKXT::GetBaseDist(m_eSafeBase, m_eMainBase) > 0;
}

void KXGameState::ClearStealInfo() {
    m_dicStealRunnerInfo.Clear();
    m_pStealGroupInfo.clear();
}
void KXGameState::SetStealRunnerToLeave(eBASE eBase, eEnterOrder eRunner) {
    const KXJudge* pJudge = Single::Judge();
    if (!pJudge || !pJudge->m_bIsSteal || pJudge->m_bIsHit || pJudge->m_bIsNotOut) return;
    if (eBase == eBASE::BASE_NONE || eBase == eBASE::BASE_HOME || eBase != GetBaseToMainSafePlayer(eRunner)) return;
    const KXActionHitter* pRunner = ActionOf(eRunner);
    if (!pRunner || pRunner->IsSafeAdvance() || SetStealRunnerToInInfo(eBase, eRunner)) return;
    if (!SetStealRunnerToRunningGroup(eRunner)) SetStealRunnerToNewGroup(eRunner);
}
void KXGameState::SetStealRunnerToSafe(eBASE eBase, eEnterOrder eRunner) {
    if (auto* pInfo = m_dicStealRunnerInfo.Find(eRunner)) (*pInfo)->m_eSafeBase = eBase;
}
bool KXGameState::SetStealRunnerToInInfo(eBASE, eEnterOrder eRunner) {
    auto* pInfo = m_dicStealRunnerInfo.Find(eRunner);
    if (pInfo && !(*pInfo)->IsStealSuccess()) (*pInfo)->m_eSafeBase = eBASE::BASE_NONE;
    return pInfo != nullptr;
}
bool KXGameState::SetStealRunnerToRunningGroup(eEnterOrder eRunner) {
    std::vector<StealGroup*> listGroup = GetGroupToRunRunner();
    if (listGroup.empty()) return false;
    auto pInfo = std::make_shared<StealRunInfo>(StealRunInfo{GetBaseToMainSafePlayer(eRunner), eBASE::BASE_NONE});
    m_dicStealRunnerInfo.Set(eRunner, pInfo);
    for (StealGroup* pGroup : listGroup) pGroup->Set(eRunner, pInfo);
    return true;
}
bool KXGameState::SetStealRunnerToNewGroup(eEnterOrder eRunner) {
    auto pGroup = std::make_unique<StealGroup>();
    for (const auto& [eOther, pInfo] : m_dicStealRunnerInfo)
        if (IsRunningRunner(eOther)) pGroup->Set(eOther, pInfo);
    auto pInfo = std::make_shared<StealRunInfo>(StealRunInfo{GetBaseToMainSafePlayer(eRunner), eBASE::BASE_NONE});
    m_dicStealRunnerInfo.Set(eRunner, pInfo);
    pGroup->Set(eRunner, pInfo);
    m_pStealGroupInfo.push_back(std::move(pGroup));
    return true;
}
std::vector<KXGameState::StealGroup*> KXGameState::GetGroupToRunRunner() {
    std::vector<StealGroup*> listGroup;
    for (auto& pGroup : m_pStealGroupInfo)
        if (IsRunAllRunner(*pGroup)) listGroup.push_back(pGroup.get());
    return listGroup;
}
bool KXGameState::IsRunAllRunner(const StealGroup& pGroup) const {
    return std::all_of(pGroup.begin(), pGroup.end(),
                       [this](const auto& entry) { return IsRunningRunner(entry.first); });
}
std::vector<KXGameState::StealGroup*> KXGameState::GetGroupsToInRunner(eEnterOrder eRunner) {
    std::vector<StealGroup*> listGroup;
    for (auto& pGroup : m_pStealGroupInfo)
        if (pGroup->Has(eRunner)) listGroup.push_back(pGroup.get());
    return listGroup;
}
bool KXGameState::IsSafeGroupToAllRunner(const StealGroup& dicGroup) {
    return std::all_of(dicGroup.begin(), dicGroup.end(),
                       [](const auto& entry) { return entry.second->m_eSafeBase != eBASE::BASE_NONE; });
}
bool KXGameState::IsSafeGroupToAllRunner(const std::vector<StealGroup*>& pCheckGroups) {
    return std::all_of(pCheckGroups.begin(), pCheckGroups.end(),
                       [](const StealGroup* pGroup) { return IsSafeGroupToAllRunner(*pGroup); });
}

void KXGameState::FrameMoveToSteal() {
    const KXGameStepManager& steps = *Single::GameStep();
    if (!IsStealInfo() || steps.IsCurrentStep(eGameStep::Pitching)) return;
    // Between two players a call can still be on its way that puts out who has reached a base here.
    if (steps.IsRealPvPStep() && steps.IsCurrentStep(GameSteps::BallInPlay)) return;
    std::vector<eEnterOrder> listWritten = ProcessWriteStealRecord();
    for (eEnterOrder eRunner : listWritten)
        if (const KXActor* pActor = Single::Engine()->GetActorToAttacker(eRunner))
            pActor->Info()->SkillRecordInfo.IncreaseSkillRecord(eSkillRecord::steal);
    RemoveStealRunnerList(listWritten);
    RemoveSafeGroup();
}
bool KXGameState::IsStolen(eEnterOrder eRunner, const StealRunInfo& info) {
    // The run that wins a match ends it for both clients, wherever the other runners are on each.
    if (IsByeHit() && Single::GameStep()->IsRealPvPStep()) return Single::Judge()->IsHomeInPlayer(eRunner);
    const std::vector<StealGroup*> listGroup = GetGroupsToInRunner(eRunner);
    return info.IsStealSuccess() && !listGroup.empty() && IsSafeGroupToAllRunner(listGroup);
}
std::vector<eEnterOrder> KXGameState::ProcessWriteStealRecord() {
    std::vector<eEnterOrder> listWritten;
    for (const auto& [eRunner, pInfo] : m_dicStealRunnerInfo) {
        if (!IsStolen(eRunner, *pInfo)) continue;
        KXGameEngineKXT* pEngine = Single::Engine();
        Single::Recorder()->WriteRecordToSteal(pEngine->GetActorToAttacker(eRunner), pEngine->GetTeamToAttack());
        listWritten.push_back(eRunner);
    }
    return listWritten;
}
void KXGameState::RemoveStealRunnerList(const std::vector<eEnterOrder>& pList) {
    for (eEnterOrder eRunner : pList) m_dicStealRunnerInfo.Remove(eRunner);
}
void KXGameState::RemoveSafeGroup() {
    std::erase_if(m_pStealGroupInfo, [](const auto& pGroup) { return IsSafeGroupToAllRunner(*pGroup); });
}
void KXGameState::RemoveStealRunner(eEnterOrder eRunner) {
    m_dicStealRunnerInfo.Remove(eRunner);
    for (auto& pGroup : m_pStealGroupInfo) pGroup->Remove(eRunner);
    std::erase_if(m_pStealGroupInfo, [](const auto& pGroup) { return pGroup->Empty(); });
}
void KXGameState::FailSteal(eEnterOrder eRunner) {
    // Who only went back from his lead to his base stole nothing, and is not missed by those who did.
    const KXActionHitter* pRunner = ActionOf(eRunner);
    if (pRunner && pRunner->IsBackRun() && !pRunner->IsStealBase()) return RemoveStealRunner(eRunner);
    for (const StealGroup* pGroup : GetGroupsToInRunner(eRunner))
        for (const auto& [eOther, pInfo] : *pGroup) m_dicStealRunnerInfo.Remove(eOther);
    std::erase_if(m_pStealGroupInfo, [=](const auto& pGroup) { return pGroup->Has(eRunner); });
}
bool KXGameState::IsStealBooking() const {
    return std::any_of(m_pRunners.begin(), m_pRunners.end(), [](eEnterOrder eRunner) {
        const KXActionHitter* pRunner = ActionOf(eRunner);
        return pRunner && pRunner->IsStealBase();
    });
}
void KXGameState::SpendLongLead() {
    if (m_bStealLong && m_bIsUserAttacker) m_iPvPStealCount = std::max(0, m_iPvPStealCount - 1);
}

// ---- not called by the game itself

void KXGameState::RemoveGroup(const std::vector<StealGroup*>& pGroups) {
    std::erase_if(m_pStealGroupInfo, [&](const auto& pGroup) {
        return std::find(pGroups.begin(), pGroups.end(), pGroup.get()) != pGroups.end();
    });
}
