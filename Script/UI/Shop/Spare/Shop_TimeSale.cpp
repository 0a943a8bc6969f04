#include "Script/UI/Shop/Spare/Shop_TimeSale.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/KXUtil.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Shop/OfferPrice.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

void Shop_TimeSale::Set(const PacketData::pd_ShopCategoryInfo& category, Callback<Shop_TimeSale&> onTimeEnd) {
    m_pd_ShopCategoryInfo = category;
    m_TimeEndAct = std::move(onTimeEnd);
    label_lv->SetText(KFSLocalization::Get(category.StringID));
    sprite_package->sprite = category.Thumb;
    const OfferPrice price{KXUtil::StringToEnum<eGoodsType>(category.CurrentType), ToInt(std::ceil(category.Price))};
    price.IsCash() ? OfferPrice::ShowWord(*m_buy, "get store value") : price.ShowOn(*m_buy);
    m_ends->Play(category.EndTime, Call<&Shop_TimeSale::OnTimeEnd>(this));
}

void Shop_TimeSale::OnTimeEnd() {
    m_TimeEndAct(*this);
    Destroy(&Object());
}

void Shop_TimeSale::OnClick_TimeSale() {
    PopupManager::Instance()->Open_Popup_Toast("TimeSale 클릭 : " + m_pd_ShopCategoryInfo.CategoryID);
}

DESCRIBE(Shop_TimeSale)
