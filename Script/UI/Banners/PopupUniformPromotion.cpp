#include "Script/UI/Banners/PopupUniformPromotion.h"

#include "Script/ClientGameData/BaseData.h"
#include "Script/Data/Tables/ShopInfoTable.h"
#include "Script/Records/ServerTime.h"
#include "Script/UI/Shop/ShopOrders.h"
#include "Script/UI/Shop/Shop_Packages.h"

namespace {

constexpr std::string_view NextTimeKey = "SHOWED_BANNER_UNIFORM_NEXTTIME_{0}";

}  // namespace

// The popup's content: the shop's uniform package, which here closes the popup after a failed payment too.
class PopupUniformPromotion_Info : public Shop_Package_PromotionUniform {
public:
    void OnClick_Buy() override {
        Offer offer = NewOffer();
        offer.owner = this;
        offer.onEnd = [this](PurchaseEnd end) {
            if (end != PurchaseEnd::Refused) OnClose();
        };
        ShopOrders::BuyPackage(m_pd_ShopPackageItemInfo, *m_ShopInfoPackageData, std::move(offer));
    }

    Callback<> OnClose;

private:
    std::vector<OfferItem> Contents() const override {
        constexpr std::string_view Chest = "Rare_Chest";
        const auto* chests = m_ShopInfoPackageData->GetProvideItem(pe_ItemType::Chest);
        std::vector<OfferItem> items = Shop_Package::Contents();
        for (OfferItem& item : items)
            if (chests && item.picture == OfferItem::Of(pe_ItemType::Chest, Chest, 1).picture)
                item.amount = Format("{0}x", chests->Get(std::string(Chest)));
        return items;
    }
};

bool PopupUniformPromotion::IsDue() {
    return ServerTime() > DateTime::Parse(PlayerPrefsInfo::GetKeyByAccount(NextTimeKey)).value_or(DateTime());
}

void PopupUniformPromotion::Show(const PacketData::pd_ShopPackageItemInfo& entry) {
    constexpr TimeSpan Pause = TimeSpan::Hours(48);
    const auto* row = TableOf<ShopInfoTable>().Get_PackageData(entry.package_idn);
    if (!row) return Hide();
    PlayerPrefsInfo::SetKeyByAccount(NextTimeKey, PlayerPrefsInfo::Texts{(ServerTime() + Pause).ToIso()});
    if (UniformInfoUI) Destroy(&UniformInfoUI->Object());
    UniformInfoUI = PackageCard::Make<PopupUniformPromotion_Info>(*m_sheet, "UniformPopup", PackageFace::PosterPath);
    UniformInfoUI->OnClose = Call<&PopupUniformPromotion::Hide>(this);
    UniformInfoUI->onEnded = Call<&PopupUniformPromotion::OnOfferEnded>(this);
    UniformInfoUI->Shop_Package::Set(entry, *row);
}

Routine<> PopupUniformPromotion::Show_Coroutine(const PacketData::pd_ShopPackageItemInfo& entry) {
    Show(entry);
    return WaitClose();
}

void PopupUniformPromotion::OnOfferEnded() { Purchases::EndOffer(Call<&PopupUniformPromotion::Hide>(this)); }

DESCRIBE(PopupUniformPromotion)
