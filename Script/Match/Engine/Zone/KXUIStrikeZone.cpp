#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Model/HardValueTable.h"
#include "Script/Data/Tables/Records/PlayerCards.h"
#include "Script/Framework/KXCoroutineKXT.h"
#include "Script/Framework/KXMath.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Ball/Skill/KXSkillGuessHitting.h"
#include "Script/Match/Control/KXCoach.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/TeamData.h"
#include "Script/Records/Teams.h"

namespace {
bool IsPractice() { return Single::GameInfo()->m_eGameMode == PacketData::eGameMode::ExerciseMode; }
}  // namespace

KXUIStrikeZone* Single::StrikeZone() { return &Runtime::Current().Service<KXUIStrikeZone>(); }

void KXUIStrikeZone::Initialize() {
    InitToPastBallMark();
    for (eZoneObject eObject : ValuesOf<eZoneObject>()) SetPositionToDefault(eObject);
    SetActiveToAll(false);
    m_vBatTraceError = m_vAIContact = {};
    m_eBatDirection = eBatDirection::None;
    m_fBuntDirection = m_fBuntTurn = 0;
    m_bPowerBat = m_bBunt = m_bHalfAuto = m_bAutoTraceBat = false;
    m_bGuideBall = true;
    SetPitchGauge(ePitchGauge::CircleSpeed);
    m_arrHotZone = {};
    MyTier = ClientGameData::Model<ClientGameData::SeasonInfo>().Get_MyLeagueTier();
    Single::Judge()->EventCreateBall.Add(Call<&KXUIStrikeZone::OnEventToCreateBall>(this));
}

void KXUIStrikeZone::FrameMove() {
    if (m_pGauge && m_pGauge->IsRunning()) m_pGauge->Tick(Clock::TickLength);
}

// ---- the gauge of a pitch

void KXUIStrikeZone::SetPitchGauge(ePitchGauge eType) {
    m_iSelctGage = eType;
    m_pGauge.reset();
}
void KXUIStrikeZone::SetGaugeInfo(const KXPlayerInfo& pitcher, Callback<float> onSpeed, Callback<float> onControl) {
    m_pGauge = PitchGauge::Make(m_iSelctGage, pitcher);
    m_pGauge->SetGaugeInfo(std::move(onSpeed), std::move(onControl));
}
void KXUIStrikeZone::PitchGaugePress(float tickPart) {
    if (m_pGauge) m_pGauge->SetPressPitch(tickPart);
}
void KXUIStrikeZone::PitchGaugeRelease(float tickPart) {
    if (m_pGauge) m_pGauge->SetReleasePitch(tickPart);
}
float KXUIStrikeZone::GetControllSize() const {
    return m_pGauge && !Single::Engine()->IsAttackToUser() ? m_pGauge->GetControllSize() : PitchGauge::UsualControlSize;
}

// ---- rectangles and grids

