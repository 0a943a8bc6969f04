/*
 * Creates the accounts and clubs that the computer runs and moves their results along with time.
 * CreateComputerAccounts stores a random seed first, then makes accounts in rising strength and
 * groups them into clubs. An account's baseTrophies fixes its strength: user level, card levels,
 * trophies and wins follow from it. Later results are not stored in advance but drawn again
 * through ComputerDice from the seed, the account and the season, so advancing an account
 * repeatedly within a day gives the same numbers.
 */
#include "server/World/ComputerAccounts.h"

#include "Script/Data/Rules/CalcStatPlayer.h"
#include "Script/Data/Rules/Clubs.h"
#include "Script/Data/Tables/ClubTables.h"
#include "Script/Data/Tables/LeagueTables.h"
#include "Script/Data/Tables/ProgressTables.h"
#include "Script/Data/Tables/SocialTables.h"
#include "Script/Data/Tables/UniformTable.h"
#include "Script/Records/GameConfig.h"
#include "server/Economy/Cards.h"
#include "server/Economy/Seasons.h"
#include "server/Leagues/RankedLeague.h"
#include "server/Leagues/WorldClass.h"
#include "server/ServerRules.h"
#include "server/Transaction.h"
#include "server/World/ComputerNames.h"

namespace Server {
namespace {

constexpr const char* SeedCounter = "computer_seed";
constexpr const char* ClubDescription = "Run by the computer. Nobody here reads the chat.";
constexpr int TrophiesPerCardLevel = 550, TrophiesPerUserLevel = 500, TrophiesPerWin = 20, TrophiesPerFind = 50;

// The list must not be empty.
template<class T> const T& DrawFrom(const std::vector<T>& list, Random& dice) {
    return list.at(static_cast<size_t>(dice.Below(static_cast<int>(list.size()))));
}

// Makes the accounts, one after the other from the weakest to the strongest.
class AccountMaker {
public:
    // ComputerDice reads the stored seed, so the seed counter must be set before a maker is
    // constructed.
    AccountMaker(Transaction& transaction, int count)
        : m_transaction(transaction), m_dice(ComputerDice(transaction, ComputerDraw::Creation, 0, 0)), m_count(count) {
        for (const auto& row : Table<UniformTable>().m_Data)
            if (row.UniformActivate) m_uniforms.push_back(row.UniformIDN);
        for (const auto& row : Table<ProfileTable>().m_Data)
            if (row.ProfileType == pe_ItemType::Icon && row.ProfileIDN != Rules().SocialPicture)
                m_pictures.push_back(row.ProfileIDN);
    }

    int Made() const { return m_made; }

    Call& MakeAccount() {
        Call& call = m_transaction.Create();
        Account& account = call.account;
        // Names start again from the first once the list is used up, so two accounts can share
        // one.
        const std::string_view name = ComputerNames[static_cast<size_t>(m_made) % std::size(ComputerNames)];
        // Spreads strength evenly from 0 to the top: with five accounts and a top of 4000 they get
        // 0, 1000, 2000, 3000 and 4000. The count must be at least two, or the divisor is 0.
        const int trophies = TheWorldRules().ComputerTopTrophies * m_made++ / (m_count - 1);
        account.computer.emplace().baseTrophies = trophies;
        account.joinedAt = call.now;
        account.user.NickName = Format("CPU {0}", name);
        account.user.UserLevel = 1 + trophies / TrophiesPerUserLevel;
        // Experience reflects the way to the next level. With 1750 trophies the level is 1 + 3 = 4
        // and 250 of 500 remain, so half of what level 5 needs is set. At the highest level there
        // is no next row and the experience stays as it was.
        if (const auto* next = FindRow(Table<UserLevelTable>().m_Data, &StaticData::sd_UserLevel::PlayerLv,
                                       account.user.UserLevel + 1))
            account.user.UserExp = next->NeedExp * (trophies % TrophiesPerUserLevel) / TrophiesPerUserLevel;
        account.user.UseUniformIDN = DrawFrom(m_uniforms, m_dice);
        account.user.UseThumbIDN = DrawFrom(m_pictures, m_dice);
        account.user.UseFrameIDN = Rules().StartFrame;
        // Needs baseTrophies, which the trophy draw is centred on.
        AdvanceComputerAccount(call);
        DrawTeam(call);
        return call;
    }

private:
    // Builds a team with the same positions as the starting lineup, one card for each starter,
    // drawn from the Common, Rare and Epic pools of the account's league.
    void DrawTeam(Call& call) {
        Account& account = call.account;
        std::vector<int> unused;
        for (eCardGrade grade : {eCardGrade::Common, eCardGrade::Rare, eCardGrade::Epic})
            std::ranges::copy(CardPool(grade, account.League()), std::back_inserter(unused));
        pd_Lineup& lineup = account.lineups.emplace_back();
        lineup.lineup_idn = account.user.SelectedLineupIDN = eLineupType::League1;
        for (int32_t starter : Rules().StartLineup) {
            std::vector<int> fitting = unused;
            std::erase_if(fitting,
                          [&](int idn) { return CardRow(idn).GroupPosition != CardRow(starter).GroupPosition; });
            OwnedCard& card = account.cards.emplace_back();
            card.seq = call.NextSeq();
            card.idn = DrawFrom(fitting, m_dice);
            // 2200 trophies give level 1 + 4 = 5. The clamp keeps the level from falling below the
            // base level of the card's grade or rising above the top one.
            card.level = std::clamp<int>(1 + account.computer->baseTrophies / TrophiesPerCardLevel,
                                         BaseCradeLv(CardRow(card.idn).CardGrade), TopCardLevel);
            // A drawn card leaves the pool, so no player appears twice in a team.
            std::erase(unused, card.idn);
            lineup.slot_player_seqs.push_back(card.seq);
        }
        // The batting list holds the same nine or so cards as the slots, in reverse order.
        std::ranges::reverse_copy(lineup.slot_player_seqs, std::back_inserter(lineup.hitter_player_seqs));
    }

