#pragma once
// The piggy bank, which won matches fill. Once it is full, buying it pays out what it holds.
#include "Script/UI/Framework/BaseUI.h"

class MenuButton;
class TimerUI;
namespace engine {
class Label;
class ProgressBar;
}  // namespace engine

class PopupPiggyBank : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Popup/Popup_PiggyBank", .UIType = eUIType::Modeless, .IsCheckBackKey = true};

    Ref<Label> Label_Desc, Label_MaxCount, Label_GainCount, Label_Value;
    Ref<ProgressBar> Progress_Gain;
    Ref<SceneObject> Go_TagMax;
    Ref<MenuButton> Go_Buy, Go_Shotage;
    Ref<TimerUI> m_ends;
    FIELDS_AFTER(BaseUI, Label_Desc, Label_MaxCount, Label_GainCount, Label_Value, Progress_Gain, Go_TagMax, Go_Buy,
                 Go_Shotage, m_ends)
    METHODS(OnClick_Buy, OnClick_Shortage)

    void OnClick_Buy();
    void OnClick_Shortage();

    void Focus(bool isNew) override;
    void OutFocus(bool isHide) override;

private:
    void UpdateInfo();
    void OnTimeout();

    std::string mInAppID;
};
