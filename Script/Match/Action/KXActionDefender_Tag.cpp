// Tags, and what the umpire says of a catch: a fly caught, a runner forced out or safe.
#include "Script/Framework/EventManager.h"
#include "Script/Framework/KXMath.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/FielderHelpers.h"
#include "Script/Match/Action/HeldBallChoice.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Records/Play.h"

using enum eStateToDefender;
using namespace FielderHelpers;

namespace {
// Throws to a base before the pitch are no tag plays as long as nobody steals.
bool IsPickOff() { return Single::GameStep()->IsCurrentStep(eGameStep::CheckPlay) && !Single::Judge()->m_bIsSteal; }
void Schedule(const std::string& strID, Callback<> pHandler, int iTics) {
    Single::Timer()->DelTimeEvent(strID);
    Single::Timer()->AddTimeEvent(strID, TimeEvent(std::move(pHandler), iTics));
}
}  // namespace

// ---- a runner who runs past

void KXActionDefender::StandTagCheck() {
    constexpr float InFront = 0.45f, Fade = 0.2f;
    constexpr int LeftDelay = 4;
    const KXActionHitter* pRunner = GetRunnerAction(m_eStandTagTargetPlayer);
    if (!pRunner) return;
    const Vec3 vMine = Actor->GetPosition(true), vRunner = pRunner->Actor->GetPosition(true),
               vFacing = pRunner->Actor->GetDirection().Flat().Normalized();
    const Vec3 vNearest = vRunner + vFacing * Dot(vMine - vRunner, vFacing);  // of his path
    if (Distance(vMine, vNearest) < InFront) {
        ChangeToState(TagTouch_Stand_F, Fade);
    } else if (KXPhysicsKXT::GetAngleToPosition(vFacing, vMine - vRunner, true) < 0) {
        const std::string strTouch = Format("ThrowEvent_{0}", NameOf(GetDefensePos()));
        if (!Single::Timer()->IsTimeEvent(strTouch))  // every tick decides anew while the runner is near
            Schedule(strTouch, Call<&KXActionDefender::OnTimeEventToTouch_L>(this), LeftDelay);
    } else {
        ChangeToState(TagTouch_Stand_R, Fade);
    }
}
void KXActionDefender::OnTimeEventToTouch_L() {
    if (IsHaveBall()) ChangeToState(TagTouch_Stand_L, 0.2f);
}

void KXActionDefender::OnFixedUpdateToStandTagTouch(int) {
    const eEnterOrder eTarget = m_eStandTagTargetPlayer;
    KXGameState& cState = *Single::GameState();
    const KXActionHitter* pRunner = GetRunnerAction(eTarget);
    const bool bInReach = pRunner && Distance(pRunner->Actor->GetPosition(true), Actor->GetPosition(true)) <
                                         KXHardKXT::GetDistToTagTouchInTarget();
    if (bInReach && !Single::Judge()->IsHomeInPlayer(eTarget) && !IsPickOff() && cState.IsRunner(eTarget) &&
        !cState.IsSafeRunner(eTarget)) {
        RuleTagOut(eTarget, eBASE::BASE_NONE);
        m_eStandTagTargetPlayer = eEnterOrder::NONE;
    }
    const Decision booked = HeldBallChoice(*this).CheckAIToBookingThrow(cState.m_eBookingThrowBase);
    if (booked.bCheckOK && !booked.bForceRelay) cState.m_eBookingThrowBase = eBASE::BASE_NONE;
    SetAnimToCatchedAction(booked, WhileBusy);
}
void KXActionDefender::RuleTagOut(eEnterOrder eRunner, eBASE eBase) {
    PacketData::pd_JudgeDecision decision;
    decision.eDecision = ePvPJudgeDecision::TagOut;
    decision.eOrder = eRunner;
    decision.eDefender = GetDefensePos();
    decision.eBase = eBase;
    if (NowDecision()) {
        Apply(decision);
    } else {
        PvPJudgeDecision(decision);
    }
}
void KXActionDefender::OnEndTagTouch(int, int) {
    m_eStandTagTargetPlayer = eEnterOrder::NONE;
    SetAnimIdleToStand();
}
void KXActionDefender::OnFixedUpdateToTagTouch(int) {
    if (!RunningToTarget()) return;
    SetActionDataToTargetRunStop();
    m_pRunInfo.Initialize();
}

// ---- a runner who comes to the base

