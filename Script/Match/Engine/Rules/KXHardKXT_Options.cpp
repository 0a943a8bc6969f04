// Graphics and sound options, kept in the guarded preference store.
#include "Script/Data/Options/KXGlobalKXT.h"
#include "Script/Data/Options/KXVibrateKXT.h"
#include "Script/Framework/EncryptedPlayerPrefs.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"

namespace {
bool Option(std::string_view key, bool byDefault) { return EncryptedPlayerPrefs::GetInt(key, byDefault) != 0; }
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
    const auto HasVolume = [](const char* key) { return EncryptedPlayerPrefs::GetFloat(key, None) != None; };
    const auto HasSwitch = [](const char* key) { return EncryptedPlayerPrefs::GetInt(key, None) != None; };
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
void KXHardKXT::SetMuteToggleOption(bool muted) {
    auto Stored = [muted](std::string_view key) { return muted ? 0 : EncryptedPlayerPrefs::GetFloat(key); };
    SetVolume_BGM(Stored("SliderBGM"));
    SetVolume_Commnentary(Stored("SliderCommmentary"));
    SetVolume_Effect_Referee_cheer_Spectator_WidgetToolsSound(Stored("SliderEffect"));
}
void KXHardKXT::SetVibrationToggleOption(bool vibrates) {
    Single::Vibrate()->m_bIsOn = vibrates;
    GameData::Instance().m_Vibrate(vibrates);
    EncryptedPlayerPrefs::SetInt("ToggleVibration", vibrates);
}
bool KXHardKXT::IsSilenced(std::string_view slider) {
    return EncryptedPlayerPrefs::GetInt("ToggleMute") != 0 || EncryptedPlayerPrefs::GetFloat(slider, Volume) <= 0;
}
void KXHardKXT::EndSilence(std::string_view slider) {
    if (EncryptedPlayerPrefs::GetFloat(slider) <= 0) EncryptedPlayerPrefs::SetFloat(slider, Volume);
    EncryptedPlayerPrefs::SetInt("ToggleMute", 0);
    SetMuteToggleOption(false);
}
void KXHardKXT::SetVolume_BGM(float volume) {
    for (eSoundType type : {eSoundType::SoundMainBGM, eSoundType::SoundSubBGM})
        Single::Sound()->SetVolume(type, volume);
}
void KXHardKXT::SetVolume_Commnentary(float volume) { Single::Sound()->SetVolume(eSoundType::SoundCommentary, volume); }
void KXHardKXT::SetVolume_Effect_Referee_cheer_Spectator_WidgetToolsSound(float volume) {
    for (eSoundType type :
         {eSoundType::SoundEffect, eSoundType::SoundReferee, eSoundType::SoundCheer, eSoundType::SoundSpectator})
        Single::Sound()->SetVolume(type, volume);
    Single::Sound()->SetWidgetToolsSoundVolume();  // the toolkit follows the cheers
}
