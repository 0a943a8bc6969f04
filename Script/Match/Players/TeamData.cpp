#include "Script/Match/Players/TeamData.h"

#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Records/Teams.h"

namespace {

template<class K, class V> K KeyOf(const OrderedMap<K, V>& map, const V& value) {
    for (const auto& [key, held] : map)
        if (held == value) return key;
    return K{};
}

void CountInCell(std::vector<int32_t>& cells, int amount) {
    const KXUIStrikeZone* zone = Single::StrikeZone();
    int cell = zone ? zone->GetSwingHotZonePoint() : -1;
    if (cell >= 0 && static_cast<size_t>(cell) < cells.size()) cells[static_cast<size_t>(cell)] += amount;
}

}  // namespace

TeamData::TeamData()
    : AI(std::make_shared<PacketData::pd_AIDifficulty>()),
      m_pNowHotZone(std::make_shared<PacketData::pd_HotZoneData>()) {}

void TeamData::Initialize() {
    TeamData fresh;
    CopyOfRecordTo(&fresh);
    e3DOutGameToHomeGround = eHomeGround::None;
}

std::shared_ptr<TeamData> TeamData::DeepCopy() const {
    auto copy = std::make_shared<TeamData>();
    copy->CopyTo(this);
    return copy;
}
void TeamData::CopyTo(const TeamData* source) {
    if (!source) return;
    TeamUID = source->TeamUID;
    strUniformInfo = source->strUniformInfo;
    iTeamRank = source->iTeamRank;
    AI = source->AI;
    eStartPitcher = source->eStartPitcher;
    dicEnterPlayer = source->dicEnterPlayer;
    dicDefPosToOrder = source->dicDefPosToOrder;
    CopyOfRecordTo(source);
}
void TeamData::CopyOfRecordTo(const TeamData* source) {
    if (!source) return;
    dicRecordInfo = source->dicRecordInfo;
    listRecordToHomerun = source->listRecordToHomerun;
    HoldPitchers = source->HoldPitchers;
    eWinPitcher = source->eWinPitcher;
    eLosePitcher = source->eLosePitcher;
    eSavePitcher = source->eSavePitcher;
    iTotalScore = source->iTotalScore;
    iTotalHits = source->iTotalHits;
    iTotalErrors = source->iTotalErrors;
    iTotalBasesOnBalls = source->iTotalBasesOnBalls;
    iTotalSteals = source->iTotalSteals;
    iTotalDeadBalls = source->iTotalDeadBalls;
    iTotalHomeRuns = source->iTotalHomeRuns;
    iTotalStrikeOuts = source->iTotalStrikeOuts;
    iTotalHitsToBase1 = source->iTotalHitsToBase1;
    iTotalHitsToBase2 = source->iTotalHitsToBase2;
    iTotalHitsToBase3 = source->iTotalHitsToBase3;
    iTotalHitsToBaseHome = source->iTotalHitsToBaseHome;
    iTotalSacrificeFly = source->iTotalSacrificeFly;
    iTotalSacrificeBunt = source->iTotalSacrificeBunt;
}

int TeamData::GetThrowDelayTic() const { return KXUtil::RandomRange(AI->DelayThrowMinTic, AI->DelayThrowMaxTic); }

// ---- the line-up

eDefensePosition TeamData::GetDefensePosition(eEnterOrder orderID) const { return dicDefPosToOrder.Get(orderID); }
eEnterOrder TeamData::GetOrder(int64_t playerSeq) const { return KeyOf(dicEnterPlayer, playerSeq); }
eEnterOrder TeamData::GetPitcherOrder(int64_t playerSeq) const {
    for (int i = 1; i <= 4; ++i) {
        const int64_t* seq = dicEnterPlayer.Find(static_cast<eEnterOrder>(i));
        if (seq && *seq == playerSeq) return static_cast<eEnterOrder>(i);
    }
    return eEnterOrder::NONE;
}

// ---- statistics

void TeamData::AddScore(int inning, eEnterOrder who, int amount) {
    iTotalScore += amount;
    GetRecordInfo(inning).AddScore(who, amount);
}
void TeamData::AddHits(int inning, eEnterOrder who, eBASE safeBase, int amount) {
    iTotalHits += amount;
    GetRecordInfo(inning).AddHits(who, amount);
    switch (safeBase) {
    case eBASE::BASE_HOME: ++iTotalHitsToBaseHome; break;
    case eBASE::BASE_1: ++iTotalHitsToBase1; break;
    case eBASE::BASE_2: ++iTotalHitsToBase2; break;
    case eBASE::BASE_3: ++iTotalHitsToBase3; break;
    default: break;
    }
}
void TeamData::AddError(int inning, eEnterOrder who, int amount) {
    iTotalErrors += amount;
    GetRecordInfo(inning).AddError(who, amount);
}
void TeamData::AddBasesOnBalls(int inning, eEnterOrder who, int amount) {
    iTotalBasesOnBalls += amount;
    GetRecordInfo(inning).AddBasesOnBalls(who, amount);
}
void TeamData::AddSteal(int inning, eEnterOrder who, int amount) {
    iTotalSteals += amount;
    GetRecordInfo(inning).AddSteal(who, amount);
}
void TeamData::AddDeadBall(int inning, eEnterOrder who, int amount) {
    iTotalDeadBalls += amount;
    GetRecordInfo(inning).AddDeadBall(who, amount);
}
void TeamData::AddHomerun(int inning, eEnterOrder who, int amount) {
    iTotalHomeRuns += amount;
    GetRecordInfo(inning).AddHomerun(who, amount);
    listRecordToHomerun.push_back(who);
}
void TeamData::AddStrikeOut(int inning, eEnterOrder who, int amount) {
    iTotalStrikeOuts += amount;
    GetRecordInfo(inning).AddStrikeOut(who, amount);
}

void TeamData::SetHotZoneSwing(bool adds) {
    if (m_pNowHotZone) CountInCell(m_pNowHotZone->swing_data, adds ? 1 : -1);
}
void TeamData::SetHitHotZone() {
    if (m_pNowHotZone) CountInCell(m_pNowHotZone->hit_data, 1);
}

// ---- not called by the game itself

int64_t TeamData::GetPlayerSeqIDToDefensePosition(eDefensePosition position) const {
    for (const auto& [orderID, held] : dicDefPosToOrder)
        if (held == position)
            if (const int64_t* seq = dicEnterPlayer.Find(orderID)) return *seq;
    return 0;
}
eEnterOrder TeamData::GetOrderIDToDefensePosition(eDefensePosition position) const {
    return KeyOf(dicDefPosToOrder, position);
}
bool TeamData::IsOrderPlayer(int64_t playerSeq) const {
    for (const auto& entry : dicEnterPlayer)
        if (entry.second == playerSeq) return true;
    return false;
}
void TeamData::ReSetStartPitcher(int pitcherSlotID) {
    eStartPitcher = KXHardKXT::GetOrderIDToPitcherSlotID(pitcherSlotID);
    eEnterOrder before = GetOrderIDToDefensePosition(eDefensePosition::PITCHER);
    if (before == eEnterOrder::NONE) return;
    dicDefPosToOrder.Remove(before);
    dicDefPosToOrder.Set(eStartPitcher, eDefensePosition::PITCHER);
}
