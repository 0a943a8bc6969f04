#include "Script/UI/Ranked/VexorPlayerCardInfo.h"

#include "Script/Data/Texts/Extensions.h"
#include "Script/UI/Ranked/VexorPlayerLvInfoUI.h"
#include "Script/UI/Ranked/Vexor_MSG_Popup.h"
#include "Script/UI/Shop/Shop.h"

void VexorPlayerCardInfo::OfferShop(eGoodsType lacking) {
    const auto onAnswer = [this, lacking](bool goes) {
        if (!goes) return;
        OnClick_Back();
        Shop::OpenShopUI(lacking == eGoodsType::SHARD ? Shop::MoveTarget::Shard : Shop::MoveTarget::Goods);
    };
    Vexor_MSG_Popup::Open().Show(Extensions::Get(eString::Common_Popup_Type2_EnoughGoods),
                                 Vexor_MSG_Popup::Buttons::Two, {this, "OfferShop", onAnswer});
}

void VexorPlayerCardInfo::Check_UseShard(Callback<bool> onAnswer) {
    const int64_t price = m_offer.mUpgardePrice;
    Vexor_MSG_Popup::Open().Show_Purcahse(
        Extensions::Format(eString::Lobby_Shard_Card_AddBT_Desc, Format("{0:n0}", price)), eGoodsType::SHARD, price,
        std::move(onAnswer));
}

PlayerLvInfoUI* VexorPlayerCardInfo::OpenLevelBar() const {
    return KXUIManager::Instance()->OpenUI<VexorPlayerLvInfoUI>();
}

DESCRIBE(VexorPlayerCardInfo)
