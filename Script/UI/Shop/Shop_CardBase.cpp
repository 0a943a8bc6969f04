/*
 * Holds the record that a shop card offers and derives its price from it. Set stores the record
 * and lets the derived card draw it through Fill. While the card is enabled it also listens for
 * changed promotions and redraws itself if it holds a shop item.
 */
#include "Script/UI/Shop/Shop_CardBase.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/ClientGameData/ShopPromotion.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Shop/ItemSale.h"
#include "Script/UI/Shop/Shop_BuyPopup.h"
#include "Script/UI/Widgets/WriteOnPill.h"
#include "engine/ui/Sprite.h"

using namespace ClientGameData;

// The record and callback are stored first because Fill reads them. Leaving out `refresh` replaces
// an earlier callback with an empty one.
void Shop_CardBase::Set(Ware ware, Callback<> refresh) {
    m_ware = std::move(ware);
    m_UIRefresh = std::move(refresh);
    Object().SetActive(true);
    Fill();
}

void Shop_CardBase::OnClick_Card() {
    if (const auto item = GetData<ShopItem>()) KXUIManager::Instance()->OpenUI<Shop_BuyPopup>()->Set(*item);
}

void Shop_CardBase::Set_BoxBack(std::string_view sprite) { sprite_back->sprite = sprite; }

// A shop item is priced through ItemSale, a refresh entry by its plain item price. A free chest or
// an empty card gives a default OfferPrice.
OfferPrice Shop_CardBase::Price() const {
    if (const auto slot = GetData<DailySlot>()) return {slot->price_type, slot->price_value};
    if (const auto look = GetData<DailyLook>()) return {look->price_type, look->price_value};
    if (const auto item = GetData<ShopItem>()) return ItemSale::PriceOf(*item);
    if (const auto entry = GetData<RefreshItem>()) return OfferPrice::Of(*entry->shopItemInfo);
    return {};
}

void Shop_CardBase::OnEnable() {
    GameDataManager::AddHandle<ShopPromotion>(Call<&Shop_CardBase::OnUpdateShopPromotion>(this));
}

void Shop_CardBase::OnDisable() { GameDataManager::RemoveOwner(this); }

void Shop_CardBase::OnUpdateShopPromotion() {
    // The cast in mType works only while eType keeps the order of Ware: ShopItem is 3 in both.
    if (mType() == eType::ShopItem) Fill();
}

void Shop_CardBase::ShowChest(const PacketData::pd_ShopItemInfo& item) {
    const int league = Model<SeasonInfo>().Get_MyRewardTier(false);
    const std::optional<ItemSale> sale = ItemSale::Of(item);
    m_picture->sprite = item.Thumb;
    m_name->SetText(KFSLocalization::Get(item.ShopItemID));
    WriteOnPill(*m_note, Extensions::Format(eString::Common_League, league));
    WriteOnPill(*m_saleNote, sale ? Format("{0}/{1}", sale->PurchasesLeft(), sale->promotion.BuyCount) : "");
    // During a sale the item's regular price goes along as a second text. This replaces the price
    // that Fill has already shown.
    Price().ShowOn(*m_buy, sale ? OfferPrice::Of(item).Text() : "");
}

DESCRIBE(Shop_CardBase)
