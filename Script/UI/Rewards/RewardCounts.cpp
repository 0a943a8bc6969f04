#include "Script/UI/Rewards/RewardCounts.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/Data/Rules/CalcStatPlayer.h"
#include "Script/Data/Tables/CardUpgradeTable.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Data/Tables/RewardBoxTable.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Records/Account.h"
#include "Script/Records/Clubs.h"
#include "Script/Records/GameConfig.h"

using namespace PacketData;
using ClientGameData::PlayersBaseInfo;
using Tcp::Session::Game::eChanceBuyType;

namespace RewardCounts {

namespace {

CardProgress Progress(const Reward& reward, int before, int after) {
    const eCardGrade grade = RowOf(reward).CardGrade;
    const PlayersBaseInfo::Card owned = ClientGameData::Model<PlayersBaseInfo>().GetPlayerDataByIdn(reward.player_idn);
    const int level = owned ? owned->OriginLevel() : BaseCradeLv(grade);
    const auto* upgrade = TableOf<CardUpgradeTable>().Get_CardUpgradeInfo(grade, level);
    return {before, after, level, upgrade && level < ShardLevel ? upgrade->UpgCondition : 0};
}

void SetOverReward(Reward& reward) {
    const int64_t shards = int64_t{TableOf<EliteShardTable>().Count(RowOf(reward).CardGrade)} * reward.over_exp;
    reward.over_reward = nullptr;
    if (shards < 1) return;
    reward.over_reward = std::make_shared<pd_Goods>();
    reward.over_reward->goods_idn = eGoodsType::SHARD;
    reward.over_reward->goods_value = shards;
}

}  // namespace

const StaticData::sd_PlayerCard& RowOf(const Reward& reward) {
    const auto* row = TableOf<PlayerCardTable>().Get_BasePlayerCardData(reward.player_idn);
    if (!row) throw std::out_of_range(Format("A reward holds the unknown card {0}", reward.player_idn));
    return *row;
}

CardProgress AdvanceShownCard(const Reward& reward) {
    const auto shown = ClientGameData::Model<PlayersBaseInfo>().GetPlayerDataByShowList(reward.player_idn);
    const int before = shown ? shown->player_exp : 0;
    return Progress(reward, before,
                    ClientGameData::Model<PlayersBaseInfo>().RecruitPlayerByShowList(reward)->player_exp);
}

CardProgress PreviewCard(const Reward& reward) {
    const PlayersBaseInfo::Card owned = ClientGameData::Model<PlayersBaseInfo>().GetPlayerDataByIdn(reward.player_idn);
    const int before = owned ? owned->m_pd_PlayerData->player_exp : 0;
    return Progress(reward, before, before + reward.player_exp);
}

std::shared_ptr<Reward> CreatePlayerReward(int cardID, int count) {
    auto reward = std::make_shared<Reward>();
    reward->player_idn = cardID;
    const PlayersBaseInfo::Card owned = ClientGameData::Model<PlayersBaseInfo>().GetPlayerDataByIdn(cardID);
    const int room = owned ? owned->RemainCardCount(count)
                           : TableOf<CardUpgradeTable>().Get_MaxReaminExp(RowOf(*reward).CardGrade, 0, count);
    reward->over_exp = Clamp(-room, 0, count);
    reward->player_exp = count - reward->over_exp;
    SetOverReward(*reward);
    return reward;
}

void SetOverReward(Result& result) {
    for (const auto& reward : result.add_players)
        if (reward->over_exp > 0) SetOverReward(*reward);
}

int64_t OverShardTotal(const Result& result) {
    int64_t total = 0;
    for (const auto& reward : result.add_players)
        if (reward->over_reward) total += reward->over_reward->goods_value;
    return total;
}

void RestructChaneReward(Result& result) {
    const pd_ChanceRewardInfo& chance = *result.add_chanceReward;
    if (chance.reward_data->buy_type != eChanceBuyType::None)
        chance.reward_data->total_refresh_count = GameConfig::ChanceRewardBoxMaxRefreshCount();
    Log("exclude_player " + chance.reward_data->exclude_player);
    result.add_players.clear();  // the cards stand in the order of the slots
    for (const auto& slot : chance.reward_players)
        result.add_players.push_back(CreatePlayerReward(slot->player_idn, slot->player_count));
    result.add_goods = chance.reward_goods;
}

std::shared_ptr<Result> ResultOf(const pd_ClubLeagueReward& reward) {
    auto chance = std::make_shared<pd_ChanceRewardInfo>();
    pd_ChanceRewardData& data = *(chance->reward_data = std::make_shared<pd_ChanceRewardData>());
    data.chest_type = KXUtil::GetClubLeagueChestType(reward.rank);
    data.buy_type = eChanceBuyType::None;
    data.remain_refresh_count = reward.remain_refresh_count;
    data.exclude_player = reward.exclude_player;
    data.total_refresh_count = reward.win_count;

    const std::pair<int32_t, int32_t> slots[] = {
        {reward.slot1_player_idn, reward.slot1_player_count}, {reward.slot2_player_idn, reward.slot2_player_count},
        {reward.slot3_player_idn, reward.slot3_player_count}, {reward.slot4_player_idn, reward.slot4_player_count},
        {reward.slot5_player_idn, reward.slot5_player_count}, {reward.slot6_player_idn, reward.slot6_player_count},
        {reward.slot7_player_idn, reward.slot7_player_count}, {reward.slot8_player_idn, reward.slot8_player_count},
        {reward.slot9_player_idn, reward.slot9_player_count}, {reward.slot10_player_idn, reward.slot10_player_count}};
    for (int32_t number = 0; const auto& [cardID, count] : slots) {
        ++number;
        if (cardID == 0) continue;
        auto& slot = *chance->reward_players.emplace_back(std::make_shared<pd_ChanceRewardPlayers>());
        slot.slot_idn = number;
        slot.player_idn = cardID;
        slot.player_count = count;
    }

    auto result = std::make_shared<Result>();
    result->add_chanceReward = chance;
    // The reward must open as a replace chest, or it could not be confirmed: a row of another kind goes by the rank.
    const eChestType listed =
        Extensions::GetChestType(TableOf<RewardBoxTable>().Get_RewardBoxInfo(reward.chest_idn).ChestType);
    result->chestType = Extensions::IsReplaceChest(listed) ? listed : data.chest_type;
    return result;
}

}  // namespace RewardCounts
