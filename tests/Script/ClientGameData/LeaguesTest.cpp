#include "Models.h"
#include "Script/ClientGameData/VexorLeague.h"
#include "Script/ClientGameData/WorldClass.h"
#include "Script/Data/Tables/LeagueTables.h"

using enum eVexorLeagueStateType;

TEST_F(Models, TheRankedSeasonMovesOnAndPromisesARewardToTheTopOnly) {
    const DateTime calculation = DateTime::Of(2026, 12, 30, 16, 45);
    Require(answer->vexorleague_data).now_season_type = SeasonProgress;
    answer->vexorleague_data->next_state_change_at = calculation;
    const int lastRewarded = TableOf<VexorLeagueTable>().GetRewardPercent;
    GameDataManager::AddHandle<VexorLeague>(Note("changed"));
    for (auto [rank, isRewarded] :
         {std::pair(0, false), std::pair(2 * lastRewarded, true), std::pair(2 * lastRewarded + 1, false)}) {
        SetTime(Noon);
        LogIn();
        VexorLeague& league = Model<VexorLeague>();
        league.MyRank = rank;
        league.Total_week_member = 200;
        PlayerPrefsInfo::SetKeyByAccount(VexorLeague::CurrentRankKey, {ShortText(league.MyRankPercentage())});
        EXPECT_TRUE(league.IsOnSeason(3));

        SetTime(calculation);
        EXPECT_TRUE(league.IsCalculateTime());
        Pass(TimeSpan::Minutes(15));
        EXPECT_FALSE(league.IsOnSeason());
        EXPECT_EQ(league.IsReward(), isRewarded) << rank;
        SetTime(DateTime::Of(2027, 1, 2));
        EXPECT_TRUE(league.IsOnSeason(4));
        EXPECT_EQ(Heard(), "changed; changed; changed; ");
    }
}

TEST_F(Models, APastWorldRankingIsKeptOnTheDevice) {
    LogIn();
    pd_WorldClassSeasonRankData page;
    for (auto [rank, points] : {std::pair(3, 5999), std::pair(1, 7000), std::pair(2, 6000)}) {
        page.wc_rank_data.push_back(std::make_shared<pd_WorldClassRankingData>());
        page.wc_rank_data.back()->rank = rank;
        page.wc_rank_data.back()->elo_point = points;
    }
    EXPECT_EQ(Model<WorldClass>().PrevSeason, 202611);
    EXPECT_EQ(Model<WorldClass>().Set_Ranking(page, 202611)->RankList().size(), 2u);
    EXPECT_TRUE(Model<WorldClass>().ListRankData().empty());
    EXPECT_FALSE(Model<WorldClass>().isAlramHallOfFame());

    answer->match_info->season = 202701;
    LogIn();
    WorldClass& ranking = Model<WorldClass>();
    EXPECT_TRUE(ranking.Load_PrevSeasonRank(202611, 1, 3));
    EXPECT_FALSE(ranking.Load_PrevSeasonRank(202611, 1, 4) || ranking.Load_PrevSeasonRank(202612, 1, 3));
    EXPECT_EQ(ranking.Get_SeasonRankingInfo(1, 202611)->elo_point, 7000);
    EXPECT_TRUE(ranking.isAlramHallOfFame());
    ranking.Set_AlramHallOfFame();
    Refill();
    EXPECT_FALSE(ranking.isAlramHallOfFame());
}

TEST_F(Models, TheBetterWorldRankerBringsHisStadium) {
    const struct {
        int mine, opponents;
        eStadium stadium;
        const char* owner;
    } cases[] = {
        {0, 0, eStadium::ST_001, "Them"},        {1, 2, eStadium::ST_011_gold, "Lanterns"},
        {3, 2, eStadium::ST_011_silver, "Them"}, {3, 0, eStadium::ST_011_bronze, "Lanterns"},
        {900000, 0, eStadium::ST_001, "Them"},
    };
    for (const auto& c : cases) {
        answer->wc_prev_season_rank = c.mine;
        LogIn();
        eStadium stadium = eStadium::ST_001;
        std::string owner = "Them";
        Model<WorldClass>().ChangeStadium(c.opponents, stadium, owner);
        EXPECT_EQ(stadium, c.stadium) << c.mine << " against " << c.opponents;
        EXPECT_EQ(owner, c.owner);
    }
}
