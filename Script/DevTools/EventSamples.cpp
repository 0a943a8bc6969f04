// The samples of the event screens, each on a day and with an account for which its offer runs.
#include "Script/App/SampleAccount.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/LinkedPromotionData.h"
#include "Script/Data/Tables/OfferTables.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Data/Tables/ShopInfoTable.h"
#include "Script/UI/Banners/ShopBanner.h"
#include "Script/UI/Events/CustomPackageUI.h"
#include "Script/UI/Events/EventModeUI.h"
#include "Script/UI/Events/EventMode_Match.h"
#include "Script/UI/Events/EventPromotionUI.h"
#include "Script/UI/Events/EventPromotion_BuyPopup.h"
#include "Script/UI/Events/EventPromotion_GuidePopup.h"
#include "Script/UI/Events/EventPromotion_Selector.h"
#include "Script/UI/Events/LinkedPromotionMainUI.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Lobby/Lobby.h"
#include "engine/scene/Loop.h"
#include "engine/ui/Button.h"
#include "engine/ui/Toggle.h"
#include "server/Economy/Events.h"
#include "server/Economy/Promotions.h"

using ClientGameData::Model;

namespace {

template<int losses> void OpenEventMode() {
    ChangeSampleAccount(DateTime::Of(2027, 1, 3, 12), [](Server::Call& call) {
        auto& progress = Server::EventModeProgress(call.account, Server::RunningEventMode(call)->EventIDN);
        progress.success_count = 4;
        progress.failed_count = losses;
        progress.reward_state = PacketData::EventModeRewardFlags::Slot1;
    });
    Lobby::OpenEventMode();
}

void PlayMissions() {
    ChangeSampleAccount({}, [](Server::Call& call) {
        auto& events = call.account.events;
        events.tokens.normal_value = 84;
        events.tokens.rare_value = 3;
        events.missions.resize(5);
        events.missions.at(0).progress_value = 3;
        events.missions.at(1).is_rewarded = true;
        events.missions.at(1).created_at = call.now;
        events.missions.at(2).progress_value = 9;
        events.missions.at(3).progress_value = 4;
    });
}

void ShowChests(EventPromotion_Selector& screen) {
    TheLoop().Step();
    TheLoop().Step();
    screen.UI->Toggle_Chest->Set(true);
}

void ShowGuide() {
    KXUIManager::Instance()->OpenUI<Lobby>();
    ShopBanner& banners = *ShopBanner::Current();
    banners.Set();
    for (const auto& banner : banners.Shown())
        if (banner->mBannerType() == Banner::BannerType::EventPromotion) Run(banner->OpenPopup_Coroutine());
}

void ShowChain(LinkedPromotionMainUI& screen) {
    const LinkedPromotionData& chains = Model<LinkedPromotionData>();
    screen.Set(chains.GetLinkedPromotion(chains.GetFirstActivePrmotionIDN()));
}

// Two packages of that row, of which the first has its first step taken.
template<int customIDN, eCardGrade grade> void OfferCustomPackages() {
    ChangeSampleAccount({}, [](Server::Call& call) {
        auto& offered = call.account.offers.custom;
        offered.clear();
        for (const Server::OwnedCard& card : call.account.cards)
            if (offered.size() < 2 && TableOf<PlayerCardTable>().Get_BasePlayerCardData(card.idn)->CardGrade == grade)
                Server::OpenCustomPackage(call, TableOf<CustomPackageTable>().GetInfo(customIDN), card.idn);
        offered.at(0).stepsTaken = 1;
    });
}

void ShowFirstPackage(CustomPackageUI_Base& screen) { screen.Set(ClientGameData::CustomPackage::NoPackage); }

}  // namespace

SAMPLE("EventModeUI", OpenEventMode<1>)
SAMPLE("EventModeUI.out", OpenEventMode<3>)
SCREEN(EventMode_Match, OpenEventMode<0>, [](EventMode_Match& screen) { screen.Show(); })

SCREEN(EventPromotion_Selector, PlayMissions)
SCREEN_STATE(EventPromotion_Selector, chests, PlayMissions, ShowChests)
SCREEN_STATE(EventPromotion_Selector, tokens, [](EventPromotion_Selector& screen) { screen.ShowBuy(); })
SCREEN(EventPromotion_BuyPopup, [](EventPromotion_BuyPopup& popup) {
    popup.Set(*TableOf<ShopInfoTable>().GetEventPromotionItemData("EventToken_Rare_2"), {});
})
SAMPLE("EventPromotion_GuidePopup", ShowGuide)

SCREEN(
    LinkedPromotionMainUI,
    [] { ChangeSampleAccount({}, [](Server::Call& call) { call.account.offers.chainSteps[1] = 1; }); }, ShowChain)
SCREEN(CustomPackageUI_Unlock, OfferCustomPackages<1, eCardGrade::Legendary>, ShowFirstPackage)
SCREEN(CustomPackageUI_Level, OfferCustomPackages<4, eCardGrade::Epic>, ShowFirstPackage)
