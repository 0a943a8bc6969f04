// Who tries for the next base: throws to a base before the pitch, steals, and runners who wait for a fly to be caught.
#include "Script/Match/Control/KXCoach.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Rules/HardValueTable.h"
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
float SecondsOf(int tics) { return Single::Timer()->GetSecToFixedTic(tics); }
float ByCount(Vec4 v, int count) { return count <= 0 ? v.x : count == 1 ? v.y : count == 2 ? v.z : v.w; }
float ByCount(Vec3 v, int count) { return ByCount(Vec4{v.x, v.y, v.z, v.z}, count); }
}  // namespace

// ---- throws to a base

bool KXCoach::CheckToCheckBaseOfRunner(eBASE base) { return Single::GameState()->IsMainSafeRunner(base); }
bool KXCoach::PitcherCheckSteal(eBASE nextBase, const KXActionHitter* runner) {
    const KXActionCatcher* catcher = Single::Engine()->GetActionToCatcher();
    return catcher && runner && !CheckToCheckBaseOfRunner(nextBase) &&
           runner->Info()->RealRunSpeed() > catcher->Info()->RealThrowing();
}
eBASE KXCoach::GetCheckBase() const {
    const eBASE forced = Single::Hard()->m_eAICheckBase;
    if (forced != eBASE::BASE_NONE && CheckToCheckBaseOfRunner(forced)) return forced;
    const KXGameState* state = Single::GameState();
    const KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
    const KXActionCatcher* catcher = Single::Engine()->GetActionToCatcher();
    const KXTeam* team = GetTeamToDefense();
    if (!pitcher || !catcher || !team || state->m_iPvPStealCount < 1) return eBASE::BASE_NONE;
    if (!KXHardKXT::IsCheckBaseToOutCount() || !KXHardKXT::IsLimitCheckBaseCount(pitcher->m_iCheckCount))
        return eBASE::BASE_NONE;

    eBASE best = eBASE::BASE_NONE;
    const KXPlayerInfo* fastest = nullptr;
    for (const eBASE base : {eBASE::BASE_1, eBASE::BASE_2, eBASE::BASE_3}) {
        const KXActionHitter* runner = state->GetActionToMainSafeBase(base);
        if (!PitcherCheckSteal(KXHardKXT::GetNextBase(base), runner)) continue;
        if (fastest && runner->Info()->RealRunSpeed() <= fastest->RealRunSpeed()) continue;
        fastest = runner->Info();
        best = base;
    }
    if (!fastest) return eBASE::BASE_NONE;
    return KXHardKXT::IsCheckBaseToAILevel(team->GetAILevel()) ? best : eBASE::BASE_NONE;
}

// ---- steals. A runner steals only behind one who steals too.

void KXCoach::SetStealCancle() {
    KXUtil::ForEachToBase321OfRunner([](eBASE, KXActionHitter* runner) {
        runner->CancelStealBase();
        return true;
    });
}
bool KXCoach::SetStealBooking() {
    SetStealCancle();
    if (KXHardKXT::IsTutorialMode()) return false;
    bool booked = false;
    KXUtil::ForEachToBase321OfRunner([&](eBASE, KXActionHitter* runner) {
        if (!IsSteal(runner) || !runner->SetStealBase()) return false;
        return booked = true;
    });
    return booked;
}
bool KXCoach::IsStealBooking() {
    bool booked = false;
    KXUtil::ForEachToBase321OfRunner([&](eBASE, KXActionHitter* runner) { return !(booked = runner->IsStealBase()); });
    return booked;
}

