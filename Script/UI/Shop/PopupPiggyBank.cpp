#include "Script/UI/Shop/PopupPiggyBank.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/KXUtil_Purchase.h"
#include "Script/ClientGameData/PiggyBank.h"
#include "Script/Data/Tables/OfferTables.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Data/Texts/KXUtil_Text.h"
#include "Script/Network/Messages/Shop.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Shop/PopupPiggyBank_Get.h"
#include "Script/UI/Shop/Purchases.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"

using namespace ClientGameData;
using Tcp::Session::Game::PurchasePiggyBankIAPAck;

void PopupPiggyBank::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    GameDataManager::AddHandle<PiggyBank>(Call<&PopupPiggyBank::UpdateInfo>(this));
    Model<PiggyBank>().AddHandler_OnTimeout(Call<&PopupPiggyBank::OnTimeout>(this));
    UpdateInfo();
}

void PopupPiggyBank::OutFocus(bool isHide) {
    GameDataManager::RemoveOwner(this);
    BaseUI::OutFocus(isHide);
}

void PopupPiggyBank::UpdateInfo() {
    const PiggyBank& bank = Model<PiggyBank>();
    const auto* row = bank.m_Data ? TableOf<PiggyBankTable>().Get(bank.m_Data->piggybank_idn) : nullptr;
    if (!row) return Hide();
    const int64_t content = bank.ConvertChargePoint(), capacity = bank.ConvertTotalPoint();
    Label_Desc->SetText(Extensions::Format(eString::Package_Pig_Desc1, bank.m_Data->charge_multiple));
    Label_MaxCount->SetText(KXUtil::GetThousandCommaText(capacity));
    Label_GainCount->SetText(KXUtil::GetThousandCommaText(content));
    Progress_Gain->SetValue(capacity > 0 ? static_cast<float>(content) / static_cast<float>(capacity) : 0);
    Label_Value->SetText(Extensions::Format(eString::Package_Pig_Desc_Label, row->Value));
    Go_TagMax->SetActive(bank.IsMax());
    Go_Buy->Object().SetActive(bank.IsMax());
    Go_Shotage->Object().SetActive(!bank.IsMax());
    mInAppID = row->AosInappID;
    OfferPrice::InStore(mInAppID).ShowOn(*Go_Buy);
    OfferPrice::ShowWord(*Go_Shotage, OfferPrice::InStore(mInAppID).Text(), "Lock");
    m_ends->Play(bank.m_Data->expired_time);
}

void PopupPiggyBank::OnClick_Buy() {
    const auto apply = [](const PurchasePiggyBankIAPAck& answer) {
        Model<PiggyBank>().SetData(answer.piggybank_info, true);
        KXUtil::Update_PurchaseItem(answer.purchased_item, eUpdateItem::Default);
    };
    const auto present = [](const PurchasePiggyBankIAPAck& answer) {
        KXUIManager::Instance()->OpenUI<PopupPiggyBank_Get>()->Set(answer.purchased_item);
    };
    Purchases::Buy<PurchasePiggyBankIAPAck>({.price = OfferPrice::InStore(mInAppID),
                                             .endsAt = Model<PiggyBank>().m_Data->expired_time,
                                             .onBought = Call<&PopupPiggyBank::Hide>(this)},
                                            {.apply = apply, .present = present});
}

void PopupPiggyBank::OnClick_Shortage() {
    PopupManager::Instance()->Open_Popup_Toast(Extensions::Get(eString::Package_Pig_Desc2));
}

void PopupPiggyBank::OnTimeout() {
    Purchases::EndOffer(Call<&PopupPiggyBank::Hide>(this), "Package_Pig_Alert_Time");
}

DESCRIBE(PopupPiggyBank)
