// Which fielder is nearest, how far he reaches, when he fails, and what a stat is worth in this match.
#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Data/Tables/DefensePosTable.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Framework/KXMath.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/RunnerRecords.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/KXUtil_Field.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"

namespace {
template<class Cost> KXActionDefender* BestDefender(Cost costOf) {  // the first of equals, in order of positions
    KXActionDefender* bestDefender = nullptr;
    decltype(costOf(bestDefender)) best{};
    KXUtil::ForEachToDefender([&](KXActionDefender* defender) {
        const auto cost = costOf(defender);
        if (bestDefender && cost >= best) return;
        bestDefender = defender;
        best = cost;
    });
    return bestDefender;
}
}  // namespace

KXActionDefender* KXHardKXT::GetNearDefenderToPos(Vec3 pos) {
    return BestDefender([=](const KXActionDefender* p) { return Distance(p->Actor->GetPosition(true), pos); });
}
KXActionDefender* KXHardKXT::GetFastDefenderToPos(Vec3 pos) {
    return BestDefender([=](const KXActionDefender* p) { return p->GetTicToMove(pos); });
}

// ---- reach

bool KXHardKXT::IsCatchBallOfInDist(Vec3 actorPos, const BasicBallInfo& ballInfo) {
    constexpr float Near = 1.4f;
    const Vec3 ballPos = ballInfo.Position(), beforePos = ballInfo.BeforePosition();
    const Vec3 reachPos{actorPos.x, std::min(ballPos.y, Single::HardValue()->f_ActorHeight), actorPos.z};
    if (Distance(reachPos, ballPos) <= Near) return true;
    // It may have passed him between two ticks.
    const Vec3 way = ballPos - beforePos;
    const float squaredLength = Dot(way, way);
    if (squaredLength == 0) return false;
    const float part = Clamp01(Dot(reachPos - beforePos, way) / squaredLength);
    return Distance(reachPos, beforePos + way * part) <= Single::HardValue()->f_ActorHeight * 0.5f;
}

// ---- places

const DefensePosData* KXHardKXT::GetPositionToDefender(bool, eSimulCtrlShift shift) {
    const int shiftIndex = Single::GameStep()->IsCurrentStep(eGameStep::HitsPlay)
                               ? Single::GameState()->m_iShiftIndex
                               : Single::GameState()->GeMainSafeToRunnerCount();
    return TableOf<DefensePosTable>().GetDefensePosData(GetDirectionToHitterHand(), IsBuntToNowHitter(), shiftIndex,
                                                        shift);
}
Vec3 KXHardKXT::GetPositionToDefender(eDefensePosition defenderPosition, bool isBasic, eSimulCtrlShift shift) {
    const DefensePosData* places = GetPositionToDefender(isBasic, shift);
    return places ? places->GetPositionToDefensePos(defenderPosition) : Vec3{};
}
Vec3 KXHardKXT::GetPositionToCurDefender(eDefensePosition defenderPosition) {
    const KXActor* actor = Single::Engine()->GetActorToDefender(defenderPosition);
    return actor ? actor->GetPosition(true) : Vec3{};
}
Vec3 KXHardKXT::GetBaseBackUpPos(eOrders order, eBASE base) {
    using enum eBASE;
    constexpr float Behind = 5;  // metres beyond the base, on the line from another one
    const bool isFirst = order == eOrders::First;
    if ((!isFirst && order != eOrders::Second) || base < BASE_HOME || base > BASE_3) return {};
    const eBASE fromBase = base == BASE_HOME ? (isFirst ? BASE_3 : BASE_1)
                           : base == BASE_2  ? (isFirst ? BASE_1 : BASE_3)
                                             : (isFirst ? BASE_2 : BASE_HOME);
    const Vec3 basePos = GetPosToBase(base);
    return basePos + KXMath::GetDirection(GetPosToBase(fromBase), basePos) * Behind;
}

// ---- errors

