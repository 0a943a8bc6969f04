#include "Script/Match/Engine/Rules/KXHardKXT.h"

#include "Script/Data/Model/CalcStatPlayer.h"
#include "Script/Data/Model/HardValueTable.h"
#include "Script/Data/Tables/EquipmentTable.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/PitchingTable.h"
#include "Script/Framework/KXMath.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameData.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Match/Tutorial/KXInGameTutorialKXT.h"

const KXHardKXT* Single::Hard() { return KXHardKXT::Instance(); }

void KXHardKXT::OnInitialize() {
    InitGameOptionToLow();
    SetDontDestroy();
}

// ---- modes

bool KXHardKXT::IsPvPMode() {
    using enum PacketData::eGameMode;
    switch (Single::GameInfo()->m_eGameMode) {
    case PvP:
    case ClubLeague:
    case Friendly:
    case ClubFriendly:
    case FullCount:
    case VexorLeague:
    case FriendlyWithMyDeck:
    case ClubFriendlyWithMyDeck: return true;
    default: return false;
    }
}
bool KXHardKXT::IsRealPvPMode() { return IsPvPMode() && Single::GameStep() && Single::GameStep()->IsRealPvPStep(); }
bool KXHardKXT::IsSinglePvPMode() { return IsPvPMode() && Single::GameStep() && Single::GameStep()->IsSinglePvPStep(); }
bool KXHardKXT::IsTutorialMode() { return IsTutorialMode(Single::GameInfo()->m_eGameMode); }
int KXHardKXT::GetInningCountToMode(eInningMode eMode) {
    if (eMode >= eInningMode::Inning_1 && eMode <= eInningMode::Inning_9) return static_cast<int>(eMode) + 1;
    return eMode == eInningMode::Simulation_9 ? 9 : eMode == eInningMode::Inning_Quick ? 1 : 0;
}
const EquipmentData* KXHardKXT::GetEquipment(int iID) { return TableOf<EquipmentTable>().GetData(iID); }

// ---- line-up

namespace {
constexpr int FirstHitter = static_cast<int>(eEnterOrder::STARTTING_HITTER_1) - 1;
bool IsSlot(eOrderHitters eOrder) { return eOrder >= eOrderHitters::Hitter_1 && eOrder <= eOrderHitters::Hitter_9; }
}  // namespace

eEnterOrder KXHardKXT::GetEnterOrderToHitterOrder(eOrderHitters eOrder) {
    return IsSlot(eOrder) ? static_cast<eEnterOrder>(static_cast<int>(eOrder) + FirstHitter) : eEnterOrder::NONE;
}
eOrderHitters KXHardKXT::GetNextHitterOrder(eOrderHitters eOrder) {
    return IsSlot(eOrder) && eOrder != eOrderHitters::Hitter_9
               ? static_cast<eOrderHitters>(static_cast<int>(eOrder) + 1)
               : eOrderHitters::Hitter_1;
}
eOrderHitters KXHardKXT::GetBeforeHitterOrder(eOrderHitters eOrder) {
    if (!IsSlot(eOrder)) return eOrderHitters::Hitter_1;
    return eOrder == eOrderHitters::Hitter_1 ? eOrderHitters::Hitter_9
                                             : static_cast<eOrderHitters>(static_cast<int>(eOrder) - 1);
}

// ---- positions, pitches, cards

eGroupPosition KXHardKXT::GetGroupPosition(eDefensePosition ePosition) {
    if (ePosition == eDefensePosition::PITCHER) return eGroupPosition::Pitcher;
    if (ePosition == eDefensePosition::CATCHER) return eGroupPosition::Catcher;
    if (IsInFieldDefender(ePosition)) return eGroupPosition::InFielder;
    return IsOutFieldDefender(ePosition) ? eGroupPosition::OutFielder : eGroupPosition::None;
}
bool KXHardKXT::IsGroupAndDefensePos(eGroupPosition eGroup, eDefensePosition ePosition) {
    if (ePosition == eDefensePosition::DESIGNATED_HITTER) return eGroup != eGroupPosition::Pitcher;
    return eGroup != eGroupPosition::None && GetGroupPosition(ePosition) == eGroup;
}
const std::vector<eDefensePosition>& KXHardKXT::GetListToInFielder() {
    using enum eDefensePosition;
    static const std::vector<eDefensePosition> list{PITCHER, CATCHER, BASE1, BASE2, BASE3, SHORTSTOP};
    return list;
}

