// Runners and the four base maps.
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Step/KXGameStepManager.h"

namespace {
constexpr eBASE Bases[] = {eBASE::BASE_HOME, eBASE::BASE_1, eBASE::BASE_2, eBASE::BASE_3};
constexpr eBASE FromThird[] = {eBASE::BASE_3, eBASE::BASE_2, eBASE::BASE_1, eBASE::BASE_HOME};
}  // namespace

KXActionHitter* KXGameState::ActionOf(eEnterOrder eRunner) {
    return eRunner == eEnterOrder::NONE ? nullptr : Single::Engine()->GetActionToAttacker(eRunner);
}
void KXGameState::Remove(BaseMap& dicBase, eEnterOrder eRunner) {
    if (eRunner == eEnterOrder::NONE) return;
    for (auto& [eBase, eHolder] : dicBase)
        if (eHolder == eRunner) eHolder = eEnterOrder::NONE;
}
eBASE KXGameState::BaseOf(const BaseMap& dicBase, eEnterOrder eRunner) {
    for (const auto& [eBase, eHolder] : dicBase)
        if (eHolder == eRunner) return eBase;
    return eBASE::BASE_NONE;
}
eSafeBase KXGameState::Occupied(const BaseMap& dicBase) {
    int iBases = 0;
    for (int i = 1; i < 4; ++i)
        if (dicBase.Get(Bases[i]) != eEnterOrder::NONE) iBases |= 1 << (i - 1);
    return static_cast<eSafeBase>(iBases);
}

// ---- changes

void KXGameState::InitToRunnerInfo() {
    m_pRunners.clear();
    for (BaseMap* dicBase : {&m_dicMainSafeInfo, &m_dicSafeInfo, &m_dicLineInfo, &m_dicLastBaseInfo}) {
        dicBase->Clear();
        for (eBASE eBase : Bases) dicBase->Set(eBase, eEnterOrder::NONE);
    }
}
void KXGameState::AddRunner(eBASE eBase, eEnterOrder eRunner) {
    if (!IsRunner(eRunner)) m_pRunners.push_back(eRunner);
    SetSafeBase(eBase, eRunner);
    SetMainSafeBase(eBase, eRunner);
}
void KXGameState::DelRunner(eEnterOrder eOrderID) {
    if (eOrderID == eEnterOrder::NONE) return;
    RemoveSafeInfo(eOrderID);
    RemoveMainSafeInfo(eOrderID);
    RemoveLineInfo(eOrderID);
    std::erase(m_pRunners, eOrderID);
}
void KXGameState::SetMainSafeBase(eBASE eBase, eEnterOrder eRunner) {
    if (!m_dicMainSafeInfo.Has(eBase)) return;
    RemoveMainSafeInfo(eRunner);
    if (IsRunner(eRunner)) m_dicMainSafeInfo.Set(eBase, eRunner);
}
void KXGameState::SetSafeBase(eBASE eBase, eEnterOrder eRunner) {
    if (!m_dicSafeInfo.Has(eBase) || eRunner == eEnterOrder::NONE || IsSafeRunner(eBase)) return;
    SetStealRunnerToSafe(eBase, eRunner);
    RemoveLineInfo(eRunner);
    RemoveSafeInfo(eRunner);
    if (IsRunner(eRunner)) m_dicSafeInfo.Set(eBase, eRunner);
}
void KXGameState::SetLeaveBase(eBASE eBase, eEnterOrder eRunner) {
    if (!m_dicLineInfo.Has(eBase) || eRunner == eEnterOrder::NONE) return;
    SetStealRunnerToLeave(eBase, eRunner);
    RemoveSafeInfo(eRunner);
    RemoveLineInfo(eRunner);
    if (IsRunner(eRunner)) m_dicLineInfo.Set(eBase, eRunner);
}
bool KXGameState::ChangeRunnerState(eEnterOrder eOriPlayer, eEnterOrder eChangePlayer) {
    if (eOriPlayer == eEnterOrder::NONE || eChangePlayer == eEnterOrder::NONE) return false;
    eBASE eBase = GetBaseToMainSafePlayer(eOriPlayer);
    if (eBase == eBASE::BASE_NONE || eBase == eBASE::BASE_HOME) {
        return KXUtil::ErrorReturn(false, "주자변경은 Safe된 주자만 가능하고, Home은 제외합니다.!!({0})",
                                   NameOf(eBase));
    }
    DelRunner(eOriPlayer);
    AddRunner(eBase, eChangePlayer);
    return true;
}
void KXGameState::SetLastBase() {
    m_dicLastBaseInfo = m_dicMainSafeInfo;
    m_bIsLastOnBase = Occupied(m_dicLastBaseInfo) != eSafeBase::None;
}

