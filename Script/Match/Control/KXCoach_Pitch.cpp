// What the computer's pitcher throws and where he aims, how far a pitch misses its aim, and when he is relieved.
#include "Script/Match/Control/KXCoach.h"

#include "Script/Data/Model/HardValueTable.h"
#include "Script/Data/Tables/ControlTypeTable.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionCatcher.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/Skill/KXSkillControlGauge.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXRecorder.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Records/Teams.h"

using PacketData::eGameMode;

namespace {
const SkillData* FirstSkill(const KXAction* pAction, eSkillCondition eCondition) {
    const SkillData* pSkill = pAction ? pAction->Info()->GetSkillData() : nullptr;
    return pSkill && pSkill->Condition == eCondition ? pSkill : nullptr;
}
KXSkillControlGauge* GaugeOf(const KXActionPitcher* pPitcher) {
    return FirstSkill(pPitcher, eSkillCondition::ControlGauge) ? pPitcher->Info()->GetSkill<KXSkillControlGauge>()
                                                               : nullptr;
}
}  // namespace

// ---- the pitch

ePitchType KXCoach::GetPitchType() {
    const ePitchType eForced = Single::Hard()->m_ePitchType;
    const KXActionPitcher* pPitcher = Single::Engine()->GetActionToPitcher();
    if (eForced != ePitchType::None) return eForced;
    const eGameMode eMode = Single::GameInfo()->m_eGameMode;
    if (eMode == eGameMode::Tutorial || !pPitcher) return ePitchType::FourSeam;
    if (eMode == eGameMode::ExerciseMode) return KXUtil::RandomN(pPitcher->Info()->GetPitchType());
    const ePitchType eType = GetPitchType(pPitcher);
    const bool bOwnPitch = pPitcher->Info()->IsOnCondition(eSkillCondition::AngleReduction) && KXUtil::RandomTrue(0.9f);
    return bOwnPitch ? ePitchType::Balthus_TwoSeam : eType;
}
ePitchType KXCoach::GetPitchType(const KXActionPitcher* pPitcher) {
    const std::vector<ePitchType> listType = pPitcher->Info()->GetPitchType();
    const int iLevel = LevelsOf(GetTeamToDefense()).i_PitchNewType;
    const float fDrawn = KXUtil::RandomRange(0.0f, KXHardKXT::GetSumAINewBallType(listType, iLevel));
    const std::vector<float>* pWeights = RowOf(Single::HardValue()->l_PitchNewTypeAI, iLevel);
    ePitchType eChoice = ePitchType::FourSeam;
    float fSum = 0;
    for (const ePitchType eType : listType) {
        const float* pWeight = pWeights ? RowOf(*pWeights, static_cast<int>(eType) - 1) : nullptr;
        if (!pWeight || *pWeight <= 0) continue;
        eChoice = eType;
        if (fDrawn <= (fSum += *pWeight)) break;
    }
    return eChoice;
}
Vec2 KXCoach::GetPitchPos(ePitchType eType) {
    if (const Vec2 vFixed = Single::Hard()->GetPitchPos(); !(vFixed == Vec2{})) return vFixed;
    if (Single::GameInfo()->m_eGameMode == eGameMode::Tutorial) {
        const Vec3 vZone = Single::StrikeZone()->GetPosition(eZoneObject::Zone);
        return {vZone.x, vZone.y};
    }
    return KXHardKXT::GetPitchPosToAI(eType, LevelsOf(GetTeamToDefense()).ListBallCountPitch);
}
float KXCoach::GetPitchSpeed() {
    if (const auto fForced = Single::Hard()->PitchingStrong()) return *fForced;
    const KXTeam* pTeam = GetTeamToDefense();
    return KXHardKXT::GetPitchSpeedGaugeToAILevel(pTeam ? pTeam->GetAILevel() : 0);
}

// ---- a pitch that goes astray

eDirection KXCoach::GetErrorPitchDirection() {
    if (!Single::Engine()->GetActorToPitcher()) return eDirection::None;
    if (const auto eForced = CheatDeadBallOrErrorDirection()) return *eForced;
    if (KXUtil::RandomTrue(0.33f)) return eDirection::None;  // it becomes a mistake: easy to hit
    return KXUtil::RandomTrue(0.5f) ? eDirection::Left : eDirection::Right;
}
std::optional<eDirection> KXCoach::CheatDeadBallOrErrorDirection() {
    const KXActionHitter* pHitter = Single::Engine()->GetActionToNowHitter();
    if (!pHitter) return std::nullopt;
    const eDirection eHand = pHitter->GetDirectionToHand();
    if (const auto eDeadBall = Single::Hard()->GetDirectionToDeadBall(eHand)) return eDeadBall;
    return Single::Hard()->GetDirectionToError(eHand);
}

