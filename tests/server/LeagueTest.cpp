// The club league's week and the two rankings: the server's calendar against the client's, and what ranks pay.
#include "Script/ClientGameData/ClubGroup.h"
#include "Script/ClientGameData/ClubLeague.h"
#include "Script/ClientGameData/VexorLeague.h"
#include "Script/Data/Tables/LeagueTables.h"
#include "Script/Data/Tables/RewardBoxTable.h"
#include "Script/Data/Texts/Extensions.h"
#include "server/Leagues/ClubLeague.h"
#include "server/Leagues/RankedLeague.h"
#include "tests/server/ClubPlayers.h"

namespace Server {
namespace {

using ClientGameData::ClubGroup;
using LeagueModel = ClientGameData::ClubLeague;
using enum eClubLeagueState;

const DateTime Monday = DateTime::Of(2026, 12, 21);  // of week 156
const DateTime RankedEnd = DateTime::Of(2026, 12, 30, 17), NewYear = DateTime::Of(2027, 1, 1);

// A club of ten that has entered the league, led by a real client.
struct EnteredClub {
    explicit EnteredClub(ServerOptions options = {}) : server((options.date = Monday + TimeSpan::Hours(9), options)) {
        club = ann.Ask(Founding("Kites"))->club_idx;
        AddMembers(server, club, 9);
        EXPECT_TRUE(ann.Ask(ClubLeagueReserve())->is_success);
        ann.LogIn();
    }
    void GoTo(DateTime time) {
        server.SetTime(time);
        server.Step(1);
        ann.Settle();
    }
    bool Play(pe_GameResult result) {
        bool allowed = false;
        server.Game().Transact([&](Transaction& transaction) {
            Call& call = *transaction.Open(ann.idx);
            if (!(allowed = MayPlayClubLeague(call))) return;
            RunningMatch match;
            BeginClubLeagueMatch(call, match);
            CountClubLeagueMatch(call, match, result);
        });
        return allowed;
    }
    LeagueCalendar ServersCalendar() {
        LeagueCalendar calendar{};
        server.Game().Transact([&](Transaction& transaction) { calendar = LeagueNow(transaction); });
        return calendar;
    }
    std::string ClientsCalendar() {
        return ann.Do(
            [] { return Format("{0} {1}", Model<LeagueModel>().m_ClubLeagueIdx, Model<LeagueModel>().State); });
    }
    // What the league's screen does when it shows a result.
    int TrophiesAfterResultScreen() {
        ann.Do([] { Run(Model<LeagueModel>().IUpdate_PreLeagueGroupInfo(Model<LeagueModel>().m_ClubLeagueIdx - 1)); });
        ann.Settle();
        return ann.Do([] {
            Model<ClubGroup>().Update_ClubLeagueTrophy(Model<LeagueModel>().m_PrevClubLeagueGroup);
            return Model<ClubGroup>().m_ClubInfo->clubleague_trophy;
        });
    }