// ---- queries

bool KXGameState::IsRunner(eEnterOrder eOrderID) const {
    return std::find(m_pRunners.begin(), m_pRunners.end(), eOrderID) != m_pRunners.end();
}
bool KXGameState::IsRunningRunner() const {
    for (eEnterOrder eRunner : m_pRunners) {
        if (!IsRunningRunner(eRunner)) continue;
        const KXActionHitter* pRunner = ActionOf(eRunner);
        if (pRunner && !pRunner->IsSafeAdvance()) return true;
    }
    return false;
}
int KXGameState::GetLineBaseCount() const {
    return static_cast<int>(std::count_if(m_dicLineInfo.begin(), m_dicLineInfo.end(),
                                          [](const auto& entry) { return entry.second != eEnterOrder::NONE; }));
}
int KXGameState::PitcherMainSafeToRunnerCount() const {
    switch (m_pRunners.size()) {
    case 0: return 0;
    case 1: return IsMainSafeToBase1() ? 1 : IsMainSafeToBase2() ? 2 : 3;
    case 2: return IsMainSafeToBase12() ? 4 : IsMainSafeToBase13() ? 5 : 6;
    default: return 7;
    }
}
int KXGameState::GeMainSafeToRunnerCount() {
    constexpr int OfPvP = 12;  // the fielders stand a little otherwise against another player
    m_iShiftIndex = PitcherMainSafeToRunnerCount();
    if (m_iShiftIndex != 0 && Single::GameStep() && Single::GameStep()->IsPvPStep()) m_iShiftIndex += OfPvP;
    return m_iShiftIndex;
}
eBASE KXGameState::GetBaseOfFirstSafe() const {
    for (eBASE eBase : FromThird)
        if (eBase != eBASE::BASE_HOME && IsSafeRunner(eBase)) return eBase;
    return eBASE::BASE_NONE;
}
eBASE KXGameState::GetBaseOfFirstLine() const {
    for (eBASE eBase : FromThird)
        if (IsLineRunner(eBase)) return eBase;
    return eBASE::BASE_NONE;
}
eEnterOrder KXGameState::GetPlayerOfFirst() const {
    eBASE eSafe = GetBaseOfFirstSafe(), eLine = GetBaseOfFirstLine();
    bool bStands = eSafe == KXHardKXT::GetFirstBaseToCompare(eSafe, KXHardKXT::GetNextBase(eLine));
    return bStands ? GetPlayerToSafeBase(eSafe) : GetPlayerToLineBase(eLine);
}
eBASE KXGameState::GetGoalBaseOfFirster() const {
    return KXHardKXT::GetFirstBaseToCompare(GetBaseOfFirstSafe(), KXHardKXT::GetNextBase(GetBaseOfFirstLine()));
}
eBASE KXGameState::GetGoalBaseOfFirstRunner() const { return KXHardKXT::GetNextBase(GetBaseOfFirstLine()); }
eBASE KXGameState::GetBaseOfFirstSteal() const {
    for (eBASE eBase : FromThird) {
        const KXActionHitter* pRunner = GetActionToMainSafeBase(eBase);
        if (pRunner && pRunner->m_eBaseOfSteal() != eBASE::BASE_NONE) return KXHardKXT::GetNextBase(eBase);
    }
    return eBASE::BASE_NONE;
}
bool KXGameState::IsWhoRunnerOfTargetBase(eBASE eBase, eEnterOrder eExceptionRunnder) const {
    if (IsSafeRunner(eBase)) return true;
    eEnterOrder eComing = GetPlayerToLineBase(KXHardKXT::GetPreviousBase(eBase)), eGone = GetPlayerToLineBase(eBase);
    if (eComing != eExceptionRunnder)
        if (const KXActionHitter* pRunner = ActionOf(eComing);
            pRunner && (pRunner->IsFrontRun() || pRunner->IsOnePlayer()))
            return true;
    if (eGone != eExceptionRunnder)
        if (const KXActionHitter* pRunner = ActionOf(eGone);
            pRunner && (pRunner->IsBackRun() || pRunner->IsState(eStateToRunner::Run_Uturn)))
            return true;
    return false;
}
bool KXGameState::IsFrontRunnerOfTargetBase(eBASE eBase, eEnterOrder eExceptionRunner) const {
    if (IsSafeRunner(eBase))
        return eBase != eBASE::BASE_HOME || GetActionToSafeBase(eBase) != Single::Engine()->GetActionToNowHitter();
    eEnterOrder eGone = GetPlayerToLineBase(eBase);
    const KXActionHitter* pRunner = eGone == eExceptionRunner ? nullptr : ActionOf(eGone);
    return pRunner && pRunner->IsBackRun();
}

