#include "server/Economy/Cards.h"

#include "Script/Data/Tables/CardUpgradeTable.h"
#include "Script/Data/Tables/OfferTables.h"
#include "Script/Data/Tables/ProgressTables.h"
#include "Script/Network/Messages/Cards.h"
#include "server/Economy/Promotions.h"
#include "server/Handlers.h"

namespace Server {
namespace {

constexpr size_t LineupSize = 9;
constexpr int OutsAnInning = 3, InningsAGame = 9;

bool IsLeagueLineup(eLineupType type) { return type >= eLineupType::League1 && type <= eLineupType::League3; }

const StaticData::sd_CardUpgrade& NextStep(const OwnedCard& card) {
    return *Table<CardUpgradeTable>().Get_CardUpgradeInfo(CardRow(card.idn).CardGrade, card.level);
}

double Ratio(double part, double whole) { return whole > 0 ? part / whole : 0; }

LineupSetAck Handle(Call& call, const LineupSet& request) {
    if (!request.lineup) throw Bad("The line-up is missing");
    const eLineupType type = request.lineup->lineup_idn;
    if (!IsLeagueLineup(type) && type != eLineupType::EventMode_FullCount && type != eLineupType::VexorLeague)
        throw Bad("There is no such line-up");
    StoreLineup(call.account, *request.lineup);
    return {};
}

LineupSelectAck Handle(Call& call, const LineupSelect& request) {
    if (!IsLeagueLineup(request.lineup_idn)) throw Bad("That line-up can't be selected");
    call.account.user.SelectedLineupIDN = request.lineup_idn;
    return {};
}

PlayerLevelUpAck Handle(Call& call, const PlayerLevelUp& request) {
    Account& account = call.account;
    OwnedCard& card = OwnCard(account, request.player_seq);
    if (card.idn != request.player_idn) throw Refusal(PacketErrorCode::InvaildPlayerCard);
    if (card.level >= TopCardLevel || card.level != request.player_now_level) throw Stale();

    const StaticData::sd_CardUpgrade& step = NextStep(card);
    if (card.level == ShardLevel) {
        if (card.savedShards < step.UpgPrice) throw Refusal(PacketErrorCode::NotEnoughCard);
        card.savedShards -= step.UpgPrice;
    } else {
        call.PayCopies(card, step.UpgCondition);
        call.Pay(step.ItemType, step.UpgPrice);
    }
    ++card.level;
    AddExperience(account, step.UpgExp);
    call.Count(eAchievementCondition::CardLevel);
    OpenCustomPackage(call,
                      Table<CustomPackageTable>().FindLevelPackage(step.CardGrade, card.level, account.HighestLeague()),
                      card.idn);

    PlayerLevelUpAck ack;
    ack.result_goods = account.GoodsTotals();
    ack.result_player = account.CardInfo(card);
    ack.user_level = account.user.UserLevel;
    ack.user_exp = account.user.UserExp;
    return ack;
}

PlayerShardSaveAck Handle(Call& call, const PlayerShardSave& request) {
    OwnedCard& card = OwnCard(call.account, request.player_seq);
    if (card.level != ShardLevel) throw Stale();
    const int64_t moved =
        std::min(call.account.goods.Get(eGoodsType::SHARD), NextStep(card).UpgPrice - card.savedShards);
    if (moved <= 0) throw Stale();
    call.Pay(eGoodsType::SHARD, moved);
    card.savedShards += moved;

    PlayerShardSaveAck ack;
    ack.player_seq = card.seq;
    ack.result_goods = call.account.GoodsTotals();
    ack.save_shard = card.savedShards;
    ack.confirm_add_shard = moved;
    return ack;
}

RequestPlayerRecordAck Handle(Call& call, const RequestPlayerRecord& request) {
    const pd_PlayerRecordData& counts = OwnCard(call.account, request.player_seq).statistics;
    RequestPlayerRecordAck ack;
    ack.batter_record = BattingRecord(counts);
    if (request.include_pitcher) ack.pitcher_record = PitchingRecord(counts);
    return ack;
}

UserLevelUpAck Handle(Call& call, const UserLevelUp&) {
    AddExperience(call.account, 0);
    UserLevelUpAck ack;
    ack.user_level = call.account.user.UserLevel;
    ack.user_exp = call.account.user.UserExp;
    return ack;
}

UserLevelRewardGetAck Handle(Call& call, const UserLevelRewardGet& request) {
    using Reward = UserLevelRewardTable::Reward;
    const UserLevelRewardTable& table = Table<UserLevelRewardTable>();
    const Reward* special = FindRow(table.m_Special, &Reward::RewardIDN, request.reward_idn);
    const Reward* reward = special ? special : FindRow(table.m_Normal, &Reward::RewardIDN, request.reward_idn);
    Account& account = call.account;
    if (!reward) throw Bad("There is no such reward");
    if (account.user.UserLevel < reward->RewardUserLv) throw Refusal(PacketErrorCode::NotEnoughGrowthFundLevel);
    if (special && !account.user.GrowthfundLv) throw Refusal(PacketErrorCode::DidNotBuyTheGrowthFundLevel);
    Items items;  // none for a second claim: a client that has lost the first one's answer asks again
    if (!Contains(account.levelRewardsTaken, reward->RewardIDN)) {
        account.levelRewardsTaken.push_back(reward->RewardIDN);
        items.emplace_back(reward->ItemType, reward->RewardType, reward->RewardCount);
    }
    UserLevelRewardGetAck ack;
    ack.result = call.GrantMerged(items);
    return ack;
}

}  // namespace

OwnedCard& OwnCard(Account& account, int64_t seq) {
    OwnedCard* card = FindBy(account.cards, &OwnedCard::seq, seq);
    if (!card) throw Refusal(PacketErrorCode::InvaildPlayerCard);
    return *card;
}

void StoreLineup(Account& account, const pd_Lineup& lineup) {
    const std::vector<int64_t>&slots = lineup.slot_player_seqs, &batters = lineup.hitter_player_seqs;
    if (slots.size() != LineupSize || !std::is_permutation(slots.begin(), slots.end(), batters.begin(), batters.end()))
        throw Bad("A line-up needs the same nine in the field and at bat");
    for (int64_t seq : slots) {
        OwnCard(account, seq);
        if (std::count(slots.begin(), slots.end(), seq) > 1) throw Refusal(PacketErrorCode::DuplicatePlayerExist);
    }
    for (size_t slot = 0; slot < slots.size(); ++slot)
        if (CardRow(OwnCard(account, slots[slot]).idn).GroupPosition !=
            pd_Lineup::LineupPosition(static_cast<int>(slot)))
            throw Refusal(PacketErrorCode::SlotNotMatchedPosition);
    if (pd_Lineup* stored = FindBy(account.lineups, &pd_Lineup::lineup_idn, lineup.lineup_idn)) *stored = lineup;
    else account.lineups.push_back(lineup);
}

void AddExperience(Account& account, int experience) {
    pd_UserInfo& user = account.user;
    user.UserExp += experience;
    const auto* next = FindRow(Table<UserLevelTable>().m_Data, &StaticData::sd_UserLevel::PlayerLv, user.UserLevel + 1);
    if (!next || user.UserExp < next->NeedExp) return;
    user.UserExp -= next->NeedExp;
    ++user.UserLevel;
}

int AllHits(const pd_PlayerRecordData& counts) {
    return counts.Hits + counts.DoubleHits + counts.TripleHits + counts.HomerunHits;
}

int FreePasses(const pd_PlayerRecordData& counts) { return counts.BasesOnBalls + counts.DeadBalls; }

int AtBats(const pd_PlayerRecordData& counts) {
    return counts.PlateAppearances - FreePasses(counts) - counts.SacrificeFly - counts.SacrificeBunt;
}

double AverageOf(const pd_PlayerRecordData& counts) { return Ratio(AllHits(counts), AtBats(counts)); }

OrderedMap<eReadRecordToBatter, std::string> BattingRecord(const pd_PlayerRecordData& counts) {
    using enum eReadRecordToBatter;
    const int freePasses = FreePasses(counts), atBats = AtBats(counts);
    const int bases = counts.Hits + 2 * counts.DoubleHits + 3 * counts.TripleHits + 4 * counts.HomerunHits;
    const double onBase = Ratio(AllHits(counts) + freePasses, atBats + freePasses + counts.SacrificeFly);
    const double slugging = Ratio(bases, atBats);
    return {{BattingAverage, Format("{0:F3}", AverageOf(counts))},
            {OnBase, Format("{0:F3}", onBase)},
            {SluggingAverage, Format("{0:F3}", slugging)},
            {OPS, Format("{0:F3}", onBase + slugging)},
            {HomerunHits, std::to_string(counts.HomerunHits)},
            {Atbats, std::to_string(counts.AtBats)},  // runs batted in
            {Steal, std::to_string(counts.StealBases)}};
}

OrderedMap<eReadRecordToPitcher, std::string> PitchingRecord(const pd_PlayerRecordData& counts) {
    using enum eReadRecordToPitcher;
    const double innings = static_cast<double>(counts.pOutCount) / OutsAnInning;
    const int hits = counts.pHits + counts.pHomerunHits;
    return {{ERA, Format("{0:F2}", Ratio(counts.pEarnedRuns * InningsAGame, innings))},
            {HitsRatio, Format("{0:F3}", Ratio(hits, counts.pBattersFaces))},
            {WHIP, Format("{0:F2}", Ratio(hits + counts.pBasesOnBalls, innings))},
            {WinRates, Format("{0:F3}", Ratio(counts.pWins, counts.pWins + counts.pLoses))},
            {Wins, std::to_string(counts.pWins)},
            {Loses, std::to_string(counts.pLoses)},
            {Inning, Format("{0}.{1}", counts.pOutCount / OutsAnInning, counts.pOutCount % OutsAnInning)},
            {Hits, std::to_string(hits)},
            {BasesOnBalls, std::to_string(counts.pBasesOnBalls)},
            {StrikeOut, std::to_string(counts.pStrikeOut)}};
}

void AddCardHandlers(HandlerTable& table) {
    table.Add<LineupSet>(Handle);
    table.Add<LineupSelect>(Handle);
    table.Add<PlayerLevelUp>(Handle);
    table.Add<PlayerShardSave>(Handle);
    table.Add<RequestPlayerRecord>(Handle);
    table.Add<UserLevelUp>(Handle);
    table.Add<UserLevelRewardGet>(Handle);
}

}  // namespace Server
