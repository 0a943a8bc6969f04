#include "Models.h"

#include "Script/Records/Cards.h"
#include "Script/Records/GameConfig.h"
#include "Script/Records/Quests.h"
#include "Script/Records/SeasonPass.h"
#include "Script/Session/ServerInfo.h"

namespace {

struct Card {
    int id;
    int16_t level;
    int copies;
};
constexpr Card Cards[] = {
    {101, 7, 3}, {105, 6, 14}, {106, 7, 162}, {107, 5, 4}, {109, 9, 1},  {214, 6, 31}, {110, 6, 2},
    {111, 6, 9}, {112, 7, 88}, {102, 6, 80},  {103, 4, 3}, {104, 5, 12}, {108, 5, 47}, {114, 4, 9},
    {211, 5, 6}, {205, 3, 1},  {206, 3, 10},  {210, 6, 1}, {212, 2, 2},  {202, 1, 1},
};

void AddCards(ConnectAck& answer) {
    for (const Card& card : Cards) {
        pd_PlayerData& data = Require(answer.players.emplace_back(std::make_shared<pd_PlayerInfo>())->Data);
        data.player_seq = std::ssize(answer.players);
        data.player_idn = card.id;
        data.player_level = card.level;
        data.player_exp = card.copies;
    }
    answer.lineup = {Make<pd_Lineup>([](auto& lineup) {
        lineup.lineup_idn = eLineupType::League1;
        lineup.slot_player_seqs = {1, 2, 3, 4, 5, 6, 7, 8, 9};
        lineup.hitter_player_seqs = {8, 4, 7, 5, 3, 2, 9, 6, 1};
    })};
}

}  // namespace

Models::Models() : answer(std::make_shared<ConnectAck>()) {
    Single::TableData()->LoadTables();
    ServerClock::Instance().Fix(Noon);
    GameConfig::SetData(GameConfig::Defaults());

    answer->GameConfigData = GameConfig::ToRecords();
    answer->account_idx = Me;
    answer->ServerTime = Noon;
    answer->join_date = DateTime::Of(2026, 11, 20);
    answer->seasonpass_end_at = DateTime::Of(2027, 1, 1);
    pd_UserInfo& user = Require(answer->user_info);
    user.NickName = "Lanterns";
    user.UserLevel = 6;
    user.SelectedLineupIDN = eLineupType::League1;
    user.DailyShopExpiredAt = user.WeeklyShopExpiredAt = DateTime::Of(2030, 1, 1);
    pd_MatchInfo& match = Require(answer->match_info);
    match.season = Require(answer->seasonpass_new_info).seasonpass_idn = 202612;
    match.elo_point = 1140;
    match.highest_elo_point = 1210;
    Require(answer->quest_info);
    AddCards(*answer);
    On<Connect>([this](const Connect& /*request*/, ConnectAck& ack) { ack = *answer; });
}

void Models::LogIn() {
    ServerInfo& session = *ServerInfo::Instance();
    session.ServerURL = ScriptedServer::Address;
    ASSERT_TRUE(game.Finish(session.LoginToServer("token", "id", LoginPlatform::Guest)));
    Settle();
}

void Models::Refill() {
    GameDataManager::SetData(false, ServerInfo::Instance()->m_ConnectAck);
    Settle();
}

void Models::SetTime(DateTime time) {
    ServerClock::Instance().Fix(time);
    Settle();
}
