#include "Script/ClientGameData/ShopPromotion.h"

#include "Script/ClientGameData/Requests.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Shop.h"
#include "Script/Records/ServerTime.h"

namespace ClientGameData {

using namespace Tcp::Session::Game;

namespace {

bool IsRunning(const pd_ShopPromotion& promotion) {
    const DateTime now = ServerTime();
    return promotion.StartedAt <= now && now < promotion.ExpiredAt;
}

}  // namespace

void ShopPromotion::Req_ShopInfo(bool afresh) { Start(Load(afresh)); }

Routine<> ShopPromotion::Load(bool afresh) {
    ShopInfoRequest request;
    request.bInit = afresh;
    request.character_promotion_request = m_refreshPackages;
    const auto answer = co_await AskQuietly(request);
    if (!answer) co_return;

    if (afresh) purchased_promotion_data.clear();
    for (const Promotion& held : std::vector(m_promotions))
        if (afresh || IsCompleted(*held)) Forget(held);
    for (const Promotion& sent : answer->promote_info) {
        *FindOrAdd(m_promotions, &pd_ShopPromotion::PromotionIDN, sent->PromotionIDN) = *sent;
        for (int item : KXUtil::Get_StringtoList(sent->IncludeItem)) RecordOf(sent->PromotionIDN, item);
    }
    for (const ItemData& bought : answer->purchased_promotion_data)
        RecordOf(bought->promotion_idx, bought->shop_idn)->bought_count = bought->bought_count;

    if (request.character_promotion_request) {
        Login().package_infos = answer->package_infos;
        m_refreshPackages = false;
    }
    Notify();
}

void ShopPromotion::Forget(const Promotion& promotion) {
    std::erase_if(purchased_promotion_data,
                  [&](const ItemData& item) { return item->promotion_idx == promotion->PromotionIDN; });
    std::erase(m_promotions, promotion);
}

// Made with a count of 0 when missing.
ShopPromotion::ItemData ShopPromotion::RecordOf(int64_t promotionIDN, int64_t shopItemIDN) {
    for (const ItemData& item : purchased_promotion_data)
        if (item->promotion_idx == promotionIDN && item->shop_idn == shopItemIDN) return item;
    const ItemData& item = purchased_promotion_data.emplace_back(std::make_shared<pd_PromotionData>());
    item->promotion_idx = promotionIDN;
    item->shop_idn = shopItemIDN;
    return item;
}

bool ShopPromotion::IsCompleted(const pd_ShopPromotion& promotion) const {
    return std::ranges::none_of(purchased_promotion_data, [&](const ItemData& item) {
        return item->promotion_idx == promotion.PromotionIDN && item->bought_count < promotion.BuyCount;
    });
}

std::vector<ShopPromotion::Promotion> ShopPromotion::Open() const {
    std::vector<Promotion> open;
    for (const Promotion& promotion : m_promotions)
        if (IsRunning(*promotion) && !IsCompleted(*promotion)) open.push_back(promotion);
    return open;
}

bool ShopPromotion::ExistPromotion() const { return !Open().empty(); }

ShopPromotion::Promotion ShopPromotion::GetShopPromotion(std::string_view category) const {
    return FindRecord(Open(), &pd_ShopPromotion::CategoryType, category);
}

ShopPromotion::Promotion ShopPromotion::GetShopPromotion(int64_t promotionIDN) const {
    return FindRecord(Open(), &pd_ShopPromotion::PromotionIDN, promotionIDN);
}

// The item's record in the sale that runs now; it may also stand in an earlier or a later one.
ShopPromotion::ItemData ShopPromotion::RunningRecord(int shopItemIDN) const {
    for (const ItemData& item : purchased_promotion_data) {
        if (item->shop_idn != shopItemIDN) continue;
        const Promotion promotion = FindRecord(m_promotions, &pd_ShopPromotion::PromotionIDN, item->promotion_idx);
        if (promotion && IsRunning(*promotion)) return item;
    }
    return nullptr;
}

ShopPromotion::ItemData ShopPromotion::GetShopItemData(int shopItemIDN) const {
    const ItemData item = RunningRecord(shopItemIDN);
    const Promotion promotion = item ? GetShopPromotion(item->promotion_idx) : nullptr;
    return promotion && item->bought_count < promotion->BuyCount ? item : nullptr;
}

void ShopPromotion::ShopItemPromotion(int shopItemIDN, int boughtCount) {
    if (const ItemData item = RunningRecord(shopItemIDN)) item->bought_count = boughtCount;
    Notify();
}

void ShopPromotion::ShopItemPromotion_Increase(int shopItemIDN) {
    if (const ItemData item = RunningRecord(shopItemIDN)) ++item->bought_count;
    Notify();
}

}  // namespace ClientGameData
