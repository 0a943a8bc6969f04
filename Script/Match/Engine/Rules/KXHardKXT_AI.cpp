// How the computer pitches, bats and runs: chances and areas by its levels. The coach asks and decides.
#include "Script/Data/Model/HardValueTable.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/TeamData.h"
#include "Script/Match/Tutorial/KXInGameTutorialKXT.h"
#include "Script/Records/Teams.h"

namespace {
template<class List> auto ItemOf(const List& list, int iIndex) -> typename List::value_type {
    return iIndex >= 0 && static_cast<size_t>(iIndex) < list.size() ? list[static_cast<size_t>(iIndex)]
                                                                    : typename List::value_type{};
}
float ByLevel(int iLevel, std::initializer_list<float> values) {  // levels count from 1
    return iLevel >= 1 && static_cast<size_t>(iLevel) <= values.size() ? values.begin()[iLevel - 1] : 0;
}
float ByStrikes(Vec3 v) {
    switch (Single::GameState()->m_iStrikeCount) {
    case 0: return v.x;
    case 1: return v.y;
    case 2: return v.z;
    default: return 0;
    }
}
bool IsBases(std::initializer_list<eSafeBase> list) {
    return std::find(list.begin(), list.end(), Single::GameState()->GetMainSafeBaseState()) != list.end();
}
// The z of the row whose range, from x up to y, holds the value.
std::optional<float> InRange(const std::vector<Vec3>& rows, float fValue) {
    for (Vec3 row : rows)
        if (row.x <= fValue && fValue < row.y) return row.z;
    return std::nullopt;
}
}  // namespace

// ---- pitches

float KXHardKXT::GetPitchSpeedGaugeToAILevel(int) { return 0.9f; }
float KXHardKXT::GetSumAINewBallType(const std::vector<ePitchType>& listPitchType, int iAILevel) {
    const std::vector<float> listWeight = ItemOf(Single::HardValue()->l_PitchNewTypeAI, iAILevel);
    float fSum = 0;
    for (ePitchType eType : listPitchType) fSum += ItemOf(listWeight, static_cast<int>(eType) - 1);
    return fSum;
}
Vec2 KXHardKXT::GetPitchPosToAI(ePitchType, const std::vector<int>& listAILevel) {
    if (Single::InGameTutorial()->IsCtrlState(KXInGameTutorialKXT::AimlessPitcher)) return {};
    const int iCount = Single::GameState()->m_iStrikeCount * 4 + Single::GameState()->m_iBallCount;
    if (iCount < 0 || static_cast<size_t>(iCount) >= listAILevel.size()) return {};
    return GetPitchPos(GetPitch(ePitchType::None, listAILevel[static_cast<size_t>(iCount)] - 1));
}
Vec4 KXHardKXT::GetPitch(ePitchType, int iAILevel) {
    const std::vector<float> listWeight = ItemOf(Single::HardValue()->l_PitchPosAI, iAILevel);
    const float fDrawn = KXUtil::RandomRange(0.0f, 100.0f);
    float fSum = 0;
    for (size_t i = 0; i < listWeight.size(); ++i)
        if (fDrawn <= (fSum += listWeight[i])) return Single::StrikeZone()->GetPitchArea(static_cast<int>(i));
    return Single::StrikeZone()->GetPitchArea(0);
}
Vec2 KXHardKXT::GetPitchPos(Vec4 vPitchAreaRange) {
    const float fX = KXUtil::RandomRange(vPitchAreaRange.x, vPitchAreaRange.z);
    return {fX, KXUtil::RandomRange(vPitchAreaRange.y, vPitchAreaRange.w)};
}
Vec4 KXHardKXT::GetPitchDirectionToArriveOfType(ePitchType eType) {
    using enum ePitchType;
    struct Row {
        ePitchType eType;
        Vec4 vBreak;  // to the side and up, at two stages of the flight; of a right-handed pitcher
    };
    static constexpr Row Rows[] = {
        {TwoSeam, {0, 0, -0.0072f, 0}},
        {Holt_TwoSeam, {0, 0, -0.0072f, 0}},
        {ChangeUp, {0, -0.08f, 0, -0.17f}},
        {Knuckle, {0, -0.08f, 0, -0.17f}},
        {Slurve, {0, -0.08f, 0, -0.17f}},
        {Slider, {0.05f, 0, 0.145f, 0}},
        {Lisette_Slider, {0.05f, 0, 0.145f, 0}},
        {Sable_Slider, {0.05f, 0, 0.145f, 0}},
        {VerticalSlider, {0.05f, 0, 0.145f, 0}},
        {Curve, {0.072f, -0.14f, 0.2f, -0.25f}},
        {Coby_Curve, {0.072f, -0.14f, 0.2f, -0.25f}},
        {Cosmo_Curve, {0.072f, -0.14f, 0.2f, -0.25f}},
        {SlowCurve, {0.072f, -0.14f, 0.2f, -0.25f}},
        {Fork, {0, -0.04f, 0, -0.09f}},
        {Sinker, {-0.04f, -0.09f, -0.1f, -0.15f}},
        {SinkingFast, {-0.04f, -0.09f, -0.1f, -0.15f}},
        {Cutter, {0, 0, 0.0144f, 0}},
        {Balthus_TwoSeam, {0, -0.04f, -0.0012f, -0.08f}},
        {Splitter, {0, -0.01f, 0, -0.018f}},
        {Ruvik_Sweeper, {0.08f, 0, 0.18f, 0}},
        {CircleChangeUp, {0, -0.1f, 0.02f, -0.15f}},
        {Fitz_Curve, {0.08f, -0.16f, 0.01f, -0.3f}},
        {Veda_Sinker, {0.072f, 0.092f, 0.01f, 0.115f}},
        {Screw, {-0.072f, -0.06f, -0.16f, -0.16f}},
        {Eamon_Sweeper, {0.1f, -0.03f, 0.12f, -0.06f}},
    };
    for (const Row& row : Rows) {
        if (row.eType != eType) continue;
        const KXActor* pPitcher = Single::Engine()->GetActorToPitcher();
        const float fSide = pPitcher && pPitcher->m_pInfo->eThrowingHand() == eDirection::Right ? 1.0f : -1.0f;
        return {row.vBreak.x * fSide, row.vBreak.y, row.vBreak.z * fSide, row.vBreak.w};
    }
    return {};
}