Vec4 KXUIStrikeZone::GetSizeToZone(Vec2 vScale, Vec2 vPuls) const {
    const Vec2 vCentre = m_vCentre + vPuls, vHalf = m_vHalf * vScale;
    return {vCentre.x - vHalf.x, vCentre.y - vHalf.y, vCentre.x + vHalf.x, vCentre.y + vHalf.y};
}
Vec4 KXUIStrikeZone::GetRectToLimitToPitcher() const {
    return GetSizeToZone(Single::HardValue()->f_LimitUnitToStrikeSize, 0.6f);
}
Vec4 KXUIStrikeZone::GetPitchArea(int iPoint) const {
    const Vec4 vLimit = GetSizeToZone(1.2f, 0), vAll = GetSizeToZone(1.46667f, 0);
    const float fWidth = (vAll.z - vAll.x) / 5, fHeight = (vAll.w - vAll.y) / 5;
    float fLeft = vAll.x + fWidth * static_cast<float>(iPoint % 5), fRight = fLeft + fWidth;
    float fTop = vAll.w - fHeight * static_cast<float>(iPoint / 5), fBottom = fTop - fHeight;
    fLeft = Clamp(fLeft, vLimit.x, fRight);
    fRight = Clamp(fRight, fLeft, vLimit.z);
    fBottom = Clamp(fBottom, vLimit.y, fTop);
    fTop = Clamp(fTop, fBottom, vLimit.w);
    return {fLeft, fBottom, fRight, fTop};
}
namespace {
int CellOf(std::span<const Vec4> cells, Vec3 vPos, int iOutside) {
    for (size_t i = 0; i < cells.size(); ++i)
        if (KXUIStrikeZone::IsAreaToPos(cells[i], vPos)) return static_cast<int>(i);
    return iOutside;
}
std::optional<Vec3> PlannedArrival() {
    KXBall* pBall = Single::Engine()->GetCurrentBall();
    return pBall ? std::optional(pBall->PitchInfo().vNotInitEndPosition) : std::nullopt;
}
Vec3 Arrival() {
    const KXBall* pBall = Single::Engine()->GetCurrentBall();
    return pBall ? pBall->GetArrivePosToPitch() : Vec3{};
}
}  // namespace
int KXUIStrikeZone::GetSwingHotZonePoint() const {
    const auto vPos = PlannedArrival();
    return vPos ? PacketData::pd_HotZoneData::CellOf({vPos->x, vPos->y}) : -1;
}
void KXUIStrikeZone::SetHotZone(bool bVisible) {
    constexpr int FewestSwings = 50;
    constexpr float HotFrom = 0.75f, ColdBelow = 0.3f;  // hits a swing
    m_arrHotZone = {};
    const KXTeam* pTeam = bVisible ? Single::Engine()->GetTeamToAttack() : nullptr;
    for (size_t i = 0; pTeam && i < m_arrHotZone.size(); ++i) {
        int iSwings = 0, iHits = 0;
        for (const auto* pCounts : {pTeam->Info()->m_pHotZone.get(), pTeam->Info()->m_pNowHotZone.get()}) {
            if (!pCounts || i >= pCounts->swing_data.size() || i >= pCounts->hit_data.size()) continue;
            iSwings += pCounts->swing_data[i];
            iHits += pCounts->hit_data[i];
        }
        if (iSwings < FewestSwings) continue;
        const float fRate = static_cast<float>(iHits) / static_cast<float>(iSwings);
        m_arrHotZone[i] = fRate >= HotFrom ? eHotZone::Hot : fRate < ColdBelow ? eHotZone::Cold : eHotZone::Plain;
    }
}
int KXUIStrikeZone::GetBallPoint() const {
    static constexpr float Far = 1.425f, Edge = 0.225f, Mid = 0.075f;
    static constexpr Vec4 Cells[] = {
        {Edge, 1.07f, Far, 2.27f},    {Mid, 1.07f, Edge, 2.27f},   {-Mid, 1.07f, Mid, 2.27f},
        {-Edge, 1.07f, -Mid, 2.27f},  {-Far, 1.07f, -Edge, 2.27f}, {-Far, 0.87f, -Edge, 1.07f},
        {-Far, 0.67f, -Edge, 0.87f},  {-Far, 0.47f, -Edge, 0.67f}, {-Far, -1.27f, -Edge, 0.47f},
        {-Edge, -1.27f, -Mid, 0.47f}, {-Mid, -1.27f, Mid, 0.47f},  {Mid, -1.27f, Edge, 0.47f},
        {Edge, -1.27f, Far, 0.47f},   {Edge, 0.47f, Far, 0.67f},   {Edge, 0.67f, Far, 0.87f},
        {Edge, 0.87f, Far, 1.07f}};
    const auto vPos = PlannedArrival();
    return vPos && GetSwingHotZonePoint() < 0 ? CellOf(Cells, *vPos, -1) : -1;
}

// ---- where the present pitch arrives

bool KXUIStrikeZone::IsCenterBall() const { return IsAreaToPos({-0.11f, 0.59f, 0.11f, 0.81f}, Arrival()); }
bool KXUIStrikeZone::IsHighBall() const { return Arrival().y > 0.7f; }
bool KXUIStrikeZone::IsLowBall() const { return Arrival().y < 0.7f; }
namespace {
float TowardsBatter() {
    const KXActor* pHitter = Single::Engine()->GetActorToNowHitter(false);
    if (!pHitter || !pHitter->m_pInfo->m_pCardData) return 0;
    return pHitter->m_pInfo->m_pCardData->BattingHand == eDirectionBatting::Right ? -Arrival().x : Arrival().x;
}
}  // namespace
bool KXUIStrikeZone::IsInsideBall() const { return TowardsBatter() > 0; }
bool KXUIStrikeZone::IsOutsideBall() const { return TowardsBatter() < 0; }

