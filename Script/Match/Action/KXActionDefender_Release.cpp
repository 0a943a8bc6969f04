// A throw from its order to the moment when the ball leaves the hand, and what a fielder does who keeps the ball.
#include "Script/Data/Rules/HardValueTable.h"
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
    float min = 0, max = 0;
    float Draw(float part = 1) const { return KXUtil::RandomRange(min * part, max * part); }
};
struct Scatter {                  // of a throw round its receiver
    Range angle, beyond, height;  // degrees, metres, metres
};
constexpr Range ByAHand{-0.1f, 0.1f};

Scatter ScatterAt(float distance, bool toOutfield) {
    constexpr float Short = 20, Long = 43, Longest = 70;
    if (distance <= Long && !(distance > Short && toOutfield)) return {{}, {}, ByAHand};
    return {distance > Long && distance <= Longest ? Range{-3.3f, 3.3f} : Range{-3, 3},
            {0, distance > Longest ? 3.0f : 2.0f},
            {-1.1f, 1.5f}};
}
bool IsThrownBackwards(int stateID) {
    return IsFrom(stateID, Dash_Catch_Throw_Backhand_High_Back, Dash_Catch_Throw_Backhand_Low_Back) ||
           IsFrom(stateID, Dash_Catch_Throw_Forehand_High_Back, Dash_Catch_Throw_Forehand_Low_Back);
}
// Of his glove, metres.
float HandHeight(const KXActionDefender& receiver) { return static_cast<float>(receiver.Info()->iHeight()) * 0.0065f; }
int ReleaseFrame(const KXActionDefender& fielder, int stateID) {
    return ThrowChoice(fielder).GetFrameToThrow(static_cast<eStateToDefender>(stateID), false);
}
std::string EventName(eDefensePosition position) { return Format("ThrowEvent_{0}", NameOf(position)); }
}  // namespace

// ---- the order

ThrowStart KXActionDefender::SetAnimThrowToBase(eStateToDefender throwMotion, eBASE throwBase, eThrowAim aim,
                                                eDefensePosition receiverPosition) {
    if (ThrowChoice::IsThrowGroupA(throwMotion)) m_fAnimFadeValue = 0.2f;
    return SetAnimThrow(throwMotion, KXHardKXT::GetPosToBase(throwBase, true), throwBase, aim, receiverPosition);
}
bool KXActionDefender::IsRealThrow(const CheckAIResultToCatchedAction&) { return true; }

