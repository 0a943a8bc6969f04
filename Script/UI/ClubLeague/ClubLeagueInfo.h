#pragma once
// All club leagues in a strip, each with its threshold and its rewards. It opens at the club's own.
#include "Script/UI/Framework/BaseUI.h"

class Control_ClubLeagueInfo;
class ListBox;
namespace engine {
class Button;
}

class ClubLeagueInfo : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/ClubLeague/ClubLeague_Info", .IsCheckBackKey = true};

    Ref<ListBox> ScrollView_ClubLeagueInfo;
    Ref<Button> Button_Info;
    Ref<SceneObject> Go_Info;
    FIELDS(ScrollView_ClubLeagueInfo, Button_Info, Go_Info)
    METHODS(OnClick_Info)

    void Focus(bool isNew) override;
    void OutFocus(bool isHide) override;
    void SetScrollPos(bool immediately);  // brings the own league's card to the left edge
    void OnClick_Info();

private:
    std::vector<Ref<Control_ClubLeagueInfo>> mList_ControlClubLeagueInfo;
};
