#include "Script/Data/Tables/Records/Play.h"

#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Framework/KXMath.h"
#include "Script/Framework/Single.h"
#include "engine/reflect/Describe.h"

DESCRIBE(AddEffectData)
DESCRIBE(SkillData)
DESCRIBE(ControlTypeData1)
DESCRIBE(ControlTypeData2)
DESCRIBE(DefensePosData)
DESCRIBE(EquipmentData)
DESCRIBE(PitchingPointData)

int32_t SkillData::Special(int32_t number) const {
    return number > 0 && static_cast<size_t>(number) <= ListSpecials.size()
               ? ListSpecials[static_cast<size_t>(number) - 1]
               : 0;
}

// ---- what equipment and effects add to a pitch

namespace {
template<class R> int32_t StatToPitch(const R& row, ePitchType type) {
    switch (type) {
    case ePitchType::FourSeam:
    case ePitchType::Cutter:
    case ePitchType::Yolen_FourSeam: return row.FourseamUp;
    case ePitchType::TwoSeam:
    case ePitchType::Balthus_TwoSeam:
    case ePitchType::Splitter: return row.TwoseamUp;
    case ePitchType::ChangeUp:
    case ePitchType::CircleChangeUp: return row.ChangeupUp;
    case ePitchType::Slider:
    case ePitchType::VerticalSlider:
    case ePitchType::Slurve: return row.SliderUp;
    case ePitchType::Curve:
    case ePitchType::SlowCurve: return row.CurveUp;
    case ePitchType::Fork: return row.ForkUp;
    case ePitchType::Sinker:
    case ePitchType::SinkingFast: return row.SinkerUp;
    case ePitchType::Screw: return row.ScrewUp;
    default: return 0;
    }
}
}  // namespace

int32_t AddEffectData::GetStatToPitch(ePitchType type) const { return StatToPitch(*this, type); }
int32_t EquipmentData::GetStatToPitch(ePitchType type) const { return StatToPitch(*this, type); }

// ---- standing positions

Vec3 DefensePosData::GetPositionToDefensePos(eDefensePosition position) const {
    switch (position) {
    case eDefensePosition::PITCHER: return Pitcher;
    case eDefensePosition::CATCHER: return Catcher;
    case eDefensePosition::BASE1: return Base1;
    case eDefensePosition::BASE2: return Base2;
    case eDefensePosition::BASE3: return Base3;
    case eDefensePosition::SHORTSTOP: return ShortStop;
    case eDefensePosition::FIELDER_LEFT: return FielderLeft;
    case eDefensePosition::FIELDER_CENTER: return FielderCenter;
    case eDefensePosition::FIELDER_RIGHT: return FielderRight;
    default: return {};
    }
}

Vec3 DefensePosData::GetPositionToJudgePos(eJudge judge, bool leftBatter) const {
    switch (judge) {
    case eJudge::Chief: return leftBatter ? JudgeL : Judge;
    case eJudge::Base1: return Judge1;
    case eJudge::Base2: return Judge2;
    case eJudge::Base3: return Judge3;
    default: return {};
    }
}

// ---- pitching points

float PitchingPointData::GetPitchSpeedToView(float ratio) const {
    if (ratio < 1) return KXMath::Lerp(UISpeedGaugeMin, UISpeedGaugeMax, ratio);
    const float span = static_cast<float>(Single::HardValue()->i_MaxPitcherStat_Real) / 250 - 1;  // ratios above 1
    return span > 0 ? KXMath::Lerp(UISpeedGaugeMax, UISpeedGauge300Max, (ratio - 1) / span) : UISpeedGaugeMax;
}
float PitchingPointData::GetGapToSpeed() const { return std::max(SpeedMax - SpeedMin, 1.0f); }
float PitchingPointData::GetRatioToSpeed(float speed) const {
    return std::max((speed - SpeedMin) / GetGapToSpeed(), 0.0f);
}
bool PitchingPointData::IsAddDirection() const {
    constexpr float nothing = 9.99999944e-11f;
    return AddDirectionMin.LengthSquared() >= nothing || AddDirectionMax.LengthSquared() >= nothing;
}
Vec3 PitchingPointData::GetAddDirection(float ratio) const {
    return {KXMath::Lerp(AddDirectionMin.x, AddDirectionMax.x, ratio),
            KXMath::Lerp(AddDirectionMin.y, AddDirectionMax.y, ratio),
            KXMath::Lerp(AddDirectionMin.z, AddDirectionMax.z, ratio)};
}
void PitchingPointData::InitToInfo() {
    const int32_t number = PitchingPoint;
    *this = {};
    PitchingPoint = number;
}
void PitchingPointData::CopyToOnlyInfo(const PitchingPointData& source) {
    PitchingPointData copy = source;
    copy.PitchingPoint = PitchingPoint;
    copy.Variation = std::move(Variation);
    copy.m_Variation = std::move(m_Variation);
    copy.OffsetPos = OffsetPos;
    *this = std::move(copy);
}
