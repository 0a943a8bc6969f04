// The catcher behind the plate: his states, the glove that follows the pitch, and the catch. His plays stand in _Play.
#include "Script/Match/Action/KXActionCatcher.h"

#include "Script/Data/Model/HardValueTable.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Match/Action/DefenderShow.h"
#include "Script/Match/Action/FielderHelpers.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/States/CatcherSets.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Ball/Skill/KXSkill.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Control/KXCoach.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/KXPlayerInfo.h"

using enum eStateToCatcher;
using namespace FielderHelpers;

namespace {
eStateToCatcher Moved(eStateToCatcher eState, int iBy) {
    return static_cast<eStateToCatcher>(static_cast<int>(eState) + iBy);
}
// The nine poses of each kind stand in the same order, so many states apart.
constexpr int ToIdlePose = 9, ToSkillPose = -9;
bool HasSuggested(const KXPlayerInfo* pInfo) {
    return pInfo->IsPitchSuggest() && pInfo->SkillRecordInfo.nSkillStateValue >= 0;
}
bool HasFirstSkill(const KXActor* pActor, eSkillCondition eCondition) {
    const SkillData* pSkill = pActor ? pActor->Info()->GetSkillData() : nullptr;
    return pSkill && pSkill->Condition == eCondition;
}
Vec3 AimedPoint() { return Single::StrikeZone()->GetPosition(eZoneObject::BallMark_PitchPos); }
}  // namespace

// ---- states

void KXActionCatcher::SetActionTableToOverride() {
    using Self = KXActionCatcher;
    static constexpr StateRow rows[] = {
#include "Script/Match/Action/States/Catcher.inc"
    };
    for (const StateRow& row : rows) {
        CreateState(row);
        if (CatcherSets::StateToCatchReady.Has(row.id)) AddForPreLoadAnimations(row.id);
    }
    m_OnFixedCommon = static_cast<StateFixedCommonDelegate>(&KXActionCatcher::OnFixedCommonToCatcher);
}
void KXActionCatcher::ChangeToState(eStateToCatcher eState, float fFadeValue) {
    if (KXSkill* pSkill = Info()->GetSkillObject()) eState = pSkill->ExchangeActionBySkill(this, eState);
    KXAction::ChangeToState(static_cast<int>(eState), fFadeValue);
}
bool KXActionCatcher::IsStateToCatchReady() const { return CatcherSets::StateToCatchReady.Has(m_iStateID); }
bool KXActionCatcher::IsStateToSad() const { return CatcherSets::StateToSad.Has(m_iStateID); }
bool KXActionCatcher::IsStateToError() const { return CatcherSets::StateToError.Has(m_iStateID); }
bool KXActionCatcher::OnFixedCommonToCatcher(int) {
    if (m_bReadyToCatch && (!IsStateToCatchReady() || IsEndAnim())) SetAnimPitchBallIdle(AimedPoint(), true);
    return true;
}

// ---- where the glove is held

