#pragma once
// What the models ask of the layers above them: screens to open and reports to make. Raised on the EventManager.
#include "Script/Framework/EventManager.h"

class Shop_BuyChoicePass;
namespace StaticData {
struct sd_PlayerCard;
}

// ---- for the screens

struct OnOpenShopBuyChoice : GameEvent {
    mutable Shop_BuyChoicePass* popup = nullptr;  // the handler opens the popup and leaves it here
};

// Open CustomPackageUI_Unlock or CustomPackageUI_Level on this package.
struct OnShowCustomPackage : GameEvent {
    bool isUnlock = false;
    int64_t custom_seq = 0;
};

// Show the cards that club members donated while the account was offline: PopupClubRequest, then their flight.
struct OnShowReceivedClubCards : GameEvent {
    const StaticData::sd_PlayerCard* card = nullptr;
    int count = 0;
    mutable RoutineHandle presentation;  // the handler starts it; the lobby goes on when it has ended
};

// ---- for analytics

// An offer has opened for the player.
struct OnPromoTrigger : GameEvent {
    std::string promotionType;
    int triggerNumber = 0;
    DateTime disabledAt;
    int offerID = 0;
};
