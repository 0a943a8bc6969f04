#pragma once
// What several panels of a match tell of it in the same way. A side is an account, or one of the local clubs.
#include "Script/Data/Rules/Clubs.h"
#include "Script/Framework/Enums/Actors.h"
#include "Script/Framework/Enums/Pitch.h"
#include "Script/Framework/MatchEnums.h"

class Control_PlayerCard;
class KXActor;
class KXPlayerInfo;
class KXTeam;
class PlayerNickName;
namespace engine {
class Label;
class Sprite;
}  // namespace engine

namespace MatchFacts {

const Club* ClubOf(const KXTeam& team);  // none for an account
bool IsUser(const KXTeam& team);
std::string TeamName(const KXTeam& team);                   // as it was typed: pass it through Harmless
void SetName(PlayerNickName* name, const KXTeam& team);     // with the season pass and the world rank
void SetPatch(engine::Sprite* sprite, const KXTeam& team);  // a club's patch, an account's picture
Color ColourOf(const KXTeam& team);

std::string PlayerName(const KXPlayerInfo& info);
std::string StatName(eStatType stat);  // these two know the ten stats that a card has
float StatOf(const KXPlayerInfo& info, eStatType stat);
bool TakesBoost(const KXPlayerInfo& info);  // the level boost, which the user's own players have
std::string LevelText(const KXPlayerInfo& info);
void ShowCard(Control_PlayerCard& card, const KXPlayerInfo& info);  // at the width that the template gives it
bool ShowSkill(const KXPlayerInfo& info, engine::Sprite& icon, engine::Label& description);  // false: he has none
bool IsOnMound(const KXActor& player);
// At BASE_HOME the batter, or between two batters the next; else the runner or none.
const KXActor* AttackerAt(eBASE base);
// Of a card that rates no single pitch, the stat that this pitch depends on most.
int PitchRating(const KXPlayerInfo& info, ePitchType type);
Color GradeColour(const KXPlayerInfo& info);  // for text on Ink
Color OnInk(Color color);                     // made light enough to be read on a match panel

int FirstInning();  // a short match begins with a later one

}  // namespace MatchFacts
