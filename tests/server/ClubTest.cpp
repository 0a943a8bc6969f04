// Clubs over the wire: rights, races, hostile text, and the computer-run accounts as a player alone meets them.
#include "server/Clubs/CardRequests.h"
#include "server/Clubs/FriendlyMatches.h"
#include "server/Economy/Cards.h"
#include "server/HostCommands.h"
#include "tests/server/ClubPlayers.h"

namespace Server {
namespace {

constexpr eClubRole None = eClubRole::None, Plain = eClubRole::Member, Elder = eClubRole::Elder,
                    Co_leader = eClubRole::Co_leader, Leader = eClubRole::Leader;

// The rows that ask for cards spell this number out as player_idn 102, so both must change
// together.
constexpr int32_t CommonCard = 102;

// A club with a leader who is not logged in, ann in the given role (None: outside), and bob, who has no club.
struct Scene {
    explicit Scene(eClubRole role) {
        leader = AddAccounts(server, 1, [&](Call& call) {
                     UpdatePerson(call);
                     club = ClubCall::Found(call, *Founding("Kites").club_info).club.Idx();
                 }).front();
        member = AddMembers(server, club, 1).front();
        // Outside or not, ann meets a real club: it already has its leader and one plain member.
        if (role == None) return;
        ann.JoinClub(club);
        Edit([&](ClubCall& own) {
            own.club.FindMember(ann.Idx())->role = role;
            // The founder steps down so that the club keeps a single leader. In a Leader scene {1}
            // is therefore a Co_leader, whom ann may demote.
            if (role == Leader) own.club.FindMember(leader)->role = Co_leader;
        });
    }
    void Edit(const std::function<void(ClubCall&)>& change) { EditClub(server, club, change); }
    void SetType(eClubType type, int trophies = 0) {
        Edit([=](ClubCall& own) { own.club.info.type = type, own.club.info.required_elo = trophies; });
    }
    // A scene with ann inside has 3 members, so Fill() adds 47 to reach 50, and Fill(40) adds 7 to
    // reach 10. A count below zero adds nobody.
    void Fill(int freePlaces = 0) { AddMembers(server, club, 50 - freePlaces - Members()); }
    int Members() { return static_cast<int>(StoredClub(server, club).members.size()); }
    void PostRequest(int64_t asker, int size = 24) {
        Edit([&](ClubCall& own) {
            PostCardRequest(own, asker, CommonCard, 1);
            // Overwrites the size of the request just posted, so that a row can choose when it is
            // full. With size 1 a single gift completes it.
            own.club.requests.back().entry.CardMaxCount = size;
            // Only the newest request is remembered, and both Donate and the placeholder {4} aim
            // at it.
            seq = own.club.requests.back().entry.Seq;
        });
    }
    void Donate(int times) {
        // Gives five copies more than are donated here, so that the next donation meets the limit
        // under test and not a lack of copies.
        ann.Give({{pe_ItemType::Player, CommonCard, times + 5}});
        for (; times > 0; --times) ann.Ask(Make<ClubDonate>("seq: {0}", seq));
    }
    std::string Everything() {
        std::string stored;
        // The records are binary, so hex makes them text that can be joined and compared. UNION
        // ALL keeps equal rows apart, where a plain UNION would merge them and hide a duplicate.
        for (const auto& row : server.Game().Store().Db().Run(
                 "SELECT hex(record) FROM accounts UNION ALL SELECT hex(record) FROM clubs UNION ALL "
                 "SELECT hex(card) FROM people UNION ALL SELECT kind || club_idx || idx FROM asks"))
            stored += row.Text(0);
        return stored;
    }

