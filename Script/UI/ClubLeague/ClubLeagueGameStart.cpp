#include "Script/UI/ClubLeague/ClubLeagueGameStart.h"

#include "Script/UI/ClubLeague/ClubLeagueAccess.h"

std::string ClubLeagueGameStart::SeasonText() const { return Format("SEASON {0}", ClubUI::League().m_ClubLeagueIdx); }

DESCRIBE(ClubLeagueGameStart)
