#include "Script/UI/Shop/Shop.h"

#include "Script/ClientGameData/ClientData_Shop.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/ClientGameData/ShopPromotion.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/ShopInfoTable.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Framework/Ids/eString.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Shop.h"
#include "Script/Platform/PlatformSettings.h"
#include "Script/Records/Account.h"
#include "Script/Records/GameConfig.h"
#include "Script/UI/Controls/SpeechBubble.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Kit/ListBox.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Shop/RunningOffers.h"
#include "Script/UI/Shop/Shop_Card.h"
#include "Script/UI/Shop/Shop_ReplaceBox.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "Script/UI/Widgets/WriteOnPill.h"
#include "engine/data/Preferences.h"
#include "engine/ui/Grid.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Spring.h"
#include "engine/ui/Widget.h"

using namespace ClientGameData;
using namespace Tcp::Session::Game;
using enum Shop::Section;

namespace {

constexpr size_t CardCounts[] = {8, 4, 4, 6, 4, 4, 6};  // by Section
constexpr std::string_view ChestBacks[] = {"shop_slot_box_normal", "shop_slot_box_bronze", "shop_slot_box_silver",
                                           "shop_slot_gold"};
constexpr std::string_view KoreanNotice =
    "구입 후 사용하지 않은 아이템은 구매일로부터 7일 이내에 청약철회가 가능합니다.  법정대리인 동의없는 미성년자의 "
    "결제는 취소할 수 있습니다.\n구매가 진행된 단말기 또는 신용카드 등 결제 수단의 명의자를 기준으로 미성년자 여부가 "
    "판단됩니다.[u][url={0}] [청약철회 규정 보기][/url][/u] [u][url=o|{1}][확률 안내][/url][/u]";

struct PendingRefresh {
    static bool& mRefreshShop() { return Runtime::Current().Service<PendingRefresh>().isDue; }
    bool isDue = false;
};

bool IsShardShopOpen() { return Model<PlayersBaseInfo>().IsOpenShardShop(); }

std::vector<std::string> SeenKeysOfPackages() {
    const ConnectAck& account = GameDataManager::StoredAnswer();
    std::vector<std::string> keys;
    for (const auto& package : account.package_infos)
        if (IsInShop(*package))
            keys.push_back(Format("ShopPackage_{0}_{1}", account.account_idx, package->package_idn));
    return keys;
}

// The free item while it lasts, then the one for an advert.
ClientData_Shop::Item DailyShardItem(const ClientData_Shop::Items& items) {
    const auto pricedIn = [&](eGoodsType currency) -> ClientData_Shop::Item {
        for (const auto& item : items.value_or(std::vector<ClientData_Shop::Item>()))
            if (item->shopItemInfo->CurrencyType == currency) return item;
        return nullptr;
    };
    const auto free = pricedIn(eGoodsType::None), advert = pricedIn(eGoodsType::AD);
    return !advert || (free && free->AvailableQuantity > 0) ? free : advert;
}

}  // namespace

// ---- opening

void Shop::OpenShopUI(MoveTarget target) {
    const Callback<> open(nullptr, "OpenShop", [target] {
        if (Shop* shop = KXUIManager::Instance()->OpenUI<Shop>()) shop->moveTarget = target;
        for (const std::string& key : SeenKeysOfPackages()) ThePreferences().Set(key, 1);
    });
    IsShardShopOpen() ? Model<ClientData_Shop>().SetData(open) : open();
}

Routine<> Shop::IOpenShopUI(MoveTarget target, bool waitUI) {
    if (IsShardShopOpen()) co_await Model<ClientData_Shop>().ISetData();
    Shop* shop = KXUIManager::Instance()->OpenUI<Shop>();
    if (!shop) co_return;
    shop->moveTarget = target;
    if (waitUI) co_await shop->WaitClose();
}

void Shop::RefreshShop(bool refresh) {
    if (!refresh) return;
    PendingRefresh::mRefreshShop() = true;
    if (Shop* shop = KXUIManager::Instance()->GetUI<Shop>()) shop->Set();
}

void Shop::OnCreate() {
    BaseUI::OnCreate();
    m_LabelProbabilityGuide->SetText(Format(KoreanNotice,
                                            Platform::PlatformSettings::Current().partnerSite + "/refunds",
                                            GameConfig::ProbabilityGuideUrl()));
}

