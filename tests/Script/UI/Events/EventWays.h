#pragma once
// Accounts for the event screens, and the touches that lead from the lobby to each of them.
#include "Script/UI/Events/CustomPackageUI.h"
#include "Script/UI/Events/EventModeUI.h"
#include "Script/UI/Events/EventPromotionUI.h"
#include "Script/UI/Events/EventPromotion_BuyPopup.h"
#include "Script/UI/Events/EventPromotion_Selector.h"
#include "Script/UI/Events/LinkedPromotionBehaviour.h"
#include "Script/UI/Events/LinkedPromotionMainUI.h"
#include "tests/Script/UI/Shop/Shopper.h"

namespace EventWays {

// ---- linked promotions; the first chain runs on the sample day
template<int steps> void TakeChainSteps(Server::Call& call) { call.account.offers.chainSteps[1] = steps; }
LinkedPromotionBehaviour& OpenChain(Shopper& shopper);
const MenuButton& NextButton(const LinkedPromotionBehaviour& chain);

// ---- custom packages
constexpr int UnlockPackage = 1, LevelPackage = 2;
void AddPackage(Server::Call& call, int customIDN, int stepsTaken);  // for a legendary card
template<int customIDN, int stepsTaken> void OfferPackage(Server::Call& call) {
    AddPackage(call, customIDN, stepsTaken);
}
CustomPackageUI_Base& OpenUnlockPackages(Shopper& shopper);
const MenuButton& StepButton(const CustomPackageUI_Base& screen, size_t step);

// ---- the event promotion; one runs on the sample day
template<size_t place> void CompleteOnlyMission(Server::Call& call) {
    constexpr int MoreThanAnyNeeds = 1000;
    for (auto& mission : call.account.events.missions) mission.progress_value = 0;
    call.account.events.missions.at(place).progress_value = MoreThanAnyNeeds;
}
void GiveTokens(Server::Call& call);
EventPromotionUI& OpenPromotion(Shopper& shopper);
EventPromotionUI& OpenChests(Shopper& shopper);
EventPromotion_BuyPopup& OpenTokenPack(Shopper& shopper);

// ---- the event mode
inline const DateTime EventModeDay = DateTime::Of(2027, 1, 3, 12);
void SetEventModeRecord(Server::Call& call, int wins, int losses);
template<int wins, int losses> void PlayEventMode(Server::Call& call) { SetEventModeRecord(call, wins, losses); }
EventModeUI& OpenEventMode(Shopper& shopper);

}  // namespace EventWays