// ---- throws to a base, steals, tag-ups

bool KXHardKXT::IsCheckBaseToAILevel(int iAILevel) {
    const HardValueTable& value = *Single::HardValue();
    return KXUtil::RandomTrue(ByLevel(iAILevel, {value.f_BaseCheckAI_1, value.f_BaseCheckAI_2, value.f_BaseCheckAI_3,
                                                 value.f_BaseCheckAI_4, value.f_BaseCheckAI_5, value.f_BaseCheckAI_6}));
}
bool KXHardKXT::IsCheckBaseToOutCount() { return !Single::GameState()->Is2Out(); }
bool KXHardKXT::IsStealAIRunnerState() {
    return IsBases({eSafeBase::Base_1, eSafeBase::Base_2, eSafeBase::Base_1_2, eSafeBase::Base_1_3});
}
bool KXHardKXT::GetStealRandom(eBASE eStaealBase, float fGap, float percent_success) {
    if (eStaealBase != eBASE::BASE_2 && eStaealBase != eBASE::BASE_3) return false;
    for (Vec2 row : eStaealBase == eBASE::BASE_2 ? Single::HardValue()->l_RUN_Steal_2Base_GapList
                                                 : Single::HardValue()->l_RUN_Steal_3Base_GapList)
        if (fGap <= row.x) return KXUtil::RandomTrue((row.y + percent_success) * 0.01f);
    return false;
}
float KXHardKXT::GetTagUpGapTimeToAILevel(int iAILevel) {
    const HardValueTable& value = *Single::HardValue();
    return ByLevel(iAILevel, {value.f_RUN_TagUpTimeToAI_1, value.f_RUN_TagUpTimeToAI_2, value.f_RUN_TagUpTimeToAI_3,
                              value.f_RUN_TagUpTimeToAI_4, value.f_RUN_TagUpTimeToAI_5, value.f_RUN_TagUpTimeToAI_6});
}
bool KXHardKXT::IsTagUpToTimeCondition(float fDefenseTime, float fRunnerTime) const {
    const KXTeam* pTeam = Single::Engine()->GetTeamToAttack();
    if (!pTeam) return false;
    return m_bAiDoTagUp ||
           (fDefenseTime > fRunnerTime && KXUtil::RandomTrue(Abs(GetTagUpGapTimeToAILevel(pTeam->GetAILevel()))));
}

// ---- bunts

