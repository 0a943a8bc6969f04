#include "Script/UI/Banners/NewCharacterInfoPopup.h"

#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/UI/Banners/NewCharacterPopup.h"
#include "Script/UI/Framework/BackKeyManager.h"
#include "Script/UI/Money/MoneyUI.h"
#include "engine/scene/Template.h"

void NewCharacterInfoPopup::Set(int playerIDN, DateTime endTime) {
    constexpr std::string_view NewCharacterPrefabPath = "UI/Prefab/NewCharacterPopup/{0}";
    const std::string own = Format(NewCharacterPrefabPath, playerIDN);
    if (mInfoUI) Destroy(&mInfoUI->Object());
    mInfoUI = KXUtil::Get_GameObjectCloneFromResources<NewCharacterPopup>(
        Template::HasContent(own) ? own : Format(NewCharacterPrefabPath, "Common"), &Object());
    mInfoUI->Set(playerIDN, endTime, Call<&NewCharacterInfoPopup::Hide>(this));
    const int depth = Object().Get<UIPanel>()->depth;
    mArrPanel.assign(1, Object().Get<UIPanel>());
    for (UIPanel* panel : mInfoUI->Object().AllDown<UIPanel>(true)) {
        panel->depth += depth;
        mArrPanel.emplace_back(panel);
    }
    mInfoUI->PlayBGM();
}

Routine<> NewCharacterInfoPopup::Set_Coroutine(int playerIDN, DateTime endTime) {
    Set(playerIDN, endTime);
    return WaitClose();
}

void NewCharacterInfoPopup::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    KXUIManager::Instance()->SetActive<MoneyUI>(false);
    if (isNew) BackKeyManager::Instance()->Add_BackKeyAction(Call<&NewCharacterInfoPopup::OnBackKey>(this));
}

void NewCharacterInfoPopup::OutFocus(bool isHide) {
    if (isHide) BackKeyManager::Del_BackKeyActionOf(this);
    if (!KXUIManager::IsNull()) KXUIManager::Instance()->SetActive<MoneyUI>(true);
    if (mInfoUI) mInfoUI->StopBGM();
    BaseUI::OutFocus(isHide);
}

void NewCharacterInfoPopup::OnBackKey() {
    if (mInfoUI && mInfoUI->IsFullScreen()) return mInfoUI->OnClick_FullScreen();
    Hide();
}

DESCRIBE(NewCharacterInfoPopup)
