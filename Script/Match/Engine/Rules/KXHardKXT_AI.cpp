// How the computer pitches, bats and runs: chances and areas by its levels. The coach asks and decides.
#include "Script/Data/Rules/HardValueTable.h"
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
template<class List> auto ItemOf(const List& list, int index) -> typename List::value_type {
    return index >= 0 && static_cast<size_t>(index) < list.size() ? list[static_cast<size_t>(index)]
                                                                  : typename List::value_type{};
}
float ByLevel(int level, std::initializer_list<float> values) {  // levels count from 1
    return level >= 1 && static_cast<size_t>(level) <= values.size() ? values.begin()[level - 1] : 0;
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
std::optional<float> InRange(const std::vector<Vec3>& rows, float value) {
    for (Vec3 row : rows)
        if (row.x <= value && value < row.y) return row.z;
    return std::nullopt;
}
}  // namespace

// ---- pitches

float KXHardKXT::GetPitchSpeedGaugeToAILevel(int) { return 0.9f; }
float KXHardKXT::GetSumAINewBallType(const std::vector<ePitchType>& pitchTypes, int aiLevel) {
    const std::vector<float> weights = ItemOf(Single::HardValue()->l_PitchNewTypeAI, aiLevel);
    float sum = 0;
    for (ePitchType type : pitchTypes) sum += ItemOf(weights, static_cast<int>(type) - 1);
    return sum;
}
Vec2 KXHardKXT::GetPitchPosToAI(ePitchType, const std::vector<int>& aiLevels) {
    if (Single::InGameTutorial()->IsCtrlState(KXInGameTutorialKXT::AimlessPitcher)) return {};
    const int count = Single::GameState()->m_iStrikeCount * 4 + Single::GameState()->m_iBallCount;
    if (count < 0 || static_cast<size_t>(count) >= aiLevels.size()) return {};
    return GetPitchPos(GetPitch(ePitchType::None, aiLevels[static_cast<size_t>(count)] - 1));
}
Vec4 KXHardKXT::GetPitch(ePitchType, int aiLevel) {
    const std::vector<float> weights = ItemOf(Single::HardValue()->l_PitchPosAI, aiLevel);
    const float roll = KXUtil::RandomRange(0.0f, 100.0f);
    float sum = 0;
    for (size_t i = 0; i < weights.size(); ++i)
        if (roll <= (sum += weights[i])) return Single::StrikeZone()->GetPitchArea(static_cast<int>(i));
    return Single::StrikeZone()->GetPitchArea(0);
}
Vec2 KXHardKXT::GetPitchPos(Vec4 pitchAreaRange) {
    const float x = KXUtil::RandomRange(pitchAreaRange.x, pitchAreaRange.z);
    return {x, KXUtil::RandomRange(pitchAreaRange.y, pitchAreaRange.w)};
}
Vec4 KXHardKXT::GetPitchDirectionToArriveOfType(ePitchType type) {
    using enum ePitchType;
    struct Row {
        ePitchType type;
        Vec4 movement;  // to the side and up, at two stages of the flight; of a right-handed pitcher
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
        if (row.type != type) continue;
        const KXActor* pitcher = Single::Engine()->GetActorToPitcher();
        const float side = pitcher && pitcher->m_pInfo->eThrowingHand() == eDirection::Right ? 1.0f : -1.0f;
        return {row.movement.x * side, row.movement.y, row.movement.z * side, row.movement.w};
    }
    return {};
}

// ---- throws to a base, steals, tag-ups

bool KXHardKXT::IsCheckBaseToAILevel(int aiLevel) {
    const HardValueTable& value = *Single::HardValue();
    return KXUtil::RandomTrue(ByLevel(aiLevel, {value.f_BaseCheckAI_1, value.f_BaseCheckAI_2, value.f_BaseCheckAI_3,
                                                value.f_BaseCheckAI_4, value.f_BaseCheckAI_5, value.f_BaseCheckAI_6}));
}
bool KXHardKXT::IsCheckBaseToOutCount() { return !Single::GameState()->Is2Out(); }
bool KXHardKXT::IsStealAIRunnerState() {
    return IsBases({eSafeBase::Base_1, eSafeBase::Base_2, eSafeBase::Base_1_2, eSafeBase::Base_1_3});
}
bool KXHardKXT::GetStealRandom(eBASE stealBase, float gap, float percent) {
    if (stealBase != eBASE::BASE_2 && stealBase != eBASE::BASE_3) return false;
    for (Vec2 row : stealBase == eBASE::BASE_2 ? Single::HardValue()->l_RUN_Steal_2Base_GapList
                                               : Single::HardValue()->l_RUN_Steal_3Base_GapList)
        if (gap <= row.x) return KXUtil::RandomTrue((row.y + percent) * 0.01f);
    return false;
}
float KXHardKXT::GetTagUpGapTimeToAILevel(int aiLevel) {
    const HardValueTable& value = *Single::HardValue();
    return ByLevel(aiLevel, {value.f_RUN_TagUpTimeToAI_1, value.f_RUN_TagUpTimeToAI_2, value.f_RUN_TagUpTimeToAI_3,
                             value.f_RUN_TagUpTimeToAI_4, value.f_RUN_TagUpTimeToAI_5, value.f_RUN_TagUpTimeToAI_6});
}
bool KXHardKXT::IsTagUpToTimeCondition(float defenseTime, float runnerTime) const {
    const KXTeam* team = Single::Engine()->GetTeamToAttack();
    if (!team) return false;
    return m_bAiDoTagUp ||
           (defenseTime > runnerTime && KXUtil::RandomTrue(Abs(GetTagUpGapTimeToAILevel(team->GetAILevel()))));
}