namespace {
// The first row whose bound the health is above.
float Tired(float health, std::initializer_list<std::pair<float, float>> rows, float worst) {
    for (auto [above, chance] : rows)
        if (health > above) return chance;
    return worst;
}
}  // namespace
bool KXHardKXT::IsDefenseError(float cleanChance, float, float health, KXPlayerInfo* info, int moveTics,
                               int catchTics) {
    if (KXUtil::RandomTrue(Tired(
            health, {{49.0f, 0.0f}, {39.0f, 0.1f}, {29.0f, 0.2f}, {19.0f, 0.3f}, {9.0f, 0.4f}, {0.0f, 0.5f}}, 1))) {
        Single::GameState()->AddCatchError();
        return true;
    }
    const float ratio = info->GetErrorApplyRatioByEloPoint(static_cast<float>(Single::GameInfo()->MaximumEloPoint));
    float success = 1 - (1 - cleanChance) * ratio;
    const int Waits = KXTimerKXT::GetRevisionAbility(31);  // ticks under a fly that make an infielder sure of it
    KXBall* ball = Single::Engine()->GetCurrentBall();
    if (IsInFieldDefender(info->eDefensePos) && catchTics - moveTics >= Waits && ball) {
        if (ball->HitFlyInfo().GetFlyHistory(catchTics).m_iBoundCnt == 0) success = 1;
    }
    return !KXUtil::RandomTrue(success);
}
float KXHardKXT::GetPlusThrowError(float health, bool isPitcher) {
    return Tired(health, {{50.0f, 0.0f}, {40.0f, 0.06f}, {30.0f, 0.12f}, {20.0f, 0.18f}, {10.0f, 0.24f}}, 0.3f) *
           (isPitcher ? 0.3f : 1);
}

// ---- stats against the spread of the match

Vec4 KXHardKXT::GetMinMaxGap(float max, float min, const std::vector<Vec3>& minMaxRows,
                             const std::vector<Vec2>& gapRows) {
    if (minMaxRows.size() < 2 || gapRows.size() < 2) return {};
    float atMin = 0;
    for (size_t i = 0; i + 1 < minMaxRows.size() && atMin == 0; ++i) {
        const Vec3 a = minMaxRows[i], b = minMaxRows[i + 1];
        if (b.x > min) atMin = b.y + (b.z - b.y) / (b.x - a.x) * (min - a.x);
    }
    const float spread = max - min;
    float span = gapRows.back().y;  // of a wider spread than the list knows
    for (size_t i = 0; i + 1 < gapRows.size(); ++i) {
        const Vec2 g = gapRows[i], h = gapRows[i + 1];
        if (spread >= h.x) continue;
        span = g.y + (h.y - g.y) * ((spread - g.x) / (h.x - g.x));
        break;
    }
    Vec4 gap{atMin, max, span, min};
    const float difference = gap.x - gap.y;  // a value minus a stat
    if (difference > gap.z) {
        gap.z = difference;
    } else if (difference < gap.z && gap.x + gap.z > minMaxRows.back().z) {
        gap.x = minMaxRows.back().z - gap.z;
    }
    return gap;
}
#define GAP(operation, values, gaps)                                                                                   \
    Vec4 KXHardKXT::operation(float max, float min) {                                                                  \
        return GetMinMaxGap(max, min, Single::HardValue()->values, Single::HardValue()->gaps);                         \
    }
#define GAP_BY_GROUP(operation, outValues, outGaps, values, gaps)                                                      \
    Vec4 KXHardKXT::operation(float max, float min, bool isOutfielder) {                                               \
        return isOutfielder ? GetMinMaxGap(max, min, Single::HardValue()->outValues, Single::HardValue()->outGaps)     \
                            : GetMinMaxGap(max, min, Single::HardValue()->values, Single::HardValue()->gaps);          \
    }
