#pragma once
// The options of a match, which stands still while they are open, unless another player plays it too. Volumes, mute and
// vibration are those of the whole game and are kept.
#include "Script/UI/InGame/PausingPopup.h"

namespace engine {
class Button;
class Label;
class Slider;
class Toggle;
}  // namespace engine

class KXUIInGameOptionManager : public PausingPopup {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "InGame/UIPrefab/Popup/Panel - Option", .UIType = eUIType::Modeless, .depthGroup = PopupGroup};
    void OpenSample() override;
    void OnFrame() override;
    void OnDisable() override;

    void InitSliderLabel();  // from what is kept
    void OnUIEventOpenOption();
    void OnUIEventCloseOption() { ClosePopup(); }

    void OnUI_Sound_BGM();
    void OnUI_Sound_Commentary();
    void OnUI_Sound_Effect_Referee_Cheer_Spectator();
    void SetBGMSoundVolume(float volume);
    void SetCommentarySoundVolume(float volume);
    void SetEffectSoundVolume(float volume);
    static std::string GetSliderValueToLabelText(float value);
    void ChangeOptionMuteButton();
    void SaveEncryptedSoundValue() const;
    void OnUiOptionMuteButton();
    void ToggleMute();
    void OnUiOptionVibrationButton();
    void OnUIOptionResetButton();

    void OnUIEventGoToOutGame();  // asks first
    void ReqSaveGameInfo();       // leaves

    Ref<SceneObject> m_goMainOption;
    Ref<engine::Label> m_title;
    Ref<engine::Slider> m_pSliderBGM, m_pSliderCommmentary, m_pSliderEffect;
    Ref<engine::Label> m_pLabelBGM, m_pLabelCommmentary, m_pLabelEffect;
    Ref<engine::Toggle> m_pMute, m_pVibration;
    FIELDS(m_goMainOption, m_title, m_pSliderBGM, m_pSliderCommmentary, m_pSliderEffect, m_pLabelBGM,
           m_pLabelCommmentary, m_pLabelEffect, m_pMute, m_pVibration)
    METHODS(OnUIEventCloseOption, OnUI_Sound_BGM, OnUI_Sound_Commentary, OnUI_Sound_Effect_Referee_Cheer_Spectator,
            OnUiOptionMuteButton, OnUiOptionVibrationButton, OnUIOptionResetButton, OnUIEventGoToOutGame)

private:
    ePauseReason Reason() const override;
    void SetKeptVolumes();

    bool m_isLoaded = false;      // the controls hold the stored settings
    bool m_bSliderState = false;  // a slider is being moved
    bool m_bMuteState = false;    // whether the sounds are muted now
};
