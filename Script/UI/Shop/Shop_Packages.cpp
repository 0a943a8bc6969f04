#include "Script/UI/Shop/Shop_Packages.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Data/Tables/RewardBoxTable.h"
#include "Script/Data/Tables/ShopInfoTable.h"
#include "Script/Data/Tables/UniformTable.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Data/Texts/KXUtil_Text.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/Account.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Shop/EmojiRow.h"
#include "Script/UI/Shop/OfferContents.h"
#include "Script/UI/Shop/Popup_Package.h"
#include "Script/UI/Shop/ShopOrders.h"
#include "Script/UI/Shop/Shop_BuyPopup.h"
#include "engine/scene/Template.h"
#include "engine/ui/Panel.h"

using namespace ClientGameData;

void Shop_Pacakge_Praise::Set(const Row& row) {
    Shop_Package::Set(row);
    if (const auto* original = TableOf<ShopInfoTable>().Get_ShopItemData(row.OriginalItem))
        OfferPrice::Of(row).ShowOn(*Face().buy, OfferPrice::Of(*original).Text());
}

// ---- the year-end sale

void Shop_Package_BF::Set(const Row& row) {
    constexpr float FormerPriceRate = 10;
    Shop_Package::Set(row);
    Face().SetValue(Extensions::Get(eString::Package_BF_Info_Title));
    Face().SetLines(Extensions::Get(eString::Package_Shop_BF_Info_Desc1));
    OfferPrice::Of(row).ShowOn(*Face().buy, LumoSDKObject::Instance()->GetPriceText(row.AosInappID, FormerPriceRate));
}

void Shop_Package_BF::OnFrame() {
    constexpr float NearTheView = 20;
    const Panel* panel = Object().GetUp<Panel>();
    if (isPlayOpenAnim) return;
    if (panel && panel->clipping != Clipping::None && std::abs(panel->Outside(Place().Position()).x) >= NearTheView)
        return;
    isPlayOpenAnim = true;
    Instantiate(Template::FromContent("UI/Prefab/Shop/Package/Confetti"), Face().stage);
}

// ---- the uniform package

void Shop_Package_PromotionUniform::Set(const Row& row) {
    Shop_Package::Set(row);
    const auto* uniform = TableOf<UniformTable>().Get_UniformInfo(m_pd_ShopPackageItemInfo.parameter_1);
    if (!uniform) return;
    Face().SetPoster("Poster.Uniform." + uniform->UniformName);
    Face().SetTitle(Extensions::Format(eString::Package_UniformPack_EventTitle,
                                       KFSLocalization::GetUniformName(uniform->UniformName)));
    if (FindRecord(GameDataManager::StoredAnswer().appearance_info, &PacketData::pd_Appearance::appearance_idn,
                   uniform->UniformIDN)) {
        Face().SetLines(Extensions::Get(eString::Package_UniformPack_Event_Desc2_Already),
                        Format("+{0} {1}", KXUtil::GetThousandCommaText(uniform->GoodsValue),
                               KFSLocalization::GetGoods(uniform->GoodsType)));
    } else {
        Face().SetLines(Extensions::Get(eString::Package_UniformPack_Event_Desc1));
    }
}

// ---- the character package

void Shop_Package_Player::Set(const PacketData::pd_CharacterPackageInfo& entry, const Row& row) {
    m_pd_CharacterPackageInfo = entry;
    m_sd_RewardChestInfo = &TableOf<RewardBoxTable>().Get_RewardBoxInfo(entry.chest_idn);
    m_sd_FixedPlayerInfo = TableOf<PlayerCardTable>().Get_BasePlayerCardData(entry.player_idn);
    Shop_Package::Set(row);
    Face().SetPoster(Format("Poster.Player.{0}", entry.player_idn));
    Face().SetLines(KFSLocalization::GetPlayerName(m_sd_FixedPlayerInfo->PlayerName),
                    Extensions::Get(eString::Package_Player_Desc));
    CountDownTo(entry.disabled_at);
}

std::vector<OfferItem> Shop_Package_Player::Contents() const {
    const auto chest = KXUtil::StringToEnum<eChestType>(m_sd_RewardChestInfo->ChestType);
    return {{KXUtil::Get_CloseBoxSpriteName(chest), "x1"},
            {KXUtil::Get_PlayerCardSpriteName(m_sd_FixedPlayerInfo->CardGrade),
             KFSLocalization::GetPlayerName(m_sd_FixedPlayerInfo->PlayerName)}};
}

void Shop_Package_Player::OnClick_Buy() {
    const int64_t price = OfferPrice::Of(*m_ShopInfoPackageData).amount;
    Offer offer = NewOffer();
    offer.check = [card = m_sd_FixedPlayerInfo, chest = m_sd_RewardChestInfo, price] {
        return Popup_Package::Ask(card, chest, static_cast<int>(price));
    };
    ShopOrders::BuyCharacterPackage(m_pd_CharacterPackageInfo, *m_ShopInfoPackageData, std::move(offer));
}

// ---- event packages

void Shop_EventPackage::Set(const PacketData::pd_EventPackage& entry) {
    PD_EventPackage = entry;
    std::vector<OfferItem> items;
    for (int idn : entry.item_id)
        items.push_back(
            OfferItem::Of(entry.package_type == ePackageType::Emoji ? pe_ItemType::Emoji : pe_ItemType::Uniform,
                          std::to_string(idn), 1));
    Face().contents->Set(items);
    OfferPrice{entry.price_type, entry.price_value}.ShowOn(*Face().buy);
    Describe();
    CountDownTo(entry.disabled_at);
}

void Shop_EventPackage::OnClick_Buy() {
    if (ServerInfo::Instance()->Check_EnoughMoney(PD_EventPackage.price_type,
                                                  static_cast<double>(PD_EventPackage.price_value),
                                                  ServerInfo::OnLack::OfferShop))
        KXUIManager::Instance()->OpenUI<Shop_BuyPopup>()->Set_EventPackage(PD_EventPackage);
}

void Shop_Package_Emoji::Describe() {
    Face().SetPoster("Poster.Bare.Evening");
    Face().SetTitle(Extensions::Get(eString::Package_Uniform_EmojiBody));
    Face().SetLines(Extensions::Get(eString::Package_Uniform_EmojiDesc));
    KXUtil::Get_GameObjectCloneFromResources<EmojiRow>(EmojiRow::Path, Face().stage)->Set(PD_EventPackage.item_id);
}

void Shop_Package_Uniform::Describe() {
    const auto* uniform =
        PD_EventPackage.item_id.empty() ? nullptr : TableOf<UniformTable>().Get_UniformInfo(PD_EventPackage.item_id[0]);
    if (!uniform) return;
    Face().SetPoster("Poster.Uniform." + uniform->UniformName);
    Face().SetTitle(KFSLocalization::GetUniformName(uniform->UniformName));
    Face().SetLines(Extensions::Get(eString::Package_Uniform_UnifromDesc));
}
