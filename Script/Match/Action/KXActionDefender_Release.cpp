// A throw from its order to the moment when the ball leaves the hand, and what a fielder does who keeps the ball.
#include "Script/Data/Model/HardValueTable.h"
#include "Script/Framework/KXMath.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Match/Action/DefenderShow.h"
#include "Script/Match/Action/FielderHelpers.h"
#include "Script/Match/Action/HeldBallChoice.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/States/DefenderSets.h"
#include "Script/Match/Action/States/HoldFrames.h"
#include "Script/Match/Action/ThrowChoice.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Ball/Skill/KXSkill.h"
#include "Script/Match/Engine/KXGameData.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/KXUtil_Field.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Engine/Rules/KXRecorder.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Players/KXPlayerInfo.h"

using enum eStateToDefender;
using Motion = KXActionDefender::Motion;
using namespace FielderHelpers;

namespace {
struct Range {
    float fMin = 0, fMax = 0;
    float Draw(float fPart = 1) const { return KXUtil::RandomRange(fMin * fPart, fMax * fPart); }
};
struct Scatter {                  // of a throw round its receiver
    Range angle, beyond, height;  // degrees, metres, metres
};
constexpr Range ByAHand{-0.1f, 0.1f};

Scatter ScatterAt(float fDist, bool bToOutfield) {
    constexpr float Short = 20, Long = 43, Longest = 70;
    if (fDist <= Long && !(fDist > Short && bToOutfield)) return {{}, {}, ByAHand};
    return {fDist > Long && fDist <= Longest ? Range{-3.3f, 3.3f} : Range{-3, 3},
            {0, fDist > Longest ? 3.0f : 2.0f},
            {-1.1f, 1.5f}};
}
bool IsThrownBackwards(int iStateID) {
    return IsFrom(iStateID, Dash_Catch_Throw_Backhand_High_Back, Dash_Catch_Throw_Backhand_Low_Back) ||
           IsFrom(iStateID, Dash_Catch_Throw_Forehand_High_Back, Dash_Catch_Throw_Forehand_Low_Back);
}
// Of his glove, metres.
float HandHeight(const KXActionDefender& catcher) { return static_cast<float>(catcher.Info()->iHeight()) * 0.0065f; }
int ReleaseFrame(const KXActionDefender& fielder, int iStateID) {
    return ThrowChoice(fielder).GetFrameToThrow(static_cast<eStateToDefender>(iStateID), false);
}
std::string EventName(eDefensePosition ePosition) { return Format("ThrowEvent_{0}", NameOf(ePosition)); }
}  // namespace

// ---- the order

ThrowStart KXActionDefender::SetAnimThrowToBase(eStateToDefender eThrowMotion, eBASE eThrowBase, eThrowAim eAim,
                                                eDefensePosition eThrowCatcher) {
    if (ThrowChoice::IsThrowGroupA(eThrowMotion)) m_fAnimFadeValue = 0.2f;
    return SetAnimThrow(eThrowMotion, KXHardKXT::GetPosToBase(eThrowBase, true), eThrowBase, eAim, eThrowCatcher);
}
bool KXActionDefender::IsRealThrow(const CheckAIResultToCatchedAction&) { return true; }

