#pragma once
// One reward of a linked promotion as a ticket: its items, its value or the word "free", and its price.
#include "Script/UI/Shop/OfferItem.h"
#include "Script/UI/Shop/TrackStep.h"
#include "engine/ui/Screen.h"

class LinkedPromotionItemGrid;
class TrackTicket;
namespace StaticData {
struct sd_RewardChest;
}

class LinkedPromotionItem : public ScreenPart {
public:
    struct Param {
        OfferItem item;
        const StaticData::sd_RewardChest* rewardChest;  // none unless it is a chest
    };

    void SetPlace(int number, StepState state);  // in its chain; call it before Set
    void Set(const std::vector<Param>& itemInfo, std::string_view value, std::string_view btnText);  // no items: hidden

    Ref<TrackTicket> m_ticket;
    Ref<LinkedPromotionItemGrid> m_LinkedPromotionItemGrid;
    FIELDS_AFTER(ScreenPart, m_ticket, m_LinkedPromotionItemGrid)
};
