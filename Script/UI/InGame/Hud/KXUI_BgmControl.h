#pragma once
// The button that switches a skill's music on and off during a match. The setting is saved.
#include "Script/Match/Players/OnSkillMusicEvent.h"
#include "Script/Match/Step/StepEvents.h"
#include "Script/UI/InGame/IngameUI.h"

class KXUI_BgmControl : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - BGMControl",
                                            .UIType = eUIType::Modeless};
    static constexpr std::string_view contoller_playerprefab = "BGMController";
    using FunctionCallBack = Callback<bool>;  // music on

    void OnCreate() override;
    void OpenSample() override;
    void SetBGMButtonAndSetting(bool on);
    void SetBGMEnable();  // a tap on the button: switches the music on or off
    void RegisterCallBackFunction(FunctionCallBack callback) { FunctionCall = std::move(callback); }

    Ref<SceneObject> ButtonOn, ButtonOff;
    FunctionCallBack FunctionCall;
    bool m_customSetting_On = true;
    FIELDS(ButtonOn, ButtonOff)
    METHODS(SetBGMEnable)

private:
    void OnSkillMusic(const OnSkillMusicEvent& event);
    void OnChangeStep(const OnChangeStepEvent& event);
    static float VolumeOf(bool on) { return on ? 0.8f : 0; }
};