void KXActionDefender::WaitAnimToTag(eDirection eTagDir, eBASE eBase, eEnterOrder eRunner, int iWaitTic) {
    m_pNextBaseTag = {false, eBase, eRunner, eTagDir};
    Schedule(Format("TagEvent_{0}", NameOf(GetDefensePos())), Call<&KXActionDefender::OnTimeEventToTag>(this),
             iWaitTic);
}
void KXActionDefender::OnTimeEventToTag() {
    SetAnimTag(m_pNextBaseTag.eTagDir, m_pNextBaseTag.m_eTagBase, m_pNextBaseTag.m_eTagRunner);
}
void KXActionDefender::SetAnimTag(eDirection eTagDir, eBASE eBase, eEnterOrder eRunner) {
    TimeScale = TagSpeed;
    if (eTagDir != eDirection::Left && eTagDir != eDirection::Right) {
        KXUtil::LogError("코드체크필수!! 베이스 태그명령인데 태그방향이 설정되지 않았습니다!!({0})",
                         NameOf(GetDefensePos()));
        return;
    }
    ChangeToState(eTagDir == eDirection::Left ? TagOut_Left : TagOut_Right, 0.4f);
    m_pBaseTagInfo = {false, eBase, eRunner, eDirection::None};
}
void KXActionDefender::OnFrameUpdateBaseTag(int, int iFrame) {
    // He touches from frame 8 to 11. A quick tag passes the next frame in the same tick, before the runner is looked
    // for.
    m_pBaseTagInfo.m_bOnTaggin = iFrame >= 8 && static_cast<float>(iFrame) < 11 + TimeScale;
}
void KXActionDefender::OnEndAnimToBaseTag(int, int) {
    TimeScale = 1;
    SetAnimIdle(eDefenderAimToWait::None);
}
void KXActionDefender::OnFixedUpdateToBaseTagging(int) {
    if (!CheckExcetionBaseTagging()) return;
    TaggingDecision();
    m_pBaseTagInfo.Initialize();
}
bool KXActionDefender::CheckExcetionBaseTagging() {
    const KXActionHitter* pRunner = GetRunnerAction(m_pBaseTagInfo.m_eTagRunner);
    if (!pRunner) return false;
    if (pRunner->m_eBaseOfNext() != m_pBaseTagInfo.m_eTagBase) {  // he has turned round
        SetAnimIdle(eDefenderAimToWait::None);
        return false;
    }
    return CheckExceptionToBaseTag() && IsInDistanceToBaseTag(pRunner->Actor->GetPosition(true));
}
bool KXActionDefender::CheckExceptionToBaseTag() const {
    if (Single::GameStep()->IsCurrentStep(eGameStep::EndInning)) return false;  // the winning run was faster
    return m_pBaseTagInfo.m_bOnTaggin && m_pBaseTagInfo.m_eTagBase != eBASE::BASE_NONE &&
           m_pBaseTagInfo.m_eTagRunner != eEnterOrder::NONE;
}
bool KXActionDefender::IsInDistanceToBaseTag(Vec3 vPos) const {
    return Distance(Actor->GetPosition(true), vPos) <= KXHardKXT::GetHeightToActor();
}
ePvPJudgeDecision KXActionDefender::TaggingDecision() {
    const eBASE eBase = m_pBaseTagInfo.m_eTagBase;
    eEnterOrder eSafe = SafePlayer(eBase);
    if (eSafe == eEnterOrder::NONE && !IsPickOff()) {
        Single::Judge()->SetTagOut(m_pBaseTagInfo.m_eTagRunner, GetDefensePos(), eBase);
        SetDecision(eDecisionUnit::Out, m_pBaseTagInfo.m_eTagRunner, eBase);
        return ePvPJudgeDecision::TagOut;
    }
    if (eSafe == eEnterOrder::NONE) eSafe = m_pBaseTagInfo.m_eTagRunner;  // nobody is picked off
    Single::Judge()->SetSafeToTag(eSafe, eBase);
    SetDecision(eDecisionUnit::Safe, eSafe, eBase);
    return ePvPJudgeDecision::TagSafe;
}

// ---- the catch