ThrowStart KXActionDefender::SetAnimThrow(eStateToDefender eThrowMotion, Vec3 vThrowPos, eBASE eThrowBase,
                                          eThrowAim eAim, eDefensePosition eCatcher) {
    if (!ThrowChoice::IsThrowState(eThrowMotion)) {
        KXUtil::LogError("송구명령이 왔는데 송구모션이 아닙니다.(수비:{0}, 송구:{1})", NameOf(GetDefensePos()),
                         NameOf(eThrowMotion));
        return {};
    }
    KXActionDefender* pCatcher = Single::Engine()->GetActionToDefender(eCatcher);
    if (!pCatcher) {
        KXUtil::LogError("송구하려고 하는데 받을 녀석이 없답니다!!!({0})", NameOf(GetDefensePos()));
        return {};
    }
    Vec3 vCatch = ReadyToThrowCatcher(vThrowPos, eCatcher);
    vCatch.y = HandHeight(*pCatcher);
    const float fRatio = 1 + Info()->GetStatToAddThrow(true) + Info()->GetStatToAddThrowBySkill() +
                         Info()->GetStatToAddThrowByJumpCatchThrowSkill();
    ThrowAimed aim;
    aim.vPos = vCatch;
    if (!KXHardKXT::IsTutorialMode() && !Info()->GetThrowAccuracySkill(true))
        aim = AimOfThrow(vCatch, pCatcher, eThrowBase, fRatio);
    ThrowStart start = StartThrow(
        {eThrowMotion, eThrowBase, eAim, eCatcher, vCatch, aim, ThrowSpeedOf(aim.vPos, eCatcher, fRatio), {}});
    if (aim.bError) {
        start.bSavesBatter = aim.bHard && WouldBeatBatter(eThrowBase, vCatch, start.iWaitTic);
        Single::Recorder()->WriteRecordToThrowError(Actor, start.bSavesBatter);
    }
    return start;
}
ThrowStart KXActionDefender::StartThrow(const ThrowPlan& plan) {
    const ThrowAimed& aim = plan.aim;
    KXUtil::ForEachToDefender([&](KXActionDefender* pDefender) {
        ThrowActionInfo& info = pDefender->m_pThrowInfo;
        info.m_vThrowCatchPos = plan.vCatchPos;
        info.m_vThrowPos = aim.vPos;
        info.m_iDelayTic = aim.iDelayTic;
        info.m_eThrowCatchDefPos = plan.eCatcher;
        info.m_bIsError = aim.bHard;
        info.m_eThrowerDefPos = GetDefensePos();
    });
    m_pThrowInfo.m_eThrowBase = plan.eBase;
    m_pThrowInfo.m_fThrowSpeed = plan.fSpeed;
    m_pThrowInfo.m_fThrowHigh = ThrowChoice(*this).GetThrowHighToThrowDist2(aim.vPos);
    m_pThrowInfo.m_eAim = plan.eAim;
    m_pThrowInfo.m_bIsRealThrow = true;

    const int iWait = plan.iWaitTic
                          ? *plan.iWaitTic
                          : std::max(ThrowChoice(*this).GetThrowWaitTic(plan.eCatcher, plan.vCatchPos, plan.eMotion),
                                     ThrowChoice(*this).GetThrowWaitTicForCurrentState());
    WaitAnimToThrow(plan.eMotion, iWait);
    return {true, iWait, aim.bError};
}
bool KXActionDefender::WouldBeatBatter(eBASE eBase, Vec3 vCatchPos, int iWaitTic) const {
    const KXActionHitter* pHitter = Single::Engine()->GetActionToNowHitter(false);
    if (!pHitter || pHitter->m_eBaseOfNext() != eBase) return false;
    const int iThrow = GetTicToMove(Actor->GetPosition(), vCatchPos, Info()->GetStatToThrowSpeed(1));
    return pHitter->GetTicToRunner(eBase, eRunnerTypeToRun::Normal, eRunnerTypeToStop::Normal) >= iWaitTic + iThrow;
}

Vec3 KXActionDefender::ReadyToThrowCatcher(Vec3 vThrowPos, eDefensePosition eCatcher) {
    KXActionDefender* pCatcher = Single::Engine()->GetActionToDefender(eCatcher);
    const Vec3 vGround = vThrowPos.Flat();
    if (!pCatcher) return vGround;
    Vec3 vCatch = vGround;
    pCatcher->m_bFakeCatch = false;
    if (pCatcher->IsInPoint(vGround)) {
        pCatcher->SetAnimIdle(eDefenderAimToWait::CatchToThrowBall);
        vCatch = pCatcher->Actor->GetPosition(true);
    } else {
        pCatcher->SetAnimRunToPosition(eDefenderTypeToRun::Normal, eDefenderAimToRun::CatchToThrowBall, vGround, {}, 0,
                                       NoAngle);
    }
    pCatcher->SetLookBallToRunning();
    return vCatch;
}

// ---- how good it is

ThrowAimed KXActionDefender::AimOfThrow(Vec3 vCatchPos, KXActionDefender* pCatcher, eBASE eThrowBase, float fRatio) {
    constexpr int Reaction = 15;  // ticks
    ThrowAimed aim;
    aim.vPos = vCatchPos;
    if (KXUtil::RandomTrue(Clamp(1 - Info()->GetNotNoamllizeStatToThrow() / 800, 0.5f, 1.0f)))
        Stray(aim, *pCatcher, eThrowBase);
    const int iBall =
        ThrowChoice::GetThrowTicToMove(Actor->GetPosition(), aim.vPos, Info()->GetStatToThrowSpeed(fRatio));
    aim.iDelayTic =
        iBall - GetTicToMove(vCatchPos, aim.vPos, pCatcher->Info()->GetStatToRunSpeedOfDefender()) - Reaction;
    return aim;
}