bool KXHardKXT::IsHitterStatToFakeBunt() {
    const KXActor* pHitter = Single::Engine()->GetActorToNowHitter(false);
    return pHitter &&
           KXUtil::RandomTrue(
               InRange(Single::HardValue()->l_BT_FakeBuntAI, pHitter->m_pInfo->ViewRunSpeed()).value_or(0.25f));
}
bool KXHardKXT::IsScoreCheckToFakeBunt(int iScoreAttack, int iScoreDefense) {
    return iScoreAttack - iScoreDefense < Single::HardValue()->i_BT_FackeBuntScoreGap;
}
bool KXHardKXT::IsFakeBuntToRunner() { return IsStealAIRunnerState(); }
float KXHardKXT::GetBuntPercentToRunnerState() {
    return IsBases({eSafeBase::Base_1})     ? Single::HardValue()->f_BT_RunnerState1
           : IsBases({eSafeBase::Base_1_2}) ? Single::HardValue()->f_BT_RunnerState1_2
                                            : 0;
}
float KXHardKXT::GetBuntPercentToScore(int iAttacker, int iDefender) {
    const int iLead = iAttacker - iDefender;
    if (iLead <= -2) return Single::HardValue()->f_BT_ScoreLose;
    return ByLevel(iLead + 1, {Single::HardValue()->f_BT_ScoreSame, Single::HardValue()->f_BT_Score1,
                               Single::HardValue()->f_BT_Score2});
}
float KXHardKXT::GetBuntPercentToStat(float fHitter, float fPitcher) {
    return InRange(Single::HardValue()->l_BT_Stat, fHitter - fPitcher).value_or(0);
}
bool KXHardKXT::IsBuntToNowHitter() {
    const KXActionHitter* pHitter = Single::Engine()->GetActionToNowHitter(false);
    return pHitter && pHitter->IsStateToBunt();
}
eDirection KXHardKXT::GetDirectionToHitterHand() {
    const KXActionHitter* pHitter = Single::Engine()->GetActionToNowHitter(false);
    return pHitter ? pHitter->GetDirectionToHand() : eDirection::None;
}

// ---- does he swing? Each factor adds its part of the chance so far.

float KXHardKXT::GetSwingRatioToArrivePos(int iAILevel, Vec3 vArrivePos, int iStrikeAreaAI) {
    return ItemOf(ItemOf(Single::HardValue()->l_SwingArrivePos_AI, iAILevel),
                  GetAreaIndexToPos(vArrivePos, iStrikeAreaAI));
}
float KXHardKXT::GetSwingRatioS_B(int iAILevel) { return ItemOf(Single::HardValue()->l_SwingS_B_AI, iAILevel); }
float KXHardKXT::GetSwingRatioB_S(int iAILevel) { return ItemOf(Single::HardValue()->l_SwingB_S_AI, iAILevel); }
float KXHardKXT::GetSwingBallType(float fArriveRatio, ePitchType eType, int iAILevel, bool bMissSwing) {
    const std::vector<float> list = ItemOf(Single::HardValue()->l_SwingBallType, iAILevel);  // to swing, then to miss
    const int iOffset = bMissSwing ? static_cast<int>(list.size()) / 2 : 0;
    return fArriveRatio + fArriveRatio * ItemOf(list, static_cast<int>(eType) - 1 + iOffset);
}
float KXHardKXT::GetSwingRevisionValue(Vec3 vArrivePos, int iAILevel) {
    return ByStrikes(ItemOf(Single::HardValue()->l_SwingRevision, GetAreaIndexToPos(vArrivePos, iAILevel)));
}
float KXHardKXT::GetSwingRatioRevision(float fArriveRatio, Vec3 vArrivePos, int iAILevel) {
    return Clamp01(fArriveRatio + fArriveRatio * GetSwingRevisionValue(vArrivePos, iAILevel));
}

// ---- and when?

