#include "server/Clubs/ClubChores.h"

#include "Script/Data/Tables/LeagueTables.h"
#include "server/Clubs/CardRequests.h"
#include "server/Transaction.h"
#include "server/World/WorldRules.h"

namespace Server {
namespace {

using enum ClubAsk::Kind;

constexpr const char* ComputersMessage = "Run by the computer.";

bool IsComputer(ClubCall& own, int64_t account) { return own.transaction.World().FindPerson(account)->isComputer; }

std::vector<ClubAsk> AllAsks(ClubCall& own) {
    std::vector<ClubAsk> asks = own.transaction.World().AsksOfClub(own.club.Idx(), Application);
    std::ranges::move(own.transaction.World().AsksOfClub(own.club.Idx(), Invitation), std::back_inserter(asks));
    return asks;
}

bool IsAnsweredByComputer(ClubCall& own, const ClubAsk& ask) {
    return ask.kind == Application ? own.club.isComputerRun : IsComputer(own, ask.account);
}

// When the computer answers it, or else when it runs out.
DateTime EndOf(ClubCall& own, const ClubAsk& ask) {
    return ask.at + (IsAnsweredByComputer(own, ask) ? TimeSpan::Minutes(TheWorldRules().ComputerAnswerMinutes)
                                                    : TimeSpan::Days(TheWorldRules().AskDays));
}

void EndAsk(ClubCall& own, const ClubAsk& ask) {
    const bool joins = IsAnsweredByComputer(own, ask) && !own.club.IsFull();
    if (ask.kind == Application) {
        if (joins) own.AcceptApplication(*own.transaction.Open(ask.account));
        else own.DropApplication(ask.account);
    } else if (own.transaction.World().EraseAsk(ask.club, ask.account, Invitation) && joins) {
        own.Admit(*own.transaction.Open(ask.account));
    }
}

bool DrawsApplicants(ClubCall& own) {
    const ClubRecord& club = own.club;
    if (club.isComputerRun || club.info.type == eClubType::Closed ||
        std::ssize(club.members) >= TheWorldRules().LeagueMembers)
        return false;
    return std::ranges::count_if(own.transaction.World().AsksOfClub(club.Idx(), Application), [&](const ClubAsk& ask) {
               return IsComputer(own, ask.account);
           }) < TheWorldRules().ComputerApplicants;
}

void SendApplicant(ClubCall& own) {
    ClubRecord& club = own.club;
    WorldStore world = own.transaction.World();
    for (int64_t idx : world.ComputersWithoutClub(std::max(club.info.point, club.info.required_elo))) {
        if (Contains(club.plans.turnedAway, idx) || world.HasAsk(club.Idx(), idx, Application)) continue;
        own.AddApplication(idx, ComputersMessage);
        club.plans.applyAt.reset();
        return;
    }
    club.plans.applyAt = own.transaction.now + TimeSpan::Days(1);  // nobody is free
}

int LeagueOf(ClubCall& own, int64_t account) {
    return Table<LeagueInfoTable>().Get_LeagueTier(own.transaction.World().FindPerson(account)->user.elo_point);
}

// In turn: the giver is the first of those who have given least.
void GiveCard(ClubCall& own, CardRequest& request) {
    *request.computerGivesAt = own.transaction.now + TimeSpan::Minutes(TheWorldRules().ComputerDonateMinutes);
    std::vector<int64_t> donors = own.club.Computers();
    std::erase_if(donors, [&](int64_t idx) { return !MayGiveMore(request.entry, idx, LeagueOf(own, idx)); });
    if (donors.empty()) return;
    DeliverCard(own, request,
                std::ranges::min(donors, {}, [&](int64_t idx) { return request.entry.GetTotalCount(idx); }));
}

void AskForCards(ClubCall& own) {
    ClubRecord& club = own.club;
    club.plans.askForCardsAt = own.transaction.now.Date() + TimeSpan::Days(1);
    std::vector<int32_t> spare;
    for (int64_t idx : club.People())
        for (const OwnedCard& card : own.transaction.Open(idx)->account.cards)
            if (CardRow(card.idn).CardGrade == eCardGrade::Common && HasSpareCopy(card)) spare.push_back(card.idn);
    const std::vector<int64_t> computers = club.Computers();
    if (spare.empty() || computers.empty()) return;
    const int64_t asker = computers[static_cast<size_t>(club.plans.requestsMade++) % computers.size()];
    PostCardRequest(own, asker, TakeRandom(spare), LeagueOf(own, asker));
}

void Plan(std::optional<DateTime>& plan, bool isWanted, DateTime time) {
    if (!isWanted) plan.reset();
    else if (!plan) plan = time;
}

}  // namespace

std::optional<DateTime> PlanChores(ClubCall& own) {
    ClubRecord& club = own.club;
    const WorldRules& rules = TheWorldRules();
    const DateTime now = own.transaction.now;
    Plan(club.plans.applyAt, DrawsApplicants(own), now + TimeSpan::Minutes(rules.ComputerApplyMinutes));
    Plan(club.plans.askForCardsAt, !club.People().empty() && !club.Computers().empty(),
         now + TimeSpan::Minutes(rules.ComputerAnswerMinutes));

    std::optional<DateTime> first;
    const auto consider = [&](std::optional<DateTime> time) {
        if (time && (!first || *time < *first)) first = time;
    };
    consider(club.plans.applyAt);
    consider(club.plans.askForCardsAt);
    for (const CardRequest& request : club.requests) {
        consider(request.entry.ExpireDateTime);
        consider(request.computerGivesAt);
    }
    for (const ClubAsk& ask : AllAsks(own)) consider(EndOf(own, ask));
    return first;
}

void DoChores(ClubCall& own) {
    ClubRecord& club = own.club;
    const auto isDue = [&](std::optional<DateTime> time) { return time && *time <= own.transaction.now; };
    for (const ClubAsk& ask : AllAsks(own))
        if (isDue(EndOf(own, ask))) EndAsk(own, ask);
    for (const CardRequest& request : std::vector(club.requests)) {
        if (isDue(request.entry.ExpireDateTime)) ExpireCardRequest(own, request.entry.Seq);
        else if (isDue(request.computerGivesAt)) GiveCard(own, *FindCardRequest(club, request.entry.Seq));
    }
    if (isDue(club.plans.applyAt)) SendApplicant(own);
    if (isDue(club.plans.askForCardsAt)) AskForCards(own);
}

}  // namespace Server