bool KXHardKXT::IsPitchTypeBreakingBall(ePitchType eType) {
    using enum ePitchType;
    switch (eType) {
    case ChangeUp:
    case Slider:
    case Curve:
    case Fork:
    case Lisette_Slider:
    case Coby_Curve:
    case Cosmo_Curve:
    case Sable_Slider:
    case CircleChangeUp:
    case Fitz_Curve:
    case Knuckle:
    case Screw:
    case VerticalSlider:
    case SlowCurve:
    case Slurve: return true;
    default: return false;
    }
}
bool KXHardKXT::IsFastBall(ePitchType eType) {  // the two sweepers are neither
    using enum ePitchType;
    return eType != None && eType != Ruvik_Sweeper && eType != Eamon_Sweeper && eType <= SinkingFast &&
           !IsPitchTypeBreakingBall(eType);
}
bool KXHardKXT::IsSpaceialPitch(ePitchType eType) {
    using enum ePitchType;
    switch (eType) {
    case Holt_TwoSeam:
    case Lisette_Slider:
    case Coby_Curve:
    case Cosmo_Curve:
    case Sable_Slider:
    case Yolen_FourSeam:
    case Balthus_TwoSeam:
    case Ruvik_Sweeper:
    case Fitz_Curve:
    case Veda_Sinker: return true;
    default: return false;
    }
}
int KXHardKXT::BaseCradeLv(eCardGrade eGrade) { return ::BaseCradeLv(eGrade); }

// ---- sizes, delays, the strike area

float KXHardKXT::GetHeightToActor() { return Single::HardValue()->f_ActorHeight; }
float KXHardKXT::GetSwingDelay() { return Single::HardValue()->f_HT_SwingDalyTime; }
int KXHardKXT::GetAreaIndexToPos(Vec3 vPos, int iAi) {  // areas of four numbers each: offset x, y, scale x, y
    const auto& listLevel = Single::HardValue()->l_StrikeZoneArea;
    if (iAi < 0 || static_cast<size_t>(iAi) >= listLevel.size()) return -1;
    const std::vector<float>& listArea = listLevel[static_cast<size_t>(iAi)];
    int iCount = static_cast<int>(listArea.size() / 4), iIndex = 0;
    for (; iIndex < iCount - 1; ++iIndex) {
        const float* pArea = &listArea[static_cast<size_t>(iIndex) * 4];
        if (KXJudge::IsStrikeToPos(
                Single::StrikeZone()->GetSizeToZone(Vec2{pArea[2], pArea[3]}, Vec2{pArea[0], pArea[1]}), vPos))
            break;
    }
    iIndex = std::min(iIndex, iCount - 1);  // the last area holds all the rest
    KXUtil::LogWarning("스트라이크 영역 체크 : {0}", iIndex);
    return iIndex;
}

// ---- bases

