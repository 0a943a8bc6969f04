// The end of a run: stops and slides, through first base, across home.
#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Framework/Ids/eCommonEffect.h"
#include "Script/Framework/Ids/eSoundID.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionRunner.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/States/RunnerStops.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"

using enum eBASE;
using enum eCommonEffect;
using Stop = eRunnerTypeToStop;

namespace {
constexpr float HeldBase = 2;  // metres: so near a base that another one holds he comes to a stand
bool IsSlide(Stop stop) {
    return stop == Stop::SlidingFeet || stop == Stop::SlidingHead || stop == Stop::SlidingHead_Tamberly;
}
}  // namespace

// ---- stopping

void KXActionRunner::SetAnimToStop(eRunnerTypeToRun runType, eRunnerTypeToStop stopType) {
    ChangeToState(GetStateToStopType(stopType), GetFadeValueOfStoppingToRun(runType, stopType));
    SetDecalToDust(stopType);
    ExcuteSoundEffectSliding(stopType);
}
eStateToRunner KXActionRunner::GetStateToStopType(eRunnerTypeToStop stopType) {
    const auto index = static_cast<size_t>(stopType);
    return index < std::size(RunnerStops) ? RunnerStops[index].state : Stand_Idle1;
}
float KXActionRunner::GetFadeValueOfStoppingToRun(eRunnerTypeToRun runType, eRunnerTypeToStop stopType) {
    switch (runType) {
    case eRunnerTypeToRun::Walk: return stopType == Stop::Walk ? 0.3f : 0;
    case eRunnerTypeToRun::Slow: return stopType == Stop::Walk || stopType == Stop::InToHomeOfHomerun ? 0.3f : 0;
    case eRunnerTypeToRun::Normal:
    case eRunnerTypeToRun::Fast: return stopType == Stop::Normal || stopType == Stop::InToBase1 ? 0.2f : 0;
    default: return 0;
    }
}
eStateToRunner KXActionRunner::IdleOrTagUp(eStateToRunner idle) const {
    return m_bPossibleTagUp && Info()->IsTagupSpeed() ? Skill_Mirek_Ready : idle;
}
eStateToRunner KXActionRunner::GetStateNextToStopState(eStateToRunner state) const {
    if (state == RunStop_Slow_End) return IdleOrTagUp(Stand_Idle1);
    if (state == Runner_Skill_Bertil_Sliding && !IsActiveRunner()) return Runner_Skill_Bertil_Sliding_Out;
    for (const RunnerStopEnd& end : RunnerStopEnds)
        if (end.stop == state) return end.next;
    return Stand_Idle1;
}
void KXActionRunner::SetDecalToDust(eRunnerTypeToStop stopType) {
    using enum eDirectionToSliding;
    if (!Single::Hard()->LowGameOptionToAll()) return;
    eDirectionToSliding& slidingDirection = Info()->eSlidingDir;
    if (slidingDirection != None) {
        slidingDirection = Double;
    } else if (IsSlide(stopType)) {
        slidingDirection = stopType == Stop::SlidingFeet ? Back : Front;
    }
}
void KXActionRunner::ExcuteSoundEffectSliding(eRunnerTypeToStop stopType) {
    if (IsSlide(stopType)) PlaySound(eSoundID::SoundEffect_Sliding);
}
bool KXActionRunner::SetAnimToNextStop(eStateToRunner stopState) {
    ChangeToState(GetStateNextToStopState(stopState), 0.2f);
    return true;
}

float KXActionRunner::GetSpeedToDicline(eRunnerTypeToRun runType, eRunnerTypeToStop stopType) const {
    if (runType == eRunnerTypeToRun::None || stopType == Stop::None) return 0;
    const int tics = GetTicToStopType(stopType);
    return tics == 0 ? 0 : GetSpeedToRunType(runType) * (1 - GetDiclineToStopType(stopType)) / static_cast<float>(tics);
}
void KXActionRunner::OnFixedUpdateToStopping(int stateID) {
    MoveToRunner();
    SetDiclineSpeed(GetSpeedToDicline(m_eRunType(), m_eStopType()));
    if (m_eAimRun() >= eRunnerAimToRun::AdvanceToNormal && m_eAimRun() <= eRunnerAimToRun::RunToStealHitplay)
        CheckStoppingToStop(static_cast<eStateToRunner>(stateID));
}
bool KXActionRunner::CheckStoppingToStop(eStateToRunner state) {
    const bool held = IsStopCheck() && Single::GameState()->IsSafeRunner(m_eBaseOfDest()) &&
                      GetDistToBase(m_eBaseOfDest()) <= HeldBase;
    return (held || IsInPoint(m_vTarget())) && SetAnimToNextStop(state);
}

