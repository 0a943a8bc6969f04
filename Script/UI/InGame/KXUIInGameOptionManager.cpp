#include "Script/UI/InGame/KXUIInGameOptionManager.h"

#include "Script/Data/Options/KXGlobalKXT.h"
#include "Script/Data/Options/KXVibrateKXT.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/EncryptedPlayerPrefs.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Peer/PanelFacts.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/InGame/PanelTable.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/scene/Component.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Toggle.h"

using Prefs = EncryptedPlayerPrefs;

namespace {
constexpr float Usual = 0.7f;

// The lobby's options have a switch each for music and sounds. What is off there reads 0 here and keeps its volume, and
// who moves its slider switches it on.
GameData& LobbyOptions() { return GameData::Instance(); }
bool IsAllOff() { return !LobbyOptions().m_BGM() && !LobbyOptions().m_SFX(); }
void SwitchMusicOn() {
    if (LobbyOptions().m_BGM()) return;
    LobbyOptions().m_BGM(true);
    Single::Sound()->PlaySoundMainBGM(eSoundID::SoundBGM_spectator_base_BGM);  // none has begun while it was off
}
bool SwitchSoundsOn() {  // whether they were off
    if (LobbyOptions().m_SFX()) return false;
    LobbyOptions().m_SFX(true);
    return true;
}
void Keep(std::string_view key, const Slider* slider, bool on) {
    if (slider && on) Prefs::SetFloat(key, slider->Value());
}
}  // namespace

ePauseReason KXUIInGameOptionManager::Reason() const { return ePauseReason::Option; }

void KXUIInGameOptionManager::OnUIEventOpenOption() {
    const bool stillClosing = Object().ActiveSelf();
    if (!OpenPopup()) return;
    Write(m_title, KFSLocalization::Get(StopsMatch() ? "Ingame_Option_Title" : "Option_Noti_Option"));
    if (!stillClosing) InitSliderLabel();
}
// The question whether to leave takes the panel's place.
void KXUIInGameOptionManager::OnFrame() {
    Show(m_goMainOption, !KXUIManager::Instance()->IsActive<PopupManager>());
    if (Facts().pEndGame) ClosePopup();  // a match against a player can end behind it
}
void KXUIInGameOptionManager::OnDisable() {
    PausingPopup::OnDisable();
    if (std::exchange(m_isLoaded, false) && m_pMute && !m_pMute->Value()) SaveEncryptedSoundValue();
}

// ---- volumes

void KXUIInGameOptionManager::InitSliderLabel() {
    m_bMuteState = Prefs::GetInt("ToggleMute") != 0 || IsAllOff();
    if (m_pMute) m_pMute->Set(m_bMuteState, false);
    m_isLoaded = true;
    if (m_pVibration) m_pVibration->Set(Prefs::GetInt("ToggleVibration") != 0, false);
    SetKeptVolumes();
}
void KXUIInGameOptionManager::SetKeptVolumes() {
    const bool hasMusic = !m_bMuteState && LobbyOptions().m_BGM(), hasSounds = !m_bMuteState && LobbyOptions().m_SFX();
    SetBGMSoundVolume(hasMusic ? Prefs::GetFloat("SliderBGM") : 0);
    SetCommentarySoundVolume(hasSounds ? Prefs::GetFloat("SliderCommmentary") : 0);
    SetEffectSoundVolume(hasSounds ? Prefs::GetFloat("SliderEffect") : 0);
}
void KXUIInGameOptionManager::SetBGMSoundVolume(float volume) {
    Write(m_pLabelBGM, GetSliderValueToLabelText(volume));
    if (m_pSliderBGM) m_pSliderBGM->SetValue(volume);
    KXHardKXT::SetVolume_BGM(volume);
}
void KXUIInGameOptionManager::SetCommentarySoundVolume(float volume) {
    Write(m_pLabelCommmentary, GetSliderValueToLabelText(volume));
    if (m_pSliderCommmentary) m_pSliderCommmentary->SetValue(volume);
    KXHardKXT::SetVolume_Commnentary(volume);
}
void KXUIInGameOptionManager::SetEffectSoundVolume(float volume) {
    Write(m_pLabelEffect, GetSliderValueToLabelText(volume));
    if (m_pSliderEffect) m_pSliderEffect->SetValue(volume);
    KXHardKXT::SetVolume_Effect_Referee_cheer_Spectator_WidgetToolsSound(volume);
}
std::string KXUIInGameOptionManager::GetSliderValueToLabelText(float value) {
    return Format("{0}", static_cast<int>(std::ceil(value * 100)));
}