eBASE KXHardKXT::GetNextBase(eBASE eBase) {
    constexpr eBASE Next[] = {eBASE::BASE_NONE, eBASE::BASE_NONE, eBASE::BASE_1,
                              eBASE::BASE_2,    eBASE::BASE_3,    eBASE::BASE_HOME};
    auto iBase = static_cast<size_t>(eBase);
    return iBase < std::size(Next) ? Next[iBase] : eBASE::BASE_NONE;
}
eBASE KXHardKXT::GetPreviousBase(eBASE eBase) {
    constexpr eBASE Previous[] = {eBASE::BASE_NONE, eBASE::BASE_NONE, eBASE::BASE_3,
                                  eBASE::BASE_HOME, eBASE::BASE_1,    eBASE::BASE_2};
    auto iBase = static_cast<size_t>(eBase);
    return iBase < std::size(Previous) ? Previous[iBase] : eBASE::BASE_NONE;
}
eBASE KXHardKXT::GetNextBase(eBASE eBase, int iJumping) {
    for (int i = 0; i < iJumping; ++i) {
        if (eBase == eBASE::BASE_3) return eBASE::BASE_HOME;
        eBase = GetNextBase(eBase);
    }
    return eBase;
}
int KXHardKXT::GetBaseDist(eBASE eFront, eBASE eBack) {
    if (eFront == eBASE::BASE_NONE || eBack == eBASE::BASE_NONE) return 0;
    for (int iDist = 0; iDist < 4; ++iDist, eBack = GetNextBase(eBack))
        if (eBack == eFront) return iDist;
    return 0;  // a relay point lies on no way round
}
eBASE KXHardKXT::GetFirstBaseToCompare(eBASE eBase1, eBASE eBase2) {
    if (eBase1 == eBASE::BASE_HOME || eBase2 == eBASE::BASE_HOME) return eBASE::BASE_HOME;
    eBASE eFirst = std::max(eBase1, eBase2);
    return eFirst == eBASE::BASE_NONE ? eBASE::BASE_HOME : eFirst;
}
const KXHardKXT::BaseList& KXHardKXT::GetBaseToOrder() {
    static const BaseList list{eBASE::BASE_1, eBASE::BASE_2, eBASE::BASE_3, eBASE::BASE_HOME};
    return list;
}
const KXHardKXT::BaseList& KXHardKXT::GetBaseToInverseOrder() {
    static const BaseList list{eBASE::BASE_HOME, eBASE::BASE_3, eBASE::BASE_2, eBASE::BASE_1};
    return list;
}
const KXHardKXT::BaseList& KXHardKXT::GetBaseTo1OUTOrder() {  // where to throw first with one out
    static const BaseList list{eBASE::BASE_2, eBASE::BASE_HOME, eBASE::BASE_3, eBASE::BASE_1};
    return list;
}
const KXHardKXT::BaseList& KXHardKXT::GetBaseTo2OUTOrder() {
    static const BaseList list{eBASE::BASE_1, eBASE::BASE_HOME, eBASE::BASE_3, eBASE::BASE_2};
    return list;
}
Vec3 KXHardKXT::GetPosToBase(eBASE eBase, bool bRandom) {
    return Single::GameData()->GetPositionToBase(eBase, bRandom);
}
bool KXHardKXT::IsInBaseToPosition(eBASE eBase, Vec3 vPos) {
    return eBase != eBASE::BASE_NONE && eBase != eBASE::BASE_RELAY && IsInPointToPosition(GetPosToBase(eBase), vPos);
}

// ---- steps, mound, dugout

namespace {
eGameStep CurrentStep() { return Single::GameStep() ? Single::GameStep()->GetCurrentStep() : eGameStep::None; }
}  // namespace

bool KXHardKXT::IsInPlayStep() {
    using enum eGameStep;
    switch (CurrentStep()) {
    case EnterReady:
    case InPlayReady:
    case SelectBallType:
    case SelectBallSpeed:
    case StartPitch:
    case Pitching:
    case CatcherCatch:
    case DecisionStrike:
    case DecisionBall:
    case ThrowPitchBall: return true;
    default: return false;
    }
}
Vec3 KXHardKXT::GetPositionToMound() {
    const KXTeam* pDefense = Single::GameState() ? Single::Engine()->GetTeamToDefense() : nullptr;
    return pDefense ? pDefense->GetPosToBasicDefender(eDefensePosition::PITCHER) : Vec3{};
}
bool KXHardKXT::IsInGround(Vec3 vPos) {
    return (vPos - GetPositionToMound()).Length() < Single::HardValue()->f_DEF_DistInGround;
}
eDirection KXHardKXT::GetDirectionToHomeDougOut(eStadium eStadiumID) {
    return eStadiumID == eStadium::HomePark_01 || eStadiumID == eStadium::HomePark_03 ? eDirection::Left
                                                                                      : eDirection::Right;
}