    Transaction& m_transaction;
    Random m_dice;
    const int m_count;
    int m_made = 0;
    std::vector<int32_t> m_uniforms, m_pictures;
};

// The patch with the thing after which the club is named: "club_lantern" for the Lanterns.
eClubLogo PatchOf(const Club& club) {
    for (const sd_ClubLogoData& patch : Table<ClubLogoTable>().m_Data)
        if (patch.ResourceName + "s" == "club_" + Lower(club.Name)) return patch.LogoType;
    // A club whose name matches no patch gets this one.
    return eClubLogo::BEAR;
}

// The last of the members, who is the strongest, leads it.
void FoundClub(size_t number, std::vector<Call*> members) {
    const WorldRules& rules = TheWorldRules();
    pd_ClubInfo settings;
    settings.name = "CPU " + Clubs().at(number).Name;
    settings.desc = ClubDescription;
    settings.logo = PatchOf(Clubs().at(number));
    settings.required_elo = rules.ComputerClubRequirements[number];
    settings.type = settings.required_elo > 0 ? eClubType::InviteOnly : eClubType::Open;
    ClubCall& founded = ClubCall::Found(*members.back(), settings);
    // The founder is already in the club, so it must not be admitted a second time.
    members.pop_back();
    for (Call* member : members) founded.Admit(*member);

    founded.club.history.clear();
    pd_ClubInfoBase& info = founded.club.info;
    // Club strength rises evenly with the number: four clubs and a top of 3000 give 0, 1000, 2000
    // and 3000. At least two clubs are needed, or the divisor is 0.
    info.clubleague_trophy = info.pre_clubleague_trophy = info.highest_clubleague_trophy =
        rules.ComputerClubTopTrophies * static_cast<int>(number) /
        static_cast<int>(rules.ComputerClubRequirements.size() - 1);
}

void AdvanceTrophies(Call& call) {
    Account& account = call.account;
    const pd_SeasonPassInfo* season = FindSeason(call.Horizon());
    // Trophies are drawn once for a season. Without a season, or when the account has already
    // reached it, nothing changes.
    if (!season || season->SeasonIDN <= account.match.season) return;
    const int spread = TheWorldRules().ComputerSeasonSpread, base = account.computer->baseTrophies;
    Random dice = ComputerDice(call.transaction, ComputerDraw::Trophies, account.idx, season->SeasonIDN);
    account.match.previous_elo_point = account.match.elo_point;
    // With a base of 100 and a spread of 300 the draw lies between -200 and 400, and anything
    // below zero becomes 0.
    account.match.elo_point = std::max(base + dice.Between(-spread, spread), 0);
    account.match.highest_elo_point = std::max(account.match.highest_elo_point, account.match.elo_point);
    StartSeason(call);
    // Tests the highest trophies this account could draw, not those it has just drawn.
    if (base + spread >= GameConfig::WorldClassCutLine()) RenewWorldReward(call);
}

// The season's total is reached in equal daily steps, the first at its start.
void AdvanceRankedPoints(Call& call) {
    const StaticData::sd_VexorLeagueSeason* latest = LatestRankedSeason(call);
    RankedState& ranked = call.account.ranked;
    if (!latest || latest->VexorLeagueSeasonIDN < ranked.season) return;

    // Counts calendar days from 1, since the start is cut to its date: an hour after a start at
    // 18:00 is day 1, and noon two dates later is day 3.
    const auto dayOf = [&](DateTime time) { return (time - latest->VexorLeagueSeasonStartTime.Date()).Days() + 1; };
    const int days = dayOf(latest->VexorLeagueCalculateTime);
    Random dice =
        ComputerDice(call.transaction, ComputerDraw::RankedPoints, call.account.idx, latest->VexorLeagueSeasonIDN);
    ranked.season = latest->VexorLeagueSeasonIDN;
    ranked.matches = std::min(dayOf(call.Horizon()), days);
    // The total is drawn anew at each call but comes out the same, because the dice depend on
    // account and season. With a total of 1000 over 10 days, day 3 shows 300; the cap on matches
    // stops the growth at the full 1000.
    ranked.points =
        dice.Between(TheWorldRules().ComputerLeastPoints, TheWorldRules().ComputerMostPoints) * ranked.matches / days;
}

}  // namespace

// The accounts without a club are spread evenly among the others, so that each strength has some.
void CreateComputerAccounts(Transaction& transaction) {
    const WorldRules& rules = TheWorldRules();
    transaction.World().SetCounter(SeedCounter, static_cast<int64_t>(Dice().Bits()));
    const int clubs = static_cast<int>(rules.ComputerClubRequirements.size());
    const int count = clubs * rules.ComputerClubMembers + rules.ComputerFreeAccounts;
    AccountMaker maker(transaction, count);
    int withoutClub = 0;
    for (size_t club = 0; club < rules.ComputerClubRequirements.size(); ++club) {
        std::vector<Call*> members;
        while (std::ssize(members) < rules.ComputerClubMembers) {
            // Compares the share of accounts without a club to the share made so far, multiplied
            // out to avoid fractions. With 10 accounts of which 2 are free, the free ones are
            // those made first and sixth: 0 <= 0, then 1 * 10 <= 5 * 2.
            if (withoutClub * count <= maker.Made() * rules.ComputerFreeAccounts &&
                withoutClub < rules.ComputerFreeAccounts) {
                maker.MakeAccount();
                ++withoutClub;
            } else {
                // The pointers stay valid because the transaction keeps its Calls in a list. A
                // Flush before FoundClub would end them.
                members.push_back(&maker.MakeAccount());
            }
        }
        FoundClub(club, members);
    }
}

void AdvanceComputerAccount(Call& call) {
    call.account.attendance.last_login_at = std::max(call.account.attendance.last_login_at, call.now.Date());
    AdvanceTrophies(call);
    // Follows AdvanceTrophies, which may raise the highest trophies. 1250 of them count as 62
    // wins.
    call.account.user.TotalWinCount = call.account.match.highest_elo_point / TrophiesPerWin;
    AdvanceRankedPoints(call);
}

int FoundCards(const Account& account) {
    const int found = static_cast<int>(account.cards.size());
    // Nine stored cards and 1000 base trophies are shown as 29 found.
    return account.computer ? found + account.computer->baseTrophies / TrophiesPerFind : found;
}

void AdvanceComputerAccounts(Transaction& transaction) {
    // Opening is enough, since Open advances the account. The Flush then writes what changed and
    // ends every open Call and ClubCall, including those the caller holds.
    for (int64_t idx : transaction.World().ComputerAccounts()) transaction.Open(idx);
    transaction.Flush();
}

Random ComputerDice(Transaction& transaction, ComputerDraw purpose, int64_t subject, int64_t period) {
    auto seed = static_cast<uint64_t>(transaction.World().Counter(SeedCounter).value_or(0));
    // Each part is mixed into a fresh scramble of the seed, so swapping subject and period leads
    // to other dice. The numeric value of the purpose takes part: reordering ComputerDraw would
    // change the draws of an existing world.
    for (int64_t part : {static_cast<int64_t>(purpose), subject, period})
        seed = Random(seed).Bits() ^ static_cast<uint64_t>(part);
    return Random(seed);
}

}  // namespace Server
