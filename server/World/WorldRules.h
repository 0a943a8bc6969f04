#pragma once
// The server's figures for clubs, leagues and computer-run accounts: the sheet "WorldRules", a row for each field.
#include "Script/Game.h"

namespace Server {

struct WorldRules : Record {
    int32_t ShortestClubName{}, LongestClubName{}, ClubTextLetters{};  // UTF-16 units
    int32_t MostRequiredTrophies{};
    int32_t RecommendedClubs{}, SearchResults{};
    int32_t AskDays{}, InvitationsKept{};  // of applications and invitations; invitations of one account
    int32_t RejoinMinutes{};               // until a member who has left may return
    int32_t CardRequestHours{}, CardRequestWaitHours{};
    int32_t GiftsKept{}, NewsDays{};  // gifts and new cards are listed for so many days
    int32_t ChatLetters{}, ChatBytes{};

    int32_t LeagueMembers{}, LeagueGroupClubs{};
    int32_t LeagueRewardTopLeague{};  // members of higher leagues get this league's factor
    int32_t ClubRankingPlaces{};
    int32_t WorldRankLeague{};  // from this league on, an account has a world rank

    int32_t ComputerClubMembers{}, ComputerFreeAccounts{};
    int32_t ComputerTopTrophies{}, ComputerSeasonSpread{};
    int32_t ComputerClubTopTrophies{};
    std::vector<int32_t> ComputerClubRequirements;  // required trophies, from the weakest club on; 0: an open club
    int32_t ComputerLeastPoints{}, ComputerMostPoints{};  // of a ranked season
    int32_t ComputerLeaguePlayers{}, ComputerPlayPercent{}, ComputerWinPercent{};
    int32_t ComputerAnswerMinutes{}, ComputerApplyMinutes{}, ComputerDonateMinutes{};
    int32_t ComputerApplicants{};  // most that wait at one club

    FIELDS(ShortestClubName, LongestClubName, ClubTextLetters, MostRequiredTrophies, RecommendedClubs, SearchResults,
           AskDays, InvitationsKept, RejoinMinutes, CardRequestHours, CardRequestWaitHours, GiftsKept, NewsDays,
           ChatLetters, ChatBytes, LeagueMembers, LeagueGroupClubs, LeagueRewardTopLeague, ClubRankingPlaces,
           WorldRankLeague, ComputerClubMembers, ComputerFreeAccounts, ComputerTopTrophies, ComputerSeasonSpread,
           ComputerClubTopTrophies, ComputerClubRequirements, ComputerLeastPoints, ComputerMostPoints,
           ComputerLeaguePlayers, ComputerPlayPercent, ComputerWinPercent, ComputerAnswerMinutes, ComputerApplyMinutes,
           ComputerDonateMinutes, ComputerApplicants)
};

const WorldRules& TheWorldRules();  // of the server that this thread steps

}  // namespace Server