// ---- developer overrides

Vec2 KXHardKXT::GetPitchPos() const {
    if (!m_bPitchToCenterPos && !Single::InGameTutorial()->IsCtrlState(KXInGameTutorialKXT::CentrePitches)) return {};
    Vec3 vCenter = Single::HardValue()->v_StrikeCenter;
    return {vCenter.x, vCenter.y};
}
float KXHardKXT::GetStatToPitch() const {
    return KXMath::Divide(static_cast<float>(m_iStatPitch),
                          static_cast<float>(Single::HardValue()->i_MaxPlayerStat_Real));
}
float KXHardKXT::GetStatToPitchControll() const {
    return KXMath::Divide(static_cast<float>(m_iPitchStatControll),
                          static_cast<float>(Single::HardValue()->i_MaxPlayerStat_Real));
}
std::optional<eDirection> KXHardKXT::GetDirectionToError(eDirection eHitterDir) const {
    if (!m_bIsErrorPitching) return std::nullopt;
    return eHitterDir == eDirection::Left ? eDirection::Right : eDirection::Left;
}
std::optional<eDirection> KXHardKXT::GetDirectionToDeadBall(eDirection eHitterDir) const {
    return m_bIsDeadBallPitching ? std::optional(eHitterDir) : std::nullopt;
}

// ---- not called by the game itself

