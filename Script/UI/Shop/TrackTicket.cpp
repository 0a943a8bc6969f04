#include "Script/UI/Shop/TrackTicket.h"

#include "Script/UI/Kit/MenuButton.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/StateLooks.h"

void TrackTicket::Set(const OfferItem& item, StepState state, std::string_view why) {
    SetLookIfAny(Object(), NameOf(state));
    picture->sprite = item.picture;
    amount->SetText(item.amount);
    reason->SetText(state == StepState::Taken ? "" : why);
}

void TrackTicket::SetRail(int number, float part, bool isCurrent) {
    count->SetText(std::to_string(number));
    passed->fill = Clamp01(part);
    SetLookIfAny(*step, isCurrent ? "Current" : part >= 0.5f ? "Reached" : "Ahead");
}

DESCRIBE(TrackTicket)