void Shop::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    Single::Sound()->PlaySoundMainBGM(eSoundID::SoundBGM_lobby_01);
    if (isNew || PendingRefresh::mRefreshShop()) Set();
    if (isNew) {  // these stay while another screen covers the shop, or it would come back with yesterday's cards
        UserInfo& user = Model<UserInfo>();
        user.AddHandler_ExpireDailyShop(Call<&Shop::OnExpireShop>(this));
        user.AddHandler_ExpireWeeklyShop(Call<&Shop::OnExpireShop>(this));
        user.AddHandler_FreeItems(Call<&Shop::Set_Daily>(this));
    }
    GameDataManager::AddHandle<ShopPromotion>(Call<&Shop::OnChangeShopPromotionData>(this));
    ServerInfo::Instance()->OnCompleteReconect.Add(Call<&Shop::OnReconnected>(this));
}

void Shop::OutFocus(bool isHide) {
    if (isHide) GameDataManager::RemoveOwner(this);
    else GameDataManager::RemoveHandle<ShopPromotion>(Call<&Shop::OnChangeShopPromotionData>(this));
    if (!ServerInfo::IsNull()) ServerInfo::Instance()->OnCompleteReconect.RemoveOwner(this);
    BaseUI::OutFocus(isHide);
}

void Shop::OnReconnected(const ReconnectAck& /*answer*/) {
    if (!ServerInfo::Instance()->StartInApp) Set();
}

// ---- building

void Shop::Set() {
    for (size_t section = 0; section < SectionCount; ++section)
        while (dic_shop[section].size() < CardCounts[section])
            dic_shop[section].emplace_back(
                KXUtil::Get_GameObjectCloneFromResources<Shop_Card>(Shop_Card::Path, &m_arrUIGrid[section]->Object()));
    MakePackages();
    Set_Daily();
    SetShopItems();
    Set_Shard();
    m_GoSubscription_Kor->SetActive(LumoSDKObject::Instance()->RegNation == "KR");
    PendingRefresh::mRefreshShop() = false;
    Model<ShopPromotion>().Req_ShopInfo(false);
    OnChangeShopPromotionData();
    for (const auto& grid : m_arrUIGrid) grid->Reposition();
    Set_ObjsPos();
}

void Shop::Set_Daily() {
    const pd_DailyShopInfo& daily = Require(GameDataManager::StoredAnswer().daily_shop_infos);
    const Callback<> refresh = Call<&Shop::Set_Daily>(this);
    const auto& cards = CardsOf(Daily);
    timer_daily->Play(Model<UserInfo>().Data().DailyShopExpiredAt);
    cards[0]->Set(daily.free_chest_data, refresh);
    if (daily.slot_info.size() == cards.size() - 1) {
        for (size_t i = 1; i < cards.size(); ++i) cards[i]->Set(daily.slot_info[i - 1], refresh);
    } else {
        PopupManager::Instance()->Open_Popup_Toast("Daily Info null");
    }

    const auto fill = [&](Section section, pe_ItemType type, void (Shop_Card::*showSilhouette)()) {
        auto looks = daily.emoji_uniform_data;
        std::erase_if(looks, [type](const auto& look) { return look->item_type != type; });
        // The cards left over show a silhouette.
        for (size_t i = 0; const auto& card : CardsOf(section))
            i < looks.size() ? card->Set(looks[i++], refresh) : (card.Get()->*showSilhouette)();
    };
    fill(Uniforms, pe_ItemType::Uniform, &Shop_Card::Set_UniformSilhouette);
    fill(Emojis, pe_ItemType::Emoji, &Shop_Card::Set_EmojiSilhouette);
}

void Shop::SetShopItems() {
    for (const auto& [section, gives] :
         {std::pair(Chests, eGoodsType::None), std::pair(Gold, eGoodsType::GOLD), std::pair(Gems, eGoodsType::GEM)}) {
        std::vector<Shop_CardBase*> cards(CardsOf(section).begin(), CardsOf(section).end());
        if (section == Chests) cards.push_back(mReplaceBox);
        size_t next = 0;
        for (const pd_ShopItemInfo& item : TableOf<ShopInfoTable>().Get_ShopItemList())
            if (item.GiveItemType == gives && next < cards.size()) cards[next++]->Set(&item);
    }
    for (size_t i = 0; i < std::size(ChestBacks); ++i) CardsOf(Chests)[i]->Set_BoxBack(ChestBacks[i]);
}

