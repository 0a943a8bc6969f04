#pragma once
// Celebrates the club's promotion with the stadium of its new league. Only its button closes it.
#include "Script/UI/Framework/BaseUI.h"

class ClubTrophy;
class Control_ClubStadiumBase;
class KeyMotion;
namespace engine {
class Label;
}

class ClubLeagueUp : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/ClubLeague/ClubLeague_Up", .UIType = eUIType::Modeless, .HoldsBackKey = true};

    Ref<Label> Label_LeageName, Label_PrevChest, Label_UpgardeChest;
    Ref<::ClubTrophy> ClubTrophy;
    Ref<SceneObject> Parent_Stadium;
    Ref<KeyMotion> mAnim;
    FIELDS(Label_LeageName, Label_PrevChest, Label_UpgardeChest, ClubTrophy, Parent_Stadium, mAnim)
    METHODS(OnClick_OK)

    void Show(Control_ClubStadiumBase& stadium);        // the stadium stays the caller's, who takes it back afterwards
    Routine<> IShow(Control_ClubStadiumBase& stadium);  // ends when the screen has closed
    void OnClick_OK();

private:
    Routine<> Close();

    RoutineHandle m_closing;
};
