#include "Script/Network/Messages/Clubs.h"
#include "Models.h"
#include "Script/ClientGameData/Club.h"
#include "Script/ClientGameData/ClubGroup.h"
#include "Script/ClientGameData/ClubLeague.h"
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/Data/Tables/ClubTables.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Network/Messages/Relay.h"
#include "Script/Session/NetworkGroupClub.h"

using namespace Tcp::Club;
using enum eClubLeagueState;

namespace {

constexpr int64_t Otters = 50, Anna = 8, Ben = 9, League = 41;
const DateTime Monday = DateTime::Of(2026, 12, 21);  // the league's week ends

std::shared_ptr<Donation> Request(int64_t account, int64_t seq, int wanted) {
    return Make<Donation>([&](Donation& request) {
        request.AccountIdx = account;
        request.Time = request.Seq = seq;
        request.PlayerIdn = 107;  // rare: 5 donation points
        request.CardMaxCount = wanted;
    });
}

std::shared_ptr<pd_ClubLeagueGroup> Standing(int64_t club, int wins) {
    return Make<pd_ClubLeagueGroup>([&](auto& entry) { entry.club_idx = club, entry.win_count = wins; });
}

// The account is a member of the Otters, who are entered in the league that is being played.
class Clubs : public Models {
protected:
    Clubs() {
        lobby.club_idx = Require(joined.ClubInfo).club_idx = Otters;
        joined.ClubInfo->name = "Otters";
        joined.ClubInfo->reserved_clubleague_idx = joined.NowClubLeagueIdx = League;
        for (int64_t account : {Me, Anna, Ben})
            joined.ClubMembers.push_back(Make<pd_ClubMember>(
                [&](auto& member) { member.account_idx = account, member.role = eClubRole::Member; }));
        joined.NowClubLeagueState = info.now_state = Playable;
        joined.NowStateEndAt = info.state_change_at = Monday - TimeSpan::Minutes(30);
        info.group_info = {Standing(Otters, 3)};
        On<ClubLobby>([this](auto&, auto& ack) { ack = lobby; });
        On<Tcp::Club::Join>([this](auto&, auto& ack) { ack = joined; });
        On<ClubLeagueInfoRequest>([this](auto&, auto& ack) { ack = info; });
    }

    template<class M, class Fill> void Tell(Fill fill) { Push(Make<M>(fill), {{Network::ETcpGroup::Club, Otters}}); }
    void Donate(int64_t donor, int64_t seq, int over) {
        Tell<S2C_ReceiveCards>(
            [&](auto& notice) { notice.AccountIdx = donor, notice.Seq = seq, notice.OverCount = over; });
    }

    ClubLobbyAck lobby;
    JoinAck joined;
    ClubLeagueInfoRequestAck info;
};

}  // namespace

TEST_F(Clubs, AnAcceptedRequestJoinsTheClubAndAKickLeavesIt) {
    lobby.club_idx = 0;
    On<ClubRecommendedList>([](auto&, auto& ack) {
        for (auto [members, age] : {std::pair(20, 1), std::pair(30, 2), std::pair(20, 3)}) {
            pd_Club& club = *ack.recommanded.emplace_back(std::make_shared<pd_Club>());
            club.club_idx = age;
            club.member_count = members;
            club.created_at = Noon - TimeSpan::Days(age);
        }
    });
    LogIn();
    Club& club = Model<Club>();
    club.AddHandler_AddInvited(Note<int64_t>("invited"));
    club.AddHandler_JoinClub(Note("joined"));
    club.AddHandler_KickClub(Note<const std::string&>("kicked from"));
    EXPECT_EQ(Model<ClubGroup>().CheckClubMemeber(Anna), Network::PacketErrorCode::ClubDoesNotExists);
    for (int i = 0; i < 2; ++i)
        Push(Make<S2C_ClubInvite>([](auto& notice) { Require(notice.club_info).club_idx = 60; }));

    Push(Make<S2C_ClubJoinRequestAccept>([](auto& notice) { notice.club_idx = Otters; }));
    EXPECT_EQ(Heard(), "invited 60; joined; ");
    EXPECT_EQ(Sent<Tcp::Club::Join>().size(), 1u);
    EXPECT_EQ(club.m_ClubIdx, Otters);
    EXPECT_TRUE(club.List_ClubInivted.empty());
    EXPECT_EQ(club.List_Noti.at(0)->club_name, "Otters");
    EXPECT_EQ(Model<ClubGroup>().CheckClubMemeber(99), Network::PacketErrorCode::ClubMemeberDoesNotExists);

    Push(std::make_shared<S2C_ClubKick>());
    EXPECT_EQ(Heard(), "kicked from Otters; ");
    EXPECT_FALSE(Model<ClubGroup>().IsJoin() || club.m_ClubIdx);
    for (const auto& other : club.List_ClubRecommanded.value()) heard += std::to_string(other->club_idx);
    EXPECT_EQ(Heard(), "231");
}