// ---- bunts

bool KXHardKXT::IsHitterStatToFakeBunt() {
    const KXActor* hitter = Single::Engine()->GetActorToNowHitter(false);
    return hitter &&
           KXUtil::RandomTrue(
               InRange(Single::HardValue()->l_BT_FakeBuntAI, hitter->m_pInfo->ViewRunSpeed()).value_or(0.25f));
}
bool KXHardKXT::IsScoreCheckToFakeBunt(int attackScore, int defenseScore) {
    return attackScore - defenseScore < Single::HardValue()->i_BT_FackeBuntScoreGap;
}
bool KXHardKXT::IsFakeBuntToRunner() { return IsStealAIRunnerState(); }
float KXHardKXT::GetBuntPercentToRunnerState() {
    return IsBases({eSafeBase::Base_1})     ? Single::HardValue()->f_BT_RunnerState1
           : IsBases({eSafeBase::Base_1_2}) ? Single::HardValue()->f_BT_RunnerState1_2
                                            : 0;
}
float KXHardKXT::GetBuntPercentToScore(int attackScore, int defenseScore) {
    const int lead = attackScore - defenseScore;
    if (lead <= -2) return Single::HardValue()->f_BT_ScoreLose;
    return ByLevel(lead + 1, {Single::HardValue()->f_BT_ScoreSame, Single::HardValue()->f_BT_Score1,
                              Single::HardValue()->f_BT_Score2});
}
float KXHardKXT::GetBuntPercentToStat(float hitterStat, float pitcherStat) {
    return InRange(Single::HardValue()->l_BT_Stat, hitterStat - pitcherStat).value_or(0);
}
bool KXHardKXT::IsBuntToNowHitter() {
    const KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter(false);
    return hitter && hitter->IsStateToBunt();
}
eDirection KXHardKXT::GetDirectionToHitterHand() {
    const KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter(false);
    return hitter ? hitter->GetDirectionToHand() : eDirection::None;
}

// ---- does he swing? Each factor adds its part of the chance so far.

float KXHardKXT::GetSwingRatioToArrivePos(int aiLevel, Vec3 arrivePos, int strikeAreaAI) {
    return ItemOf(ItemOf(Single::HardValue()->l_SwingArrivePos_AI, aiLevel),
                  GetAreaIndexToPos(arrivePos, strikeAreaAI));
}
float KXHardKXT::GetSwingRatioS_B(int aiLevel) { return ItemOf(Single::HardValue()->l_SwingS_B_AI, aiLevel); }
float KXHardKXT::GetSwingRatioB_S(int aiLevel) { return ItemOf(Single::HardValue()->l_SwingB_S_AI, aiLevel); }
float KXHardKXT::GetSwingBallType(float arriveRatio, ePitchType type, int aiLevel, bool misses) {
    const std::vector<float> list = ItemOf(Single::HardValue()->l_SwingBallType, aiLevel);  // to swing, then to miss
    const int offset = misses ? static_cast<int>(list.size()) / 2 : 0;
    return arriveRatio + arriveRatio * ItemOf(list, static_cast<int>(type) - 1 + offset);
}
float KXHardKXT::GetSwingRevisionValue(Vec3 arrivePos, int aiLevel) {
    return ByStrikes(ItemOf(Single::HardValue()->l_SwingRevision, GetAreaIndexToPos(arrivePos, aiLevel)));
}
float KXHardKXT::GetSwingRatioRevision(float arriveRatio, Vec3 arrivePos, int aiLevel) {
    return Clamp01(arriveRatio + arriveRatio * GetSwingRevisionValue(arrivePos, aiLevel));
}

// ---- and when?

