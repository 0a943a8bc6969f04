#include "Script/UI/ClubLeague/ClubLeagueStart.h"

#include "Script/UI/ClubLeague/ClubLeagueAccess.h"
#include "engine/ui/StateLooks.h"

// Another officer may have entered the club before this player's first visit.
void ClubLeagueStart::Focus(bool isNew) {
    ClubLeagueAnnouncement::Focus(isNew);
    Object().Get<StateLooks>()->Set(ClubUI::League().IsJoinLeague() ? "Entered" : "CanEnter");
}

DESCRIBE(ClubLeagueStart)