void Shop::Set_Shard() {
    BoxOf(Shards).SetActive(IsShardShopOpen());
    if (!IsShardShopOpen()) return;
    const ClientData_Shop& lists = Model<ClientData_Shop>();
    std::vector<ClientData_Shop::Item> items = lists.WeeklyItems.value_or(std::vector<ClientData_Shop::Item>());
    std::erase_if(items, [](const auto& item) { return item->shopItemInfo->GiveItemType != eGoodsType::SHARD; });
    if (const auto daily = DailyShardItem(lists.DailyItems)) items.insert(items.begin(), daily);
    for (size_t i = 0; const auto& card : CardsOf(Shards))
        i < items.size() ? card->Set(items[i++], Call<&Shop::Set_Shard>(this))
                         : card->Set_Lock(KFSLocalization::Get("Shop_Empty"));
    timer_weekly->Play(Model<UserInfo>().Data().WeeklyShopExpiredAt);
}

// ---- sales

void Shop::OnChangeShopPromotionData() {
    const ShopPromotion& sales = Model<ShopPromotion>();
    for (const auto& [category, timer] :
         {std::pair("Gold", m_goldPromotionTimer), std::pair("Gem", m_gemPromotionTimer),
          std::pair("Box", m_boxPromotionTimer)}) {
        const auto sale = sales.GetShopPromotion(category);
        timer->Object().SetActive(sale != nullptr);
        if (sale) timer->Play(sale->ExpiredAt, Call<&Shop::OnSaleEnded>(this));
    }
    const auto chestSale = sales.GetShopPromotion("Box");
    const std::string share = chestSale ? Format("{0}%", chestSale->ScopeFactor) : "";  // of the usual price
    WriteOnPill(*m_boxSaleValue, share);
    m_boxNaviSaleValue->SetText(share);
}

void Shop::OnSaleEnded() { Model<ShopPromotion>().Notify(); }

bool Shop::LiesAhead(const TimerUI& sale) const {
    return sale.Object().ActiveSelf() && m_shelf->view->GetPanel()->Outside(sale.Place().Position()).x > 0;
}

// A button points to a sale while its section lies beyond the right edge: one to the chests, one to gold and then gems.
void Shop::ShowNavigation() const {
    const bool isGoldAhead = LiesAhead(*m_goldPromotionTimer);
    m_boxPromotionNavi->SetActive(LiesAhead(*m_boxPromotionTimer));
    m_promotionNavi->Object().SetActive(isGoldAhead || LiesAhead(*m_gemPromotionTimer));
    if (!m_promotionNavi->Active()) return;
    const auto sale = Model<ShopPromotion>().GetShopPromotion(isGoldAhead ? "Gold" : "Gem");
    const eString goods = isGoldAhead ? eString::Shop_Info_CoinPack : eString::Shop_Info_CashPack;
    if (sale) m_promotionNavi->SetCaption(Format("{0} +{1}%", KFSLocalization::Get(goods), sale->ScopeFactor));
}

void Shop::OnClick_PromotionNavi() { m_shelf->SpringTo(BoxOf(LiesAhead(*m_goldPromotionTimer) ? Gold : Gems)); }
void Shop::OnClick_BoxPromotionNavi() { m_shelf->SpringTo(BoxOf(Chests)); }
void Shop::OnClick_ShardInfo() { m_Bubble_ShardTip->Set(""); }

// ---- scrolling

SceneObject& Shop::BoxOf(Section section) const {
    return *m_arrUIGrid[static_cast<size_t>(section)]->Object().Parent();
}

void Shop::OnLate() {
    ScrollToTarget();
    ShowNavigation();
    HighlightFirstPackage();
}

void Shop::ScrollToTarget() {
    const MoveTarget target = std::exchange(moveTarget, MoveTarget::None);
    if (target == MoveTarget::None) return;
    Spring::Stop(m_shelf->view->Object());
    m_shelf->ScrollTo(BoxOf(target == MoveTarget::Shard && IsShardShopOpen() ? Shards : Gold));
    if (target == MoveTarget::Reset) m_shelf->ScrollToStart();
    if (target == MoveTarget::Goods) m_shelf->view->SetDragAmount(1, 0);
}

DESCRIBE(Shop)
