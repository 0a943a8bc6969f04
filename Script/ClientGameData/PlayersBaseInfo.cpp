#include "Script/ClientGameData/PlayersBaseInfo.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/PlayersBoost.h"
#include "Script/ClientGameData/PlayersStatInfo.h"
#include "Script/Data/Rules/CalcStatPlayer.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Session/ServerInfo.h"

namespace ClientGameData {

using namespace PacketData;

// A card that is already held stays the same object, so that it keeps its new flag and screens may go on showing it.
void PlayersBaseInfo::SetData(ConnectAck& answer) {
    const std::vector<int64_t>& unseen = ServerInfo::Instance()->NewItem().ListPlayer;
    std::vector<Card> cards;
    for (const auto& record : answer.players) {
        const int64_t seq = record->Data->player_seq;
        Card card = GetPlayerDataBySeq(seq);
        if (!card) {
            card = std::make_shared<PlayerInfo>();
            card->m_IsNew = std::ranges::count(unseen, seq) > 0;
        }
        card->Own(record);
        cards.push_back(card);
    }
    mList = std::move(cards);
    ApplyBoosts();
    Notify();
}

PlayersBaseInfo::Card PlayersBaseInfo::GetPlayerDataBySeq(int64_t seq) const {
    for (const Card& card : mList)
        if (card->m_pd_PlayerData->player_seq == seq) return card;
    return nullptr;
}

PlayersBaseInfo::Card PlayersBaseInfo::GetPlayerDataByIdn(int cardID, bool isTemporaryCreate) const {
    for (const Card& card : mList)
        if (card->m_pd_PlayerData->player_idn == cardID) return card;
    if (!isTemporaryCreate) return nullptr;
    const auto* row = TableOf<PlayerCardTable>().Get_BasePlayerCardData(cardID);
    auto temporary = std::make_shared<PlayerInfo>();
    temporary->SetUnowned(cardID, BaseCradeLv(row ? row->CardGrade : eCardGrade::Invalid), 0);
    return temporary;
}

std::vector<PlayersBaseInfo::Card> PlayersBaseInfo::GetPlayerDataByPosition(eGroupPosition group) const {
    std::vector<Card> cards;
    for (const Card& card : mList)
        if (card->Table() && card->Table()->GroupPosition == group) cards.push_back(card);
    return cards;
}

bool PlayersBaseInfo::IsNewCard() const { return std::ranges::any_of(mList, &PlayerInfo::m_IsNew); }
void PlayersBaseInfo::MarkNew(PlayerInfo& card, bool isNew) const {
    if (std::exchange(card.m_IsNew, isNew) == isNew) return;
    PlayerPrefsInfo::NewItem& items = ServerInfo::Instance()->NewItem();
    items.ListPlayer.clear();
    for (const Card& held : mList)
        if (held->m_IsNew) items.ListPlayer.push_back(held->m_pd_PlayerData->player_seq);
    PlayerPrefsInfo::SetInfoByAccout(items);
}
bool PlayersBaseInfo::IsOpenShardShop() const { return std::ranges::any_of(mList, &PlayerInfo::IsShardUpgardeLevel); }

PlayersBaseInfo::Card PlayersBaseInfo::RecruitPlayer(const pd_PlayerReward& reward) {
    Card card = GetPlayerDataBySeq(reward.player_seq);
    if (card) {
        card->m_pd_PlayerData->player_exp += reward.player_exp;
        MarkNew(*card, false);
    } else {
        auto record = std::make_shared<pd_PlayerInfo>();
        record->Data = reward.CopyTo();
        Login().players.push_back(record);
        card = mList.emplace_back(std::make_shared<PlayerInfo>());
        card->Own(record);
        MarkNew(*card, true);
    }
    KeepUpWith(*card);
    return card;
}

PlayersBaseInfo::Card PlayersBaseInfo::LevelUp(const pd_PlayerInfo& result) {
    Card card = result.Data ? GetPlayerDataBySeq(result.Data->player_seq) : nullptr;
    if (!card) return nullptr;
    *card->m_owned = result;
    card->Own(card->m_owned);
    KeepUpWith(*card);
    return card;
}

void PlayersBaseInfo::SetShard(int64_t playerSeq, int64_t count) {
    if (Card card = GetPlayerDataBySeq(playerSeq)) card->m_owned->saved_shard = count;
}

void PlayersBaseInfo::ApplyBoosts() {
    const int level = Model<PlayersBoost>().mBoostLevel;
    for (const Card& card : mList) card->SetBoostLevel(level);
}

// A new highest level also lifts the boosted cards, so all stats are computed again.
void PlayersBaseInfo::KeepUpWith(const PlayerInfo& card) {
    int& boostLevel = Model<PlayersBoost>().mBoostLevel;
    boostLevel = std::max(boostLevel, card.OriginLevel());
    ApplyBoosts();
    Notify();
    Model<PlayersStatInfo>().Recompute();
}

// ---- the show list

void PlayersBaseInfo::CopyShowList() {
    m_showList.clear();
    for (const Card& card : mList) m_showList.push_back(card->m_pd_PlayerData->CopyTo());
}

std::shared_ptr<pd_PlayerData> PlayersBaseInfo::GetPlayerDataByShowList(int cardID) const {
    return FindRecord(m_showList, &pd_PlayerData::player_idn, cardID);
}

std::shared_ptr<pd_PlayerData> PlayersBaseInfo::RecruitPlayerByShowList(const pd_PlayerReward& reward) {
    auto shown = FindRecord(m_showList, &pd_PlayerData::player_seq, reward.player_seq);
    if (!shown) return m_showList.emplace_back(reward.CopyTo());
    shown->player_exp += reward.player_exp;
    return shown;
}

}  // namespace ClientGameData
