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
void KXGameState::SetStealRunnerToLeave(eBASE base, eEnterOrder runnerID) {
    const KXJudge* judge = Single::Judge();
    if (!judge || !judge->m_bIsSteal || judge->m_bIsHit || judge->m_bIsNotOut) return;
    if (base == eBASE::BASE_NONE || base == eBASE::BASE_HOME || base != GetBaseToMainSafePlayer(runnerID)) return;
    const KXActionHitter* runner = ActionOf(runnerID);
    if (!runner || runner->IsSafeAdvance() || SetStealRunnerToInInfo(base, runnerID)) return;
    if (!SetStealRunnerToRunningGroup(runnerID)) SetStealRunnerToNewGroup(runnerID);
}
void KXGameState::SetStealRunnerToSafe(eBASE base, eEnterOrder runnerID) {
    if (auto* info = m_dicStealRunnerInfo.Find(runnerID)) (*info)->m_eSafeBase = base;
}
bool KXGameState::SetStealRunnerToInInfo(eBASE, eEnterOrder runnerID) {
    auto* info = m_dicStealRunnerInfo.Find(runnerID);
    if (info && !(*info)->IsStealSuccess()) (*info)->m_eSafeBase = eBASE::BASE_NONE;
    return info != nullptr;
}
bool KXGameState::SetStealRunnerToRunningGroup(eEnterOrder runnerID) {
    std::vector<StealGroup*> groups = GetGroupToRunRunner();
    if (groups.empty()) return false;
    auto info = std::make_shared<StealRunInfo>(StealRunInfo{GetBaseToMainSafePlayer(runnerID), eBASE::BASE_NONE});
    m_dicStealRunnerInfo.Set(runnerID, info);
    for (StealGroup* group : groups) group->Set(runnerID, info);
    return true;
}
bool KXGameState::SetStealRunnerToNewGroup(eEnterOrder runnerID) {
    auto group = std::make_unique<StealGroup>();
    for (const auto& [otherID, info] : m_dicStealRunnerInfo)
        if (IsRunningRunner(otherID)) group->Set(otherID, info);
    auto info = std::make_shared<StealRunInfo>(StealRunInfo{GetBaseToMainSafePlayer(runnerID), eBASE::BASE_NONE});
    m_dicStealRunnerInfo.Set(runnerID, info);
    group->Set(runnerID, info);
    m_pStealGroupInfo.push_back(std::move(group));
    return true;
}
std::vector<KXGameState::StealGroup*> KXGameState::GetGroupToRunRunner() {
    std::vector<StealGroup*> groups;
    for (auto& group : m_pStealGroupInfo)
        if (IsRunAllRunner(*group)) groups.push_back(group.get());
    return groups;
}
bool KXGameState::IsRunAllRunner(const StealGroup& group) const {
    return std::all_of(group.begin(), group.end(), [this](const auto& entry) { return IsRunningRunner(entry.first); });
}
std::vector<KXGameState::StealGroup*> KXGameState::GetGroupsToInRunner(eEnterOrder runnerID) {
    std::vector<StealGroup*> groups;
    for (auto& group : m_pStealGroupInfo)
        if (group->Has(runnerID)) groups.push_back(group.get());
    return groups;
}
bool KXGameState::IsSafeGroupToAllRunner(const StealGroup& group) {
    return std::all_of(group.begin(), group.end(),
                       [](const auto& entry) { return entry.second->m_eSafeBase != eBASE::BASE_NONE; });
}
bool KXGameState::IsSafeGroupToAllRunner(const std::vector<StealGroup*>& groups) {
    return std::all_of(groups.begin(), groups.end(),
                       [](const StealGroup* group) { return IsSafeGroupToAllRunner(*group); });
}

void KXGameState::FrameMoveToSteal() {
    const KXGameStepManager& steps = *Single::GameStep();
    if (!IsStealInfo() || steps.IsCurrentStep(eGameStep::Pitching)) return;
    // Between two players a call can still be on its way that puts out who has reached a base here.
    if (steps.IsRealPvPStep() && steps.IsCurrentStep(GameSteps::BallInPlay)) return;
    std::vector<eEnterOrder> written = ProcessWriteStealRecord();
    for (eEnterOrder runnerID : written)
        if (const KXActor* actor = Single::Engine()->GetActorToAttacker(runnerID))
            actor->Info()->SkillRecordInfo.IncreaseSkillRecord(eSkillRecord::steal);
    RemoveStealRunnerList(written);
    RemoveSafeGroup();
}
bool KXGameState::IsStolen(eEnterOrder runnerID, const StealRunInfo& info) {
    // The run that wins a match ends it for both clients, wherever the other runners are on each.
    if (IsByeHit() && Single::GameStep()->IsRealPvPStep()) return Single::Judge()->IsHomeInPlayer(runnerID);
    const std::vector<StealGroup*> groups = GetGroupsToInRunner(runnerID);
    return info.IsStealSuccess() && !groups.empty() && IsSafeGroupToAllRunner(groups);
}
std::vector<eEnterOrder> KXGameState::ProcessWriteStealRecord() {
    std::vector<eEnterOrder> written;
    for (const auto& [runnerID, info] : m_dicStealRunnerInfo) {
        if (!IsStolen(runnerID, *info)) continue;
        KXGameEngineKXT* engine = Single::Engine();
        Single::Recorder()->WriteRecordToSteal(engine->GetActorToAttacker(runnerID), engine->GetTeamToAttack());
        written.push_back(runnerID);
    }
    return written;
}
void KXGameState::RemoveStealRunnerList(const std::vector<eEnterOrder>& runnerIDs) {
    for (eEnterOrder runnerID : runnerIDs) m_dicStealRunnerInfo.Remove(runnerID);
}
void KXGameState::RemoveSafeGroup() {
    std::erase_if(m_pStealGroupInfo, [](const auto& group) { return IsSafeGroupToAllRunner(*group); });
}
void KXGameState::RemoveStealRunner(eEnterOrder runnerID) {
    m_dicStealRunnerInfo.Remove(runnerID);
    for (auto& group : m_pStealGroupInfo) group->Remove(runnerID);
    std::erase_if(m_pStealGroupInfo, [](const auto& group) { return group->Empty(); });
}
void KXGameState::FailSteal(eEnterOrder runnerID) {
    // Who only went back from his lead to his base stole nothing, and is not missed by those who did.
    const KXActionHitter* runner = ActionOf(runnerID);
    if (runner && runner->IsBackRun() && !runner->IsStealBase()) return RemoveStealRunner(runnerID);
    for (const StealGroup* group : GetGroupsToInRunner(runnerID))
        for (const auto& [otherID, info] : *group) m_dicStealRunnerInfo.Remove(otherID);
    std::erase_if(m_pStealGroupInfo, [=](const auto& group) { return group->Has(runnerID); });
}
bool KXGameState::IsStealBooking() const {
    return std::any_of(m_pRunners.begin(), m_pRunners.end(), [](eEnterOrder runnerID) {
        const KXActionHitter* runner = ActionOf(runnerID);
        return runner && runner->IsStealBase();
    });
}
void KXGameState::SpendLongLead() {
    if (m_bStealLong && m_bIsUserAttacker) m_iPvPStealCount = std::max(0, m_iPvPStealCount - 1);
}

// ---- not called by the game itself

void KXGameState::RemoveGroup(const std::vector<StealGroup*>& groups) {
    std::erase_if(m_pStealGroupInfo, [&](const auto& group) {
        return std::find(groups.begin(), groups.end(), group.get()) != groups.end();
    });
}