ThrowStart KXActionDefender::SetAnimThrow(eStateToDefender throwMotion, Vec3 throwPos, eBASE throwBase,
                                          eThrowAim intent, eDefensePosition receiverPosition) {
    if (!ThrowChoice::IsThrowState(throwMotion)) {
        KXUtil::LogError("송구명령이 왔는데 송구모션이 아닙니다.(수비:{0}, 송구:{1})", NameOf(GetDefensePos()),
                         NameOf(throwMotion));
        return {};
    }
    KXActionDefender* receiver = Single::Engine()->GetActionToDefender(receiverPosition);
    if (!receiver) {
        KXUtil::LogError("송구하려고 하는데 받을 녀석이 없답니다!!!({0})", NameOf(GetDefensePos()));
        return {};
    }
    Vec3 catchPos = ReadyToThrowCatcher(throwPos, receiverPosition);
    catchPos.y = HandHeight(*receiver);
    const float ratio = 1 + Info()->GetStatToAddThrow(true) + Info()->GetStatToAddThrowBySkill() +
                        Info()->GetStatToAddThrowByJumpCatchThrowSkill();
    ThrowAimed aim;
    aim.vPos = catchPos;
    if (!KXHardKXT::IsTutorialMode() && !Info()->GetThrowAccuracySkill(true))
        aim = AimOfThrow(catchPos, receiver, throwBase, ratio);
    ThrowStart start = StartThrow({throwMotion,
                                   throwBase,
                                   intent,
                                   receiverPosition,
                                   catchPos,
                                   aim,
                                   ThrowSpeedOf(aim.vPos, receiverPosition, ratio),
                                   {}});
    if (aim.bError) {
        start.bSavesBatter = aim.bHard && WouldBeatBatter(throwBase, catchPos, start.iWaitTic);
        Single::Recorder()->WriteRecordToThrowError(Actor, start.bSavesBatter);
    }
    return start;
}
ThrowStart KXActionDefender::StartThrow(const ThrowPlan& plan) {
    const ThrowAimed& aim = plan.aim;
    KXUtil::ForEachToDefender([&](KXActionDefender* defender) {
        ThrowActionInfo& info = defender->m_pThrowInfo;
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

    const int waitTics = plan.iWaitTic
                             ? *plan.iWaitTic
                             : std::max(ThrowChoice(*this).GetThrowWaitTic(plan.eCatcher, plan.vCatchPos, plan.eMotion),
                                        ThrowChoice(*this).GetThrowWaitTicForCurrentState());
    WaitAnimToThrow(plan.eMotion, waitTics);
    return {true, waitTics, aim.bError};
}
bool KXActionDefender::WouldBeatBatter(eBASE base, Vec3 catchPos, int waitTics) const {
    const KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter(false);
    if (!hitter || hitter->m_eBaseOfNext() != base) return false;
    const int throwTics = GetTicToMove(Actor->GetPosition(), catchPos, Info()->GetStatToThrowSpeed(1));
    return hitter->GetTicToRunner(base, eRunnerTypeToRun::Normal, eRunnerTypeToStop::Normal) >= waitTics + throwTics;
}

Vec3 KXActionDefender::ReadyToThrowCatcher(Vec3 throwPos, eDefensePosition receiverPosition) {
    KXActionDefender* receiver = Single::Engine()->GetActionToDefender(receiverPosition);
    const Vec3 ground = throwPos.Flat();
    if (!receiver) return ground;
    Vec3 catchPos = ground;
    receiver->m_bFakeCatch = false;
    if (receiver->IsInPoint(ground)) {
        receiver->SetAnimIdle(eDefenderAimToWait::CatchToThrowBall);
        catchPos = receiver->Actor->GetPosition(true);
    } else {
        receiver->SetAnimRunToPosition(eDefenderTypeToRun::Normal, eDefenderAimToRun::CatchToThrowBall, ground, {}, 0,
                                       NoAngle);
    }
    receiver->SetLookBallToRunning();
    return catchPos;
}

// ---- how good it is

ThrowAimed KXActionDefender::AimOfThrow(Vec3 catchPos, KXActionDefender* receiver, eBASE throwBase, float ratio) {
    constexpr int Reaction = 15;  // ticks
    ThrowAimed aim;
    aim.vPos = catchPos;
    if (KXUtil::RandomTrue(Clamp(1 - Info()->GetNotNoamllizeStatToThrow() / 800, 0.5f, 1.0f)))
        Stray(aim, *receiver, throwBase);
    const int ballTics =
        ThrowChoice::GetThrowTicToMove(Actor->GetPosition(), aim.vPos, Info()->GetStatToThrowSpeed(ratio));
    aim.iDelayTic =
        ballTics - GetTicToMove(catchPos, aim.vPos, receiver->Info()->GetStatToRunSpeedOfDefender()) - Reaction;
    return aim;
}

bool KXActionDefender::IsThrowError(const KXActionDefender& receiver, eBASE throwBase, float distance) {
    constexpr float Near = 18, Far = 70;
    KXPlayerInfo* info = Info();
    const bool isPitcher = GetDefensePos() == eDefensePosition::PITCHER;
    const KXActor* hitter = Single::Engine()->GetActorToNowHitter();
    const float bestChance = Clamp(isPitcher ? 0.98f : info->GetStatToThrowError(), info->GetDefaultThrowErrorMin(),
                                   info->GetDefaultThrowErrorMax());
    const float goodChance = (bestChance - KXHardKXT::GetPlusThrowError(info->Health, isPitcher)) *
                             receiver.Info()->GetThrowErrorMinus() *
                             (hitter ? hitter->m_pInfo->GetThrowErrorPlus() : 1);
    KXUtil::Log("Ingame balance - 스탯에 의한 에러 확률: {0},Info.GetDefaultThrowErrorMin :{1}, "
                "Info.GetDefaultThrowErrorMax :{2}",
                bestChance, info->GetDefaultThrowErrorMin(), info->GetDefaultThrowErrorMax());
    const bool mayFail = GetDefensePos() != eDefensePosition::CATCHER && throwBase != eBASE::BASE_NONE &&
                         distance > Near && distance < Far;
    return (mayFail && !KXUtil::RandomTrue(goodChance)) || m_fThrowControll == 0 || Single::Hard()->ThrowError();
}

void KXActionDefender::Stray(ThrowAimed& aim, const KXActionDefender& receiver, eBASE throwBase) {
    constexpr float OutfieldFrom = 60;  // metres from home
    const Vec3 ownPos = Actor->GetPosition(), catchPos = aim.vPos;
    const float distance = Distance(ownPos, catchPos);
    Scatter scatter = ScatterAt(distance, receiver.Actor->GetPosition().z > OutfieldFrom);
    aim.bError = IsThrowError(receiver, throwBase, distance);
    if (aim.bError) {
        if (KXActor* pitcher = Single::Engine()->GetActorToPitcher()) pitcher->m_pInfo->SkillRecordInfo.SetErrorBuff();
        const float hardChance = Info()->GetDefThrowErrorHardPercent(distance);
        aim.bHard = KXUtil::RandomTrue(hardChance);
        KXUtil::Log("Ingame balance - 송구 Hard 에러 확률: {0}, IsHard:{1}", hardChance, aim.bHard);
        PlayEffectToError();
        scatter = {{0, 9}, aim.bHard ? Range{5, 10.5f} : Range{-0.5f, 0.5f}, {-1.7f, 2.7f}};
    }
    if (Single::Judge()->m_bIsSteal && GetDefensePos() == eDefensePosition::CATCHER) scatter = {{-3, 3}, {}, ByAHand};
    if (receiver.m_eActionState != eDefenderActionState::IdleToWithOutBall) {  // to the side that he comes from
        const bool fromRight = KXPhysicsKXT::GetAngleToPosition(catchPos, receiver.Actor->GetPosition()) > 0;
        (fromRight ? scatter.angle.min : scatter.angle.max) = 0;
    }

    const Vec3 way = (catchPos - ownPos).Flat(), unit = way.Normalized();
    const auto Thrown = [&](float part) {  // from his feet; the height is that above or below the glove
        const float beyond = scatter.beyond.Draw(part), turn = scatter.angle.Draw(part), height = scatter.height.Draw();
        const Vec3 offset = Quat::Around(Axis::Up, turn) * (way + unit * beyond);
        return Vec3{offset.x, height, offset.z};
    };
    if (aim.bError) {
        constexpr float Width = 2;  // degrees that remain at one end of the range
        Range& angle = scatter.angle;
        if (angle.min == 0 || (angle.max != 0 && KXUtil::RandomTrue(0.5f))) {
            angle.min = angle.max - Width;
        } else {
            angle.max = angle.min + Width;
        }
        aim.vPos = ownPos + Thrown(1);
        return;
    }
    const KXGameData* data = Single::GameData();
    const float bestStat = (IsOutfielder(Info()) ? data->m_vDefThrowMinMaxGapOut : data->m_vDefThrowMinMaxGap).y;
    const float mistake = Single::HardValue()->f_DEF_ThrowMistakeValue,
                skill = KXMath::Divide(Info()->GetNotNoamllizeStatToThrow(), bestStat) * mistake;
    const float part = skill < 0 ? 1 : 1 - std::min(skill, mistake);
    const Vec3 offset = Thrown(part);
    aim.vPos = Actor->GetPosition(true) +
               Vec3{offset.x, HandHeight(receiver) + part * offset.y, offset.z} * Info()->GetAccuracyThrow();
}

// The speed in metres a second. A skill that adds to it is noted for what the ball and the receiver show.
float KXActionDefender::ThrowSpeedOf(Vec3 throwPos, eDefensePosition receiverPosition, float ratio) {
    KXPlayerInfo* info = Info();
    float speed = info->GetStatToThrowSpeed(ratio);
    const SkillData* skill = info->GetSkillData();
    if (!skill) return speed;
    KXSkillRecordInfo& record = info->SkillRecordInfo;
    auto Add = [&](int special) {
        speed *= 1 + static_cast<float>(skill->Special(special)) * 0.01f;
        record.nSkillStateValue = skill->SkillID;
    };
    if (skill->Condition == eSkillCondition::ThrowSpeed && info->IsThrowSpeedMotion(false) &&
        ThrowChoice(*this).GetThrowDistID(throwPos) != eThrowDist::Shortest) {
        if (record.nSkillStateValue == -1) {
            Add(1);
        } else {
            record.nSkillStateValue = 0;
        }
    }
    if (info->IsFlyoutThrowUp()) Add(2);
    if (IsActiveSkill(eSkillCondition::AcrobaticCatch)) Add(2);
    if (IsActiveSkill(eSkillCondition::JustTimingBuff)) {
        record.nSkillStateValue = skill->SkillID;
        record.listSkillStateBuffValue.push_back(static_cast<int>(eSkillCondition::JustTimingBuff));
    }
    if (info->IsGunSlingerActivated()) Add(2);
    const eDefensePosition ownPosition = GetDefensePos();
    const bool isKeystone =
        (ownPosition == eDefensePosition::BASE2 && receiverPosition == eDefensePosition::SHORTSTOP) ||
        (ownPosition == eDefensePosition::SHORTSTOP && receiverPosition == eDefensePosition::BASE2);
    if (isKeystone && info->IsOnCondition(eSkillCondition::SS2BStatUp)) {
        speed *= 1 + static_cast<float>(skill->Special(3)) * 0.01f;
        record.listSkillStateBuffValue.push_back(static_cast<int>(eSkillCondition::SS2BStatUp));
    }
    if (KXSkill* skillObject = info->GetSkillObject())
        speed *= 1 + static_cast<float>(skillObject->GetThrowSpeedBySkill(info)) * 0.01f;
    return speed;
}

// ---- the motion

void KXActionDefender::WaitAnimToThrow(eStateToDefender throwMotion, int waitTics) {
    m_pThrowInfo.m_bIsWaitThrow = true;
    m_pRunInfo.m_fSpeed = 0;
    const std::string event = EventName(GetDefensePos());
    Single::Timer()->DelTimeEvent(event);
    Callback<> release(this, "OnTimeEventToThrow", [=, this] { OnTimeEventToThrow(throwMotion); });
    Single::Timer()->AddTimeEvent(event, TimeEvent(std::move(release), waitTics));
}
void KXActionDefender::OnTimeEventToThrow(eStateToDefender throwMotion) {
    if (!m_pThrowInfo.IsThrowWaitting()) return;
    const Vec3 throwPos = m_pThrowInfo.m_vThrowPos;
    if (ThrowChoice::IsThrowGroupA(throwMotion)) m_fAnimFadeValue = 0.2f;
    ChangeToState(throwMotion, 0);
    if (!ThrowChoice::IsSkillThrow(throwMotion) && !ThrowChoice::IsThrowGroupE(throwMotion)) Actor->SetLook(throwPos);
    m_pThrowInfo.m_bIsWaitThrow = false;
}

void KXActionDefender::OnEnterThrowBallAni(int stateID, int) {
    m_bCathchingAction = false;
    TimeScale = Info()->GetThrowSpeed() * (Info()->GetDefenseAnimationSpeed() + 1);
    if (Info()->IsThrowSpeedMotion(true) &&
        ThrowChoice(*this).GetThrowDistID(m_pThrowInfo.m_vThrowPos) != eThrowDist::Shortest) {
        TimeScale = 0.8f;
        DefenderShow::Effect(eCommonEffect::FX_Skill_Velko_01, Body());
    }
    if (!KXHardKXT::IsRealPvPMode() || Single::GameState()->m_bIsUserAttacker) return;
    const float time = KXMath::Divide(GetAnimMaxPlayTime(stateID), TimeScale);
    if (time > 0) TimeScale = time / (time + KXPvPMgr::Instance()->GetPingTime());  // the other client sees it later
}
void KXActionDefender::OnEnterSkill_Brannoch(int stateID, int frame) {
    OnEnterThrowBallAni(stateID, frame);
    DefenderShow::Effect(eCommonEffect::FX_Skill_Brannoch_01, Body());
    DefenderShow::Effect(eCommonEffect::FX_Skill_Brannoch_02, Body());
}
void KXActionDefender::OnEnterDashCatch_Throw(int stateID, int frame) {
    DefenderShow::Effect(eCommonEffect::FX_Skill_Quorin_03, Body());
    OnEnterThrowBallAni(stateID, frame);
}
void KXActionDefender::OnEnterRunnigHandThrow_Low(int stateID, int frame) {
    OnEnterThrowBallAni(stateID, frame);
    DefenderShow::Effect(eCommonEffect::FX_Skill_Barehands_Trail, Body());
}
void KXActionDefender::OnEnterThrowBallAniForTeo(int stateID, int frame) {
    OnEnterThrowBallAni(stateID, frame);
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
    const eThrowDist distance = ThrowChoice(*this).GetThrowDistID(info.m_vThrowPos);
    m_pThrowInfo.Initialize();
    ActiveEffectByBuf();
    ExcuteSoundEffect_Throwing(distance);
}
void KXActionDefender::OnFrameUpdateToThrow(int stateID, int frame) {
    if (frame != ReleaseFrame(*this, stateID)) return;
    using enum eCommonEffect;
    if (const SkillData* skill = Info()->GetSkillData()) {
        if (Info()->IsThrowSpeedMotion(true) &&
            ThrowChoice(*this).GetThrowDistID(m_pThrowInfo.m_vThrowPos) != eThrowDist::Shortest) {
            for (eCommonEffect effect : {FX_Skill_Velko_02, FX_Skill_Velko_03, FX_Skill_Velko_05})
                DefenderShow::Effect(effect, Body());
        }
        if (Info()->IsFlyoutThrowUp()) {
            DefenderShow::Effect(FX_Skill_Velu_01, Body());
            DefenderShow::Effect(FX_Skill_Velu_02, Body());
            DefenderShow::Sound(eSoundID::Soundeffect_skill_velu_throw, Body());
        }
        if (Info()->IsOnCondition(eSkillCondition::TieStatThrowRunspeedUp)) {
            PlayEffectTogether(FX_Skill_Dov_03);
            m_lstActivatedSkill.push_back(skill->SkillID);
        }
        if (Info()->IsGunSlingerActivated()) DefenderShow::Effect(FX_Skill_Tavish_01, Body());
        if (IsActiveSkill(eSkillCondition::JustTimingBuff)) DefenderShow::Effect(FX_Skill_Teo_02_1, Body());
    }
    ReleaseBall();
}
void KXActionDefender::ExcuteSoundEffect_Throwing(eThrowDist distance) {
    if (IsExceptionToPlaySoundThrowing() || distance > eThrowDist::Shortest) return;
    DefenderShow::Sound(distance <= eThrowDist::Long ? eSoundID::SoundEffect_Throwing_Ball_Slow
                                                     : eSoundID::SoundEffect_Throwing_Ball_Fast,
                        Body());
}
void KXActionDefender::PlayEffectToError() { DefenderShow::Effect(eCommonEffect::FX_Error, Body()); }

// ---- special motions turn while they throw

void KXActionDefender::TurnToCatcher(Vec3 from, int frame, int releaseFrame) {
    const Vec3 way = m_pThrowInfo.m_vThrowCatchPos - Actor->GetPosition(true);
    if (way.Flat() == Vec3{} || releaseFrame <= 0) return;
    const float fromYaw = CalculateYaw(from);
    float turn = std::fmod(CalculateYaw(way) - fromYaw + 720, 360.0f);
    if (turn > 180) turn -= 360;
    Actor->SetRotation(
        YawToVector3(fromYaw + Clamp01(static_cast<float>(frame) / static_cast<float>(releaseFrame)) * turn), true);
}
void KXActionDefender::OnFrameUpdateToHandThrow(int stateID, int frame) {
    constexpr int TurnFrames = 20;
    const Vec3 throwPos = m_pThrowInfo.m_vThrowPos;  // the release clears it
    OnFrameUpdateToThrow(stateID, frame);
    if (frame < TurnFrames && !(throwPos == Vec3{})) {
        const Vec3 facing = Actor->GetDirection(), way = throwPos.Flat() - Actor->GetPosition(true);
        const float part = static_cast<float>(frame) / TurnFrames;
        Actor->SetRotation(Quat::Around(Axis::Up, KXPhysicsKXT::GetAngleToPosition(facing, way, true) * part) * facing,
                           true);
    }
    if (frame == ReleaseFrame(*this, stateID)) {
        const bool isRight = stateID == static_cast<int>(Ins_RunnigHandThrow_Low_R);
        DefenderShow::Effect(
            isRight ? eCommonEffect::FX_Skill_Barehands_Throw_R : eCommonEffect::FX_Skill_Barehands_Throw_L, Body());
    }
}
void KXActionDefender::m_OnExitRunnigHandThrow_Low(int, int) {
    DefenderShow::StopEffect(eCommonEffect::FX_Skill_Barehands_Trail);
}
void KXActionDefender::OnFrameUpdateAcrobaticCatch_Throw(int stateID, int frame) {
    using enum eCommonEffect;
    const auto state = static_cast<eStateToDefender>(stateID);
    if (frame == 0)
        PlayEffectTogether(state == FielderR_Skill_Kip_High_Throw  ? FX_Skill_Kip_01
                           : state == FielderR_Skill_Kip_Mid_Throw ? FX_Skill_Kip_01_2
                                                                   : FX_Skill_Kip_01_1);
    const int releaseFrame = ReleaseFrame(*this, stateID);
    if (frame <= releaseFrame) TurnToCatcher(Actor->GetDirection(), frame, releaseFrame);
    if (frame == releaseFrame) ReleaseBall();
}
void KXActionDefender::OnFrameUpdateToThrowWithRotate(int stateID, int frame) {
    const int releaseFrame = ReleaseFrame(*this, stateID);
    if (frame <= releaseFrame) TurnToCatcher(Actor->GetDirection(), frame, releaseFrame);
    OnFrameUpdateToThrow(stateID, frame);
}
void KXActionDefender::OnFrameUpdateDashCatch_Throw(int stateID, int frame) {
    if (frame != ReleaseFrame(*this, stateID)) return;
    const Vec3 way = m_pThrowInfo.m_vThrowCatchPos - Actor->GetPosition();
    ReleaseBall();
    Actor->SetRotation(IsThrownBackwards(stateID) ? -way : way, true);
}
void KXActionDefender::OnEndAnimDashCatch_Throw(int stateID, int frame) {
    DefenderShow::StopEffect(eCommonEffect::FX_Skill_Quorin_03);
    if (IsThrownBackwards(stateID)) Actor->SetRotation(-Actor->GetDirection(), true);
    OnEndAnimToSetAnimIdle(stateID, frame);
    std::erase(m_lstActivatedSkill, Info()->Card().Skill1);
}
void KXActionDefender::OnEndAnimSkill_Brannoch(int stateID, int frame) {
    OnEndAnimToSetAnimIdle(stateID, frame);
    DefenderShow::StopEffect(eCommonEffect::FX_Skill_Brannoch_01);
    DefenderShow::StopEffect(eCommonEffect::FX_Skill_Brannoch_02);
}
void KXActionDefender::OnEndAnimToTavishThrow(int, int) {
    TimeScale = 1;
    ChangeToState(Catcher_Skill_Tavish_Throw_After, 0);
}
void KXActionDefender::OnEndAnimToTavishThrowAfter(int, int) { ChangeToState(Idle_Stand2, 0); }

// ---- the throw out of a jump, whose clip carries the body

void KXActionDefender::SetAnimationInitialPosition(int stateID) {
    const ActionState* state = GetStateInfo(stateID);
    if (!state) return;
    const Quat turn = TurnOfMotion();
    m_vPosOrigin.y = 0;
    m_vPosAdjust = (turn * state->GetAnimMovePos(0)).Flat();
    Actor->m_vBeforeUpdatePos = m_vPosOrigin + turn * state->GetAnimMovePos(0) - m_vPosAdjust;
    Actor->m_vNextPos = m_vPosOrigin + turn * state->GetAnimMovePos(1) - m_vPosAdjust;
    KeepShadowOnGround();
}
void KXActionDefender::OnEnterJumpCatchThrow(int stateID, int) {
    SetAnimationInitialPosition(stateID);
    PlayEffectTogether(eCommonEffect::FX_Skill_Zef_03);
}
void KXActionDefender::OnEnterJumpCatchThrowAni(int stateID, int frame) {
    StopMotionAtObstacle(stateID);
    OnEnterThrowBallAni(stateID, frame);
    DefenderShow::Sound(eSoundID::Soundeffect_skill_zef_throw, Body());
}
void KXActionDefender::OnFrameUpdateToHiJumpThrowWithAnimation(int stateID, int frame) {
    const int releaseFrame = ReleaseFrame(*this, stateID);
    if (frame < releaseFrame) TurnToCatcher(m_vDirectionOrigin, frame, releaseFrame);
    OnFrameUpdateToHiJumpWithAnimation(stateID, frame);
    OnFrameUpdateToThrow(stateID, frame);
    if (frame == releaseFrame) PlayEffectTogether(eCommonEffect::FX_Skill_Zef_05);
    if (frame == 22) PlayEffectTogether(eCommonEffect::FX_Skill_Zef_03_1);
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
    const eStateToDefender state = GetNowState();
    switch (state) {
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
        for (int height = 0; height < 3; ++height)
            if (IsState(After(row.from, height))) return After(row.to, height);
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
    if (Motion hold = GetAnimThrowToHold(); hold && !IsState(FielderR_Skill_Zef_JumpCatch_Down)) {
        ChangeToState(*hold, 0);
        return;
    }
    const CatchBallInfo* catchInfo = Single::GameState()->GetCatchInfo(GetDefensePos());
    if (!IsHaveBall() && catchInfo && catchInfo->m_iTicToStatOfWait >= 1 && !m_bFakeCatch) {
        SetAnimIdle(eDefenderAimToWait::AfterError);
        return;
    }
    const float angle = Abs(KXPhysicsKXT::GetAngleToPosition(Actor->GetDirection(), -Axis::Forward, true));
    for (const HoldRow& row : HoldTypes) {
        if (angle < row.from) continue;
        ChangeToState(row.from == 0 && KXUtil::RandomTrue(0.5f) ? Throw_HoldType3 : row.state, 0.2f);
        return;
    }
}

void KXActionDefender::OnFrameUpdateToHold(int stateID, int frame) {
    for (const HoldRow& row : HoldTypes) {
        if (static_cast<int>(row.state) != stateID || row.end != frame) continue;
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
    CatchBallInfo* catchInfo = Single::GameState()->GetCatchInfo(GetDefensePos());
    if (catchInfo && --catchInfo->m_iTicToStatOfWait > 0) return;
    TimeScale = 1;
    m_bCathchingAction = false;
    SetAnimIdle(eDefenderAimToWait::None);
}
void KXActionDefender::OnEndAnimToRunHold(int, int) {
    TimeScale = 1;
    m_bCathchingAction = false;
    const CatchBallInfo* catchInfo = Single::GameState()->GetCatchInfo(GetDefensePos());
    SetAnimIdle(catchInfo && catchInfo->m_iTicToStatOfWait > 0 ? eDefenderAimToWait::AfterError
                                                               : eDefenderAimToWait::CatchedBall);
}
