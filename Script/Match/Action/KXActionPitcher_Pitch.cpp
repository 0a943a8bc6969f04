#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/PitchingTable.h"
#include "Script/Data/Tables/Records/PlayerCards.h"
#include "Script/Framework/EventManager.h"
#include "Script/Framework/Ids/eCommonEffect.h"
#include "Script/Framework/Ids/eSoundID.h"
#include "Script/Framework/KXCoroutineKXT.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionCatcher.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Ball/Skill/KXSkill.h"
#include "Script/Match/Control/KXCoach.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/OnPitchingPredictionEvent.h"

void PitchInfo::SetPitchType(ePitchType type, eDirection hand) {
    m_ePitchType = type;
    if (type == ePitchType::None) return KXUtil::LogError("투구타입 설정오류!! 투구타입이 None입니다.");
    const auto* points = TableOf<PitchingTable>().GetPitchingData(type, hand);
    if (!points) return;
    for (const auto& [number, point] : *points)
        for (Vec2 range : point.m_Variation)
            m_indexVariation[point.PitchingPoint].push_back(KXUtil::RandomRange(range.x, range.y));
}

// ---- the motion

void KXActionPitcher::SetAnimToPitch(eStateToPitcher state) {
    Info()->SkillRecordInfo.Pitching();
    Info()->SkillRecordInfo.SetSameBallType(m_pPitchInfo.m_ePitchType);
    if (KXActor* hitter = Single::Engine()->GetActorToNowHitter(false))
        hitter->m_pInfo->SkillRecordInfo.BallTypeReceived(m_pPitchInfo.m_ePitchType);
    m_bIsExcuteToLookBack = false;
    m_eAfterStateToPitch = Stand;
    if (KXSkill* skill = Info()->GetSkillObject()) skill->SetSkillActive(this, KXSkill::SkillActive::WindUpOrSetUp);
    ChangeToState(state, 0);
}
void KXActionPitcher::SetAnimToPitchOfSimul() {
    constexpr int ShownFrames = 15;
    const eStateToPitcher windUp = GetStateToPitchA(IsSetup());
    SetAnimToPitch(windUp);
    const int skippedFrames = std::max(GetMaxFrame(static_cast<int>(windUp)) - ShownFrames, 0);
    SetPlayToSample(m_iStateID, Single::Timer()->GetSecToAnimFrame(skippedFrames));
}
float KXActionPitcher::GetDelayeTimeToPitch() const {
    int frames = IsStateToWaitingForPitch() ? GetFrameToLeft() : 0;
    const KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter(false);
    if (hitter && hitter->IsStateToHitterReady()) frames = std::max(frames, hitter->GetFrameToLeft());
    return Single::Timer()->GetSecToAnimFrame(frames);
}
void KXActionPitcher::SetAnimToPitchOfMN(float gaugeTime, float pvpWait) {
    const float motionTime = GetAnimMaxPlayTime(static_cast<int>(GetStateToPitchA(IsSetup())));
    const float delay = std::max(pvpWait, GetDelayeTimeToPitch()) + std::max(0.0f, gaugeTime - motionTime);
    Single::Coroutine()->WaitMatch(Call<&KXActionPitcher::SetAnimToPitchOfAI>(this), delay);
}
void KXActionPitcher::SetAnimToPitchOfIntentionFourBall() {
    const KXActionCatcher* catcher = Single::Engine()->GetActionToCatcher();
    const KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter(false);
    const bool isLeftBatter = hitter && hitter->GetDirectionToHand() == eDirection::Left;
    const float x = catcher && catcher->IsRightHand() ? (isLeftBatter ? -0.7f : 0.55f) : (isLeftBatter ? -0.5f : 0.8f);
    m_pPitchInfo.InitPitchInfo();
    m_pPitchInfo.SetPitchType(ePitchType::FourSeam, Info()->eThrowingHand());
    m_pPitchInfo.m_fGaugeSpeed = 0.5f;
    m_pPitchInfo.m_fGaugeControll = 1;
    m_pPitchInfo.SetPitchPos({x, KXHardKXT::GetActorHeightToRatio(0.75f), 0});
    m_pPitchInfo.m_bNoConvertPitchDirection = m_pPitchInfo.m_bIntentionFourBall = true;
    SetAnimToPitchOfAI();
}

// ---- what is thrown

