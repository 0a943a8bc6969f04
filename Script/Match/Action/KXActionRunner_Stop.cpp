// The end of a run: stops and slides, through first base, across home.
#include "Script/Data/Model/HardValueTable.h"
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
bool IsSlide(Stop eStop) {
    return eStop == Stop::SlidingFeet || eStop == Stop::SlidingHead || eStop == Stop::SlidingHead_Tamberly;
}
}  // namespace

// ---- stopping

void KXActionRunner::SetAnimToStop(eRunnerTypeToRun eRunType, eRunnerTypeToStop eStopType) {
    ChangeToState(GetStateToStopType(eStopType), GetFadeValueOfStoppingToRun(eRunType, eStopType));
    SetDecalToDust(eStopType);
    ExcuteSoundEffectSliding(eStopType);
}
eStateToRunner KXActionRunner::GetStateToStopType(eRunnerTypeToStop eStopType) {
    const auto iStop = static_cast<size_t>(eStopType);
    return iStop < std::size(RunnerStops) ? RunnerStops[iStop].state : Stand_Idle1;
}
float KXActionRunner::GetFadeValueOfStoppingToRun(eRunnerTypeToRun eRunType, eRunnerTypeToStop eStopType) {
    switch (eRunType) {
    case eRunnerTypeToRun::Walk: return eStopType == Stop::Walk ? 0.3f : 0;
    case eRunnerTypeToRun::Slow: return eStopType == Stop::Walk || eStopType == Stop::InToHomeOfHomerun ? 0.3f : 0;
    case eRunnerTypeToRun::Normal:
    case eRunnerTypeToRun::Fast: return eStopType == Stop::Normal || eStopType == Stop::InToBase1 ? 0.2f : 0;
    default: return 0;
    }
}
eStateToRunner KXActionRunner::IdleOrTagUp(eStateToRunner eIdle) const {
    return m_bPossibleTagUp && Info()->IsTagupSpeed() ? Skill_Mirek_Ready : eIdle;
}
eStateToRunner KXActionRunner::GetStateNextToStopState(eStateToRunner eState) const {
    if (eState == RunStop_Slow_End) return IdleOrTagUp(Stand_Idle1);
    if (eState == Runner_Skill_Bertil_Sliding && !IsActiveRunner()) return Runner_Skill_Bertil_Sliding_Out;
    for (const RunnerStopEnd& end : RunnerStopEnds)
        if (end.stop == eState) return end.next;
    return Stand_Idle1;
}
void KXActionRunner::SetDecalToDust(eRunnerTypeToStop eStopType) {
    using enum eDirectionToSliding;
    if (!Single::Hard()->LowGameOptionToAll()) return;
    eDirectionToSliding& eDust = Info()->eSlidingDir;
    if (eDust != None) {
        eDust = Double;
    } else if (IsSlide(eStopType)) {
        eDust = eStopType == Stop::SlidingFeet ? Back : Front;
    }
}
void KXActionRunner::ExcuteSoundEffectSliding(eRunnerTypeToStop eStopType) {
    if (IsSlide(eStopType)) PlaySound(eSoundID::SoundEffect_Sliding);
}
bool KXActionRunner::SetAnimToNextStop(eStateToRunner eStopState) {
    ChangeToState(GetStateNextToStopState(eStopState), 0.2f);
    return true;
}

float KXActionRunner::GetSpeedToDicline(eRunnerTypeToRun eRunType, eRunnerTypeToStop eStopType) const {
    if (eRunType == eRunnerTypeToRun::None || eStopType == Stop::None) return 0;
    const int iTic = GetTicToStopType(eStopType);
    return iTic == 0 ? 0
                     : GetSpeedToRunType(eRunType) * (1 - GetDiclineToStopType(eStopType)) / static_cast<float>(iTic);
}
void KXActionRunner::OnFixedUpdateToStopping(int iStateID) {
    MoveToRunner();
    SetDiclineSpeed(GetSpeedToDicline(m_eRunType(), m_eStopType()));
    if (m_eAimRun() >= eRunnerAimToRun::AdvanceToNormal && m_eAimRun() <= eRunnerAimToRun::RunToStealHitplay)
        CheckStoppingToStop(static_cast<eStateToRunner>(iStateID));
}
bool KXActionRunner::CheckStoppingToStop(eStateToRunner eState) {
    const bool bHeld = IsStopCheck() && Single::GameState()->IsSafeRunner(m_eBaseOfDest()) &&
                       GetDistToBase(m_eBaseOfDest()) <= HeldBase;
    return (bHeld || IsInPoint(m_vTarget())) && SetAnimToNextStop(eState);
}

