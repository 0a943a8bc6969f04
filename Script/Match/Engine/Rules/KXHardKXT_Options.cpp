// Graphics and sound options, kept in the guarded preference store.
#include "Script/Data/Options/KXGlobalKXT.h"
#include "Script/Data/Options/KXVibrateKXT.h"
#include "Script/Framework/EncryptedPlayerPrefs.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"

namespace {
bool Option(std::string_view strKey, bool bDefault) { return EncryptedPlayerPrefs::GetInt(strKey, bDefault) != 0; }
constexpr float Volume = 0.7f;  // of music, commentary and effects at first
}  // namespace

void KXHardKXT::InitGameOptionToLow() {
    SetGameOptionToAura();
    SetGameOptionToEffect();
    SetGameOptionToAll();
    SetGameOptionToShadow();
}
void KXHardKXT::SetGameOptionToAura() { m_bLowGameOptionToAura = Option("LowGameOptionToAura", true); }
void KXHardKXT::SetGameOptionToEffect() { m_LowGameOptionToEffect = Option("LowGameOptionToEffect", true); }
void KXHardKXT::SetGameOptionToAll() { m_bLowGameOptionToAll = Option("LowGameOptionToAll", true); }
void KXHardKXT::SetGameOptionToShadow() { m_bLowGameOptionToShadow = Option("bLowGameOptionToShadow", false); }

void KXHardKXT::InitOptionSoundPrefs() {
    constexpr int None = -1;  // missing, or changed by another hand
    const auto HasVolume = [](const char* strKey) { return EncryptedPlayerPrefs::GetFloat(strKey, None) != None; };
    const auto HasSwitch = [](const char* strKey) { return EncryptedPlayerPrefs::GetInt(strKey, None) != None; };
    if (!HasVolume("SliderBGM") || !HasVolume("SliderCommmentary") || !HasVolume("SliderEffect") ||
        !HasSwitch("ToggleMute") || !HasSwitch("ToggleVibration"))
        InitEncryptedSoundValue();
    SetMuteToggleOption(EncryptedPlayerPrefs::GetInt("ToggleMute") != 0);
    SetVibrationToggleOption(EncryptedPlayerPrefs::GetInt("ToggleVibration") != 0);
}
void KXHardKXT::InitEncryptedSoundValue() {
    EncryptedPlayerPrefs::SetFloat("SliderBGM", Volume);
    EncryptedPlayerPrefs::SetFloat("SliderCommmentary", Volume);
    EncryptedPlayerPrefs::SetFloat("SliderEffect", Volume);
    EncryptedPlayerPrefs::SetInt("ToggleMute", 0);
    EncryptedPlayerPrefs::SetInt("ToggleVibration", 1);
}
void KXHardKXT::SetMuteToggleOption(bool iMute) {
    auto Stored = [iMute](std::string_view strKey) { return iMute ? 0 : EncryptedPlayerPrefs::GetFloat(strKey); };
    SetVolume_BGM(Stored("SliderBGM"));
    SetVolume_Commnentary(Stored("SliderCommmentary"));
    SetVolume_Effect_Referee_cheer_Spectator_WidgetToolsSound(Stored("SliderEffect"));
}
void KXHardKXT::SetVibrationToggleOption(bool iVibration) {
    Single::Vibrate()->m_bIsOn = iVibration;
    GameData::Instance().m_Vibrate(iVibration);
    EncryptedPlayerPrefs::SetInt("ToggleVibration", iVibration);
}
bool KXHardKXT::IsSilenced(std::string_view strSlider) {
    return EncryptedPlayerPrefs::GetInt("ToggleMute") != 0 || EncryptedPlayerPrefs::GetFloat(strSlider, Volume) <= 0;
}
void KXHardKXT::EndSilence(std::string_view strSlider) {
    if (EncryptedPlayerPrefs::GetFloat(strSlider) <= 0) EncryptedPlayerPrefs::SetFloat(strSlider, Volume);
    EncryptedPlayerPrefs::SetInt("ToggleMute", 0);
    SetMuteToggleOption(false);
}
void KXHardKXT::SetVolume_BGM(float fValume) {
    for (eSoundType eType : {eSoundType::SoundMainBGM, eSoundType::SoundSubBGM})
        Single::Sound()->SetVolume(eType, fValume);
}
void KXHardKXT::SetVolume_Commnentary(float fValume) {
    Single::Sound()->SetVolume(eSoundType::SoundCommentary, fValume);
}
void KXHardKXT::SetVolume_Effect_Referee_cheer_Spectator_WidgetToolsSound(float fValume) {
    for (eSoundType eType :
         {eSoundType::SoundEffect, eSoundType::SoundReferee, eSoundType::SoundCheer, eSoundType::SoundSpectator})
        Single::Sound()->SetVolume(eType, fValume);
    Single::Sound()->SetWidgetToolsSoundVolume();  // the toolkit follows the cheers
}
