#pragma once
// The search for the day's club-league match, before the stadium of the club's league.
#include "Script/UI/Search/SearchScreen.h"

class ClubTrophy;
class Control_ClubStadiumBase;

class ClubLeagueMatch : public SearchScreen {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/ClubLeague/ClubLeague_Match"};

    Ref<SceneObject> Parent_Stadium;
    Ref<Label> Label_ClubLeagueName, Label_ClubTrophy;
    Ref<ClubTrophy> ClubTrophy_Icon;
    FIELDS_AFTER(SearchScreen, Parent_Stadium, Label_ClubLeagueName, Label_ClubTrophy, ClubTrophy_Icon)
    METHODS(OnClick_Cancel)

    void Set(int clubLeaguePoint);  // starts the search
    void OnClick_Cancel();          // also before the server has accepted the search

    void OutFocus(bool isHide) override;
    void OnAppPause(bool paused) override;

protected:
    void OnBackKey() override { OnClick_Cancel(); }

private:
    Ref<Control_ClubStadiumBase> mStadium;
};
