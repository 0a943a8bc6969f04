#pragma once
// One side of a match. It is copied from the account when the room is made; afterwards only substitutions change it.
#include "Script/Data/Tables/Records/PlayerCards.h"
#include "Script/Records/Cards.h"
#include "Script/Records/Teams.h"
#include "server/Matches/MatchMode.h"

struct SkillData;

namespace Server {

class Call;

struct MatchPlayer {
    const StaticData::sd_PlayerCard& Card() const;
    const SkillData* Skill(eSkillCondition condition) const;  // the card's first skill, if it is of that kind
    pd_PlayerGlobalSkill SkillValues(int first, int second = 0) const;

    int64_t seq = 0;
    int32_t idn = 0;
    int level = 1;  // at which he plays this match
    pd_PlayerRecordData career;
    int hittingStreak = 0;
};

class MatchTeam {
public:
    static constexpr int Batters = 9;

    // The account's team for the mode. MayPlay must have allowed it.
    static MatchTeam Of(const Call& call, const MatchMode& mode);

    int64_t Account() const { return profile.account_idx; }
    bool IsComputer() const { return Account() < 0; }

    const MatchPlayer* Player(int64_t seq) const;  // also of the bench; or none
    const MatchPlayer& Pitcher() const { return *Player(lineup.slot_player_seqs.at(0)); }
    const MatchPlayer& Batter(int place) const;     // places in the batting order count from 0
    std::optional<int> PlaceOf(int64_t seq) const;  // none for a player who isn't in the line-up
    std::vector<ePitchType> PitchTypes() const;     // of the pitcher

    // Whether `incoming` is an unused bench player of the same position group as `outgoing`, who is in the line-up.
    bool CanSubstitute(int64_t incoming, int64_t outgoing) const;
    void Substitute(int64_t incoming, int64_t outgoing);

    pd_TeamInfo Info() const;  // as the opponent's client needs it, but without skill values

    pd_TeamInfo profile;  // the owner's name, level and looks
    pd_Lineup lineup;
    pd_HotZoneData hotZones;  // the season's before this match
    std::vector<MatchPlayer> players;
    std::vector<int64_t> replaced;  // those who have left the match
};

// The place in the batting order that an order of entry names, and the reverse.
std::optional<int> PlaceOf(eEnterOrder orderID);
eEnterOrder OrderIDOf(int place);

}  // namespace Server
