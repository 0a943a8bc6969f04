#pragma once
// The day's four rewards for watching adverts, one after the other. The server keeps their state and renews them daily.
#include "Script/UI/Framework/BaseUI.h"

class ListBox;
class TimerUI;

class PopupAD : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Popup/Popup_AD", .UIType = eUIType::Modeless, .IsCheckBackKey = true};

    void Focus(bool isNew) override;
    void OutFocus(bool isHide) override;

    Ref<ListBox> shelf;
    Ref<TimerUI> remainTime;
    Ref<SceneObject> Go_AD_Possbile, Go_AD_Impossbile, Go_AD_Done;
    FIELDS(shelf, remainTime, Go_AD_Possbile, Go_AD_Impossbile, Go_AD_Done)

private:
    void OnRefresh();
    void OnTimeOut();
};