bool KXActionDefender::IsThrowError(const KXActionDefender& catcher, eBASE eThrowBase, float fDist) {
    constexpr float Near = 18, Far = 70;
    KXPlayerInfo* pInfo = Info();
    const bool bPitcher = GetDefensePos() == eDefensePosition::PITCHER;
    const KXActor* pHitter = Single::Engine()->GetActorToNowHitter();
    const float fBest = Clamp(bPitcher ? 0.98f : pInfo->GetStatToThrowError(), pInfo->GetDefaultThrowErrorMin(),
                              pInfo->GetDefaultThrowErrorMax());
    const float fGood = (fBest - KXHardKXT::GetPlusThrowError(pInfo->Health, bPitcher)) *
                        catcher.Info()->GetThrowErrorMinus() * (pHitter ? pHitter->m_pInfo->GetThrowErrorPlus() : 1);
    KXUtil::Log("Ingame balance - 스탯에 의한 에러 확률: {0},Info.GetDefaultThrowErrorMin :{1}, "
                "Info.GetDefaultThrowErrorMax :{2}",
                fBest, pInfo->GetDefaultThrowErrorMin(), pInfo->GetDefaultThrowErrorMax());
    const bool bMayFail =
        GetDefensePos() != eDefensePosition::CATCHER && eThrowBase != eBASE::BASE_NONE && fDist > Near && fDist < Far;
    return (bMayFail && !KXUtil::RandomTrue(fGood)) || m_fThrowControll == 0 || Single::Hard()->ThrowError();
}

void KXActionDefender::Stray(ThrowAimed& aim, const KXActionDefender& catcher, eBASE eThrowBase) {
    constexpr float OutfieldFrom = 60;  // metres from home
    const Vec3 vSelf = Actor->GetPosition(), vCatch = aim.vPos;
    const float fDist = Distance(vSelf, vCatch);
    Scatter scatter = ScatterAt(fDist, catcher.Actor->GetPosition().z > OutfieldFrom);
    aim.bError = IsThrowError(catcher, eThrowBase, fDist);
    if (aim.bError) {
        if (KXActor* pPitcher = Single::Engine()->GetActorToPitcher())
            pPitcher->m_pInfo->SkillRecordInfo.SetErrorBuff();
        const float fHard = Info()->GetDefThrowErrorHardPercent(fDist);
        aim.bHard = KXUtil::RandomTrue(fHard);
        KXUtil::Log("Ingame balance - 송구 Hard 에러 확률: {0}, IsHard:{1}", fHard, aim.bHard);
        PlayEffectToError();
        scatter = {{0, 9}, aim.bHard ? Range{5, 10.5f} : Range{-0.5f, 0.5f}, {-1.7f, 2.7f}};
    }
    if (Single::Judge()->m_bIsSteal && GetDefensePos() == eDefensePosition::CATCHER) scatter = {{-3, 3}, {}, ByAHand};
    if (catcher.m_eActionState != eDefenderActionState::IdleToWithOutBall) {  // to the side that he comes from
        const bool bFromRight = KXPhysicsKXT::GetAngleToPosition(vCatch, catcher.Actor->GetPosition()) > 0;
        (bFromRight ? scatter.angle.fMin : scatter.angle.fMax) = 0;
    }

    const Vec3 vWay = (vCatch - vSelf).Flat(), vUnit = vWay.Normalized();
    const auto Thrown = [&](float fPart) {  // from his feet; the height is that above or below the glove
        const float fBeyond = scatter.beyond.Draw(fPart), fAngle = scatter.angle.Draw(fPart),
                    fHeight = scatter.height.Draw();
        const Vec3 vThrow = Quat::Around(Axis::Up, fAngle) * (vWay + vUnit * fBeyond);
        return Vec3{vThrow.x, fHeight, vThrow.z};
    };
    if (aim.bError) {
        constexpr float Width = 2;  // degrees that remain at one end of the range
        Range& angle = scatter.angle;
        if (angle.fMin == 0 || (angle.fMax != 0 && KXUtil::RandomTrue(0.5f))) {
            angle.fMin = angle.fMax - Width;
        } else {
            angle.fMax = angle.fMin + Width;
        }
        aim.vPos = vSelf + Thrown(1);
        return;
    }
    const KXGameData* pData = Single::GameData();
    const float fBestStat = (IsOutfielder(Info()) ? pData->m_vDefThrowMinMaxGapOut : pData->m_vDefThrowMinMaxGap).y;
    const float fMistake = Single::HardValue()->f_DEF_ThrowMistakeValue,
                fSkill = KXMath::Divide(Info()->GetNotNoamllizeStatToThrow(), fBestStat) * fMistake;
    const float fPart = fSkill < 0 ? 1 : 1 - std::min(fSkill, fMistake);
    const Vec3 vThrow = Thrown(fPart);
    aim.vPos = Actor->GetPosition(true) +
               Vec3{vThrow.x, HandHeight(catcher) + fPart * vThrow.y, vThrow.z} * Info()->GetAccuracyThrow();
}

