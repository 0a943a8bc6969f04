// Pitching: the pitches of a card, their stats, and what velocity, movement, spin and control make of a ball.
#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Framework/KXMath.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/MatchNow.h"

namespace {

eStatType TypeOfSlot(int slot) { return static_cast<eStatType>(static_cast<int>(eStatType::PitchSlot1) + slot - 1); }
std::array<ePitchType, 5> SlotsOf(const StaticData::sd_PlayerCard& card) {
    return {card.PitchSlot1, card.PitchSlot2, card.PitchSlot3, card.PitchSlot4, card.PitchSlot5};
}
float OfPitcherMax(float stat) {
    return KXMath::Divide(stat, static_cast<float>(Single::HardValue()->i_MaxPitcherStat_Real));
}

constexpr int LowestPitchStat = 50;

}  // namespace

std::vector<ePitchType> KXPlayerInfo::GetPitchType() const {
    const StaticData::sd_PlayerCard& card = Card();
    std::vector<ePitchType> types;
    types.reserve(5);
    for (ePitchType type : {card.PitchSlot1, card.PitchSlot2, card.PitchSlot3, card.PitchSlot4})
        if (type != ePitchType::None) types.push_back(type);
    if (card.PitchSlot5 == ePitchType::None) return types;
    bool known = card.Pitch5Condition == eOpenConditionPitchType::None;
    if (card.Pitch5Condition == eOpenConditionPitchType::Player)  // thrown only beside that team mate
        if (KXTeam* team = MatchNow::TeamOf(*this))
            for (const auto& entry : team->m_dicActorToEnter)
                if (entry.second && entry.second->Info()->CardUID == card.Pitch5Value) known = true;
    if (known) types.push_back(card.PitchSlot5);
    return types;
}
int KXPlayerInfo::GetCountToPitch() const { return static_cast<int>(GetPitchType().size()); }
int KXPlayerInfo::GetIndexToPitchSlot(ePitchType type) const {
    auto slots = SlotsOf(Card());
    auto found = std::find(slots.begin(), slots.end(), type);
    return found == slots.end() ? 0 : static_cast<int>(found - slots.begin()) + 1;
}

// ---- the stat of a pitch

int KXPlayerInfo::StatOfSlot(int slot) const {
    const StaticData::sd_PlayerCard& card = Card();
    const int stats[] = {0,
                         card.PitchSlot1Stat,
                         card.PitchSlot2Stat,
                         card.PitchSlot3Stat,
                         card.PitchSlot4Stat,
                         card.PitchSlot5Stat,
                         card.PitchSlot6Stat};
    return stats[slot];
}
int KXPlayerInfo::GetBaseStatToPitchSlot(int slot) const {
    if (slot == 0) return 0;
    float fixed = Override(TypeOfSlot(slot));
    return fixed != 0 ? ToInt(static_cast<double>(fixed)) : StatOfSlot(slot);
}
int KXPlayerInfo::GetViewStatToPitchSlot(int slot) const {
    if (slot == 0) return 0;
    float fixed = Override(TypeOfSlot(slot));
    if (fixed != 0) return ToInt(static_cast<double>(fixed));
    return slot == 6 ? StatOfSlot(6) : std::max(StatOfSlot(slot) + iHandiCapInitValue(), LowestPitchStat);
}
int KXPlayerInfo::GetBaseStatToPitch(ePitchType type) const {
    return GetBaseStatToPitchSlot(GetIndexToPitchSlot(type));
}
int KXPlayerInfo::GetViewStatToPitch(ePitchType type) const {
    return GetViewStatToPitchSlot(GetIndexToPitchSlot(type));
}

float KXPlayerInfo::RealPitchStat(ePitchType type) const {
    int stat = std::max(GetViewStatToPitch(type) + iHandiCapAccumulatedValue(), LowestPitchStat);
    return static_cast<float>(stat) * GetStatDecreaseAtMpt() * GetPitcherHealth();
}
float KXPlayerInfo::GetStatToPitch(ePitchType type) const { return NormalizeOfStat(RealPitchStat(type)); }
float KXPlayerInfo::GetStatToPitch() const {
    return NormalizeOfStat(
        (GetViewStatToControl() + GetViewStatToVelocity() + GetViewStatToMovement() + GetViewStatToSpin()) * 0.25f);
}
ePitchType KXPlayerInfo::GetPitchTypeToHighStat() const {
    ePitchType best = ePitchType::None;
    float highest = 0;
    for (ePitchType type : GetPitchType())
        if (float stat = GetStatToPitch(type); stat > highest) {
            highest = stat;
            best = type;
        }
    return best;
}
float KXPlayerInfo::GetViewStatToHighPitchStat() const {
    int best = 0;
    for (ePitchType type : GetPitchType()) best = std::max(best, GetViewStatToPitch(type));
    return static_cast<float>(best);
}

