// Who tries for the next base: throws to a base before the pitch, steals, and runners who wait for a fly to be caught.
#include "Script/Match/Control/KXCoach.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Model/HardValueTable.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionCatcher.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/ThrowChoice.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameData.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/KXUtil_Field.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Players/KXPlayerInfo.h"

namespace {
float SecondsOf(int iTic) { return Single::Timer()->GetSecToFixedTic(iTic); }
float ByCount(Vec4 v, int iCount) { return iCount <= 0 ? v.x : iCount == 1 ? v.y : iCount == 2 ? v.z : v.w; }
float ByCount(Vec3 v, int iCount) { return ByCount(Vec4{v.x, v.y, v.z, v.z}, iCount); }
}  // namespace

// ---- throws to a base

bool KXCoach::CheckToCheckBaseOfRunner(eBASE eBase) { return Single::GameState()->IsMainSafeRunner(eBase); }
bool KXCoach::PitcherCheckSteal(eBASE eNextBase, const KXActionHitter* pRunner) {
    const KXActionCatcher* pCatcher = Single::Engine()->GetActionToCatcher();
    return pCatcher && pRunner && !CheckToCheckBaseOfRunner(eNextBase) &&
           pRunner->Info()->RealRunSpeed() > pCatcher->Info()->RealThrowing();
}
eBASE KXCoach::GetCheckBase() const {
    const eBASE eForced = Single::Hard()->m_eAICheckBase;
    if (eForced != eBASE::BASE_NONE && CheckToCheckBaseOfRunner(eForced)) return eForced;
    const KXGameState* pState = Single::GameState();
    const KXActionPitcher* pPitcher = Single::Engine()->GetActionToPitcher();
    const KXActionCatcher* pCatcher = Single::Engine()->GetActionToCatcher();
    const KXTeam* pTeam = GetTeamToDefense();
    if (!pPitcher || !pCatcher || !pTeam || pState->m_iPvPStealCount < 1) return eBASE::BASE_NONE;
    if (!KXHardKXT::IsCheckBaseToOutCount() || !KXHardKXT::IsLimitCheckBaseCount(pPitcher->m_iCheckCount))
        return eBASE::BASE_NONE;

    eBASE eBest = eBASE::BASE_NONE;
    const KXPlayerInfo* pFastest = nullptr;
    for (const eBASE eBase : {eBASE::BASE_1, eBASE::BASE_2, eBASE::BASE_3}) {
        const KXActionHitter* pRunner = pState->GetActionToMainSafeBase(eBase);
        if (!PitcherCheckSteal(KXHardKXT::GetNextBase(eBase), pRunner)) continue;
        if (pFastest && pRunner->Info()->RealRunSpeed() <= pFastest->RealRunSpeed()) continue;
        pFastest = pRunner->Info();
        eBest = eBase;
    }
    if (!pFastest) return eBASE::BASE_NONE;
    return KXHardKXT::IsCheckBaseToAILevel(pTeam->GetAILevel()) ? eBest : eBASE::BASE_NONE;
}

// ---- steals. A runner steals only behind one who steals too.

void KXCoach::SetStealCancle() {
    KXUtil::ForEachToBase321OfRunner([](eBASE, KXActionHitter* pRunner) {
        pRunner->CancelStealBase();
        return true;
    });
}
bool KXCoach::SetStealBooking() {
    SetStealCancle();
    if (KXHardKXT::IsTutorialMode()) return false;
    bool bBooked = false;
    KXUtil::ForEachToBase321OfRunner([&](eBASE, KXActionHitter* pRunner) {
        if (!IsSteal(pRunner) || !pRunner->SetStealBase()) return false;
        return bBooked = true;
    });
    return bBooked;
}
bool KXCoach::IsStealBooking() {
    bool bBooked = false;
    KXUtil::ForEachToBase321OfRunner(
        [&](eBASE, KXActionHitter* pRunner) { return !(bBooked = pRunner->IsStealBase()); });
    return bBooked;
}

