#include "Script/Match/Control/KXActorCtrl_Pitcher.h"

#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Data/Tables/Records/Play.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/KXPlayerModel.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Ball/Skill/KXSkillUpgradeKnuckle.h"
#include "Script/Match/Control/KXCoach.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXRecorder.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"

KXActionPitcher* KXActorCtrl_Pitcher::Pitcher() { return Single::Engine()->GetActionToPitcher(); }

bool KXActorCtrl_Pitcher::Run(int commandID, const KXActorCtrlArgs& args) {
    using T = KXActorCtrl_Pitcher;
    using enum eCtrlToPitcher;
    static constexpr CommandRow<T, eCtrlToPitcher> Rows[] = {
        {None, &T::None},
        {EnterToNewHitter, &T::EnterToNewHitter},
        {Stretch, &T::Stretch},
        {ReadyToPosition, &T::ReadyToPosition},
        {ReadyToPitch, &T::ReadyToPitch},
        {SelectBallType, &T::SelectBallType},
        {StartPitchPoint, &T::StartPitchPoint},
        {SelectBallGauge, &T::SelectBallGauge},
        {StartPitch, &T::StartPitch},
        {ReleasePitch, &T::ReleasePitch},
        {Stand, &T::Stand},
        {CombackToMound, &T::CombackToMound},
        {DeadBallPlay, &T::Sad},
        {StartCheckBase, &T::StartCheckBase},
        {EndCheckBase, &T::EndCheckBase},
        {StopCheckBase, &T::StopCheckBase},
        {SpecificCheckToBase, &T::SpecificCheckToBase},
        {CheckToBase, &T::CheckToBase},
        {CheckOnePlayer, nullptr},
        {CheckPlayOnePlayer, &T::CheckPlayOnePlayer},
        {SignNo, &T::SignNo},
        {SignYes, &T::SignYes},
        {LookCheck, &T::LookCheck},
        {StealOnePlayer, nullptr},
        {StrikeOut, &T::StrikeOut},
        {StrikeOutChange, &T::StrikeOutChange},
        {Homerun, &T::Sad},
        {RecordToPitcher, &T::RecordToPitcher},
        {ChangePitcher, &T::ChangePitcher},
        {CheckAIToChangePitcher, &T::CheckAIToChangePitcher},
        {SimulToInitPitchInfo, &T::SimulToInitPitchInfo},
        {FaceExpresToNormal, &T::FaceExpresToNormal},
        {FaceExpresToSurpris, &T::FaceExpresToSurpris},
        {ToggleOn, &T::ToggleOn},
        {ToggleOff, &T::ToggleOff},
        {EnableHUD, &T::EnableHUD},
        {DisableHUD, &T::DisableHUD},
        {MoveToDugout, &T::MoveToDugout},
        {IntentionFourBall, &T::IntentionFourBall},
        {SkillInfoReset, &T::SkillInfoReset},
        {ActivePitcherSkill, &T::PitcherSkill},
    };
    static_assert(ListsAllUpTo(Rows, ActivePitcherSkill));
    return Pitcher() && RunOf(this, Rows, commandID, args);
}

// ---- before a pitch

