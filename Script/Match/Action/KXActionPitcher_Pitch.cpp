#include "Script/Data/Model/HardValueTable.h"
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

void PitchInfo::SetPitchType(ePitchType eType, eDirection eHand) {
    m_ePitchType = eType;
    if (eType == ePitchType::None) return KXUtil::LogError("투구타입 설정오류!! 투구타입이 None입니다.");
    const auto* pPoints = TableOf<PitchingTable>().GetPitchingData(eType, eHand);
    if (!pPoints) return;
    for (const auto& [iPoint, point] : *pPoints)
        for (Vec2 vRange : point.m_Variation)
            m_indexVariation[point.PitchingPoint].push_back(KXUtil::RandomRange(vRange.x, vRange.y));
}

// ---- the motion

void KXActionPitcher::SetAnimToPitch(eStateToPitcher eState) {
    Info()->SkillRecordInfo.Pitching();
    Info()->SkillRecordInfo.SetSameBallType(m_pPitchInfo.m_ePitchType);
    if (KXActor* pHitter = Single::Engine()->GetActorToNowHitter(false))
        pHitter->m_pInfo->SkillRecordInfo.BallTypeReceived(m_pPitchInfo.m_ePitchType);
    m_bIsExcuteToLookBack = false;
    m_eAfterStateToPitch = Stand;
    if (KXSkill* skill = Info()->GetSkillObject()) skill->SetSkillActive(this, KXSkill::SkillActive::WindUpOrSetUp);
    ChangeToState(eState, 0);
}
void KXActionPitcher::SetAnimToPitchOfSimul() {
    constexpr int ShownFrames = 15;
    const eStateToPitcher eWindUp = GetStateToPitchA(IsSetup());
    SetAnimToPitch(eWindUp);
    const int iSkipped = std::max(GetMaxFrame(static_cast<int>(eWindUp)) - ShownFrames, 0);
    SetPlayToSample(m_iStateID, Single::Timer()->GetSecToAnimFrame(iSkipped));
}
float KXActionPitcher::GetDelayeTimeToPitch() const {
    int iFrames = IsStateToWaitingForPitch() ? GetFrameToLeft() : 0;
    const KXActionHitter* pHitter = Single::Engine()->GetActionToNowHitter(false);
    if (pHitter && pHitter->IsStateToHitterReady()) iFrames = std::max(iFrames, pHitter->GetFrameToLeft());
    return Single::Timer()->GetSecToAnimFrame(iFrames);
}
void KXActionPitcher::SetAnimToPitchOfMN(float fGaugeTime, float fPvpWait) {
    const float fMotion = GetAnimMaxPlayTime(static_cast<int>(GetStateToPitchA(IsSetup())));
    const float fDelay = std::max(fPvpWait, GetDelayeTimeToPitch()) + std::max(0.0f, fGaugeTime - fMotion);
    Single::Coroutine()->WaitMatch(Call<&KXActionPitcher::SetAnimToPitchOfAI>(this), fDelay);
}
void KXActionPitcher::SetAnimToPitchOfIntentionFourBall() {
    const KXActionCatcher* pCatcher = Single::Engine()->GetActionToCatcher();
    const KXActionHitter* pHitter = Single::Engine()->GetActionToNowHitter(false);
    const bool bLeftBatter = pHitter && pHitter->GetDirectionToHand() == eDirection::Left;
    const float fSide =
        pCatcher && pCatcher->IsRightHand() ? (bLeftBatter ? -0.7f : 0.55f) : (bLeftBatter ? -0.5f : 0.8f);
    m_pPitchInfo.InitPitchInfo();
    m_pPitchInfo.SetPitchType(ePitchType::FourSeam, Info()->eThrowingHand());
    m_pPitchInfo.m_fGaugeSpeed = 0.5f;
    m_pPitchInfo.m_fGaugeControll = 1;
    m_pPitchInfo.SetPitchPos({fSide, KXHardKXT::GetActorHeightToRatio(0.75f), 0});
    m_pPitchInfo.m_bNoConvertPitchDirection = m_pPitchInfo.m_bIntentionFourBall = true;
    SetAnimToPitchOfAI();
}

// ---- what is thrown

