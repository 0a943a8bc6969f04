#pragma once
// The timed sales on gold, gems and chests, and how often the account has used them. A sale is complete when each of
// its items has been bought as often as it allows.
#include "Script/ClientGameData/BaseData.h"
#include "Script/Records/Shop.h"

namespace ClientGameData {

class ShopPromotion : public BaseData {
public:
    using Promotion = std::shared_ptr<PacketData::pd_ShopPromotion>;
    using ItemData = std::shared_ptr<PacketData::pd_PromotionData>;

    void Req_ShopInfo(bool afresh);  // notifies when the answer is in; `afresh`: forgets all that it held
    void RefreshPackagesWithNextRequest() { m_refreshPackages = true; }

    // These see only the sales that run and aren't complete.
    bool ExistPromotion() const;
    Promotion GetShopPromotion(std::string_view category) const;  // "Gold", "Gem" or "Box"
    Promotion GetShopPromotion(int64_t promotionIDN) const;
    ItemData GetShopItemData(int shopItemIDN) const;  // none when no sale applies to the item's next purchase

    void ShopItemPromotion_Increase(int shopItemIDN);

    Records<PacketData::pd_PromotionData> purchased_promotion_data;

private:
    Routine<> Load(bool afresh);
    void Forget(const Promotion& promotion);
    ItemData RecordOf(int64_t promotionIDN, int64_t shopItemIDN);
    bool IsCompleted(const PacketData::pd_ShopPromotion& promotion) const;
    std::vector<Promotion> Open() const;
    ItemData RunningRecord(int shopItemIDN) const;

    std::vector<Promotion> m_promotions;
    bool m_refreshPackages = false;  // a character promotion has begun, so the package list is out of date

public:
    // Not called by the game itself.
    void ShopItemPromotion(int shopItemIDN, int boughtCount);
};

}  // namespace ClientGameData
