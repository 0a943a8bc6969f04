#pragma once
// What several panels of a match tell of it in the same way.
#include "Script/Game.h"

class KXTeam;
namespace engine {
class Sprite;
}

namespace MatchFacts {
std::string TeamName(const KXTeam& cTeam);                    // safe to put into a label
void SetPatch(engine::Sprite* pSprite, const KXTeam& cTeam);  // that of its uniform, as large as the sprite
std::string ColourOf(const KXTeam& cTeam);                    // a role of the look
bool IsUser(const KXTeam& cTeam);

int FirstInning();  // the number under which the match keeps the one that is shown as 1
int Inning();       // as it is shown: from 1
}  // namespace MatchFacts
