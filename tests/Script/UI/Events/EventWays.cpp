/*
 * Gives the event tests their shared steps. Some functions change an account on the server through
 * a Server::Call, to set up what a test starts from. The others press a Shopper's way from the
 * lobby to a screen and return that screen or a button on it. The lobby must be in front when they
 * begin, and what they return belongs to the live screen, so it is good only as long as that
 * exists.
 */
#include "tests/Script/UI/Events/EventWays.h"

#include "Script/ClientGameData/BaseData.h"
#include "Script/Data/Tables/OfferTables.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/UI/Events/CustomPackageSlot.h"
#include "Script/UI/Events/EventPromotion_ShopItem.h"
#include "Script/UI/Events/LinkedPromotionItem.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Shop/TrackTicket.h"
#include "engine/ui/Toggle.h"
#include "server/Economy/Events.h"
#include "server/Economy/Promotions.h"

namespace EventWays {

LinkedPromotionBehaviour& OpenChain(Shopper& shopper) {
    shopper.PressInLobby("LinkedPrmotionButton");
    return *shopper.Await<LinkedPromotionMainUI>().m_Component;
}

// The first ticket is the next step, since the others move up when one is taken.
const MenuButton& NextButton(const LinkedPromotionBehaviour& chain) {
    return *chain.m_LinkedPromotionItemList.front()->m_ticket->claim;
}

void AddPackage(Server::Call& call, int customIDN, int stepsTaken) {
    // Finds the first owned card whose grade in the table is legendary, because the package is
    // opened for a card. An account without one fails the check below.
    const auto card = std::ranges::find(call.account.cards, eCardGrade::Legendary, [](const Server::OwnedCard& owned) {
        return TableOf<PlayerCardTable>().Get_BasePlayerCardData(owned.idn)->CardGrade;
    });
    ASSERT_NE(card, call.account.cards.end());
    Server::OpenCustomPackage(call, TableOf<CustomPackageTable>().GetInfo(customIDN), card->idn);
    // The package just opened is the last in the list, so back() is the one to change.
    call.account.offers.custom.back().stepsTaken = stepsTaken;
}

CustomPackageUI_Base& OpenUnlockPackages(Shopper& shopper) {
    shopper.PressInLobby("Go_CustomPackageUnlock");
    return shopper.Await<CustomPackageUI_Unlock>();
}

// at() throws for a step the package doesn't have, so a wrong index fails the test.
const MenuButton& StepButton(const CustomPackageUI_Base& screen, size_t step) {
    return *screen.Slots().at(step)->m_ticket->claim;
}

void GiveTokens(Server::Call& call) {
    call.account.events.tokens.normal_value = call.account.events.tokens.rare_value = 100;
}

EventPromotionUI& OpenPromotion(Shopper& shopper) {
    shopper.TapBanner("Banner_NewEvent");
    return *shopper.Await<EventPromotion_Selector>().UI;
}

EventPromotionUI& OpenChests(Shopper& shopper) {
    EventPromotionUI& view = OpenPromotion(shopper);
    shopper.Press(*view.Toggle_Chest);
    return view;
}

EventPromotion_BuyPopup& OpenTokenPack(Shopper& shopper) {
    const EventPromotionUI& view = OpenPromotion(shopper);
    shopper.Press(*view.Toggle_Buy);
    shopper.Press(*view.List_EventPromotionShopItem.front()->m_buy);
    return shopper.Await<EventPromotion_BuyPopup>();
}

void SetEventModeRecord(Server::Call& call, int wins, int losses) {
    // Needs a mode that is running at the server's time. The record is held by reference, so the
    // counts are written into the account and replace the old ones.
    auto& progress = Server::EventModeProgress(call.account, Server::RunningEventMode(call)->EventIDN);
    progress.success_count = wins;
    progress.failed_count = losses;
}

EventModeUI& OpenEventMode(Shopper& shopper) {
    shopper.PressInLobby("OtherModes");
    shopper.PressInLobby("Button_ModeEvent");
    return shopper.Await<EventModeUI>();
}

}  // namespace EventWays
