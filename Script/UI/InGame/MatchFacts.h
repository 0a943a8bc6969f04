#pragma once
// What several panels of a match tell of it in the same way. A side is an account, or one of the local clubs.
#include "Script/Data/Model/Clubs.h"
#include "Script/Framework/Enums/Pitch.h"

class KXPlayerInfo;
class KXTeam;
class PlayerNickName;
namespace engine {
class Sprite;
}

namespace MatchFacts {

const Club* ClubOf(const KXTeam& cTeam);  // none for an account
bool IsUser(const KXTeam& cTeam);
std::string TeamName(const KXTeam& cTeam);                    // as it was typed: pass it through Harmless
void SetName(PlayerNickName* pName, const KXTeam& cTeam);     // with the season pass and the world rank
void SetPatch(engine::Sprite* pSprite, const KXTeam& cTeam);  // a club's patch, an account's picture
Color ColourOf(const KXTeam& cTeam);

std::string PlayerName(const KXPlayerInfo& info);
// Of a card that rates no single pitch, the stat that this pitch depends on most.
int PitchRating(const KXPlayerInfo& info, ePitchType eType);
Color GradeColour(const KXPlayerInfo& info);  // for text on Ink
Color OnInk(Color color);                     // made light enough to be read on a match panel

int FirstInning();  // a short match begins with a later one

}  // namespace MatchFacts