GAP_BY_GROUP(GetRunMinMaxGap, l_RUN_OUT_MinMaxList, l_RUN_OUT_GapList, l_RUN_MinMaxList, l_RUN_GapList)
GAP_BY_GROUP(GetDEFRunMinMaxGap, l_DEF_OUT_RunMinMaxList, l_DEF_OUT_RunGapList, l_DEF_RunMinMaxList, l_DEF_RunGapList)
GAP_BY_GROUP(GetThrowMinMaxGap, l_DEF_OUT_ThrowMinMaxList, l_DEF_OUT_ThrowGapList, l_DEF_ThrowMinMaxList,
             l_DEF_ThrowGapList)
GAP(GetErrorMinMaxGap, l_DEF_Error_MinMaxList, l_DEF_Error_GapList)
GAP(GetDelayCatchMinMaxGap, l_DEF_DelayCatch_MinMaxList, l_DEF_DelayCatch_GapList)
GAP(GetInfieldCatchinMaxGap, l_DEF_InfielderCatch_AniSpeed_MinMaxList, l_DEF_InfielderCatch_AniSpeed_GapList)
GAP(GetOutfieldCatchinMaxGap, l_DEF_OutfielderCatch_AniSpeed_MinMaxList, l_DEF_OutfielderCatch_AniSpeed_GapList)
GAP(GetInfieldThrowinMaxGap, l_DEF_InfielderThrow_AniSpeed_MinMaxList, l_DEF_InfielderThrow_AniSpeed_GapList)
GAP(GetOutfieldThrowinMaxGap, l_DEF_OutfielderThrow_AniSpeed_MinMaxList, l_DEF_OutfielderThrow_AniSpeed_GapList)
#undef GAP
#undef GAP_BY_GROUP

namespace {
template<class T, class Table> const T& ListOf(bool isOutfielder, T Table::*out, T Table::*in) {
    return Single::HardValue()->*(isOutfielder ? out : in);
}
}  // namespace

const std::vector<Vec3>& KXHardKXT::GetDefErrorMinMaxList(bool isOutfielder) {
    return ListOf(isOutfielder, &HardValueTable::l_Outfield_Def_Error_MinMaxList,
                  &HardValueTable::l_Infield_Def_Error_MinMaxList);
}
const std::vector<Vec2>& KXHardKXT::GetDefErrorGapList(bool isOutfielder) {
    return ListOf(isOutfielder, &HardValueTable::l_Outfield_Def_Error_GapList,
                  &HardValueTable::l_Infield_Def_Error_GapList);
}
const std::vector<Vec3>& KXHardKXT::GetDefThrowErrorMinMaxList(bool isOutfielder) {
    return ListOf(isOutfielder, &HardValueTable::l_Outfield_Def_ThrowError_MinMaxList,
                  &HardValueTable::l_Infield_Def_ThrowError_MinMaxList);
}
const std::vector<Vec2>& KXHardKXT::GetDefThrowErrorGapList(bool isOutfielder) {
    return ListOf(isOutfielder, &HardValueTable::l_Outfield_Def_ThrowError_GapList,
                  &HardValueTable::l_Infield_Def_ThrowError_GapList);
}
Vec4 KXHardKXT::GetErrorMinMaxGap(float max, float min, bool isOutfielder) {
    return GetMinMaxGap(max, min, GetDefErrorMinMaxList(isOutfielder), GetDefErrorGapList(isOutfielder));
}
Vec4 KXHardKXT::GetThrowErrorMinMaxGap(float max, float min, bool isOutfielder) {
    return GetMinMaxGap(max, min, GetDefThrowErrorMinMaxList(isOutfielder), GetDefThrowErrorGapList(isOutfielder));
}

// ---- not called by the game itself

