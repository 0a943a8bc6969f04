#include "Script/Match/Engine/Rules/KXHardKXT.h"

#include "Script/Data/Rules/CalcStatPlayer.h"
#include "Script/Data/Rules/HardValueTable.h"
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
int KXHardKXT::GetInningCountToMode(eInningMode mode) {
    if (mode >= eInningMode::Inning_1 && mode <= eInningMode::Inning_9) return static_cast<int>(mode) + 1;
    return mode == eInningMode::Simulation_9 ? 9 : mode == eInningMode::Inning_Quick ? 1 : 0;
}
const EquipmentData* KXHardKXT::GetEquipment(int id) { return TableOf<EquipmentTable>().GetData(id); }

// ---- line-up

namespace {
constexpr int BeforeFirstHitter = static_cast<int>(eEnterOrder::STARTTING_HITTER_1) - 1;
bool IsSlot(eOrderHitters order) { return order >= eOrderHitters::Hitter_1 && order <= eOrderHitters::Hitter_9; }
}  // namespace

eEnterOrder KXHardKXT::GetEnterOrderToHitterOrder(eOrderHitters order) {
    return IsSlot(order) ? static_cast<eEnterOrder>(static_cast<int>(order) + BeforeFirstHitter) : eEnterOrder::NONE;
}
eOrderHitters KXHardKXT::GetNextHitterOrder(eOrderHitters order) {
    return IsSlot(order) && order != eOrderHitters::Hitter_9 ? static_cast<eOrderHitters>(static_cast<int>(order) + 1)
                                                             : eOrderHitters::Hitter_1;
}
eOrderHitters KXHardKXT::GetBeforeHitterOrder(eOrderHitters order) {
    if (!IsSlot(order)) return eOrderHitters::Hitter_1;
    return order == eOrderHitters::Hitter_1 ? eOrderHitters::Hitter_9
                                            : static_cast<eOrderHitters>(static_cast<int>(order) - 1);
}

// ---- positions, pitches, cards

eGroupPosition KXHardKXT::GetGroupPosition(eDefensePosition position) {
    if (position == eDefensePosition::PITCHER) return eGroupPosition::Pitcher;
    if (position == eDefensePosition::CATCHER) return eGroupPosition::Catcher;
    if (IsInFieldDefender(position)) return eGroupPosition::InFielder;
    return IsOutFieldDefender(position) ? eGroupPosition::OutFielder : eGroupPosition::None;
}
bool KXHardKXT::IsGroupAndDefensePos(eGroupPosition group, eDefensePosition position) {
    if (position == eDefensePosition::DESIGNATED_HITTER) return group != eGroupPosition::Pitcher;
    return group != eGroupPosition::None && GetGroupPosition(position) == group;
}
const std::vector<eDefensePosition>& KXHardKXT::GetListToInFielder() {
    using enum eDefensePosition;
    static const std::vector<eDefensePosition> list{PITCHER, CATCHER, BASE1, BASE2, BASE3, SHORTSTOP};
    return list;
}

