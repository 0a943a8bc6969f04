// Matches over the relay from the lobby to the lobby, by touches, against the real server.
#include "Script/UI/Lobby/Lobby.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/Goods.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Peer/PanelFacts.h"
#include "Script/Match/Presentation/Look/TeamLook.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Relay.h"
#include "Script/Records/LoginRecord.h"
#include "Script/Records/Rewards.h"
#include "Script/UI/InGame/MatchEnd/KXUIEndGameManager.h"
#include "Script/UI/InGame/MatchFacts.h"
#include "Script/UI/Kit/MenuButton.h"
#include "tests/Script/UI/Client.h"
#include "tests/Script/UI/Versus/TouchPlayer.h"

using namespace ClientGameData;

namespace {

constexpr int MatchFrames = 60000;

int Trophies() { return Model<SeasonInfo>().MatchInfo()->elo_point; }
int64_t Gold() { return Model<Goods>().GetGoodsValue(eGoodsType::GOLD); }
int64_t Chests() {
    return std::ranges::count_if(Single::Login()->m_ConnectAck->reward_slot->slot_data,
                                 [](const auto& slot) { return slot->chest_idn > 0; });
}

}  // namespace

TEST(LobbyToLobby, TwoTrophyMatchesInARowBringTheirRewardsHome) {
    TestClient client(std::make_shared<TestSite>(Server::ServerOptions{.testStore = true, .sampleAccounts = true}));
    ASSERT_TRUE(client.ReachLobby());
    for (const bool waitsForCountdown : {false, true}) {
        const int64_t gold = Gold(), chests = Chests();
        client.Press(*client.Screen<::Lobby>(), "Main");
        TouchPlayer player;
        ASSERT_TRUE(client.Until([&] { return player.Play(), client.Shows<KXUIEndGameManager>(); }, MatchFrames));

        EXPECT_EQ(MatchFacts::TeamName(*Single::TeamUser()), Single::Login()->m_ConnectAck->user_info->NickName);
        EXPECT_NE(LookOfTeam(*Single::TeamUser()).uniform, nullptr);
        EXPECT_NE(LookOfTeam(*Single::TeamUser()).colour, LookOfTeam(*Single::TeamOpponent()).colour);
        const auto result = IngameUI::Facts().pEndGame;
        client.Steps(30);
        if (!waitsForCountdown) client.Press(*client.Screen<KXUIEndGameManager>()->button_exit);

        ASSERT_TRUE(client.UntilLobby());
        EXPECT_EQ(Trophies(), result->elo_point + result->trophy_boost_add_elo_point);
        EXPECT_EQ(Gold(), gold + (result->reward_goods ? result->reward_goods->goods_value : 0));
        EXPECT_EQ(Chests(), chests + std::ssize(result->result_chest));
    }
}