BasePitchInfo& KXActionPitcher::MakeToPitchInfo(Vec3 vStartPos) {
    if (m_pPitchInfo.m_pBasePitchInfo) return *m_pPitchInfo.m_pBasePitchInfo;
    return MakeToPitchInfo(m_pPitchInfo.m_ePitchType, m_pPitchInfo.m_fGaugeSpeed, m_pPitchInfo.m_fGaugeControll,
                           vStartPos, m_pPitchInfo.m_vPitchPos);
}
BasePitchInfo& KXActionPitcher::MakeToPitchInfo(ePitchType eType, float fGaugeSpeed, float fGaugeControll,
                                                Vec3 vStartPos, Vec3 vEndPos) {
    auto pInfo = std::make_shared<BasePitchInfo>();
    pInfo->m_fStatPitch = Info()->GetStatToPitchBallSpeed();
    pInfo->m_fMovement = Info()->GetStatToPitchBallMovemnet();
    pInfo->m_fStatControll = Info()->GetStatToPitchBallControl();
    if (eType == ePitchType::None) eType = Info()->GetPitchTypeToHighStat();
    pInfo->m_ePitchType = eType;
    pInfo->m_fGaugeSpeed = fGaugeSpeed;
    pInfo->m_fGaugeControll = fGaugeControll;
    pInfo->m_iRandControll = KXUtil::RandomRange(0, 8);
    pInfo->m_vStartPos = vStartPos;
    pInfo->m_vEndPos = vEndPos;
    pInfo->m_RotationVariation = m_pPitchInfo.m_indexVariation;
    const bool bDraw = !m_pPitchInfo.m_bIsMistake && m_pPitchInfo.m_vErrorPos == Vec3{};
    pInfo->m_vErrorPos =
        bDraw ? Single::Coach()->GetPitchErrorPosToControll(pInfo->m_fStatControll, Info()->m_pCardData->ControlType,
                                                            Info()->m_pCardData->ControlType2)
              : m_pPitchInfo.m_vErrorPos;
    if (!m_pPitchInfo.m_bNoConvertPitchDirection)
        pInfo->m_vConvertPos = Single::Coach()->GetPitchDirectionToArrivePos(eType, pInfo->m_fMovement);
    if (const auto* pPoints = TableOf<PitchingTable>().GetPitchingData(eType, Info()->eThrowingHand())) {
        std::vector<PitchingPointData> listPoint;
        for (const auto& [iPoint, point] : *pPoints) listPoint.push_back(point);
        pInfo->SetPitchPoint(listPoint);
    }
    m_pPitchInfo.m_pBasePitchInfo = std::move(pInfo);
    return *m_pPitchInfo.m_pBasePitchInfo;
}
BasePitchInfo& KXActionPitcher::MakeToPitchInfoOfSimul() {
    return MakeToPitchInfo(GetPosToSamplePitch(GetStateToPitchB(IsSetup())));
}
Vec3 KXActionPitcher::GetPosToSamplePitch(eStateToPitcher eState) {
    const int iState = m_iStateID;
    const float fTime = GetAnimPlayTime();
    SetPlayToSample(static_cast<int>(eState), 0);
    const Vec3 vFinger = GetPosToFinger();
    SetPlayToSample(iState, fTime);
    return vFinger;
}
void KXActionPitcher::DrawErrorPos() {
    if (m_pPitchInfo.m_bIsMistake) return;
    m_pPitchInfo.m_vErrorPos = Single::Coach()->GetPitchErrorPosToControll(
        Info()->GetStatToPitchBallControl(), Info()->m_pCardData->ControlType, Info()->m_pCardData->ControlType2);
}
std::optional<Vec2> KXActionPitcher::DrawErrorPitchPos(eDirection eSide) {
    const int iWhere = KXUtil::RandomRange(0, 2);  // body, head or foot
    m_eDeadBallAction = static_cast<eStateToHitter>(static_cast<int>(eStateToHitter::DeadBall_Body) + iWhere);
    const auto& listPos = eSide == eDirection::Left ? Single::HardValue()->l_PC_ErrorPitchingLeftPos
                                                    : Single::HardValue()->l_PC_ErrorPitchingRightPos;
    const auto index = static_cast<size_t>(iWhere);
    return index < listPos.size() ? std::optional<Vec2>(listPos[index]) : std::nullopt;
}
Vec3 KXActionPitcher::GetPosToFinger() const {
    const Transform* pFinger = IsLeftHand() ? LFingerBone : RFingerBone;
    return pFinger ? pFinger->Position() : GetPositionOfStartPitch();
}
Vec3 KXActionPitcher::GetPositionOfStartPitch() const {
    return KXHardKXT::GetPositionToStartPitch(Info()->ePitchForm(),
                                              IsSetup() ? eCheckPitchForm::SetUp : eCheckPitchForm::Wide,
                                              Info()->eThrowingHand(), Info()->m_pCardData->BodyType);
}

void KXActionPitcher::OnEnterToPitchA(int, int) {
    const KXActor* pHitter = Single::Engine()->GetActorToNowHitter(false);
    if (!pHitter || !pHitter->m_pInfo->CheckSkillCondition(eSkillCondition::PitchingPrediction) ||
        !pHitter->m_pInfo->IsPitchingPrediction())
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
void KXActionPitcher::DecreaseStamina(float fGaugeSpeed) {
    Info()->DecreaseHealthToPitcher(Info()->PitcherDecreaseHelth() * (fGaugeSpeed == 0 ? 0.5f : 1));
}

// ---- the pitch before

void KXActionPitcher::SetBeforePitchInfo() {
    const KXJudge* pJudge = Single::Judge();
    m_pBeforePitchInfo = {m_pPitchInfo.m_ePitchType,
                          m_pPitchInfo.m_vPitchPos,
                          m_pPitchInfo.m_fGaugeSpeed,
                          m_pPitchInfo.m_fGaugeControll,
                          m_pPitchInfo.m_eErrorDirection,
                          m_pPitchInfo.m_bIsMistake,
                          pJudge->m_bIsSwing,
                          pJudge->m_bIsBunt,
                          pJudge->m_bIsStrike,
                          pJudge->m_bIsBall};
}
void KXActionPitcher::InitBeforeActionInfo(bool reset_info_before_pitch) {
    if (reset_info_before_pitch) m_pBeforePitchInfo.Initialize();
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
    const int iMine = Info()->GetViewStatToPitch(m_pPitchInfo.m_ePitchType);
    int iBetter = 0;
    for (ePitchType eType : Info()->GetPitchType())
        if (Info()->GetViewStatToPitch(eType) > iMine) ++iBetter;
    return std::min(iBetter, 5);
}
int KXActionPitcher::GetPitchAreaPoint() const {
    return Single::StrikeZone()->GetPitchAreaPoint({m_pPitchInfo.m_vPitchPos.x, m_pPitchInfo.m_vPitchPos.y});
}
