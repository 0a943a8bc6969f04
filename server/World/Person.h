#pragma once
// What others see of an account. Member lists, searches and rankings read only these records, never the accounts.
#include "Script/Records/Clubs.h"
#include "server/Basics.h"

namespace Server {

class Call;
class GameServer;

struct Person : Record {
    pd_User user;  // without the club's name
    int32_t uniform{};
    bool isComputer{}, refusesInvitations{};
    DateTime bannedUntil;
    int64_t room{};                          // of the running match; 0 without one
    int32_t season{};                        // to which the trophies, the pass and the world rank belong
    DateTime trophiesAt;                     // since when the account has had this number
    int32_t rankedSeason{}, rankedPoints{};  // season 0: has finished no ranked match in his last season
    FIELDS(user, uniform, isComputer, refusesInvitations, bannedUntil, room, season, trophiesAt, rankedSeason,
           rankedPoints)

    int64_t Idx() const { return user.account_idx; }
    // As others are shown him at that time: the pass and the world rank of an absent account end with its season.
    pd_User Shown(DateTime now) const;
    std::string FeedName(DateTime now) const;  // "True|name" with the golden pass, else "False|name"
    eUserOnOffState Presence(GameServer& server) const;
};

// Stores the account's Person if it has changed, and tells his club.
void UpdatePerson(Call& call);
// Makes the Person of every account that a database from before the clubs holds.
void AddMissingPeople(GameServer& server);

// Names that begin with "CPU", in any case, belong to the computer.
bool PosesAsComputer(std::string_view name);

}  // namespace Server
