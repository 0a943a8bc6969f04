#pragma once
// Tells how many wins of the new season bring extra trophies. It can't be closed in its first moments.
#include "Script/UI/Framework/BaseUI.h"

namespace engine {
class Label;
}

class NewSeasonTrophyBoostPopup : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Popup/TrophyBoost_Popup", .UIType = eUIType::Modeless, .IsCheckBackKey = true};

    void Set(int boostCount, Callback<> onHide);
    void OnClick_BG() { Hide(); }

    void Focus(bool isNew) override;
    void Hide() override;

    Ref<Label> Label_TrophyBoostCount;
    float Time_BlockTouch = 0;  // seconds
    FIELDS(Label_TrophyBoostCount, Time_BlockTouch)
    METHODS(OnClick_BG)

private:
    double Time_Focus = 0;
    Callback<> OnHide;
};
