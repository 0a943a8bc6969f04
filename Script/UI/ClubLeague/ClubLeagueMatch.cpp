#include "Script/UI/ClubLeague/ClubLeagueMatch.h"

#include "Script/UI/ClubLeague/ClubLeagueAccess.h"
#include "Script/UI/ClubLeague/Control_ClubStadiumBase.h"
#include "Script/UI/Controls/ClubMarks.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Widgets/OptionalParts.h"

void ClubLeagueMatch::Set(int clubLeaguePoint) {
    const StaticData::sd_ClubLeague& league = ClubUI::LeagueOf(clubLeaguePoint);
    Control_ClubStadiumBase::Return(mStadium);
    mStadium = Control_ClubStadiumBase::Get(league.League, league.Tire, *Parent_Stadium);
    Write(Label_ClubLeagueName, KFSLocalization::GetClubLeagueName(league));
    ClubTrophy_Icon->Set(league.League, league.Tire);
    Write(Label_ClubTrophy, clubLeaguePoint);
    StartSearch(PacketData::eGameMode::ClubLeague);
}

void ClubLeagueMatch::OnClick_Cancel() {
    if (matchFlag == eMatchStep::Match) Cancel([this] { Hide(); });
    else if (matchFlag != eMatchStep::Complete) Hide();
}

// A search that the server has accepted goes on in the background.
void ClubLeagueMatch::OnAppPause(bool paused) {
    const bool isAccepted = btn_Cancel->Enabled();
    if (!isAccepted) SearchScreen::OnAppPause(paused);
}

void ClubLeagueMatch::OutFocus(bool isHide) {
    if (isHide) Control_ClubStadiumBase::Return(mStadium);
    SearchScreen::OutFocus(isHide);
}

DESCRIBE(ClubLeagueMatch)