void KXActionDefender::JudgeDecisionOfCatchBall(KXBall* pBall, Vec3 vActorPos, bool bOut, bool bBeforeBallState) {
    PacketData::pd_JudgeDecision decision;
    decision.eDefender = GetDefensePos();
    CheckFlyOut(pBall, bOut, bBeforeBallState, decision);
    OtherJudgeDecisionOfCatchBall(vActorPos, decision);
}
bool KXActionDefender::CheckFlyOut(KXBall* pBall, bool bOut, bool bBeforeBallState,
                                   PacketData::pd_JudgeDecision& decision) {
    const bool bFly = pBall && (bBeforeBallState ? pBall->IsBeforeFlyBall() : pBall->IsFlyBall());
    if (!bFly && !bOut) return false;
    if (Single::Judge()->m_bIsFoul) return false;  // a fumble in foul ground is called at once, and the ball is dead
    eEnterOrder eRunner = MainSafePlayer(eBASE::BASE_HOME);
    if (eRunner == eEnterOrder::NONE)
        if (const KXActor* pHitter = Single::Engine()->GetActorToNowHitter()) eRunner = pHitter->Info()->eOrderID;
    decision.eDecision = ePvPJudgeDecision::FlyOut;
    decision.eOrder = eRunner;
    if (NowDecision()) {
        Single::Judge()->SetFlyOut(eRunner, GetDefensePos());
        SetDecision(eDecisionUnit::Out, eRunner, eBASE::BASE_1);
        ExcuteSoundEffect_Catch();
        SetVibrate();
    }
    return true;
}
bool KXActionDefender::OtherJudgeDecisionOfCatchBall(Vec3 vActorPos, PacketData::pd_JudgeDecision& decision) {
    using enum ePvPJudgeDecision;
    constexpr eEnterOrder Nobody = eEnterOrder::NONE;
    const eBASE eBase = GetInBase(vActorPos);
    if (eBase == eBASE::BASE_NONE) return false;
    const eEnterOrder eSafe = SafePlayer(eBase);
    ePvPJudgeDecision eCall = None;
    eEnterOrder eRunner = eSafe;
    if (Single::Judge()->m_bIsFlyOut) {
        const eEnterOrder eMain = MainSafePlayer(eBase);
        if (eSafe == eMain) {
            eCall = eSafe == Nobody ? None : ForceSafe;
        } else {
            const KXActionHitter* pMain = GetRunnerAction(eMain);
            eCall = pMain && !pMain->IsPossibleTagUp() ? ForceOut : None;
            eRunner = eMain;
        }
    } else if (Single::GameState()->IsFullRunnerToPreviousBase(eBase, eBASE::BASE_HOME)) {
        if (eSafe != Nobody) {
            eCall = ForceSafe;
        } else {
            eRunner = HeldBallChoice::GetRunnerToForceOutOfNoFly(eBase);
            eCall = eRunner == Nobody ? None : ForceOut;
        }
    } else if (eSafe != Nobody) {
        eCall = TagSafe;
    } else if (eBase == eBASE::BASE_HOME) {
        eRunner = Single::GameState()->m_eHomeInRunner;
        const KXActor* pActor = Single::Engine()->GetActorToAttacker(eRunner);
        eCall = pActor && pActor->IsActiveActor() ? TagSafe : None;
    }
    if (eCall == None) return true;
    decision.eDecision = eCall;
    decision.eOrder = eRunner;
    decision.eBase = eBase;
    if (NowDecision()) Apply(decision);
    return true;
}

// ---- what is seen and heard of a ruling

void KXActionDefender::Apply(const PacketData::pd_JudgeDecision& decision) {
    KXJudge& cJudge = *Single::Judge();
    const eEnterOrder eRunner = decision.eOrder;
    const eBASE eBase = decision.eBase;
    switch (decision.eDecision) {
    case ePvPJudgeDecision::FlyOut: cJudge.SetFlyOut(eRunner, GetDefensePos()); break;
    case ePvPJudgeDecision::TagOut: cJudge.SetTagOut(eRunner, GetDefensePos(), eBase); break;
    case ePvPJudgeDecision::ForceOut: cJudge.SetForceOut(eRunner, GetDefensePos(), eBase); break;
    case ePvPJudgeDecision::ForceSafe: cJudge.SetSafeToForce(eRunner, eBase); break;
    case ePvPJudgeDecision::TagSafe: cJudge.SetSafeToTag(eRunner, eBase); break;
    default: return;
    }
    const bool bSafe =
        decision.eDecision == ePvPJudgeDecision::ForceSafe || decision.eDecision == ePvPJudgeDecision::TagSafe;
    SetDecision(bSafe ? eDecisionUnit::Safe : eDecisionUnit::Out, eRunner, eBase);
}
void KXActionDefender::SetDecision(eDecisionUnit eDecision, eEnterOrder eRunner, eBASE eBase) {
    if (eDecision == eDecisionUnit::Safe && Single::Judge()->IsSafeInfo(eRunner, eBase)) return;
    KXUIDecisionEvent event;
    event.eUnit = eDecision;
    event.m_fShowTime = 1;
    event.m_pActor = Single::Engine()->GetActorToAttacker(eRunner);
    EventManager::Instance().TriggerEvent(event);
    ExcuteSoundReferee(eDecision);
    if (eBase == eBASE::BASE_NONE) return;
    if (eDecision == eDecisionUnit::Out)
        Single::Judge()->JudgeActionControl(GetJudgeType(eBase), eCtrlToJudge::BaseOut);
    if (eDecision == eDecisionUnit::Safe)
        Single::Judge()->JudgeActionControl(GetJudgeType(eBase), eCtrlToJudge::BaseSafe);
}
void KXActionDefender::ExcuteSoundReferee(eDecisionUnit eDecision) {
    ShowDice scope;
    const bool bFirst = KXUtil::RandomRange(1, 2) == 1;
    if (eDecision == eDecisionUnit::Out || eDecision == eDecisionUnit::InfieldFly)
        Single::Sound()->PlayOneShotSoundReferee(bFirst ? eSoundID::SoundReferee_Voice_Out_1
                                                        : eSoundID::SoundReferee_Voice_Out_2);
    if (eDecision == eDecisionUnit::Safe)
        Single::Sound()->PlayOneShotSoundReferee(bFirst ? eSoundID::SoundReferee_Voice_Safe_1
                                                        : eSoundID::SoundReferee_Voice_Safe_2);
}
eJudge KXActionDefender::GetJudgeType(eBASE eBase) {
    switch (eBase) {
    case eBASE::BASE_1: return eJudge::Base1;
    case eBASE::BASE_2: return eJudge::Base2;
    case eBASE::BASE_3: return eJudge::Base3;
    default: return eJudge::Chief;
    }
}

