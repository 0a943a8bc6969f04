#include "Script/Match/Players/PlayerInfoTable.h"

#include <stdexcept>

#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Records/Teams.h"

namespace {

std::shared_ptr<KXPlayerInfo> Build(const PacketData::pd_PlayerInfo& player, int64_t iTeamUID, int iUserLevel) {
    auto pInfo = std::make_shared<KXPlayerInfo>();
    pInfo->Set_ServerPlayerInfo(player, iTeamUID, iUserLevel);
    return pInfo;
}
PacketData::pd_PlayerInfo CopyOf(const PacketData::pd_PlayerData& card) {  // an owned card is never changed by a match
    PacketData::pd_PlayerInfo player;
    player.Data = std::make_shared<PacketData::pd_PlayerData>(card);
    return player;
}

}  // namespace

bool PlayerInfoTable::AddPlayers(const ServerPlayers& players, int64_t iTeamUID, int iUserLevel) {
    std::vector<std::shared_ptr<KXPlayerInfo>> listPlayer;
    for (const auto& pPlayer : players)
        if (pPlayer && pPlayer->Data) listPlayer.push_back(Build(*pPlayer, iTeamUID, iUserLevel));
    Register(std::move(listPlayer));
    return true;
}
bool PlayerInfoTable::AddPlayers(const OwnedCards& players, int64_t iTeamUID, int iUserLevel, int16_t iMinLevel,
                                 int16_t iMaxLevel) {
    std::vector<std::shared_ptr<KXPlayerInfo>> listPlayer;
    for (const auto& pCard : players) {
        PacketData::pd_PlayerInfo player = CopyOf(*pCard);
        int16_t& iLevel = player.Data->player_level;
        iLevel = iLevel < iMinLevel ? iMinLevel : std::min(iLevel, iMaxLevel);
        listPlayer.push_back(Build(player, iTeamUID, iUserLevel));
    }
    Register(std::move(listPlayer));
    return true;
}
bool PlayerInfoTable::AddPlayers(const PacketData::CustomTeam& customTeam) {
    PlayerCardTable& cards = TableOf<PlayerCardTable>();
    std::vector<std::shared_ptr<KXPlayerInfo>> listPlayer;
    for (int i = static_cast<int>(eEnterOrder::STARTTING_HITTER_1);
         i <= static_cast<int>(eEnterOrder::STARTTING_HITTER_9); ++i) {
        auto eOrder = static_cast<eEnterOrder>(i);
        const StaticData::sd_PlayerCard* pCard = cards.Get_BasePlayerCardData(customTeam.GetCardID(eOrder));
        if (!pCard) continue;
        PacketData::pd_PlayerData card;
        card.player_seq = customTeam.GetSeq(eOrder);
        card.player_idn = pCard->CardUID;
        card.player_level = static_cast<int16_t>(KXHardKXT::BaseCradeLv(pCard->CardGrade));
        listPlayer.push_back(Build(CopyOf(card), customTeam.TeamUID, 1));
    }
    Register(std::move(listPlayer));
    return true;
}
void PlayerInfoTable::AddExerciesPlayer(const OwnedCards& players, int64_t iTeamUID, int iUserLevel, bool isMe) {
    std::vector<std::shared_ptr<KXPlayerInfo>> listPlayer;
    for (const auto& pCard : players) {
        auto pInfo = Build(CopyOf(*pCard), iTeamUID, iUserLevel);
        if (!isMe) pInfo->PlayerSeq = -pInfo->PlayerSeq;
        KXUtil::Log("KXPlayerInfo.PlayerSeq  : {0}", pInfo->PlayerSeq);
        listPlayer.push_back(std::move(pInfo));
    }
    Register(std::move(listPlayer));
}

void PlayerInfoTable::Register(std::vector<std::shared_ptr<KXPlayerInfo>> listPlayer) {
    for (size_t i = 0; i < listPlayer.size(); ++i) {
        int64_t iSeq = listPlayer[i]->PlayerSeq;
        bool bTwice =
            m_Data.Has(iSeq) || std::any_of(listPlayer.begin(), listPlayer.begin() + static_cast<std::ptrdiff_t>(i),
                                            [&](const auto& pOther) { return pOther->PlayerSeq == iSeq; });
        if (bTwice) throw std::runtime_error(Format("The player {0} is registered already", iSeq));
    }
    for (auto& pInfo : listPlayer) {
        int64_t iSeq = pInfo->PlayerSeq;
        m_Data.Set(iSeq, std::move(pInfo));
    }
}

std::shared_ptr<KXPlayerInfo> PlayerInfoTable::GetPlayerInfoData(int64_t iPlayerSeq) const {
    const std::shared_ptr<KXPlayerInfo>* pInfo = m_Data.Find(iPlayerSeq);
    if (!pInfo) throw std::runtime_error(Format("Can't find {0} in PlayerInfoTable", iPlayerSeq));
    return *pInfo;
}

// ---- not called by the game itself

void PlayerInfoTable::AddPlayerInfoData(int64_t iPlayerSeq, std::shared_ptr<KXPlayerInfo> pInfo) {
    if (!m_Data.Add(iPlayerSeq, std::move(pInfo)))
        throw std::runtime_error(Format("The player {0} is registered already", iPlayerSeq));
}
