// Three real clients and one club: after every action of a seeded walk, each must show what the server has stored.
// Each action applies its answer as the screen that offers it does.
#include <deque>

#include "Script/ClientGameData/Club.h"
#include "Script/ClientGameData/ClubGroup.h"
#include "Script/ClientGameData/Goods.h"
#include "Script/ClientGameData/KXUtil_Purchase.h"
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/Session/NetworkGroupClub.h"
#include "server/Clubs/CardRequests.h"
#include "server/Clubs/ClubNews.h"
#include "tests/server/ClubPlayers.h"

namespace Server {
namespace {

using ClientGameData::ClubGroup;
using ClubModel = ClientGameData::Club;

constexpr int32_t SharedCards[] = {102, 106, 108};

void TakeTotals(const std::vector<std::shared_ptr<pd_Goods>>& totals) {
    auto result = std::make_shared<pd_GetItemResult>();
    result->result_goods = totals;
    KXUtil::Update_PurchaseItem(result, eUpdateItem::Default);
}

std::string FeedLine(const Channel::ChatBase& entry) {
    const auto* gift = dynamic_cast<const Channel::ClubGift*>(&entry);
    return gift ? Format("gift {0} at {1}", gift->Seq, gift->Time) : ToJson(entry);
}

class ClubWalk : public testing::Test {
public:
    // An action gives false when the client's picture doesn't offer it now.
    struct Action {
        const char* name;
        bool (ClubWalk::*run)(ModelClient&);
    };

    ClubWalk() {
        for (const char* name : {"ann", "bob", "cat"}) {
            ModelClient& client = clients.emplace_back(server, name);
            Edit(client, [](Call& call) {
                for (int32_t card : SharedCards) call.Grant({{pe_ItemType::Player, card, 40}});
                call.Grant({{eGoodsType::GEM, 5000}});
            });
            client.LogIn();
        }
        Found(clients[0]);
    }

    void Edit(const ModelClient& client, const std::function<void(Call&)>& change) {
        server.Game().Transact([&](Transaction& transaction) { change(*transaction.Open(client.idx)); });
    }
    void StepAll(int steps) {
        for (; steps > 0; --steps) {
            for (ModelClient& client : clients) client.Step();
            server.Step(TestServer::StepSeconds);
        }
    }
    void SettleAll() {
        constexpr int JoiningSteps = 12;
        do StepAll(JoiningSteps);
        while (std::ranges::any_of(clients, [](ModelClient& client) { return client.Do(ServerInfo::IsWaiting); }));
    }
    template<class List> auto Any(const List& list) {
        return list[static_cast<size_t>(dice.Below(static_cast<int>(std::size(list))))];
    }
    static bool IsMember(ModelClient& client) {
        return client.Do([] { return Model<ClubGroup>().IsJoin(); });
    }
    static eClubRole RoleOf(ModelClient& client) {
        return IsMember(client) ? client.Do([] { return Model<ClubGroup>().MyClubMemberInfo()->role; })
                                : eClubRole::None;
    }
    // Of the others' entries in the feed.
    template<class Entry> std::shared_ptr<Entry> AnyEntry(ModelClient& client) {
        std::vector<std::shared_ptr<Entry>> entries;
        for (const auto& entry : client.Do([] { return Model<ClubGroup>().List_Chat; }))
            if (auto typed = std::dynamic_pointer_cast<Entry>(entry); typed && typed->AccountIdx != client.idx)
                entries.push_back(typed);
        return entries.empty() ? nullptr : Any(entries);
    }
    // A person half of the time, although most members are computer-run.
    std::shared_ptr<pd_ClubMember> AnyMember(ModelClient& client) {
        const int64_t person = clients[static_cast<size_t>(dice.Below(3))].idx;
        return client.Do([&] {
            const auto chosen = dice.Chance(0.5f) ? Model<ClubGroup>().GetClubMemeberInfo(person) : nullptr;
            return chosen ? chosen : Any(Model<ClubGroup>().List_ClubMemeber);
        });
    }