const std::vector<KXAction::MotionInfo>& KXActionCatcher::GetCatchMotionListToInStrikeZone(Vec3 vPos, bool bIsMove) {
    motionList.clear();
    const Vec4 vZone = Single::StrikeZone()->GetSizeToZone(Single::HardValue()->f_LimitUnitToStrikeSize, 0.6f);
    const Vec2 vHalf{(vZone.z - vZone.x) / 2, (vZone.w - vZone.y) / 2};
    const float x = (vPos.x - vZone.x - vHalf.x) / vHalf.x,
                y = (vPos.y - vZone.y - vHalf.y) / vHalf.y;  // -1 to 1 over the zone
    if (std::isnan(x) || std::isnan(y)) return motionList;
    const bool bSkill = !bIsMove && HasSuggested(Info());
    auto Add = [&](eStateToCatcher eState, float fRatio) {
        const int iBy = bIsMove ? ToIdlePose : bSkill && eState != Strike_CCenterCatch ? ToSkillPose : 0;
        motionList.push_back({static_cast<int>(Moved(eState, iBy)), fRatio});
    };
    const float fSide = std::abs(x), fUp = std::abs(y);
    const bool bLeft = x <= 0, bHigh = y >= 0;
    Add(bLeft ? (bHigh ? Strike_LHighCatch : Strike_LLowCatch) : (bHigh ? Strike_RHighCatch : Strike_RLowCatch),
        fSide * fUp);
    Add(bLeft ? Strike_LCenterCatch : Strike_RCenterCatch, fSide * (1 - fUp));
    Add(bHigh ? Strike_CHighCatch : Strike_CLowCatch, (1 - fSide) * fUp);
    Add(Strike_CCenterCatch, (1 - fSide) * (1 - fUp));
    std::stable_sort(motionList.begin(), motionList.end(),
                     [](const MotionInfo& a, const MotionInfo& b) { return a.fRatio > b.fRatio; });
    return motionList;
}
void KXActionCatcher::SetAnimPitchBallIdle(Vec3 vPos, bool bBlend) {
    const auto& listMotion = GetCatchMotionListToInStrikeZone(vPos, true);
    if (listMotion.empty()) return;
    if (bBlend) {
        BlendAnimation(listMotion);
    } else {
        KXAction::ChangeToState(listMotion.front().eState, 0.5f);
    }
}
eStateToCatcher KXActionCatcher::GetCatchMotionToInStrikeZone(Vec3 vPos, bool bIsMove) const {
    static constexpr eStateToCatcher poses[3][3] = {// left, middle, right; low, middle, high
                                                    {Strike_LLowCatch, Strike_LCenterCatch, Strike_LHighCatch},
                                                    {Strike_CLowCatch, Strike_CCenterCatch, Strike_CHighCatch},
                                                    {Strike_RLowCatch, Strike_RCenterCatch, Strike_RHighCatch}};
    const Vec4 vZone = Single::StrikeZone()->GetSizeToZone(1, 0);
    auto Third = [](float fFrom, float fTo, float f) {
        return f < fFrom + (fTo - fFrom) / 3 ? 0 : f < fFrom + (fTo - fFrom) * 2 / 3 ? 1 : 2;
    };
    const eStateToCatcher ePose = poses[Third(vZone.x, vZone.z, vPos.x)][Third(vZone.y, vZone.w, vPos.y)];
    if (bIsMove) return Moved(ePose, ToIdlePose);
    return HasSuggested(Info()) && ePose != Strike_CCenterCatch ? Moved(ePose, ToSkillPose) : ePose;
}
eStateToCatcher KXActionCatcher::GetCatchMotionToPitchingBallPos(Vec3 vPos, bool bIsMove) const {
    const int iCell = Ball() ? Single::StrikeZone()->GetBallPoint() : -1;
    if (iCell < 0) return GetCatchMotionToInStrikeZone(vPos, bIsMove);
    return Moved(HasSuggested(Info()) ? Ball_Perrin_Catch_01 : Ball_Catch_01, iCell);
}

// ---- the catch