// ---- things on the zone

Vec3 KXUIStrikeZone::GetPosition(eZoneObject eObject, bool bLocal) const {
    const Vec3 vPos = m_arrPos[static_cast<size_t>(eObject)];
    return bLocal ? vPos - Vec3{m_vCentre.x, m_vCentre.y, 0} : vPos;
}
void KXUIStrikeZone::SetPositionToDefault(eZoneObject eObject) {
    if (eObject == eZoneObject::HittingArea) {
        SetPosition(eObject, GetPosition(eZoneObject::Bat_Normal) + Single::HardValue()->v_HA_OffsetWithUI);
    } else if (eObject != eZoneObject::BuntArrow && eObject != eZoneObject::PitchingDirection) {
        SetPosition(eObject, Single::HardValue()->v_StrikeCenter);
    }
}
void KXUIStrikeZone::SetPositionToBat(Vec3 vPos, eDirection eSide) {
    const HardValueTable& values = *Single::HardValue();
    Vec3 vOffset = m_bPowerBat ? values.v_HA_OffsetWithPowerUI : values.v_HA_OffsetWithUI;
    if (eSide != eDirection::Right) vOffset.x = -vOffset.x;
    Vec4 vLimit = GetRectToLimitToHitter();
    vLimit.x += vOffset.x;
    vLimit.z += vOffset.x;
    vPos = KXPhysicsKXT::IncludePointInRect(vLimit, vPos);
    SetPosition(eZoneObject::Bat_Normal, vPos);
    SetPosition(eZoneObject::Bat_Power, vPos);
    SetPosition(eZoneObject::HittingArea, vPos + vOffset);
    const float fHigh = KXMath::Divide(vPos.y - values.v_StrikeCenter.y, (vLimit.w - vLimit.y) / 2);
    m_fBatAngle = eSide == eDirection::Right ? fHigh * values.f_AngleToBatUI : 180 - fHigh * values.f_AngleToBatUI;
}
Vec2 KXUIStrikeZone::WayOf(eBatDirection eDirection) {
    constexpr Vec2 Ways[] = {{}, {0, 1}, {0, -1}, {-1, 0}, {1, 0}, {-1, 1}, {1, 1}, {-1, -1}, {1, -1}};
    return Ways[static_cast<size_t>(eDirection)];
}
void KXUIStrikeZone::AddPositionToBat(Vec2 vDelta, eDirection eSide) {
    const Vec3 vWay{vDelta.x, vDelta.y, 0};
    const KXBall* pBall = Single::Engine()->GetCurrentBall();
    // Half aided, the bat itself follows the pitch within the area that the batter chooses.
    const bool bFollowsPitch =
        Single::GameState()->m_eAutoState == eHitterCtrlState::HalfSelect && pBall && pBall->IsPitching();
    if (Single::GameState()->m_bDetailBunt || !bFollowsPitch) {
        SetPositionToBat(GetPosition(eZoneObject::Bat_Normal) + vWay, eSide);
        SetPosition(eZoneObject::Bat_HalfAutoArea, GetPosition(eZoneObject::Bat_Normal));
    } else {
        SetPosition(eZoneObject::Bat_HalfAutoArea,
                    KXPhysicsKXT::IncludePointInRect(GetRectToLimitToHitter(),
                                                     GetPosition(eZoneObject::Bat_HalfAutoArea) + vWay));
    }
}
void KXUIStrikeZone::AddPositionToGuessedStrikeZone(Vec2 vDelta) {
    const Vec3 vPos = GetPosition(eZoneObject::Bat_GuessHitArea) + Vec3{vDelta.x, vDelta.y, 0};
    SetPosition(eZoneObject::Bat_GuessHitArea, IsObjectActivated(eZoneObject::Bat_HalfAutoArea)
                                                   ? GetPosition(eZoneObject::Bat_HalfAutoArea)
                                                   : KXPhysicsKXT::IncludePointInRect(GetRectToLimitToHitter(), vPos));
}