eOrderHitters KXHardKXT::GetOrderHitterToEnterOrder(eEnterOrder eOrder) {
    return IsStartingHitter(eOrder) ? static_cast<eOrderHitters>(static_cast<int>(eOrder) - FirstHitter)
                                    : eOrderHitters::None;
}
eOrderHitters KXHardKXT::GetRandomHitterOrder() { return static_cast<eOrderHitters>(1 + Dice().Below(9)); }
void KXHardKXT::CheckOrderToPlayerInfo(int iPlayerInfoID, int iPlayerCardID, eEnterOrder eOrderID,
                                       eDefensePosition eDefPos, eGroupPosition eGroupPos) {
    if (IsStartPlayer(eOrderID) ? CheckOrderToStartPlayer(eOrderID, eDefPos, eGroupPos)
                                : CheckOrderToSubPlayer(eOrderID, eGroupPos))
        return;
    KXUtil::LogError("이 선수는 팀오더링과 수비포지션과 그룹포지션이 일치하지 않습니다."
                     "(InfoID:{0}, CardID:{1}, OrderID:{2}, DefenseID:{3}, GroupID:{4})",
                     iPlayerInfoID, iPlayerCardID, NameOf(eOrderID), NameOf(eDefPos), NameOf(eGroupPos));
}
bool KXHardKXT::CheckOrderToStartPlayer(eEnterOrder eOrderID, eDefensePosition eDefPos, eGroupPosition eGroupPos) {
    if (IsStartingPitcher(eOrderID))
        return eDefPos == eDefensePosition::PITCHER && eGroupPos == eGroupPosition::Pitcher;
    if (eDefPos == eDefensePosition::PITCHER || eGroupPos == eGroupPosition::Pitcher) return false;
    return eDefPos == eDefensePosition::DESIGNATED_HITTER || IsGroupAndDefensePos(eGroupPos, eDefPos);
}
bool KXHardKXT::CheckOrderToSubPlayer(eEnterOrder eOrderID, eGroupPosition eGroupPos) {
    return !IsBullpenPitcher(eOrderID) || eGroupPos == eGroupPosition::Pitcher;
}
Vec4 KXHardKXT::GetStrikeAreaToSize(int iArea) {
    constexpr float Scales[] = {0.5f, 0.7f, 1, 1.2f, 1.5f};
    return iArea >= 1 && iArea <= 5 ? Single::StrikeZone()->GetSizeToZone(Scales[iArea - 1], 0) : Vec4{};
}
float KXHardKXT::GetPitchSpeedToView(ePitchType eType, float fSpeedRatio) {
    const auto& listGauge = Single::HardValue()->l_PitchingUISpeedGauge;
    auto iIndex = static_cast<size_t>(eType);
    return iIndex < listGauge.size() ? KXMath::Lerp(listGauge[iIndex].x, listGauge[iIndex].y, fSpeedRatio) : 0;
}
void KXHardKXT::CheckerViewSpeed() {
    const auto& listGauge = Single::HardValue()->l_PitchingUISpeedGauge;
    for (ePitchType eType : ValuesOf<ePitchType>()) {
        auto iIndex = static_cast<size_t>(eType);
        bool bFound = false, bWrong = iIndex >= listGauge.size();
        for (eDirection eHand : {eDirection::Left, eDirection::Right}) {
            auto* dicPoint = bWrong ? nullptr : TableOf<PitchingTable>().GetPitchingData(eType, eHand);
            const PitchingPointData* pData = dicPoint ? dicPoint->Find(0) : nullptr;
            if (!pData) continue;
            bFound = true;
            if (pData->UISpeedGaugeMin != listGauge[iIndex].x || pData->UISpeedGaugeMax != listGauge[iIndex].y) {
                KXUtil::LogError("Wrong {0}", NameOf(eType));
                bWrong = true;
            }
        }
        KXUtil::LogError("{0}{1}", NameOf(eType), bWrong || !bFound ? " Failed!" : " OK!");
    }
}
Vec3 KXHardKXT::GetAddAdvancePosToBase(eBASE eBase) {
    const auto& listPoint = Single::HardValue()->l_RUN_Point_List;
    int iIndex = static_cast<int>(eBase) - static_cast<int>(eBASE::BASE_1);
    return iIndex >= 0 && iIndex < 3 && static_cast<size_t>(iIndex) < listPoint.size()
               ? listPoint[static_cast<size_t>(iIndex)]
               : Vec3{};
}
eBASE KXHardKXT::GetBaseToPosition(Vec3 vPos) {
    for (eBASE eBase : {eBASE::BASE_HOME, eBASE::BASE_1, eBASE::BASE_2, eBASE::BASE_3})
        if (IsInBaseToPosition(eBase, vPos)) return eBase;
    return eBASE::BASE_NONE;
}
bool KXHardKXT::IsOutPlayStep() {
    using enum eGameStep;
    switch (CurrentStep()) {
    case StealPlay:
    case CheckPlay:
    case ErrorPlay:
    case HitsPlay:
    case HomeRunNormal:
    case HomeRunNodoubt1:
    case HomeRunNodoubt2:
    case HomeRunNodoubt3:
    case FoulPlay: return true;
    default: return false;
    }
}
bool KXHardKXT::IsPossibleChangePlayerStep() {
    using enum eGameStep;
    eGameStep eStep = CurrentStep();
    return eStep == EnterReady || eStep == InPlayReady || eStep == SelectBallType || eStep == SelectBallSpeed;
}
eStadium KXHardKXT::GetStadiumID(eCLUB eClub) {
    constexpr int Homes[] = {1,  2, 10, 2, 4, 5, 6, 7, 8, 9, 10,
                             10, 5, 7,  7, 2, 5, 8, 2, 5, 5};  // by club, from the first
    int iClub = static_cast<int>(eClub) - static_cast<int>(eCLUB::CLUB_01);
    return iClub >= 0 && iClub < static_cast<int>(std::size(Homes)) ? static_cast<eStadium>(Homes[iClub])
                                                                    : eStadium::None;
}

template class MonoSingleton<KXHardKXT>;