void KXActionCatcher::CheckErrorCatch() {
    m_pCatchInfo.m_bErrorCatch =
        KXUtil::RandomTrue(Clamp(Info()->GetStatToDefense(), 0.0f, 1.0f) / Single::HardValue()->f_CAT_ErrorCatchRatio);
}
void KXActionCatcher::SetCatchBall() {
    m_pCatchInfo.InitCatchInfo();
    KXBall* pBall = Ball();
    const KXActor* pHitter = Single::Engine()->GetActorToNowHitter();
    const KXActionPitcher* pPitcher = ActionPitcher();
    if (!pBall || !pHitter || !pPitcher) return;
    m_pCatchInfo.m_vCatchPos = pBall->GetArrivePosToPitch();
    const Vec3 vArrive = pBall->GetArrivePosToPitch();
    if (LogWanted()) KXUtil::Log("공 잡는 순간 공의 위치 : {0}, {1}, {2}", vArrive.x, vArrive.y, vArrive.z);
    m_pCatchInfo.m_eDecision = KXCoach::GetDecisionOfPitchBall(
        vArrive, Info()->GetStatToDefense(), m_pCatchInfo.m_bErrorCatch, pPitcher->GetDirToErrorPitch());
    const bool bError = m_pCatchInfo.m_eDecision == eDecisionToPitchBall::Error;
    Single::Judge()->SetCatcherCatchToPitchBall(pHitter->Info()->eOrderID, vArrive, bError);
    if (bError) return;  // the ball got away
    m_pCatchInfo.m_eAttachState = Single::Judge()->m_bIsStrike ? eAttachState::Strike : eAttachState::Ball;
    pBall->SetAttach(m_pCatchInfo.m_eAttachState, Actor, HandBone);

    eSoundID eSound = eSoundID::SoundEffect_Catch_Catcher_Normal;
    if (HasSuggested(Info())) {
        if (KXSkill::IsUserFielding()) DefenderShow::Effect(eCommonEffect::FX_Skill_Perrin_04, Body());
        eSound = eSoundID::Soundeffect_Perrin_Mitt_Catch;
    } else if (Info()->IsOnCondition(eSkillCondition::PitcherSpinUp) && Info()->SkillRecordInfo.nSkillStateValue >= 0) {
        if (IsActive()) PlayEffectTogether(eCommonEffect::FX_Skill_Oda_02);
        eSound = eSoundID::Soundeffect_skill_oda_catch;
    }
    if (IsActive()) {
        DefenderShow::Sound(eSound, Body());
    } else {  // he is hidden before a batter's eye, and heard all the same
        Single::Sound()->PlayOneShotSoundEffect(eSound, Actor->GetPosition());
    }
}
void KXActionCatcher::SetAnimToCatchOfPitchBall() {
    SetCatchBall();
    switch (m_pCatchInfo.m_eDecision) {
    case eDecisionToPitchBall::Strike:
    case eDecisionToPitchBall::Ball:
        ChangeToState(GetCatchMotionToPitchingBallPos(m_pCatchInfo.m_vCatchPos, false), 0);
        break;
    case eDecisionToPitchBall::CatchErrorBall: SetAnimCatchToPitchErrorBall(); break;
    default: break;
    }
}

// ---- before the pitch

void KXActionCatcher::SetAnimEnterHitter() {
    KXSkillRecordInfo& record = Info()->SkillRecordInfo;
    if (Info()->IsPitchSuggest()) record.nSkillStateValue = -1;
    if (Info()->IsOnCondition(eSkillCondition::PitcherSpinUp)) {
        record.eSpinUp = ePitchType::None;
        record.nSkillStateValue = -1;
    }
    ChangeToState(HitterEnterBox, 0);
    m_bHitterChanged = true;
}
void KXActionCatcher::SetAnimSignIdle(float fFadeValue) {
    if (!IsStateToError()) ChangeToState(SignIdle, fFadeValue);
}
void KXActionCatcher::SetAnimSignIdleReady(float fFadeValue) {
    const KXActor* pPitcher = Single::Engine()->GetActorToPitcher();
    if (pPitcher && m_bHitterChanged && !pPitcher->Info()->IsOnCondition(eSkillCondition::ControlGauge)) {
        m_bHitterChanged = false;
        if (HasFirstSkill(Actor, eSkillCondition::ControlUpByPitchCount)) {
            const bool bFriend = pPitcher->RecordToPitcher.iPitchCount == 0 &&
                                 HasFirstSkill(pPitcher, eSkillCondition::VelocityUpControlDown);
            ChangeToState(bFriend ? Ilse_Idle_With_Yolen : Ilse_Idle, 0);
            return;
        }
    }
    if (Info()->IsOnCondition(eSkillCondition::FielderShift) && m_bOneEffectCheck) {
        m_bOneEffectCheck = false;
        ChangeToState(Catcher_Skill_Osric_Ready, 0);
    } else {
        SetAnimSignIdle(fFadeValue);
    }
}
void KXActionCatcher::SetAnimPitchBallCatchReady() {
    m_bReadyToCatch = true;
    if (IsStateToCatchReady()) return;
    eStateToCatcher eState = ReadyToCatch;
    if (Info()->GetPitcherControlUp() > 0 && m_bOneEffectCheck) {
        m_bOneEffectCheck = false;
        eState = ReadyToOndine;
    } else if (Info()->GetPitchSuggest() >= 1) {
        if (const KXActionHitter* pHitter = Single::Engine()->GetActionToNowHitter())
            eState = pHitter->IsLeftHand() ? ReadyToPerrin_L : ReadyToPerrin_R;
    } else if (Info()->IsOnCondition(eSkillCondition::PitcherSpinUp)) {
        eState = CatcherR_Skill_Oda_Sign;
    }
    ChangeToState(eState, 0);
}
void KXActionCatcher::SetAnimPitchBallCatchIdle() { ChangeToState(Strike_CCenterIdle, 0); }
void KXActionCatcher::GetAnimIdleToPlayerChange() { ChangeToState(PlayerChangeIdle, 0.2f); }

