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

KXActionHitter* KXGameState::ActionOf(eEnterOrder runnerID) {
    return runnerID == eEnterOrder::NONE ? nullptr : Single::Engine()->GetActionToAttacker(runnerID);
}
void KXGameState::Remove(BaseMap& bases, eEnterOrder runnerID) {
    if (runnerID == eEnterOrder::NONE) return;
    for (auto& [base, holderID] : bases)
        if (holderID == runnerID) holderID = eEnterOrder::NONE;
}
eBASE KXGameState::BaseOf(const BaseMap& bases, eEnterOrder runnerID) {
    for (const auto& [base, holderID] : bases)
        if (holderID == runnerID) return base;
    return eBASE::BASE_NONE;
}
eSafeBase KXGameState::Occupied(const BaseMap& bases) {
    int occupied = 0;
    for (int i = 1; i < 4; ++i)
        if (bases.Get(Bases[i]) != eEnterOrder::NONE) occupied |= 1 << (i - 1);
    return static_cast<eSafeBase>(occupied);
}

// ---- changes

void KXGameState::InitToRunnerInfo() {
    m_pRunners.clear();
    for (BaseMap* bases : {&m_dicMainSafeInfo, &m_dicSafeInfo, &m_dicLineInfo, &m_dicLastBaseInfo}) {
        bases->Clear();
        for (eBASE base : Bases) bases->Set(base, eEnterOrder::NONE);
    }
}
void KXGameState::AddRunner(eBASE base, eEnterOrder runnerID) {
    if (!IsRunner(runnerID)) m_pRunners.push_back(runnerID);
    SetSafeBase(base, runnerID);
    SetMainSafeBase(base, runnerID);
}
void KXGameState::DelRunner(eEnterOrder orderID) {
    if (orderID == eEnterOrder::NONE) return;
    RemoveSafeInfo(orderID);
    RemoveMainSafeInfo(orderID);
    RemoveLineInfo(orderID);
    std::erase(m_pRunners, orderID);
}
void KXGameState::SetMainSafeBase(eBASE base, eEnterOrder runnerID) {
    if (!m_dicMainSafeInfo.Has(base)) return;
    RemoveMainSafeInfo(runnerID);
    if (IsRunner(runnerID)) m_dicMainSafeInfo.Set(base, runnerID);
}
void KXGameState::SetSafeBase(eBASE base, eEnterOrder runnerID) {
    if (!m_dicSafeInfo.Has(base) || runnerID == eEnterOrder::NONE || IsSafeRunner(base)) return;
    SetStealRunnerToSafe(base, runnerID);
    RemoveLineInfo(runnerID);
    RemoveSafeInfo(runnerID);
    if (IsRunner(runnerID)) m_dicSafeInfo.Set(base, runnerID);
}
void KXGameState::SetLeaveBase(eBASE base, eEnterOrder runnerID) {
    if (!m_dicLineInfo.Has(base) || runnerID == eEnterOrder::NONE) return;
    SetStealRunnerToLeave(base, runnerID);
    RemoveSafeInfo(runnerID);
    RemoveLineInfo(runnerID);
    if (IsRunner(runnerID)) m_dicLineInfo.Set(base, runnerID);
}
bool KXGameState::ChangeRunnerState(eEnterOrder oldID, eEnterOrder newID) {
    if (oldID == eEnterOrder::NONE || newID == eEnterOrder::NONE) return false;
    eBASE base = GetBaseToMainSafePlayer(oldID);
    if (base == eBASE::BASE_NONE || base == eBASE::BASE_HOME) {
        return KXUtil::ErrorReturn(false, "주자변경은 Safe된 주자만 가능하고, Home은 제외합니다.!!({0})", NameOf(base));
    }
    DelRunner(oldID);
    AddRunner(base, newID);
    return true;
}
void KXGameState::SetLastBase() {
    m_dicLastBaseInfo = m_dicMainSafeInfo;
    m_bIsLastOnBase = Occupied(m_dicLastBaseInfo) != eSafeBase::None;
}

// ---- queries