// His speed plays no part: it decides only whether he makes it.
bool KXCoach::IsSteal(const KXActionHitter* runner) {
    if (!runner || runner->IsMainBase(eBASE::BASE_3) || !KXHardKXT::IsStealAIRunnerState()) return false;
    const int leagueTier = ClientGameData::Model<ClientGameData::SeasonInfo>().Get_MyLeagueTier();
    const HardValueTable& values = *Single::HardValue();
    const KXGameState* state = Single::GameState();
    const auto Item = [](const std::vector<float>& list, int index) {
        const float* item = RowOf(list, index);
        return item ? *item : 0;
    };
    const auto Situation = [state] {
        switch (state->GetMainSafeBaseState()) {
        case eSafeBase::Base_2: return 1;
        case eSafeBase::Base_1_2: return 2;
        case eSafeBase::Base_1_3: return 3;
        case eSafeBase::Base_2_3: return 4;
        case eSafeBase::Base_All: return 5;
        default: return 0;
        }
    };
    const int lead = Clamp(state->GetTotalScoreToAttack() - state->GetTotalScoreToDefense(), -2, 2);
    return KXUtil::RandomTrue(
        Item(values.l_RUN_Steal_AILeagueBase, leagueTier - 1) + Item(values.l_RUN_Steal_AIScoreTo, lead + 2) +
        Item(values.l_RUN_Steal_AIBaseCheckTo, Situation()) + ByCount(values.v_RUN_Steal_AIOutTo, state->m_iOutCount) +
        ByCount(values.v_RUN_Steal_AIStrikeTo, state->m_iStrikeCount) +
        ByCount(values.v_RUN_Steal_AIBallTo, state->m_iBallCount));
}

float KXCoach::GetPitchTime() {
    KXBall* ball = Single::Engine()->GetCurrentBall();
    const int frames = ball ? ball->PitchInfo().m_iFrameToAll : 0;
    return frames == 0 ? Single::HardValue()->f_RUN_StealToPitchTime : SecondsOf(frames);
}
float KXCoach::GetStealThrowTime(eBASE base) {
    constexpr float LongThrow = 0.5f;  // seconds more to second base
    const KXActionCatcher* catcher = Single::Engine()->GetActionToCatcher();
    if (!catcher) return 0;
    return SecondsOf(ThrowChoice(*catcher).GetTicToThrow(base, eStateToDefender::Throw_Catcher)) +
           (base == eBASE::BASE_2 ? LongThrow : 0);
}
float KXCoach::GetStealRunnerTime(eBASE base, const KXActionRunner* runner) {
    return runner ? SecondsOf(runner->GetTicToRunner(base, eRunnerTypeToRun::Normal, eRunnerTypeToStop::SlidingHead))
                  : 0;
}
int KXCoach::GetStealTic(eBASE base, const KXActionRunner* runner) {
    const KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
    const float windUp = pitcher ? pitcher->GetAnimMaxPlayTime(static_cast<int>(eStateToPitcher::Set_PitchA)) : 0;
    return Single::Timer()->GetFixedTicToSec(windUp + GetPitchTime() + GetStealThrowTime(base) -
                                             GetStealRunnerTime(base, runner));
}

// ---- tag-ups

Vec3 KXCoach::GetPosToBase(eBASE base) { return Single::GameData()->GetPositionToBase(base, 0); }
bool KXCoach::IsTagUpReady(const KXActionRunner* runner) {
    const KXGameState* state = Single::GameState();
    if (!runner || Single::Judge()->m_bIsFlyOut || !state->IsFlyCatchMan()) return false;
    const float distance =
        Distance(state->GetCatchPosOfFirster(), KXHardKXT::GetPosToBase(runner->m_eBaseOfMainSafe()));
    if (distance < Single::HardValue()->f_RUN_TagUpNearDist) return true;
    return Single::Hard()->IsTagUpToTimeCondition(GetTagupThrowTime(runner), GetTagupRunnerTime(runner));
}
float KXCoach::GetTagupThrowTime(const KXActionRunner* runner) {
    const KXGameState* state = Single::GameState();
    KXActionDefender* fielder = Single::Engine()->GetActionToDefender(state->GetCatchBallOfFirster());
    if (!fielder) return 0;
    return SecondsOf(ThrowChoice(*fielder).GetTicToThrow(
        state->GetCatchPosOfFirster(), GetPosToBase(KXHardKXT::GetNextBase(runner->m_eBaseOfMainSafe()))));
}
float KXCoach::GetTagupRunnerTime(const KXActionRunner* runner) {
    const eBASE base = runner->m_eBaseOfMainSafe();
    return SecondsOf(runner->GetTicToRunner(GetPosToBase(base), GetPosToBase(KXHardKXT::GetNextBase(base)),
                                            eRunnerTypeToRun::Normal, eRunnerTypeToStop::SlidingHead));
}