    TestServer server;
    ModelClient ann{server, "ann"};
    int64_t club = 0;
};

// The client closes entries 10 s and play 30 minutes before the server does, and the server is 2 s ahead of its clock.
TEST(ClubLeague, TheClientsCalendarStaysWithTheServers) {
    struct Moment {
        TimeSpan sinceMonday;
        eClubLeagueState before, after;
        bool clientIsEarly;
    };
    const Moment moments[] = {
        {LeagueCalendar::EntryCloses, Reserve, WaitPlayable, true},
        {LeagueCalendar::PlayOpens, WaitPlayable, Playable, false},
        {LeagueCalendar::PlayCloses, Playable, EndAdjustment, true},
        {LeagueCalendar::Week, EndAdjustment, Reserve, false},
    };
    for (const bool asksOnTheWay : {false, true}) {
        EnteredClub s;
        for (const int week : {156, 157, 168}) {  // New Year is in the second; then ten weeks are slept through
            for (const Moment& moment : moments) {
                for (const int seconds : {-3, -1, 1, 3}) {
                    s.GoTo(Monday + TimeSpan::Days(7 * (week - 156)) + moment.sinceMonday + TimeSpan::Seconds(seconds));
                    SCOPED_TRACE(s.server.Time().ToIso());
                    const auto textOf = [&](bool isPast) {
                        return Format("{0} {1}", week + (isPast && moment.after == Reserve),
                                      isPast ? moment.after : moment.before);
                    };
                    const LeagueCalendar servers = s.ServersCalendar();
                    EXPECT_EQ(Format("{0} {1}", servers.week, servers.state), textOf(seconds >= -1));
                    if (asksOnTheWay) s.ann.Do([] { Model<LeagueModel>().UpdateClubLeagueInfo({}); });
                    s.ann.Settle();
                    EXPECT_EQ(s.ClientsCalendar(), textOf(moment.clientIsEarly || seconds >= (asksOnTheWay ? -1 : 0)));
                }
            }
        }
    }
}

TEST(ClubLeague, TrophiesAndRewardComeOnce) {
    const TemporaryFolder folder;
    const DateTime nextMonday = Monday + LeagueCalendar::Week;
    const std::pair<const char*, std::function<void(EnteredClub&)>> cases[] = {
        {"online", [](EnteredClub&) {}},
        {"reconnected", [](EnteredClub& s) { s.ann.host->Cut(), s.ann.Settle(); }},
        {"set back and forth",
         [&](EnteredClub& s) {
             s.server.SetTime(Monday + TimeSpan::Days(6));
             EXPECT_EQ(s.ServersCalendar().state, Close);
             EXPECT_FALSE(s.Play(pe_GameResult::Win));
             s.GoTo(nextMonday + TimeSpan::Hours(1));
         }},
        {"restarted",
         [](EnteredClub& s) {
             s.ann.Do([] { ServerInfo::Instance()->Disconnect_Tcp(); });
             s.server.Restart();
             s.ann.LogIn();
         }},
    };
    for (const auto& [name, happen] : cases) {
        SCOPED_TRACE(name);
        EnteredClub s({.database = folder.path / name});
        EXPECT_FALSE(s.Play(pe_GameResult::Win));
        for (int day = 2; day < 5; ++day) {
            s.GoTo(Monday + TimeSpan::Days(day));
            EXPECT_TRUE(s.Play(day == 3 ? pe_GameResult::Lose : pe_GameResult::Win));
            EXPECT_FALSE(s.Play(pe_GameResult::Win));
        }
        s.GoTo(nextMonday + TimeSpan::Seconds(1));
        happen(s);
        constexpr int FirstPlaceAndTwoWins = 60 + 2 * 2;
        EXPECT_EQ(s.TrophiesAfterResultScreen(), FirstPlaceAndTwoWins);
        EXPECT_EQ(StoredClub(s.server, s.club).info.clubleague_trophy, FirstPlaceAndTwoWins);
        EXPECT_EQ(s.ann.Ask(ClubLeagueRewardRequest())->reward->win_count, 2);
        EXPECT_FALSE(s.ann.Ask(ClubLeagueRewardConfirm())->result->add_players.empty());
        EXPECT_FALSE(s.ann.Ask(ClubLeagueRewardRequest())->reward);
    }
}

TEST(ClubLeague, TheRewardFollowsThePlaceInTheGroupAndTheAccount) {
    EnteredClub s({.computerPlayers = true});
    s.GoTo(Monday + TimeSpan::Days(2));
    ASSERT_TRUE(s.Play(pe_GameResult::Win));
    ClubPlayer late(s.server, "late");
    s.server.Pass(TimeSpan::Minutes(1));
    late.JoinClub(s.club);
    late.Ask(Make<MatchAdd>("matching_type: 'ClubLeague'"));
    EXPECT_EQ(late.Notices<S2C_MatchCanceled>().size(), 1u);
    s.ann.Ask(ClubLeave());

    s.GoTo(Monday + TimeSpan::Days(7));
    const auto group = late.Ask(Make<ClubLeaguePreSeasonGroupInfo>("request_clubleague_idx: 156")).group_info;
    EXPECT_EQ(group.size(), 4u);  // of 13 clubs in groups of 5, 4 and 4, the weakest
    EXPECT_EQ(late.Ask(Make<ClubLeagueProgressInfo>("request_season_idn: 156")).result.at(0)->account_idx, s.ann.idx);
    EXPECT_EQ(late.Ask(Make<ClubInfoRequest>("club_idx: {0}", s.club)).club_stats->total_win_count, 1);
    EXPECT_FALSE(late.Ask(ClubLeagueRewardRequest()).reward);

    const auto reward = s.ann.Ask(ClubLeagueRewardRequest())->reward;
    ASSERT_EQ(reward->rank, 4);
    EXPECT_EQ(Extensions::Get_ClubGroupRank(group, s.club), 4);
    EXPECT_EQ(reward->chest_idn, 10001);
    EXPECT_EQ(ToJson(*s.ann.Ask(ClubLeagueRewardRequest())->reward), ToJson(*reward));
    const auto swap = s.ann.Ask(Make<ClubLeagueRewardSlotReload>("reload_slot_idn: 1"));
    EXPECT_NE(swap->reload_player_idn, reward->slot1_player_idn);
    EXPECT_EQ(swap->remain_refresh_count, 0);

    std::map<eCardGrade, int> copies;
    const Result granted = s.ann.Ask(ClubLeagueRewardConfirm())->result;
    for (const auto& card : granted->add_players) {
        EXPECT_NE(card->player_idn, reward->slot1_player_idn);
        copies[CardRow(card->player_idn).CardGrade] += card->player_exp + card->over_exp;
    }
    copies.erase(eCardGrade::Legendary);
    // The lowest league's 29, 10 and 2, times the fourth place's 1.15.
    EXPECT_EQ(copies,
              (std::map<eCardGrade, int>{{eCardGrade::Common, 33}, {eCardGrade::Rare, 11}, {eCardGrade::Epic, 2}}));
}

void ScoreRankedPoints(Call& call, int points) { CountRankedMatch(call, call.account.ranked.season, points, {}); }

TEST(Rankings, ARankedSeasonPaysTheRowThatTheRankShows) {
    struct Case {
        int ahead, tied, behind;
        int rank, rewardIdn;
    };
    const Case cases[] = {
        {0, 1, 1, 1, 1},         // a shared first place
        {2, 0, 0, 3, 3},         // behind two who are tied
        {99, 5, 20, 100, 6},     // the last place with a row of its own
        {100, 0, 101, 101, 11},  // exactly 50 %
        {129, 0, 0, 130, 12},    // the last of all
    };
    for (const Case& row : cases) {
        SCOPED_TRACE(row.rank);
        TestServer server;
        ClubPlayer ann(server, "ann");
        EXPECT_EQ(ann.Ask(VexorLeagueLobby()).current_rank, -1);
        ann.Edit([](Call& call) { ScoreRankedPoints(call, 500); });
        for (const auto& field : {std::pair(row.ahead, 900), {row.tied, 500}, {row.behind, -25}})
            AddAccounts(server, field.first, [&](Call& call) { ScoreRankedPoints(call, field.second); });
        const int members = 1 + row.ahead + row.tied + row.behind;
        EXPECT_EQ(ann.Ask(VexorLeagueLobby()).current_rank, row.rank);
        const auto list = ann.Ask(VexorLeagueSeasonRankingGet());
        EXPECT_EQ(list.total_member_count, members);
        EXPECT_EQ(std::ssize(list.weekly_rank), std::min(members, 100));

        // The next season has begun, and has reset his points, before he comes for the reward.
        server.SetTime(NewYear + TimeSpan::Days(1));
        ann.LogInAgain();
        EXPECT_EQ(ann.login.vexorleague_data->reward_idn, row.rewardIdn);
        const VexorLeagueLobbyAck lobby = ann.Ask(VexorLeagueLobby());
        EXPECT_EQ(lobby.reward_idn, row.rewardIdn);
        EXPECT_EQ(lobby.current_rank, -1);
        // Had the link broken under this answer, the client would ask again at once.
        TestPlayer resumed(server, TestPlayer::NoLogin());
        resumed.Ask(ann.Resumption());
        const VexorLeagueLobbyAck again = resumed.Ask(VexorLeagueLobby());
        EXPECT_TRUE(again.is_season_first && again.reward_idn == row.rewardIdn && again.prev_rank == row.rank);
        EXPECT_TRUE(again.result_rewards.empty() && !again.add_good) << "they are paid";
        EXPECT_EQ(resumed.Ask(VexorLeagueLobby()).reward_idn, 0);
        EXPECT_EQ(Format("{0} {1} {2}", lobby.prev_rank, lobby.prev_rank_point, lobby.total_member_count),
                  Format("{0} 500 {1}", row.rank, members));
        EXPECT_GT(lobby.add_good->goods_value, 0);
        EXPECT_EQ(AmountOf(lobby.result_rewards.back()->result_goods, eGoodsType::GOLD), ann.Holds(eGoodsType::GOLD));

        ClientGameData::VexorLeague shown;
        shown.MyRank = lobby.prev_rank;
        shown.Total_week_member = lobby.total_member_count;
        if (const auto* paid = Table<VexorLeagueTable>().GetReward(row.rewardIdn); paid->IsPercent)
            EXPECT_EQ(shown.MyRankPercentage(), static_cast<float>(paid->Rank));
    }
}

TEST(Rankings, AFrozenRankedSeasonTakesNoPoints) {
    TestServer server;
    ClubPlayer ann(server, "ann");
    ann.Edit([](Call& call) { ScoreRankedPoints(call, 50); });
    for (const DateTime time : {RankedEnd - TimeSpan::Hours(1), RankedEnd, RankedEnd - TimeSpan::Days(3)}) {
        server.SetTime(time);
        ann.Edit([](Call& call) { ScoreRankedPoints(call, 50); });
        EXPECT_EQ(ann.Ask(VexorLeagueLobby()).current_rp, 100);
    }
}

std::string Listing(const std::shared_ptr<pd_WorldClassSeasonRankData>& page) {
    std::string text = Format("mine {0}:", page->my_rank);
    for (const auto& entry : page->wc_rank_data) text += Format(" {0}={1}", entry->rank, entry->account_idx);
    return text;
}

TEST(Rankings, TheWorldRankingIsFrozenPaidAndTakenBack) {
    TestServer server;
    ClubPlayer later(server, "later"), earlier(server, "earlier"), onLine(server, "onLine"), below(server, "below"),
        absent(server, "absent"), erased(server, "erased"), unranked(server, "unranked");
    earlier.SetTrophies(6500);
    server.Pass(TimeSpan::Minutes(1));
    for (const auto& [player, trophies] : {std::pair(&later, 6500),
                                           {&onLine, 6200},
                                           {&below, 6199},
                                           {&absent, 7000},
                                           {&erased, 6300},
                                           {&unranked, 5199}})
        player->SetTrophies(trophies);
    const int64_t club = erased.Found("Kites");
    below.JoinClub(club);
    erased.OpenChannel(club);
    erased.Say("Goodbye");
    erased.Ask(AccountDelete());

    const auto all = Make<WorldClassRankingGet>("start_rank: 1, rank_count: 1000");
    const std::string listed = " 1=5 2=2 3=1 4=6 5=3";
    EXPECT_EQ(Listing(below.Ask(all).wc_data), "mine 6:" + listed);
    EXPECT_EQ(Listing(unranked.Ask(WorldClassRaningRangeGet()).wc_data), "mine 0:" + listed);
    server.SetTime(NewYear - TimeSpan::Minutes(30));
    below.SetTrophies(9000);
    EXPECT_EQ(Listing(below.Ask(all).wc_data), "mine 6:" + listed);

    server.SetTime(NewYear + TimeSpan::Days(20));
    for (ClubPlayer* player : {&earlier, &onLine, &below, &erased}) player->LogInAgain();
    EXPECT_EQ(earlier.login.match_info->elo_point, 5000);
    EXPECT_EQ(ToJson(*earlier.login.wc_seasonchange_reward), R"({"reward_idn":2,"rank":2,"elo_point":6500})");
    EXPECT_EQ(onLine.login.wc_prev_reward, 4);
    EXPECT_FALSE(below.login.wc_seasonchange_reward);
    EXPECT_EQ(below.Ask(Make<OpponentInfo>("opponent_idx: 2")).PrevRank(), 2);
    EXPECT_EQ(Listing(below.Ask(all).wc_data), "mine 0:");  // the absent leader's trophies are last season's

    const auto fame = below.Ask(Make<WorldClassRankingHistoryGet>("season_idn: 202612, rank_count: 1000")).wc_data;
    EXPECT_EQ(Listing(fame), "mine 6:" + listed);
    EXPECT_EQ(fame->wc_rank_data.at(3)->nickname, "-");
    EXPECT_EQ(below.Ask(Make<WorldClassFramePlayersInfos>("account_idx: [5, 6]")).players.Size(), 1u);
    EXPECT_EQ(below.Outcome(Make<WorldClassFramePlayersInfos>("account_idx: [5, 5, 5, 5]")), "Bad");
    const ClubRecord left = StoredClub(server, club);
    EXPECT_EQ(left.members.at(0).role, eClubRole::Leader);
    EXPECT_EQ(ToJson(left).find("Team" + pd_Common::GetTag(6)), std::string::npos);

    constexpr int32_t SecondPlaceFrame = 20022;
    earlier.Ask(Make<UserFrameChange>("frame_idn: {0}", SecondPlaceFrame));
    earlier.LogInAgain();
    EXPECT_FALSE(earlier.login.wc_seasonchange_reward);
    server.SetTime(NewYear.AddMonths(1));
    for (ClubPlayer* player : {&earlier, &absent}) {
        player->LogInAgain();
        EXPECT_EQ(player->login.wc_prev_season_rank, 0);
        EXPECT_EQ(player->login.user_info->UseFrameIDN, 20001);
        EXPECT_EQ(player->Stored().looks, below.Stored().looks);
    }
}

TEST(Rankings, ANewWorldHasBothRankingsAndOneSeasonOfFame) {
    TestServer server({.computerPlayers = true});
    ClubPlayer ann(server, "ann");
    const auto ranked = ann.Ask(VexorLeagueSeasonRankingGet());
    EXPECT_EQ(ranked.total_member_count, 210);
    server.Pass(TimeSpan::Days(1));
    EXPECT_GT(ann.Ask(VexorLeagueSeasonRankingGet()).weekly_rank.at(0)->rp, ranked.weekly_rank.at(0)->rp);

    const auto running = ann.Ask(Make<WorldClassRankingGet>("rank_count: 1000")).wc_data->wc_rank_data;
    EXPECT_NEAR(static_cast<double>(running.size()), 19, 4);
    EXPECT_TRUE(std::ranges::any_of(running, [](const auto& entry) { return entry->PrevRank() == 1; }));
    ann.SetTrophies(running.at(8)->elo_point + 1);
    const auto around = ann.Ask(WorldClassRaningRangeGet()).wc_data->wc_rank_data;
    ASSERT_EQ(around.size(), 7u);
    EXPECT_EQ(around[3]->account_idx, ann.Idx());
    const auto best = ann.Ask(Make<OpponentInfo>("opponent_idx: {0}", running[0]->account_idx));
    EXPECT_EQ(best.players.size(), 9u);
    EXPECT_GT(best.user_info->TotalWinCount, 200);
    EXPECT_GT(best.total_player_count, 100);

    for (const auto& [season, hasEntries] : {std::pair(202610, false), {202611, true}, {202612, false}})
        EXPECT_NE(ann.Ask(Make<WorldClassRankingHistoryGet>("season_idn: {0}, rank_count: 3", season))
                      .wc_data->wc_rank_data.empty(),
                  hasEntries);
    for (const auto& setting : ann.login.GameConfigData)
        if (ToJson(*setting).find("WorldClassRankingStartSeasonIDN") != std::string::npos)
            EXPECT_NE(ToJson(*setting).find("202611"), std::string::npos);
}

}  // namespace
}  // namespace Server