// ---- ways of batting

void KXUIStrikeZone::SetPoweBat(bool bOn) {
    m_bPowerBat = bOn;
    SetActiveToObject(eZoneObject::Bat_Normal, !bOn);
    SetActiveToObject(eZoneObject::Bat_Power, bOn);
}
void KXUIStrikeZone::SetHalfAuto(bool bOn) {
    m_bHalfAuto = bOn;
    SetActiveOnToHitterWeapon();
}
void KXUIStrikeZone::SetAutoTraceBat(bool bOn, eDirection eSide) {
    m_bAutoTraceBat = bOn;
    SetPositionToBat(bOn ? Single::HardValue()->v_BatCenter : GetPosition(eZoneObject::Bat_Normal), eSide);
}
void KXUIStrikeZone::SetBunt(bool bOn) {
    m_bBunt = bOn;
    SetActiveOnToHitterWeapon();
    m_fBuntTurn = m_fBuntDirection = 0;
}
void KXUIStrikeZone::AddRotateToBuntArrow(float fTurn) {
    constexpr float MostTurn = 0.5f;  // of the tangent of half the angle
    m_fBuntTurn = Clamp(m_fBuntTurn + fTurn, -MostTurn, MostTurn);
    m_fBuntDirection = 2 * Atan2(m_fBuntTurn, 1) * RadToDeg;
}
// It narrows with the batter's contact, and widens as the bat leaves the middle of the zone.
float KXUIStrikeZone::GetBuntFan() const {
    constexpr float NearMiddle = 0.22f;  // metres
    const KXActor* pHitter = Single::Engine()->GetActorToNowHitter(false);
    if (!pHitter) return 0;
    const Vec2 vAngle = Single::HardValue()->v_HT_BuntZoneAngle;
    const float fOff = Distance(GetPosition(eZoneObject::Bat_Normal), GetPosition(eZoneObject::Zone)) / NearMiddle;
    return (vAngle.x + vAngle.y - (pHitter->m_pInfo->ViewContact() - 50) * vAngle.y / 200) * Clamp(fOff, 1.0f, 2.0f);
}

namespace {
bool IsBallSlowed() {
    const KXActor* pHitter = Single::Engine()->GetActorToNowHitter(false);
    return pHitter && pHitter->m_pInfo->GetBallReduceAdventage() < 1;
}
}  // namespace
void KXUIStrikeZone::SetActiveOnToPitcher() {
    SetHotZone(true);
    SetActiveToAll(false);
    for (eZoneObject eObject : {eZoneObject::Zone, eZoneObject::RootPastBallMark, eZoneObject::BallMark_PitchPos})
        SetActiveToObject(eObject, true);
    SetActiveToObject(eZoneObject::OberinSkilArea, IsBallSlowed());
}
void KXUIStrikeZone::SetActiveOnToHitter() {
    SetHotZone(false);
    SetActiveToAll(false);
    for (eZoneObject eObject : {eZoneObject::Zone, eZoneObject::RootPastBallMark, eZoneObject::HittingArea})
        SetActiveToObject(eObject, true);
    SetActiveToObject(eZoneObject::OberinSkilArea, IsBallSlowed());
    SetActiveOnToHitterWeapon();
}
void KXUIStrikeZone::SetActiveOnToHitterWeapon() {
    const KXActor* pHitter = Single::Engine()->GetActorToNowHitter(false);
    const bool bCursor = !m_bBunt || Single::GameState()->m_bDetailBunt;
    const bool bGuesses =
        pHitter && pHitter->m_pInfo->CheckSkillCondition(eSkillCondition::GuessHitting) && !IsPractice();
    SetActiveToObject(eZoneObject::Bat_Normal, bCursor && !m_bPowerBat);
    SetActiveToObject(eZoneObject::Bat_HalfAutoArea, bCursor && m_bHalfAuto);
    SetActiveToObject(eZoneObject::Bat_Power, bCursor && m_bPowerBat);
    SetActiveToObject(eZoneObject::Bat_GuessHitArea, bCursor && bGuesses);
    SetActiveToObject(eZoneObject::BuntArrow, m_bBunt);
}

