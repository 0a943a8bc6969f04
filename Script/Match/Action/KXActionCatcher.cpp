// The catcher behind the plate: his states, the glove that follows the pitch, and the catch. His plays stand in _Play.
#include "Script/Match/Action/KXActionCatcher.h"

#include "Script/Data/Rules/HardValueTable.h"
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
eStateToCatcher Moved(eStateToCatcher state, int by) {
    return static_cast<eStateToCatcher>(static_cast<int>(state) + by);
}
// The nine poses of each kind stand in the same order, so many states apart.
constexpr int ToIdlePose = 9, ToSkillPose = -9;
bool HasSuggested(const KXPlayerInfo* info) {
    return info->IsPitchSuggest() && info->SkillRecordInfo.nSkillStateValue >= 0;
}
bool HasFirstSkill(const KXActor* actor, eSkillCondition condition) {
    const SkillData* skill = actor ? actor->Info()->GetSkillData() : nullptr;
    return skill && skill->Condition == condition;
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
void KXActionCatcher::ChangeToState(eStateToCatcher state, float fadeValue) {
    if (KXSkill* skill = Info()->GetSkillObject()) state = skill->ExchangeActionBySkill(this, state);
    KXAction::ChangeToState(static_cast<int>(state), fadeValue);
}
bool KXActionCatcher::IsStateToCatchReady() const { return CatcherSets::StateToCatchReady.Has(m_iStateID); }
bool KXActionCatcher::IsStateToSad() const { return CatcherSets::StateToSad.Has(m_iStateID); }
bool KXActionCatcher::IsStateToError() const { return CatcherSets::StateToError.Has(m_iStateID); }
bool KXActionCatcher::OnFixedCommonToCatcher(int) {
    if (m_bReadyToCatch && (!IsStateToCatchReady() || IsEndAnim())) SetAnimPitchBallIdle(AimedPoint(), true);
    return true;
}

// ---- where the glove is held

const std::vector<KXAction::MotionInfo>& KXActionCatcher::GetCatchMotionListToInStrikeZone(Vec3 pos, bool isMoving) {
    motionList.clear();
    const Vec4 zone = Single::StrikeZone()->GetSizeToZone(Single::HardValue()->f_LimitUnitToStrikeSize, 0.6f);
    const Vec2 half{(zone.z - zone.x) / 2, (zone.w - zone.y) / 2};
    const float x = (pos.x - zone.x - half.x) / half.x,
                y = (pos.y - zone.y - half.y) / half.y;  // -1 to 1 over the zone
    if (std::isnan(x) || std::isnan(y)) return motionList;
    const bool hasSkill = !isMoving && HasSuggested(Info());
    auto Add = [&](eStateToCatcher state, float ratio) {
        const int by = isMoving ? ToIdlePose : hasSkill && state != Strike_CCenterCatch ? ToSkillPose : 0;
        motionList.push_back({static_cast<int>(Moved(state, by)), ratio});
    };
    const float side = std::abs(x), vertical = std::abs(y);
    const bool isLeft = x <= 0, isHigh = y >= 0;
    Add(isLeft ? (isHigh ? Strike_LHighCatch : Strike_LLowCatch) : (isHigh ? Strike_RHighCatch : Strike_RLowCatch),
        side * vertical);
    Add(isLeft ? Strike_LCenterCatch : Strike_RCenterCatch, side * (1 - vertical));
    Add(isHigh ? Strike_CHighCatch : Strike_CLowCatch, (1 - side) * vertical);
    Add(Strike_CCenterCatch, (1 - side) * (1 - vertical));
    std::stable_sort(motionList.begin(), motionList.end(),
                     [](const MotionInfo& a, const MotionInfo& b) { return a.fRatio > b.fRatio; });
    return motionList;
}
void KXActionCatcher::SetAnimPitchBallIdle(Vec3 pos, bool blends) {
    const auto& motions = GetCatchMotionListToInStrikeZone(pos, true);
    if (motions.empty()) return;
    if (blends) {
        BlendAnimation(motions);
    } else {
        KXAction::ChangeToState(motions.front().eState, 0.5f);
    }
}
eStateToCatcher KXActionCatcher::GetCatchMotionToInStrikeZone(Vec3 pos, bool isMoving) const {
    static constexpr eStateToCatcher poses[3][3] = {// left, middle, right; low, middle, high
                                                    {Strike_LLowCatch, Strike_LCenterCatch, Strike_LHighCatch},
                                                    {Strike_CLowCatch, Strike_CCenterCatch, Strike_CHighCatch},
                                                    {Strike_RLowCatch, Strike_RCenterCatch, Strike_RHighCatch}};
    const Vec4 zone = Single::StrikeZone()->GetSizeToZone(1, 0);
    auto Third = [](float from, float to, float f) {
        return f < from + (to - from) / 3 ? 0 : f < from + (to - from) * 2 / 3 ? 1 : 2;
    };
    const eStateToCatcher pose = poses[Third(zone.x, zone.z, pos.x)][Third(zone.y, zone.w, pos.y)];
    if (isMoving) return Moved(pose, ToIdlePose);
    return HasSuggested(Info()) && pose != Strike_CCenterCatch ? Moved(pose, ToSkillPose) : pose;
}
eStateToCatcher KXActionCatcher::GetCatchMotionToPitchingBallPos(Vec3 pos, bool isMoving) const {
    const int cell = Ball() ? Single::StrikeZone()->GetBallPoint() : -1;
    if (cell < 0) return GetCatchMotionToInStrikeZone(pos, isMoving);
    return Moved(HasSuggested(Info()) ? Ball_Perrin_Catch_01 : Ball_Catch_01, cell);
}

// ---- the catch

void KXActionCatcher::CheckErrorCatch() {
    m_pCatchInfo.m_bErrorCatch =
        KXUtil::RandomTrue(Clamp(Info()->GetStatToDefense(), 0.0f, 1.0f) / Single::HardValue()->f_CAT_ErrorCatchRatio);
}
void KXActionCatcher::SetCatchBall() {
    m_pCatchInfo.InitCatchInfo();
    KXBall* ball = Ball();
    const KXActor* hitter = Single::Engine()->GetActorToNowHitter();
    const KXActionPitcher* pitcher = ActionPitcher();
    if (!ball || !hitter || !pitcher) return;
    m_pCatchInfo.m_vCatchPos = ball->GetArrivePosToPitch();
    const Vec3 arrivePos = ball->GetArrivePosToPitch();
    if (LogWanted()) KXUtil::Log("공 잡는 순간 공의 위치 : {0}, {1}, {2}", arrivePos.x, arrivePos.y, arrivePos.z);
    m_pCatchInfo.m_eDecision = KXCoach::GetDecisionOfPitchBall(
        arrivePos, Info()->GetStatToDefense(), m_pCatchInfo.m_bErrorCatch, pitcher->GetDirToErrorPitch());
    const bool isError = m_pCatchInfo.m_eDecision == eDecisionToPitchBall::Error;
    Single::Judge()->SetCatcherCatchToPitchBall(hitter->Info()->eOrderID, arrivePos, isError);
    if (isError) return;  // the ball got away
    m_pCatchInfo.m_eAttachState = Single::Judge()->m_bIsStrike ? eAttachState::Strike : eAttachState::Ball;
    ball->SetAttach(m_pCatchInfo.m_eAttachState, Actor, HandBone);

    eSoundID sound = eSoundID::SoundEffect_Catch_Catcher_Normal;
    if (HasSuggested(Info())) {
        if (KXSkill::IsUserFielding()) DefenderShow::Effect(eCommonEffect::FX_Skill_Perrin_04, Body());
        sound = eSoundID::Soundeffect_Perrin_Mitt_Catch;
    } else if (Info()->IsOnCondition(eSkillCondition::PitcherSpinUp) && Info()->SkillRecordInfo.nSkillStateValue >= 0) {
        if (IsActive()) PlayEffectTogether(eCommonEffect::FX_Skill_Oda_02);
        sound = eSoundID::Soundeffect_skill_oda_catch;
    }
    if (IsActive()) {
        DefenderShow::Sound(sound, Body());
    } else {  // he is hidden before a batter's eye, and heard all the same
        Single::Sound()->PlayOneShotSoundEffect(sound, Actor->GetPosition());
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
void KXActionCatcher::SetAnimSignIdle(float fadeValue) {
    if (!IsStateToError()) ChangeToState(SignIdle, fadeValue);
}
void KXActionCatcher::SetAnimSignIdleReady(float fadeValue) {
    const KXActor* pitcher = Single::Engine()->GetActorToPitcher();
    if (pitcher && m_bHitterChanged && !pitcher->Info()->IsOnCondition(eSkillCondition::ControlGauge)) {
        m_bHitterChanged = false;
        if (HasFirstSkill(Actor, eSkillCondition::ControlUpByPitchCount)) {
            const bool isWithFriend = pitcher->RecordToPitcher.iPitchCount == 0 &&
                                      HasFirstSkill(pitcher, eSkillCondition::VelocityUpControlDown);
            ChangeToState(isWithFriend ? Ilse_Idle_With_Yolen : Ilse_Idle, 0);
            return;
        }
    }
    if (Info()->IsOnCondition(eSkillCondition::FielderShift) && m_bOneEffectCheck) {
        m_bOneEffectCheck = false;
        ChangeToState(Catcher_Skill_Osric_Ready, 0);
    } else {
        SetAnimSignIdle(fadeValue);
    }
}
void KXActionCatcher::SetAnimPitchBallCatchReady() {
    m_bReadyToCatch = true;
    if (IsStateToCatchReady()) return;
    eStateToCatcher state = ReadyToCatch;
    if (Info()->GetPitcherControlUp() > 0 && m_bOneEffectCheck) {
        m_bOneEffectCheck = false;
        state = ReadyToOndine;
    } else if (Info()->GetPitchSuggest() >= 1) {
        if (const KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter())
            state = hitter->IsLeftHand() ? ReadyToPerrin_L : ReadyToPerrin_R;
    } else if (Info()->IsOnCondition(eSkillCondition::PitcherSpinUp)) {
        state = CatcherR_Skill_Oda_Sign;
    }
    ChangeToState(state, 0);
}
void KXActionCatcher::SetAnimPitchBallCatchIdle() { ChangeToState(Strike_CCenterIdle, 0); }
void KXActionCatcher::GetAnimIdleToPlayerChange() { ChangeToState(PlayerChangeIdle, 0.2f); }

void KXActionCatcher::ShowControlOfPitcher() {
    const KXActor* pitcher = Single::Engine()->GetActorToPitcher();
    if (!pitcher) return;
    const bool isRight = pitcher->Info()->eThrowingHand() == eDirection::Right;
    DefenderShow::Effect(isRight ? eCommonEffect::FX_Skill_Ondine_04 : eCommonEffect::FX_Skill_Ondine_02,
                         pitcher->Body());
}
void KXActionCatcher::OnFrameUpdateToCatchReady(int, int frame) {
    if (frame != 9) return;
    SetAnimPitchBallIdle(AimedPoint(), false);
    Single::StrikeZone()->SetControlArea();
    if (Info()->GetPitcherControlUp() <= 0) return;
    DefenderShow::Effect(eCommonEffect::FX_Skill_Ondine_03, Body());
    ShowControlOfPitcher();
}
void KXActionCatcher::OnFrameUpdateToCatchReady_Ondine(int, int frame) {
    if (frame == 13) {
        DefenderShow::Effect(eCommonEffect::FX_Skill_Ondine_01, Body());
        ShowControlOfPitcher();
    } else if (frame == 15) {
        Single::StrikeZone()->SetControlArea();
    } else if (frame == 44) {
        SetAnimPitchBallIdle(AimedPoint(), false);
        DefenderShow::Effect(eCommonEffect::FX_Skill_Ondine_03, Body());
    }
}
void KXActionCatcher::OnEnterToCatchReady_Ilse(int, int) {
    if (!IsActive()) return;  // hidden before a batter's eye
    DefenderShow::Sound(eSoundID::Soundeffect_skill_ilse_normal, Body());
    for (eCommonEffect effect :
         {eCommonEffect::FX_Skill_Ilse_01, eCommonEffect::FX_Skill_Ilse_02, eCommonEffect::FX_Skill_Ilse_03})
        DefenderShow::Effect(effect, Body());
}
void KXActionCatcher::OnFrameUpdateToCatchReady_Ilse(int, int frame) {
    if (frame == 30) Single::StrikeZone()->SetControlArea();
}
void KXActionCatcher::OnFrameUpdateToCatchReady_Perrin(int, int frame) {
    if (frame == 1) SuggestSpot();
    if (frame == 38) SetAnimPitchBallIdle(AimedPoint(), false);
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
    const SkillData* skill = Info()->GetSkillData();
    const KXActor* pitcher = Single::Engine()->GetActorToPitcher();
    if (record.eSpinUp == ePitchType::None && skill && pitcher &&
        KXUtil::RandomTrue(static_cast<float>(skill->Special(1)) / 100))
        record.eSpinUp = KXUtil::RandomN(pitcher->Info()->GetPitchType());
    record.nSkillStateValue = static_cast<int>(record.eSpinUp);
}
void KXActionCatcher::OnFrameUpdateToReady_Greer(int, int frame) {
    if (Info()->SkillRecordInfo.eSpinUp == ePitchType::None) return;
    if (frame == 1 && KXSkill::IsUserFielding()) SignPitch();
    if (frame == 9) Single::StrikeZone()->SetControlArea();
    if (frame != 33) return;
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

void KXActionCatcher::Cheer(eStateToCatcher usualState) {
    const bool isWithFriend =
        HasFirstSkill(Actor, eSkillCondition::ControlUpByPitchCount) &&
        HasFirstSkill(Single::Engine()->GetActorToPitcher(), eSkillCondition::VelocityUpControlDown);
    ChangeToState(isWithFriend ? Ilse_Good_With_Yolen : usualState, 0);
}
void KXActionCatcher::SetAnimGood() { Cheer(Good); }
void KXActionCatcher::SetAnimKKK() { Cheer(KKK); }
void KXActionCatcher::OnFrameUpdateToCatchBallGood(int, int frame) {
    KXBall* ball = Ball();
    if (!ball) return;
    if (frame == 0) {
        ball->SetActive(true);
        ball->SetToggleRender(true);
        ball->SetAttach(eAttachState::Strike, Actor, HandBone);
    } else if (frame == 70) {
        ball->SetPerformance(15, {-1, 1, 1}, ball->GetPositionToWorld());
    }
}
void KXActionCatcher::SetAnimSadCatchPitchBall(float fadeValue) {
    if (!IsStateToSad()) ChangeToState(Sad_Stand, fadeValue);
}
void KXActionCatcher::OnEndAnimToSadStand(int, int) { ChangeToState(Sad_Idle, 0); }

// ---- not called by the game itself

bool KXActionCatcher::IsStateToIBBIdle() const { return CatcherSets::StateToIBBIdle.Has(m_iStateID); }
