#include "Script/UI/InGame/Hud/KXUI_BgmControl.h"

#include "Script/Data/Options/KXGlobalKXT.h"
#include "Script/Framework/EncryptedPlayerPrefs.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "engine/scene/Component.h"

void KXUI_BgmControl::OnCreate() {
    IngameUI::OnCreate();
    m_customSetting_On = EncryptedPlayerPrefs::GetInt(contoller_playerprefab, 1) > 0;
    SetBGMButtonAndSetting(m_customSetting_On);
    EventManager& events = KXUIManager::Instance()->Events();
    events.AddHandler<OnSkillMusicEvent>(::Call<&KXUI_BgmControl::OnSkillMusic>(this));
    events.AddHandler<OnChangeStepEvent>(::Call<&KXUI_BgmControl::OnChangeStep>(this));
}

void KXUI_BgmControl::OnSkillMusic(const OnSkillMusicEvent& event) {
    const eSoundID music = event.eMusic;
    RegisterCallBackFunction(
        {this, "SetVolume", [music](bool on) { Single::Sound()->SetVolumePlayingSubBGM(music, VolumeOf(on)); }});
    SoundManagerKXT& sound = *Single::Sound();
    if (!sound.IsPlayingSubBGM(music))  // in place of the stadium's own music
        sound.PlaySoundSubBGM(music, true, VolumeOf(m_customSetting_On), event.fPitch,
                              {eSoundID::SoundBGM_spectator_base_BGM, eSoundID::SoundBGM_Hit,
                               eSoundID::SoundBGM_effect_change_inning, eSoundID::SoundBGM_HomeRun,
                               eSoundID::SoundBGM_HomeRun_Second});
    sound.SetPitchPlayingSubBGM(music, event.fPitch);
    Object().SetActive(GameData::Instance().m_BGM());
}
void KXUI_BgmControl::OnChangeStep(const OnChangeStepEvent& event) {
    if (event.NextStep == eGameStep::InPlayReady || event.NextStep == eGameStep::EndGame) Object().SetActive(false);
}

void KXUI_BgmControl::SetBGMButtonAndSetting(bool on) {
    if (ButtonOn) ButtonOn->SetActive(on);
    if (ButtonOff) ButtonOff->SetActive(!on);
    if (FunctionCall) FunctionCall(m_customSetting_On);
}
void KXUI_BgmControl::SetBGMEnable() {
    m_customSetting_On = !m_customSetting_On;
    SetBGMButtonAndSetting(m_customSetting_On);
    EncryptedPlayerPrefs::SetInt(contoller_playerprefab, m_customSetting_On);
}

void KXUI_BgmControl::OpenSample() {
    PlaySampleTo(eGameStep::HitsPlay, true);
    Object().SetActive(true);
}

INGAME_UI(KXUI_BgmControl)
