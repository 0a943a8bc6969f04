/*
 * Offers the golden and the platinum pass side by side. Set reads the season's state to fill both
 * buttons and starts a timer that closes the popup when the pass season ends. A click goes through
 * Buy_Pass, which looks the price up again and hands the order to ShopOrders; the end of the
 * purchase comes back to its callback.
 */
#include "Script/UI/Shop/Shop_BuyChoicePass.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Records/SeasonPass.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Shop/GoldenPassIcon.h"
#include "Script/UI/Shop/Popup_PlatinumpassInfo.h"
#include "Script/UI/Shop/ShopOrders.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "engine/ui/Label.h"
#include "engine/ui/StateLooks.h"

using namespace ClientGameData;
using PacketData::ePassCategory;

namespace {

// A holder of the golden pass is offered the upgrade, anyone else the full platinum pass. Display
// and purchase both ask here, so the price shown belongs to what is bought.
ePassCategory PlatinumOffer() {
    return Model<SeasonInfo>().IsGoldenPass() ? ePassCategory::PlatinumPassUpgrade : ePassCategory::PlatinumPass;
}

void ShowPass(MenuButton& button, ePassCategory category, bool isHeld) {
    const auto price = ShopOrders::PriceOfPass(category);
    // A pass missing from the shop table can't be bought, so its button is disabled.
    button.SetEnabled(price && !isHeld);
    if (isHeld)
        return OfferPrice::ShowWord(button, Extensions::Get(eString::Seasonpass_Buypopup_BT_Alreadybuy), "Check");
    if (price) price->ShowOn(button);
}

}  // namespace

void Shop_BuyChoicePass::Set(Callback<> onFinishBuy) {
    const SeasonInfo& season = Model<SeasonInfo>();
    // Without season data there is nothing to name or sell.
    if (!season.SeasonPassData) return Hide();
    OnFinish_Buy = std::move(onFinishBuy);
    label_Title->SetText(KFSLocalization::GetSeasonpassName(season.SeasonPassData->seasonpass_idn));
    label_PlatinumPassName->SetText(Extensions::Get(season.IsGoldenPass()
                                                        ? eString::Seasonpass_Plat_Info_Popup_PlatUP_Title
                                                        : eString::Seasonpass_Plat_Info_Popup_Plat_Title));
    ShowPass(*button_Golden, ePassCategory::SeasonPass, season.IsGoldenPass());
    ShowPass(*button_Platinum, PlatinumOffer(), season.IsPlatinumPass());
    for (const auto& perk : m_goldenPerks) SetLookIfAny(*perk, season.IsGoldenPass() ? "Owned" : "Normal");
    GoldenPassIcon_Golden->Set();
    GoldenPassIcon_Platinum->Set();
    m_ends->Play(season.SeasonPassEndAt, Call<&Shop_BuyChoicePass::Hide>(this));
}

void Shop_BuyChoicePass::OnClick_BuyPlatinum() { Buy_Pass(PlatinumOffer()); }

void Shop_BuyChoicePass::OnClick_Info() { KXUIManager::Instance()->OpenUI<Popup_PlatinumpassInfo>(); }

void Shop_BuyChoicePass::Buy_Pass(ePassCategory category) {
    // A refusal leaves the popup open for another try. The callback is copied at the click, so a
    // later Set can't exchange it.
    const auto onEnd = [this, onFinish = OnFinish_Buy](PurchaseEnd end) {
        if (end == PurchaseEnd::Refused) return;
        onFinish();
        Hide();
    };
    if (const auto price = ShopOrders::PriceOfPass(category))
        ShopOrders::BuySeasonPass(*price, {.owner = this, .onEnd = onEnd});
}

DESCRIBE(Shop_BuyChoicePass)
