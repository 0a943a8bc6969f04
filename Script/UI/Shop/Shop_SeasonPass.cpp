#include "Script/UI/Shop/Shop_SeasonPass.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Records/SeasonPass.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Shop/GoldenPassIcon.h"
#include "Script/UI/Shop/OfferContents.h"
#include "Script/UI/Shop/ShopOrders.h"
#include "Script/UI/Shop/Shop_BuyChoicePass.h"
#include "engine/render/Theme.h"
#include "engine/ui/ColorTag.h"

using namespace ClientGameData;

namespace {

// The chests of the golden track, summed up by kind.
std::vector<OfferItem> GoldenChests(const SeasonInfo& season) {
    constexpr size_t Shown = 3;
    OrderedMap<std::string, int> counts;
    for (const auto& reward : season.seasonPassRewardList)
        if (reward->IsNeedGoldenPass && !reward->IsBonusReward && reward->ProvideItem_Type == pe_ItemType::Chest)
            counts[reward->ProvideItem_IDN] += reward->ProvideItem_Count;
    std::vector<OfferItem> chests;
    for (const auto& [chest, count] : counts) chests.push_back(OfferItem::Of(pe_ItemType::Chest, chest, count));
    chests.erase(chests.begin(), chests.end() - static_cast<std::ptrdiff_t>(std::min(chests.size(), Shown)));
    return chests;
}

}  // namespace

void Shop_SeasonPass::Set() {
    const SeasonInfo& season = Model<SeasonInfo>();
    const std::string name = Format("{0}{1}[-]", ColorTag(ColorOf("Sun")),
                                    KFSLocalization::GetSeasonpassName(season.SeasonPassData->seasonpass_idn));
    Face().SetPoster("Poster.Bare.Sunset");
    Face().SetTitle(Extensions::Get(eString::Seasonpass_Buypopup_Info_Title));
    Face().SetLines(Extensions::Format(eString::Common_Info_GoldPass, name));
    Face().contents->Set(GoldenChests(season));
    KXUtil::Get_GameObjectCloneFromResources<GoldenPassIcon>(GoldenPassIcon::Path, Face().stage)->Set();
    const auto price = ShopOrders::PriceOfPass(PacketData::ePassCategory::SeasonPass);
    price ? price->ShowOn(*Face().buy) : OfferPrice::ShowWord(*Face().buy, "unknown");
    CountDownTo(season.SeasonPassEndAt);
}

void Shop_SeasonPass::OnClick_Buy() {
    if (Shop_BuyChoicePass* choice = Model<SeasonInfo>().OpenShopBuyChoice()) choice->Set({});
}