// ---- rulings of the other client: applied once, when this client's play comes to the same moment

namespace {
// Runners may have touched a base here while the ruling was under way. What counts is how far the fielding client had
// seen them come: whoever is out, and at the last out of a half also the batter.
void TakeBasesGained(const PacketData::pd_JudgeDecision& ruling) {
    KXActionHitter *pOut = Single::Engine()->GetActionToAttacker(ruling.eOrder),
                   *pBatter = Single::Engine()->GetActionToNowHitter();
    const bool bForced = ruling.eDecision == ePvPJudgeDecision::ForceOut;
    if (!pOut || !pBatter || (!bForced && ruling.eDecision != ePvPJudgeDecision::TagOut)) return;
    if (ruling.eRunnerGained) pOut->m_eBaseOfSafe(*ruling.eRunnerGained);
    eBASE& eBatterBase = pBatter->Actor->RecordToHitter.eSafeBase;
    if (pOut == pBatter && bForced) eBatterBase = eBASE::BASE_NONE;
    else if (pOut == pBatter || Single::GameState()->Is2Out()) eBatterBase = ruling.eBatterGained.value_or(eBatterBase);
}
}  // namespace

void KXActionDefender::PvPJudgeDecision(const PacketData::pd_JudgeDecision& decision) {
    MeetRuling(decision.eOrder, &decision);
}
void KXActionDefender::PvPJudgeDecision(eEnterOrder eRunner) { MeetRuling(eRunner, nullptr); }
void KXActionDefender::MeetRuling(eEnterOrder eRunner, const PacketData::pd_JudgeDecision* pLocal) {
    if (eRunner == eEnterOrder::NONE) return;
    KXGameState& cState = *Single::GameState();
    if (const auto* pStored = cState.PvPDicJudgeDecision.Find(eRunner)) {
        if (!*pStored || (*pStored)->bCheck) return;
        PvPJudgeDecisionOfCatchBall(pStored->get());
        (*pStored)->bCheck = true;
    } else {
        cState.PvPEarlyJudgeDecision.Set(eRunner,
                                         pLocal ? std::make_shared<PacketData::pd_JudgeDecision>(*pLocal) : nullptr);
    }
}
void KXActionDefender::PvPJudgeDecisionOfCatchBall(const PacketData::pd_JudgeDecision* pDecision) {
    if (!pDecision) return;
    if (pDecision->eDecision ==
        ePvPJudgeDecision::TagOut) {  // a runner who is farther away here is drawn to the fielder
        if (KXActor* pRunner = Single::Engine()->GetActorToAttacker(pDecision->eOrder)) {
            const Vec3 vWay = (Actor->GetPosition() - pRunner->GetPosition()).Flat();
            if (vWay.Length() > 1) {
                pRunner->m_fRunnerRevision = vWay.Length();
                pRunner->m_vRunnerRevision = vWay.Normalized();
            }
        }
    }
    TakeBasesGained(*pDecision);
    Apply(*pDecision);
    if (pDecision->eDecision != ePvPJudgeDecision::FlyOut) return;
    ExcuteSoundEffect_Catch();
    SetVibrate();
    for (eEnterOrder eRunner : Single::GameState()->GetRunnerInfo()) {
        KXActionHitter* pRunner = GetRunnerAction(eRunner);
        if (!pRunner || pRunner->IsPossibleTagUp()) continue;
        const bool bStands = pRunner->IsState(eStateToRunner::Stand_Idle1) ||
                             pRunner->IsState(eStateToRunner::Stand_Idle2) ||
                             pRunner->IsState(eStateToRunner::Skill_Mirek_Ready);
        if (bStands && pRunner->IsInBase(pRunner->m_eBaseOfMainSafe())) pRunner->ReadyPossibleTagUp();
    }
}
