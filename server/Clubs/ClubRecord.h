#pragma once
// Everything that the server knows of one club, stored as one BSON value like an Account.
#include "Script/Network/Messages/ClubChannel.h"
#include "Script/Records/Clubs.h"
#include "server/Basics.h"

namespace Server {

namespace Channel = Tcp::Club;

struct Member : Record {
    int64_t idx{};
    eClubRole role{};
    bool isComputer{};
    DateTime joinedAt;
    int32_t weeklyDonations{};
    int32_t wins{}, losses{}, draws{};  // in the last league week that the club played
    FIELDS(idx, role, isComputer, joinedAt, weeklyDonations, wins, losses, draws)
};

struct CardRequest : Record {
    Channel::Donation entry;
    std::optional<DateTime> computerGivesAt;  // none for a request of the computer itself
    FIELDS(entry, computerGivesAt)
};

struct StoredGift : Record {
    Channel::ClubGift entry;
    std::vector<int64_t> claimants;  // those who may still take it
    FIELDS(entry, claimants)
};

// What computer-run accounts have planned for a club.
struct ComputerPlans : Record {
    std::optional<DateTime> applyAt, askForCardsAt;
    int32_t requestsMade{};
    std::vector<int64_t> turnedAway;  // these don't apply again
    FIELDS(applyAt, askForCardsAt, requestsMade, turnedAway)
};

struct ClubRecord : Record {
    pd_ClubInfoBase info;
    bool isComputerRun{};
    std::vector<Member> members;  // the longest-serving first

    // The feed; each list has its oldest entry first.
    std::vector<std::shared_ptr<Channel::ChatBase>> history;  // chat, emojis and notices
    std::vector<CardRequest> requests;
    std::vector<StoredGift> gifts;
    std::vector<Channel::NewPlayerCard> newCards;
    std::vector<Channel::FriendlyMatch> friendlyMatches;
    int64_t lastEntryTime{};

    int64_t trophiesSeq{};                       // of two clubs with equal trophies, the lower had them first
    int32_t previousRank{}, previousTrophies{};  // before the last league week was settled; rank 0: founded since
    ComputerPlans plans;

    FIELDS(info, isComputerRun, members, history, requests, gifts, newCards, friendlyMatches, lastEntryTime,
           trophiesSeq, previousRank, previousTrophies, plans)

    int64_t Idx() const { return info.club_idx; }
    Member* FindMember(int64_t account) { return FindBy(members, &Member::idx, account); }
    std::vector<int64_t> People() const;     // the members who are not computer-run
    std::vector<int64_t> Computers() const;  // the others
    bool IsFull() const;
    pd_Club Listed() const;  // as lists of clubs show it
};

// An application to a club, or an invitation from it.
struct ClubAsk {
    enum class Kind { Application, Invitation };

    Kind kind;
    int64_t club, account;
    std::string message;
    DateTime at;
};

}  // namespace Server