void KXActionRunner::OnEnterAniIdle(int, int) {
    const SkillData* pSkill = Info()->GetSkillData();
    if (pSkill && (pSkill->Condition == eSkillCondition::StealingPerfect ||
                   pSkill->Condition == eSkillCondition::RunningAcceleration))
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
    const bool bStays = Single::GameStep()->IsCurrentStep({eGameStep::CheckPlay, eGameStep::StealPlay});
    ChangeToState(bStays ? KXUtil::RandomN(Lying) : IdleOrTagUp(KXUtil::RandomN(Standing)), 0);
}

// ---- slides

namespace {
constexpr int Landing = 15;  // frame
}
void KXActionRunner::OnFrameUpdateToFeetSliding(int, int iFrame) {
    if (iFrame == Landing) PlayEffectAt(Fx_TackleLand, BodyBone);
}
void KXActionRunner::OnFrameUpdateToHeadSliding(int, int iFrame) {
    if (iFrame == Landing) PlayEffectAt(Fx_TackleLand, HandBoneSpine1);
}
void KXActionRunner::OnFrameUpdateToHeadSliding_Tamberly(int, int iFrame) {
    if (iFrame == Landing) PlayEffectAt(FX_Skill_Tamberly_01, HandBoneSpine1);
}
void KXActionRunner::OnEnterSlidingHead_Tamberly(int, int) { m_fSpeed(m_fSpeed() * (1 + Info()->GetHeadFirst(false))); }
void KXActionRunner::OnEnterAnimToSlidingHead_Bertil(int, int) { PlayEffectTogether(FX_Skill_Bertil_03); }

// ---- through first base, and home

void KXActionRunner::CheckRunToSafeBase(eBASE eBase) {
    const eBASE eDest = m_eBaseOfDest();
    if (IsStopCheck() && IsSafeRunner(eDest) && GetDistToBase(eDest) <= HeldBase) {
        ChangeToState(RunStop_Normal_End, 0.2f);
        return;
    }
    if (!CheckExceptionToActive()) return;
    // A runner who follows another client's reports may come in beside the plate: he has reached it once he is past it.
    const Vec3 vBase = GetPosToBase(eBase);
    const bool bPast = eBase == BASE_HOME && Dot(Actor->GetPosition(true) - vBase, m_vDirection()) > 0;
    if (!bPast && !IsArrivePos(vBase)) return;
    const KXBall* pBall = Single::Engine()->GetCurrentBall();
    if (eBase == BASE_HOME && ((pBall && pBall->IsHitFlyBall()) || Single::Judge()->IsFoulGrounded())) {
        Single::Judge()->AddHomeInKeppPlayer(Info()->eOrderID);  // until it is clear that the run counts
        SetFlowActionToRunStop();
    } else {
        SafeBase(eBase);
    }
}
void KXActionRunner::OnFixedUpdateToRunStop1B(int iStateID) {
    SlideOn();
    CheckRunToSafeBase(BASE_1);
    const HardValueTable* pValue = Single::HardValue();
    const float fPart = GetAnimPlayBack(iStateID);
    if (fPart > 0.34f)
        SetDiclineSpeed(m_fSpeed() *
                        (fPart > 0.67f ? pValue->f_RUN_DeclineToBase1Of40 : pValue->f_RUN_DeclineToBase1Of20));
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
void KXActionRunner::OnFixedUpdateToTauntHomerun(int iStateID, int iFrame) {
    constexpr int OnThePlate = 222;
    if (iFrame == OnThePlate) OnEnterToStopHomerun(iStateID, iFrame);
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
