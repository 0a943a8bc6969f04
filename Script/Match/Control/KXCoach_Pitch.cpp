// What the computer's pitcher throws and where he aims, how far a pitch misses its aim, and when he is relieved.
#include "Script/Match/Control/KXCoach.h"

#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Data/Tables/ControlTypeTable.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionCatcher.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/Skill/KXSkillControlGauge.h"
#include "Script/Match/Control/Gauge/PitchGauge.h"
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
const SkillData* FirstSkill(const KXAction* action, eSkillCondition condition) {
    const SkillData* skill = action ? action->Info()->GetSkillData() : nullptr;
    return skill && skill->Condition == condition ? skill : nullptr;
}
KXSkillControlGauge* GaugeOf(const KXActionPitcher* pitcher) {
    return FirstSkill(pitcher, eSkillCondition::ControlGauge) ? pitcher->Info()->GetSkill<KXSkillControlGauge>()
                                                              : nullptr;
}
}  // namespace

// ---- the pitch

ePitchType KXCoach::GetPitchType() {
    const ePitchType forced = Single::Hard()->m_ePitchType;
    const KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
    if (forced != ePitchType::None) return forced;
    const eGameMode mode = Single::GameInfo()->m_eGameMode;
    if (mode == eGameMode::Tutorial || !pitcher) return ePitchType::FourSeam;
    if (mode == eGameMode::ExerciseMode) return KXUtil::RandomN(pitcher->Info()->GetPitchType());
    const ePitchType type = GetPitchType(pitcher);
    const bool hasOwnPitch =
        pitcher->Info()->IsOnCondition(eSkillCondition::AngleReduction) && KXUtil::RandomTrue(0.9f);
    return hasOwnPitch ? ePitchType::Balthus_TwoSeam : type;
}
ePitchType KXCoach::GetPitchType(const KXActionPitcher* pitcher) {
    const std::vector<ePitchType> types = pitcher->Info()->GetPitchType();
    const int level = LevelsOf(GetTeamToDefense()).i_PitchNewType;
    const float roll = KXUtil::RandomRange(0.0f, KXHardKXT::GetSumAINewBallType(types, level));
    const std::vector<float>* weights = RowOf(Single::HardValue()->l_PitchNewTypeAI, level);
    ePitchType choice = ePitchType::FourSeam;
    float sum = 0;
    for (const ePitchType type : types) {
        const float* weight = weights ? RowOf(*weights, static_cast<int>(type) - 1) : nullptr;
        if (!weight || *weight <= 0) continue;
        choice = type;
        sum += *weight;
        if (roll <= sum) break;
    }
    return choice;
}
Vec2 KXCoach::GetPitchPos(ePitchType type) {
    if (const Vec2 fixed = Single::Hard()->GetPitchPos(); !(fixed == Vec2{})) return fixed;
    if (Single::GameInfo()->m_eGameMode == eGameMode::Tutorial) {
        const Vec3 zone = Single::StrikeZone()->GetPosition(eZoneObject::Zone);
        return {zone.x, zone.y};
    }
    return KXHardKXT::GetPitchPosToAI(type, LevelsOf(GetTeamToDefense()).ListBallCountPitch);
}
float KXCoach::GetPitchSpeed() {
    if (const auto forced = Single::Hard()->PitchingStrong()) return *forced;
    const KXTeam* team = GetTeamToDefense();
    return KXHardKXT::GetPitchSpeedGaugeToAILevel(team ? team->GetAILevel() : 0);
}

// ---- a pitch that goes astray

eDirection KXCoach::GetErrorPitchDirection() {
    if (!Single::Engine()->GetActorToPitcher()) return eDirection::None;
    if (const auto forced = CheatDeadBallOrErrorDirection()) return *forced;
    if (KXUtil::RandomTrue(0.33f)) return eDirection::None;  // it becomes a mistake: easy to hit
    return KXUtil::RandomTrue(0.5f) ? eDirection::Left : eDirection::Right;
}
std::optional<eDirection> KXCoach::CheatDeadBallOrErrorDirection() {
    const KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter();
    if (!hitter) return std::nullopt;
    const eDirection hand = hitter->GetDirectionToHand();
    if (const auto deadBall = Single::Hard()->GetDirectionToDeadBall(hand)) return deadBall;
    return Single::Hard()->GetDirectionToError(hand);
}

