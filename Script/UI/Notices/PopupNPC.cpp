#include "Script/UI/Notices/PopupNPC.h"

#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/Single.h"
#include "Script/Records/GameConfig.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "engine/ui/Sprite.h"

void PopupNPC::OnCreate() {
    NoticeUI::OnCreate();
    Single::Scene()->RegeditToChangeCallback(Call<&PopupNPC::OnChangeScene>(this));
}

void PopupNPC::OnChangeScene(eSceneType /*from*/, eSceneType /*to*/) {
    if (m_isQuestion && IsOpen()) Hide();
}

void PopupNPC::Fill(std::string_view message, std::string_view character, TimeSpan left) const {
    SetTexts(Extensions::Get(eString::Common_Notice_Title), message);
    umpire->sprite = character.empty() ? "Umpire.Warns" : character;
    countdown->Object().SetActive(left > TimeSpan());
    countdown->Play(ServerInfo::ServerTime() + left);
}

void PopupNPC::Show(std::string_view message, std::string_view character, TimeSpan left, Callback<> onConfirm) {
    m_isQuestion = false;
    Fill(message, character, left);
    SetButtons(Extensions::Get(eString::Common_BT_OK));
    Ask(std::move(onConfirm));
}

Routine<PopupNPC::eReturnType> PopupNPC::CheckMaintenance() {
    // In spite of their names, both settings count minutes.
    const TimeSpan left = ServerInfo::Instance()->MaintenanceStartDate - ServerInfo::ServerTime();
    const bool blocks = left < TimeSpan::Minutes(GameConfig::MaintenanceBlockSecond());
    const bool warns = left < TimeSpan::Minutes(GameConfig::MaintenanceNotiSecond());
    if (left <= TimeSpan() || !(blocks || warns)) co_return eReturnType::None;

    PopupNPC* popup = KXUIManager::Instance()->OpenUI<PopupNPC>();
    popup->m_isQuestion = true;
    popup->Fill(Extensions::Get(eString::Popup_Inspection_Note1), {}, left);
    if (blocks) popup->SetButtons(Extensions::Get(eString::Common_BT_OK));
    else popup->SetButtons(Extensions::Get(eString::Common_BT_Continue), Extensions::Get(eString::Common_BT_Cancel));
    const Choice choice = co_await popup->Ask();
    co_return !blocks && choice == Choice::Main ? eReturnType::Confirm : eReturnType::Cancel;
}

DESCRIBE(PopupNPC)
SAMPLE("PopupNPC", [] {
    ServerInfo::Instance()->MaintenanceStartDate = ServerInfo::ServerTime() + TimeSpan::Minutes(12);
    Run(PopupNPC::CheckMaintenance());
})
