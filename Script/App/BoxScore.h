#pragma once
// What a finished match says of itself: the line score, both box scores, and the league's figures over many matches.
#include "Script/Match/Players/PlayerRecords.h"

class KXTeam;

struct BoxScore {
    struct Batter {
        std::string strName, strPosition;
        BatterPlayerRecordInfo cRecord;  // its iHits are singles, its iAtbats the runs batted in
        int iAtBats = 0, iHits = 0;
        struct Traits {
            int level = 0, powerType = 0, swingType = 0;
        } traits;
    };
    struct Pitcher {
        std::string strName;
        PitcherPlayerRecordInfo cRecord;
        int iPitches = 0;
    };
    struct Side {
        std::string strName;
        std::vector<int> Innings;  // only those that were played
        int iRuns = 0, iHits = 0, iErrors = 0, iHomeruns = 0, iWalks = 0, iStrikeOuts = 0, iSteals = 0;
        std::vector<int> LeftOnBase;  // by inning: who neither scored nor was put out
        std::vector<Batter> Batters;
        std::vector<Pitcher> Pitchers;  // who faced a batter

        int Sum(int BatterPlayerRecordInfo::*field) const;
        int Sum(int PitcherPlayerRecordInfo::*field) const;
        int AtBats() const;
        int Pitches() const;
    };
    Side Away, Home;
    int iInnings = 0;
    int64_t iTicks = 0;
    uint64_t iState = 0;  // a hash over the whole course of the match

    std::string Text() const;
    std::string Final() const;  // the last line of a match
};

// Of the match that is being played; firstInning is the number under which its first inning is kept.
void ReadBoxScore(BoxScore& box, int firstInning);

std::string LeagueFigures(const std::vector<BoxScore>& matches);