void KXActorCtrl_Pitcher::EnterToNewHitter(const KXActorCtrlArgs&) {
    Pitcher()->InitCheckBase();
    Pitcher()->InitBeforeActionInfo(true);
    Pitcher()->Info()->SkillRecordInfo.ResetPitchTypes();
}
void KXActorCtrl_Pitcher::Stretch(const KXActorCtrlArgs&) {
    Pitcher()->InitCheckBase();
    Pitcher()->SetPositionToMound();
    if (Pitcher()->SetAnimStretch()) SetAttachNewBall();
    Pitcher()->Actor->IsPitcherEnterGround = true;
}
void KXActorCtrl_Pitcher::SetAttachNewBall() {
    if (KXBall* ball = Single::Engine()->CreateBall())
        ball->SetAttach(eAttachState::Pitch, Pitcher()->Actor, Pitcher()->GetThrowFinger());
}
void KXActorCtrl_Pitcher::SetReadyOnMound() {
    Single::StrikeZone()->SetPositionToDefault(eZoneObject::BallMark_PitchPos);
    Single::StrikeZone()->SetBallControllArea();
    Pitcher()->m_pPitchInfo.InitPitchInfo();
    Pitcher()->m_bFisrtBackUpCheck = false;
    Pitcher()->SetPositionToMound();
    Pitcher()->SetAnimToPitchIdle();
}
void KXActorCtrl_Pitcher::SetPitchType(ePitchType type) {
    Pitcher()->m_pPitchInfo.SetPitchType(type == ePitchType::None ? ePitchType::FourSeam : type,
                                         Pitcher()->Info()->eThrowingHand());
    GetCtrlArgs(static_cast<int>(eCtrlToPitcher::SelectBallType)).pSelectFunc(true);
}
void KXActorCtrl_Pitcher::ReleasePitch(const KXActorCtrlArgs&) { Single::GameState()->ForgetPeerPlay(); }
void KXActorCtrl_Pitcher::SetErrorPitching() {
    KXUIStrikeZone* zone = Single::StrikeZone();
    PitchInfo& info = Pitcher()->m_pPitchInfo;
    zone->SetActiveToObject(eZoneObject::BallMark_PitchPos, false);
    zone->SetPositionToDefault(eZoneObject::BallMark_PitchPos);
    const eDirection direction = Single::Coach()->GetErrorPitchDirection();
    if (const auto pos = direction != eDirection::None ? Pitcher()->DrawErrorPitchPos(direction) : std::nullopt)
        zone->SetPosition(eZoneObject::BallMark_PitchPos, {pos->x, pos->y, 0});
    info.m_fGaugeSpeed = 0.9f;
    info.m_fGaugeControll = 1;
    info.SetPitchPos(zone->GetPosition(eZoneObject::BallMark_PitchPos));
    info.m_eErrorDirection = direction;
    info.m_bNoConvertPitchDirection = true;
    if (direction == eDirection::None) info.m_bIsMistake = true;
    if (info.m_ePitchType == ePitchType::None)
        info.SetPitchType(ePitchType::FourSeam, Pitcher()->Info()->eThrowingHand());
    Pitcher()->PlayEffectToPitchError();
    GetCtrlArgs(static_cast<int>(eCtrlToPitcher::SelectBallGauge)).pCallFunc();
    Pitcher()->Info()->PitcherMentalCheck(eWriteRecordToPitcher::ErrorPitching, 1);
}
eBallPower KXActorCtrl_Pitcher::GetSkillBall() {
    const KXPlayerInfo& info = *Pitcher()->Info();
    const eBallPower plain = info.GetPitchPercentSkill() ? eBallPower::PowerBall : eBallPower::None;
    const SkillData* skill = info.GetSkillData();
    if (info.IsOnCondition(eSkillCondition::ControlUpBallPowerDown)) return eBallPower::Ball_ControlUpBallPowerDown;
    if (Pitcher()->m_pPitchInfo.m_ePitchType == ePitchType::Balthus_TwoSeam &&
        info.IsOnCondition(eSkillCondition::AngleReduction) && skill)
        return KXUtil::RandomTrue(static_cast<float>(skill->Special(1)) / 100) ? eBallPower::Ball_AngleReduction
                                                                               : plain;
    const bool isKnuckle = KXSkillUpgradeKnuckle::GetActiveSequence(&info) == KXSkillUpgradeKnuckle::BallSequence::TCK;
    return isKnuckle ? eBallPower::KnuckleBallUpGraded : plain;
}

// ---- throws to a base

void KXActorCtrl_Pitcher::StopCheckBase(const KXActorCtrlArgs&) { Pitcher()->ResetCheckBase(); }
bool KXActorCtrl_Pitcher::SetBaseToCheck(eBASE checkBase) { return Pitcher()->RegeditToCheckBase(checkBase); }
void KXActorCtrl_Pitcher::SpecificCheckToBase(const KXActorCtrlArgs& args) {
    SetBaseToCheck(static_cast<eBASE>(args.iValue));
    if (Pitcher()->Info()->IsAutoCheckSkill())
        Single::Sound()->PlayOneShotSoundReferee(eSoundID::Soundeffect_rolf_skill_01);
}
void KXActorCtrl_Pitcher::CheckToBase(const KXActorCtrlArgs& args) { Pitcher()->SetAnimToCheckBase(args.pCallFunc); }
void KXActorCtrl_Pitcher::CheckPlayOnePlayer(const KXActorCtrlArgs& args) { args.pCallFunc(); }
void KXActorCtrl_Pitcher::SignNo(const KXActorCtrlArgs&) { Pitcher()->SetCheckAni(2); }
void KXActorCtrl_Pitcher::SignYes(const KXActorCtrlArgs&) { Pitcher()->SetCheckAni(1); }
void KXActorCtrl_Pitcher::LookCheck(const KXActorCtrlArgs&) { Pitcher()->SetCheckAni(3); }