BasePitchInfo& KXActionPitcher::MakeToPitchInfo(Vec3 startPos) {
    if (m_pPitchInfo.m_pBasePitchInfo) return *m_pPitchInfo.m_pBasePitchInfo;
    return MakeToPitchInfo(m_pPitchInfo.m_ePitchType, m_pPitchInfo.m_fGaugeSpeed, m_pPitchInfo.m_fGaugeControll,
                           startPos, m_pPitchInfo.m_vPitchPos);
}
BasePitchInfo& KXActionPitcher::MakeToPitchInfo(ePitchType type, float gaugeSpeed, float gaugeControl, Vec3 startPos,
                                                Vec3 endPos) {
    auto info = std::make_shared<BasePitchInfo>();
    info->m_fStatPitch = Info()->GetStatToPitchBallSpeed();
    info->m_fMovement = Info()->GetStatToPitchBallMovemnet();
    info->m_fStatControll = Info()->GetStatToPitchBallControl();
    if (type == ePitchType::None) type = Info()->GetPitchTypeToHighStat();
    info->m_ePitchType = type;
    info->m_fGaugeSpeed = gaugeSpeed;
    info->m_fGaugeControll = gaugeControl;
    info->m_iRandControll = KXUtil::RandomRange(0, 8);
    info->m_vStartPos = startPos;
    info->m_vEndPos = endPos;
    info->m_RotationVariation = m_pPitchInfo.m_indexVariation;
    const bool drawsError = !m_pPitchInfo.m_bIsMistake && m_pPitchInfo.m_vErrorPos == Vec3{};
    info->m_vErrorPos = drawsError ? Single::Coach()->GetPitchErrorPosToControll(info->m_fStatControll,
                                                                                 Info()->m_pCardData->ControlType,
                                                                                 Info()->m_pCardData->ControlType2)
                                   : m_pPitchInfo.m_vErrorPos;
    if (!m_pPitchInfo.m_bNoConvertPitchDirection)
        info->m_vConvertPos = Single::Coach()->GetPitchDirectionToArrivePos(type, info->m_fMovement);
    if (const auto* rows = TableOf<PitchingTable>().GetPitchingData(type, Info()->eThrowingHand())) {
        std::vector<PitchingPointData> points;
        for (const auto& [number, point] : *rows) points.push_back(point);
        info->SetPitchPoint(points);
    }
    m_pPitchInfo.m_pBasePitchInfo = std::move(info);
    return *m_pPitchInfo.m_pBasePitchInfo;
}
BasePitchInfo& KXActionPitcher::MakeToPitchInfoOfSimul() {
    return MakeToPitchInfo(GetPosToSamplePitch(GetStateToPitchB(IsSetup())));
}
Vec3 KXActionPitcher::GetPosToSamplePitch(eStateToPitcher state) {
    const int shownState = m_iStateID;
    const float time = GetAnimPlayTime();
    SetPlayToSample(static_cast<int>(state), 0);
    const Vec3 fingerPos = GetPosToFinger();
    SetPlayToSample(shownState, time);
    return fingerPos;
}
void KXActionPitcher::DrawErrorPos() {
    if (m_pPitchInfo.m_bIsMistake) return;
    m_pPitchInfo.m_vErrorPos = Single::Coach()->GetPitchErrorPosToControll(
        Info()->GetStatToPitchBallControl(), Info()->m_pCardData->ControlType, Info()->m_pCardData->ControlType2);
}
std::optional<Vec2> KXActionPitcher::DrawErrorPitchPos(eDirection side) {
    const int bodyPart = KXUtil::RandomRange(0, 2);  // body, head or foot
    m_eDeadBallAction = static_cast<eStateToHitter>(static_cast<int>(eStateToHitter::DeadBall_Body) + bodyPart);
    const auto& places = side == eDirection::Left ? Single::HardValue()->l_PC_ErrorPitchingLeftPos
                                                  : Single::HardValue()->l_PC_ErrorPitchingRightPos;
    const auto index = static_cast<size_t>(bodyPart);
    return index < places.size() ? std::optional<Vec2>(places[index]) : std::nullopt;
}
Vec3 KXActionPitcher::GetPosToFinger() const {
    const Transform* finger = IsLeftHand() ? LFingerBone : RFingerBone;
    return finger ? finger->Position() : GetPositionOfStartPitch();
}
Vec3 KXActionPitcher::GetPositionOfStartPitch() const {
    return KXHardKXT::GetPositionToStartPitch(Info()->ePitchForm(),
                                              IsSetup() ? eCheckPitchForm::SetUp : eCheckPitchForm::Wide,
                                              Info()->eThrowingHand(), Info()->m_pCardData->BodyType);
}

void KXActionPitcher::OnEnterToPitchA(int, int) {
    const KXActor* hitter = Single::Engine()->GetActorToNowHitter(false);
    if (!hitter || !hitter->m_pInfo->CheckSkillCondition(eSkillCondition::PitchingPrediction) ||
        !hitter->m_pInfo->IsPitchingPrediction())
        return;
    OnPitchingPredictionEvent event;
    event.eType = m_pPitchInfo.m_ePitchType;
    EventManager::Instance().TriggerEvent(event);
}

// ---- the ball leaves the hand

