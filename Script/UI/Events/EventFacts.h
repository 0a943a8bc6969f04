#pragma once
// What several of the event screens look up.
#include "Script/Game.h"

namespace ClientGameData {
class EventPromotion;
}
namespace StaticData {
struct sd_PlayerCard;
}

namespace EventFacts {

std::string NameOfPlayer(int cardID);  // localized; empty for an unknown card
std::string ToyOf(int cardID);         // the picture of that player in the account's uniform

ClientGameData::EventPromotion& Promotion();
const StaticData::sd_PlayerCard* FeaturedCard();   // of the event promotion; none when the table lacks it
std::string_view TokenWord(eEventTokenType type);  // as analytics name it

// The sprites on and below the object that show tokens take the look of the event promotion's own.
void UsePromotionAtlas(const SceneObject& object);

}  // namespace EventFacts