void KXActionCatcher::ShowControlOfPitcher() {
    const KXActor* pPitcher = Single::Engine()->GetActorToPitcher();
    if (!pPitcher) return;
    const bool bRight = pPitcher->Info()->eThrowingHand() == eDirection::Right;
    DefenderShow::Effect(bRight ? eCommonEffect::FX_Skill_Ondine_04 : eCommonEffect::FX_Skill_Ondine_02,
                         pPitcher->Body());
}
void KXActionCatcher::OnFrameUpdateToCatchReady(int, int iFrame) {
    if (iFrame != 9) return;
    SetAnimPitchBallIdle(AimedPoint(), false);
    Single::StrikeZone()->SetControlArea();
    if (Info()->GetPitcherControlUp() <= 0) return;
    DefenderShow::Effect(eCommonEffect::FX_Skill_Ondine_03, Body());
    ShowControlOfPitcher();
}
void KXActionCatcher::OnFrameUpdateToCatchReady_Ondine(int, int iFrame) {
    if (iFrame == 13) {
        DefenderShow::Effect(eCommonEffect::FX_Skill_Ondine_01, Body());
        ShowControlOfPitcher();
    } else if (iFrame == 15) {
        Single::StrikeZone()->SetControlArea();
    } else if (iFrame == 44) {
        SetAnimPitchBallIdle(AimedPoint(), false);
        DefenderShow::Effect(eCommonEffect::FX_Skill_Ondine_03, Body());
    }
}
void KXActionCatcher::OnEnterToCatchReady_Ilse(int, int) {
    if (!IsActive()) return;  // hidden before a batter's eye
    DefenderShow::Sound(eSoundID::Soundeffect_skill_ilse_normal, Body());
    for (eCommonEffect eEffect :
         {eCommonEffect::FX_Skill_Ilse_01, eCommonEffect::FX_Skill_Ilse_02, eCommonEffect::FX_Skill_Ilse_03})
        DefenderShow::Effect(eEffect, Body());
}
void KXActionCatcher::OnFrameUpdateToCatchReady_Ilse(int, int iFrame) {
    if (iFrame == 30) Single::StrikeZone()->SetControlArea();
}
void KXActionCatcher::OnFrameUpdateToCatchReady_Perrin(int, int iFrame) {
    if (iFrame == 1) SuggestSpot();
    if (iFrame == 38) SetAnimPitchBallIdle(AimedPoint(), false);
}
void KXActionCatcher::SuggestSpot() {
    const std::span<const Vec4> spots = KXUIStrikeZone::GetZoneInfo(eZoneType::PitchSuggest);
    const int index = KXUtil::RandomRange(0, static_cast<int>(spots.size()) - 1);
    Info()->SkillRecordInfo.nSkillStateValue = index;
    const Vec4 spot = spots[static_cast<size_t>(index)];
    KXUIStrikeZone& zone = *Single::StrikeZone();
    zone.SetPosition(eZoneObject::PitchSuggest, {(spot.x + spot.z) / 2, (spot.y + spot.w) / 2, 0});
    zone.SetSuggestImgSize(spot.z - spot.x);
    zone.SetControlArea();
    zone.SetActiveToObject(eZoneObject::PitchSuggest, KXSkill::IsUserFielding());
}
void KXActionCatcher::OnAnimEnterToReady_Greer(int, int) {
    KXSkillRecordInfo& record = Info()->SkillRecordInfo;
    const SkillData* pSkill = Info()->GetSkillData();
    const KXActor* pPitcher = Single::Engine()->GetActorToPitcher();
    if (record.eSpinUp == ePitchType::None && pSkill && pPitcher &&
        KXUtil::RandomTrue(static_cast<float>(pSkill->Special(1)) / 100))
        record.eSpinUp = KXUtil::RandomN(pPitcher->Info()->GetPitchType());
    record.nSkillStateValue = static_cast<int>(record.eSpinUp);
}
void KXActionCatcher::OnFrameUpdateToReady_Greer(int, int iFrame) {
    if (Info()->SkillRecordInfo.eSpinUp == ePitchType::None) return;
    if (iFrame == 1 && KXSkill::IsUserFielding()) SignPitch();
    if (iFrame == 9) Single::StrikeZone()->SetControlArea();
    if (iFrame != 33) return;
    DefenderShow::Sound(eSoundID::Soundeffect_skill_oda_sign, Body());
    PlayEffectTogether(eCommonEffect::FX_Skill_Oda_01);
}
void KXActionCatcher::SignPitch() {
    const KXActionPitcher* pitcher = ActionPitcher();
    if (!pitcher) return;
    const ePitchType sign = Info()->SkillRecordInfo.eSpinUp;
    const std::vector<ePitchType> types = pitcher->Info()->GetPitchType();
    const auto found = std::ranges::find(types, sign);
    Single::ActorCtrl()->Skills().PlayButtonBounceEffect(sign);
    KXUIStrikeZone& zone = *Single::StrikeZone();
    zone.SetActiveToObject(eZoneObject::PitchingDirection, true);
    zone.m_PitchingDirection.SetPitchTypeCount(static_cast<int>(types.size()));
    zone.m_PitchingDirection.ActiveDirection(found != types.end() ? static_cast<int>(found - types.begin()) : -1);
    AddTrigger(TriggerType::Contains, {eGameStep::SelectBallType},
               Call<&KXUIStrikeZone::CloseDirectingPitchTypeEvent>(&zone));
}
void KXActionCatcher::OnFrameAnimEndReady(int, int) { SetAnimPitchBallIdle(AimedPoint(), false); }
void KXActionCatcher::OnFrameUpdateToPitchBallCatching(int, int) {
    if (Ball() && Ball()->IsPitching())
        SetAnimPitchBallIdle(Single::StrikeZone()->GetPosition(eZoneObject::BallMark_Trace), true);
}

