#include "Script/UI/Notices/PopupCS.h"

#include "Script/ClientGameData/AccountQueries.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/OfferTables.h"
#include "Script/Data/Tables/ShopInfoTable.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Platform/Bridge/LumoSDKObject.h"
#include "Script/UI/Framework/ScreenSample.h"

Answer<NoticeUI::Choice> PopupCS::Set(const PurchaseCS& purchase, Callback<> onConfirm) {
    const auto& errors = TableOf<PurchaseErrorTable>();
    const auto* error = errors.Get(purchase.errorCode);
    if (!error) error = errors.Get(ePurchaseError::UNKNOWN);
    const std::string product = ClientGameData::Get_InAppProductName(purchase.inAppID);
    SetTexts(Extensions::Get(eString::Option_Noti_CustomerSupport),
             (error ? KFSLocalization::Get(error->Purchase_Key) : "") + (product.empty() ? "" : "\n[" + product + "]"));
    SetButtons(Extensions::Get(eString::Common_BT_OK),
               error && error->IsShow_CS() ? Extensions::Get(eString::Option_Noti_Helpsupport) : "");
    LumoSDKObject::KeepSupportRecord(purchase);
    return Ask(std::move(onConfirm));
}

void PopupCS::OnClick_Help() { LumoSDKObject::LumoHelp(); }

DESCRIBE(PopupCS)
SCREEN(PopupCS, [](PopupCS& popup) {
    PurchaseCS refund;
    refund.inAppID = LumoSDKObject::Instance()->GetProductList().back();
    refund.errorCode = ePurchaseError::REFUND_ITEM_ERROR;
    popup.Set(refund, {});
})
