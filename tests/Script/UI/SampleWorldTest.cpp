// The scenes from which club and league screens take their pictures reach the models as they are described.
#include "Script/Records/SampleWorld.h"

#include <set>

#include "Script/ClientGameData/Club.h"
#include "Script/ClientGameData/ClubGroup.h"
#include "Script/ClientGameData/ClubLeague.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/Rankings.h"
#include "Script/Session/ServerInfo.h"
#include "tests/Script/UI/Lobby.h"

namespace {

using namespace ClientGameData;
using Scene = SampleWorld::Scene;


struct InScene : TestLobby {
    explicit InScene(Scene scene) { SampleWorld::Enter(scene); }
    const ServerInfo::ConnectAck& Login() const { return *ServerInfo::Instance()->m_ConnectAck; }
};

TEST(SampleWorld, TheOutsiderIsInvited) {
    const InScene game(Scene::Outsider);
    EXPECT_FALSE(Model<ClubGroup>().IsJoin());
    EXPECT_EQ(Model<ClientGameData::Club>().List_ClubInivted.size(), 2u);
}

TEST(SampleWorld, TheClubHasEveryKindOfRowAndALeagueGroup) {
    const InScene game(Scene::WorldClass);
    std::set<Tcp::Club::eChat> kinds;
    for (const auto& entry : Model<ClubGroup>().List_Chat) kinds.insert(entry->TYPE);
    using enum Tcp::Club::eChat;
    for (auto kind : {Chat, Emoji, Noti_Create, Noti_Join, Noti_Promote, Donation, Gift, FriendlyMatch, NewPlayerCard})
        EXPECT_TRUE(kinds.contains(kind)) << NameOf(kind);
    EXPECT_EQ(Model<ClientGameData::Club>().List_JoinRequestUser.size(), 3u);
    EXPECT_TRUE(Model<ClubLeague>().IsJoinLeague() && Model<ClubLeague>().IsEnablePlay());
    EXPECT_GE(Model<ClubLeague>().List_LeagueGroupInfo.size(), 4u);
    EXPECT_GT(game.Login().wc_my_rank, 0);
}

TEST(SampleWorld, TheLeagueWeekIsWon) {
    const InScene game(Scene::LeagueResult);
    ASSERT_TRUE(Model<ClubLeague>().m_LeagueReward);
    EXPECT_EQ(Model<ClubLeague>().m_LeagueReward->rank, 1);
}

TEST(SampleWorld, TheSeasonsEndBringsBothRewards) {
    const InScene game(Scene::SeasonEnd);
    EXPECT_TRUE(game.Login().wc_seasonchange_reward);
    EXPECT_TRUE(game.Login().vexorleague_data->reward_exist);
}

}  // namespace