void KXActionRunner::OnEnterAniIdle(int, int) {
    const SkillData* skill = Info()->GetSkillData();
    if (skill && (skill->Condition == eSkillCondition::StealingPerfect ||
                  skill->Condition == eSkillCondition::RunningAcceleration))
        StopSkillEffect();
}
void KXActionRunner::OnEndAnimToRunStopSlowEnd(int, int) { SetAnimToStandIdle(); }
void KXActionRunner::OnEndAnimToRunStopNormalEnd(int, int) {
    if (IdleOrTagUp(Stand_Idle1) == Skill_Mirek_Ready) ChangeToState(Skill_Mirek_Ready, 0);
}
void KXActionRunner::OnEndAnimaSliding(int, int) {
    static const std::vector Lying{Sliding_head_Stand_Idle1, Sliding_head_Stand_Idle2, Sliding_head_Stand_Idle3};
    static const std::vector Standing{Stand_Idle1, Stand_Idle2};
    if (!IsActiveRunner()) return;
    const bool staysDown = Single::GameStep()->IsCurrentStep({eGameStep::CheckPlay, eGameStep::StealPlay});
    ChangeToState(staysDown ? KXUtil::RandomN(Lying) : IdleOrTagUp(KXUtil::RandomN(Standing)), 0);
}

// ---- slides

namespace {
constexpr int Landing = 15;  // frame
}
void KXActionRunner::OnFrameUpdateToFeetSliding(int, int frame) {
    if (frame == Landing) PlayEffectAt(Fx_TackleLand, BodyBone);
}
void KXActionRunner::OnFrameUpdateToHeadSliding(int, int frame) {
    if (frame == Landing) PlayEffectAt(Fx_TackleLand, HandBoneSpine1);
}
void KXActionRunner::OnFrameUpdateToHeadSliding_Tamberly(int, int frame) {
    if (frame == Landing) PlayEffectAt(FX_Skill_Tamberly_01, HandBoneSpine1);
}
void KXActionRunner::OnEnterSlidingHead_Tamberly(int, int) { m_fSpeed(m_fSpeed() * (1 + Info()->GetHeadFirst(false))); }
void KXActionRunner::OnEnterAnimToSlidingHead_Bertil(int, int) { PlayEffectTogether(FX_Skill_Bertil_03); }

// ---- through first base, and home

void KXActionRunner::CheckRunToSafeBase(eBASE base) {
    const eBASE goalBase = m_eBaseOfDest();
    if (IsStopCheck() && IsSafeRunner(goalBase) && GetDistToBase(goalBase) <= HeldBase) {
        ChangeToState(RunStop_Normal_End, 0.2f);
        return;
    }
    if (!CheckExceptionToActive()) return;
    // A runner who follows another client's reports may come in beside the plate: he has reached it once he is past it.
    const Vec3 basePos = GetPosToBase(base);
    const bool isPast = base == BASE_HOME && Dot(Actor->GetPosition(true) - basePos, m_vDirection()) > 0;
    if (!isPast && !IsArrivePos(basePos)) return;
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    if (base == BASE_HOME && ((ball && ball->IsHitFlyBall()) || Single::Judge()->IsFoulGrounded())) {
        Single::Judge()->AddHomeInKeppPlayer(Info()->eOrderID);  // until it is clear that the run counts
        SetFlowActionToRunStop();
    } else {
        SafeBase(base);
    }
}
void KXActionRunner::OnFixedUpdateToRunStop1B(int stateID) {
    SlideOn();
    CheckRunToSafeBase(BASE_1);
    const HardValueTable* values = Single::HardValue();
    const float part = GetAnimPlayBack(stateID);
    if (part > 0.34f)
        SetDiclineSpeed(m_fSpeed() *
                        (part > 0.67f ? values->f_RUN_DeclineToBase1Of40 : values->f_RUN_DeclineToBase1Of20));
}
void KXActionRunner::OnEndAnimToRunStop1B(int, int) { SetAnimToRun(GetRPToCombackOfBase1()); }
void KXActionRunner::OnFixedUpdateToRunStopHome(int) {
    SlideOn();
    CheckRunToSafeBase(BASE_HOME);
    SetDiclineSpeed(0.02f);
}

// ---- home runs

void KXActionRunner::OnEnterToStopHomerun(int, int) {
    WriteRecordToSafe(BASE_HOME);
    SendEventToSafe(BASE_HOME);
}
void KXActionRunner::OnFixedUpdateToTauntHomerun(int stateID, int frame) {
    constexpr int OnThePlate = 222;
    if (frame == OnThePlate) OnEnterToStopHomerun(stateID, frame);
}

// ---- over the plate in a somersault

void KXActionRunner::OnChangeAnimToAcrobaticsPlate(int, int) {
    m_bAcrobaticsPlateSafeBase = false;
    PlayEffect(Fx_Skill_Acrobatics_Plate_Start);
    PlayEffect(Fx_Skill_Acrobatics_Plate_End);
}
void KXActionRunner::OnFixedUpdateToAcrobaticsPlate(int) {
    SlideOn();
    CheckRunToSafeBase(BASE_HOME);
    AcrobaticsPlateSafeBase();
}
void KXActionRunner::OnEndAnimToAcrobaticsPlate(int, int) {
    if (IsActiveRunner()) {
        SetAnimToStop(eRunnerTypeToRun::Normal, Stop::InToHomeOfNormal);
        return;
    }
    ChangeToState(RunStop_Home, 0.2f);
    SetFlowActionToOut();
}
