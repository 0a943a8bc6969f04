#include "Script/UI/Options/Button_More.h"

#include "Script/Framework/Single.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "engine/scene/Template.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Ui.h"

void Button_More::OnClick_Report() {
    balloon->SetActive(false);
    KXUIManager::Instance()->OpenUI<Popup_UserReport>()->Set(category, m_ReportInfo,
                                                             Single::Scene()->IsCurrentScene(eSceneType::InGame));
}

void Button_More::OnClick_LeaveClub() {
    EventManager::Instance().TriggerEvent(OnClickLeaveClub());
    if (balloon) balloon->SetActive(false);
}

void Button_More::OnDisable() {
    if (balloon) balloon->SetActive(false);
}

DESCRIBE(Button_More)
SAMPLE("Button_More", [] {
    auto* more = Instantiate(Template::FromContent("UI/Options/MoreSample"), &TheUi().Top())->GetDown<Button_More>();
    more->m_ReportInfo = {1042, "Marlo Pike", "#1042", "", "", ""};
    more->SetActvie_LeaveClub(true);
    more->OnClick_More();
})
