// Which fielder is nearest, how far he reaches, when he fails, and what a stat is worth in this match.
#include "Script/Data/Model/HardValueTable.h"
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
    KXActionDefender* pBest = nullptr;
    decltype(costOf(pBest)) best{};
    KXUtil::ForEachToDefender([&](KXActionDefender* pDefender) {
        const auto cost = costOf(pDefender);
        if (pBest && cost >= best) return;
        pBest = pDefender;
        best = cost;
    });
    return pBest;
}
}  // namespace

KXActionDefender* KXHardKXT::GetNearDefenderToPos(Vec3 vPos) {
    return BestDefender([=](const KXActionDefender* p) { return Distance(p->Actor->GetPosition(true), vPos); });
}
KXActionDefender* KXHardKXT::GetFastDefenderToPos(Vec3 vPos) {
    return BestDefender([=](const KXActionDefender* p) { return p->GetTicToMove(vPos); });
}

// ---- reach

bool KXHardKXT::IsCatchBallOfInDist(Vec3 vActorPos, const BasicBallInfo& cBallInfo) {
    constexpr float Near = 1.4f;
    const Vec3 vBall = cBallInfo.Position(), vBefore = cBallInfo.BeforePosition();
    const Vec3 vReach{vActorPos.x, std::min(vBall.y, Single::HardValue()->f_ActorHeight), vActorPos.z};
    if (Distance(vReach, vBall) <= Near) return true;
    // It may have passed him between two ticks.
    const Vec3 vWay = vBall - vBefore;
    const float fLength = Dot(vWay, vWay);
    if (fLength == 0) return false;
    const float fPart = Clamp01(Dot(vReach - vBefore, vWay) / fLength);
    return Distance(vReach, vBefore + vWay * fPart) <= Single::HardValue()->f_ActorHeight * 0.5f;
}

// ---- places

const DefensePosData* KXHardKXT::GetPositionToDefender(bool, eSimulCtrlShift eShift) {
    const int iRunners = Single::GameStep()->IsCurrentStep(eGameStep::HitsPlay)
                             ? Single::GameState()->m_iShiftIndex
                             : Single::GameState()->GeMainSafeToRunnerCount();
    return TableOf<DefensePosTable>().GetDefensePosData(GetDirectionToHitterHand(), IsBuntToNowHitter(), iRunners,
                                                        eShift);
}
Vec3 KXHardKXT::GetPositionToDefender(eDefensePosition eDefPos, bool bIsBasic, eSimulCtrlShift eShift) {
    const DefensePosData* pPlaces = GetPositionToDefender(bIsBasic, eShift);
    return pPlaces ? pPlaces->GetPositionToDefensePos(eDefPos) : Vec3{};
}
Vec3 KXHardKXT::GetPositionToCurDefender(eDefensePosition eDefPos) {
    const KXActor* pActor = Single::Engine()->GetActorToDefender(eDefPos);
    return pActor ? pActor->GetPosition(true) : Vec3{};
}
Vec3 KXHardKXT::GetBaseBackUpPos(eOrders eOrder, eBASE eBase) {
    using enum eBASE;
    constexpr float Behind = 5;  // metres beyond the base, on the line from another one
    const bool bFirst = eOrder == eOrders::First;
    if ((!bFirst && eOrder != eOrders::Second) || eBase < BASE_HOME || eBase > BASE_3) return {};
    const eBASE eLine = eBase == BASE_HOME ? (bFirst ? BASE_3 : BASE_1)
                        : eBase == BASE_2  ? (bFirst ? BASE_1 : BASE_3)
                                           : (bFirst ? BASE_2 : BASE_HOME);
    const Vec3 vBase = GetPosToBase(eBase);
    return vBase + KXMath::GetDirection(GetPosToBase(eLine), vBase) * Behind;
}

// ---- errors