// The speed in metres a second. A skill that adds to it is noted for what the ball and the receiver show.
float KXActionDefender::ThrowSpeedOf(Vec3 vThrowPos, eDefensePosition eCatcher, float fRatio) {
    KXPlayerInfo* pInfo = Info();
    float fSpeed = pInfo->GetStatToThrowSpeed(fRatio);
    const SkillData* pSkill = pInfo->GetSkillData();
    if (!pSkill) return fSpeed;
    KXSkillRecordInfo& record = pInfo->SkillRecordInfo;
    auto Add = [&](int iSpecial) {
        fSpeed *= 1 + static_cast<float>(pSkill->Special(iSpecial)) * 0.01f;
        record.nSkillStateValue = pSkill->SkillID;
    };
    if (pSkill->Condition == eSkillCondition::ThrowSpeed && pInfo->IsThrowSpeedMotion(false) &&
        ThrowChoice(*this).GetThrowDistID(vThrowPos) != eThrowDist::Shortest) {
        if (record.nSkillStateValue == -1) {
            Add(1);
        } else {
            record.nSkillStateValue = 0;
        }
    }
    if (pInfo->IsFlyoutThrowUp()) Add(2);
    if (IsActiveSkill(eSkillCondition::AcrobaticCatch)) Add(2);
    if (IsActiveSkill(eSkillCondition::JustTimingBuff)) {
        record.nSkillStateValue = pSkill->SkillID;
        record.listSkillStateBuffValue.push_back(static_cast<int>(eSkillCondition::JustTimingBuff));
    }
    if (pInfo->IsGunSlingerActivated()) Add(2);
    const eDefensePosition eSelf = GetDefensePos();
    const bool bKeystone = (eSelf == eDefensePosition::BASE2 && eCatcher == eDefensePosition::SHORTSTOP) ||
                           (eSelf == eDefensePosition::SHORTSTOP && eCatcher == eDefensePosition::BASE2);
    if (bKeystone && pInfo->IsOnCondition(eSkillCondition::SS2BStatUp)) {
        fSpeed *= 1 + static_cast<float>(pSkill->Special(3)) * 0.01f;
        record.listSkillStateBuffValue.push_back(static_cast<int>(eSkillCondition::SS2BStatUp));
    }
    if (KXSkill* pObject = pInfo->GetSkillObject())
        fSpeed *= 1 + static_cast<float>(pObject->GetThrowSpeedBySkill(pInfo)) * 0.01f;
    return fSpeed;
}

// ---- the motion

void KXActionDefender::WaitAnimToThrow(eStateToDefender eThrowMotion, int iWaitTic) {
    m_pThrowInfo.m_bIsWaitThrow = true;
    m_pRunInfo.m_fSpeed = 0;
    const std::string strEvent = EventName(GetDefensePos());
    Single::Timer()->DelTimeEvent(strEvent);
    Callback<> pThrow(this, "OnTimeEventToThrow", [=, this] { OnTimeEventToThrow(eThrowMotion); });
    Single::Timer()->AddTimeEvent(strEvent, TimeEvent(std::move(pThrow), iWaitTic));
}
void KXActionDefender::OnTimeEventToThrow(eStateToDefender eThrowMotion) {
    if (!m_pThrowInfo.IsThrowWaitting()) return;
    const Vec3 vThrow = m_pThrowInfo.m_vThrowPos;
    if (ThrowChoice::IsThrowGroupA(eThrowMotion)) m_fAnimFadeValue = 0.2f;
    ChangeToState(eThrowMotion, 0);
    if (!ThrowChoice::IsSkillThrow(eThrowMotion) && !ThrowChoice::IsThrowGroupE(eThrowMotion)) Actor->SetLook(vThrow);
    m_pThrowInfo.m_bIsWaitThrow = false;
}

