#pragma once
// Everything that the server knows of one player. An account is stored as one BSON value under its member names:
// members may be added freely, but a renamed one loses its stored value.
#include "Script/Records/Account.h"
#include "Script/Records/Cards.h"
#include "Script/Records/Clubs.h"
#include "Script/Records/Events.h"
#include "Script/Records/Packages.h"
#include "Script/Records/Quests.h"
#include "Script/Records/Rankings.h"
#include "Script/Records/Rewards.h"
#include "Script/Records/SeasonPass.h"
#include "Script/Records/Shop.h"
#include "Script/Records/Teams.h"
#include "server/Basics.h"

namespace Tcp::PVP {
struct EndGameAck;
}

namespace Server {

struct OwnedCard : Record {
    int64_t seq{};
    int32_t idn{}, level{}, copies{};
    int64_t savedShards{};  // towards the last level
    DateTime foundAt;
    pd_PlayerRecordData statistics;  // counted as TeamStatistics describes
    int32_t hittingStreak{};         // of a card whose skill carries it from match to match
    FIELDS(seq, idn, level, copies, savedShards, foundAt, statistics, hittingStreak)
};

// How the account's player gets in. Secrets are kept only as their SHA-256.
struct Access : Record {
    std::string sessionHash;           // of the access token of the last Connect
    std::string loginKind, loginHash;  // the row of the table `logins` that the last Connect used
    std::string linkHash;              // of the social link code; empty without a link
    int64_t linkGift{};                // the gift for the first link; 0 before it
    bool tookSocialName{}, socialNoticeSeen{}, termsAccepted{};
    DateTime bannedUntil;
    std::optional<DateTime> deletedAt;  // when the requested erasure takes effect
    FIELDS(sessionHash, loginKind, loginHash, linkHash, linkGift, tookSocialName, socialNoticeSeen, termsAccepted,
           bannedUntil, deletedAt)
};

// A chest that is drawn but not yet confirmed: the player may still swap its cards.
struct ChanceChest : Record {
    int64_t seq{};
    int32_t chestIdn{};
    pd_ChanceRewardInfo content;
    FIELDS(seq, chestIdn, content)
};

struct QuestState : Record {
    std::vector<pd_QuestSlot> slots;
    std::vector<int32_t> given;  // tutorial and event quests, which come only once
    DateTime nextFreeAt;
    int32_t chestsOpened{}, chestLeague{};
    int32_t changedToday{}, boughtToday{};
    DateTime changedAt;
    FIELDS(slots, given, nextFreeAt, chestsOpened, chestLeague, changedToday, boughtToday, changedAt)
};

struct AchievementState : Record {
    OrderedMap<eAchievementCondition, int64_t> counts;
    std::vector<int32_t> taken;
    bool announced{};  // the client has been told that a step can be taken
    int32_t passesCompletedThisYear{}, passesBoughtThisYear{};
    FIELDS(counts, taken, announced, passesCompletedThisYear, passesBoughtThisYear)
};

// The day's rewarded adverts.
struct AdvertLadder : Record {
    std::vector<pd_OutGameAdsReward> rewards;  // one for each step
    int32_t taken{};                           // steps
    bool parked{};                             // the next step's advert was watched, its reward not yet taken
    FIELDS(rewards, taken, parked)
};

struct ShopState : Record {
    int32_t freeChests{};
    DateTime nextFreeChestAt;
    std::vector<pd_DailySlotInfo> cards;  // these two are renewed at pd_UserInfo::DailyShopExpiredAt
    std::vector<pd_DailyShopUniformEmojiData> looks;
    OrderedMap<int32_t, int32_t> boughtToday, boughtThisWeek;  // shard items
    std::vector<pd_PromotionData> salePurchases;
    FIELDS(freeChests, nextFreeChestAt, cards, looks, boughtToday, boughtThisWeek, salePurchases)
};

struct CustomPackage : Record {
    int64_t seq{};
    int32_t idn{}, card{}, stepsTaken{};
    DateTime endsAt;
    FIELDS(seq, idn, card, stepsTaken, endsAt)
};

struct PiggyBank : Record {
    int32_t idn{};
    int64_t points{};
    DateTime endsAt;
    FIELDS(idn, points, endsAt)
};

struct OfferState : Record {
    std::vector<pd_ShopPackageItemInfo> packages;  // ended ones stay as long as a late payment is honoured
    OrderedMap<int32_t, DateTime> lastOpening;     // by package; an opening is offered once
    std::optional<pd_CharacterPackageInfo> character;
    DateTime nextCharacterAt;
    std::optional<pd_EventPackage> event;
    std::vector<CustomPackage> custom;
    OrderedMap<int32_t, std::vector<int32_t>> bundleProducts;  // those bought, by bundle
    OrderedMap<int32_t, int32_t> chainSteps;                   // those taken, by linked promotion
    PiggyBank piggyBank;
    std::optional<PiggyBank> lapsedPiggyBank;  // the one before it, for a late payment
    FIELDS(packages, lastOpening, character, nextCharacterAt, event, custom, bundleProducts, chainSteps, piggyBank,
           lapsedPiggyBank)
};

struct EventState : Record {
    pd_EventPromotionData tokens;  // names the last event promotion that the account took part in
    DateTime startedAt;            // of that event
    std::vector<pd_EventPromotionQuestData> missions;
    std::vector<pd_EventModeData> modes;
    FIELDS(tokens, startedAt, missions, modes)
};

// The mark of an account that is in a room. The match's settlement clears it.
struct RunningMatch : Record {
    int64_t room{};
    int32_t stake{};                     // gold that has been taken, also for bets that may not be called
    int32_t event{}, rankedSeason{};     // in which the match began
    int64_t leagueWeek{}, leagueClub{};  // for which a club-league match counts
    FIELDS(room, stake, event, rankedSeason, leagueWeek, leagueClub)
};

// A match that ended early because the two games kept disagreeing.
struct Dispute : Record {
    int64_t opponent{};
    DateTime at;
    FIELDS(opponent, at)
};

// What a ranked season has earned, until it is paid.
struct RankedReward : Record {
    int32_t rewardIdn{};
    int64_t rank{}, points{}, members{};
    FIELDS(rewardIdn, rank, points, members)
};

// What the last visit to the ranked lobby has told. It is told again only if that answer was lost.
struct RankedNews : Record {
    DateTime at;
    bool seasonOpens{};
    RankedReward reward;  // of rewardIdn 0: none
    FIELDS(at, seasonOpens, reward)
};

struct RankedState : Record {
    std::vector<int64_t> rotation;  // of starting pitchers; empty until a squad is stored
    pd_VexorLeagueBenchSlot bench;
    bool visited{};
    int32_t matchesToday{};
    std::vector<int64_t> quittersToday;  // whose early give-up has paid its points

