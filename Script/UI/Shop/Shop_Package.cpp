#include "Script/UI/Shop/Shop_Package.h"

#include "Script/ClientGameData/BaseData.h"
#include "Script/Data/Rules/Economy.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/UI/Banners/NewCharacterInfoPopup.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Shop/OfferContents.h"
#include "Script/UI/Shop/PackageTexts.h"
#include "Script/UI/Shop/ShopOrders.h"
#include "Script/UI/Shop/Shop_Packages.h"

namespace {

const StaticData::sd_PlayerCard* FeaturedCard(const Shop_Package::Row& row, int parameter) {
    return parameter != 0 && PackageTexts::FeaturesPlayer(row.Condition)
               ? TableOf<PlayerCardTable>().Get_BasePlayerCardData(parameter)
               : nullptr;
}

// `featured`, unless it is 0, stands in for the row's own cards or uniform, as when the server grants the package.
std::vector<OfferItem> ItemsOf(const Shop_Package::Row& row, int featured) {
    std::vector<OfferItem> items;
    for (const auto& [type, entries] : row.Items()) {
        if (type == pe_ItemType::None) continue;
        if (const auto* card = type == pe_ItemType::Player ? FeaturedCard(row, featured) : nullptr) {
            const int count = entries.At(FeaturedCountIndex(entries.Size(), card->CardGrade)).second;
            items.push_back(OfferItem::Of(type, std::to_string(featured), count));
        } else if (type == pe_ItemType::Uniform && featured != 0 &&
                   row.Condition == eShopPackageCondition::PromotionUniform) {
            items.push_back(OfferItem::Of(type, std::to_string(featured), 1));
        } else {
            for (const auto& [id, count] : entries) items.push_back(OfferItem::Of(type, id, count));
        }
    }
    return items;
}

}  // namespace

Shop_Package* Shop_Package::MakeFor(const Row& row, SceneObject& parent, std::string_view layout) {
    if (row.IsBlackFriday()) return Make<Shop_Package_BF>(parent, NameOf(row), layout);
    if (row.Condition == eShopPackageCondition::PromotionUniform)
        return Make<Shop_Package_PromotionUniform>(parent, NameOf(row), layout);
    if (row.OriginalItem != 0) return Make<Shop_Pacakge_Praise>(parent, NameOf(row), layout);
    return Make<Shop_Package>(parent, NameOf(row), layout);
}

std::string_view Shop_Package::NameOf(const Row& row) {
    return std::string_view(row.ResourceName).substr(row.ResourceName.rfind('/') + 1);
}

std::string Shop_Package::PictureOf(const Row& row, int featured) {
    std::vector<OfferItem> goods = ItemsOf(row, featured);
    if (FeaturedCard(row, featured))
        for (OfferItem& item : goods)
            if (item.worth == OfferItem::Worth::Card) item.picture = Format("Player.{0}", featured);
    return OfferItem::PosterOf(std::move(goods));
}

void Shop_Package::Set(const PacketData::pd_ShopPackageItemInfo& entry, const Row& row) {
    m_pd_ShopPackageItemInfo = entry;
    Set(row);
    CountDownTo(entry.disabled_at);
}

void Shop_Package::Set(const Row& row) {
    m_ShopInfoPackageData = &row;
    Object().name = Format("{0}_{1}", row.Priority, Object().name);
    const auto* card = FeaturedCard(row, m_pd_ShopPackageItemInfo.parameter_1);
    const PackageTexts texts = PackageTexts::Of(row, card ? KFSLocalization::GetPlayerName(card->PlayerName) : "");
    PackageFace& face = Face();
    face.SetPoster("Poster." + PictureOf(row, m_pd_ShopPackageItemInfo.parameter_1));
    face.SetTitle(texts.title);
    face.SetLines(texts.lead, texts.detail);
    face.SetValue(texts.value.empty() ? "" : texts.value + " " + Extensions::Get(eString::Shop_Info_Value));
    face.contents->Set(Contents());
    face.info->Object().SetActive(card != nullptr);
    face.info->onClick.Set(Call<&Shop_Package::OnClick_PakageInfo>(this));
    OfferPrice::Of(row).ShowOn(*face.buy);
}

std::vector<OfferItem> Shop_Package::Contents() const {
    return ItemsOf(*m_ShopInfoPackageData, m_pd_ShopPackageItemInfo.parameter_1);
}

Offer Shop_Package::NewOffer() {
    return {.beforeShop = {nullptr, "ClearModeless", [] { KXUIManager::Instance()->ClearModeless(); }},
            .onBought = OnCompleteBuy};
}

void Shop_Package::OnClick_Buy() {
    ShopOrders::BuyPackage(m_pd_ShopPackageItemInfo, *m_ShopInfoPackageData, NewOffer());
}

void Shop_Package::OnClick_PakageInfo() {
    KXUIManager::Instance()->OpenUI<NewCharacterInfoPopup>()->Set(m_pd_ShopPackageItemInfo.parameter_1, DateTime());
}