void KXActionDefender::OnEnterThrowBallAni(int iStateID, int) {
    m_bCathchingAction = false;
    TimeScale = Info()->GetThrowSpeed() * (Info()->GetDefenseAnimationSpeed() + 1);
    if (Info()->IsThrowSpeedMotion(true) &&
        ThrowChoice(*this).GetThrowDistID(m_pThrowInfo.m_vThrowPos) != eThrowDist::Shortest) {
        TimeScale = 0.8f;
        DefenderShow::Effect(eCommonEffect::FX_Skill_Velko_01, Body());
    }
    if (!KXHardKXT::IsRealPvPMode() || Single::GameState()->m_bIsUserAttacker) return;
    const float fTime = KXMath::Divide(GetAnimMaxPlayTime(iStateID), TimeScale);
    if (fTime > 0) TimeScale = fTime / (fTime + KXPvPMgr::Instance()->GetPingTime());  // the other client sees it later
}
void KXActionDefender::OnEnterSkill_Brannoch(int iStateID, int iFrame) {
    OnEnterThrowBallAni(iStateID, iFrame);
    DefenderShow::Effect(eCommonEffect::FX_Skill_Brannoch_01, Body());
    DefenderShow::Effect(eCommonEffect::FX_Skill_Brannoch_02, Body());
}
void KXActionDefender::OnEnterDashCatch_Throw(int iStateID, int iFrame) {
    DefenderShow::Effect(eCommonEffect::FX_Skill_Quorin_03, Body());
    OnEnterThrowBallAni(iStateID, iFrame);
}
void KXActionDefender::OnEnterRunnigHandThrow_Low(int iStateID, int iFrame) {
    OnEnterThrowBallAni(iStateID, iFrame);
    DefenderShow::Effect(eCommonEffect::FX_Skill_Barehands_Trail, Body());
}
void KXActionDefender::OnEnterThrowBallAniForTeo(int iStateID, int iFrame) {
    OnEnterThrowBallAni(iStateID, iFrame);
    DefenderShow::Effect(eCommonEffect::FX_Skill_Teo_02, Body());
}

// ---- the ball leaves the hand

bool KXActionDefender::CheckExceptionToThrow() const {
    if (!IsHaveBall())
        return KXUtil::ErrorReturn(false, "코드체크필수!! 송구를 해야될 타이밍인데 내가 공을 잡고 있지 않다고?\?!!");
    if (m_pThrowInfo.m_fThrowSpeed == 0)
        return KXUtil::ErrorReturn(false, "코드체크필수!! 송구를 해야될 타이밍인데 송구속도가 0이라고?\?\?!!");
    return KXUtil::Verify(!(m_pThrowInfo.m_vThrowPos == Vec3{}),
                          "코드체크필수!! 송구를 해야될 타이밍인데 송구위치가 0이라고?\?\?!!");
}
void KXActionDefender::ReleaseBall() {
    m_bThrowAction = false;
    if (IsBallState(eBallState::None)) return;   // the play has ended in this very tick
    if (IsPvPAttack() && !IsHaveBall()) return;  // the other client has already reported the catch of this throw
    if (!CheckExceptionToThrow()) return;
    const ThrowActionInfo info = m_pThrowInfo;
    BaseFlyInfo flight;
    flight.SetInfo(info.m_fThrowSpeed, {}, HandBone->Position(), info.m_vThrowPos);
    Ball()->SetThrowToDefense(flight, info.m_fThrowHigh, info.m_eThrowBase, info.m_eAim, GetDefensePos(),
                              info.m_eThrowCatchDefPos, info.m_SyncTic);
    const eThrowDist eDist = ThrowChoice(*this).GetThrowDistID(info.m_vThrowPos);
    m_pThrowInfo.Initialize();
    ActiveEffectByBuf();
    ExcuteSoundEffect_Throwing(eDist);
}
void KXActionDefender::OnFrameUpdateToThrow(int iStateID, int iFrame) {
    if (iFrame != ReleaseFrame(*this, iStateID)) return;
    using enum eCommonEffect;
    if (const SkillData* pSkill = Info()->GetSkillData()) {
        if (Info()->IsThrowSpeedMotion(true) &&
            ThrowChoice(*this).GetThrowDistID(m_pThrowInfo.m_vThrowPos) != eThrowDist::Shortest) {
            for (eCommonEffect eEffect : {FX_Skill_Velko_02, FX_Skill_Velko_03, FX_Skill_Velko_05})
                DefenderShow::Effect(eEffect, Body());
        }
        if (Info()->IsFlyoutThrowUp()) {
            DefenderShow::Effect(FX_Skill_Velu_01, Body());
            DefenderShow::Effect(FX_Skill_Velu_02, Body());
            DefenderShow::Sound(eSoundID::Soundeffect_skill_velu_throw, Body());
        }
        if (Info()->IsOnCondition(eSkillCondition::TieStatThrowRunspeedUp)) {
            PlayEffectTogether(FX_Skill_Dov_03);
            m_lstActivatedSkill.push_back(pSkill->SkillID);
        }
        if (Info()->IsGunSlingerActivated()) DefenderShow::Effect(FX_Skill_Tavish_01, Body());
        if (IsActiveSkill(eSkillCondition::JustTimingBuff)) DefenderShow::Effect(FX_Skill_Teo_02_1, Body());
    }
    ReleaseBall();
}
void KXActionDefender::ExcuteSoundEffect_Throwing(eThrowDist eDist) {
    if (IsExceptionToPlaySoundThrowing() || eDist > eThrowDist::Shortest) return;
    DefenderShow::Sound(eDist <= eThrowDist::Long ? eSoundID::SoundEffect_Throwing_Ball_Slow
                                                  : eSoundID::SoundEffect_Throwing_Ball_Fast,
                        Body());
}
void KXActionDefender::PlayEffectToError() { DefenderShow::Effect(eCommonEffect::FX_Error, Body()); }