void KXActionPitcher::OnEnterAniPitchB(int, int) {
    if (IsAwaitedPitch()) return;
    const bool roars = Info()->CheckSkillCondition(eSkillCondition::VelocityUpControlDown);
    PlaySound(roars ? eSoundID::Soundeffect_skill_yolen_pitch : eSoundID::Soundeffect_normal_pitch);
}
void KXActionPitcher::OnEnterToPitchB(int, int) {
    KXBall* ball = Single::Engine()->GetCurrentBall();
    if (!ball) return;
    m_pPitchInfo.m_fGaugeSpeed = Clamp01(m_pPitchInfo.m_fGaugeSpeed);
    m_pPitchInfo.m_fGaugeControll = Clamp01(m_pPitchInfo.m_fGaugeControll);
    BasePitchInfo& pitch = MakeToPitchInfo(GetPositionOfStartPitch());
    SlowPitchBySkills(pitch);
    ball->ReadyToPitch(pitch);
    ball->SetPitch(pitch);
    CheckPitchSuggest(*ball);
    CheckPitchSign();
    ShowSkillsOfPitch(*ball);
    PlayEffectToDust();
    if (m_pPitchInfo.IsErrorOrMistake()) SetFace(eFaceExpression::Surpris);
    if (!m_pPitchInfo.m_bIntentionFourBall) RecordPitch();
}
void KXActionPitcher::RecordPitch() {
    DecreaseStamina(m_pPitchInfo.m_fGaugeSpeed);
    ++Single::GameState()->m_iPitchCntPerOneHitter;
    ++Actor->RecordToPitcher.iPitchCount;
    Info()->WriteRecordToPitcherOfPitch(m_pPitchInfo.m_pBasePitchInfo->m_ePitchType, 1);
}
void KXActionPitcher::PlayEffectToDust() {
    if (m_pPitchInfo.IsErrorOrMistake() || m_pPitchInfo.m_fGaugeControll != 1) return;
    PlayEffect(IsLeftHand() ? eCommonEffect::Fx_WhiteDust_L : eCommonEffect::Fx_WhiteDust_R);
}
void KXActionPitcher::PlayEffectToPitchError() {
    if (m_pPitchInfo.IsErrorOrMistake()) PlayEffect(eCommonEffect::FX_Error);
}
void KXActionPitcher::OnEndAnimToPitchB(int, int) {
    if (Info()->CheckSkillCondition(eSkillCondition::StrikeStrikeoutBallFaul) ||
        Single::GameInfo()->m_eGameMode == PacketData::eGameMode::ExerciseMode)
        return;
    SetAnimToStand();
}
void KXActionPitcher::OnChangeAnimToPitchB(int, int) { SetFace(eFaceExpression::Normal); }
void KXActionPitcher::DecreaseStamina(float gaugeSpeed) {
    Info()->DecreaseHealthToPitcher(Info()->PitcherDecreaseHelth() * (gaugeSpeed == 0 ? 0.5f : 1));
}

// ---- the pitch before

void KXActionPitcher::SetBeforePitchInfo() {
    const KXJudge* judge = Single::Judge();
    m_pBeforePitchInfo = {m_pPitchInfo.m_ePitchType,
                          m_pPitchInfo.m_vPitchPos,
                          m_pPitchInfo.m_fGaugeSpeed,
                          m_pPitchInfo.m_fGaugeControll,
                          m_pPitchInfo.m_eErrorDirection,
                          m_pPitchInfo.m_bIsMistake,
                          judge->m_bIsSwing,
                          judge->m_bIsBunt,
                          judge->m_bIsStrike,
                          judge->m_bIsBall};
}
void KXActionPitcher::InitBeforeActionInfo(bool resetsPitchInfo) {
    if (resetsPitchInfo) m_pBeforePitchInfo.Initialize();
    m_bHitterChanged = true;
}

float KXActionPitcher::ApplyCheatPitchStat(float stat) {
    const float forced = Single::Hard()->GetStatToPitch();
    return forced != 0 ? forced : stat;
}
float KXActionPitcher::ApplyCheatControllStat(float stat) {
    const float forced = Single::Hard()->GetStatToPitchControll();
    return forced != 0 ? forced : stat;
}

// ---- not called by the game itself

int KXActionPitcher::GetRankPitchType() const {
    if (m_pPitchInfo.m_ePitchType == ePitchType::None) return 0;
    const int ownStat = Info()->GetViewStatToPitch(m_pPitchInfo.m_ePitchType);
    int better = 0;
    for (ePitchType type : Info()->GetPitchType())
        if (Info()->GetViewStatToPitch(type) > ownStat) ++better;
    return std::min(better, 5);
}
int KXActionPitcher::GetPitchAreaPoint() const {
    return Single::StrikeZone()->GetPitchAreaPoint({m_pPitchInfo.m_vPitchPos.x, m_pPitchInfo.m_vPitchPos.y});
}
