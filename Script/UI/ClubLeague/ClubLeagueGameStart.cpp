#include "Script/UI/ClubLeague/ClubLeagueGameStart.h"

#include "Script/UI/ClubLeague/ClubLeagueAccess.h"

DESCRIBE(ClubLeagueGameStart)

std::string ClubLeagueGameStart::SeasonText() const { return Format("SEASON {0}", ClubUI::League().m_ClubLeagueIdx); }