// ---- special motions turn while they throw

void KXActionDefender::TurnToCatcher(Vec3 vFrom, int iFrame, int iRelease) {
    const Vec3 vWay = m_pThrowInfo.m_vThrowCatchPos - Actor->GetPosition(true);
    if (vWay.Flat() == Vec3{} || iRelease <= 0) return;
    const float fFrom = CalculateYaw(vFrom);
    float fTurn = std::fmod(CalculateYaw(vWay) - fFrom + 720, 360.0f);
    if (fTurn > 180) fTurn -= 360;
    Actor->SetRotation(YawToVector3(fFrom + Clamp01(static_cast<float>(iFrame) / static_cast<float>(iRelease)) * fTurn),
                       true);
}
void KXActionDefender::OnFrameUpdateToHandThrow(int iStateID, int iFrame) {
    constexpr int TurnFrames = 20;
    const Vec3 vAim = m_pThrowInfo.m_vThrowPos;  // the release clears it
    OnFrameUpdateToThrow(iStateID, iFrame);
    if (iFrame < TurnFrames && !(vAim == Vec3{})) {
        const Vec3 vFacing = Actor->GetDirection(), vWay = vAim.Flat() - Actor->GetPosition(true);
        const float fPart = static_cast<float>(iFrame) / TurnFrames;
        Actor->SetRotation(
            Quat::Around(Axis::Up, KXPhysicsKXT::GetAngleToPosition(vFacing, vWay, true) * fPart) * vFacing, true);
    }
    if (iFrame == ReleaseFrame(*this, iStateID)) {
        const bool bRight = iStateID == static_cast<int>(Ins_RunnigHandThrow_Low_R);
        DefenderShow::Effect(
            bRight ? eCommonEffect::FX_Skill_Barehands_Throw_R : eCommonEffect::FX_Skill_Barehands_Throw_L, Body());
    }
}
void KXActionDefender::m_OnExitRunnigHandThrow_Low(int, int) {
    DefenderShow::StopEffect(eCommonEffect::FX_Skill_Barehands_Trail);
}
void KXActionDefender::OnFrameUpdateAcrobaticCatch_Throw(int iStateID, int iFrame) {
    using enum eCommonEffect;
    const auto eState = static_cast<eStateToDefender>(iStateID);
    if (iFrame == 0)
        PlayEffectTogether(eState == FielderR_Skill_Kip_High_Throw  ? FX_Skill_Kip_01
                           : eState == FielderR_Skill_Kip_Mid_Throw ? FX_Skill_Kip_01_2
                                                                    : FX_Skill_Kip_01_1);
    const int iRelease = ReleaseFrame(*this, iStateID);
    if (iFrame <= iRelease) TurnToCatcher(Actor->GetDirection(), iFrame, iRelease);
    if (iFrame == iRelease) ReleaseBall();
}
void KXActionDefender::OnFrameUpdateToThrowWithRotate(int iStateID, int iFrame) {
    const int iRelease = ReleaseFrame(*this, iStateID);
    if (iFrame <= iRelease) TurnToCatcher(Actor->GetDirection(), iFrame, iRelease);
    OnFrameUpdateToThrow(iStateID, iFrame);
}
void KXActionDefender::OnFrameUpdateDashCatch_Throw(int iStateID, int iFrame) {
    if (iFrame != ReleaseFrame(*this, iStateID)) return;
    const Vec3 vWay = m_pThrowInfo.m_vThrowCatchPos - Actor->GetPosition();
    ReleaseBall();
    Actor->SetRotation(IsThrownBackwards(iStateID) ? -vWay : vWay, true);
}
void KXActionDefender::OnEndAnimDashCatch_Throw(int iStateID, int iFrame) {
    DefenderShow::StopEffect(eCommonEffect::FX_Skill_Quorin_03);
    if (IsThrownBackwards(iStateID)) Actor->SetRotation(-Actor->GetDirection(), true);
    OnEndAnimToSetAnimIdle(iStateID, iFrame);
    std::erase(m_lstActivatedSkill, Info()->Card().Skill1);
}
void KXActionDefender::OnEndAnimSkill_Brannoch(int iStateID, int iFrame) {
    OnEndAnimToSetAnimIdle(iStateID, iFrame);
    DefenderShow::StopEffect(eCommonEffect::FX_Skill_Brannoch_01);
    DefenderShow::StopEffect(eCommonEffect::FX_Skill_Brannoch_02);
}
void KXActionDefender::OnEndAnimToTavishThrow(int, int) {
    TimeScale = 1;
    ChangeToState(Catcher_Skill_Tavish_Throw_After, 0);
}
void KXActionDefender::OnEndAnimToTavishThrowAfter(int, int) { ChangeToState(Idle_Stand2, 0); }