eDefensePosition KXHardKXT::DebugBreakPointToDefPos(eDefensePosition position) {
    return position >= eDefensePosition::PITCHER && position <= eDefensePosition::DESIGNATED_HITTER
               ? position
               : eDefensePosition::NONE;
}
float KXHardKXT::GetErrorValue(float usualError, eCatchBallHeight height, float ballSpeed) {
    const HardValueTable& value = *Single::HardValue();
    float increase = -1;
    for (Vec2 level :
         {value.v_Error_HitBall_Speed_Lv1, value.v_Error_HitBall_Speed_Lv2, value.v_Error_HitBall_Speed_Lv3})
        if (ballSpeed > level.x) increase = level.y;
    if (increase < 0) return 0;
    float error = (increase + 1) * usualError;
    if (!Single::GameState()->IsFlyCatchMan()) error *= value.f_Error_AfterBounce + 1;
    if (height == eCatchBallHeight::Middle) error *= value.f_Error_Mid_Catch + 1;
    if (height == eCatchBallHeight::Low) error *= value.f_Error_Low_Catch + 1;
    return error;
}
float KXHardKXT::GetErrorBalancePointOfState(float defendStat) {
    return Clamp((defendStat - 400) / -400 * 6 + 2, 2.0f, 8.0f);
}

// Shifts by how batter and pitcher compare

int KXHardKXT::GetStatToRealContact(const KXActor* hitter) {
    return ToInt(hitter->m_pInfo->GetStatToHitContact() *
                 static_cast<float>(Single::HardValue()->i_MaxPlayerStat_Real));
}
int KXHardKXT::GetPitcherToStat() {
    const KXActor* pitcher = Single::Engine()->GetActorToPitcher();
    return pitcher ? ToInt(pitcher->m_pInfo->GetStatToPitch() *
                           static_cast<float>(Single::HardValue()->i_MaxPlayerStat_Real))
                   : 0;
}
int KXHardKXT::GetPitcherToStatMaxMin(bool isBest) {
    const KXActor* pitcher = Single::Engine()->GetActorToPitcher();
    if (!pitcher) return 0;
    const KXPlayerInfo& info = *pitcher->m_pInfo;
    return ToInt(info.GetStatToPitch(isBest ? info.GetPitchTypeToHighStat() : info.GetPitchTypeToLowStat()) *
                 static_cast<float>(Single::HardValue()->i_MaxPlayerStat_Real));
}
namespace {
enum class Compare { Batter, Even, Pitcher };
Compare BetterOf(const KXActor* hitter) {
    const int more = KXHardKXT::GetStatToRealContact(hitter) - KXHardKXT::GetPitcherToStat();
    return more > 9 ? Compare::Batter : more >= 0 ? Compare::Even : Compare::Pitcher;
}
}  // namespace
bool KXHardKXT::GetHitterToBetterStat(const KXActor* hitter) { return BetterOf(hitter) == Compare::Batter; }
bool KXHardKXT::GetPitcherToBetterStat(const KXActor* hitter) { return BetterOf(hitter) == Compare::Even; }
bool KXHardKXT::GetSimilarToStat(const KXActor* hitter) { return BetterOf(hitter) == Compare::Pitcher; }
eSimulCtrlShift KXHardKXT::GetAiToShiftNoRunner(const KXActor* hitter) {
    using enum eSimulCtrlShift;
    const Compare better = BetterOf(hitter);
    if (better != Compare::Even) return better == Compare::Batter ? Back : Front;
    return hitter->m_pInfo->eBattingDir == eDirection::Right ? Left : Right;
}
eSimulCtrlShift KXHardKXT::GetAiToShiftBase1_12_13_All(const KXActor* hitter, int outCount) {
    using enum eSimulCtrlShift;
    const Compare better = BetterOf(hitter);
    if (better == Compare::Batter) return Back;
    return (better == Compare::Even ? outCount == 1 : outCount < 2) ? DoublePlay : Base;
}
eSimulCtrlShift KXHardKXT::GetAiToShiftBase2(const KXActor* hitter, int outCount) {
    using enum eSimulCtrlShift;
    const Compare better = BetterOf(hitter);
    return better == Compare::Batter ? Back : better == Compare::Even || outCount == 2 ? Base : Front;
}
eSimulCtrlShift KXHardKXT::GetAiToShiftBase3_23(const KXActor* hitter, int outCount) {
    using enum eSimulCtrlShift;
    const Compare better = BetterOf(hitter);
    if (better == Compare::Batter) return Back;
    return (better == Compare::Even ? outCount == 1 : outCount < 2) ? Front : Base;
}
