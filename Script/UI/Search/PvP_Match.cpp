#include "Script/UI/Search/PvP_Match.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/Records/PlayerCards.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Lobby/PvPLeague_Stadium.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

void PvP_Match::Show() {
    constexpr int ExpectedSeconds = 180;
    const auto& season = ClientGameData::Model<ClientGameData::SeasonInfo>();
    const StaticData::sd_LeagueInfo& league = *season.Get_MyLeague();
    label_lp->SetText(Format("{0:n0}", season.MatchInfo() ? season.MatchInfo()->elo_point : 0));

    label_normalLeague->Object().SetActive(!league.IsUpperLeague());
    label_tier->Object().SetActive(!league.IsUpperLeague());
    label_upperLeague->Object().SetActive(league.IsUpperLeague());
    if (league.IsUpperLeague()) {
        label_upperLeague->SetText(KFSLocalization::GetLeagueName(league));
    } else {
        label_tier->SetText(Format("{0}", season.Get_MyLeagueTier()));
    }
    emblem->sprite = Format("Emblem.{0}", league.LeagueIDN);
    if (obj_stadium) Destroy(obj_stadium);
    obj_stadium = &PvPLeague_Stadium::Make(league, *tr_stadiumParent).Object();

    label_expectTime->SetText(Format(KFSLocalization::Get("Search_Expected"), ClockText(ExpectedSeconds)));
    go_TrophyBoost->SetActive(season.TrophyBoostCount > 0);
    label_TrophyBoostCount->SetText(Format("X{0}", season.TrophyBoostCount));
    StartSearch(PacketData::eGameMode::PvP);
}

DESCRIBE(PvP_Match)
SCREEN(PvP_Match, [](PvP_Match& screen) { screen.Show(); })
