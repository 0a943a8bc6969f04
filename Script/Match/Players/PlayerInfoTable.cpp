#include "Script/Match/Players/PlayerInfoTable.h"

#include <stdexcept>

#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Records/Teams.h"

namespace {

std::shared_ptr<KXPlayerInfo> Build(const PacketData::pd_PlayerInfo& player, int64_t teamUID, int userLevel) {
    auto info = std::make_shared<KXPlayerInfo>();
    info->Set_ServerPlayerInfo(player, teamUID, userLevel);
    return info;
}
PacketData::pd_PlayerInfo CopyOf(const PacketData::pd_PlayerData& card) {  // an owned card is never changed by a match
    PacketData::pd_PlayerInfo player;
    player.Data = std::make_shared<PacketData::pd_PlayerData>(card);
    return player;
}

}  // namespace

bool PlayerInfoTable::AddPlayers(const ServerPlayers& players, int64_t teamUID, int userLevel) {
    std::vector<std::shared_ptr<KXPlayerInfo>> infos;
    for (const auto& player : players)
        if (player && player->Data) infos.push_back(Build(*player, teamUID, userLevel));
    Register(std::move(infos));
    return true;
}
bool PlayerInfoTable::AddPlayers(const OwnedCards& players, int64_t teamUID, int userLevel, int16_t minLevel,
                                 int16_t maxLevel) {
    std::vector<std::shared_ptr<KXPlayerInfo>> infos;
    for (const auto& row : players) {
        PacketData::pd_PlayerInfo player = CopyOf(*row);
        int16_t& level = player.Data->player_level;
        level = level < minLevel ? minLevel : std::min(level, maxLevel);
        infos.push_back(Build(player, teamUID, userLevel));
    }
    Register(std::move(infos));
    return true;
}
bool PlayerInfoTable::AddPlayers(const PacketData::CustomTeam& customTeam) {
    PlayerCardTable& cards = TableOf<PlayerCardTable>();
    std::vector<std::shared_ptr<KXPlayerInfo>> infos;
    for (int i = static_cast<int>(eEnterOrder::STARTTING_HITTER_1);
         i <= static_cast<int>(eEnterOrder::STARTTING_HITTER_9); ++i) {
        auto orderID = static_cast<eEnterOrder>(i);
        const StaticData::sd_PlayerCard* row = cards.Get_BasePlayerCardData(customTeam.GetCardID(orderID));
        if (!row) continue;
        PacketData::pd_PlayerData card;
        card.player_seq = customTeam.GetSeq(orderID);
        card.player_idn = row->CardUID;
        card.player_level = static_cast<int16_t>(KXHardKXT::BaseCradeLv(row->CardGrade));
        infos.push_back(Build(CopyOf(card), customTeam.TeamUID, 1));
    }
    Register(std::move(infos));
    return true;
}
void PlayerInfoTable::AddExerciesPlayer(const OwnedCards& players, int64_t teamUID, int userLevel, bool isMe) {
    std::vector<std::shared_ptr<KXPlayerInfo>> infos;
    for (const auto& card : players) {
        auto info = Build(CopyOf(*card), teamUID, userLevel);
        if (!isMe) info->PlayerSeq = -info->PlayerSeq;
        KXUtil::Log("KXPlayerInfo.PlayerSeq  : {0}", info->PlayerSeq);
        infos.push_back(std::move(info));
    }
    Register(std::move(infos));
}

void PlayerInfoTable::Register(std::vector<std::shared_ptr<KXPlayerInfo>> players) {
    for (size_t i = 0; i < players.size(); ++i) {
        int64_t seq = players[i]->PlayerSeq;
        bool twice = m_Data.Has(seq) || std::any_of(players.begin(), players.begin() + static_cast<std::ptrdiff_t>(i),
                                                    [&](const auto& other) { return other->PlayerSeq == seq; });
        if (twice) throw std::runtime_error(Format("The player {0} is registered already", seq));
    }
    for (auto& info : players) {
        int64_t seq = info->PlayerSeq;
        m_Data.Set(seq, std::move(info));
    }
}

std::shared_ptr<KXPlayerInfo> PlayerInfoTable::GetPlayerInfoData(int64_t playerSeq) const {
    const std::shared_ptr<KXPlayerInfo>* info = m_Data.Find(playerSeq);
    if (!info) throw std::runtime_error(Format("Can't find {0} in PlayerInfoTable", playerSeq));
    return *info;
}

// ---- not called by the game itself

void PlayerInfoTable::AddPlayerInfoData(int64_t playerSeq, std::shared_ptr<KXPlayerInfo> info) {
    if (!m_Data.Add(playerSeq, std::move(info)))
        throw std::runtime_error(Format("The player {0} is registered already", playerSeq));
}