void KXUIInGameOptionManager::OnUI_Sound_BGM() {
    m_bSliderState = true;
    if (m_pSliderBGM) SetBGMSoundVolume(m_pSliderBGM->Value());
    SwitchMusicOn();
    ChangeOptionMuteButton();
}
void KXUIInGameOptionManager::OnUI_Sound_Commentary() {
    m_bSliderState = true;
    if (m_pSliderCommmentary) SetCommentarySoundVolume(m_pSliderCommmentary->Value());
    if (SwitchSoundsOn()) SetEffectSoundVolume(Prefs::GetFloat("SliderEffect"));
    ChangeOptionMuteButton();
}
void KXUIInGameOptionManager::OnUI_Sound_Effect_Referee_Cheer_Spectator() {
    m_bSliderState = true;
    if (m_pSliderEffect) SetEffectSoundVolume(m_pSliderEffect->Value());
    if (SwitchSoundsOn()) SetCommentarySoundVolume(Prefs::GetFloat("SliderCommmentary"));
    ChangeOptionMuteButton();
}
// All sliders at nothing are the same as mute.
void KXUIInGameOptionManager::ChangeOptionMuteButton() {
    bool silent = true;
    for (const Slider* slider : {m_pSliderBGM.Get(), m_pSliderCommmentary.Get(), m_pSliderEffect.Get()})
        silent = silent && (!slider || slider->Value() <= 0);
    if (m_pMute && m_pMute->Value() != silent) m_pMute->Set(silent);
    m_bSliderState = false;
}
void KXUIInGameOptionManager::SaveEncryptedSoundValue() const {
    Keep("SliderBGM", m_pSliderBGM, LobbyOptions().m_BGM());
    Keep("SliderCommmentary", m_pSliderCommmentary, LobbyOptions().m_SFX());
    Keep("SliderEffect", m_pSliderEffect, LobbyOptions().m_SFX());
    Prefs::SetInt("ToggleMute", m_pMute && m_pMute->Value());
    Prefs::SetInt("ToggleVibration", m_pVibration && m_pVibration->Value());
}
// The toggle also tells when it is first shown.
void KXUIInGameOptionManager::OnUiOptionMuteButton() {
    if (m_isLoaded && m_pMute && m_pMute->Value() != m_bMuteState) ToggleMute();
}
void KXUIInGameOptionManager::ToggleMute() {
    if (!m_pMute) return;
    m_bMuteState = m_pMute->Value();
    if (m_bMuteState) {
        SaveEncryptedSoundValue();
    } else if (m_bSliderState) {
        return;  // the slider keeps what it was dragged to
    } else if (IsAllOff()) {
        SwitchMusicOn();
        SwitchSoundsOn();
    }
    SetKeptVolumes();
}

void KXUIInGameOptionManager::OnUiOptionVibrationButton() {
    if (!m_isLoaded || !m_pVibration || m_pVibration->Value() == Single::Vibrate()->m_bIsOn) return;
    KXHardKXT::SetVibrationToggleOption(m_pVibration->Value());
    Single::Vibrate()->SetVibrate();
}
void KXUIInGameOptionManager::OnUIOptionResetButton() {
    m_bMuteState = false;
    if (m_pMute) m_pMute->Set(false, false);
    if (m_pVibration) m_pVibration->Set(true, false);
    KXHardKXT::SetVibrationToggleOption(true);
    SwitchMusicOn();
    SwitchSoundsOn();
    SetBGMSoundVolume(Usual);
    SetCommentarySoundVolume(Usual);
    SetEffectSoundVolume(Usual);
}

// ---- leaving

void KXUIInGameOptionManager::OnUIEventGoToOutGame() {
    if (!IsUp()) return;
    const unsigned kind = MatchKinds::Current();
    if (kind == MatchKinds::Practice) return ReqSaveGameInfo();  // nothing is lost
    const std::string_view cost = kind == MatchKinds::League ? "Ranked_Leave_Message"
                                  : KXHardKXT::IsPvPMode()   ? "Versus_Leave_Message"
                                                             : "Ingame_Leave_Message";
    PopupManager::Instance()->Open_Popup_2(PopupType::Type2_TwoBtn, KFSLocalization::Get("Ingame_Leave_Title"),
                                           KFSLocalization::Get(cost), KFSLocalization::Get("Ingame_Leave_OK"),
                                           KFSLocalization::Get("Ingame_Leave_Cancel"),
                                           ::Call<&KXUIInGameOptionManager::ReqSaveGameInfo>(this), {}, true);
    Single::Hard()->StopEffects();  // the players' auras, whatever the answer is
}
void KXUIInGameOptionManager::ReqSaveGameInfo() { KXUIManager::Instance()->OnUIEventGoToOutGame(); }

void KXUIInGameOptionManager::OpenSample() {
    PlaySampleUntil([] { return IsStep({eGameStep::EnterReady}); });
    OnUIEventOpenOption();
}

INGAME_UI(KXUIInGameOptionManager)