bool KXHardKXT::IsPitchTypeBreakingBall(ePitchType type) {
    using enum ePitchType;
    switch (type) {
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
bool KXHardKXT::IsFastBall(ePitchType type) {  // the two sweepers are neither
    using enum ePitchType;
    return type != None && type != Ruvik_Sweeper && type != Eamon_Sweeper && type <= SinkingFast &&
           !IsPitchTypeBreakingBall(type);
}
bool KXHardKXT::IsSpaceialPitch(ePitchType type) {
    using enum ePitchType;
    switch (type) {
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
int KXHardKXT::BaseCradeLv(eCardGrade grade) { return ::BaseCradeLv(grade); }

// ---- sizes, delays, the strike area

float KXHardKXT::GetHeightToActor() { return Single::HardValue()->f_ActorHeight; }
float KXHardKXT::GetSwingDelay() { return Single::HardValue()->f_HT_SwingDalyTime; }
int KXHardKXT::GetAreaIndexToPos(Vec3 pos, int aiLevel) {  // areas of four numbers each: offset x, y, scale x, y
    const auto& levels = Single::HardValue()->l_StrikeZoneArea;
    if (aiLevel < 0 || static_cast<size_t>(aiLevel) >= levels.size()) return -1;
    const std::vector<float>& areas = levels[static_cast<size_t>(aiLevel)];
    int count = static_cast<int>(areas.size() / 4), index = 0;
    for (; index < count - 1; ++index) {
        const float* area = &areas[static_cast<size_t>(index) * 4];
        if (KXJudge::IsStrikeToPos(Single::StrikeZone()->GetSizeToZone(Vec2{area[2], area[3]}, Vec2{area[0], area[1]}),
                                   pos))
            break;
    }
    index = std::min(index, count - 1);  // the last area holds all the rest
    KXUtil::LogWarning("스트라이크 영역 체크 : {0}", index);
    return index;
}

// ---- bases

eBASE KXHardKXT::GetNextBase(eBASE base) {
    constexpr eBASE Next[] = {eBASE::BASE_NONE, eBASE::BASE_NONE, eBASE::BASE_1,
                              eBASE::BASE_2,    eBASE::BASE_3,    eBASE::BASE_HOME};
    auto index = static_cast<size_t>(base);
    return index < std::size(Next) ? Next[index] : eBASE::BASE_NONE;
}
eBASE KXHardKXT::GetPreviousBase(eBASE base) {
    constexpr eBASE Previous[] = {eBASE::BASE_NONE, eBASE::BASE_NONE, eBASE::BASE_3,
                                  eBASE::BASE_HOME, eBASE::BASE_1,    eBASE::BASE_2};
    auto index = static_cast<size_t>(base);
    return index < std::size(Previous) ? Previous[index] : eBASE::BASE_NONE;
}
eBASE KXHardKXT::GetNextBase(eBASE base, int steps) {
    for (int i = 0; i < steps; ++i) {
        if (base == eBASE::BASE_3) return eBASE::BASE_HOME;
        base = GetNextBase(base);
    }
    return base;
}
int KXHardKXT::GetBaseDist(eBASE front, eBASE back) {
    if (front == eBASE::BASE_NONE || back == eBASE::BASE_NONE) return 0;
    for (int distance = 0; distance < 4; ++distance, back = GetNextBase(back))
        if (back == front) return distance;
    return 0;  // a relay point lies on no way round
}
eBASE KXHardKXT::GetFirstBaseToCompare(eBASE one, eBASE other) {
    if (one == eBASE::BASE_HOME || other == eBASE::BASE_HOME) return eBASE::BASE_HOME;
    eBASE first = std::max(one, other);
    return first == eBASE::BASE_NONE ? eBASE::BASE_HOME : first;
}
const KXHardKXT::BaseList& KXHardKXT::GetBaseToOrder() {
    static const BaseList list{eBASE::BASE_1, eBASE::BASE_2, eBASE::BASE_3, eBASE::BASE_HOME};
    return list;
}
const KXHardKXT::BaseList& KXHardKXT::GetBaseToInverseOrder() {
    static const BaseList list{eBASE::BASE_HOME, eBASE::BASE_3, eBASE::BASE_2, eBASE::BASE_1};
    return list;
}
const KXHardKXT::BaseList& KXHardKXT::GetBaseTo1OUTOrder() {
    static const BaseList list{eBASE::BASE_2, eBASE::BASE_HOME, eBASE::BASE_3, eBASE::BASE_1};
    return list;
}
const KXHardKXT::BaseList& KXHardKXT::GetBaseTo2OUTOrder() {
    static const BaseList list{eBASE::BASE_1, eBASE::BASE_HOME, eBASE::BASE_3, eBASE::BASE_2};
    return list;
}
Vec3 KXHardKXT::GetPosToBase(eBASE base, bool isRandom) {
    return Single::GameData()->GetPositionToBase(base, isRandom);
}
bool KXHardKXT::IsInBaseToPosition(eBASE base, Vec3 pos) {
    return base != eBASE::BASE_NONE && base != eBASE::BASE_RELAY && IsInPointToPosition(GetPosToBase(base), pos);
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
    const KXTeam* defense = Single::GameState() ? Single::Engine()->GetTeamToDefense() : nullptr;
    return defense ? defense->GetPosToBasicDefender(eDefensePosition::PITCHER) : Vec3{};
}
bool KXHardKXT::IsInGround(Vec3 pos) {
    return (pos - GetPositionToMound()).Length() < Single::HardValue()->f_DEF_DistInGround;
}
eDirection KXHardKXT::GetDirectionToHomeDougOut(eStadium stadiumID) {
    return stadiumID == eStadium::HomePark_01 || stadiumID == eStadium::HomePark_03 ? eDirection::Left
                                                                                    : eDirection::Right;
}

// ---- developer overrides

Vec2 KXHardKXT::GetPitchPos() const {
    if (!m_bPitchToCenterPos && !Single::InGameTutorial()->IsCtrlState(KXInGameTutorialKXT::CentrePitches)) return {};
    Vec3 center = Single::HardValue()->v_StrikeCenter;
    return {center.x, center.y};
}
float KXHardKXT::GetStatToPitch() const {
    return KXMath::Divide(static_cast<float>(m_iStatPitch),
                          static_cast<float>(Single::HardValue()->i_MaxPlayerStat_Real));
}
float KXHardKXT::GetStatToPitchControll() const {
    return KXMath::Divide(static_cast<float>(m_iPitchStatControll),
                          static_cast<float>(Single::HardValue()->i_MaxPlayerStat_Real));
}
std::optional<eDirection> KXHardKXT::GetDirectionToError(eDirection hitterDirection) const {
    if (!m_bIsErrorPitching) return std::nullopt;
    return hitterDirection == eDirection::Left ? eDirection::Right : eDirection::Left;
}
std::optional<eDirection> KXHardKXT::GetDirectionToDeadBall(eDirection hitterDirection) const {
    return m_bIsDeadBallPitching ? std::optional(hitterDirection) : std::nullopt;
}

// ---- not called by the game itself

eOrderHitters KXHardKXT::GetOrderHitterToEnterOrder(eEnterOrder orderID) {
    return IsStartingHitter(orderID) ? static_cast<eOrderHitters>(static_cast<int>(orderID) - BeforeFirstHitter)
                                     : eOrderHitters::None;
}
eOrderHitters KXHardKXT::GetRandomHitterOrder() { return static_cast<eOrderHitters>(1 + Dice().Below(9)); }
void KXHardKXT::CheckOrderToPlayerInfo(int playerInfoID, int playerCardID, eEnterOrder orderID,
                                       eDefensePosition defenderPosition, eGroupPosition group) {
    if (IsStartPlayer(orderID) ? CheckOrderToStartPlayer(orderID, defenderPosition, group)
                               : CheckOrderToSubPlayer(orderID, group))
        return;
    KXUtil::LogError("이 선수는 팀오더링과 수비포지션과 그룹포지션이 일치하지 않습니다."
                     "(InfoID:{0}, CardID:{1}, OrderID:{2}, DefenseID:{3}, GroupID:{4})",
                     playerInfoID, playerCardID, NameOf(orderID), NameOf(defenderPosition), NameOf(group));
}
bool KXHardKXT::CheckOrderToStartPlayer(eEnterOrder orderID, eDefensePosition defenderPosition, eGroupPosition group) {
    if (IsStartingPitcher(orderID))
        return defenderPosition == eDefensePosition::PITCHER && group == eGroupPosition::Pitcher;
    if (defenderPosition == eDefensePosition::PITCHER || group == eGroupPosition::Pitcher) return false;
    return defenderPosition == eDefensePosition::DESIGNATED_HITTER || IsGroupAndDefensePos(group, defenderPosition);
}
bool KXHardKXT::CheckOrderToSubPlayer(eEnterOrder orderID, eGroupPosition group) {
    return !IsBullpenPitcher(orderID) || group == eGroupPosition::Pitcher;
}
Vec4 KXHardKXT::GetStrikeAreaToSize(int areaID) {
    constexpr float Scales[] = {0.5f, 0.7f, 1, 1.2f, 1.5f};
    return areaID >= 1 && areaID <= 5 ? Single::StrikeZone()->GetSizeToZone(Scales[areaID - 1], 0) : Vec4{};
}
float KXHardKXT::GetPitchSpeedToView(ePitchType type, float speedRatio) {
    const auto& gauges = Single::HardValue()->l_PitchingUISpeedGauge;
    auto index = static_cast<size_t>(type);
    return index < gauges.size() ? KXMath::Lerp(gauges[index].x, gauges[index].y, speedRatio) : 0;
}
void KXHardKXT::CheckerViewSpeed() {
    const auto& gauges = Single::HardValue()->l_PitchingUISpeedGauge;
    for (ePitchType type : ValuesOf<ePitchType>()) {
        auto index = static_cast<size_t>(type);
        bool found = false, wrong = index >= gauges.size();
        for (eDirection hand : {eDirection::Left, eDirection::Right}) {
            auto* points = wrong ? nullptr : TableOf<PitchingTable>().GetPitchingData(type, hand);
            const PitchingPointData* data = points ? points->Find(0) : nullptr;
            if (!data) continue;
            found = true;
            if (data->UISpeedGaugeMin != gauges[index].x || data->UISpeedGaugeMax != gauges[index].y) {
                KXUtil::LogError("Wrong {0}", NameOf(type));
                wrong = true;
            }
        }
        KXUtil::LogError("{0}{1}", NameOf(type), wrong || !found ? " Failed!" : " OK!");
    }
}
Vec3 KXHardKXT::GetAddAdvancePosToBase(eBASE base) {
    const auto& points = Single::HardValue()->l_RUN_Point_List;
    int index = static_cast<int>(base) - static_cast<int>(eBASE::BASE_1);
    return index >= 0 && index < 3 && static_cast<size_t>(index) < points.size() ? points[static_cast<size_t>(index)]
                                                                                 : Vec3{};
}
eBASE KXHardKXT::GetBaseToPosition(Vec3 pos) {
    for (eBASE base : {eBASE::BASE_HOME, eBASE::BASE_1, eBASE::BASE_2, eBASE::BASE_3})
        if (IsInBaseToPosition(base, pos)) return base;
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
    eGameStep step = CurrentStep();
    return step == EnterReady || step == InPlayReady || step == SelectBallType || step == SelectBallSpeed;
}
eStadium KXHardKXT::GetStadiumID(eCLUB club) {
    constexpr int Homes[] = {1,  2, 10, 2, 4, 5, 6, 7, 8, 9, 10,
                             10, 5, 7,  7, 2, 5, 8, 2, 5, 5};  // by club, from the first
    int index = static_cast<int>(club) - static_cast<int>(eCLUB::CLUB_01);
    return index >= 0 && index < static_cast<int>(std::size(Homes)) ? static_cast<eStadium>(Homes[index])
                                                                    : eStadium::None;
}

template class MonoSingleton<KXHardKXT>;
