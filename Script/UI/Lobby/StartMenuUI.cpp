#include "Script/UI/Lobby/StartMenuUI.h"

#include "Script/Data/Model/Clubs.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/EncryptedPlayerPrefs.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Players/ClubMatch.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Records/LoginRecord.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Options/OptionManager.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

DESCRIBE(StartMenuUI)

namespace {
int Innings() {
    return static_cast<int>(Single::GameInfo()->m_eMaxInning) - static_cast<int>(eInningMode::Inning_1) + 1;
}

// Matches follow each other through the day.
void ComeToNextHour() {
    using Zone = PacketData::eStadiumTimeZone;
    constexpr std::string_view Key = "eStadiumTimeZone";
    const Zone eLast = ValueOf<Zone>(EncryptedPlayerPrefs::GetString(Key)).value_or(Zone::Night);
    EncryptedPlayerPrefs::SetString(
        Key, NameOf(static_cast<Zone>(static_cast<int>(eLast) % static_cast<int>(Zone::Night) + 1)));
}
}  // namespace

void StartMenuUI::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    m_pOptions->Object().SetActive(Single::Login()->m_ConnectAck != nullptr);
    Single::Sound()->PlaySoundMainBGM(eSoundID::SoundBGM_lobby_01);
    const std::string strForm = KFSLocalization::Get(Innings() == 1 ? "Menu_MatchOfOne" : "Menu_Match");
    m_pMatch->SetText(Format(strForm, KFSLocalization::GetUniformName(Clubs().at(0).Uniform),
                             KFSLocalization::GetUniformName(Clubs().at(1).Uniform), Innings()));
}
void StartMenuUI::OnClick_Play() { Begin(false); }
void StartMenuUI::OnClick_Practice() { Begin(true); }
void StartMenuUI::Begin(bool bPractice) {
    if (Single::Scene()->IsLoading()) return;
    ComeToNextHour();
    PrepareClubMatch({.iInnings = Innings(), .bPlayed = true, .bPractice = bPractice});
    Single::Scene()->GoTo(eSceneType::InGame);
}
void StartMenuUI::OnClick_Options() { KXUIManager::Instance()->OpenUI<OptionManager>(); }
void StartMenuUI::OnClick_Quit() { KXUtil::Quit(); }

SCREEN(StartMenuUI)
