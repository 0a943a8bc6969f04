#include "Script/UI/Notices/PopupBuySomething.h"

#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/LeagueTables.h"
#include "Script/Data/Tables/SocialTables.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Framework/Single.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Kit/MenuButton.h"
#include "engine/scene/Template.h"
#include "engine/ui/Sprite.h"

namespace {

std::string NameOfAppearance(const StaticData::sd_Appearance& appearance) {
    const bool hasName = KFSLocalization::GetInfo(appearance.ProfileName);
    return KFSLocalization::Get(hasName ? appearance.ProfileName : "Appearance_" + NameOf(appearance.ProfileType));
}

std::string HowItIsEarned(const StaticData::sd_Appearance& appearance) {
    if (appearance.ProfileRoute != "WorldClass") return KFSLocalization::Get("Appearance_ByAchievement");
    const auto rewards = TableOf<WorldClassTable>().Get_RankRewardInfoByReward(appearance.ProfileType,
                                                                               std::to_string(appearance.ProfileIDN));
    return Format(KFSLocalization::Get("Appearance_ByWorldRank"), WorldClassTable::ToString_RankInfo(rewards));
}

}  // namespace

void PopupBuySomething::Open_Popup_Buy_OnlyMessage(eGoodsType goods, int64_t price, std::string_view heading,
                                                   std::string_view message, Callback<> ok, Callback<> cancel) {
    SetTexts(heading, message);
    SetButtons(Format("{0:N0}", price), Extensions::Get(eString::Common_BT_Cancel));
    goodsIcon->sprite = KXUtil::Get_MoneySpriteName(goods);
    goodsIcon->Object().SetActive(true);
    main->SetStyle(ButtonStyle::Ink);
    umpire->sprite = "Umpire.Asks";
    ShowImage(nullptr);
    Ask(std::move(ok), std::move(cancel));
}

void PopupBuySomething::Open_Popup_Confirm_Appearance(const StaticData::sd_Appearance& appearance,
                                                      const SceneObject* image, Callback<> ok) {
    SetTexts(NameOfAppearance(appearance), HowItIsEarned(appearance));
    SetButtons(Extensions::Get(eString::Common_BT_OK));
    goodsIcon->Object().SetActive(false);
    main->SetStyle(ButtonStyle::Sun);
    umpire->sprite = "Umpire.Done";
    ShowImage(image);
    Ask(std::move(ok));
}

void PopupBuySomething::ShowImage(const SceneObject* image) {
    if (m_image) Destroy(m_image);
    imagePlace->SetActive(image);
    if (!image) return;
    m_image = Instantiate(*image, imagePlace);
    Extensions::Init(m_image, imagePlace);
}

DESCRIBE(PopupBuySomething)
SCREEN(PopupBuySomething, [](PopupBuySomething& popup) {
    popup.Open_Popup_Buy_OnlyMessage(eGoodsType::GOLD, 12500,
                                     Extensions::Get(eString::Common_Popup_Type3_GoldBuyUniform_Title),
                                     Extensions::Get(eString::Common_Popup_Type3_GoldBuyUniform), {});
})
SCREEN_STATE(PopupBuySomething, appearance, [](PopupBuySomething& popup) {
    const auto& rows = TableOf<ProfileTable>().Get_ProfileInfoList();
    const auto& earned = *std::ranges::find(rows, "WorldClass", &StaticData::sd_Appearance::ProfileRoute);
    SceneObject* image = Instantiate(Template::FromContent("UI/Menu/Picture"), nullptr);
    image->Get<Sprite>()->sprite = earned.ProfileName;
    popup.Open_Popup_Confirm_Appearance(earned, image);
    Destroy(image);
})
