#include "Script/UI/ClubLeague/ClubLeagueGameStart.h"

#include "Script/UI/ClubLeague/ClubLeagueAccess.h"
#include "engine/ui/StateLooks.h"

void ClubLeagueGameStart::Focus(bool isNew) {
    ClubLeagueAnnouncement::Focus(isNew);
    Object().Get<StateLooks>()->Set(ClubUI::League().IsNewPlayer() ? "Watches" : "Plays");
}

std::string ClubLeagueGameStart::SeasonText() const { return Format("SEASON {0}", ClubUI::League().m_ClubLeagueIdx); }

DESCRIBE(ClubLeagueGameStart)
