#include "Script/UI/Events/LinkedPromotionItem.h"

#include "Script/UI/Events/LinkedPromotionItemGrid.h"
#include "Script/UI/Events/TicketStub.h"
#include "Script/UI/Shop/OfferPrice.h"
#include "Script/UI/Shop/TrackTicket.h"
#include "engine/ui/Label.h"

void LinkedPromotionItem::SetPlace(int number, StepState state) {
    const bool isNext = state == StepState::Ready;
    m_ticket->Set({"None", ""}, state);
    m_ticket->SetRail(number, isNext ? 0.5f : 0, isNext);
}

void LinkedPromotionItem::Set(const std::vector<Param>& itemInfo, std::string_view value, std::string_view btnText) {
    Object().SetActive(!itemInfo.empty());
    ShowValueOnStub(*m_ticket, value);
    OfferPrice::ShowWord(*m_ticket->claim, btnText);
    m_ticket->reason->SetText(btnText);
    m_LinkedPromotionItemGrid->Set(itemInfo);
}

DESCRIBE(LinkedPromotionItem)