void KXUIStrikeZone::AddPositionToPitch(Vec2 vDelta) {
    const Vec4 vLimit = GetRectToLimitToPitcher();
    const Vec3 vPos = GetPosition(eZoneObject::BallMark_PitchPos);
    SetPosition(eZoneObject::BallMark_PitchPos,
                {Clamp(vPos.x + vDelta.x, vLimit.x, vLimit.z), Clamp(vPos.y + vDelta.y, vLimit.y, vLimit.w), vPos.z});
    SetActiveToObject(eZoneObject::BallMark_PitchPos, true);
}

// ---- pitches

void KXUIPastBallMark::SetMark(Vec3 vPosition, int iCount) {
    *this = {vPosition, iCount, true, Single::Judge()->IsStrikeToPos(vPosition), 1};
}
void KXUIStrikeZone::InitToPastBallMark() {
    m_iPastBallMarkIdx = 0;
    m_pPastBallMarks.assign(static_cast<size_t>(std::max(Single::HardValue()->i_MaxPastBall, 0)), {});
    HidePassMark();
}
void KXUIStrikeZone::AddPastBallMark(Vec3 vPos) {
    HidePassMark();
    if (m_pPastBallMarks.empty()) return;
    constexpr float Older = 0.5f;
    m_pPastBallMarks[static_cast<size_t>(m_iPastBallMarkIdx)].fAlpha = Older;
    m_iPastBallMarkIdx = (m_iPastBallMarkIdx + 1) % static_cast<int>(m_pPastBallMarks.size());
    m_pPastBallMarks[static_cast<size_t>(m_iPastBallMarkIdx)].SetMark(vPos,
                                                                      Single::GameState()->m_iPitchCntPerOneHitter);
}
const KXUIPastBallMark* KXUIStrikeZone::GetPastBallMark(int iIndex) const {
    return iIndex >= 0 && iIndex < static_cast<int>(m_pPastBallMarks.size())
               ? &m_pPastBallMarks[static_cast<size_t>(iIndex)]
               : nullptr;
}
int KXUIStrikeZone::BallMarkCount() const {
    return static_cast<int>(
        std::count_if(m_pPastBallMarks.begin(), m_pPastBallMarks.end(), [](const auto& m) { return m.IsBall(); }));
}
int KXUIStrikeZone::GetMarkCount() const {
    return static_cast<int>(
        std::count_if(m_pPastBallMarks.begin(), m_pPastBallMarks.end(), [](const auto& m) { return m.bActive; }));
}
void KXUIStrikeZone::CheckBallMark() {
    if (!Single::Engine()->GetCurrentBall()) return;
    constexpr float Seen = 0.3f;
    m_pBallPassMark.SetMark(Arrival(), -1);
    Single::Coroutine()->WaitTime(Call<&KXUIStrikeZone::HidePassMark>(this), Seen);
}
void KXUIStrikeZone::OnEventToCreateBall(KXBall* pBall) {
    if (!pBall) return;
    pBall->AddEventFunc(eBallEvent::PitchToEnd, Call<&KXUIStrikeZone::OnBallEventToEndPitching>(this));
    pBall->AddEventFunc(eBallEvent::PitchToStart, Call<&KXUIStrikeZone::OnBallEventToStartPitching>(this));
    pBall->AddEventFunc(eBallEvent::FrameToPitch, Call<&KXUIStrikeZone::OnBallEventToPitching>(this));
}
// A batted ball is marked where the bat met it.
void KXUIStrikeZone::OnBallEventToEndPitching(const EventParamToBall& pitch) {
    Vec3 vPos = pitch.vRealEndPos;
    const KXActionHitter* pHitter = Single::Engine()->GetActionToNowHitter(false);
    const HitInfo* pHit = pHitter ? pHitter->m_pHitInfo.get() : nullptr;
    const bool bHit = pHit && pHit->m_pHitData && pHit->m_eDecision == eDecisionToHit::Hits;
    const bool bUserBats = Single::Engine()->IsAttackToUser();
    if (bHit && bUserBats && !IsPractice()) vPos = pHit->m_pHitData->m_vBallPos;
    AddPastBallMark(vPos);
    if (bHit && !bUserBats && !m_pPastBallMarks.empty())
        m_pPastBallMarks[static_cast<size_t>(m_iPastBallMarkIdx)].bActive = false;
    SetHotZone(false);
    SetActiveToObject(eZoneObject::BallMark_Trace, false);
}
void KXUIStrikeZone::OnBallEventToStartPitching() {
    const Vec2 vError = Single::Coach()->CalcTraceBatError();
    m_vBatTraceError = {vError.x, vError.y, 0};
    m_bFirstBallCheck = true;
    ReadThePitch();
}

