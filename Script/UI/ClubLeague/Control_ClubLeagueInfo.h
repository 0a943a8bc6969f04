#pragma once
// One league's card in the strip of all leagues. It holds its stadium and its reward rows only while it is near the
// view.
#include "Script/UI/ClubLeague/Control_ClubLeagueReward.h"
#include "engine/ui/Screen.h"

class ClubTrophy;
class Control_ClubStadiumBase;
class KeyMotion;
namespace StaticData {
struct sd_ClubLeague;
}
namespace engine {
class Label;
class Widget;
}  // namespace engine

class Control_ClubLeagueInfo : public ScreenPart {
public:
    Ref<SceneObject> Parent_Stadium, Grid_LeagueReward, Go_PosLeft, Go_OwnLeague;
    Ref<::ClubTrophy> ClubTrophy;
    Ref<Label> Label_LeaguePoint, Label_LeagueName;
    Ref<KeyMotion> Animation;
    Ref<Widget> BG_Widget;
    FIELDS_AFTER(ScreenPart, Parent_Stadium, Grid_LeagueReward, Go_PosLeft, Go_OwnLeague, ClubTrophy, Label_LeaguePoint,
                 Label_LeagueName, Animation, BG_Widget)

    void Set(const StaticData::sd_ClubLeague& league);
    void Empty();  // gives the stadium and the rows back to their pools
    Vec3 LeftPos() const { return Go_PosLeft->place.Position(); }
    void OnLate() override;

    const StaticData::sd_ClubLeague* mClubLeagueData = nullptr;

private:
    void Fill();

    Control_ClubLeagueReward::Rows mList_LeagueReward;
    Ref<Control_ClubStadiumBase> mStadum;
};