float KXHardKXT::GetNoHitSwingRevisionValue(Vec3 arrivePos, int aiLevel, int areaSwingRevisionAILevel) {
    const int strikes = Single::GameState()->m_iStrikeCount;
    if (strikes < 0 || strikes > 2) return 0;
    return ItemOf(ItemOf(Single::HardValue()->l_SwingRevision_Area, GetAreaIndexToPos(arrivePos, aiLevel)),
                  3 * areaSwingRevisionAILevel + strikes);
}
float KXHardKXT::GetNoHitSwingRatioRevision(float arriveRatio, Vec3 arrivePos, int aiLevel,
                                            int areaSwingRevisionAILevel, int swingBallTypeAILevel, ePitchType type) {
    const KXActor* pitcher = Single::Engine()->GetActorToPitcher();
    if (!pitcher) return arriveRatio;
    float missRatio = GetSwingBallType(arriveRatio, type, swingBallTypeAILevel, true);
    const KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter(false);
    const TeamData* team = Single::Engine()->GetTeamToAttack()->Info();
    if (hitter && hitter->m_iBeforeSamePitchTypeCount > 0 && team->AI) {
        const std::vector<float> list =
            ItemOf(Single::HardValue()->l_SameBallTypeMissSwingUp, team->AI->i_SameBallTypeMissSwingUp);
        missRatio +=
            missRatio * ItemOf(list, std::min(hitter->m_iBeforeSamePitchTypeCount, static_cast<int>(list.size())) - 1);
    }
    const float revision = GetNoHitSwingRevisionValue(arrivePos, aiLevel, areaSwingRevisionAILevel);
    return Clamp01((missRatio + missRatio * revision) * pitcher->m_pInfo->GetStatToControl());
}
int KXHardKXT::GetHitZoneIndex(int aiLevel, float pitchControl, Vec3 arrivePos, int strikeZoneAI,
                               int areaSwingRevisionAILevel, int swingBallTypeAILevel, ePitchType type) {
    constexpr int AreasOfLevel = 7;
    const Vec3 weight = ItemOf(Single::HardValue()->l_HittingTimming_AI,
                               GetAreaIndexToPos(arrivePos, strikeZoneAI) + AreasOfLevel * aiLevel);
    const float missRatio = GetNoHitSwingRatioRevision(weight.z * pitchControl, arrivePos, strikeZoneAI,
                                                       areaSwingRevisionAILevel, swingBallTypeAILevel, type);
    const float weights[] = {weight.x * (1 - missRatio), weight.y * (1 - missRatio), missRatio};
    return std::max(KXUtil::RandomPosition(weights), 0) + 1;
}
float KXHardKXT::GetHitTimmingGap(const Bounds& bounds, int aiLevel, float pitchControl, Vec3 arrivePos,
                                  int strikeZoneAI, int areaSwingRevisionAILevel, int swingBallTypeAILevel,
                                  ePitchType type) {
    const float half = bounds.extents.z, inner = half * Single::HardValue()->v_HT_HitsRatio.z;
    auto Either = [](float low, float high, float otherLow, float otherHigh) {
        return KXUtil::RandomTrue(0.5f) ? KXUtil::RandomRange(low, high) : KXUtil::RandomRange(otherLow, otherHigh);
    };
    const int zone = pitchControl == 0 ? 1
                                       : GetHitZoneIndex(aiLevel, pitchControl, arrivePos, strikeZoneAI,
                                                         areaSwingRevisionAILevel, swingBallTypeAILevel, type);
    switch (zone) {
    case 1: return KXUtil::RandomRange(-inner, inner);
    case 2: return Either(-half, -inner, inner, 2 * inner);
    default: return Either(-2.2f * half, -half, half, 2 * half);
    }
}
int KXHardKXT::GetHitBalancePoint() {
    static constexpr float Weights[] = {0.5f, 0.3f, 0.2f};
    return KXUtil::RandomW(std::vector{5, 3, 2}, Weights);
}
float KXHardKXT::GetMaxBalanceToHitPower(float, float) { return Single::HardValue()->f_HT_MaxPower; }

// Mostly he gets a little of what he wants, and now and then all of it.
Vec3 KXHardKXT::GetBatDirection(Vec3 ballDirection) {
    constexpr float AllOfIt = 0.05f;
    const Vec2 way = KXUIStrikeZone::WayOf(Single::StrikeZone()->m_eBatDirection);
    if (way == Vec2{}) return ballDirection;
    // An out that is placed beside a fielder comes with a length of 1, and the angles count from a depth of 45.
    constexpr float Depth = 45;
    if (ballDirection.z > 0) ballDirection = ballDirection * (Depth / ballDirection.z);
    const bool getsAll = KXUtil::RandomTrue(AllOfIt);
    const auto Turn = [=](float& angle, float sign, int minAngle, int maxAngle) {
        if (sign == 0) return;
        if (getsAll) angle = sign * static_cast<float>(KXUtil::RandomRange(minAngle, maxAngle));
        else angle += sign * KXUtil::RandomRange(1.0f, 7.0f);
    };
    Turn(ballDirection.x, way.x, 1, 44);
    Turn(ballDirection.y, way.y, 5, 70);
    return ballDirection;
}

