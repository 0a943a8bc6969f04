/*
 * Builds the past of a sample account by setting the server's clock to one moment after another
 * and running a transaction at each. A scene starts with the populated world and the player's
 * standings; then he either gets two invitations or founds a club with friends and computer-run
 * members. A club scene goes on with days of league matches, where wanted, and with three
 * stretches of feed shortly before its present. The later steps find the club and the friends by
 * the indexes that FoundClub and MakeFriends leave in m_club and m_friends, so the order is fixed.
 */
#include "server/World/SampleScenes.h"

#include "Script/Network/Messages/Clubs.h"
#include "Script/Network/Messages/Matches.h"
#include "server/Accounts/NewAccount.h"
#include "server/Clubs/CardRequests.h"
#include "server/Clubs/ClubChannel.h"
#include "server/Clubs/ClubNews.h"
#include "server/Clubs/FriendlyMatches.h"
#include "server/Economy/Seasons.h"
#include "server/GameServer.h"
#include "server/Handlers.h"
#include "server/Leagues/ClubLeague.h"
#include "server/Leagues/RankedLeague.h"
#include "server/MemoryServer.h"
#include "server/ServerRules.h"
#include "server/World/World.h"

namespace Server {
namespace {

using Scene = SampleWorld::Scene;

struct Friend {
    const char* name;
    int trophies, level;
    eClubRole role;  // None: an applicant
};
constexpr Friend Friends[] = {
    {"Mossbank", 1890, 8, eClubRole::Co_leader}, {"Pickles", 1420, 6, eClubRole::Elder},
    {"홈런왕", 2310, 9, eClubRole::Elder},       {"NightOwls", 760, 4, eClubRole::Member},
    {"Tadpoles", 1105, 5, eClubRole::None},
};
// These values index both Friends and m_friends, so they must stay in the order of the rows.
// Tadpoles must be last: FoundClub admits those before it, and FillEarlierFeed lets it apply
// instead.
enum Who : size_t { Mossbank, Pickles, Slugger, NightOwls, Tadpoles };

// Lists of computer-run accounts are brought to these lengths with resize, which would fill a
// shorter list up with index 0, so the world must have that many without a club.
constexpr int ComputerMembers = 9, ComputerApplicants = 2;
constexpr int ClubTrophies = 690;  // a won week lifts the club into the next league
constexpr int RankedWins = 47, WorldClassTrophies = 6655;
// Counted from the Wednesday on which the clock stands, the five days run to Sunday, so the last
// match falls before the Monday that ends the league week.
constexpr int PlayDays = 5;

class Staging {
public:
    Staging(MemoryServer& server, int64_t player)
        : m_server(server), m_player(player), m_today(server.Time()), m_monday(LeagueCalendar::At(m_today).weekStart) {}

    void Stage(Scene scene) {
        At(m_monday, PopulateWorld);
        At(m_monday, [&](Transaction& transaction) { SetStandings(*transaction.Open(m_player), scene); });
        if (scene == Scene::Outsider) return At(m_today, [&](Transaction& transaction) { Invite(transaction); });

        At(m_monday, [&](Transaction& transaction) { FoundClub(transaction, scene); });
        if (scene == Scene::LeagueResult)
            for (int day = 0; day < PlayDays; ++day)
                At(m_today + TimeSpan::Days(day), [&](Transaction& transaction) { PlayLeagueDay(transaction, day); });
        const DateTime present = PresentOf(scene);
        At(present - TimeSpan::Hours(3), [&](Transaction& transaction) { FillEarlierFeed(transaction); });
        At(present - TimeSpan::Minutes(25), [&](Transaction& transaction) { FillRecentFeed(transaction); });
        At(present - TimeSpan::Minutes(2), [&](Transaction& transaction) { FillLatestFeed(transaction); });
        m_server.SetTime(present);
    }

private:
    void At(DateTime time, const std::function<void(Transaction&)>& change) {
        m_server.SetTime(time);
        m_server.Game().Transact(change);
    }

