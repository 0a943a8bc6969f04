#include "server/Account.h"

#include "Script/Data/Rules/CalcStatPlayer.h"
#include "Script/Data/Tables/LeagueTables.h"
#include "Script/Network/Messages/Relay.h"
#include "engine/data/Bson.h"
#include "engine/reflect/Describe.h"
#include "server/Economy/Loot.h"
#include "server/ServerRules.h"

DESCRIBE(Server::OwnedCard)
DESCRIBE(Server::Access)
DESCRIBE(Server::ChanceChest)
DESCRIBE(Server::QuestState)
DESCRIBE(Server::AchievementState)
DESCRIBE(Server::AdvertLadder)
DESCRIBE(Server::ShopState)
DESCRIBE(Server::CustomPackage)
DESCRIBE(Server::PiggyBank)
DESCRIBE(Server::OfferState)
DESCRIBE(Server::EventState)
DESCRIBE(Server::RunningMatch)
DESCRIBE(Server::Dispute)
DESCRIBE(Server::RankedReward)
DESCRIBE(Server::RankedNews)
DESCRIBE(Server::RankedState)
DESCRIBE(Server::LeagueReward)
DESCRIBE(Server::ClubState)
DESCRIBE(Server::ComputerState)
DESCRIBE(Server::Account)

namespace Server {

Account Account::Read(int64_t idx, const Bytes& record) {
    Account account = FromBson<Account>(record);
    if (account.idx != idx || account.cards.empty() || !account.Lineup(account.user.SelectedLineupIDN))
        throw DataError(Format("The record of account {0} is damaged", idx));
    return account;
}

int Account::League() const { return Table<LeagueInfoTable>().Get_LeagueTier(match.elo_point); }

int Account::HighestLeague() const { return Table<LeagueInfoTable>().Get_LeagueTier(match.highest_elo_point); }

bool Account::IsNewUser() const { return user.TotalPlayCount < Rules().NewUserMatches; }

bool Account::Owns(pe_ItemType type, int32_t idn) const {
    if (type == pe_ItemType::Emoji) return Contains(emojis.emoji_idns, idn);
    return Contains(looks, idn) && PriceOfLook(type, idn);
}

const OwnedCard& Account::FavoriteCard() const {
    return *std::max_element(cards.begin(), cards.end(), [](const OwnedCard& a, const OwnedCard& b) {
        return a.statistics.play_count < b.statistics.play_count;
    });
}

int Account::HighestCardLevel() const {
    int highest = 0;
    for (const OwnedCard& card : cards) highest = std::max(highest, card.level);
    return highest;
}

std::vector<std::shared_ptr<pd_Goods>> Account::GoodsTotals() const {
    using enum eGoodsType;
    std::vector<std::shared_ptr<pd_Goods>> totals;
    for (eGoodsType type : {GEM, GOLD, QUEST, SHARD}) totals.push_back(Shared(Goods(type, goods.Get(type))));
    return totals;
}

std::shared_ptr<pd_PlayerInfo> Account::CardInfo(const OwnedCard& card) const {
    auto info = std::make_shared<pd_PlayerInfo>();
    info->Data = std::make_shared<pd_PlayerData>();
    info->Data->player_seq = card.seq;
    info->Data->player_idn = card.idn;
    info->Data->player_level = static_cast<int16_t>(card.level);
    info->Data->player_exp = card.copies;
    info->Stats = Shared(CalcStatPlayer(CardRow(card.idn), card.level, user.UserLevel));
    info->saved_shard = card.savedShards;
    return info;
}

std::vector<std::shared_ptr<pd_PlayerInfo>> Account::CardInfos() const {
    std::vector<std::shared_ptr<pd_PlayerInfo>> infos;
    for (const OwnedCard& card : cards) infos.push_back(CardInfo(card));
    return infos;
}

std::vector<std::shared_ptr<pd_PlayerInfo>> Account::SelectedCardInfos() const {
    std::vector<std::shared_ptr<pd_PlayerInfo>> infos;
    for (int64_t seq : SelectedLineup().slot_player_seqs)
        infos.push_back(CardInfo(*FindBy(cards, &OwnedCard::seq, seq)));
    return infos;
}

std::vector<std::shared_ptr<pd_Appearance>> Account::Appearances() const {
    std::vector<std::shared_ptr<pd_Appearance>> appearances;
    for (int32_t idn : looks) appearances.emplace_back(std::make_shared<pd_Appearance>())->appearance_idn = idn;
    return appearances;
}

}  // namespace Server