// ---- not called by the game itself

int KXHardKXT::GetPitchAreaID(int aiLevel) { return IsTutorialMode() ? GetPitchAreaIDToTutorial(aiLevel) : 0; }
int KXHardKXT::GetPitchAreaIDToTutorial(int) {
    return KXUtil::RandomPosition(Single::HardValue()->l_PitchPosChallengeHitAI_1) + 1;
}
int KXHardKXT::GetPitchAreaIDToChallengeHit(int aiLevel) {
    const HardValueTable& value = *Single::HardValue();
    const std::vector<float>* lists[] = {&value.l_PitchPosChallengeHitAI_1, &value.l_PitchPosChallengeHitAI_2,
                                         &value.l_PitchPosChallengeHitAI_3, &value.l_PitchPosChallengeHitAI_4,
                                         &value.l_PitchPosChallengeHitAI_5, &value.l_PitchPosChallengeHitAI_6};
    return KXUtil::RandomPosition(*lists[aiLevel >= 1 && aiLevel <= 6 ? aiLevel - 1 : 0]) + 1;
}
// A side of the ring between an area and the next smaller one.
Vec4 KXHardKXT::GetPitchSector(int areaID, int sectorID) {
    const Vec4 outer = GetStrikeAreaToSize(areaID);
    if (areaID == 1) return outer;
    const Vec4 inner = GetStrikeAreaToSize(areaID - 1);
    switch (sectorID == -1 ? KXUtil::RandomRange(0, 3) : sectorID) {
    case 0: return {outer.x, inner.w, outer.z, outer.w};
    case 1: return {inner.z, inner.y, outer.z, inner.w};
    case 2: return {outer.x, outer.y, outer.z, inner.y};
    case 3: return {outer.x, inner.y, inner.x, inner.w};
    default: return outer;
    }
}
Vec4 KXHardKXT::GetHomerunToPitch(ePitchType) {
    const int level = Single::GameInfo()->m_iDiffLevelToChallengeMode;
    return Single::StrikeZone()->GetSizeToZone(
        level >= 1 && level <= 5 ? 0.3f + 0.1f * static_cast<float>(level) : 0.9f, 0);
}
bool KXHardKXT::IsBaseCheckToRunnerState() {
    return !IsBases({eSafeBase::Base_3, eSafeBase::Base_2_3, eSafeBase::Base_All});
}
float KXHardKXT::GetPitchTimeToSteal() { return Single::HardValue()->f_RUN_StealToPitchTime; }
float KXHardKXT::GetStealGapTimeToAILevel(int aiLevel) {
    const HardValueTable& value = *Single::HardValue();
    return ByLevel(aiLevel, {value.f_RUN_StealTimeToAI_1, value.f_RUN_StealTimeToAI_2, value.f_RUN_StealTimeToAI_3,
                             value.f_RUN_StealTimeToAI_4, value.f_RUN_StealTimeToAI_5, value.f_RUN_StealTimeToAI_6});
}
bool KXHardKXT::IsStealToTimeCondition(float defenseTime, float runnerTime) {
    const KXTeam* team = Single::Engine()->GetTeamToAttack();
    return team && defenseTime > runnerTime && KXUtil::RandomTrue(GetStealGapTimeToAILevel(team->GetAILevel()));
}
float KXHardKXT::GetScoreRatioToSteal(int attackScore, int defenseScore) {
    const HardValueTable& value = *Single::HardValue();
    const int lead = std::min(attackScore - defenseScore, 5);
    if (lead < 0) return value.f_RUN_StealScoreToLose;
    return ByLevel(lead + 1, {value.f_RUN_StealScoreTo0, value.f_RUN_StealScoreTo1, value.f_RUN_StealScoreTo2,
                              value.f_RUN_StealScoreTo3, value.f_RUN_StealScoreTo4, value.f_RUN_StealScoreTo5});
}
int KXHardKXT::IsBuntPercentToRunnerState() {
    return IsBases({eSafeBase::None}) ? 0 : IsBases({eSafeBase::Base_1, eSafeBase::Base_1_2}) ? 1 : -1;
}
int KXHardKXT::GetAILearningHitZoneIndex(float aiLearningHitSwing) {
    return KXUtil::RandomTrue(aiLearningHitSwing) ? 1 : 3;
}
