/*
 * Plain data carriers for analytics events, each naming its members in FIELDS in the order of
 * declaration. Those derived from ICorexAnalyticsParam can go to CorexPlatform::CustomEvent, which
 * sends the struct's name as the event and the fields as its values, so renaming either changes
 * what is sent. The two season records derive from Record directly and fit an EventArgument
 * instead.
 */
#pragma once
// The records that the game's analytics events carry.
#include "Script/Game.h"

namespace Platform {

// The argument of "season_point_flow".
struct SeasonPointFlow : Record {
    // The braces start numbers at 0 and flags at false, so a record filled only in part holds no
    // undefined values.
    int32_t PointsEarned{}, PointsTotal{}, Rank{};
    std::string Context, RefID, SeasonID;
    bool CompletedSeason{};
    FIELDS(PointsEarned, PointsTotal, Rank, Context, RefID, SeasonID, CompletedSeason)
};

// The argument of "seasonpass_prizes".
struct SeasonPassPrizes : Record {
    bool Premium{};
    int32_t PrizeRank{}, Rank{};
    std::string ProductID;
    int32_t Amount{};
    std::string RefID, SeasonID;
    bool CompletedSeason{};
    std::string PrizeType;
    FIELDS(Premium, PrizeRank, Rank, ProductID, Amount, RefID, SeasonID, CompletedSeason, PrizeType)
};

// A typed event for Analytics::CustomEvent_Corex: its class names the event and its fields are the parameters.
struct ICorexAnalyticsParam : Record {};

// The three matching records are separate types because the type's name becomes the event's name;
// one shared struct would merge them into a single event.
struct VexorLeagueMatching : ICorexAnalyticsParam {
    int32_t matchingSuccessTime{}, userRankingPoint{}, userLevel{}, userScore{};
    FIELDS(matchingSuccessTime, userRankingPoint, userLevel, userScore)
};

struct VexorLeagueMatchingCancel : ICorexAnalyticsParam {
    int32_t matchingCancelTime{}, userLevel{}, userScore{};
    FIELDS(matchingCancelTime, userLevel, userScore)
};

struct VexorLeagueMatchingFail : ICorexAnalyticsParam {
    int32_t userLevel{}, userScore{};
    FIELDS(userLevel, userScore)
};

struct GameBetting : ICorexAnalyticsParam {
    std::string betState;
    int32_t betPotmoney{};
    // Both counts are text, unlike betPotmoney, so the code that fills them has to format them.
    std::string ballCount, outCount;
    bool inningState{};
    std::string inningInfo;
    FIELDS(betState, betPotmoney, ballCount, outCount, inningState, inningInfo)
};

struct PlayerChangeEnded : ICorexAnalyticsParam {
    bool inningState{};
    int32_t playerChangeCount{};
    std::string playerChangePosition;
    int32_t changeOut{}, changeIn{}, playerChangeMPT{};
    std::string inningInfo, betState;
    FIELDS(inningState, playerChangeCount, playerChangePosition, changeOut, changeIn, playerChangeMPT, inningInfo,
           betState)
};

struct VexorLeagueGameEnded : ICorexAnalyticsParam {
    std::string endResult;
    // Nothing here ties the three scores together; whoever fills the record sets each one.
    int32_t gameScoreMy{}, gameScoreOpp{}, gameScoreAbs{};
    std::string endInningInfo;
    int32_t endPlayerChangeCount{}, userRankingPoint{};
    FIELDS(endResult, gameScoreMy, gameScoreOpp, gameScoreAbs, endInningInfo, endPlayerChangeCount, userRankingPoint)
};

struct VexorLeagueGameEndResult : ICorexAnalyticsParam {
    int32_t endRP{}, endBetCoin{}, userLevel{}, userScore{};
    FIELDS(endRP, endBetCoin, userLevel, userScore)
};

struct VexorLeaguePurchaseSlot : ICorexAnalyticsParam {
    int32_t benchslotPurchase{};
    FIELDS(benchslotPurchase)
};

}  // namespace Platform
