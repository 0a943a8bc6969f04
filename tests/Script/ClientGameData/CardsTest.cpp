#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Models.h"

TEST_F(Models, ARecruitStandsInTheLoginAnswerToo) {
    LogIn();
    pd_PlayerReward reward;
    reward.player_seq = 900;
    reward.player_idn = 609;
    reward.player_level = 9;
    reward.player_exp = 1;
    const auto card = Model<PlayersBaseInfo>().RecruitPlayer(reward);
    EXPECT_TRUE(card->m_IsNew);
    EXPECT_GT(card->Stat().Power, 0);
    EXPECT_EQ(answer->players.back()->Data, card->m_pd_PlayerData);
}
