#pragma once
// The clubs of the league with their line-ups: rows of Clubs.tsv.
#include "Script/Game.h"

struct Club {
    int64_t TeamUID = 0;
    std::string Name, Town, Letter, Colour, Stadium, Uniform;
    std::vector<int> Batting;                 // card ids in batting order
    std::vector<eDefensePosition> Positions;  // of the nine
    int Starter = 0;
    std::vector<int> Bullpen, Bench;
};

const std::vector<Club>& Clubs();
const Club* FindClub(int64_t teamUID);  // or none