// ---- aids

namespace {
// `fMost` more for the best contact, a tenth less for the worst.
float ScaleByContact(float fMiddle, float fMost) {
    const KXActor* pHitter = Single::Engine()->GetActorToNowHitter(false);
    if (!pHitter) return 1;
    const KXPlayerInfo& info = *pHitter->m_pInfo;
    if (const float fReach = info.GetReachBySkill(); fReach > 1) return fReach;
    const float fOver = info.ViewContact() - fMiddle,
                fBest = static_cast<float>(Single::HardValue()->i_MaxPlayerStat_Real);
    return (fOver > 0 ? fMost : 0.1f) * fOver / (fBest - fMiddle) + 1;
}
}  // namespace
float KXUIStrikeZone::GetScaleToBat() {
    const HardValueTable& values = *Single::HardValue();
    return 0.8f *
           ScaleByContact(static_cast<float>(values.i_MaxPlayerStat_Real + values.i_MinPlayerStat_Real) / 2, 0.4f);
}
float KXUIStrikeZone::GetScaleToHalfAutoArea() { return 3 * ScaleByContact(190, 0.3f); }

Color KXUIStrikeZone::GetColorToStatUI(float fStat, int iAlpha) {
    static constexpr struct {
        float below;
        int r, g, b, addedAlpha;
    } Scale[] = {{50, 255, 255, 255, 50},  {100, 88, 147, 255, 200}, {125, 40, 215, 255, 200}, {150, 249, 255, 19, 200},
                 {180, 255, 165, 19, 200}, {200, 255, 103, 30, 200}, {215, 255, 49, 30, 200},  {1000, 255, 0, 30, 200}};
    for (const auto& row : Scale)
        if (fStat < row.below) return KXHardKXT::ColorRGBA(row.r, row.g, row.b, iAlpha + row.addedAlpha);
    return KXHardKXT::ColorRGBA(130, 0, 255, 80);
}

bool KXUIStrikeZone::IsShowGuidedBall() const {
    constexpr int LastGuidedTier = 3;
    return IsPractice() ? m_bGuideBall : IsTierUnder(LastGuidedTier);
}
// The swing window opens at the swing frame. The ring shuts a tick later, so that a tap slightly early still counts.
std::optional<float> KXUIStrikeZone::GetHitGuide(float fTickPart) const {
    KXBall* pBall = Single::Engine()->GetCurrentBall();
    if (!pBall || !pBall->IsPitching() || !Single::Engine()->IsAttackToUser() ||
        !(IsShowGuidedBall() || HasBattingGuide()))
        return {};
    const int iFrame = pBall->PitchInfo().m_iFrame, iSwing = pBall->GetSwingFream();
    const KXActionHitter* pHitter = Single::Engine()->GetActionToNowHitter(false);
    if (iSwing <= 0 || !pHitter || pHitter->m_bHitSwing) return {};
    const float fPassed = (static_cast<float>(iFrame) + fTickPart) / static_cast<float>(iSwing + 1);
    return 5 - 4 * Clamp01(fPassed);
}
bool KXUIStrikeZone::IsBallToSee() const {
    return IsShowGuidedBall() && !HasBattingGuide() && Single::Engine()->IsAttackToUser() &&
           !Single::Judge()->IsStrikeToPos(Arrival());
}

// ---- the bat that follows a pitch