    // The server must stay declared before the players, because they log in to it while they are
    // being constructed.
    TestServer server;
    ClubPlayer ann{server, "ann"}, bob{server, "bob"};
    int64_t club = 0, leader = 0, member = 0, seq = 0;
};

// In the members: {0} the club, {1} its leader, {2} a plain member, {3} bob, {4} the card request.
using Request = std::function<std::shared_ptr<Record>(const Scene&)>;
// Only stores the text. The numbers are filled in when the returned function is called with a
// Scene, since values such as the request's seq exist only after the row's prepare has run.
template<class M> Request With(std::string members = {}) {
    return [=](const Scene& s) { return Shared(Make<M>(members, s.club, s.leader, s.member, s.bob.Idx(), s.seq)); };
}
Request Found(std::string name, eClubLogo logo = eClubLogo::BEAR) {
    return [=](const Scene&) {
        ClubCreate request = Founding(name);
        request.club_info->logo = logo;
        return Shared(request);
    };
}

// One request by ann in the given role. The outcome is "Ack", "Bad" or the name of an error code,
// and prepare, if there is one, changes the fresh scene before the request is built.
struct Case {
    eClubRole role;
    Request request;
    const char* outcome;
    std::function<void(Scene&)> prepare = {};
};

// Rights are mostly shown in pairs, the lowest role that may do a thing beside the next one down
// that may not: a Co_leader changes the settings and an Elder is refused.
std::vector<Case> MembershipCases() {
    const auto full = [](Scene& s) { s.Fill(); };
    const auto byInvitation = [](Scene& s) { s.SetType(eClubType::InviteOnly); };
    // Writes the application straight into the club, so bob stays free to found a club of his own,
    // after which accepting him finds no application.
    const auto bobApplies = [](Scene& s) { s.Edit([&](ClubCall& own) { own.AddApplication(s.bob.Idx(), ""); }); };
    // Acceptable as it stands. The two Bad rows differ from it in one field each, the location ANY
    // or a required_elo of 4001, so the refusal can only come from that field.
    const char* const settings = "club_idx: {0}, logo: 'BEAR', location: 'KR'";
    // The refused names have one letter, sixteen letters, the prefix of the computer-run clubs in
    // mixed case, and a tag in brackets. In the race for the last place, Fill(1) brings the club
    // of 2 to 49 members, bob becomes the 50th, and ann comes too late.
    return {
        {None, Found("Otters"), "Ack"},
        {Plain, Found("Otters"), "ClubAlreadyJoined"},
        {None, Found("O"), "ClubTextNotAllow"},
        {None, Found("SixteenLettersXY"), "ClubTextNotAllow"},
        {None, Found("cPuKettles"), "ClubTextNotAllow"},
        {None, Found("[b]Otters"), "ClubTextNotAllow"},
        {None, Found("Otters", eClubLogo::None), "Bad"},
        {None, Found("Otters", eClubLogo::ZOMBIES), "Bad"},
        {Co_leader, With<ClubSettings>(settings), "Ack"},
        {Elder, With<ClubSettings>(settings), "ClubPermissionDenied"},
        {None, With<ClubSettings>(settings), "ClubDoesNotExists"},
        {Leader, With<ClubSettings>("club_idx: 99, logo: 'BEAR', location: 'KR'"), "ClubDoesNotExists"},
        {Leader, With<ClubSettings>("club_idx: {0}, logo: 'BEAR', location: 'ANY'"), "Bad"},
        {Leader, With<ClubSettings>("club_idx: {0}, logo: 'BEAR', location: 'KR', required_elo: 4001"), "Bad"},

        {None, With<ClubJoin>("club_idx: 99"), "ClubDisbanded"},
        {Plain, With<ClubJoin>("club_idx: {0}"), "ClubAlreadyJoined"},
        {None, With<ClubJoin>("club_idx: {0}"), "ClubJoinFailed", byInvitation},
        {None, With<ClubJoin>("club_idx: {0}"), "ClubJoinFailed", [](Scene& s) { s.SetType(eClubType::Open, 1); }},
        {None, With<ClubJoin>("club_idx: {0}"), "ClubMaxedMember", [](Scene& s) { s.Fill(1), s.bob.JoinClub(s.club); }},
        {None, With<ClubJoinRequest>("club_idx: {0}"), "Ack", byInvitation},
        {None, With<ClubJoinRequest>("club_idx: {0}"), "ClubJoinRequestFailedInviteOnly"},
        {Plain, With<ClubJoinRequest>("club_idx: {0}"), "ClubJoinRequestFailedCooldown",
         [=](Scene& s) { byInvitation(s), s.ann.Ask(ClubLeave()); }},
        {Elder, With<ClubJoinRequestAccept>("opponent_idx: {3}"), "Ack", bobApplies},
        {Plain, With<ClubJoinRequestAccept>("opponent_idx: {3}"), "ClubPermissionDenied", bobApplies},
        {Elder, With<ClubJoinRequestAccept>("opponent_idx: {3}"), "ClubMessageNotFound",
         [=](Scene& s) { bobApplies(s), s.bob.Found("Otters"); }},
        {Elder, With<ClubJoinRequestAccept>("opponent_idx: {3}"), "ClubMaxedMember",
         [=](Scene& s) { bobApplies(s), full(s); }},
        {Elder, With<ClubJoinRequestDeny>("opponent_idx: {3}"), "Ack"},
        {Plain, With<ClubInvite>("club_idx: {0}, opponent_idx: 999"), "ClubJoinRequestFailed"},
        {Plain, With<ClubInvite>("club_idx: {0}, opponent_idx: {3}"), "ClubJoinRequestFailed",
         [](Scene& s) { s.bob.Ask(Make<ClubRefuseInvitation>("refuse_invitation: true")); }},
        {Plain, With<ClubInvite>("club_idx: {0}, opponent_idx: {2}"), "ClubAlreadyJoined"},
        {Plain, With<ClubInvite>("club_idx: {0}, opponent_idx: {3}"), "ClubAlreadyInviteMessage",
         [](Scene& s) { s.Edit([&](ClubCall& own) { own.Invite(s.bob.Idx()); }); }},
        {Plain, With<ClubInvite>("club_idx: {0}, opponent_idx: {3}"), "ClubInviteFailedFullMemberCount", full},
        {None, With<ClubAccept>("club_idx: {0}"), "ClubDisbanded"},
        {None, With<ClubLeave>(), "Ack"},
        {None, With<ClubUserSearch>(), "ClubDoesNotExists"},

        {Elder, With<ClubMemberKick>("opponent_idx: {2}"), "Ack"},
        {Plain, With<ClubMemberKick>("opponent_idx: {2}"), "ClubPermissionDenied"},
        {Co_leader, With<ClubMemberKick>("opponent_idx: {1}"), "ClubPermissionDenied"},
        {Leader, With<ClubMemberKick>("opponent_idx: {3}"), "ClubMemeberDoesNotExists"},
        {Co_leader, With<ClubMemberRoleEdit>("opponent_idx: {2}, role: 'Elder'"), "Ack"},
        {Elder, With<ClubMemberRoleEdit>("opponent_idx: {2}, role: 'Elder'"), "ClubPermissionDenied"},
        {Leader, With<ClubMemberRoleEdit>("opponent_idx: {2}, role: 'Co_leader'"), "ClubPermissionDenied"},
        {Leader, With<ClubMemberRoleEdit>("opponent_idx: {1}, role: 'Leader'"), "ClubPermissionDenied"},
        {Leader, With<ClubMemberRoleEdit>("opponent_idx: {2}, role: 'Elder'"), "ClubPermissionDenied",  // stale
         [](Scene& s) { s.Edit([&](ClubCall& own) { own.club.FindMember(s.member)->role = Elder; }); }},
        {Leader, With<ClubMemberRoleEdit>("opponent_idx: {2}, role: 'Elder'"), "ClubMemberElderRoleEditFailed",
         [](Scene& s) { AddMembers(s.server, s.club, 20, Elder); }},
        {Leader, With<ClubMemberRoleEdit>("opponent_idx: {1}, role: 'Elder'"), "Ack",
         [](Scene& s) { AddMembers(s.server, s.club, 20, Elder); }},
        {Leader, With<ClubMemberRoleEdit>("opponent_idx: {2}, role: 'Co_leader'"), "ClubMemberCoLeaderRoleEditFailed",
         [](Scene& s) {
             // With the former leader these three make four co-leaders, and a fifth is refused.
             // The limit on elders is shown likewise with twenty of them, but there a Co_leader
             // may still be moved down to Elder.
             AddMembers(s.server, s.club, 3, Co_leader);
             // The member has to be an Elder first, because a jump from Member to Co_leader is
             // already refused with ClubPermissionDenied, which would hide the limit.
             s.Edit([&](ClubCall& own) { own.club.FindMember(s.member)->role = Elder; });
         }},
        {Leader, With<ClubInfo>("club_idx: {0}"), "Bad"},
    };
}

std::vector<Case> CardAndLeagueCases() {
    const Request donate = With<ClubDonate>("seq: {4}"), askForCommon = With<ClubRequestCards>("player_idn: 102");
    // This date is a Monday, the day on which a league can be reserved; the row that leaves the
    // clock alone is refused.
    const auto toMonday = [](Scene& s) { s.server.SetTime(DateTime::Of(2026, 12, 21, 12)); };
    // Reserving takes ten members: Fill(40) leaves the club with exactly 10 and Fill(41) with 9.
    // One giver may put five cards into one request, so after Donate(4) another is taken and after
    // Donate(5) it is refused.
    return {
        {Plain, askForCommon, "Ack"},
        {Plain, askForCommon, "ClubPermissionDenied",
         [](Scene& s) { s.ann.Ask(Make<ClubRequestCards>("player_idn: 106")); }},
        {Plain, With<ClubRequestCards>("player_idn: 10029"), "Bad"},
        {Plain, askForCommon, "Bad",
         [](Scene& s) { s.ann.Edit([](Call& call) { call.account.cards[0].level = 13; }); }},
        {Plain, With<ClubRequestCardsReset>(), "NotEnoughZem",
         [](Scene& s) {
             // There must be a request to reset, or the refusal would not be about the price.
             s.ann.Ask(Make<ClubRequestCards>("player_idn: 106"));
             s.ann.Edit([](Call& call) { call.account.goods[eGoodsType::GEM] = 47; });
         }},
        {Plain, donate, "Ack", [](Scene& s) { s.PostRequest(s.member), s.Donate(4); }},
        {Plain, donate, "ClubMaxedDonate", [](Scene& s) { s.PostRequest(s.member), s.Donate(5); }},
        {Plain, donate, "ClubMaxedDonate", [](Scene& s) { s.PostRequest(s.member, 1), s.Donate(1); }},  // the last card
        {Plain, donate, "ClubDailyDonateFull",
         [](Scene& s) {
             // Five requests with five cards each make 25 gifts in one day. The request posted
             // after them is untouched, so the refusal comes from the daily limit and not from the
             // limit of a single request.
             for (int request = 0; request < 5; ++request) s.PostRequest(s.member), s.Donate(5);
             s.PostRequest(s.member);
         }},
        {Plain, donate, "ClubPermissionDenied", [](Scene& s) { s.PostRequest(s.member); }},  // no spare copy
        {Plain, donate, "Bad", [](Scene& s) { s.PostRequest(s.ann.Idx()); }},
        {Plain, With<ClubFriendlyMatchShare>("roomIdx: '123456'"), "ClubCancelFriendlyMatch"},

        {Elder, With<ClubLeagueReserve>(), "Ack", [=](Scene& s) { s.Fill(40), toMonday(s); }},
        {Plain, With<ClubLeagueReserve>(), "ClubPermissionDenied", [=](Scene& s) { s.Fill(40), toMonday(s); }},
        {Elder, With<ClubLeagueReserve>(), "ClubPermissionDenied", [=](Scene& s) { s.Fill(41), toMonday(s); }},
        {Elder, With<ClubLeagueReserve>(), "ClubPermissionDenied", [](Scene& s) { s.Fill(40); }},  // on Wednesday
        {Plain, With<ClubLeagueRewardSlotReload>("reload_slot_idn: 1"), "Bad"},
        {Plain, With<ClubLeagueRewardConfirm>(), "Ack"},
    };
}

// Each row runs in a Scene of its own, so no row depends on what an earlier one left behind. A
// refused request must leave the stored tables exactly as they were, whatever its outcome is
// called.
TEST(Club, RightsAndRacesAreRefusedWithAToastAndChangeNothing) {
    std::vector<Case> cases = MembershipCases();
    std::ranges::copy(CardAndLeagueCases(), std::back_inserter(cases));
    for (const Case& row : cases) {
        Scene scene(row.role);
        if (row.prepare) row.prepare(scene);
        // Built after prepare, which may have changed the numbers that the request carries.
        const auto request = row.request(scene);
        SCOPED_TRACE(
            Format("{0} sends {1} {2}", row.role, Network::PacketUtil::PacketName(*request), ToJson(*request)));
        scene.ann.Edit([](Call&) {});  // what time alone changes is not the request's doing
        const std::string before = scene.Everything();
        EXPECT_EQ(scene.ann.Outcome(request), row.outcome);
        // Compared inside EXPECT_TRUE, because EXPECT_EQ would print both dumps of the database
        // when they differ.
        if (std::string_view(row.outcome) != "Ack") EXPECT_TRUE(scene.Everything() == before);

        Network::PacketError error;
        error.error_type = PacketErrorType::Alert;
        // "Ack" and "Bad" may name no code and then fall back to None, which does no harm as only
        // outcomes beginning with "Club" are looked at below.
        error.error_code = ValueOf<PacketErrorCode>(row.outcome).value_or(PacketErrorCode::None);
        // A client that took such a refusal for a reason to disconnect would drop the player out
        // of the game, so the game's own rule is asked here.
        if (std::string_view(row.outcome).starts_with("Club")) EXPECT_FALSE(error.IsDisconnect());
    }
}

TEST(Club, AGiftIsPaidOnceToThoseWhoWereMembersAtThePurchase) {
    TestServer server({.testStore = true});
    ClubPlayer ann(server, "ann"), bob(server, "bob"), late(server, "late");
    const int64_t club = ann.Found("Kites");
    bob.JoinClub(club);
    bob.OpenChannel(club);
    // The doubled braces are literal ones for the formatter, and only {0} is replaced. Both
    // reports carry the same transaction, so the second must not make a second gift.
    const auto report = Make<PurchaseIAPItem>("item_id: 'gems_3', iap_info: {{transaction_id: 'TEST-{0}'}}", Md5("1"));
    ann.Ask(report);
    ann.Ask(report);
    // Joins after the purchase, so the gift is shown to this player as already received and pays
    // nothing.
    late.JoinClub(club);
    const auto gifts = bob.Notices<Channel::S2C_ClubGift>();
    ASSERT_EQ(gifts.size(), 1u);
    EXPECT_TRUE(late.OpenChannel(club).GiftList.at(0)->IsReceived);

    server.Pass(TimeSpan::Days(8));
    // The order matters: bob's first claim pays 300 gold and his second nothing. The buyer and the
    // late member get nothing either, yet each claim is answered with totals instead of an error.
    for (const auto& [player, gain] : {std::pair(&bob, 300), {&bob, 0}, {&ann, 0}, {&late, 0}}) {
        // Read anew for each claim, since bob's second one starts from the 300 he has just gained.
        const int64_t gold = player->Holds(eGoodsType::GOLD);
        const auto totals = player->Ask(Make<ClubClaimGift>("seq: {0}", gifts[0]->Gift->Seq)).result_goods;
        EXPECT_EQ(AmountOf(totals, eGoodsType::GOLD), gold + gain);
    }
    EXPECT_TRUE(bob.OpenChannel(club).GiftList.empty());

    ann.Give({{pe_ItemType::Player, "Legendary", 1}});
    EXPECT_EQ(bob.Notices<Channel::S2C_ClubNewPlayerCard>().size(), 1u);
}

TEST(Club, WhatHappensWhileAMemberIsAwayIsToldOnce) {
    Scene s(Leader);
    s.PostRequest(s.member);
    s.bob.JoinClub(s.club);
    // This replaces the seq of the member's request, so the two cards below go to bob, while the
    // member's request stays open for the check at the end.
    s.PostRequest(s.bob.Idx());
    // From here on bob has no connection, so the gifts and the kick can reach him only through the
    // lobby after his next login.
    s.bob.link->Close("Away");
    s.Donate(2);
    s.ann.Ask(Make<ClubMemberKick>("opponent_idx: {0}", s.bob.Idx()));
    s.bob.LogInAgain();
    // The two asks run from left to right: the first brings the news and uses it up, and the
    // second must come back without any.
    const ClubLobbyAck first = s.bob.Ask(ClubLobby()), second = s.bob.Ask(ClubLobby());
    ASSERT_TRUE(first.noti && first.receive_info);
    EXPECT_EQ(first.noti->notiType, eClubNotiType::Kick);
    EXPECT_EQ(first.receive_info->count, 2);
    EXPECT_EQ(s.bob.Stored().Card(CommonCard)->copies, 3);
    EXPECT_FALSE(second.noti || second.receive_info);

    // The join is answered rather than refused, with the seconds still to wait, so the stored
    // account is checked as well to see that he did not get in.
    EXPECT_EQ(s.bob.Ask(Make<ClubJoin>("club_idx: {0}", s.club)).rejoin_cooldown, 3600);
    EXPECT_EQ(s.bob.Stored().club.idx, 0);
    // The channel has to be open before the day passes, because the end of the member's card
    // request is announced there.
    s.ann.OpenChannel(s.club);
    s.server.Pass(TimeSpan::Hours(24));
    EXPECT_EQ(s.bob.Ask(Make<ClubJoin>("club_idx: {0}", s.club)).rejoin_cooldown, 0);
    EXPECT_EQ(s.ann.Notices<Channel::S2C_ResetRequestCards>().at(0)->AccountIdx, s.member);
}

TEST(Club, ARemovalIsToldAgainToAClientThatMayNotHaveHeardOfIt) {
    Scene s(Leader);
    ClubPlayer cid{s.server, "cid"};
    // Both are online and get the notice of the kick. What separates them is only whether another
    // request follows it.
    for (ClubPlayer* player : {&s.bob, &cid}) {
        player->JoinClub(s.club);
        player->OpenChannel(s.club);
        s.ann.Ask(Make<ClubMemberKick>("opponent_idx: {0}", player->Idx()));
        EXPECT_EQ(player->Notices<S2C_ClubKick>().size(), 1u);
        player->group.reset();
    }
    cid.Ask(ClubRecommendedList());  // as the game does at that notice
    for (ClubPlayer* player : {&s.bob, &cid}) {
        player->LogInAgain();
        // Cid's later request shows that his client went on after the notice, so he is not told
        // again. Nothing came from bob, who may have missed it, so his next lobby repeats the
        // kick.
        EXPECT_EQ(player->Ask(ClubLobby()).noti != nullptr, player == &s.bob);
    }
}

TEST(Club, OnlyTheNewestTenApplicationsAndInvitationsWaitAndOnlyForAWeek) {
    Scene s(Leader);
    const std::vector<int64_t> applicants = AddAccounts(s.server, 11);
    std::vector<int64_t> clubs;
    // Eleven clubs are needed because each can send bob only one waiting invitation, and each
    // needs a founder of its own.
    AddAccounts(s.server, 11, [&](Call& call) {
        UpdatePerson(call);
        clubs.push_back(ClubCall::Found(call, *Founding("Others").club_info).club.Idx());
    });
    for (size_t i = 0; i < applicants.size(); ++i) {
        // The minute between entries gives each its own age, on which both the order and the later
        // expiry rest.
        s.server.Pass(TimeSpan::Minutes(1));
        s.Edit([&](ClubCall& own) { own.AddApplication(applicants[i], "Hello"); });
        EditClub(s.server, clubs[i], [&](ClubCall& other) { other.Invite(s.bob.Idx()); });
    }
    const auto waiting = s.ann.Ask(ClubLobby()).join_request_users;
    const auto invitations = s.bob.Ask(ClubLobby()).invite;
    ASSERT_TRUE(waiting.size() == 10 && invitations.size() == 10);
    // Of eleven entries the oldest, at index 0, has been dropped, so the list now starts with
    // index 1.
    EXPECT_EQ(waiting.front()->account_idx, applicants[1]);
    EXPECT_EQ(invitations.front()->club_idx, clubs[1]);

    // The newest entry is now 30 seconds short of seven days old. The one before it is a minute
    // older, 30 seconds past the week, so exactly one is left.
    s.server.Pass(TimeSpan::Days(7) - TimeSpan::Seconds(30));
    EXPECT_EQ(s.ann.Ask(ClubLobby()).join_request_users.size(), 1u);
    EXPECT_EQ(s.bob.Ask(ClubLobby()).invite.size(), 1u);
}

TEST(Club, ACardAtTheShardLevelIsGivenWithoutCopies) {
    Scene s(Plain);
    s.PostRequest(s.member);
    s.ann.Edit([](Call& call) {
        OwnedCard& card = *FindBy(call.account.cards, &OwnedCard::idn, CommonCard);
        card.level = ShardLevel;
        card.copies = 1;
    });
    // Two gifts are made from one copy. The total of 2 below shows that the second went through
    // although no copy was left for it.
    for (int times = 0; times < 2; ++times) s.ann.Ask(Make<ClubDonate>("seq: {0}", s.seq));
    EXPECT_EQ(s.ann.Stored().Card(CommonCard)->copies, 0);
    EXPECT_EQ(StoredClub(s.server, s.club).requests.at(0).entry.GetTotalCount(s.ann.Idx()), 2);
}

TEST(Club, ARestartDropsOnlyTheUnfinishedFriendlyMatches) {
    const TemporaryFolder folder;
    // The database is a file, so that the restarted server reads back what was stored. The folder
    // is declared first and is therefore removed only after the server has gone.
    TestServer server({.database = folder.path / "accounts"});
    int64_t club = 0;
    AddAccounts(server, 1, [&](Call& call) {
        UpdatePerson(call);
        ClubCall& own = ClubCall::Found(call, *Founding("Kites").club_info);
        club = own.club.Idx();
        // The finished match stands between two unfinished ones, so the clean-up has to pick
        // entries out and cannot just cut the list at one end.
        for (eRoomState state : {eRoomState::Creating, eRoomState::GameEnd, eRoomState::Created})
            PostFriendlyMatch(own, call.account.idx, eGameMode::ClubFriendly).RoomState = state;
    });
    server.Restart();
    const auto kept = StoredClub(server, club).friendlyMatches;
    ASSERT_EQ(kept.size(), 1u);
    EXPECT_EQ(kept.front().RoomState, eRoomState::GameEnd);
}

TEST(Club, AnEpicCardIsTheWeekendsFirstRequestAsTheClientWasTold) {
    Scene s(Plain);
    s.ann.SetTrophies(2000);
    s.ann.Give({{pe_ItemType::Player, "Epic", 1}});
    // Takes the last card in the account, which relies on Give adding the new one at the end.
    const auto epic = Make<ClubRequestCards>("player_idn: {0}", s.ann.Stored().cards.back().idn);
    // Trophies and card are already in place, and the same request succeeds on Saturday, so this
    // refusal is due to the day alone.
    EXPECT_EQ(s.ann.Outcome(epic), "Bad");
    // A Saturday. Its one epic request uses up the weekend, so on Sunday the flag is off, and a
    // week later, on the next Sunday, it is on again.
    s.server.SetTime(DateTime::Of(2026, 12, 19, 1));
    EXPECT_TRUE(s.ann.Ask(ClubLobby()).is_weeklyend_event);
    EXPECT_EQ(s.ann.Outcome(epic), "Ack");
    s.server.Pass(TimeSpan::Days(1));
    EXPECT_FALSE(s.ann.Ask(ClubLobby()).is_weeklyend_event);
    s.server.Pass(TimeSpan::Days(7));
    // More than a check: this answer is what tells the client that an epic request is open, and
    // the server keeps to it after midnight.
    EXPECT_TRUE(s.ann.Ask(ClubLobby()).is_weeklyend_event);
    s.server.Pass(TimeSpan::Days(1));
    EXPECT_EQ(s.ann.Outcome(epic), "Ack");  // on Monday, with Sunday's flag
}

TEST(Club, OthersSeePlainTextUnderTheTrueNameOrNothing) {
    Scene s(Plain);
    s.bob.JoinClub(s.club);
    for (ClubPlayer* player : {&s.ann, &s.bob}) player->OpenChannel(s.club);
    // Each call returns only the lines that came since the one before, which lets every case below
    // compare against its own line alone.
    const auto heard = [&] {
        std::vector<std::string> lines;
        for (const auto& message : s.bob.Notices<Channel::C2C_Chat>()) lines.push_back(message->Chat->Msg);
        return lines;
    };

    // Ann claims the leader's index, name and role, an invented type and an early time. What bob
    // hears must carry ann's own index and name, the type Chat, the role Member and the server's
    // time.
    s.ann.Send(Shared(Make<Channel::C2C_Chat>(
        "account_idx: {0}, Chat: {{AccountIdx: {0}, NickName: 'True|Boss', TYPE: 'Donation', ClubRole: 'Leader', "
        "Time: 5, Msg: 'Hi'}}",
        s.leader)));
    const auto forged = s.bob.Notices<Channel::C2C_Chat>().at(0);
    EXPECT_EQ(Format("{0} {1} {2} {3} {4}", forged->account_idx, forged->Chat->AccountIdx, forged->Chat->NickName,
                     forged->Chat->TYPE, forged->Chat->ClubRole),
              Format("{0} {0} False|{1} Chat Member", s.ann.Idx(), s.ann.login.user_info->NickName));
    EXPECT_GE(forged->Chat->Time, pd_Common::GetTime(s.server.Time()));

    // Each of these characters takes three bytes in UTF-8, 768 in all, and the line still passes,
    // while 257 plain letters do not. The limit thus counts characters and not bytes.
    const std::string longest = Encode(std::u32string(256, U'공'));
    // Tags arrive as typed, and the line break, the two direction marks and the delete character
    // are taken out. A line that is blank or not valid UTF-8, such as C3 followed by a bracket, is
    // not passed on at all.
    const std::pair<std::string, std::vector<std::string>> cases[] = {
        {"[url=x]a[/url]", {"[url=x]a[/url]"}},
        {"a\nb\u202Ec\u2066\x7F", {"abc"}},
        {longest, {longest}},
        {std::string(257, 'a'), {}},
        {" \t", {}},
        {"a\xC3(", {}},
    };
    for (const auto& [typed, shown] : cases) {
        s.ann.Say(typed);
        EXPECT_EQ(heard(), shown) << typed;
    }
    s.ann.Send(Shared(Make<Channel::C2C_Emoji>("Emoji: {EmojiID: 20}")));
    s.ann.Send(Shared(Channel::C2C_Emoji()));
    EXPECT_TRUE(s.bob.Notices<Channel::C2C_Emoji>().empty());

    // Ten seconds without a line let the earlier ones stop counting, so that of the fifteen sent
    // next exactly ten get through.
    for (int second = 0; second < 10; ++second) s.server.Step(1);
    for (int line = 0; line < 15; ++line) s.ann.Say("Flood");
    EXPECT_EQ(heard().size(), 10u);

    ClubPlayer stranger(s.server, "eve");
    stranger.OpenChannel(stranger.Found("Otters"));
    // Keeps the channel opened for the stranger's own club but addresses another one, as a client
    // could that fills in the group by itself.
    stranger.group->GroupIdx = s.club;
    stranger.Say("From outside");
    EXPECT_EQ(stranger.Outcome(Make<Channel::Join>("club_idx: {0}", s.club)), "Bad");
    EXPECT_EQ(stranger.Outcome(Channel::GetMessgeList()), "Bad");
    EXPECT_TRUE(heard().empty());
}

TEST(Club, SearchesTakeTheirTextLiterallyAndTellNoLinkCode) {
    TestServer server({.computerPlayers = true});
    ClubPlayer ann(server, "ann"), bob(server, "bob");
    const int64_t club = ann.Found("Kettledrums");
    const auto clubs = [&](std::string name) {
        ClubSearchFilter filter = Make<ClubSearchFilter>("member_max: 49");
        // Set directly instead of through the text given to Make, so that signs with a meaning
        // there reach the server unchanged.
        filter.club_name = std::move(name);
        std::string names;
        for (const auto& found : bob.Ask(filter).club_list) names += found->name + ";";
        return names;
    };
    EXPECT_EQ(clubs("kETTLE"), "Kettledrums;CPU Kettles;");
    EXPECT_EQ(clubs("#" + pd_Common::GetTag(club)), "Kettledrums;");
    // The percent sign and the underscore are wildcards in an SQL LIKE and would match every club
    // if they were passed on raw. A lone # carries no tag and finds nothing.
    EXPECT_EQ(clubs("%") + clubs("_") + clubs("#"), "");
    EXPECT_TRUE(ann.Ask(Make<ClubUserSearch>("nickname: '%'")).users.empty());

    const std::string secret = Md5("link");
    bob.Edit([&](Call& call) { call.account.access.linkHash = secret; });
    const auto everybody = ann.Ask(ClubUserSearch());
    // Bob and thirty computer-run accounts. Once bob is banned the same search returns the thirty.
    ASSERT_EQ(everybody.users.size(), 31u);
    EXPECT_EQ(everybody.users[0]->account_idx, bob.Idx());
    const std::string answers = ToJson(everybody) + ToJson(ann.Ask(Make<OpponentInfo>("opponent_idx: {0}", bob.Idx())));
    // Looks for the first 16 digits only, so that a shortened form of the hash would be noticed
    // too.
    EXPECT_EQ(answers.find(secret.substr(0, 16)), std::string::npos);

    RunHostCommand(server.Game(), Format("ban {0} 1", bob.Idx()));
    EXPECT_EQ(ann.Ask(ClubUserSearch()).users.size(), 30u);
}

TEST(Club, ARoomThatEndsUnplayedLeavesTheFeed) {
    // The room ends because ann leaves it, opens another, leaves the club, stays disconnected for
    // 30 seconds, or simply waits until the server closes it.
    const std::function<void(Scene&)> endings[] = {
        [](Scene& s) { s.ann.Ask(LeaveRoom()); },
        [](Scene& s) { s.ann.Ask(Make<CreateRoom>("game_mode: 'Friendly'")); },
        [](Scene& s) { s.ann.Ask(ClubLeave()); },
        [](Scene& s) {
            s.ann.link->Close("Gone");
            for (int second = 0; second < 30; ++second) s.server.Step(1);
        },
        [](Scene& s) {
            // Stops as soon as the room is gone. The bound of 3600 steps keeps the test from
            // hanging if it never goes, and the checks after it then fail.
            for (int second = 0; second < 3600 && s.server.Game().Matchmaking().WaitingRoomOf(s.ann.Idx()); ++second)
                s.server.Step(1);
        },
    };
    for (const auto& end : endings) {
        Scene s(Plain);
        s.bob.JoinClub(s.club);
        s.bob.OpenChannel(s.club);
        const auto share = Make<ClubFriendlyMatchShare>(
            "roomIdx: '{0}'", s.ann.Ask(Make<CreateRoom>("game_mode: 'FriendlyWithMyDeck'")).roomIdx);
        s.ann.Ask(share);
        EXPECT_EQ(s.ann.Outcome(share), "ClubAlreadyFriendlyMatchShare");
        const auto entry = s.bob.Notices<Channel::S2C_InviteFriendlyMatch>().at(0)->Chat;
        // The room was created as FriendlyWithMyDeck, and sharing it turns it into the club's
        // variant of that mode.
        EXPECT_EQ(entry->game_mode, eGameMode::ClubFriendlyWithMyDeck);
        end(s);
        // One more step gives the cancellation time to reach bob before his notices are counted.
        s.server.Step();
        EXPECT_EQ(s.bob.Notices<Channel::S2C_CancelFriendlyMatch>().size(), 1u);
        EXPECT_TRUE(StoredClub(s.server, s.club).friendlyMatches.empty());
    }
}

TEST(Club, AFriendFindsASharedRoomWhoseHostIsJustReconnecting) {
    Scene s(Plain);
    s.bob.JoinClub(s.club);
    const std::string code = s.ann.Ask(Make<CreateRoom>("game_mode: 'ClubFriendly'")).roomIdx;
    s.ann.Ask(Make<ClubFriendlyMatchShare>("roomIdx: '{0}'", code));
    s.ann.link->Close("Cut");
    // Five seconds are well within the 30 after which a lost connection ends a shared room in the
    // test above.
    s.server.Step(5);
    EXPECT_TRUE(s.bob.Ask(Make<JoinRoom>("roomIdx: '{0}'", code)).valid);
    // Ann returns over a new connection that does not log in but resumes her old session, and from
    // there she must be taken into the game that bob's joining started.
    TestPlayer back(s.server, TestPlayer::NoLogin());
    back.Ask(s.ann.Resumption());
    EXPECT_EQ(back.Notices<S2C_EnterGame>().size(), 1u);
}

TEST(Club, APlayerAloneIsInvitedGetsCardsAndFillsHisOwnClub) {
    TestServer server({.computerPlayers = true});
    ClubPlayer ann(server, "ann");
    // The computer-run world is created before the first player and takes the 210 indexes below
    // this one.
    EXPECT_EQ(ann.Idx(), 211);
    ann.Give({{pe_ItemType::Player, 106, 3}});
    ann.Ask(ClubActive());
    const auto invitation = ann.Notices<S2C_ClubInvite>().at(0)->club_info;
    ann.Ask(Make<ClubAccept>("club_idx: {0}", invitation->club_idx));
    std::set<std::string> names;
    for (const auto& member : ann.OpenChannel(invitation->club_idx).ClubMembers) {
        // Compares two truths: a name starts with "CPU " for everyone but ann, and hers does not.
        EXPECT_EQ(member->nickname.starts_with("CPU "), member->account_idx != ann.Idx());
        EXPECT_TRUE(names.insert(member->nickname).second) << member->nickname;
    }

    ann.Ask(Make<ClubRequestCards>("player_idn: {0}", CommonCard));
    server.Pass(TimeSpan::Minutes(35));
    ann.Ask(ClubLobby());
    EXPECT_EQ(ann.Notices<Channel::S2C_ReceiveCards>().size(), 3u);
    // The one copy she had and the three gifts make 4.
    EXPECT_EQ(ann.Stored().Card(CommonCard)->copies, 4);
    const auto wish = ann.Notices<Channel::S2C_RequestCards>().at(1)->Donation;
    EXPECT_EQ(wish->PlayerIdn, 106);
    ann.Ask(Make<ClubDonate>("seq: {0}", wish->Seq));
    ann.Ask(ClubLeave());

    const int64_t own = ann.Found("Kites");
    server.Pass(TimeSpan::Hours(2));
    const auto waiting = ann.Ask(ClubLobby()).join_request_users;
    ASSERT_EQ(waiting.size(), 3u);
    // Denied once, this account must not turn up again among the later applicants, which the last
    // check on the filled club looks at.
    ann.Ask(Make<ClubJoinRequestDeny>("opponent_idx: {0}", waiting[0]->account_idx));
    ann.Ask(
        Make<ClubInvite>("club_idx: {0}, opponent_idx: {1}", own, ann.Ask(ClubUserSearch()).users.back()->account_idx));
    // Two rounds more than it takes: ann, the invited one and nine applicants make 11, and the
    // number must then stay there.
    for (int hour = 0; hour < 5; ++hour) {
        server.Pass(TimeSpan::Hours(1));
        for (const auto& user : ann.Ask(ClubLobby()).join_request_users)
            ann.Ask(Make<ClubJoinRequestAccept>("opponent_idx: {0}", user->account_idx));
    }
    ClubRecord filled = StoredClub(server, own);
    EXPECT_EQ(filled.members.size(), 11u);  // the invited one, and three rounds of three applicants
    EXPECT_FALSE(filled.FindMember(waiting[0]->account_idx));

    // With its last person the club ends, and its computer-run members are free again.
    ann.Ask(ClubLeave());
    EXPECT_FALSE(ann.Ask(Make<ClubSearchTag>("club_idx: {0}", own)).club_info);
    ann.Found("Swifts");
    EXPECT_EQ(ann.Ask(ClubUserSearch()).users.size(), 30u);
    ann.Ask(ClubLeave());
    // Founding again too soon is answered with the seconds to wait, here a full day, and no club
    // is made.
    EXPECT_EQ(ann.Ask(Founding("Larks")).create_cooldown, 86400);

    ann.SetTrophies(300);
    const auto choosy = ann.Ask(Make<ClubSearchTag>("club_idx: 3")).club_info;
    EXPECT_TRUE(choosy->name == "CPU Anchors" && choosy->logo == eClubLogo::DOLPHINS);  // whose patch is an anchor
    ann.Ask(Make<ClubJoinRequest>("club_idx: {0}", choosy->club_idx));
    server.Pass(TimeSpan::Minutes(1));
    EXPECT_EQ(ann.Ask(ClubLobby()).club_idx, choosy->club_idx);
    EXPECT_EQ(ann.Notices<S2C_ClubJoinRequestAccept>().size(), 1u);
}

TEST(Club, TheSameSeedGivesTheSameWorld) {
    // Each call starts a server of its own, so two results share nothing but the seed.
    const auto worldOf = [](uint64_t seed) {
        TestServer server({.computerPlayers = true, .seed = seed});
        TestPlayer ann(server);
        return ToJson(ann.Ask(ClubLeagueRanking())) + ToJson(ann.Ask(VexorLeagueSeasonRankingGet()));
    };
    EXPECT_TRUE(worldOf(5) == worldOf(5));
    // Without this the test would also pass if the seed were ignored.
    EXPECT_FALSE(worldOf(5) == worldOf(6));
}

TEST(Club, ADatabaseFromBeforeTheClubsKeepsItsAccountsAndGetsTheWorld) {
    const TemporaryFolder folder;
    const std::filesystem::path file = ServerOptions::DatabaseIn(folder.path);
    {
        TestServer old({.database = file});
        ClubPlayer(old, "ann").SetTrophies(6900);
        // Takes the file back to the earlier schema: the club tables and the world's counters go,
        // and user_version 1 makes the next server upgrade it. The accounts table is left alone.
        for (Sql undo : std::initializer_list<Sql>{
                 "DROP TABLE clubs", "DROP TABLE people", "DROP TABLE asks", "DROP TABLE results",
                 "DELETE FROM counters WHERE name LIKE 'world%'", "PRAGMA user_version=1"})
            old.Game().Store().Db().Run(undo);
    }
    TestServer server({.database = file, .computerPlayers = true});
    const auto best = ClubPlayer(server, "bob").Ask(Make<WorldClassRankingGet>("rank_count: 3")).wc_data->wc_rank_data;
    // Ann was the first account in the old file, so index 1 among the best three shows that her
    // 6900 trophies outlived the upgrade and count in the new world.
    EXPECT_TRUE(std::ranges::any_of(best, [](const auto& entry) { return entry->account_idx == 1; }));
    server.Restart();
    // Asked after a restart, so the ranking must come from a world that was stored and not only
    // built in memory.
    EXPECT_EQ(ClubPlayer(server, "ann").Ask(ClubLeagueRanking()).ranking_data.size(), 12u);
}

}  // namespace
}  // namespace Server
