#include "Script/UI/Pass/PopupNewSeason_new.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/UI/Lobby/Lobby.h"
#include "Script/UI/Pass/PassOrders.h"
#include "Script/UI/Pass/PopupNewSeason_Info.h"
#include "engine/scene/Template.h"

using namespace ClientGameData;

void PopupNewSeason_new::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    LoadInfoUI(Require(Model<SeasonInfo>().SeasonPassData).seasonpass_idn);
    m_seasonInfoUI->Show_Base(Call<&PopupNewSeason_new::OnClick_Confirm>(this),
                              Call<&PopupNewSeason_new::OnClick_Close>(this));
}

void PopupNewSeason_new::OutFocus(bool isHide) {
    if (Lobby* lobby = Lobby::InFront()) lobby->StartLobbyBGM();
    BaseUI::OutFocus(isHide);
}

void PopupNewSeason_new::LoadInfoUI(int passIDN) {
    if (m_seasonInfoUI && seasonpass_idn == passIDN) return;
    if (m_seasonInfoUI) {
        m_seasonInfoUI->Object().SetActive(false);
        Destroy(&m_seasonInfoUI->Object());
    }
    const std::string own = Format("UI/Prefab/Popup/NewSeasonPopup_{0}", passIDN);
    m_seasonInfoUI = KXUtil::Get_GameObjectCloneFromResources<PopupNewSeason_Info>(
        Template::HasContent(own) ? own : "UI/Pass/NewSeason", m_sheet);
    seasonpass_idn = passIDN;
}

void PopupNewSeason_new::Show() { Start(m_seasonInfoUI->OnShow()); }

Routine<> PopupNewSeason_new::Show_Coroutine() {
    Show();
    return WaitClose();
}

void PopupNewSeason_new::OnClick_Confirm() {
    Hide();
    PassOrders::OpenBuyChoice();
}

DESCRIBE(PopupNewSeason_new)
