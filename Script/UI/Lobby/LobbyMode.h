#pragma once
// The three ways to play beside the match for trophies, side by side, each with a panel that explains it.
#include "Script/UI/Framework/BaseUI.h"

class LobbyMode : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/EventMode/EventMode_Lobby", .IsCheckBackKey = true};

    void OnClick_Practice();
    void OnClick_Friendly();
    void OnClick_EventMode();
    void OnClick_PracticeInfo() { OpenInfo(*Go_PracticeInfo); }
    void OnClick_FriendlyInfo() { OpenInfo(*Go_FriendlyInfo); }
    void OnClick_EventModeInfo() { OpenInfo(*Go_EventModeInfo); }
    void CloseInfo();
    void OnClick_Back() { Hide(); }
    void Focus(bool isNew) override;
    void OutFocus(bool isHide) override;

    Ref<SceneObject> Go_PracticeInfo, Go_FriendlyInfo, Go_EventModeInfo;
    Ref<SceneObject> infoCloser;  // covers the screen while a panel is open, and takes the touch that closes it
    Ref<SceneObject> Go_EventModeActvie, Go_EventModeGray;
    FIELDS(Go_PracticeInfo, Go_FriendlyInfo, Go_EventModeInfo, infoCloser, Go_EventModeActvie, Go_EventModeGray)
    METHODS(OnClick_Practice, OnClick_Friendly, OnClick_EventMode, OnClick_PracticeInfo, OnClick_FriendlyInfo,
            OnClick_EventModeInfo, CloseInfo, OnClick_Back)

private:
    void OpenInfo(SceneObject& panel);
    void ShowEventMode();
};
