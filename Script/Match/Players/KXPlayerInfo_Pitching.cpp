// Pitching: the pitches of a card, their stats, and what velocity, movement, spin and control make of a ball.
#include "Script/Data/Model/HardValueTable.h"
#include "Script/Framework/KXMath.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/MatchNow.h"

namespace {

eStatType TypeOfSlot(int iSlot) { return static_cast<eStatType>(static_cast<int>(eStatType::PitchSlot1) + iSlot - 1); }
std::array<ePitchType, 5> SlotsOf(const StaticData::sd_PlayerCard& card) {
    return {card.PitchSlot1, card.PitchSlot2, card.PitchSlot3, card.PitchSlot4, card.PitchSlot5};
}
float OfPitcherMax(float fStat) {
    return KXMath::Divide(fStat, static_cast<float>(Single::HardValue()->i_MaxPitcherStat_Real));
}

constexpr int LowestPitchStat = 50;

}  // namespace

std::vector<ePitchType> KXPlayerInfo::GetPitchType() const {
    const StaticData::sd_PlayerCard& card = Card();
    std::vector<ePitchType> listType;
    listType.reserve(5);
    for (ePitchType eType : {card.PitchSlot1, card.PitchSlot2, card.PitchSlot3, card.PitchSlot4})
        if (eType != ePitchType::None) listType.push_back(eType);
    if (card.PitchSlot5 == ePitchType::None) return listType;
    bool bKnown = card.Pitch5Condition == eOpenConditionPitchType::None;
    if (card.Pitch5Condition == eOpenConditionPitchType::Player)  // thrown only beside that team mate
        if (KXTeam* pTeam = MatchNow::TeamOf(*this))
            for (const auto& entry : pTeam->m_dicActorToEnter)
                if (entry.second && entry.second->Info()->CardUID == card.Pitch5Value) bKnown = true;
    if (bKnown) listType.push_back(card.PitchSlot5);
    return listType;
}
int KXPlayerInfo::GetCountToPitch() const { return static_cast<int>(GetPitchType().size()); }
int KXPlayerInfo::GetIndexToPitchSlot(ePitchType eType) const {
    auto slots = SlotsOf(Card());
    auto found = std::find(slots.begin(), slots.end(), eType);
    return found == slots.end() ? 0 : static_cast<int>(found - slots.begin()) + 1;
}

// ---- the stat of a pitch

int KXPlayerInfo::StatOfSlot(int iSlot) const {
    const StaticData::sd_PlayerCard& card = Card();
    const int stats[] = {0,
                         card.PitchSlot1Stat,
                         card.PitchSlot2Stat,
                         card.PitchSlot3Stat,
                         card.PitchSlot4Stat,
                         card.PitchSlot5Stat,
                         card.PitchSlot6Stat};
    return stats[iSlot];
}
int KXPlayerInfo::GetBaseStatToPitchSlot(int iSlot) const {
    if (iSlot == 0) return 0;
    float fFixed = Override(TypeOfSlot(iSlot));
    return fFixed != 0 ? ToInt(static_cast<double>(fFixed)) : StatOfSlot(iSlot);
}
int KXPlayerInfo::GetViewStatToPitchSlot(int iSlot) const {
    if (iSlot == 0) return 0;
    float fFixed = Override(TypeOfSlot(iSlot));
    if (fFixed != 0) return ToInt(static_cast<double>(fFixed));
    return iSlot == 6 ? StatOfSlot(6) : std::max(StatOfSlot(iSlot) + iHandiCapInitValue(), LowestPitchStat);
}
int KXPlayerInfo::GetBaseStatToPitch(ePitchType eType) const {
    return GetBaseStatToPitchSlot(GetIndexToPitchSlot(eType));
}
int KXPlayerInfo::GetViewStatToPitch(ePitchType eType) const {
    return GetViewStatToPitchSlot(GetIndexToPitchSlot(eType));
}