TEST_F(Clubs, WhoIsRemovedWhileTheChannelOpensIsToldFromWhichClub) {
    On<Tcp::Club::GetMessgeList>([this](auto&, auto&) {
        Model<Club>().AddHandler_KickClub(Note<const std::string&>("kicked from"));  // the login makes the models anew
        game.server.Push(S2C_ClubKick());
    });
    LogIn();
    Settle();
    EXPECT_EQ(Heard(), "kicked from Otters; ");
}

TEST_F(Clubs, LeavingCountsOnlyWhenTheServerAgrees) {
    LogIn();
    Club& club = Model<Club>();
    club.AddHandler_LeaveClub(Note("left"));
    Refuse<ClubLeave>();
    const Answer<bool> refused = club.LeaveClub(true);
    Settle();
    EXPECT_TRUE(refused.Done() && !*refused.Value());
    EXPECT_LE(club.ClubCreateCoolTime(), TimeSpan());

    On<ClubLeave>([](auto&, auto&) {});
    Refuse<ClubRecommendedList>();
    club.LeaveClub(true);
    Settle();
    EXPECT_EQ(Heard(), "left; ");
    EXPECT_FALSE(Model<ClubGroup>().IsJoin() || Network::NetworkGroupClub::Instance()->IsInit());
    EXPECT_EQ(club.ClubCreateCoolTime(), TimeSpan::Days(1));
}

TEST_F(Clubs, OnlyTheNewestJoinRequestsAreKept) {
    LogIn();
    for (int minute : {5, 1, 2, 3, 4, 6, 7, 8, 9, 10, 11})
        Push(Make<S2C_ClubJoinRequest>([&](auto& notice) {
            Require(notice.request_user).account_idx = 100 + minute;
            notice.request_user->reqeust_time = Noon + TimeSpan::Minutes(minute);
        }));
    Tell<S2C_AddMember>([](auto& notice) { Require(notice.member).account_idx = 102; });
    EXPECT_EQ(Model<Club>().List_JoinRequestUser.size(), 9u);
    EXPECT_EQ(Model<Club>().List_JoinRequestUser.front()->account_idx, 103);
}

TEST_F(Clubs, TheFeedFollowsRequestsDonationsAndMembers) {
    joined.RequestCards = {Request(Anna, 3, 2), Request(Me, 2, 3), Request(Ben, 1, 0), Request(99, 4, 2)};
    lobby.reset_donate_cards_at = Noon + TimeSpan::Hours(12);
    LogIn();
    ClubGroup& club = Model<ClubGroup>();
    club.AddHandler_RefreshChat(Note<ClubGroup::eChatRefesh, int64_t>("feed"));
    club.AddHandler_RemoveMemeber(Note<int64_t>("gone"));
    ASSERT_EQ(club.List_Chat.size(), 2u);  // without the fulfilled one and that of a former member
    EXPECT_EQ(club.List_Chat[0]->AccountIdx, Me);

    Donate(Anna, 2, 0);
    Donate(Anna, 2, 1);
    Donate(Ben, 2, 0);
    Donate(Ben, 2, 0);
    EXPECT_EQ(Heard(), "feed 4 2; feed 4 2; feed 2 2; ");
    EXPECT_EQ(Model<PlayersBaseInfo>().GetPlayerDataByIdn(107)->m_pd_PlayerData->player_exp, 4 + 2);
    EXPECT_EQ(std::pair(club.m_ClubInfo->weekly_donations, club.GetClubMemeberInfo(Anna)->weekly_donations),
              std::pair(15, 10));

    club.UpdateReciveCard(std::static_pointer_cast<Donation>(club.List_Chat[0]), Me, false);
    Donate(Me, 3, 0);  // the notice of the same donation
    EXPECT_EQ(Heard(), "feed 4 3; ");
    EXPECT_EQ(Model<Club>().m_DailyCardDonateCount.rare, 1);
    Pass(TimeSpan::Days(3));
    EXPECT_EQ(Model<Club>().GetDailyDonationTime(), TimeSpan::Hours(12));
    EXPECT_EQ(Model<Club>().m_DailyCardDonateCount.rare, 0);

    Tell<S2C_RequestCards>([](auto& notice) { notice.Donation = Request(Anna, 5, 2); });
    Tell<S2C_DeleteMember>([](auto& notice) { Require(notice.Noti), notice.LeaveMebmerIdx = Anna; });
    EXPECT_EQ(Heard(), "feed 2 3; feed 1 -1; feed 2 5; feed 1 -1; gone 8; ");

    for (auto [change, role] :
         {std::pair(eChat::Noti_Demote, eClubRole::Member), {eChat::Noti_Promote, eClubRole::Elder}}) {
        Tell<S2C_ChangeRole>(
            [type = change](auto& notice) { Require(notice.Noti).TYPE = type, notice.AccountIdx = Ben; });
        EXPECT_EQ(club.GetClubMemeberInfo(Ben)->role, role);
    }
}