    // With the clock on Wednesday 12 March, 18:00, the two league scenes give Monday 17 March,
    // 18:00, and the season's end gives 1 April, 18:00. The feed steps, up to three hours earlier,
    // still fall after all the steps before them.
    DateTime PresentOf(Scene scene) const {
        const TimeSpan timeOfDay = m_today - m_today.Date();
        if (scene == Scene::LeagueEntry || scene == Scene::LeagueResult)
            return m_monday + LeagueCalendar::Week + timeOfDay;
        if (scene == Scene::SeasonEnd) return DateTime::Of(m_today.Year(), m_today.Month(), 1).AddMonths(1) + timeOfDay;
        return m_today;
    }

    ClubCall& OwnClub(Transaction& transaction) const { return *transaction.OpenClub(m_club); }

    // The wins go through CountRankedMatch one by one, so all that it keeps of a match builds up
    // as in play. The trophies are simply written.
    static void SetStandings(Call& player, Scene scene) {
        player.account.user.ClubActive = true;
        for (int win = 0; win < RankedWins; ++win)
            CountRankedMatch(player, player.account.ranked.season, Rules().RankedWinPoints, {});
        if (scene == Scene::WorldClass || scene == Scene::SeasonEnd)
            player.account.match.elo_point = WorldClassTrophies;
    }

    // Needs at least three clubs: at() throws where the list is shorter.
    void Invite(Transaction& transaction) const {
        const std::vector<int64_t> clubs = transaction.World().ClubIndexes();
        for (int64_t club : {clubs.at(1), clubs.at(2)}) transaction.OpenClub(club)->Invite(m_player);
    }

    void MakeFriends(Transaction& transaction) {
        for (const Friend& row : Friends) {
            Call& call = transaction.Create();
            FillNewAccount(call);
            pd_UserInfo& user = call.account.user;
            user.NickName = row.name;
            user.UserLevel = row.level;
            user.UseThumbIDN = Rules().StartPictures[m_friends.size() % Rules().StartPictures.size()];
            call.account.match.elo_point = row.trophies;
            UpdatePerson(call);
            m_friends.push_back(call.account.idx);
        }
        GrantPass(*transaction.Open(m_friends[Mossbank]), pe_ItemType::GoldPassTicket);
    }

    void FoundClub(Transaction& transaction, Scene scene) {
        MakeFriends(transaction);
        Call& player = *transaction.Open(m_player);
        pd_ClubInfo settings;
        settings.name = "Clotheslines";
        settings.desc = "We play every evening and give cards freely. Newcomers are welcome!";
        settings.logo = eClubLogo::ARMY;
        settings.required_elo = 600;
        settings.type = eClubType::InviteOnly;
        ClubCall& own = ClubCall::Found(player, settings);
        m_club = own.club.Idx();
        pd_ClubInfoBase& info = own.club.info;
        info.clubleague_trophy = info.pre_clubleague_trophy = info.highest_clubleague_trophy = ClubTrophies;

        std::vector<int64_t> computers = transaction.World().ComputersWithoutClub(Friends[Pickles].trophies);
        computers.resize(ComputerMembers);
        for (int64_t idx : computers) own.Admit(*transaction.Open(idx));
        // Admits the first four friends. Setting the role through back() relies on Admit putting
        // the newcomer at the end of the members.
        for (size_t who = 0; who < Tadpoles; ++who) {
            own.Admit(*transaction.Open(m_friends[who]));
            own.club.members.back().role = Friends[who].role;
        }
        if (scene != Scene::LeagueEntry && scene != Scene::SeasonEnd) Handlers().Ask(player, ClubLeagueReserve());
    }

    // Each of the people loses on one day.
    void PlayLeagueDay(Transaction& transaction, int day) const {
        // Day 0 makes the first account in the list lose and the others win, day 1 the second, and
        // so on to day 4.
        int place = 0;
        for (int64_t idx : OwnClub(transaction).club.People()) {
            Call& call = *transaction.Open(idx);
            RunningMatch match;
            BeginClubLeagueMatch(call, match);
            CountClubLeagueMatch(call, match, place++ == day ? pe_GameResult::Lose : pe_GameResult::Win);
        }
    }