float KXPlayerInfo::RealPitchStat(ePitchType eType) const {
    int iStat = std::max(GetViewStatToPitch(eType) + iHandiCapAccumulatedValue(), LowestPitchStat);
    return static_cast<float>(iStat) * GetStatDecreaseAtMpt() * GetPitcherHealth();
}
float KXPlayerInfo::GetStatToPitch(ePitchType eType) const { return NormalizeOfStat(RealPitchStat(eType)); }
float KXPlayerInfo::GetStatToPitch() const {
    return NormalizeOfStat(
        (GetViewStatToControl() + GetViewStatToVelocity() + GetViewStatToMovement() + GetViewStatToSpin()) * 0.25f);
}
ePitchType KXPlayerInfo::GetPitchTypeToHighStat() const {
    ePitchType eBest = ePitchType::None;
    float fBest = 0;
    for (ePitchType eType : GetPitchType())
        if (float fStat = GetStatToPitch(eType); fStat > fBest) {
            fBest = fStat;
            eBest = eType;
        }
    return eBest;
}
float KXPlayerInfo::GetViewStatToHighPitchStat() const {
    int iBest = 0;
    for (ePitchType eType : GetPitchType()) iBest = std::max(iBest, GetViewStatToPitch(eType));
    return static_cast<float>(iBest);
}

// ---- velocity, movement, spin

float KXPlayerInfo::GetViewStatToVelocity() const {
    int iBonus = GetAddStatToSkill(eStatType::Velocity) + GetBuffVelocity();
    return GetStatDecreaseAtMpt() * (Get_MyStat(eStatType::Velocity) + static_cast<float>(iBonus)) * GetPitcherHealth();
}
float KXPlayerInfo::GetViewStatToMovement() const {
    int iBonus = GetAddStatToSkill(eStatType::Movement);
    return GetStatDecreaseAtMpt() * (Get_MyStat(eStatType::Movement) + static_cast<float>(iBonus)) * GetPitcherHealth();
}
float KXPlayerInfo::GetViewStatToSpin() const {
    int iBonus = GetBuffSpin() + GetAddStatToSkill(eStatType::Spin);
    return GetStatDecreaseAtMpt() * (Get_MyStat(eStatType::Spin) + static_cast<float>(iBonus)) * GetPitcherHealth();
}

// ---- as parts of the highest pitching stat

float KXPlayerInfo::GetStatToPitchBallSpeed() const {
    float fFixed = Override(eStatType::Velocity);
    return OfPitcherMax(fFixed != 0 ? fFixed : std::max(GetViewStatToVelocity(), 1.0f));
}
float KXPlayerInfo::GetStatToPitchBallMovemnet() const {
    float fFixed = Override(eStatType::Movement);
    return 1 - OfPitcherMax(fFixed != 0 ? fFixed : std::max(GetViewStatToMovement(), 1.0f));
}
float KXPlayerInfo::GetStatToPitchBallSpin() const {
    float fFixed = Override(eStatType::Spin);
    return OfPitcherMax(fFixed != 0 ? fFixed : std::max(GetViewStatToSpin() + GetStatToCenterBall(), 1.0f));
}
float KXPlayerInfo::GetStatToPitchBallControl() const {
    float fFixed = Override(eStatType::Control);
    return OfPitcherMax(fFixed != 0 ? fFixed : std::max(GetViewStatToControl(), 1.0f));
}
float KXPlayerInfo::NormalizeOfPitcherCalcTraceBatError() const {
    float fStat = std::max(GetViewStatToMovement() * 0.7f + GetViewStatToVelocity() * 0.3f, 1.0f);
    return KXMath::Divide(fStat, static_cast<float>(Single::HardValue()->i_MaxPlayerStat_Real));
}

// ---- not called by the game itself

float KXPlayerInfo::GetStatToAvePitch() const {
    auto listType = GetPitchType();
    float fTotal = 0;
    for (ePitchType eType : listType) fTotal += GetStatToPitch(eType);
    return KXMath::Divide(fTotal, static_cast<float>(listType.size()));
}
ePitchType KXPlayerInfo::GetPitchTypeToLowStat() const {
    ePitchType eWorst = ePitchType::None;
    float fWorst = static_cast<float>(Single::HardValue()->i_MaxPlayerStat_Real);
    for (ePitchType eType : GetPitchType())
        if (float fStat = GetStatToPitch(eType); fStat < fWorst) {
            fWorst = fStat;
            eWorst = eType;
        }
    return eWorst;
}
std::vector<ePitchType> KXPlayerInfo::GetPitchTypeToFast() const {
    auto listType = GetPitchType();
    std::erase_if(listType, [](ePitchType eType) { return !KXHardKXT::IsFastBall(eType); });
    return listType;
}
std::vector<ePitchType> KXPlayerInfo::GetPitchTypeToBreaking() const {
    auto listType = GetPitchType();
    std::erase_if(listType, [](ePitchType eType) { return !KXHardKXT::IsBreakingBall(eType); });
    return listType;
}
float KXPlayerInfo::GetStatToPitchBallSpeed(ePitchType eType) const {
    return OfPitcherMax(std::max(RealPitchStat(eType), 1.0f));
}