TEST_F(Clubs, TheLeagueGoesThroughItsWeekAndAddsTheTrophiesOnce) {
    joined.ClubInfo->highest_clubleague_trophy = joined.ClubInfo->clubleague_trophy = 100;
    LogIn();
    ClubLeague& league = Model<ClubLeague>();
    league.Update_SaveInfo_NewLeagueIdx();
    league.AddHandler_ChangeClubLeagueState({nullptr, "state", [&] { heard += Format("{0}; ", league.State); }});
    const DateTime playEnds = league.m_StateEndAt;
    EXPECT_EQ(playEnds, Monday - TimeSpan::Hours(1));
    EXPECT_EQ(league.Get_LeagueStartAt_Playable(false), DateTime::Of(2026, 12, 16));

    SetTime(Monday);  // asleep over two ends
    EXPECT_EQ(Heard(), "EndAdjustment; Reserve; ");
    EXPECT_EQ(std::pair(league.m_ClubLeagueIdx, league.m_StateStartAt), std::pair(League + 1, Monday));
    EXPECT_TRUE(league.IsReward() && !league.IsJoinLeague());
    engine::Run(league.IUpdate_LeagueReward());
    Settle();
    EXPECT_TRUE(!league.IsReward() && league.IsShow_ResultLeague());

    const Records<pd_ClubLeagueGroup> group = {Standing(60, 9), Standing(Otters, 6)};
    EXPECT_TRUE(Model<ClubGroup>().Update_ClubLeagueTrophy(group));
    EXPECT_FALSE(Model<ClubGroup>().Update_ClubLeagueTrophy(group));
    EXPECT_EQ(Model<ClubGroup>().PrevClubLeagueTrophy(), 100);
    EXPECT_EQ(Model<ClubGroup>().m_ClubInfo->highest_clubleague_trophy, 100 + 40 + 6 * 2);

    Pass(TimeSpan::Days(2));
    EXPECT_EQ(Heard(), "WaitPlayable; Playable; ");
    EXPECT_EQ(league.m_StateEndAt, playEnds + TimeSpan::Days(7));
    EXPECT_FALSE(league.IsShow_ResultLeague());
}

TEST_F(Clubs, TheLeagueIndexMovesOnceWhicheverClockIsAhead) {
    const struct {
        TimeSpan clientTime;  // from Monday
        eClubLeagueState serverState;
        TimeSpan serverEnd;
        eClubLeagueState expected;
        int64_t index;
    } cases[] = {
        {TimeSpan::Seconds(-1), Reserve, TimeSpan::Hours(47.5), Reserve, League + 1},
        {TimeSpan::Seconds(1), EndAdjustment, {}, Reserve, League + 1},
        {TimeSpan::Minutes(-45), Playable, TimeSpan::Minutes(-30), EndAdjustment, League},
    };
    for (const auto& c : cases) {
        SetTime(Noon);
        LogIn();
        SetTime(Monday + c.clientTime);
        ClubLeagueInfoRequestAck late;
        late.now_state = c.serverState;
        late.state_change_at = Monday + c.serverEnd;
        Model<ClubLeague>().Set(late);
        Settle();
        EXPECT_EQ(Model<ClubLeague>().State, c.expected) << NameOf(c.serverState);
        EXPECT_EQ(Model<ClubLeague>().m_ClubLeagueIdx, c.index) << NameOf(c.serverState);
    }
}