    void Found(ModelClient& client) {
        client.Ask<ClubCreate>(Founding("Walkers", eClubType::InviteOnly), [&](const ClubCreateAck& ack) {
            club = ack.club_idx;
            Model<ClubModel>().JoinClub(club, true);
        });
        SettleAll();
    }

    bool Apply(ModelClient& client) {
        return !IsMember(client) && client.Ask(Make<ClubJoinRequest>("club_idx: {0}, message: 'Hello'", club));
    }
    bool Invite(ModelClient& client) {
        ModelClient& guest = clients[static_cast<size_t>(dice.Below(3))];
        if (!IsMember(client) || IsMember(guest)) return false;
        client.Ask(Make<ClubInvite>("club_idx: {0}, opponent_idx: {1}", club, guest.idx));
        SettleAll();
        EXPECT_EQ(guest.Do([] { return Model<ClubModel>().List_ClubInivted.size(); }), 1u);
        return guest.Ask<ClubAccept>(Make<ClubAccept>("club_idx: {0}", club),
                                     [&](const auto&) { Model<ClubModel>().JoinClub(club, false); }) != nullptr;
    }
    bool AnswerApplicant(ModelClient& client) {
        const auto waiting = client.Do([] { return Model<ClubModel>().List_JoinRequestUser; });
        if (waiting.empty()) return false;
        const std::string who = Format("opponent_idx: {0}", Any(waiting)->account_idx);
        if (dice.Chance(0.3f)) return client.Ask(Make<ClubJoinRequestDeny>(who)) != nullptr;
        return client.Ask(Make<ClubJoinRequestAccept>(who)) != nullptr;
    }
    bool Leave(ModelClient& client) {
        if (!IsMember(client) || StoredClub(server, club).People().size() < 3) return false;
        client.Do([] { Model<ClubModel>().LeaveClub(false); });
        client.Settle();
        client.Do([] {
            Network::NetworkGroupClub::Instance()->Disconnect_Group();
            Model<ClubGroup>().ClearClubGroup();
        });
        return true;
    }
    bool Kick(ModelClient& client) {
        if (!IsMember(client)) return false;
        const auto target = AnyMember(client);
        return pd_Common::GetClubAuthority_Kick(RoleOf(client), target->role) &&
               client.Ask(Make<ClubMemberKick>("opponent_idx: {0}", target->account_idx));
    }
    bool ChangeRole(ModelClient& client) {
        if (RoleOf(client) < eClubRole::Co_leader) return false;
        const auto target = AnyMember(client);
        const auto role = static_cast<eClubRole>(static_cast<int>(target->role) + (dice.Chance(0.7f) ? 1 : -1));
        return role <= eClubRole::Leader &&
               client.Ask(Make<ClubMemberRoleEdit>("opponent_idx: {0}, role: '{1}'", target->account_idx, role));
    }
    bool AskForCards(ModelClient& client) {
        return IsMember(client) &&
               client.Ask<ClubRequestCardsReset>({}, [](const auto& ack) { TakeTotals(ack.result_goods); }) &&
               client.Ask(Make<ClubRequestCards>("player_idn: {0}", Any(SharedCards)));
    }
    bool Donate(ModelClient& client) {
        const auto request = AnyEntry<Channel::Donation>(client);
        return request && client.Ask<ClubDonate>(Make<ClubDonate>("seq: {0}", request->Seq), [&](const auto& ack) {
            TakeTotals(ack.result_goods);
            --Model<ClientGameData::PlayersBaseInfo>()
                  .GetPlayerDataByIdn(request->PlayerIdn)
                  ->m_pd_PlayerData->player_exp;
            Model<ClubGroup>().UpdateReciveCard(request, client.idx, false);
        });
    }
    bool GiveGift(ModelClient& client) {
        Edit(client, [](Call& call) { PostClubGift(call, "gems_3"); });
        return IsMember(client);
    }
    bool ClaimGift(ModelClient& client) {
        const auto gift = AnyEntry<Channel::ClubGift>(client);
        return gift && client.Ask<ClubClaimGift>(Make<ClubClaimGift>("seq: {0}", gift->Seq), [&](const auto& ack) {
            TakeTotals(ack.result_goods);
            gift->IsReceived = true;
        });
    }
    bool Chat(ModelClient& client) {
        return IsMember(client) && client.Do([&] {
            auto& channel = *Network::NetworkGroupClub::Instance();
            return dice.Chance(0.7f) ? channel.Send_Chat(Format("Line {0}", dice.Below(1000))) : channel.Send_Emoji(1);
        });
    }
    bool PassTime(ModelClient&) {
        server.Pass(TimeSpan::Minutes(dice.Between(5, 70)));
        return true;
    }
    // Another player acts at some point of the reconnection and of the joining of the channel that follows it.
    bool DropConnection(ModelClient& client) {
        ModelClient& other = clients[static_cast<size_t>(dice.Below(3))];
        client.host->Cut();
        const auto isResumed = [&] { return server.Game().ConnectionOf(client.idx) != nullptr; };
        do StepAll(1);
        while (!isResumed());
        StepAll(dice.Below(6));
        if (&other == &client) client.host->Cut();
        else if (RoleOf(other) == eClubRole::Leader && dice.Chance(0.6f))
            other.Ask(Make<ClubMemberKick>("opponent_idx: {0}", client.idx));
        else Chat(other);
        return true;
    }