// ---- force

bool KXGameState::IsForceBase() const {
    return std::any_of(std::begin(Bases), std::end(Bases), [this](eBASE eBase) { return IsForceBase(eBase); });
}
bool KXGameState::IsForceBase(eBASE eBase) const {
    if (eBase == eBASE::BASE_NONE) return false;
    if (!Single::Judge()->m_bIsFlyOut) return IsFullRunnerToPreviousBase(eBase, eBASE::BASE_HOME);
    eEnterOrder eHolder = GetPlayerToMainSafeBase(eBase);  // after a caught fly he must come back
    const KXActionHitter* pHolder = ActionOf(eHolder);
    return pHolder && !pHolder->m_bPossibleTagUp && GetPlayerToSafeBase(eBase) != eHolder;
}
template<class Step> bool KXGameState::IsFullRunner(eBASE eBase, eBASE eEndBase, Step GetStep) const {
    int iRunners = 0;
    for (int iBases = 1; iBases <= 4; ++iBases) {
        eBase = GetStep(eBase);
        iRunners += (IsSafeRunner(eBase) ? 1 : 0) + (IsLineRunner(eBase) ? 1 : 0);
        if (eBase == eEndBase) return iRunners >= iBases;
    }
    return false;  // a base that lies on no way round
}
bool KXGameState::IsFullRunnerToPreviousBase(eBASE eBase, eBASE eEndBase) const {
    return IsFullRunner(eBase, eEndBase, [](eBASE e) { return KXHardKXT::GetPreviousBase(e); });
}
bool KXGameState::IsFullRunnerToNextBase(eBASE eBase, eBASE eEndBase) const {
    return IsFullRunner(eBase, eEndBase, [](eBASE e) { return KXHardKXT::GetNextBase(e); });
}

// ---- not called by the game itself

eBASE KXGameState::GetGoalSafeBaseOfFirstRunner() const { return KXHardKXT::GetNextBase(GetBaseOfFirstMainSafe()); }

eEnterOrder KXGameState::GetMyFrontBase(eBASE _eBase) const {
    eBASE eNext = KXHardKXT::GetNextBase(_eBase);
    return IsLineRunner(eNext) ? GetPlayerToLineBase(eNext) : GetPlayerToSafeBase(eNext);
}