// ---- the miss. A ring around the aim is drawn, then a sector of it.

namespace {
// The first place at which the weights add up to the draw; the given one when they don't.
int PlaceOf(const std::vector<float>& bounds, float fDrawn, int iElse) {
    for (size_t i = 0; i < bounds.size(); ++i)
        if (fDrawn <= bounds[i]) return static_cast<int>(i);
    return iElse;
}
int DrawRing(const ControlTypeData1& rings, float fControl) {
    const HardValueTable& values = *Single::HardValue();
    const int iStat = ToInt(static_cast<float>(values.i_MaxPlayerStat_Real) * fControl) - values.i_MinPlayerStat_Real;
    const float fPart =
        static_cast<float>(iStat) / static_cast<float>(values.i_MaxPlayerStat_Real - values.i_MinPlayerStat_Real);
    std::vector<float> bounds;
    float fSum = 0;
    for (size_t i = 0; i < rings.Circle.size(); ++i) {
        bounds.push_back(fSum + rings.Circle[i] + (i < rings.CircleAdd.size() ? rings.CircleAdd[i] * fPart : 0));
        if (bounds.back() > 0) fSum += rings.Circle[i];
    }
    return PlaceOf(bounds, KXUtil::RandomRange(0.0f, fSum), 3);
}
int DrawSector(const ControlTypeData2& sectors) {
    std::vector<float> bounds;
    for (float fSum = 0; const float fDegree : sectors.ControlDegree) bounds.push_back(fSum += fDegree);
    return PlaceOf(bounds, KXUtil::RandomRange(0.0f, 100.0f), 7);
}
}  // namespace

Vec3 KXCoach::GetPitchErrorPosToControll(float fControl, int iControlType, int iControlType2) {
    constexpr float Reach = 0.23f;  // metres
    const KXActionPitcher* pPitcher = Single::Engine()->GetActionToPitcher();
    if (pPitcher && pPitcher->Info()->GetStrike2ControlSkill()) return {};
    const ControlTypeData1* pRings = TableOf<ControlTypeTable>().GetControllType1(iControlType);
    const ControlTypeData2* pSectors = TableOf<ControlTypeTable>().GetControllType2(iControlType2);
    if (!pRings || !pSectors || pRings->Circle.empty() || pSectors->ControlDegree.empty()) return {};

    const int iRing = DrawRing(*pRings, fControl), iSector = DrawSector(*pSectors);
    const float fRings = static_cast<float>(pRings->Circle.size()), fRing = static_cast<float>(iRing);
    const float fSector = 360 / static_cast<float>(pSectors->ControlDegree.size());
    float fRadius =
        KXUtil::RandomRange(fRing / fRings, (fRing + 1) / fRings) * Reach * Single::StrikeZone()->GetControllSize();
    if (pPitcher)
        fRadius *= GetfControlRatio() * GetControllRatioByCatcherSkill(pPitcher->Info()->GetStrike2ControlArea());
    fRadius *= GetDynamicControlRatioByPitcherSkill();
    const float fAngle = fSector * (static_cast<float>(iSector) + KXUtil::RandomRange(0.0f, 1.0f));
    return Quat::Around(Axis::Forward, fAngle) * Vec3{0, fRadius, 0};
}
float KXCoach::GetfControlRatio() {
    const KXActionPitcher* pPitcher = Single::Engine()->GetActionToPitcher();
    if (!pPitcher) return 1;
    const SkillData* pSkill = FirstSkill(pPitcher, eSkillCondition::VelocityUpControlDown);
    const Vec2 vBalance = Single::HardValue()->v_HA_ControllBalance;
    return (pSkill ? static_cast<float>(pSkill->Special(2)) / 100 : 1) *
           (vBalance.x + vBalance.y * (pPitcher->Info()->ViewControl() - 50) / -200);
}
float KXCoach::GetControllRatioByCatcherSkill(float fRatio) {
    const KXActionCatcher* pCatcher = Single::Engine()->GetActionToCatcher();
    if (!pCatcher || FirstSkill(Single::Engine()->GetActionToPitcher(), eSkillCondition::ControlGauge)) return fRatio;
    if (FirstSkill(pCatcher, eSkillCondition::ControlUpByPitchCount))
        return fRatio - pCatcher->Info()->ControlUpByPitchCount();
    if (FirstSkill(pCatcher, eSkillCondition::PitcherControlUp))
        return fRatio - pCatcher->Info()->GetPitcherControlUp();
    return fRatio;
}
float KXCoach::GetDynamicControlRatioByPitcherSkill() {
    KXActionPitcher* pPitcher = Single::Engine()->GetActionToPitcher();
    KXSkillControlGauge* pGauge = GaugeOf(pPitcher);
    return pGauge ? pGauge->ControlFrameCount(pPitcher) : 1;
}
void KXCoach::FixPositionToPitch() {
    KXActionPitcher* pPitcher = Single::Engine()->GetActionToPitcher();
    if (KXSkillControlGauge* pGauge = GaugeOf(pPitcher)) pGauge->HoldPitchingGauge(pPitcher);
}
Vec3 KXCoach::GetPitchDirectionToArrivePos(ePitchType eType, float fStat) {
    const Vec4 v = KXHardKXT::GetPitchDirectionToArriveOfType(eType);
    return {Mix(v.x, v.z, fStat), Mix(v.y, v.w, fStat), 0};
}