// ---- after a pitch

void KXActorCtrl_Pitcher::Stand(const KXActorCtrlArgs&) { Pitcher()->SetAnimToStand(); }
void KXActorCtrl_Pitcher::CombackToMound(const KXActorCtrlArgs&) {
    Pitcher()->SetAnimCombackToMound(Call<&KXActorCtrl_Pitcher::OnActionEventToMound>(this));
}
void KXActorCtrl_Pitcher::OnActionEventToMound() {
    GetCtrlArgs(static_cast<int>(eCtrlToPitcher::CombackToMound)).pCallFunc();
}
void KXActorCtrl_Pitcher::Sad(const KXActorCtrlArgs&) { Pitcher()->SetAnimSad(); }
void KXActorCtrl_Pitcher::StrikeOut(const KXActorCtrlArgs&) { Pitcher()->SetAnimGood(); }
void KXActorCtrl_Pitcher::StrikeOutChange(const KXActorCtrlArgs&) { Pitcher()->SetAnimKKK(); }
void KXActorCtrl_Pitcher::RecordToPitcher(const KXActorCtrlArgs&) { Single::Recorder()->WriteRecordToPitcher(); }
void KXActorCtrl_Pitcher::ChangePitcher(const KXActorCtrlArgs&) {
    if (KXActor* newcomer = Single::GameState()->GetActorToChangePitcher()) {
        Single::Engine()->GetTeamToDefense()->ChangePitcher(newcomer);
    } else {
        KXUtil::LogError("코드체크필수!! ChangePitcher명령이 왔는데 등록된 교체선수가 없습니다.!!");
    }
}
void KXActorCtrl_Pitcher::FaceExpresToNormal(const KXActorCtrlArgs&) {
    Pitcher()->Model()->SetFaceExpression(eFaceExpression::Normal);
}
void KXActorCtrl_Pitcher::FaceExpresToSurpris(const KXActorCtrlArgs&) {
    Pitcher()->Model()->SetFaceExpression(eFaceExpression::Surpris);
}
void KXActorCtrl_Pitcher::ToggleOn(const KXActorCtrlArgs&) {
    Pitcher()->ToggleActor(Pitcher()->Actor->m_eActorType, true);
}
void KXActorCtrl_Pitcher::ToggleOff(const KXActorCtrlArgs&) {
    Pitcher()->ToggleActor(Pitcher()->Actor->m_eActorType, false);
}
void KXActorCtrl_Pitcher::EnableHUD(const KXActorCtrlArgs&) { Pitcher()->Actor->SetHUD(true); }
void KXActorCtrl_Pitcher::DisableHUD(const KXActorCtrlArgs&) { Pitcher()->Actor->SetHUD(false); }
void KXActorCtrl_Pitcher::MoveToDugout(const KXActorCtrlArgs&) {
    Pitcher()->SetAnimRunToEndGame(Pitcher()->Actor->GetPosition(),
                                   Single::Engine()->GetTeamToDefense()->GetPosToDougOut());
}
void KXActorCtrl_Pitcher::IntentionFourBall(const KXActorCtrlArgs&) { Pitcher()->SetAnimToPitchOfIntentionFourBall(); }
void KXActorCtrl_Pitcher::SkillInfoReset(const KXActorCtrlArgs&) {
    Pitcher()->Info()->SkillRecordInfo.bVelocityByHitAndScore = false;
}
void KXActorCtrl_Pitcher::PitcherSkill(const KXActorCtrlArgs& args) { Pitcher()->ActivePitcherSkill(args.pCallFunc); }
