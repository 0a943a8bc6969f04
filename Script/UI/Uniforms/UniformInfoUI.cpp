#include "Script/UI/Uniforms/UniformInfoUI.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Data/Tables/UniformTable.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/Shop.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Shop/ShopOrders.h"
#include "Script/UI/Uniforms/Uniform_BaseUI.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

using namespace ClientGameData;
using eButtonState = Uniform_BaseUI::eButtonState;

namespace {

void ShowModeless(bool shown) {
    for (BaseUI* screen : KXUIManager::Instance()->GetModelessUI()) screen->Object().SetActive(shown);
}

}  // namespace

void UniformInfoUI::OnCreate() {
    BaseUI::OnCreate();
    UniformBase->OnBuy.Add(Call<&UniformInfoUI::OnBuy>(this));
    UniformBase->OnConfirm.Add(Call<&UniformInfoUI::Hide>(this));
}

void UniformInfoUI::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    if (isNew) UniformBase->Set_CharacterList();
    GameDataManager::AddHandle<UserInfo>(Call<&UniformInfoUI::OnUserChanged>(this));
    ShowModeless(false);
}

void UniformInfoUI::OutFocus(bool isHide) {
    BaseUI::OutFocus(isHide);
    GameDataManager::RemoveOwner(this);
    UniformBase->OutFocus(isHide);
    ShowModeless(true);
}

void UniformInfoUI::Hide() {
    const Callback<> after = std::exchange(m_bought, false) ? OnConfirmBuy : Callback<>();
    BaseUI::Hide();
    after();
}

void UniformInfoUI::Set_Info(const StaticData::sd_UniformInfo& uniform, std::string_view message) {
    mDailyShopInfo = nullptr;
    OnConfirmBuy = {};
    m_bought = false;
    Label_Info->SetText(message);
    m_patch->sprite = "emblem_" + Lower(uniform.UniformName);
    UniformBase->Change_Uniform(uniform, eButtonState::Disable);
}

void UniformInfoUI::Set(int uniformIDN, std::string_view message, DailyOffer offer, Callback<> onConfirmBuy) {
    const StaticData::sd_UniformInfo* uniform = TableOf<UniformTable>().Get_UniformInfo(uniformIDN);
    if (!uniform) return Hide();
    Set_Info(*uniform, message);
    mDailyShopInfo = offer;
    OnConfirmBuy = std::move(onConfirmBuy);
    if (offer) UniformBase->Update_ButtonState(eButtonState::Buy, {offer->price_type, offer->price_value});
}

void UniformInfoUI::OnBuy() {
    ShopOrders::BuyDailyLook(
        *mDailyShopInfo, eUpdateItem::All,
        {.beforeShop = Call<&UniformInfoUI::Hide>(this), .owner = this, .onEnd = [this](PurchaseEnd end) {
             if (end == PurchaseEnd::Bought) OnBought();
         }});
}

void UniformInfoUI::OnBought() {
    if (!IsOpen()) return OnConfirmBuy();  // the back key was quicker than the answer
    m_bought = true;
    Uniform_BaseUI::PlayPayment(mDailyShopInfo->price_type);
    UniformBase->Update_ButtonState(eButtonState::Confirm);
    PopupManager::Instance()->Open_Popup_Toast(Extensions::Get(eString::UniformTab_Noti_Completed));
}

// The uniform may arrive without an answer to its payment, after a lost connection.
void UniformInfoUI::OnUserChanged() {
    const auto& owned = GameDataManager::StoredAnswer().appearance_info;
    if (mDailyShopInfo && !m_bought &&
        FindRecord(owned, &PacketData::pd_Appearance::appearance_idn, mDailyShopInfo->item_idn))
        OnBought();
}

DESCRIBE(UniformInfoUI)
SCREEN(UniformInfoUI, [](UniformInfoUI& screen) {
    screen.Set_Info(*TableOf<UniformTable>().Get_UniformInfoList(false).back(),
                    Extensions::Get(eString::UniformTab_Confirm_Desc_Season));
})