TEST_F(Clubs, ALeagueMatchBlocksPlayUntilMidnight) {
    LogIn();
    SetTime(DateTime::Of(2026, 12, 16, 23, 50));
    ClubLeague& league = Model<ClubLeague>();
    league.AddHandler_EnalbePlay(Note("may play"));
    Tcp::PVP::EndGameAck end;
    end.game_result = pe_GameResult::Win;
    league.Update_EndGame(end);
    EXPECT_FALSE(league.IsEnablePlay());
    EXPECT_EQ(league.List_LeagueGroupInfo.at(0)->win_count, 4);
    Pass(TimeSpan::Minutes(10));
    EXPECT_TRUE(league.IsEnablePlay());
    EXPECT_EQ(Heard(), "may play; ");
}

TEST_F(Clubs, ProgressListsEveryMemberAndThePastIsAskedForOnce) {
    On<ClubLeagueProgressInfo>([](auto&, auto& ack) {
        ack.result = {Make<pd_ClubLeagueUserProgress>([](auto& ben) { ben.account_idx = Ben, ben.play_count = 1; })};
    });
    LogIn();
    for (int round = 0; round < 2; ++round) {
        Model<ClubLeague>().Update_PreLeagueProgressInfo(Note("loaded"));
        Settle();
        for (const auto& member : Model<ClubLeague>().List_UserProgressData)
            heard += std::to_string(member->account_idx);
        EXPECT_EQ(Heard(), "loaded; 978");
    }
    ASSERT_EQ(Sent<ClubLeagueProgressInfo>().size(), 1u);
    EXPECT_EQ(Sent<ClubLeagueProgressInfo>()[0]->request_season_idn, League - 1);

    lobby.club_idx = joined.ClubInfo->club_idx = 60;  // removed and taken in elsewhere while the game was closed
    LogIn();
    Model<ClubLeague>().Update_PreLeagueProgressInfo({});
    Settle();
    EXPECT_EQ(Sent<ClubLeagueProgressInfo>().size(), 2u);
}

TEST_F(Clubs, NewPatchesAreNotedWhereverTheClubHasEarnedThem) {
    const struct {
        int64_t club;
        int highestTrophies;
        std::vector<int> leagues;  // whose patches have not been seen
    } logins[] = {
        {Otters, 330, {}},      // the first on this device
        {Otters, 760, {4, 5}},  // two leagues higher
        {Otters, 760, {4, 5}},
        {60, 1400, {}},
    };
    for (const auto& login : logins) {
        lobby.club_idx = joined.ClubInfo->club_idx = login.club;
        joined.ClubInfo->highest_clubleague_trophy = login.highestTrophies;
        LogIn();
        std::vector<int> patches;
        for (const int league : login.leagues)
            for (const auto* row : TableOf<ClubLogoTable>().GetUnLockList(league))
                patches.push_back(static_cast<int>(row->LogoType));
        EXPECT_EQ(patches.empty(), login.leagues.empty());
        EXPECT_EQ(ClubGroup::UnseenLogos(), patches) << login.club << " " << login.highestTrophies;
    }
}

TEST_F(Clubs, ARemovalIsKeptUntilSomebodyCanTellThePlayer) {
    LogIn();
    lobby.club_idx = 0;
    lobby.noti =
        Make<pd_ClubNoti>([](auto& notice) { notice.notiType = eClubNotiType::Kick, notice.club_name = "Otters"; });
    Model<Club>().SetData(lobby);  // as in the reconnection after a match
    EXPECT_FALSE(Model<ClubGroup>().IsJoin());
    Model<Club>().AddHandler_KickClub(Note<const std::string&>("kicked from"));
    for (int visit = 0; visit < 2; ++visit) Model<Club>().CheckKickedClub();
    EXPECT_EQ(Heard(), "kicked from Otters; ");
}