float KXHardKXT::GetNoHitSwingRevisionValue(Vec3 vArrivePos, int iAILevel, int iAreaSwingRevisionAILevel) {
    const int iStrikes = Single::GameState()->m_iStrikeCount;
    if (iStrikes < 0 || iStrikes > 2) return 0;
    return ItemOf(ItemOf(Single::HardValue()->l_SwingRevision_Area, GetAreaIndexToPos(vArrivePos, iAILevel)),
                  3 * iAreaSwingRevisionAILevel + iStrikes);
}
float KXHardKXT::GetNoHitSwingRatioRevision(float fArriveRatio, Vec3 vArrivePos, int iAILevel,
                                            int iAreaSwingRevisionAILevel, int iSwingBallTypeAILevel,
                                            ePitchType eType) {
    const KXActor* pPitcher = Single::Engine()->GetActorToPitcher();
    if (!pPitcher) return fArriveRatio;
    float fMiss = GetSwingBallType(fArriveRatio, eType, iSwingBallTypeAILevel, true);
    const KXActionHitter* pHitter = Single::Engine()->GetActionToNowHitter(false);
    const TeamData* pTeam = Single::Engine()->GetTeamToAttack()->Info();
    if (pHitter && pHitter->m_iBeforeSamePitchTypeCount > 0 && pTeam->AI) {
        const std::vector<float> list =
            ItemOf(Single::HardValue()->l_SameBallTypeMissSwingUp, pTeam->AI->i_SameBallTypeMissSwingUp);
        fMiss +=
            fMiss * ItemOf(list, std::min(pHitter->m_iBeforeSamePitchTypeCount, static_cast<int>(list.size())) - 1);
    }
    const float fRevision = GetNoHitSwingRevisionValue(vArrivePos, iAILevel, iAreaSwingRevisionAILevel);
    return Clamp01((fMiss + fMiss * fRevision) * pPitcher->m_pInfo->GetStatToControl());
}
int KXHardKXT::GetHitZoneIndex(int iAILevel, float fPitchControll, Vec3 vArrivePos, int iStrikeZoneAI,
                               int iAreaSwingRevisionAILevel, int iSwingBallTypeAILevel, ePitchType eType) {
    constexpr int AreasOfLevel = 7;
    const Vec3 vWeight = ItemOf(Single::HardValue()->l_HittingTimming_AI,
                                GetAreaIndexToPos(vArrivePos, iStrikeZoneAI) + AreasOfLevel * iAILevel);
    const float fMiss = GetNoHitSwingRatioRevision(vWeight.z * fPitchControll, vArrivePos, iStrikeZoneAI,
                                                   iAreaSwingRevisionAILevel, iSwingBallTypeAILevel, eType);
    const float weights[] = {vWeight.x * (1 - fMiss), vWeight.y * (1 - fMiss), fMiss};
    return std::max(KXUtil::RandomPosition(weights), 0) + 1;
}
float KXHardKXT::GetHitTimmingGap(const Bounds& pBound, int iAILevel, float fPitchControll, Vec3 vArrivePos,
                                  int iAIStrikzeZoneAI, int iAreaSwingRevisionAILevel, int iSwingBallTypeAILevel,
                                  ePitchType eType) {
    const float fHalf = pBound.extents.z, fIn = fHalf * Single::HardValue()->v_HT_HitsRatio.z;
    auto Either = [](float fLow, float fHigh, float fLow2, float fHigh2) {
        return KXUtil::RandomTrue(0.5f) ? KXUtil::RandomRange(fLow, fHigh) : KXUtil::RandomRange(fLow2, fHigh2);
    };
    const int iZone = fPitchControll == 0 ? 1
                                          : GetHitZoneIndex(iAILevel, fPitchControll, vArrivePos, iAIStrikzeZoneAI,
                                                            iAreaSwingRevisionAILevel, iSwingBallTypeAILevel, eType);
    switch (iZone) {
    case 1: return KXUtil::RandomRange(-fIn, fIn);
    case 2: return Either(-fHalf, -fIn, fIn, 2 * fIn);
    default: return Either(-2.2f * fHalf, -fHalf, fHalf, 2 * fHalf);
    }
}
int KXHardKXT::GetHitBalancePoint() {
    static constexpr float Weights[] = {0.5f, 0.3f, 0.2f};
    return KXUtil::RandomW(std::vector{5, 3, 2}, Weights);
}
float KXHardKXT::GetMaxBalanceToHitPower(float, float) { return Single::HardValue()->f_HT_MaxPower; }

// Mostly he gets a little of what he wants, and now and then all of it.
Vec3 KXHardKXT::GetBatDirection(Vec3 vBallDirection) {
    constexpr float AllOfIt = 0.05f;
    const Vec2 vWay = KXUIStrikeZone::WayOf(Single::StrikeZone()->m_eBatDirection);
    if (vWay == Vec2{}) return vBallDirection;
    // An out that is placed beside a fielder comes with a length of 1, and the angles count from a depth of 45.
    constexpr float Depth = 45;
    if (vBallDirection.z > 0) vBallDirection = vBallDirection * (Depth / vBallDirection.z);
    const bool bAll = KXUtil::RandomTrue(AllOfIt);
    const auto Turn = [=](float& fAngle, float fSign, int iLeast, int iMost) {
        if (fSign == 0) return;
        if (bAll) fAngle = fSign * static_cast<float>(KXUtil::RandomRange(iLeast, iMost));
        else fAngle += fSign * KXUtil::RandomRange(1.0f, 7.0f);
    };
    Turn(vBallDirection.x, vWay.x, 1, 44);
    Turn(vBallDirection.y, vWay.y, 5, 70);
    return vBallDirection;
}

