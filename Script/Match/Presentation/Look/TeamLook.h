#pragma once

// How a team of the running match is named and dressed. Figures, panels and the park's board all ask here.

#include "Script/Game.h"
#include "Script/Look/FigureLook.h"

class KXPlayerInfo;
class KXTeam;
struct UniformInfoData;

struct TeamLook {
    std::string name;                          // a club's in the chosen language, or what its owner typed
    const UniformInfoData* uniform = nullptr;  // none: neither the team nor a club of its id has one
    std::string colour;                        // "Blue" for the roles "Team.Blue..."
};

// Visitors whose colour is hard to tell from the home team's wear another one.
TeamLook LookOfTeam(const KXTeam& team);
FigureLook LookOfPlayer(const KXPlayerInfo& info, const KXTeam& team, const TeamLook& dress);
// The name of a player's picture in what his team wears in this match.
std::string PictureInKit(const KXPlayerInfo& info, const KXTeam& team);
std::string VisitorsColour(std::string_view home, std::string_view own);