// ---- the throw out of a jump, whose clip carries the body

void KXActionDefender::SetAnimationInitialPosition(int iStateID) {
    const ActionState* pState = GetStateInfo(iStateID);
    if (!pState) return;
    const Quat qTurn = TurnOfMotion();
    m_vPosOrigin.y = 0;
    m_vPosAdjust = (qTurn * pState->GetAnimMovePos(0)).Flat();
    Actor->m_vBeforeUpdatePos = m_vPosOrigin + qTurn * pState->GetAnimMovePos(0) - m_vPosAdjust;
    Actor->m_vNextPos = m_vPosOrigin + qTurn * pState->GetAnimMovePos(1) - m_vPosAdjust;
    KeepShadowOnGround();
}
void KXActionDefender::OnEnterJumpCatchThrow(int iStateID, int) {
    SetAnimationInitialPosition(iStateID);
    PlayEffectTogether(eCommonEffect::FX_Skill_Zef_03);
}
void KXActionDefender::OnEnterJumpCatchThrowAni(int iStateID, int iFrame) {
    StopMotionAtObstacle(iStateID);
    OnEnterThrowBallAni(iStateID, iFrame);
    DefenderShow::Sound(eSoundID::Soundeffect_skill_zef_throw, Body());
}
void KXActionDefender::OnFrameUpdateToHiJumpThrowWithAnimation(int iStateID, int iFrame) {
    const int iRelease = ReleaseFrame(*this, iStateID);
    if (iFrame < iRelease) TurnToCatcher(m_vDirectionOrigin, iFrame, iRelease);
    OnFrameUpdateToHiJumpWithAnimation(iStateID, iFrame);
    OnFrameUpdateToThrow(iStateID, iFrame);
    if (iFrame == iRelease) PlayEffectTogether(eCommonEffect::FX_Skill_Zef_05);
    if (iFrame == 22) PlayEffectTogether(eCommonEffect::FX_Skill_Zef_03_1);
}
void KXActionDefender::OnFixedUpdateToHighJumpThrowWithAnimation(int) {
    if (IsHaveBall()) JudgeDecisionOfCatchBall(Ball(), Actor->GetPosition(true), false, false);
    if (IsPvPAttack()) SetCathedAction();
}
void KXActionDefender::OnEnterRunEffectCheckForJumpCatchThrow(int, int) {
    CheckSkillEffect(eEffectActive::Activate_DefendRun);
}
void KXActionDefender::OnFrameUpdateToRunJumpCatchThrow(int, int) {
    if (Info()->CheckGetJumpCatchThrowActivate(m_iCurFixedTic)) return;
    Info()->SkillRecordInfo.SetSkillRecord(eSkillRecord::Zef_SpeedUP, -1);
    ChangeToState(Run_Normal, 0.2f);
}
void KXActionDefender::OnExitRunEffectCheckForJumpCatchThrow(int, int) {
    Info()->SkillRecordInfo.SetSkillRecord(eSkillRecord::Zef_SpeedUP, -1);
    StopSkillEffect(eEffectActive::Activate_DefendRun);
}