// ---- velocity, movement, spin

float KXPlayerInfo::GetViewStatToVelocity() const {
    int bonus = GetAddStatToSkill(eStatType::Velocity) + GetBuffVelocity();
    return GetStatDecreaseAtMpt() * (Get_MyStat(eStatType::Velocity) + static_cast<float>(bonus)) * GetPitcherHealth();
}
float KXPlayerInfo::GetViewStatToMovement() const {
    int bonus = GetAddStatToSkill(eStatType::Movement);
    return GetStatDecreaseAtMpt() * (Get_MyStat(eStatType::Movement) + static_cast<float>(bonus)) * GetPitcherHealth();
}
float KXPlayerInfo::GetViewStatToSpin() const {
    int bonus = GetBuffSpin() + GetAddStatToSkill(eStatType::Spin);
    return GetStatDecreaseAtMpt() * (Get_MyStat(eStatType::Spin) + static_cast<float>(bonus)) * GetPitcherHealth();
}

// ---- as parts of the highest pitching stat

float KXPlayerInfo::GetStatToPitchBallSpeed() const {
    float fixed = Override(eStatType::Velocity);
    return OfPitcherMax(fixed != 0 ? fixed : std::max(GetViewStatToVelocity(), 1.0f));
}
float KXPlayerInfo::GetStatToPitchBallMovemnet() const {
    float fixed = Override(eStatType::Movement);
    return 1 - OfPitcherMax(fixed != 0 ? fixed : std::max(GetViewStatToMovement(), 1.0f));
}
float KXPlayerInfo::GetStatToPitchBallSpin() const {
    float fixed = Override(eStatType::Spin);
    return OfPitcherMax(fixed != 0 ? fixed : std::max(GetViewStatToSpin() + GetStatToCenterBall(), 1.0f));
}
float KXPlayerInfo::GetStatToPitchBallControl() const {
    float fixed = Override(eStatType::Control);
    return OfPitcherMax(fixed != 0 ? fixed : std::max(GetViewStatToControl(), 1.0f));
}
float KXPlayerInfo::NormalizeOfPitcherCalcTraceBatError() const {
    float stat = std::max(GetViewStatToMovement() * 0.7f + GetViewStatToVelocity() * 0.3f, 1.0f);
    return KXMath::Divide(stat, static_cast<float>(Single::HardValue()->i_MaxPlayerStat_Real));
}

// ---- not called by the game itself

float KXPlayerInfo::GetStatToAvePitch() const {
    auto types = GetPitchType();
    float total = 0;
    for (ePitchType type : types) total += GetStatToPitch(type);
    return KXMath::Divide(total, static_cast<float>(types.size()));
}
ePitchType KXPlayerInfo::GetPitchTypeToLowStat() const {
    ePitchType worst = ePitchType::None;
    float lowest = static_cast<float>(Single::HardValue()->i_MaxPlayerStat_Real);
    for (ePitchType type : GetPitchType())
        if (float stat = GetStatToPitch(type); stat < lowest) {
            lowest = stat;
            worst = type;
        }
    return worst;
}
std::vector<ePitchType> KXPlayerInfo::GetPitchTypeToFast() const {
    auto types = GetPitchType();
    std::erase_if(types, [](ePitchType type) { return !KXHardKXT::IsFastBall(type); });
    return types;
}
std::vector<ePitchType> KXPlayerInfo::GetPitchTypeToBreaking() const {
    auto types = GetPitchType();
    std::erase_if(types, [](ePitchType type) { return !KXHardKXT::IsBreakingBall(type); });
    return types;
}
float KXPlayerInfo::GetStatToPitchBallSpeed(ePitchType type) const {
    return OfPitcherMax(std::max(RealPitchStat(type), 1.0f));
}