// ---- how he takes it

void KXActionCatcher::Cheer(eStateToCatcher eAlone) {
    const bool bFriend = HasFirstSkill(Actor, eSkillCondition::ControlUpByPitchCount) &&
                         HasFirstSkill(Single::Engine()->GetActorToPitcher(), eSkillCondition::VelocityUpControlDown);
    ChangeToState(bFriend ? Ilse_Good_With_Yolen : eAlone, 0);
}
void KXActionCatcher::SetAnimGood() { Cheer(Good); }
void KXActionCatcher::SetAnimKKK() { Cheer(KKK); }
void KXActionCatcher::OnFrameUpdateToCatchBallGood(int, int iFrame) {
    KXBall* pBall = Ball();
    if (!pBall) return;
    if (iFrame == 0) {
        pBall->SetActive(true);
        pBall->SetToggleRender(true);
        pBall->SetAttach(eAttachState::Strike, Actor, HandBone);
    } else if (iFrame == 70) {
        pBall->SetPerformance(15, {-1, 1, 1}, pBall->GetPositionToWorld());
    }
}
void KXActionCatcher::SetAnimSadCatchPitchBall(float fFadeValue) {
    if (!IsStateToSad()) ChangeToState(Sad_Stand, fFadeValue);
}
void KXActionCatcher::OnEndAnimToSadStand(int, int) { ChangeToState(Sad_Idle, 0); }

// ---- not called by the game itself

bool KXActionCatcher::IsStateToIBBIdle() const { return CatcherSets::StateToIBBIdle.Has(m_iStateID); }