bool KXGameState::IsRunner(eEnterOrder orderID) const {
    return std::find(m_pRunners.begin(), m_pRunners.end(), orderID) != m_pRunners.end();
}
bool KXGameState::IsRunningRunner() const {
    for (eEnterOrder runnerID : m_pRunners) {
        if (!IsRunningRunner(runnerID)) continue;
        const KXActionHitter* runner = ActionOf(runnerID);
        if (runner && !runner->IsSafeAdvance()) return true;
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
    for (eBASE base : FromThird)
        if (base != eBASE::BASE_HOME && IsSafeRunner(base)) return base;
    return eBASE::BASE_NONE;
}
eBASE KXGameState::GetBaseOfFirstLine() const {
    for (eBASE base : FromThird)
        if (IsLineRunner(base)) return base;
    return eBASE::BASE_NONE;
}
eEnterOrder KXGameState::GetPlayerOfFirst() const {
    eBASE safeBase = GetBaseOfFirstSafe(), lineBase = GetBaseOfFirstLine();
    bool stands = safeBase == KXHardKXT::GetFirstBaseToCompare(safeBase, KXHardKXT::GetNextBase(lineBase));
    return stands ? GetPlayerToSafeBase(safeBase) : GetPlayerToLineBase(lineBase);
}
eBASE KXGameState::GetGoalBaseOfFirster() const {
    return KXHardKXT::GetFirstBaseToCompare(GetBaseOfFirstSafe(), KXHardKXT::GetNextBase(GetBaseOfFirstLine()));
}
eBASE KXGameState::GetGoalBaseOfFirstRunner() const { return KXHardKXT::GetNextBase(GetBaseOfFirstLine()); }
eBASE KXGameState::GetBaseOfFirstSteal() const {
    for (eBASE base : FromThird) {
        const KXActionHitter* runner = GetActionToMainSafeBase(base);
        if (runner && runner->m_eBaseOfSteal() != eBASE::BASE_NONE) return KXHardKXT::GetNextBase(base);
    }
    return eBASE::BASE_NONE;
}
bool KXGameState::IsWhoRunnerOfTargetBase(eBASE base, eEnterOrder exceptID) const {
    if (IsSafeRunner(base)) return true;
    eEnterOrder comingID = GetPlayerToLineBase(KXHardKXT::GetPreviousBase(base)), goneID = GetPlayerToLineBase(base);
    if (comingID != exceptID)
        if (const KXActionHitter* runner = ActionOf(comingID);
            runner && (runner->IsFrontRun() || runner->IsOnePlayer()))
            return true;
    if (goneID != exceptID)
        if (const KXActionHitter* runner = ActionOf(goneID);
            runner && (runner->IsBackRun() || runner->IsState(eStateToRunner::Run_Uturn)))
            return true;
    return false;
}
bool KXGameState::IsFrontRunnerOfTargetBase(eBASE base, eEnterOrder exceptID) const {
    if (IsSafeRunner(base))
        return base != eBASE::BASE_HOME || GetActionToSafeBase(base) != Single::Engine()->GetActionToNowHitter();
    eEnterOrder goneID = GetPlayerToLineBase(base);
    const KXActionHitter* runner = goneID == exceptID ? nullptr : ActionOf(goneID);
    return runner && runner->IsBackRun();
}

// ---- force

bool KXGameState::IsForceBase() const {
    return std::any_of(std::begin(Bases), std::end(Bases), [this](eBASE base) { return IsForceBase(base); });
}
bool KXGameState::IsForceBase(eBASE base) const {
    if (base == eBASE::BASE_NONE) return false;
    if (!Single::Judge()->m_bIsFlyOut) return IsFullRunnerToPreviousBase(base, eBASE::BASE_HOME);
    eEnterOrder holderID = GetPlayerToMainSafeBase(base);  // after a caught fly he must come back
    const KXActionHitter* holder = ActionOf(holderID);
    return holder && !holder->m_bPossibleTagUp && GetPlayerToSafeBase(base) != holderID;
}
template<class Step> bool KXGameState::IsFullRunner(eBASE base, eBASE endBase, Step getStep) const {
    int runners = 0;
    for (int bases = 1; bases <= 4; ++bases) {
        base = getStep(base);
        runners += (IsSafeRunner(base) ? 1 : 0) + (IsLineRunner(base) ? 1 : 0);
        if (base == endBase) return runners >= bases;
    }
    return false;  // a base that lies on no way round
}
bool KXGameState::IsFullRunnerToPreviousBase(eBASE base, eBASE endBase) const {
    return IsFullRunner(base, endBase, [](eBASE e) { return KXHardKXT::GetPreviousBase(e); });
}
bool KXGameState::IsFullRunnerToNextBase(eBASE base, eBASE endBase) const {
    return IsFullRunner(base, endBase, [](eBASE e) { return KXHardKXT::GetNextBase(e); });
}

// ---- not called by the game itself

eBASE KXGameState::GetGoalSafeBaseOfFirstRunner() const { return KXHardKXT::GetNextBase(GetBaseOfFirstMainSafe()); }

eEnterOrder KXGameState::GetMyFrontBase(eBASE base) const {
    eBASE next = KXHardKXT::GetNextBase(base);
    return IsLineRunner(next) ? GetPlayerToLineBase(next) : GetPlayerToSafeBase(next);
}