    void ExpectTheServersPicture(ModelClient& client);
    void ExpectTheServersClub(ClubRecord stored, int64_t viewer);

    TestServer server{{.computerPlayers = true}};
    std::deque<ModelClient> clients;
    int64_t club = 0;
    Random dice{3};
};

void ClubWalk::ExpectTheServersClub(ClubRecord stored, int64_t viewer) {
    const ClubGroup& shown = Model<ClubGroup>();
    stored.info.clubleague_ranking = shown.m_ClubInfo->clubleague_ranking;  // worked out, not stored
    EXPECT_EQ(ToJson(*shown.m_ClubInfo), ToJson(stored.info));
    std::vector<std::string> members, expected;
    for (const auto& member : shown.List_ClubMemeber)
        members.push_back(
            Format("{0} {1} {2} {3}", member->account_idx, member->role, member->weekly_donations, member->is_online));
    for (const Member& member : stored.members)
        expected.push_back(Format("{0} {1} {2} {3}", member.idx, member.role, member.weeklyDonations,
                                  member.isComputer ? "Disconnected" : "Connect"));
    EXPECT_EQ(members, expected);

    // The client keeps lines that the server's history has dropped.
    std::map<int64_t, std::string> feed;
    for (const auto& entry : stored.history) feed[entry->Time] = FeedLine(*entry);
    for (const CardRequest& request : stored.requests) feed[request.entry.Time] = FeedLine(request.entry);
    const int64_t joinedAt = pd_Common::GetTime(FindBy(stored.members, &Member::idx, viewer)->joinedAt);
    for (const StoredGift& gift : stored.gifts)  // an earlier one was not for him
        if (gift.entry.Time >= joinedAt) feed[gift.entry.Time] = FeedLine(gift.entry);
    members.clear();
    expected.clear();
    for (const auto& [time, line] : feed) expected.push_back(line);
    for (const auto& entry : shown.List_Chat) {
        const bool isHistory = entry->TYPE != Channel::eChat::Donation && entry->TYPE != Channel::eChat::Gift;
        if (!isHistory || entry->Time >= stored.history.front()->Time) members.push_back(FeedLine(*entry));
    }
    EXPECT_EQ(members, expected);
    for (const auto& entry : shown.List_Chat)
        if (const auto gift = std::dynamic_pointer_cast<Channel::ClubGift>(entry); gift && gift->AccountIdx != viewer)
            for (const StoredGift& kept : stored.gifts)
                if (kept.entry.Seq == gift->Seq) EXPECT_EQ(gift->IsReceived, !Contains(kept.claimants, viewer));
}

void ClubWalk::ExpectTheServersPicture(ModelClient& client) {
    SCOPED_TRACE(Format("account {0}", client.idx));
    const Account account = server.Game().Store().Load(client.idx).value();
    ClubRecord stored = StoredClub(server, club);
    std::vector<int64_t> applicants;
    if (const Member* member = stored.FindMember(client.idx); member && member->role >= eClubRole::Elder)
        EditClub(server, club, [&](ClubCall& own) {
            for (const auto& applicant : own.Applicants()) applicants.push_back(applicant->account_idx);
        });

    client.Do([&] {
        for (const auto& total : account.GoodsTotals())
            EXPECT_EQ(Model<ClientGameData::Goods>().GetGoodsValue(total->goods_idn), total->goods_value);
        for (const auto& card : Model<ClientGameData::PlayersBaseInfo>().mList)
            EXPECT_EQ(card->m_pd_PlayerData->player_exp, account.Card(card->m_pd_PlayerData->player_idn)->copies);
        std::vector<int64_t> shownApplicants;
        for (const auto& user : Model<ClubModel>().List_JoinRequestUser) shownApplicants.push_back(user->account_idx);
        EXPECT_EQ(shownApplicants, applicants);
        ASSERT_EQ(Model<ClubGroup>().m_ClubInfo->club_idx, account.club.idx);
        if (account.club.idx != 0) ExpectTheServersClub(stored, client.idx);
    });
}

TEST_F(ClubWalk, ThreeClientsSeeTheServersClub) {
    constexpr int Rounds = 700;
    const Action actions[] = {
        {"apply", &ClubWalk::Apply},         {"invite", &ClubWalk::Invite}, {"answer", &ClubWalk::AnswerApplicant},
        {"leave", &ClubWalk::Leave},         {"remove", &ClubWalk::Kick},   {"change a role", &ClubWalk::ChangeRole},
        {"ask", &ClubWalk::AskForCards},     {"donate", &ClubWalk::Donate}, {"give", &ClubWalk::GiveGift},
        {"claim", &ClubWalk::ClaimGift},     {"chat", &ClubWalk::Chat},     {"wait", &ClubWalk::PassTime},
        {"drop", &ClubWalk::DropConnection},
    };
    std::map<std::string, int> done;
    for (int round = 0; round < Rounds && !HasFailure(); ++round) {
        const Action action = Any(actions);
        ModelClient& actor = clients[static_cast<size_t>(dice.Below(3))];
        SCOPED_TRACE(Format("round {0}: {1} by {2}", round, action.name, actor.idx));
        if (!(this->*action.run)(actor)) continue;
        ++done[action.name];
        SettleAll();
        for (ModelClient& client : clients) ExpectTheServersPicture(client);
    }
    for (const Action& action : actions) EXPECT_GT(done[action.name], 0) << action.name;
}

TEST_F(ClubWalk, NoCardIsLostAtAnyStepOfAReconnectionAndMondayResetsTheCounts) {
    ModelClient &asker = clients[0], &donor = clients[1];
    ASSERT_TRUE(Apply(donor));
    SettleAll();
    ASSERT_TRUE(AnswerApplicant(asker));
    SettleAll();
    ASSERT_TRUE(IsMember(donor));
    for (int steps = 0; steps < 12; ++steps) {
        SCOPED_TRACE(steps);
        ASSERT_TRUE(AskForCards(asker));
        asker.host->Cut();
        do StepAll(1);
        while (!server.Game().ConnectionOf(asker.idx));
        StepAll(steps);
        EditClub(server, club, [&](ClubCall& own) {
            own.club.requests.back().entry.CardMaxCount = 1;  // so that the card also ends the request
            DeliverCard(own, own.club.requests.back(), donor.idx);
        });
        SettleAll();
        const Account stored = server.Game().Store().Load(asker.idx).value();
        for (const auto& card : asker.Do([] { return Model<ClientGameData::PlayersBaseInfo>().mList; }))
            EXPECT_EQ(card->m_pd_PlayerData->player_exp, stored.Card(card->m_pd_PlayerData->player_idn)->copies);
    }

    asker.LogIn();
    ASSERT_GT(StoredClub(server, club).info.weekly_donations, 0);
    server.Pass(TimeSpan::Days(7));
    StepAll(60);
    ASSERT_EQ(StoredClub(server, club).info.weekly_donations, 0);
    ExpectTheServersPicture(asker);
}

}  // namespace
}  // namespace Server