// ---- the miss. A ring around the aim is drawn, then a sector of it.

namespace {
// The first place at which the weights add up to the roll; the given one when they don't.
int PlaceOf(const std::vector<float>& bounds, float roll, int otherwise) {
    for (size_t i = 0; i < bounds.size(); ++i)
        if (roll <= bounds[i]) return static_cast<int>(i);
    return otherwise;
}
int DrawRing(const ControlTypeData1& rings, float control) {
    const HardValueTable& values = *Single::HardValue();
    const int stat = ToInt(static_cast<float>(values.i_MaxPlayerStat_Real) * control) - values.i_MinPlayerStat_Real;
    const float part =
        static_cast<float>(stat) / static_cast<float>(values.i_MaxPlayerStat_Real - values.i_MinPlayerStat_Real);
    std::vector<float> bounds;
    float sum = 0;
    for (size_t i = 0; i < rings.Circle.size(); ++i) {
        bounds.push_back(sum + rings.Circle[i] + (i < rings.CircleAdd.size() ? rings.CircleAdd[i] * part : 0));
        if (bounds.back() > 0) sum += rings.Circle[i];
    }
    return PlaceOf(bounds, KXUtil::RandomRange(0.0f, sum), 3);
}
int DrawSector(const ControlTypeData2& sectors) {
    std::vector<float> bounds;
    for (float sum = 0; const float degree : sectors.ControlDegree) bounds.push_back(sum += degree);
    return PlaceOf(bounds, KXUtil::RandomRange(0.0f, 100.0f), 7);
}
}  // namespace

Vec3 KXCoach::GetPitchErrorPosToControll(float control, int ringType, int sectorType) {
    const KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
    if (pitcher && pitcher->Info()->GetStrike2ControlSkill()) return {};
    const ControlTypeData1* rings = TableOf<ControlTypeTable>().GetControllType1(ringType);
    const ControlTypeData2* sectors = TableOf<ControlTypeTable>().GetControllType2(sectorType);
    if (!rings || !sectors || rings->Circle.empty() || sectors->ControlDegree.empty()) return {};

    const int ringIndex = DrawRing(*rings, control), sectorIndex = DrawSector(*sectors);
    const float ringCount = static_cast<float>(rings->Circle.size()), ring = static_cast<float>(ringIndex);
    const float sectorAngle = 360 / static_cast<float>(sectors->ControlDegree.size());
    float radius = KXUtil::RandomRange(ring / ringCount, (ring + 1) / ringCount) * PitchGauge::Reach *
                   Single::StrikeZone()->GetControllSize();
    if (pitcher)
        radius *= GetfControlRatio() * GetControllRatioByCatcherSkill(pitcher->Info()->GetStrike2ControlArea());
    radius *= GetDynamicControlRatioByPitcherSkill();
    const float angle = sectorAngle * (static_cast<float>(sectorIndex) + KXUtil::RandomRange(0.0f, 1.0f));
    return Quat::Around(Axis::Forward, angle) * Vec3{0, radius, 0};
}
float KXCoach::GetfControlRatio() {
    const KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
    if (!pitcher) return 1;
    const SkillData* skill = FirstSkill(pitcher, eSkillCondition::VelocityUpControlDown);
    const Vec2 balance = Single::HardValue()->v_HA_ControllBalance;
    return (skill ? static_cast<float>(skill->Special(2)) / 100 : 1) *
           (balance.x + balance.y * (pitcher->Info()->ViewControl() - 50) / -200);
}
float KXCoach::GetControllRatioByCatcherSkill(float ratio) {
    const KXActionCatcher* catcher = Single::Engine()->GetActionToCatcher();
    if (!catcher || FirstSkill(Single::Engine()->GetActionToPitcher(), eSkillCondition::ControlGauge)) return ratio;
    if (FirstSkill(catcher, eSkillCondition::ControlUpByPitchCount))
        return ratio - catcher->Info()->ControlUpByPitchCount();
    if (FirstSkill(catcher, eSkillCondition::PitcherControlUp)) return ratio - catcher->Info()->GetPitcherControlUp();
    return ratio;
}
float KXCoach::GetDynamicControlRatioByPitcherSkill() {
    KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
    KXSkillControlGauge* gauge = GaugeOf(pitcher);
    return gauge ? gauge->ControlFrameCount(pitcher) : 1;
}
void KXCoach::FixPositionToPitch() {
    KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
    if (KXSkillControlGauge* gauge = GaugeOf(pitcher)) gauge->HoldPitchingGauge(pitcher);
}
Vec3 KXCoach::GetPitchDirectionToArrivePos(ePitchType type, float stat) {
    const Vec4 v = KXHardKXT::GetPitchDirectionToArriveOfType(type);
    return {Mix(v.x, v.z, stat), Mix(v.y, v.w, stat), 0};
}