// His speed plays no part: it decides only whether he makes it.
bool KXCoach::IsSteal(const KXActionHitter* pRunner) {
    if (!pRunner || pRunner->IsMainBase(eBASE::BASE_3) || !KXHardKXT::IsStealAIRunnerState()) return false;
    const int leagueTier = ClientGameData::Model<ClientGameData::SeasonInfo>().Get_MyLeagueTier();
    const HardValueTable& values = *Single::HardValue();
    const KXGameState* pState = Single::GameState();
    const auto Item = [](const std::vector<float>& list, int iIndex) {
        const float* pItem = RowOf(list, iIndex);
        return pItem ? *pItem : 0;
    };
    const auto Situation = [pState] {
        switch (pState->GetMainSafeBaseState()) {
        case eSafeBase::Base_2: return 1;
        case eSafeBase::Base_1_2: return 2;
        case eSafeBase::Base_1_3: return 3;
        case eSafeBase::Base_2_3: return 4;
        case eSafeBase::Base_All: return 5;
        default: return 0;
        }
    };
    const int iLead = Clamp(pState->GetTotalScoreToAttack() - pState->GetTotalScoreToDefense(), -2, 2);
    return KXUtil::RandomTrue(
        Item(values.l_RUN_Steal_AILeagueBase, leagueTier - 1) + Item(values.l_RUN_Steal_AIScoreTo, iLead + 2) +
        Item(values.l_RUN_Steal_AIBaseCheckTo, Situation()) + ByCount(values.v_RUN_Steal_AIOutTo, pState->m_iOutCount) +
        ByCount(values.v_RUN_Steal_AIStrikeTo, pState->m_iStrikeCount) +
        ByCount(values.v_RUN_Steal_AIBallTo, pState->m_iBallCount));
}

float KXCoach::GetPitchTime() {
    KXBall* pBall = Single::Engine()->GetCurrentBall();
    const int iFrame = pBall ? pBall->PitchInfo().m_iFrameToAll : 0;
    return iFrame == 0 ? Single::HardValue()->f_RUN_StealToPitchTime : SecondsOf(iFrame);
}
float KXCoach::GetStealThrowTime(eBASE eBase) {
    constexpr float LongThrow = 0.5f;  // seconds more to second base
    const KXActionCatcher* pCatcher = Single::Engine()->GetActionToCatcher();
    if (!pCatcher) return 0;
    return SecondsOf(ThrowChoice(*pCatcher).GetTicToThrow(eBase, eStateToDefender::Throw_Catcher)) +
           (eBase == eBASE::BASE_2 ? LongThrow : 0);
}
float KXCoach::GetStealRunnerTime(eBASE eBase, const KXActionRunner* pRunner) {
    return pRunner ? SecondsOf(pRunner->GetTicToRunner(eBase, eRunnerTypeToRun::Normal, eRunnerTypeToStop::SlidingHead))
                   : 0;
}
int KXCoach::GetStealTic(eBASE eBase, const KXActionRunner* pRunner) {
    const KXActionPitcher* pPitcher = Single::Engine()->GetActionToPitcher();
    const float fWindUp = pPitcher ? pPitcher->GetAnimMaxPlayTime(static_cast<int>(eStateToPitcher::Set_PitchA)) : 0;
    return Single::Timer()->GetFixedTicToSec(fWindUp + GetPitchTime() + GetStealThrowTime(eBase) -
                                             GetStealRunnerTime(eBase, pRunner));
}

// ---- tag-ups

Vec3 KXCoach::GetPosToBase(eBASE eBase) { return Single::GameData()->GetPositionToBase(eBase, 0); }
bool KXCoach::IsTagUpReady(const KXActionRunner* pRunner) {
    const KXGameState* pState = Single::GameState();
    if (!pRunner || Single::Judge()->m_bIsFlyOut || !pState->IsFlyCatchMan()) return false;
    const float fNear = Distance(pState->GetCatchPosOfFirster(), KXHardKXT::GetPosToBase(pRunner->m_eBaseOfMainSafe()));
    if (fNear < Single::HardValue()->f_RUN_TagUpNearDist) return true;
    return Single::Hard()->IsTagUpToTimeCondition(GetTagupThrowTime(pRunner), GetTagupRunnerTime(pRunner));
}
float KXCoach::GetTagupThrowTime(const KXActionRunner* pRunner) {
    const KXGameState* pState = Single::GameState();
    KXActionDefender* pFielder = Single::Engine()->GetActionToDefender(pState->GetCatchBallOfFirster());
    if (!pFielder) return 0;
    return SecondsOf(ThrowChoice(*pFielder).GetTicToThrow(
        pState->GetCatchPosOfFirster(), GetPosToBase(KXHardKXT::GetNextBase(pRunner->m_eBaseOfMainSafe()))));
}
float KXCoach::GetTagupRunnerTime(const KXActionRunner* pRunner) {
    const eBASE eBase = pRunner->m_eBaseOfMainSafe();
    return SecondsOf(pRunner->GetTicToRunner(GetPosToBase(eBase), GetPosToBase(KXHardKXT::GetNextBase(eBase)),
                                             eRunnerTypeToRun::Normal, eRunnerTypeToStop::SlidingHead));
}