namespace {
// The first row whose bound the health is above.
float Tired(float fHealth, std::initializer_list<std::pair<float, float>> rows, float fWorst) {
    for (auto [fAbove, fChance] : rows)
        if (fHealth > fAbove) return fChance;
    return fWorst;
}
}  // namespace
bool KXHardKXT::IsDefenseError(float fError, float, float fHealth, KXPlayerInfo* cInfo, int tic_move,
                               int tic_ball_catch) {
    if (KXUtil::RandomTrue(Tired(
            fHealth, {{49.0f, 0.0f}, {39.0f, 0.1f}, {29.0f, 0.2f}, {19.0f, 0.3f}, {9.0f, 0.4f}, {0.0f, 0.5f}}, 1))) {
        Single::GameState()->AddCatchError();
        return true;
    }
    const float fRatio = cInfo->GetErrorApplyRatioByEloPoint(static_cast<float>(Single::GameInfo()->MaximumEloPoint));
    float fSuccess = 1 - (1 - fError) * fRatio;
    const int Waits = KXTimerKXT::GetRevisionAbility(31);  // ticks under a fly that make an infielder sure of it
    KXBall* pBall = Single::Engine()->GetCurrentBall();
    if (IsInFieldDefender(cInfo->eDefensePos) && tic_ball_catch - tic_move >= Waits && pBall) {
        if (pBall->HitFlyInfo().GetFlyHistory(tic_ball_catch).m_iBoundCnt == 0) fSuccess = 1;
    }
    return !KXUtil::RandomTrue(fSuccess);
}
float KXHardKXT::GetPlusThrowError(float fHealth, bool bPitcher) {
    return Tired(fHealth, {{50.0f, 0.0f}, {40.0f, 0.06f}, {30.0f, 0.12f}, {20.0f, 0.18f}, {10.0f, 0.24f}}, 0.3f) *
           (bPitcher ? 0.3f : 1);
}

// ---- stats against the spread of the match

Vec4 KXHardKXT::GetMinMaxGap(float fMax, float fMin, const std::vector<Vec3>& lMM, const std::vector<Vec2>& lGap) {
    if (lMM.size() < 2 || lGap.size() < 2) return {};
    float fAtMin = 0;
    for (size_t i = 0; i + 1 < lMM.size() && fAtMin == 0; ++i) {
        const Vec3 a = lMM[i], b = lMM[i + 1];
        if (b.x > fMin) fAtMin = b.y + (b.z - b.y) / (b.x - a.x) * (fMin - a.x);
    }
    const float fSpread = fMax - fMin;
    float fSpan = lGap.back().y;  // of a wider spread than the list knows
    for (size_t i = 0; i + 1 < lGap.size(); ++i) {
        const Vec2 g = lGap[i], h = lGap[i + 1];
        if (fSpread >= h.x) continue;
        fSpan = g.y + (h.y - g.y) * ((fSpread - g.x) / (h.x - g.x));
        break;
    }
    Vec4 vGap{fAtMin, fMax, fSpan, fMin};
    const float fDifference = vGap.x - vGap.y;
    if (fDifference > vGap.z) {
        vGap.z = fDifference;
    } else if (fDifference < vGap.z && vGap.x + vGap.z > lMM.back().z) {
        vGap.x = lMM.back().z - vGap.z;
    }
    return vGap;
}
#define GAP(operation, values, gaps)                                                                                   \
    Vec4 KXHardKXT::operation(float fMax, float fMin) {                                                                \
        return GetMinMaxGap(fMax, fMin, Single::HardValue()->values, Single::HardValue()->gaps);                       \
    }