// ---- not called by the game itself

int KXHardKXT::GetPitchAreaID(int iAILevel) { return IsTutorialMode() ? GetPitchAreaIDToTutorial(iAILevel) : 0; }
int KXHardKXT::GetPitchAreaIDToTutorial(int) {
    return KXUtil::RandomPosition(Single::HardValue()->l_PitchPosChallengeHitAI_1) + 1;
}
int KXHardKXT::GetPitchAreaIDToChallengeHit(int iAILevel) {
    const HardValueTable& value = *Single::HardValue();
    const std::vector<float>* lists[] = {&value.l_PitchPosChallengeHitAI_1, &value.l_PitchPosChallengeHitAI_2,
                                         &value.l_PitchPosChallengeHitAI_3, &value.l_PitchPosChallengeHitAI_4,
                                         &value.l_PitchPosChallengeHitAI_5, &value.l_PitchPosChallengeHitAI_6};
    return KXUtil::RandomPosition(*lists[iAILevel >= 1 && iAILevel <= 6 ? iAILevel - 1 : 0]) + 1;
}
Vec4 KXHardKXT::GetPitchSector(int iAreaID,
                               int iSector) {  // a side of the ring between an area and the next smaller one
    const Vec4 vOut = GetStrikeAreaToSize(iAreaID);
    if (iAreaID == 1) return vOut;
    const Vec4 vIn = GetStrikeAreaToSize(iAreaID - 1);
    switch (iSector == -1 ? KXUtil::RandomRange(0, 3) : iSector) {
    case 0: return {vOut.x, vIn.w, vOut.z, vOut.w};
    case 1: return {vIn.z, vIn.y, vOut.z, vIn.w};
    case 2: return {vOut.x, vOut.y, vOut.z, vIn.y};
    case 3: return {vOut.x, vIn.y, vIn.x, vIn.w};
    default: return vOut;
    }
}
Vec4 KXHardKXT::GetHomerunToPitch(ePitchType) {
    const int iLevel = Single::GameInfo()->m_iDiffLevelToChallengeMode;
    return Single::StrikeZone()->GetSizeToZone(
        iLevel >= 1 && iLevel <= 5 ? 0.3f + 0.1f * static_cast<float>(iLevel) : 0.9f, 0);
}
bool KXHardKXT::IsBaseCheckToRunnerState() {
    return !IsBases({eSafeBase::Base_3, eSafeBase::Base_2_3, eSafeBase::Base_All});
}
float KXHardKXT::GetPitchTimeToSteal() { return Single::HardValue()->f_RUN_StealToPitchTime; }
float KXHardKXT::GetStealGapTimeToAILevel(int iAILevel) {
    const HardValueTable& value = *Single::HardValue();
    return ByLevel(iAILevel, {value.f_RUN_StealTimeToAI_1, value.f_RUN_StealTimeToAI_2, value.f_RUN_StealTimeToAI_3,
                              value.f_RUN_StealTimeToAI_4, value.f_RUN_StealTimeToAI_5, value.f_RUN_StealTimeToAI_6});
}
bool KXHardKXT::IsStealToTimeCondition(float fDefenseTime, float fRunnerTime) {
    const KXTeam* pTeam = Single::Engine()->GetTeamToAttack();
    return pTeam && fDefenseTime > fRunnerTime && KXUtil::RandomTrue(GetStealGapTimeToAILevel(pTeam->GetAILevel()));
}
float KXHardKXT::GetScoreRatioToSteal(int iAttacker, int iDefender) {
    const HardValueTable& value = *Single::HardValue();
    const int iLead = std::min(iAttacker - iDefender, 5);
    if (iLead < 0) return value.f_RUN_StealScoreToLose;
    return ByLevel(iLead + 1, {value.f_RUN_StealScoreTo0, value.f_RUN_StealScoreTo1, value.f_RUN_StealScoreTo2,
                               value.f_RUN_StealScoreTo3, value.f_RUN_StealScoreTo4, value.f_RUN_StealScoreTo5});
}
int KXHardKXT::IsBuntPercentToRunnerState() {
    return IsBases({eSafeBase::None}) ? 0 : IsBases({eSafeBase::Base_1, eSafeBase::Base_1_2}) ? 1 : -1;
}
int KXHardKXT::GetAILearningHitZoneIndex(float fAILearningHitSwing) {
    return KXUtil::RandomTrue(fAILearningHitSwing) ? 1 : 3;
}