    int32_t season{};  // the last one that the account has seen begin; the rest holds for it
    int32_t points{}, matches{};
    std::vector<int64_t> restingPitchers;
    std::vector<int32_t> boughtSlots;
    bool greeted{};                    // the gold for the season's first visit is paid
    bool settled{};                    // its frozen ranking has been looked at for a reward
    std::vector<RankedReward> unpaid;  // of any season, the oldest first
    RankedNews told;
    FIELDS(rotation, bench, visited, matchesToday, quittersToday, season, points, matches, restingPitchers, boughtSlots,
           greeted, settled, unpaid, told)
};

// What a club-league week has earned, until it is confirmed.
struct LeagueReward : Record {
    int64_t club{}, week{};
    int32_t clubLeague{}, rank{};                // of the club in that week
    int32_t wins{};                              // the member's own
    std::optional<pd_ChanceRewardInfo> content;  // drawn when it is first asked for
    FIELDS(club, week, clubLeague, rank, wins, content)
};

struct ClubState : Record {
    int64_t idx{};      // 0 without a club
    int64_t leftIdx{};  // the last one that he left or was removed from
    DateTime leftAt, mayFoundAt;
    DateTime lastRequestAt, mayRequestAt;  // for cards
    pd_ClubDailyDonateCount donatedToday;
    // These two wait for a client that was away.
    std::optional<pd_ClubNoti> notice;
    pd_ClubOfflineReceived unseenCards;
    DateTime lastLeagueMatchAt;               // its start
    std::vector<LeagueReward> leagueRewards;  // the oldest first; they follow the account from club to club
    FIELDS(idx, leftIdx, leftAt, mayFoundAt, lastRequestAt, mayRequestAt, donatedToday, notice, unseenCards,
           lastLeagueMatchAt, leagueRewards)
};

// The mark of a computer-run account. Of such an account only the profile, the line-up and the standings are filled.
struct ComputerState : Record {
    int32_t baseTrophies{};  // each season's trophies are drawn around these
    FIELDS(baseTrophies)
};

struct Account : Record {
    int64_t idx{};
    DateTime joinedAt, firstPurchaseAt;
    DateTime nextDayAt;
    std::string language;
    Access access;
    pd_UserInfo user;
    pd_MatchInfo match;
    int32_t losingStreak{};
    int32_t boostedWins{};  // trophy wins left that pay extra
    std::optional<RunningMatch> runningMatch;
    std::shared_ptr<Tcp::PVP::EndGameAck> lastResult;
    std::vector<Dispute> disputes;  // of the last days, one for each opponent
    RankedState ranked;
    pd_HotZoneData hotZones;          // of this season; empty before the first match that counts
    pd_WorldClassPrevData worldRank;  // in the season before the account's, if it was listed there
    ClubState club;
    std::optional<ComputerState> computer;