// ---- the bullpen

eEnterOrder KXCoach::GetChangePitcher() {
    const KXTeam* pTeam = GetTeamToDefense();
    const bool bChange = IsChangeCondition(Single::Engine()->GetActorToPitcher());
    return bChange && pTeam && !pTeam->m_dicChangeToPitcher.Empty() ? ChoiceToBullpenPitcher() : eEnterOrder::NONE;
}
eEnterOrder KXCoach::ChoiceToBullpenPitcher() { return CheckToSubPitcher(Single::Engine()->GetActorToPitcher()); }
eEnterOrder KXCoach::CheckToSubPitcher(const KXActor* pPitcher) {
    const KXTeam* pTeam = pPitcher ? GetTeamToDefense() : nullptr;
    eEnterOrder eBest = eEnterOrder::NONE;
    if (!pTeam) return eBest;
    float fBest = 0;
    for (const auto& [eOrder, pReliever] : pTeam->m_dicChangeToPitcher) {
        const float fStat = pReliever->Info()->GetStatToPitch();
        if (fStat <= fBest) continue;
        fBest = fStat;
        eBest = pReliever->Info()->eOrderID;
    }
    return eBest;
}

// Between two batters: he is tired, has given up runs, or loses his nerve once the last batter has reached a base.
bool KXCoach::IsChangeCondition(const KXActor* pPitcher) {
    const KXGameState* pState = Single::GameState();
    if (!pPitcher || !pState->IsZeroCount(pPitcher)) return false;
    const KXPlayerInfo& info = *pPitcher->Info();
    const float fHealth = info.Health, fRuns = KXRecorder::GetTodayRecordOfPitcher(eReadRecordToPitcher::EarnedRuns,
                                                                                   &info.ServerPitcherRecord);
    if (fHealth <= 30) return true;
    const eMentalState eMental = info.MentalInfo.eMentalStatel;
    const KXTeam* pAttack = GetTeamToAttack();
    if (pAttack && pState->IsRunner(pAttack->GetEnterOderToBeforeHitter())) {
        const float fTired = fHealth <= 50 ? 0.7f : fHealth <= 65 ? 0.3f : 0;
        float fHit = fTired;
        if (fHealth >= 65 && fRuns >= 2) fHit = fRuns >= 3 ? 0.8f : 0.5f;
        float fNerve = fHit;
        if (eMental == eMentalState::BreakDown) fNerve = fHealth >= 70 ? 0.3f : 0.8f;
        if (eMental == eMentalState::Bad) fNerve = fHealth >= 50 ? 0.5f : 0.8f;
        for (const float fChance : {fTired, fHit, fNerve})
            if (KXUtil::RandomTrue(fChance)) return true;
    }
    if (fRuns >= 4 || (eMental == eMentalState::BreakDown && fHealth < 60)) return true;
    if (fHealth >= 65) return false;
    return fRuns >= 3 || (fRuns >= 2 && KXUtil::RandomTrue(0.8f));
}