#define GAP_BY_GROUP(operation, outValues, outGaps, values, gaps)                                                      \
    Vec4 KXHardKXT::operation(float fMax, float fMin, bool isOutfielder) {                                             \
        return isOutfielder ? GetMinMaxGap(fMax, fMin, Single::HardValue()->outValues, Single::HardValue()->outGaps)   \
                            : GetMinMaxGap(fMax, fMin, Single::HardValue()->values, Single::HardValue()->gaps);        \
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
Vec4 KXHardKXT::GetErrorMinMaxGap(float fMax, float fMin, bool isOutfielder) {
    return GetMinMaxGap(fMax, fMin, GetDefErrorMinMaxList(isOutfielder), GetDefErrorGapList(isOutfielder));
}
Vec4 KXHardKXT::GetThrowErrorMinMaxGap(float fMax, float fMin, bool isOutfielder) {
    return GetMinMaxGap(fMax, fMin, GetDefThrowErrorMinMaxList(isOutfielder), GetDefThrowErrorGapList(isOutfielder));
}

// ---- not called by the game itself

eDefensePosition KXHardKXT::DebugBreakPointToDefPos(eDefensePosition ePosition) {
    return ePosition >= eDefensePosition::PITCHER && ePosition <= eDefensePosition::DESIGNATED_HITTER
               ? ePosition
               : eDefensePosition::NONE;
}
float KXHardKXT::GetErrorValue(float error_origin, eCatchBallHeight height, float speed_ball) {
    const HardValueTable& value = *Single::HardValue();
    float fIncrease = -1;
    for (Vec2 level :
         {value.v_Error_HitBall_Speed_Lv1, value.v_Error_HitBall_Speed_Lv2, value.v_Error_HitBall_Speed_Lv3})
        if (speed_ball > level.x) fIncrease = level.y;
    if (fIncrease < 0) return 0;
    float fError = (fIncrease + 1) * error_origin;
    if (!Single::GameState()->IsFlyCatchMan()) fError *= value.f_Error_AfterBounce + 1;
    if (height == eCatchBallHeight::Middle) fError *= value.f_Error_Mid_Catch + 1;
    if (height == eCatchBallHeight::Low) fError *= value.f_Error_Low_Catch + 1;
    return fError;
}
float KXHardKXT::GetErrorBalancePointOfState(float fDefendStat) {
    return Clamp((fDefendStat - 400) / -400 * 6 + 2, 2.0f, 8.0f);
}

// Shifts by how batter and pitcher compare

int KXHardKXT::GetStatToRealContact(const KXActor* pHitter) {
    return ToInt(pHitter->m_pInfo->GetStatToHitContact() *
                 static_cast<float>(Single::HardValue()->i_MaxPlayerStat_Real));
}
int KXHardKXT::GetPitcherToStat() {
    const KXActor* pPitcher = Single::Engine()->GetActorToPitcher();
    return pPitcher ? ToInt(pPitcher->m_pInfo->GetStatToPitch() *
                            static_cast<float>(Single::HardValue()->i_MaxPlayerStat_Real))
                    : 0;
}
int KXHardKXT::GetPitcherToStatMaxMin(bool bMaxMin) {
    const KXActor* pPitcher = Single::Engine()->GetActorToPitcher();
    if (!pPitcher) return 0;
    const KXPlayerInfo& info = *pPitcher->m_pInfo;
    return ToInt(info.GetStatToPitch(bMaxMin ? info.GetPitchTypeToHighStat() : info.GetPitchTypeToLowStat()) *
                 static_cast<float>(Single::HardValue()->i_MaxPlayerStat_Real));
}
namespace {
enum class Compare { Batter, Even, Pitcher };
Compare BetterOf(const KXActor* pHitter) {
    const int iMore = KXHardKXT::GetStatToRealContact(pHitter) - KXHardKXT::GetPitcherToStat();
    return iMore > 9 ? Compare::Batter : iMore >= 0 ? Compare::Even : Compare::Pitcher;
}
}  // namespace
bool KXHardKXT::GetHitterToBetterStat(const KXActor* pHitter) { return BetterOf(pHitter) == Compare::Batter; }
bool KXHardKXT::GetPitcherToBetterStat(const KXActor* pHitter) { return BetterOf(pHitter) == Compare::Even; }
bool KXHardKXT::GetSimilarToStat(const KXActor* pHitter) { return BetterOf(pHitter) == Compare::Pitcher; }
eSimulCtrlShift KXHardKXT::GetAiToShiftNoRunner(const KXActor* pHitter) {
    using enum eSimulCtrlShift;
    const Compare eBetter = BetterOf(pHitter);
    if (eBetter != Compare::Even) return eBetter == Compare::Batter ? Back : Front;
    return pHitter->m_pInfo->eBattingDir == eDirection::Right ? Left : Right;
}
eSimulCtrlShift KXHardKXT::GetAiToShiftBase1_12_13_All(const KXActor* pHitter, int iOutCount) {
    using enum eSimulCtrlShift;
    const Compare eBetter = BetterOf(pHitter);
    if (eBetter == Compare::Batter) return Back;
    return (eBetter == Compare::Even ? iOutCount == 1 : iOutCount < 2) ? DoublePlay : Base;
}
eSimulCtrlShift KXHardKXT::GetAiToShiftBase2(const KXActor* pHitter, int iOutCount) {
    using enum eSimulCtrlShift;
    const Compare eBetter = BetterOf(pHitter);
    return eBetter == Compare::Batter ? Back : eBetter == Compare::Even || iOutCount == 2 ? Base : Front;
}
eSimulCtrlShift KXHardKXT::GetAiToShiftBase3_23(const KXActor* pHitter, int iOutCount) {
    using enum eSimulCtrlShift;
    const Compare eBetter = BetterOf(pHitter);
    if (eBetter == Compare::Batter) return Back;
    return (eBetter == Compare::Even ? iOutCount == 1 : iOutCount < 2) ? Front : Base;
}
