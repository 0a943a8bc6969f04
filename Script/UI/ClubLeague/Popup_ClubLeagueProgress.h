#pragma once
// What each member has played and won in the club league, with the player's own row pinned. The opener loads the list.
#include "Script/UI/Framework/BaseUI.h"

class ClubLogoUI;
class ClubName;
class Control_ClubLeagueProgress;
class KeyedList;

class Popup_ClubLeagueProgress : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/ClubLeague/Popup_ClubLeagueProgress", .UIType = eUIType::Modeless, .IsCheckBackKey = true};

    Ref<ClubLogoUI> ClubLogo;
    Ref<::ClubName> ClubName;
    Ref<SceneObject> Go_PrevSeason;
    Ref<KeyedList> Grid_List;
    Ref<Control_ClubLeagueProgress> Control_ClubLeagueProgressMy;
    FIELDS(ClubLogo, ClubName, Go_PrevSeason, Grid_List, Control_ClubLeagueProgressMy)

    void Focus(bool isNew) override;
};
