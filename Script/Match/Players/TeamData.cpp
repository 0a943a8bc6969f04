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

void CountInCell(std::vector<int32_t>& listCells, int iAdd) {
    const KXUIStrikeZone* pZone = Single::StrikeZone();
    int iCell = pZone ? pZone->GetSwingHotZonePoint() : -1;
    if (iCell >= 0 && static_cast<size_t>(iCell) < listCells.size()) listCells[static_cast<size_t>(iCell)] += iAdd;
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
    auto pCopy = std::make_shared<TeamData>();
    pCopy->CopyTo(this);
    return pCopy;
}
void TeamData::CopyTo(const TeamData* pSource) {
    if (!pSource) return;
    TeamUID = pSource->TeamUID;
    strUniformInfo = pSource->strUniformInfo;
    iTeamRank = pSource->iTeamRank;
    AI = pSource->AI;
    eStartPitcher = pSource->eStartPitcher;
    dicEnterPlayer = pSource->dicEnterPlayer;
    dicDefPosToOrder = pSource->dicDefPosToOrder;
    CopyOfRecordTo(pSource);
}
void TeamData::CopyOfRecordTo(const TeamData* pSource) {
    if (!pSource) return;
    dicRecordInfo = pSource->dicRecordInfo;
    listRecordToHomerun = pSource->listRecordToHomerun;
    HoldPitchers = pSource->HoldPitchers;
    eWinPitcher = pSource->eWinPitcher;
    eLosePitcher = pSource->eLosePitcher;
    eSavePitcher = pSource->eSavePitcher;
    iTotalScore = pSource->iTotalScore;
    iTotalHits = pSource->iTotalHits;
    iTotalErrors = pSource->iTotalErrors;
    iTotalBasesOnBalls = pSource->iTotalBasesOnBalls;
    iTotalSteals = pSource->iTotalSteals;
    iTotalDeadBalls = pSource->iTotalDeadBalls;
    iTotalHomeRuns = pSource->iTotalHomeRuns;
    iTotalStrikeOuts = pSource->iTotalStrikeOuts;
    iTotalHitsToBase1 = pSource->iTotalHitsToBase1;
    iTotalHitsToBase2 = pSource->iTotalHitsToBase2;
    iTotalHitsToBase3 = pSource->iTotalHitsToBase3;
    iTotalHitsToBaseHome = pSource->iTotalHitsToBaseHome;
    iTotalSacrificeFly = pSource->iTotalSacrificeFly;
    iTotalSacrificeBunt = pSource->iTotalSacrificeBunt;
}

int TeamData::GetThrowDelayTic() const { return KXUtil::RandomRange(AI->DelayThrowMinTic, AI->DelayThrowMaxTic); }

// ---- the line-up

eDefensePosition TeamData::GetDefensePosition(eEnterOrder eOrder) const { return dicDefPosToOrder.Get(eOrder); }
eEnterOrder TeamData::GetOrder(int64_t iPlayerSeq) const { return KeyOf(dicEnterPlayer, iPlayerSeq); }
eEnterOrder TeamData::GetPitcherOrder(int64_t iPlayerSeq) const {
    for (int i = 1; i <= 4; ++i) {
        const int64_t* pSeq = dicEnterPlayer.Find(static_cast<eEnterOrder>(i));
        if (pSeq && *pSeq == iPlayerSeq) return static_cast<eEnterOrder>(i);
    }
    return eEnterOrder::NONE;
}

// ---- statistics

void TeamData::AddScore(int iInning, eEnterOrder eWho, int iAdd) {
    iTotalScore += iAdd;
    GetRecordInfo(iInning).AddScore(eWho, iAdd);
}
void TeamData::AddHits(int iInning, eEnterOrder eWho, eBASE eSafeBase, int iAdd) {
    iTotalHits += iAdd;
    GetRecordInfo(iInning).AddHits(eWho, iAdd);
    switch (eSafeBase) {
    case eBASE::BASE_HOME: ++iTotalHitsToBaseHome; break;
    case eBASE::BASE_1: ++iTotalHitsToBase1; break;
    case eBASE::BASE_2: ++iTotalHitsToBase2; break;
    case eBASE::BASE_3: ++iTotalHitsToBase3; break;
    default: break;
    }
}
void TeamData::AddError(int iInning, eEnterOrder eWho, int iAdd) {
    iTotalErrors += iAdd;
    GetRecordInfo(iInning).AddError(eWho, iAdd);
}
void TeamData::AddBasesOnBalls(int iInning, eEnterOrder eWho, int iAdd) {
    iTotalBasesOnBalls += iAdd;
    GetRecordInfo(iInning).AddBasesOnBalls(eWho, iAdd);
}
void TeamData::AddSteal(int iInning, eEnterOrder eWho, int iAdd) {
    iTotalSteals += iAdd;
    GetRecordInfo(iInning).AddSteal(eWho, iAdd);
}
void TeamData::AddDeadBall(int iInning, eEnterOrder eWho, int iAdd) {
    iTotalDeadBalls += iAdd;
    GetRecordInfo(iInning).AddDeadBall(eWho, iAdd);
}
void TeamData::AddHomerun(int iInning, eEnterOrder eWho, int iAdd) {
    iTotalHomeRuns += iAdd;
    GetRecordInfo(iInning).AddHomerun(eWho, iAdd);
    listRecordToHomerun.push_back(eWho);
}
void TeamData::AddStrikeOut(int iInning, eEnterOrder eWho, int iAdd) {
    iTotalStrikeOuts += iAdd;
    GetRecordInfo(iInning).AddStrikeOut(eWho, iAdd);
}

void TeamData::SetHotZoneSwing(bool bAdd) {
    if (m_pNowHotZone) CountInCell(m_pNowHotZone->swing_data, bAdd ? 1 : -1);
}
void TeamData::SetHitHotZone() {
    if (m_pNowHotZone) CountInCell(m_pNowHotZone->hit_data, 1);
}

// ---- not called by the game itself

int64_t TeamData::GetPlayerSeqIDToDefensePosition(eDefensePosition ePos) const {
    for (const auto& [eOrder, eHeld] : dicDefPosToOrder)
        if (eHeld == ePos)
            if (const int64_t* pSeq = dicEnterPlayer.Find(eOrder)) return *pSeq;
    return 0;
}
eEnterOrder TeamData::GetOrderIDToDefensePosition(eDefensePosition ePos) const { return KeyOf(dicDefPosToOrder, ePos); }
bool TeamData::IsOrderPlayer(int64_t iPlayerSeq) const {
    for (const auto& entry : dicEnterPlayer)
        if (entry.second == iPlayerSeq) return true;
    return false;
}
void TeamData::ReSetStartPitcher(int iPitcherSlotID) {
    eStartPitcher = KXHardKXT::GetOrderIDToPitcherSlotID(iPitcherSlotID);
    eEnterOrder eBefore = GetOrderIDToDefensePosition(eDefensePosition::PITCHER);
    if (eBefore == eEnterOrder::NONE) return;
    dicDefPosToOrder.Remove(eBefore);
    dicDefPosToOrder.Set(eStartPitcher, eDefensePosition::PITCHER);
}
