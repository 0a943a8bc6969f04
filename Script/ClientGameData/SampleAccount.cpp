#include "Script/ClientGameData/SampleAccount.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/Framework/Single.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/Account.h"
#include "Script/Records/Cards.h"
#include "Script/Records/GameConfig.h"
#include "Script/Records/LoginRecord.h"
#include "Script/Records/Quests.h"
#include "Script/Records/Rewards.h"
#include "Script/Records/SeasonPass.h"
#include "Script/Records/ServerTime.h"

namespace ClientGameData {

using namespace PacketData;

namespace {

struct SampleCard {
    int id;
    int16_t level;
    int copies;
};
// The first nine are the line-up, in the order of its slots. A card's sequence number is its place here, from 1.
constexpr SampleCard Cards[] = {
    {101, 7, 3},   {105, 6, 14}, {106, 7, 162}, {107, 5, 4}, {109, 9, 1},  {214, 6, 31}, {110, 6, 2},
    {111, 6, 9},   {112, 7, 88}, {102, 6, 80},  {103, 4, 3}, {104, 5, 12}, {108, 5, 47}, {114, 4, 9},
    {10029, 5, 6}, {205, 3, 1},  {206, 3, 10},  {210, 6, 1}, {212, 2, 2},  {314, 1, 1},
};
constexpr int BoostedCard = 103;

template<class T> T& Add(Records<T>& list) { return *list.emplace_back(std::make_shared<T>()); }

void AddCards(ConnectAck& answer) {
    for (const SampleCard& card : Cards) {
        pd_PlayerData& data = Require(Add(answer.players).Data);
        data.player_seq = static_cast<int64_t>(answer.players.size());
        data.player_idn = card.id;
        data.player_level = card.level;
        data.player_exp = card.copies;
    }
    answer.favorite_player_seq = 5;
    for (eLineupType type : {eLineupType::League1, eLineupType::League2, eLineupType::League3}) {
        pd_Lineup& lineup = Add(answer.lineup);
        lineup.lineup_idn = type;
        lineup.slot_player_seqs = {1, 2, 3, 4, 5, 6, 7, 8, 9};
        lineup.hitter_player_seqs = {8, 4, 7, 5, 3, 2, 9, 6, 1};
    }
    pd_PlayerLevelBoosting& boost = Add(answer.player_level_boosting_schedule);
    boost.player_idn = BoostedCard;
    boost.started_at = answer.ServerTime.Date();
    boost.boosting_day = 3;
}

void AddProfile(ConnectAck& answer) {
    pd_UserInfo& user = Require(answer.user_info);
    user.NickName = "Lanterns";
    user.bSetNickname = true;
    user.UserLevel = 6;
    user.UserExp = 120;
    user.TutorialProgress = 99;
    user.SelectedLineupIDN = eLineupType::League1;
    user.UseUniformIDN = 1;
    user.UseThumbIDN = 10001;
    user.UseFrameIDN = 20001;
    user.TotalPlayCount = 84;
    user.TotalWinCount = 51;
    user.DailyShopExpiredAt = answer.ServerTime.Date() + TimeSpan::Days(1);
    user.WeeklyShopExpiredAt = DateTime::Of(2026, 12, 21);
    for (int id : {1, 2, 10001, 10002, 10003, 10004, 20001}) Add(answer.appearance_info).appearance_idn = id;
    Require(answer.emoji_info).equip_emoji = Require(answer.emoji_info).emoji_idns = {1, 2, 3, 4};
    for (auto [type, amount] : {std::pair(eGoodsType::GEM, 340), std::pair(eGoodsType::GOLD, 12450),
                                std::pair(eGoodsType::QUEST, 5), std::pair(eGoodsType::SHARD, 0)}) {
        pd_Goods& goods = Add(answer.goods_info);
        goods.goods_idn = type;
        goods.goods_value = amount;
    }
}

void AddSeason(ConnectAck& answer) {
    pd_MatchInfo& match = Require(answer.match_info);
    pd_SeasonPassData& pass = Require(answer.seasonpass_new_info);
    match.season = pass.seasonpass_idn = 202612;
    match.elo_point = 1140;
    match.highest_elo_point = pass.season_best_elo = 1210;
    pass.score_point = 40;
    answer.seasonpass_started_at = DateTime::Of(2026, 12, 1);
    answer.seasonpass_end_at = DateTime::Of(2027, 1, 1);
    Require(answer.season_change_info);
    Require(answer.quest_info);
    for (int slot = 1; slot <= 5; ++slot) Add(Require(answer.reward_slot).slot_data).slot_idn = slot;
}

}  // namespace

std::shared_ptr<ConnectAck> SampleAnswer() {
    auto answer = std::make_shared<ConnectAck>();
    answer->account_idx = 7;
    answer->ServerTime = DateTime::Of(2026, 12, 16, 12);
    answer->join_date = DateTime::Of(2026, 11, 20);
    answer->is_eula_confirm = answer->facebook_confirm = true;
    GameConfig::SetData(GameConfig::Defaults());
    answer->GameConfigData = GameConfig::ToRecords();
    AddProfile(*answer);
    AddCards(*answer);
    AddSeason(*answer);
    return answer;
}

void FillModels(std::shared_ptr<ConnectAck> answer) {
    ServerClock::Instance().Fix(answer->ServerTime);
    GameConfig::SetData(answer->GameConfigData);
    LoginRecord& login = *Single::Login();
    login.m_ConnectAck = answer;
    login.AccountIdx = answer->account_idx;
    login.MyTeamName = Require(answer->user_info).NickName;
    GameDataManager::ClearData();
    GameDataManager::SetData(true, answer);
}

}  // namespace ClientGameData
