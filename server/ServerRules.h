#pragma once
// The server's figures and schedules, read from Content/Tables/ServerRules. Some are constants of the client, too, and
// must be changed there as well: ChallengeUserLevel, FriendlyRoomSeconds, NicknameLetters, PassStepPoints,
// PlatinumPassPoints and QuestSlots.
#include "Script/Data/Tables/KXBaseTable.h"
#include "Script/Records/Account.h"
#include "Script/Records/Shop.h"
#include "server/World/WorldRules.h"

namespace Server {

// The sheet "Rules", which has one row for each field.
struct ServerRules : Record {
    int32_t LargestFrameBytes{};
    int32_t LoginSeconds{};                                                   // from connecting to the first login
    int32_t SilenceSeconds{}, AdvertSilenceSeconds{}, PauseSilenceSeconds{};  // without a byte from the client
    int32_t RequestsPerSecond{}, RequestBurst{};
    int32_t Connections{};  // of players, and as many without a login
    int32_t ConnectionsPerAddress{}, NewAccountsPerHour{}, FailedLoginsPerHour{};  // for each address but loopback
    int32_t TextBytes{}, DeviceInfoBytes{}, ListEntries{};                         // within one request

    int32_t DueSlackSeconds{};      // what is due this soon counts as due, because a client's clock runs slightly ahead
    int32_t AdvanceEverySeconds{};  // how often connected accounts are brought up to date without a request
    int32_t DeletionDays{};         // from the request to the erasure of an account
    int32_t LatePaymentHours{};     // how long after its end an offer is still delivered to someone who paid

    int32_t StartGems{}, StartGold{};
    std::vector<int32_t> StartLineup, StartBench;                    // cards; the line-up in the order of its slots
    std::vector<int32_t> StartUniforms, StartPictures, StartEmojis;  // the first uniform and picture are worn
    int32_t StartFrame{}, StartChest{};
    int32_t NewUserMatches{};  // until so many are played, an account sees no offers

    int32_t SocialPicture{}, NicknameLetters{};

    std::vector<int32_t> CardsPerGrade;  // most different cards in one chest, from Common to Legendary
    int32_t DuplicateGems{};             // paid for a look that is owned already and has no price
    int32_t ChestBoostRate{};            // percent of the unlock time, on a month's first weekend
    int32_t FreeChestHours{}, FreeChestsWaiting{};

    int32_t QuestSlots{}, FreeQuestHours{}, QuestChestMedals{};
    std::vector<eChestType> QuestChests;  // in turn
    int32_t PassPointsPerMedal{}, PassStepPoints{}, PlatinumPassPoints{};
    int32_t ReturningAfterDays{};

    int32_t DailyLooks{};                      // uniforms in the daily shop, and as many emojis
    int32_t PiggyBankDays{}, PiggyBankWins{};  // a bank's lifetime; the wins that fill it
    int32_t EventPackageFirstDay{}, EventPackageDays{};
    int32_t EventEntryClosesMinutes{};  // before the end of an event mode

    // The relay.
    int32_t SeatMessagesPerSecond{}, SeatMessageBurst{};  // what has waited during a stall comes at once
    int32_t SeatMessageBytes{};                           // a longer message counts as several
    int32_t SeatSilenceSeconds{};  // until a player counts as away; less than the 5 s after which his client waits
    int32_t ArrivalSeconds{};      // from the making of a room until a client has loaded the match
    int32_t SnapshotSeconds{}, PlaySeconds{};  // the longest wait for a snapshot, and for the next step
    int32_t StepSeconds{}, SceneSeconds{};  // that an unhurried player takes, also where sides change; more is absence
    int32_t LastSnapshotSeconds{};          // how long the end of a match waits for the second client
    int32_t PatienceSeconds{};  // that a player may be away or late in a match, all together, before it goes on alone
    int32_t AwaySeconds{};      // until a match without any player ends
    int32_t FriendlyClaimSeconds{}, RankedClaimSeconds{};  // of absence, until the opponent may claim the win
    int32_t RankedAbsenceSeconds{};                        // until he gets it unasked
    int32_t ResultKeptSeconds{};
    int32_t UndonePitchesToLose{};  // pitches that are thrown again because a player was away or late
    int32_t DisputesToCallOff{};    // plays on which two present players disagree; the match then counts for nobody
    int32_t DisputesToLose{};       // matches called off so, from which on they can be lost instead
    int32_t DisputeDays{};          // for which those are counted
    int32_t PitchSeconds{};         // from the choice of a pitch until the next one or the end, at least

    // The laws of a match, which must be the client's.
    int32_t LastInning{}, LastExtraInning{};
    int32_t PickOffs{}, ChosenWalks{};  // for each side
    int32_t GreatestHitPower{};         // the balance table's greatest, with room for what skills add

    int32_t SearchSeconds{}, RankedSearchSeconds{};  // until the computer plays
    int32_t FriendlyRoomSeconds{};
    int32_t ReconnectionSeconds{};            // for which a friendly room outlasts its host's connection
    std::vector<int32_t> ComputerCardLevels;  // in each league
    int32_t ComputerStreak{};                 // wins or losses in a row that move the computer's cards by a level
    int32_t ComputerTrophySpread{};
    int32_t ComputerMildLeague{}, ComputerMildOuts{};  // up to that league, it has this MyTeamOutBalance and no skills
    int32_t ComputerOutsAfterLosses{};  // so much more of it, where a run of losses can't lower its cards
    int32_t ComputerKeenLeague{}, ComputerKeenSwing{};  // from that league on, the computer has this Swing_Revision
    // The same for ranked matches: they raise weak cards, and three innings add up what an advantage is worth.
    int32_t ComputerKeenRankedLeague{};

