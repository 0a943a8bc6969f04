#pragma once
// What several panels of a match tell of it in the same way.
#include "Script/Data/Model/Clubs.h"

class KXTeam;
namespace engine {
class Sprite;
}

namespace MatchFacts {
const Club& ClubOf(const KXTeam& cTeam);                      // one without a name when it is none of the league's
std::string TeamName(const KXTeam& cTeam);                    // in the language that is chosen
void SetPatch(engine::Sprite* pSprite, const KXTeam& cTeam);  // the club's, as large as the sprite
std::string_view ColourOf(const KXTeam& cTeam);               // a role of the look
bool IsUser(const KXTeam& cTeam);

int FirstInning();  // the number under which the match keeps the one that is shown as 1
int Inning();       // as it is shown: from 1
}  // namespace MatchFacts