// The bat sets out from where it was when the pitch began, and is where the pitch arrives when it does, but for his
// error.
void KXUIStrikeZone::TraceBat(Vec3 vBall, Vec3 vStart, Vec3 vArrival) {
    KXActionHitter* pHitter = Single::Engine()->GetActionToNowHitter(false);
    if (!pHitter || pHitter->m_bHitSwing) return;
    if (std::exchange(m_bFirstBallCheck, false)) m_vFirstBatPos = GetPosition(eZoneObject::Bat_Normal);
    const bool bHalf = Single::GameState()->m_eAutoState == eHitterCtrlState::HalfSelect;
    if (bHalf) m_vFirstBatPos = GetPosition(eZoneObject::Bat_HalfAutoArea);

    const Vec3 vWay = Vec3{vArrival.x, vArrival.y, m_vFirstBatPos.z} - m_vFirstBatPos;
    float fReach = vWay.Length();
    Vec3 vError = m_vBatTraceError;
    if (bHalf) {
        constexpr float MostHelp = 0.2f;
        fReach = std::min(fReach, MostHelp);
        vError = vError * (fReach * 10);
    }
    if (KXHardKXT::IsTutorialMode() || Single::Hard()->AimBatting()) {
        vError = {};
    } else if (pHitter->Info()->IsOnCondition(eSkillCondition::GuessHitting)) {
        vError = vError * (1 - KXSkillGuessHitting::GetDataOfAimAccurency(pHitter));
    }
    float fDone = 1 - KXMath::Divide(std::abs(vBall.z - vArrival.z), std::abs(vStart.z - vArrival.z));
    if (KXHardKXT::IsTutorialMode()) fDone = Clamp01(fDone);
    SetPositionToBat(m_vFirstBatPos + (vWay.Normalized() * fReach + vError) * fDone, pHitter->GetDirectionToHand());
}
// The trace shows a breaking pitch on its way to where it will be.
void KXUIStrikeZone::OnBallEventToPitching(const EventParamToBall& pitch) {
    constexpr float Behind = 0.4f;
    const Vec3 vEnd = pitch.vRealEndPos, vOff = (pitch.vBallPos - vEnd) * Behind;
    const Vec4 vBreak = KXHardKXT::GetPitchDirectionToArriveOfType(pitch.ePitch);
    KXBall* pBall = Single::Engine()->GetCurrentBall();
    const bool bTurns = pBall && !pBall->PitchInfo().m_pPitchInfo.m_RotationVariation.Empty();
    const bool bX = bTurns || vBreak.x != 0 || vBreak.z != 0, bY = bTurns || vBreak.y != 0 || vBreak.w != 0;
    SetPosition(eZoneObject::BallMark_Trace,
                {vEnd.x + (bX ? vOff.x : 0), vEnd.y + (bY ? vOff.y : 0), GetPosition(eZoneObject::BallMark_Trace).z});
    SetActiveToObject(eZoneObject::BallMark_Trace, true);
    if (m_bAutoTraceBat) TraceBat(pitch.vBallPos, pitch.vStartPos, vEnd);
}

// ---- not called by the game itself

int KXUIStrikeZone::GetPitchAreaPoint(Vec2 vPos) const {
    const Vec4 vAll = GetSizeToZone(1.66667f, 0);
    const int iColumn = ToInt(Abs(vPos.x + vAll.x) / ((vAll.z - vAll.x) / 5)),
              iRow = ToInt(Abs(vPos.y - vAll.w) / ((vAll.w - vAll.y) / 5));
    return std::min(iColumn, 4) + 5 * std::min(iRow, 4);
}
int KXUIStrikeZone::GetSwingAreaPoint(bool bPitcher) const {
    static constexpr Vec4 Cells[] = {{-0.26746f, 0.8423f, 0, 1.02446f},        {0, 0.8423f, 0.26746f, 1.02446f},
                                     {-0.26746f, 0.55769f, -0.1173f, 0.8423f}, {-0.1173f, 0.55769f, 0.1173f, 0.8423f},
                                     {0.1173f, 0.55769f, 0.26746f, 0.8423f},   {-0.26746f, 0.3755f, 0, 0.55769f},
                                     {0, 0.3755f, 0.26746f, 0.55769f}};
    const KXActionPitcher* pPitcher = bPitcher ? Single::Engine()->GetActionToPitcher() : nullptr;
    return CellOf(Cells, pPitcher ? pPitcher->m_pPitchInfo.m_vPitchPos : GetPosition(eZoneObject::BallMark_Trace), 7);
}