// ---- the bullpen

eEnterOrder KXCoach::GetChangePitcher() {
    const KXTeam* team = GetTeamToDefense();
    const bool isDue = IsChangeCondition(Single::Engine()->GetActorToPitcher());
    return isDue && team && !team->m_dicChangeToPitcher.Empty() ? ChoiceToBullpenPitcher() : eEnterOrder::NONE;
}
eEnterOrder KXCoach::ChoiceToBullpenPitcher() { return CheckToSubPitcher(Single::Engine()->GetActorToPitcher()); }
eEnterOrder KXCoach::CheckToSubPitcher(const KXActor* pitcher) {
    const KXTeam* team = pitcher ? GetTeamToDefense() : nullptr;
    eEnterOrder best = eEnterOrder::NONE;
    if (!team) return best;
    float bestStat = 0;
    for (const auto& [orderID, reliever] : team->m_dicChangeToPitcher) {
        const float stat = reliever->Info()->GetStatToPitch();
        if (stat <= bestStat) continue;
        bestStat = stat;
        best = reliever->Info()->eOrderID;
    }
    return best;
}

// Between two batters: he is tired, has given up runs, or loses his nerve once the last batter has reached a base.
bool KXCoach::IsChangeCondition(const KXActor* pitcher) {
    const KXGameState* state = Single::GameState();
    if (!pitcher || !state->IsZeroCount(pitcher)) return false;
    const KXPlayerInfo& info = *pitcher->Info();
    const float health = info.Health,
                runs = KXRecorder::GetTodayRecordOfPitcher(eReadRecordToPitcher::EarnedRuns, &info.ServerPitcherRecord);
    if (health <= 30) return true;
    const eMentalState mental = info.MentalInfo.eMentalStatel;
    const KXTeam* attack = GetTeamToAttack();
    if (attack && state->IsRunner(attack->GetEnterOderToBeforeHitter())) {
        const float tiredChance = health <= 50 ? 0.7f : health <= 65 ? 0.3f : 0;
        float hitChance = tiredChance;
        if (health >= 65 && runs >= 2) hitChance = runs >= 3 ? 0.8f : 0.5f;
        float nerveChance = hitChance;
        if (mental == eMentalState::BreakDown) nerveChance = health >= 70 ? 0.3f : 0.8f;
        if (mental == eMentalState::Bad) nerveChance = health >= 50 ? 0.5f : 0.8f;
        for (const float chance : {tiredChance, hitChance, nerveChance})
            if (KXUtil::RandomTrue(chance)) return true;
    }
    if (runs >= 4 || (mental == eMentalState::BreakDown && health < 60)) return true;
    if (health >= 65) return false;
    return runs >= 3 || (runs >= 2 && KXUtil::RandomTrue(0.8f));
}
