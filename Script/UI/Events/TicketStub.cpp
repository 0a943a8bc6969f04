#include "Script/UI/Events/TicketStub.h"

#include "Script/Data/Texts/Extensions.h"
#include "Script/UI/Shop/TrackTicket.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/StateLooks.h"

void ShowValueOnStub(TrackTicket& ticket, std::string_view value) {
    SetLookIfAny(ticket.stub->Object(), value.empty() ? "Free" : "Value");
    ticket.kind->SetText(value.empty() ? Extensions::Get(eString::Common_BT_Free)
                                       : Format("{0} {1}", value, Extensions::Get(eString::Shop_Info_Value)));
}
