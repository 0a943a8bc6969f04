#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Rules/HardValueTable.h"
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
    for (eZoneObject object : ValuesOf<eZoneObject>()) SetPositionToDefault(object);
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

void KXUIStrikeZone::SetPitchGauge(ePitchGauge type) {
    m_iSelctGage = type;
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

Vec4 KXUIStrikeZone::GetSizeToZone(Vec2 scale, Vec2 offset) const {
    const Vec2 centre = m_vCentre + offset, half = m_vHalf * scale;
    return {centre.x - half.x, centre.y - half.y, centre.x + half.x, centre.y + half.y};
}
Vec4 KXUIStrikeZone::GetRectToLimitToPitcher() const {
    return GetSizeToZone(Single::HardValue()->f_LimitUnitToStrikeSize, 0.6f);
}
Vec4 KXUIStrikeZone::GetPitchArea(int cell) const {
    const Vec4 limit = GetSizeToZone(1.2f, 0), grid = GetSizeToZone(1.46667f, 0);
    const float width = (grid.z - grid.x) / 5, height = (grid.w - grid.y) / 5;
    float left = grid.x + width * static_cast<float>(cell % 5), right = left + width;
    float top = grid.w - height * static_cast<float>(cell / 5), bottom = top - height;
    left = Clamp(left, limit.x, right);
    right = Clamp(right, left, limit.z);
    bottom = Clamp(bottom, limit.y, top);
    top = Clamp(top, bottom, limit.w);
    return {left, bottom, right, top};
}
namespace {
int CellOf(std::span<const Vec4> cells, Vec3 pos, int outside) {
    for (size_t i = 0; i < cells.size(); ++i)
        if (KXUIStrikeZone::IsAreaToPos(cells[i], pos)) return static_cast<int>(i);
    return outside;
}
std::optional<Vec3> PlannedArrival() {
    KXBall* ball = Single::Engine()->GetCurrentBall();
    return ball ? std::optional(ball->PitchInfo().vNotInitEndPosition) : std::nullopt;
}
Vec3 Arrival() {
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    return ball ? ball->GetArrivePosToPitch() : Vec3{};
}
}  // namespace
int KXUIStrikeZone::GetSwingHotZonePoint() const {
    const auto pos = PlannedArrival();
    return pos ? PacketData::pd_HotZoneData::CellOf({pos->x, pos->y}) : -1;
}
void KXUIStrikeZone::SetHotZone(bool visible) {
    constexpr int FewestSwings = 50;
    constexpr float HotFrom = 0.75f, ColdBelow = 0.3f;  // hits a swing
    m_arrHotZone = {};
    const KXTeam* team = visible ? Single::Engine()->GetTeamToAttack() : nullptr;
    for (size_t i = 0; team && i < m_arrHotZone.size(); ++i) {
        int swings = 0, hits = 0;
        for (const auto* counts : {team->Info()->m_pHotZone.get(), team->Info()->m_pNowHotZone.get()}) {
            if (!counts || i >= counts->swing_data.size() || i >= counts->hit_data.size()) continue;
            swings += counts->swing_data[i];
            hits += counts->hit_data[i];
        }
        if (swings < FewestSwings) continue;
        const float rate = static_cast<float>(hits) / static_cast<float>(swings);
        m_arrHotZone[i] = rate >= HotFrom ? eHotZone::Hot : rate < ColdBelow ? eHotZone::Cold : eHotZone::Plain;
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
    const auto pos = PlannedArrival();
    return pos && GetSwingHotZonePoint() < 0 ? CellOf(Cells, *pos, -1) : -1;
}

// ---- where the present pitch arrives

bool KXUIStrikeZone::IsCenterBall() const { return IsAreaToPos({-0.11f, 0.59f, 0.11f, 0.81f}, Arrival()); }
bool KXUIStrikeZone::IsHighBall() const { return Arrival().y > 0.7f; }
bool KXUIStrikeZone::IsLowBall() const { return Arrival().y < 0.7f; }
namespace {
float TowardsBatter() {
    const KXActor* hitter = Single::Engine()->GetActorToNowHitter(false);
    if (!hitter || !hitter->m_pInfo->m_pCardData) return 0;
    return hitter->m_pInfo->m_pCardData->BattingHand == eDirectionBatting::Right ? -Arrival().x : Arrival().x;
}
}  // namespace
bool KXUIStrikeZone::IsInsideBall() const { return TowardsBatter() > 0; }
bool KXUIStrikeZone::IsOutsideBall() const { return TowardsBatter() < 0; }

// ---- things on the zone

Vec3 KXUIStrikeZone::GetPosition(eZoneObject object, bool isLocal) const {
    const Vec3 pos = m_arrPos[static_cast<size_t>(object)];
    return isLocal ? pos - Vec3{m_vCentre.x, m_vCentre.y, 0} : pos;
}
void KXUIStrikeZone::SetPositionToDefault(eZoneObject object) {
    if (object == eZoneObject::HittingArea) {
        SetPosition(object, GetPosition(eZoneObject::Bat_Normal) + Single::HardValue()->v_HA_OffsetWithUI);
    } else if (object != eZoneObject::BuntArrow && object != eZoneObject::PitchingDirection) {
        SetPosition(object, Single::HardValue()->v_StrikeCenter);
    }
}
void KXUIStrikeZone::SetPositionToBat(Vec3 pos, eDirection side) {
    const HardValueTable& values = *Single::HardValue();
    Vec3 offset = m_bPowerBat ? values.v_HA_OffsetWithPowerUI : values.v_HA_OffsetWithUI;
    if (side != eDirection::Right) offset.x = -offset.x;
    Vec4 limit = GetRectToLimitToHitter();
    limit.x += offset.x;
    limit.z += offset.x;
    pos = KXPhysicsKXT::IncludePointInRect(limit, pos);
    SetPosition(eZoneObject::Bat_Normal, pos);
    SetPosition(eZoneObject::Bat_Power, pos);
    SetPosition(eZoneObject::HittingArea, pos + offset);
    const float heightRatio = KXMath::Divide(pos.y - values.v_StrikeCenter.y, (limit.w - limit.y) / 2);
    m_fBatAngle =
        side == eDirection::Right ? heightRatio * values.f_AngleToBatUI : 180 - heightRatio * values.f_AngleToBatUI;
}
Vec2 KXUIStrikeZone::WayOf(eBatDirection direction) {
    constexpr Vec2 Ways[] = {{}, {0, 1}, {0, -1}, {-1, 0}, {1, 0}, {-1, 1}, {1, 1}, {-1, -1}, {1, -1}};
    return Ways[static_cast<size_t>(direction)];
}
void KXUIStrikeZone::AddPositionToBat(Vec2 delta, eDirection side) {
    const Vec3 way{delta.x, delta.y, 0};
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    // Half aided, the bat itself follows the pitch within the area that the batter chooses.
    const bool followsPitch =
        Single::GameState()->m_eAutoState == eHitterCtrlState::HalfSelect && ball && ball->IsPitching();
    if (Single::GameState()->m_bDetailBunt || !followsPitch) {
        SetPositionToBat(GetPosition(eZoneObject::Bat_Normal) + way, side);
        SetPosition(eZoneObject::Bat_HalfAutoArea, GetPosition(eZoneObject::Bat_Normal));
    } else {
        SetPosition(eZoneObject::Bat_HalfAutoArea,
                    KXPhysicsKXT::IncludePointInRect(GetRectToLimitToHitter(),
                                                     GetPosition(eZoneObject::Bat_HalfAutoArea) + way));
    }
}
void KXUIStrikeZone::AddPositionToGuessedStrikeZone(Vec2 delta) {
    const Vec3 pos = GetPosition(eZoneObject::Bat_GuessHitArea) + Vec3{delta.x, delta.y, 0};
    SetPosition(eZoneObject::Bat_GuessHitArea, IsObjectActivated(eZoneObject::Bat_HalfAutoArea)
                                                   ? GetPosition(eZoneObject::Bat_HalfAutoArea)
                                                   : KXPhysicsKXT::IncludePointInRect(GetRectToLimitToHitter(), pos));
}

// ---- ways of batting

void KXUIStrikeZone::SetPoweBat(bool on) {
    m_bPowerBat = on;
    SetActiveToObject(eZoneObject::Bat_Normal, !on);
    SetActiveToObject(eZoneObject::Bat_Power, on);
}
void KXUIStrikeZone::SetHalfAuto(bool on) {
    m_bHalfAuto = on;
    SetActiveOnToHitterWeapon();
}
void KXUIStrikeZone::SetAutoTraceBat(bool on, eDirection side) {
    m_bAutoTraceBat = on;
    SetPositionToBat(on ? Single::HardValue()->v_BatCenter : GetPosition(eZoneObject::Bat_Normal), side);
}
void KXUIStrikeZone::SetBunt(bool on) {
    m_bBunt = on;
    SetActiveOnToHitterWeapon();
    m_fBuntTurn = m_fBuntDirection = 0;
}
void KXUIStrikeZone::AddRotateToBuntArrow(float turn) {
    constexpr float MostTurn = 0.5f;  // of the tangent of half the angle
    m_fBuntTurn = Clamp(m_fBuntTurn + turn, -MostTurn, MostTurn);
    m_fBuntDirection = 2 * Atan2(m_fBuntTurn, 1) * RadToDeg;
}
// It narrows with the batter's contact, and widens as the bat leaves the middle of the zone.
float KXUIStrikeZone::GetBuntFan() const {
    constexpr float NearMiddle = 0.22f;  // metres
    const KXActor* hitter = Single::Engine()->GetActorToNowHitter(false);
    if (!hitter) return 0;
    const Vec2 angle = Single::HardValue()->v_HT_BuntZoneAngle;
    const float distanceRatio =
        Distance(GetPosition(eZoneObject::Bat_Normal), GetPosition(eZoneObject::Zone)) / NearMiddle;
    return (angle.x + angle.y - (hitter->m_pInfo->ViewContact() - 50) * angle.y / 200) *
           Clamp(distanceRatio, 1.0f, 2.0f);
}

namespace {
bool IsBallSlowed() {
    const KXActor* hitter = Single::Engine()->GetActorToNowHitter(false);
    return hitter && hitter->m_pInfo->GetBallReduceAdventage() < 1;
}
}  // namespace
void KXUIStrikeZone::SetActiveOnToPitcher() {
    SetHotZone(true);
    SetActiveToAll(false);
    for (eZoneObject object : {eZoneObject::Zone, eZoneObject::RootPastBallMark, eZoneObject::BallMark_PitchPos})
        SetActiveToObject(object, true);
    SetActiveToObject(eZoneObject::OberinSkilArea, IsBallSlowed());
}
void KXUIStrikeZone::SetActiveOnToHitter() {
    SetHotZone(false);
    SetActiveToAll(false);
    for (eZoneObject object : {eZoneObject::Zone, eZoneObject::RootPastBallMark, eZoneObject::HittingArea})
        SetActiveToObject(object, true);
    SetActiveToObject(eZoneObject::OberinSkilArea, IsBallSlowed());
    SetActiveOnToHitterWeapon();
}
void KXUIStrikeZone::SetActiveOnToHitterWeapon() {
    const KXActor* hitter = Single::Engine()->GetActorToNowHitter(false);
    const bool showsCursor = !m_bBunt || Single::GameState()->m_bDetailBunt;
    const bool guesses = hitter && hitter->m_pInfo->CheckSkillCondition(eSkillCondition::GuessHitting) && !IsPractice();
    SetActiveToObject(eZoneObject::Bat_Normal, showsCursor && !m_bPowerBat);
    SetActiveToObject(eZoneObject::Bat_HalfAutoArea, showsCursor && m_bHalfAuto);
    SetActiveToObject(eZoneObject::Bat_Power, showsCursor && m_bPowerBat);
    SetActiveToObject(eZoneObject::Bat_GuessHitArea, showsCursor && guesses);
    SetActiveToObject(eZoneObject::BuntArrow, m_bBunt);
}

void KXUIStrikeZone::AddPositionToPitch(Vec2 delta) {
    const Vec4 limit = GetRectToLimitToPitcher();
    const Vec3 pos = GetPosition(eZoneObject::BallMark_PitchPos);
    SetPosition(eZoneObject::BallMark_PitchPos,
                {Clamp(pos.x + delta.x, limit.x, limit.z), Clamp(pos.y + delta.y, limit.y, limit.w), pos.z});
    SetActiveToObject(eZoneObject::BallMark_PitchPos, true);
}

// ---- pitches

void KXUIPastBallMark::SetMark(Vec3 position, int number) {
    *this = {position, number, true, Single::Judge()->IsStrikeToPos(position), 1};
}
void KXUIStrikeZone::InitToPastBallMark() {
    m_iPastBallMarkIdx = 0;
    m_pPastBallMarks.assign(static_cast<size_t>(std::max(Single::HardValue()->i_MaxPastBall, 0)), {});
    HidePassMark();
}
void KXUIStrikeZone::AddPastBallMark(Vec3 pos) {
    HidePassMark();
    if (m_pPastBallMarks.empty()) return;
    constexpr float Older = 0.5f;
    m_pPastBallMarks[static_cast<size_t>(m_iPastBallMarkIdx)].fAlpha = Older;
    m_iPastBallMarkIdx = (m_iPastBallMarkIdx + 1) % static_cast<int>(m_pPastBallMarks.size());
    m_pPastBallMarks[static_cast<size_t>(m_iPastBallMarkIdx)].SetMark(pos,
                                                                      Single::GameState()->m_iPitchCntPerOneHitter);
}
const KXUIPastBallMark* KXUIStrikeZone::GetPastBallMark(int index) const {
    return index >= 0 && index < static_cast<int>(m_pPastBallMarks.size())
               ? &m_pPastBallMarks[static_cast<size_t>(index)]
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
void KXUIStrikeZone::OnEventToCreateBall(KXBall* ball) {
    if (!ball) return;
    ball->AddEventFunc(eBallEvent::PitchToEnd, Call<&KXUIStrikeZone::OnBallEventToEndPitching>(this));
    ball->AddEventFunc(eBallEvent::PitchToStart, Call<&KXUIStrikeZone::OnBallEventToStartPitching>(this));
    ball->AddEventFunc(eBallEvent::FrameToPitch, Call<&KXUIStrikeZone::OnBallEventToPitching>(this));
}
// A batted ball is marked where the bat met it.
void KXUIStrikeZone::OnBallEventToEndPitching(const EventParamToBall& pitch) {
    Vec3 pos = pitch.vRealEndPos;
    const KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter(false);
    const HitInfo* hit = hitter ? hitter->m_pHitInfo.get() : nullptr;
    const bool isHit = hit && hit->m_pHitData && hit->m_eDecision == eDecisionToHit::Hits;
    const bool userBats = Single::Engine()->IsAttackToUser();
    if (isHit && userBats && !IsPractice()) pos = hit->m_pHitData->m_vBallPos;
    AddPastBallMark(pos);
    if (isHit && !userBats && !m_pPastBallMarks.empty())
        m_pPastBallMarks[static_cast<size_t>(m_iPastBallMarkIdx)].bActive = false;
    SetHotZone(false);
    SetActiveToObject(eZoneObject::BallMark_Trace, false);
}
void KXUIStrikeZone::OnBallEventToStartPitching() {
    const Vec2 error = Single::Coach()->CalcTraceBatError();
    m_vBatTraceError = {error.x, error.y, 0};
    m_bFirstBallCheck = true;
    ReadThePitch();
}

// ---- aids

namespace {
// `most` more for the best contact, a tenth less for the worst.
float ScaleByContact(float middle, float most) {
    const KXActor* hitter = Single::Engine()->GetActorToNowHitter(false);
    if (!hitter) return 1;
    const KXPlayerInfo& info = *hitter->m_pInfo;
    if (const float reach = info.GetReachBySkill(); reach > 1) return reach;
    const float over = info.ViewContact() - middle,
                best = static_cast<float>(Single::HardValue()->i_MaxPlayerStat_Real);
    return (over > 0 ? most : 0.1f) * over / (best - middle) + 1;
}
}  // namespace
float KXUIStrikeZone::GetScaleToBat() {
    const HardValueTable& values = *Single::HardValue();
    return 0.8f *
           ScaleByContact(static_cast<float>(values.i_MaxPlayerStat_Real + values.i_MinPlayerStat_Real) / 2, 0.4f);
}
float KXUIStrikeZone::GetScaleToHalfAutoArea() { return 3 * ScaleByContact(190, 0.3f); }

Color KXUIStrikeZone::GetColorToStatUI(float stat, int alpha) {
    static constexpr struct {
        float below;
        int r, g, b, addedAlpha;
    } Scale[] = {{50, 255, 255, 255, 50},  {100, 88, 147, 255, 200}, {125, 40, 215, 255, 200}, {150, 249, 255, 19, 200},
                 {180, 255, 165, 19, 200}, {200, 255, 103, 30, 200}, {215, 255, 49, 30, 200},  {1000, 255, 0, 30, 200}};
    for (const auto& row : Scale)
        if (stat < row.below) return KXHardKXT::ColorRGBA(row.r, row.g, row.b, alpha + row.addedAlpha);
    return KXHardKXT::ColorRGBA(130, 0, 255, 80);
}

bool KXUIStrikeZone::IsShowGuidedBall() const {
    constexpr int LastGuidedTier = 3;
    return IsPractice() ? m_bGuideBall : IsTierUnder(LastGuidedTier);
}
// The swing window opens at the swing frame. The ring shuts a tick later, so that a tap slightly early still counts.
std::optional<float> KXUIStrikeZone::GetHitGuide(float tickPart) const {
    KXBall* ball = Single::Engine()->GetCurrentBall();
    if (!ball || !ball->IsPitching() || !Single::Engine()->IsAttackToUser() ||
        !(IsShowGuidedBall() || HasBattingGuide()))
        return {};
    const int frame = ball->PitchInfo().m_iFrame, swingTics = ball->GetSwingFream();
    const KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter(false);
    if (swingTics <= 0 || !hitter || hitter->m_bHitSwing) return {};
    const float passed = (static_cast<float>(frame) + tickPart) / static_cast<float>(swingTics + 1);
    return 5 - 4 * Clamp01(passed);
}
bool KXUIStrikeZone::IsBallToSee() const {
    return IsShowGuidedBall() && !HasBattingGuide() && Single::Engine()->IsAttackToUser() &&
           !Single::Judge()->IsStrikeToPos(Arrival());
}

// ---- the bat that follows a pitch

// The bat sets out from where it was when the pitch began, and is where the pitch arrives when it does, but for his
// error.
void KXUIStrikeZone::TraceBat(Vec3 ballPos, Vec3 startPos, Vec3 arrivalPos) {
    KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter(false);
    if (!hitter || hitter->m_bHitSwing) return;
    if (std::exchange(m_bFirstBallCheck, false)) m_vFirstBatPos = GetPosition(eZoneObject::Bat_Normal);
    const bool isHalfAuto = Single::GameState()->m_eAutoState == eHitterCtrlState::HalfSelect;
    if (isHalfAuto) m_vFirstBatPos = GetPosition(eZoneObject::Bat_HalfAutoArea);

    const Vec3 way = Vec3{arrivalPos.x, arrivalPos.y, m_vFirstBatPos.z} - m_vFirstBatPos;
    float reach = way.Length();
    Vec3 error = m_vBatTraceError;
    if (isHalfAuto) {
        constexpr float MostHelp = 0.2f;
        reach = std::min(reach, MostHelp);
        error = error * (reach * 10);
    }
    if (KXHardKXT::IsTutorialMode() || Single::Hard()->AimBatting()) {
        error = {};
    } else if (hitter->Info()->IsOnCondition(eSkillCondition::GuessHitting)) {
        error = error * (1 - KXSkillGuessHitting::GetDataOfAimAccurency(hitter));
    }
    float progress = 1 - KXMath::Divide(std::abs(ballPos.z - arrivalPos.z), std::abs(startPos.z - arrivalPos.z));
    if (KXHardKXT::IsTutorialMode()) progress = Clamp01(progress);
    SetPositionToBat(m_vFirstBatPos + (way.Normalized() * reach + error) * progress, hitter->GetDirectionToHand());
}
// The trace shows a breaking pitch on its way to where it will be.
void KXUIStrikeZone::OnBallEventToPitching(const EventParamToBall& pitch) {
    constexpr float Behind = 0.4f;
    const Vec3 endPos = pitch.vRealEndPos, offset = (pitch.vBallPos - endPos) * Behind;
    const Vec4 movement = KXHardKXT::GetPitchDirectionToArriveOfType(pitch.ePitch);
    KXBall* ball = Single::Engine()->GetCurrentBall();
    const bool turns = ball && !ball->PitchInfo().m_pPitchInfo.m_RotationVariation.Empty();
    const bool bendsX = turns || movement.x != 0 || movement.z != 0,
               bendsY = turns || movement.y != 0 || movement.w != 0;
    SetPosition(eZoneObject::BallMark_Trace, {endPos.x + (bendsX ? offset.x : 0), endPos.y + (bendsY ? offset.y : 0),
                                              GetPosition(eZoneObject::BallMark_Trace).z});
    SetActiveToObject(eZoneObject::BallMark_Trace, true);
    if (m_bAutoTraceBat) TraceBat(pitch.vBallPos, pitch.vStartPos, endPos);
}

// ---- not called by the game itself

int KXUIStrikeZone::GetPitchAreaPoint(Vec2 pos) const {
    const Vec4 grid = GetSizeToZone(1.66667f, 0);
    const int column = ToInt(Abs(pos.x + grid.x) / ((grid.z - grid.x) / 5)),
              row = ToInt(Abs(pos.y - grid.w) / ((grid.w - grid.y) / 5));
    return std::min(column, 4) + 5 * std::min(row, 4);
}
int KXUIStrikeZone::GetSwingAreaPoint(bool isPitcher) const {
    static constexpr Vec4 Cells[] = {{-0.26746f, 0.8423f, 0, 1.02446f},        {0, 0.8423f, 0.26746f, 1.02446f},
                                     {-0.26746f, 0.55769f, -0.1173f, 0.8423f}, {-0.1173f, 0.55769f, 0.1173f, 0.8423f},
                                     {0.1173f, 0.55769f, 0.26746f, 0.8423f},   {-0.26746f, 0.3755f, 0, 0.55769f},
                                     {0, 0.3755f, 0.26746f, 0.55769f}};
    const KXActionPitcher* pitcher = isPitcher ? Single::Engine()->GetActionToPitcher() : nullptr;
    return CellOf(Cells, pitcher ? pitcher->m_pPitchInfo.m_vPitchPos : GetPosition(eZoneObject::BallMark_Trace), 7);
}
