#include "server/Clubs/CardRequests.h"

#include "Script/Data/Rules/CalcStatPlayer.h"
#include "Script/Data/Tables/ClubTables.h"
#include "Script/Network/Messages/Clubs.h"
#include "server/Clubs/ClubChannel.h"
#include "server/Economy/Cards.h"
#include "server/Handlers.h"
#include "server/Leagues/LeagueCalendar.h"
#include "server/ServerRules.h"

namespace Server {
namespace {

constexpr TimeSpan WeekendBegins = TimeSpan::Days(5);  // after Monday

struct GradeRule {
    eCardGrade grade;
    int32_t sd_ClubDonation::*requestSize;
    eAchievementCondition achievement;
};
constexpr GradeRule GradeRules[] = {
    {eCardGrade::Common, &sd_ClubDonation::Request_Common, eAchievementCondition::CardDonationCommon},
    {eCardGrade::Rare, &sd_ClubDonation::Request_Rare, eAchievementCondition::CardDonationRare},
    {eCardGrade::Epic, &sd_ClubDonation::Request_Epic, eAchievementCondition::CardDonationEpic},
};

const GradeRule& RuleOf(int32_t card) {
    return *std::ranges::find(GradeRules, CardRow(card).CardGrade, &GradeRule::grade);
}
const sd_ClubDonation& LimitsOf(int league) { return *Table<ClubDonationTable>().GetClubDonation(league); }
const sd_ClubDonationByCard& ValueOfCopy(eCardGrade grade) {
    return *Table<ClubDonationTable>().GetClubDonationByCard(grade);
}

int PointsOf(const pd_ClubDailyDonateCount& donated) {
    return donated.GetPoint(ValueOfCopy(eCardGrade::Common).DailyDonation, ValueOfCopy(eCardGrade::Rare).DailyDonation,
                            ValueOfCopy(eCardGrade::Epic).DailyDonation);
}

void RemoveRequest(ClubRecord& club, int64_t seq) {
    std::erase_if(club.requests, [=](const CardRequest& request) { return request.entry.Seq == seq; });
}

// True when the copy has become shards. An asker who isn't in his club's channel is told when he comes back.
bool GrantCopy(Call& asker, int32_t card) {
    const bool isSurplus = asker.GrantMerged({{pe_ItemType::Player, card}})->add_players.at(0)->over_exp > 0;
    if (IsInChannel(asker.transaction.server, asker.account.idx)) return isSurplus;

    pd_ClubOfflineReceived& unseen = asker.account.club.unseenCards;
    if (unseen.player_idn != card) unseen = {};
    unseen.player_idn = card;
    ++unseen.count;
    unseen.over_count += isSurplus;
    unseen.last_receive_at = asker.transaction.now;
    return isSurplus;
}

ClubRequestCardsAck Handle(Exchange& exchange, const ClubRequestCards& request) {
    Call& call = exchange.Caller();
    ClubCall& own = ClubCall::Of(call, eClubRole::Member);
    ClubState& state = call.account.club;
    if (!call.IsDue(state.mayRequestAt)) throw Refusal(PacketErrorCode::ClubPermissionDenied);
    const OwnedCard* card = call.account.Card(request.player_idn);
    if (!card || card->level >= ShardLevel) throw Bad("That card can't be asked for");
    const eCardGrade grade = CardRow(card->idn).CardGrade;
    if (!Table<ClubDonationTable>().IsEnableCardRequest(call.account.League(), grade) ||
        (grade == eCardGrade::Epic && !exchange.connection.clubs.mayAskForEpic))
        throw Bad("Cards of that grade can't be asked for");

    PostCardRequest(own, call.account.idx, card->idn, call.account.League());
    state.lastRequestAt = call.Horizon();
    state.mayRequestAt = call.now + TimeSpan::Hours(TheWorldRules().CardRequestWaitHours);
    call.transaction.AfterCommit([&session = exchange.connection.clubs] { session.mayAskForEpic = false; });
    ClubRequestCardsAck ack;
    ack.reset_request_cards_at = state.mayRequestAt;
    return ack;
}

ClubRequestCardsResetAck Handle(Call& call, const ClubRequestCardsReset&) {
    ClubCall::Of(call, eClubRole::Member);
    DateTime& mayRequestAt = call.account.club.mayRequestAt;
    if (!call.IsDue(mayRequestAt)) {
        call.Pay(eGoodsType::GEM, pd_Common::GetPriceResetCardRequest((mayRequestAt - call.Horizon()).TotalMinutes()));
        mayRequestAt = call.now;
    }
    ClubRequestCardsResetAck ack;
    ack.result_goods = call.account.GoodsTotals();
    return ack;
}

ClubDonateAck Handle(Call& call, const ClubDonate& donation) {
    Account& account = call.account;
    ClubCall& own = ClubCall::Of(call, eClubRole::Member);
    CardRequest* request = FindCardRequest(own.club, donation.seq);
    if (request && request->entry.AccountIdx == account.idx) throw Bad("That is the sender's own request");
    if (!request || !MayGiveMore(request->entry, account.idx, account.League()))
        throw Refusal(PacketErrorCode::ClubMaxedDonate);
    const GradeRule& rule = RuleOf(request->entry.PlayerIdn);
    account.club.donatedToday.AddCount(rule.grade, 1);
    if (PointsOf(account.club.donatedToday) > LimitsOf(account.League()).DailyDonation)
        throw Refusal(PacketErrorCode::ClubDailyDonateFull);
    OwnedCard* card = FindBy(account.cards, &OwnedCard::idn, request->entry.PlayerIdn);
    if (!card || !HasSpareCopy(*card)) throw Refusal(PacketErrorCode::ClubPermissionDenied);

    call.PayCopies(*card, std::min(card->copies, 1));  // a card at ShardLevel may be given without a copy
    call.Grant({{eGoodsType::GOLD, ValueOfCopy(rule.grade).Gold}});
    AddExperience(account, ValueOfCopy(rule.grade).Exp);
    call.Count(rule.achievement);
    DeliverCard(own, *request, account.idx);

    ClubDonateAck ack;
    ack.result_goods = account.GoodsTotals();
    ack.user_level = account.user.UserLevel;
    ack.user_exp = account.user.UserExp;
    return ack;
}

}  // namespace

CardRequest* FindCardRequest(ClubRecord& club, int64_t seq) {
    const auto found = std::ranges::find(club.requests, seq, [](const CardRequest& open) { return open.entry.Seq; });
    return found == club.requests.end() ? nullptr : &*found;
}

void PostCardRequest(ClubCall& own, int64_t asker, int32_t card, int league) {
    const DateTime now = own.transaction.now;
    std::erase_if(own.club.requests, [=](const CardRequest& request) { return request.entry.AccountIdx == asker; });
    CardRequest& request = own.club.requests.emplace_back();
    request.entry = own.NewEntry<Channel::Donation>(Channel::eChat::Donation, asker);
    request.entry.Seq = own.transaction.Store().NextSeq();
    request.entry.PlayerIdn = card;
    request.entry.CardMaxCount = LimitsOf(league).*RuleOf(card).requestSize;
    request.entry.ExpireDateTime = now + TimeSpan::Hours(TheWorldRules().CardRequestHours);
    if (!own.club.FindMember(asker)->isComputer)
        request.computerGivesAt = now + TimeSpan::Minutes(TheWorldRules().ComputerDonateMinutes);

    Channel::S2C_RequestCards notice;
    notice.Donation = Shared(request.entry);
    own.Tell(notice);
}

void ExpireCardRequest(ClubCall& own, int64_t seq) {
    Channel::S2C_ResetRequestCards notice;
    notice.AccountIdx = FindCardRequest(own.club, seq)->entry.AccountIdx;
    notice.Seq = seq;
    own.Tell(notice);
    RemoveRequest(own.club, seq);
}

// A card's first copy is the card itself until it is raised. From the shard level on it needs no copies.
bool HasSpareCopy(const OwnedCard& card) {
    return card.level >= ShardLevel || card.copies > (card.level == BaseCradeLv(CardRow(card.idn).CardGrade) ? 1 : 0);
}

bool MayGiveMore(const Channel::Donation& request, int64_t donor, int donorsLeague) {
    return request.GetTotalCount(donor) <
           LimitsOf(donorsLeague).GetRequestByDonateCount(CardRow(request.PlayerIdn).CardGrade);
}

void DeliverCard(ClubCall& own, CardRequest& request, int64_t donor) {
    ClubRecord& club = own.club;
    Channel::Donation& entry = request.entry;
    entry.AddCount(donor);
    const int points = ValueOfCopy(CardRow(entry.PlayerIdn).CardGrade).DailyDonation;
    club.FindMember(donor)->weeklyDonations += points;
    club.info.weekly_donations += points;
    club.info.total_donations += points;

    Channel::S2C_ReceiveCards notice;
    notice.AccountIdx = donor;
    notice.Seq = entry.Seq;
    if (!club.FindMember(entry.AccountIdx)->isComputer)
        notice.OverCount = GrantCopy(*own.transaction.Open(entry.AccountIdx), entry.PlayerIdn);
    own.Tell(notice);
    if (entry.GetTotalCount(entry.AllDonors) >= entry.CardMaxCount) RemoveRequest(club, entry.Seq);
}

bool HasWeekendRequest(const Call& call) {
    const DateTime saturday = LeagueCalendar::At(call.Horizon()).weekStart + WeekendBegins;
    return call.IsDue(saturday) && call.account.club.lastRequestAt < saturday;
}

void AddCardRequestHandlers(HandlerTable& table) {
    table.Add<ClubRequestCards>(Handle);
    table.Add<ClubRequestCardsReset>(Handle);
    table.Add<ClubDonate>(Handle);
}

}  // namespace Server