// ---- keeping the ball

Motion KXActionDefender::GetAnimThrowToHold() const {
    const eStateToDefender eState = GetNowState();
    switch (eState) {
    case FielderR_Skill_Kip_Forehand_High_Catch:
    case FielderR_Skill_Kip_Backhand_High_Catch: return FielderR_Skill_Kip_High_Stand;
    case FielderR_Skill_Kip_Backhand_Mid_Catch:
    case FielderR_Skill_Kip_Forehand_Mid_Catch: return FielderR_Skill_Kip_Mid_Stand;
    case FielderR_Skill_Kip_Backhand_Low_Catch:
    case FielderR_Skill_Kip_Forehand_Low_Catch: return FielderR_Skill_Kip_Low_Stand;
    case FielderR_Skill_Zef_JumpCatch_Backhand:
    case FielderR_Skill_Zef_JumpCatch_Forehand:
    case FielderR_Skill_Zef_JumpCatch_Front:
    case FielderR_Skill_Zef_JumpCatch_Down: return FielderR_Skill_Zef_JumpCatch_Down;
    default: return {};
    }
}
Motion KXActionDefender::GetAnimThrowToHoldOfLerp() const {
    for (const FollowRow& row : RunningHolds)
        for (int iHeight = 0; iHeight < 3; ++iHeight)
            if (IsState(After(row.from, iHeight))) return After(row.to, iHeight);
    return GetAnimThrowToHold();
}
void KXActionDefender::SetAnimThrowToHoldOfLerp() {
    if (IsFrom(m_iStateID, Ins_RunnigCatch_Front_High, Ins_RunnigCatch_Backhand_Low)) {
        ChangeToState(*GetAnimThrowToHoldOfLerp(), 0);
    } else {
        SetAnimThrowToHold();
    }
}
void KXActionDefender::SetAnimThrowToHold() {
    if (Motion eHold = GetAnimThrowToHold(); eHold && !IsState(FielderR_Skill_Zef_JumpCatch_Down)) {
        ChangeToState(*eHold, 0);
        return;
    }
    const CatchBallInfo* pCatch = Single::GameState()->GetCatchInfo(GetDefensePos());
    if (!IsHaveBall() && pCatch && pCatch->m_iTicToStatOfWait >= 1 && !m_bFakeCatch) {
        SetAnimIdle(eDefenderAimToWait::AfterError);
        return;
    }
    const float fAngle = Abs(KXPhysicsKXT::GetAngleToPosition(Actor->GetDirection(), -Axis::Forward, true));
    for (const HoldRow& row : HoldTypes) {
        if (fAngle < row.from) continue;
        ChangeToState(row.from == 0 && KXUtil::RandomTrue(0.5f) ? Throw_HoldType3 : row.state, 0.2f);
        return;
    }
}

void KXActionDefender::OnFrameUpdateToHold(int iStateID, int iFrame) {
    for (const HoldRow& row : HoldTypes) {
        if (static_cast<int>(row.state) != iStateID || row.end != iFrame) continue;
        TimeScale = 1;
        m_bCathchingAction = false;
        SetAnimIdle(eDefenderAimToWait::CatchedBall_NotHoldThrow);
        return;
    }
}
void KXActionDefender::OnFixedUpdateToHold(int) {
    if (IsHaveBall()) {
        SetAnimToCatchedAction(HeldBallChoice(*this).CheckAIIdleOfWithBallToCatchedAction(), WhileBusy);
        return;
    }
    CatchBallInfo* pCatch = Single::GameState()->GetCatchInfo(GetDefensePos());
    if (pCatch && --pCatch->m_iTicToStatOfWait > 0) return;
    TimeScale = 1;
    m_bCathchingAction = false;
    SetAnimIdle(eDefenderAimToWait::None);
}
void KXActionDefender::OnEndAnimToRunHold(int, int) {
    TimeScale = 1;
    m_bCathchingAction = false;
    const CatchBallInfo* pCatch = Single::GameState()->GetCatchInfo(GetDefensePos());
    SetAnimIdle(pCatch && pCatch->m_iTicToStatOfWait > 0 ? eDefenderAimToWait::AfterError
                                                         : eDefenderAimToWait::CatchedBall);
}