    OrderedMap<eGoodsType, int64_t> goods;
    std::vector<OwnedCard> cards;
    std::vector<pd_Lineup> lineups;
    std::vector<int32_t> looks;  // uniforms, pictures and frames, whose ids don't overlap
    pd_EmojiData emojis;
    std::vector<pd_RewardSlotData> chestSlots;
    std::vector<ChanceChest> chanceChests;

    QuestState quests;
    AchievementState achievements;
    pd_AttendanceReward attendance;
    pd_SeasonPassData pass;
    std::vector<int32_t> trophyRewardsTaken, levelRewardsTaken;
    AdvertLadder adverts;
    std::vector<pd_GiftInfo> gifts;  // `title` holds the name of a row of the sheet Gifts
    ShopState shop;
    OfferState offers;
    EventState events;

    FIELDS(idx, joinedAt, firstPurchaseAt, nextDayAt, language, access, user, match, losingStreak, goods, cards,
           lineups, looks, emojis, chestSlots, chanceChests, quests, achievements, attendance, pass, trophyRewardsTaken,
           levelRewardsTaken, adverts, gifts, shop, offers, events, boostedWins, runningMatch, lastResult, disputes,
           ranked, hotZones, worldRank, club, computer)

    static Account Read(int64_t idx, const Bytes& record);  // throws DataError when the record is damaged

    int League() const;
    int HighestLeague() const;
    bool IsNewUser() const;                          // has not played his first matches, and is spared all offers
    bool Owns(pe_ItemType type, int32_t idn) const;  // a uniform, picture, frame or emoji
    const OwnedCard* Card(int32_t idn) const { return FindBy(cards, &OwnedCard::idn, idn); }
    const OwnedCard& FavoriteCard() const;  // the one with most matches
    int HighestCardLevel() const;
    const pd_Lineup* Lineup(eLineupType type) const { return FindBy(lineups, &pd_Lineup::lineup_idn, type); }
    const pd_Lineup& SelectedLineup() const { return *Lineup(user.SelectedLineupIDN); }

    // In the form in which answers carry them.
    std::vector<std::shared_ptr<pd_Goods>> GoodsTotals() const;
    std::shared_ptr<pd_PlayerInfo> CardInfo(const OwnedCard& card) const;
    std::vector<std::shared_ptr<pd_PlayerInfo>> CardInfos() const;
    std::vector<std::shared_ptr<pd_PlayerInfo>> SelectedCardInfos() const;  // in the order of the line-up's slots
    std::vector<std::shared_ptr<pd_Appearance>> Appearances() const;
};

}  // namespace Server
