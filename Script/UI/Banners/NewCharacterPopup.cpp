#include "Script/UI/Banners/NewCharacterPopup.h"

#include "Script/ClientGameData/BaseData.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/UI/Controls/Control_3DUniform.h"
#include "Script/UI/Controls/OpenBgmComponent.h"
#include "Script/UI/Controls/PlayerCardInfo_SkillInfo.h"
#include "Script/UI/Controls/PlayerCardInfo_StatInfo.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/StateLooks.h"

void NewCharacterPopup::Set(int playerIDN, DateTime endTime, Callback<> onClose) {
    mOnClose = std::move(onClose);
    m_stateOpen = IsAlwaysStatInfo;
    m_centerOn->onCenter.Add(Call<&NewCharacterPopup::OnCenterCallback>(this));
    m_ends->Play(endTime, Call<&NewCharacterPopup::HideTime>(this));
    m_card = TableOf<PlayerCardTable>().Get_BasePlayerCardData(playerIDN);
    ShowFilm(false);
    if (m_card) {
        m_label_name->SetText(KFSLocalization::GetPlayerName(m_card->PlayerName));
        m_label_grade->SetText(KFSLocalization::GetCardGrade(m_card->CardGrade, false));
        m_label_position->SetText(KFSLocalization::GetGroupPosition(m_card->GroupPosition, true));
        m_label_description->SetText(KFSLocalization::Get(m_card->Story));
        m_stateInfo->Set(*m_card, true, TopCardLevel);
        m_skill->Set(*m_card);
        m_scenery->sprite = m_fullscreenScenery->sprite = Format("Ground.Grade.{0}", m_card->CardGrade);
    }
    ShowButtons();
}

void NewCharacterPopup::HideTime() { m_ends->Object().SetActive(false); }

// ---- the film and the music

void NewCharacterPopup::OnClick_FullScreen() { ShowFilm(!IsFullScreen()); }

void NewCharacterPopup::ShowFilm(bool isFullScreen) const {
    m_fullscreen->SetActive(isFullScreen);
    m_fullscreenPlayer->PlayFilm(isFullScreen ? m_card : nullptr);
    m_player->PlayFilm(isFullScreen || IsOnlyFullScrren ? nullptr : m_card);
}

void NewCharacterPopup::PlayBGM() const {
    m_OpenBGMComponent ? m_OpenBGMComponent->PlayBGM() : Single::Sound()->PauseMainBGM();
}

void NewCharacterPopup::StopBGM() const {
    m_OpenBGMComponent ? Single::Sound()->PlaySoundPrevMainBGM() : Single::Sound()->UnPauseMainBGM();
}

// ---- pages and stats

void NewCharacterPopup::TurnTo(size_t page) const {
    if (!IsFullScreen()) m_centerOn->CenterOn(*m_page[page]);
}

void NewCharacterPopup::OnCenterCallback(SceneObject* centred) {
    m_isOnFirstPage = centred == m_page[0].Get();
    ShowButtons();
}

void NewCharacterPopup::OnClick_Status() {
    m_stateOpen = !m_stateOpen;
    ShowButtons();
}

void NewCharacterPopup::ShowButtons() const {
    m_leftBtn->SetActive(!m_isOnFirstPage);
    m_rightBtn->SetActive(m_isOnFirstPage);
    SetLookIfAny(*m_dot[0], m_isOnFirstPage ? "On" : "Off");
    SetLookIfAny(*m_dot[1], m_isOnFirstPage ? "Off" : "On");
    m_stateInfo->Object().SetActive(m_stateOpen);
    m_infoBtn->SetActive(m_isOnFirstPage && !m_stateOpen);
    m_infoClose->SetActive(m_isOnFirstPage && m_stateOpen && !IsAlwaysStatInfo);
}

DESCRIBE(NewCharacterPopup)
