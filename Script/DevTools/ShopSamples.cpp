// The samples of the shop's screens and of the banners' popups. Each moves the sample account to a day on which its
// offer runs, so that every button does what it does in the game.
#include "Script/App/SampleAccount.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/PromotionBanner.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Data/Tables/RewardBoxTable.h"
#include "Script/Data/Tables/ShopInfoTable.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/ServerTime.h"
#include "Script/UI/Banners/NewCharacterInfoPopup.h"
#include "Script/UI/Banners/PopupUniformPromotion.h"
#include "Script/UI/Banners/ShopBanner.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Kit/ListBox.h"
#include "Script/UI/Shop/GrowthFundUI.h"
#include "Script/UI/Shop/PackagePopup.h"
#include "Script/UI/Shop/PopupPiggyBank.h"
#include "Script/UI/Shop/PopupPiggyBank_Get.h"
#include "Script/UI/Shop/Popup_Package.h"
#include "Script/UI/Shop/Shop.h"
#include "Script/UI/Shop/Shop_BuyChoicePass.h"
#include "Script/UI/Shop/Shop_BuyPopup.h"
#include "Script/UI/Shop/Spare/Shop_GoldBox.h"
#include "Script/UI/Shop/Spare/Shop_TimeSale.h"
#include "engine/scene/Loop.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Ui.h"
#include "server/Call.h"
#include "server/MemoryServer.h"

using namespace ClientGameData;
using namespace PacketData;

namespace {

ConnectAck& Account() { return GameDataManager::StoredAnswer(); }
const pd_ShopItemInfo& Item(int idn) { return *TableOf<ShopInfoTable>().Get_ShopItemData(idn); }
const StaticData::sd_ShopInfoPackageData& PackageRow(int idn) { return *TableOf<ShopInfoTable>().Get_PackageData(idn); }

const pd_ShopPackageItemInfo& PackageOn(DateTime day, eShopPackageCondition condition) {
    ChangeSampleAccount(day);
    for (const auto& entry : Account().package_infos)
        if (PackageRow(entry->package_idn).Condition == condition) return *entry;
    throw std::runtime_error("The sample account has no such package");
}

// The two cards that no screen makes.
void ShowSpareCards() {
    ChangeSampleAccount(DateTime::Of(2026, 12, 9, 12));  // a player is featured
    SceneObject* page = KXUtil::Get_GameObjectCloneFromResources("UI/Family/Stall", &TheUi().Top());
    KXUtil::Get_GameObjectCloneFromResources<Shop_GoldBox>("UI/Prefab/Shop/Shop_GoldBox", page, {-200, 0, 0})
        ->Set(&Item(4));
    pd_ShopCategoryInfo sale;
    sale.EndTime = ServerTime() + TimeSpan::Hours(5);
    sale.StringID = Item(12).ShopItemID;
    sale.Thumb = Item(12).Thumb;
    sale.CurrentType = "GEM";
    sale.Price = Item(12).Price;
    KXUtil::Get_GameObjectCloneFromResources<Shop_TimeSale>("UI/Prefab/Shop/Shop_TimeSale", page, {200, -50, 0})
        ->Set(sale, {});
}

}  // namespace

SCREEN(Shop)
SCREEN_STATE(Shop, daily, [](Shop& shop) {
    TheLoop().Step();  // lays out the shelf
    shop.m_shelf->ScrollTo(*shop.m_arrUIGrid.front()->Object().Parent());
})
SAMPLE("Shop.shards", [] {
    constexpr int LevelThatTakesShards = 13;
    ChangeSampleAccount({}, [](Server::Call& call) { call.account.cards.front().level = LevelThatTakesShards; });
    Shop::OpenShopUI(Shop::MoveTarget::Shard);
})
SAMPLE("Shop.goods", [] { Shop::OpenShopUI(Shop::MoveTarget::Goods); })
SAMPLE("ShopCards", ShowSpareCards)

SCREEN(Shop_BuyPopup, [](Shop_BuyPopup& popup) { popup.Set(*Account().daily_shop_infos->slot_info[2], {}); })
SCREEN_STATE(Shop_BuyPopup, chest, [](Shop_BuyPopup& popup) { popup.Set(Item(3)); })
SCREEN_STATE(Shop_BuyPopup, gems, [](Shop_BuyPopup& popup) { popup.Set(Item(23)); })
SCREEN_STATE(Shop_BuyPopup, emoji, [](Shop_BuyPopup& popup) {
    for (const auto& look : Account().daily_shop_infos->emoji_uniform_data)
        if (look->item_type == pe_ItemType::Emoji) return popup.Set_Emoji(*look, {});
})
SCREEN_STATE(Shop_BuyPopup, pass, EndSamplePass, [](Shop_BuyPopup& popup) { popup.Set_SeasonPass({}, false); })
SCREEN(Shop_BuyChoicePass, EndSamplePass, [](Shop_BuyChoicePass& popup) { popup.Set({}); })

SAMPLE("PackagePopup", [] {
    const auto& entry = PackageOn(DateTime::Of(2026, 12, 19, 12), eShopPackageCondition::DateTime);
    KXUIManager::Instance()->OpenUI<PackagePopup>()->Set(entry, PackageRow(entry.package_idn));
})
SAMPLE("PopupUniformPromotion", [] {
    const auto& entry = PackageOn(DateTime::Of(2026, 12, 19, 12), eShopPackageCondition::PromotionUniform);
    KXUIManager::Instance()->OpenUI<PopupUniformPromotion>()->Show(entry);
})
SCREEN(Popup_Package, [](Popup_Package& popup) {
    const pd_CharacterPackageInfo& entry = *Account().character_package;
    popup.Show(*TableOf<PlayerCardTable>().Get_BasePlayerCardData(entry.player_idn),
               TableOf<RewardBoxTable>().Get_RewardBoxInfo(entry.chest_idn),
               ToInt(PackageRow(entry.package_idn).Price));
})
SAMPLE("NewCharacterInfoPopup", [] {
    ChangeSampleAccount(DateTime::Of(2027, 1, 6, 12));
    const PromotionBanner& promotion = Model<PromotionBanner>();
    KXUIManager::Instance()->OpenUI<NewCharacterInfoPopup>()->Set(promotion.mlstPlayer.at(0),
                                                                  promotion.PromotionStartAt);
})

SCREEN(PopupPiggyBank)
SCREEN(PopupPiggyBank_Get, [](PopupPiggyBank_Get& popup) {
    const auto payout = std::make_shared<pd_GetItemResult>();
    pd_Goods& gold = *payout->add_goods.emplace_back(std::make_shared<pd_Goods>());
    gold.goods_idn = eGoodsType::GOLD;
    gold.goods_value = Account().piggybank_info->total_charge_point * Account().piggybank_info->charge_multiple;
    popup.Set({payout});
})
SCREEN(GrowthFundUI)