    int32_t TrophiesForWin{}, TrophiesForLoss{};
    std::vector<eChestType> VictoryChests;
    std::vector<int32_t> VictoryChestWeights;
    int32_t ChallengeUserLevel{};
    int32_t RankedLeague{}, RankedPitchers{}, RankedMatchesADay{};  // the conditions of entry
    int32_t RankedEntryFee{}, StakeLimitInFees{}, WinningFeePercent{};
    int32_t RankedWinPoints{}, RankedLossPoints{};  // at a stake of one fee
    int32_t RankedWelcomeGold{};                    // at a season's first visit

    FIELDS(LargestFrameBytes, LoginSeconds, SilenceSeconds, AdvertSilenceSeconds, PauseSilenceSeconds,
           RequestsPerSecond, RequestBurst, Connections, ConnectionsPerAddress, NewAccountsPerHour, FailedLoginsPerHour,
           TextBytes, DeviceInfoBytes, ListEntries, DueSlackSeconds, AdvanceEverySeconds, DeletionDays,
           LatePaymentHours, StartGems, StartGold, StartLineup, StartBench, StartUniforms, StartPictures, StartEmojis,
           StartFrame, StartChest, NewUserMatches, SocialPicture, NicknameLetters, CardsPerGrade, DuplicateGems,
           ChestBoostRate, FreeChestHours, FreeChestsWaiting, QuestSlots, FreeQuestHours, QuestChestMedals, QuestChests,
           PassPointsPerMedal, PassStepPoints, PlatinumPassPoints, ReturningAfterDays, DailyLooks, PiggyBankDays,
           PiggyBankWins, EventPackageFirstDay, EventPackageDays, EventEntryClosesMinutes, SeatMessagesPerSecond,
           SeatMessageBurst, SeatMessageBytes, SeatSilenceSeconds, ArrivalSeconds, SnapshotSeconds, PlaySeconds,
           StepSeconds, SceneSeconds, LastSnapshotSeconds, PatienceSeconds, AwaySeconds, FriendlyClaimSeconds,
           RankedClaimSeconds, RankedAbsenceSeconds, ResultKeptSeconds, UndonePitchesToLose, DisputesToCallOff,
           DisputesToLose, DisputeDays, PitchSeconds, LastInning, LastExtraInning, PickOffs, ChosenWalks,
           GreatestHitPower, SearchSeconds, RankedSearchSeconds, FriendlyRoomSeconds, ReconnectionSeconds,
           ComputerCardLevels, ComputerStreak, ComputerTrophySpread, ComputerMildLeague, ComputerMildOuts,
           ComputerOutsAfterLosses, ComputerKeenLeague, ComputerKeenSwing, ComputerKeenRankedLeague, TrophiesForWin,
           TrophiesForLoss, VictoryChests, VictoryChestWeights, ChallengeUserLevel, RankedLeague, RankedPitchers,
           RankedMatchesADay, RankedEntryFee, StakeLimitInFees, WinningFeePercent, RankedWinPoints, RankedLossPoints,
           RankedWelcomeGold)
};

// The rows of the other sheets, which explain their columns.
struct RuleRow : Record {
    std::string Name, Value;
    FIELDS(Name, Value)
};
struct DailyCardRow : Record {
    eCardGrade Grade{};
    int32_t Copies{}, NeedLeague{};
    eGoodsType Currency{};
    int32_t CopyPrice{};
    FIELDS(Grade, Copies, NeedLeague, Currency, CopyPrice)
};
struct AdvertAmountRow : Record {
    int32_t RewardIDN{}, Amount{};
    FIELDS(RewardIDN, Amount)
};
struct PiggyBankRow : Record {
    int32_t PiggyBankIDN{}, Points{}, Multiple{};
    FIELDS(PiggyBankIDN, Points, Multiple)
};
struct DatedPackageRow : Record {
    int32_t PackageIDN{}, Weekday{}, Month{}, Day{};
    FIELDS(PackageIDN, Weekday, Month, Day)
};
struct CharacterPackageRow : Record {
    int32_t PackageIDN{}, ChestIDN{};
    FIELDS(PackageIDN, ChestIDN)
};
struct EventPackageRow : Record {
    int32_t PackageIDN{};
    ePackageType PackageType{};
    int32_t UniformIDN{}, Emojis{}, Gems{};
    FIELDS(PackageIDN, PackageType, UniformIDN, Emojis, Gems)
};
struct GiftRow : Record {
    std::string Name;
    int32_t Gems{};
    std::string Title, Body, KoreanTitle, KoreanBody;
    FIELDS(Name, Gems, Title, Body, KoreanTitle, KoreanBody)
};

class ServerRulesTable : public KXFileTable<ServerRulesTable> {
public:
    ServerRulesTable() : KXFileTable("ServerRules") {}
    void Read(KXTableFile& file);  // throws when a rule is missing, unknown or of the wrong kind

    ServerRules rules;
    WorldRules world;
    RowList<RuleRow> settings;  // the GameConfig, which every client gets at login
    RowList<DailyCardRow> dailyCards;
    RowList<PacketData::pd_ShopRefreshData> shardItems;
    RowList<AdvertAmountRow> advertAmounts;
    RowList<PiggyBankRow> piggyBanks;
    RowList<DatedPackageRow> datedPackages;
    RowList<CharacterPackageRow> characterPackages;
    RowList<EventPackageRow> eventPackages;
    RowList<GiftRow> gifts;
};

// Of the server that this thread steps.
inline const ServerRulesTable& RuleSheets() { return Runtime::Current().Service<ServerRulesTable>(); }
inline const ServerRules& Rules() { return RuleSheets().rules; }

}  // namespace Server