    void FillEarlierFeed(Transaction& transaction) const {
        ClubCall& own = OwnClub(transaction);
        own.ChangeRole(*transaction.Open(m_player), *own.club.FindMember(m_friends[NightOwls]), eClubRole::Elder);
        PostChatLine(own, m_friends[NightOwls], "Thank you! I will try to deserve it.");
        transaction.Open(m_friends[Slugger])->Grant({{pe_ItemType::Player, NameOf(eCardGrade::Legendary), 1}});
        PostChatLine(own, m_friends[Slugger], "드디어 전설 카드가 나왔어요!");

        // This match is never played: Mossbank posts it, it is begun for the player, and then it
        // is given its end and a score of 2 to 3. The begin must come before the scores, because a
        // posted match can still be without an AwayTeam.
        Channel::FriendlyMatch& played = PostFriendlyMatch(own, m_friends[Mossbank], eGameMode::ClubFriendly);
        NoteSharedMatchBegun(transaction, {m_club, played.Seq}, m_player);
        played.RoomState = eRoomState::GameEnd;
        played.HomeTeam->Score = 2;
        played.AwayTeam->Score = 3;

        own.AddApplication(m_friends[Tadpoles], "I play every day and have cards to spare.");
        std::vector<int64_t> computers = transaction.World().ComputersWithoutClub(own.club.info.point);
        computers.resize(ComputerApplicants);
        for (int64_t idx : computers) own.AddApplication(idx, "Run by the computer.");
    }

    void FillRecentFeed(Transaction& transaction) const {
        ClubCall& own = OwnClub(transaction);
        PostClubGift(*transaction.Open(m_friends[Mossbank]), "pass_golden");
        PostEmoji(own, m_friends[Pickles], Rules().StartEmojis.front());
        PostChatLine(own, m_player, "Good game, Mossbank. That last catch!");
        const std::vector<OwnedCard>& cards = transaction.Open(m_player)->account.cards;
        // Looks for the player's first common card with a copy to spare, so that he can give what
        // Pickles asks for. Without one the request names his first card, so he must own at least
        // one.
        const auto spare = std::ranges::find_if(cards, [](const OwnedCard& card) {
            return CardRow(card.idn).CardGrade == eCardGrade::Common && HasSpareCopy(card);
        });
        PostCardRequest(own, m_friends[Pickles], spare == cards.end() ? cards.front().idn : spare->idn,
                        transaction.Open(m_friends[Pickles])->account.League());
    }

    void FillLatestFeed(Transaction& transaction) const {
        ClubCall& own = OwnClub(transaction);
        // Eight deliveries go to the request that Pickles posted in FillRecentFeed, which must
        // still be the last: four from Mossbank, three from Slugger, one from NightOwls.
        for (Who donor : {Mossbank, Mossbank, Mossbank, Mossbank, Slugger, Slugger, Slugger, NightOwls})
            DeliverCard(own, own.club.requests.back(), m_friends[donor]);
        PostChatLine(own, m_friends[Mossbank], "Don't forget today's league match, everyone.");
        // Two minutes of the room's time are gone at the scene's present: of 300 seconds, 180
        // would be left.
        PostFriendlyMatch(own, m_friends[NightOwls], eGameMode::ClubFriendlyWithMyDeck).ExpiredAt =
            transaction.now + TimeSpan::Seconds(Rules().FriendlyRoomSeconds);
    }

    MemoryServer& m_server;
    const int64_t m_player;
    // m_today must be declared first: members are initialised in this order, and m_monday is
    // worked out from m_today.
    const DateTime m_today, m_monday;
    std::vector<int64_t> m_friends;  // in the order of their rows
    // Stays 0 until FoundClub has run; OwnClub needs it set.
    int64_t m_club = 0;
};

}  // namespace

void StageSampleScene(MemoryServer& server, int64_t player, SampleWorld::Scene scene) {
    Staging(server, player).Stage(scene);
}

}  // namespace Server
